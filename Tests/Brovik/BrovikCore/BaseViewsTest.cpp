/*
 * Sends real and made-up Qt events to an InteractiveView and checks which hooks it calls, with
 * which coordinates. A listener overrides the hooks and appends a word per call to one string;
 * taking that string empties it, so a check covers just what happened since the previous one. For
 * pointer and wheel tests a fixture puts the listener into taller content inside a scroll area. It
 * also supplies the clock and the pointer position, so that neither depends on the real mouse or
 * on time passing.
 */
#include "BrovikCore/Views/InteractiveView.h"

#include "Core/MediaClock.h"

#include <QScrollArea>
#include <QScrollBar>
#include <QTest>
#include <QWheelEvent>
#include <gtest/gtest.h>

using namespace BrovikKit::Controls;

namespace {

struct Listener : InteractiveView {
    using InteractiveView::InteractiveView;

    QString said;
    bool scrolls = true;

    QString taken() { return std::exchange(said, {}); }
    void say(const char* what, CGPoint place) { said += QString("%1(%2,%3) ").arg(what).arg(place.x).arg(place.y); }

    void layoutHook() override { said += QString("layout%1x%2 ").arg(width()).arg(height()); }
    void appearanceHook() override { said += isDarkAppearance() ? "dark " : "light "; }
    void pointerPressed(CGPoint place) override { say("press", place); }
    void pointerDragged(CGPoint place) override { say("drag", place); }
    void pointerReleased(CGPoint place) override { say("release", place); }
    void scrollBy(double dx, double dy) override { say("scroll", {dx, dy}); }
    bool handlesScrolling() const override { return scrolls; }
    // The flag has to be up to date before the hook runs: "WRONG" in the expected text would mean
    // that it was changed too late.
    void pointerMoved(CGPoint place) override { say(isPointerInside() ? "inside" : "WRONG", place); }
    void pointerExited() override { said += isPointerInside() ? "WRONG " : "outside "; }
};

TEST(TopLeftView, isLaidOutAtOnceAndTellsWhatChangesItsLook)
{
    Listener view;
    view.setFrameSize({30, 20});
    EXPECT_EQ(view.taken(), "layout30x20 ") << "hidden as it is";
    EXPECT_EQ(view.backingLayer()->frame(), CGRect(0, 0, 30, 20));

    // The second call sets what is already set and must stay silent, so one "light " is expected
    // for two calls.
    view.setBrovikIncreasedContrast(false);
    view.setBrovikIncreasedContrast(false);
    EXPECT_EQ(view.taken(), "light ");
    // White text on a black window and base is what makes the view count as dark.
    view.setPalette(QPalette(Qt::white, Qt::black, Qt::white, Qt::darkGray, Qt::gray, Qt::white, Qt::black));
    EXPECT_EQ(view.taken(), "dark ");
    view.setBrovikIncreasedContrast(true);
    using BrovikKit::Studio::Palette;
    EXPECT_EQ(&view.studioPalette(), &Palette::darkContrast);
    // A given appearance overrides the view's own dark one, but the increased contrast still
    // applies.
    EXPECT_EQ(&view.studioPalette(BrovikKit::Studio::Appearance::light), &Palette::lightContrast);
}

struct InScrollArea : testing::Test {
    InScrollArea()
    {
        area.resize(200, 200);
        area.setFrameShape(QFrame::NoFrame);
        auto* const content = new QWidget;
        content->resize(150, 1000);
        // The content owns the listener and the area owns the content, so the raw pointer is never
        // deleted here.
        view = new Listener(content);
        view->setGeometry(0, 50, 100, 100);
        view->pointerLocationInWindow = [this] { return pointer; };
        area.setWidget(content);
        area.show();
        area.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&area));
        clock->advance(1); // a press right after its window came to the front does no more than that
        // Showing the window has already caused layout and appearance reports; they are dropped so
        // that tests start with an empty string.
        view->taken();
    }

    void turnWheel(QPoint pixels, QPoint angle) const
    {
        QWheelEvent event({5, 5}, view->mapToGlobal(QPointF(5, 5)), pixels, angle, {}, {}, Qt::NoScrollPhase, false);
        QSpontaneKeyEvent::setSpontaneous(&event); // only such events go on to the widgets around
        qApp->notify(view, &event);
    }

    // Members are built in this order and destroyed in reverse, so the clock is in force before
    // the area exists and until after it is gone.
    const std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope{clock};
    QScrollArea area;
    Listener* view;
    std::optional<CGPoint> pointer;
};

TEST_F(InScrollArea, aViewHearsOfThePointer)
{
    QTest::mouseMove(view, {7, 8});
    QTest::mousePress(view, Qt::LeftButton, {}, {10, 20});
    // A move has no button of its own, only those held. The left button among them makes this a
    // drag and not another "inside".
    QMouseEvent drag(QEvent::MouseMove, QPointF(11, 21), QPointF(), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(view, &drag);
    QTest::mouseRelease(view, Qt::LeftButton, {}, {12, 22});
    EXPECT_EQ(view->taken(), "inside(7,8) press(10,20) drag(11,21) release(12,22) ");
    QTest::mouseClick(view, Qt::RightButton);
    EXPECT_EQ(view->taken(), "");
}

TEST_F(InScrollArea, theWheelGoesToTheViewOrToTheAreaAroundIt)
{
    // The signs are flipped: pixels (2,3) become scroll(-2,-3). With no pixels the angle is used,
    // and -120 becomes 48.
    turnWheel({2, 3}, {});
    turnWheel({}, {0, -120});
    EXPECT_EQ(view->taken(), "scroll(-2,-3) scroll(0,48) ");
    EXPECT_EQ(area.verticalScrollBar()->value(), 0);
    view->scrolls = false;
    turnWheel({}, {0, -120});
    EXPECT_EQ(view->taken(), "");
    EXPECT_GT(area.verticalScrollBar()->value(), 0);
}

TEST_F(InScrollArea, aViewIsScrolledAwayUnderARestingPointer)
{
    // The view begins at y 50 in the content, so its local y is 60 + scroll value - 50: 10 at 0,
    // 90 at 80, 310 at 300 and 50 at 40. It is 100 high, so only 300 puts the pointer outside.
    // Scrolling alone brings the reports, without another refresh.
    pointer = {10, 60};
    view->refreshPointerInside();
    view->refreshPointerInside();
    EXPECT_EQ(view->taken(), "inside(10,10) ");
    area.verticalScrollBar()->setValue(80);
    EXPECT_EQ(view->taken(), "") << "another part of it is there now";
    area.verticalScrollBar()->setValue(300);
    EXPECT_EQ(view->taken(), "outside ");
    area.verticalScrollBar()->setValue(40);
    EXPECT_EQ(view->taken(), "inside(10,50) ");
    pointer = {};
    view->refreshPointerInside();
    EXPECT_EQ(view->taken(), "outside ");
}

}
