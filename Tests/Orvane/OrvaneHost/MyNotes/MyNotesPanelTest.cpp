#include "OrvaneHost/MyNotes/MyNotesPanel.h"

#include "Core/Files.h"
#include "Core/MediaClock.h"

#include <QTemporaryDir>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

using namespace Orvane;
using Platform::readFile, Platform::writeFile;

namespace {

/// Where the slides would be.
struct Slides : QWidget {
    // Counts presses and turns of the wheel alike: Qt hands an event that a child ignores on to
    // its parent, so whatever the panel lets through ends up here.
    int clicks = 0;
    void mousePressEvent(QMouseEvent*) override { ++clicks; }
    void wheelEvent(QWheelEvent*) override { ++clicks; }
};

struct MyNotesPanelTest : ::testing::Test {
    QTemporaryDir folder;
    MyNotesStore store{folder.filePath("notes")};
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    MyNotesSession notes{store, {{.id = "a", .title = "Alpha"}, {.id = "b", .title = "Beta"}},
        [](int, bool) { return std::vector<QByteArray>(); }};
    Slides slides;
    int closed = 0;
    // The panel is a child of `slides` but also a member, so it has to be declared after it. It is
    // then destroyed first and leaves its parent; the other way round the parent would delete an
    // object that is not on the heap.
    MyNotesPanel panel{notes, [this] { ++closed; }, &slides};

    void show()
    {
        slides.resize(800, 600);
        panel.setPaper({40, 40, 400, 500});
        slides.show();
        slides.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&slides));
    }
    template <class Widget> Widget* find(const char* name) { return panel.findChild<Widget*>(name); }
    QPlainTextEdit* editor() { return find<QPlainTextEdit>("my-notes-text"); }
    void type(const char* text) { QTest::keyClicks(editor(), text); }
    QString saved(const char* key)
    {
        // A second is longer than the session waits after the last key. A page without a file
        // reads as "nothing", which is not the same as an empty text.
        clock->advance(1);
        return store.readText(key).value_or("nothing");
    }
    QString status()
    {
        QCoreApplication::processEvents();
        return find<QLabel>("my-notes-status")->text();
    }
};

}

TEST_F(MyNotesPanelTest, turnsThePageWithTheSlides)
{
    Platform::makeFolder(store.directory);
    writeFile(store.textPath("02-b"), "stored");
    show();
    EXPECT_TRUE(editor()->hasFocus());
    EXPECT_EQ(status(), "Written as you go: notes");
    type("on");
    notes.showSlide(1);
    // The session is already on the second slide, but the letter was typed on the first page and
    // has to be saved there, as "one".
    type("e"); // the panel hears of the slide only at the end of the turn
    // The focus is taken away on purpose: turning the page gives it back to the editor.
    slides.setFocus();
    QCoreApplication::processEvents();
    EXPECT_EQ(editor()->toPlainText(), "stored");
    EXPECT_TRUE(editor()->hasFocus());
    EXPECT_EQ(saved("01-a"), "one");
    EXPECT_EQ(saved("02-b"), "stored");
    EXPECT_EQ(status(), "Saved");
    EXPECT_EQ(find<QLabel>("my-notes-slide")->text(), "Slide 2: Beta");

    // If the same slide loaded its text again, the cursor would leave the end and the "!" would
    // land elsewhere.
    editor()->moveCursor(QTextCursor::End);
    notes.showSlide(1); // the same again, as after a change of the window's size
    QCoreApplication::processEvents();
    type("!");
    EXPECT_EQ(saved("02-b"), "stored!");
}

TEST_F(MyNotesPanelTest, savesWhatStandsThereAlsoWhenItIsTheOldTextAgain)
{
    show();
    type("x");
    EXPECT_EQ(saved("01-a"), "x");
    find<QToolButton>("my-notes-clear")->click();
    EXPECT_EQ(saved("01-a"), "nothing");
    // Clearing removed the file, so the text has to be written again although it equals one that
    // was saved before.
    editor()->undo();
    EXPECT_EQ(saved("01-a"), "x");
}

TEST_F(MyNotesPanelTest, writesOnlyAfterSomethingWasTyped)
{
    Platform::makeFolder(store.directory);
    // An editor does not give all of these back as they were: QPlainTextEdit turns a no-break
    // space into a plain one in `toPlainText`. Comparing texts would therefore take a page that
    // was only opened for a changed one.
    const QByteArray text = "one\r\ntwo\u00a0three\u2028four";
    writeFile(store.textPath("01-a"), text);
    show();
    // Text still being composed by an input method is not part of the page yet and must not cause
    // a writing.
    QInputMethodEvent composing("にほ", {});
    QCoreApplication::sendEvent(editor(), &composing);
    clock->advance(1);
    EXPECT_EQ(readFile(store.textPath("01-a")), text) << "looking at a page does not write it";

    QInputMethodEvent composed;
    composed.setCommitString("日本 ");
    QCoreApplication::sendEvent(editor(), &composed);
    // Once something is typed the page is written with plain line ends, while the no-break space
    // and the line separator survive.
    EXPECT_EQ(saved("01-a"), "one\ntwo\u00a0three\u2028four日本 ");
}

TEST_F(MyNotesPanelTest, keepsClicksToItself)
{
    show();
    // The buttons are left out because a click on them would do something. Labels ignore clicks,
    // so the panel itself has to stop those.
    for (QWidget* part : panel.findChildren<QWidget*>())
        if (!qobject_cast<QToolButton*>(part))
            QTest::mouseClick(part, Qt::LeftButton);
    QTest::mouseClick(&panel, Qt::LeftButton);
    EXPECT_EQ(slides.clicks, 0);
    find<QToolButton>("my-notes-close")->click();
    EXPECT_EQ(closed, 1);
}
