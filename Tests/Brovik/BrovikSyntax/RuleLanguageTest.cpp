/*
 * Scans single lines with scanners made from a handful of rules, and with the YAML one that is
 * built around such rules. Each case names the line, the state it starts in and the text that
 * described() makes of the result.
 */
#include "BrovikSyntax/Languages/YAML.h"
#include "Samples.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Syntax;

TEST(RuleLanguage, findsCommentsStringsNumbersAndKeywords)
{
    const RuleLanguage& generic = RuleLanguage::generic();
    const RuleLanguage& cStyle = RuleLanguage::cStyle();
    // The empty marker has to be ignored, as it would match at any place. "--[[" also begins with
    // "--", and the block has to win.
    const RuleLanguage lua{{.lineComments = {"", "--"}, .blockCommentOpen = "--[[", .blockCommentClose = "]]"}};
    const RuleLanguage longMarker{{.lineComments = {"/**"}, .blockCommentOpen = "/*", .blockCommentClose = "*/"}};
    const RuleLanguage halfBlock{{.blockCommentOpen = "(*", .keywords = {"if"}, .colorsNumbers = false}};
    // A point or an exponent belongs to a number only with a digit behind it: "1.e5" and "1e" both
    // give 1, and ".5" gives 5.
    const struct {
        const RuleLanguage& language;
        QString text;
        std::string runs;
        int start = 0;
    } cases[]{
        {generic, "a #include", "comment[#include]"}, {cStyle, "#include <x>", ""},
        {cStyle, "😀 int x = 0x1F; // n", "keyword[int] number[0x1F] comment[// n]"},
        {cStyle, "/* a", "comment[/* a] > 1"}, {cStyle, "", "> 1", 1},
        {cStyle, "b */ int", "comment[b */] keyword[int]", 1},
        {cStyle, R"(s = 'it\'s' "'//)", R"(string['it\'s'] string["'//])"},
        {cStyle, "1.5e-3 1.e5 1e .5 0b102 0x 1_0.0_1E+7",
            "number[1.5e-3] number[1] number[1] number[5] number[0b102] "
            "number[0x] number[1_0.0_1E+7]"},
        {cStyle, "1if iffy _if IF", "number[1] keyword[if]"},
        {lua, "--[[ a ]] -- b", "comment[--[[ a ]]] comment[-- b]"}, {longMarker, "/** a */ 1", "comment[/** a */ 1]"},
        {halfBlock, "(* 7 1if", "keyword[if]", 1}, // without a comment in blocks none can be open
    };
    for (const auto& [language, text, runs, start] : cases)
        EXPECT_EQ(described(language, text, start), runs) << text.toStdString();
}

TEST(YAML, takesBlockScalarsAsOneText)
{
    const YAML yaml{RuleLanguage{{.lineComments = {"#"}, .quotes = "\"'"}}};
    // Runs need not be in the order of the line: the block marker comes behind the comment that
    // follows it.
    const struct {
        QString text;
        std::string runs;
        // The states fit one more than the least indentation of the text: "key: |" leaves 2, so
        // "other" at column 0 ends the block, while a bare "|" leaves 1 and takes text at column
        // 0. In "- item: >-" the key is at column 2, hence 4.
        int start = 0;
    } cases[]{
        {"key: |", "operatorSymbol[|] > 2"},
        {"  # text", "string[# text] > 2", 2},
        {"   ", "> 2", 2},
        {"other: 1", "number[1]", 2},
        {"- item: >-", "operatorSymbol[>-] > 4"},
        {"- |", "operatorSymbol[|] > 2"},
        {"|", "operatorSymbol[|] > 1"},
        {"text", "string[text] > 1", 1},
        {"---", "", 1},
        {"key: |2- # note", "comment[# note] operatorSymbol[|2-] > 2"},
        {"key: &anchor !tag |", "operatorSymbol[|] > 2"},
        {"key: text |", ""},
        {"key: |0", "number[0]"},
        {"key: 'a |", "string['a |]"},
    };
    for (const auto& [text, runs, start] : cases)
        EXPECT_EQ(described(yaml, text, start), runs) << text.toStdString();
}
