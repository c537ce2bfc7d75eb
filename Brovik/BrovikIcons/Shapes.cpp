/*
 * Offers the basic strokes, fills, rounded shapes and glyphs that the icon drawings are built
 * from. The plain fill and stroke leave their colour and line settings in the context, while the
 * gradient puts the context back as it was.
 */
#include "BrovikIcons/Shapes.h"

#include "Views/Symbol.h"

#include <numbers>

namespace BrovikKit::Icons {

void fill(CGContext& context, const CGPath& path, const Tone& tone)
{
    context.setFill(tone.cgColor());
    context.fill(path);
}

void stroke(CGContext& context, const CGPath& path, const Tone& tone, double width)
{
    context.setStroke(tone.cgColor());
    context.setLine({.width = width, .cap = LineCap::round, .join = LineJoin::round});
    context.stroke(path);
}

void fill(CGContext& context, const CGPath& path, const CGRect& box, const Tone& top, const Tone& bottom)
{
    // A clip only ever gets narrower, so it has to be undone by restoring.
    const Saved saved(context);
    context.clip(path);
    context.drawLinearGradient({{top.cgColor(), bottom.cgColor()}}, {box.midX(), box.minY()}, {box.midX(), box.maxY()});
}

// Neighbouring corners must differ, since the direction and length of an edge come from them.
CGPath roundedPolygon(std::span<const CGPoint> corners, double radius)
{
    const std::size_t count = corners.size();
    const auto at = [&](std::size_t i) { return corners[i % count]; };
    const auto angle = [&](std::size_t i) { // of the edge that leaves the corner
        const CGPoint way = at(i + 1) - at(i);
        return std::atan2(way.y, way.x);
    };
    std::vector<double> reach; // what a corner takes of its edges
    for (std::size_t i = 0; i < count; ++i) {
        // Brings the turn between -180 and 180 degrees. A right angle takes the radius itself from
        // each edge, as tan 45° is 1.
        const double turn = std::remainder(angle(i) - angle(i + count - 1), 2 * std::numbers::pi);
        reach.push_back(radius * std::tan(std::abs(turn) / 2));
    }
    std::vector<double> share(count, 1);
    for (std::size_t i = 0; i < count; ++i) {
        const std::size_t next = (i + 1) % count;
        // Above 1 when both arcs fit, and then the share stays 1.
        const double fits = at(i).distance(at(next)) / (reach[i] + reach[next]);
        share[i] = std::min(share[i], fits);
        share[next] = std::min(share[next], fits);
    }
    CGPath path;
    const std::size_t last = count - 1;
    // Starts just past the last corner, where the final arc arrives.
    path.moveTo(at(last) + (at(0) - at(last)) * (reach[last] * share[last] / at(last).distance(at(0))));
    for (std::size_t i = 0; i < count; ++i)
        path.addArcTo(at(i), at(i + 1), radius * share[i]);
    return path.close();
}

void draw(CGContext& context, const File::Glyph& glyph, const CGRect& box, const Tone& ink)
{
    if (glyph.symbol) {
        // An unknown symbol draws nothing, not even the paths.
        if (const Platform::Symbol* const symbol = Platform::Symbol::named(*glyph.symbol))
            symbol->draw(context, box, CGColor::white());
        return;
    }
    const CGAffineTransform placed{box.width(), 0, 0, box.height(), box.minX(), box.minY()};
    for (const File::Glyph::Path& path : glyph.paths) {
        const CGPath outline = path.outline.transformed(placed);
        // Only the outline was transformed, so the width is scaled here: 0.13 in a box 0.46 wide
        // gives 0.06.
        if (path.isFilled)
            fill(context, outline, ink);
        else
            stroke(context, outline, ink, glyph.lineWidth * box.width());
    }
}

}
