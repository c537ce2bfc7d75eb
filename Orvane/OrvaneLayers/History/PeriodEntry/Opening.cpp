/*
 * Provides the shared measures, the word and the title card for the slides that open the chapters.
 * The constructor derives the sizes from the slide's area, and the other methods place their
 * layers by them. `wordPicture` leaves adding its layer to the caller, whereas `addTitleCard` adds
 * its lines to `root` itself.
 */
#include "OrvaneLayers/History/PeriodEntry/Opening.h"

namespace Orvane {

// Members are initialized in the order of their declaration, so `size` has to stay ahead of `unit`
// and `corner`, and `unit` ahead of `fontSize`. At 1600 by 1200, `unit` is 900 and the font size
// 198.
Opening::Opening(Period period, const DemoContext& context)
    : period(period)
    , palette(context.palette)
    , label{context.scale}
    , size(context.area.size)
    , unit(std::min(size.height, size.width * 9 / 16))
    , root(plainLayer(context.area))
    , corner{0.09 * size.width, 0.46 * size.height}
    , fontSize(0.22 * unit)
{
}

CALayerPtr Opening::wordPicture(const CGColor& color, double margin) const
{
    const Platform::StyledText word(title(period), Platform::fontNamed(font, fontSize), color);
    // Whole points all around, so that each pixel of the picture falls on one of the screen.
    const CGRect box{{std::ceil(margin), std::ceil(margin)}, Platform::measureText(word)};
    // Moved back by the margin, so the word stays at the same place whatever margin is asked for.
    const CGPoint origin = CGPoint{std::round(corner.x), std::round(corner.y)} - box.origin;
    auto layer = plainLayer({origin, {box.maxX() + box.minX(), box.maxY() + box.minY()}});
    layer->setContents(CGContext::picture(layer->bounds().size, label.scale,
        [&](CGContext& context) { context.draw(Platform::layoutText(word, box.size), box); }));
    layer->setContentsScale(label.scale);
    return layer;
}

std::function<void(double delay)> Opening::addTitleCard(const TitleCard& card) const
{
    const double top = card.top.value_or(corner.y - 0.01 * size.height);
    const double width = card.width.value_or(0.82 * size.width);
    const std::array lines{
        label.hanging(years(period), Face::medium, 0.024 * size.width, card.yearsColor.value_or(palette.accent),
            {corner.x, top}, width),
        label.hanging(summary(period), Face::regular, 0.022 * size.width, card.summaryColor.value_or(palette.secondary),
            {corner.x, top - 0.07 * size.height}, width),
    };
    for (const TextLayerPtr& line : lines) {
        line->setName("caption");
        root->addSublayer(line);
    }
    // Captures the lines and not the `Opening`, which is gone by the time a slide starts. `delay`
    // is a copy, so raising it makes the summary follow the years by 0.25 seconds on each call.
    return [lines](double delay) {
        for (const TextLayerPtr& line : lines) {
            changeFrom(*line, CALayer::opacityKey, 0, {.duration = 0.6, .delay = delay});
            springFrom(*line, "transform.translation.y", -24, {.stiffness = 160, .damping = 14, .delay = delay});
            delay += 0.25;
        }
    };
}

}
