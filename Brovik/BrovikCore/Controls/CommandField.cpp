/*
 * Turns Return, Enter and Escape into commands for the callbacks and leaves other keys to the line
 * edit. `keyPressEvent` picks the command, and `handleCommand` says whether the key is used up.
 */
#include "BrovikCore/Controls/CommandField.h"

#include <QKeyEvent>
#include <optional>

namespace BrovikKit::Controls {

CommandField::CommandField(const QString& placeholder, QWidget* parent)
    : QLineEdit(parent)
{
    setPlaceholderText(placeholder);
    // `textEdited` is not sent for `setText`, so a program that sets the text calls `notifyChange`
    // itself if it wants `onChange`.
    connect(this, &QLineEdit::textEdited, this, [this] { notifyChange(); });
}

void CommandField::notifyChange() const
{
    if (onChange)
        onChange(text());
}

bool CommandField::handleCommand(Command command) const
{
    switch (command) {
    case Command::insertNewline:
        if (onReturn)
            onReturn(shiftIsDown());
        return true;
    case Command::insertNewlineIgnoringFieldEditor:
        if (onAlternateReturn)
            onAlternateReturn();
        // Without a callback the key goes on to `QLineEdit`.
        return bool(onAlternateReturn);
    case Command::cancelOperation:
        if (onCancel)
            onCancel();
        return true;
    }
    return false;
}

void CommandField::keyPressEvent(QKeyEvent* event)
{
    std::optional<Command> command;
    if (event->key() == Qt::Key_Escape)
        command = Command::cancelOperation;
    else if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        command
            = event->modifiers() & Qt::AltModifier ? Command::insertNewlineIgnoringFieldEditor : Command::insertNewline;
    if (!command || !handleCommand(*command))
        QLineEdit::keyPressEvent(event);
}

}
