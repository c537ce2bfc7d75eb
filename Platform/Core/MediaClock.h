#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

/// Seconds of the clock that counts at this moment; they never run backwards.
double CACurrentMediaTime();

namespace Platform {

/// The one time that animations, sleeping tasks and repeating beats go by. On screen it follows the steady clock; for
/// tests and off-screen pictures it is a `HandClock`. All of it belongs to the main thread.
///
/// A *turn* is one event, one call made through a clock, or one call by whoever moves a clock. At the end of a turn
/// the clock tells its observers, which is when layer trees are committed.
class MediaClock : public std::enable_shared_from_this<MediaClock> {
public:
    using Call = std::function<void()>;
    using CallId = std::uint64_t;

    virtual ~MediaClock();

    /// The clock that counts: the steady one, unless a `ClockScope` has put another in its place.
    static const std::shared_ptr<MediaClock>& current();

    virtual double now() const = 0;

    /// Runs `call` once when this clock reaches `time`, as a turn of its own, with this clock as the current one.
    /// Calls due at the same time run in the order in which they were asked for. A clock that ends drops its calls.
    virtual CallId callAt(double time, Call call) = 0;
    virtual void cancelCall(CallId id) = 0;

    /// Observers of the ends of turns run in the order in which they were added, until they are removed.
    virtual CallId addTurnEnd(Call call);
    void removeTurnEnd(CallId id);
    void endTurn();

private:
    std::vector<std::pair<CallId, Call>> m_turnEnds;
    CallId m_lastTurnEnd = 0;
};

/// A clock that stands still until it is moved.
class HandClock final : public MediaClock {
public:
    explicit HandClock(double start = 1000);
    ~HandClock() override;

    /// Ends the turn of whoever calls, then moves forward: calls that fall due on the way run in order, each at its own
    /// time, and each followed by the end of its turn. Then the clock stands at the new time, and one more turn ends.
    void advance(double seconds);

    double now() const override;
    CallId callAt(double time, Call call) override;
    void cancelCall(CallId id) override;

private:
    struct Pending {
        double time;
        CallId id;
        Call call;
    };
    std::vector<Pending> m_pending; // sorted by time, then id
    double m_now;
    CallId m_lastCall = 0;
};

/// Makes `clock` the current one for as long as the scope lives. Never keep one across the suspension of a task.
class ClockScope {
public:
    explicit ClockScope(std::shared_ptr<MediaClock> clock);
    ~ClockScope();
    ClockScope(const ClockScope&) = delete;
    ClockScope& operator=(const ClockScope&) = delete;

private:
    std::shared_ptr<MediaClock> m_previous;
};

}
