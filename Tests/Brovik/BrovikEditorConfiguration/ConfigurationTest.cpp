/*
 * Checks the editor's configuration: how it is read from JSON, written, layered and hashed, and
 * how some of its settings are resolved. Most expectations start from the standard configuration
 * and state only what differs, through the helper changed. Reading is lenient about what is
 * missing or unknown and strict about what is present but wrong. The later tests take on the parts
 * that compute something: accessibility choices, writing direction and the placing of maps beside
 * the text.
 */
#include "BrovikEditorConfiguration/Configuration.h"

#include <QSet>
#include <gtest/gtest.h>

using namespace BrovikKit;
using Editor::Configuration;
using Platform::decodeJson;
using Platform::encode;
using Platform::JsonError;
using Platform::parseJson;

static Configuration read(const char* json)
{
    return decodeJson<Configuration>(parseJson(json));
}

// Works on a copy, so one preset can serve as the base of many expectations.
static auto changed(const Configuration& configuration, auto&& change)
{
    Configuration result = configuration;
    change(result);
    return result;
}

TEST(Configuration, takesDefaultsForWhatIsMissing)
{
    const Configuration standard = Configuration::standard();
    // Null, an empty object and unknown keys leave the standard values in place. A list replaces
    // the standard one whole, so "maps": [] leaves no maps, and an empty table leaves no key
    // bindings.
    const std::pair<const char*, Configuration> cases[]{
        {"{}", standard},
        {R"({"display": null, "text": {}, "somethingElse": 3})", standard},
        {R"({"maps": []})", changed(standard, [](auto& it) { it.maps.clear(); })},
        {R"({"maps": [{"id": "a", "side": "leading"}]})",
            changed(standard,
                [](auto& it) {
                    // The JSON gives only id and side; the width 90 and the true are defaults of a
                    // map.
                    it.maps = {{"a", EditorMaps::Side::leading, 90, true}};
                })},
        {R"({"display": {"cursorShape": "block"}, "behaviour": {"isFoldingEnabled": false}})",
            changed(standard,
                [](auto& it) {
                    it.display.cursorShape = EditorDisplay::CursorShape::block;
                    it.behaviour.isFoldingEnabled = false;
                })},
        {R"({"text": {"fontFamily": "Menlo", "fontSize": 15, "wrap": {"column": {"_0": 100}, "other": 1}}})",
            changed(standard,
                [](auto& it) {
                    it.text.fontFamily = "Menlo";
                    it.text.fontSize = 15;
                    // A choice that carries a value is an object named after the choice, with the
                    // value under "_0". The unknown "other" beside it is passed over.
                    it.text.wrap = EditorText::Column{100};
                })},
        {R"({"text": {"fontFamily": null, "indentation": {"tabs": {}}, "wrap": {"viewport": {}}}})",
            changed(standard,
                [](auto& it) {
                    // A choice without a value is still written as an object, an empty one. The
                    // null font family counts as missing.
                    it.text.indentation = EditorText::Tabs{};
                    it.text.wrap = EditorText::Viewport{};
                })},
        {R"({"keyBindings": {"table": {}}})", changed(standard, [](auto& it) { it.keyBindings = {}; })},
    };
    for (const auto& [json, expected] : cases)
        EXPECT_EQ(read(json), expected) << json;
}

TEST(Configuration, refusesWhatItDoesNotUnderstand)
{
    // Nothing is converted: "4" is no number, 4.5 is no tab width, and names must match in case.
    // "wrap" needs exactly one known choice, so both {} and two choices fail. A map needs its id,
    // and "keyBindings", once present, needs its table, unlike "text", which may be empty.
    const char* const cases[]{
        "[]",
        R"({"display": 3})",
        R"({"display": {"cursorShape": "Block"}})",
        R"({"behaviour": {"isReadOnly": "yes"}})",
        R"({"accessibility": {"boldText": true}})",
        R"({"text": {"tabWidth": "4"}})",
        R"({"text": {"tabWidth": 4.5}})",
        R"({"text": {"writingDirection": "auto"}})",
        R"({"text": {"wrap": {}}})",
        R"({"text": {"wrap": {"off": true}}})",
        R"({"text": {"wrap": {"column": {}}}})",
        R"({"text": {"wrap": {"off": {}, "viewport": {}}}})",
        R"({"maps": [{"side": "leading"}]})",
        R"({"maps": [{"id": "minimap", "side": "left"}]})",
        R"({"keyBindings": {}})",
        R"({"keyBindings": {"table": {"find": [{"key": "f", "modifiers": ["cmd"]}]}}})",
    };
    for (const char* json : cases)
        EXPECT_THROW(read(json), JsonError) << json;
}

