/*
 * Assembles the fineline portrait from an SVG drawing whose paths are told apart by their order.
 * makeDrawnPortrait checks the number of paths against roleCount, then calls `assemble`, which
 * stacks them from back to front and hands the moving ones to DrawnFace. The roles must therefore
 * keep the order of the paths in the document.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/DrawnFace.h"
#include "VireruzuDaduRuvodu/Portraits/FinelineDrawing.h"

namespace VireruzuDaduRuvodu {

namespace {

/// The paths of the drawing.
enum Role { backHair, outline, skin, jaw, eyes, brows, nose, mouth, glasses, frontHair, roleCount };

// Both hair layers turn about this point, so the back and front hair sway as one.
constexpr CGPoint crown{480, 90};

// Gives each subpath a layer of its own, so that each eye blinks about its own middle.
std::vector<CALayerPtr> layersOfSubpaths(const SVG::Shape& shape)
{
    std::vector<CALayerPtr> layers;
    for (const CGPath& path : SVG::subpaths(shape.path))
        layers.push_back(makePortraitShapeLayer({path, shape.fill, true}));
    return layers;
}

void addGlasses(DrawnFace& face, const SVG::Shape& frame)
{
    const std::vector<CGPath> outlines = SVG::subpaths(frame.path);
    // Subpath 0 is skipped, and the next two are taken as the openings for the lenses. The glass
    // goes in before the frame, which then covers its edge.
    for (std::size_t i = 1; i <= 2 && i < outlines.size(); ++i) {
        const auto lens = face.addLens(outlines[i].boundingBox().inset(6), 0.12, i);
        maskedBy(CGPath::ellipse(lens->bounds()), lens);
    }
    face.add(makePortraitShapeLayer(frame));
}

void assemble(DrawnFace& face, std::span<const SVG::Shape> shapes)
{
    face.addHair(makePortraitShapeLayer(shapes[backHair], crown));
    for (const Role role : {outline, skin, jaw})
        face.add(makePortraitShapeLayer(shapes[role]));
    for (const CGPoint center : {CGPoint{455, 592}, CGPoint{655, 580}})
        face.addCheek(center, {110, 68}, 0.4);
    for (const CALayerPtr& eye : layersOfSubpaths(shapes[eyes]))
        face.addEye(eye, 6, 5);
    for (const CALayerPtr& brow : layersOfSubpaths(shapes[brows]))
        face.add(brow);
    face.add(makePortraitShapeLayer(shapes[nose]));
    face.mouth = face.add(makePortraitShapeLayer(shapes[mouth]));
    addGlasses(face, shapes[glasses]);
    face.addHair(makePortraitShapeLayer(shapes[frontHair], crown));
}

constexpr FaceDrawing fineline{
    .document = finelineDrawing,
    .shapeCount = roleCount,
    .side = 980,
    .shownSide = 860,
    .shift = {10, 10},
    .place = {0.5, 0.52},
    .assemble = assemble,
};

}

Portrait makeFinelinePortrait(double side)
{
    return makeDrawnPortrait(fineline, side);
}

}
