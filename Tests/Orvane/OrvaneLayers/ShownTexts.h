#pragma once

#include "OrvaneLayers/TextLayer.h"

namespace Orvane {

/// The texts of a tree in the order of its layers, without those that the model hides.
inline QStringList shownTexts(const CALayer& layer)
{
    if (layer.isHidden() || layer.opacity() == 0)
        return {};
    QStringList texts;
    if (const auto* text = dynamic_cast<const TextLayer*>(&layer); text && !text->text().trimmed().isEmpty())
        texts << text->text();
    for (const CALayerPtr& child : layer.sublayers())
        texts << shownTexts(*child);
    return texts;
}

}
