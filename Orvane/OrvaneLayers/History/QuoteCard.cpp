/*
 * Builds two blocks over the same area, a quotation at the left and a list at the right, and shows
 * one or neither of them. Everything is laid out once and hidden; the card's `show` tells both
 * blocks their state at each call, and a block that is already in it does nothing. The entrances
 * are animations with growing delays over layers that already have their final places, so hiding
 * needs no undoing of positions.
 */
#include "OrvaneLayers/History/QuoteCard.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::QuoteCard {

namespace {

// One list for each line and one string for each word, as every word becomes a layer of its own
// that can spring by itself.
const QStringList quoteLines[]{{"Critical"}, {"to", "the"}, {"success", "of"}, {"the", "iPhone"}};
const QStringList strongWords{"Critical", "iPhone"};
constexpr const char* notYetItems[]{"Rounded corners", "Borders", "Masks", "Shadows", "Filters", "Layout managers"};

struct Quote {
    // The empty frame leaves the block's origin at that of the card, so its sublayers are placed
    // in the card's coordinates.
    CALayerPtr block = plainLayer({});
    std::vector<CALayerPtr> words{};
    CALayerPtr source{};

    void show(bool shows) const;
};

Quote makeQuote(const DemoContext& context, CGSize size)
{
    Quote quote;
    const Labels label{context.scale};
    const double fontSize = std::max(14.0, 0.085 * size.height);
    const double lineHeight = 1.35 * fontSize;
    const double left = 0.04 * size.width;
    double y = 0.62 * size.height;
    for (const QStringList& line : quoteLines) {
        double x = left;
        for (const QString& word : line) {
            const CGColor color = strongWords.contains(word) ? periodColor(Period::layers) : context.palette.title;
            const double width = TextLayer::measure(word, Face::bold, fontSize).width;
            quote.words.push_back(label(word, Face::bold, fontSize, color, {x, y, width + 2, lineHeight}));
            quote.block->addSublayer(quote.words.back());
            x += width + 0.35 * fontSize;
        }
        y -= lineHeight;
    }
    quote.source = label("A developer, on Core Animation", Face::regular, 0.62 * fontSize, context.palette.secondary,
        {left, y - 0.2 * lineHeight, 0.3 * size.width, fontSize});
    quote.block->addSublayer(quote.source);
    quote.block->setOpacity(0);
    return quote;
}

void Quote::show(bool shows) const
{
    // A repeated call must not start the words again. The comparison is exact because the opacity
    // is only ever set to 0 or 1.
    if (block->opacity() == double(shows))
        return;
    jump(*block, CALayer::opacityKey, double(shows));
    if (!shows)
        return;
    // The seven words start at 0.8, 1.05 and so on to 2.3 seconds, and the source follows at 2.55.
    double delay = 0.8;
    for (const CALayerPtr& word : words) {
        springFrom(*word, "transform.scale", 0.1, {.stiffness = 200, .damping = 12, .delay = delay});
        changeFrom(*word, CALayer::opacityKey, 0, {.duration = 0.2, .delay = delay});
        delay += 0.25;
    }
    changeFrom(*source, CALayer::opacityKey, 0, {.delay = delay});
}

struct NotYet {
    struct Item {
        CALayerPtr box;
        ShapeLayerPtr strike;
    };
    CALayerPtr block = plainLayer({});
    std::vector<Item> items{};

    void show(bool shows) const;
};

NotYet makeNotYet(const DemoContext& context, CGSize size)
{
    NotYet list;
    const Labels label{context.scale};
    const double height = 0.085 * size.height;
    const double left = 0.69 * size.width;
    const double width = 0.27 * size.width;
    const CGColor red = CGColor::rgb(1, 0.38, 0.35);
    list.block->addSublayer(label("Not yet, in 2008", Face::regular, 0.68 * height, context.palette.secondary,
        {left, 0.74 * size.height, width, height}));
    double y = 0.64 * size.height;
    for (const char* item : notYetItems) {
        auto box = tintedBox(red.withAlpha(0.8), {left, y, width, height}, 0.3 * height, 0.14);
        auto strike = stroked(CGPath::line({4, height / 2}, {width - 4, height / 2}), red.withAlpha(0.7),
            {.width = 2, .cap = LineCap::round});
        // Undrawn until `show` sets it to its full length.
        strike->setStrokeEnd(0);
        box->addSublayer(strike); // below the words, which stay readable
        box->addSublayer(
            label.centered(item, Face::bold, 0.68 * height, context.palette.title, box->bounds().inset(8, 0)));
        list.block->addSublayer(box);
        list.items.push_back({box, strike});
        // Six items go down from 0.64 of the height in steps of 0.1105, so the last lies at 0.0875
        // and stays inside the card.
        y -= 1.3 * height;
    }
    list.block->setOpacity(0);
    return list;
}

void NotYet::show(bool shows) const
{
    if (block->opacity() == double(shows))
        return;
    jump(*block, CALayer::opacityKey, double(shows));
    double delay = 0.8;
    for (const auto& [box, strike] : items) {
        // Hiding also takes the strike back to 0, and the rest of the loop is for showing only.
        jump(*strike, CAShapeLayer::strokeEndKey, double(shows));
        if (!shows)
            continue;
        const Motion motion{.duration = 0.5, .delay = delay, .curve = CAMediaTimingFunction::easeOut()};
        changeFrom(*box, "transform.translation.x", 0.74 * box->bounds().width(), motion);
        changeFrom(*box, CALayer::opacityKey, 0, motion);
        // Begins 0.1 seconds after the box has come to rest. The first box moves from 0.8 to 1.3
        // and is struck from 1.4 to 1.75, while the next has been moving since 1.15.
        changeFrom(*strike, CAShapeLayer::strokeEndKey, 0, {.duration = 0.35, .delay = delay + 0.6});
        delay += 0.35;
    }
}

}

Card make(const DemoContext& context, const CGRect& area)
{
    const Quote quote = makeQuote(context, area.size);
    const NotYet notYet = makeNotYet(context, area.size);
    auto root = plainLayer(area);
    root->addSublayer(quote.block);
    root->addSublayer(notYet.block);
    return {
        .layer = root,
        .show =
            [=](Side face) {
                quote.show(face == Side::quote);
                notYet.show(face == Side::notYet);
            },
    };
}

}
