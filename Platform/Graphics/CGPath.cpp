/*
 * Stores a path as verbs and a flat list of points, shared between copies until one of them
 * changes. Editing goes through changed(), which gives the path a block of its own; reading goes
 * mostly through forEachSegment(), which turns the entries into segments with a start point. For
 * work by distance, walk() measures the segments once and keeps them as pieces with running
 * lengths, on which trimming, dashing and spots rely. Stroking hands the path to Qt and reads the
 * outline back.
 */
#include "Graphics/CGPath.h"

#include "Core/Fatal.h"
#include "Graphics/PathSegment.h"

#include <atomic>
#include <mutex>
#include <numbers>
#include <numeric>

using Platform::PathSegment;
using std::numbers::pi;

namespace {

constexpr std::size_t pointCounts[]{1, 1, 2, 3, 0}; // by verb
constexpr double dotLength = 0.001; // of a dash of length 0, which round caps show as a dot
// As a fraction of the radius.
constexpr double quarterHandle = 0.5522847498307936; // from the end of a quarter circle to its control point

/// A segment in its place among all that can be walked.
struct Piece {
    PathSegment segment;
    bool first = false; ///< of its subpath
    bool closes = false; ///< the line back to the start
    double begin = 0; ///< summed lengths
    double end = 0;
};

/// The piece that holds the point at `distance`.
auto firstBeyond(const std::vector<Piece>& pieces, double distance)
{
    // A distance right on a joint gives the later piece, and pieces without a length are passed
    // over. At the total length or beyond there is none, and the result is the end.
    return std::upper_bound(
        pieces.begin(), pieces.end(), distance, [](double length, const Piece& piece) { return length < piece.end; });
}

}

struct CGPath::Data {
    struct Entry {
        Verb verb;
        // Index into `points`. A close has one as well, though it owns no points.
        std::uint32_t firstPoint;
        bool operator==(const Entry&) const = default;
    };
    std::vector<Entry> entries{};
    std::vector<CGPoint> points{};

    Data() = default;
    // Leaves out the measured lengths: the once_flag cannot be copied, and the copy is usually
    // made to be changed, so it has to be measured anew.
    Data(const Data& other)
        : entries(other.entries)
        , points(other.points)
    {
    }

    void append(Verb verb, std::initializer_list<CGPoint> added)
    {
        // Every path begins with a move, which other code here counts on. A line to p in an empty
        // path thus becomes a move to p and a line without length. close() keeps an empty path
        // from getting here with no points.
        if (entries.empty() && verb != Verb::move)
            append(Verb::move, {*added.begin()});
        entries.push_back({verb, std::uint32_t(points.size())});
        points.insert(points.end(), added);
    }
    void append(const PathSegment& segment)
    {
        // Relies on the order of the verbs: 2 points make a line, 3 a quad, 4 a cubic. The
        // segment's first point is not stored, since it has to be the current point already.
        entries.push_back({Verb(segment.count - 1), std::uint32_t(points.size())});
        points.insert(points.end(), &segment.points[1], &segment.points[segment.count]);
    }

    /// Calls visit(segment, first of its subpath, closes).
    template <typename Visit> void forEachSegment(Visit visit) const
    {
        CGPoint start;
        CGPoint current;
        bool first = true;
        for (const auto& [verb, place] : entries) {
            if (verb == Verb::move) {
                start = current = points[place];
                first = true;
                continue;
            }
            // Set up as the closing line from the current point to the start; the other verbs
            // overwrite the count and the points after the first.
            PathSegment segment{2, {current, start}};
            if (verb != Verb::close) {
                segment.count = int(pointCounts[int(verb)]) + 1;
                std::copy_n(&points[place], segment.count - 1, &segment.points[1]);
            }
            visit(segment, first, verb == Verb::close);
            current = segment.end();
            // What follows a close without a move begins a new subpath at the same start.
            first = verb == Verb::close;
        }
    }

    /// What has a length, and the closing lines.
    const std::vector<Piece>& walk() const
    {
        std::call_once(m_walked, [this] {
            // If the first segment of a subpath has no length and is dropped, the mark passes to
            // the next piece that is kept.
            bool firstIsDue = false;
            double length = 0;
            forEachSegment([&](const PathSegment& segment, bool first, bool closes) {
                firstIsDue |= first;
                const double end = length + segment.length();
                // A closing line is kept even without a length, because it alone tells that the
                // subpath is closed.
                if (end > length || closes)
                    m_pieces.push_back({segment, std::exchange(firstIsDue, false), closes, length, end});
                length = end;
            });
            // Tells changed() that the lengths are fixed for this block, so an edit needs a new
            // one.
            m_isWalked = true;
        });
        return m_pieces;
    }
    bool isWalked() const { return m_isWalked; }

