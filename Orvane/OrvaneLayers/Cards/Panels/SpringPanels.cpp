/*
 * Builds looping illustrations of motion that reacts to touch: a card that follows a finger and
 * swings on after its release, a ball on a stretching string beside its response curve, and a card
 * whose course bends at a touch. The moving cards go through addTrailingCard, which plays one
 * motion on the card and on its delayed copies. Finger, card, string and ball are separate layers,
 * kept together only by equal periods, key times and curves.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

#include <numbers>

namespace Orvane::CardPanels {

namespace {

/// A fingertip, and the ripple that leaves it.
CALayerPtr touchDot(const DemoContext& context, CGPoint center, double diameter)
{
    auto dot = bordered(disc(center, diameter, CGColor::white(0.55)), 2, CGColor::white(0.9));
    // The ring is a child of the dot, so it moves and fades with the finger while it spreads and
    // vanishes every 0.9 s.
    addTo(*dot, bordered(plainLayer(dot->bounds(), {}, diameter / 2), 2, context.palette.accent))
        ->add(CAAnimationGroup{{fromTo("transform.scale", 1, 2.2), fromTo("opacity", 0.9, 0)}, loop(0.9)}, "touch");
    return dot;
}

struct Trail {
    int count;
    double delay;
    double alpha; ///< of the first copy
    double fading; ///< from each copy to the next
};

/// A card that moves, over paler copies that follow it.
void addTrailingCard(const Panel& panel, const CGRect& frame, const CGColor& color, const CAAnimation& motion,
    const QString& key, const Trail& trail)
{
    // The copies have no transform and would all lie in one place; only the delay between them
    // makes the trail.
    const auto copies = panel.add(replicatorLayer(panel.root->bounds(), trail.count, {}, trail.delay));
    // With a fading of 0.18, five copies are drawn at 1, 0.82, 0.64, 0.46 and 0.28 of the first
    // copy's alpha. Count and fading must be chosen together, so that the last copy stays above 0.
    copies->setInstanceOffsets(0, 0, 0, -trail.fading);
    addTo(*copies, plainLayer(frame, color.withAlpha(trail.alpha), 12))->add(motion, key);
    // Added last, so that it covers the copies. It needs the same motion as they have, or the
    // trail would not lead up to it.
    panel.add(plainLayer(frame, color, 12))->add(motion, key);
}

CGPath responseCurve(const Panel& panel)
{
    // A drawn formula, not computed from the spring's stiffness and damping. It starts 0.34 of the
    // height above the rest line, swings three times and is within 0.01 of the line at the end.
    return plotted(90, [&](double t) {
        return panel.at({0.44 + 0.56 * t, 0.5 + 0.34 * std::exp(-4 * t) * std::cos(6 * std::numbers::pi * t)});
    });
}

}

CALayerPtr dragFollow(const DemoContext& context, const CGRect& frame)
{
    constexpr double period = 3.6;
    const Panel panel(context, frame);
    const double w = panel.w;
    const CGPoint start = panel.at({0.18, 0.5});
    const double release = 0.6 * w;
    panel.add(plainLayer(panel.part(0, 0.3, 1, 0.4), CGColor::white(0.06), 14));

    // Until the finger lifts, card and finger share their curve.
    const auto easeIn = CAMediaTimingFunction::easeIn();
    // One curve for each of the seven intervals between eight keys. The drag ends fast with its
    // ease-in and the next stretch begins fast with its ease-out, so the card does not halt when
    // the finger lifts.
    std::vector<CAMediaTimingFunction> curves(7, CAMediaTimingFunction::easeInEaseOut());
    curves[1] = easeIn;
    curves[2] = CAMediaTimingFunction::easeOut();
    // After the release at 0.4 of the cycle the card overshoots to 0.84 and swings over 0.76 and
    // 0.8 to rest at 0.79.
    const auto follow
        = keyframes("position.x", {start.x, start.x, release, 0.84 * w, 0.76 * w, 0.8 * w, 0.79 * w, 0.79 * w},
            {0, 0.15, 0.4, 0.55, 0.65, 0.75, 0.85, 1}, loop(period), curves);
    addTrailingCard(panel, CGRect::around(start, {0.3 * w, 0.28 * panel.h}), Hue::orange, follow, "follow",
        {.count = 5, .delay = 0.06, .alpha = 0.5, .fading = 0.18});

    // The finger stops where it lets go and fades out right after, between 0.4 and 0.45, while the
    // card goes on.
    const CAAnimationGroup drag{
        {
            keyframes("position.x", {start.x, start.x, release, release}, {0, 0.15, 0.4, 1}, {}, {easeIn, easeIn, {}}),
            keyframes("opacity", {0, 1, 1, 0, 0}, {0, 0.05, 0.4, 0.45, 1}),
        },
        loop(period),
    };
    panel.add(touchDot(context, start, 0.12 * w))->add(drag, "drag");
    return panel.root;
}

CALayerPtr springStretch(const DemoContext& context, const CGRect& frame)
{
    constexpr double period = 4;
    constexpr double hook = 0.98, drop = 0.86, rest = 0.5; // heights, as parts of the panel's
    const SpringMotion spring = bounce(4.5);
    const Panel panel(context, frame);
    panel.add(plainLayer({0, rest * panel.h - 1, panel.w, 2}, CGColor::white(0.4)));

    // As high as the panel, so that its vertical scale is its length as a part of the panel's
    // height.
    const auto string = panel.add(plainLayer({0, 0, 3, panel.h}, CGColor::white(0.35)));
    // The upper end is the anchor, so the string stays on the hook and stretches downward.
    string->setAnchorPoint({0.5, 1});
    string->setPosition(panel.at({0.22, hook}));
    string->setValue("transform.scale.y", hook - rest);
    // The scale runs from 0.12 to 0.48, which puts the lower end at 0.86 and then 0.5, the heights
    // of the ball's centre. They stay joined only while both use the same spring and period.
    string->add(springLoop("transform.scale.y", hook - drop, hook - rest, period, spring), "stretch");
    panel.add(disc(panel.at({0.22, rest}), 0.2 * panel.w, Hue::orange))
        ->add(springLoop("position.y", drop * panel.h, rest * panel.h, period, spring), "spring");

    panel.add(stroked(responseCurve(panel), context.palette.accent, {.width = 3, .join = LineJoin::round}))
        ->add(fromTo("strokeEnd", 0, 1, loop(period)), "draw");
    return panel.root;
}

CALayerPtr touchRoute(const DemoContext& context, const CGRect& frame)
{
    constexpr double period = 4;
    const Panel panel(context, frame);
    const CGPoint start = panel.at({0.18, 0.2});
    const CGPoint touch = panel.at({0.58, 0.48});
    const CGPoint end = panel.at({0.2, 0.8});
    panel.add(
        stroked(CGPath::line(start, panel.at({0.82, 0.2})), CGColor::white(0.25), {.width = 2, .dashes = {6, 6}}));

    CGPath way = CGPath::line(start, touch);
    way.cubicTo(touch + panel.at({0.2, 0.04}), end + panel.at({0.3, -0.2}), end);
    // Paced, so that the card keeps its speed over the straight and the curved part, whatever
    // their lengths.
    const CAKeyframeAnimation route{
        .keyPath = "position", .calculationMode = CalculationMode::paced, .path = way, .timing = softLoop(period)};
    addTrailingCard(panel, CGRect::around(start, {0.3 * panel.w, 0.2 * panel.h}), Hue::mint, route, "route",
        {.count = 6, .delay = 0.07, .alpha = 0.45, .fading = 0.15});

    const auto finger = panel.add(touchDot(context, touch, 0.1 * panel.w));
    // The finger stays at the bend and shows only from 1.2 to 2.24 s of each cycle; the model
    // value hides it whenever no animation applies.
    finger->setOpacity(0);
    finger->add(keyframes("opacity", {0, 0, 1, 1, 0, 0}, {0, 0.3, 0.38, 0.5, 0.56, 1}, loop(period)), "touch");
    return panel.root;
}

}
