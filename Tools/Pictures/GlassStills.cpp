/*
 * Draws three stills of tiles and glass: glossy tiles, flat tiles under a frosted sheet, and clear
 * capsules over a field of colour. Neither kind of glass reads back the sheet it is drawn on. The
 * backdrop is made first as a picture of its own, drawn sharp, and then drawn again, blurred or
 * enlarged, inside the outline of the glass. This works because backdrop and sheet have the same
 * size, so a pixel of one lies on the same pixel of the other.
 */
#include "Stills.h"

#include "Graphics/SoftBlur.h"

namespace Pictures {

namespace {

constexpr CGColor white = CGColor::white();
constexpr CGColor black = CGColor::black();

CGImage blurred(const CGImage& picture, double sigma)
{
    // Premultiplied pixels keep the colour of transparent ones from bleeding into their neighbours
    // when they are averaged.
    QImage pixels = picture.pixels().convertToFormat(QImage::Format_ARGB32_Premultiplied);
    Platform::softBlur(pixels, sigma);
    return CGImage(pixels);
}

void drawGlossyTile(Pen& pen, CGPoint center, int number)
{
    const CGRect tile = CGRect::around(center, {112, 112});
    const CGPath outline = CGPath::roundedRect(tile, 22);
    const CGColor color = brightColor(number);
    pen.shade(outline, {{color.mixed(black, 0.4), color, color.mixed(white, 0.2)}});
    pen.fill(sign(number, tile.inset(25)), white);
    pen.within(outline, [&] {
        // The ellipse starts 50 above the tile and reaches 54 into it. Its gradient spans the
        // whole ellipse, so the shine is already down to about 0.6 at the tile's top edge and ends
        // at 0.16. It comes after the sign, to lie over it.
        pen.shade(CGPath::ellipse({tile.minX() - 36, tile.minY() - 50, tile.width() + 72, 104}),
            {{white, white.withAlpha(0.16)}});
    });
    // Label widths vary between 62 and 91: number 3 gives 62 + 39 % 30 = 71.
    pen.fill(CGRect::around(center + CGPoint{0, 74}, {62.0 + number * 13 % 30, 10}), CGColor::gray(0.7), 5);
}

void drawGlossyTiles(Pen& pen)
{
    pen.fill(pen.sheet, black);
    pen.fill(CGRect::around({320, 24}, {90, 12}), CGColor::gray(0.7), 6);
    pen.shade(CGPath::rect({0, 776, 640, 184}), {{CGColor::gray(0.42), CGColor::gray(0.16)}});
    // The larger step from 344 to 604 leaves room for the stamp at 486; the last row stands on the
    // grey shelf that starts at 776.
    constexpr double rows[]{150, 344, 604, 852};
    for (int i = 0; i < 16; ++i)
        drawGlossyTile(pen, {92.0 + 152 * (i % 4), rows[i / 4]}, i);
    pen.stamp({320, 486}, 68);
}

void drawFlatTiles(Pen& pen)
{
    pen.shade(CGPath::rect(pen.sheet), {{CGColor::hex(0x3b6fe0), CGColor::hex(0x9fd8f5)}});
    pen.glow({1100, 760}, 700, CGColor::hex(0xffa6d0, 0.9));
    for (int i = 0; i < 24; ++i) {
        const CGRect tile = CGRect::around(cell(pen.sheet.inset(70, 30), i, 6, 4).center(), {132, 132});
        // Tiles 0, 5, 10, 15 and 20 swap the two colours: white ground, coloured sign.
        const bool isPale = i % 5 == 0;
        pen.fill(tile, isPale ? white : brightColor(i + 1), 32);
        pen.fill(sign(i, tile.inset(32)), isPale ? brightColor(i + 1) : white);
    }
}

void drawFrostedSheet(Pen& pen, const CGImage& behind)
{
    const CGRect sheet{330, 350, 620, 390};
    pen.within(CGPath::roundedRect(sheet, 36), [&] {
        // The whole picture is blurred and drawn at full size, and the clip picks the part under
        // the sheet. So it lines up with the sharp tiles, and colours from just outside the sheet
        // bleed in.
        pen.context.draw(blurred(behind, 24), pen.sheet);
        pen.fill(sheet, white.withAlpha(0.55));
    });
    const CGColor dark = CGColor::hex(0x1c2440);
    pen.write(drawingMark, {sheet.midX(), sheet.minY() + 76}, {72, dark, centered, Face::regular});
    for (int i = 0; i < 4; ++i) {
        // Four cells of 135 in a row of 540, which leaves 40 at either side of the sheet.
        const CGPoint center = cell({sheet.minX() + 40, sheet.minY() + 160, 540, 100}, i, 4, 1).center();
        pen.stroke(CGPath::circle(center, 44), dark, 3);
        pen.fill(sign(i + 5, CGRect::around(center, {42, 42})), dark);
    }
    const CGPoint knob{sheet.midX() + 90, sheet.maxY() - 64};
    pen.stroke(CGPath::line({sheet.minX() + 66, knob.y}, {sheet.maxX() - 66, knob.y}), dark.withAlpha(0.5), 5);
    pen.raise(CGPath::circle(knob, 22), white, 3);
}

void drawColorField(Pen& pen)
{
    pen.fill(pen.sheet, CGColor::hex(0x090b22));
    pen.glow({330, 330}, 640, CGColor::hex(0x2648e8, 0.55));
    pen.glow({1150, 520}, 600, CGColor::hex(0xc22f9a, 0.75));
    pen.glow({620, 1080}, 560, CGColor::hex(0x0fb8a0, 0.7));
    for (int i = 0; i < 5; ++i) { // ribbons, for the glass to bend
        const double shift = 64 * i;
        // The ribbons start and end 40 beyond the sheet, so their round ends stay out of sight.
        pen.stroke(
            CGPath().moveTo({-40, 860 + shift}).cubicTo({520, 1000 + shift}, {700, 40 + shift}, {1480, 160 + shift}),
            brightColor(i + 3).withAlpha(0.6), 16);
    }
}

/// Enlarges what lies behind it, most of all near its rim.
void drawCapsule(Pen& pen, const CGRect& frame, const CGImage& behind)
{
    // The capsule's outline, drawn in by `inset` on each side.
    const auto outline = [&](double inset) { return CGPath::roundedRect(frame.inset(inset), frame.height()); };
    // Gives the shadow. The black itself disappears under ring 0, which has the same outline.
    pen.raise(outline(0), black, 22);
    constexpr int rings = 14;
    for (int ring = 0; ring < rings; ++ring) {
        // Falls from 1.62 at the rim to 1.12 in the middle, fast at first: ring 7 is already at
        // about 1.23.
        const double zoom = 1.12 + 0.5 * std::pow(1 - ring / (rings - 1.0), 2);
        // Each ring lies 2.5 further in and covers the one before, of which a band 2.5 wide
        // remains. Hence the order from the outside in.
        pen.within(outline(2.5 * ring), [&] {
            // Enlarges about the capsule's centre c: with the origin at c × (1 − zoom), c lands on
            // itself. For c.x = 610 and zoom 1.12, the left edge is at −73.2, and −73.2 + 683.2 =
            // 610.
            pen.context.draw(behind, {frame.center() * (1 - zoom), pen.sheet.size * zoom});
        });
    }
    pen.shade(outline(0), {{white.withAlpha(0.26), white.withAlpha(0.06), white.withAlpha(0.14)}});
    // Turns the line into an area, so that the bright rim can carry a gradient, which stroke()
    // can't give it.
    pen.shade(outline(2).stroked({.width = 5}), {{white.withAlpha(0.95), white.withAlpha(0.12), white.withAlpha(0.6)}});
}

}

CGImage glossyTiles()
{
    return Pen::picture({640, 960}, drawGlossyTiles);
}

CGImage flatTiles()
{
    // Made once and used twice: sharp as the background, and as the source of the frosted blur.
    const CGImage tiles = Pen::picture({1280, 800}, drawFlatTiles);
    return Pen::picture(tiles.size(), [&](Pen& pen) {
        pen.context.draw(tiles, pen.sheet);
        drawFrostedSheet(pen, tiles);
    });
}

CGImage glassCapsules()
{
    const CGImage field = Pen::picture({1440, 1200}, drawColorField);
    return Pen::picture(field.size(), [&](Pen& pen) {
        pen.context.draw(field, pen.sheet);
        // For the enlarged backdrop in the capsules, whose pixels are stretched by up to 1.62.
        pen.context.setInterpolation(Interpolation::linear);
        // Blurred once for the four capsules.
        const CGImage behind = blurred(field, 5);
        const CGRect word{370, 560, 700, 220}; // below the graph that a slide draws over the top left
        const CGRect toolbar{400, 830, 640, 170};
        const CGRect slider{370, 340, 480, 170};
        const CGRect button{900, 340, 170, 170};
        for (const CGRect& frame : {slider, button, word, toolbar})
            drawCapsule(pen, frame, behind);
        pen.write(drawingMark, word.center(), {112, white, centered});
        pen.greek(slider.inset(80, 44), 2, white.withAlpha(0.3));
        pen.fill(sign(12, button.inset(44)), white);
        for (int i = 0; i < 4; ++i)
            pen.fill(sign(i, CGRect::around(cell(toolbar.inset(40, 0), i, 4, 1).center(), {72, 72})), white);
    });
}

}
