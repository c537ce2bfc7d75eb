/*
 * Checks how a deck controller chooses its first slide, tells its observers of changes and keeps
 * choices in the settings. Changes are gathered and told in a later turn of the event loop, so the
 * tests have to process events before they count. The settings are shared by all controllers,
 * which is how a second one learns what the first was told.
 */
#include "OrvaneHost/DeckController.h"

#include "Core/Settings.h"

#include <QCoreApplication>
#include <gmock/gmock.h>

using namespace Orvane;

namespace {

DeckHostConfiguration presenter(std::optional<qint64> slide = {})
{
    return {.mode = PresentationMode::presenter, .startSlide = slide};
}

TEST(DeckController, takesTheSlidesOfItsWindowAndBeginsWithinThem)
{
    const int all
        = DeckController({.mode = PresentationMode::presenter, .includesBackup = true}).tableOfContents().slideCount;
    const int presented = DeckController(presenter()).tableOfContents().slideCount;
    EXPECT_GT(all, presented);

    // A start outside the slides is moved to the nearest end: the count itself gives the last
    // index, and a negative number gives 0.
    const std::pair<qint64, int> cases[]{
        {3, 3}, {-2, 0}, {presented, presented - 1}, {INT64_MAX, presented - 1}, {INT64_MIN, 0}};
    for (const auto& [wanted, index] : cases)
        EXPECT_EQ(DeckController(presenter(wanted)).state().slideIndex, index) << wanted;
}

TEST(DeckController, tellsOnceATurnWhatReallyChanged)
{
    DeckController deck(presenter());
    int told = 0;
    const auto observation = deck.observe([&] { ++told; });
    const auto turn = [&] {
        QCoreApplication::processEvents();
        return std::exchange(told, 0);
    };
    // Clears away whatever making the deck has left to tell.
    turn();
    deck.biggerNotesText();
    deck.toggleNotesVersion();
    EXPECT_EQ(told, 0);
    // Two changes in one turn make one call.
    EXPECT_EQ(turn(), 1);
    deck.resetNotesText();
    deck.toggleNotesVersion();
    turn();
    // The text already has its normal size, so nothing changes and nobody is told.
    deck.resetNotesText();
    deck.togglePause(); // without a speaker
    EXPECT_EQ(turn(), 0);
}

TEST(DeckController, remembersWhatIsChosenForGood)
{
    auto& settings = Platform::Settings::standard();
    // A value of the wrong type counts as none, so the controls start visible.
    settings.set("orvane.controlsVisible", "no Boolean");
    {
        DeckController deck(presenter());
        EXPECT_TRUE(deck.state().controlsVisible);
        EXPECT_FALSE(deck.state().speaksAsYouGo);
        deck.toggleControls();
        deck.toggleSpeaksAsYouGo();
        deck.toggleSubtitles();
    }
    const DeckController next(presenter());
    EXPECT_FALSE(next.state().controlsVisible);
    EXPECT_TRUE(next.state().speaksAsYouGo);
    EXPECT_FALSE(next.state().subtitlesOn);
    settings.remove("orvane.controlsVisible");
    settings.remove("orvane.speaksAsYouGo");
}

}
