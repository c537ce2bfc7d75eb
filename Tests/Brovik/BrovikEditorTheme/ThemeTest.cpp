/*
 * Checks that theme colours survive being read and written, that a role without a colour still
 * gets one, and that contrasts are measured as expected. A theme is a name, a dark flag and a map
 * from role names to colours; setting() returns a changed copy, and the tests build their variants
 * from the built-in themes with it. The contrast figures depend on the colours of those themes, so
 * changing one there means working them out again here.
 */
#include "BrovikEditorTheme/Theme.h"

#include "BrovikSyntax/Highlighting.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Editor;
using Colour = Theme::Colour;
using enum Theme::Role;

TEST(ThemeColour, isReadAndWritten)
{
    const std::pair<const char*, const char*> cases[]{
        {"#1e1E1e", "#1E1E1E"},
        {"#0A64D640", "#0A64D640"},
        {"#0A64D6FF", "#0A64D6"},
        {"#0A0B0C00", "#0A0B0C00"},
    };
    for (const auto& [text, written] : cases) {
        ASSERT_TRUE(Colour::parse(text)) << text;
        EXPECT_EQ(Colour::parse(text)->hex(), written);
    }
    // Several of these would pass a lenient number parser, such as the signs, the blanks and the
    // digits that are not ASCII; the length alone does not decide.
    for (const char* text : {"", "#", "1E1E1E", "1E1E1E7", "#FFF", "#FFFFF", "#FFFFFFF", "#GG0000", "#+F+F+F",
             "#-1-1-1", "# F F F", "#00000é", "#١١١١١١"})
        EXPECT_FALSE(Colour::parse(text)) << text;
}

TEST(Theme, hasAColourForEverything)
{
    const Theme empty{"Empty", true, {}};
    // A role without a colour falls back: white for the cursor of an empty dark theme, and the
    // text colour for the background once text is set.
    EXPECT_EQ(empty.colour(cursor), Colour(0xFFFFFF));
    const Theme withText = empty.setting(Theme::Role::text, Colour(0x123456));
    EXPECT_EQ(withText.colour(background), Colour(0x123456));
    EXPECT_EQ(withText.missingRoles().size(), 26);
    EXPECT_TRUE(empty.colours.empty());
    EXPECT_TRUE(Theme::light().missingRoles().empty() && Theme::dark().missingRoles().empty());

    using BrovikKit::Syntax::Kind;
    for (const Kind& kind : {Kind::keyword, Kind::string, Kind::number, Kind::comment, Kind::type, Kind::function,
             Kind::punctuation, Kind::operatorSymbol, Kind::heading, Kind::link, Kind::emphasis})
        EXPECT_TRUE(forSyntaxKind(kind.name)) << kind.name.toStdString();
    EXPECT_FALSE(forSyntaxKind(Kind::plain.name));
}

TEST(Theme, staysTheSameInJson)
{
    // An unknown name such as "caret" is kept through JSON, and a missing role stays missing
    // instead of being written with its fallback.
    Theme theme = Theme::dark();
    theme.colours.emplace("caret", Colour(1));
    theme.colours.erase("cursor");
    const auto read = [](const QByteArray& text) { return Platform::decodeJson<Theme>(Platform::parseJson(text)); };
    EXPECT_EQ(read(Platform::writeJson(encode(theme))), theme);
    EXPECT_EQ(theme.missingRoles(), std::vector{cursor});

    // The message begins with the path to the fault, as in "colours.text", when the fault lies in
    // a value.
    const std::pair<const char*, const char*> faults[]{
        {R"({"name": "a", "isDark": true})", "“colours” is missing"},
        {R"({"name": "a", "isDark": 1, "colours": {}})", "isDark: true or false is expected"},
        {R"({"name": "a", "isDark": true, "colours": {"text": "#12"}})",
            "colours.text: \"#12\" is not #RRGGBB or #RRGGBBAA"},
    };
    for (const auto& [text, message] : faults) {
        try {
            read(text);
            ADD_FAILURE() << text;
        } catch (const Platform::JsonError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(Theme, isMeasuredByItsContrasts)
{
    const struct {
        const Theme& theme;
        // The keys are positions in contrasts(), so a rule added in front shifts them.
        std::map<int, double> ratios; ///< by rule
        double hitInLine, selectedHit, hit;
    } cases[]{
        {Theme::light(), {{0, 13.08}, {12, 15.80}}, 12.42, 9.10, 1.21},
        {Theme::dark(), {{12, 11.25}, {14, 6.26}}, 9.46, 5.77, 1.19},
    };
    for (const auto& [theme, ratios, hitInLine, selectedHit, hit] : cases) {
        EXPECT_TRUE(theme.contrastFailures().empty());
        for (const auto& [rule, ratio] : ratios)
            EXPECT_NEAR(theme.contrasts().at(rule).ratio, ratio, 0.005) << rule;
        EXPECT_NEAR(theme.layeredContrasts()[0].ratio, hitInLine, 0.005);
        EXPECT_NEAR(theme.layeredContrasts()[1].ratio, selectedHit, 0.005);
        // The low contrast of a search hit, about 1.2, is measured apart and does not appear among
        // the failures.
        EXPECT_NEAR(theme.searchHitContrast(), hit, 0.005);
    }
    EXPECT_EQ(Theme("Empty", false, {}).contrastFailures().size(), 32);
    // With an alpha of 0 the red does not count: the cursor looks like the background, a ratio of
    // 1 where 3 is needed.
    const Theme invisible = Theme::light().setting(cursor, Colour(0xFF0000, 0));
    EXPECT_EQ(invisible.contrastFailures(), (std::vector<Theme::Contrast>{{cursor, background, 1, 3}}));
}

TEST(Theme, hashesByItsColours)
{
    const Theme changed = Theme::light().setting(cursor, Colour(0x123456));
    EXPECT_NE(qHash(changed), qHash(Theme::light()));
    EXPECT_EQ(qHash(changed.setting(cursor, Theme::light().colour(cursor))), qHash(Theme::light()));
}
