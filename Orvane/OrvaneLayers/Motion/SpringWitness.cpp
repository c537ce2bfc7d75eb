/*
 * Compares a spring animation with the same spring computed from a formula, for three dampings. A
 * column of the stage holds two rails, and the dots on them get the same mass, stiffness, damping,
 * end points and loop length, so a difference in their motion comes from the way it is computed.
 * The tracks are built once, and starting the demonstration adds the animations to their dots.
 */
#include "OrvaneLayers/Motion/SpringWitness.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneModel/Scenes/SpringCurve.h"

namespace Orvane::SpringWitness {

namespace {

constexpr double mass = 1;
constexpr double stiffness = 180;

struct Column {
    const char* title;
    double damping;
};
// Critical damping is 2 * sqrt(mass * stiffness), here 2 * sqrt(180), or about 26.8. Damping 6 is
// some 22 percent of that and damping 16 some 60 percent, so both overshoot.
const Column columns[]{
    {"damping 6: bouncy", 6},
    {"damping 16: the default here", 16},
    {"damping 27: critical", 2 * std::sqrt(mass* stiffness)},
};

/// Two dots that rise on the same spring.
struct Track {
    CALayerPtr springDot;
    CALayerPtr curveDot;
    SpringCurve curve;
    double bottom;
    double top;
};

/// A rail in the middle of `lane` with a name over it. Returns the dot at its foot.
CALayerPtr addRail(
    CALayer& root, const DemoContext& context, const CGRect& lane, const QString& name, const CGColor& color)
{
    const CGColor& gray = context.palette.secondary;
    const double size = captionSize(context);
    root.addSublayer(plainLayer(CGRect::around(lane.center(), {2, lane.height()}), gray.withAlpha(0.4)));
    root.addSublayer(fittedLabel({context.scale}, name, Face::medium, 0.85 * size, gray,
        {lane.minX(), lane.maxY() + 0.7 * size, lane.width(), 1.4 * size}));
    return addTo(root, disc({lane.midX(), lane.minY()}, 26 * designUnit(context), color));
}

// The goal is at 0.66 of the rail to leave room for the overshoot. With damping 6, a spring that
// starts at rest shoots about 49 percent too far, and 0.66 * 1.49 is about 0.98, still on the
// rail.
Track addTrack(CALayer& root, const DemoContext& context, const Column& spring, const CGRect& frame)
{
    const double size = captionSize(context);
    root.addSublayer(fittedLabel({context.scale}, spring.title, Face::medium, size, context.palette.title,
        {frame.minX(), 0.25 * size, frame.width(), 1.4 * size}));
    const CGRect rails = frame.inset(0.08 * frame.width(), 2.8 * size);
    return {
        .springDot = addRail(root, context, column(rails, 0, 2, 0), "Core Animation", context.palette.accent),
        .curveDot = addRail(root, context, column(rails, 1, 2, 0), "closed form", Hue::orange),
        .curve = {mass, stiffness, spring.damping, 0},
        .bottom = rails.minY(),
        .top = rails.minY() + 0.66 * rails.height(),
    };
}

CAKeyframeAnimation sampled(const Track& track, double duration)
{
    constexpr double rate = 60;
    const int frames = int(duration * rate);
    // The duration is rounded down to whole frames to keep the samples 1/60 second apart. A
    // duration of 2.51 seconds gives 150 frames, 151 values and 2.5 seconds.
    CAKeyframeAnimation samples{.keyPath = "position.y", .timing = {.duration = frames / rate}};
    for (int i = 0; i <= frames; ++i)
        samples.values.push_back(std::lerp(track.top, track.bottom, track.curve.value(i / rate)));
    // The curve's value is the part of the way still to go: 1 puts the dot at the bottom, and 0 at
    // the top.
    return samples;
}

/// Both dots rise and settle, drop back, and wait a second, for ever.
void run(const Track& track)
{
    CASpringAnimation spring{"position.y", track.bottom, track.top, mass, stiffness, track.curve.damping()};
    // The longer of the two settling times serves both dots, so neither motion is cut short and
    // the two loops stay in step. The loop is a second longer than the motion, which makes the
    // wait.
    const double duration = std::max(spring.settlingDuration(), track.curve.settleTime(0.001, 1.0 / 240, 20));
    spring.timing.duration = duration;
    track.springDot->add(CAAnimationGroup{{spring}, looping(duration + 1)}, "spring");
    track.curveDot->add(CAAnimationGroup{{sampled(track, duration)}, looping(duration + 1)}, "closedForm");
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    std::vector<Track> tracks;
    for (int i = 0; i < std::ssize(columns); ++i)
        tracks.push_back(addTrack(*root, context, columns[i], column(root->bounds(), i, std::size(columns), 24)));
    return {.layer = root, .start = [tracks] { std::ranges::for_each(tracks, run); }};
}

}
