/*
 * Builds a card with a page, a stamp on top of it and a counter of years, and returns it with a
 * function that plays its entrance. Every layer is created at its place of rest, and `play` only
 * animates from other values towards it, so the card is complete without being played. The page,
 * the stamp and the counter are siblings in the card, which lets each of them move by itself.
 */
#include "OrvaneLayers/History/PatentCard.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::PatentCard {

namespace {

// The counter rests on `firstYear + yearCount - 1`, here 2006, which has to agree with the year on
// the stamp.
constexpr int firstYear = 2001;
constexpr int yearCount = 6;
constexpr CGColor stampRed = CGColor::rgb(0.85, 0.15, 0.15);

CALayerPtr makePage(const Labels& label, const CGRect& frame)
{
    auto page = plainLayer(frame, CGColor::gray(0.95), 4);
    page->setShadow(CGColor::black(), 0.5, 8, {0, -3});
    const auto [width, height] = frame.size;
    page->addSublayer(label("US 8,130,226", Face::bold, std::max(9.0, 0.1 * height), CGColor::gray(0.25),
        {0, 0.8 * height, width, 0.14 * height}, Platform::TextAlignment::center));
    for (int line = 0; line < 7; ++line) {
        const bool endsParagraph = line % 3 == 2;
        page->addSublayer(plainLayer({0.12 * width, (0.7 - 0.085 * line) * height, (endsParagraph ? 0.5 : 0.76) * width,
                                         std::max(2.0, 0.03 * height)},
            CGColor::gray(0.7)));
    }
    return page;
}

CALayerPtr makeStamp(const Labels& label, const CGRect& frame)
{
    auto stamp = plainLayer(frame, CGColor::gray(0.95, 0.75), 4);
    stamp->setBorder(3, stampRed);
    stamp->setTransform(CATransform3D::rotation(-0.2));
    const auto [width, height] = frame.size;
    stamp->addSublayer(label("FILED", Face::bold, std::max(10.0, 0.42 * height), stampRed,
        {0, 0.4 * height, width, 0.54 * height}, Platform::TextAlignment::center));
    stamp->addSublayer(label("4 AUG 2006", Face::bold, std::max(8.0, 0.27 * height), stampRed,
        {0, 0.08 * height, width, 0.34 * height}, Platform::TextAlignment::center));
    return stamp;
}

/// The years below each other. The last one, at the bottom, is what the counter shows at rest.
CALayerPtr makeYears(const Labels& label, const CGColor& color, CGSize size)
{
    // The strip starts at the counter's lower edge and is six counters high, so at rest only its
    // bottom row lies within the counter.
    auto strip = plainLayer({0, 0, size.width, yearCount * size.height});
    for (int i = 0; i < yearCount; ++i)
        strip->addSublayer(label.centered(QString::number(firstYear + i), Face::bold, std::max(12.0, 0.4 * size.height),
            color, row(strip->bounds(), i, yearCount, 0)));
    return strip;
}

}

Card make(const DemoContext& context, const CGRect& frame)
{
    const Labels label{context.scale};
    const auto [width, height] = frame.size;
    auto card = plainLayer(frame);

    // Follows the height, but is capped by the width so that a narrow card still has room for the
    // counter.
    const double pageWidth = std::min(0.8 * height, 0.11 * width);
    const CGPoint center{width / 2 - 0.9 * pageWidth, height / 2};
    auto page = makePage(label, CGRect::around(center, {pageWidth, height}));
    card->addSublayer(page);
    auto stamp
        = makeStamp(label, CGRect::around({center.x, center.y - 0.05 * height}, {1.15 * pageWidth, 0.34 * height}));
    card->addSublayer(stamp);

    const double yearHeight = 0.62 * height;
    auto counter
        = plainLayer({width / 2 + 0.1 * pageWidth, 0.19 * height, 0.13 * width, yearHeight}, CGColor::gray(0.1), 10);
    // Without the clipping all six years would show above each other.
    counter->setMasksToBounds(true);
    counter->setBorder(2, periodColor(Period::layers));
    auto years = makeYears(label, context.palette.title, counter->bounds().size);
    counter->addSublayer(years);
    card->addSublayer(counter);

    const auto play = [=](double delay) {
        changeFrom(*page, "position.x", center.x - 0.3 * width,
            {.duration = 0.7, .delay = delay, .curve = CAMediaTimingFunction::easeOut()});
        // Five counter heights lower, the strip's top row, 2001, lies in the counter. Rising to
        // its place, it rolls through the years to 2006.
        changeFrom(*years, "position.y", years->position().y - (yearCount - 1) * yearHeight,
            {.duration = 2, .delay = delay + 0.2, .curve = CAMediaTimingFunction{{0.2, 0.8}, {0.2, 1}}});
        // The stamp comes down one second in, when the page, which takes 0.7 seconds, has arrived.
        // Only the scale is animated, so the stamp keeps its tilt.
        springFrom(*stamp, "transform.scale", 3, {.stiffness = 220, .damping = 14, .delay = delay + 1});
        changeFrom(*stamp, CALayer::opacityKey, 0, {.duration = 0.15, .delay = delay + 1});
    };
    return {.layer = card, .play = play};
}

}
