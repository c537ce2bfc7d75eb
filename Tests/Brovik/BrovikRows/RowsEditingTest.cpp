/*
 * Drives an editable rows view by keys, commands, input method events and the accessibility
 * interface, and checks what it selects and which edits it reports. The view does not change its
 * rows itself: it hands Insert, Newline and delete edits to onEdit, and the fixture merely notes
 * them. The text therefore stays as it was after an edit, and a selection that was to be replaced
 * is still there for the next step. Further tests cover the pasteboard, marked text that is still
 * being composed, and a view that is not editable.
 */
#include "RowsOnTrial.h"

#include "BrovikCore/Desktop/Pasteboard.h"

#include <QAccessible>
#include <QShortcut>

using namespace BrovikKit;
using namespace BrovikKit::Rows;

namespace {

TEST_F(RowsView, movesAndSelectsByKeys)
{
    show({"one_1 two.three ", "e\u0301😀", "", "the last row"});
    // Columns count UTF-16 units, but a step crosses a whole visible character: row 1 has four
    // units and two stops, so three Rights from 0:16 pass 1:0 and 1:2 to reach 1:4. Words take in
    // '_' but break at '.', which is why Alt+Left twice from 0:12 ends at 0:6. A plain Left falls
    // back to the lower end of a selection, while End works in the row of its upper end.
    const std::tuple<Position, const char*, const char*> cases[]{
        {{0, 0}, "Left", "0:0"},
        {{3, 12}, "Right", "3:12"},
        {{0, 16}, "Right Right Right", "1:4"},
        {{2, 0}, "Left Left Left", "1:0"},
        {{0, 10}, "Down Alt+Down Down", "3:0"},
        {{0, 3}, "Up", "0:3"},
        {{0, 2}, "Alt+Right", "0:5"},
        {{0, 5}, "Alt+Right Alt+Right Alt+Right", "1:0"},
        {{0, 12}, "Alt+Left Alt+Left", "0:6"},
        {{3, 0}, "Alt+Left Alt+Left", "1:4"},
        {{0, 3}, "Ctrl+Alt+Right", "0:16"},
        {{3, 3}, "Ctrl+Home", "3:0"},
        {{1, 0}, "Ctrl+Shift+Down", "1:0-3:12"},
        {{3, 4}, "Shift+End Shift+Home", "3:0-3:4"},
        {{0, 3}, "Shift+Right Shift+Left", "0:3"},
        {{0, 6}, "Shift+Down Left", "0:6"},
        {{0, 1}, "Alt+Shift+Right Alt+Right", "0:9"},
        {{3, 5}, "Shift+Up Shift+Up End", "3:12"},
        {{1, 0}, "Ctrl+A Shift+Left", "0:0-3:11"},
    };
    for (const auto& [start, keys, end] : cases) {
        view.placeCaret(start);
        press(keys);
        EXPECT_EQ(place(), end) << keys;
    }
    // Without a caret there is nothing to move or extend from, so the first keys do nothing.
    // Ctrl+Shift+Down names a place of its own, the end of the text, and sets a bare caret there
    // because no anchor exists.
    view.placeCaret({});
    press("Right Shift+Down");
    EXPECT_EQ(place(), "");
    press("Ctrl+Shift+Down");
    EXPECT_EQ(place(), "3:12");
    EXPECT_TRUE(edits.empty());
}

TEST_F(RowsView, reportsKeysAsEditsAndKeepsThemFromShortcuts)
{
    show({"text"});
    QWidget next(&view);
    // Can take the focus, so a Tab that the view left to Qt would show as a lost focus.
    next.setFocusPolicy(Qt::StrongFocus);
    next.show();
    int shortcuts = 0;
    const QShortcut shortcut(QKeySequence("Del"), &view, [&] { ++shortcuts; });

    // From Ctrl+Tab on the chords report nothing, so they must not turn up as inserted text or
    // deletions.
    press("a Tab Return Enter Backspace Del Ctrl+Tab Ctrl+Backspace Meta+b F5 Esc");
    // A key may carry a private-use character as its text; that is not typing and must not be
    // inserted.
    QTest::sendKeyEvent(QTest::Click, &view, Qt::Key_unknown, QString("\uF8FF"), {});
    EXPECT_EQ(takeEdits(), (Edits{Insert{"a"}, Insert{"  "}, Newline{}, Newline{}, DeleteBackward{}, DeleteForward{}}));
    EXPECT_TRUE(view.hasFocus());
    EXPECT_EQ(shortcuts, 0);

    // A view that is not editable lets its keys go: Del now reaches the shortcut and Tab moves the
    // focus on.
    view.setEditable(false);
    press("a Del Tab");
    EXPECT_TRUE(edits.empty());
    EXPECT_TRUE(next.hasFocus());
    EXPECT_EQ(shortcuts, 1);
}

TEST_F(RowsView, copiesCutsAndPastesWhereItMay)
{
    show({"first", "second", "third"});
    Pasteboard::writeString("pasted");
    QStringList history;
    view.onUndo = [&] { history.append("undo"); };
    view.onRedo = [&] { history.append("redo"); };
    // canUndoRedo is not set yet, so this chord must not call onUndo. Later only redo is on offer,
    // and history ends with one "redo".
    press("Ctrl+Z");
    view.canUndoRedo = [] { return View::UndoRedo{.redo = true}; };
    view.select(Selection{{0, 3}, {2, 1}});
    // The host does not apply the cut, so the paste still finds the selection. It reports a single
    // Insert that replaces it, with no deletion before.
    press("Ctrl+X Ctrl+V Ctrl+Z Ctrl+Shift+Z");
    EXPECT_EQ(takeEdits(), (Edits{DeleteBackward{}, Insert{"pasted"}}));

    view.setEditable(false);
    press("Ctrl+A Ctrl+X Ctrl+V Ctrl+Shift+Z Ctrl+C");
    // The commands are also called directly, since the ban on editing must not hang on the key
    // handling alone.
    view.cutCommand();
    view.pasteCommand();
    EXPECT_TRUE(edits.empty());
    EXPECT_EQ(copied, (QStringList{"st\nsecond\nt", "first\nsecond\nthird"}));
    EXPECT_EQ(history, QStringList{"redo"});
}

TEST_F(RowsView, cutsNothingThatItHasNotCopiedWhole)
{
    // 10'000 characters in each of 100'000'000 rows are far too much to copy, and what was not
    // copied must not be deleted.
    show({QString(10'000, u'€')}, 100'000'000);
    view.selectAll();
    view.cutCommand();
    EXPECT_TRUE(copied.isEmpty()) << "too long";

    show({"é"}, 600);
    view.selectAll();
    // The limit counts UTF-8 bytes: 600 times two for "é" and 599 line breaks make 1799, so 1798
    // is one too few.
    EXPECT_TRUE(view.selectedText(1799) && !view.selectedText(1798));
    // Rows from 300 on are no longer given, so the selection cannot be read to its end.
    source->available = 300;
    view.cutCommand(); // cut short
    source.reset();
    view.cutCommand();
    EXPECT_TRUE(edits.empty());
}

TEST_F(RowsView, takesASelectionWithEqualEndsForNone)
{
    show({"text"});
    view.placeCaret(Position{0, 2});
    // Counts as a caret. Otherwise setMarkedText would report a deletion first, as it does when it
    // replaces a real selection.
    view.select(Selection{{0, 2}, {0, 2}});
    EXPECT_FALSE(view.validateItem(View::Item::copy) || view.validateItem(View::Item::cut));
    view.copyCommand();
    view.cutCommand();
    view.setMarkedText("´", {});
    EXPECT_TRUE(copied.isEmpty());
    EXPECT_TRUE(edits.empty());
}

void sendInput(View& view, const QString& marked, const QString& committed = {}, int from = 0, int length = 0)
{
    QInputMethodEvent event(marked, {});
    // from counts from the caret and may be negative: -1 with length 1 replaces the character
    // before it. With both texts empty and no length the event just ends a composition.
    event.setCommitString(committed, from, length);
    QApplication::sendEvent(&view, &event);
}

TEST_F(RowsView, composesAtTheCaretThatTheHostLeaves)
{
    show({"zero", "some text"});
    view.placeCaret(Position{1, 5});
    press("Shift+End");
    // This host answers an edit by moving the caret to column 5 but leaves the text alone. The
    // marked text has to stand where the caret is after that answer.
    view.onEdit = [this](const Edit& edit) {
        edits.push_back(edit);
        view.placeCaret(Position{1, 5});
    };
    sendInput(view, "k");
    sendInput(view, "ka");
    // One deletion for both events: the first takes away the selection, the second only exchanges
    // "k" for "ka".
    EXPECT_EQ(takeEdits(), Edits{DeleteBackward{}});
    EXPECT_EQ(view.displayedText(1), "some katext");
    EXPECT_EQ(view.markedRange(), (Range{5, 2}));
    // The input method is told the row without the marked text, whereas displayedText has it at
    // the caret.
    EXPECT_EQ(view.inputMethodQuery(Qt::ImSurroundingText), "some text");
    const QRectF caret = view.inputMethodQuery(Qt::ImCursorRectangle).toRectF();
    // The caret stands behind the marked text, at column 5 + 2 = 7, after an inset of 6.
    EXPECT_NEAR(caret.x(), 6 + 7 * view.characterWidth(), 0.01);
    EXPECT_EQ(caret.y(), rowHeight);
    sendInput(view, {}, "か");
    EXPECT_EQ(takeEdits(), Edits{Insert{"か"}});
    EXPECT_FALSE(view.hasMarkedText());
}

TEST_F(RowsView, keepsOrDropsMarkedTextByHowItEnds)
{
    // The first three ways keep the text and report it as an Insert; the other four drop it
    // silently. Switching editing off has to come last, because nothing in the loop switches it on
    // again.
    const std::pair<std::function<void()>, Edits> cases[]{
        {[&] { QTest::mouseClick(&view, Qt::LeftButton); }, {Insert{"´"}}},
        {[&] { view.clearFocus(); }, {Insert{"´"}}},
        {[&] { press("Left"); }, {Insert{"´"}}},
        {[&] { sendInput(view, {}); }, {}},
        {[&] { press("Esc"); }, {}},
        {[&] { show({"one"}); }, {}},
        {[&] { view.setEditable(false); }, {}},
    };
    for (int i = 0; const auto& [end, reported] : cases) {
        show({"one", "two"});
        // One of the cases clears the focus, so it is given back before the next.
        view.setFocus();
        view.placeCaret(Position{1, 1});
        sendInput(view, "´");
        end();
        EXPECT_FALSE(view.hasMarkedText()) << i;
        EXPECT_EQ(takeEdits(), reported) << i++;
    }
}

TEST_F(RowsView, tellsAnInputMethodWhatStandsWhere)
{
    show({"zero", "some text"});
    EXPECT_FALSE(view.substringForProposedRange({0, 1}));
    view.placeCaret(Position{1, 9});
    const auto columnAt = [this](int row, int column) {
        return QInputMethod::queryFocusObject(Qt::ImCursorPosition, QPointF(pointAt(row, column)));
    };
    EXPECT_EQ(columnAt(1, 3), 3);
    EXPECT_EQ(columnAt(0, 3), 9) << "for another row Qt takes the caret";
    const CGRect onScreen = view.firstRectForCharacterRange({6, 0});
    // There and back: the left edge of the empty range at 6 has to lead to index 6 again.
    EXPECT_EQ(view.characterIndexForPoint({onScreen.minX(), onScreen.midY()}), 6);

    view.setMarkedText("ka", {2, 0}, Range{0, 4});
    EXPECT_EQ(takeEdits(), Edits{DeleteBackward{}}) << "which this host does not apply";
    // The marked text goes to the end of the range it replaces, column 4, which shows as "someka
    // text". From 3 on that leaves 8 characters, so the length of 99 is cut to 8.
    const auto [text, range] = *view.substringForProposedRange({3, 99});
    EXPECT_EQ(text, "eka text");
    EXPECT_EQ(range, (Range{3, 8}));
}

TEST_F(RowsView, letsReadersMoveThroughTheRowsInSightAndEditThem)
{
    show({"ab", "cde"}, 1000);
    view.placeCaret(Position{513, 2});
    view.scrollToRow(512, false);
    QAccessibleInterface& reader = *QAccessible::queryAccessibleInterface(&view);
    QAccessibleTextInterface& text = *reader.textInterface();
    EXPECT_TRUE(reader.state().editable);
    // The reader's text begins at row 512, not at row 0: "ab" and its line break take 3, and
    // column 2 makes 5.
    EXPECT_EQ(text.cursorPosition(), 5);
    int start = 0, end = 0;
    EXPECT_EQ(text.textAtOffset(5, QAccessible::LineBoundary, &start, &end), "cde\n");
    EXPECT_EQ(text.offsetAtPoint(text.characterRect(4).center()), 4);

    text.setSelection(0, 1, 4);
    EXPECT_EQ(place(), "512:1-513:1");
    // Offset 7 is the start of row 514, after 3 + 4 characters. The range is selected first and
    // then reported as a DeleteBackward.
    reader.editableTextInterface()->deleteText(7, 9);
    EXPECT_EQ(place(), "514:0-514:2");
    view.selectAll();
    text.selection(0, &start, &end);
    // The selection covers 1000 rows, but the reader sees it cut to the text it was given.
    EXPECT_EQ(Range::between(start, end), (Range{0, text.characterCount()}));

    view.scrollToRow(514, false);
    // Offset 3 still means row 513. Had the text moved along to begin at 514, it would mean row
    // 515.
    text.scrollToSubstring(3, 4);
    EXPECT_EQ(view.visibleRows().start, 513) << "the text begins where it did";

    view.setEditable(false);
    reader.editableTextInterface()->insertText(0, "x");
    EXPECT_EQ(edits, Edits{DeleteBackward{}});
}

TEST_F(RowsView, selectsWhatAnInputMethodReplaces)
{
    show({"cafe"});
    view.placeCaret(Position{0, 4});
    // The range would end at 12 in a row of four characters; the caret is still at 4 afterwards.
    view.insertTypedText("\t", Range{3, 9});
    view.insertTypedText("\n");
    EXPECT_EQ(place(), "0:4");
    sendInput(view, {}, "é", -1, 1);
    EXPECT_EQ(place(), "0:3-0:4");
    // Counts back from the upper end of the selection left by the last step, 4 - 2 = 2. With
    // nothing committed in its place this is a deletion.
    sendInput(view, {}, {}, -2, 2);
    EXPECT_EQ(place(), "0:2-0:4");
    EXPECT_EQ(edits, (Edits{Insert{"  "}, Newline{}, Insert{"é"}, DeleteBackward{}}));
}

}