TEST(Configuration, writtenAndReadBackIsTheSame)
{
    for (const auto& preset :
        {Configuration::standard(), Configuration::compact(), Configuration::prose(), Configuration::large()})
        EXPECT_EQ(decodeJson<Configuration>(parseJson(writeJson(encode(preset)))), preset);

    // The round trip above would not notice a renamed key, so the exact text is compared as well.
    // The standard has no font family, and its key is left out instead of being written as null.
    const auto text = encode(Configuration::standard().text);
    EXPECT_EQ(writeJson(text, {.isPretty = false}),
        R"({"fontSize":13,"scalesWithSystemSize":true,"lineHeightMultiple":1.2,"tabWidth":4,)"
        R"("indentation":{"spaces":{"_0":4}},"autoIndent":true,"wrap":{"off":{}},"writingDirection":"byLanguage"})");
}

TEST(Configuration, laysOnlyChangesOverAnother)
{
    const auto& [standard, compact, prose, large]
        = std::tie(Configuration::standard(), Configuration::compact(), Configuration::prose(), Configuration::large());
    // The receiver lies on top, and only its fields that differ from the standard count. The
    // standard therefore changes nothing over prose, and prose keeps all its changes over the
    // standard.
    EXPECT_EQ(standard.layered(prose), prose);
    EXPECT_EQ(prose.layered(standard), prose);
    // Compact differs from the standard in these three fields, which win; the rest comes from
    // large.
    EXPECT_EQ(compact.layered(large), changed(large, [](auto& it) {
        it.text.fontSize = 11;
        it.text.lineHeightMultiple = 1.1;
        it.gutter.showsDecorations = false;
    }));

    // Emptied key bindings are a change like any other, not a sign that nothing was set, so they
    // must replace those below.
    const auto turned = changed(standard, [](auto& it) {
        it.text.writingDirection = EditorText::WritingDirection::rightToLeft;
        it.keyBindings = {};
    });
    const auto onLarge = turned.layered(large);
    EXPECT_EQ(onLarge.text.writingDirection, EditorText::WritingDirection::rightToLeft);
    EXPECT_EQ(onLarge.keyBindings, EditorKeys::Bindings{});
}

TEST(EditorAccessibility, aChoiceOverrulesTheDesktop)
{
    using EditorAccessibility::Choice;
    // Only the choice "system" lets the desktop's value through; on and off give the same answer
    // for both values.
    for (const bool system : {false, true}) {
        EXPECT_EQ(resolved(Choice::system, system), system);
        EXPECT_TRUE(resolved(Choice::on, system));
        EXPECT_FALSE(resolved(Choice::off, system));
    }
}

TEST(EditorText, findsTheFirstStrongDirection)
{
    using EditorText::Direction;
    // Digits, blanks and common punctuation are skipped until a character with a strong direction
    // comes: "12 ab" is decided by the a. The invisible mark U+200F is strong too. U+1E900 takes
    // two UTF-16 units, so reading unit by unit would miss it. A closing U+2069 that nothing
    // opened is ignored.
    const std::pair<QString, std::optional<Direction>> cases[]{
        {"", {}},
        {"12 (3) – !", {}},
        {"12 ab", Direction::leftToRight},
        {"\u05D0b", Direction::rightToLeft},
        {"\u05BE", Direction::rightToLeft}, // punctuation of a script
        {"\u061F", Direction::rightToLeft},
        {"\u0660", {}}, // a digit
        {"\u200F abc", Direction::rightToLeft},
        {"\U0001E900", Direction::rightToLeft},
        {"\u2067\u05D0\u2069 a", Direction::leftToRight}, // an isolate does not count,
        {"\u2067\u05D0 a", {}}, // nor what follows an open one
        {"\u2069\u05D0", Direction::rightToLeft},
    };
    for (const auto& [text, direction] : cases)
        EXPECT_EQ(EditorText::firstStrong(text), direction) << text.toStdString();
}

