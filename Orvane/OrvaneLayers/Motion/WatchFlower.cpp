/*
 * Builds a flower and a watch on one layer and plays the change between them as animations with
 * fixed start times. Petals, crown and face have an opacity of 0 of their own, so they are seen
 * only through animations that hold their last value. The petals open from 0 seconds, begin to
 * wither or change at 2.6, and the crown, the face and the hands follow between 3.6 and 3.9. These
 * times depend on one another and need to be moved together.
 */
#include "OrvaneLayers/Motion/WatchFlower.h"

#include <numbers>

namespace Orvane {

namespace {

constexpr int petalCount = 12;
constexpr double clockwise = -2 * std::numbers::pi; // one turn
constexpr double witherTime = 2.6; // seconds into the bloom
constexpr CGColor secondsOrange = CGColor::rgb(1, 0.55, 0.25);

// Both paths are a move, four curves and a close. That is why one can become the other.

CGPath petalPath(double length)
{
    const double side = 0.34 * length;
    return CGPath()
        .moveTo({0, 0})
        .cubicTo({0.5 * side, 0}, {side, 0.2 * length}, {side, 0.5 * length})
        .cubicTo({side, 0.8 * length}, {0.4 * side, 0.95 * length}, {0, length})
        .cubicTo({-0.4 * side, 0.95 * length}, {-side, 0.8 * length}, {-side, 0.5 * length})
        .cubicTo({-side, 0.2 * length}, {-0.5 * side, 0}, {0, 0})
        .close();
}

// Starts at the bottom and runs by way of the right, the top and the left, in the order of the
// petal, so the petal's base becomes the foot of the case and its tip the top. Controls at 0.92 of
// the radius, where a circle needs about 0.55, give a rounded square.
CGPath watchPath(double size)
{
    const double r = size / 2;
    const double c = 0.92 * r;
    return CGPath()
        .moveTo({0, -r})
        .cubicTo({c, -r}, {r, -c}, {r, 0})
        .cubicTo({r, c}, {c, r}, {0, r})
        .cubicTo({-c, r}, {-r, c}, {-r, 0})
        .cubicTo({-r, -c}, {-c, -r}, {0, -r})
        .close();
}

// Negative because y points up and positive angles turn anticlockwise. Three twelfths give -pi/2,
// a quarter turn to the right.
double angleOf(int twelfths)
{
    return clockwise * twelfths / 12;
}

/// A rounded bar that turns about the origin; `pivot` says where on its length that lies.
CALayerPtr makeSpoke(CGSize size, double pivot, const CGColor& color)
{
    auto spoke = pill({{}, size}, color);
    // A pivot above 1 puts the turning point beyond the end of the bar, as for the hour marks;
    // 0.08 leaves a short tail behind the centre, as for the hands.
    spoke->setAnchorPoint({0.5, pivot});
    spoke->setPosition({});
    return spoke;
}

/// A change that shows its first value until it begins, and its last one for good.
CABasicAnimation lasting(const KeyPath& path, const LayerValue& from, const LayerValue& to, double delay,
    double duration, std::optional<CAMediaTimingFunction> curve = {})
{
    CAMediaTiming timing = holding(delayed(delay, duration));
    timing.timingFunction = curve;
    return {path, from, to, {}, timing};
}

void open(CALayer& petal, int index)
{
    const double delay = 0.07 * index;
    const double angle = angleOf(index);
    petal.add(lasting("opacity", 0, 1, delay, 0.3), "fadeIn");
    springFrom(petal, "transform.scale", 0, {.stiffness = 140, .damping = 11, .delay = delay, .key = "bloom"});
    // The swing starts 1.2 radians, about 69 degrees, further clockwise and turns back into place.
    petal.add(
        lasting("transform.rotation.z", angle - 1.2, angle, delay, 1.2, CAMediaTimingFunction::easeOut()), "swing");
}

// Must be added after `open`: both animate the opacity and the scale, and the later animation wins
// once it has begun.
void wither(CALayer& petal)
{
    CAMediaTiming timing = holding(delayed(witherTime, 0.7));
    timing.fillMode = FillMode::forwards; // until then the opening shows
    petal.add(CABasicAnimation{"opacity", 1, 0, {}, timing}, "fadeOut");
    petal.add(CABasicAnimation{"transform.scale", 1, 0.3, {}, timing}, "shrink");
}

void becomeCase(CAShapeLayer& petal, double size)
{
    constexpr double duration = 1.4;
    petal.setStroke(CGColor::gray(0.75));
    petal.add(
        lasting("path", petal.path(), watchPath(size), witherTime, duration, CAMediaTimingFunction::easeInEaseOut()),
        "morph");
    petal.add(
        lasting("fillColor", petal.value("fillColor"), CGColor::rgb(0.07, 0.07, 0.09), witherTime, duration), "paint");
    // The stroke colour is set at once, but a width held at 0 hides the line until the change
    // begins.
    petal.add(lasting("lineWidth", 0, 5, witherTime, duration), "line");
}

}

WatchFlower::WatchFlower(CGPoint center, double size)
    : m_watchSize(0.87 * size)
    , m_layer(plainLayer({center, {}}))
{
    // Added before the petals, the crown lies behind the case. It reaches from 0.495 to 0.545 of
    // the watch's size, and the case ends at 0.5, so its inner edge is covered.
    const CGRect crown = CGRect::around(CGPoint{0.52, 0.14} * m_watchSize, CGSize{0.05, 0.16} * m_watchSize);
    m_crown = addTo(*m_layer, plainLayer(crown, CGColor::gray(0.55), 4));
    m_crown->setOpacity(0);
    for (int i = 0; i < petalCount; ++i) {
        auto petal = addTo(*m_layer, filled(petalPath(0.46 * size), colorFromHue(0.92 - 0.02 * i, 0.55, 1, 0.72)));
        petal->setTransform(CATransform3D::rotation(angleOf(i)));
        petal->setOpacity(0);
        m_petals.push_back(petal);
    }
    addFace();
}

void WatchFlower::addFace()
{
    const double radius = 0.42 * m_watchSize;
    m_face = addTo(*m_layer, plainLayer({}));
    m_face->setOpacity(0);
    for (int hour = 0; hour < 12; ++hour) {
        const bool isQuarter = hour % 3 == 0;
        const CGSize tick = isQuarter ? CGSize{6, 0.09 * m_watchSize} : CGSize{3, 0.05 * m_watchSize};
        // The pivot puts the outer end of a mark at `radius`, whatever its length: 0.42 / 0.09 is
        // about 4.67 lengths for a quarter.
        addTo(*m_face, makeSpoke(tick, radius / tick.height, CGColor::white(isQuarter ? 1 : 0.6)))
            ->setTransform(CATransform3D::rotation(angleOf(hour)));
    }
    m_hourHand = addTo(*m_face, makeSpoke({8, 0.26 * m_watchSize}, 0.08, CGColor::white()));
    m_minuteHand = addTo(*m_face, makeSpoke({6, 0.38 * m_watchSize}, 0.08, CGColor::white()));
    m_secondHand = addTo(*m_face, makeSpoke({3, radius}, 0.08, secondsOrange));
    m_face->addSublayer(disc({}, 14, secondsOrange));
}

void WatchFlower::bloom() const
{
    for (int i = 0; i < petalCount; ++i) {
        open(*m_petals[i], i);
        if (i > 0)
            wither(*m_petals[i]);
    }
    // The first petal has the angle 0, so the case stands upright.
    becomeCase(*m_petals.front(), m_watchSize);
    m_crown->add(lasting("opacity", 0, 1, 3.6, 0.5), "crown");
    m_face->add(lasting("opacity", 0, 1, 3.7, 0.8), "face");

    constexpr double windTime = 3.9;
    constexpr double minutes = 10;
    const KeyPath turn = "transform.rotation.z";
    // Ten past ten is 10 1/6 of 12 hours, or 305 degrees; the minute hand turns by 60.
    m_hourHand->add(lasting(turn, 0, clockwise * (10 + minutes / 60) / 12, windTime, 1.2), "spin");
    m_minuteHand->add(lasting(turn, 0, clockwise * minutes / 60, windTime, 1.2), "spin");
    // A full turn ends where it began, and without a timing curve the pace is even, so the repeats
    // join without a jolt. One turn takes 6 seconds.
    CABasicAnimation seconds = lasting(turn, 0, clockwise, windTime, 6);
    seconds.timing.repeatCount = CAMediaTiming::forever;
    m_secondHand->add(seconds, "spin");
}

}
