/*
 * Builds a demonstration of five panels that lie on top of one another, four with moving balls and
 * one with a timeline. `Stage` makes the layers in their final places, and the `play` function of
 * a panel adds animations that end there, so it can be run again and again. `makeDemo` gathers the
 * panels; each step fades one in, fades out the others and plays its motion. The first panel comes
 * by itself after a short wait, unless a step is asked for sooner.
 */
#include "OrvaneLayers/Motion/DisneyToSprings.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::DisneyToSprings {

namespace {

using Curve = CAMediaTimingFunction;

struct Event {
    const char* year;
    const char* words;
};
// `timeline` places these by index and joins the last two with a line, so their order matters. A
// fourth would land at height 0.
constexpr Event events[]{
    {"1986", "A founder of Apple bought the group that became Pixar"},
    {"2006", "Disney bought Pixar"},
    {"2006", "Apple filed the patent for Core Animation"},
};

/// What one step shows, and the motion that it plays each time.
struct Panel {
    CALayerPtr layer;
    // Does nothing unless replaced, so a panel without motion, such as the timeline, can be played
    // like the rest.
    std::function<void()> play = [] {};
};

/// Makes the panels, each as large as the scene.
struct Stage {
    // Held by reference, so a stage must not outlive its context. The members below are
    // initialised in the order they stand in, and several use those above them.
    const DemoContext& context;
    const Labels label{context.scale};
    const double width = context.area.width();
    const double height = context.area.height();
    const double unit = designUnit(context);
    const double radius = 36 * unit; ///< of a ball
    const double ground = 0.2 * height;
    // The height of a ball's centre when it touches the ground line.
    const double resting = ground + radius;
    const double startX = 0.14 * width;
    const double goalX = 0.7 * width; ///< leaves ground for a ball that goes too far

    CALayerPtr makeBall(const CGColor& color, CGPoint center, double size = 1) const
    {
        const double diameter = 2 * radius * size;
        auto ball = radialGradientLayer(CGRect::around(center, {diameter, diameter}),
            {{CGColor::white(0.9), color, CGColor::black(0.5)}}, {0.35, 0.65}, {1, 0});
        ball->setCornerRadius(diameter / 2);
        return ball;
    }

    CALayerPtr makeBlankPanel() const
    {
        auto panel = plainLayer({0, 0, width, height});
        // Panels start invisible; `show` in `makeDemo` fades them in.
        panel->setOpacity(0);
        return panel;
    }

    CALayerPtr makePanel(const QString& title) const
    {
        auto panel = makeBlankPanel();
        panel->addSublayer(
            stroked(CGPath::line({0.08 * width, ground}, {0.92 * width, ground}), CGColor::white(0.25), {.width = 2}));
        panel->addSublayer(label.centered(
            title, Face::medium, 0.1 * height, context.palette.title, {0, 0.8 * height, width, 0.1 * height}));
        return panel;
    }

    /// A ball ducks before it jumps.
    Panel anticipation() const
    {
        auto panel = makePanel("Anticipation");
        auto ball = addTo(*panel, makeBall(Hue::orange, {width / 2, resting}));
        const CAKeyframeAnimation squash{.keyPath = "transform.scale.y",
            .values = {1, 0.7, 1.15, 1},
            .keyTimes = {0, 0.3, 0.6, 1},
            .timing = {.duration = 1.6}};
        // The dip matches the squash. At scale 0.7 a ball of radius 36 reaches 25.2 below its
        // centre, and the centre sinks by 10.8, so the ball's foot stays on the ground. The three
        // curves belong to the three stretches between the values: the ball slows as it rises and
        // speeds up as it falls.
        const CAKeyframeAnimation leap{.keyPath = "position.y",
            .values = {resting, resting - 0.3 * radius, resting + 0.34 * height, resting},
            .keyTimes = squash.keyTimes,
            .timingFunctions = {Curve::easeInEaseOut(), Curve::easeOut(), Curve::easeIn()},
            .timing = squash.timing};
        // Captures only local values. Naming a member here would capture `this`, and the stage is
        // gone by the time a panel plays.
        const auto anticipate = [=] {
            ball->add(leap, "anticipate");
            ball->add(squash, "squash");
        };
        return {panel, anticipate};
    }

    /// A ball goes too far and swings back.
    Panel followThrough() const
    {
        auto panel = makePanel("Follow-through");
        auto ball = addTo(*panel, makeBall(Hue::orange, {goalX, resting}));
        // Copying `startX` under a new name keeps `this` out of the capture.
        const auto follow = [ball, from = startX] {
            // The ball already stands at its goal and springs there from the start. With a mass of
            // 1, critical damping would be 2 * sqrt(70), about 16.7, so a damping of 5 lets it
            // overshoot and swing back.
            springFrom(*ball, "position.x", from, {.stiffness = 70, .damping = 5, .key = "follow"});
        };
        return {panel, follow};
    }

    /// Two balls leave together and arrive together.
    Panel slowInAndOut() const
    {
        auto panel = makePanel("Slow in and slow out");
        auto steady = addTo(*panel, makeBall(Hue::orange, {goalX, resting}));
        // Two balls are 2 radii apart when they touch, so 2.6 leaves a gap between the lanes.
        // Start, goal and duration are the same for both; only the curve differs.
        auto eased = addTo(*panel, makeBall(Hue::violet, {goalX, resting + 2.6 * radius}));
        const auto race = [steady, eased, from = startX] {
            constexpr double duration = 2.2;
            changeFrom(*steady, "position.x", from, {.duration = duration, .key = "steady"});
            changeFrom(
                *eased, "position.x", from, {.duration = duration, .curve = Curve::easeInEaseOut(), .key = "eased"});
        };
        return {panel, race};
    }

