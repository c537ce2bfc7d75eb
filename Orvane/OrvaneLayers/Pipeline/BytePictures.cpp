/*
 * Shows one picture at a time above a caption that explains its colours. makeDemo builds a single
 * picture layer and a single caption, and the `go` callback it returns swaps what both hold, so a
 * step adds no layers. Picture and caption belong together by index, and the captions set the
 * number of steps.
 */
#include "OrvaneLayers/Pipeline/BytePictures.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::BytePictures {

namespace {

const QStringList captions{
    "One real reading of the shared memory, 112 bytes. Violet, lilac, amber, grey: the header. Teal: a record's flags. "
    "Coral: its value, the animated opacity. Dark: zeros.",
    "A real 72 byte message, sent every frame. Amber and pale yellow: times. Coral, then peach: marker 0x21 and a "
    "commit counter. Lilac: a last double. No property value.",
    "The 84 byte message: the same record, with a teal reference to the shared memory in front. The values are in the "
    "memory, and the messages only say it changed.",
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    std::vector<CGImage> pictures = context.extraPictures;
    pictures.insert(pictures.begin(), context.picture);
    // Pads with empty images or drops the surplus, so that `pictures[step]` exists for every
    // caption: with one extra picture there are two, and a third, empty one is added.
    pictures.resize(captions.size());

    auto root = plainLayer(context.area);
    auto picture = addTo(*root,
        pictureLayer(
            {0.04 * width, 0.23 * height, 0.92 * width, 0.74 * height}, pictures[0], ContentsGravity::resizeAspect));
    picture->setName("picture");

    const CGRect band{0.04 * width, 0.01 * height, 0.92 * width, 0.19 * height};
    // Measured over all the captions at once, since `go` changes the text but not the size.
    const double size = fittingSize(captions, Face::medium, captionSize(context), band.size);
    auto caption = addTo(*root,
        Labels{context.scale}.caption(
            captions[0], Face::medium, size, context.palette.title, band, Platform::TextAlignment::center));

    const auto go = [=](int step, bool) {
        // The step indexes both lists, so it is kept in range: 3 becomes 2, and -1 becomes 0.
        step = std::clamp(step, 0, int(captions.size()) - 1);
        caption->setText(captions[step]);
        picture->setContents(pictures[step]);
    };
    return {.layer = root, .steps = int(captions.size()), .go = go};
}

}
