/*
 * Lets coroutines sleep on a MediaClock. Awaiting wraps the suspended coroutine in a Sleeper,
 * which a call pending on the clock keeps alive and later resumes. Waking or cancelling replaces
 * that call by one that is due now, so the task does not run inside the caller. Handles and
 * coroutine share a State, which outlives the coroutine and tells that it is done.
 */
#include "Core/Task.h"

#include "Core/Fatal.h"
#include "Core/MediaClock.h"

#include <utility>

namespace Platform {

namespace {

/// Owns a suspended coroutine: one that is never resumed goes with the clock it slept on.
class Sleeper {
public:
    explicit Sleeper(std::coroutine_handle<> coroutine)
        : m_coroutine(coroutine)
    {
    }
    ~Sleeper()
    {
        if (m_coroutine)
            m_coroutine.destroy();
    }
    Sleeper(const Sleeper&) = delete;
    Sleeper& operator=(const Sleeper&) = delete;
    bool isAsleep() const { return bool(m_coroutine); }
    // The handle is cleared first: the coroutine may run to its end and free itself, and the
    // destructor must not destroy it again.
    void resume() { std::exchange(m_coroutine, nullptr).resume(); }

private:
    std::coroutine_handle<> m_coroutine;
};

}

struct Task::State {
    std::weak_ptr<MediaClock> clock = MediaClock::current();
    // Weak, because the Sleeper owns the coroutine, whose promise owns this state: a strong
    // pointer would close a circle.
    std::weak_ptr<Sleeper> sleeper{};
    MediaClock::CallId wakeUp = 0;
    bool cancelled = false;
    bool done = false;

    // The clock has to be alive; both callers hold it locked.
    void wakeAt(double time, const std::shared_ptr<Sleeper>& who)
    {
        sleeper = who;
        wakeUp = clock.lock()->callAt(time, [who] { who->resume(); });
    }
};

Task::Task(std::shared_ptr<State> state)
    : m_state(std::move(state))
{
}

void Task::cancel()
{
    if (!isDone() && !std::exchange(m_state->cancelled, true))
        wake();
}

void Task::wake()
{
    if (isDone())
        return;
    const auto clock = m_state->clock.lock();
    if (const auto sleeper = m_state->sleeper.lock(); sleeper && sleeper->isAsleep() && clock) {
        // The local `sleeper` matters here: the cancelled call may hold the last other reference,
        // and without it the coroutine would be destroyed.
        clock->cancelCall(m_state->wakeUp);
        m_state->wakeAt(clock->now(), sleeper);
    }
}

bool Task::isDone() const
{
    return !m_state || m_state->done;
}

bool Task::isCancelled() const
{
    return m_state && m_state->cancelled;
}

Task::promise_type::promise_type()
    : m_state(std::make_shared<State>())
{
}

Task::promise_type::~promise_type()
{
    // Reached when the coroutine ends and also when it is destroyed asleep, so both count as done.
    m_state->done = true;
}

void Task::promise_type::unhandled_exception() const noexcept
{
    fatal(QStringLiteral("an exception left a task"));
}

bool Task::promise_type::Awaiter::await_suspend(std::coroutine_handle<> coroutine) const
{
    // A frame begins with two function pointers, then the promise.
    if (coroutine.address() != reinterpret_cast<void* const*>(promise) - 2)
        fatal(QStringLiteral("a task awaits within a condition; await in a declaration instead"));
    State& task = *promise->m_state;
    const auto clock = task.clock.lock();
    // False means not to suspend: the coroutine goes on at once.
    if (task.cancelled || !clock)
        return false;
    task.wakeAt(clock->now() + seconds, std::make_shared<Sleeper>(coroutine));
    return true;
}

bool Task::promise_type::Awaiter::await_resume() const noexcept
{
    return !promise->m_state->cancelled;
}

TaskHolder::TaskHolder(Task task)
    : m_task(std::move(task))
{
}

TaskHolder::~TaskHolder()
{
    cancel();
}

// The other holder is left empty, so its end does not cancel the task.
TaskHolder::TaskHolder(TaskHolder&& other) noexcept
    : m_task(std::exchange(other.m_task, {}))
{
}

TaskHolder& TaskHolder::operator=(TaskHolder&& other) noexcept
{
    if (this != &other) {
        cancel();
        m_task = std::exchange(other.m_task, {});
    }
    return *this;
}

void TaskHolder::cancel()
{
    m_task.cancel();
}

bool TaskHolder::isRunning() const
{
    return !m_task.isDone();
}

Task after(double seconds, std::function<void()> work)
{
    const bool awake = co_await sleep(seconds);
    if (awake)
        work();
}

}
