/*
 * Keeps the one current clock, the steady one until a scope swaps in another, and moves a hand
 * clock through its waiting calls. Each call that falls due runs as a turn of its own, after which
 * `endTurn` tells the observers. A hand clock has to be owned by a shared pointer before it is
 * advanced, because it makes itself current through `shared_from_this`.
 */
#include "Core/MediaClock.h"

#include "Core/SteadyClock.h"

#include <algorithm>

double CACurrentMediaTime()
{
    return Platform::MediaClock::current()->now();
}

namespace Platform {

namespace {

std::shared_ptr<MediaClock>& currentClock()
{
    // Never destroyed: tasks may still sleep on the steady clock when the program ends.
    static auto* const clock = new std::shared_ptr<MediaClock>(std::make_shared<SteadyClock>());
    return *clock;
}

}

MediaClock::~MediaClock() = default;

const std::shared_ptr<MediaClock>& MediaClock::current()
{
    return currentClock();
}

MediaClock::CallId MediaClock::addTurnEnd(Call call)
{
    m_turnEnds.emplace_back(++m_lastTurnEnd, std::move(call));
    return m_lastTurnEnd;
}

void MediaClock::removeTurnEnd(CallId id)
{
    std::erase_if(m_turnEnds, [id](const auto& observer) { return observer.first == id; });
}

void MediaClock::endTurn()
{
    // Walks a copy, since a call may add or remove observers: one removed meanwhile is skipped,
    // one just added waits for the next end.
    const auto observers = m_turnEnds;
    for (const auto& [id, call] : observers) {
        if (std::ranges::find(m_turnEnds, id, &std::pair<CallId, Call>::first) != m_turnEnds.end())
            call();
    }
}

HandClock::HandClock(double start)
    : m_now(start)
{
}

HandClock::~HandClock() = default;

void HandClock::advance(double seconds)
{
    const ClockScope scope(shared_from_this());
    endTurn();
    const double end = m_now + seconds;
    while (!m_pending.empty() && m_pending.front().time <= end) {
        // Taken out before it runs, because it may itself add or cancel calls. From 1000,
        // `advance(1)` also runs a call added on the way for 1000.8.
        const Pending due = std::move(m_pending.front());
        m_pending.erase(m_pending.begin());
        m_now = std::max(m_now, due.time);
        due.call();
        endTurn();
    }
    m_now = end;
    endTurn();
}

double HandClock::now() const
{
    return m_now;
}

MediaClock::CallId HandClock::callAt(double time, Call call)
{
    // The place behind equal times, which keeps the order of asking.
    const auto place = std::ranges::upper_bound(m_pending, time, {}, &Pending::time);
    m_pending.insert(place, {time, ++m_lastCall, std::move(call)});
    return m_lastCall;
}

void HandClock::cancelCall(CallId id)
{
    std::erase_if(m_pending, [id](const Pending& pending) { return pending.id == id; });
}

ClockScope::ClockScope(std::shared_ptr<MediaClock> clock)
    : m_previous(std::exchange(currentClock(), std::move(clock)))
{
}

ClockScope::~ClockScope()
{
    currentClock() = std::move(m_previous);
}

}
