#include "BrovikFolder/Search/Slices.h"

#include "Core/Parallel.h"

#include <QPromise>
#include <QThreadPool>

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::Problem;

Slice searched(const Step& step, const Finder& finder)
{
    std::vector<BrovikKit::Search::Found<BrovikKit::Search::Hit>> found(step.texts.size());
    const auto search = [&](int i) { found[i] = finder.hits(step.texts[i].text); };
    if (found.size() == 1)
        search(0);
    else
        Platform::inParallel(int(found.size()), search);

    Slice slice{.skipped = step.skipped};
    for (qsizetype i = 0; i < step.texts.size(); ++i) {
        const Path& path = step.texts[i].path;
        if (!found[i].list.isEmpty())
            slice.files.append({joined(path), found[i].list, found[i].isStopped});
        if (found[i].isStopped)
            slice.skipped.append({path, Skip::Reason::takesTooLong});
    }
    return slice;
}

struct Slices::State {
    Walker walker;
    Finder finder;
    int size;
    std::atomic<bool> isCancelled = false;
    bool isEnding = false; // `Finished` is still owed
    bool isOver = false;

    std::optional<Event> next()
    {
        if (isOver)
            return {};
        if (!isEnding && !isCancelled) {
            const Step step = walker.step(size);
            isEnding = step.isFinished;
            Slice slice = searched(step, finder);
            if (!isEnding || !slice.files.isEmpty() || !slice.skipped.isEmpty())
                return slice;
        }
        isOver = true;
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
    QThreadPool::globalInstance()->start([promise, state = m_state] {
        promise->addResult(state->next());
        promise->finish();
    });
    return promise->future();
}

void Slices::cancel()
{
    m_state->isCancelled = true;
}

/// Gives each step to `use`; false when cancelled before the end.
static bool walk(Walker& walker, const std::function<bool()>& isCancelled, const std::function<void(const Step&)>& use)
{
    while (!walker.isFinished()) {
        if (isCancelled())
            return false;
        use(walker.step(1));
    }
    return true;
}

Outcome search(Walker walker, const Finder& finder, const std::function<bool()>& isCancelled)
{
    Outcome outcome;
    outcome.results.isComplete = walk(walker, isCancelled, [&](const Step& step) {
        const Slice slice = searched(step, finder);
        outcome.results.files += slice.files;
        outcome.skipped += slice.skipped;
    });
    return outcome;
}

Changes changes(
    Walker walker, const Finder& finder, const QString& replacement, const std::function<bool()>& isCancelled)
{
    Changes all;
    all.isComplete = walk(walker, isCancelled, [&](const Step& step) {
        all.skipped += step.skipped;
        for (const Step::Text& text : step.texts) {
            try {
                const auto replaced = finder.replaceAll(text.text, replacement);
                if (replaced.count)
                    all.changes.append({joined(text.path), text.text, replaced.text, replaced.count});
            } catch (const Problem& problem) {
                if (problem.kind() != Problem::Kind::takesTooLong)
                    throw;
                all.skipped.append({text.path, Skip::Reason::takesTooLong});
            }
        }
    });
    return all;
}

}
