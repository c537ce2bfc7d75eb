/*
 * Tests the demos that explain one example animation: a cartoon of threads at work, pages of code
 * and a list of steps. Each test moves a scene to a step, lets it rest and compares what the layer
 * tree shows: its texts, or the number of layers carrying an animation of a given key. Steps out
 * of range are included, and several cases are visited backwards, to catch anything left over from
 * a later step.
 */
#include "../SceneOnTrial.h"
#include "../ShownTexts.h"
#include "OrvaneLayers/Examples/CartoonCargo.h"
#include "OrvaneLayers/Examples/ExampleCartoonDemo.h"
#include "OrvaneLayers/Examples/ExampleCodeDemo.h"
#include "OrvaneLayers/Examples/ExampleStepsDemo.h"

#include <QRegularExpression>
#include <gtest/gtest.h>

using namespace Orvane;

namespace {

// Counts the layer itself and all its descendants; the comparison adds 1 or 0.
int countAnimated(const CALayer& layer, const QString& key)
{
    int count = layer.animation(key) != nullptr;
    for (const CALayerPtr& child : layer.sublayers())
        count += countAnimated(*child, key);
    return count;
}

}

TEST(ExampleCartoon, showsWhoWorksAndWhatTravels)
{
    using enum ExampleStack;
    const struct {
        ExampleStack stack;
        int step;
        const char* pills; // the threads, the GPU, the screen
        int bobbing, shaking, travelling;
    } cases[]{
        {appKitUIKit, -1, "RUNNING WAITING WAITING STILL", 1, 0, 0},
        {appKitUIKit, 1, "RUNNING WAITING WAITING STILL", 1, 0, 1},
        {appKitUIKit, 9, "BLOCKED RUNNING RUNNING MOVING", 1, 1, 4},
        {swiftUIMac, 2, "RUNNING RUNNING RUNNING MOVING", 2, 0, 7},
        {swiftUIMac, 3, "BLOCKED WAITING WAITING STILL", 0, 1, 0},
        {swiftUIiOS, 3, "BLOCKED RUNNING RUNNING RUNNING MOVING", 2, 1, 5},
        {swiftUIiOS, 4, "WAITING BLOCKED WAITING WAITING STILL", 0, 1, 0},
    };
    // Anchored at both ends, so that a longer sentence with one of these words in it is not taken
    // for a pill.
    const QRegularExpression status("^(RUNNING|WAITING|BLOCKED|MOVING|STILL)$");
    for (const auto& expected : cases) {
        SCOPED_TRACE(&expected - cases);
        SceneOnTrial scene(
            [&](const DemoContext& context) { return ExampleCartoonDemo::makeDemo(context, expected.stack); });
        // Rests at step 2 first, so that animations not removed on leaving it would be counted in
        // the step under test.
        const CALayer& root = *scene.goAndRest(2).goAndRest(expected.step).demo.layer;
        EXPECT_EQ(shownTexts(root).filter(status).join(' ').toStdString(), expected.pills);
        EXPECT_EQ(countAnimated(root, "work"), expected.bobbing);
        EXPECT_EQ(countAnimated(root, "shake"), expected.shaking);
        EXPECT_EQ(countAnimated(root, "travel"), expected.travelling);
        // Exactly one layer dims when the last pill, the screen's, reads MOVING, and none
        // otherwise.
        EXPECT_EQ(countAnimated(root, "dim"), QString(expected.pills).endsWith("MOVING"));
    }
}

TEST(ExampleCartoon, leavesTheSquareHalfFadedOnlyAfterItHasMoved)
{
    SceneOnTrial scene(
        [](const DemoContext& context) { return ExampleCartoonDemo::makeDemo(context, ExampleStack::swiftUIiOS); });
    const CALayerPtr square = scene.demo.layer->named("square");
    // The later step comes first, so the second case also proves that going back restores full
    // opacity.
    for (const auto& [step, opacity] : {std::pair(4, 0.6), {1, 1}}) {
        scene.goAndRest(step);
        EXPECT_NEAR(square->opacity(), opacity, 1e-6) << step;
    }
}

TEST(ExampleCartoon, hidesATravellerBeforeAndBetweenItsJourneys)
{
    const auto parcel = plainLayer({0, 0, 10, 10});
    SceneOnTrial scene([&](const DemoContext&) {
        ExampleCartoonDemo::travel(*parcel, {0, 0}, {70, 0}, {.duration = 1, .delay = 1, .rest = 0.25, .pause = 1});
        return DemoLayer{.layer = parcel};
    });
    // Each row is the wait since the row before, then the expected x and opacity. The moments add
    // up to 0.5, 1.4, 1.875, 2.375 and 3.4 seconds: still delayed, halfway, fading at the goal,
    // hidden in the pause, and halfway again. The two halfway points are 2 seconds apart, one
    // journey of 1 and one pause of 1.
    const std::array<double, 3> moments[]{{0.5, 0, 0}, {0.9, 35, 1}, {0.475, 70, 0.5}, {0.5, 0, 0}, {1.025, 35, 1}};
    for (const auto& [later, x, opacity] : moments) {
        scene.wait(later);
        EXPECT_NEAR(parcel->presentation()->get(CALayer::positionKey).x, x, 0.01) << later;
        EXPECT_NEAR(parcel->presentation()->get(CALayer::opacityKey), opacity, 0.01) << later;
    }
}

TEST(ExampleCode, showsOnePageAtATime)
{
    SceneOnTrial scene(ExampleCodeDemo::makeDemo);
    for (const auto& [step, index] : {std::pair(9, 3), {1, 1}, {-1, 0}}) {
        const ExampleSource::Page& page = ExampleSource::pages()[index];
        QStringList expected = QStringList{page.heading, page.footnote} + page.lines;
        expected.removeAll("");
        // Compares the whole list in order, so a line left over from another page fails too.
        EXPECT_EQ(shownTexts(*scene.goAndRest(step).demo.layer), expected) << step;
    }
}

TEST(ExampleSteps, showsFiguresOnlyWhereTheyWereMeasured)
{
    SceneOnTrial scene(ExampleStepsDemo::makeDemo);
    for (const auto& [step, figures] : {std::pair(1, 4), {9, 0}}) {
        const QStringList texts = shownTexts(*scene.goAndRest(step).demo.layer);
        // Matches a text that is nothing but a fraction, such as 0.35. Each figure must come with
        // its own label, hence the same count in the next check.
        EXPECT_EQ(texts.filter(QRegularExpression(R"(^0\.\d+$)")).size(), figures);
        EXPECT_EQ(texts.count("the layer's opacity"), figures);
    }
}
