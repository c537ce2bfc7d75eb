/*
 * Runs the Markdown scanner over single lines and compares what described() writes: the coloured
 * runs and, behind an arrow, a state other than 0. The first test passes states as plain numbers.
 * The second builds a scanner with its own fence table and feeds the end state of one line into
 * the next, to see that the state of the inner language is kept inside that of the fence and is
 * given up when the fence closes.
 */
#include "BrovikSyntax/Languages/Markdown.h"

#include "BrovikSyntax/Languages/SwiftLanguage.h"
#include "Samples.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Syntax;

TEST(Markdown, findsBlocksAndSpans)
{
    const struct {
        QString text;
        std::string runs;
        // The state left by the line before, 0 if nothing is open. A comment leaves 1, three
        // backticks 8 and three tildes 9. A closing fence has to be at least as long as the
        // opening one, so with 10 three backticks are still code and five end it.
        int start = 0;
    } cases[]{
        {"# Title #", "punctuation[#] heading[Title] punctuation[#]"},
        {"> ## C#", "punctuation[>] punctuation[##] heading[C#]"}, {"# #", "punctuation[#] punctuation[#]"},
        {"#Title", ""}, {"####### x", ""}, {"- [ ] a", "punctuation[-] type[[ ]]"},
        {"2) [x] a", "punctuation[2)] keyword[[x]]"}, {"- [x]", "punctuation[-]"},
        {"> > - quote", "punctuation[>] punctuation[>] punctuation[-]"}, {"- - -", "punctuation[- - -]"},
        {"- - - x", "punctuation[-] punctuation[-] punctuation[-]"}, {"- ***  ", "punctuation[-] punctuation[***]"},
        {"    - x", "punctuation[-]"}, {"    # x", ""},
        {"[a]: dest 'title'", "punctuation[[] type[a] punctuation[]] punctuation[:] string[dest] string['title']"},
        {"[a]: dest word", ""}, {"[a]:", ""}, {"[^1]: note", ""},
        {"[text](dest \"t\")",
            "punctuation[[] link[text] punctuation[]] punctuation[(] string[dest] string[\"t\"] punctuation[)]"},
        {"![a][ref]", "punctuation[!] punctuation[[] link[a] punctuation[]] punctuation[[] type[ref] punctuation[]]"},
        {"[text] \\[a](b) [c](d", ""}, {"<ab:cd> <a:b> <ab:> <ab:c d>", "link[<ab:cd>]"},
        {"*a* __b__", "punctuation[*] emphasis[a] punctuation[*] punctuation[__] emphasis[b] punctuation[__]"},
        {"* a*", "punctuation[*]"}, {"snake_case_name _a_b ****x**** *c \\* *", ""},
        {"``a`b`` `c", "punctuation[``] string[a`b] punctuation[``]"}, {"*a <!-- b", "comment[<!-- b] > 1"},
        {"b --> *c*", "comment[b -->] punctuation[*] emphasis[c] punctuation[*]", 1}, {"~~~", "punctuation[~~~] > 9"},
        {"```unheard of", "punctuation[```] type[unheard of] > 8"}, {"``` a`b", ""}, {"- ```", "punctuation[-]"},
        {"# x", "string[# x] > 10", 10}, {"```", "string[```] > 10", 10}, // opened by four
        {"  ````` ", "punctuation[`````]", 10}, {"1. a", "punctuation[1.]", 5}, // no state of this language
    };
    for (const auto& [text, runs, start] : cases)
        EXPECT_EQ(described(Markdown(), text, start), runs) << text.toStdString();
}

TEST(Markdown, hasCodeColouredByTheLanguageThatTheFenceNames)
{
    /// Leaves open whatever number it reads.
    class Echo : public Language {
        QString name() const override { return {}; }
        std::optional<QString> lineComment() const override { return {}; }
        bool isProse() const override { return false; }
        Line scanLine(QStringView text, State start) const override
        {
            // An empty line hands its start state on, which shows whether the number stored a line
            // earlier comes back whole. Text that is no number gives 0.
            return {{}, {text.isEmpty() ? start.rawValue : text.toLongLong()}};
        }
    };
    // Both entries claim "sw" and the first one gets it, as the colours of "let" show below. Names
    // match in either case, and the word behind the name is ignored.
    const Markdown markdown{Markdown::FenceTable{{
        {{"Swift", "sw"}, std::make_shared<SwiftLanguage>()},
        {{"sw", "echo"}, std::make_shared<Echo>()},
    }}};
    const auto scan
        = [&markdown](const char* text, State start) { return markdown.scanLine(QString(text), start).endState; };

    const State swift = scan("~~~~ SW more", State::initial);
    // The first 26 characters are just the two runs. The cut drops the arrow and the state, whose
    // number is of no interest here.
    EXPECT_EQ(described(markdown, "let a /* b", swift.rawValue).substr(0, 26), "keyword[let] comment[/* b]");
    const State inComment = scan("let a /* b", swift);
    EXPECT_EQ(described(markdown, "c */ let", inComment.rawValue).substr(0, 26), "comment[c */] keyword[let]");
    // Once the inner comment is closed the state equals the one right behind the opening fence, so
    // equal situations have equal states.
    EXPECT_EQ(scan("c */", inComment), swift);
    // The fence is looked for before the inner language gets the line, so even an open comment
    // can't swallow it. No arrow follows: nothing is left open.
    EXPECT_EQ(described(markdown, "~~~~", inComment.rawValue), "punctuation[~~~~]");

    const State echo = scan("```echo", State::initial);
    // Besides -1 these are the ends of a signed number of 40 bits, 2^39 - 1 and -2^39. Each has to
    // differ from the state of the bare fence and survive an empty line.
    for (const char* state : {"-1", "549755813887", "-549755813888"}) {
        EXPECT_NE(scan(state, echo), echo);
        EXPECT_EQ(scan("", scan(state, echo)), scan(state, echo)) << state;
    }
    EXPECT_EQ(scan("549755813888", echo).rawValue, 8); // more than can be stored: plain code from here on
    // The shift leaves 1 only if bit 62 is set and the sign bit is not. The state 8 of a fence in
    // an unknown language would give 0.
    EXPECT_EQ(Markdown().scanLine(u"```py", State::initial).endState.rawValue >> 62, 1) << "the catalogue's languages";
}
