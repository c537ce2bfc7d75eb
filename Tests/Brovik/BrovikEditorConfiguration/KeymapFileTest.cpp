/*
 * Checks the file in which a user's key bindings are kept. Loading yields a base from the preset,
 * the user's own bindings and a list of problems; layers() puts the user's bindings over the base
 * for lookup. A mistake in a single entry becomes a problem and the rest still loads, while a
 * wrong shape or version throws. The last test writes presets and random keymaps and reads them
 * back.
 */
#include "BrovikEditorConfiguration/Keys/KeymapFile.h"

#include "Core/Files.h"

#include <gtest/gtest.h>
#include <random>

using namespace BrovikKit::EditorKeys;

TEST(KeymapFile, stacksTheUsersKeysOnAPreset)
{
    // Unbinding acts on the preset, by command or by chord, and spares what the user binds in the
    // same file: "find" loses cmd+f but keeps cmd+j.
    const auto loaded = File::load(R"({
        "version": 1,
        "bindings": { "find": ["cmd+j"], "replace": [], "goToLine": ["bad+chord"], "indent": ["cmd+i", "cmd+i"] },
        "unbind": ["find", "findNext", "cmd+plus", "cmd+]", "f19"]
    })");
    const Keymap standard = keymap(Preset::xcode);
    const auto lookup = [&](const char* typed) { return loaded.layers().lookup(Sequence::parse(typed)->chords()); };
    EXPECT_EQ(lookup("cmd+j"), Keymap::Lookup(Command::find));
    EXPECT_EQ(lookup("cmd+f"), Keymap::Lookup{});
    EXPECT_EQ(lookup("cmd+g"), Keymap::Lookup{});
    EXPECT_EQ(lookup("cmd+plus"), Keymap::Lookup{});
    EXPECT_EQ(lookup("cmd+="), Keymap::Lookup(Command::zoomIn)); // one of its other chords
    EXPECT_EQ(lookup("cmd+l"), Keymap::Lookup(Command::goToLine)); // nothing better was understood
    // An empty list does not unbind: "replace" keeps the preset's keys.
    EXPECT_EQ(loaded.base.table.at(Command::replace), standard.table.at(Command::replace));
    // Only "find" and "indent" are left, as "replace" lists nothing and the one chord of
    // "goToLine" is unreadable.
    EXPECT_EQ(loaded.user.table.size(), 2u);

    const auto plain = File::load(R"({"version": 1, "preset": null, "comment": 7})");
    // A missing or null preset means the standard one, and the unknown key "comment" is no
    // problem.
    EXPECT_EQ(plain, (File::Loaded{standard, {}, {}}));
    EXPECT_EQ(File::load(R"({"version": 1, "preset": "none"})"), File::Loaded{});
}

