/*
 * Draws a worker once, with all its faces, and then changes state only by showing, tinting and
 * animating what is there. The name and the pill hang on the root and the figure on m_bob, so
 * bobbing and shaking leave the text still. The constructor shows no particular state, so apply()
 * has to follow it.
 */
#include "OrvaneLayers/Examples/CartoonWorker.h"

namespace Orvane::ExampleCartoonDemo {

using enum ExampleActorState;

Worker::Worker(const QString& name, const CGColor& color, double size, double scale, double font)
    : m_color(color)
    , m_root(plainLayer({{}, extent(size, font)}))
    , m_pill(*m_root, {scale}, {0.02 * size, 2}, 0.96 * size, font)
    , m_bob(addTo(*m_root, plainLayer({0, footing * font, size, stature * size})))
{
    constexpr CGColor skin = CGColor::rgb(1, 0.88, 0.74);
    constexpr int longName = 14; // letters
    const Labels label{scale};
    const auto part = [&](double x, double y, double width, double height) {
        return CGRect(x * size, y * size, width * size, height * size);
    };
    // Moves the anchor but not the position, which the caller sets afterwards.
    m_root->setAnchorPoint({0, 0});

    m_body = addTo(*m_bob, outlined(plainLayer(part(0.08, 0, 0.84, 0.65), color, 0.14 * size)));
    const auto plate = addTo(*m_body, outlined(plainLayer(part(0.22, 0.13, 0.4, 0.39), ink, 4), white));
    addSign(*plate, label, "CPU", std::max(14.0, 0.17 * size), white, plate->bounds().inset(0.04 * size, 0));
    addEyes(*addTo(*m_bob, outlined(pill(part(0.2, 0.598, 0.6, 0.6), skin), ink, 3)), label);
    m_bob->addSublayer(outlined(pill(part(0.14, 1.038, 0.72, 0.2), yellow)));
    // Wider than the figure by 0.17 of its size on either side, yet centred on it. At font 20 the
    // pill takes 2 to 32, the name 35 to 65, and the figure stands at 68.
    addSign(*m_root, label, name, name.size() > longName ? 0.82 * font : font, white,
        {-0.17 * size, 1.75 * font, 1.34 * size, 1.5 * font});
}

void Worker::addEyes(CALayer& head, const Labels& label)
{
    const double side = head.bounds().width();
    const double eye = 0.36 * side;
    m_openEyes = addTo(head, plainLayer(head.bounds()));
    m_sleepyEyes = addTo(head, plainLayer(head.bounds()));
    // The eyeballs overlap: the first ends at 0.56 of the side, the second begins at 0.42.
    for (const double x : {0.2 * side, 0.42 * side}) {
        const auto ball = addTo(*m_openEyes, outlined(pill({x, 0.38 * side, eye, eye}, white)));
        m_pupils.push_back(addTo(*ball, pill({0.3 * eye, 0.25 * eye, 0.4 * eye, 0.4 * eye}, ink)));
    }
    // Shorter than the open eyes, or the two lids would run into one bar.
    for (const double x : {0.2 * side, 0.56 * side})
        m_sleepyEyes->addSublayer(pill({x, 0.46 * side, 0.24 * side, 0.06 * side}, ink));
    m_crossedEyes = addSign(head, label, "X  X", 0.5 * side, red, {0.14 * side, 0.2 * side, 0.72 * side, 0.6 * side});
}

void Worker::apply(ExampleActorState state) const
{
    m_root->setOpacity(state != absent);
    // Also called for `absent`, so that a hidden figure stops animating.
    move(state);
    if (state == absent)
        return;
    m_openEyes->setOpacity(state == running);
    m_sleepyEyes->setOpacity(state == waiting);
    m_crossedEyes->setOpacity(state == blocked);
    m_body->setBackgroundColor(state == blocked ? red.withAlpha(0.85) : m_color);
    m_pill.show(state);
}

void Worker::move(ExampleActorState state) const
{
    // Otherwise the bobbing would go on under the shaking, or a waiting worker would still move.
    m_bob->removeAllAnimations();
    for (const CALayerPtr& pupil : m_pupils)
        pupil->removeAllAnimations();

    if (state == running) {
        m_bob->add(CABasicAnimation{.keyPath = "position.y", .byValue = 7, .timing = looping(0.3, true)}, "work");
        for (const CALayerPtr& pupil : m_pupils) {
            // In an eye 50 wide the pupil lies from 15 to 35 and moves by 10, so it stays inside.
            const double glance = pupil->bounds().width() / 2;
            pupil->add(
                CABasicAnimation{.keyPath = "position.x", .byValue = glance, .timing = looping(0.5, true)}, "look");
        }
    } else if (state == blocked) {
        // The first and last angles are equal, so the loop repeats without a jump.
        m_bob->add(
            CAKeyframeAnimation{
                .keyPath = "transform.rotation.z", .values = {-0.06, 0.06, -0.06}, .timing = looping(0.18)},
            "shake");
    }
}

}
