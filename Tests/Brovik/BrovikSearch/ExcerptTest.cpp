/*
 * Compares a search in pieces with a search in the whole text. The helper cuts UTF-8 bytes at line
 * ends and adds them to an Excerpt one after another; its hits must equal those the Finder finds
 * in the decoded whole. Queries in three modes run over random texts made of awkward words. A last
 * test makes sure that common queries find their match by way of the pieces.
 */
#include "BrovikSearch/Excerpt.h"

#include <gtest/gtest.h>
#include <random>

using namespace BrovikKit::Search;
using Mode = Query::Mode;

/// In pieces of any number of lines.
static Found<Hit> hitsInPieces(const Finder& finder, const QByteArray& bytes, std::mt19937& random)
{
    Excerpt excerpt(finder);
    for (qsizetype start = 0, end; start < bytes.size(); start = end) {
        // Looks for a line break from a random offset on and ends the piece just behind it. If
        // none is found, -1 + 1 = 0 stands for the rest of the text.
        end = bytes.indexOf('\n', start + random() % 400) + 1;
        end = end ? end : bytes.size();
        // The flag marks the last piece and is true exactly once, but a text without bytes adds no
        // piece at all.
        excerpt.add(bytes.sliced(start, end - start), end == bytes.size());
    }
    // Some queries cannot be answered line by line, and the Excerpt says so. The whole text is
    // searched then, which makes both sides of the comparison the same search.
    return excerpt.needsWholeText() ? finder.hits(*Platform::decodeUtf8(bytes)) : excerpt.hits();
}

TEST(Excerpt, findsWhatTheWholeTextHolds)
{
    // Picked to clash at their seams: letters that match others when case is ignored, accents that
    // join the character before, and several kinds of line ends.
    const QByteArrayList words{"ab", "AB", "a", "b", "c", "ss", "ß", "ſ", "K", "é", "e\u0301", "\u0301", "👋", "\uFEFF",
        " ", "*", "\n", "\r", "\r\n", "\u2028", "\t", QByteArray(70, '-')};
    const std::pair<Mode, QStringList> patterns[]{
        {Mode::literal, {"ab", "b", "ss", "a\nb", "\r\n", "é", "aſ", "é\n", "\uFEFFa", ""}},
        {Mode::wildcard, {"a*b", "*ss", "?ab", "a\\*", "é?b", "*"}},
        {Mode::regularExpression,
            {"ab", "ab?c*", "ab{0}c", "ss", "k", "^ab$", "ab|c", "(ab|c)b", "(?:ab)?c", "(?i)ab", "(?x)a b", "a(?s:.)b",
                "a\\s+b", "a[^c]b", "a[\\t-z]", "a[\\s]", "a[]b]", "a[b\\]c]", "a[[:space:]]b", "a\\nb", "a\\x0a",
                "\\Aab", "ab\\z", "\\Qa*\\E", "(?<=\\s)ab", "(?<!c)ab(?=c)", "\\bab\\b", "a\\*", "a\\W", "(a)\\1",
                "b.*é"}},
    };
    // A fixed seed gives the same texts and cuts in each run, so a failure can be repeated.
    std::mt19937 random(1);
    std::vector<QByteArray> texts(40);
    for (QByteArray& text : texts) {
        for (int count = random() % 500; count > 0; --count)
            text += words[random() % words.size()];
    }
    texts.insert(texts.end(), {"\uFEFFab", "\uFEFF\uFEFFab", "ß", "a\nb", "as"});
    for (const auto& [mode, list] : patterns) {
        for (int i = 0; i < 4 * list.size(); ++i) {
            // Four forms of each pattern: i = 6 is list[1] in form 2, with the first flag off and
            // the two others on.
            const Finder finder({list[i / 4], mode, bool(i & 1), bool(i & 2), bool(i & 2)});
            for (const QByteArray& text : texts) {
                ASSERT_TRUE(hitsInPieces(finder, text, random) == finder.hits(*Platform::decodeUtf8(text)))
                    << list[i / 4].toStdString() << ", form " << i % 4;
            }
        }
    }
}

TEST(Excerpt, makesDoWithLinesForCommonQueries)
{
    for (const Query& query : {Query{"word"}, Query{"wörd"}, Query{"*word", Mode::wildcard},
             Query{"\\bword_[a-z]+(\\d|x)", Mode::regularExpression}}) {
        const Finder finder(query);
        Excerpt excerpt(finder);
        excerpt.add("word_a1 wörd", true);
        // Each query fits once: the last one takes "word_a1" as "word_", "a" and "1", and "wörd"
        // is no match for "word".
        EXPECT_EQ(excerpt.hits().list.size(), 1) << query.pattern.toStdString();
    }
}