    /// Adds what lies between two lengths to `target`; `joined` when it goes on where that ends.
    void appendPart(CGPath& target, double from, double to, bool joined = false) const
    {
        const std::vector<Piece>& pieces = walk();
        const auto first = firstBeyond(pieces, from);
        const double tiny = pieces.empty() ? 0 : 1e-12 * pieces.back().end; // what fractions miss a joint by
        bool wholeSubpath = false;
        // Takes in pieces that begin exactly at `to`, so that a closing line without length is
        // still seen at the end of a whole subpath.
        for (auto piece = first; piece != pieces.end() && piece->begin <= to; ++piece) {
            const bool whole = from <= piece->begin + tiny && piece->end <= to + tiny;
            // Stays true only while each piece since the first of the subpath lies entirely within
            // the range.
            wholeSubpath = whole && (piece->first || wholeSubpath);
            // A subpath taken whole is closed again, which gives a join at its start instead of
            // two caps. If the closing piece is also the first, nothing of the subpath has been
            // added yet that could be closed.
            if (piece->closes && wholeSubpath && !piece->first) {
                target.close();
                continue;
            }
            // Skips slivers left by rounding, as well as pieces without a length.
            if (std::min(piece->end, to) - std::max(piece->begin, from) <= tiny)
                continue;
            const PathSegment& all = piece->segment;
            const double start = from > piece->begin ? all.parameterAt(from - piece->begin) : 0;
            const double end = to < piece->end ? all.parameterAt(to - piece->begin) : 1;
            const PathSegment part = whole ? all : all.part(start, end);
            // The first part added needs a move unless the caller said it is joined; after that,
            // only a new subpath needs one. The piece the range starts in does not count as new,
            // or a joined dash would be torn apart at the start of its subpath.
            if (!std::exchange(joined, true) || (piece->first && piece != first))
                target.moveTo(part.start());
            target.changed().append(part);
        }
    }

private:
    mutable std::once_flag m_walked{};
    mutable bool m_isWalked = false;
    mutable std::vector<Piece> m_pieces{};
};

bool LineStyle::isDashed() const
{
    // The sum is tested first, so the minimum is not asked of an empty list. A single negative
    // length makes the line solid.
    return std::accumulate(dashes.begin(), dashes.end(), 0.0) > 0 && std::ranges::min(dashes) >= 0;
}

CGPath::CGPath()
{
    // The static pointer keeps this block shared, so the first edit of a new path copies it and
    // `m_data` needs no null check.
    static const auto empty = std::make_shared<Data>();
    m_data = empty;
}

CGPath CGPath::rect(const CGRect& rect)
{
    const CGPoint corners[]{
        rect.origin, {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}};
    return lines(corners, true);
}

CGPath CGPath::ellipse(const CGRect& rect)
{
    // A unit circle, scaled by half the size and moved to the middle: for a rectangle of 4 × 2 at
    // the origin, (1, 0) lands on (4, 1).
    CGPath unit;
    return unit.addArc({}, 1, 0, 2 * pi)
        .close()
        .transformed({rect.width() / 2, 0, 0, rect.height() / 2, rect.midX(), rect.midY()});
}

CGPath CGPath::circle(CGPoint center, double radius)
{
    return ellipse(CGRect::around(center, {2 * radius, 2 * radius}));
}

CGPath CGPath::roundedRect(const CGRect& rect, double radiusX, double radiusY)
{
    // Each radius is limited to half its side: radius 5 on 10 × 4 gives 5 across and 2 up.
    const double rx = std::clamp(radiusX, 0.0, std::abs(rect.width()) / 2);
    const double ry = std::clamp(radiusY, 0.0, std::abs(rect.height()) / 2);
    // Distance from the rectangle's edge to a control point, about 4.48 for a radius of 10.
    const double cx = rx * (1 - quarterHandle);
    const double cy = ry * (1 - quarterHandle);
    const double left = rect.minX();
    const double right = rect.maxX();
    const double low = rect.minY();
    const double high = rect.maxY();
    CGPath path;
    // Starts in the middle of the right side and goes towards higher y first, the way an arc from
    // angle 0 does; closing draws the other half of that side.
    path.moveTo({right, rect.midY()});
    path.lineTo({right, high - ry}).cubicTo({right, high - cy}, {right - cx, high}, {right - rx, high});
    path.lineTo({left + rx, high}).cubicTo({left + cx, high}, {left, high - cy}, {left, high - ry});
    path.lineTo({left, low + ry}).cubicTo({left, low + cy}, {left + cx, low}, {left + rx, low});
    path.lineTo({right - rx, low}).cubicTo({right - cx, low}, {right, low + cy}, {right, low + ry});
    return path.close();
}

