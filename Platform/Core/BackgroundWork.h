#pragma once

#include <functional>
#include <memory>
#include <optional>

namespace Platform {

/// Work on another thread whose result comes back to the main one. It is cancelled when this object goes or is given
/// other work: the result is dropped, and work that has not begun never does. So `then` may use whatever holds this.
///
///     m_drawing = BackgroundWork([lines] { return draw(lines); }, [this](CGImage tile) { show(tile); });
class BackgroundWork {
public:
    BackgroundWork() = default;
    /// `work` takes what it needs by value. `then` gets its result, from the event loop.
    template <class Work, class Then> BackgroundWork(Work work, Then then)
    {
        const auto result = std::make_shared<std::optional<std::invoke_result_t<Work&>>>();
        start([result, work = std::move(work)]() mutable { result->emplace(work()); },
            [result, then = std::move(then)]() mutable { then(std::move(**result)); });
    }
    BackgroundWork(BackgroundWork&&) = default;
    BackgroundWork& operator=(BackgroundWork&&) = default;

    void cancel() { m_then.reset(); }
    bool isRunning() const { return m_then && !m_then->isDelivered; }

    /// Waits for all work and delivers its results, also of what those start. For tests and off-screen pictures.
    static void finishAll();

private:
    struct Delivery {
        std::function<void()> call;
        bool isDelivered = false;
    };
    void start(std::function<void()> work, std::function<void()> then);
    std::shared_ptr<Delivery> m_then;
};

}
