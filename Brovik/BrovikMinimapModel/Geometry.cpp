/*
 * Converts between lines, rows, tiles and rectangles, all worked out on demand from the constant
 * fields. Once a row stands for several lines, `lineHeight` is a fraction of a row. `scrollOffset`
 * links the two coordinate systems: `y`, `line` and `visibleRows` take it into account, while the
 * rectangles of tiles, bands and ticks leave it out.
 */
#include "BrovikMinimapModel/Geometry.h"

using BrovikKit::Minimap::Range;

namespace {

constexpr double leastViewportHeight = 12;
constexpr double tickWidth = 6;
constexpr double tickMargin = 2;

/// From 0 to `most`; 0 for what is no number.
double upTo(double most, double value)
{
    return value > 0 ? std::min(value, most) : 0;
}

}

BrovikMinimapGeometry::BrovikMinimapGeometry(
    qsizetype lineCount, double width, double height, double first, double count)
    : lineCount(std::max<qsizetype>(lineCount, 0))
    , width(std::max(0.0, width))
    , height(std::max(0.0, height))
    , first(first)
    , count(std::max(0.0, count))
{
}

double BrovikMinimapGeometry::scrollOffset() const
{
    return lastFirst() > 0 ? overflow() * upTo(1, first / lastFirst()) : 0;
}

BrovikMinimapGeometry::Row BrovikMinimapGeometry::row(qsizetype line) const
{
    line = std::max<qsizetype>(line, 0);
    return {line / linesPerRow(), line % linesPerRow()};
}

Range BrovikMinimapGeometry::visibleRows() const
{
    // Cut to the row count before the conversion, so a huge value cannot overflow the integer.
    const auto within = [this](double row) { return qsizetype(upTo(double(rowCount()), row)); };
    return Range::between(
        within(std::floor(scrollOffset() / rowHeight)), within(std::ceil((height + scrollOffset()) / rowHeight)));
}

double BrovikMinimapGeometry::y(double line) const
{
    return upTo(double(lineCount), line) * lineHeight() - scrollOffset();
}

double BrovikMinimapGeometry::line(double y) const
{
    return upTo(double(lineCount), (y + scrollOffset()) / lineHeight());
}

CGRect BrovikMinimapGeometry::viewportRect() const
{
    const CGRect exact{0, y(first), width, std::max(y(first + count) - y(first), 0.0)};
    if (exact.height() >= leastViewportHeight)
        return exact;
    const double shown = std::min(height, leastViewportHeight);
    // Grows around the middle, but stays in the view: a box 4 high around 50 becomes 12 high and
    // starts at 44.
    return {0, upTo(height - shown, exact.midY() - shown / 2), width, shown};
}

double BrovikMinimapGeometry::firstLine(double top) const
{
    if (lastFirst() <= 0)
        return 0;
    // With each line the viewport moves down, and the miniature under it up.
    const double rate = lineHeight() - overflow() / lastFirst();
    // The viewport does not move down as the text scrolls, so its top tells no line and the
    // present one stays.
    if (rate <= 0)
        return clampedFirst(first);
    const double added = viewportRect().height() - (y(first + count) - y(first));
    return clampedFirst((top + (added > 0.001 ? added / 2 : 0)) / rate);
}

double BrovikMinimapGeometry::clampedFirst(double line) const
{
    return upTo(lastFirst(), line);
}

Range BrovikMinimapGeometry::visibleTiles() const
{
    const Range rows = visibleRows();
    // The end is exclusive: rows up to 256 end with row 255, in tile 1, and tile 2 is not needed.
    return rows.isEmpty() ? Range{} : Range::between(rows.start / rowsPerTile, (rows.end() - 1) / rowsPerTile + 1);
}

Range BrovikMinimapGeometry::rowsOfTile(qsizetype tile) const
{
    return Range{std::clamp<qsizetype>(tile, 0, tileCount()) * rowsPerTile, rowsPerTile}.clamped(rowCount());
}

std::vector<qsizetype> BrovikMinimapGeometry::linesOfTile(qsizetype tile) const
{
    const Range rows = rowsOfTile(tile);
    std::vector<qsizetype> lines;
    for (qsizetype row = rows.start; row < rows.end(); ++row)
        lines.push_back(row * linesPerRow());
    return lines;
}

Range BrovikMinimapGeometry::tiles(Range lines) const
{
    if (lines.length == 0 || lineCount == 0)
        return {};
    // Lines beyond the text count as its last row, so a range past the end still yields the last
    // tile.
    const auto tileOf = [this](qsizetype line) { return std::min(row(line).index, rowCount() - 1) / rowsPerTile; };
    return Range::between(tileOf(lines.start), tileOf(std::max(lines.start, lines.end() - 1)) + 1);
}

CGRect BrovikMinimapGeometry::tileRect(qsizetype tile) const
{
    const Range rows = rowsOfTile(tile);
    return {0, double(rows.start) * rowHeight, width, double(rows.length) * rowHeight};
}

CGRect BrovikMinimapGeometry::bandRect(Range lines) const
{
    const double top = double(std::max<qsizetype>(lines.start, 0)) * lineHeight();
    const double bottom = double(std::min(std::max(lines.start, lines.end()), lineCount)) * lineHeight();
    // At least a row high, or a short part would hardly show: 2 lines at 4 to a row are 1 unit and
    // become 2.
    return {0, top, width, std::max(bottom - top, rowHeight)};
}

CGRect BrovikMinimapGeometry::tickRect(qsizetype line) const
{
    return {std::max(width - tickMargin - tickWidth, 0.0), double(row(line).index) * rowHeight, tickWidth, rowHeight};
}
