/*
 * Turns a platform key press into a key that compares by meaning: a table finds the special key,
 * and the text and modifiers are copied beside it.
 */
#include "BrovikTree/Key.h"

#include "Views/InputEvents.h"

namespace BrovikKit::Tree {

namespace {

std::optional<Key::Special> specialOf(const QString& character)
{
    using enum Key::Special;
    namespace Character = Platform::KeyCharacter;
    // Several characters may share one meaning: return, keypad enter and a line feed are all
    // `enter`.
    static constexpr std::pair<QChar, Key::Special> specials[]{
        {Character::up, up},
        {Character::down, down},
        {Character::left, left},
        {Character::right, right},
        {Character::pageUp, pageUp},
        {Character::pageDown, pageDown},
        {Character::home, home},
        {Character::end, end},
        {Character::returnKey, enter},
        {Character::keypadEnter, enter},
        {u'\n', enter},
        {Character::tab, tab},
        {Character::escape, escape},
        {Character::backspace, deleteKey},
        {u'\b', deleteKey},
    };
    for (const auto& [known, special] : specials) {
        // Equal only when the string is exactly this one unit, so empty or longer text is never
        // special.
        if (character == known)
            return special;
    }
    return {};
}

}

Key Key::from(const Platform::KeyPress& press)
{
    // The special key comes from `character` even when `typed` differs; `typed` only supplies the
    // text, and `character` stands in when it is empty.
    Key key{specialOf(press.character), press.typed.isEmpty() ? press.character : press.typed};
    key.modifiers.setFlag(shift, press.modifiers.shift)
        .setFlag(control, press.modifiers.control)
        .setFlag(option, press.modifiers.option)
        .setFlag(command, press.modifiers.command);
    return key;
}

}
