/*
 * Checks lookup and conflicts in the key tables, from single chords to stacked keymaps and the
 * presets. Helpers turn short lines into keymaps and lookup results into short strings, so most
 * tests are tables of typed keys and answers. A lookup has three outcomes: a command, a wait for
 * more chords, or nothing. Where commands compete, the order of their names decides, not the order
 * in which they were listed.
 */
#include "BrovikEditorConfiguration/Keys/Preset.h"

#include <gtest/gtest.h>

using namespace BrovikKit::EditorKeys;

namespace {

/// Lines of a command and its sequences: "find: cmd+f, cmd+k f".
Keymap keymapOf(const QStringList& lines)
{
    Keymap keymap;
    for (const QString& line : lines) {
        // The entry is made even if no sequence follows, so "b: " gives a command with an empty
        // list.
        auto& sequences = keymap.table[Command{line.section(": ", 0, 0)}];
        // Empty parts are skipped because an empty text is no sequence, and value() would throw on
        // it, as it does on a misspelt one.
        for (const QString& text : line.section(": ", 1).split(", ", Qt::SkipEmptyParts))
            sequences.push_back(Sequence::parse(text).value());
    }
    return keymap;
}

// Gives the command's name, "…" while more chords are awaited, or "-" for nothing. Text that does
// not parse, such as "", is looked up as an empty list of chords.
std::string found(const auto& keys, const char* typed)
{
    const auto sequence = Sequence::parse(typed);
    const Keymap::Lookup result = keys.lookup(sequence ? sequence->chords() : std::vector<Chord>{});
    if (const auto* command = std::get_if<Command>(&result))
        return command->rawValue.toStdString();
    return std::holds_alternative<Keymap::Pending>(result) ? "…" : "-";
}

QString names(const std::vector<Command>& commands)
{
    QStringList all;
    for (const Command& command : commands)
        all.append(command.rawValue);
    return all.join(' ');
}

}

TEST(Bindings, lookUpBothWaysAndFindConflicts)
{
    const Chord a("a"), b("b"), shiftA("a", {Modifier::shift});
    const Bindings bindings{{
        {Command::findNext, {b, a}},
        {Command::duplicateLine, {a, a}},
        {Command::zoomIn, {shiftA}},
        {Command::find, {shiftA}},
        {Command::zoomOut, {b}},
    }};
    // Both findNext and duplicateLine have this chord; the name that sorts first wins, though it
    // is listed second.
    EXPECT_EQ(bindings.commandForChord(a), Command::duplicateLine);
    EXPECT_EQ(bindings.commandForChord(Chord("c")), std::nullopt);
    EXPECT_EQ(bindings.chordsForCommand(Command::findNext), (std::vector{b, a}));
    EXPECT_TRUE(bindings.chordsForCommand(Command::indent).empty());
    // Conflicts are sorted by chord, and the commands within them by name. duplicateLine has the
    // chord twice but is named once.
    EXPECT_EQ(bindings.conflicts(),
        (std::vector<Bindings::Conflict>{
            {a, {Command::duplicateLine, Command::findNext}},
            {shiftA, {Command::find, Command::zoomIn}},
            {b, {Command::findNext, Command::zoomOut}},
        }));

    // An empty list removes the command's entry, five becoming four, and leaves the original
    // untouched, as the next comparison needs.
    const Bindings without = bindings.rebinding(Command::findNext, {});
    EXPECT_EQ(without.table.size(), 4u);
    EXPECT_EQ(without.rebinding(Command::findNext, {b, a}), bindings);
}

TEST(Keymap, answersChordByChord)
{
    const Keymap keymap = keymapOf({"long: x y", "short: x", "b: q", "a: q", "later: k l m", "nothing: "});
    // "k" and "k l" wait because "k l m" goes on from them. "k w" leaves that path and "k l m n"
    // runs past its end, so both find nothing.
    const std::pair<const char*, const char*> cases[]{
        {"", "-"},
        {"x", "short"}, // a whole sequence counts before a longer one
        {"x y", "long"},
        {"q", "a"},
        {"k", "…"},
        {"k l", "…"},
        {"k w", "-"},
        {"k l m n", "-"},
    };
    for (const auto& [typed, command] : cases)
        EXPECT_EQ(found(keymap, typed), command) << typed;
}

TEST(Keymap, listsConflicts)
{
    // One command repeating a sequence is no conflict, but one whose sequence starts another of
    // its own is. Each longer sequence gets its own entry with those that share its start: "x y z"
    // is listed under "x" and again under "x y".
    const std::pair<QStringList, QStringList> cases[]{
        {{"a: x, x", "b: "}, {}},
        {{"b: x", "a: x"}, {"same x: a b"}},
        {{"a: x, x y"}, {"start x: a"}},
        {{"m: x", "b: x y", "c: x z", "d: x y z"}, {"start x: b m", "start x: c m", "start x: d m", "start x y: b d"}},
        {{"b: x", "a: x", "c: x y", "d: cmd+a", "e: cmd+a"}, {"same cmd+a: d e", "start x: a b c", "same x: a b"}},
    };
    for (const auto& [keymap, conflicts] : cases) {
        QStringList listed;
        for (const auto& [kind, sequence, commands] : keymapOf(keymap).conflicts()) {
            const bool isSame = kind == Keymap::Conflict::Kind::sameSequence;
            listed.append((isSame ? "same " : "start ") + sequence.text() + ": " + names(commands));
        }
        EXPECT_EQ(listed, conflicts) << listed.join('\n').toStdString();
    }
}

TEST(Layers, theFirstThatKnowsTheFirstChordAnswers)
{
    // The upper layer knows "x" as a start, so it hides the lower "x" and waits, and "x z" fails
    // without trying below. It does not know "z", so the lower layer answers.
    const Layers layers{{keymapOf({"top: x y"}), keymapOf({"low: x", "other: x", "free: z"})}};
    const std::pair<const char*, const char*> cases[]{
        {"", "-"}, {"x", "…"}, {"x y", "top"}, {"x z", "-"}, {"z", "free"}};
    for (const auto& [typed, command] : cases)
        EXPECT_EQ(found(layers, typed), command) << typed;
    const auto conflicts = layers.conflicts();
    ASSERT_EQ(conflicts.size(), 1u);
    // Conflicts are sought within each layer and carry its index: "low" and "other" share "x" in
    // layer 1, while the overlap with "top" is not reported.
    EXPECT_EQ(conflicts.front().first, 1);
}

TEST(Preset, bindsEachChordOnceAndNoneThatIsReserved)
{
    // Commands bound by each preset, indexed by the preset's value, so a new preset needs its
    // number here in the same order.
    constexpr int counts[]{33, 16, 15, 7, 16};
    for (const Preset preset : Platform::allCases<Preset>()) {
        const Keymap keys = keymap(preset);
        EXPECT_EQ(std::ssize(bindings(preset).table), counts[int(preset)]);
        EXPECT_TRUE(keys.conflicts().empty()) << title(preset).toStdString();
        for (const auto& [command, sequences] : keys.table) {
            // The first chord is what matters: if the system keeps it, the sequence cannot begin.
            for (const Sequence& sequence : sequences)
                EXPECT_FALSE(Reserved::lookup(sequence.chords().front())) << sequence.text().toStdString();
        }
    }
    EXPECT_EQ(found(keymap(Preset::vscode), "cmd+k cmd+j"), "unfoldAll");
    EXPECT_EQ(found(keymap(Preset::xcode), "shift+cmd+plus"), "zoomIn");
    EXPECT_EQ(Reserved::lookup(*Chord::parse("Cmd+Shift+3")), "a screenshot of the screen");
}
