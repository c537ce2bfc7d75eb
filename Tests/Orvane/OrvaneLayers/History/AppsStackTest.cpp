/*
 * Tests how the stack of windows is drawn and when its cards land. The pixels of four window
 * pictures are read one by one, and the cards are counted by their opacity at chosen moments of a
 * clock moved by hand.
 */
#include "OrvaneLayers/History/AppsStack.h"
#include "Orvane/OrvaneLayers/SceneOnTrial.h"
#include "OrvaneLayers/History/ClassicWindows.h"

#include <gtest/gtest.h>
#include <set>

using namespace Orvane;

TEST(AppsStack, drawsWindowsInBlackAndWhiteAlone)
{
    using enum AppsStack::Window;
    for (const AppsStack::Window window : {illustrator, pageMaker, painter, xPress}) {
        const QImage picture = AppsStack::windowPicture(window).pixels();
        std::set<QRgb> colors;
        for (int y = 0; y < picture.height(); ++y) {
            for (int x = 0; x < picture.width(); ++x)
                colors.insert(picture.pixel(x, y));
        }
        // Equal sets ask for both colours in each picture, so a blank window fails as surely as a
        // grey edge.
        EXPECT_EQ(colors, std::set<QRgb>({0xff000000, 0xffffffff})) << int(window);
    }
}

TEST(AppsStack, landsTheFirstWindowByItselfUnlessTheTalkIsFaster)
{
    SceneOnTrial scene{AppsStack::makeDemo};
    const auto shownWindows = [&] {
        const auto& cards = scene.demo.layer->sublayers().front()->sublayers();
        return std::ranges::count_if(cards, [](const CALayerPtr& card) { return card->opacity() == 1; });
    };
    EXPECT_EQ(shownWindows(), 0);
    scene.wait(0.5);
    // Half a second is too early for the first card to land by itself, so step 2 must bring cards
    // 0, 1 and 2 together.
    scene.go(2).wait(2);
    EXPECT_EQ(shownWindows(), 3);

    SceneOnTrial patient{AppsStack::makeDemo};
    patient.wait(1);
    EXPECT_EQ(patient.demo.layer->sublayers().front()->sublayers().front()->opacity(), 1);
}