    Panel timeline() const
    {
        using enum Platform::TextAlignment;
        constexpr double dotSize = 0.3;
        // The dots stand at 0.78, 0.52 and 0.26 of the height. The years end at 0.21 of the width
        // and the words begin at 0.27, with the dot between them at 0.24.
        const auto dotOf = [this](int event) { return CGPoint{0.24 * width, (0.78 - 0.26 * event) * height}; };
        auto panel = makeBlankPanel();
        for (int i = 0; i < std::ssize(events); ++i) {
            const auto beside = [&](double from, double length) {
                return CGRect(from * width, dotOf(i).y - 0.1 * height, length * width, 0.2 * height);
            };
            panel->addSublayer(fittedLabel(
                label, events[i].year, Face::regular, 0.09 * height, Hue::violet, beside(0.05, 0.16), right));
            panel->addSublayer(fittedLabel(
                label, events[i].words, Face::medium, 0.066 * height, context.palette.title, beside(0.27, 0.73), left));
            panel->addSublayer(makeBall(Hue::violet, dotOf(i), dotSize));
        }
        // As long as a dot's radius, so the dashed line runs from rim to rim and not between the
        // centres.
        const CGPoint edge{0, dotSize * radius};
        panel->addSublayer(
            stroked(CGPath::line(dotOf(2) + edge, dotOf(1) - edge), Hue::violet, {.width = 3, .dashes = {8, 7}}));
        panel->addSublayer(label.centered("I cannot prove those are connected.", Face::regular,
            std::clamp(0.06 * height, 16.0, 24.0), context.palette.secondary, {0, 0, width, 0.1 * height}));
        return {panel};
    }

    CGPath coilPath(CGPoint top, double length) const
    {
        // The corners swing right and left in turn, each 1/19 of the length lower: a length of 190
        // puts them 10 apart. The number of points does not depend on the length, so one coil can
        // be animated into another point by point.
        constexpr int corners = 18;
        CGPath coil;
        coil.moveTo(top);
        for (int i = 1; i <= corners; ++i)
            coil.lineTo(top + CGPoint{(i % 2 ? 0.045 : -0.045) * width, -length * i / (corners + 1)});
        return coil.lineTo({top.x, top.y - length});
    }

    /// A ball bobs on a coil, which stretches with it.
    Panel spring() const
    {
        const CGPoint top{width / 2, 0.9 * height};
        const CGPoint halfBar{0.09 * width, 0};
        const double length = 0.44 * height;
        const double lift = 70 * unit;
        auto panel = makeBlankPanel();
        auto coil
            = addTo(*panel, stroked(coilPath(top, length), Hue::orange, {.width = 4 * unit, .join = LineJoin::round}));
        panel->addSublayer(stroked(CGPath::line(top - halfBar, top + halfBar), CGColor::white(0.5), {.width = 5}));
        // The centre lies 1.4 radii below the coil's end while the ball's radius is 1.5, so the
        // end stays tucked behind the ball.
        auto ball = addTo(*panel, makeBall(Hue::orange, {top.x, top.y - length - 1.4 * radius}, 1.5));
        // The ball starts higher by `lift` and the coil shorter by the same amount, and both
        // follow one spring, which keeps them together. The ball's position is read at each play,
        // but the spring leaves the layer's own value alone, so the start does not drift.
        const auto bob = [coil, ball, lift, squeezed = coilPath(top, length - lift)] {
            const SpringMotion motion{.stiffness = 40, .damping = 2.2, .key = "bob"};
            springFrom(*ball, "position.y", ball->position().y + lift, motion);
            springFrom(*coil, "path", squeezed, motion);
        };
        return {panel, bob};
    }
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    const Stage stage{context};
    const std::vector panels{
        stage.anticipation(), stage.followThrough(), stage.slowInAndOut(), stage.timeline(), stage.spring()};
    auto root = plainLayer(context.area);
    for (const Panel& panel : panels)
        root->addSublayer(panel.layer);

    // The copy of `panels` keeps their layers and motions for as long as the demonstration's
    // functions live. A step outside the range fades out everything and plays nothing.
    const auto show = [panels](int step) {
        for (int i = 0; i < std::ssize(panels); ++i) {
            fadeTo(*panels[i].layer, i == step, {.duration = 0.4, .key = "fade"});
            // Runs even when the step is already showing, so asking for it again replays the
            // motion.
            if (i == step)
                panels[i].play();
        }
    };
    // The first ball waits until the slide has come in, unless the talk is faster.
    const auto opening = std::make_shared<Platform::TaskHolder>();
    // `start` and `go` share the holder of the waiting task. It must be cancelled first, or the
    // opening could come up to 0.9 seconds later and bring back the first panel over the step just
    // chosen.
    const auto go = [=](int step, bool) {
        opening->cancel();
        show(step);
    };
    return {
        .layer = root,
        .start = [=] { *opening = Platform::after(0.9, [show] { show(0); }); },
        .steps = int(panels.size()),
        .go = go,
    };
}

}
