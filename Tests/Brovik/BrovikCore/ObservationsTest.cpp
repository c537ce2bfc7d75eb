/*
 * Checks monitors that see mouse events before the widgets do. A target widget records where it
 * was pressed, so each test can compare what the monitor saw with what got through, both while it
 * is installed and after its removal.
 */
#include "BrovikCore/Input/Observations.h"

#include <QMouseEvent>
#include <QTest>
#include <QWidget>
#include <gtest/gtest.h>

namespace {

struct Target : QWidget {
    Target()
    {
        resize(100, 100);
        show();
        // The window handle that press() uses exists only once the widget has been shown.
        EXPECT_TRUE(QTest::qWaitForWindowExposed(this));
    }
    void mousePressEvent(QMouseEvent* event) override { pressed.append(event->position().toPoint()); }
    QList<QPoint> press(Qt::MouseButton button = Qt::LeftButton)
    {
        pressed.clear();
        // Pressing on the window, not the widget, makes Qt find the receiver itself, as it does
        // for real input.
        QTest::mousePress(windowHandle(), button, {}, {10, 10});
        QTest::mouseRelease(windowHandle(), button, {}, {10, 10});
        return pressed;
    }
    QList<QPoint> pressed;
};

TEST(EventMonitor, letsAnEventPassOrHoldsItBackOrPutsAnotherInItsPlace)
{
    Target target;
    QMouseEvent other(
        QEvent::MouseButtonPress, {30, 40}, {30, 40}, {30, 40}, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
    int seen = 0;
    std::optional<BrovikEventMonitor> monitor;
    // The first press passes, the second is held back by null, and the third is replaced by the
    // one at (30,40).
    monitor.emplace(std::vector{QEvent::MouseButtonPress}, [&](QEvent& event) {
        return std::array<QEvent*, 3>{&event, nullptr, &other}.at(seen++);
    });
    EXPECT_EQ(target.press(), QList{QPoint(10, 10)});
    EXPECT_EQ(target.press(), QList<QPoint>());
    EXPECT_EQ(target.press(), QList{QPoint(30, 40)});
    monitor.reset();
    EXPECT_EQ(target.press(), QList{QPoint(10, 10)});
    EXPECT_EQ(seen, 3);
}

TEST(LocalLeftMouseDownMonitor, seesLeftPressesAndHoldsNoneBack)
{
    Target target;
    int seen = 0;
    // The null returned here does not hold the press back, unlike in the general monitor.
    auto monitor = BrovikKit::addLocalLeftMouseDownMonitor([&](QMouseEvent&) {
        ++seen;
        return nullptr;
    });
    EXPECT_EQ(target.press().size(), 1);
    EXPECT_EQ(target.press(Qt::RightButton).size(), 1);
    EXPECT_EQ(seen, 1);
    BrovikKit::removeLocalLeftMouseDownMonitor(monitor);
    // Removing it a second time must do nothing.
    BrovikKit::removeLocalLeftMouseDownMonitor(monitor);
    target.press();
    EXPECT_EQ(seen, 1);
}

}
