/*
 * Draws a gramophone layer by layer and returns it with a reveal that winds it up. Pieces::ava
 * makes one Gramophone over the slot's palette and face, then calls its add methods from back to
 * front, since a layer added later covers the earlier ones. Most shapes are placed in fractions of
 * the face, so they grow with it. Idle motion is attached as the parts are made; the four layers
 * that the reveal must reach are returned and handed on to avaReveal.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

namespace {

constexpr double lap = 1.8; ///< seconds for one turn of the record
// Radians, clockwise, as y runs upwards. The bell's layer and onBellRim both turn by it, and the
// horn meets the rim because they agree.
constexpr double bellTilt = -0.5;
// Seconds between two rings. avaReveal starts and ends on this value too, so changing the delay
// for a while leaves no jump.
constexpr double ringDelay = 0.7;

/// Draws the parts of a gramophone into the face of its piece.
struct Gramophone {
    const Palette& palette;
    CALayer& face;
    // Declared before bellCenter and bellRadii, which are computed from w and h: members are
    // initialised in the order of their declaration.
    double w = face.bounds().width();
    double h = face.bounds().height();
    CGPoint bellCenter = at(0.3, 0.84);
    CGSize bellRadii{0.26 * w, 0.125 * h};

    // Given in parts of the face
    CGPoint at(double x, double y) const { return {x * w, y * h}; }
    CGRect box(double x, double y, double width, double height) const { return {at(x, y), {width * w, height * h}}; }

    ShapeLayerPtr stud(CGPoint corner, double diameter, const CGColor& color, const CGColor& edge) const
    {
        return Kit::outline(CGPath::ellipse({corner, {diameter, diameter}}), edge, 0.8, color);
    }

    CALayerPtr brass(const CGPath& shape) const
    {
        const CGColor dark = palette.brassDark, light = palette.brassLight;
        // The gradient spans the whole face and the shape merely cuts a piece out of it, so the
        // highlight falls at the same x on the horn and on its collar.
        return maskedBy(shape, Kit::across({dark, light, rgb(1, 0.95, 0.72), light, dark}, face.bounds()));
    }

    void addCabinet() const
    {
        const auto cabinet
            = addTo(face, Kit::downward({rgb(0.46, 0.27, 0.13), rgb(0.2, 0.1, 0.05)}, box(0.05, 0.04, 0.9, 0.27)));
        cabinet->setCornerRadius(2);
        cabinet->setBorder(1.2, palette.trim);
        face.addSublayer(
            Kit::outline(CGPath::roundedRect(box(0.12, 0.08, 0.76, 0.19), 2), palette.trim.withAlpha(0.55), 0.9));
        for (const double x : {0.1, 0.84})
            face.addSublayer(plainLayer(box(x, 0, 0.06, 0.05), rgb(0.14, 0.07, 0.04), 1));
    }

    CALayerPtr addCrank() const
    {
        const auto crank = addTo(face, plainLayer(CGRect::around(at(0.96, 0.17), {0.16 * w, 0.16 * w})));
        crank->addSublayer(Kit::outline(CGPath::line({0, 0.08 * w}, {0.14 * w, 0.08 * w}), palette.brassLight, 2.2));
        crank->addSublayer(stud({0.11 * w, 0.05 * w}, 0.06 * w, palette.brassLight, palette.brassDark));
        Kit::ambient(*crank, Kit::sway("transform.rotation.z", -0.12, 0.12, 2.6));
        return crank;
    }

    /// The circle at `part` of the record's radius, as it is seen.
    CGPath groove(double part) const
    {
        return CGPath::ellipse(CGRect::around(record().center(), record().size * part));
    }
    CGRect record() const { return CGRect::around(at(0.44, 0.345), {0.64 * w, 0.15 * h}); }

    void addRecord() const
    {
        const CGRect platter = record().inset(-0.04 * record().width(), -0.06 * record().height());
        face.addSublayer(Kit::outline(CGPath::ellipse(platter), palette.brassDark, 1, rgb(0.12, 0.07, 0.04)));
        face.addSublayer(Kit::shadedOval({rgb(0.22, 0.2, 0.22), rgb(0.03, 0.02, 0.04)}, record()));
        for (const double part : {0.88, 0.74, 0.6, 0.46})
            face.addSublayer(Kit::outline(groove(part), CGColor::white(0.1), 0.6));
        face.addSublayer(Kit::outline(groove(0.28), palette.trim, 0.6, rgb(0.7, 0.1, 0.16)));
    }

    /// The record itself stands still: two lights that go round make it turn.
    void addRecordLights() const
    {
        CAKeyframeAnimation orbit = Kit::keyframes("position", {}, {}, lap);
        // The path takes the place of the empty list of values, and paced mode keeps the light's
        // speed even along the flattened ellipse.
        orbit.path = groove(0.62);
        orbit.calculationMode = CalculationMode::paced;
        Kit::ambient(*addTo(face, ellipseLayer({-2, -2, 4, 4}, CGColor::white(0.85))), orbit, "orbit");

        constexpr double sweepLength = 0.12;
        const auto sweep = addTo(face, Kit::outline(groove(0.78), CGColor::white(0.22), 1.6));
        sweep->setStrokeEnd(sweepLength);
        // Both ends of the stroke advance by 1 in the same time, so they stay 0.12 of the groove
        // apart as they travel.
        Kit::ambient(*sweep, Kit::basic("strokeStart", 0, 1, lap));
        Kit::ambient(*sweep, Kit::basic("strokeEnd", sweepLength, 1 + sweepLength, lap));
    }

    void addToneArm() const
    {
        const CGPoint pivot = at(0.86, 0.42);
        // As large as the face, with its anchor at the pivot's own fractions, so a point means the
        // same in the arm as in the face, and the arm turns about the pivot. Anchor and position
        // must change together.
        const auto arm = addTo(face, Kit::anchoredLayer({w, h}, {0.86, 0.42}, pivot));
        const CGPath rod = CGPath().moveTo(pivot).cubicTo(at(0.8, 0.47), at(0.64, 0.43), at(0.58, 0.355));
        arm->addSublayer(Kit::outline(rod, palette.brassLight, 2.2));
        arm->addSublayer(stud(at(0.83, 0.4), 0.06 * w, palette.brassDark, palette.brassLight));
        arm->addSublayer(stud(at(0.565, 0.345), 0.035 * w, rgb(0.1, 0.07, 0.05), palette.brassLight));
        Kit::ambient(*arm, Kit::sway("transform.rotation.z", -0.012, 0.012, lap));
    }

    CGPoint onBellRim(double angle) const
    {
        // A point of the upright ellipse, turned and then moved to the centre. Angle 0 gives
        // (0.26w, 0), which the tilt of -0.5 turns to about (0.23w, -0.12w): the right end of the
        // rim hangs lower.
        const CGPoint upright{bellRadii.width * std::cos(angle), bellRadii.height * std::sin(angle)};
        return bellCenter + CGAffineTransform::rotation(bellTilt).apply(upright);
    }

    CGPath hornOutline() const
    {
        const CGPoint left = onBellRim(-0.85 * pi), right = onBellRim(0);
        CGPath horn;
        horn.moveTo(at(0.55, 0.42)).cubicTo(at(0.56, 0.62), {left.x + 0.14 * w, 0.68 * h}, left);
        // The straight line from left to right crosses the mouth inside the rim, where addHorn
        // lays the bell over it.
        return horn.lineTo(right).cubicTo({right.x + 0.02 * w, 0.64 * h}, at(0.68, 0.56), at(0.66, 0.4)).close();
    }

    /// Returns the bell.
    CALayerPtr addHorn() const
    {
        const CGPath horn = hornOutline();
        const auto bell = plainLayer(CGRect::around(bellCenter, bellRadii * 2));
        const auto throat = Kit::shadedOval({}, bell->bounds());
        throat->setColors({rgb(0.02, 0.01, 0.01), rgb(0.3, 0.18, 0.07), palette.brassLight}, {0, 0.55, 1});
        Kit::addAll(*bell, {throat, Kit::outline(CGPath::ellipse(bell->bounds()), palette.brassLight, 2.2)});
        bell->setTransform(CATransform3D::rotation(bellTilt));

        const auto polish = maskedBy(horn, plainLayer(face.bounds()));
        polish->addSublayer(Kit::sheen({w, h / 2}, 6, 1));
        const auto collar = brass(CGPath::roundedRect(box(0.54, 0.36, 0.14, 0.07), 2));
        Kit::addAll(face, {brass(horn), Kit::outline(horn, palette.brassDark, 0.9), collar, bell, polish});
        return bell;
    }

    CALayerPtr addRings() const
    {
        constexpr int count = 3;
        const auto rings = addTo(face, replicatorLayer(face.bounds(), count, {}, ringDelay));
        const auto ring = addTo(*rings, Kit::outline(CGPath::circle({}, 5), palette.amber, 1.4));
        ring->setPosition(bellCenter);
        ring->setOpacity(0);
        // A cycle of 3 * 0.7 = 2.1 seconds spaces the copies evenly: they start at 0, 0.7 and 1.4,
        // and the first is due again at 2.1.
        const CAAnimationGroup spread{
            {CABasicAnimation{"transform.scale", 1, 4.5}, CABasicAnimation{"opacity", 0.7, 0}},
            {.duration = count * ringDelay},
        };
        Kit::ambient(*ring, spread, "ring");
        return rings;
    }

    CALayerPtr addNotes() const
    {
        // The layer's own birthRate multiplies this one, so the 1 set by avaReveal yields about
        // three notes a second.
        const CAEmitterCell note{
            .contents = Kit::noteImage(48),
            .color = rgb(1, 0.82, 0.45),
            .birthRate = 3,
            .lifetime = 3.2,
            .lifetimeRange = 0.8,
            .velocity = 26,
            .velocityRange = 10,
            .emissionLongitude = pi / 2 + 0.4,
            .emissionRange = pi / 3,
            .yAcceleration = 6,
            .scale = 0.22,
            .scaleRange = 0.08,
            .spin = 0.3,
            .spinRange = 0.8,
            .alphaSpeed = -0.3,
        };
        const auto notes = addTo(face, emitterLayer(face.bounds(), {note}, 0));
        notes->setEmitter(EmitterShape::point, bellCenter);
        return notes;
    }
};

/// Winds it up. It plays for as long as it keeps the focus.
void avaReveal(CALayer& bell, CALayer& notes, CALayer& crank, CALayer& rings)
{
    Kit::squash(bell, 0, 1.4);
    // From 1 to 1: a constant, which is held once its three seconds are over.
    Kit::reveal(notes, Kit::held(Kit::basic("birthRate", 1, 1, 3)), "notes");
    Kit::reveal(crank, Kit::keyframes("transform.rotation.z", {0, 2 * pi, 4 * pi}, {}, 1.4));
    Kit::reveal(rings, Kit::keyframes("instanceDelay", {ringDelay, 0.25, ringDelay}, {}, 1.6));
}

}

Piece Pieces::ava(const Slot& slot)
{
    const Slot::Container container = slot.container();
    const Gramophone gramophone{slot.palette, *container.face};
    gramophone.addCabinet();
    const auto crank = gramophone.addCrank();
    gramophone.addRecord();
    gramophone.addRecordLights();
    gramophone.addToneArm();
    const auto bell = gramophone.addHorn();
    const auto rings = gramophone.addRings();
    const auto notes = gramophone.addNotes();
    // Copies the layer pointers and not the Gramophone, which holds references and ends with this
    // call.
    return {slot.item.id, container.outer, [=] { avaReveal(*bell, *notes, *crank, *rings); }};
}

}
