/*
 * Turns the description of a slide's demonstration into its layer. The alternative held by the
 * Demo picks an overload of Builder, which passes the context on to one of the demonstration
 * namespaces. Demos that need nothing but the context are looked up in a map by their enumerator,
 * and the period entries in an array by their number; the other alternatives carry data of their
 * own, which goes along as further arguments. Nothing is kept between calls, and both tables are
 * constant.
 */
#include "OrvaneLayers/DemoFactory.h"

#include "OrvaneLayers/Cards/CardsWithScene.h"
#include "OrvaneLayers/Cards/PictureCards.h"
#include "OrvaneLayers/Cards/SwiftUICalls.h"
#include "OrvaneLayers/Cards/WaysAcross.h"
#include "OrvaneLayers/Cards/WhyNotPay.h"
#include "OrvaneLayers/Closing/LayerTreeReveal.h"
#include "OrvaneLayers/Closing/TheEnd.h"
#include "OrvaneLayers/Examples/ExampleCartoonDemo.h"
#include "OrvaneLayers/Examples/ExampleCodeDemo.h"
#include "OrvaneLayers/Examples/ExampleStepsDemo.h"
#include "OrvaneLayers/Factory/FactoryLine.h"
#include "OrvaneLayers/Galleries/FilterGallery.h"
#include "OrvaneLayers/Galleries/GraphicsGallery.h"
#include "OrvaneLayers/GraphStories/AttributeGraphStory.h"
#include "OrvaneLayers/GraphStories/ParadigmDemo.h"
#include "OrvaneLayers/GraphStories/PropertyLivesDemo.h"
#include "OrvaneLayers/History/AppsStack.h"
#include "OrvaneLayers/History/Chart/HistoryChart.h"
#include "OrvaneLayers/History/Chart/HistoryOverview.h"
#include "OrvaneLayers/History/MacGreaterThanDOS.h"
#include "OrvaneLayers/History/MacToPhone.h"
#include "OrvaneLayers/History/OpenGLLogo.h"
#include "OrvaneLayers/History/PDFBlackBox.h"
#include "OrvaneLayers/History/PDFVersusPostScript.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"
#include "OrvaneLayers/History/QuartzParts.h"
#include "OrvaneLayers/History/QuickDrawVsQuartz.h"
#include "OrvaneLayers/Motion/DisneyToSprings.h"
#include "OrvaneLayers/Motion/PetalToWatch.h"
#include "OrvaneLayers/Motion/SpringWitness.h"
#include "OrvaneLayers/Motion/TimingCurves.h"
#include "OrvaneLayers/Pipeline/BytePictures.h"
#include "OrvaneLayers/Pipeline/CPUVsGPU.h"
#include "OrvaneLayers/Pipeline/CoreFour.h"
#include "OrvaneLayers/Pipeline/DeviceVideos.h"
#include "OrvaneLayers/Pipeline/DrawingGroup.h"
#include "OrvaneLayers/Pipeline/OffscreenPasses.h"
#include "OrvaneLayers/Pipeline/RasterizeButterflies.h"
#include "OrvaneLayers/Pipeline/ToolsAllAlong.h"
#include "OrvaneLayers/Pipeline/WhoRunsIt.h"
#include "OrvaneLayers/Technique/HostedInSwiftUI.h"
#include "OrvaneLayers/Technique/ImageTransitions.h"
#include "OrvaneLayers/Technique/LayerSpace.h"
#include "OrvaneLayers/Technique/ParallaxIcon.h"
#include "OrvaneLayers/Technique/Replicator.h"
#include "OrvaneLayers/Technique/Snow.h"
#include "OrvaneLayers/Technique/TextOnCurve.h"
#include "OrvaneLayers/Technique/TextOutlines.h"

#include <map>

