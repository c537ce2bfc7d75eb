/*
 * Turns the text of lines into blocks of equal weight and colour, one row for each line. `blocks`
 * walks a line once, with a second pointer into its colour runs, and `addCell` joins neighbouring
 * cells.
 */
#include "BrovikMinimapModel/Plan.h"

namespace BrovikKit::Minimap {

namespace {

bool endsLine(char16_t unit)
{
    return unit == u'\n' || unit == u'\r' || unit == u'\u2028' || unit == u'\u2029';
}

qsizetype startOf(const Run& run)
{
    return run.range.start;
}

void addCell(std::vector<Block>& blocks, const Block& cell)
{
    Block* const last = blocks.empty() ? nullptr : &blocks.back();
    // Cells must touch: "ab c" gives a block of 2 at column 0 and one of 1 at column 3.
    if (last && last->column + last->length == cell.column && last->weight == cell.weight
        && last->colour == cell.colour)
        ++last->length;
    else
        blocks.push_back(cell);
}

}

std::optional<Weight> weightOf(char16_t unit)
{
    if (unit <= u' ' || unit == u'\x7F' || unit == u'\xA0')
        return {};
    // Everything from 0x80 on is solid without a look at its kind, which includes both halves of a
    // surrogate pair.
    return unit >= 0x80 || unit == u'_' || QChar::isLetterOrNumber(unit) ? Weight::solid : Weight::light;
}

Plan::Plan(const QStringList& lines, std::span<const std::vector<Run>> runs, int columnLimit)
{
    rows.reserve(lines.size());
    for (qsizetype i = 0; i < lines.size(); ++i)
        rows.push_back(blocks(lines[i], i < std::ssize(runs) ? runs[i] : std::span<const Run>(), columnLimit));
}

std::vector<Block> Plan::blocks(QStringView line, std::span<const Run> runs, int columnLimit)
{
    std::vector<Run> sorted;
    if (!std::ranges::is_sorted(runs, {}, startOf)) {
        sorted.assign(runs.begin(), runs.end());
        // Stable, so runs with the same start keep their order and the first of them still goes
        // first.
        std::ranges::stable_sort(sorted, {}, startOf);
        runs = sorted;
    }

    std::vector<Block> blocks;
    auto run = runs.begin();
    int column = 0;
    for (qsizetype offset = 0; offset < line.size() && column < columnLimit; ++offset) {
        const char16_t unit = line[offset].unicode();
        if (endsLine(unit))
            break;
        if (const auto weight = weightOf(unit)) {
            // Offsets only grow, so a run that has ended is never needed again. Where runs
            // overlap, the earlier one colours until its end.
            while (run != runs.end() && run->range.end() <= offset)
                ++run;
            const bool isCovered = run != runs.end() && run->range.start <= offset;
            addCell(blocks, {column, 1, isCovered ? std::optional(run->colour) : std::nullopt, *weight});
        }
        // A tab goes on to the next stop: at a width of 4, from column 5 to 8. Columns thus run
        // ahead of offsets, by which the runs are found.
        column += unit == u'\t' ? tabWidth - column % tabWidth : 1;
    }
    return blocks;
}

}
