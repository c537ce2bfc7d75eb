/*
 * Drives a text view with key, mouse, input method and accessibility events and checks the text,
 * caret, selection, history and notices that come of them. Each test builds a `TextOnTrial`, which
 * shows and focuses its window first, so that keys reach the view. Events are delivered at once,
 * so most checks follow without a wait. Offsets count UTF-16 units: a "\r\n" takes two of them,
 * though the keys treat it as one step. Dragging past the edge runs on the hand-moved clock and
 * not on real time.
 */
#include "Platform/TextSystem/TextOnTrial.h"

#include <QAccessible>
#include <QAction>
#include <QClipboard>
#include <QScrollBar>
#include <QTextCharFormat>
#include <QUndoStack>
#include <random>

using namespace Platform;
using ::testing::ElementsAre;

namespace {

// Sends one input method event: `marked` takes the place of the text marked so far, and
// `committed` goes in for good. With both empty, the event just takes the marked text away.
void compose(TextView& view, const QString& marked, const QString& committed = {})
{
    QInputMethodEvent event(marked, {});
    event.setCommitString(committed);
    QApplication::sendEvent(&view, &event);
}

// Lends the view an undo stack from outside, so that a test can undo without asking the view.
// Declare it before the `TextOnTrial` that uses it, so that it outlives the view.
struct HostWithStack : TextViewDelegate {
    QUndoStack stack;
    QUndoStack* undoStack(TextView&) override { return &stack; }
};

}

// Each row is the text before, the keys and the text after. Down keeps its column across a shorter
// line: from 4 in "abcde" over "x" to 4 in "abcdef". Right collapses a selection to its end, so
// "ab|c" with Shift+Left twice and Right is back at 2. Return repeats the kind of break in use,
// but behind a lone "\r" a plain "\n" would merge with it into one break, and there "\r\n" goes
// in.
TEST(TextView, keysMoveSelectAndEdit)
{
    // | is the caret, ^ the other end of a selection.
    const std::tuple<QString, QString, QString> cases[]{
        {"a|\r\nb", "Right", "a\r\n|b"},
        {"a\r\n|b", "Backspace", "a|b"},
        {"|e\u0301\U0001F468\u200D\U0001F469x", "Right Del", "e\u0301|x"},
        {"one|  two_3.x", "Ctrl+Right", "one  two_3|.x"},
        {"|cafe\u0301s \U0001F1E9\U0001F1EA x", "Ctrl+Del Ctrl+Right", " \U0001F1E9\U0001F1EA| x"},
        {"x 1\uFE0F\u20E3\U0001D400e\u0301|", "Ctrl+Left", "x |1\uFE0F\u20E3\U0001D400e\u0301"},
        {"one two  |", "Ctrl+Backspace", "one |"},
        {"abcd|e\nx\nabcdef", "Down Down", "abcde\nx\nabcd|ef"},
        {"ab|c\nd", "Up", "|abc\nd"},
        {"abc\nd|e", "Down", "abc\nde|"},
        {"a|bc\r\nd", "Shift+End", "a^bc|\r\nd"},
        {"ab|c", "Shift+Left Shift+Left Right", "ab|c"},
        {"ab|c", "Shift+Home Shift+Right", "a|b^c"},
        {"a\r\nb|", "Return Tab", "a\r\nb\r\n\t|"},
        {"a\r|b\rc", "Return", "a\r\r|b\rc"},
        {"a\r|b\n", "Return", "a\r\r\n|b\n"},
        {"a|b", "Ctrl+A Ctrl+X Ctrl+V Ctrl+V", "abab|"},
        {"a|b", "Shift+Right X Y Backspace Ctrl+Z", "a^b|"},
        {"|", "A Left B Ctrl+Z", "|a"},
        {"|", "A Return B C Ctrl+Backspace Ctrl+Z", "a\nbc|"},
        {"| b", "A Ctrl+Del Ctrl+Z", "a| b"},
        {"a|b", "Shift+Right Del C Ctrl+Z", "a|"},
        {"|", "Backspace Del Up Left PgDown End", "|"},
    };
    for (const auto& [before, keys, after] : cases) {
        TextOnTrial trial(QString(before).remove('|'));
        // Just the one bar is taken out of the text, so its index in `before` is the caret's
        // offset in the text.
        trial.view.setSelection({before.indexOf('|'), 0});
        trial.press(keys);
        QString shown = trial.text().insert(trial.view.caret(), '|');
        // The bar put in for the caret moves what follows it by one. With the caret at 1 and the
        // anchor at 2 in "abc", the text is "a|bc" by now, and the ^ goes in at 3: "a|b^c".
        if (const qsizetype anchor = trial.view.anchor(); anchor != trial.view.caret())
            shown.insert(anchor + (anchor > trial.view.caret()), '^');
        EXPECT_EQ(shown.toStdString(), after.toStdString()) << keys.toStdString();
    }
}

