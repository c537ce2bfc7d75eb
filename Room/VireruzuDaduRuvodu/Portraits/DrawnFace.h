#pragma once

#include "VireruzuDaduRuvodu/Portraits/Portrait.h"
#include "VireruzuDaduRuvodu/SVG/SVG.h"

#include <span>

/// What the two portraits share that are made from an SVG drawing. Measures are in the units of the drawing, with y
/// down.
namespace VireruzuDaduRuvodu {

/// A face while it is put together from back to front, and those of its parts that move.
struct DrawnFace {
    CALayerPtr face; ///< bobs and leans
    CALayerPtr drawing; ///< holds the parts
    std::vector<CALayerPtr> eyes{};
    std::vector<CALayerPtr> glints{};
    std::vector<CALayerPtr> swayLayers{};
    CALayerPtr mouth{};

    CALayerPtr add(const CALayerPtr& part);
    /// Sways about its anchor point.
    void addHair(const CALayerPtr& hair);
    void addCheek(CGPoint center, CGSize size, double alpha);
    /// Blinks, and glances to either side.
    void addEye(const CALayerPtr& eye, double right, double left);
    /// Faint glass with a passing glint, in the subpath `index` of the frame. The caller cuts it to shape.
    CALayerPtr addLens(const CGRect& box, double alpha, std::size_t index);
};

/// Looks ahead, smiles, tosses the hair and leans in.
void revealFace(const DrawnFace& face);

/// A drawing, and how it lies in the portrait.
struct FaceDrawing {
    const char* document;
    std::size_t shapeCount;
    double side; ///< of the document
    double shownSide; ///< so much of it fills the portrait
    CGPoint shift; ///< of its middle from `place`, with y up
    CGPoint place; ///< in parts of the portrait's side
    void (*assemble)(DrawnFace&, std::span<const SVG::Shape>);
};

/// The backdrop stays empty if the document does not hold the shapes that `assemble` counts on.
Portrait makeDrawnPortrait(const FaceDrawing& drawing, double side);

/// Lays `layer` over `box`, to turn and grow about `pivot`.
void placeAbout(CALayer& layer, const CGRect& box, CGPoint pivot);
/// Shows `shape` where it lies. It turns and grows about `pivot`, or else about its middle.
CALayerPtr makePortraitShapeLayer(const SVG::Shape& shape, std::optional<CGPoint> pivot = {});
/// `path`, moved so that its box begins at the origin.
CGPath atOrigin(const CGPath& path);

}