CGPath CGPath::lines(std::span<const CGPoint> points, bool closed)
{
    CGPath path;
    for (const CGPoint& point : points)
        path.isEmpty() ? path.moveTo(point) : path.lineTo(point);
    return closed && !path.isEmpty() ? path.close() : path;
}

CGPath CGPath::line(CGPoint from, CGPoint to)
{
    return CGPath().moveTo(from).lineTo(to);
}

CGPath::Data& CGPath::changed()
{
    // Other paths must not see the change, and measured lengths would no longer fit, so either
    // case takes a fresh copy. Use the reference at once: after a later copy of the path, writing
    // through it would change both.
    if (m_data.use_count() > 1 || m_data->isWalked())
        m_data = std::make_shared<Data>(*m_data);
    std::atomic_thread_fence(std::memory_order_acquire); // after the last reads of copies that are gone
    return *m_data;
}

CGPath& CGPath::moveTo(CGPoint p)
{
    changed().append(Verb::move, {p});
    return *this;
}

CGPath& CGPath::lineTo(CGPoint p)
{
    changed().append(Verb::line, {p});
    return *this;
}

CGPath& CGPath::quadTo(CGPoint control, CGPoint end)
{
    changed().append(Verb::quad, {control, end});
    return *this;
}

CGPath& CGPath::cubicTo(CGPoint control1, CGPoint control2, CGPoint end)
{
    changed().append(Verb::cubic, {control1, control2, end});
    return *this;
}

CGPath& CGPath::close()
{
    if (!isEmpty())
        changed().append(Verb::close, {});
    return *this;
}

CGPath& CGPath::addArc(CGPoint center, double radius, double startAngle, double endAngle, bool clockwise)
{
    // How far to go in the wanted direction. A negative way is brought round: from 0 to -π/2
    // counterclockwise becomes 3π/2. More than a full turn is cut to one.
    double sweep = clockwise ? startAngle - endAngle : endAngle - startAngle;
    if (sweep < 0)
        sweep = std::fmod(sweep, 2 * pi) + 2 * pi;
    sweep = std::min(sweep, 2 * pi) * (clockwise ? -1 : 1);

    const auto onCircle = [&](double angle) { return CGPoint{std::cos(angle), std::sin(angle)}; };
    const CGPoint start = center + onCircle(startAngle) * radius;
    if (isEmpty())
        moveTo(start);
    else if (currentPoint().distance(start) > 1e-9 * radius) // a shorter line has no direction worth a join
        lineTo(start);

    // At most a quarter circle for each curve. The small subtraction keeps a rounding error from
    // making five parts of a full turn; a sweep of 0 gives none, and only the start point is
    // reached.
    const int parts = int(std::ceil(std::abs(sweep) / (pi / 2) - 1e-9));
    const double step = sweep / parts;
    // Length of the handles for radius 1; a quarter gives 0.5523, as in quarterHandle. It is
    // negative for a clockwise step, which turns the handles round as needed.
    const double handle = 4.0 / 3 * std::tan(step / 4);
    for (int i = 0; i < parts; ++i) {
        const CGPoint a = onCircle(startAngle + i * step);
        const CGPoint b = onCircle(startAngle + (i + 1) * step);
        cubicTo(center + CGPoint{a.x - handle * a.y, a.y + handle * a.x} * radius,
            center + CGPoint{b.x + handle * b.y, b.y - handle * b.x} * radius, center + b * radius);
    }
    return *this;
}