TEST(KeymapFile, reportsProblemsInTheirOrder)
{
    // Problems come by section: preset, bindings, unbind, then conflicts. Within the bindings they
    // follow the command names, so "find" precedes "whereAmI" although the file has them the other
    // way round. The numbers in a path count entries as the file lists them.
    const auto loaded = File::load(R"({
        "version": 1,
        "preset": "macos",
        "bindings": {
            "whereAmI": ["cmd+j", "cmd+j", "cmd+j cmd+q"],
            "find": ["cmd+j", "cmd+\"\\", "shift+cmd+3 k"]
        },
        "unbind": ["whereAmI", "cmd+hyper+k"]
    })");
    using enum File::Problem::Kind;
    const std::vector<File::Problem> expected{
        {unknownPreset, "preset",
            "macos is no preset (xcode, vscode, sublime, macOS, legacyStandard, none): the standard is used"},
        {badChord, "bindings.find[1]", R"("cmd+\"\\" is not a sequence of chords)"},
        {reservedChord, "bindings.find[2]",
            "shift+cmd+3 is kept by the system (a screenshot of the screen): kept here, and it may never arrive"},
        {unknownCommand, "bindings.whereAmI",
            "whereAmI is not a command this editor performs: kept, for a host that does"},
        {unknownCommand, "unbind[0]", "whereAmI is not a command this editor performs: nothing to unbind"},
        {badChord, "unbind[1]", R"("cmd+hyper+k" is not a command or a sequence of chords)"},
        {conflict, "bindings", "cmd+j is the start of another sequence: find, whereAmI"},
        {conflict, "bindings", "cmd+j is bound twice: find, whereAmI"},
    };
    EXPECT_EQ(loaded.problems.size(), expected.size());
    // Stops at the shorter list, so a wrong count still shows which problems differ.
    for (std::size_t i = 0; i < std::min(expected.size(), loaded.problems.size()); ++i) {
        const File::Problem& problem = loaded.problems[i];
        EXPECT_EQ(problem, expected[i]) << problem.path.toStdString() << ": " << problem.message.toStdString();
    }
    // Of three entries the unreadable one is dropped and the reserved one kept; an unknown command
    // below keeps all of its own, even the repeated one.
    EXPECT_EQ(loaded.user.table.at(Command::find).size(), 2u);
    EXPECT_EQ(loaded.user.table.at(Command::whereAmI).size(), 3u);
}

TEST(KeymapFile, refusesWhatIsNone)
{
    for (const char* json : {"", "[]", "{}", R"({"version": "1"})", R"({"version": 1, "bindings": {"find": "cmd+f"}})"})
        EXPECT_THROW(File::load(json), Platform::JsonError) << json;
    // Another version has its own error, which carries the number found.
    for (const int version : {2, 0, -1}) {
        try {
            File::load(R"({"version": )" + QByteArray::number(version) + "}");
            ADD_FAILURE() << version;
        } catch (const File::Unsupported& error) {
            EXPECT_EQ(error.version, version);
        }
    }
    EXPECT_THROW(File::loadContents("/nowhere/keymap.json"), Platform::FileError);
}

TEST(KeymapFile, writtenAndReadBackIsTheSame)
{
    for (const Preset preset : Platform::allCases<Preset>()) {
        // Spelling out moves every binding into the user's part, so the base comes back empty.
        const auto loaded = File::load(File::spellingOut(keymap(preset)).write());
        EXPECT_EQ(loaded, (File::Loaded{{}, keymap(preset), {}})) << title(preset).toStdString();
    }

    // The fixed seed makes a failing round repeat in the next run.
    std::mt19937 random(7);
    const auto below = [&](int limit) { return int(random() % limit); };
    // Keys that are hard to write: quote and backslash need escaping in JSON, "+" is the
    // separator, and the decomposed é and the joined emoji are several code points but one key.
    const QStringList keys = Chord::namedKeys() + QStringList{"+", "a", "\"", "\\", "e\u0301", "ß", "👩‍🚀", "/"};
    const auto chord = [&] {
        std::vector<Modifier> modifiers;
        for (int i = below(5); i > 0; --i)
            modifiers.push_back(Modifier(below(4)));
        return Chord(keys[below(int(keys.size()))], modifiers);
    };
    for (int round = 0; round < 200; ++round) {
        Keymap keymap;
        for (int i = below(8); i > 0; --i) {
            // Keys double as command names here. A name drawn twice gets more sequences.
            auto& sequences = keymap.table[{keys[below(int(keys.size()))]}];
            // At least one sequence for each command, since an empty list would not come back from
            // loading.
            for (int count = 1 + below(3); count > 0; --count)
                sequences.emplace_back(chord(), std::vector<Chord>(below(3), chord()));
        }
        const File file = File::spellingOut(keymap);
        EXPECT_EQ(Platform::decodeJson<File>(Platform::parseJson(file.write())), file);
        EXPECT_EQ(File::load(file.write()).user, keymap) << "round " << round;
    }
}
