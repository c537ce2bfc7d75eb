/*
 * Checks two sets of small rules: which keys change the text, and how indentation is measured,
 * turned into guide lines and guessed from a text. Each function is called with plain values and
 * keeps nothing between the calls used here.
 */
#include "BrovikEditorModel/IndentGuides.h"
#include "BrovikEditorModel/KeyEdit.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Text;

TEST(KeyEdit, tellsTypingFromMoving)
{
    for (const QString key : {"\r", "\x03", "\t", "\x7F", "\b", "\uF728", "\uF900", "\uE000", "a", "e\u0301", "😀"}) {
        EXPECT_TRUE(KeyEdit::wouldEdit(key, false) && KeyEdit::wouldEditPress(key, false, false)) << qPrintable(key);
        EXPECT_FALSE(KeyEdit::wouldEdit(key, true) || KeyEdit::wouldEditPress(key, true, true)) << qPrintable(key);
    }
    for (const QString key : {"", "\x1B", "\x19", "\uF700", "\uF729", "\u0085"}) {
        EXPECT_FALSE(KeyEdit::wouldEdit(key, false) || KeyEdit::wouldEditPress(key, false, false)) << qPrintable(key);
        EXPECT_TRUE(KeyEdit::wouldEditPress(key, true, false));
    }
    EXPECT_TRUE(KeyEdit::wouldEdit(u"ab", false));
    EXPECT_FALSE(KeyEdit::wouldEditPress(u"ab", false, false));
}

TEST(IndentGuides, measuresLines)
{
    // A tab adds the full width instead of going to the next stop: " \t x" gives 1 + 4 + 1 = 6. A
    // line of blanks has no width.
    const std::pair<QString, std::optional<qsizetype>> cases[]{
        {"x", 0}, {"\tx", 4}, {" \t x", 6}, {"   ", {}}, {"\nx", {}}, {"  \r\n", {}}};
    for (const auto& [line, width] : cases)
        EXPECT_EQ(IndentGuides::indentWidth(line, 4), width) << qPrintable(line);
    EXPECT_EQ(IndentGuides::levels(7, 4), 1);
    EXPECT_EQ(IndentGuides::levels(7, 0), 0);
    // At scale 2 a pixel is 0.5 wide, so 10.7 goes down to 10.5; a scale below 1 counts as 1.
    EXPECT_EQ(IndentGuides::guideRect(10.7, 2, 5, 2), CGRect(10.5, 2, 0.5, 3));
    EXPECT_EQ(IndentGuides::guideRect(10.7, 2, 5, 0.5), CGRect(10, 2, 1, 3));
}

TEST(IndentGuides, detectsTheUnit)
{
    // The smallest indentation wins, held between 2 and 8. Only three lines are looked at, so the
    // 3 blanks in the fourth do not count.
    const std::pair<QString, int> cases[]{
        {"a\n        b\n    c", 4},
        {" a", 2},
        {"            a", 8},
        {"a\n\tb", 2},
        {"   \n    a", 4},
        {"a\r\n  \r\n    b\r\n", 4},
        {"a\nb\n      c\n   too far down", 6},
    };
    for (const auto& [text, unit] : cases)
        EXPECT_EQ(IndentGuides::detectUnit(text, 3), unit) << qPrintable(text);
}
