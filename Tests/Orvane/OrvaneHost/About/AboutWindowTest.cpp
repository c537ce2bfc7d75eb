/*
 * Checks the version line, how many windows repeated requests open, and what the Escape key
 * closes. Windows opened by a request belong to no variable of the test, so they are looked up
 * among the application's windows by title and have to be deleted by hand. The key test makes its
 * own window and sends events with chosen times.
 */
#include "OrvaneHost/About/AboutWindow.h"

#include <QApplication>
#include <QDialog>
#include <QLabel>
#include <QPushButton>
#include <QTest>
#include <gtest/gtest.h>

using namespace Orvane;

TEST(AboutWindow, saysWhatIsKnownOfTheVersion)
{
    // A build that is a number instead of a string counts as missing.
    const std::pair<QVariantMap, const char*> cases[]{
        {{{"CFBundleShortVersionString", "1.2"}, {"CFBundleVersion", "34"}}, "Version 1.2 (34)"},
        {{{"CFBundleShortVersionString", "2.0"}}, "Version 2.0"},
        {{{"CFBundleVersion", "7"}}, "Build 7"},
        {{{"CFBundleVersion", 7}}, ""},
        {{}, ""},
    };
    for (const auto& [information, line] : cases)
        EXPECT_EQ(AboutWindow::versionLine(information), line);
}

TEST(AboutWindow, thereIsOneForEachRequestAndBothLeadIntoTheRoom)
{
    const auto shown = [](const QString& title) {
        QWidgetList windows = QApplication::topLevelWidgets();
        windows.removeIf([&](const QWidget* window) { return !window->isVisible() || window->windowTitle() != title; });
        return windows;
    };
    AboutWindow::open(AboutRequest::about, {});
    AboutWindow::open(AboutRequest::about, {});
    ASSERT_EQ(shown("About Orvane").size(), 1);
    EXPECT_EQ(shown("Wrenlow's Room").size(), 0);
    const auto labels = shown("About Orvane").first()->findChildren<QLabel*>();
    EXPECT_EQ(std::ranges::count_if(labels, &QLabel::openExternalLinks), 2);
    shown("About Orvane").first()->findChild<QPushButton*>("about-room")->click();
    ASSERT_EQ(shown("Wrenlow's Room").size(), 1);
    shown("Wrenlow's Room").first()->close();

    AboutWindow::open(AboutRequest::room, {});
    AboutWindow::open(AboutRequest::room, {});
    // The request for the room brings an about window of its own beside the first, but repeating
    // it adds neither a window nor a room.
    EXPECT_EQ(shown("About Orvane").size(), 2);
    EXPECT_EQ(shown("Wrenlow's Room").size(), 1);
    // Otherwise these would outlive the test and be found by later searches.
    qDeleteAll(shown("About Orvane"));
}

TEST(AboutWindow, aHeldEscapeClosesTheRoomAndNothingMore)
{
    AboutWindow about({});
    about.show();
    about.showRoom();
    const QPointer<QWidget> room = about.findChild<QDialog*>();
    // Goes to the widget with the focus, as a real key would, or to the window if there is none.
    // Times are in milliseconds.
    const auto escape = [](QWidget& window, QEvent::Type type, int time, bool isMarkedAsRepeat = false) {
        QKeyEvent event(type, Qt::Key_Escape, Qt::NoModifier, {}, isMarkedAsRepeat);
        event.setTimestamp(time);
        QApplication::sendEvent(window.focusWidget() ? window.focusWidget() : &window, &event);
    };
    escape(*room, QEvent::KeyPress, 1000);
    EXPECT_FALSE(room->isVisible());

    about.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&about));
    // Escape is still held from closing the room, so this marked repeat must not close the window.
    escape(about, QEvent::KeyPress, 1500, true);
    EXPECT_TRUE(about.isVisible());
    escape(about, QEvent::KeyRelease, 1540);
    // Release and press at the same time, 1540, count as a repeat even without the mark. The press
    // at 1700 comes 140 after its release and is a new one, so it closes the window.
    escape(about, QEvent::KeyPress, 1540);
    EXPECT_TRUE(about.isVisible()) << "a repeat that a busy machine has not marked";
    escape(about, QEvent::KeyRelease, 1560);
    escape(about, QEvent::KeyPress, 1700);
    EXPECT_FALSE(about.isVisible());
}
