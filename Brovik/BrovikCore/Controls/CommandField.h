#pragma once

#include <QGuiApplication>
#include <QLineEdit>
#include <functional>

namespace BrovikKit::Controls {

/// One line for people to type commands into.
class CommandField : public QLineEdit {
public:
    explicit CommandField(const QString& placeholder = {}, QWidget* parent = nullptr);

    std::function<void(const QString& text)> onChange; ///< gets all of the text after each edit
    std::function<void(bool withShift)> onReturn;
    std::function<void()> onCancel; ///< Escape
    std::function<void()> onAlternateReturn; ///< Return with option
    std::function<bool()> shiftIsDown = [] { return bool(QGuiApplication::keyboardModifiers() & Qt::ShiftModifier); };

    /// Tells of the text as if it had been edited.
    void notifyChange() const;

    enum class Command { insertNewline, insertNewlineIgnoringFieldEditor, cancelOperation };
    /// Whether the field has dealt with it. Only an alternate return that nobody asked for is left to others.
    bool handleCommand(Command command) const;

protected:
    void keyPressEvent(QKeyEvent* event) override;
};

}
