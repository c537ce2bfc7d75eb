#include "Core/BackgroundWork.h"

#include "Core/Parallel.h"

#include <QCoreApplication>
#include <QThreadPool>
#include <utility>

namespace Platform {

namespace {

/// Takes results on the main thread. It outlives the application, as work that is under way may.
QObject& mailbox()
{
    static auto* const object = new QObject;
    return *object;
}

int unanswered = 0; ///< work that was started and has not come back

}

void BackgroundWork::start(std::function<void()> work, std::function<void()> then)
{
    m_then = std::make_shared<Delivery>(std::move(then));
    const std::weak_ptr<Delivery> wanted = m_then;
    const auto deliver = [wanted] {
        --unanswered;
        if (const auto delivery = wanted.lock()) {
            delivery->isDelivered = true;
            std::exchange(delivery->call, {})();
        }
    };
    ++unanswered;
    workers().start([wanted, deliver, work = std::move(work), receiver = &mailbox()] {
        if (!wanted.expired())
            work();
        QMetaObject::invokeMethod(receiver, deliver, Qt::QueuedConnection);
    });
}

void BackgroundWork::finishAll()
{
    while (unanswered > 0) {
        workers().waitForDone();
        QCoreApplication::sendPostedEvents(&mailbox());
    }
}

}
