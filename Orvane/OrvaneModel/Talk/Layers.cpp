/*
 * Builds the chapter on Core Animation: the entry slide for Period::layers, then fifteen slides in
 * the order of the talk. Three of them tell how layers came to the Mac, the phone, the iPad and
 * the Watch; the rest show what layers can do and what a frame costs, with two slides on Core Text
 * among them. The last two are about flattening, first with shouldRasterize and then with
 * drawingGroup, which leads over to the SwiftUI of a later chapter.
 */
#include "OrvaneModel/Talk/Chapters.h"

namespace Orvane {

// The sequence follows the argument and not the calendar: "offscreen" reaches to 2020, and
// "rasterize" with 2010 comes long after it. The number in "Problem four" is plain text, one of a
// count that runs from "Problem one" in dots() to "Problem five" in motion(), so moving or adding
// a chapter means renumbering the kickers by hand.
std::vector<Slide> Talk::layers()
{
    // Go by the demo and not by the id when you look for a slide. "layers" is the one about
    // OpenGL, "watch" is the petal whose path turns into a watch, and the Watch as a device is the
    // last card of "ipad". The 16.7 ms on a card of that slide is one frame at 60 frames a second:
    // 1000 / 60 is about 16.7. In "drawinggroup", image is the plain version and extraImages
    // begins with the flattened one, followed by the closeups in the same order, plain and then
    // flattened; keep the pairs in step, as their texts name which is which.
    return {
        chapterEntry(Period::layers),
        {
            .id = "layers",
            .kicker = "Problem four",
            .title = "Many developers are writing OpenGL.",
            .subtitle = "It is fast, and it is hard. There had to be an easier way.",
            .year = "2006",
            .image = {{"opengl-logo.png", "OpenGL logo, Khronos"}},
            .demo = PlainDemo::openGLLogo,
        },
        {
            .id = "iphone",
            .kicker = "Problem four",
            .title = "The same idea, on two platforms.",
            .subtitle = "A tree of layers, on the desk and in the hand.",
            .year = "2007",
            .image = {{"sp-iphoneos1.png", "iPhone OS 1"}},
            .extraImages = {{"sp-coverflow.png", "Cover Flow, Leopard"}},
            .demo = PlainDemo::macToPhone,
        },
        {
            .id = "ipad",
            .kicker = "Problem four",
            .title = "Two more screens: the iPad, then the Watch.",
            .subtitle = "New devices bring new limits. The layers stay.",
            .year = "2010",
            .demo = CardsWithSceneDemo{
                {
                    {"The iPad arrives", "Layers can now cast shadows. Give a shadow a path, and it costs little."},
                    {"More pixels, the same time", "A frame still has 16.7 ms. Whatever stands still can be kept as a picture."},
                    {"UIKit learns new words", "Popovers, split views, sheets, gestures, paths, and Core Text."},
                    {"One of them: the popover", "Its whole outline, arrow included, fits into one path."},
                    {"Then the Watch", "Another device, another limit: all it gets from you is a glance."},
                },
                CardScene::iPadToWatch,
            },
        },
        {
            .id = "space",
            .kicker = "Core Animation",
            .title = "How Core Animation puts Core Graphics into 2.5D.",
            .subtitle = "Flat pictures, drawn once, turned in space.",
            .demo = PlainDemo::layerSpace,
        },
        {
            .id = "cpu-gpu",
            .kicker = "Core Animation",
            .title = "Who does what: the CPU and the GPU.",
            .subtitle = "Four phases, and only the last one is the GPU's.",
            .year = "2020",
            .demo = PlainDemo::cpuVsGPU,
        },
        {
            .id = "offscreen",
            .kicker = "Core Animation",
            .title = "Learn the platform, then work with it.",
            .subtitle = "What a frame costs, and how to pay less.",
            .year = "2009–2020",
            .demo = PlainDemo::offscreenPasses,
        },
        {
            .id = "factory",
            .kicker = "Core Animation",
            .title = "The whole process, drawn as a factory line.",
            .subtitle = "From your code to the screen, station by station.",
            .demo = PlainDemo::factoryLine,
        },
        {
            .id = "replicator",
            .kicker = "Core Animation",
            .title = "One layer, drawn once, copied by Core Animation.",
            .subtitle = "A dot becomes a ring, a bar becomes a wave.",
            .demo = PlainDemo::replicator,
        },
        {
            .id = "snow",
            .kicker = "Core Animation",
            .title = "Particles: snow from one emitter layer.",
            .subtitle = "Nobody animates a single flake.",
            .demo = PlainDemo::snow,
        },
        {
            .id = "watch",
            .kicker = "A petal becomes a watch",
            .title = "Core Animation interpolates a Core Graphics path.",
            .subtitle = "It works when both shapes are built from the same parts.",
            .demo = PlainDemo::petalToWatch,
        },
        {
            .id = "tv",
            .kicker = "Apple TV",
            .title = "Parallax: layers at different depths.",
            .subtitle = "Nothing is drawn again. The layers only tilt.",
            .demo = PlainDemo::parallaxIcon,
        },
        {
            .id = "ct",
            .kicker = "Core Text",
            .title = "Why Core Text: the letters are curves.",
            .subtitle = "That is why they are sharp at any size.",
            .demo = PlainDemo::textOutlines,
        },
        {
            .id = "ct-curve",
            .kicker = "Core Text",
            .title = "Text on a curve, moved by Core Animation.",
            .subtitle = "Every letter is a layer of its own.",
            .demo = PlainDemo::textOnCurve,
        },
        {
            .id = "rasterize",
            .kicker = "Core Animation",
            .title = "shouldRasterize: draw once, copy every frame.",
            .subtitle = "It is fast, and it looks fine until you zoom in.",
            .year = "2010",
            .demo = PlainDemo::rasterizeButterflies,
        },
        {
            .id = "drawinggroup",
            .kicker = "SwiftUI",
            .title = "drawingGroup: SwiftUI flattens a subtree.",
            .subtitle = "Ten labels, one picture.",
            .year = "2019",
            .image = {{"labels-xray-plain.png", "Halvorn demo app, plain"}},
            .extraImages = {
                {"labels-xray-drawinggroup.png", "Halvorn demo app, with drawingGroup"},
                {"labels-xray-many-closeup.png", "X-ray, plain: a CGDrawingLayer for each label"},
                {"labels-xray-flat-closeup.png", "X-ray, with drawingGroup: one RBDrawingLayer"},
            },
            .demo = PlainDemo::drawingGroup,
        },
    };
}

}
