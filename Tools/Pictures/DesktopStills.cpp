/*
 * Draws four stills of desktops: windows, tool tiles, pages and tilted covers. The public
 * functions hand a drawing to Pen::picture, and its coordinates are pixels of that one sheet, so a
 * size and its drawing must change together. Later calls cover earlier ones, which makes the order
 * of calls the order of depth. The bevelled window returns the room left inside it, and its
 * callers draw on there. The tilted covers go another way: each is a picture of its own in a tree
 * of layers, which is rendered first and then drawn on a sheet.
 */
#include "Stills.h"

#include "Layers/LayerTree.h"

namespace Pictures {

namespace {

constexpr CGColor white = CGColor::white();
constexpr CGColor black = CGColor::black();
constexpr CGColor textGrey = CGColor::gray(0.7);

/// A slab that is lit from the top left.
void drawBevel(Pen& pen, const CGRect& rect, const CGColor& face = CGColor::gray(0.68))
{
    // Three fills, each partly covering the last: black stays visible for 3 pixels at the right
    // and bottom, the light tone for 3 at the top and left.
    pen.fill(rect, black);
    pen.fill({rect.origin, {rect.width() - 3, rect.height() - 3}}, face.mixed(white, 0.7));
    pen.fill(rect.inset(3), face);
}

/// Gives the room inside.
CGRect drawBevelledWindow(Pen& pen, const CGRect& frame, double barHeight, const CGColor& barColor)
{
    drawBevel(pen, frame);
    // The bar is a slab of its own on top of the frame's, so its lit and dark edges part it from
    // the window.
    const CGRect bar{frame.origin, {frame.width(), barHeight}};
    drawBevel(pen, bar, barColor);
    for (const double x : {bar.minX() + barHeight / 2, bar.maxX() - barHeight / 2})
        drawBevel(pen, CGRect::around({x, bar.midY()}, CGSize{barHeight, barHeight} * 0.5));
    // For the frame {310, 130, 700, 680} and a bar of 76, the room runs from (318, 210) to (1002,
    // 790).
    return CGRect::between({frame.minX() + 8, bar.maxY() + 4}, {frame.maxX() - 8, frame.maxY() - 20});
}

void drawCurveWithHandles(Pen& pen, const CGRect& area)
{
    const CGPoint start{area.minX() + 70, area.maxY() - 90};
    const CGPoint end{area.maxX() - 70, area.minY() + 100};
    // y runs down, so −350 lifts this handle above the start, and +350 drops the other below the
    // end. That gives the curve its S shape.
    const CGPoint startHandle = start + CGPoint{110, -350};
    const CGPoint endHandle = end + CGPoint{-130, 350};
    const CGPath curve = CGPath().moveTo(start).cubicTo(startHandle, endHandle, end);
    // lineTo changes the path it is called on, so the area below the curve is built on a copy, and
    // the curve itself stays open for the stroke.
    pen.shade(CGPath(curve).lineTo({end.x, area.maxY() - 40}).lineTo({start.x, area.maxY() - 40}),
        {{CGColor::gray(0.6), CGColor::gray(0.97)}});
    pen.stroke(curve, black, 12);
    // The first element names the pair type; the bare braces of the second rely on it.
    for (const auto& [anchor, handle] : {std::pair(start, startHandle), {end, endHandle}}) {
        pen.stroke(CGPath::line(anchor, handle), CGColor::gray(0.35), 3);
        pen.fill(CGPath::circle(handle, 13), white);
        pen.stroke(CGPath::circle(handle, 13), black, 4);
        pen.fill(CGRect::around(anchor, {28, 28}), black);
    }
}

void drawGreyDesktop(Pen& pen)
{
    pen.fill(pen.sheet, CGColor::gray(0.34));
    for (int i = 0; i < 9; ++i) {
        const CGRect item = cell({16, 96, 190, 414}, i, 1, 9);
        drawBevel(pen, item, i == 0 ? CGColor::gray(0.08) : CGColor::gray(0.68));
        // i * 37 % 60 is worked out in whole numbers and makes the lengths look uneven: 70, 107,
        // 84, 121 and so on, below 130 throughout. The first entry, white on near black, serves as
        // the heading.
        pen.fill({item.minX() + 16, item.midY() - 6, 70.0 + i * 37 % 60, 11}, i == 0 ? white : CGColor::gray(0.25), 5);
    }
    for (int i = 0; i < 8; ++i) {
        // 896 / 8 = 112, the width of the column, so the tiles are square, as sign() expects.
        const CGRect tile = cell({1160, 32, 112, 896}, i, 1, 8);
        drawBevel(pen, tile);
        pen.fill(sign(i, tile.inset(26)), CGColor::gray(i % 2 ? 0.97 : 0.2));
    }

    // Drawn before the large window, which overlaps its upper right part.
    const CGRect behind = drawBevelledWindow(pen, {110, 580, 480, 320}, 48, CGColor::gray(0.55));
    pen.fill(behind, white);
    pen.greek(behind.inset(24), 7, textGrey);

    const CGRect frame{310, 130, 700, 680};
    const CGRect inside = drawBevelledWindow(pen, frame, 76, CGColor::gray(0.08));
    pen.write(drawingMark, {frame.midX(), frame.minY() + 35}, {52, white, centered, Face::bold});
    pen.fill(inside, white);
    drawCurveWithHandles(pen, inside);
}

void drawPage(Pen& pen, const CGRect& page, const CGColor& color)
{
    // Margins, picture and columns are measured in twentieths of the width, so a thumbnail 128
    // wide and the page 570 wide share one layout. The first 3.4 units inside the margin stay
    // empty for a heading, which the caller adds.
    const double unit = page.width() / 20;
    pen.raise(CGPath::rect(page), white, 0.25 * unit);
    const CGRect type = page.inset(1.6 * unit);
    drawLandscape(pen, {type.minX(), type.minY() + 3.4 * unit, type.width(), 8 * unit}, color);
    // Two columns of 0.47 leave a gap of 0.06 of the type width, about one unit. The text starts
    // 0.8 units below the landscape, which ends at 3.4 + 8 = 11.4.
    const CGRect left{type.minX(), type.minY() + 12.2 * unit, 0.47 * type.width(), type.height() - 12.2 * unit};
    pen.greek(left, 9, textGrey);
    pen.greek(left.offset(type.width() - left.width(), 0), 9, textGrey);
}

void drawDocumentReader(Pen& pen)
{
    const CGRect inside = drawBevelledWindow(pen, pen.sheet, 60, CGColor::hex(0x27397a));
    pen.greekWords({540, 22, 220, 14}, 2, white);
    for (int i = 0; i < 10; ++i) {
        // i / 3 is a whole-number division and adds 20 pixels after each third button: button 2
        // stands at 136, button 3 at 204 + 20 = 224.
        const CGRect button{inside.minX() + 6 + 68 * i + 20 * (i / 3), inside.minY() + 4, 64, 64};
        drawBevel(pen, button, CGColor::gray(0.78));
        pen.fill(sign(i, button.inset(17)), CGColor::gray(0.2));
    }
    const CGRect strip{inside.minX(), inside.minY() + 78, 230, inside.height() - 78};
    pen.fill(strip, CGColor::gray(0.84));
    for (int i = 0; i < 4; ++i) {
        const CGRect thumbnail = CGRect::around(cell(strip.inset(8), i, 1, 4).center(), {128, 166});
        // The first thumbnail shares colour 0 with the large page, and the frame around it marks
        // it as the one that is open.
        drawPage(pen, thumbnail, brightColor(i));
        pen.greek({thumbnail.minX() + 10, thumbnail.minY() + 8, 70, 20}, 1, CGColor::gray(0.2));
        if (i == 0)
            pen.stroke(CGPath::rect(thumbnail.inset(-6)), brightColor(0), 5);
    }
    const CGRect desk = CGRect::between({strip.maxX() + 6, strip.minY()}, {inside.maxX(), inside.maxY()});
    pen.fill(desk, CGColor::gray(0.42));
    // Moved 40 to the left of the desk's centre, which brings the page closer to the middle of the
    // sheet.
    const CGRect page = CGRect::around(desk.center() - CGPoint{40, 0}, {570, 738});
    drawPage(pen, page, brightColor(0));
    pen.write(drawingMark, page.origin + CGPoint{44, 78}, {.size = 72, .color = black, .face = Face::bold});
}

enum class Content { text, photo, signs, chart, seeThrough };

// The colour counts for photo and chart alone; the other kinds choose their own, so their callers
// pass {}.
void drawContent(Pen& pen, const CGRect& area, Content content, const CGColor& color)
{
    switch (content) {
    case Content::text:
        // One line for each 26 pixels of height: a window 340 high has 312 below its bar and gets
        // 12 lines.
        return pen.greek(area.inset(20), int(area.height() / 26), textGrey);
    case Content::photo:
        return drawLandscape(pen, area, color);
    case Content::signs:
        for (int i = 0; i < 8; ++i)
            pen.fill(sign(i, CGRect::around(cell(area.inset(12), i, 4, 2).center(), {44, 44})), brightColor(i));
        return;
    case Content::chart:
        for (int i = 0; i < 6; ++i) {
            const CGRect bar = cell(area.inset(20), i, 6, 1).inset(6, 0);
            // The tops lie at 5, 5.5, 3, 3.5, 1 and 1.5 sevenths from above, so the bars climb in
            // pairs, with the second of each pair a little lower.
            const double top = bar.minY() + bar.height() * (5 - i + i % 2 * 1.5) / 7;
            pen.fill(CGRect::between({bar.minX(), top}, {bar.maxX(), bar.maxY()}), color, 4);
        }
        return;
    case Content::seeThrough:
        // No background here: what lies behind the window has to stay visible between the lines.
        return pen.greek(area.inset(22), 6, white.withAlpha(0.75));
    }
}

void drawFloatingWindow(Pen& pen, const CGRect& frame, Content content, const CGColor& color)
{
    constexpr double barHeight = 28;
    const CGPath outline = CGPath::roundedRect(frame, 10);
    // This fill is the window's background as well as the source of its shadow. At 0.35 black it
    // lets the backdrop through.
    pen.raise(outline, content == Content::seeThrough ? black.withAlpha(0.35) : white, 12);
    // Contents and bar are plain rectangles; the clip cuts them to the round corners.
    pen.within(outline, [&] {
        drawContent(
            pen, {frame.minX(), frame.minY() + barHeight, frame.width(), frame.height() - barHeight}, content, color);
        pen.shade(
            CGPath::rect({frame.origin, {frame.width(), barHeight}}), {{CGColor::gray(0.95), CGColor::gray(0.76)}});
        pen.fill(CGRect::around({frame.midX(), frame.minY() + barHeight / 2}, {90, 8}), CGColor::gray(0.5), 4);
        pen.fill(CGPath::circle(frame.origin + CGPoint{18, barHeight / 2}, 6), CGColor::gray(0.55));
    });
    // Stroked after the clip has ended, or the outer half of the line would be cut off.
    pen.stroke(outline, white.withAlpha(0.35), 1.5);
}

void drawSpreadWindows(Pen& pen)
{
    pen.shade(CGPath::rect(pen.sheet), {{CGColor::hex(0x14506e), CGColor::hex(0x0c2440)}});
    pen.glow({700, 480}, 620, CGColor::hex(0x2fb9b0, 0.7));
    // The rings' centre lies inside the see-through window, which spans 660 to 960 by 490 to 740.
    // They have to be drawn before it.
    for (const double radius : {70, 140, 210}) // something to see through the window
        pen.stroke(CGPath::circle({850, 610}, radius), CGColor::hex(0xb8fff0, 0.4), 22);

    drawFloatingWindow(pen, {40, 60, 290, 340}, Content::text, {});
    drawFloatingWindow(pen, {380, 50, 500, 320}, Content::photo, brightColor(1));
    drawFloatingWindow(pen, {930, 80, 310, 210}, Content::signs, {});
    drawFloatingWindow(pen, {50, 470, 260, 230}, Content::photo, brightColor(4));
    drawFloatingWindow(pen, {350, 500, 270, 240}, Content::chart, brightColor(3));
    drawFloatingWindow(pen, {660, 490, 300, 250}, Content::seeThrough, {});
    drawFloatingWindow(pen, {1000, 350, 240, 330}, Content::text, {});
    pen.stamp({640, 432}, 76);
}

// Shared by the picture and the layer that shows it: both are 420 × 840, so the cover isn't
// stretched.
constexpr double coverSide = 420;

/// A cover, and below it its reflection.
CGImage reflectedCover(int number)
{
    const CGRect square{0, 0, coverSide, coverSide};
    // Drawn twice, upright and mirrored, so both halves match. Even numbers give a landscape, odd
    // ones a sign.
    const auto drawCover = [&](Pen& pen) {
        const CGColor color = brightColor(number);
        if (number % 2 == 0)
            return drawLandscape(pen, square, color);
        pen.shade(CGPath::rect(square), {{color, color.mixed(black, 0.5)}});
        pen.fill(sign(number, square.inset(100)), white.withAlpha(0.9));
    };
    return Pen::picture({coverSide, 2 * coverSide}, [&](Pen& pen) {
        drawCover(pen);
        pen.context.save();
        // Maps y to 840 − y: the cover's lower edge at 420 stays in place and its top edge goes to
        // 840.
        pen.context.concat({1, 0, 0, -1, 0, 2 * coverSide});
        drawCover(pen);
        // The flip must end here, or the veil below would land on the cover instead of the
        // reflection.
        pen.context.restore();
        // Goes from half black at the seam to full black at 0.55 × 420 = 231 pixels below it,
        // where the reflection merges with the black stage.
        pen.shade(CGPath::rect(square.offset(0, coverSide)), {{black.withAlpha(0.5), black}, {0, 0.55}});
    });
}

}

CGImage greyDesktop()
{
    return Pen::picture({1280, 960}, drawGreyDesktop);
}

CGImage documentReader()
{
    return Pen::picture({1280, 960}, drawDocumentReader);
}

CGImage spreadWindows()
{
    return Pen::picture({1280, 800}, drawSpreadWindows);
}

CGImage tiltedCovers()
{
    constexpr CGSize size{1280, 800};
    const auto stage = std::make_shared<CALayer>();
    stage->setFrame({{}, size});
    stage->setBackgroundColor(black);
    CATransform3D perspective;
    // Puts the viewer 1100 in front of the stage, so a cover at z = −241 shrinks to 1100 / 1341,
    // about 0.82. Set on the stage, it gives the covers a common viewpoint.
    perspective.m34 = -1.0 / 1100;
    stage->setSublayerTransform(perspective);
    // From the outside in, with the middle cover last.
    for (const int place : {-4, 4, -3, 3, -2, 2, -1, 1, 0}) {
        const int side = (place > 0) - (place < 0);
        const auto cover = std::make_shared<CALayer>();
        // The step of 270 clears room around the middle cover; after that they follow 100 apart:
        // 640, 1010, 1110 and so on to the right.
        cover->setFrame(CGRect::around({size.width / 2 + 270 * side + 100 * place, 270}, {coverSide, 2 * coverSide}));
        // Numbers run from 4 to 12. The middle cover gets 8, an even number, and so a landscape.
        cover->setContents(reflectedCover(place + 8));
        // Farther out means farther back, from −241 to −244, so each side cover lies behind its
        // inner neighbour.
        cover->setZPosition(side ? -240 - std::abs(place) : 0);
        cover->setValue("transform.rotation.y", -0.85 * side);
        stage->addSublayer(cover);
    }
    return Pen::picture(size, [&](Pen& pen) {
        // The stamp goes on the rendered picture, not into the tree, and so stays flat and in
        // front.
        pen.context.draw(CGImage(Platform::LayerTree(stage, size, 1).picture()), pen.sheet);
        pen.stamp({640, 640}, 76);
    });
}

}
