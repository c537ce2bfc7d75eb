/*
 * Wraps a drawing context in calls that each draw one finished shape, and adds the signs, cells,
 * colours and landscape that the stills are built from. Pen::picture sets up the context, passes a
 * Pen to the drawing and returns the result. The calls set the colour and line they need, so their
 * order matters for what covers what, not for state. Clips and shadows are wrapped in save and
 * restore and end with their call. Signs and colours are looked up by number and start over at the
 * end of their lists.
 */
#include "Pen.h"

#include <numbers>

namespace Pictures {

CGImage Pen::picture(CGSize size, const Drawing& drawing, double scale)
{
    const auto draw = [&](CGContext& context) {
        // The Pen refers to this context and lives as long as the drawing runs, so a drawing must
        // not keep it.
        Pen pen{context, {{}, size}};
        drawing(pen);
    };
    return CGContext::picture(size, scale, draw, true);
}

void Pen::fill(const CGPath& path, const CGColor& color)
{
    context.setFill(color);
    // Even-odd turns a shape added inside another into a hole, as in the ring among the signs. It
    // also means that overlapping parts of one path cancel out.
    context.fill(path, FillRule::evenOdd);
}

void Pen::fill(const CGRect& rect, const CGColor& color, double radius)
{
    fill(radius > 0 ? CGPath::roundedRect(rect, radius) : CGPath::rect(rect), color);
}

void Pen::stroke(const CGPath& path, const CGColor& color, double width)
{
    context.setStroke(color);
    context.setLine({.width = width, .cap = LineCap::round, .join = LineJoin::round});
    context.stroke(path);
}

void Pen::shade(const CGPath& path, const CGGradient& gradient)
{
    const CGRect box = path.boundingBox();
    // The gradient spans the path's own box, not the sheet. It runs straight down, so the x of its
    // two ends doesn't matter.
    within(path, [&] { context.drawLinearGradient(gradient, {0, box.minY()}, {0, box.maxY()}, {true, true}); });
}

void Pen::glow(CGPoint center, double radius, const CGColor& color)
{
    // The steps scale with the colour's own alpha: 0.7 fades through 0.525 and 0.14 to 0. The last
    // one keeps the hue, so the edge doesn't turn dark.
    const CGGradient fading{
        {color, color.withAlpha(0.75 * color.alpha), color.withAlpha(0.2 * color.alpha), color.withAlpha(0)},
        {0, 0.3, 0.7, 1}};
    context.drawRadialGradient(fading, center, 0, center, radius);
}

void Pen::raise(const CGPath& path, const CGColor& color, double height)
{
    context.save();
    // Offset and blur both grow with the height. Without the restore, later fills would cast this
    // shadow too.
    context.setShadow({0, -height}, 2.5 * height, CGColor::black(0.5));
    fill(path, color);
    context.restore();
}

void Pen::within(const CGPath& path, const std::function<void()>& draw)
{
    // A clip can only shrink; restoring the saved state is the way back. It also undoes whatever
    // else `draw` sets on the context.
    context.save();
    context.clip(path);
    draw();
    context.restore();
}

void Pen::write(const QString& text, CGPoint at, const Lettering& lettering)
{
    const Platform::Font font = Platform::fontNamed(lettering.face, lettering.size);
    // The share of the line's width by which the text moves left: none, half or all of it. Half
    // the height of the capitals moves the baseline down, so that they are centred on `at`.
    const double before = lettering.alignment == centered ? 0.5 : lettering.alignment == flushRight ? 1 : 0;
    context.draw(Platform::StyledText(text, font, lettering.color),
        at + CGPoint{-before * Platform::lineWidth(text, font), font.capHeight() / 2});
}

void Pen::greek(const CGRect& column, int lines, const CGColor& color)
{
    constexpr double lengths[]{1, 0.92, 0.97, 0.85, 1, 0.95, 0.88};
    for (int i = 0; i < lines; ++i) {
        const CGRect line = cell(column, i, 1, lines);
        // The last line is short, like the end of a paragraph, unless it is the only one.
        const double length = i > 0 && i == lines - 1 ? 0.55 : lengths[i % std::size(lengths)];
        const double height = 0.42 * line.height();
        fill({line.minX(), line.midY() - height / 2, length * line.width(), height}, color, height / 2);
    }
}

void Pen::greekWords(const CGRect& row, int words, const CGColor& color)
{
    constexpr double lengths[]{0.6, 0.72, 0.55, 0.78, 0.66};
    for (int i = 0; i < words; ++i) {
        CGRect word = cell(row, i, words, 1);
        // Each word takes 0.55 to 0.78 of its cell; the rest is the space between words.
        word.size.width *= lengths[i % std::size(lengths)];
        fill(word, color, word.height() / 2);
    }
}

void Pen::stamp(CGPoint center, double height)
{
    // All measures follow from the height: at 76, the pill is 243 wide and the letters are 44 in
    // size.
    const CGPath pill = CGPath::roundedRect(CGRect::around(center, {3.2 * height, height}), height / 2);
    fill(pill, CGColor::black(0.72));
    stroke(pill, CGColor::white(0.7), height / 30);
    write(drawingMark, center, {0.58 * height, CGColor::white(), centered});
}

namespace {

/// Corners on the unit circle, every second one at `inner`.
CGPath star(int corners, double inner)
{
    std::vector<CGPoint> points;
    for (int i = 0; i < corners; ++i) {
        // The first corner points straight up, as y runs down. `corners` counts inner ones too:
        // star(10, 0.45) has five tips, while an `inner` of 1 gives a regular polygon, such as the
        // triangle star(3, 1).
        const double angle = 2 * std::numbers::pi * i / corners;
        points.push_back(CGPoint{std::sin(angle), -std::cos(angle)} * (i % 2 ? inner : 1));
    }
    return CGPath::lines(points, true);
}

/// From −1 to 1 both ways.
std::vector<CGPath> unitSigns()
{
    // The bars share a foot at 0.8 and differ in their tops.
    const auto bar = [](double x, double top) { return CGPath::roundedRect({x, top, 0.44, 0.8 - top}, 0.1); };
    const auto dot = [](double x, double y) { return CGPath::circle({x, y}, 0.38); };
    const auto line = [](double y) { return CGPath::roundedRect({-0.85, y - 0.15, 1.7, 0.3}, 0.15); };
    // The position is the sign's number, and drawings pick signs by it, such as 9 for the sun's
    // rays. A new sign in between would change those pictures.
    return {
        CGPath::circle({}, 0.9).add(CGPath::circle({}, 0.52)),
        star(10, 0.45),
        CGPath()
            .moveTo({0, -1})
            .cubicTo({1.5, 0.7}, {0.3, 0.95}, {0, 0.95})
            .cubicTo({-0.3, 0.95}, {-1.5, 0.7}, {0, -1}),
        bar(-0.85, 0.1).add(bar(-0.22, -0.8)).add(bar(0.41, -0.35)),
        star(3, 1).transformed(CGAffineTransform::translation(0, 0.2)),
        dot(-0.48, -0.48).add(dot(0.48, -0.48)).add(dot(-0.48, 0.48)).add(dot(0.48, 0.48)),
        star(4, 1),
        CGPath().moveTo({-0.8, 0.8}).quadTo({-0.9, -0.9}, {0.8, -0.8}).quadTo({0.9, 0.9}, {-0.8, 0.8}),
        line(-0.58).add(line(0)).add(line(0.58)),
        star(24, 0.72),
        CGPath::roundedRect({-0.8, -0.8, 1.6, 1.6}, 0.2).add(CGPath::rect({-0.42, -0.42, 0.84, 0.84})),
        star(6, 1),
        star(8, 0.35),
    };
}

}

CGPath sign(int number, const CGRect& square)
{
    // Built at the first call and kept.
    static const std::vector<CGPath> signs = unitSigns();
    const double half = square.width() / 2;
    // Scales by half the width in both directions and moves the centre to that of the square, so
    // −1 lands on its left edge. Height affects the position alone: in an area that isn't square,
    // the sign keeps its shape.
    return signs[number % signs.size()].transformed({half, 0, 0, half, square.midX(), square.midY()});
}

CGRect cell(const CGRect& area, int index, int columns, int rows)
{
    const CGSize size{area.width() / columns, area.height() / rows};
    // Whole-number remainder and quotient give column and row: index 5 of 4 columns is column 1,
    // row 1. An index past the last cell isn't caught and lies below the area.
    return {area.origin + CGPoint{index % columns * size.width, index / columns * size.height}, size};
}

CGColor brightColor(int number)
{
    constexpr unsigned colors[]{0x2f8cf0, 0xff9f2e, 0x35c26b, 0xf0506e, 0x9a62f0, 0x1fbfc9, 0xf5c022};
    // Seven colours, so 8 gives the same as 1.
    return CGColor::hex(colors[number % std::size(colors)]);
}

void drawLandscape(Pen& pen, const CGRect& rect, const CGColor& color)
{
    // Takes fractions of the rectangle, so the picture fits any size. The sun's radius depends on
    // the height alone and it stays round.
    const auto at = [&](double x, double y) { return rect.origin + CGPoint{x * rect.width(), y * rect.height()}; };
    // `left` and `right` say how far down the ridge meets the two edges. Filling closes the path
    // along the left side.
    const auto hill = [&](double left, double right) {
        return CGPath()
            .moveTo(at(0, left))
            .cubicTo(at(0.35, left - 0.3), at(0.6, right + 0.2), at(1, right))
            .lineTo(at(1, 1))
            .lineTo(at(0, 1));
    };
    pen.shade(CGPath::rect(rect), {{color, color.mixed(CGColor::white(), 0.85)}});
    pen.fill(CGPath::circle(at(0.72, 0.3), 0.13 * rect.height()), CGColor::white(0.9));
    // From back to front: the nearer hill lies lower, is darker and covers the foot of this one.
    pen.fill(hill(0.65, 0.55), color.mixed(CGColor::black(), 0.15));
    pen.fill(hill(0.92, 0.72), color.mixed(CGColor::black(), 0.5));
}

}
