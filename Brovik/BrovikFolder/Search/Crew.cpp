/*
 * Carries a walk through a folder tree one step further, with several threads under one lock. The
 * walk cuts the entries of open folders into runs; threads open folders and read runs with the
 * lock released. At a folder not open yet the walk stops, and the thread that opens it walks on.
 * The stack and the folders opened ahead stay with the walker for later steps.
 */
#include "BrovikFolder/Search/Crew.h"

#include "Core/Parallel.h"

namespace BrovikKit::Folder::Search {

static constexpr qsizetype longestRun = 12;
static constexpr qsizetype mostFoldersAhead = 512;

Walker::Crew::Crew(Walker& walker, int count, const Use& use)
    : m_walker(walker)
    , m_use(use)
    , m_budget(std::max(1, count))
{
}

std::deque<Walker::Run> Walker::Crew::takeStep()
{
    const int threads = std::min(m_budget, m_walker.m_options.readers);
    if (std::exchange(m_walker.m_isFresh, false)) {
        --m_budget;
        m_awaited.emplace();
        m_walker.m_closed.insert(*m_awaited, {m_walker.m_root, m_walker.rulesAbove()});
    }
    walk();
    if (threads < 2)
        work();
    else
        Platform::inParallel(threads, [this](int) { work(); });
    return std::move(m_runs);
}

void Walker::Crew::work()
{
    std::unique_lock lock(m_mutex);
    // While a folder is awaited more runs may come, so a thread with nothing to do waits instead
    // of leaving.
    while (m_awaited || m_nextRun < m_runs.size()) {
        if (isFolderWanted()) {
            openFolder(lock);
        } else if (m_nextRun < m_runs.size()) {
            // The reference outlives the unlocking: adding to the end of a deque does not move its
            // elements.
            Run& run = m_runs[m_nextRun++];
            lock.unlock();
            m_walker.read(run, m_use);
            lock.lock();
        } else {
            m_changed.wait(lock);
        }
    }
}

/// Goes on until the budget is spent, or a folder is not open yet.
void Walker::Crew::walk()
{
    QList<Frame>& stack = m_walker.m_stack;
    // The awaited folder is entered even with no budget left. Its parent's frame has already moved
    // past it, so the next step would otherwise miss it.
    while ((!m_awaited || enterAwaited()) && m_budget > 0 && !stack.isEmpty()) {
        Frame& frame = stack.last();
        if (frame.next == frame.folder->entries.size()) {
            stack.removeLast();
        } else if (frame.folder->enters(frame.next)) {
            --m_budget;
            m_awaited = frame.folder->orderOf(frame.next++);
        } else {
            addRun(frame);
        }
    }
}

bool Walker::Crew::enterAwaited()
{
    const OpenFolderPtr folder = m_walker.m_ahead.take(*m_awaited);
    if (!folder)
        return false;
    m_awaited.reset();
    // A failed folder becomes a run without entries that carries the finding, which keeps its
    // place in the order.
    if (folder->failure)
        m_runs.push_back(
            {.folder = folder, .found = {{}, {{folder->path, Skip::Reason::unreadable, 0, folder->failure}}}});
    else
        m_walker.m_stack.append({folder});
    return true;
}

void Walker::Crew::addRun(Frame& frame)
{
    const OpenFolder& folder = *frame.folder;
    const qsizetype first = frame.next, end = std::min(folder.entries.size(), first + longestRun);
    // Skipped entries are free. With a budget of 2 and the second of four files skipped, the run
    // takes three and stops before the fourth.
    while (m_budget > 0 && frame.next < end && !folder.enters(frame.next))
        m_budget -= !folder.reasonsToSkip[frame.next++];
    m_runs.push_back({frame.folder, first, frame.next});
}

/// While the walk waits for one folder, those that come after it are opened, too.
bool Walker::Crew::isFolderWanted() const
{
    // At the limit the awaited folder may still be opened; otherwise the walk could wait for it
    // forever.
    const auto& closed = m_walker.m_closed;
    return m_awaited && !closed.isEmpty()
        && (m_walker.m_ahead.size() < mostFoldersAhead || closed.firstKey() == *m_awaited);
}

void Walker::Crew::openFolder(std::unique_lock<std::mutex>& lock)
{
    const Order order = m_walker.m_closed.firstKey();
    const Closed closed = m_walker.m_closed.take(order);
    lock.unlock();
    const OpenFolderPtr folder = m_walker.open(order, closed);
    QMap<Order, Closed> below;
    for (qsizetype i = 0; i < folder->entries.size(); ++i) {
        if (folder->enters(i))
            below.insert(folder->orderOf(i), {folder->path + Path{folder->entries[i].name}, folder->rules});
    }
    lock.lock();
    m_walker.m_ahead.insert(order, folder);
    // Added under the same lock as their parent, as the walk may await one of them next.
    for (auto one = below.cbegin(); one != below.cend(); ++one)
        m_walker.m_closed.insert(one.key(), one.value());
    if (m_awaited == order)
        walk();
    // Wakes all, since there may now be folders to open, runs to read, or nothing left to wait
    // for.
    m_changed.notify_all();
}

}
