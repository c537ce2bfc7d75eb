/*
 * Answers questions about finished folds, going once from top to bottom and relying on folds that
 * are nested and ordered by their starts: how deep each lies, which one can be seen next to a
 * line, and where they are after an edit.
 */
#include "BrovikSyntax/Folding/Folding.h"

namespace BrovikKit::Folding {

std::vector<qint64> depths(const Folds& folds)
{
    std::vector<qint64> result, openEnds;
    for (const Fold& fold : folds) {
        // With {0, 9}, {2, 4} and {6, 8} the end 4 is dropped before 6, so the depths are 0, 1 and
        // 1.
        while (!openEnds.empty() && openEnds.back() < fold.start)
            openEnds.pop_back();
        result.push_back(std::ssize(openEnds));
        openEnds.push_back(fold.end);
    }
    return result;
}

std::set<qint64> startsAtDepth(qint64 level, const Folds& folds)
{
    std::set<qint64> starts;
    const auto depth = depths(folds);
    for (std::size_t i = 0; i < folds.size(); ++i) {
        if (depth[i] >= level)
            starts.insert(folds[i].start);
    }
    return starts;
}

std::optional<Fold> visibleNeighbour(
    qint64 line, Direction direction, const Folds& folds, const std::set<qint64>& folded)
{
    std::optional<Fold> before;
    qint64 hiddenEnd = -1;
    for (const Fold& fold : folds) {
        const bool isVisible = fold.start > hiddenEnd;
        if (direction == Direction::backward && fold.start >= line)
            break;
        if (isVisible && direction == Direction::backward)
            before = fold;
        else if (isVisible && fold.start > line)
            return fold;
        if (isVisible && folded.contains(fold.start))
            hiddenEnd = std::max(hiddenEnd, fold.end);
    }
    return before;
}

Folds shift(Folds folds, Syntax::Range replaced, qint64 count)
{
    const auto [lower, upper] = replaced;
    const qint64 delta = count - (upper - lower);
    for (Fold& fold : folds) {
        if (fold.start >= upper)
            fold.start += delta;
        // The line behind the end, such as that of a closing brace, decides: putting one line in
        // place of {4, 7} turns the fold {2, 6} into {2, 4}.
        if (fold.end + 1 >= upper)
            fold.end += delta;
    }
    return folds;
}

}
