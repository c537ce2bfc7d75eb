/*
 * Checks the logic behind a search bar without any window. A Bar holds a query and a replacement;
 * choices rewrite the query's mode and word flags, status describes the matches in a text, and
 * replaceOne gives the next edit and selection. The bar does not alter the text, so the caller
 * applies the edit and passes the new selection back in.
 */
#include "BrovikSearch/Bar.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Search;
using Mode = Query::Mode;

TEST(Bar, choosesWhatThePatternMeans)
{
    Bar bar{{"a", Mode::wildcard}};
    EXPECT_EQ(bar.choice(), Bar::Choice::contains);
    bar.setChoice(Bar::Choice::wholeWord);
    // Only the last two flags change, for the start and the end of a word; the wildcard mode
    // stays.
    EXPECT_EQ(bar.query, (Query{"a", Mode::wildcard, false, true, true}));
    bar.setChoice(Bar::Choice::regularExpression);
    EXPECT_EQ(bar.query, (Query{"a", Mode::regularExpression}));
    // A form of matching has no place in a regular expression, so this goes back to literal with
    // just the end flag.
    bar.setChoice(Bar::Choice::endingWith);
    EXPECT_EQ(bar.query, (Query{"a", Mode::literal, false, false, true}));
    bar.toggleKind(Bar::Kind::regex);
    EXPECT_EQ(bar.kind(), Bar::Kind::regex);
    bar.toggleKind(Bar::Kind::regex);
    EXPECT_EQ(bar.kind(), Bar::Kind::standard);
    // Going to regex and back must not lose the form chosen before.
    EXPECT_EQ(bar.matchForm(), Bar::MatchForm::endingWith);
}

TEST(Bar, saysWhichMatchIsSelected)
{
    // A match is counted as selected only if the selection covers it exactly: {1, 1} is the second
    // "a", while {1, 0} is a mere caret and gives the total.
    const struct {
        Query query;
        const char* text;
        TextRange selection;
        const char* status;
    } cases[]{
        {{""}, "aaa", {}, ""},
        {{"a"}, "aaa", {1, 1}, "2 of 3"},
        {{"a"}, "aaa", {1, 0}, "3 matches"},
        {{"a"}, "a", {}, "1 match"},
        {{"b"}, "a", {}, "No matches"},
        {{"(", Mode::regularExpression}, "a", {}, "Not a valid pattern"},
    };
    for (const auto& [query, text, selection, status] : cases)
        EXPECT_EQ((Bar{query}.status(text, selection).text(query.pattern)), status);
    // The pattern has no group called "name". That shows as a problem in the status, and
    // replaceOne throws instead of inserting the template.
    const Bar named{{"a", Mode::regularExpression}, "$name"};
    EXPECT_EQ((Bar::Status{.problem = named.templateProblem()}.text("a")), "Not a valid replacement");
    EXPECT_THROW(named.replaceOne("a", {0, 1}), Problem);
}

TEST(Bar, replacesOneMatchAfterAnother)
{
    const Bar bar{{"(\\d)x", Mode::regularExpression}, "x$1x"};
    QString text = "1x 2x";
    TextRange selection;
    QStringList seen;
    for (int press = 0; press < 4; ++press) {
        const auto step = bar.replaceOne(text, selection);
        ASSERT_TRUE(step);
        // The first press has no match selected, so it only selects one and brings no edit.
        if (step->edit)
            text = applyingEdits({*step->edit}, text);
        selection = step->selection;
        seen << QStringLiteral("%1 %2+%3").arg(text).arg(selection.start).arg(selection.length);
    }
    // What was replaced matches again, so the way goes round.
    EXPECT_EQ(seen, (QStringList{"1x 2x 0+2", "x1x 2x 4+2", "x1x x2x 1+2", "xx1x x2x 6+2"}));
    // With no match left, a caret stays behind the replacement.
    EXPECT_EQ((Bar{{"a"}, "b"}.replaceOne("a", {0, 1})->selection), (TextRange{1, 0}));
    EXPECT_EQ((Bar{{"a"}, "b"}.replaceOne("c", {0, 1})), std::nullopt);
}
