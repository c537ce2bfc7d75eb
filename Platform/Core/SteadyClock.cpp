/*
 * Runs calls at given times on Qt's event loop. They wait in a map ordered by time, then by id,
 * and a single timer is set for the earliest. A turn ends after each call that runs, and whenever
 * the loop is about to block.
 */
#include "Core/SteadyClock.h"

#include <QAbstractEventDispatcher>
#include <chrono>

namespace Platform {

SteadyClock::SteadyClock() = default;
SteadyClock::~SteadyClock()
{
    // The connection belongs to the event loop, which may outlive this clock, and its lambda holds
    // `this`.
    QObject::disconnect(m_watch);
}

double SteadyClock::now() const
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

MediaClock::CallId SteadyClock::callAt(double time, Call call)
{
    m_pending.emplace(std::pair(time, ++m_lastCall), std::move(call));
    wakeForNext();
    return m_lastCall;
}

void SteadyClock::cancelCall(CallId id)
{
    std::erase_if(m_pending, [id](const auto& pending) { return pending.first.second == id; });
}

MediaClock::CallId SteadyClock::addTurnEnd(Call call)
{
    watchEventLoop();
    return MediaClock::addTurnEnd(std::move(call));
}

void SteadyClock::wakeForNext()
{
    if (m_pending.empty())
        return;
    watchEventLoop();
    if (!m_timer) {
        m_timer = std::make_unique<QTimer>();
        m_timer->setSingleShot(true);
        m_timer->setTimerType(Qt::PreciseTimer);
        QObject::connect(m_timer.get(), &QTimer::timeout, m_timer.get(), [this] { runDue(); });
    }
    // Rounded up, so that 0.2 ms becomes 1 and not 0. The upper bound keeps the milliseconds
    // within an int, even for an infinite time; a timer that fires too early finds nothing due and
    // is set again.
    const double wait = std::clamp(m_pending.begin()->first.first - now(), 0.0, 1e6);
    m_timer->start(int(std::ceil(wait * 1000)));
}

void SteadyClock::runDue()
{
    const ClockScope scope(shared_from_this());
    // Calls asked for while these run wait for the event loop, even those due at once.
    const CallId last = m_lastCall;
    const double time = now();
    while (true) {
        const auto due
            = std::ranges::find_if(m_pending, [&](const auto& pending) { return pending.first.second <= last; });
        if (due == m_pending.end() || due->first.first > time)
            break;
        // Taken out before it runs, since the call may itself add or cancel calls.
        const Call call = std::move(due->second);
        m_pending.erase(due);
        call();
        endTurn();
    }
    wakeForNext();
}

void SteadyClock::watchEventLoop()
{
    QAbstractEventDispatcher* const eventLoop = QAbstractEventDispatcher::instance();
    if (m_eventLoop == eventLoop || !eventLoop)
        return;
    m_eventLoop = eventLoop;
    m_watch = QObject::connect(eventLoop, &QAbstractEventDispatcher::aboutToBlock, eventLoop, [this] { endTurn(); });
}

}