TEST(TextView, undoGivesTheTextBackAfterRandomTyping)
{
    // Three kinds of line break, a right-to-left letter and a character of two UTF-16 units, so
    // that edits can split and join breaks and stand beside wide characters.
    const QString original = QString("int a;\r\n\tb(\u05D0\U0001F600);\n\r").repeated(20);
    TextOnTrial trial(original);
    // "Backspace" stands here twice and is drawn twice as often. Undo and redo are among the keys,
    // so the history also branches on the way.
    const QStringList keys{"A", "B", "Space", "Return", "Backspace", "Backspace", "Del", "Ctrl+Backspace", "Ctrl+Del",
        "Left", "Down", "Up", "Shift+Right", "Shift+Down", "Ctrl+X", "Ctrl+V", "Ctrl+Z", "Ctrl+Shift+Z", "PgDown",
        "End"};
    // The fixed seed makes a failure come again with the same steps.
    std::mt19937 chance(3);
    for (int step = 0; step < 3000; ++step) {
        // About one step in twelve is a composition. It may mark, commit, do both or clear, so the
        // next key can meet text that is still marked.
        if (chance() % 12 == 0)
            compose(trial.view, chance() % 2 ? "ka" : "", chance() % 2 ? "\u304B" : "");
        else
            trial.press(keys[chance() % keys.size()]);
    }
    // The last random steps may have been undos. A fresh edit drops what could be redone, so
    // `edited` is the newest state; otherwise the redo loop below would run past it.
    trial.type("z");
    const QString edited = trial.text();
    while (trial.view.canUndo())
        trial.view.undo();
    // A plain truth value keeps a failure from printing both long texts.
    EXPECT_TRUE(trial.text() == original);
    while (trial.view.canRedo())
        trial.view.redo();
    EXPECT_TRUE(trial.text() == edited);
}

// The history lasts only as long as the text is changed through it: a new text, or an edit made
// straight in the storage, leaves nothing older to undo.
TEST(TextView, anEditPastTheHistoryEndsIt)
{
    HostWithStack host;
    TextOnTrial trial;
    trial.type("abc");
    EXPECT_EQ(trial.view.undoTitle(), "Undo Typing");
    // A view that is not editable ignores undo and typing, but the caret still moves: Left takes
    // it from 3 to 2.
    trial.view.setEditable(false);
    trial.view.undo();
    trial.press("X Backspace Left");
    EXPECT_EQ(trial.text(), "abc");
    EXPECT_EQ(trial.view.caret(), 2);
    trial.view.setEditable(true);
    trial.view.setText("new");
    EXPECT_FALSE(trial.view.canUndo());
    // Leaves an empty text with a history, so that the next `setText` changes no character and
    // still has to clear the history.
    trial.press("Ctrl+A Del");
    trial.view.setText({});
    EXPECT_FALSE(trial.view.canUndo()) << "one empty text in the place of another";

    trial.view.setText("new");
    trial.view.setDelegate(&host);
    trial.type("x");
    // Goes past the view, so the typing of "x" before it can't be undone any more: its offsets no
    // longer fit the text.
    trial.view.storage().replace({0, 0}, "//");
    trial.type("y");
    host.stack.undo();
    // The first undo takes "y" away, and this one finds nothing to do. The count below includes
    // undone commands, so the one left on the stack is the typing of "y".
    host.stack.undo();
    EXPECT_EQ(trial.text(), "//xnew");
    EXPECT_EQ(host.stack.count(), 1);
}

