/*
 * Works out where two panes go in a container: side by side, one above the other, or both over the
 * whole of it. `frames` picks the axis from the container's shape, then lets `divider` look for a
 * reserved region to cut at and `split` make the cut. Without such a region the room is shared by
 * fraction and gap. The hash functions let the inputs and results serve as keys.
 */
#include "ForwardsCore/ForwardArrangement.h"

#include <QHashFunctions>

static std::size_t hashOf(const CGRect& rect, std::size_t seed)
{
    return qHashMulti(seed, rect.minX(), rect.minY(), rect.width(), rect.height());
}

std::size_t qHash(const ForwardEdgeInsets& insets, std::size_t seed)
{
    return qHashMulti(seed, insets.top, insets.leading, insets.bottom, insets.trailing);
}

std::size_t qHash(const ForwardReservedRegion& region, std::size_t seed)
{
    return qHashMulti(seed, int(region.kind), hashOf(region.frame, seed), region.margins, region.isActive);
}

std::size_t qHash(const ForwardHinge& hinge, std::size_t seed)
{
    return qHashMulti(seed, int(hinge.status), hinge.angle);
}

std::size_t qHash(const ForwardArrangementFrames& frames, std::size_t seed)
{
    // Whether there is a second pane is hashed as well, since 0 could also be the hash of a real
    // rectangle.
    const std::size_t secondary = frames.secondary ? hashOf(*frames.secondary, seed) : 0;
    return qHashMulti(seed, hashOf(frames.primary, seed), frames.secondary.has_value(), secondary, frames.isStacked);
}

CGRect ForwardReservedRegion::outsetFrame() const
{
    const CGRect whole = CGRect::between(frame.origin, {frame.maxX(), frame.maxY()});
    // A frame from x 100, 20 wide, with margins 5 leading and 10 trailing becomes one from 95, 35
    // wide.
    return {whole.minX() - margins.leading, whole.minY() - margins.top,
        whole.width() + margins.leading + margins.trailing, whole.height() + margins.top + margins.bottom};
}

namespace ForwardArrangementLayout {

namespace {

/// All is worked out for panes side by side; the other axis turns the rectangles about the diagonal, there and back.
CGRect turned(ForwardAxis axis, const CGRect& rect)
{
    // Swapping the axes twice gives the first rectangle again, so the same call serves both ways:
    // (1, 2, 3, 4) becomes (2, 1, 4, 3) and back.
    return axis == ForwardAxis::horizontal ? rect : CGRect(rect.minY(), rect.minX(), rect.height(), rect.width());
}

bool isFinite(const CGRect& rect)
{
    return std::isfinite(rect.minX()) && std::isfinite(rect.minY()) && std::isfinite(rect.width())
        && std::isfinite(rect.height());
}

double usable(double length)
{
    // NaN and both infinities become 0, just as negative lengths do.
    return std::isfinite(length) ? std::max(length, 0.0) : 0;
}

}

ForwardAxis preferredAxis(double width, double height)
{
    // A square counts as vertical.
    return width > height ? ForwardAxis::horizontal : ForwardAxis::vertical;
}

std::optional<CGRect> divider(ForwardAxis axis, const std::vector<ForwardReservedRegion>& regions, const CGRect& bounds)
{
    const CGRect area = turned(axis, bounds);
    const auto distance = [&](const CGRect& strip) { return std::abs(strip.midX() - area.midX()); };
    std::optional<CGRect> nearest;
    for (const ForwardReservedRegion& region : regions) {
        const CGRect strip = turned(axis, region.outsetFrame());
        // The strip's middle must lie within the area, edges included, and the strip must be at
        // least half as long as the area is across the axis: 300 in a container 800 wide and 600
        // high. Margins count in both.
        const bool divides = region.kind == ForwardRegionKind::division && region.isActive && isFinite(strip)
            && strip.midX() >= area.minX() && strip.midX() <= area.maxX() && strip.height() >= area.height() / 2;
        // The strict comparison lets the first of two equally near strips win.
        if (divides && (!nearest || distance(strip) < distance(*nearest)))
            nearest = strip;
    }
    return nearest ? std::optional(turned(axis, *nearest)) : std::nullopt;
}

std::pair<CGRect, CGRect> split(ForwardAxis axis, const CGRect& divider, const CGRect& bounds)
{
    const CGRect area = turned(axis, bounds);
    const CGRect strip = turned(axis, divider);
    // Both cuts are held inside the area and the end not before the start, so no pane gets a
    // negative width. In 0 to 800 a strip from 390 to 410 leaves 390 on each side; one from -10 to
    // 10 leaves the first pane empty and starts the second at 10.
    const double start = std::min(area.maxX(), std::max(strip.minX(), area.minX()));
    const double end = std::min(area.maxX(), std::max(strip.maxX(), start));
    return {turned(axis, {area.minX(), area.minY(), start - area.minX(), area.height()}),
        turned(axis, {end, area.minY(), area.maxX() - end, area.height()})};
}

ForwardArrangementFrames frames(ForwardArrangementStyle style, ForwardAxes axes,
    const std::vector<ForwardReservedRegion>& regions, CGSize size, double fraction, double gap)
{
    const CGRect container(0, 0, usable(size.width), usable(size.height));
    const ForwardAxis axis = preferredAxis(container.width(), container.height());
    const bool isOverlay = style == ForwardArrangementStyle::overlay;
    const ForwardArrangementFrames stacked{container, container, true};
    // The other axis is not tried: an overlay stacks its panes, and any other style is left with
    // the primary one.
    if (!axes.testFlag(axis))
        return isOverlay ? stacked : ForwardArrangementFrames{container};

    if (const std::optional<CGRect> strip = divider(axis, regions, container)) {
        const auto [first, second] = split(axis, *strip, container);
        // An overlay has its primary pane after the strip, the other styles before it. Fraction
        // and gap play no part here, as the strip decides both.
        return isOverlay ? ForwardArrangementFrames{second, first} : ForwardArrangementFrames{first, second};
    }
    if (isOverlay)
        return stacked;

    const CGRect area = turned(axis, container);
    const double free = usable(gap);
    const double room = std::max(area.width() - free, 0.0);
    // The gap is taken off before sharing. Width 800, gap 20 and fraction 0.25 leave 780, so the
    // first pane is 195 wide and the second runs from 215 for 585. A fraction that is not finite
    // means halves.
    const double width = room * (std::isfinite(fraction) ? std::clamp(fraction, 0.0, 1.0) : 0.5);
    return {turned(axis, {0, 0, width, area.height()}), turned(axis, {width + free, 0, room - width, area.height()})};
}

}
