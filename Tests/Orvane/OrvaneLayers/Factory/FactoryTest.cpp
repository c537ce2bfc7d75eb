/*
 * Tests the picture of a frame's way through the rendering stations. A schedule says when each
 * station works for a case; the scene turns it into a layout, into the state of the travelling
 * part at a given time, and into real animations, and the tests hold these against each other. The
 * strip of frame budgets and the finished demo are checked through the texts they show.
 */
#include "../SceneOnTrial.h"
#include "../ShownTexts.h"
#include "OrvaneLayers/Factory/BudgetStrip.h"
#include "OrvaneLayers/Factory/FactoryLine.h"
#include "OrvaneLayers/Factory/Scene.h"
#include "OrvaneLayers/Factory/Subjects.h"

#include <gtest/gtest.h>

using namespace Orvane;
using namespace FactoryModel;
using ID = Line::ID;

namespace {

constexpr const FactoryLayers::Palette& colors = FactoryLayers::Palette::standard;

struct Factory : testing::Test {
    // Declared before `trial`, whose builder hands out this scene's root layer.
    FactoryLayers::Scene scene{Line::standard(), colors, {1280, 720}, 1, 1};
    SceneOnTrial trial{[this](const DemoContext&) { return DemoLayer{.layer = scene.root}; }};

    static Schedule scheduleOf(const char* id) { return Schedule::make(Case::withID(id), Line::standard(), 2); }
};

}

TEST_F(Factory, hasItsBayBelowTheBeltInsideTheRenderServer)
{
    const FactoryLayers::Layout& layout = scene.layout;
    EXPECT_EQ(QPointF(*layout.stationPoint(ID::declare)), QPointF(85.6, 504));
    // The offscreen station lies 160 points off the belt's y of 504 but within the x range of the
    // render server's hall.
    EXPECT_EQ(QPointF(*layout.stationPoint(ID::offscreenPass)), QPointF(1009.6, 344));
    EXPECT_EQ(QRectF(layout.hallRect(Hall::renderServer)), QRectF(756.8, 254, 382.4, 340));
    EXPECT_EQ(QRectF(layout.contentRect()), QRectF(17.6, 254, 1244.8, 340));
    // An unknown station gives an empty result for its point and for its layer.
    EXPECT_FALSE(layout.stationPoint("canteen"));
    EXPECT_FALSE(scene.stationLayer("canteen"));
    // Without stations nothing is left but the hall's padding around the origin: 12 points to the
    // sides and 34 above and below. The extra parentheses keep the commas in braces from splitting
    // the macro's arguments.
    EXPECT_EQ((FactoryLayers::Layout{{1280, 720}, {}}.hallRect(Hall::display)), CGRect(-12, -34, 24, 68));
}

TEST_F(Factory, startsAFrameAtTheFarLeftOnlyWhenTheAppRunsForIt)
{
    for (const auto& [id, x] : {std::pair("text", 764.8), {"custom-animation", -20}}) {
        const Schedule schedule = scheduleOf(id);
        // Takes the first event of frame 2, which the schedule must contain, as the result is used
        // unchecked. Halfway through that event the part is half faded in, at x 764.8 within the
        // render server's hall or at -20, left of the scene.
        const auto second = std::ranges::find(schedule.events, 2, &Schedule::Event::frame);
        const auto state = scene.partState(scene.steps(schedule), second->time + second->duration / 2);
        EXPECT_NEAR(state.position.x, x, 1e-6) << id;
        EXPECT_NEAR(state.opacity, 0.5, 1e-6) << id;
    }
}

TEST_F(Factory, showsThePartOrOneFormOrOneStamp)
{
    const Schedule schedule = scheduleOf("text");
    scene.showCase(Case::withID("text"));
    const std::tuple<const char*, const char*, bool> cases[]{{ID::compositeLayers, "Aa", true},
        {ID::declare, R"(Text("Hi"))", false}, {ID::display, "Aa", false}, {ID::commit, "CALayer", false}};
    // The station signs come first in the tree and do not change, so cutting off this many texts
    // leaves just what a pose adds.
    const qsizetype signs = shownTexts(*scene.root).size();
    for (const auto& [station, text, isPart] : cases) {
        scene.pose(schedule, schedule.workMidpoint(station, 1).value());
        EXPECT_EQ(shownTexts(*scene.root).mid(signs), QStringList{text}) << station;
        // The part is fully shown or fully hidden. "Aa" appears at two stations, once as the part
        // and once as a form with the part hidden, and this tells them apart.
        EXPECT_EQ(scene.part->opacity(), isPart) << station;
        EXPECT_NEAR(scene.part->transform().m11, 1.5, 1e-6) << station;
    }
}

