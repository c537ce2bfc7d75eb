/*
 * Steps through the board of answers, forwards and backwards, with and without animation, and
 * checks after a long rest which of its layers show.
 */
#include "OrvaneLayers/History/OpenGLAnswerLines.h"
#include "../SceneOnTrial.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(OpenGLAnswerLines, showsOneAnswerAtATimeWithItsPicture)
{
    SceneOnTrial scene([](const DemoContext& context) {
        const auto board = OpenGLAnswerLines::makeBoard(context);
        return DemoLayer{.layer = board.layer, .steps = 10, .go = board.go};
    });
    // Five answers, then the tree and the patent.
    const std::pair<int, std::string> cases[]{
        {0, "0000000"},
        {4, "1000000"},
        {5, "0100010"},
        {6, "0010001"},
        {5, "0100010"},
        {8, "0000100"},
        {9, "0000000"},
    };
    for (const bool animated : {true, false}) {
        for (const auto& [step, expected] : cases) {
            scene.goAndRest(step, animated);
            std::string shown;
            for (const CALayerPtr& layer : scene.demo.layer->sublayers())
                shown += layer->presentation()->get(CALayer::opacityKey) == 1 ? '1' : '0';
            EXPECT_EQ(shown, expected) << "step " << step;
        }
    }
}
