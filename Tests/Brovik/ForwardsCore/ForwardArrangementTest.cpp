/*
 * Checks how a container is divided between two panes, as plain rectangles from a style, the
 * allowed axes, reserved regions, a size, a fraction and a gap. Without a strip to go round, the
 * fraction decides; a division that counts takes its place.
 */
#include "ForwardsCore/ForwardArrangement.h"

#include <gtest/gtest.h>

namespace {

using enum ForwardArrangementStyle;
constexpr double none = std::numeric_limits<double>::quiet_NaN();
constexpr double endless = std::numeric_limits<double>::infinity();

TEST(ForwardArrangement, splitsTheLongerSideAtAFraction)
{
    // The gap comes off before the fraction applies: (1000 - 10) × 0.5 = 495. A square is split
    // from top to bottom. A fraction of 2 counts as 1, one that is no number as a half, and an
    // endless gap as none.
    const struct {
        CGSize size;
        double fraction, gap;
        CGRect primary, secondary;
    } cases[]{
        {{1000, 600}, 0.5, 10, {0, 0, 495, 600}, {505, 0, 495, 600}},
        {{600, 1000}, 0.5, 10, {0, 0, 600, 495}, {0, 505, 600, 495}},
        {{400, 400}, 0.25, 0, {0, 0, 400, 100}, {0, 100, 400, 300}},
        {{1000, 600}, 2, 10, {0, 0, 990, 600}, {1000, 0, 0, 600}},
        {{1000, 600}, none, endless, {0, 0, 500, 600}, {500, 0, 500, 600}},
        {{-5, endless}, 0.5, -1, {}, {}},
    };
    for (const auto& [size, fraction, gap, primary, secondary] : cases)
        EXPECT_EQ(ForwardArrangementLayout::frames(split, ForwardAxis::all, {}, size, fraction, gap),
            (ForwardArrangementFrames{primary, secondary}))
            << size.width << " " << fraction;
}

TEST(ForwardArrangement, showsOnePaneOrBothOverEachOtherWhereTheyMayNotLieSideBySide)
{
    const CGRect all(0, 0, 1000, 600);
    const auto arranged = [&](auto style) {
        // The container is wider than high but may be split only vertically, so a split keeps one
        // pane and an overlay lays both over the whole.
        return ForwardArrangementLayout::frames(style, ForwardAxis::vertical, {}, all.size, 0.5, 0);
    };
    EXPECT_EQ(arranged(split), ForwardArrangementFrames{all});
    EXPECT_EQ(arranged(overlay), (ForwardArrangementFrames{all, all, true}));
}

TEST(ForwardArrangement, splitsAroundAStripThatDividesTheContainer)
{
    using Regions = std::vector<ForwardReservedRegion>;
    using enum ForwardRegionKind;
    // Insets widen a strip: 495 to 505 with 5 on both sides gives 490 to 510. A strip counts from
    // half the container's height, so 300 of 600 does and 299.9 does not. At 990 half its width is
    // still inside; at 991 less is. Of two strips the one nearer to the middle wins, and the first
    // if they are equally near.
    const struct {
        Regions regions;
        double end, start; ///< of the first pane and of the second
    } cases[]{
        {{{division, {490, 0, 20, 600}}}, 490, 510},
        {{{division, {495, 0, 10, 600}, {.leading = 5, .trailing = 5}}}, 490, 510},
        {{{division, {490, 0, 20, 300}}}, 490, 510},
        {{{division, {480, 0, 20, 299.9}}}, 500, 500},
        {{{division, {480, 0, 20, 600}, {}, false}, {occlusion, {480, 0, 20, 600}}}, 500, 500},
        {{{division, {990, 0, 20, 600}}}, 990, 1000},
        {{{division, {991, 0, 20, 600}}}, 500, 500},
        {{{division, {470, 0, 20, 600}}, {division, {510, 0, 20, 600}}}, 470, 490},
        {{{division, {460, 0, 20, 600}}, {division, {510, 0, 20, 600}}}, 510, 530},
    };
    for (const auto& [regions, end, start] : cases) {
        const CGRect first(0, 0, end, 600);
        const CGRect second(start, 0, 1000 - start, 600);
        EXPECT_EQ(ForwardArrangementLayout::frames(split, ForwardAxis::all, regions, {1000, 600}, 0.5, 0),
            (ForwardArrangementFrames{first, second}))
            << end;
    }
    // Around a strip an overlay lies side by side too, with its first pane on the right.
    EXPECT_EQ(ForwardArrangementLayout::frames(overlay, ForwardAxis::all, cases[0].regions, {1000, 600}, 0.5, 0),
        (ForwardArrangementFrames{{510, 0, 490, 600}, CGRect(0, 0, 490, 600)}));
}

}
