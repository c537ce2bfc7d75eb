/*
 * Builds the chapter on motion: the entry slide for Period::motion, then four slides that go from
 * the finger and its speed, by way of hand-drawn animation and timing curves, to the spring as a
 * formula. The order is that of the talk.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

std::vector<Slide> Talk::motion()
{
    // The id "curves" here is the slide on timing functions and has nothing to do with
    // Period::curves. The entry slide of that other chapter has its notes under "period-curves",
    // so the two keys stay apart; keep that prefix in mind when you name a slide after a chapter.
    return {
        chapterEntry(Period::motion),
        {
            .id = "springs",
            .kicker = "Problem five",
            .title = "Motion that continues from the speed of the finger.",
            .subtitle = "A spring starts at any speed and comes to rest.",
            .year = "2013–2023",
            .demo = CardsWithSceneDemo{
                {
                    {"A finger has speed", "When it lets go, the card should carry on at that speed."},
                    {"2013 to 2016", "Springs come to UIKit, then to Core Animation. Then you can catch them as they move."},
                    {"2018, then 2023", "Apple explains how such motion is made. Then a spring needs only two numbers."},
                },
                CardScene::springsAndFingers,
            },
        },
        {
            .id = "disney",
            .kicker = "Problem five",
            .title = "Three names for motion, and a spring.",
            .subtitle = "Animators drew all of this by hand first.",
            .demo = PlainDemo::disneyToSprings,
        },
        {
            .id = "curves",
            .kicker = "Animation curves",
            .title = "Timing functions are cubic beziers.",
            .subtitle = "The shape of the curve is the feel of the motion.",
            .demo = PlainDemo::timingCurves,
        },
        {
            .id = "spring-witness",
            .kicker = "Springs",
            .title = "A spring is a closed-form curve.",
            .subtitle = "One formula knows where it is at any moment.",
            .demo = PlainDemo::springWitness,
        },
    };
}

}
