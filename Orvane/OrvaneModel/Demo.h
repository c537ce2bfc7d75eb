#pragma once

#include "OrvaneModel/Period.h"

#include <variant>
#include <vector>

namespace Orvane {

/// The live demonstrations that need nothing but the slide they stand on.
enum class PlainDemo {
    graphicsGallery, // six animated Core Graphics drawings
    timingCurves, // dots that follow the standard timing curves
    springWitness, // the platform's spring beside the exact one
    snow, // an emitter of flakes that were drawn once
    replicator, // one layer copied as a ring, a wave and a reflection
    filterGallery, // twelve Core Image filters
    textOnCurve,
    textOutlines, // the end and control points of a word's letters
    layerSpace, // drawn cards that turn in three dimensions
    imageTransitions,
    petalToWatch, // a petal's path becomes a watch
    parallaxIcon,
    layerTreeReveal, // the deck's own layer tree
    openGLLogo, // a logo on fire, an answer board and a patent card
    macToPhone,
    macGreaterThanDOS,
    appsStack, // windows of classic programs, stacked in depth
    toolsAllAlong, // a card for each drawing framework
    disneyToSprings,
    whoRunsIt, // which thread runs an animation, with measured timelines
    deviceVideos,
    threadStopped,
    coldOpen,
    exampleCode,
    exampleSteps,
    paradigm, // trees of views beside values and a graph
    propertyLives, // what survives when a view is updated, removed or given a new identity
    bytePictures,
    whyNotPay, // claims about a format, and their sources
    swiftUICalls,
    rasterizeButterflies,
    drawingGroup,
    pdfVersusPostScript, // a hundred pages: read through, or jump
    pdfBlackBox,
    cpuVsGPU,
    factoryLine,
    offscreenPasses,
    quartzParts,
    quickDrawVsQuartz,
    waysAcross,
    historyOverview, // a card of the history chart for each period
    hostedInSwiftUI,
    coreFour, // turn, draw, wave text, sweep a gradient
    theEnd,
    attributeGraph, // what happens in the graph when a counter is pressed
};

/// A looping recording of an app, from the pictures folder.
enum class AppVideo { labels, clock };
QString fileName(AppVideo video);
inline constexpr double appVideoAspectRatio = 160.0 / 101; // width to height, of both

/// The three ways through which the worked example is followed. As a demonstration: the cartoon of that way.
enum class ExampleStack { appKitUIKit, swiftUIMac, swiftUIiOS };
constexpr auto caseNames(ExampleStack)
{
    return std::array{"appKitUIKit", "swiftUIMac", "swiftUIiOS"};
}

struct PictureCard {
    QString headline;
    QString detail;
    std::optional<QString> highlight = {}; // a phrase of the detail that stands out
    bool operator==(const PictureCard&) const = default;
};

/// The panels that move beside a column of cards.
enum class CardScene { iPadToWatch, springsAndFingers, graphStory, lineage, harmony };
/// The step at which confetti bursts.
std::optional<int> confettiStep(CardScene scene);

/// The opening of a chapter: its title card and a small emblem.
struct PeriodEntryDemo {
    Period period;
    bool operator==(const PeriodEntryDemo&) const = default;
};

/// The slide's picture beside a column of cards, one a step.
struct PictureCardsDemo {
    std::vector<PictureCard> cards;
    bool sharpens = false; // the picture goes from pixels to sharp
    bool operator==(const PictureCardsDemo&) const = default;
};

/// The same column beside panels that move by themselves.
struct CardsWithSceneDemo {
    std::vector<PictureCard> cards;
    CardScene scene;
    bool operator==(const CardsWithSceneDemo&) const = default;
};

/// The history timeline, whole or placed on one period.
struct HistoryChartDemo {
    std::optional<Period> period;
    bool operator==(const HistoryChartDemo&) const = default;
};

/// Which live demonstration a slide shows.
using Demo = std::variant<PeriodEntryDemo, AppVideo, ExampleStack, PictureCardsDemo, CardsWithSceneDemo,
    HistoryChartDemo, PlainDemo>;

}
