/*
 * Draws the caller's box at the top, a row for each called framework below it and a caption at the
 * bottom. The rows and the caption are built transparent, and start makes them so again for a
 * replay. What go shows follows from the step number alone, so it does not matter from which step
 * the slide comes.
 */
#include "OrvaneLayers/Cards/SwiftUICalls.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneModel/Scenes/SwiftUICalls.h"

namespace Orvane::SwiftUICalls {

namespace {

constexpr auto left = Platform::TextAlignment::left;

CALayerPtr makeCaller(const DemoContext& context, const CGRect& frame)
{
    auto box = bordered(plainLayer(frame, Hue::mint.withAlpha(0.22), 12), 2, Hue::mint);
    box->addSublayer(fittedLabel(
        {context.scale}, "SwiftUI", Face::bold, 0.5 * frame.height(), context.palette.title, box->bounds()));
    return box;
}

/// An arrow, and a box with the framework's name over its role.
CALayerPtr makeRow(const Row& called, const DemoContext& context, const CGRect& frame)
{
    const Labels label{context.scale};
    const double w = frame.width();
    const double h = frame.height();
    auto layer = plainLayer(frame);
    layer->addSublayer(fittedLabel(label, "↓", Face::bold, 0.45 * h, Hue::mint, {0, 0, 0.05 * w, h}));
    layer->addSublayer(
        bordered(plainLayer({0.05 * w, 0, 0.95 * w, h}, Hue::mint.withAlpha(0.14), 10), 1.2, Hue::mint.withAlpha(0.6)));

    // The text keeps 0.3 of the height free at both ends of the box. For a row of 1000 by 100 it
    // runs from 80 to 970, in a box from 50 to 1000.
    const double x = 0.05 * w + 0.3 * h;
    const double width = w - x - 0.3 * h;
    // Since y grows upwards, the name at 0.46 of the height stands above the role at 0.1.
    layer->addSublayer(fittedLabel(label, displayName(called.framework), Face::bold, 0.37 * h, context.palette.title,
        {x, 0.46 * h, width, 0.46 * h}, left));
    layer->addSublayer(fittedLabel(
        label, called.role, Face::regular, 0.29 * h, context.palette.secondary, {x, 0.1 * h, width, 0.37 * h}, left));
    layer->setOpacity(0);
    return layer;
}

CALayerPtr makeCaption(const DemoContext& context, const CGRect& frame)
{
    // The QString in front makes each plus sign join strings, whatever text type follows it.
    const QString text = QString("Found by reading SwiftUI's own code, on ") + measuredOn + ".  " + alsoCalled;
    auto caption = fittedLabel(
        {context.scale}, text, Face::regular, 0.55 * frame.height(), context.palette.secondary, frame, left);
    caption->setName("caption");
    caption->setOpacity(0);
    return caption;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [w, h] = context.area.size;
    root->addSublayer(makeCaller(context, {0.28 * w, 0.83 * h, 0.44 * w, 0.17 * h}));
    const int count = int(rows().size());
    std::vector<CALayerPtr> layers;
    for (int i = 0; i < count; ++i) {
        const CGRect place = row({0, 0.12 * h, w, 0.66 * h}, i, count, 0);
        // Cutting 7 % of the height from the top and the bottom keeps neighbouring rows apart.
        layers.push_back(addTo(*root, makeRow(rows()[i], context, place.inset(0, 0.07 * place.height()))));
    }
    const CALayerPtr caption = addTo(*root, makeCaption(context, {0, 0, w, 0.1 * h}));

    const auto start = [=] {
        for (const CALayerPtr& layer : layers)
            jump(*layer, CALayer::opacityKey, 0);
        jump(*caption, CALayer::opacityKey, 0);
    };
    const auto go = [=](int step, bool) {
        // Row i shows from step i + 1 on, so that step 0 has the caller alone.
        for (int i = 0; i < count; ++i)
            revealRow(*layers[i], i < step);
        fadeTo(*caption, count < step ? 1 : 0, {.key = "fade"});
    };
    // Two more steps than rows: with five rows, step 0 is the bare caller, 1 to 5 add the rows,
    // and 6 brings the caption.
    return {.layer = root, .start = start, .steps = count + 2, .go = go};
}

}
