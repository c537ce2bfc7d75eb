/*
 * Describes the five slides that open the talk, as plain data: an id, some texts, and an effect,
 * pictures or a demonstration to show. makeSlides() in StoryDeck.cpp calls opening() before the
 * other chapters and keeps the order given here. It then fills in the notes, the period and the
 * audience, which this list does not set.
 */
#include "OrvaneModel/Talk/Chapters.h"
#include "OrvaneModel/Talk/StoryDeck.h"

namespace Orvane {

// The id is a key in two places: openingNotes() has a text for each of these five, and "cold-open"
// is also in the list of backup slides in StoryDeck.cpp.
std::vector<Slide> Talk::opening()
{
    // Designated initializers have to follow the order in which Slide declares its fields, so a
    // new one cannot go just anywhere.
    return {
        {
            .id = "title",
            .kicker = "What it was built to solve",
            .title = StoryDeck::talkTitle,
            .subtitle = "Forty-two years of drawing on the Mac, one problem at a time.",
            .effect = Effect::dotsToGraph,
        },
        {
            .id = "cold-open",
            .kicker = "Before the story",
            .title = "I could not explain this dot.",
            .subtitle = "One stands still, the other keeps moving.",
            .demo = PlainDemo::coldOpen,
        },
        {
            .id = "method",
            .kicker = "How I know",
            .title = "Two independent kinds of evidence.",
            .subtitle = "What the system does, and what its makers wrote.",
            .demo = PictureCardsDemo{{
                {"Measured", "I ran small programs and recorded what the system did."},
                {"Read", "Patents, Apple's documentation, and its talks for developers."},
                {"Rebuilt", "I built it again, to see whether it works that way. Each claim says how it is known."},
            }},
        },
        {
            .id = "swiftui-calls",
            .kicker = "SwiftUI",
            .title = "SwiftUI calls these frameworks.",
            .subtitle = "The newest is built on the older ones.",
            .demo = PlainDemo::swiftUICalls,
        },
        {
            .id = "history",
            .kicker = "The timeline",
            .title = "Forty-two years, six chapters, one timeline.",
            .image = {{"ev-macpaint.png", "MacPaint, 1984"}},
            .extraImages = {
                {"sp-nextstep33.png", "NeXTSTEP 3.3"},
                {"sp-expose.png", "Exposé, Panther"},
                {"sp-iphoneos1.png", "iPhone OS 1"},
                {"sp-ios7.jpg", "iOS 7, Apple design gallery, June 2013"},
                {"sp-liquidglass.jpg", "WWDC 2025"},
            },
            .demo = PlainDemo::historyOverview,
        },
    };
}

}