TEST_F(Factory, playsWhatItPoses)
{
    const Schedule schedule = scheduleOf("shadow-no-path");
    const auto steps = scene.steps(schedule);
    scene.play(schedule, CACurrentMediaTime() + 1);
    trial.clock->endTurn();
    trial.wait(1);
    // An uneven stride, so that the samples do not keep falling on the same points of the
    // animation. The loop runs 0.2 seconds past the end to check that the final state holds.
    constexpr double stride = 0.0371;
    for (double time = stride; time < schedule.duration + 0.2; time += stride) {
        trial.wait(stride);
        const auto state = scene.partState(steps, time);
        const LayerValues shown = scene.part->presentation().value();
        ASSERT_LT(shown.get(CALayer::positionKey).distance(state.position), 0.01) << time;
        ASSERT_NEAR(shown.get(CALayer::opacityKey), state.opacity, 0.001) << time;
        ASSERT_NEAR(shown.get(CALayer::transformKey).m11, state.scale, 0.001) << time;
    }
}

TEST_F(Factory, hasAPictureOfItsOwnForEachCase)
{
    const auto picture = [&](const Case& subject) {
        const auto layer = plainLayer(FactoryLayers::subjectBounds);
        drawSubject(subject, *layer, colors, 1);
        return Platform::LayerTree(layer, layer->bounds().size, 1).picture();
    };
    Case unknown;
    // Starts with the picture of a case that has no id, so that a case drawn like an unknown one
    // is caught as a duplicate.
    std::vector<QImage> seen{picture(unknown)};
    for (const Case& subject : Case::all()) {
        const QImage next = picture(subject);
        if (subject.id != "shadow-path") { // looks like the shadow without one
            EXPECT_EQ(std::ranges::count(seen, next), 0) << qPrintable(subject.id);
        }
        seen.push_back(next);
    }
}

TEST(BudgetStrip, marksEachTickThatAFrameMisses)
{
    const FactoryLayers::BudgetStrip strip({1.0 / 60, 0, 0.0171, 0.04}, colors, 60, {0, 0, 508, 112}, 1, 1);
    // A tick comes every 16.7 ms. A frame of exactly that length is in time, 17.1 ms misses one
    // tick, and 40 ms misses those at 16.7 and 33.3, which makes two drops.
    EXPECT_EQ(shownTexts(strip).join('|').toStdString(),
        "60 Hz: 16.7 ms a frame; a frame not ready at its VSYNC is dropped|"
        "16.7 ms|0 ms|17.1 ms|dropped|40 ms|dropped|dropped");
    // Even the frame of 0 ms must get a layer with some width.
    for (const CALayerPtr& layer : strip.sublayers())
        EXPECT_GT(layer->bounds().width(), 0);
}

TEST(FactoryLine, namesTheStationAndGivesOneVerdictAtMost)
{
    SceneOnTrial scene(FactoryLine::makeDemo);
    const std::tuple<int, const char*, const char*> cases[]{
        {-1, "Declare · CPU", ""},
        {1, "Display · CPU", "GOOD: no pass beyond the composite"},
        {2, "Offscreen pass · GPU", "BAD: an offscreen pass in every frame"},
        {3, "Composite · GPU", "WATCH: one offscreen pass, then reused"},
        {9, "dropped", ""},
    };
    for (const auto& [step, sign, verdict] : cases) {
        const QStringList texts = shownTexts(*scene.goAndRest(step).demo.layer);
        // Gathers the verdicts of all three kinds, so that two at once would be joined by a bar
        // and fail the comparison.
        const QStringList verdicts = texts.filter("GOOD: ") + texts.filter("WATCH: ") + texts.filter("BAD: ");
        EXPECT_TRUE(texts.contains(sign)) << step;
        EXPECT_EQ(verdicts.join('|').toStdString(), verdict) << step;
    }
}
