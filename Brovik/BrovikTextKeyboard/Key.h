#pragma once

#include <QString>
#include <optional>
#include <variant>
#include <vector>

namespace BrovikKit::Keyboard {

/// A key of the row that an editor adds to a keyboard on the screen.
struct Key {
    struct Insert {
        QString text;
    };
    struct Undo { };
    struct Redo { };
    /// Hides the keyboard.
    struct Dismiss { };
    using Action = std::variant<Insert, Undo, Redo, Dismiss>;

    QString title;
    std::optional<QString> systemImage; ///< the name of a symbol
    QString accessibilityLabel;
    Action action;

    /// Tab, which inserts `indent`; the signs that code is full of; undo, redo and done.
    static std::vector<Key> codeRow(const QString& indent);
};

}