CGPath& CGPath::addArcTo(CGPoint corner, CGPoint end, double radius)
{
    const CGPoint start = currentPoint();
    // Directions from the corner towards both ends. `turn` is the signed angle between them, at
    // most π either way, and the circle's centre lies on its bisector.
    const double in = std::atan2(start.y - corner.y, start.x - corner.x);
    const double out = std::atan2(end.y - corner.y, end.x - corner.x);
    const double turn = std::remainder(out - in, 2 * pi);
    const double half = std::abs(turn) / 2;
    // No circle fits when the lines fold back on each other or run straight on, and a missing side
    // has no direction; the corner itself is then the target.
    if (radius <= 0 || start == corner || end == corner || half < 1e-6 || half > pi / 2 - 1e-6)
        return lineTo(corner);
    const double middle = in + turn / 2;
    // For start (10, 0), corner (0, 0), end (0, 10) and radius 2, `half` is π/4 and the centre is
    // (2, 2). The arc runs clockwise from (2, 0) to (0, 2), and addArc draws the line to its
    // start.
    const CGPoint center = corner + CGPoint{std::cos(middle), std::sin(middle)} * (radius / std::sin(half));
    const double quarter = std::copysign(pi / 2, turn);
    return addArc(center, radius, in - quarter, out + quarter, turn > 0);
}

CGPath& CGPath::add(const CGPath& other, const CGAffineTransform& transform)
{
    // Holding a second reference makes changed() copy when both are the same path, so the loops
    // below do not read from lists that grow under them.
    const CGPath source = other; // may be this path
    Data& data = changed();
    // Added entries must point past the points already here: with 3 present, index 0 becomes 3.
    const std::size_t shift = data.points.size();
    for (Data::Entry entry : source.m_data->entries)
        data.entries.push_back({entry.verb, std::uint32_t(entry.firstPoint + shift)});
    for (const CGPoint& point : source.m_data->points)
        data.points.push_back(transform.apply(point));
    return *this;
}

bool CGPath::operator==(const CGPath& other) const
{
    return m_data == other.m_data
        || (m_data->entries == other.m_data->entries && m_data->points == other.m_data->points);
}

bool CGPath::isEmpty() const
{
    return m_data->entries.empty();
}
std::size_t CGPath::count() const
{
    return m_data->entries.size();
}

CGPath::Element CGPath::element(std::size_t index) const
{
    Platform::require(index < count(), "A path has no such element");
    const auto& [verb, firstPoint] = m_data->entries[index];
    return {verb, {m_data->points.data() + firstPoint, pointCounts[int(verb)]}};
}

CGPoint CGPath::currentPoint() const
{
    if (isEmpty())
        return {};
    if (m_data->entries.back().verb != Verb::close)
        return m_data->points.back();
    // After a close the current point is the start of that subpath, found at the last move.
    const auto start = std::find_if(m_data->entries.rbegin(), m_data->entries.rend(),
        [](const Data::Entry& entry) { return entry.verb == Verb::move; });
    return m_data->points[start->firstPoint];
}

CGRect CGPath::boundingBox() const
{
    constexpr double far = std::numeric_limits<double>::infinity();
    CGPoint low{far, far};
    CGPoint high{-far, -far};
    m_data->forEachSegment([&](const PathSegment& segment, bool, bool) { segment.extend(low, high); });
    // Without segments, as in a path of moves only, the limits are still infinite and the points
    // themselves give the box; an empty path ends up with null.
    return low.x <= high.x ? CGRect::between(low, high) : controlBox();
}

CGRect CGPath::controlBox() const
{
    if (isEmpty())
        return CGRect::null();
    const auto byX = [](CGPoint a, CGPoint b) { return a.x < b.x; };
    const auto byY = [](CGPoint a, CGPoint b) { return a.y < b.y; };
    const auto [left, right] = std::minmax_element(m_data->points.begin(), m_data->points.end(), byX);
    const auto [low, high] = std::minmax_element(m_data->points.begin(), m_data->points.end(), byY);
    return CGRect::between({left->x, low->y}, {right->x, high->y});
}

bool CGPath::contains(CGPoint p, FillRule rule) const
{
    int winding = 0;
    CGPoint start;
    CGPoint end;
    // Filling treats open subpaths as closed, so the missing line from the end to the start is
    // counted too. It runs at each new subpath for the one before, and once more after the last.
    const auto closeFill = [&] { winding += PathSegment{2, {end, start}}.crossings(p); };
    m_data->forEachSegment([&](const PathSegment& segment, bool first, bool) {
        if (first) {
            closeFill();
            start = segment.start();
        }
        winding += segment.crossings(p);
        end = segment.end();
    });
    closeFill();
    // The remainder is compared with 0 and not with 1, since a negative odd winding gives -1.
    return rule == FillRule::evenOdd ? winding % 2 != 0 : winding != 0;
}

double CGPath::length() const
{
    const std::vector<Piece>& pieces = m_data->walk();
    return pieces.empty() ? 0 : pieces.back().end;
}

