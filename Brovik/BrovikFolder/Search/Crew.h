#pragma once

#include "BrovikFolder/Search/Walker.h"

#include <condition_variable>
#include <deque>
#include <mutex>

// The inside of a walker.

namespace BrovikKit::Folder::Search {

/// A folder with all that is decided about its entries.
struct Walker::OpenFolder {
    Path path;
    Order order;
    Ignore::Stack rules;
    QList<Entry> entries;
    std::vector<std::optional<Skip::Reason>> reasonsToSkip; // for each entry; these cost no visit
    std::optional<Failure> failure;

    bool enters(qsizetype index) const
    {
        return entries[index].kind == Entry::Kind::directory && !reasonsToSkip[index];
    }
    Order orderOf(qsizetype index) const { return order + Order{index}; }
};

/// A few entries in a row of one folder, which one thread sees to, and what came of them.
struct Walker::Run {
    OpenFolderPtr folder;
    qsizetype first = 0, end = 0;
    QList<Step::Text> texts = {};
    Slice found = {};
};

/// The threads of one step. Whoever is free walks on, opens a folder or reads a run, so that nobody waits for all
/// folders to be listed. What they find is put together in the order of the walk.
class Walker::Crew {
public:
    Crew(Walker& walker, int count, const Use& use);

    std::deque<Run> takeStep();

private:
    void work();
    void walk();
    bool enterAwaited();
    void addRun(Frame& frame);
    bool isFolderWanted() const;
    void openFolder(std::unique_lock<std::mutex>& lock);

    Walker& m_walker;
    const Use& m_use;
    std::mutex m_mutex; // for all below, and for the walker's place
    std::condition_variable m_changed;
    int m_budget;
    std::optional<Order> m_awaited; // the folder without which the walk cannot go on
    std::deque<Run> m_runs;
    std::size_t m_nextRun = 0;
};

}
