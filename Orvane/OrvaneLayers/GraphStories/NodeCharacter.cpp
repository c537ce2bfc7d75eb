/*
 * Draws a card with a face, a name and a value, and animates it. The constructor stacks the layers
 * and puts the character to sleep; afterwards setMood changes mouth, lids, pupils, colour, glow
 * and sleep marks together, while showValue, look and the two gestures act independently of the
 * mood. Sizes follow from the card's frame, so that cards of different sizes keep their
 * proportions. Blinking, lids and gaze sit on nested layers, so that they combine instead of
 * overwriting each other.
 */
#include "OrvaneLayers/GraphStories/NodeCharacter.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane {

namespace {

using Mood = NodeCharacter::Mood;

constexpr CGColor ink = CGColor::gray(0.08);
constexpr double closeUp = 2.5; // how much larger the words can be shown and stay sharp
constexpr double designHeight = 70; // of a card whose lengths in points need no scaling

/// How far the middle of the mouth is pulled up: a smile is negative.
double mouthBend(Mood mood)
{
    // Indexed by the number of the mood, so a change to the order of Mood needs the same change
    // here.
    constexpr double byMood[]{0, -10, 12, 0, -22};
    return byMood[int(mood)];
}

CGColor sleepyTint(const CGColor& color)
{
    // Grey stays as it is. Other colours are darkened and pulled together: (1, 0.8, 0.45) becomes
    // about (0.67, 0.56, 0.39).
    if (color.isGray)
        return color;
    return CGColor::rgb(0.55 * color.red + 0.12, 0.55 * color.green + 0.12, 0.55 * color.blue + 0.14);
}

void startBlinking(CALayer& eye, int seed)
{
    // The seed spreads the periods between 3.6 and 5.4 seconds and shifts the start: seed 0 gives
    // 3.6 and no shift, seed 1 about 4.7 and 1.24. Both eyes of a face get the same seed and so
    // blink together.
    CAMediaTiming timing = looping(3.6 + 1.8 * std::fmod(0.618 * seed, 1));
    timing.timeOffset = 3 * std::fmod(0.414 * seed, 1);
    eye.add(CAKeyframeAnimation{.keyPath = "transform.scale.y",
                .values = {1, 1, 0.08, 1, 1},
                .keyTimes = {0, 0.9, 0.94, 0.98, 1},
                .timing = timing},
        "blink");
}

// Needs exactly three values, one for each key time.
CAKeyframeAnimation gesture(const KeyPath& path, std::vector<LayerValue> values, double turningPoint)
{
    constexpr auto soft = CAMediaTimingFunction::easeInEaseOut();
    return {.keyPath = path,
        .values = std::move(values),
        .keyTimes = {0, turningPoint, 1},
        .timingFunctions = {soft, soft},
        .timing = {.duration = 0.5}};
}

}

SpringMotion criticalSpring(double stiffness, const QString& key)
{
    // Critical damping for a mass of 1, which settles without swinging over: a stiffness of 200
    // gives about 28.3.
    return {.stiffness = stiffness, .damping = 2 * std::sqrt(stiffness), .key = key};
}

NodeCharacter::NodeCharacter(
    const QString& name, const QString& value, const CGColor& tint, const CGRect& frame, double scale, int seed)
    : m_size(frame.size)
    , m_tint(tint)
    , m_layer(plainLayer(frame))
{
    const auto [w, h] = m_size;
    const CGPath card = CGPath::roundedRect({{}, m_size}, 0.28 * h);
    constexpr CGColor alarm = CGColor::rgb(1, 0.45, 0.25);
    // Lies under the body, so that mainly the outer half of the stroke shows.
    m_glow = addTo(*m_layer, stroked(card, alarm, {.width = 6}));
    m_glow->setShadow(alarm, 1, 14, {});
    m_body = addTo(*m_layer, filled(card, tint));
    m_body->setStroke(CGColor::black(0.35));
    m_body->setLineWidth(2);
    addFace(seed);

    const auto write = [&](const QString& text, const char* font, double size, double y) {
        const CGRect line{0.05 * m_size.width, y, 0.71 * m_size.width, 1.3 * size};
        return addTo(
            *m_layer, fittedLabel({closeUp * scale}, text, font, size, ink, line, Platform::TextAlignment::left));
    };
    write(name, Face::bold, std::min(0.32 * h, 0.083 * w), 0.47 * h);
    m_valueLabel = write(value, Face::medium, std::min(0.27 * h, 0.07 * w), 0.12 * h);
    m_zzz = addTo(*m_layer, plainLayer({0.88 * w, 0.72 * h, 0, 0}));
    // Comes last, because setMood needs the mouth, the eyes, the glow and the layer of the sleep
    // marks.
    setMood(Mood::asleep, false);
}

