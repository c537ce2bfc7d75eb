/*
 * Checks literal, regular-expression and wildcard searching through tables of a query, a text and
 * the expected ranges. A Finder is built from a Query, and its matches, hits, stepping and
 * replacements are all read from that one object. ResultList then condenses a Finder's hits into
 * rows for display. Offsets and lengths count UTF-16 units, so an emoji outside the basic plane
 * takes two and a combining accent takes one of its own.
 */
#include "BrovikSearch/Finder.h"
#include "BrovikSearch/ResultList.h"
#include "BrovikSearch/Wildcard.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Search;
using Mode = Query::Mode;

/// Each match as "start+length", in order.
static std::string places(const Query& query, const QString& text)
{
    QStringList places;
    for (const Match& match : Finder(query).matches(text).list)
        places << QStringLiteral("%1+%2").arg(match.range.start).arg(match.range.length);
    return places.join(u' ').toStdString();
}

TEST(Finder, findsWhatEachKindOfQueryMeans)
{
    // Names for the bare flags that follow the mode in a Query, so that the rows below can be
    // read.
    constexpr bool exactCase = true, start = true, end = true;
    const struct {
        Query query;
        QString text;
        const char* places;
    } cases[]{
        {{"aa"}, "aaa", "0+2"},
        {{""}, "abc", ""},
        {{"a.b"}, "axb A.B", "4+3"},
        {{"a.b", Mode::literal, exactCase}, "A.B a.b", "4+3"},
        {{"wood", Mode::literal, exactCase}, "wo Wood woo wood", "12+4"},
        {{"cat", Mode::literal, false, start, end}, "cats cat_ concat Cat", "17+3"},
        {{"cat", Mode::literal, false, start}, "concat cats", "7+3"},
        {{"cat", Mode::literal, false, start, end}, QStringLiteral("cat\u0301 écat cat"), "10+3"},
        // However accents are stored, but never without them.
        {{QStringLiteral("é")}, QStringLiteral("e\u0301 É e"), "0+2 3+1"},
        {{QStringLiteral("cafe\u0301")}, QStringLiteral("a CAFÉ"), "2+4"},
        {{"e"}, QStringLiteral("e\u0301e"), "2+1"},
        {{QStringLiteral("\u0301")}, QStringLiteral("e\u0301"), ""},
        {{QStringLiteral("👋")}, QStringLiteral("👋🏽 👋"), "5+2"},
        {{QStringLiteral("страна")}, QStringLiteral("Моя СТРАНА"), "4+6"},
        {{QStringLiteral("Waſſer")}, QStringLiteral("Waſſer wasser"), "0+6 7+6"},
        {{QStringLiteral("Waſſer")}, "WASSER", "0+6"},
        {{"e", Mode::regularExpression}, QStringLiteral("e\u0301e"), "2+1"},
        {{"x*", Mode::regularExpression}, QStringLiteral("xe\u0301"), "0+1 1+0 3+0"},
        {{"^b$", Mode::regularExpression}, "a\nb\r\nB", "2+1 5+1"},
        {{"cat|dog", Mode::regularExpression, false, start, end}, "catdog dog", "7+3"},
        {{"(?<=a)b", Mode::regularExpression}, "bab", "2+1"},
        {{"a*c", Mode::wildcard}, "abcbc a\nc", "0+3"},
        {{"a*b*c", Mode::wildcard}, "a1b2c3c", "0+5"},
        {{"f?.t", Mode::wildcard}, "f\n.t fx.t fxxt", "5+4"},
        {{"**", Mode::wildcard}, "abc", ""},
        {{"\\*\\", Mode::wildcard}, "a*\\", "1+2"},
    };
    for (const auto& [query, text, expected] : cases)
        EXPECT_EQ(places(query, text), expected) << query.pattern.toStdString() << " in " << text.toStdString();
}

