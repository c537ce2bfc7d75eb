/*
 * Builds the chapter on SwiftUI: the entry slide for Period::graph, then twenty slides in the
 * order of the talk. They go from the idea of a graph to pictures and videos of views and their
 * layers, on to state changes, then to one fade told in several ways and a test of who runs an
 * animation, and end with advice. All of it is data; the demo field of each slide names what is to
 * be shown, and nothing is drawn here.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

// Some slides lean on their neighbours, so move them as a group. "example-code" sets the task, a
// fade from 1.0 to 0.2 in half a second; "example-steps" takes it one step at a time, and the
// three "example-cartoon" slides show who works and who waits. In the same way "who-runs-it"
// introduces the dot, "who-runs-it-devices" repeats the test on an iPad, "who-runs-it-control"
// stops the thread, and "who-runs-it-bytes" looks at what is sent. "why-callback" then gives the
// reason, and would answer a question nobody had asked if it came earlier.
std::vector<Slide> Talk::graph()
{
    // Inner braces decide how many pictures there are. The extraImages of "who-runs-it-bytes" are
    // two pictures without a text, each in its own braces; those of "paradigm" are one picture
    // with its text. Put both names into one pair of braces, and the second becomes the text of
    // the first. In CardsWithSceneDemo the list of cards closes before the CardScene follows. The
    // two closeups in "swiftui-harmony" are also used by "drawinggroup" in layers(), with other
    // texts, so replacing a picture changes both slides.
    return {
        chapterEntry(Period::graph),
        {
            .id = "graph",
            .title = "Not a tree of views. A graph.",
            .subtitle = "SwiftUI keeps track of what depends on what.",
            .year = "2018",
            .image = {{"sp-liquidglass.jpg", "WWDC 2025"}},
            .demo = CardsWithSceneDemo{
                {
                    {"3 June 2018", "A provisional patent is filed. One year later, to the day, SwiftUI is announced."},
                    {"Four inventors", "One of them had already worked on Core Animation."},
                    {"A graph", "What you see is worked out from your data. When data changes, only what depends on it is redone."},
                },
                CardScene::graphStory,
            },
        },
        {
            .id = "paradigm",
            .title = "Two ways to say what is on screen.",
            .image = {{"paradigm-tree-view-xray.png", "The tree of 12 views, and the X-ray of its 4 layers"}},
            .extraImages
            = {{"paradigm-tree-graph.png", "Its graph, read from SwiftUI: 105 nodes, 150 edges, 2 subgraphs"}},
            .demo = PlainDemo::paradigm,
        },
        {
            .id = "labels-video",
            .title = "Ten labels, and the layers SwiftUI built.",
            .subtitle = "What you write is not what is drawn.",
            .demo = AppVideo::labels,
        },
        {
            .id = "clock-video",
            .title = "Change one value, and see what is drawn again.",
            .subtitle = "The hour changes. Most of the clock does not.",
            .demo = AppVideo::clock,
        },
        {
            .id = "property-lives",
            .title = "Where is a property stored?",
            .image = {{"property-leave-1-shown.png", "The view, and the X-ray of its layers: shown"}},
            .extraImages = {
                {"property-leave-2-out.png", "The view is out: no layer for it"},
                {"property-leave-3-back.png", "The view is back"},
            },
            .demo = PlainDemo::propertyLives,
        },
        {
            .id = "attribute-graph",
            .kicker = "Inside the graph",
            .title = "What happens when you change a state variable.",
            .subtitle = "One press of a button, followed from node to node.",
            .demo = PlainDemo::attributeGraph,
        },
        {
            .id = "swiftui-lineage",
            .kicker = "Back to SwiftUI",
            .title = "The same ideas, written again in 2018.",
            .subtitle = "From a tree of layers to a graph.",
            .year = "2007–2018",
            .demo = CardsWithSceneDemo{
                {
                    {"Two patents, one engineer", "The first is about layers, the second about views."},
                    {"Commit, then animate", "Collect the changes, send them together, and only then let them move."},
                    {"Say where it ends", "You state the goal. SwiftUI works out how to get there."},
                    {"Where it started", "With the layers of 2007. SwiftUI came twelve years later."},
                },
                CardScene::lineage,
            },
        },
        {
            .id = "swiftui-recompute",
            .kicker = "Back to SwiftUI",
            .title = "Recompute only what was read. Draw once.",
            .subtitle = "Two habits that save the most work.",
            .demo = PictureCardsDemo{{
                {"Update only what was read", "Code that did not read the change does not run again."},
                {"Draw once", "Flatten what is heavy. Hand the rest down to the layers."},
            }},
        },
        {
            .id = "example-code",
            .kicker = "One change, four ways",
            .title = "The same change, in the code of each framework.",
            .subtitle = "A view fades from 1.0 to 0.2, in half a second.",
            .demo = PlainDemo::exampleCode,
        },
        {
            .id = "example-steps",
            .kicker = "One change, four ways",
            .title = "What happens, one step at a time.",
            .subtitle = "Four ways of doing it, side by side.",
            .demo = PlainDemo::exampleSteps,
        },
        {
            .id = "example-cartoon-appkit-uikit",
            .title = "AppKit and UIKit: who works, who waits.",
            .demo = ExampleStack::appKitUIKit,
        },
        {
            .id = "example-cartoon-swiftui-mac",
            .title = "SwiftUI on the Mac: who works, who waits.",
            .demo = ExampleStack::swiftUIMac,
        },
        {
            .id = "example-cartoon-swiftui-ios",
            .title = "SwiftUI on iOS: who works, who waits.",
            .demo = ExampleStack::swiftUIiOS,
        },
        {
            .id = "who-runs-it",
            .kicker = "Back to SwiftUI",
            .title = "Who runs the animation?",
            .subtitle = "The same dot, the same distance, the same time.",
            .demo = PlainDemo::whoRunsIt,
        },
        {
            .id = "who-runs-it-devices",
            .kicker = "Back to SwiftUI",
            .title = "The same test on a real iPad",
            .subtitle = "SwiftUI, then UIKit, then SwiftUI with its own thread stopped.",
            .demo = PlainDemo::deviceVideos,
        },
        {
            .id = "who-runs-it-control",
            .kicker = "Back to SwiftUI",
            .title = "Stop SwiftUI's own thread.",
            .subtitle = "If it moves the dot, the dot has to stop.",
            .demo = PlainDemo::threadStopped,
        },
        {
            .id = "who-runs-it-bytes",
            .kicker = "Back to SwiftUI",
            .title = "What SwiftUI sends, byte by byte.",
            .subtitle = "What the bytes mean, colour by colour.",
            .image = {{"shared-memory-bytes.png"}},
            .extraImages = {{"message-72.png"}, {"message-84.png"}},
            .demo = PlainDemo::bytePictures,
        },
        {
            .id = "why-callback",
            .kicker = "Back to SwiftUI",
            .title = "Why does SwiftUI animate through a callback?",
            .subtitle = "Because a SwiftUI view is only a value.",
            .demo = PictureCardsDemo{{
                {"An object can hold an animation", "A layer keeps it until it is over."},
                {"A value cannot", "A SwiftUI view is gone as soon as it has been read."},
                {"So the graph holds it", "For each frame, it asks the animation: what is the value now?"},
                {"And it can be interrupted", "A second animation arrives. shouldMerge says whether it takes over from the first.",
                    "shouldMerge"},
            }},
        },
        {
            .id = "swiftui-harmony",
            .kicker = "Back to SwiftUI",
            .title = "What the platform requires of you.",
            .subtitle = "Four rules. None of them is new.",
            .extraImages = {
                {"labels-xray-many-closeup.png", "Many layers"},
                {"labels-xray-flat-closeup.png", "One flat picture"},
            },
            .demo = CardsWithSceneDemo{
                {
                    {"State the goal, not the frames", "Say where it ends. The frames are not your job."},
                    {"Read only what you need", "What you do not read cannot make your code run again."},
                    {"Flatten heavy graphics", "Many small layers can become one picture."},
                    {"Work in harmony", "Know the rules, the capabilities and the limits. Then work with them."},
                },
                CardScene::harmony,
            },
        },
        {
            .id = "all-along",
            .kicker = "Back to SwiftUI",
            .title = "That is how UI is done on our platforms.",
            .subtitle = "Draw, filter, move, and set type.",
            .demo = PlainDemo::toolsAllAlong,
        },
    };
}

}
