#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <QStringList>
#include <set>

/// Which lines of a text can be folded away.
namespace BrovikKit::Folding {

/// The line `start` stays; those behind it, up to and with `end`, disappear.
struct Fold {
    qint64 start = 0;
    qint64 end = 0;

    bool operator==(const Fold&) const = default;
    friend size_t qHash(const Fold& fold, size_t seed = 0) { return qHashMulti(seed, fold.start, fold.end); }
};
using Folds = std::vector<Fold>; ///< in the order of their starts

using Lines = std::vector<Syntax::Line>;
using LineRuns = std::vector<std::vector<Syntax::Run>>; ///< the runs of each line

/// Finds folds a batch of lines at a time, so that a long text does not stop the program.
class Pass {
public:
    virtual ~Pass() = default;

    virtual bool isFinished() const = 0;
    virtual void advance(qint64 lineCount) = 0;
    /// What has been found so far.
    virtual Folds folds() const = 0;
};

/// A way to fold a text. Providers never change, and may be used on several threads at once.
class Provider {
public:
    virtual ~Provider() = default;

    /// All folds, given the lines and what is known about them; `syntax` may end before the lines do.
    virtual Folds folds(const QStringList& lines, const Lines& syntax) const = 0;
    virtual std::unique_ptr<Pass> makePass(const QStringList& lines, const Lines& syntax) const = 0;

    // What an edit means for the folds. **The old and the new lines are the whole stretch that was scanned again, not
    // only the lines that were typed:** a comment that begins there takes in braces below. `Document` tells how far it
    // went, and what it knew of the old lines.

    /// Whether the folds may be others now.
    virtual bool needsRefold(const QStringList& oldLines, const QStringList& newLines) const = 0;
    virtual bool needsRefoldWithRuns(const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines,
        const LineRuns& newRuns) const = 0;
    /// Whether nothing in these lines opens or closes a fold, so that the old folds only have to be moved, by `shift`.
    /// **That is exact only when there are old lines and new lines.** Where lines only came or only went, they may be
    /// all that stands between two braces, so that a fold begins or ceases to exist: find the folds anew then.
    virtual bool isFoldNeutral(const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines,
        const LineRuns& newRuns) const = 0;
};
using ProviderPtr = std::shared_ptr<const Provider>;

/// How many folds each fold lies in.
std::vector<qint64> depths(const Folds& folds);
/// Where the folds start that lie in at least `level` others.
std::set<qint64> startsAtDepth(qint64 level, const Folds& folds);

enum class Direction { backward, forward };
/// The next fold in a direction whose first line can be seen, while those that start at `folded` are folded.
std::optional<Fold> visibleNeighbour(
    qint64 line, Direction direction, const Folds& folds, const std::set<qint64>& folded);

/// The folds after an edit that put `count` lines in place of those in `replaced`. None is added or dropped: see
/// `Provider::isFoldNeutral` for when that is enough.
Folds shift(Folds folds, Syntax::Range replaced, qint64 count);

}
