/*
 * Tries the frame around a deck: its menus, its way into and out of view in full screen, and what
 * happens to the presenter's notes when windows change or close. Keys go to the focused widget and
 * the pointer to the native window, so Qt passes them on as it would a person's. Windows therefore
 * have to be active before a key is sent. The tests of notes work on files in temporary folders
 * and read them back after closing.
 */
#include "OrvaneHost/DeckWindow.h"
#include "Core/Files.h"
#include "OrvaneHost/About/AboutWindow.h"

#include <QApplication>
#include <QMessageBox>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>
#include <gmock/gmock.h>

using namespace Orvane;

namespace {

QAction* item(const QWidget& window, const QString& title)
{
    // Looks among the window's own actions and compares titles without the mnemonic's "&"; the
    // result is null when the window has no such item.
    const QList<QAction*> actions = window.actions();
    const auto found = std::ranges::find(actions, title, [](QAction* action) { return action->text().remove(u'&'); });
    return found != actions.end() ? *found : nullptr;
}

void activate(QWidget& window)
{
    window.show();
    window.activateWindow();
    // A failed assertion leaves only this helper, not the test that called it.
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    QCoreApplication::processEvents();
}

}

TEST(DeckWindow, itsMenusWorkWhileAFullScreenHidesThem)
{
    int opened = 0;
    DeckWindow window({}, {.newWindow = [&] { ++opened; }});
    window.show();
    EXPECT_EQ(window.host().y(), window.findChild<QMenuBar*>()->height());

    window.showFullScreen();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    QMenuBar& menus = *window.findChild<QMenuBar*>();
    EXPECT_FALSE(menus.isVisible());
    EXPECT_EQ(window.minimumSize(), QSize(0, 0));
    EXPECT_EQ(window.host().geometry(), window.rect());
    // Qt does not offer the shortcuts of a hidden menu bar, so this works only while a visible
    // widget holds the action too.
    QTest::keyClick(window.focusWidget(), Qt::Key_N, Qt::ControlModifier);
    EXPECT_EQ(opened, 1);

    const auto movePointer = [&](QPoint place) { QTest::mouseMove(window.windowHandle(), place); };
    movePointer({300, 0});
    EXPECT_FALSE(menus.isVisible()) << "the pointer only passes";
    // The bar comes after the pointer has rested at the upper edge for a while, in real time;
    // leaving the edge hides it at once.
    EXPECT_TRUE(QTest::qWaitFor([&] { return menus.isVisible(); }));
    movePointer({300, 300});
    EXPECT_FALSE(menus.isVisible());
}

TEST(DeckWindow, offersWhatItsDeckCanDo)
{
    DeckWindow presenter({.mode = PresentationMode::presenter}, {});
    const DeckWindow audience({}, {});
    const AboutWindow about({});
    // One letter for each window, in the order presenter, audience, about: "y" is an enabled item,
    // "n" a disabled one and "-" a missing one. So "y--" is an item that only the presenter's
    // window has.
    const auto offer = [&](const char* title) {
        std::string states;
        for (const QWidget* window : std::initializer_list<const QWidget*>{&presenter, &audience, &about})
            states += !item(*window, title) ? '-' : item(*window, title)->isEnabled() ? 'y' : 'n';
        return states;
    };
    EXPECT_EQ(offer("Show Subtitles"), "ynn");
    EXPECT_EQ(offer("Export Slides to PDF…"), "yyn");
    EXPECT_EQ(offer("Export Slides with Notes to PDF…"), "y--");
    EXPECT_EQ(offer("New Window"), "yyy");
    EXPECT_EQ(offer("Quit Orvane"), "yyy");

    activate(presenter);
    QTest::keyClick(presenter.focusWidget(), Qt::Key_S, Qt::ControlModifier | Qt::AltModifier);
    EXPECT_TRUE(presenter.host().controller().state().subtitlesOn);
}

TEST(DeckWindow, showsWhatWasTypedInAnotherWindow)
{
    const QTemporaryDir folder;
    const DeckHostConfiguration configuration{.mode = PresentationMode::presenter, .notesDirectory = folder.path()};
    DeckWindow first(configuration, {});
    DeckWindow second(configuration, {});
    const auto typeIn = [](DeckWindow& window, const char* text) {
        activate(window);
        QTest::keyClicks(window.findChild<QPlainTextEdit*>(), text);
    };
    first.host().controller().toggleMyNotes();
    second.host().controller().toggleMyNotes();
    // Typing nothing just activates the first window, so it has seen the page while it was still
    // empty.
    typeIn(first, "");
    typeIn(second, "A sentence.");
    // Coming back, the first window must take in the second one's sentence before the "x", or its
    // old empty page would replace it.
    typeIn(first, "x");
    // Nothing waits for a delayed saving here, so the "x" has to be on the disk when the window
    // has closed.
    EXPECT_TRUE(first.close());
    EXPECT_EQ(Platform::readFile(folder.filePath("01-title.txt")), "A sentence.x");
}

TEST(DeckWindow, asksBeforeItClosesOnUnwrittenNotes)
{
    const QTemporaryDir folder;
    // A plain file has the folder's name, so the folder cannot be made and the notes stay
    // unwritten.
    Platform::writeFile(folder.filePath("notes"), "a file where the folder should be");
    DeckWindow window({.mode = PresentationMode::presenter, .notesDirectory = folder.filePath("notes")}, {});
    window.show();
    MyNotesSession& notes = window.host().controller().notes();
    notes.saveText("words", "01-title");
    const auto closesOn = [&](const QString& answer) {
        // `close` does not return before the question is answered, so the answer is queued first
        // and runs in the question's own event loop.
        QTimer::singleShot(0, &window, [&] {
            const auto* const question = window.findChild<QMessageBox*>();
            EXPECT_TRUE(question->informativeText().contains(notes.rescue()));
            for (QAbstractButton* button : question->buttons()) {
                if (button->text() == answer)
                    button->click();
            }
        });
        return window.close();
    };
    EXPECT_FALSE(closesOn("Keep Open"));
    EXPECT_TRUE(closesOn("Close Anyway"));
    EXPECT_EQ(Platform::readFile(notes.rescue() + "/01-title.txt"), "words");
    // The rescue folder is not part of the temporary one and has to be removed by hand.
    QDir(notes.rescue()).removeRecursively();
}