namespace Orvane {

namespace {

// A new PlainDemo needs an entry here: the compiler does not notice a missing one, and the lookup
// then throws when the slide is built. A key may appear only once, since a map keeps a single
// entry for it. Builders have to match the one function pointer type; the paradigm demo takes a
// second argument, so a lambda without captures wraps it and fetches the beats anew at each build.
// The map is filled during static initialisation, so other static initialisers must not build
// demos.
const std::map<PlainDemo, DemoLayer (*)(const DemoContext&)> plainBuilders{
    {PlainDemo::coldOpen, DeviceVideos::makeColdOpen},
    {PlainDemo::deviceVideos, DeviceVideos::makeDevices},
    {PlainDemo::threadStopped, DeviceVideos::makeThreadStopped},
    {PlainDemo::whoRunsIt, WhoRunsIt::makeDemo},
    {PlainDemo::offscreenPasses, OffscreenPasses::makeDemo},
    {PlainDemo::bytePictures, BytePictures::makeDemo},
    {PlainDemo::cpuVsGPU, CPUVsGPU::makeDemo},
    {PlainDemo::coreFour, CoreFour::makeDemo},
    {PlainDemo::drawingGroup, DrawingGroup::makeDemo},
    {PlainDemo::rasterizeButterflies, RasterizeButterflies::makeDemo},
    {PlainDemo::toolsAllAlong, ToolsAllAlong::makeDemo},
    {PlainDemo::appsStack, AppsStack::makeDemo},
    {PlainDemo::macGreaterThanDOS, MacGreaterThanDOS::makeDemo},
    {PlainDemo::macToPhone, MacToPhone::makeDemo},
    {PlainDemo::openGLLogo, OpenGLLogo::makeDemo},
    {PlainDemo::graphicsGallery, GraphicsGallery::makeDemo},
    {PlainDemo::filterGallery, FilterGallery::makeDemo},
    {PlainDemo::factoryLine, FactoryLine::makeDemo},
    {PlainDemo::exampleCode, ExampleCodeDemo::makeDemo},
    {PlainDemo::exampleSteps, ExampleStepsDemo::makeDemo},
    {PlainDemo::replicator, Replicator::makeDemo},
    {PlainDemo::hostedInSwiftUI, HostedInSwiftUI::makeDemo},
    {PlainDemo::layerSpace, LayerSpace::makeDemo},
    {PlainDemo::parallaxIcon, ParallaxIcon::makeDemo},
    {PlainDemo::snow, Snow::makeDemo},
    {PlainDemo::imageTransitions, ImageTransitions::makeDemo},
    {PlainDemo::textOnCurve, TextOnCurve::makeDemo},
    {PlainDemo::textOutlines, TextOutlines::makeDemo},
    {PlainDemo::petalToWatch, PetalToWatch::makeDemo},
    {PlainDemo::disneyToSprings, DisneyToSprings::makeDemo},
    {PlainDemo::springWitness, SpringWitness::makeDemo},
    {PlainDemo::timingCurves, TimingCurves::makeDemo},
    {PlainDemo::attributeGraph, AttributeGraphStory::makeDemo},
    {PlainDemo::paradigm,
        [](const DemoContext& context) { return ParadigmDemo::makeDemo(context, ParadigmPlan::beats()); }},
    {PlainDemo::propertyLives, PropertyLivesDemo::makeDemo},
    {PlainDemo::layerTreeReveal, LayerTreeReveal::makeDemo},
    {PlainDemo::theEnd, TheEnd::makeDemo},
    {PlainDemo::pdfBlackBox, PDFBlackBox::makeDemo},
    {PlainDemo::pdfVersusPostScript, PDFVersusPostScript::makeDemo},
    {PlainDemo::whyNotPay, WhyNotPay::makeDemo},
    {PlainDemo::waysAcross, WaysAcross::makeDemo},
    {PlainDemo::swiftUICalls, SwiftUICalls::makeDemo},
    {PlainDemo::quartzParts, QuartzParts::makeDemo},
    {PlainDemo::quickDrawVsQuartz, QuickDrawVsQuartz::makeDemo},
    {PlainDemo::historyOverview, HistoryOverview::makeDemo},
};

/// By chapter.
constexpr std::array periodBuilders{PeriodEntry::makeDots, PeriodEntry::makeCurves, PeriodEntry::makeGlass,
    PeriodEntry::makeLayers, PeriodEntry::makeMotion, PeriodEntry::makeGraph};

// The visitor for Demo, with overloads told apart by the type of the alternative alone. A new
// alternative that no overload accepts stops the build at std::visit, and the overloads must agree
// on DemoLayer as their result.
struct Builder {
    // Only a reference, so a Builder must not outlive the call that made it.
    const DemoContext& context;

    // `at` throws std::out_of_range for a kind without an entry, so no null function pointer is
    // ever called.
    DemoLayer operator()(PlainDemo kind) const { return plainBuilders.at(kind)(context); }
    // Shares its namespace with three entries of the map, but has to be told which video to show.
    DemoLayer operator()(AppVideo video) const { return DeviceVideos::makeAppVideo(context, video); }
    // The stack decides, among other things, whether the cartoon's layout reserves a place in the
    // app for a second worker.
    DemoLayer operator()(ExampleStack stack) const { return ExampleCartoonDemo::makeDemo(context, stack); }
    DemoLayer operator()(const PeriodEntryDemo& demo) const
    {
        // The period's number is the index, so the array must keep the order of the enumerators: 0
        // gives makeDots and 5 makeGraph. Nothing checks the range here, so a seventh period needs
        // a seventh builder.
        return periodBuilders[std::size_t(demo.period)](context);
    }
    DemoLayer operator()(const PictureCardsDemo& demo) const
    {
        // The cards belong to the demo and not to the context, so slides with different cards
        // share this one builder.
        return PictureCards::makeDemo(context, demo.cards, demo.sharpens);
    }
    DemoLayer operator()(const CardsWithSceneDemo& demo) const
    {
        return CardsWithScene::makeDemo(context, demo.cards, demo.scene);
    }
    // Here the period goes along as an argument, whereas for PeriodEntryDemo it selects the
    // function.
    DemoLayer operator()(const HistoryChartDemo& demo) const { return HistoryChart::makeDemo(context, demo.period); }
};

}

// The result is only built, not started: the caller has to call its `start` when the slide comes
// in. Exceptions from the lookup or from a builder pass through to the caller.
DemoLayer makeDemoLayer(const Demo& demo, const DemoContext& context)
{
    // A Demo that holds PlainDemo::theEnd, for example, reaches the first overload, which finds
    // TheEnd::makeDemo in the map and calls it with the context. The temporary Builder lasts until
    // the visit has returned.
    return std::visit(Builder{context}, demo);
}

}
