/*
 * Scales an icon's shapes from its grid to a rectangle and paints them in order, in one colour.
 */
#include "BrovikCore/Drawing/VectorIcon.h"

void BrovikKit::Icons::Vector::draw(CGContext& context, const CGRect& rect, const CGColor& color) const
{
    const double size = std::min(rect.width(), rect.height());
    const double scale = size / grid;
    // A rectangle of 48 by 24 at the origin and a grid of 24 give scale 1, moved by 12 in x and 0
    // in y.
    const CGAffineTransform place{scale, 0, 0, scale, rect.midX() - size / 2, rect.midY() - size / 2};
    context.save();
    context.setFill(color);
    context.setStroke(color);
    context.setLine({.width = width * scale, .cap = LineCap::round, .join = LineJoin::round});
    for (const Shape& shape : shapes) {
        const CGPath path = shape.path.transformed(place);
        shape.isFilled ? context.fill(path) : context.stroke(path);
    }
    context.restore();
}
