#pragma once

#include <QFlags>
#include <QHashFunctions>
#include <QString>
#include <array>

namespace BrovikKit::Folder::Search {

/// What can be done in a search panel, by a key or a menu.
enum class Command {
    search,
    cancel,
    next,
    previous,
    toggleReplace,
    toggleMark,
    foldAll,
    unfoldAll,
    replaceOne,
    reviewReplace,
    confirmReplace,
    undoReplace,
    includeIgnored,
};

inline constexpr std::array allCommands{Command::search, Command::cancel, Command::next, Command::previous,
    Command::toggleReplace, Command::toggleMark, Command::foldAll, Command::unfoldAll, Command::replaceOne,
    Command::reviewReplace, Command::confirmReplace, Command::undoReplace, Command::includeIgnored};

/// A key with modifiers.
struct Chord {
    enum class Key { character, returnKey, escape, space, leftArrow, rightArrow };
    enum Modifier { shift = 1, control = 2, option = 4, command = 8 };
    using Modifiers = QFlags<Modifier>;

    Key key;
    Modifiers modifiers = {};
    QChar character = {}; ///< in lower case, for the key `character`
    bool operator==(const Chord&) const = default;
    friend size_t qHash(const Chord& chord, size_t seed = 0)
    {
        return qHashMulti(seed, int(chord.key), chord.modifiers.toInt(), chord.character);
    }

    /// "Shift-Command-G".
    QString text() const;
};

Chord chord(Command command);
QString title(Command command);
QString menuTitle(Command command);

}
