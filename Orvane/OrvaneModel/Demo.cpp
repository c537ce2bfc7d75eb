/*
 * Gives a recording its file name and a card scene its confetti step, which only graphStory has.
 */
#include "OrvaneModel/Demo.h"

namespace Orvane {

QString fileName(AppVideo video)
{
    return video == AppVideo::labels ? "labels-swiftui.mp4" : "clock-swiftui.mp4";
}

std::optional<int> confettiStep(CardScene scene)
{
    return scene == CardScene::graphStory ? std::optional(2) : std::nullopt;
}

}
