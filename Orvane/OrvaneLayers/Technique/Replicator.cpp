/*
 * Builds three scenes in which a replicator copies a single layer: a ring of dots, a wave of bars
 * and a mirrored word. The steps change the replicators' settings and opacity, while the start
 * function animates the originals, which the copies then repeat. The animations run from the
 * start, also in scenes that are still hidden, so a step has no motion to launch.
 */
#include "OrvaneLayers/Technique/Replicator.h"

#include "OrvaneLayers/Kit/CaptionLine.h"

#include <numbers>

namespace Orvane::Replicator {

namespace {

constexpr int dotCount = 16;
constexpr int barCount = 14;
constexpr double dotDelay = 0.1;
constexpr double dimDot = 0.12;
constexpr double lowBar = 0.2;
constexpr double bounceTime = 0.9;

QStringList stepCaptions()
{
    return {
        "One dot, drawn once. No copies yet.",
        QString(
            "The replicator turns it into %1 copies round a ring, each turned a little further. They fade together.")
            .arg(dotCount),
        "Now each copy fades a little after the one before: a bright spot goes round the ring.",
        QString("One bar, %1 copies in a line, the colour stepped for each.").arg(barCount),
        "One word, and one copy of it, turned over and fainter: a reflection.",
        "One layer drawn once, copied three ways: a ring, a wave, a reflection.",
    };
}

/// The one layer that a replicator copies.
CALayer& original(const CAReplicatorLayer& replicator)
{
    return *replicator.sublayers().front();
}

// Starts with one instance; the steps raise the count. The dot sits 0.4 of the side above the
// centre, and each copy turns another 22.5 degrees about it.
ReplicatorLayerPtr makeRing(CGPoint center, double side)
{
    auto ring = replicatorLayer(
        CGRect::around(center, {side, side}), 1, CATransform3D::rotation(2 * std::numbers::pi / dotCount));
    addTo(*ring, disc({0.5 * side, 0.9 * side}, 0.1 * side, Hue::teal))->setOpacity(dimDot);
    return ring;
}

ReplicatorLayerPtr makeWave(const CGRect& frame)
{
    const double pitch = frame.width() / barCount;
    // Bars follow each other by about 0.103 s, so the last of the 14 runs some 1.34 s behind the
    // first.
    auto wave = replicatorLayer(frame, barCount, CATransform3D::translation(pitch, 0), 1.6 * bounceTime / barCount);
    // The white bar takes on this colour unchanged. By the last copy red has risen from 0.1 to
    // about 1 and green has fallen from 0.45 to about 0, a change from blue to magenta.
    wave->setInstanceColor(CGColor::rgb(0.1, 0.45, 1));
    wave->setInstanceOffsets(0.07, -0.035, 0, 0);

    auto bar = addTo(*wave, pill({0, 0, 0.58 * pitch, frame.height()}, CGColor::white()));
    // Anchored at its foot, the bar grows upwards. The position is set afterwards, because it now
    // means the foot and not the centre.
    bar->setAnchorPoint({0.5, 0});
    bar->setPosition({pitch / 2, 0});
    bar->setTransform(CATransform3D::scale(1, lowBar));
    return wave;
}

ReplicatorLayerPtr makeReflection(const CGRect& frame, double fontSize, double scale)
{
    // The flip is about the middle of the frame, so the mirror line is at half the height. The
    // copy has an alpha of 0.35.
    auto reflection = replicatorLayer(frame, 2, CATransform3D::scale(1, -1));
    reflection->setInstanceOffsets(0, 0, 0, -0.65);
    // At its lowest, the word touches its mirror image with the tail of the y.
    reflection->addSublayer(Labels{scale}("Layers", Face::bold, fontSize, Hue::violet,
        {0, frame.height() / 2 - 0.24 * fontSize, frame.width(), 1.4 * fontSize}, Platform::TextAlignment::center));
    return reflection;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    const double middle = 0.52 * height;
    const double fontSize = std::max(14.0, 0.084 * width);

    auto root = plainLayer(context.area);
    auto ring = addTo(*root, makeRing({0.16 * width, middle}, std::min(0.8 * height, 0.27 * width)));
    auto wave = addTo(*root, makeWave(CGRect::around({0.5 * width, middle}, {0.3 * width, 0.6 * height})));
    auto reflection = addTo(*root,
        makeReflection(CGRect::around({0.84 * width, middle}, {0.28 * width, 0.6 * height}), fontSize, context.scale));

    // Sets the state from the step alone, so steps may come in any order. Step 5 looks like step 4
    // and differs in its caption.
    const auto show = [=](int step, double duration) {
        ring->setInstanceCount(step >= 1 ? dotCount : 1);
        ring->setInstanceDelay(step >= 2 ? dotDelay : 0);
        fadeTo(*wave, step >= 3, {.duration = duration, .key = "appear"});
        fadeTo(*reflection, step >= 4, {.duration = duration, .key = "appear"});
    };
    DemoLayer demo = captionedSteps(context, root, stepCaptions(), 0.6, show);
    demo.start = [=, start = demo.start] {
        start();
        // One loop lasts 16 times 0.1 s, the total delay round the ring, so the bright spot passes
        // from the last dot to the first without a jump.
        original(*ring).add(CABasicAnimation{"opacity", 1, dimDot, {}, looping(dotCount * dotDelay)}, "fade");
        original(*wave).add(CABasicAnimation{"transform.scale.y", lowBar, 1, {}, swaying(bounceTime)}, "bounce");
        CALayer& word = original(*reflection);
        const double low = word.position().y;
        word.add(CABasicAnimation{"position.y", low, low + 0.35 * fontSize, {}, swaying(1.4)}, "bob");
    };
    return demo;
}

}
