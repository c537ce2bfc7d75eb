/*
 * Small scenes that show how animations, transactions and transitions change a layer, each listed
 * with a caption that says what has to be seen. All but wholeTransforms hand film a list of
 * moments in seconds and a lambda that builds the scene; wholeTransforms leaves trails instead.
 * Where a change needs something to start from, the scene is flushed first and changed after.
 */
#include "Core/MediaClock.h"
#include "Core/Task.h"
#include "Layers/CATransaction.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

// Two animations of the same property overlap, and the one added last decides. The rise goes on
// underneath: at 1.5 s the dot shows at 10 + 116 x 0.75 = 97. After 2 s both are over and its own
// 68 shows, on the faint line.
void laterWins(CALayer& stage)
{
    film(stage, {0, 0.5, 1, 1.5, 2, 2.5}, [](CALayer& scene) {
        auto dot = disc({20, 68}, 7, blue);
        CABasicAnimation rise{.keyPath = "position.y", .fromValue = 10, .toValue = 126};
        rise.timing = {.duration = 2};
        dot->add(rise, "rise");
        CABasicAnimation rest{.keyPath = "position.y", .fromValue = 10, .toValue = 10};
        // A begin time is a point on the media clock, so a delay has to be added to the present
        // time.
        rest.timing = {.beginTime = CACurrentMediaTime() + 0.4, .duration = 0.8};
        dot->add(rest, "rest");
        scene.addSublayer(outline(CGPath::line({0, 68}, {40, 68}), faint));
        scene.addSublayer(dot);
    });
}

void components(CALayer& stage)
{
    film(stage, {0, 0.25, 0.5, 0.75, 1}, [](CALayer& scene) {
        auto plate = box(CGRect::around({26, 40}, {24, 12}), green);
        plate->setTransform(CATransform3D::rotation(std::numbers::pi / 4));
        // Without a fromValue the change starts at what the layer has, here a scale of 1 and a
        // shift of 0. The path also serves as the key, so the second animation does not replace
        // the first.
        const auto add = [&](const char* path, double value) {
            CABasicAnimation change{.keyPath = path, .toValue = value};
            change.timing = {.duration = 1, .fillMode = FillMode::forwards, .removedOnCompletion = false};
            plate->add(change, path);
        };
        // The plate grows from 24 to 48 in length and rises from 40 to 100, where the second cross
        // is. The turn by 45° stays, because only these parts of the transform are animated.
        add("transform.scale.x", 2);
        add("transform.translation.y", 60);
        scene.addSublayer(cross({26, 40}));
        scene.addSublayer(plate);
        scene.addSublayer(cross({26, 100}));
    });
}

void wholeTransforms(CALayer& stage)
{
    double x = 70;
    // A transform holds no count of degrees: 190° is the same as 170° the other way. The second
    // hand therefore turns through 170° below instead of 190° over the top.
    for (const double angle : {170.0, 190.0}) {
        auto hand = box({x, 70, 50, 6}, blue);
        // The anchor in the middle of the left edge makes the hand turn about that end, and
        // position then says where the end lies.
        hand->setAnchorPoint({0, 0.5});
        hand->setPosition({x, 75});
        CABasicAnimation turn{.keyPath = "transform",
            .fromValue = CATransform3D(),
            .toValue = CATransform3D::rotation(angle * std::numbers::pi / 180)};
        turn.timing = {.duration = 2, .repeatCount = CAMediaTiming::forever};
        hand->add(turn, "turn");
        addTrail(stage, hand, 8, 0.25);
        x += 140;
    }
}

void implicit(CALayer& stage)
{
    film(stage, {0, 0.1, 0.2, 0.3}, [](CALayer& scene) {
        const auto dots = {disc({10, 110}, 7, blue), disc({10, 70}, 7, blue)};
        for (const auto& dot : dots)
            scene.addSublayer(dot);
        // Makes the first two dots known as shown, so that the next change of position has an old
        // place to glide from. The third dot is added after this.
        CATransaction::flush();
        (*dots.begin())->setPosition({50, 110});
        const CATransaction quiet{{.disableActions = true}};
        (*std::next(dots.begin()))->setPosition({50, 70});
        auto fresh = disc({10, 30}, 7, green);
        scene.addSublayer(fresh);
        fresh->setPosition({50, 30});
    });
}

void fromWhatShows(CALayer& stage)
{
    film(stage, {0.2, 0.45, 0.55, 0.8, 1.2}, [](CALayer& scene) {
        auto dot = disc({26, 12}, 7, orange);
        scene.addSublayer(dot);
        // Starts at the place that shows, not at the target of the move before. Turned back at 0.5
        // of 0.8 s, the dot is at 12 + 112 x 0.625 = 82 and goes down from there; starting from
        // 124 would be a jump.
        const auto moveTo = [dot = dot.get()](double y) {
            CABasicAnimation move{.keyPath = "position.y", .fromValue = dot->shownValue("position.y"), .toValue = y};
            move.timing = {.duration = 0.8};
            // Position is set for good while actions are off, so no implicit glide mixes with the
            // move. Adding under the same key replaces the move that still runs.
            const CATransaction quiet{{.disableActions = true}};
            dot->setPosition({26, y});
            dot->add(move, "move");
        };
        CATransaction::flush();
        moveTo(124);
        // moveTo holds a plain pointer, so the shared dot is captured beside it to keep the layer
        // alive until the call.
        Platform::after(0.5, [dot, moveTo] { moveTo(12); });
    });
}

void transition(CALayer& stage, CATransition change)
{
    film(stage, {0, 0.25, 0.5, 0.75, 1}, [change](CALayer& scene) {
        auto page = box(scene.bounds(), {});
        // A pushed page would otherwise show outside the scene's bounds on its way in and out.
        page->set(CALayer::masksToBoundsKey, true);
        page->addSublayer(box({6, 6, 40, 124}, blue));
        page->addSublayer(label("old", {12, 60, 40, 16}, 11, CGColor::white()));
        scene.addSublayer(page);
        // The old page has to be committed before its content is swapped, or the transition would
        // have nothing to lead away from.
        CATransaction::flush();
        // The captured transition is const inside the lambda, so a copy takes the duration.
        CATransition timed = change;
        timed.timing.duration = 1;
        page->add(timed, "transition");
        page->removeAllSublayers();
        page->addSublayer(box({6, 6, 40, 124}, orange));
        page->addSublayer(label("new", {12, 60, 40, 16}, 11, CGColor::white()));
    });
}

}

std::vector<Sample> changeSamples()
{
    return {
        {"The later one wins",
            "Rising to the top for 2 s; held at the bottom from 0.4 to 1.2 s; then on its way as if "
            "nothing had been. At last in the middle.",
            laterWins},
        {"Parts of a transform", "Twice as long and up to the upper cross; turned by 45° all the while.", components},
        {"Whole transforms", "The short way round: the left hand turns over the top, the right one below.",
            wholeTransforms},
        {"Changes move by themselves", "The first dot glides. The second was told not to, the third was not shown yet.",
            implicit},
        {"From what shows", "Turned back on its way at 0.5 s, without a jump.", fromWhatShows},
        {"Push", "The old page leaves to the left while the new one comes from the right.",
            [](CALayer& stage) { transition(stage, {.type = CATransition::Type::push}); }},
        {"Fade", "The old page becomes the new one; nothing darkens on the way.",
            [](CALayer& stage) { transition(stage, {.type = CATransition::Type::fade}); }},
    };
}
