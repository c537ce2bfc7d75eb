/*
 * These tests put card scenes and single panels on a SceneOnTrial, move them to a step or let its
 * clock run, and then read the layer tree as it is shown at that moment. The helpers below turn
 * that tree into plain values: one number, the words that can be seen, or the sublayer that
 * carries a given animation. Panels are found by their animation keys, so renaming a key in a
 * panel breaks the tests that look for it. Positions are compared within half a point, as they are
 * sampled in mid-flight.
 */
#include "../SceneOnTrial.h"
#include "OrvaneLayers/Cards/CardsWithScene.h"
#include "OrvaneLayers/Cards/Panels/CardPanels.h"
#include "OrvaneLayers/Cards/PictureCards.h"
#include "OrvaneLayers/Cards/WaysAcross.h"
#include "OrvaneLayers/Kit/Pictures.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

const std::vector<PictureCard> cards{{"One", "first"}, {"Two", "second"}, {"Three", "third"}};
const CGRect panelFrame{0, 0, 450, 340};

double shown(const CALayer& layer, const KeyPath& path)
{
    // A path without a value reads as 0, so a check against 0 cannot tell a resting layer from one
    // that has no such value.
    return layer.shownValue(path).valueOr(0.0);
}

// Walks the tree depth first. A layer at opacity 0 hides its whole subtree, while a half-faded one
// still counts. A text layer ends the walk with its own text, so its sublayers are not visited.
QStringList wordsOnShow(const CALayer& layer)
{
    if (shown(layer, "opacity") == 0)
        return {};
    if (const auto* text = dynamic_cast<const TextLayer*>(&layer))
        return {text->text()};
    QStringList words;
    for (const CALayerPtr& child : layer.sublayers())
        words << wordsOnShow(*child);
    return words;
}

// Looks through the direct sublayers only and returns the first that has an animation under `key`,
// or null if there is none.
CALayerPtr movedBy(const CALayer& parent, const QString& key)
{
    const auto found
        = std::ranges::find_if(parent.sublayers(), [&](const auto& layer) { return layer->animation(key); });
    return found == parent.sublayers().end() ? nullptr : *found;
}

DemoBuilder panelAlone(CardPanels::Builder* make)
{
    return [make](const DemoContext& context) { return DemoLayer{.layer = make(context, panelFrame)}; };
}

DemoBuilder cardsWith(CardScene scene)
{
    return [scene](const DemoContext& context) { return CardsWithScene::makeDemo(context, cards, scene); };
}

}

TEST(PictureCards, showsTheNearestCardAlone)
{
    SceneOnTrial scene{[](const DemoContext& context) { return PictureCards::makeDemo(context, cards, true); }};
    // Steps beyond either end are held to the nearest card: 99 shows the third and last, -3 the
    // first.
    const std::pair<int, QStringList> cases[]{{1, {"Two", "second"}}, {99, {"Three", "third"}}, {-3, {"One", "first"}}};
    for (const auto& [step, words] : cases)
        EXPECT_EQ(wordsOnShow(scene.goAndRest(step).slide()), words) << "step " << step;
}

TEST(PictureCards, sharpensItsPictureOnScreenOnlyEvenWithoutCards)
{
    for (const bool offScreen : {false, true}) {
        DemoContext context = SceneOnTrial::context();
        context.picture = SamplePicture::landscape(64, 40, "A", 0);
        context.offScreen = offScreen;
        SceneOnTrial scene{[](const DemoContext& given) { return PictureCards::makeDemo(given, {}, true); }, context};
        const QImage atFirst = scene.picture();
        // On screen the picture must change between the start and rest; off screen it must be the
        // same from the start. Hence equality is expected to match `offScreen` itself.
        EXPECT_EQ(atFirst == scene.goAndRest(0).picture(), offScreen);
    }
}

TEST(CardsWithScene, burstsConfettiOnlyOnTheWayForward)
{
    SceneOnTrial scene{cardsWith(CardScene::graphStory)};
    // Both checks go from step 1 to step 2 and differ in the flag alone, so the burst cannot hang
    // on the step number.
    EXPECT_FALSE(movedBy(*scene.go(1).go(2, false).demo.layer, "burst"));
    EXPECT_TRUE(movedBy(*scene.go(1).go(2).demo.layer, "burst"));
}

