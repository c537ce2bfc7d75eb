/*
 * Stacks one page of source code per step on a shared panel and shows one at a time. makePage
 * measures the heading and the footnote first and hands addListing the band that is left between
 * them.
 */
#include "OrvaneLayers/Examples/ExampleCodeDemo.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneModel/Scenes/WorkedExample.h"

namespace Orvane::ExampleCodeDemo {

namespace {

void addListing(CALayer& layer, const DemoContext& context, const ExampleSource::Page& page, const CGRect& band)
{
    const Labels label{context.scale};
    // A row takes at most 0.09 of the area's height. At a height of 600 that is 54 points: 5 lines
    // in a band of 400 get 54 each, 20 lines get 20. The 1 keeps an empty page from dividing by
    // zero.
    const double pitch
        = std::min(0.09 * context.area.height(), band.height() / std::max<qsizetype>(page.lines.size(), 1));
    // Fitted in the bold face because key lines use it; plain lines share the size, so the rows
    // stay even.
    const double size
        = fittingLineSize(page.lines.join('\n'), Face::codeBold, 0.68 * pitch, {band.width() - 24, band.height()});

    for (int i = 0; i < page.lines.size(); ++i) {
        const CGRect row{band.minX(), band.maxY() - (i + 1) * pitch, band.width(), pitch};
        const bool isKey = page.keyLines.contains(i);
        if (isKey) {
            layer.addSublayer(
                plainLayer(row.inset(-0.4 * band.minX(), 0.04 * pitch), context.palette.accent.withAlpha(0.28), 6));
        }
        // A blank line gets no label but keeps its row.
        if (!page.lines[i].isEmpty()) {
            layer.addSublayer(label(page.lines[i], isKey ? Face::codeBold : Face::code, size,
                isKey ? CGColor::white() : Hue::code, {row.minX(), row.midY() - 0.8 * size, row.width(), 1.4 * size}));
        }
    }
}

CALayerPtr makePage(const DemoContext& context, const ExampleSource::Page& page)
{
    const Labels label{context.scale};
    const auto [width, height] = context.area.size;
    const double pad = 0.03 * width;
    const double textWidth = width - 2 * pad;
    auto layer = plainLayer({0, 0, width, height});
    // Pages lie on top of one another, so each starts unseen until showOnly picks one.
    layer->setOpacity(0);

    const auto heading = addTo(*layer,
        label.hanging(page.heading, Face::bold, std::clamp(0.075 * height, 18.0, 36.0), context.palette.title,
            {pad, height - 0.7 * pad}, textWidth));
    const double noteSize = std::clamp(0.045 * height, 12.0, 20.0);
    // Measured at textWidth, because the listing has to start above the footnote's top.
    const double noteHeight = TextLayer::measure(page.footnote, Face::regular, noteSize, textWidth).height;
    const auto footnote = addTo(*layer,
        label(page.footnote, Face::regular, noteSize, context.palette.secondary,
            {pad, 0.6 * pad, textWidth, noteHeight}));

    const double gap = 0.04 * height;
    addListing(*layer, context, page,
        CGRect::between({pad, footnote->frame().maxY() + gap}, {width - pad, heading->frame().minY() - gap}));
    return layer;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    root->addSublayer(plainLayer(root->bounds(), Hue::codePanel, 14));
    std::vector<CALayerPtr> pages;
    for (const ExampleSource::Page& page : ExampleSource::pages())
        pages.push_back(addTo(*root, makePage(context, page)));

    return {
        .layer = root,
        .start = [pages] { showOnly(pages, 0, 0); },
        .steps = int(pages.size()),
        .go = [pages](int step, bool) { showOnly(pages, step, 0.4); },
    };
}

}
