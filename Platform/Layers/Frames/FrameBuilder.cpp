/*
 * Turns fills, strokes, gradients and pictures given in a layer's coordinates into shapes in
 * pixels and gathers them in a display list. Calls that cover an area end in addArea, which drops
 * what lies outside the window and maps the outline; particles go to the list directly. All of
 * them read the transform and tint in m_place, so it has to be set for a layer before that layer
 * draws. Gradients, squares and pictures carry the reverse matrix, from pixels back to the layer
 * and on to their own space.
 */
#include "Layers/Frames/FrameBuilder.h"

#include "Layers/Frames/KeptStrokes.h"
#include "Layers/Painting/DerivedPictures.h"
#include "Layers/Painting/DisplayList.h"

#include <numbers>

namespace Platform {

namespace {

/// How `picture` is drawn when `reduction` of its pixels fall on one, along each axis.
PicturePaint paintOf(const CGImage& picture, double reduction, ContentsFilter enlarged, ContentsFilter reduced)
{
    PicturePaint paint{.picture = picture};
    paint.isSmooth = (reduction > 1 ? reduced : enlarged) != ContentsFilter::nearest;
    if (!paint.isSmooth)
        return paint;
    // Four neighbours are mixed for each pixel. Where that would leave some out, a smaller picture takes the place.
    double steps = std::log2(reduction) - 0.5;
    // For a reduction of 8 the steps start at 2.5: two halvings leave 0.5 and a picture with 2
    // pixels for each one painted. An enlargement starts below zero and skips the loop.
    for (; steps >= 1; --steps) {
        const CGImage half = halved(paint.picture);
        if (!half)
            return paint;
        paint.picture = half;
    }
    // The fraction left over becomes the share of the next smaller picture, 0.5 in that example.
    if (steps > 0 && reduced == ContentsFilter::trilinear) {
        paint.smaller = halved(paint.picture);
        paint.share = steps;
    }
    return paint;
}

}

FrameBuilder::FrameBuilder(CGSize size, double scale, Pace pace)
    : m_list(std::make_shared<DisplayList>())
    , m_pace(pace)
{
    // The list's y runs down while the plane's runs up, hence the negative scale: with a height of
    // 100 and a scale of 2, y = 0 lands at 200 and y = 100 at 0.
    m_place.planeToPixels = QTransform(scale, 0, 0, -scale, 0, size.height * scale);
    m_place.window = CGRect({}, size * scale).integral();
}

double FrameBuilder::deviceScale() const
{
    const QTransform& t = m_place.toPixels;
    // The root of the determinant evens out both axes by area: a stretch of 4 by 1 counts as 2.
    return std::sqrt(std::abs(t.m11() * t.m22() - t.m12() * t.m21())) / std::abs(t.m33());
}

CGColor FrameBuilder::tinted(const CGColor& color) const
{
    const CGColor& tint = m_place.tint;
    return CGColor::rgb(
        color.red * tint.red, color.green * tint.green, color.blue * tint.blue, color.alpha * tint.alpha);
}

bool FrameBuilder::isInWindow(const CGRect& rect) const
{
    // Under perspective no box is worked out and the answer is yes, so a shape may be kept
    // needlessly but is not lost.
    const QTransform& t = m_place.toPixels;
    return !t.isAffine()
        || CGAffineTransform{t.m11(), t.m12(), t.m21(), t.m22(), t.dx(), t.dy()}.apply(rect).intersects(m_place.window);
}

/// How far apart two points lie in the list whose distance in the layer is `way`.
CGPoint FrameBuilder::wayOnPixels(CGPoint way) const
{
    // Taking off the mapped origin cancels the shift, which must not count in a distance.
    const QPointF moved = m_place.toPixels.map(way) - m_place.toPixels.map(QPointF());
    return {moved.x(), moved.y()};
}

/// The window with as much again on each side: what may fall or move into it.
CGRect FrameBuilder::surroundings() const
{
    return m_place.window.inset(-m_place.window.width(), -m_place.window.height());
}

void FrameBuilder::addArea(const CGPath& path, FillRule rule, PaintedShape shape)
{
    // The margin of one point gives even a flat path, such as a level line, a box with an area to
    // test.
    if (!isInWindow(path.controlBox().inset(-1)))
        return;
    shape.outline = Outline(path, m_place.toPixels, rule, m_place.window);
    m_list->add(std::move(shape));
}

void FrameBuilder::fill(const CGPath& path, const CGColor& color, FillRule rule)
{
    if (color.alpha > 0)
        addArea(path, rule, {.paint = tinted(color)});
}

void FrameBuilder::stroke(const CGPath& path, const LineStyle& style, const CGColor& color, double start, double end)
{
    // A mitre reaches at most half the width times the limit from the path, so this errs on the
    // large side: width 2 and limit 10 give 20 where 10 would do. Testing it first spares working
    // out the stroked area of what lies outside.
    const double reach = style.width * std::max(1.0, style.miterLimit);
    if (color.alpha > 0 && style.width > 0 && start < end && isInWindow(path.controlBox().inset(-reach)))
        fill(strokedArea(path, style, start, end), color);
}

void FrameBuilder::linearGradient(const CGPath& area, const CGGradient& gradient, CGPoint from, CGPoint to)
{
    if (gradient.colors.empty())
        return;
    const CGPoint way = to - from;
    // Dividing by the squared length makes x run from 0 at `from` to 1 at `to`: from (10, 0) to
    // (30, 0), the point (20, 0) gives 0.05 · 20 - 0.5 = 0.5.
    const double square = way.x * way.x + way.y * way.y;
    // Without a length every point lies behind the end.
    const QTransform toWay = square > 0
        ? QTransform(way.x / square, 0, way.y / square, 0, -(from.x * way.x + from.y * way.y) / square, 0)
        : QTransform(0, 0, 0, 0, 1, 0);
    // Qt applies the left matrix first, so a pixel goes back to the layer and then onto the way.
    // The tint is already in the colour table.
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, m_place.tint), m_place.toPixels.inverted() * toWay}});
}

