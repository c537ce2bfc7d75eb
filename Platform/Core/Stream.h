#pragma once

#include "Core/Fatal.h"
#include "Core/Task.h"

#include <deque>
#include <optional>
#include <utility>

namespace Platform {

/// Values that one task awaits, one after the other and in the order in which they were sent. None is dropped, and the
/// task never runs while one is being sent: it goes on in a later turn. Copies of a stream read the same values. All of
/// it belongs to the main thread.
///
///     Task follow(Stream<CGPoint> places)
///     {
///         while (true) {
///             const std::optional<CGPoint> place = co_await places.next();
///             if (!place)
///                 co_return;
///             …
///         }
///     }
template <class Value> class Stream {
    struct State {
        std::deque<Value> values;
        bool isFinished = false;
        Task reader; ///< while it waits
    };

public:
    /// The end that sends. The stream is finished when it goes.
    class Continuation {
    public:
        Continuation() = default;
        ~Continuation() { finish(); }
        Continuation(const Continuation&) = delete;
        Continuation& operator=(const Continuation&) = delete;

        Stream stream() const { return Stream(m_state); }
        void send(Value value)
        {
            if (m_state->isFinished)
                return;
            m_state->values.push_back(std::move(value));
            m_state->reader.wake();
        }
        /// What was sent until now can still be read.
        void finish()
        {
            m_state->isFinished = true;
            m_state->reader.wake();
        }

    private:
        std::shared_ptr<State> m_state = std::make_shared<State>();
    };

    struct Next;
    /// To be awaited. Gives none when the stream is finished and all is read, or when the task has been cancelled.
    Next next() const { return {*this}; }
    /// The next value if there is one already, without waiting.
    std::optional<Value> take() const
    {
        if (m_state->values.empty())
            return {};
        std::optional<Value> value = std::move(m_state->values.front());
        m_state->values.pop_front();
        return value;
    }

private:
    explicit Stream(std::shared_ptr<State> state)
        : m_state(std::move(state))
    {
    }
    std::shared_ptr<State> m_state;
};

template <class Value> struct Stream<Value>::Next {
    Stream stream;

    struct Awaiter {
        Next next;
        Task task;
        Task::promise_type::Awaiter sleep;

        State& state() const { return *next.stream.m_state; }
        bool await_ready() const { return state().isFinished || !state().values.empty(); }
        bool await_suspend(std::coroutine_handle<> coroutine) const
        {
            require(state().reader.isDone() || state().reader.isCancelled(), "Two tasks await one stream");
            state().reader = task;
            return sleep.await_suspend(coroutine);
        }
        std::optional<Value> await_resume() const
        {
            if (task.isCancelled())
                return {};
            state().reader = {};
            return next.stream.take();
        }
    };
};

}
