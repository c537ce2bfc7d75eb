/*
 * Checks the edited mark of windows, bringing a window to the front, and the question asked before
 * the program quits. The first two put small views into a window and watch what happens to that
 * window. The quit tests run the real event loop, with their steps queued by timers before it
 * starts, and exec returns once quitting is agreed to.
 */
#include "BrovikCore/Desktop/Windows.h"
#include "BrovikCore/Views/SwiftBridge.h"
#include "Core/MediaClock.h"

#include <QApplication>
#include <QTest>
#include <QTimer>
#include <QWindow>
#include <gtest/gtest.h>

using namespace BrovikKit::Windows;

namespace {

TEST(DocumentEdited, marksTheWindowThatItIsPutInto)
{
    QWidget window;
    window.setWindowTitle("Letter");
    BrovikKit::SwiftBridge::Place<DocumentEdited> place(window);
    place.show({true});
    EXPECT_TRUE(window.isWindowModified());
    window.setWindowTitle("Another letter");
    window.show();
    // Qt shows the asterisk where a title has a [*] placeholder. This title has none and is set
    // after the mark, yet the asterisk must appear.
    EXPECT_EQ(window.windowHandle()->title(), "Another letter*");
    window.hide();
    place.show({false});
    EXPECT_FALSE(window.isWindowModified());

    // The mark is set while its group is still outside the window, so it can reach the window only
    // when the group moves in. Each widget is owned by its parent.
    auto* const group = new QWidget;
    auto* const mark = new DocumentView;
    mark->setParent(group);
    mark->setEdited(true);
    group->setParent(&window);
    window.show();
    group->show();
    EXPECT_TRUE(window.isWindowModified()) << "it came along with its parent";
}

TEST(MadeKey, showsItsWindowOnTheNextTurnUnlessItHasLeft)
{
    // This clock moves only when the test advances it, which keeps the next turn from coming
    // early.
    const auto clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope(clock);
    QWidget window;
    QString called;
    BrovikKit::SwiftBridge::Place<MadeKey> place(window);
    place.show({[&] { called += "old"; }});
    // Shown again before the turn comes, the newer callback replaces the older, and one call is
    // made.
    place.show({[&] { called += "new"; }});
    EXPECT_FALSE(window.isVisible());
    clock->advance(0);
    EXPECT_TRUE(QTest::qWaitFor([&] { return window.isActiveWindow(); }));
    EXPECT_EQ(called, "new");

    QWidget other;
    place.show({[&] { called += "never"; }});
    // The view enters another window and leaves it before the clock advances, so that window stays
    // hidden.
    place.view()->setParent(&other);
    place.view()->setParent(nullptr);
    clock->advance(1);
    EXPECT_FALSE(other.isVisible());
    EXPECT_EQ(called, "new");
}

// Writes down each question in order and answers as the test has set it.
struct Asker : QuitAsking {
    bool agrees = false;
    QString said;
    bool mayQuit() override
    {
        said += "may ";
        return agrees;
    }
    void willQuit() override { said += "will "; }
};

TEST(QuitGuard, asksOnceBeforeTheLastWindowCloses)
{
    QuitGuard guard;
    const auto asker = std::make_shared<Asker>();
    guard.asker = asker;
    QWidget first, last;
    first.show();
    last.show();
    QTimer::singleShot(0, [&] {
        // The first window closes unasked since another is still visible. The last gives "may "
        // when refused, then "may will " when agreed.
        EXPECT_TRUE(first.close());
        EXPECT_FALSE(last.close());
        EXPECT_TRUE(last.isVisible());
        asker->agrees = true;
        last.close();
    });
    QApplication::exec();
    EXPECT_EQ(asker->said, "may may will ");
}

TEST(QuitGuard, mayKeepTheProgramGoing)
{
    QWidget window;
    window.show();
    QuitGuard guard;
    const auto asker = std::make_shared<Asker>();
    guard.asker = asker;
    bool goesOn = false;
    QTimer::singleShot(0, [&] {
        requestQuit();
        // This inner timer can fire only if the loop survived the refused request.
        QTimer::singleShot(0, [&] {
            goesOn = true;
            asker->agrees = true;
            requestQuit();
        });
    });
    QApplication::exec();
    EXPECT_TRUE(goesOn);
    EXPECT_EQ(asker->said, "may may will ");
}

}
