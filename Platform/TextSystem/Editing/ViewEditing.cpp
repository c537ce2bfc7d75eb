/*
 * Carries every change of a text view's text and selection, from commands, typing, the clipboard,
 * undo and input methods. Edits run through edit() or setMarkedText() into apply(), which leaves
 * the wanted selection in m_selectionAfterEdit and changes the storage; the storage then calls
 * back into follow(), which picks that selection up. An edit that arrives without one came from
 * elsewhere, and costs the view its history and its marked text. Methods that take several steps
 * hold an Operation around them, and most commit pending input before they look at the selection.
 */
#include "TextSystem/AccessibleText.h"
#include "TextSystem/Editing/TextCommands.h"
#include "TextSystem/Editing/TextHistory.h"
#include "TextSystem/TextView.h"
#include "Views/PlainText.h"

#include <QClipboard>
#include <QContextMenuEvent>
#include <QGuiApplication>
#include <QMenu>

// How a text view's text and selection change.

namespace Platform {

namespace {

/// Input methods and screen readers are told no more characters at a time.
constexpr qsizetype longestTold = 4000;

QString titleOf(const QString& verb, const QString& step)
{
    return step.isEmpty() ? verb : verb + ' ' + step;
}

}

// Following the storage

void TextView::followStorage()
{
    const auto toldPart = [this](TextRange range) {
        return QAccessible::isActive() ? m_storage->text({range.start, std::min(range.length, longestTold)})
                                       : QString();
    };
    // Shared by two of the callbacks: the old text has to be read before the change, but is told
    // only after it, together with the new text.
    const auto removed = std::make_shared<QString>();
    m_storage->m_followers.push_back({
        .beforeChange = [=](const TextEdit& edit) { *removed = toldPart(edit.oldRange()); },
        .beforeWill =
            [this](const TextEdit& edit) {
                // Paired with endOperation() in afterDid, so the view's operation spans the
                // storage's whole change.
                beginOperation();
                if (edit.changesCharacters)
                    follow(edit);
            },
        .afterDid =
            [=, this](const TextEdit& edit) {
                if (edit.changesCharacters)
                    AccessibleText::tellReplaced(*this, edit.range.start, *removed, toldPart(edit.range));
                endOperation();
            },
    });
}

void TextView::follow(const TextEdit& edit)
{
    // Taking the value out also clears it. Were it left behind, the next edit from elsewhere would
    // pass for the view's own.
    if (const auto selection = std::exchange(m_selectionAfterEdit, {}))
        return storeSelection(selection->start, selection->end());
    // The recorded steps hold offsets and texts that no longer fit once somebody else has changed
    // the storage.
    m_history->forget();
    if (std::exchange(m_marked, {}))
        m_input.discard();
    // With no selection given, both ends move along with the text around them.
    storeSelection(edit.carried(m_anchor), edit.carried(m_caret));
}

// The selection

void TextView::storeSelection(qsizetype anchor, qsizetype caret)
{
    m_anchor = std::clamp<qsizetype>(anchor, 0, m_storage->length());
    m_caret = std::clamp<qsizetype>(caret, 0, m_storage->length());
    m_isCaretOn = true;
    update();
}

void TextView::select(qsizetype anchor, qsizetype caret)
{
    const Operation operation(*this);
    // Comes before the clamping, since a commit can change the length of the text and the
    // selection.
    m_input.commit();
    TextRange range = TextRange::between(anchor, caret).clamped(m_storage->length());
    if (m_delegate)
        range = m_delegate->filterSelection(*this, selection(), range);
    if (range != selection())
        m_history->endTyping();
    // The range has lost its direction, so it is taken from the arguments: select(9, 4) gives the
    // range 4 to 9 and, if the delegate leaves it alone, anchor 9 and caret 4.
    if (caret < anchor)
        storeSelection(range.end(), range.start);
    else
        storeSelection(range.start, range.end());
}

/// An edit next to hidden lines can leave the caret at their start, where it would not show.
void TextView::leaveHiddenLines()
{
    // Selecting the same place again is not idle: select() passes it through the delegate's
    // filterSelection(), which can move it out of the hidden lines.
    if (m_anchor == m_caret && m_layout->isHidden(std::min(m_caret, m_storage->length() - 1))
        && !m_layout->fragmentAt(m_caret))
        select(m_caret, m_caret);
}

// Edits

void TextView::setText(const QString& text)
{
    const Operation operation(*this);
    m_storage->setText(text);
    storeSelection(0, 0);
}

void TextView::setEditable(bool editable)
{
    // The commit must come before the flag changes, because edit() and setMarkedText() do nothing
    // in a view that is not editable.
    m_input.commit();
    m_isEditable = editable;
    m_input.update();
}

/// Without a word to the history.
void TextView::apply(TextRange range, const QString& text, TextRange selectionAfter)
{
    // An edit of nothing is kept from the storage, and the selection is stored directly instead of
    // being left for follow().
    if (range.length == 0 && text.isEmpty())
        return storeSelection(selectionAfter.start, selectionAfter.end());
    m_selectionAfterEdit = selectionAfter;
    m_textChanged = true;
    m_storage->replace(range, text);
}

void TextView::edit(std::optional<TextRange> place, const QString& text, const QString& title, bool isTyping)
{
    if (!m_isEditable)
        return;
    const Operation operation(*this);
    m_input.commit();
    const TextRange range = place.value_or(selection()).clamped(m_storage->length());
    if (range.length == 0 && text.isEmpty())
        return;
    // Old text and selection are read before apply() changes both. Replacing "bc" in "abcd" by
    // "xyz" makes a step at 1 with "bc", "xyz" and the selection 1 to 3, and puts the caret at 4.
    TextHistory::Step step{range.start, m_storage->text(range), text, selection()};
    apply(range, text, {range.start + text.size(), 0});
    m_history->record(std::move(step), title, isTyping);
    leaveHiddenLines();
}

void TextView::insertText(const QString& text, std::optional<TextRange> range)
{
    edit(range, text, {}, false);
}

void TextView::typeText(const QString& text, std::optional<TextRange> range)
{
    const Operation operation(*this);
    edit(range, text, tr("Typing"), true);
    scrollToCaret();
}

void TextView::deleteText(TextRange range)
{
    const Operation operation(*this);
    edit(range, {}, tr("Delete"), false);
    scrollToCaret();
}

void TextView::cut()
{
    const Operation operation(*this);
    // In a view that is not editable the text is still copied, and edit() then leaves it in place.
    // With nothing selected neither call does anything.
    copy();
    edit({}, {}, tr("Cut"), false);
    scrollToCaret();
}

void TextView::copy() const
{
    if (selection().length > 0)
        QGuiApplication::clipboard()->setText(m_storage->text(selection()));
}

void TextView::paste()
{
    const QString text = QGuiApplication::clipboard()->text();
    // Without this test an empty clipboard would delete the selection, since edit() turns away
    // empty text only when the range is empty too.
    if (text.isEmpty())
        return;
    const Operation operation(*this);
    edit({}, text, tr("Paste"), false);
    scrollToCaret();
}

void TextView::keyPressEvent(QKeyEvent* event)
{
    const auto command = m_commands->commandFor(*event);
    if (!command)
        return QWidget::keyPressEvent(event);
    const Operation operation(*this);
    m_input.commit();
    command();
}

// Undo

QUndoStack& TextView::undoStack()
{
    return m_history->stack();
}

bool TextView::canUndo()
{
    return m_isEditable && undoStack().canUndo();
}

bool TextView::canRedo()
{
    return m_isEditable && undoStack().canRedo();
}

void TextView::undo()
{
    const Operation operation(*this);
    // Text still being composed becomes a step of its own first, so canUndo() is asked only
    // afterwards: that step may be the only one there is.
    m_input.commit();
    if (canUndo()) {
        undoStack().undo();
        scrollToCaret();
    }
}

void TextView::redo()
{
    const Operation operation(*this);
    m_input.commit();
    if (canRedo()) {
        undoStack().redo();
        scrollToCaret();
    }
}

QString TextView::undoTitle()
{
    return titleOf(tr("Undo"), undoStack().undoText());
}

QString TextView::redoTitle()
{
    return titleOf(tr("Redo"), undoStack().redoText());
}

// Input methods

std::optional<TextRange> TextView::markedRange() const
{
    return m_marked ? std::optional(m_marked->range) : std::nullopt;
}

// Replaces the marked text by its next version, without recording it. The first call marks the
// selection and keeps its text. With "abc" selected at 5 to 8, "ka" replaces 5 to 8 and the mark
// becomes 5 to 7; a following "kan" replaces 5 to 7 and the mark becomes 5 to 8.
void TextView::setMarkedText(const QString& text, TextRange selected)
{
    // Empty text with nothing marked would otherwise delete the selection.
    if (!m_isEditable || (text.isEmpty() && !m_marked))
        return;
    const Operation operation(*this);
    if (!m_marked)
        m_marked = Marked{selection(), m_storage->text(selection()), selection()};
    const TextRange old = std::exchange(m_marked->range, {m_marked->range.start, text.size()});
    selected = selected.clamped(text.size());
    apply(old, text, {old.start + selected.start, selected.length});
    if (text.isEmpty())
        unmarkText();
    scrollToCaret();
}

void TextView::unmarkText()
{
    const auto marked = std::exchange(m_marked, {});
    if (!marked)
        return;
    const Operation operation(*this);
    storeSelection(marked->range.end(), marked->range.end());
    // However many versions the marked text went through, the history gets one step, from the text
    // that was selected at the start to the text that stands there now.
    TextHistory::Step step{
        marked->range.start, marked->replaced, m_storage->text(marked->range), marked->selectionBefore};
    if (!step.oldText.isEmpty() || !step.newText.isEmpty())
        m_history->record(std::move(step), tr("Typing"), true);
}

/// Brings the text back to what the history knows.
void TextView::dropMarkedText()
{
    if (const auto marked = std::exchange(m_marked, {})) {
        // The mark is already gone and nothing is recorded, so the composition leaves no trace in
        // the history.
        apply(marked->range, marked->replaced, marked->selectionBefore);
        m_input.discard();
    }
}

void TextView::insertInput(const QString& text, std::optional<TextRange> replaced)
{
    const Operation operation(*this);
    // The range counts from the start of the surroundings. If these begin at 100, a range starting
    // at 3 starts at 103 in the text. It is worked out while the mark still exists, because
    // surroundingRange() depends on it.
    if (replaced)
        replaced->start += surroundingRange().start;
    const bool replacesMarked = m_marked && !replaced;
    if (m_marked) {
        // With a range of its own to replace, the marked text is removed first. The surroundings
        // were told without it, so the range fits the text only after that.
        setMarkedText(replacesMarked ? text : QString(), {text.size(), 0});
        unmarkText();
    }
    if (!replacesMarked)
        typeText(text, replaced);
}

TextRange TextView::surroundingRange() const
{
    const qsizetype caret = m_marked ? m_marked->range.start : m_caret;
    // The paragraph, cut to 2000 characters on either side of the caret: at 10000 in a very long
    // paragraph the range is 8000 to 12000.
    return m_storage->paragraphRange(caret).intersected({caret - longestTold / 2, longestTold});
}

TextInputClient::Surroundings TextView::inputSurroundings() const
{
    const TextRange range = surroundingRange();
    QString text = m_storage->text(range);
    if (m_marked) {
        const qsizetype place = m_marked->range.start - range.start;
        return {text.remove(place, m_marked->range.length), place, place};
    }
    // The anchor may lie outside the told part and is moved to its nearer end; the caret lies
    // within it.
    return {text, std::clamp<qsizetype>(m_anchor - range.start, 0, range.length), m_caret - range.start};
}

CGRect TextView::inputCaretRect() const
{
    // Candidates stand below the start of the clause that is being converted.
    return m_layout->m_awaitsEdit ? CGRect() : toWidget(caretRectAt(m_marked ? m_anchor : m_caret));
}

void TextView::inputMethodEvent(QInputMethodEvent* event)
{
    const Operation operation(*this);
    m_input.inputMethodEvent(*event);
}

QVariant TextView::inputMethodQuery(Qt::InputMethodQuery query) const
{
    return m_input.inputMethodQuery(query);
}

// The context menu

std::unique_ptr<QMenu> TextView::makeContextMenu(qsizetype offset)
{
    auto menu = std::make_unique<QMenu>();
    const auto add = [&](const QString& title, QKeySequence::StandardKey key, bool isEnabled, auto action) {
        // Qt shows what follows the tab as the shortcut, without making the menu entry listen for
        // the key.
        menu->addAction(plainTitle(title) + '\t' + QKeySequence(key).toString(QKeySequence::NativeText), this, action)
            ->setEnabled(isEnabled);
    };
    const bool hasSelection = selection().length > 0;
    add(undoTitle(), QKeySequence::Undo, canUndo(), &TextView::undo);
    add(redoTitle(), QKeySequence::Redo, canRedo(), &TextView::redo);
    menu->addSeparator();
    add(tr("Cut"), QKeySequence::Cut, hasSelection && m_isEditable, &TextView::cut);
    add(tr("Copy"), QKeySequence::Copy, hasSelection, &TextView::copy);
    add(tr("Paste"), QKeySequence::Paste, m_isEditable, &TextView::paste);
    menu->addSeparator();
    add(tr("Select All"), QKeySequence::SelectAll, m_storage->length() > 0, &TextView::selectAll);
    if (m_delegate)
        m_delegate->extendMenu(*this, *menu, offset);
    return menu;
}

void TextView::contextMenuEvent(QContextMenuEvent* event)
{
    m_input.commit();
    qsizetype offset = m_caret;
    if (event->reason() == QContextMenuEvent::Mouse) {
        offset = m_layout->offsetAt(toDocument({double(event->x()), double(event->y())}));
        // A click within the selection or at either end keeps it. With 4 to 9 selected, a click at
        // 9 leaves it and one at 10 moves the caret there.
        if (offset < selection().start || offset > selection().end())
            select(offset, offset);
    }
    QMenu* const menu = makeContextMenu(offset).release();
    // The flags are handed over because setParent() without them would turn the menu from a popup
    // window into a child inside the view.
    menu->setParent(this, menu->windowFlags());
    // popup() returns at once, so the menu has to delete itself when it closes.
    menu->setAttribute(Qt::WA_DeleteOnClose);
    menu->popup(event->globalPos());
}

}
