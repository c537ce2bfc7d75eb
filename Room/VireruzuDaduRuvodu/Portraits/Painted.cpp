/*
 * Paints a portrait by hand-written paths, layer upon layer, and returns it with the action that
 * reveals it. The functions here paint everything around the face, sharing one Easel, while
 * paintFace adds the face and returns the layers that move later. The order of calls in
 * makePaintedPortrait decides what covers what. The whole painting lies on one canvas, which bobs
 * and leans as a unit.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/Common.h"
#include "VireruzuDaduRuvodu/Portraits/PaintedFace.h"
#include "VireruzuDaduRuvodu/Portraits/Portrait.h"

namespace VireruzuDaduRuvodu {

namespace {

constexpr int strandCount = 6;

void paintBackdrop(const Easel& easel)
{
    // The rectangle passes the portrait's edges by 0.2, which still fits the 0.25 margin of a
    // wash.
    easel.wash(CGPath::rect({-0.2, -0.2, 1.4, 1.4}), {rgb(0.7, 0.68, 0.5), rgb(0.54, 0.53, 0.35)});
    for (const bool isMirrored : {false, true})
        addFlowerSprig(*easel.canvas, {0.12, 0.7}, 1.2, easel.side, isMirrored);
    for (const bool isMirrored : {false, true})
        addFlowerSprig(*easel.canvas, {0.1, 0.36}, 0.9, easel.side, isMirrored);
}

void paintGarment(const Easel& easel)
{
    easel.wash(Easel::path("M-0.05,-0.05 V0.27 C0.04,0.37 0.18,0.37 0.27,0.33 H0.73"
                           "C0.82,0.37 0.96,0.37 1.05,0.27 V-0.05 Z"),
        {rgb(0.14, 0.38, 0.6), rgb(0.05, 0.16, 0.34)});
    // The two spots mirror each other: one spans -0.04 to 0.24, the other 0.76 to 1.04.
    for (const double x : {-0.04, 0.76})
        easel.spot({x, 0.1, 0.28, 0.24}, rgb(0.45, 0.7, 0.9, 0.5));
    const CGPath folds = Easel::path("M0.04,0.3 Q0.09,0.18 0.08,0.06 M0.14,0.31 Q0.2,0.175 0.2,0.04"
                                     "M0.96,0.3 Q0.97,0.18 0.92,0.06 M0.86,0.31 Q0.86,0.175 0.8,0.04");
    easel.stroke(folds, rgb(0.03, 0.1, 0.24, 0.55), 2);
    for (const double x : {0.1, 0.86})
        easel.fill(
            Kit::polygon({{x, 0.24}, {x + 0.05, 0.3}, {x + 0.07, 0.22}, {x + 0.02, 0.16}}), rgb(0.66, 0.14, 0.16));
}

void paintBackHair(const Easel& easel)
{
    const CGPath hood
        = Easel::path("M0.27,0.3 C0.18,0.5 0.2,0.8 0.35,0.92 C0.45,1 0.55,1 0.65,0.92 C0.8,0.8 0.82,0.5 0.73,0.3 Z");
    easel.wash(hood, {rgb(0.64, 0.17, 0.19), rgb(0.36, 0.06, 0.1)});
    const CGPath mass = Easel::path("M0.5,0.97 C0.27,0.97 0.15,0.8 0.15,0.56 C0.15,0.38 0.16,0.26 0.18,0.14 H0.82"
                                    "C0.84,0.26 0.85,0.38 0.85,0.56 C0.85,0.8 0.73,0.97 0.5,0.97 Z");
    // The hair turns about the middle of its wash, which is the middle of the portrait, while the
    // hood behind it keeps still.
    Kit::ambient(*easel.wash(mass, {rgb(0.9, 0.56, 0.24), rgb(0.62, 0.32, 0.12)}),
        Kit::sway("transform.rotation.z", -0.006, 0.006, 6.1));
}

void paintCollar(const Easel& easel)
{
    const CGPath edge = Easel::path("M0.41,0.24 C0.31,0.32 0.24,0.44 0.26,0.56 C0.3,0.59 0.35,0.57 0.385,0.5");
    // The wing closes a copy of the edge with an inner curve. The edge itself stays open, so the
    // hem can be stroked along the outside alone.
    for (const CGPath& wing : Easel::bothSides(CGPath(edge).cubicTo({0.42, 0.44}, {0.44, 0.34}, {0.45, 0.25}).close()))
        easel.wash(wing, {rgb(1, 0.96, 0.82), rgb(0.8, 0.72, 0.48)});
    for (const CGPath& hem : Easel::bothSides(edge))
        easel.stroke(hem, rgb(0.78, 0.6, 0.26), 2.2);
}

void paintNeck(const Easel& easel)
{
    easel.wash(Easel::path("M0.43,0.48 C0.43,0.4 0.42,0.34 0.4,0.3 H0.6 C0.58,0.34 0.57,0.4 0.57,0.48 Z"),
        {rgb(0.88, 0.7, 0.62), rgb(1, 0.9, 0.82)});
    // This shadow must follow the neck and precede the face, whose chin covers its upper part.
    easel.spot({0.38, 0.4, 0.24, 0.1}, rgb(0.45, 0.25, 0.25, 0.55));
    const CGPath chemise = CGPath::rect({0.33, 0.12, 0.34, 0.21});
    easel.wash(chemise, {rgb(1, 0.96, 0.86), rgb(0.86, 0.8, 0.64)});
    const CGPath neckline = Easel::path("M0.33,0.33 C0.38,0.3 0.45,0.28 0.5,0.28 C0.55,0.28 0.62,0.3 0.67,0.33");
    easel.canvas->addSublayer(Kit::outline(easel.inPoints(neckline), rgb(0.74, 0.55, 0.4, 0.6), 1, rgb(1, 0.92, 0.8)));
    const CGPath ribbon = Easel::path("M0.44,0.12 H0.56 L0.555,-0.05 H0.445 Z");
    easel.fill(ribbon, rgb(0.62, 0.12, 0.16));
}

void paintChain(const Easel& easel)
{
    const CGPath chain = Easel::path("M0.31,0.36 V0.11 H0.69 V0.36");
    // Three strokes of one path, from wide to narrow, leave a dark rim, a gold body and a bright
    // ridge. At side 200 they are 10.4, 8 and 1.8 points wide.
    easel.stroke(chain, rgb(0.62, 0.44, 0.16), 0.052 * easel.side);
    easel.stroke(chain, rgb(0.86, 0.68, 0.3), 0.04 * easel.side);
    easel.stroke(chain, rgb(1, 0.88, 0.52, 0.65), 0.009 * easel.side);

    CALayer& canvas = *easel.canvas;
    // The replicator has the canvas's bounds, so the link can be placed in canvas coordinates.
    // Nine copies 0.038 apart put the arc centres from 0.328 to 0.632, along the chain's level
    // run.
    const auto links
        = addTo(canvas, replicatorLayer(canvas.bounds(), 9, CATransform3D::translation(0.038 * easel.side, 0)));
    const CGPath link = CGPath().addArc({0.328, 0.11}, 0.011, pi, 2 * pi + 0.4);
    addStrokeLayer(*links, easel.inPoints(link), rgb(0.5, 0.34, 0.1), 1.2);
    for (const double x : {0.31, 0.69})
        canvas.addSublayer(disc(CGPoint{x, 0.19} * easel.side, 4.4, rgb(0.04, 0.03, 0.04)));
}

void paintSideLocks(const Easel& easel)
{
    const CGPath lock = Easel::path(
        "M0.5,0.95 C0.33,0.95 0.19,0.82 0.19,0.6 C0.19,0.46 0.19,0.32 0.22,0.2 C0.25,0.14 0.34,0.15 0.38,0.22"
        "C0.39,0.42 0.375,0.6 0.385,0.7 C0.4,0.78 0.45,0.82 0.5,0.84 Z");
    for (const CGPath& outline : Easel::bothSides(lock)) {
        Kit::ambient(*easel.wash(outline, {rgb(0.99, 0.8, 0.48), rgb(0.9, 0.58, 0.27), rgb(0.74, 0.4, 0.15)}),
            Kit::sway("transform.rotation.z", -0.004, 0.004, 5.2));
    }

    CGPath strands;
    for (int i = 0; i < strandCount; ++i) {
        const double x = 0.03 * i;
        // The strands start 0.02 apart but end 0.03 apart, so they spread on the way down: the
        // first runs from x 0.33 to 0.21, the last from 0.43 to 0.36.
        strands.moveTo({0.33 + 0.02 * i, 0.88}).cubicTo({0.16 + x, 0.86}, {0.18 + x, 0.52}, {0.21 + x, 0.26});
    }
    for (const CGPath& light : Easel::bothSides(strands))
        easel.stroke(light, rgb(1, 0.88, 0.6, 0.28), 1.1);
    for (const CGPath& dark : Easel::bothSides(Easel::path("M0.3,0.62 C0.29,0.55 0.3,0.48 0.31,0.41")))
        easel.stroke(dark, rgb(0.6, 0.3, 0.1, 0.3), 1.1);
}

void paintCrown(const Easel& easel)
{
    easel.wash(Easel::path("M0.5,0.955 C0.36,0.955 0.29,0.86 0.3,0.72 C0.34,0.8 0.42,0.85 0.5,0.86"
                           "C0.58,0.85 0.66,0.8 0.7,0.72 C0.71,0.86 0.64,0.955 0.5,0.955 Z"),
        {rgb(1, 0.88, 0.6), rgb(0.92, 0.62, 0.3)});

    CGPath strands;
    for (int i = 0; i < strandCount; ++i) {
        const CGPath strand
            = CGPath().moveTo({0.5, 0.945}).cubicTo({0.4 - 0.015 * i, 0.95}, {0.32, 0.88}, {0.3 + 0.012 * i, 0.745});
        // Both halves go into one path, so a translucent stroke does not build up where the
        // strands meet at the parting.
        strands.add(strand).add(strand, portraitMirror(1));
    }
    easel.stroke(strands, rgb(1, 0.93, 0.7, 0.45), 1.1);
    easel.stroke(strands, rgb(0.66, 0.34, 0.12, 0.25), 0.8);

    const CGPath band = Easel::path("M0.31,0.75 C0.33,0.95 0.67,0.95 0.69,0.75");
    // The wider stroke shows as a rim of 0.004 of the side along both edges of the band.
    easel.stroke(band, rgb(0.66, 0.58, 0.4), 0.034 * easel.side);
    easel.stroke(band, rgb(0.97, 0.93, 0.78), 0.026 * easel.side);
}

/// Darkened and cracked, like old varnish.
void varnish(const Easel& easel)
{
    // The finish goes on the canvas and not on the disc, so it moves with the painting. It has to
    // come after the face to cover it.
    addPortraitFinish(*easel.canvas, easel.side, 0.22, 0.12);
    addStrokeLayer(*easel.canvas, Kit::cracksPath(7, 40, {easel.side, easel.side}), rgb(0.25, 0.14, 0.08, 0.1), 0.4);
}

}

Portrait makePaintedPortrait(double side)
{
    const auto portrait = makePortraitDisc(side);
    // The anchor and the position are the same point of the portrait, so the enlargement leaves
    // that point in place. About 0.15 to 0.85 of the width and 0.18 to 0.88 of the height remain
    // in view.
    const auto closeUp = addTo(*portrait, Kit::anchoredLayer({side, side}, {0.5, 0.6}, CGPoint{0.5, 0.6} * side));
    closeUp->setTransform(CATransform3D::scale(1.42, 1.42));
    // The canvas is a layer of its own inside the enlarged one. leanIn animates the scale from 1,
    // which would override the 1.42 if both acted on the same layer.
    const Easel easel{addTo(*closeUp, plainLayer(portrait->bounds())), side};

    paintBackdrop(easel);
    paintGarment(easel);
    paintBackHair(easel);
    paintCollar(easel);
    paintNeck(easel);
    paintChain(easel);
    paintSideLocks(easel);
    paintCrown(easel);
    const PaintedFace face = paintFace(easel);
    varnish(easel);
    addBob(*easel.canvas);
    // The action holds a copy of the face, and with it the layers it will animate.
    return {portrait, [face] { revealPaintedPortrait(face); }};
}

}
