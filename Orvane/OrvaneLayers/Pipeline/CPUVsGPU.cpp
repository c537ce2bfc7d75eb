/*
 * Draws two panels side by side, the app and the render server, with a box for each phase of a
 * frame, and lights the boxes up as the steps go by. makePanel lays out a panel and records its
 * boxes, with their phases, in a list that both panels share. The `show` callback then walks that
 * list and asks opacityAt how bright each box should be. The last step shows all of them at full
 * strength.
 */
#include "OrvaneLayers/Pipeline/CPUVsGPU.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::CPUVsGPU {

namespace {

using Platform::TextAlignment;

struct Phase {
    const char* name;
    const char* detail;
    // Compared with the current step in opacityAt. Both app phases share step 0, so they are lit
    // together.
    int step; ///< that is about it
    bool isOnGPU = false;
};

constexpr Phase appPhases[]{
    {"Event", "touches, timers, networking", 0},
    {"Commit", "layout, then Core Graphics draws the layers' pictures", 0},
};
// The trailing `true` marks the GPU phase, which gets another colour, a thicker border and the
// label "GPU", and stays hidden until its step.
constexpr Phase serverPhases[]{
    {"Prepare", "a plan of drawing commands, back to front", 1},
    {"Execute", "draws each step into the final image", 2, true},
};

const QStringList captions{
    "In your app: an event, then the commit, which does the layout and the drawing. All on the CPU.",
    "The commit goes to the render server, a separate process. It prepares the frame, still on the CPU.",
    "Only the last phase is the GPU's: executing the plan, drawing each step into the final image.",
    "WWDC 2020, Tech Talks 10855, 10856, 10857: a hitch is a frame that appears later than expected.",
};
// Must stay the index of the last caption, as opacityAt lights everything there.
constexpr int lastStep = 3;

struct Box {
    Phase phase;
    CALayerPtr layer;
};

CALayerPtr makeBox(const DemoContext& context, const Phase& phase, const CGRect& frame)
{
    const Labels label{context.scale};
    const CGColor color = phase.isOnGPU ? Hue::orange : Hue::blue;
    const auto [width, height] = frame.size;
    auto box = tintedBox(color, frame, 10, 0.22, phase.isOnGPU ? 3.5 : 2);
    box->addSublayer(fittedLabel(
        label, phase.name, Face::bold, 0.125 * height, context.palette.title, {0, 0.73 * height, width, 0.2 * height}));
    box->addSublayer(fittedLabel(label, phase.isOnGPU ? "GPU" : "CPU", Face::bold, 0.2 * height, color,
        {0, 0.44 * height, width, 0.28 * height}));
    const CGRect detail{0.05 * width, 0.05 * height, 0.9 * width, 0.33 * height};
    box->addSublayer(
        label(phase.detail, Face::regular, fittingSize(phase.detail, Face::regular, 0.08 * height, detail.size),
            context.palette.secondary.mixed(context.palette.title, 0.4), detail, TextAlignment::center));
    return box;
}

/// A process with its phases side by side; those are added to `boxes`.
CALayerPtr makePanel(const DemoContext& context, const QString& title, std::span<const Phase> phases,
    const CGRect& frame, std::vector<Box>& boxes)
{
    const auto [width, height] = frame.size;
    // Taken from the whole area and not from the panel, so that both panels have the same gaps
    // although their widths differ.
    const double gap = 0.014 * context.area.width();
    auto panel = plainLayer(frame, {}, 14);
    panel->setBorder(1.5, context.palette.secondary.withAlpha(0.5));
    panel->addSublayer(fittedLabel(Labels{context.scale}, title, Face::medium, 0.078 * height,
        context.palette.secondary, {gap, 0.82 * height, width - 2 * gap, 0.16 * height}));
    const CGRect inside{gap, gap, width - 2 * gap, 0.81 * height - gap};
    // The list keeps the phase next to its layer, because the layer alone does not tell at which
    // step it should be lit.
    for (int i = 0; const Phase& phase : phases)
        boxes.push_back({phase, addTo(*panel, makeBox(context, phase, column(inside, i++, int(phases.size()), gap)))});
    return panel;
}

// Full strength at the phase's own step and at the last one, half strength otherwise. A GPU phase
// is invisible before its step. At step 1, for example, the app's boxes get 0.5, Prepare gets 1
// and Execute gets 0; at step 2 Prepare falls to 0.5 and Execute rises to 1.
double opacityAt(int step, const Phase& phase)
{
    if (phase.isOnGPU && step < phase.step)
        return 0;
    return step == phase.step || step == lastStep ? 1 : 0.5;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const double width = context.area.width();
    const CGRect band = aboveCaption(context).inset(0, 0.04 * context.area.height());
    auto root = plainLayer(context.area);
    std::vector<Box> boxes;
    root->addSublayer(
        makePanel(context, "Your app", appPhases, {0.02 * width, band.minY(), 0.43 * width, band.height()}, boxes));
    auto server = addTo(*root,
        makePanel(context, "The render server: a separate process", serverPhases,
            {0.49 * width, band.minY(), 0.49 * width, band.height()}, boxes));

    // Captures `boxes` by value, so it has to be made after both panels have filled the list.
    const auto show = [=](int step, double duration) {
        // The server panel is faded as a whole, so at step 0 its boxes are out of sight whatever
        // opacity they have themselves.
        fadeTo(*server, step > 0, {.duration = duration, .key = "fade"});
        for (const Box& box : boxes)
            jump(*box.layer, CALayer::opacityKey, opacityAt(step, box.phase));
    };
    return captionedSteps(
        context, root, captions, 0.6, show, {.color = context.palette.title, .alignment = TextAlignment::center});
}

}
