#pragma once

#include "OrvaneLayers/TextLayer.h"

#include <QPolygonF>
#include <QStringList>

namespace Orvane {

/// The texts below `slide` that cannot be read: those cut off at an edge, and pairs that lie over each other. Goes by
/// the model, so the scene has to be at rest.
inline QStringList unreadableTexts(const CALayer& slide)
{
    struct Text {
        QString words;
        QPolygonF ink; // turned with its layer
    };
    std::vector<Text> shown;
    QStringList found;
    const auto read = [&](const TextLayer& layer, const CGRect& window) {
        CGRect box = CGRect::null();
        for (const auto& outline : layer.outlines())
            box = box.united(outline.path.boundingBox());
        QPolygonF ink;
        for (const CGPoint corner : {CGPoint{box.minX(), box.minY()}, {box.maxX(), box.minY()},
                 {box.maxX(), box.maxY()}, {box.minX(), box.maxY()}})
            ink << QPointF(layer.convertTo(corner, &slide));
        if (box.isNull() || !ink.boundingRect().intersects(window))
            return;
        if (!QRectF(window).contains(ink.boundingRect()))
            found << "cut off: " + layer.text();
        for (const Text& other : shown) {
            if (other.ink.intersects(ink))
                found << layer.text() + " over " + other.words;
        }
        shown.push_back({layer.text(), ink});
    };
    const std::function<void(const CALayer&, const CGRect&)> visit = [&](const CALayer& layer, const CGRect& window) {
        if (layer.opacity() == 0 || layer.isHidden())
            return;
        if (const auto* text = dynamic_cast<const TextLayer*>(&layer))
            read(*text, window);
        const bool clips = layer.get(CALayer::masksToBoundsKey);
        const CGRect inside = clips ? window.intersected(layer.convertTo(layer.bounds(), &slide)) : window;
        for (const CALayerPtr& child : layer.sublayers())
            visit(*child, inside);
    };
    visit(slide, slide.bounds());
    return found;
}

}
