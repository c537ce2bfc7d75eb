/*
 * Checks the browser that steps through the 56 icons, and the card of facts shown for each. A step
 * changes the index within 0 to 55, and the spoken texts count from 1. Cards are made from an item
 * alone, without a browser.
 */
#include "BrovikIconsModel/Language/Browser.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Icons;
using Language::Browser;
using Language::Card;
using Step = Browser::Step;

TEST(IconBrowser, stopsAtBothEnds)
{
    const struct {
        int from;
        Step step;
        // A start outside the range is accepted and the move still ends inside it: -3 leads to 0
        // and 100 to 55. A page that would pass an end stops there, as from 50 to 55.
        int to;
    } moves[]{
        {-3, Step::previous, 0},
        {0, Step::next, 1},
        {5, Step::previousPage, 0},
        {50, Step::nextPage, 55},
        {100, Step::next, 55},
        {7, Step::last, 55},
        {7, Step::first, 0},
    };
    for (const auto& [from, step, to] : moves) {
        Browser browser(from);
        browser.move(step);
        EXPECT_EQ(browser.index(), to) << from;
    }
}

// The announcement takes the index before and after the step. Where both are equal, the step met
// an end, and the text says so first; from 0 to 1 it names just the new icon.
TEST(IconBrowser, saysWhereItStands)
{
    EXPECT_EQ(Browser::announcement(Step::first, 0, 0), "First icon. Swift source, 1 of 56");
    EXPECT_EQ(Browser::announcement(Step::nextPage, 55, 55), "Last icon. Folder, locked, 56 of 56");
    EXPECT_EQ(Browser::announcement(Step::next, 0, 1), "Package manifest, Swift, 2 of 56");
    Browser browser(2);
    EXPECT_EQ(browser.summary(), "C source, 3 of 56");
    // Returns the new state, so true means that the overview is now shown and the summary speaks
    // of all icons.
    EXPECT_TRUE(browser.toggleOverview());
    EXPECT_EQ(browser.summary(), "Overview of all 56 icons and the palette");
}

TEST(IconBrowser, tellsAboutEachIcon)
{
    const Card locked = Card::of(Browser::items().back());
    EXPECT_EQ(locked.title, "Folder, locked");
    EXPECT_EQ(locked.markDescription, "no mark, in brass with a small padlock");

    const Card haskell = Card::of(Language::Kind::haskell);
    EXPECT_EQ(haskell.markDescription, "\"HS\"");
    EXPECT_EQ(haskell.provenance.origin, "evocation, not their mark (unknownEvocation)");
    EXPECT_EQ(haskell.typeIdentifier, std::nullopt);
    EXPECT_EQ(Card::of(Language::Kind::css).provenance.origin, "official shape, drawn by our paths (free)");

    // Goes over each item, so an icon added later must also reach a contrast of 3, with and
    // without increased contrast.
    for (const Browser::Item& item : Browser::items()) {
        const Card card = Card::of(item);
        EXPECT_GE(card.contrastRatios.standard, 3) << card.title.toStdString();
        EXPECT_GE(card.contrastRatios.increased, 3) << card.title.toStdString();
    }
}
