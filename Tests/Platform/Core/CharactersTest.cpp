/*
 * Checks how text is split into visible characters and sentences, how code points are classed, how
 * UTF-8 is decoded and how ranges are clipped. Offsets and lengths count UTF-16 units, so one
 * character may cover many of them.
 */
#include "Core/Characters.h"

#include <gtest/gtest.h>

using namespace Platform;

TEST(Characters, areWhatPeopleSee)
{
    const QString flag = QStringLiteral("🇨🇭"), family = QStringLiteral("👩‍👩‍👧‍👦"),
                  wave = QStringLiteral("👋🏽");
    // A flag is a pair of regional indicators, so three in a row can only be told apart by
    // counting pairs from the start. A carriage return and a line feed stay two characters here,
    // and U+0600 joins the digit after it.
    const std::pair<QString, QStringList> cases[]{
        {"ab", {"a", "b"}},
        {"a\r\n\nb", {"a", "\r", "\n", "\n", "b"}},
        {QStringLiteral("e\u0301\u0323x"), {QStringLiteral("e\u0301\u0323"), "x"}},
        {flag + flag + flag, {flag, flag, flag}},
        {"1" + family + wave + "2", {"1", family, wave, "2"}},
        {QStringLiteral("1\uFE0F\u20E32"), {QStringLiteral("1\uFE0F\u20E3"), "2"}},
        {QStringLiteral("한국어각"), {"한", "국", "어", QStringLiteral("각")}},
        {QStringLiteral("日本語"), {"日", "本", "語"}},
        {QStringLiteral("\u060012"), {QStringLiteral("\u06001"), "2"}},
        {QStringLiteral("नमस्ते"), {"न", "म", "स्ते"}},
        {"", {}},
    };
    for (const auto& [text, characters] : cases) {
        EXPECT_EQ(composedCharacters(text), characters);
        qsizetype start = 0;
        for (const QString& character : characters) { // the same from each unit of a character
            for (qsizetype unit = 0; unit < character.size(); ++unit)
                EXPECT_EQ(composedRange(text, start + unit), (TextRange{start, character.size()})) << qPrintable(text);
            start += character.size();
        }
    }
}

TEST(Characters, aStepThroughAHostileTextIsShort)
{
    // One letter with a million accents. The loop asks only that each step moves forward, not that
    // the run is one range, so a step may cover just a part of it.
    const QString marks = "a" + QString(1'000'000, QChar(0x301)) + "b";
    qsizetype offset = 0;
    while (offset < marks.size()) {
        const TextRange character = composedRange(marks, offset);
        ASSERT_GT(character.end(), offset);
        offset = character.end();
    }
    EXPECT_EQ(composedRange(marks, marks.size() - 1), (TextRange{marks.size() - 1, 1}));
}

TEST(Characters, knowLettersAndNumbersOfAllScripts)
{
    // A spacing mark such as U+0903 counts as a letter; the accent U+0301 does not, yet it is
    // alphanumeric below.
    EXPECT_TRUE(isAlphabetic(U'é') && isAlphabetic(U'Ⓐ') && isAlphabetic(U'Ⅷ') && isAlphabetic(0x0903));
    EXPECT_FALSE(isAlphabetic(U'1') || isAlphabetic(U'_') || isAlphabetic(0x0301));
    EXPECT_TRUE(isNumeric(U'7') && isNumeric(U'½') && isNumeric(U'٣') && !isNumeric(U'x'));
    EXPECT_TRUE(isAlphanumeric(0x0301) && isAlphanumeric(U'²') && !isAlphanumeric(U'_'));
}

TEST(Characters, formSentences)
{
    const QString text = "Mr. Smith asked for 3.5 metres. Did he? \n“Yes.” He did";
    QStringList found;
    for (const TextRange& sentence : sentences(text))
        found << text.sliced(sentence.start, sentence.length);
    // White space belongs to the sentence before it, so the pieces joined give the whole text. The
    // dots in "Mr." and "3.5" end nothing.
    EXPECT_EQ(found, QStringList({"Mr. Smith asked for 3.5 metres. ", "Did he? \n", "“Yes.” ", "He did"}));
    EXPECT_TRUE(sentences({}).empty());
}

TEST(Characters, areDecodedStrictly)
{
    // A leading byte order mark is dropped.
    EXPECT_EQ(decodeUtf8("\xEF\xBB\xBFgr\xC3\xBC\xC3\x9F"), QStringLiteral("grüß"));
    // Empty input is a success with an empty string, unlike the failures below.
    EXPECT_EQ(decodeUtf8(""), QString());
    // In order: a byte that is never valid, a sequence cut short, an overlong zero, a surrogate,
    // and a code point beyond U+10FFFF.
    for (const char* wrong : {"a\xFF", "cut \xC3", "\xC0\x80", "\xED\xA0\x80", "\xF4\x90\x80\x80"})
        EXPECT_FALSE(decodeUtf8(wrong)) << wrong;
}

TEST(TextRange, isCutToAnother)
{
    // The other range covers 10 to 19. A range wholly outside becomes empty at the nearer edge, 10
    // or 20, and a negative length becomes 0.
    const std::pair<TextRange, TextRange> cases[]{{{0, 12}, {10, 2}}, {{12, 3}, {12, 3}}, {{18, 9}, {18, 2}},
        {{2, 3}, {10, 0}}, {{30, 3}, {20, 0}}, {{15, -9}, {15, 0}}};
    for (const auto& [range, expected] : cases)
        EXPECT_EQ(range.intersected({10, 10}), expected) << range.start;
}
