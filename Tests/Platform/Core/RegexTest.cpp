/*
 * Checks searching, groups, templates and error texts, and the limit at which a costly search
 * gives up. A failed find() alone does not tell a missing match from a stopped search; isStopped()
 * does, and replaceAll() then returns no text at all.
 */
#include "Core/Regex.h"

#include <gtest/gtest.h>

using namespace Platform;

static QStringList allMatches(const Regex& regex, const QString& text)
{
    QStringList found;
    RegexSearch search(regex, text);
    for (bool more = search.find(0); more; more = search.findNext())
        found << text.sliced(search.range().start, search.range().length);
    return found;
}

TEST(Regex, findsAllMatches)
{
    EXPECT_EQ(allMatches(Regex("(?<=\\d )[a-z]+"), "1 one 2 two"), QStringList({"one", "two"}));
    EXPECT_EQ(allMatches(Regex("^\\w+", {.ignoresCase = true, .anchorsMatchLines = true}), "ab c\nde"),
        QStringList({"ab", "de"}));
    EXPECT_EQ(allMatches(Regex("^\\w+"), "ab c\nde"), QStringList({"ab"}));
    // After "xx" there is an empty match before the hand and one at the end, but none inside the
    // hand with its skin tone, which is one visible character.
    EXPECT_EQ(allMatches(Regex("x*"), QStringLiteral("xx👋🏽")), QStringList({"xx", "", ""}));
    // The \E in the text would end a quotation made with \Q, so escaped() has to cope with it.
    EXPECT_EQ(allMatches(Regex(Regex::escaped("a.[1]\\E-$")), "a.[1]\\E-$ ab1"), QStringList({"a.[1]\\E-$"}));
}

TEST(Regex, seesWhatLiesAroundARange)
{
    const QString text = "catcat cat";
    RegexSearch word(Regex("\\bcat\\b"), text);
    // The range is the second "cat" of "catcat": the pattern sees the letter before it.
    EXPECT_FALSE(word.matches({3, 3})); // a word does not begin there
    EXPECT_TRUE(word.matches({7, 3}));
    RegexSearch start(Regex("^cat"), text);
    EXPECT_FALSE(start.find(3));
    RegexSearch greedy(Regex("(c\\w+)"), text);
    // Left alone, the group would take all of "catcat"; the end of the range holds it to three
    // letters.
    EXPECT_TRUE(greedy.matches({0, 3}));
    EXPECT_EQ(greedy.group(1), (TextRange{0, 3}));
}

TEST(Regex, fillsTemplates)
{
    // The pattern has three groups, so $12 is group 1 followed by a 2. Group 3 takes no part in
    // the match, and it gives nothing, like the missing $4 and $5. A dollar without a number
    // stays.
    const std::pair<const char*, const char*> cases[]{
        {"$2 $1", "Ada Lovelace"},
        {"<$0>", "<Lovelace, Ada>"},
        {"$1$3$4$5!", "Lovelace!"},
        {"$12", "Lovelace2"},
        {"\\$1 costs 5$ \\\\", "$1 costs 5$ \\"},
        {"$x$", "$x$"},
    };
    for (const auto& [replacement, result] : cases)
        EXPECT_EQ(Regex("(\\w+), (\\w+)(;)?").replaceAll("Lovelace, Ada", replacement), result);
    EXPECT_EQ(Regex("[ \\t]{2,}").replaceAll("a  b \t c", " "), "a b c");
}

TEST(Regex, tellsAStoppedSearchFromOneWithoutAMatch)
{
    const QString letters = QString(40'000, 'a') + '!';
    // A run of letters can be divided among the nested repeats in exponentially many ways, and all
    // fail at the exclamation mark.
    RegexSearch endless(Regex("(a+)+$"), letters);
    EXPECT_FALSE(endless.find(0));
    EXPECT_TRUE(endless.isStopped());
    const QString millions(5'000'000, 'a');
    RegexSearch deep(Regex("(?:a|b)*c"), millions);
    EXPECT_FALSE(deep.find(0));
    EXPECT_TRUE(deep.isStopped());
    RegexSearch none(Regex("b"), letters);
    EXPECT_FALSE(none.find(0) || none.isStopped());
    EXPECT_FALSE(Regex("(a+)+$").replaceAll(letters, "").has_value());
}

TEST(Regex, saysWhatIsWrongWithAPattern)
{
    EXPECT_THROW(Regex("*"), RegexError);
    try {
        Regex regex("ab(c");
        ADD_FAILURE();
    } catch (const RegexError& error) {
        // The place is the end of the pattern, where the partner is missed, not the parenthesis
        // itself.
        EXPECT_STREQ(error.what(), "a parenthesis has no partner, at character 4");
    }
}

TEST(Regex, hasOneBudgetForATextThatGrowsWithIt)
{
    const Regex endless("(a+)+$|b");
    // One budget covers the whole replacement, not each match anew.
    EXPECT_FALSE(endless.replaceAll(QString("aaaaaaaaaaaaaaaaaa!b").repeated(200), "").has_value());
    EXPECT_FALSE(endless.replaceAll(QString("aaaaaaaaaaa!b").repeated(20'000), "").has_value()) << "many small costs";
    // Lines without a match cost up to some 5000 steps each, 25 million in all. That is honest
    // work for half a million characters, so the budget has to allow it.
    const QString lines = (QString(100, 'x') + '\n').repeated(5000);
    EXPECT_EQ(Regex(".*?zlib").replaceAll(lines + "zlib", ""), lines);
}
