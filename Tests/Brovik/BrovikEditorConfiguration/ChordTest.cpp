/*
 * Checks how key chords and sequences of them are read from text and JSON and written back.
 * Parsing folds many spellings into one form, so equal chords give equal results whichever way
 * they were typed. JSON has its own stricter names and keeps the case of a key.
 */
#include "BrovikEditorConfiguration/Keys/Chord.h"

#include <gtest/gtest.h>

using namespace BrovikKit::EditorKeys;
using Platform::JsonError;

TEST(Chord, isReadInManyFormsAndWrittenInOne)
{
    // Written modifiers come in the order ctrl, option, shift, cmd, once each, whatever was typed;
    // keys are lowered, even É to é.
    const std::pair<const char*, const char*> cases[]{
        {"Cmd+Shift+K", "shift+cmd+k"},
        {"command+option+control+shift+a", "ctrl+option+shift+cmd+a"},
        {"alt+up", "option+up"},
        {"opt+UP", "option+up"},
        {"cmd+command+k", "cmd+k"},
        {"cmd+plus", "cmd+plus"},
        {"plus", "plus"},
        {"cmd+F12", "cmd+f12"},
        {"cmd+\xC3\x89", "cmd+\xC3\xA9"},
        {"cmd+e\xCC\x81", "cmd+e\xCC\x81"}, // a letter with its accent is one character
        {"cmd+'", "cmd+'"},
    };
    for (const auto& [text, written] : cases) {
        const auto chord = Chord::parse(text);
        ASSERT_TRUE(chord) << text;
        EXPECT_EQ(chord->text(), written);
        EXPECT_EQ(Chord::parse(chord->text()), chord);
    }
    // The key "+" is spelled "plus" in text because the sign separates the parts.
    EXPECT_EQ(Chord::parse("cmd+plus")->key(), "+");
    // The composed and the decomposed é are equal, though text() keeps the spelling it was given.
    EXPECT_EQ(Chord::parse("cmd+\xC3\xA9"), Chord::parse("cmd+e\xCC\x81"));
    // The constructor keeps "K" as it is; lowering belongs to parse.
    EXPECT_FALSE(Chord("K", {Modifier::command}) == Chord::parse("cmd+k"));
}

TEST(Chord, refusesOtherText)
{
    // A chord needs exactly one key, at the end and without blanks around it; "cmd+ab" has two
    // characters, and f0 and f21 are out of range.
    for (const char* text : {"", "+", "cmd+", "cmd++", "+k", "cmd + k", " cmd+k", "cmd+k ", "cmd+page up", "cmd",
             "shift+alt", "cmd+enter", "f21", "f0", "cmd+ab", "hyper+k", "cmd+ "})
        EXPECT_FALSE(Chord::parse(text)) << text;
}

TEST(Sequence, separatesChordsByBlanks)
{
    const auto sequence = Sequence::parse(" cmd+k  cmd+0 ");
    ASSERT_TRUE(sequence);
    EXPECT_EQ(sequence->text(), "cmd+k cmd+0");
    EXPECT_EQ(sequence->fullText(), "command+k command+0");
    // The full text writes the plus key as its sign, hence the two signs at the end.
    EXPECT_EQ(Sequence::parse("shift+cmd+plus")->fullText(), "shift+command++");
    // Blanks separate chords but a tab does not, and one bad chord spoils the whole sequence.
    for (const char* text : {"", "  ", "cmd+k\tcmd+0", "cmd+k bogus"})
        EXPECT_FALSE(Sequence::parse(text)) << text;

    const Sequence first(Chord("k", {Modifier::command}));
    EXPECT_TRUE(first.isPrefix(*sequence));
    // A prefix must be shorter: no sequence is a prefix of itself.
    EXPECT_FALSE(first.isPrefix(first));
    EXPECT_FALSE(sequence->isPrefix(first));
    EXPECT_FALSE(Sequence(Chord("j", {Modifier::command})).isPrefix(*sequence));
}

TEST(Sequence, isAChordOrAListInJson)
{
    // A list of one chord is written as a bare object. Missing or null modifiers become an empty
    // list, and repeated ones are dropped.
    const std::pair<const char*, const char*> cases[]{
        {R"({"key":"k"})", R"({"key":"k","modifiers":[]})"},
        {R"({"key":"K","modifiers":["command","command","shift"]})", R"({"key":"K","modifiers":["shift","command"]})"},
        {R"([{"key":"k","modifiers":null}])", R"({"key":"k","modifiers":[]})"},
        {R"([{"key":"k"},{"key":"0"}])", R"([{"key":"k","modifiers":[]},{"key":"0","modifiers":[]}])"},
    };
    for (const auto& [json, written] : cases) {
        const auto sequence = Platform::decodeJson<Sequence>(Platform::parseJson(json));
        EXPECT_EQ(writeJson(encode(sequence), {.isPretty = false}), written);
    }
    // Here "cmd" is no modifier, and a sequence without chords is refused.
    for (const char* json : {"[]", "\"cmd+k\"", "{}", R"({"key":1})", R"({"key":"k","modifiers":["cmd"]})", "[[]]"})
        EXPECT_THROW(Platform::decodeJson<Sequence>(Platform::parseJson(json)), JsonError) << json;
}
