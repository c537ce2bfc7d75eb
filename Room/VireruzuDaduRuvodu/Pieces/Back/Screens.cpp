/*
 * Draws three monitors that play the same animations in different timings, under a strip of
 * running light. For each monitor `addMonitor` makes the glass, and a short-lived `Screen` fills
 * it. Most motions go through `Screen::play`, which turns one sampled trip into keyframes, so they
 * stay in step on a monitor. The bars and the strip have periods of their own. Balls and spinners
 * are collected in monitor order for the reveal, which staggers them by index.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "VireruzuDaduRuvodu/Pieces/Back/Playback.h"

namespace VireruzuDaduRuvodu {

namespace {

using Pieces::Playback;

/// What one monitor shows: the same little animations as the others, in its own timing.
struct Screen {
    // `w` and `h` are read from `glass` when a `Screen` is made, so `glass` must be declared
    // before them. The references are not owned; the palette and the layer must outlive the
    // `Screen`.
    const Palette& palette;
    CALayer& glass;
    Playback playback;
    CGColor accent;
    double w = glass.bounds().width();
    double h = glass.bounds().height();

    /// Has `path` follow the playback out and back. `shown` makes its value of the eased one, and of the time.
    void play(CALayer& layer, const KeyPath& path, const std::function<double(double, double)>& shown) const
    {
        // Out and back take 24 intervals each, so a step of the web timing lasts exactly three of
        // them. Another count should be a multiple of 16 to keep the steps on the samples.
        const auto [values, keyTimes] = Pieces::playbackSamples(48, playback);
        CAKeyframeAnimation animation = Kit::keyframes(path, {}, keyTimes, 4.4);
        // `shown` is called here and not kept, so callers may pass lambdas that refer to their
        // locals.
        for (std::size_t i = 0; i < values.size(); ++i)
            animation.values.push_back(shown(values[i], keyTimes[i]));
        // Linear interpolation would turn the web timing's jumps into slopes.
        animation.calculationMode = playback == Playback::web ? CalculationMode::discrete : CalculationMode::linear;
        Kit::ambient(layer, animation);
    }

    CALayerPtr amberDot(CGPoint center, double diameter, double glowRadius) const
    {
        const auto dot = ellipseLayer(CGRect::around(center, {diameter, diameter}), palette.amber);
        Kit::glow(*dot, palette.amber, glowRadius);
        // With a known outline the shadow need not be worked out from the layer's pixels.
        dot->setShadowPath(dot->path());
        return dot;
    }

    void addWindowDots() const
    {
        double x = 6;
        for (const CGColor& color : {palette.red, palette.amber, palette.green}) {
            glass.addSublayer(ellipseLayer({x, h - 10, 5, 5}, color.withAlpha(0.85)));
            x += 8;
        }
    }

    void addChart() const
    {
        const CGRect box{0.06 * w, 0.5 * h, 0.4 * w, 0.3 * h};
        const auto x = [&](double part) { return box.minX() + part * box.width(); };
        // Maps -0.05…1.15 to 8…90 % of the box: 0 lies at 11 % and 1 at 80 %, which leaves room
        // above for the spring's overshoot.
        const auto y = [&](double value) { return box.minY() + ((value + 0.05) * 0.82 / 1.2 + 0.08) * box.height(); };
        addTo(glass, plainLayer(box, CGColor::white(0.05), 2))->setBorder(0.8, accent.withAlpha(0.4));

        const CGPath curve = plotted(60, [&](double part) {
            return CGPoint{x(part), y(Pieces::playbackEasing(playback, part))};
        });
        glass.addSublayer(Kit::outline(curve, accent, 1.3));

        const auto dot = addTo(glass, amberDot({x(0), y(0)}, 6, 4));
        // x follows the plain time and y the eased value, the same pair that the curve is plotted
        // from, so the dot stays on the curve.
        play(*dot, "position.x", [&](double, double time) { return x(Pieces::outAndBack(time)); });
        play(*dot, "position.y", [&](double value, double) { return y(value); });
    }

    CALayerPtr addSpinner() const
    {
        const CGRect frame = CGRect::around({0.74 * w, 0.65 * h}, {0.2 * h, 0.2 * h});
        const auto spinner = addTo(glass, plainLayer(frame, accent.withAlpha(0.85), 2));
        spinner->setBorder(1, palette.paper.withAlpha(0.7));
        // A square looks the same after a quarter turn, so the trip seems to end as it began.
        play(*spinner, "transform.rotation.z", [](double value, double) { return value * pi / 2; });
        return spinner;
    }

    CALayerPtr addBall() const
    {
        glass.addSublayer(plainLayer({0.06 * w, 0.355 * h, 0.88 * w, 1.2}, CGColor::white(0.18)));
        // Six copies at the same place, each 0.06 seconds behind and 0.16 fainter than the one
        // before; the last has an alpha of 0.2.
        const auto trail = addTo(glass, replicatorLayer(glass.bounds(), 6, {}, 0.06));
        trail->setInstanceOffsets(0, 0, 0, -0.16);
        const auto ball = addTo(*trail, amberDot({0.08 * w, 0.36 * h}, 10, 5));
        // The spring carries the ball to about 1.06 `w`, where the glass clips it for a moment.
        play(*ball, "position.x", [&](double value, double) { return (0.08 + 0.84 * value) * w; });
        return ball;
    }

    void addBars(double period) const
    {
        const CGRect box{0.06 * w, 0.1 * h, 0.3 * w, 0.18 * h};
        const auto bars = addTo(glass, replicatorLayer(box, 6, CATransform3D::translation(box.width() / 6, 0), 0.13));
        // Takes two thirds of the pitch of a sixth of the box. The anchor at its foot makes the
        // bar grow upwards only.
        const auto bar
            = addTo(*bars, Kit::anchoredLayer({box.width() / 9, box.height()}, {0.5, 0}, {box.width() / 18, 0}));
        bar->setBackgroundColor(accent.withAlpha(0.9));
        Kit::ambient(*bar,
            Kit::easedKeyframes(
                "transform.scale.y", {0.25, 1, 0.45, 0.85, 0.3, 0.25}, {0, 0.2, 0.45, 0.65, 0.85, 1}, period));
    }

    void addProgress() const
    {
        const CGRect track{0.42 * w, 0.18 * h, 0.52 * w, 5};
        glass.addSublayer(pill(track, CGColor::white(0.12)));
        const auto fill = addTo(glass, pill(track, palette.amber));
        // The anchor goes first: moving it shifts the frame, and `setFrame` then puts the fill
        // back on the track. It grows from the left end.
        fill->setAnchorPoint({0, 0.5});
        fill->setFrame(track);
        // Keeps a sliver visible and the scale away from zero.
        play(*fill, "transform.scale.x", [](double value, double) { return std::max(0.02, value); });
    }
};

CGRect bezelOf(const CGRect& face, int monitor)
{
    const double gap = 0.03 * face.width();
    // Three monitors and two gaps fill the face: at a width of 300 they are 94 wide and begin at
    // 0, 103 and 206. The space below is left for the names.
    const double width = (face.width() - 2 * gap) / 3;
    return {monitor * (gap + width), 0.28 * face.height(), width, 0.68 * face.height()};
}

CGPath allBezels(const CGRect& face)
{
    CGPath bezels;
    // Takes the rects from `bezelOf`, as the drawing does, so the outline follows a change of
    // layout.
    for (const int monitor : {0, 1, 2})
        bezels.add(CGPath::rect(bezelOf(face, monitor)));
    return bezels;
}

/// A bezel with a name beneath it. Returns the glass.
CALayerPtr addMonitor(CALayer& face, const Palette& palette, const QString& name, int monitor)
{
    const double h = face.bounds().height();
    const CGRect bezel = bezelOf(face.bounds(), monitor);
    addTo(face, plainLayer(bezel, palette.tvBezel, 5))->setBorder(2, palette.steel);
    const auto glass = addTo(face, Kit::downward({rgb(0.05, 0.08, 0.14), rgb(0.1, 0.18, 0.26)}, bezel.inset(4)));
    glass->setCornerRadius(3);
    glass->setMasksToBounds(true);
    face.addSublayer(Kit::label(
        name, fontNamed(Face::baskervilleBold, 0.12 * h), palette.paper, {bezel.minX(), 0, bezel.width(), 0.2 * h}));
    return glass;
}

/// A bright spot runs along it, and wraps round without a gap.
CALayerPtr makeLightStrip(const CGRect& frame, const CGColor& color)
{
    constexpr int count = 40;
    constexpr double period = 2.8;
    const double pitch = frame.width() / count;
    // Each copy lags by a fortieth of the period, 0.07 seconds. One more copy would lag by the
    // full 2.8 seconds and match the first, so the spot leaves at one end as it enters at the
    // other.
    const auto strip = replicatorLayer(frame, count, CATransform3D::translation(pitch, 0), period / count);
    const auto light = addTo(*strip, plainLayer({1, 0, pitch - 2, 3}, color));
    // Starts and ends at 0.25, or the light would flicker at each repeat.
    Kit::ambient(*light, Kit::easedKeyframes("opacity", {0.25, 0.9, 0.25, 0.25}, {0, 0.2, 0.4, 1}, period));
    return strip;
}

void screensReveal(std::span<const CALayerPtr> balls, std::span<const CALayerPtr> spinners, CALayer& strip)
{
    // One index serves both lists, so they must be equally long.
    for (std::size_t i = 0; i < balls.size(); ++i) {
        Kit::reveal(*balls[i], Kit::spring("transform.scale", 2.4, 1, 120, 5, 0.12 * i));
        Kit::reveal(*spinners[i], Kit::keyframes("transform.rotation.z", {0, pi, 2 * pi}, {}, 1.1, 0.1 * i));
    }
    Kit::reveal(strip, Kit::keyframes("opacity", {1, 0.3, 1, 0.3, 1}, {}, 1.2));
}

}

Piece Pieces::screens(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container(allBezels);
    const Palette& palette = slot.palette;
    const std::tuple<const char*, Playback, CGColor> monitors[]{
        {"web", Playback::web, palette.pink},
        {"Core Animation", Playback::coreAnimation, palette.cyan},
        {"mine", Playback::mine, palette.green},
    };

    std::vector<CALayerPtr> balls, spinners;
    for (int i = 0; i < std::ssize(monitors); ++i) {
        const auto& [name, playback, accent] = monitors[i];
        // The pointer that `addMonitor` returns dies with this statement, but the face holds the
        // glass, so the reference stays valid.
        const Screen screen{palette, *addMonitor(*face, palette, name, i), playback, accent};
        screen.addWindowDots();
        screen.addChart();
        spinners.push_back(screen.addSpinner());
        balls.push_back(screen.addBall());
        // Periods of 1.4, 1.6 and 1.8 seconds let the bars of the monitors drift apart.
        screen.addBars(1.4 + 0.2 * i);
        screen.addProgress();
    }
    const auto strip = addTo(*face, makeLightStrip({0, h - 6, w, 4}, palette.green));
    return {slot.item.id, outer, [=] { screensReveal(balls, spinners, *strip); }};
}

}
