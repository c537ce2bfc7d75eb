/*
 * Turns a parsed SVG drawing into a portrait whose parts can move. makeDrawnPortrait lays the
 * backdrop, lets the drawing's `assemble` callback fill a DrawnFace from back to front, then adds
 * the finish. The add methods start the ambient motion and record the moving layers, which
 * revealFace later goes through.
 */
#include "VireruzuDaduRuvodu/Portraits/DrawnFace.h"

#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Portraits/Common.h"

namespace VireruzuDaduRuvodu {

CALayerPtr DrawnFace::add(const CALayerPtr& part)
{
    return addTo(*drawing, part);
}

void DrawnFace::addHair(const CALayerPtr& hair)
{
    Kit::ambient(*hair, Kit::sway("transform.rotation.z", -0.006, 0.006, 5.4));
    swayLayers.push_back(add(hair));
}

void DrawnFace::addCheek(CGPoint center, CGSize size, double alpha)
{
    const CGColor blush = rgb(0.95, 0.45, 0.42, alpha);
    add(Kit::radialGlow({blush, blush.withAlpha(0)}, CGRect::around(center, size)));
}

void DrawnFace::addEye(const CALayerPtr& eye, double right, double left)
{
    // The count is read before the eye is added, so the first eye lags by 0 and the second by
    // 0.01.
    const double lag = 0.01 * eyes.size();
    Kit::ambient(*eye, Kit::easedKeyframes("transform.scale.y", {1, 1, 0.08, 1, 1}, {0, 0.9, 0.94, 0.98, 1}, 5.1, lag));
    addGlance(*eye, right, left);
    eyes.push_back(add(eye));
}

CALayerPtr DrawnFace::addLens(const CGRect& box, double alpha, std::size_t index)
{
    const auto lens = add(plainLayer(box, CGColor::white(alpha)));
    glints.push_back(addTo(*lens, Kit::sheen(box.size, 8, 2 + 0.4 * index)));
    return lens;
}

void revealFace(const DrawnFace& face)
{
    for (const CALayerPtr& eye : face.eyes)
        lookAhead(*eye);
    // A glint's superlayer is its lens, whose width sets how far the sweep goes.
    for (const CALayerPtr& glint : face.glints)
        Kit::sweepOnce(*glint, glint->superlayer()->bounds().width());
    // There is no mouth if the drawing was rejected. The lists are then empty too, and what
    // remains is the lean of an empty face.
    if (face.mouth)
        Kit::reveal(*face.mouth, Kit::held(Kit::spring("transform.scale", 1, 1.35, 60, 7)), "smile");
    for (const CALayerPtr& hair : face.swayLayers)
        Kit::reveal(*hair, Kit::keyframes("transform.rotation.z", {0, 0.03, -0.025, 0.015, 0}, {}, 1.6), "sway");
    leanIn(*face.face, 1.06);
}

Portrait makeDrawnPortrait(const FaceDrawing& drawing, double side)
{
    const auto disc = makePortraitDisc(side);
    addPortraitBackdrop(*disc, side);
    DrawnFace face{addTo(*disc, plainLayer(disc->bounds())), plainLayer({0, 0, drawing.side, drawing.side})};

    const auto picture = SVG::Picture::parse(drawing.document);
    // `assemble` picks shapes by index, so the count must match before it runs.
    if (picture && picture->shapes.size() == drawing.shapeCount) {
        const double scale = side / drawing.shownSide;
        // The negative y scale turns the drawing's downward y into the portrait's upward y. With
        // side 215 and 860 units shown, the scale is 0.25, and a shift of 10 units becomes 2.5
        // points.
        face.drawing->setTransform(CATransform3D::scale(scale, -scale));
        face.drawing->setPosition(drawing.place * side + drawing.shift * scale);
        face.face->addSublayer(face.drawing);
        drawing.assemble(face, picture->shapes);
    }

    addPortraitFinish(*disc, side);
    addBob(*face.face);
    return {disc, [face] { revealFace(face); }};
}

void placeAbout(CALayer& layer, const CGRect& box, CGPoint pivot)
{
    layer.setBounds({{}, box.size});
    // The anchor is the pivot as a fraction of the box, and may lie outside 0 to 1. The box needs
    // a width and height above zero.
    layer.setAnchorPoint({(pivot.x - box.minX()) / box.width(), (pivot.y - box.minY()) / box.height()});
    layer.setPosition(pivot);
}

CALayerPtr makePortraitShapeLayer(const SVG::Shape& shape, std::optional<CGPoint> pivot)
{
    const auto layer = filled(atOrigin(shape.path), shape.fill.value_or(CGColor::clear()));
    layer->setFillRule(shape.evenOdd ? FillRule::evenOdd : FillRule::winding);
    const CGRect box = shape.path.boundingBox();
    placeAbout(*layer, box, pivot.value_or(box.center()));
    return layer;
}

CGPath atOrigin(const CGPath& path)
{
    const CGPoint corner = path.boundingBox().origin;
    return path.transformed(CGAffineTransform::translation(-corner.x, -corner.y));
}

}
