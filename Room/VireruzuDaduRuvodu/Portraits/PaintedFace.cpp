/*
 * Paints the face on the easel and later brings it to life. paintFace works from the skin outward
 * to the glasses, and collects in a PaintedFace the mouth, irises, lids and sheens as it goes.
 * revealPaintedPortrait animates those same layers, so its starting values must match how they
 * were painted. The mouth is computed from a single smile value, used once for the resting shape
 * and once for the broad one.
 */
#include "VireruzuDaduRuvodu/Portraits/PaintedFace.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/Common.h"

namespace VireruzuDaduRuvodu {

namespace {

// In parts of the side
constexpr double eyeLevel = 0.66;
constexpr double eyeOffset = 0.075; ///< from the middle of the face
constexpr double eyeWidth = 0.07;
constexpr double irisRadius = 0.027;
// Together with eyeOffset this fixes numbers written out in paintGlasses. The left lens spans
// 0.425 - 0.058 = 0.367 to 0.425 + 0.058 = 0.483, where the arm and the bridge begin.
constexpr double lensRadius = 0.058;

// The resting transform, the blink and the start of the reveal all use this value, so the lid does
// not jump between them.
constexpr double openLid = 0.07; ///< of the height of a closed one
constexpr double restingSmile = 0.55;
constexpr double broadSmile = 1.15;
constexpr CGColor frameColor = rgb(0.74, 0.52, 0.24);

void paintSkin(const Easel& easel)
{
    easel.roundWash(Easel::path("M0.5,0.85 C0.63,0.85 0.66,0.75 0.655,0.645 C0.65,0.54 0.605,0.455 0.5,0.44"
                                "C0.395,0.455 0.35,0.54 0.345,0.645 C0.34,0.75 0.37,0.85 0.5,0.85 Z"),
        {rgb(1, 0.93, 0.86), rgb(0.96, 0.79, 0.7), rgb(0.78, 0.55, 0.48)}, {0.5, 0.65}, 0.22);
    // The fringe is half a shape with its straight side at x 0.5, where its mirror image joins it.
    // It hides the top of the skin.
    const CGPath fringe = Easel::path("M0.5,0.86 C0.4,0.86 0.35,0.78 0.345,0.655 C0.385,0.7 0.44,0.74 0.5,0.755 Z");
    for (const CGPath& half : Easel::bothSides(fringe))
        easel.wash(half, {rgb(0.99, 0.8, 0.48), rgb(0.88, 0.55, 0.25)});
    for (const double x : {0.355, 0.525})
        easel.spot({x, 0.5, 0.12, 0.09}, rgb(0.94, 0.45, 0.42, 0.55));
}

void paintNose(const Easel& easel)
{
    easel.spot({0.45, 0.64, 0.1, 0.12}, rgb(1, 0.98, 0.92, 0.35));
    easel.stroke(Easel::path("M0.492,0.655 C0.488,0.62 0.478,0.585 0.478,0.555 Q0.5,0.535 0.522,0.555"),
        rgb(0.62, 0.38, 0.36, 0.55), 1.3);
    for (const double x : {0.487, 0.513}) {
        // The place scales with the portrait, but the size is fixed in points. Subtracting 1.6,
        // half the width, centres the nostril on x.
        const CGRect nostril{x * easel.side - 1.6, 0.552 * easel.side, 3.2, 2.2};
        easel.canvas->addSublayer(ellipseLayer(nostril, rgb(0.45, 0.22, 0.22, 0.6)));
    }
}

void paintMouth(PaintedFace& face)
{
    const std::array paths = paintedMouthPaths(restingSmile);
    const std::array colors{rgb(0.76, 0.42, 0.4), rgb(0.86, 0.52, 0.48), rgb(0.98, 0.95, 0.88)};
    // The teeth go in first and the upper lip last, so the lips overlap them. Each layer keeps the
    // index of its path, by which the reveal finds its new shape.
    for (const int i : {2, 1, 0})
        face.mouth[i] = face.easel.fill(paths[i], colors[i]);
    for (const double x : {0.36, 0.55})
        face.easel.spot({x, 0.535, 0.09, 0.07}, rgb(1, 0.94, 0.88, 0.55));
    face.easel.spot({0.46, 0.455, 0.08, 0.03}, rgb(0.55, 0.3, 0.3, 0.25));
}

void paintWisps(const Easel& easel)
{
    auto [wisps, mirrored] = Easel::bothSides(
        Easel::path("M0.372,0.7 C0.36,0.62 0.386,0.54 0.376,0.47 M0.384,0.68 C0.372,0.62 0.398,0.54 0.388,0.47"));
    wisps.add(mirrored);
    easel.stroke(wisps, rgb(0.92, 0.6, 0.28, 0.85), 2.4);
    easel.stroke(wisps, rgb(1, 0.86, 0.55, 0.55), 1);
}

CALayerPtr makeIris(double r)
{
    const auto iris = ellipseLayer({-r, -r, 2 * r, 2 * r}, rgb(0.36, 0.21, 0.11));
    iris->setStroke(rgb(0.14, 0.08, 0.05));
    const CGColor hazel = rgb(0.62, 0.4, 0.2, 0.9);
    iris->addSublayer(Kit::radialGlow({hazel, hazel.withAlpha(0)}, iris->bounds().inset(0.15 * r)));
    iris->addSublayer(ellipseLayer(iris->bounds().inset(0.55 * r), rgb(0.04, 0.02, 0.02)));
    // Sublayers count from the corner of the iris, whose centre is at r, r. The highlight
    // therefore sits up and to the right of the pupil.
    iris->addSublayer(ellipseLayer({1.2 * r, 1.2 * r, 0.4 * r, 0.4 * r}, CGColor::white()));
    return iris;
}

/// Rests as a thin band, and drops for a blink.
CALayerPtr makeEyelid(double w, double r, double delay)
{
    // Anchored at its top edge, 0.6 r above the eye's centre, the lid grows downward. At rest it
    // is 0.07 * 1.6 r = 0.112 r thick; closed, it reaches down to -r, below the lowest point of
    // the almond.
    const auto lid = Kit::anchoredLayer({1.1 * w, 1.6 * r}, {0.5, 1}, {0, 0.6 * r});
    lid->addSublayer(ellipseLayer(lid->bounds(), rgb(0.96, 0.8, 0.72)));
    lid->setTransform(CATransform3D::scale(1, openLid));
    Kit::ambient(*lid,
        Kit::easedKeyframes(
            "transform.scale.y", {openLid, openLid, 1, openLid, openLid}, {0, 0.9, 0.93, 0.97, 1}, 5.3, delay));
    return lid;
}

void paintEye(PaintedFace& face, double x)
{
    const double w = eyeWidth * face.easel.side;
    const double r = irisRadius * face.easel.side;
    // Counted before this eye's lid is added: 0 for the first eye and 0.01 for the second, so they
    // move slightly apart.
    const double lag = 0.01 * face.eyelids.size();
    const CGPath lashes = CGPath().moveTo({-w / 2, 0}).cubicTo({-0.2 * w, 1.1 * r}, {0.2 * w, 1.1 * r}, {w / 2, 0});
    const CGPath almond = CGPath(lashes).cubicTo({0.2 * w, -0.9 * r}, {-0.2 * w, -0.9 * r}, {-w / 2, 0});

    const auto eye = addTo(*face.easel.canvas, plainLayer({}));
    // These bounds put the origin in the middle of the eye, and the paths above are drawn about
    // that point.
    eye->setBounds({-w / 2, -r, w, 2 * r});
    eye->setPosition(CGPoint{x, eyeLevel} * face.easel.side);
    eye->addSublayer(filled(almond, rgb(0.95, 0.94, 0.91)));
    const auto holder = addTo(*eye, maskedBy(almond, plainLayer({})));
    holder->addSublayer(makeIris(r));
    addGlance(*holder, 0.1 * w, 0.1 * w, 2 * lag);
    face.irisHolders.push_back(holder);
    addStrokeLayer(*eye, lashes, rgb(0.4, 0.25, 0.18), 1.5);
    face.eyelids.push_back(addTo(*eye, makeEyelid(w, r, lag)));
    // Skin below the eye, added last. Its top is at -0.72 r, so the end of a closed lid slips
    // behind it.
    eye->addSublayer(ellipseLayer({-0.62 * w, -1.62 * r, 1.24 * w, 0.9 * r}, rgb(0.98, 0.84, 0.76)));
}

void paintEyes(PaintedFace& face)
{
    const auto creases
        = Easel::bothSides(Easel::path("M0.391,0.662 L0.375,0.651 M0.391,0.662 H0.375 M0.391,0.662 L0.375,0.673"));
    const auto brows = Easel::bothSides(Easel::path("M0.383,0.711 Q0.425,0.724 0.467,0.708"));
    for (const int i : {0, 1}) {
        paintEye(face, i == 0 ? 0.5 - eyeOffset : 0.5 + eyeOffset);
        face.easel.stroke(creases[i], rgb(0.62, 0.38, 0.34, 0.16), 0.8);
        face.easel.stroke(brows[i], rgb(0.82, 0.52, 0.26, 0.9), 1.5);
    }
}

void paintGlasses(PaintedFace& face)
{
    const Easel& easel = face.easel;
    const double r = lensRadius * easel.side;
    for (const double x : {0.5 - eyeOffset, 0.5 + eyeOffset}) {
        const CGRect box = CGRect::around(CGPoint{x, eyeLevel} * easel.side, {2 * r, 2 * r});
        const auto lens = addTo(*easel.canvas, pill(box, CGColor::white(0.07)));
        // The corners are round enough to make the lens a circle, and clipping to it keeps the
        // passing sheen inside the glass.
        lens->setMasksToBounds(true);
        face.sheens.push_back(addTo(*lens, Kit::sheen(box.size, 9, 2 + 0.3 * face.sheens.size())));
        lens->addSublayer(Kit::radialGlow({CGColor::white(0.35), CGColor::white(0)}, {0.1 * r, r, 0.8 * r, 0.8 * r}));
        addStrokeLayer(*easel.canvas, CGPath::ellipse(box), frameColor, 1.3);
        addStrokeLayer(*easel.canvas, CGPath::circle(box.center(), r - 1), rgb(1, 0.86, 0.55, 0.5), 0.5);
    }
    easel.stroke(Easel::path("M0.483,0.67 Q0.5,0.688 0.517,0.67"), frameColor, 1.3);
    for (const CGPath& arm : Easel::bothSides(Easel::path("M0.367,0.665 L0.337,0.66")))
        easel.stroke(arm, frameColor, 1.2);
}

}

PaintedFace paintFace(const Easel& easel)
{
    PaintedFace face{easel};
    paintSkin(easel);
    paintNose(easel);
    paintMouth(face);
    paintWisps(easel);
    paintEyes(face);
    paintGlasses(face);
    return face;
}

void revealPaintedPortrait(const PaintedFace& face)
{
    for (const CALayerPtr& holder : face.irisHolders)
        lookAhead(*holder);
    for (const CALayerPtr& lid : face.eyelids)
        Kit::reveal(*lid, Kit::held(Kit::basic("transform.scale.y", openLid, 0.7 * openLid, 0.5)), "widen");
    for (const CALayerPtr& sheen : face.sheens)
        Kit::sweepOnce(*sheen, 2 * lensRadius * face.easel.side);
    const std::array smiling = paintedMouthPaths(broadSmile);
    for (std::size_t i = 0; i < smiling.size(); ++i) {
        // Morphing between paths needs the same segments in the same order. paintedMouthPaths
        // provides that, because a smile moves points but adds none.
        CABasicAnimation smile = Kit::basic("path", {}, face.easel.inPoints(smiling[i]), 0.7);
        smile.timing.timingFunction = CAMediaTimingFunction::easeInEaseOut();
        Kit::reveal(*face.mouth[i], Kit::held(smile), "smile");
    }
    leanIn(*face.easel.canvas, 1.07);
}

// Returns the upper lip, lower lip and teeth, in that order. A larger smile moves the corners out
// and up: from 0.55 to 1.15 the left one goes from 0.44215, 0.5144 to 0.43795, 0.5192.
std::array<CGPath, 3> paintedMouthPaths(double smile)
{
    const auto mirrored = [](CGPoint point) { return portraitMirror(1).apply(point); };
    const auto middle = [](double y) { return CGPoint{0.5, y}; };
    const CGPoint corner{0.446 - 0.007 * smile, 0.51 + 0.008 * smile};
    const CGPoint lowerCorner{0.456 - 0.006 * smile, 0.509 - 0.002 * smile};
    const CGPoint aboveTeeth = middle(0.482 - 0.01 * smile);
    // The control points of the teeth lie 0.01 * smile apart, so the teeth vanish at 0 and show
    // more as the smile widens.
    const CGPoint belowTeeth = middle(0.482 - 0.02 * smile);

    CGPath upperLip, lowerLip, teeth;
    upperLip.moveTo(corner).quadTo({0.474, 0.523}, middle(0.514)).quadTo({0.526, 0.523}, mirrored(corner));
    // The lip's lower edge is the same curve as the top of the teeth, so no gap opens between
    // them.
    upperLip.quadTo(aboveTeeth, corner).close();
    lowerLip.moveTo(lowerCorner).quadTo(belowTeeth, mirrored(lowerCorner));
    lowerLip.quadTo(middle(0.452 - 0.02 * smile), lowerCorner).close();
    teeth.moveTo(corner).quadTo(belowTeeth, mirrored(corner)).quadTo(aboveTeeth, corner).close();
    return {upperLip, lowerLip, teeth};
}

}
