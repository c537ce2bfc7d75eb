#pragma once

#include <coroutine>
#include <functional>
#include <limits>
#include <memory>

namespace Platform {

/// A task on the main thread: a coroutine that runs at once up to its first `co_await` and sleeps on the clock that was
/// current when it was started.
///
///     Task blink(std::weak_ptr<Lamp> lamp)
///     {
///         for (int beat = 0; beat < 10; ++beat) {
///             const bool awake = co_await sleep(0.5);
///             const auto shown = lamp.lock();
///             if (!awake || !shown)
///                 co_return;
///             shown->toggle();
///         }
///     }
///
/// Arguments of a coroutine live as long as it does, captures of a lambda do not: write tasks as functions that take
/// what they need by value, and their owner weakly.
///
/// Await in a declaration, as above: g++ 12 lays out a coroutine without variables wrongly when it awaits within a
/// condition. Such a task stops the program at its first sleep.
///
/// The object is a handle. Letting go of it leaves the task running; `TaskHolder` cancels instead.
class Task {
public:
    class promise_type;

    Task() = default;

    /// Wakes the task, if it sleeps, as the next turn of its clock; from now on every `sleep` answers false at once.
    /// What the task does about it is its own business.
    void cancel();
    /// Cuts its present sleep short: it goes on as the next turn of its clock.
    void wake();
    bool isDone() const;
    bool isCancelled() const;

private:
    struct State;
    explicit Task(std::shared_ptr<State> state);
    std::shared_ptr<State> m_state;
};

/// `co_await sleep(seconds)` in a task: true after that time, false as soon as the task has been cancelled.
struct Sleep {
    double seconds;
};
inline Sleep sleep(double seconds)
{
    return {seconds};
}

class Task::promise_type {
public:
    promise_type();
    ~promise_type();
    Task get_return_object() const { return Task(m_state); }
    std::suspend_never initial_suspend() const noexcept { return {}; }
    std::suspend_never final_suspend() const noexcept { return {}; }
    void return_void() const noexcept { }
    [[noreturn]] void unhandled_exception() const noexcept;

    struct Awaiter {
        const promise_type* promise;
        double seconds;
        bool await_ready() const noexcept { return false; }
        bool await_suspend(std::coroutine_handle<> coroutine) const;
        bool await_resume() const noexcept;
    };
    Awaiter await_transform(Sleep sleep) const noexcept { return {this, sleep.seconds}; }
    /// Whatever else is awaited lets the task sleep until it wakes it; see `Stream`.
    template <class Event> typename Event::Awaiter await_transform(Event event) const
    {
        return {std::move(event), get_return_object(), Awaiter{this, std::numeric_limits<double>::infinity()}};
    }

private:
    std::shared_ptr<State> m_state;
};

/// Cancels its task when it goes, or when it is given another.
class TaskHolder {
public:
    TaskHolder() = default;
    TaskHolder(Task task);
    ~TaskHolder();
    TaskHolder(TaskHolder&& other) noexcept;
    TaskHolder& operator=(TaskHolder&& other) noexcept;

    void cancel();
    bool isRunning() const;

private:
    Task m_task;
};

/// Runs `work` after `seconds` of the current clock, unless the returned task is cancelled before.
Task after(double seconds, std::function<void()> work);

}
