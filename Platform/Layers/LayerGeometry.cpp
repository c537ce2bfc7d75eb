/*
 * Builds the transforms between a layer and its superlayer from position, anchor and transforms.
 * Both turn about the anchor point, which `anchorOf` finds in the layer's own coordinates.
 */
#include "Layers/LayerGeometry.h"

#include "Layers/CALayer.h"

namespace Platform {

namespace {

CGPoint anchorOf(const LayerValues& layer)
{
    const CGRect bounds = layer.get(CALayer::boundsKey);
    const CGPoint anchor = layer.get(CALayer::anchorPointKey);
    return {bounds.minX() + anchor.x * bounds.width(), bounds.minY() + anchor.y * bounds.height()};
}

}

CATransform3D placeInSuperlayer(const LayerValues& layer)
{
    const CGPoint anchor = anchorOf(layer);
    const CGPoint position = layer.get(CALayer::positionKey);
    const CATransform3D place
        = CATransform3D::translation(-anchor.x, -anchor.y)
              .then(layer.get(CALayer::transformKey))
              .then(CATransform3D::translation(position.x, position.y, layer.get(CALayer::zPositionKey)));
    if (!layer.get(CALayer::geometryFlippedKey))
        return place;
    const CGRect bounds = layer.get(CALayer::boundsKey);
    // What is chained on here applies before `place`, the scale first. In bounds from 10 to 30, a
    // y of 10 becomes -10 and then 30, so the bounds map onto themselves upside down.
    return place.translated(0, bounds.minY() + bounds.maxY()).scaled(1, -1);
}

CATransform3D placeOfSublayers(const LayerValues& superlayer)
{
    const CATransform3D transform = superlayer.get(CALayer::sublayerTransformKey);
    if (transform.isIdentity())
        return transform;
    const CGPoint anchor = anchorOf(superlayer);
    return transform.translated(-anchor.x, -anchor.y).then(CATransform3D::translation(anchor.x, anchor.y));
}

}
