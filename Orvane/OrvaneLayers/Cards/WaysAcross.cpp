/*
 * Stacks numbered rows from the top down and puts a band with the caveat at the bottom. Rows and
 * band share one list, and its order is the order in which the steps reveal them. Both start and
 * the end of the building bring the list to its first state, with only the first row showing.
 */
#include "OrvaneLayers/Cards/WaysAcross.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneModel/Scenes/QuickDrawToQuartz.h"

namespace Orvane::WaysAcross {

namespace {

constexpr auto left = Platform::TextAlignment::left;

CALayerPtr makeRow(const QuickDrawToQuartz::Way& way, int number, const DemoContext& context, const CGRect& frame)
{
    const Labels label{context.scale};
    const double h = frame.height();
    auto layer = plainLayer(frame, Hue::blue.withAlpha(0.14), 10);
    layer->setBorder(1.2, Hue::blue.withAlpha(0.7));
    const auto badge = addTo(*layer, disc({h / 2, h / 2}, 0.52 * h, Hue::blue));
    badge->addSublayer(
        label.centered(QString::number(number), Face::bold, 0.31 * h, CGColor::rgb(0.06, 0.07, 0.1), badge->bounds()));

    // A square of the row's height is kept for the badge on the left, and 0.3 of the height stays
    // free on the right.
    const double width = frame.width() - 1.3 * h;
    layer->addSublayer(fittedLabel(
        label, way.title, Face::bold, 0.35 * h, context.palette.title, {h, 0.47 * h, width, 0.44 * h}, left));
    layer->addSublayer(fittedLabel(
        label, way.detail, Face::regular, 0.28 * h, context.palette.secondary, {h, 0.11 * h, width, 0.36 * h}, left));
    return layer;
}

CALayerPtr makeBand(const Labels& label, const CGRect& frame)
{
    const auto [w, h] = frame.size;
    auto band = plainLayer(frame, CGColor::rgb(0.26, 0.19, 0.06), 8);
    // Clips the square ends of the amber bar to the band's round corners.
    band->setMasksToBounds(true);
    band->addSublayer(plainLayer({0, 0, 4, h}, Hue::amber));
    band->addSublayer(fittedLabel(label, QuickDrawToQuartz::caveat, Face::medium, 0.46 * h, CGColor::rgb(1, 0.82, 0.45),
        {18, 0, w - 30, h}, left));
    return band;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [w, h] = context.area.size;
    std::vector<CALayerPtr> layers;
    for (const QuickDrawToQuartz::Way& way : QuickDrawToQuartz::ways()) {
        // The rows already in the list give the place of the next. Their bottoms lie at 0.81,
        // 0.59, 0.37 and 0.15 of the height; a fifth would fall to -0.07, below the band.
        const int above = int(layers.size());
        layers.push_back(addTo(*root, makeRow(way, above + 1, context, {0, (0.81 - 0.22 * above) * h, w, 0.19 * h})));
    }
    layers.push_back(addTo(*root, makeBand({context.scale}, {0, 0, w, 0.12 * h})));
    showOnly(layers, 0, 0);

    const auto go = [layers](int step, bool) {
        // The comparison includes the step itself, so step 0 already has a row and there are as
        // many steps as layers.
        for (int i = 0; i < std::ssize(layers); ++i)
            revealRow(*layers[i], i <= step);
    };
    return {.layer = root, .start = [layers] { showOnly(layers, 0, 0); }, .steps = int(layers.size()), .go = go};
}

}
