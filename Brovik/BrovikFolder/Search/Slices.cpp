/*
 * Runs a walk over a folder either as slices fetched in the background or, on the caller's thread,
 * as one full search or one trial replacement. Each `Slices::next` queues a job that calls
 * `State::next` and puts the answer into a future. The jobs share the state by pointer, so a
 * running one keeps it alive after its `Slices` is gone. The blocking functions give `walk` a step
 * of one entry, so a cancel takes effect between entries.
 */
#include "BrovikFolder/Search/Slices.h"

#include "Core/Parallel.h"

#include <QPromise>
#include <QThreadPool>

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::Problem;

struct Slices::State {
    Walker walker;
    Finder finder;
    int size;
    // Atomic because `cancel` may set it while a job runs; the other fields rely on one call at a
    // time.
    std::atomic<bool> isCancelled = false;
    bool isEnding = false; // `Finished` is still owed
    bool isOver = false;

    std::optional<Event> next()
    {
        if (isOver)
            return {};
        if (!isEnding && !isCancelled) {
            Slice slice = walker.search(size, finder);
            isEnding = walker.isFinished();
            // An empty last slice is dropped and this same call answers `Finished`; an empty one
            // midway is still handed out.
            if (!isEnding || !slice.files.isEmpty() || !slice.skipped.isEmpty())
                return slice;
        }
        isOver = true;
        // A cancel that comes after the last slice still gives `Finished`.
        return isEnding ? Event(Finished{}) : Event(Cancelled{});
    }
};

Slices::Slices(const Walker& walker, const Finder& finder, int size)
    : m_state(new State{walker, finder, size})
{
}

QFuture<std::optional<Event>> Slices::next()
{
    const auto promise = std::make_shared<QPromise<std::optional<Event>>>();
    promise->start();
    Platform::workers().start([promise, state = m_state] {
        promise->addResult(state->next());
        promise->finish();
    });
    return promise->future();
}

void Slices::cancel()
{
    m_state->isCancelled = true;
}

/// Takes steps to the end; false when cancelled before.
static bool walk(const Walker& walker, const std::function<bool()>& isCancelled, const std::function<void()>& step)
{
    while (!walker.isFinished()) {
        if (isCancelled())
            return false;
        step();
    }
    return true;
}

Outcome search(Walker walker, const Finder& finder, const std::function<bool()>& isCancelled)
{
    Outcome outcome;
    outcome.results.isComplete = walk(walker, isCancelled, [&] {
        const Slice slice = walker.search(1, finder);
        outcome.results.files += slice.files;
        outcome.skipped += slice.skipped;
    });
    return outcome;
}

Changes changes(
    Walker walker, const Finder& finder, const QString& replacement, const std::function<bool()>& isCancelled)
{
    Changes all;
    all.isComplete = walk(walker, isCancelled, [&] {
        const Step step = walker.step(1);
        all.skipped += step.skipped;
        for (const Step::Text& text : step.texts) {
            try {
                const auto replaced = finder.replaceAll(text.text, replacement);
                if (replaced.count)
                    all.changes.append({joined(text.path), text.text, replaced.text, replaced.count});
            } catch (const Problem& problem) {
                // Giving up on one text costs only that file; other problems end the whole run.
                if (problem.kind() != Problem::Kind::takesTooLong)
                    throw;
                all.skipped.append({text.path, Skip::Reason::takesTooLong});
            }
        }
    });
    return all;
}

}
