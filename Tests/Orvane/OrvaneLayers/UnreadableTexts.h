#pragma once

#include "OrvaneLayers/TextLayer.h"

#include <QStringList>

namespace Orvane {

/// The texts below `slide` that cannot be read: those cut off at an edge, and pairs that lie over each other. Goes by
/// the model, so the scene has to be at rest.
inline QStringList unreadableTexts(const CALayer& slide)
{
    struct Text {
        QString words;
        CGRect ink;
    };
    std::vector<Text> shown;
    QStringList found;
    const std::function<void(const CALayer&, const CGRect&)> visit = [&](const CALayer& layer, const CGRect& window) {
        if (layer.opacity() == 0 || layer.isHidden())
            return;
        if (const auto* text = dynamic_cast<const TextLayer*>(&layer)) {
            CGRect ink = CGRect::null();
            for (const auto& outline : text->outlines())
                ink = ink.united(layer.convertTo(outline.path.boundingBox(), &slide));
            if (!ink.intersects(window))
                return;
            if (!window.contains(ink))
                found << "cut off: " + text->text();
            for (const Text& other : shown) {
                if (other.ink.intersects(ink))
                    found << text->text() + " over " + other.words;
            }
            shown.push_back({text->text(), ink});
        }
        const bool clips = layer.get(CALayer::masksToBoundsKey);
        const CGRect inside = clips ? window.intersected(layer.convertTo(layer.bounds(), &slide)) : window;
        for (const CALayerPtr& child : layer.sublayers())
            visit(*child, inside);
    };
    visit(slide, slide.bounds());
    return found;
}

}