void NodeCharacter::addFace(int seed)
{
    const auto [w, h] = m_size;
    // A layer without size, so that eyes and mouth are placed relative to the middle of the face.
    const auto face = addTo(*m_layer, plainLayer({0.865 * w, 0.5 * h, 0, 0}));
    m_eyes = {addEye(*face, {-0.044 * w, 0.13 * h}, seed), addEye(*face, {0.044 * w, 0.13 * h}, seed)};
    m_mouth = addTo(*face, stroked({}, ink, {.width = 3 * h / designHeight, .cap = LineCap::round}));
    m_mouth->setPosition({0, -0.21 * h});
}

NodeCharacter::Eye NodeCharacter::addEye(CALayer& face, CGPoint center, int seed) const
{
    // The blink never ends, so it needs a layer of its own, or it would hold the lids open.
    const auto holder = addTo(face, plainLayer({center, {}}));
    startBlinking(*holder, seed);
    const CGSize size{0.076 * m_size.width, 0.36 * m_size.height};
    const auto lids = addTo(*holder, filled(CGPath::ellipse(CGRect::around({}, size)), CGColor::white()));
    // The pupil is a child of the lids, so it is squashed along with them.
    return {lids, addTo(*lids, disc({}, size.width / 2, CGColor::gray(0.05)))};
}

CGPath NodeCharacter::mouthPath(double bend) const
{
    const double half = 0.05 * m_size.width;
    // The curve reaches only half as far as its control point: a bend of -22 on a card 70 high
    // lowers the middle by 11 points.
    return CGPath().moveTo({-half, 0}).quadTo({0, bend * m_size.height / designHeight}, {half, 0});
}

void NodeCharacter::setMood(Mood mood, bool animated)
{
    m_mood = mood;
    const bool sleeps = mood == Mood::asleep;
    const double duration = animated ? 0.25 : 0;
    change(*m_mouth, CAShapeLayer::pathKey, mouthPath(mouthBend(mood)), {.duration = duration, .key = "mouth"});
    change(*m_body, CAShapeLayer::fillColorKey, sleeps ? sleepyTint(m_tint) : m_tint, {.duration = duration});
    fadeTo(*m_glow, mood == Mood::dirty, {.duration = animated ? 0.2 : 0, .key = "fade"});
    const double openness = sleeps ? 0.1 : 1;
    for (const Eye& eye : m_eyes) {
        fadeTo(*eye.pupil, !sleeps, {.duration = duration});
        if (animated)
            springTo(*eye.lids, "transform.scale.y", openness, criticalSpring(220, "lid"));
        else
            jump(*eye.lids, "transform.scale.y", openness);
    }
    // Cleared for every mood, so that falling asleep twice does not leave two sets of marks.
    m_zzz->removeAllSublayers();
    if (sleeps)
        showSleepMarks();
}

void NodeCharacter::showSleepMarks()
{
    const double unit = m_size.height / designHeight;
    for (int i = 0; i < 3; ++i) {
        const CGPath letter = TextOutlines::glyphPath("z", Face::bold, (14 + 4 * i) * unit);
        const auto mark = addTo(*m_zzz, filled(letter, CGColor::white(0.9)));
        mark->setPosition({7 * i * unit, 0});
        mark->setOpacity(0);
        CAMediaTiming timing = looping(2.4);
        // A third of the loop apart, so that the three marks rise evenly one after another.
        timing.timeOffset = 0.8 * i;
        const CABasicAnimation rise{.keyPath = "transform.translation.y", .fromValue = 0, .toValue = 26 * unit};
        const CAKeyframeAnimation fade{.keyPath = "opacity", .values = {0, 1, 0}, .keyTimes = {0, 0.3, 1}};
        mark->add(CAAnimationGroup{.animations = {rise, fade}, .timing = timing}, "z");
    }
}

void NodeCharacter::showValue(const QString& text)
{
    m_valueLabel->setText(text);
    changeFrom(*m_valueLabel, "transform.scale", 1.15, {.curve = CAMediaTimingFunction::easeOut(), .key = "flip"});
}

void NodeCharacter::pop()
{
    // Ends at the resting scale of 1, so nothing jumps when the animation is over. Its own key and
    // path let it run together with a shake.
    m_layer->add(gesture("transform.scale", {0.94, 1.05, 1}, 0.45), "pop");
}

void NodeCharacter::shake()
{
    m_layer->add(gesture("transform.translation.x", {0, 5, 0}, 0.5), "shake");
}

void NodeCharacter::look(CGPoint point)
{
    const CGPoint here = m_layer->position();
    const double reach = 0.017 * m_size.width;
    // Only the direction counts once the point is at least 1 point away. On a card 200 wide, a
    // point 300 to the right and 400 below moves the pupils by (2.04, -2.72). The card's own
    // position gives zero without a division by zero. The point must be in the coordinates of the
    // card's parent layer.
    const CGPoint target = (point - here) * (reach / std::max(1.0, here.distance(point)));
    for (const Eye& eye : m_eyes) {
        // A pupil already set to the target is left alone, so that a repeated look does not
        // restart its spring.
        if (eye.pupil->position() != target)
            springTo(*eye.pupil, CALayer::positionKey, target, criticalSpring(240, "look"));
    }
}

}