// An invalid pattern is refused as soon as the Finder is made. A named group in a replacement is
// refused when it is used.
TEST(Finder, tellsWhyAPatternOrAReplacementIsRefused)
{
    try {
        Finder({"(a", Mode::regularExpression});
        FAIL();
    } catch (const Problem& problem) {
        EXPECT_TRUE(problem.message().startsWith("Not a valid pattern: "));
    }
    // The second value is the name that namedGroup should report, or nullptr for none. Numbers, a
    // lone or final $ and an escaped \$ name no group. A name ends at the first character that
    // can't belong to it, so "a$name1-" gives "name1", and braces are reported along with what
    // they hold.
    const std::pair<const char*, const char*> named[]{
        {"$1 $12 $ \\$a $", nullptr}, {"a$name1-", "name1"}, {"$_", "_"}, {"${1}x", "{1}"}, {"${a", "{a"}};
    for (const auto& [replacement, group] : named)
        EXPECT_EQ(Finder::namedGroup(replacement), group ? std::optional<QString>(group) : std::nullopt) << replacement;
    // The text is empty and has no match, so the exception shows that the replacement is checked
    // even when nothing would be replaced.
    EXPECT_THROW(Finder({"a", Mode::regularExpression}).replaceAll("", "$a"), Problem);
}

