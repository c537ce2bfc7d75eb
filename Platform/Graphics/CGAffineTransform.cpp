/*
 * Composes, inverts and applies flat transforms with points as row vectors, so the matrix that
 * acts first stands on the left of the product.
 */
#include "Graphics/CGAffineTransform.h"

CGAffineTransform CGAffineTransform::then(const CGAffineTransform& next) const
{
    return {
        a * next.a + b * next.c,
        a * next.b + b * next.d,
        c * next.a + d * next.c,
        c * next.b + d * next.d,
        tx * next.a + ty * next.c + next.tx,
        tx * next.b + ty * next.d + next.ty,
    };
}

CGAffineTransform CGAffineTransform::inverted() const
{
    const double determinant = a * d - b * c;
    if (determinant == 0 || !std::isfinite(determinant))
        return {};
    return {
        d / determinant,
        -b / determinant,
        -c / determinant,
        a / determinant,
        (c * ty - d * tx) / determinant,
        (b * tx - a * ty) / determinant,
    };
}

CGRect CGAffineTransform::apply(const CGRect& rect) const
{
    if (rect.isNull())
        return rect;
    const CGPoint corner = apply(rect.origin);
    const CGPoint across{a * rect.size.width, b * rect.size.width};
    const CGPoint up{c * rect.size.height, d * rect.size.height};
    // The two diagonals of the mapped parallelogram each span a box; united, the boxes hold all
    // four corners, whichever way the rectangle is turned or mirrored.
    return CGRect::between(corner, corner + across + up).united(CGRect::between(corner + across, corner + up));
}