// The undo comes from an action of the stack and not from the view's own `undo`, once with the
// host's stack and once with the view's. The handler's edit must then land on the text as the undo
// left it.
TEST(TextView, aHandlerMayEditAfterAnUndoThroughTheStack)
{
    for (const bool isHosts : {true, false}) {
        HostWithStack host;
        TextOnTrial trial;
        TextView& view = trial.view;
        view.setDelegate(isHosts ? &host : nullptr);
        QAction* const undo = view.undoStack().createUndoAction(&view);
        const auto undoAnd = [&](const std::function<void()>& edit) {
            bool hasEdited = false;
            // The edit changes the text and so calls this handler again; the flag lets it run once
            // for each undo.
            const auto token = view.observe(TextView::Notice::textChanged, [&] {
                if (!std::exchange(hasEdited, true))
                    edit();
            });
            undo->trigger();
            // Runs what is waiting in the event loop while the locals that the handler refers to
            // still exist.
            QApplication::processEvents();
        };
        // Moving the caret parts the typing into two steps. The text is "ba", the undo takes "b"
        // away, and "c" goes in at the front: "ca".
        trial.press("A Left B");
        undoAnd([&] { view.insertText("c"); });
        EXPECT_EQ(trial.text(), "ca");
        view.undo();
        EXPECT_EQ(trial.text(), "a");
        undoAnd([&] { view.setText("bound"); });
        EXPECT_EQ(trial.text(), "bound");
    }
}

// Marked text stands in the document but not in the history until it is committed or the
// composition ends.
TEST(TextView, composesMarkedTextInPlace)
{
    TextOnTrial trial("caf? ok");
    trial.view.setSelection({3, 1});
    // The accent takes the place of the selected "?" and is marked at offset 3. The input method
    // is told the text around it without the mark, hence "caf ok".
    compose(trial.view, "\u00B4");
    EXPECT_EQ(trial.view.markedRange(), (TextRange{3, 1}));
    EXPECT_EQ(trial.view.inputMethodQuery(Qt::ImSurroundingText).toString(), "caf ok");
    EXPECT_FALSE(trial.view.canUndo());
    compose(trial.view, {}, "\u00E9");
    EXPECT_EQ(trial.text(), "caf\u00E9 ok");

    compose(trial.view, "ka");
    // A click elsewhere ends the composition and keeps what was marked as ordinary text.
    QTest::mouseClick(&trial.view, Qt::LeftButton, {}, trial.pointAt(0));
    EXPECT_FALSE(trial.view.hasMarkedText());
    EXPECT_EQ(trial.text(), "caf\u00E9ka ok");
    // One undo takes back both compositions and returns the "?" that the first one replaced.
    trial.view.undo();
    EXPECT_EQ(trial.text(), "caf? ok");

    QInputMethodEvent correction;
    // The place counts from the caret, which is behind the "?" at 4 after the undo: 4 − 3 = 1, so
    // the "a" is replaced and the caret's surroundings stay.
    correction.setCommitString("\u00C0", -3, 1);
    QApplication::sendEvent(&trial.view, &correction);
    EXPECT_EQ(trial.text(), "c\u00C0f? ok");
}