void FrameBuilder::radialGradient(const CGPath& area, const CGGradient& gradient, CGPoint center, CGSize radii)
{
    if (gradient.colors.empty())
        return;
    constexpr double smallest = 1e-6;
    // Maps the ellipse onto a circle of radius 1 around zero: with the centre at (50, 50) and
    // radii of 20 and 10, (70, 50) becomes (1, 0). The lower bound keeps a radius of zero from
    // dividing by zero.
    const double x = 1 / std::max(radii.width, smallest), y = 1 / std::max(radii.height, smallest);
    const QTransform toCircle(x, 0, 0, y, -center.x * x, -center.y * y);
    addArea(area, FillRule::winding,
        {.paint = GradientPaint{colorTable(gradient, m_place.tint), m_place.toPixels.inverted() * toCircle, true}});
}

void FrameBuilder::checkerboard(const CGRect& rect, const CGColor& color, double side)
{
    // Written as a negation so that a side that is not a number is turned away too.
    if (!(side > 0) || color.alpha <= 0)
        return;
    const QTransform toSquares(1 / side, 0, 0, 1 / side, -rect.minX() / side, -rect.minY() / side);
    addArea(CGPath::rect(rect), FillRule::winding,
        {.paint = CheckerPaint{tinted(color), m_place.toPixels.inverted() * toSquares}});
}

void FrameBuilder::particles(const CGImage& picture, std::vector<Particle> particles, bool additive)
{
    if (!picture || particles.empty())
        return;
    PaintedParticles painted{.sizes = {framed(picture)}, .blend = additive ? Pixels::Blend::add : Pixels::Blend::over};
    // The size of the framed picture, not of the one passed in, sets the length of both axes
    // below.
    const CGSize size = painted.sizes[0].size();
    double smallest = std::numeric_limits<double>::infinity();
    for (const auto& [center, scale, angle, color] : particles) {
        const auto toPixels = [this](CGPoint point) {
            const QPointF pixel = m_place.toPixels.map(point);
            return CGPoint{pixel.x(), pixel.y()};
        };
        const CGPoint middle = toPixels(center);
        // Maps the far end and subtracts the middle, which gives an axis as a vector in pixels
        // with scale, turn and flip included.
        const auto way = [&](double length, double angle) {
            return toPixels(center + CGPoint{std::cos(angle), std::sin(angle)} * length) - middle;
        };
        const double down = m_place.isFlipped ? angle + std::numbers::pi / 2 : angle - std::numbers::pi / 2;
        painted.particles.push_back(
            {middle, way(scale * size.width, angle), way(scale * size.height, down), tinted(color)});
        smallest = std::min(smallest, scale * deviceScale());
    }
    // Adds smaller pictures until the smallest particle has one close to its size: 0.2 needs two
    // halvings, to 0.4 and 0.8. A scale of 0 never gets to 0.7, and then only the break ends the
    // loop.
    for (; smallest < 0.7; smallest *= 2) {
        if (const CGImage half = halved(painted.sizes.back()))
            painted.sizes.push_back(half);
        else
            break;
    }
    m_list->add(std::move(painted));
}

