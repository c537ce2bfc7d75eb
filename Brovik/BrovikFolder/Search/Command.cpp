/*
 * Gives each command its keys and titles from one table, and spells out keys for display. The
 * command's number is the index into the table, so a lookup neither searches nor fails for a
 * listed command.
 */
#include "BrovikFolder/Search/Command.h"

#include <QStringList>

namespace BrovikKit::Folder::Search {

namespace {

struct Description {
    Command command;
    Chord chord;
    const char* title;
    const char* menuTitle = nullptr; // when it differs
};

using Key = Chord::Key;
// Two of these joined by a bare | make an int, so the table turns the first into Modifiers.
constexpr auto shift = Chord::shift, option = Chord::option, command = Chord::command;

// Rows must stand in the order of the enum, because lookup goes by position. The size comes from
// allCommands: a command added there without a row here would leave the last row with a null
// title.
const std::array<Description, allCommands.size()> descriptions{{
    {Command::search, {Key::returnKey}, "Search the folder"},
    {Command::cancel, {Key::escape}, "Stop the search"},
    {Command::next, {Key::character, command, 'g'}, "Next match"},
    {Command::previous, {Key::character, Chord::Modifiers(shift) | command, 'g'}, "Previous match"},
    {Command::toggleReplace, {Key::character, Chord::Modifiers(option) | command, 'f'}, "Show or hide Replace"},
    {Command::toggleMark, {Key::space}, "Take or leave the matches under this row"},
    {Command::foldAll, {Key::leftArrow, option}, "Collapse all results", "Collapse All"},
    {Command::unfoldAll, {Key::rightArrow, option}, "Expand all results", "Expand All"},
    {Command::replaceOne, {Key::returnKey, Chord::Modifiers(shift) | command}, "Replace the selected match"},
    {Command::reviewReplace, {Key::returnKey, Chord::Modifiers(option) | command}, "Review the replace"},
    {Command::confirmReplace, {Key::returnKey, command}, "Replace the matches that are taken"},
    {Command::undoReplace, {Key::character, Chord::Modifiers(option) | command, 'z'},
        "Undo the last replace in the folder"},
    {Command::includeIgnored, {Key::character, Chord::Modifiers(option) | command, 'i'},
        "Search ignored files too, or not"},
}};

const Description& description(Command command)
{
    return descriptions[std::size_t(command)];
}

}

Chord chord(Command command)
{
    return description(command).chord;
}

QString title(Command command)
{
    return QString::fromUtf8(description(command).title);
}

QString menuTitle(Command command)
{
    const Description& found = description(command);
    // foldAll gives "Collapse All" here, while next has no title of its own for menus and gives
    // "Next match".
    return QString::fromUtf8(found.menuTitle ? found.menuTitle : found.title);
}

QString Chord::text() const
{
    static const std::array<std::pair<Modifier, const char*>, 4> names{
        {{shift, "Shift"}, {control, "Control"}, {option, "Option"}, {command, "Command"}}};
    // In the order of Chord::Key, whose number is the index. The first stays blank because
    // `character` shows its own letter.
    static const QStringList keys{QString(), "Return", "Escape", "Space", "Left Arrow", "Right Arrow"};
    QStringList parts;
    for (const auto& [modifier, name] : names) {
        if (modifiers & modifier)
            parts << name;
    }
    // The key comes last, after the modifiers in the order of the table above: option and command
    // with 'z' give "Option-Command-Z".
    parts << (key == Key::character ? QString(character.toUpper()) : keys[int(key)]);
    return parts.join(u'-');
}

}
