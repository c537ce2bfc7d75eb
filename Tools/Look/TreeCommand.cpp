/*
 * Prints the layer tree of a slide as indented text, one line for each layer and its own sublayers
 * below it. The slide is not given any time after reaching the step, so the lines show the layers
 * and their animations at the moment of arrival.
 */
#include "Layers/Commit/LayerNode.h"
#include "SlideArguments.h"

#include <cstdio>

static void print(const CALayer& layer, int depth)
{
    const CGRect frame = layer.frame();
    // The empty string padded to twice the depth makes the indent. A layer without a name also
    // loses the space after it.
    std::printf("%*s%s%s%s  %.5g %.5g %.5g %.5g", 2 * depth, "", qPrintable(layer.name()),
        layer.name().isEmpty() ? "" : " ", layer.kind().name, frame.minX(), frame.minY(), frame.width(),
        frame.height());
    // A hidden layer is reported as opacity 0, whatever its own opacity says.
    if (layer.isHidden() || layer.opacity() < 1)
        std::printf("  opacity %.3g", layer.isHidden() ? 0.0 : layer.opacity());
    for (const QString& key : layer.animationKeys())
        std::printf("  ~%s", qPrintable(key));
    std::printf("\n");
    // The mask comes before the sublayers under a heading of its own: for a layer at depth 1 the
    // heading is indented by 4 and the mask by 6.
    if (layer.mask()) {
        std::printf("%*smask:\n", 2 * depth + 2, "");
        print(*layer.mask(), depth + 2);
    }
    for (const CALayerPtr& sublayer : layer.sublayers())
        print(*sublayer, depth + 1);
}

void treeCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"step", "size"}, 1, 1);
    Orvane::OffScreenSlide slide(slideNamed(read.words()[0]), read.images(), read.size({1280, 720}), 1);
    goToStep(slide, int(read.number("step", 0)), 7);
    print(*slide.rootLayer(), 0);
}
