/*
 * Scans single Swift lines and compares runs and end states. A positive state counts the comments
 * still open, as they nest; a negative one is an open text of several lines, -1 without # and one
 * less for each #.
 */
#include "BrovikSyntax/Languages/SwiftLanguage.h"
#include "Samples.h"

#include <gtest/gtest.h>

TEST(SwiftLanguage, knowsNestedCommentsRawTextsAndNames)
{
    // A raw text ends only at a quote with as many # as it began with, so -3 goes on past """# and
    // stops at """##. A backslash escapes there only with the same number of # behind it.
    const struct {
        QString text;
        std::string runs;
        int start = 0;
    } cases[]{
        {"let x = foo(bar) // done", "keyword[let] function[foo] comment[// done]"},
        {"String(42) print (x) init(", "type[String] number[42] keyword[init]"},
        {"/* a /* b */ c", "comment[/* a /* b */ c] > 1"},
        {"/* a /* b", "comment[/* a /* b] > 2"},
        {"", "> 2", 2},
        {"d */ */ e()", "comment[d */ */] function[e]", 2},
        {R"(x = """)", R"(string["""] > -1)"},
        {R"(text \""" ")", R"(string[text \""" "] > -1)", -1},
        {R"(""" 1)", R"(string["""] number[1])", -1},
        {R"(##""" a """#)", R"(string[##""" a """#] > -3)"},
        {R"(\#""" """## if)", R"(string[\#""" """##] keyword[if])", -3},
        {R"(#"a"b"#)", R"(string[#"a"b"#])"},
        {R"("a"b")", R"(string["a"] string["])"},
        {R"(#"a\"# 1)", R"(string[#"a\"#] number[1])"},
        {R"(#"a\#"#"# 1)", R"(string[#"a\#"#"#] number[1])"},
        {R"("a\" b" "abc)", R"(string["a\" b"] string["abc])"},
        {R"("a\)", R"(string["a\])"},
        {"#if DEBUG ##x # ##", "keyword[#if] type[DEBUG] keyword[#x]"},
        {"@MainActor func f() @ `default`", "keyword[@MainActor] keyword[func] function[f] keyword[default]"},
        {"0x1p3 _let", "number[0x1]"},
    };
    for (const auto& [text, runs, start] : cases)
        EXPECT_EQ(described(BrovikKit::Syntax::SwiftLanguage(), text, start), runs) << text.toStdString();
    // Adding or dropping a keyword has to be matched by this number.
    EXPECT_EQ(BrovikKit::Syntax::SwiftLanguage::keywords().size(), 73);
}
