/*
 * Builds the four slides that end the talk, in the order in which they are shown: the layers of
 * the slide itself, how the talk was made, the app around it, and the end. Unlike the lists for
 * the periods, this one does not begin with chapterEntry.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

std::vector<Slide> Talk::closing()
{
    // The ids are the keys of closingNotes(), so rename a slide in both places. The last slide has
    // no kicker, and the table of contents then prints its title without parentheses.
    return {
        {
            .id = "reveal",
            .kicker = "The reveal",
            .title = "This presentation is these layers.",
            .subtitle = "They are drawing this slide right now.",
            .demo = PlainDemo::layerTreeReveal,
        },
        {
            .id = "close",
            .kicker = "How it was made",
            .title = "This presentation was programmed in Core Animation, Core Graphics, Core Text and Core Image.",
            .subtitle = "This edition runs on a small engine modelled on them.",
            .effect = Effect::confetti,
            .demo = PlainDemo::coreFour,
        },
        {
            .id = "hosted",
            .kicker = "How it was made",
            .title = "This presentation is an app.",
            .subtitle = "This is how it is done on a Mac. Here, a small engine stands in.",
            .demo = PlainDemo::hostedInSwiftUI,
        },
        {
            .id = "end",
            .title = "The End",
            .demo = PlainDemo::theEnd,
        },
    };
}

}