// A search that is given up keeps what it found up to then and says so through isStopped.
// Replacing throws instead, because a text replaced in part would look like a finished one.
TEST(Finder, doesNotPassOffASearchGivenUpAsFinished)
{
    // The nested repetition can split a run of "a" in exponentially many ways, and the final "!"
    // makes each of them fail. The leading "b" matches first, so there is one hit before the
    // matcher gives up.
    const Finder finder({"b|(a+)+$", Mode::regularExpression});
    const QString text = "b" + QString(40'000, 'a') + "!";
    EXPECT_TRUE(finder.matches(text).isStopped);
    EXPECT_EQ(finder.hits(text).list.size(), 1);
    EXPECT_THROW(finder.replaceAll(text, "x"), Problem);
}

TEST(Finder, stepsThroughMatchesAndGoesRound)
{
    struct Step {
        Query query;
        QString text;
        TextRange selection;
        // Start of the match expected in each direction, with -1 for none.
        qsizetype next, previous;
    };
    // Both directions wrap at the ends. A match that the selection touches without enclosing is
    // passed over: with the caret at 4, inside the match at 3, next gives 6 and previous gives 0.
    // An empty match right at the caret is skipped too, or stepping through "\\b" would never move
    // on.
    const Step steps[]{
        {{"ab"}, "ab ab ab", {0, 2}, 3, 6},
        {{"ab"}, "ab ab ab", {6, 2}, 0, 3},
        {{"ab"}, "ab ab ab", {4, 0}, 6, 0},
        {{"aa"}, "aaaa", {1, 0}, 2, 2}, // found from the start, not from the selection
        {{"\\b", Mode::regularExpression}, "a b", {1, 0}, 2, 0},
        {{"x"}, "ab", {0, 0}, -1, -1},
    };
    const auto start = [](const std::optional<Match>& match) { return match ? match->range.start : -1; };
    for (const Step& step : steps) {
        const Finder finder(step.query);
        const auto place = step.query.pattern.toStdString() + " at " + std::to_string(step.selection.start);
        EXPECT_EQ(start(finder.next(step.text, step.selection)), step.next) << place;
        EXPECT_EQ(start(finder.previous(step.text, step.selection)), step.previous) << place;
    }
}

// "\r\n" is one line break and a lone "\r" is another, while a form feed stays within its line.
// The second hit starts at 9 in the text and its line starts at 5, hence 4 within the line.
TEST(Finder, hitsKnowTheirLines)
{
    const QString text = "one\r\ntwo one\rone\ftail\none";
    const auto hits = Finder({"one"}).hits(text).list;
    const QList<Hit> expected{
        {{0, 3}, 0, "one", {0, 3}},
        {{9, 3}, 1, "two one", {4, 3}},
        {{13, 3}, 2, "one\ftail", {0, 3}},
        {{22, 3}, 3, "one", {0, 3}},
    };
    EXPECT_EQ(hits, expected);

    // The match covers "e", the break and "t". Its range in the line is cut to the "e", and since
    // the hit's line doesn't hold the whole match, no replacement can be worked out from the hit
    // alone.
    const auto across = Finder({"e\\r\\nt", Mode::regularExpression}).hits(text).list;
    ASSERT_EQ(across.size(), 1);
    EXPECT_EQ(across[0].rangeInLine, (TextRange{2, 1}));
    EXPECT_EQ(Finder({"e\\r\\nt", Mode::regularExpression}).replacementForHit(across[0], "x"), std::nullopt);

    const QString minified(10'000, 'a');
    const auto many = Finder({"a"}).hits(minified).list;
    // Comparing the data pointers shows that the first and last hit share one string. With a copy
    // for each hit, this line would take 10,000 times 10,000 characters.
    EXPECT_EQ(many.front().lineText.constData(), many.back().lineText.constData()) << "a copy for each hit";
}

// $1 and \$ have a meaning only for regular expressions; literal and wildcard queries insert them
// as they stand.
TEST(Finder, replacesByTemplateInRegularExpressionsOnly)
{
    const struct {
        Query query;
        const char *text, *replacement, *result;
    } cases[]{
        {{"(\\w)(\\d)", Mode::regularExpression}, "a1 b2", "$2$1", "1a 2b"},
        {{"a", Mode::literal}, "banana", "$1", "b$1n$1n$1"},
        {{"a*b", Mode::wildcard}, "a-b", "\\$1", "\\$1"},
        {{"(?<=a)b", Mode::regularExpression}, "ab b", "$0$0", "abb b"},
        {{"x"}, "abc", "y", "abc"},
    };
    for (const auto& [query, text, replacement, result] : cases) {
        const Finder finder(query);
        EXPECT_EQ(finder.replaceAll(text, replacement).text, result) << text;
        for (const Hit& hit : finder.hits(text).list) {
            // A hit carries its line, so its replacement must equal the one worked out from the
            // full text. The lookbehind row depends on this: the "b" alone, without the "a" before
            // it, would not match.
            const auto alone = finder.replacementForRange(text, hit.range, replacement);
            EXPECT_EQ(finder.replacementForHit(hit, replacement), alone) << text;
        }
    }
    EXPECT_EQ(Replaced::summary(0), "Nothing replaced");
    EXPECT_EQ(Replaced::summary(1), "Replaced 1 match");
}

TEST(Finder, searchesDocumentsUntilCancelled)
{
    const std::vector<Document> documents{{"a", "x"}, {"b", "y"}, {"c", "xx"}};
    int asked = 0;
    const Results all = Finder({"x"}).results(documents, [] { return false; });
    EXPECT_EQ(all.matchCount(), 3);
    EXPECT_TRUE(all.isComplete);
    // Answers false twice and true from the third question on. By then the match in "a" has been
    // collected, and it is kept with isComplete false.
    const Results some = Finder({"x"}).results(documents, [&] { return ++asked > 2; });
    EXPECT_EQ(some.files.size(), 1);
    EXPECT_FALSE(some.isComplete);
    // "b" has no match and therefore yields no change at all.
    EXPECT_EQ(Finder({"x"}).changes(documents, "z"), (std::vector<Change>{{"a", "x", "z", 1}, {"c", "xx", "zz", 2}}));
}

// Rows stand for lines, and here each line has one match, so 250 matches leave 50 beyond the limit
// of 200 rows.
TEST(ResultList, condensesManyAndLongLines)
{
    const ResultList many = ResultList::build(QString("ab\n").repeated(250), Finder({"b"}));
    EXPECT_EQ(many.rows.size(), 200);
    EXPECT_EQ(many.notShownMatchCount(), 50);
    EXPECT_EQ(many.summary(), "250 matches on 250 lines. Showing the first 200 lines; 50 more lines are not shown.");
    EXPECT_EQ(many.rows[1].label(), "Line 2, 1 match: ab");

    const QString line = QString(500, '-') + "b" + QString(499, '-');
    const ResultList wide = ResultList::build(line, Finder({"b"}));
    ASSERT_EQ(wide.rows.size(), 1);
    // The line has 1,000 characters with the match at 500. The row keeps 240 of them, starting 60
    // before the match, and the leading ellipsis shifts the range by one more: 500 - 440 + 1 = 61.
    EXPECT_EQ(wide.rows[0].text, QStringLiteral("…") + line.sliced(440, 240) + QStringLiteral("…"));
    EXPECT_EQ(wide.rows[0].ranges, (std::vector<TextRange>{{61, 1}}));

    // Empty matches get rows as well, and the range at 2 lies before the "\r", which is not part
    // of the line.
    const ResultList ends = ResultList::build("ab\r\nb", Finder({"$", Mode::regularExpression}));
    ASSERT_EQ(ends.rows.size(), 2);
    EXPECT_EQ(ends.rows[0].ranges, (std::vector<TextRange>{{2, 0}}));
}