TEST(EditorText, looksAtTheTextOnlyWhenItMatters)
{
    using EditorText::Direction;
    using EditorText::WritingDirection;
    // Fails the test when called, which shows that the text was not searched; a search can be
    // costly on long text.
    const auto never = []() -> std::optional<Direction> {
        ADD_FAILURE() << "looked at the text";
        return {};
    };
    const auto left = [] { return std::optional(Direction::leftToRight); };
    const auto right = [] { return std::optional(Direction::rightToLeft); };
    EXPECT_EQ(resolved(WritingDirection::leftToRight, true, never), Direction::leftToRight);
    EXPECT_EQ(resolved(WritingDirection::rightToLeft, false, never), Direction::rightToLeft);
    // With false as its second argument, byLanguage gives no direction and leaves the text alone;
    // with true, as in the next line, the text decides.
    EXPECT_EQ(resolved(WritingDirection::byLanguage, false, never), std::nullopt);
    EXPECT_EQ(resolved(WritingDirection::byLanguage, true, right), Direction::rightToLeft);
    EXPECT_EQ(resolved(WritingDirection::firstStrong, false, right), Direction::rightToLeft);
    // Text found to run left to right gives no direction, while the fixed choice leftToRight above
    // does return one.
    EXPECT_EQ(resolved(WritingDirection::firstStrong, false, left), std::nullopt);
}

TEST(EditorMaps, serveMapsInTheirOrderAndTextLast)
{
    using enum EditorMaps::Side;
    // A width and its placements, with the expected extent of the text and of each map as id, x
    // and width.
    struct Case {
        double width;
        std::vector<EditorMaps::Placement> placements;
        double textX, textWidth;
        std::vector<EditorMaps::Layout::Extent> maps;
    };
    // Maps take their width in the order given and the text gets the rest. At 100, "a" takes 90,
    // "b" the last 10 and the text 0. The first map on a side lies nearest the text: at 200,
    // leading maps of 20 and 30 stand at 30 and 0, and the text starts at 50. Results list the
    // leading side first. A map marked false is left out, and negative widths count as 0.
    const Case cases[]{
        {300, {}, 0, 300, {}},
        {-5, {{"a", trailing, 90, false}, {"b"}}, 0, 0, {{"b", 0, 0}}},
        {300, {{"a"}}, 0, 210, {{"a", 210, 90}}},
        {100, {{"a", trailing}, {"b", leading}}, 10, 0, {{"b", 0, 10}, {"a", 10, 90}}},
        {200, {{"a", leading, 20}, {"b", leading, 30}}, 50, 150, {{"a", 30, 20}, {"b", 0, 30}}},
        {200, {{"a", trailing, 20}, {"a", trailing, -1}, {"c", trailing, 30}}, 0, 150,
            {{"a", 150, 20}, {"a", 170, 0}, {"c", 170, 30}}},
    };
    for (const Case& expected : cases) {
        const EditorMaps::Layout layout(expected.width, expected.placements);
        EXPECT_EQ(layout.textX, expected.textX);
        EXPECT_EQ(layout.textWidth, expected.textWidth);
        EXPECT_EQ(layout.maps, expected.maps);
    }
}

TEST(Configuration, hashesAsItCompares)
{
    // Starts with the standard's hash, so each variant must differ from the standard and from the
    // variants before it.
    QSet<size_t> hashes{qHash(Configuration::standard())};
    for (const char* json : {R"({"text": {"fontFamily": "Menlo"}})", R"({"text": {"fontSize": 0}})",
             R"({"display": {"cursorShape": "block"}})", R"({"maps": []})", R"({"keyBindings": {"table": {}}})"}) {
        EXPECT_FALSE(hashes.contains(qHash(read(json)))) << json;
        hashes.insert(qHash(read(json)));
    }

    using namespace EditorKeys;
    // The name serves both as the command and as the key of its chord.
    const auto made = [](double size, const QString& name, const std::vector<Modifier>& modifiers) {
        return Configuration{.text = {.fontSize = size}, .keyBindings = {{{Command{name}, {Chord(name, modifiers)}}}}};
    };
    // The two differ in form only: 0.0 and -0.0, composed and decomposed é, and the order of the
    // modifiers. They compare equal, so their hashes must agree, or a QSet would keep both.
    const Configuration one = made(0.0, "\u00E9", {Modifier::shift, Modifier::command});
    const Configuration same = made(-0.0, "e\u0301", {Modifier::command, Modifier::shift});
    EXPECT_EQ(qHash(one, 7), qHash(same, 7));
    EXPECT_EQ((QSet{one, same}).size(), 1);
}
