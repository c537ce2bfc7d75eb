/*
 * Places one line of text at the bottom of a scene and ties it to the steps. The line is sized
 * once for all texts, so it doesn't change its size from step to step.
 */
#include "OrvaneLayers/Kit/CaptionLine.h"

#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane {

double designUnit(const DemoContext& context)
{
    constexpr double designWidth = 1126.4; // a slide of 1280 points without its margins
    return context.area.width() / designWidth;
}

double captionSize(const DemoContext& context)
{
    return std::max(11.0, 0.02 * context.area.width());
}

CGRect aboveCaption(const DemoContext& context)
{
    const double strip = std::round(2 * captionSize(context));
    return {0, strip, context.area.width(), context.area.height() - strip};
}

TextLayerPtr captionLine(const DemoContext& context, const QStringList& texts, const CaptionLook& look)
{
    const double width = context.area.width();
    double size = captionSize(context);
    // At a width of 1000 the size is 20 and the line reaches from 5 to 33, within the strip of 40
    // that `aboveCaption` leaves out.
    const CGRect frame = CGRect(0, 0.25 * size, width, 1.4 * size).inset(look.margin * width, 0);
    // Each text starts from the size that the ones before it left, so the result suits the
    // longest.
    for (const QString& text : texts)
        size = fittingLineSize(text, Face::medium, size, frame.size);
    return Labels{context.scale}.caption(
        texts.value(0), Face::medium, size, look.color.value_or(context.palette.secondary), frame, look.alignment);
}

DemoLayer captionedSteps(const DemoContext& context, const CALayerPtr& root, const QStringList& texts, double fadeTime,
    const ShowStep& show, const CaptionLook& look)
{
    // `texts` must not be empty, as the clamp below needs an upper bound of at least 0.
    const int steps = int(texts.size());
    const auto showStep = [texts, show, line = addTo(*root, captionLine(context, texts, look))](int step, double time) {
        line->setText(texts[step]);
        show(step, time);
    };
    return {
        .layer = root,
        .start = [=] { showStep(0, 0); },
        .steps = steps,
        .go = [=](int step, bool) { showStep(std::clamp(step, 0, steps - 1), fadeTime); },
    };
}

}
