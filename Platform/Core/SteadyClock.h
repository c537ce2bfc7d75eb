#pragma once

#include "Core/MediaClock.h"

#include <QPointer>
#include <QTimer>
#include <map>

namespace Platform {

/// The clock of all that is on screen. A turn ends when the event loop has nothing left to do.
class SteadyClock final : public MediaClock {
public:
    SteadyClock();
    ~SteadyClock() override;

    double now() const override;
    CallId callAt(double time, Call call) override;
    void cancelCall(CallId id) override;
    CallId addTurnEnd(Call call) override;

private:
    void wakeForNext();
    void runDue();
    void watchEventLoop();

    std::map<std::pair<double, CallId>, Call> m_pending;
    std::unique_ptr<QTimer> m_timer;
    QPointer<QObject> m_eventLoop;
    QMetaObject::Connection m_watch;
    CallId m_lastCall = 0;
};

}
