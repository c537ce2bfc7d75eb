/*
 * Drives the room's sheet, view and mail handling with Qt events, while timed steps follow a clock
 * that the tests advance by hand. Lifetimes are checked along the way: what a closed sheet leaves
 * behind, and what happens when an answer comes after its view is gone. The last test runs the
 * desktop opener against a small xdg-open script of its own.
 */
#include "WrenlowsRoomViewer/RoomSheet.h"
#include "WrenlowsRoomViewer/WrenlowsRoomView.h"

#include "Core/MediaClock.h"

#include <QDialog>
#include <QFile>
#include <QPointer>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>
#include <gtest/gtest.h>

using namespace WrenlowsRoomViewer;

namespace {

// Keeps the completion instead of calling it, so a test chooses when, and whether, the answer
// arrives.
struct SlowOpener : URLOpening {
    std::vector<QUrl> urls;
    std::function<void(bool)> answer;

    void open(const QUrl& url, std::function<void(bool)> completion) override
    {
        urls.push_back(url);
        answer = std::move(completion);
    }
};

struct RoomViewer : testing::Test {
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
};

// Qt carries out deleteLater when control returns to an event loop. The tests do not wait for that
// and send the pending deletions themselves.
void deleteWhatWasClosed()
{
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
}

}

TEST_F(RoomViewer, clicksAndKeysReachTheSceneAndEscapeClosesOnlyTheSheet)
{
    QDialog window;
    window.show();
    const QPointer sheet = roomSheet(window, Item::ID::tv, PortraitStyle::fineline);
    ASSERT_TRUE(QTest::qWaitForWindowActive(sheet));
    auto& view = dynamic_cast<WrenlowsRoomView&>(*sheet->focusWidget());
    const Scene& scene = *view.controller().scene();
    // A weak pointer, so that the test does not keep the layers alive itself and can see that
    // closing has freed them.
    const std::weak_ptr root = scene.rootLayer();

    clock->advance(0.7);
    EXPECT_EQ(scene.focused(), std::nullopt);
    clock->advance(0.2);
    EXPECT_EQ(scene.focused(), Item::ID::tv);
    QTest::keyClick(&view, Qt::Key_Right);
    QTest::keyClick(&view, Qt::Key_Space);
    EXPECT_EQ(scene.focused(), Item::ID::studio);
    QTest::keyClick(&view, Qt::Key_Escape);
    EXPECT_EQ(scene.focused(), std::nullopt);
    QTest::mouseClick(&view, Qt::LeftButton, {}, {view.width() / 2, view.height() / 8});
    EXPECT_EQ(scene.focused(), Item::ID::spring) << "it hangs from the ceiling";

    QTest::keyPress(&view, Qt::Key_Escape);
    // The last argument marks the event as an automatic repeat. The press has already ended the
    // focus, and the repeat must not go on to close the sheet.
    QTest::simulateEvent(&view, true, Qt::Key_Escape, {}, {}, true);
    QTest::keyRelease(&view, Qt::Key_Escape);
    EXPECT_TRUE(sheet->isVisible()) << "a held key ends only the focus";
    QTest::keyClick(&view, Qt::Key_Escape);
    deleteWhatWasClosed();
    EXPECT_TRUE(sheet.isNull());
    EXPECT_TRUE(root.expired());
    EXPECT_TRUE(window.isVisible());
}

TEST_F(RoomViewer, closingBeforeTheFirstFocusLeavesNothingRunning)
{
    QWidget window;
    const QPointer sheet = roomSheet(window, Item::ID::tv, PortraitStyle::painted);
    sheet->findChild<QPushButton*>()->click();
    deleteWhatWasClosed();
    EXPECT_TRUE(sheet.isNull());
    // A timer left over from the first focus would fire now, with its sheet gone.
    clock->advance(10);
}

TEST_F(RoomViewer, aMailIsStartedOnceAtATimeAndFailuresAreAnnounced)
{
    auto view = std::make_unique<WrenlowsRoomView>(std::nullopt, PortraitStyle::fineline);
    RoomController& controller = view->controller();
    const auto& announcement = controller.scene()->announcement();
    controller.composeMail("a@b");
    EXPECT_EQ(announcement, "That address could not be used.");
    controller.composeMail("a@b.c");
    EXPECT_EQ(announcement, "This device could not start a mail. Write to a@b.c.");

    const auto opener = std::make_shared<SlowOpener>();
    controller.opener = opener;
    controller.handle(WrenlowsRoomModel::ComposeMail{"first@b.c"});
    clock->advance(4);
    controller.composeMail("ignored@b.c");
    opener->answer(false);
    EXPECT_EQ(announcement, "This device could not start a mail. Write to first@b.c.");
    // The failed answer has cleared the way for this mail, which itself gets no answer. After 5
    // seconds it still blocks others; after 7 it no longer does.
    controller.composeMail("second@b.c");
    clock->advance(5);
    controller.composeMail("ignored@b.c");
    clock->advance(2);
    controller.composeMail("third@b.c");
    EXPECT_EQ(
        opener->urls, (std::vector{QUrl("mailto:first@b.c"), QUrl("mailto:second@b.c"), QUrl("mailto:third@b.c")}));

    view.reset();
    opener->answer(false);
}

TEST(EnvironmentURLOpener, passesOnTheDesktopsAnswerOnALaterTurn)
{
    const auto isAccepted = [](const char* url) {
        // An answer given within open() would call exit() before exec() and be lost, leaving the
        // loop waiting. It has to come on a later turn.
        QEventLoop loop;
        EnvironmentURLOpener().open(QUrl(url), [&](bool accepted) { loop.exit(accepted); });
        const bool accepted = loop.exec();
        deleteWhatWasClosed();
        return accepted;
    };
    const QTemporaryDir programs;
    const QByteArray path = qgetenv("PATH");
    // An empty directory as the whole PATH hides an installed xdg-open. The variable belongs to
    // the process, so it is put back at the end.
    qputenv("PATH", programs.path().toUtf8());
    EXPECT_FALSE(isAccepted("mailto:a@b.c")) << "there is no opener";

    QFile script(programs.filePath("xdg-open"));
    script.open(QIODevice::WriteOnly);
    // The script's exit status is the answer: it succeeds for this one address.
    script.write("#!/bin/sh\n[ \"$1\" = mailto:a@b.c ]\n");
    script.close();
    script.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
    EXPECT_TRUE(isAccepted("mailto:a@b.c"));
    EXPECT_FALSE(isAccepted("mailto:other@b.c"));
    qputenv("PATH", path);
}
