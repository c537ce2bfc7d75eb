/*
 * Fades and swaps layers as a scene goes from step to step, by way of the motions in LayerKit.
 */
#include "OrvaneLayers/Kit/Showing.h"

#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane {

void showOnly(const std::vector<CALayerPtr>& layers, int step, double duration)
{
    const int count = int(layers.size());
    // With three layers, step 7 shows the last and step -1 the first.
    for (int i = 0; i < count; ++i)
        fadeTo(*layers[i], i == std::clamp(step, 0, count - 1) ? 1 : 0, {.duration = duration, .key = "fade"});
}

void revealRow(CALayer& row, bool visible)
{
    // Must come before the fade, which sets the opacity that is tested here. A row already visible
    // does not rise again.
    if (visible && row.opacity() == 0)
        springFrom(row, "transform.translation.y", -14, {.stiffness = 200, .damping = 14, .key = "rise"});
    fadeTo(row, visible ? 1 : 0, {.key = "fade"});
}

void replaceText(TextLayer& label, const QString& text, bool fadesIn)
{
    label.setText(text);
    if (fadesIn)
        changeFrom(label, CALayer::opacityKey, 0, {.duration = 0.4, .key = "appear"});
}

}
