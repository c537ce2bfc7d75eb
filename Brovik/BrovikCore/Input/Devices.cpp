/*
 * Makes a timer paced by the refresh rate of a view's screen; the caller owns and starts it.
 */
#include "BrovikCore/Input/Devices.h"

#include <QScreen>
#include <QTimer>
#include <QWidget>

std::unique_ptr<QTimer> BrovikKit::Devices::displayLink(const QWidget& view, std::function<void()> frame)
{
    auto link = std::make_unique<QTimer>();
    link->setTimerType(Qt::PreciseTimer);
    // 60 Hz gives 16 ms, cut down from 16.67; the lower bound avoids dividing by zero.
    link->setInterval(int(1000 / std::max(view.screen()->refreshRate(), 1.0)));
    QObject::connect(link.get(), &QTimer::timeout, link.get(), std::move(frame));
    return link;
}