CGPath CGPath::trimmed(double start, double end) const
{
    // The whole path is returned as it is, which also keeps its measured lengths. Otherwise the
    // fractions become distances: 0.25 to 0.5 of a length of 40 is 10 to 20.
    if (start <= 0 && end >= 1)
        return *this;
    CGPath result;
    if (start < end)
        m_data->appendPart(result, std::max(start, 0.0) * length(), std::min(end, 1.0) * length());
    return result;
}

CGPath::Spot CGPath::spotAt(double fraction) const
{
    const std::vector<Piece>& pieces = m_data->walk();
    if (length() == 0)
        return {isEmpty() ? CGPoint() : m_data->points.front()};
    // Stays just below the total length, because firstBeyond() finds no piece at the total itself.
    const double distance = std::clamp(fraction * length(), 0.0, std::nextafter(length(), 0));
    const auto piece = firstBeyond(pieces, distance);
    const double t = piece->segment.parameterAt(distance - piece->begin);
    auto [a, b] = piece->segment.tangent(t);
    const CGPoint point = piece->segment.at(t);
    // Two points that coincide have no direction, so it is taken from the curve a little before
    // and after the spot.
    if (a.distance(b) < 1e-9 * piece->segment.length()) { // a control point on an end
        a = piece->segment.at(std::max(t - 0.01, 0.0));
        b = piece->segment.at(std::min(t + 0.01, 1.0));
    }
    return {point, std::atan2(b.y - a.y, b.x - a.x)};
}

std::vector<std::vector<CGPoint>> CGPath::flattened(double tolerance) const
{
    std::vector<std::vector<CGPoint>> chains;
    m_data->forEachSegment([&](const PathSegment& segment, bool first, bool closes) {
        if (first)
            chains.push_back({segment.start()});
        std::vector<CGPoint>& chain = chains.back();
        // The chain is back at its start already; another point there would only repeat it.
        if (closes && chain.back() == segment.end())
            return;
        const int lines = segment.lineCount(tolerance);
        for (int i = 1; i < lines; ++i)
            chain.push_back(segment.at(double(i) / lines));
        // The stored end is used instead of a computed one, so that chains meet exactly.
        chain.push_back(segment.end());
    });
    return chains;
}

CGPath CGPath::transformed(const CGAffineTransform& transform) const
{
    return transform.isIdentity() ? *this : CGPath().add(*this, transform);
}

CGPath CGPath::dashed(const std::vector<double>& dashes, double phase) const
{
    if (!LineStyle{.dashes = dashes}.isDashed())
        return *this;
    // With an odd number of lengths, dashes and gaps swap roles on each pass, and the pattern
    // repeats only after two: {3} has a period of 6.
    const double period = std::accumulate(dashes.begin(), dashes.end(), 0.0) * (dashes.size() % 2 == 0 ? 1 : 2);
    constexpr double mostPeriods = 100'000; // a line of more stays whole, since its dashes could fill all memory
    // Written as a negation so that a length that is not a number also ends here.
    if (!(length() / period <= mostPeriods))
        return *this;

    // Where the pattern begins anew with each subpath: what is left of the dash or gap that the phase points into.
    std::size_t firstIndex = 0;
    double firstLength = std::fmod(phase, period);
    if (firstLength < 0)
        firstLength += period;
    // For {4, 2} and phase 5, the dash of 4 is used up and 1 of the gap is gone, so each subpath
    // starts with the remaining 1 of the gap. Phase -1 gives the same. At phase 0 nothing is
    // skipped, not even a first dash of length 0.
    while (firstLength > 0 && firstLength >= dashes[firstIndex % dashes.size()])
        firstLength -= dashes[firstIndex++ % dashes.size()];
    firstLength = dashes[firstIndex % dashes.size()] - firstLength;

    CGPath result;
    const std::vector<Piece>& pieces = m_data->walk();
    for (auto piece = pieces.begin(); piece != pieces.end();) {
        const double begin = piece->begin;
        bool closed = false;
        // Gathers the pieces of one subpath; its last piece decides whether it is closed.
        do {
            closed = piece->closes;
        } while (++piece != pieces.end() && !piece->first);
        const double end = std::prev(piece)->end;

        std::vector<std::pair<double, double>> parts;
        std::size_t index = firstIndex;
        for (double from = begin, to = begin + firstLength; from < end; ++index) {
            // Even indices are dashes, odd ones gaps. The index runs on past the list, which makes
            // the roles swap for odd counts.
            if (index % 2 == 0)
                parts.push_back({from, std::min(std::max(to, from + dotLength), end)});
            from = to;
            to += dashes[(index + 1) % dashes.size()];
        }
        // A closed subpath that both starts and ends within a dash gets these two as one, drawn
        // across the start without caps there.
        const bool wraps = closed && parts.size() > 1 && parts.front().first == begin && parts.back().second == end;
        if (wraps) {
            const std::size_t before = result.count(); // the last dash may be no more than a rounding error
            m_data->appendPart(result, parts.back().first, end);
            m_data->appendPart(result, begin, parts.front().second, result.count() > before);
        }
        // `wraps` counts as 1 here and leaves out the first and last dash, which are drawn
        // already.
        for (std::size_t i = wraps; i < parts.size() - wraps; ++i)
            m_data->appendPart(result, parts[i].first, parts[i].second);
    }
    return result;
}

