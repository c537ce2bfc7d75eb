/*
 * Makes the plain parts of a scene: arrows, labels, boxes and the places of columns and rows. The
 * methods of `Labels` all end in its call operator; `hanging` and `centered` first measure the
 * text to work out its frame. The y axis points up throughout, so a top edge is the larger y.
 * `bordered` and `shadowed` change the layer they are given and return it, so that calls can be
 * nested.
 */
#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

CGPath arrow(CGPoint from, CGPoint to, double barb)
{
    // The direction from the tip back to the start, from which the barbs turn 0.5 radians to
    // either side. An arrow from (0, 0) to (100, 0) with a barb of 10 gets barbs ending near
    // (91.2, -4.8) and (91.2, 4.8).
    const double back = std::atan2(from.y - to.y, from.x - to.x);
    const auto tip = [&](double turn) {
        return CGPoint{to.x + barb * std::cos(back + turn), to.y + barb * std::sin(back + turn)};
    };
    CGPath path = CGPath::line(from, to);
    path.moveTo(tip(0.5)).lineTo(to).lineTo(tip(-0.5));
    return path;
}

TextLayerPtr Labels::operator()(const QString& text, const QString& font, double size, const CGColor& color,
    const CGRect& frame, Platform::TextAlignment alignment) const
{
    auto layer = std::make_shared<TextLayer>(text, font, size, color, scale);
    layer->setFrame(frame);
    layer->setAlignment(alignment);
    return layer;
}

TextLayerPtr Labels::hanging(
    const QString& text, const QString& font, double size, const CGColor& color, CGPoint topLeft, double width) const
{
    // The origin is the lower left corner, so it lies one text height below `topLeft`: a text 40
    // high hung from y = 300 starts at 260.
    const CGSize box = TextLayer::measure(text, font, size, width);
    return (*this)(text, font, size, color, {topLeft.x, topLeft.y - box.height, box.width, box.height});
}

TextLayerPtr Labels::centered(
    const QString& text, const QString& font, double size, const CGColor& color, const CGRect& frame) const
{
    // Measured at the frame's width so that wrapped lines count. Text taller than the frame sticks
    // out equally above and below.
    const double height = TextLayer::measure(text, font, size, frame.width()).height;
    return (*this)(text, font, size, color, {frame.minX(), frame.midY() - height / 2, frame.width(), height},
        Platform::TextAlignment::center);
}

TextLayerPtr Labels::caption(const QString& text, const QString& font, double size, const CGColor& color,
    const CGRect& frame, Platform::TextAlignment alignment) const
{
    auto layer = (*this)(text, font, size, color, frame, alignment);
    // The name is all that sets a caption apart from other labels.
    layer->setName(QStringLiteral("caption"));
    return layer;
}

CALayerPtr bordered(CALayerPtr layer, double width, const CGColor& color)
{
    layer->setBorder(width, color);
    return layer;
}

CALayerPtr shadowed(CALayerPtr box, double opacity, double radius, double drop)
{
    box->setShadow(CGColor::black(), opacity, radius, {0, -drop});
    // The path is taken from the present bounds and corner radius, so set both first; later
    // changes do not reach the shadow.
    box->setShadowPath(CGPath::roundedRect(box->bounds(), box->get(CALayer::cornerRadiusKey)));
    return box;
}

CALayerPtr tintedBox(const CGColor& color, const CGRect& frame, double cornerRadius, double tint, double borderWidth)
{
    return bordered(plainLayer(frame, color.withAlpha(tint), cornerRadius), borderWidth, color);
}

CGRect column(const CGRect& area, int index, int count, double gap)
{
    // Gaps lie only between columns: three in a width of 320 with gaps of 16 are 96 wide and start
    // at 0, 112 and 224. `count` must be at least 1.
    const double width = (area.width() - gap * (count - 1)) / count;
    return {area.minX() + index * (width + gap), area.minY(), width, area.height()};
}

CGRect row(const CGRect& area, int index, int count, double gap)
{
    const double height = (area.height() - gap * (count - 1)) / count;
    // Counts down from the top edge: two rows in a height of 100 with a gap of 16 are 42 high and
    // start at y = 58 and y = 0.
    return {area.minX(), area.maxY() - height - index * (height + gap), area.width(), height};
}

}
