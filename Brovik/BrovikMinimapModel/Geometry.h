#pragma once

#include "BrovikMinimapModel/Plan.h"
#include "Graphics/CGGeometry.h"

/// Where lines, rows and tiles of a minimap lie, in its own units and with y down.
///
/// *Content* coordinates start at the top of the whole miniature. That slides through the view while the text scrolls
/// from its top to its bottom, and *view* coordinates start at the top of what shows. Lines may be fractional.
class BrovikMinimapGeometry {
public:
    using Range = BrovikKit::Minimap::Range;

    static constexpr double rowHeight = 2;
    static constexpr qsizetype rowsPerTile = 128;

    /// The text view shows `count` lines from `first` on.
    BrovikMinimapGeometry(qsizetype lineCount, double width, double height, double first, double count);

    const qsizetype lineCount;
    const double width, height;
    const double first, count;

    bool operator==(const BrovikMinimapGeometry&) const = default;

    qsizetype rowCount() const { return (lineCount + linesPerRow() - 1) / linesPerRow(); }
    double contentHeight() const { return double(rowCount()) * rowHeight; }
    /// How far the miniature has slid up.
    double scrollOffset() const;

    struct Row {
        qsizetype index = 0;
        qsizetype place = 0; ///< of the line among those that the row stands for

        bool operator==(const Row&) const = default;
    };
    Row row(qsizetype line) const;
    Range visibleRows() const;

    // In view coordinates

    double y(double line) const;
    double line(double y) const;
    /// Around the lines that the text view shows, and high enough to take hold of.
    CGRect viewportRect() const;
    /// The first line that brings the top of the viewport to `y`.
    double firstLine(double y) const;
    /// The nearest first line with which the text view stays within the text.
    double clampedFirst(double line) const;

    // Tiles

    qsizetype tileCount() const { return (rowCount() + rowsPerTile - 1) / rowsPerTile; }
    Range visibleTiles() const;
    Range rowsOfTile(qsizetype tile) const;
    /// The one that each of its rows shows.
    std::vector<qsizetype> linesOfTile(qsizetype tile) const;
    Range tiles(Range lines) const;

    // In content coordinates

    CGRect tileRect(qsizetype tile) const;
    CGRect bandRect(Range lines) const;
    CGRect tickRect(qsizetype line) const;

private:
    qsizetype linesPerRow() const { return BrovikKit::Minimap::Plan::linesPerRow(lineCount); }
    double lineHeight() const { return rowHeight / double(linesPerRow()); }
    double overflow() const { return std::max(contentHeight() - height, 0.0); }
    double lastFirst() const { return std::max(double(lineCount) - count, 0.0); }
};
