#pragma once

#include <QFlags>
#include <QString>
#include <optional>

namespace Platform {
struct KeyPress;
}

namespace BrovikKit::Tree {

/// A key by what it means, wherever it lies on the keyboard.
struct Key {
    /// `deleteKey` is the one that deletes backward.
    enum class Special { up, down, left, right, pageUp, pageDown, home, end, enter, tab, escape, deleteKey };
    enum Modifier { shift = 1, control = 2, option = 4, command = 8 };
    using Modifiers = QFlags<Modifier>;

    std::optional<Special> special{};
    QString characters{};
    Modifiers modifiers{};

    static Key from(const Platform::KeyPress& press);
    bool operator==(const Key&) const = default;
};
Q_DECLARE_OPERATORS_FOR_FLAGS(Key::Modifiers)

}
