/*
 * Follows changes to layers from the moment they are made to the values that show as the clock
 * runs. For a layer already showing, a change sets the model at once, but what shows follows only
 * when advancing the clock, even by 0, ends the turn and commits it to the tree of nodes in
 * `tree.committed()`. The tests read either the shown values or the committed nodes, comparing
 * pointers to tell a kept node from a new one. Expected values follow from the pauses, so the
 * order and length of these matter.
 */
#include "Layers/Commit/LayerNode.h"
#include "LayersOnTrial.h"

using namespace Platform;

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

CABasicAnimation fade(double from, double to, double duration = 1)
{
    return {.keyPath = "opacity", .fromValue = from, .toValue = to, .timing = {.duration = duration}};
}

}

class LayerCommitTest : public LayersOnTrial { };

TEST_F(LayerCommitTest, aChangeOfAShownLayerMovesFromWhatShows)
{
    const CALayerPtr layer = shownLayer();
    // Stays in force to the end of the test, so the change back to 1 further down also takes one
    // second on a straight line.
    const CATransaction slow{{.animationDuration = 1, .timingFunction = CAMediaTimingFunction::linear()}};
    layer->setOpacity(0);
    EXPECT_EQ(layer->opacity(), 0);
    EXPECT_EQ(opacityOf(layer), 1) << "until the turn ends, the last commit shows";

    // A pause of 0 only ends the turn: the move is committed and still shows its start, 1. The
    // other two pauses bring it to 0.25 and 0.5 of its second.
    const std::pair<double, double> moments[]{{0, 1}, {0.25, 0.75}, {0.25, 0.5}};
    for (const auto& [pause, expected] : moments) {
        clock->advance(pause);
        EXPECT_NEAR(opacityOf(layer), expected, 1e-9);
    }
    layer->setOpacity(1); // turns round where it is
    clock->advance(0.5);
    // The new move runs from 0.5 to 1, so its middle is 0.75; a start from the old model value 0
    // would give 0.5 here.
    EXPECT_NEAR(opacityOf(layer), 0.75, 1e-9);
    clock->advance(0.5);
    EXPECT_EQ(opacityOf(layer), 1);
    EXPECT_THAT(layer->animationKeys(), IsEmpty());
}

TEST_F(LayerCommitTest, aChangeJumpsWhereNothingShouldMove)
{
    struct Case {
        const char* name;
        std::function<void(CALayer&)> change;
        const char* path;
        // Must show 0.125 seconds after the change, when a move of a quarter second would still be
        // under way.
        LayerValue halfway;
    };
    const auto quietly = [](const CATransactionSettings& settings, double opacity) {
        // Copies both arguments, because the returned function runs after the settings passed to
        // `quietly` are gone.
        return [=](CALayer& layer) {
            const CATransaction transaction{settings};
            layer.setOpacity(opacity);
        };
    };
    const Case cases[]{
        {"a disabled transaction", quietly({.disableActions = true}, 0.5), "opacity", 0.5},
        {"no duration", quietly({.animationDuration = 0}, 0.5), "opacity", 0.5},
        {"an action taken away",
            [](CALayer& layer) {
                layer.disableActions({"opacity"});
                layer.setOpacity(0.5);
            },
            "opacity", 0.5},
        {"a property that never moves by itself", [](CALayer& layer) { layer.setHidden(true); }, "hidden", true},
        {"a component held by an explicit animation",
            [](CALayer& layer) {
                // Begins only in 9 seconds and so adds nothing to the shown value; its mere
                // presence on one component keeps the whole position from moving by itself.
                layer.add(CABasicAnimation{.keyPath = "position.x",
                              .fromValue = 0,
                              .toValue = 0,
                              .timing = {.beginTime = CACurrentMediaTime() + 9, .duration = 1}},
                    "later");
                layer.setPosition({8, 8});
            },
            "position", CGPoint{8, 8}},
        {"an explicit animation added afterwards",
            [](CALayer& layer) {
                layer.setOpacity(0.5);
                layer.add(fade(0.25, 0.25), "fade");
            },
            "opacity", 0.25},
        {"a quiet change after a moving one",
            [&](CALayer& layer) {
                layer.setOpacity(0);
                // Must also end the move towards 0 begun just before, or a value of that move
                // would show instead of 0.5.
                quietly({.disableActions = true}, 0.5)(layer);
            },
            "opacity", 0.5},
    };
    for (const Case& test : cases) {
        const CALayerPtr layer = shownLayer();
        test.change(*layer);
        clock->advance(0.125);
        EXPECT_EQ(layer->shownValue(test.path), test.halfway) << test.name;
    }

    // A layer that was never committed has no shown value to start from, so its first commit takes
    // 0.5 as it is.
    const auto fresh = std::make_shared<CALayer>();
    root->addSublayer(fresh);
    fresh->setOpacity(0.5);
    EXPECT_FALSE(fresh->presentation()) << "not shown yet";
    EXPECT_EQ(opacityOf(fresh), 0.5);
    clock->advance(0.125);
    EXPECT_EQ(opacityOf(fresh), 0.5);
}

