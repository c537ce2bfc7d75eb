/*
 * Sorts key presses into menu commands, motions, edits and scrolling. keyPressEvent tries them in
 * that order, after an Escape that cancels a composition, and hands what is left to
 * InteractiveView. claims judges a key by the same helpers, so a change to one of them affects
 * both. Edits go to onEdit through report; the row's text is not touched here.
 */
#include "BrovikRows/View.h"

#include "BrovikCore/Desktop/Pasteboard.h"
#include "BrovikRows/Words.h"

#include <QKeyEvent>

namespace BrovikKit::Rows {

namespace Key = Platform::KeyCharacter;
using Platform::KeyPress;

namespace {

View::Motion motionOf(const KeyPress& key)
{
    using enum View::Motion;
    static const QHash<QString, View::Motion> motions{{Key::left, left}, {Key::right, right}, {Key::up, up},
        {Key::down, down}, {Key::home, lineStart}, {Key::end, lineEnd}};
    return motions.value(key.character, none);
}

std::optional<View::Command> commandOf(const KeyPress& key)
{
    using enum View::Command;
    // Escape is missing because keyPressEvent handles it, and only during a composition.
    static const QHash<QString, View::Command> commands{{Key::backspace, deleteBackward},
        {Key::forwardDelete, deleteForward}, {Key::returnKey, insertNewline}, {Key::keypadEnter, insertNewline},
        {"\n", insertNewline}, {Key::tab, insertTab}};
    return commands.contains(key.character) ? std::optional(commands[key.character]) : std::nullopt;
}

bool edits(const KeyPress& key)
{
    return !key.modifiers.command && (commandOf(key) || isTypedText(key.typed));
}

}

void View::keyPressEvent(QKeyEvent* event)
{
    const KeyPress key = *KeyPress::from(*event);
    // The input method has been asked first, and has let this key through.
    if (m_composition && key.character == Key::escape)
        return doCommand(Command::cancelOperation);
    // A pending composition is settled before the key acts on the caret or the selection.
    if (claims(*event))
        commitComposition();

    if (const auto command = menuCommand(*event))
        return command();
    // In an editable view the arrows move the caret; they scroll when it is read-only or control
    // is held. Page Up and Page Down are not among the motions.
    if (m_isEditable && !key.modifiers.control && handleTypedKey(key))
        return;
    if (const auto down = scrollingFor(key))
        return scrollRowsBy(*down);
    InteractiveView::keyPressEvent(event);
}

bool View::handleTypedKey(const KeyPress& key)
{
    if (handleMotionKey(motionOf(key), key.modifiers))
        return true;
    if (!edits(key))
        return false;
    if (const auto command = commandOf(key))
        doCommand(*command);
    else
        report(Insert{key.typed});
    return true;
}

std::optional<double> View::scrollingFor(const KeyPress& key) const
{
    // Stands for the whole way; stopping at the ends is left to scrollRowsBy.
    constexpr double allTheWay = std::numeric_limits<double>::max();
    const double step = key.modifiers.command ? allTheWay : m_rowHeight;
    // One row stays in sight: a height of 300 with rows of 20 pages by 280. The maximum keeps a
    // view lower than a row from paging backward.
    const double page = std::max(height() - m_rowHeight, 0.0);
    const std::pair<QChar, double> amounts[]{{Key::up, -step}, {Key::down, step}, {Key::pageUp, -page},
        {Key::pageDown, page}, {Key::home, -allTheWay}, {Key::end, allTheWay}};
    for (const auto& [character, amount] : amounts) {
        if (key.character == character)
            return amount;
    }
    return {};
}

/// Whether a key that edits or moves is the view's rather than a shortcut's. Alt with a letter is the menu bar's.
bool View::claims(const QKeyEvent& event)
{
    const std::optional<KeyPress> key = KeyPress::from(event);
    if (menuCommand(event) || (m_composition && key->character == Key::escape))
        return true;
    // Option with a motion is still claimed, as it moves by words.
    return m_isEditable && !key->modifiers.control
        && (motionOf(*key) != Motion::none || (edits(*key) && !key->modifiers.option));
}

/// Tab is typed; Shift+Tab leaves the view.
bool View::focusNextPrevChild(bool next)
{
    // After false, Qt hands the Tab to keyPressEvent, where commandOf turns it into insertTab.
    return !(next && m_isEditable) && InteractiveView::focusNextPrevChild(next);
}

void View::report(const Edit& edit)
{
    if (onEdit)
        onEdit(edit);
}

// The commands of menus

std::function<void()> View::menuCommand(const QKeyEvent& event)
{
    static constexpr std::tuple<QKeySequence::StandardKey, Item, void (View::*)()> commands[]{
        {QKeySequence::Copy, Item::copy, &View::copyCommand},
        {QKeySequence::Cut, Item::cut, &View::cutCommand},
        {QKeySequence::Paste, Item::paste, &View::pasteCommand},
        {QKeySequence::Undo, Item::undo, &View::undoCommand},
        {QKeySequence::Redo, Item::redo, &View::redoCommand},
        {QKeySequence::SelectAll, Item::selectAll, &View::selectAll},
    };
    for (const auto& [keys, item, command] : commands) {
        // A shortcut whose item is not valid gives no command, and keyPressEvent goes on with the
        // key as with any other.
        if (event.matches(keys) && validateItem(item))
            return std::bind_front(command, this);
    }
    return {};
}

bool View::validateItem(Item item) const
{
    switch (item) {
    case Item::copy:
        return hasSelectedText();
    case Item::cut:
        return m_isEditable && hasSelectedText();
    case Item::paste:
        return m_isEditable;
    case Item::undo:
        // canUndoRedo may be unset; then there is nothing to undo.
        return m_isEditable && canUndoRedo && canUndoRedo().undo;
    case Item::redo:
        return m_isEditable && canUndoRedo && canUndoRedo().redo;
    case Item::selectAll:
        break;
    }
    return true;
}

void View::cutCommand()
{
    // Deletes only when the whole selection was copied, so no text goes that the pasteboard lacks.
    if (m_isEditable && copySelection())
        report(DeleteBackward{});
}

void View::pasteCommand()
{
    // An empty pasteboard reports nothing, so the selection stays.
    if (const QString text = m_isEditable ? Pasteboard::readString().value_or(QString()) : QString(); !text.isEmpty())
        report(Insert{text});
}

void View::undoCommand()
{
    if (onUndo)
        onUndo();
}

void View::redoCommand()
{
    if (onRedo)
        onRedo();
}

}
