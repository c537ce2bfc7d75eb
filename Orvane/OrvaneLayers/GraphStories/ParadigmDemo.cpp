/*
 * Builds the demonstration that sets UIKit and AppKit beside SwiftUI. makeDemo puts the pictures
 * of the different beats into the scene together, and a step then changes just the heading, the
 * words, the status and the opacity of the groups. Both start and go run one closure, which keeps
 * its own pointers to the layers.
 */
#include "OrvaneLayers/GraphStories/ParadigmDemo.h"

#include "OrvaneLayers/GraphStories/MeasuredTreePicture.h"
#include "OrvaneLayers/GraphStories/ParadigmGroups.h"
#include "OrvaneLayers/Kit/PictureKit.h"

namespace Orvane::ParadigmDemo {

using namespace PictureKit;

namespace {

struct Group {
    CALayerPtr layer;
    std::array<double, 5> opacities; ///< by beat
};

/// The speaker's pictures of the measured tree, or null.
CALayerPtr measuredPicture(const DemoContext& context, const CGRect& scene, double labelSize)
{
    if (!context.picture || context.extraPictures.empty() || !context.extraPictures.front())
        return nullptr;
    return MeasuredTreePicture::makeLayer(
        context.picture, context.extraPictures.front(), scene, labelSize, context.scale);
}

}

DemoLayer makeDemo(const DemoContext& context, const std::vector<ParadigmBeat>& beats)
{
    const Frame frame = makeFrame(context, textsOf(beats));
    const Layout layout(frame.scene, context.scale);
    const Canvas canvas{context.scale, frame.root};
    canvas.panel("UIKIT AND APPKIT", layout.titleSize, {blue.withAlpha(0.1), blue}, layout.leftPanel);
    canvas.panel("SWIFTUI", layout.titleSize, {green.withAlpha(0.1), green}, layout.rightPanel);

    const CALayerPtr measured = measuredPicture(context, frame.scene, layout.labelSize);
    // The measured picture gets the whole scene, so where there is one, the tree goes to 0 on beat
    // 3 instead of staying dimly visible at 0.3, and the drawn graph is not made.
    const std::vector<Group> groups{
        {oneViewGroup(layout), {1, 0, 0, 0, 0}},
        {treeGroup(layout), {0, 1, 0.3, measured ? 0 : 0.3, 0}},
        {codeGroup(layout), {0, 0, 1, 0, 0}},
        {valueGroup(layout), {0, 0, 1, 0, 0}},
        {countGroup(layout), {0, 0, 0, 0, 1}},
        {measured ? measured : graphGroup(layout), {0, 0, 0, 1, 0}},
    };
    for (const Group& group : groups)
        canvas.add(group.layer);

    const int steps = int(beats.size());
    const auto go = [=](int step, bool animated) {
        // The clamp needs at least one beat, and at() throws for a sixth, so one to five beats fit
        // the opacities. With five beats, step 7 shows beat 4.
        step = std::clamp(step, 0, steps - 1);
        frame.showBeat({beats[step].heading, beats[step].words}, beats[step].status, animated);
        for (const Group& group : groups)
            fade(*group.layer, group.opacities.at(step), animated);
    };
    return {.layer = frame.root, .start = [go] { go(0, false); }, .steps = steps, .go = go};
}

}