TEST_F(LayerCommitTest, allThatATurnStartsBeginsTogetherInEveryTree)
{
    const auto otherRoot = std::make_shared<CALayer>();
    const LayerTree other{otherRoot, {10, 10}, 1};
    const CALayerPtr layer = shownLayer();
    layer->add(fade(0, 1), "fade");
    otherRoot->add(fade(0, 1), "fade");
    // Runs on the way to 0.75, in a turn of its own at 0.5, so the root's fade has run for 0.25
    // seconds at the end and the other two for 0.75.
    Platform::after(0.5, [&] { root->add(fade(0, 1), "fade"); });
    clock->advance(0.75);
    EXPECT_NEAR(opacityOf(layer), 0.75, 1e-9);
    EXPECT_NEAR(opacityOf(otherRoot), 0.75, 1e-9);
    EXPECT_NEAR(opacityOf(root), 0.25, 1e-9);
    EXPECT_EQ(layer->animation("fade")->timing().beginTime, otherRoot->animation("fade")->timing().beginTime);
}

TEST_F(LayerCommitTest, animationsAreKeptByKeyInTheOrderOfAdding)
{
    const CALayerPtr layer = shownLayer();
    // Each fade holds one constant value, so the opacity tells which animation is on top.
    layer->add(fade(0.1, 0.1, 4), "a");
    layer->add(fade(0.2, 0.2, 2), "b");
    layer->add(fade(0.3, 0.3, 3), "a"); // takes the end of the line
    EXPECT_THAT(layer->animationKeys(), ElementsAre("b", "a"));
    clock->advance(1);
    EXPECT_EQ(opacityOf(layer), 0.3);
    layer->removeAnimation("a");
    EXPECT_EQ(opacityOf(layer), 0.3) << "shows until the turn ends";
    clock->advance(0.5);
    EXPECT_EQ(opacityOf(layer), 0.2);
    // Now 2.5 seconds have passed since the adding, more than the 2 of `b`; a finished animation
    // leaves the layer and the model value 1 shows again.
    clock->advance(1);
    EXPECT_EQ(opacityOf(layer), 1);
    EXPECT_EQ(layer->animation("b"), nullptr);

    const CATransaction slow{{.animationDuration = 3}};
    // A duration of 0 counts as not given. It is filled in without waiting for the turn to end.
    layer->add(fade(0, 1, 0), "takes the transaction's duration");
    EXPECT_EQ(layer->animation("takes the transaction's duration")->timing().duration, 3);
}

TEST_F(LayerCommitTest, unchangedSubtreesKeepTheirNodes)
{
    const CALayerPtr still = shownLayer();
    const CALayerPtr moving = shownLayer();
    // Holding the old tree keeps its nodes alive, so equal pointers below mean reuse and not a new
    // node at an old address.
    const LayerNodePtr before = tree.committed();
    int changes = 0;
    tree.onChange = [&] { ++changes; };
    clock->advance(1);
    EXPECT_EQ(tree.committed(), before);

    moving->setZPosition(1);
    clock->advance(1);
    clock->advance(1);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(tree.committed()->children[0], before->children[0]);
    EXPECT_NE(tree.committed()->children[1], before->children[1]);
    EXPECT_EQ(before->children[1]->values.get(CALayer::zPositionKey), 0) << "what was committed never changes";
}

TEST_F(LayerCommitTest, aLayerThatLeftItsTreeBeginsAnew)
{
    const CALayerPtr holder = shownLayer();
    const auto layer = std::make_shared<CALayer>();
    holder->addSublayer(layer);
    clock->advance(1);
    layer->add(fade(0, 0.5, 100), "fade");
    clock->advance(1);

    root->addSublayer(layer); // moves, and goes on showing
    EXPECT_TRUE(layer->presentation());
    clock->advance(1);
    EXPECT_TRUE(layer->presentation());
    // Only where the layers stand when the turn ends counts: the layer is back in the holder and
    // the holder is outside the tree, so neither shows any more.
    root->addSublayer(holder);
    holder->addSublayer(layer);
    holder->removeFromSuperlayer();
    clock->advance(1);
    EXPECT_FALSE(layer->presentation());
    layer->setPosition({5, 5});

    const auto otherRoot = std::make_shared<CALayer>();
    const LayerTree other{otherRoot, {10, 10}, 1};
    otherRoot->addSublayer(holder);
    clock->advance(0.1);
    EXPECT_EQ(layer->shownValue("position"), LayerValue(CGPoint{5, 5}));
    // The fade has run for 1 + 1 + 1 + 0.1 seconds, the time outside a tree included: 0.5 * 3.1 /
    // 100 = 0.0155.
    EXPECT_NEAR(opacityOf(layer), 0.0155, 1e-9) << "animations stay with their layer";
}

