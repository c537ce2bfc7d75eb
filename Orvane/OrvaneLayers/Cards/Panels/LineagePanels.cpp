/*
 * Builds looping illustrations of two tree diagrams with a tie between them, of property changes
 * gathered in a transaction, of a spring from A to B and of a timeline. Each panel function fills
 * a Panel and returns its root; the helpers above them make single cards and tiles, laid out in
 * their own coordinates. Within a panel, separate animations tell one story only because they
 * share a period and because their delays and key times are matched, so a change to one of these
 * usually calls for a change to the others.
 */
#include "OrvaneLayers/Cards/Panels/Panel.h"

namespace Orvane::CardPanels {

namespace {

constexpr double period = 4;

struct Patent {
    const char* year;
    const char* subject;
    CGColor color;
    bool rounded;
};

/// A line draws itself, `delay` seconds into each period, and stays for the rest of it.
CAKeyframeAnimation drawing(double delay, double duration)
{
    // The delay is part of the cycle here, so the line vanishes and waits again in each round,
    // unlike with the delay of loop(), which passes once. With 0.4 and 1.4 s the inner key times
    // are 0.1 and 0.45. Delay and duration together must not exceed the period, or the key times
    // would run past 1.
    return keyframes("strokeEnd", {0, 0, 1, 1}, {0, delay / period, (delay + duration) / period, 1}, loop(period));
}

/// Seven boxes; the parent of box i is box (i − 1) / 2.
void drawTree(CALayer& host, const Patent& patent, const CGRect& area)
{
    constexpr CGPoint nodes[]{
        {0.5, 0.88}, {0.25, 0.5}, {0.75, 0.5}, {0.12, 0.12}, {0.38, 0.12}, {0.62, 0.12}, {0.88, 0.12}};
    // Both sides come from the width, so the boxes keep their shape whatever the height of the
    // area.
    const CGSize size{0.2 * area.width(), 0.12 * area.width()};
    const auto box = [&](int i) {
        return CGRect::around(area.origin + CGPoint{nodes[i].x * area.width(), nodes[i].y * area.height()}, size);
    };
    for (int i = 0; i < std::ssize(nodes); ++i) {
        if (i > 0) {
            const CGRect parent = box((i - 1) / 2);
            // From the lower edge of the parent to the upper edge of the child, as y grows upward.
            const CGPath line = CGPath::line({parent.midX(), parent.minY()}, {box(i).midX(), box(i).maxY()});
            addTo(host, stroked(line, patent.color, {.width = 3}))
                ->add(fromTo("strokeEnd", 0, 1, loop(0.5, 0.3 + 0.1 * i)), "draw");
        }
        // Half the height turns the box into a pill.
        const double radius = patent.rounded ? size.height / 2 : 3;
        host.addSublayer(bordered(plainLayer(box(i), patent.color.withAlpha(0.5), radius), 2, patent.color));
    }
}

// Only the size of the frame matters for the contents, whose rectangles are relative to the card.
// From the bottom up, the subject takes 0.03 to 0.18 of the height, the tree 0.19 to 0.78 and the
// year 0.81 to 0.98.
CALayerPtr makePatentCard(const Panel& panel, const Patent& patent, const CGRect& frame)
{
    const auto [w, h] = frame.size;
    auto card = shadowed(plainLayer(frame, CGColor::gray(0.95), 6), 0.5, 8, 3);
    card->addSublayer(panel.line(patent.year, Face::bold, 0.13 * h, CGColor::gray(0.15), {0, 0.81 * h, w, 0.17 * h}));
    drawTree(*card, patent, {0.08 * w, 0.19 * h, 0.84 * w, 0.59 * h});
    card->addSublayer(
        panel.line(patent.subject, Face::regular, 0.11 * h, CGColor::gray(0.3), {0, 0.03 * h, w, 0.15 * h}));
    return card;
}

/// A change of one property, which falls into its place.
CALayerPtr makeChange(const Panel& panel, const QString& property, const CGRect& frame, double delay)
{
    auto tile = plainLayer(frame, Hue::orange.withAlpha(0.8), 8);
    tile->addSublayer(panel.line(property, Face::bold, 0.06 * panel.h, CGColor::white(), tile->bounds()));
    const double y = frame.midY();
    // The two parts have no timing of their own and follow the group. The tile drops from the
    // panel's upper edge within 0.8 s, rests, and is transparent by the end of the cycle, which
    // hides its jump back to the top.
    const CAAnimationGroup fall{
        {
            keyframes(
                "position.y", {panel.h, y, y, y}, {0, 0.2, 0.7, 1}, {}, {CAMediaTimingFunction::easeIn(), {}, {}}),
            keyframes("opacity", {0, 1, 1, 0}, {0, 0.05, 0.9, 1}),
        },
        loop(period, delay),
    };
    tile->add(fall, "fall");
    return tile;
}

}

CALayerPtr lineageTrees(const DemoContext& context, const CGRect& frame)
{
    constexpr Patent patents[]{{"2007", "layer tree", Hue::violet, true}, {"2018", "view tree", Hue::mint, false}};
    constexpr double runUp = 0.16; // from further out, a card would cover the words beside the panel
    const Panel panel(context, frame);
    for (int i = 0; i < 2; ++i) {
        const CGRect place = panel.part(0.56 * i, 0.28, 0.44, 0.62);
        // The cards come from opposite sides, each from 0.16 of the panel's width beyond its
        // place.
        const double from = place.midX() + (i == 0 ? -runUp : runUp) * panel.w;
        panel.add(makePatentCard(panel, patents[i], place))
            ->add(springLoop("position.x", from, place.midX(), period, bounce(14)), "enter");
    }
    const CGColor& ink = context.palette.title;
    // A bracket below the cards: 0.22 and 0.78 are their centres, and their lower edges are at
    // 0.28. Whoever moves the cards must move these points too.
    const CGPoint tie[]{panel.at({0.22, 0.26}), panel.at({0.22, 0.17}), panel.at({0.78, 0.17}), panel.at({0.78, 0.26})};
    panel.add(stroked(CGPath::lines(tie), ink, {.width = 3, .dashes = {8, 6}}))->add(drawing(0.4, 1.4), "draw");
    panel.add(panel.line("One inventor is named in both", Face::bold, 0.075 * panel.h, ink, panel.part(0, 0, 1, 0.12)));
    return panel.root;
}

CALayerPtr lineageTransaction(const DemoContext& context, const CGRect& frame)
{
    constexpr const char* properties[]{"color", "size", "position"};
    constexpr double stagger = 0.35;
    const Panel panel(context, frame);
    const double h = panel.h;
    const CGColor& accent = context.palette.accent;
    const auto box
        = panel.add(bordered(plainLayer(panel.part(0.08, 0.12, 0.84, 0.5), accent.withAlpha(0.12), 12), 2, accent));
    // Serves the track below as well, which is also 0.84 of the panel wide.
    const double width = box->bounds().width();
    box->addSublayer(
        panel.line("transaction", Face::regular, 0.075 * h, context.palette.secondary, {0, 0.035 * h, width, 0.1 * h}));
    // The tiles start 0.35 s apart and land after 0.8, 1.15 and 1.5 s.
    for (int i = 0; i < std::ssize(properties); ++i) // not in the box, whose border would cross them as they fall
        panel.add(makeChange(panel, properties[i], panel.part(0.14 + 0.25 * i, 0.32, 0.22, 0.12), stagger * i));
    // The border begins to swell 1.95 s after the start, when the last tile has landed, and is
    // widest at 2.35 s.
    box->add(keyframes("borderWidth", {2, 2, 8, 2, 2}, {0, 0.4, 0.5, 0.6, 1}, loop(period, stagger)), "commit");

    const auto track = panel.add(plainLayer(panel.part(0.08, 0.04, 0.84, 0.04), CGColor::white(0.12), 3));
    const double radius = 0.04 * h;
    // It has the period and delay of the border's animation, so their key times compare directly:
    // the ball leaves at 0.55, just after the border's peak at 0.5. The radius at both ends keeps
    // the ball within the length of the track.
    const auto play = keyframes("position.x", {radius, radius, width - radius, width - radius}, {0, 0.55, 0.9, 1},
        loop(period, stagger), {{}, CAMediaTimingFunction::easeInEaseOut(), {}});
    addTo(*track, disc({radius, track->bounds().midY()}, 2 * radius, Hue::orange))->add(play, "play");
    return panel.root;
}

CALayerPtr lineageSpring(const DemoContext& context, const CGRect& frame)
{
    const Panel panel(context, frame);
    // The ball is 0.7 of this, so it fits inside either box.
    const double side = 0.2 * panel.w;
    const CGPoint a = panel.at({0.14, 0.5});
    const CGPoint b = panel.at({0.86, 0.5});
    for (const auto& [letter, center] : {std::pair{"A", a}, {"B", b}}) {
        const auto box
            = panel.add(bordered(plainLayer(CGRect::around(center, {side, side}), {}, 12), 2, CGColor::white(0.5)));
        // Below its box, where the ball does not hide it.
        box->addSublayer(
            panel.line(letter, Face::bold, 0.4 * side, context.palette.secondary, {0, -0.6 * side, side, 0.5 * side}));
    }
    // With less damping, the ball would swing into the words beside the panel.
    panel.add(disc(a, 0.7 * side, Hue::mint))->add(springLoop("position.x", a.x, b.x, 3.4, bounce(8, 0.6)), "go");
    panel.add(panel.line("withAnimation { state = B }", Face::bold, 0.085 * panel.h, context.palette.title,
        panel.part(0, 0.78, 1, 0.12)));
    return panel.root;
}

CALayerPtr lineageTimeline(const DemoContext& context, const CGRect& frame)
{
    constexpr const char* years[]{"2007", "2018", "2019", "2023"};
    constexpr double delay = 0.3;
    const Panel panel(context, frame);
    // The stops are evenly spaced, at 0.1, 0.37, 0.63 and 0.9 of the width, whatever the years
    // between them.
    const auto stop = [&](int i) { return panel.at({0.1 + 0.8 * i / 3, 0.48}); };
    panel.add(plainLayer({0.06 * panel.w, stop(0).y - 1.5, 0.88 * panel.w, 3}, CGColor::white(0.35)));
    for (int i = 0; i < std::ssize(years); ++i) {
        // The pulses follow the runner by their delays alone. The third starts after 1.8 s and
        // peaks at 2.12 s, about when the runner gets there, halfway through its 4 s cycle.
        panel.add(disc(stop(i), 18, context.palette.accent))
            ->add(keyframes("transform.scale", {1, 1.8, 1, 1}, {0, 0.08, 0.16, 1}, loop(period, delay + 0.9 * i)),
                "pulse");
        // The rectangle reaches equally far to both sides of x = 0, so the offset centres it on
        // the stop.
        panel.add(panel.line(years[i], Face::bold, 0.09 * panel.h, context.palette.title,
            panel.part(-0.12, 0.28, 0.24, 0.12).offset(stop(i).x, 0)));
    }
    // The last stop is given twice, so that the runner waits there before it jumps back to the
    // first.
    const auto run = keyframes("position.x", {stop(0).x, stop(1).x, stop(2).x, stop(3).x, stop(3).x},
        {0, 0.2, 0.5, 0.8, 1}, softLoop(period, delay));
    panel.add(disc(stop(0), 26, CGColor::white()))->add(run, "run");
    return panel.root;
}

}
