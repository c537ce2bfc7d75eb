/*
 * Holds the chords of five presets in one table and builds keymaps from it. A column of the table
 * becomes a preset's own bindings, to which the shared zoom and read-only keys are added, except
 * for the earlier standard; the result is then turned into a keymap, and VS Code gets its
 * two-chord sequences there. The order of the Preset enumerators ties everything together, as it
 * indexes the columns, titles and notes. A separate list names the chords that the system may
 * keep.
 */
#include "BrovikEditorConfiguration/Keys/Preset.h"

namespace BrovikKit::EditorKeys {

namespace {

// The columns follow the enumerators: xcode, vscode, sublime, macOS, legacyStandard. Fill all
// five, with an empty string for no chord: an omitted one would be a null pointer, which ownTable
// reads through.
struct Row {
    const Command& command;
    std::array<const char*, 5> chords; ///< one for each preset
};
const Row ownChords[]{
    {Command::find, {"cmd+f", "cmd+f", "cmd+f", "cmd+f", "cmd+f"}},
    {Command::findNext, {"cmd+g", "", "", "cmd+g", "cmd+g"}},
    {Command::findPrevious, {"shift+cmd+g", "", "", "shift+cmd+g", "shift+cmd+g"}},
    {Command::replace, {"option+cmd+f", "option+cmd+f", "option+cmd+f", "", "option+cmd+f"}},
    {Command::goToLine, {"cmd+l", "ctrl+g", "ctrl+g", "", "cmd+l"}},
    {Command::indent, {"cmd+]", "cmd+]", "cmd+]", "", "cmd+]"}},
    {Command::outdent, {"cmd+[", "cmd+[", "cmd+[", "", "cmd+["}},
    {Command::toggleComment, {"cmd+/", "cmd+/", "cmd+/", "", "cmd+/"}},
    {Command::duplicateLine, {"cmd+d", "option+shift+down", "shift+cmd+d", "", "shift+cmd+d"}},
    {Command::deleteLine, {"shift+cmd+k", "shift+cmd+k", "", "", "shift+cmd+k"}},
    {Command::moveLineUp, {"option+cmd+[", "option+up", "ctrl+cmd+up", "", "option+up"}},
    {Command::moveLineDown, {"option+cmd+]", "option+down", "ctrl+cmd+down", "", "option+down"}},
    {Command::foldCurrent, {"option+cmd+left", "option+cmd+[", "option+cmd+[", "", "option+cmd+left"}},
    {Command::unfoldCurrent, {"option+cmd+right", "option+cmd+]", "option+cmd+]", "", "option+cmd+right"}},
    {Command::foldAll, {"option+shift+cmd+left", "", "", "", "option+shift+cmd+left"}},
    {Command::unfoldAll, {"option+shift+cmd+right", "", "", "", "option+shift+cmd+right"}},
    {Command::nextDiagnostic, {"cmd+'", "", "", "", ""}},
    {Command::previousDiagnostic, {"shift+cmd+'", "", "", "", ""}},
    {Command::actOnDiagnostic, {"option+cmd+'", "", "", "", ""}},
    {Command::readProblemSummary, {"option+shift+cmd+'", "", "", "", ""}},
    {Command::jumpToBracket, {"option+cmd+b", "", "", "", ""}},
    {Command::selectToBracket, {"option+shift+cmd+b", "", "", "", ""}},
    {Command::toggleMinimap, {"ctrl+shift+cmd+m", "", "", "", ""}},
    {Command::nextFold, {"option+cmd+down", "", "", "", ""}},
    {Command::previousFold, {"option+cmd+up", "", "", "", ""}},
    {Command::foldLevel0, {"option+cmd+0", "", "", "", ""}},
    {Command::foldLevel1, {"option+cmd+1", "", "", "", ""}},
    {Command::foldLevel2, {"option+cmd+2", "", "", "", ""}},
    {Command::foldLevel3, {"option+cmd+3", "", "", "", ""}},
};

// Meant for literals that are known to parse: value() throws std::bad_optional_access for a
// misspelt chord as soon as its table is built.
Chord parsed(const char* text)
{
    return Chord::parse(QString::fromLatin1(text)).value();
}

}

// The array must keep the order of the enumerators, and a new preset needs an entry here, as the
// index is not checked.
QString title(Preset preset)
{
    constexpr std::array titles{"Xcode", "VS Code", "Sublime Text", "macOS text", "Earlier standard (a mix)"};
    return QString::fromLatin1(titles[std::size_t(preset)]);
}

QString note(Preset preset)
{
    // Neighbouring literals join into one note, and only a comma starts the next. A lost comma
    // would shift the later notes and leave the last preset without an entry.
    constexpr std::array notes{
        "MEASURED for the text commands in Xcode 27.2's `IDEDefaultKeyBindings.idekeybindings`; DOCUMENTED, "
        "Apple's \"Xcode Keyboard Shortcuts and Gestures\" (2011), for find, shift, move line, comment and fold "
        "(UNVERIFIED for Xcode 27.2); unfold all and go to line are UNVERIFIED counterparts of documented rows; "
        "duplicate (the Edit menu's Duplicate) and the minimap's toggle MEASURED in the menu definitions of "
        "Xcode 27.2's own plug-ins; delete line is NOT Xcode's: Shift Command K, the editor's earlier standard, "
        "chosen by the library's owner (2026-11-27), though Xcode's own menu gives that chord to Clean Build "
        "Folder (MEASURED in the same files)",
        "MEASURED: read from the macOS column of that editor's published default key-bindings reference; its "
        "sequences, such as cmd+k cmd+0, wait for the model's sequences",
        "DOCUMENTED in that editor's published macOS keyboard-shortcuts reference (it names no version and gives "
        "descriptions rather than command names, hence UNVERIFIED); the key map shipped with that editor was not "
        "read",
        "DOCUMENTED by the Find menu convention of the platform's text applications (UNVERIFIED here: no "
        "document read)",
        "the table the editor shipped as its standard until the standard became the Xcode map; no tool's own map "
        "(see the listing of what differs from Xcode)",
    };
    return QString::fromLatin1(notes[std::size_t(preset)]);
}

CommandTable<Chord> ownTable(Preset preset)
{
    CommandTable<Chord> table;
    for (const Row& row : ownChords) {
        // An empty string leaves the command out of the table instead of giving it an empty list.
        // For macOS, three commands remain: find, findNext and findPrevious.
        if (const char* text = row.chords[std::size_t(preset)]; *text)
            table[row.command] = {parsed(text)};
    }
    return table;
}

CommandTable<Chord> commonAdditions()
{
    // The plus key is spelt out because the sign itself joins the parts of a chord. Zooming in has
    // several chords, since keyboards differ in whether a plus needs Shift.
    return {
        {Command::zoomIn, {parsed("cmd+="), parsed("cmd+plus"), parsed("shift+cmd+plus")}},
        {Command::zoomOut, {parsed("cmd+-")}},
        {Command::zoomReset, {parsed("cmd+0")}},
    };
}

Bindings bindings(Preset preset)
{
    Bindings all{ownTable(preset)};
    // The earlier standard is its column alone, with neither zoom keys nor a chord for
    // toggleReadOnly.
    if (preset == Preset::legacyStandard)
        return all;
    // No row of the table binds a zoom command, so the merge meets no key twice. Adding such a row
    // would raise the question of which one wins.
    all.table.merge(commonAdditions());
    return all.rebinding(Command::toggleReadOnly, {parsed("option+cmd+l")});
}

Keymap keymap(Preset preset)
{
    const Keymap single = Keymap::fromBindings(bindings(preset));
    if (preset != Preset::vscode)
        return single;
    // These sequences have empty strings in the table, which holds single chords only. No row
    // gives VS Code a plain cmd+k, so the start is free, and cmd+0 pressed alone still resets the
    // zoom.
    return single.rebinding(Command::foldAll, {Sequence(parsed("cmd+k"), {parsed("cmd+0")})})
        .rebinding(Command::unfoldAll, {Sequence(parsed("cmd+k"), {parsed("cmd+j")})});
}

const std::vector<Reserved>& Reserved::all()
{
    // Parsed once, at the first call, and shared from then on, so the returned reference stays
    // valid until the program ends.
    static const std::vector<Reserved> reserved{
        {parsed("cmd+space"), "Spotlight"},
        {parsed("ctrl+space"), "the next input source"},
        {parsed("ctrl+option+space"), "the previous input source"},
        {parsed("ctrl+cmd+space"), "the character viewer"},
        {parsed("cmd+tab"), "the application switcher"},
        {parsed("shift+cmd+3"), "a screenshot of the screen"},
        {parsed("shift+cmd+4"), "a screenshot of a part of the screen"},
        {parsed("shift+cmd+5"), "the screenshot and recording tools"},
        {parsed("cmd+q"), "quit the application"},
    };
    return reserved;
}

std::optional<QString> Reserved::lookup(const Chord& chord)
{
    // The whole chord must match: shift+cmd+3 is found, while the same key with a further modifier
    // is not.
    const auto found = std::ranges::find(all(), chord, &Reserved::chord);
    if (found == all().end())
        return {};
    return found->reason;
}

}