TEST_F(LayerCommitTest, aTransitionStartsFromTheTreeAsItWasLastCommitted)
{
    const CALayerPtr stage = shownLayer();
    const auto names = [](const LayerNodePtr& node) {
        QStringList names;
        for (const LayerNodePtr& child : node->children)
            names += child->name;
        return names.join(' ');
    };
    const auto show = [&](const char* slide) {
        const CATransaction quiet{{.disableActions = true}};
        const auto layer = std::make_shared<CALayer>();
        layer->setName(slide);
        stage->removeAllSublayers();
        stage->addSublayer(layer);
        stage->add(CATransition{.type = CATransition::Type::push, .timing = {.duration = 0.5}}, "slide");
    };
    // The transition added last, as committed. Its `before` is the stage's node from the previous
    // commit, and `beforeTime` the moment when that was replaced.
    const auto running = [&] {
        const auto& animations = tree.committed()->children[0]->animations;
        return animations.empty() ? nullptr : animations.back();
    };

    show("first");
    clock->advance(1);
    EXPECT_EQ(names(running()->before), "");
    show("second");
    clock->advance(0.25);
    EXPECT_EQ(names(running()->before), "first");
    EXPECT_EQ(running()->before->animations.size(), 0) << "the push before was over";
    EXPECT_EQ(names(tree.committed()->children[0]), "second");

    show("third"); // while the second still comes in
    clock->advance(0.25);
    ASSERT_EQ(names(running()->before), "second");
    EXPECT_EQ(running()->beforeTime, clock->now() - 0.25);
    // The second push was only half over when the third slide came, so the node it left still
    // carries that push and, through it, the first slide.
    EXPECT_EQ(names(running()->before->animations.back()->before), "first");
}

TEST_F(LayerCommitTest, whatShowedBeforeIsLetGo)
{
    tree.dropsFinished = true;
    const CALayerPtr stage = shownLayer();
    for (const double pause : {2.0, 0.1}) { // leafing slowly, and faster than the transitions run
        // Weak pointers watch the nodes without keeping them, so one counts only while something
        // else, such as a transition's `before`, still holds it.
        std::vector<std::weak_ptr<const LayerNode>> slides;
        for (int i = 0; i < 100; ++i) {
            stage->removeAllSublayers();
            stage->addSublayer(std::make_shared<CALayer>());
            // A new key each time lets the fades pile up, while the transition under "change"
            // replaces the one before it.
            stage->add(fade(0, 1), QString::number(i));
            stage->add(CATransition{.timing = {.duration = 1}}, "change");
            clock->advance(pause);
            slides.push_back(tree.committed()->children[0]->children[0]);
        }
        // At 0.1 seconds a slide, ten changes fall into the one second of a transition, so the
        // chain of earlier nodes has to be cut before it ends by itself.
        EXPECT_LE(std::ranges::count_if(slides, [](const auto& slide) { return !slide.expired(); }), 5) << pause;
    }
    clock->advance(20);
    // Brings about a commit, which has to clear out the fades that ended long ago.
    stage->setZPosition(1);
    clock->advance(1);
    EXPECT_THAT(tree.committed()->children[0]->animations, testing::SizeIs(1)) << "only that of the last change";
}

TEST_F(LayerCommitTest, aKindMayPlaceItsSublayersBeforeTheyAreCommitted)
{
    class Row final : public CALayer {
        void layoutSublayers() override
        {
            // With a width of 100 and two sublayers they land at x = 0 and 50. Without sublayers
            // the loop does not run, so nothing is divided by 0.
            for (std::size_t i = 0; i < sublayers().size(); ++i)
                sublayers()[i]->setPosition({double(i) * bounds().width() / double(sublayers().size()), 0});
        }
    };
    const auto row = std::make_shared<Row>();
    root->addSublayer(row);
    row->addSublayer(std::make_shared<CALayer>());
    row->addSublayer(std::make_shared<CALayer>());
    row->setFrame({0, 0, 100, 10});
    clock->advance(1);
    EXPECT_EQ(row->sublayers()[1]->shownValue("position.x"), LayerValue(50));
    const LayerNodePtr before = tree.committed();
    clock->advance(1);
    EXPECT_EQ(tree.committed(), before);
}
