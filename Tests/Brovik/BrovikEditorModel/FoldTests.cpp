/*
 * Follows folded text from the arithmetic of edits up to the selection. Edit::adjusted carries one
 * range through an edit, Fold::move does so for folds and opens those the edit begins in,
 * FoldedRanges joins hidden ranges and tells what shows, and FoldSelection uses these to keep the
 * selection out of them.
 */
#include "BrovikEditorModel/Fold.h"
#include "BrovikEditorModel/FoldedRanges.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Text;
using Ranges = std::vector<TextRange>;

TEST(Edit, carriesRanges)
{
    // An edit inside a range resizes it: {12, 1, 4} makes 5 - 1 + 4 = 8. Text that replaces the
    // whole range or runs over its end is not counted in. Edit::of takes the range after the edit
    // and the change in length, so {5, 2} with 2 is a plain insertion at 5.
    const struct {
        TextRange range;
        Edit edit;
        TextRange expected;
    } cases[]{
        {{10, 5}, {10, 0, 3}, {13, 5}},
        {{10, 5}, {15, 0, 3}, {10, 5}},
        {{10, 5}, {12, 1, 4}, {10, 8}},
        {{10, 5}, {8, 4, 0}, {8, 3}},
        {{10, 5}, {10, 5, 2}, {10, 0}},
        {{10, 5}, {12, 10, 1}, {10, 2}},
        {{7, 0}, {5, 4, 0}, {5, 0}},
        {{5, 0}, Edit::of({5, 2}, 2), {7, 0}},
    };
    for (const auto& test : cases)
        EXPECT_EQ(test.edit.adjusted(test.range), test.expected) << &test - cases;
}

TEST(Fold, opensForAnEditThatBeginsInIt)
{
    // An insertion at 20, where the hidden text begins, opens the fold if its line starts at 10.
    // If the line starts at 20 as well, the whole fold only moves to 21 and stays shut. An edit
    // that begins at 15 or at the end, 50, does not open it either.
    const struct {
        qsizetype lineStart;
        Edit edit;
        TextRange hidden;
        Fold::Moved moved;
    } cases[]{
        {10, {20, 0, 1}, {21, 30}, {{{21, 30}}, TextRange{20, 1}, false, {}}},
        {20, {20, 0, 1}, {21, 30}, {{}, {}, true, {}}},
        {10, {30, 25, 0}, {20, 10}, {{{20, 10}}, TextRange{30, 0}, false, {0}}},
        {10, {40, 10, 0}, {20, 20}, {{{20, 20}}, TextRange{40, 0}, false, {0}}},
        {10, {15, 10, 0}, {15, 25}, {{}, {}, true, {}}},
        {10, {15, 40, 0}, {15, 0}, {}},
        {10, {50, 0, 4}, {20, 30}, {{}, {}, true, {}}},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(&test - cases);
        std::vector<Fold> folds{{test.lineStart, {20, 30}, true}};
        EXPECT_EQ(Fold::move(folds, test.edit), test.moved);
        EXPECT_EQ(folds[0].hidden, test.hidden);
        EXPECT_EQ(folds[0].isFolded, test.moved.anyFolded);
    }
}

TEST(FoldedRanges, joinsRangesAndTellsWhatShows)
{
    // The ranges need not be sorted: {5, 5}, {6, 1} and {10, 2} join into {5, 7}, {40, 100} is cut
    // at the text's length of 50, and the negative length is dropped.
    const FoldedRanges folded({{40, 100}, {5, 5}, {10, 2}, {6, 1}, {30, -1}}, 50);
    EXPECT_EQ(folded.ranges(), (Ranges{{5, 7}, {40, 10}}));
    EXPECT_EQ(folded.rangeHiding(50, 50), (TextRange{40, 10}));
    EXPECT_FALSE(folded.contains(50) || folded.contains(12) || folded.lastIndexAtOrBefore(4));
    EXPECT_EQ(folded.lastIndexAtOrBefore(39), 0);
    EXPECT_EQ(folded.visibleSpans({0, 60}), (Ranges{{0, 5}, {12, 28}, {50, 10}}));
    EXPECT_EQ(folded.visibleSpans({6, 3}), Ranges{});
    EXPECT_FALSE(folded.firstVisibleLocation({6, 6}));
    EXPECT_EQ(folded.firstVisibleLocation({6, 7}), 12);
    EXPECT_TRUE(folded.intersects({0, 6}));
    EXPECT_FALSE(folded.intersects({12, 28}) || folded.intersects({6, 0}));
}

TEST(FoldSelection, keepsTheSelectionOutOfHiddenText)
{
    using Select = FoldSelection::Select;
    // A selection wholly in hidden text reveals it, and one that ends or begins there grows to the
    // fold's edge: 3 to 8 becomes 3 to 12. A caret coming from the left jumps behind the fold and
    // otherwise goes before it. At 50 nothing shows behind the fold, so even a caret from 2 lands
    // at 39.
    const FoldedRanges folded({{5, 7}, {40, 10}}, 50);
    const struct {
        TextRange proposed;
        std::optional<TextRange> previous;
        FoldSelection::Answer expected;
    } cases[]{
        {{6, 3}, {}, FoldSelection::Reveal{{6, 3}}},
        {{3, 5}, {}, Select{{3, 9}}},
        {{8, 10}, {}, Select{{5, 13}}},
        {{3, 20}, {}, FoldSelection::Keep{}},
        {{12, 0}, {}, FoldSelection::Keep{}},
        {{8, 0}, TextRange{2, 0}, Select{{12, 0}}},
        {{6, 0}, TextRange{5, 0}, Select{{12, 0}}},
        {{8, 0}, TextRange{20, 0}, Select{{4, 0}}},
        {{8, 0}, {}, Select{{4, 0}}},
        {{50, 0}, TextRange{2, 0}, Select{{39, 0}}},
    };
    const auto caretBefore = [](TextRange hidden) { return hidden.start - 1; };
    for (const auto& test : cases) {
        EXPECT_EQ(FoldSelection::resolve(test.proposed, test.previous, 50, caretBefore, folded), test.expected)
            << &test - cases;
    }
}
