#include "OrvaneLayers/Examples/ExampleCodeDemo.h"

#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneModel/WorkedExample.h"

namespace Orvane::ExampleCodeDemo {

namespace {

constexpr CGColor panelColor = CGColor::rgb(0.08, 0.09, 0.13);
constexpr CGColor codeColor = CGColor::rgb(0.86, 0.88, 0.95);
constexpr double letterWidth = 0.6; // of the font's size

void addListing(CALayer& layer, const DemoContext& context, const ExampleSource::Page& page, const CGRect& band)
{
    const Labels label{context.scale};
    qsizetype longest = 1;
    for (const QString& line : page.lines)
        longest = std::max(longest, line.size());
    const double pitch
        = std::min(0.09 * context.area.height(), band.height() / std::max<qsizetype>(page.lines.size(), 1));
    const double size = std::min((band.width() - 24) / (letterWidth * longest), 0.68 * pitch);

    for (int i = 0; i < page.lines.size(); ++i) {
        const CGRect row{band.minX(), band.maxY() - (i + 1) * pitch, band.width(), pitch};
        const bool isKey = page.keyLines.contains(i);
        if (isKey) {
            layer.addSublayer(
                plainLayer(row.inset(-0.4 * band.minX(), 0.04 * pitch), context.palette.accent.withAlpha(0.28), 6));
        }
        if (!page.lines[i].isEmpty()) {
            layer.addSublayer(label(page.lines[i], isKey ? Face::codeBold : Face::code, size,
                isKey ? CGColor::white() : codeColor, {row.minX(), row.midY() - 0.8 * size, row.width(), 1.4 * size}));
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
    layer->setOpacity(0);

    const auto heading = addTo(*layer,
        label.hanging(page.heading, Face::bold, std::clamp(0.075 * height, 18.0, 36.0), context.palette.title,
            {pad, height - 0.7 * pad}, textWidth));
    const double noteSize = std::clamp(0.045 * height, 12.0, 20.0);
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
    root->addSublayer(plainLayer(root->bounds(), panelColor, 14));
    std::vector<CALayerPtr> pages;
    for (const ExampleSource::Page& page : ExampleSource::pages())
        pages.push_back(addTo(*root, makePage(context, page)));

    const int count = int(pages.size());
    const auto show = [=](int step, double duration) {
        for (int i = 0; i < count; ++i)
            fadeTo(*pages[i], i == std::clamp(step, 0, count - 1), {.duration = duration, .key = "fade"});
    };
    return {
        .layer = root,
        .start = [show] { show(0, 0); },
        .steps = count,
        .go = [show](int step, bool) { show(step, 0.4); },
    };
}

}
