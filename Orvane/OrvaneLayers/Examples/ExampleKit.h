#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

/// What the scenes of the worked example share.
namespace Orvane {

/// Plays the example itself, over and over: opacity 1.0 to 0.2 in half a second.
void playExampleFade(CALayer& layer);

/// Gives a label the text of a new step.
void replaceText(TextLayer& label, const QString& text, bool fadesIn);

/// The height of a label that is to show one `text` of `items` after another.
template <class Item>
double tallest(const std::vector<Item>& items, QString Item::*text, const QString& font, double size, double width)
{
    double height = size;
    for (const Item& item : items)
        height = std::max(height, TextLayer::measure(item.*text, font, size, width).height);
    return height;
}

}