TEST(TextView, selectsTheClauseThatIsBeingConverted)
{
    TextOnTrial trial("ab");
    trial.view.setSelection({1, 0});
    QTextCharFormat whole, clause;
    whole.setFontUnderline(true);
    clause.setBackground(Qt::blue);
    using Event = QInputMethodEvent;
    // Places in the attributes count from the start of the marked text, which is offset 1. The
    // clause with a background begins at 1 + 2 = 3 and is 3 long; the underline over all six
    // characters does not make a clause.
    Event event("123456", {{Event::TextFormat, 2, 3, clause}, {Event::TextFormat, 0, 6, whole}, {Event::Cursor, 2, 1}});
    QApplication::sendEvent(&trial.view, &event);
    EXPECT_EQ(trial.view.selection(), (TextRange{3, 3}));
    EXPECT_NEAR(trial.view.inputMethodQuery(Qt::ImCursorRectangle).toRectF().x(), trial.layout.caretRect(3).minX(), 0.5)
        << "the candidates stand below its start";
    // The commit replaces all six marked characters, not just the selected clause, and leaves the
    // caret at 1 + 4 = 5.
    compose(trial.view, {}, "done");
    EXPECT_EQ(trial.text(), "adoneb");
    EXPECT_EQ(trial.view.selection(), (TextRange{5, 0}));
}

TEST(TextView, tellsOfAnEditInOrderAndLetsTheLastHandlerEdit)
{
    TextOnTrial trial(numberedLines(30));
    // Comes before the observers, so that its own notices are not noted. With the caret on the
    // last line, the Return below has to scroll as well.
    trial.press("Ctrl+End");
    std::vector<std::string> told;
    // The inner function outlives the call of `note`, so it copies `word` and refers only to
    // `told`.
    const auto note = [&](const char* word) { return [&told, word](auto&&...) { told.push_back(word); }; };
    using enum TextView::Notice;
    // Registered in another order than the one expected below, so the order told can't just be
    // that of registration.
    const NotificationCenter::Token tokens[]{trial.view.observe(textChanged, note("text")),
        trial.view.observe(scrolled, note("scrolled")), trial.view.observe(documentSizeChanged, note("size")),
        trial.view.observe(selectionChanged, note("selection")), trial.view.storage().observeDidProcess(note("did")),
        trial.view.storage().observeWillProcess(note("will"))};
    trial.press("Return");
    EXPECT_THAT(told, ElementsAre("will", "did", "selection", "size", "scrolled", "text"));
    EXPECT_EQ(trial.window.verticalBar().value(), trial.window.verticalBar().maximum());

    trial.view.setText({});
    const auto closing = trial.view.observe(textChanged, [&] {
        // Typing "(" brings ")" as a step of its own. The undo takes ")" away and the text is "("
        // again, but now there is something to redo, so the handler keeps still; without that
        // check the ")" would come back at once.
        if (trial.text() == "(" && !trial.view.canRedo())
            trial.view.insertText(")");
    });
    trial.type("(");
    trial.view.undo();
    EXPECT_EQ(trial.text(), "(");
}

TEST(TextView, theTextStandsStillWhileHeightsAboveItChange)
{
    QString text;
    // Words of 10 to 32 letters, 0 to 8 to a paragraph, so that paragraphs wrap to different
    // heights and every ninth is empty.
    for (int i = 0; i < 300; ++i)
        text += QString(QString(10 + i % 23, 'x') + ' ').repeated(i % 9) + '\n';
    TextOnTrial trial(text);
    trial.press("Ctrl+End");
    EXPECT_EQ(trial.view.visibleRect().maxY(), trial.view.documentSize().height);
    const auto shownAt = [&](qsizetype offset) { return trial.view.toWidget(trial.layout.caretRect(offset)).minY(); };
    qsizetype top = 0;
    for (int step = 0; step < 100; ++step) {
        // The character at the top edge is the mark: after scrolling up by 45 it must stand
        // exactly 45 lower, whatever heights the layout finds above it.
        top = trial.layout.offsetAt(trial.view.scrollOffset());
        const double before = shownAt(top);
        trial.view.scrollBy(0, -45);
        trial.view.layoutVisibleText();
        ASSERT_EQ(shownAt(top), before + 45) << "step " << step;
    }
    const double before = shownAt(top);
    trial.view.storage().replace({5, 300}, "\n\n\n\n");
    trial.view.layoutVisibleText();
    // 300 characters made way for 4, so the same character is now at `top` − 296. This holds as
    // long as `top` lies behind the replaced range, which ends at 305.
    EXPECT_EQ(shownAt(top - 296), before);
}

