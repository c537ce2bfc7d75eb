#pragma once

#include "BrovikFolder/Search/Walker.h"

#include <QFuture>

namespace BrovikKit::Folder::Search {

struct Finished {
    bool operator==(const Finished&) const = default;
};
struct Cancelled {
    bool operator==(const Cancelled&) const = default;
};
using Event = std::variant<Slice, Finished, Cancelled>;

/// A search that runs in the background and is asked for its results piece by piece: any number of slices, then
/// `Finished` or `Cancelled`, then nothing.
///
///     void showNext(std::shared_ptr<Slices> slices)
///     {
///         slices->next().then(qApp, [=](const std::optional<Event>& event) { … });
///     }
class Slices {
public:
    /// Each slice visits `size` entries.
    Slices(const Walker& walker, const Finder& finder, int size);

    /// Only one call may be waited for at a time.
    QFuture<std::optional<Event>> next();
    /// The next event will be the last.
    void cancel();

private:
    struct State;
    std::shared_ptr<State> m_state;
};

struct Outcome {
    BrovikKit::Search::Results results;
    QList<Skip> skipped;
    bool operator==(const Outcome&) const = default;
};
/// Searches to the end, on this thread. `isCancelled` is asked before each entry.
Outcome search(Walker walker, const Finder& finder, const std::function<bool()>& isCancelled);

struct Changes {
    QList<BrovikKit::Search::Change> changes;
    QList<Skip> skipped;
    bool isComplete = true; ///< not cancelled
};
/// What replacing would make of each file; writes nothing. Throws `Problem` when the replacement cannot be used.
Changes changes(
    Walker walker, const Finder& finder, const QString& replacement, const std::function<bool()>& isCancelled);

}