void FrameBuilder::picture(const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced)
{
    addTextured(picture, rect, enlarged, reduced, false);
}

void FrameBuilder::bitmap(const CGImage& bitmap, const CGRect& rect, double scale)
{
    if (!bitmap || scale <= 0)
        return;
    const CGSize size = bitmap.size() * (1 / scale);
    // Only the top left corner of `rect` counts. Where y runs up, the top is maxY, and the origin
    // lies one bitmap height below it.
    const double y = m_place.isFlipped ? rect.minY() : rect.maxY() - size.height;
    addTextured(bitmap, {{rect.minX(), y}, size}, {}, {}, !m_place.isMoving);
}

void FrameBuilder::addTextured(
    const CGImage& picture, const CGRect& rect, ContentsFilter enlarged, ContentsFilter reduced, bool isOnWholePixels)
{
    bool isVisible = false;
    // A transform without an inverse flattens the layer to a line or a point, so there is nothing
    // to paint.
    const QTransform toPoints = m_place.toPixels.inverted(&isVisible);
    if (!picture || rect.isEmpty() || !isVisible)
        return;
    const double area = rect.width() * rect.height() * deviceScale() * deviceScale();
    // Compares areas in pixels: a picture of 400 by 400 on 100 by 100 points at a scale of 2 gives
    // the root of 160000 / 40000, a reduction of 2.
    PicturePaint paint = paintOf(picture, std::sqrt(picture.width() * picture.height() / area), enlarged, reduced);
    paint.tint = m_place.tint;

    // A picture's y runs down, so its upper edge lies at the largest y unless that runs down as well.
    const double x = paint.picture.width() / rect.width(), y = paint.picture.height() / rect.height();
    paint.toPicture = toPoints
        * (m_place.isFlipped ? QTransform(x, 0, 0, y, -rect.minX() * x, -rect.minY() * y)
                             : QTransform(x, 0, 0, -y, -rect.minX() * x, rect.maxY() * y));
    isOnWholePixels = isOnWholePixels && keepsPixels(paint.toPicture);
    addArea(CGPath::rect(rect), FillRule::winding, {.paint = std::move(paint), .isOnWholePixels = isOnWholePixels});
}

PaintedGroup FrameBuilder::collected(const std::function<void(PaintedGroup&)>& add)
{
    // Kept whole, so that nothing `add` changes in the place reaches what is drawn afterwards.
    const Place place = m_place;
    PaintedGroup group;
    QTransform& t = m_place.toPixels;
    if (t.isAffine()) {
        // The shift moves out of the transform into the group, and the window moves the other way:
        // with a shift of 30, a window from 0 to 100 becomes -30 to 70. It has to be read before
        // setMatrix clears it, as `t` is the place's own transform.
        group.origin = {t.dx(), t.dy()};
        t.setMatrix(t.m11(), t.m12(), 0, t.m21(), t.m22(), 0, 0, 0, 1);
        m_place.origin = m_place.origin + group.origin;
        m_place.window = m_place.window.offset(-group.origin.x, -group.origin.y);
    }
    // Whatever `add` draws lands in a fresh list, and the outer one comes back afterwards, so
    // calls can nest. The caller has to add the returned group itself.
    const auto list = std::exchange(m_list, std::make_shared<DisplayList>());
    add(group);
    group.content = std::exchange(m_list, list);
    m_place = place;
    return group;
}

}
