/*
 * Turns paths into straight edges in pixels. The constructor sends the path through a `Flattener`,
 * which maps points to homogeneous coordinates, splits curves into lines and gathers one subpath
 * at a time. At the end of each subpath, what lies too near or too far is cut off, and only then
 * are the points divided by w and added as edges. Points and edges are gathered in buffers of the
 * thread, so several threads can build outlines at once, but one thread can't build one inside
 * another.
 */
#include "Layers/Painting/Outline.h"

namespace Platform {

namespace {

/// How far a line may lie beside the curve that it stands for, in pixels.
constexpr double flatness = 0.1;
/// The plane that cuts off what comes too near to the eye of a perspective; at 1 things have their own size.
constexpr double nearest = 1.0 / 64;

/// Pixels further away than anything that could show.
constexpr double farthest = 1 << 24;

// A mapped point before its division by w. Cutting has to happen in this form, because a w of 0 or
// less has no proper place on the picture, while straight lines stay straight here.
struct Homogeneous {
    double x = 0;
    double y = 0;
    double w = 1;
};

/// Where edges are gathered, so that an outline takes memory once, and no more than it needs.
thread_local std::vector<Outline::Edge> outlineEdges;

class Flattener {
public:
    Flattener(Outline& outline, const QTransform& transform, const CGRect& limit)
        : m_outline(outline)
        , m_transform(transform)
        , m_limit(limit)
        , m_perspective(!transform.isAffine())
    {
        // The buffer belongs to the thread and outlives each Flattener.
        m_points.clear();
    }

    void add(const CGPath& path)
    {
        using Verb = CGPath::Verb;
        CGPoint start, current;
        for (std::size_t i = 0; i < path.count(); ++i) {
            const auto [verb, p] = path.element(i);
            switch (verb) {
            case Verb::move:
                // A subpath without a close ends here too; `addEdges` closes it anyway.
                endSubpath();
                start = p[0];
                lineTo(start);
                break;
            case Verb::line:
                lineTo(p[0]);
                break;
            case Verb::quad:
                // The same curve as a cubic: its control points lie two thirds of the way from
                // either end to the control point of the quadratic.
                cubicTo(current, current + (p[0] - current) * (2 / 3.0), p[1] + (p[0] - p[1]) * (2 / 3.0), p[1]);
                break;
            case Verb::cubic:
                cubicTo(current, p[0], p[1], p[2]);
                break;
            case Verb::close:
                endSubpath();
                // What follows a close without a move goes on from the start. If nothing does,
                // this single point is dropped by `endSubpath`.
                lineTo(start);
                break;
            }
            current = verb == Verb::close ? start : p.back();
        }
        endSubpath();
    }

private:
    Homogeneous map(CGPoint p) const
    {
        const QTransform& t = m_transform;
        return {t.m11() * p.x + t.m21() * p.y + t.m31(), t.m12() * p.x + t.m22() * p.y + t.m32(),
            m_perspective ? t.m13() * p.x + t.m23() * p.y + t.m33() : 1};
    }

    void lineTo(CGPoint p) { m_points.push_back(map(p)); }

    void cubicTo(CGPoint from, CGPoint control1, CGPoint control2, CGPoint end)
    {
        // The second differences bound how far a chord lies off the curve.
        const Homogeneous a = map(from), b = map(control1), c = map(control2), d = map(end);
        // The smallest w enlarges most, so it gives a cautious bound for the whole curve, and
        // `nearest` keeps the division away from 0.
        const double w = std::max(nearest, std::min({a.w, b.w, c.w, d.w}));
        const auto square = [](double x, double y) { return x * x + y * y; };
        const double bend = std::sqrt(std::max(square(a.x - 2 * b.x + c.x, a.y - 2 * b.y + c.y),
                                square(b.x - 2 * c.x + d.x, b.y - 2 * c.y + d.y)))
            / w;
        // A cubic in n equal steps strays at most 0.75 * bend / n² from its chords. A bend of 12
        // pixels gives the root of 90, about 9.5, thus 10 lines.
        const double needed = std::ceil(std::sqrt(0.75 * bend / flatness));
        // Limited before the cast, as an endless bend would not fit an int; a NaN fails the
        // comparison and gives one line.
        const int count = needed > 1 ? int(std::min(needed, 256.0)) : 1;
        const std::size_t first = m_points.size();
        // The start of the curve is in the list already, so only the points after it get a place.
        // New ones have a w of 1, which is why the affine case need not compute it.
        m_points.resize(first + count);
        const auto curve = [&](double Homogeneous::*part) {
            const double linear = 3 * (b.*part - a.*part), square = 3 * (c.*part - b.*part) - linear;
            const double cube = d.*part - a.*part - linear - square;
            for (int i = 1; i < count; ++i) {
                const double t = double(i) / count;
                m_points[first + i - 1].*part = ((cube * t + square) * t + linear) * t + a.*part;
            }
        };
        curve(&Homogeneous::x);
        curve(&Homogeneous::y);
        if (m_perspective)
            curve(&Homogeneous::w);
        // Set directly, so that rounding in the polynomial can't leave a gap to the next piece.
        m_points.back() = d;
    }

