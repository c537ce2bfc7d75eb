/*
 * Draws two stills in pure black and white: a paint program and an early desktop. Shapes pass
 * through paint(), which lays down white, then a pattern of black dots, then the outline, so each
 * shape hides what lies below it. Desk, window and name label are shared by both pictures. The
 * drawing is done on an ordinary sheet with smooth edges, and the last step turns each pixel black
 * or white.
 */
#include "Stills.h"

namespace Pictures {

namespace {

constexpr CGColor ink = CGColor::black();
constexpr CGColor paper = CGColor::white();

/// Whether a dot of 2 × 2 pixels is black. Single pixels would shimmer when the picture is scaled.
using Pattern = bool (*)(int x, int y);
constexpr Pattern solid = [](int, int) { return true; };
constexpr Pattern blank = [](int, int) { return false; };
// Black at x = 0, 4, 8 in row 0 and at x = 2, 6, 10 in row 2; odd rows stay white.
constexpr Pattern dots = [](int x, int y) { return y % 2 == 0 && (x + y) % 4 == 0; };
constexpr Pattern hatching = [](int x, int y) { return (x + y) % 4 == 0; };
constexpr Pattern stripes = [](int, int y) { return y % 3 == 0; };
// A joint in each fourth row, and uprights 8 apart that shift by 4 from course to course: x = 0, 8
// in row 1, x = 4, 12 in row 5.
constexpr Pattern bricks = [](int x, int y) { return y % 4 == 0 || (x + y / 4 % 2 * 4) % 8 == 0; };
constexpr Pattern grid = [](int x, int y) { return x % 4 == 0 || y % 4 == 0; };
constexpr Pattern checks = [](int x, int y) { return (x / 3 + y / 3) % 2 == 0; };
// The whole-number half of the distance from x = 4 runs 2, 1, 1, 0, 0, 0, 1, 1, which bends each
// fifth row into a wave.
constexpr Pattern ripples = [](int x, int y) { return (y + std::abs(x % 8 - 4) / 2) % 5 == 0; };
// The reverse of dots: white specks on black.
constexpr Pattern stars = [](int x, int y) { return !dots(x, y); };

/// Fills a shape with a pattern, and draws its outline.
void paint(Pen& pen, const CGPath& shape, Pattern pattern = blank, double outline = 2)
{
    pen.fill(shape, paper);
    pen.within(shape, [&] {
        const CGRect box = shape.boundingBox();
        // Dots are counted from the sheet's corner, not the shape's, so patterns of neighbouring
        // shapes join up. Starting at 0 or above keeps x and y from going negative, where % would
        // give negative remainders. The clip trims dots that stick out.
        for (int y = std::max(0, int(box.minY() / 2)); 2 * y < box.maxY(); ++y) {
            for (int x = std::max(0, int(box.minX() / 2)); 2 * x < box.maxX(); ++x) {
                if (pattern(x, y))
                    pen.fill(CGRect(2 * x, 2 * y, 2, 2), ink);
            }
        }
    });
    // Comes after the clip, so the line keeps its full width.
    pen.stroke(shape, ink, outline);
}

void drawDesk(Pen& pen, double menuHeight)
{
    // The edge lies 2 pixels outside the sheet, which keeps the outline out of the picture. The
    // menu bar does the same on three sides and shows its lower line alone.
    paint(pen, CGPath::rect(pen.sheet.inset(-2)), dots);
    paint(pen, CGPath::rect({-2, -2, pen.sheet.width() + 4, menuHeight + 2}));
    pen.greekWords({14, menuHeight / 2 - 3, 0.56 * pen.sheet.width(), 5}, 5, ink);
}

/// Gives the room below the title bar.
CGRect drawWindow(Pen& pen, const CGRect& frame)
{
    const CGRect bar{frame.origin, {frame.width(), 28}};
    // A hard shadow: the part that sticks out by 4 at the right and bottom once the frame covers
    // the rest.
    pen.fill(frame.offset(4, 4), ink);
    paint(pen, CGPath::rect(frame));
    paint(pen, CGPath::rect(bar));
    // Five lines, at 5, 9, 13, 17 and 21 below the bar's top.
    for (double y = bar.minY() + 5; y < bar.maxY() - 5; y += 4)
        pen.fill({bar.minX() + 4, y, bar.width() - 8, 2}, ink);
    const CGRect closeBox{bar.minX() + 14, bar.minY() + 6, 16, 16};
    // Clears the stripes around the close box; the wider fill below does so for the title. Both
    // must follow the stripes.
    pen.fill(closeBox.inset(-3), paper);
    paint(pen, CGPath::rect(closeBox));
    pen.fill(CGRect::around(bar.center(), {98, 24}), paper);
    pen.write(drawingMark, bar.center() - CGPoint{0, 1}, {20, ink, centered, Face::bold});
    return CGRect::between({frame.minX(), bar.maxY()}, {frame.maxX(), frame.maxY()});
}

CGPath polygon(std::initializer_list<CGPoint> corners, CGPoint origin = {})
{
    // Corners count from `origin`, so an icon can be described around its own centre. Without one
    // they are places on the sheet.
    return CGPath::lines(corners, true).transformed(CGAffineTransform::translation(origin.x, origin.y));
}

void drawSailingBoat(Pen& pen)
{
    // Sign 9 is the star with 24 corners; the white disc on it leaves the tips as rays.
    paint(pen, sign(9, CGRect::around({390, 122}, {76, 76})), dots);
    paint(pen, CGPath::circle({390, 122}, 20));
    paint(pen, polygon({{284, 90}, {284, 238}, {366, 238}}), stripes, 3);
    paint(pen, CGPath().moveTo({272, 104}).quadTo({204, 160}, {196, 238}).lineTo({272, 238}).close(), hatching, 3);
    pen.stroke(CGPath::line({278, 82}, {278, 250}), ink, 4);
    paint(pen, polygon({{186, 250}, {380, 250}, {350, 290}, {212, 290}}), solid);
    for (const double x : {244, 282, 320})
        pen.fill(CGPath::circle({x, 264}, 5), paper);

    CGPath sea = CGPath().moveTo({80, 340}).lineTo({80, 278});
    // Ten waves of 46 fill 80 to 540. The control point at 298 pulls each one down to 288 halfway,
    // with sharp crests at 278.
    for (double x = 80; x < 540; x += 46)
        sea.quadTo({x + 23, 298}, {x + 46, 278});
    // Drawn after the hull, whose lower part it covers.
    paint(pen, sea.lineTo({540, 340}).close(), ripples, 3);
    for (const CGPoint bird : {CGPoint{150, 118}, {190, 100}, {460, 190}}) {
        pen.stroke(CGPath()
                       .moveTo(bird - CGPoint{14, 4})
                       .quadTo(bird - CGPoint{6, 10}, bird)
                       .quadTo(bird + CGPoint{6, -10}, bird + CGPoint{14, -4}),
            ink, 2.5);
    }
}

void drawPaintProgram(Pen& pen)
{
    drawDesk(pen, 24);
    constexpr int chosenTool = 2;
    for (int i = 0; i < 12; ++i) {
        const CGRect tool = cell({12, 42, 72, 216}, i, 2, 6);
        paint(pen, CGPath::rect(tool), i == chosenTool ? solid : blank);
        // The chosen tool is shown reversed: white sign on black.
        pen.fill(sign(i, tool.inset(8)), i == chosenTool ? paper : ink);
    }
    paint(pen, CGPath::rect({12, 272, 72, 114}));
    for (int i = 0; i < 4; ++i)
        pen.fill({24, 290.0 + 23 * i, 48, 2.0 + 2 * i}, ink);

    // The window is drawn first, while the argument is worked out, and the room it returns becomes
    // the clip. The sea is wider than that room and is cut at its edges.
    pen.within(CGPath::rect(drawWindow(pen, {98, 42, 424, 286})), [&] { drawSailingBoat(pen); });

    // Ten patterns share a strip of 420 × 42, so each swatch is square.
    constexpr Pattern patterns[]{solid, blank, dots, hatching, stripes, bricks, grid, checks, ripples, stars};
    for (int i = 0; i < std::ssize(patterns); ++i)
        paint(pen, CGPath::rect(cell({100, 344, 420, 42}, i, std::size(patterns), 1)), patterns[i]);
}

void drawName(Pen& pen, CGPoint center)
{
    pen.fill(CGRect::around(center, {38, 12}), paper);
    pen.fill(CGRect::around(center, {28, 4}), ink);
}

void drawFirstDesktop(Pen& pen)
{
    drawDesk(pen, 20);
    const CGRect inside = drawWindow(pen, {66, 44, 240, 174});
    const CGRect scrollBar{inside.maxX() - 16, inside.minY(), 16, inside.height()};
    paint(pen, CGPath::rect(scrollBar), hatching);
    paint(pen, CGPath::rect({scrollBar.minX(), scrollBar.minY() + 22, 16, 22}));
    for (int i = 0; i < 6; ++i) {
        // Lifted by 7 to make room for the name, 26 below the icon's centre.
        const CGPoint at = cell({inside.minX() + 14, inside.minY() + 8, 198, 132}, i, 3, 2).center() - CGPoint{0, 7};
        // With three columns, even and odd numbers alternate in both directions, so folders and
        // sheets form a chequerboard. Folder 4 is black, as if selected.
        if (i % 2 == 0) { // a folder
            paint(pen, polygon({{-20, -14}, {-6, -14}, {-2, -8}, {20, -8}, {20, 16}, {-20, 16}}, at),
                i == 4 ? solid : blank);
        } else {
            paint(pen, polygon({{-14, -18}, {6, -18}, {14, -10}, {14, 16}, {-14, 16}}, at));
            pen.greek(CGRect::around(at + CGPoint{0, 1}, {16, 20}), 4, ink);
        }
        drawName(pen, at + CGPoint{0, 26});
    }

    const CGPoint disk{346, 56};
    paint(pen, polygon({{-16, -16}, {12, -16}, {16, -12}, {16, 16}, {-16, 16}}, disk));
    paint(pen, CGPath::rect({disk - CGPoint{8, 16}, {16, 10}}), solid);
    paint(pen, CGPath::rect({disk - CGPoint{10, -2}, {20, 14}}));
    drawName(pen, disk + CGPoint{0, 26});

    const CGPoint bin{346, 200};
    paint(pen, polygon({{-14, -12}, {14, -12}, {10, 18}, {-10, 18}}, bin), grid);
    paint(pen, CGPath::rect({bin - CGPoint{17, 17}, {34, 5}}));
    drawName(pen, bin + CGPoint{0, 28});
}

CGImage inTwoColors(CGSize size, const Pen::Drawing& drawing)
{
    // A plain threshold turns the grey of smoothed edges into black or white. Other dithering
    // would scatter dots along them.
    return CGImage(Pen::picture(size, drawing).pixels().convertToFormat(QImage::Format_Mono, Qt::ThresholdDither));
}

}

CGImage paintProgram()
{
    return inTwoColors({536, 400}, drawPaintProgram);
}

CGImage firstDesktop()
{
    return inTwoColors({384, 256}, drawFirstDesktop);
}

}