TEST(CardsWithScene, showsFullPanelsOnItsPages)
{
    SceneOnTrial scene{cardsWith(CardScene::graphStory)};
    scene.wait(40);
    EXPECT_TRUE(wordsOnShow(scene.slide()).contains("FILED"));
}

TEST(CardPanels, theStringEndsAtTheBallAndTheFingerStaysOnItsCard)
{
    {
        SceneOnTrial scene{panelAlone(CardPanels::springStretch)};
        const auto string = movedBy(*scene.demo.layer, "stretch");
        const auto ball = movedBy(*scene.demo.layer, "spring");
        for (int i = 0; i < 20; ++i, scene.wait(0.2)) {
            // The string is scaled upwards from its position, so its free end lies at y minus
            // scale times panel height: at scale 0.5 it is 170 points long in a panel 340 high.
            const double end = string->position().y - shown(*string, "transform.scale.y") * panelFrame.height();
            EXPECT_NEAR(end, shown(*ball, "position.y"), 0.5) << i;
        }
    }
    SceneOnTrial scene{panelAlone(CardPanels::dragFollow)};
    const auto card = movedBy(*scene.demo.layer, "follow");
    const auto finger = movedBy(*scene.demo.layer, "drag");
    for (int i = 0; i < 8; ++i, scene.wait(0.2))
        EXPECT_NEAR(shown(*card, "position.x"), shown(*finger, "position.x"), 0.5) << i;
}

TEST(CardPanels, thePopoverSwingsClearOfItsLabel)
{
    SceneOnTrial scene{panelAlone(CardPanels::popoverPath)};
    const auto body = std::static_pointer_cast<CAShapeLayer>(movedBy(*scene.demo.layer, "spring"));
    const CGRect label = scene.demo.layer->sublayers().back()->frame();
    // Scaling leaves the layer's position where it is, so the tip is the fixed point of the swing.
    const CGPoint tip = body->position();
    double widest = 0;
    for (int i = 0; i < 40; ++i, scene.wait(0.02))
        widest = std::max(widest, shown(*body, "transform.scale"));
    // Makes sure that the samples caught the overshoot; without it the check below could pass on a
    // popover that never grew.
    EXPECT_GT(widest, 1.25);
    // Scales about the tip: with the tip at x 100 and a scale of 1.3, a point at x 200 lands at
    // 100 + 1.3 * 100 = 230.
    const auto swing = CGAffineTransform::translation(tip.x, tip.y).scaled(widest, widest).translated(-tip.x, -tip.y);
    EXPECT_FALSE(swing.apply(body->path().boundingBox()).intersects(label));
}

TEST(CardPanels, aChangeReachesANodeByItsLongestWayOrNotAtAll)
{
    // Node 3 is reached from node 0 directly and also through node 2, and the longer way counts,
    // so its depth is 2. Nodes 1 and 4 cannot be reached from node 0 and have no depth.
    constexpr CardPanels::Edge edges[]{{0, 2}, {0, 3}, {2, 3}, {1, 3}, {1, 4}};
    const std::optional<int> depths[]{0, {}, 1, 2, {}};
    for (int node = 0; node < std::ssize(depths); ++node)
        EXPECT_EQ(CardPanels::graphDepth(node, edges), depths[node]) << node;
}

TEST(CardPanels, picturesAlternateOnlyWhenBothAreThere)
{
    const CGImage picture = SamplePicture::landscape(64, 40, "A", 0);
    // One picture is too few, and a third picture does not stand in for a missing first one.
    const std::pair<std::vector<CGImage>, QStringList> cases[]{
        {{picture}, {}}, {{{}, picture, picture}, {}}, {{picture, picture}, {"many layers"}}};
    for (const auto& [pictures, words] : cases) {
        DemoContext context = SceneOnTrial::context();
        context.extraPictures = pictures;
        EXPECT_EQ(wordsOnShow(SceneOnTrial(panelAlone(CardPanels::harmonyPictures), context).slide()), words);
    }
}

TEST(WaysAcross, onlyTheNewRowRises)
{
    SceneOnTrial scene{WaysAcross::makeDemo};
    // Step 2 is not left to rest, so the rows are read while the new one is still below its place
    // or above it, away from its final offset.
    scene.goAndRest(1).go(2);
    const auto& rows = scene.demo.layer->sublayers();
    EXPECT_EQ(shown(*rows[1], "transform.translation.y"), 0);
    EXPECT_LT(shown(*rows[2], "transform.translation.y"), -10);
}
