/*
 * Builds the row as plain data: the indent key, one key for each entry of a table, then the keys
 * that act instead of inserting. Nothing is run here; each key carries its action as a variant for
 * others to carry out.
 */
#include "BrovikTextKeyboard/Key.h"

namespace BrovikKit::Keyboard {

namespace {

constexpr std::pair<const char*, const char*> signs[]{
    {"{", "Left brace"},
    {"}", "Right brace"},
    {"(", "Left parenthesis"},
    {")", "Right parenthesis"},
    {"[", "Left bracket"},
    {"]", "Right bracket"},
    {"\"", "Quotation mark"},
    {"=", "Equals sign"},
    {":", "Colon"},
    {";", "Semicolon"},
    {"<", "Less than sign"},
    {">", "Greater than sign"},
    {".", "Period"},
    {",", "Comma"},
    {"_", "Underscore"},
    {"/", "Slash"},
};

}

std::vector<Key> Key::codeRow(const QString& indent)
{
    std::vector<Key> keys{{"Tab", "arrow.right.to.line", "Indent", Insert{indent}}};
    // A sign is both the title and the inserted text, and without an image the title is all there
    // is to draw.
    for (const auto& [sign, label] : signs)
        keys.push_back({sign, std::nullopt, label, Insert{sign}});
    keys.push_back({"Undo", "arrow.uturn.backward", "Undo", Undo{}});
    keys.push_back({"Redo", "arrow.uturn.forward", "Redo", Redo{}});
    keys.push_back({"Done", "keyboard.chevron.compact.down", "Hide keyboard", Dismiss{}});
    return keys;
}

}