CGPath CGPath::stroked(const LineStyle& style) const
{
    // Each dash is stroked as a line of its own. The cleared list ends the recursion, even when
    // dashed() gives the path back whole.
    if (style.isDashed()) {
        LineStyle whole = style;
        whole.dashes.clear();
        return dashed(style.dashes, style.dashPhase).stroked(whole);
    }
    QPainterPathStroker stroker;
    stroker.setWidth(style.width);
    stroker.setCapStyle(style.cap == LineCap::butt ? Qt::FlatCap
            : style.cap == LineCap::round          ? Qt::RoundCap
                                                   : Qt::SquareCap);
    stroker.setJoinStyle(style.join == LineJoin::miter ? Qt::SvgMiterJoin
            : style.join == LineJoin::round            ? Qt::RoundJoin
                                                       : Qt::BevelJoin);
    stroker.setMiterLimit(style.miterLimit);
    const QPainterPath outline = stroker.createStroke(toQPainterPath());

    CGPath result;
    const auto point = [&](int i) { return CGPoint{outline.elementAt(i).x, outline.elementAt(i).y}; };
    for (int i = 0; i < outline.elementCount(); ++i) {
        if (outline.elementAt(i).isMoveTo())
            result.moveTo(point(i));
        else if (outline.elementAt(i).isLineTo())
            result.lineTo(point(i));
        else {
            // Qt stores a cubic as three elements, one for each control point and one for the end,
            // so two more are skipped.
            result.cubicTo(point(i), point(i + 1), point(i + 2));
            i += 2;
        }
    }
    return result;
}

CGPath CGPath::mixed(const CGPath& from, const CGPath& to, double part)
{
    // Paths of different structure have no matching points, so the result switches over halfway.
    if (from.m_data->entries != to.m_data->entries)
        return part < 0.5 ? from : to;
    CGPath result = from;
    // `result` still shares its block with `from`, which this call separates before the points are
    // overwritten.
    Data& data = result.changed();
    for (std::size_t i = 0; i < data.points.size(); ++i)
        data.points[i] = data.points[i] + (to.m_data->points[i] - data.points[i]) * part;
    return result;
}

QPainterPath CGPath::toQPainterPath(FillRule rule) const
{
    const std::vector<Data::Entry>& entries = m_data->entries;
    QPainterPath path;
    path.setFillRule(rule == FillRule::evenOdd ? Qt::OddEvenFill : Qt::WindingFill);
    path.reserve(int(m_data->points.size() + entries.size()));
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const CGPoint* const p = m_data->points.data() + entries[i].firstPoint;
        const auto isEnd = [&](std::size_t next) {
            return next == entries.size() || entries[next].verb == Verb::move || entries[next].verb == Verb::close;
        };
        switch (entries[i].verb) {
        case Verb::move:
            path.moveTo(p[0]);
            break;
        case Verb::line:
            // Only a line that is the whole subpath is made longer, so that its caps show as a
            // dot. Looking one back is possible since the first entry is a move.
            if (entries[i - 1].verb == Verb::move && p[-1] == p[0] && isEnd(i + 1))
                path.lineTo(p[0] + CGPoint{dotLength, 0}); // Qt forgets lines without a length
            else
                path.lineTo(p[0]);
            break;
        case Verb::quad:
            path.quadTo(p[0], p[1]);
            break;
        case Verb::cubic:
            path.cubicTo(p[0], p[1], p[2]);
            break;
        case Verb::close:
            path.closeSubpath();
            break;
        }
    }
    return path;
}
