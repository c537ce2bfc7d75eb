/*
 * Checks how distinctly two text levels differ in a palette, which weights are recognised, and how
 * the info mark scales with its side.
 */
#include "BrovikStudioHierarchy/CardLadder.h"
#include "BrovikStudioHierarchy/InfoMark.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Studio;
using namespace BrovikKit::Studio::Hierarchy;
using testing::ElementsAre;

namespace {

// The order of the two levels makes no difference. In the contrast palette the tone step shrinks
// from 2.598 to 1.312, so tone drops out of the channels and the pair is no longer clear, although
// four other channels remain.
TEST(Hierarchy, tellsHowClearlyLevelsDiffer)
{
    using enum Channel;
    const Clarity light = clarity(Level::title, Level::section, Palette::light);
    EXPECT_THAT(light.channels, ElementsAre(size, tone, container, space, glyph));
    EXPECT_NEAR(light.toneStep, 2.598, 0.001);
    EXPECT_TRUE(light.isClear());
    EXPECT_EQ(clarity(Level::section, Level::title, Palette::light), light);

    const Clarity contrast = clarity(Level::title, Level::section, Palette::lightContrast);
    EXPECT_THAT(contrast.channels, ElementsAre(size, container, space, glyph));
    EXPECT_NEAR(contrast.toneStep, 1.312, 0.001);
    EXPECT_FALSE(contrast.isClear());

    EXPECT_THAT(clarity(Level::content, Level::finePrint, Palette::light).channels, ElementsAre(tone, space, glyph));
    EXPECT_TRUE(clarity(Level::title, Level::content, Palette::light).channels.contains(weight)) << "just enough";
    // A level compared with itself differs in no channel.
    EXPECT_THAT(clarity(Level::title, Level::title, Palette::dark), (Clarity{{}, 1, 0, 1, 0}));
}

// A weight between two known ones is not rounded: 650 gives nothing.
TEST(Hierarchy, readsWeightsExactly)
{
    EXPECT_EQ(weightOf(600), Weight::semibold);
    EXPECT_EQ(weightOf(650), std::nullopt);
}

// At side 32 the ring is centred: 3.5 + 25 + 3.5 = 32.
TEST(InfoMark, growsWithItsSide)
{
    const CGRect ring = InfoMark(32).ring.boundingBox();
    EXPECT_NEAR(ring.minX(), 3.5, 1e-9);
    EXPECT_NEAR(ring.width(), 25, 1e-9);
    EXPECT_NEAR(InfoMark(16).dot.boundingBox().minY(), 4, 1e-9);
}

}