    void endSubpath()
    {
        // The allowed region is convex, so if all points are inside, the lines between them are
        // too and the cuts can be skipped. Points with a NaN count as outside and are removed by
        // the cuts.
        if (m_points.size() > 1 && !std::ranges::all_of(m_points, [this](const auto& p) { return isInside(p); })) {
            cut([](const Homogeneous& p) { return p.w - nearest; });
            cut([this](const Homogeneous& p) { return p.x - m_limit.minX() * p.w; });
            cut([this](const Homogeneous& p) { return m_limit.maxX() * p.w - p.x; });
            cut([this](const Homogeneous& p) { return p.y - m_limit.minY() * p.w; });
            cut([this](const Homogeneous& p) { return m_limit.maxY() * p.w - p.y; });
        }
        if (m_points.size() > 1)
            addEdges();
        m_points.clear();
    }

    bool isInside(const Homogeneous& p) const
    {
        return p.w >= nearest && p.x >= m_limit.minX() * p.w && p.x <= m_limit.maxX() * p.w
            && p.y >= m_limit.minY() * p.w && p.y <= m_limit.maxY() * p.w;
    }

    /// Leaves the part of the subpath in which `depth` is not below 0.
    template <class Depth> void cut(Depth depth)
    {
        std::vector<Homogeneous> kept;
        for (std::size_t i = 0; i < m_points.size(); ++i) {
            const Homogeneous& a = m_points[i];
            // After the last point comes the first, since the subpath counts as closed.
            const Homogeneous& b = m_points[i + 1 < m_points.size() ? i + 1 : 0];
            if (depth(a) >= 0)
                kept.push_back(a);
            // Adds the crossing point when the two ends lie on different sides: depths of 3 and -1
            // give t = 3/4. With equal depths the division yields no usable number, but then the
            // sides are equal as well and t is not used.
            if (const double t = depth(a) / (depth(a) - depth(b)); (depth(a) >= 0) != (depth(b) >= 0))
                kept.push_back({a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.w + (b.w - a.w) * t});
        }
        std::erase_if(kept, [](const Homogeneous& p) { return !std::isfinite(p.x + p.y + p.w); });
        m_points.swap(kept);
    }

    void addEdges()
    {
        const auto pixel = [this](const Homogeneous& p) {
            return m_perspective ? CGPoint{p.x / p.w, p.y / p.w} : CGPoint{p.x, p.y};
        };
        // Beginning at the last point closes the subpath. There must be at least one point.
        CGPoint low = pixel(m_points.back()), high = low, from = low;
        for (const Homogeneous& point : m_points) {
            const CGPoint to = pixel(point);
            low = {std::min(low.x, to.x), std::min(low.y, to.y)};
            high = {std::max(high.x, to.x), std::max(high.y, to.y)};
            const Outline::Edge edge{float(from.x), float(from.y), float(to.x), float(to.y)};
            // A level edge crosses no row and adds nothing to a fill. The floats are compared, not
            // the doubles, because different heights may become equal by rounding. The box still
            // takes in both ends.
            if (edge.y0 != edge.y1)
                outlineEdges.push_back(edge);
            from = to;
        }
        m_outline.box = m_outline.box.united(CGRect::between(low, high));
    }

    Outline& m_outline;
    const QTransform& m_transform;
    const CGRect m_limit;
    const bool m_perspective;
    static thread_local std::vector<Homogeneous> m_points; ///< of the current subpath; keeps its memory
};

thread_local std::vector<Homogeneous> Flattener::m_points;

}

PixelRect Placement::pixels(const CGRect& box) const
{
    if (box.isNull())
        return {};
    // Clamped first, because casting a double that doesn't fit an int is undefined.
    const auto edge = [](double value) { return int(std::clamp(value, -farthest, farthest)); };
    // Rounds outwards: at scale 2 and x = 0.5, a box from 1 to 3 covers 2.5 to 6.5 and gets the
    // pixels from 2 to 7.
    return {edge(std::floor(box.minX() * scale + x)), edge(std::floor(box.minY() * scale + y)),
        edge(std::ceil(box.maxX() * scale + x)), edge(std::ceil(box.maxY() * scale + y))};
}

Outline::Outline(const CGPath& path, const QTransform& toPixels, FillRule rule, const CGRect& window)
    : rule(rule)
{
    constexpr double margin = 1 << 13;
    // Negative insets widen: without a window the limit reaches 2^24 pixels to each side of the
    // origin, with one it reaches at least 8192 beyond it.
    const CGRect limit = window.isNull() ? CGRect().inset(-farthest) : window.inset(-margin).integral();
    outlineEdges.clear();
    Flattener(*this, toPixels, limit).add(path);
    // Copied and not moved, so that the thread's buffer keeps its memory for the next outline.
    edges = outlineEdges;
}

bool Outline::isUprightRectangle() const
{
    // Relies on `addEdges` leaving out level edges: of a rectangle from x = 10 to 20, only the two
    // sides remain. An extra point within a side makes a third edge, and the answer is no.
    return edges.size() == 2 && std::ranges::all_of(edges, [](const Edge& edge) { return edge.x0 == edge.x1; });
}

bool Outline::isOnWholePixels(const Placement& placement) const
{
    const auto isWhole = [](double value) { return std::abs(value - std::round(value)) < 1 / 512.0; };
    return isUprightRectangle() && isWhole(box.minX() * placement.scale + placement.x)
        && isWhole(box.maxX() * placement.scale + placement.x) && isWhole(box.minY() * placement.scale + placement.y)
        && isWhole(box.maxY() * placement.scale + placement.y);
}

}