TEST(TextView, theMouseSelectsUnlessAnAidClaimsThePress)
{
    // Claims presses right of 300, where the short lines of this test do not reach, and counts the
    // releases that it is given.
    struct Button : TextAid {
        using TextAid::TextAid;
        int releases = 0;
        bool pointerPressed(const PointerEvent& event) override { return event.location.x > 300; }
        void pointerReleased(const PointerEvent&) override { ++releases; }
    };
    TextOnTrial trial("one two three\n" + numberedLines(50));
    TextView* const view = &trial.view;
    const Button& button = view->addAid<Button>();
    QTest::mouseClick(view, Qt::LeftButton, {}, trial.pointAt(9));
    // Shift keeps the anchor of the click before, at 9, and moves the caret to 2: seven characters
    // from 2. The claimed click after it must leave this selection alone.
    QTest::mouseClick(view, Qt::LeftButton, Qt::ShiftModifier, trial.pointAt(2));
    QTest::mouseClick(view, Qt::LeftButton, {}, {350, 40});
    EXPECT_EQ(view->selection(), (TextRange{2, 7}));
    EXPECT_EQ(button.releases, 1);

    QTest::mousePress(view, Qt::LeftButton, {}, trial.pointAt(5));
    QTest::mouseDClick(view, Qt::LeftButton, {}, trial.pointAt(5));
    EXPECT_EQ(view->selection(), (TextRange{4, 3}));
    QTest::mouseMove(view, {200, 260});
    // The pointer rests below the window. As time passes, the view scrolls and selects on without
    // another move, down to the end of the text.
    trial.clock->advance(2);
    QTest::mouseRelease(view, Qt::LeftButton, {}, {200, 260});
    EXPECT_EQ(view->selection(), TextRange::between(4, view->storage().length()));
}

TEST(TextView, drawsTheSameAtAnyDepthOfTheDocument)
{
    TextOnTrial trial(QString("some text\n").repeated(2'000'000));
    const auto pictureAt = [&](qsizetype line) {
        // A line is 10 characters with its break, so the selection begins at the third character
        // of the second line shown and ends in the third line.
        trial.view.setSelection({line * 10 + 12, 15});
        trial.view.setScrollOffset({0, 16.0 * line});
        return trial.view.grab().toImage();
    };
    const QImage near = pictureAt(3);
    // Makes sure that the selected line is not blank, since two empty pictures would be equal too.
    EXPECT_NE(near.pixel(30, 17), near.pixel(300, 17));
    // The scroll offset is 16 × 1'999'980 = 31'999'680. Single precision has steps of 2 there,
    // which would shift glyphs and edges. Twenty lines remain below, enough to fill the window.
    EXPECT_TRUE(pictureAt(1'999'980) == near);
}

TEST(TextView, aScreenReaderReadsAndEdits)
{
    TextOnTrial trial("one two\r\nthree");
    QAccessibleInterface* const reader = QAccessible::queryAccessibleInterface(&trial.view);
    QAccessibleTextInterface* const text = reader->textInterface();
    ASSERT_TRUE(text);
    int start = 0, end = 0;
    EXPECT_EQ(text->textAtOffset(5, QAccessible::WordBoundary, &start, &end), "two");
    EXPECT_EQ(text->textAfterOffset(5, QAccessible::LineBoundary, &start, &end), "three");
    // The character before offset 9 is the whole break, both units of it.
    EXPECT_EQ(text->textBeforeOffset(9, QAccessible::CharBoundary, &start, &end), "\r\n");
    EXPECT_EQ(text->offsetAtPoint(text->characterRect(11).center()), 11);
    // The end is far behind the text and is cut to its length, 14, which leaves 10 characters from
    // 4.
    text->setSelection(0, 4, 99);
    EXPECT_EQ(trial.view.selection(), (TextRange{4, 10}));
    reader->editableTextInterface()->replaceText(0, 3, "1");
    EXPECT_EQ(text->text(0, 5), "1 two");
    EXPECT_TRUE(trial.view.canUndo());
}
