/*
 * Builds one face from a vector drawing whose shapes are told apart by their place in it.
 * `makeSketchbookPortrait` passes the `sketchbook` description to `makeDrawnPortrait`; the
 * `assemble` it names adds the parts to a `DrawnFace`, from the neck to the glasses. `Role` must
 * follow the order of the shapes in the document, and `Feature` that of the subpaths in the
 * features shape.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/DrawnFace.h"
#include "VireruzuDaduRuvodu/Portraits/SketchbookDrawing.h"

namespace VireruzuDaduRuvodu {

namespace {

/// The paths of the drawing, and the subpaths of its features.
enum Role { neck, clothing, outlines, head, hair, features, glasses, roleCount };
enum Feature { mouth, nose, leftEye, rightEye, leftBrow, rightBrow };

constexpr CGColor skinColor = rgb(0.99, 0.86, 0.76);
constexpr CGColor clothingColor = rgb(0.13, 0.31, 0.54);
constexpr CGColor outlineColor = rgb(0.24, 0.11, 0.07);
constexpr CGColor frameColor = rgb(0.84, 0.64, 0.26);
constexpr CGColor mouthColor = rgb(0.5, 0.17, 0.15);
constexpr CGColor browColor = rgb(0.66, 0.36, 0.16);
constexpr CGPoint crown{370, 93};

CALayerPtr painted(const CGPath& path, const CGColor& color)
{
    return makePortraitShapeLayer({path, color, true});
}

CALayerPtr makeHair(const CGPath& outline)
{
    const auto gold = Kit::downward({rgb(1, 0.82, 0.5), rgb(0.96, 0.64, 0.3), rgb(0.82, 0.46, 0.18)}, {});
    // The mask counts from the corner of its own layer, hence `atOrigin`. Even-odd filling keeps a
    // loop inside the outline open, whichever way it is drawn.
    const auto mask = filled(atOrigin(outline), CGColor::black());
    mask->setFillRule(FillRule::evenOdd);
    gold->setMask(mask);
    placeAbout(*gold, outline.boundingBox(), crown);
    return gold;
}

CALayerPtr makeEye(const CGPath& pupil)
{
    constexpr double radius = 28;
    // 56 by 56 about the pupil's middle, so that a corner radius of 28 makes the iris a full disc.
    const CGRect box = CGRect::around(pupil.boundingBox().center(), {2 * radius, 2 * radius});
    const auto eye = plainLayer(box);
    addTo(*eye, Kit::radialGlow({rgb(0.66, 0.42, 0.2), rgb(0.4, 0.22, 0.1), rgb(0.22, 0.11, 0.05)}, eye->bounds()))
        ->setCornerRadius(radius);
    // The pupil's path is in the drawing's coordinates, the sublayers count from the corner of the
    // box. With a box at (400, 300), the pupil's middle at (428, 328) moves to (28, 28).
    const auto intoEye = CGAffineTransform::translation(-box.minX(), -box.minY());
    eye->addSublayer(filled(pupil.transformed(intoEye), rgb(0.06, 0.03, 0.02)));
    eye->addSublayer(ellipseLayer({30, 31, 9, 9}, CGColor::white(0.95)));
    return eye;
}

void addFeatures(DrawnFace& face, const std::vector<CGPath>& paths)
{
    // The nose, and any subpath after the brows, falls through to the outline colour.
    for (std::size_t i = 0; i < paths.size(); ++i) {
        if (i == mouth)
            face.mouth = face.add(painted(paths[i], mouthColor));
        else if (i == leftEye || i == rightEye)
            face.addEye(makeEye(paths[i]), 5, 4);
        else
            face.add(painted(paths[i], i == leftBrow || i == rightBrow ? browColor : outlineColor));
    }
}

void addGlasses(DrawnFace& face, const CGPath& frame)
{
    const std::vector<CGPath> openings = SVG::subpaths(frame);
    // The frame's first two subpaths have to be the openings for the lenses; a frame with fewer
    // gets fewer lenses.
    for (std::size_t i = 0; i <= 1 && i < openings.size(); ++i) {
        const CGRect box = openings[i].boundingBox();
        const auto lens = face.addLens(box, 0.1, i);
        lens->setCornerRadius(std::min(box.width(), box.height()) / 2);
        lens->setMasksToBounds(true);
    }
    // Added after the lenses, to cover their edges.
    face.add(painted(frame, frameColor));
}

void assemble(DrawnFace& face, std::span<const SVG::Shape> shapes)
{
    face.add(painted(shapes[neck].path, skinColor));
    face.add(painted(shapes[clothing].path, clothingColor));
    face.add(painted(shapes[outlines].path, outlineColor));
    face.add(painted(shapes[head].path, skinColor));
    face.addHair(makeHair(shapes[hair].path));
    for (const CGPoint center : {CGPoint{430, 450}, CGPoint{520, 448}})
        face.addCheek(center, {68, 44}, 0.45);
    addFeatures(face, SVG::subpaths(shapes[features].path));
    addGlasses(face, shapes[glasses].path);
}

constexpr FaceDrawing sketchbook{
    .document = sketchbookDrawing,
    .shapeCount = roleCount,
    .side = 704,
    .shownSide = 585,
    .shift = {-58, 44},
    .place = {0.5, 0.55},
    .assemble = assemble,
};

}

Portrait makeSketchbookPortrait(double side)
{
    return makeDrawnPortrait(sketchbook, side);
}

}
