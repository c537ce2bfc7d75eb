#pragma once

#include "BrovikMinimapModel/Slice.h"

#include <span>

namespace BrovikKit::Minimap {

/// How strongly a stroke is inked: words are solid, punctuation is light.
enum class Weight { solid, light };

constexpr double opacity(Weight weight)
{
    return weight == Weight::solid ? 1 : 0.55;
}
/// None for a blank.
std::optional<Weight> weightOf(char16_t unit);

/// One stroke of a row.
struct Block {
    int column = 0;
    int length = 1;
    std::optional<int> colour; ///< that of the run which covers it
    Weight weight = Weight::solid;

    bool operator==(const Block&) const = default;
};

/// The strokes of some lines.
struct Plan {
    static constexpr int columns = 120;
    static constexpr int tabWidth = 4;
    /// Of a longer text, only every second, third … line is shown.
    static constexpr qsizetype rowLimit = 20'000;

    Plan() = default;
    Plan(const QStringList& lines, std::span<const std::vector<Run>> runs, int columnLimit = columns);
    static Plan empty() { return {}; }

    /// From left to right, up to a line break or the limit. Where runs overlap, the one that starts first wins.
    static std::vector<Block> blocks(QStringView line, std::span<const Run> runs, int columnLimit = columns);
    static constexpr qsizetype linesPerRow(qsizetype lineCount)
    {
        return lineCount <= rowLimit ? 1 : (lineCount - 1) / rowLimit + 1;
    }

    std::vector<std::vector<Block>> rows;

    bool operator==(const Plan&) const = default;
};

}
