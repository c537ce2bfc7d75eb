/*
 * Fits an optional picture into the left of the slide and stacks the text cards in one column,
 * each built with opacity 0. makeDemo does all the measuring and building once. The closures it
 * returns only hold the finished layers and pass them to showOnly, with the step number as the
 * index of the card to show.
 */
#include "OrvaneLayers/Cards/PictureCards.h"

#include "Core/MediaClock.h"
#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneLayers/Kit/Pictures.h"
#include "OrvaneLayers/Kit/Showing.h"

namespace Orvane::PictureCards {

namespace {

/// The layer has the picture's own shape, so that the round corners are the picture's.
CALayerPtr makePicture(const CGImage& picture, const CGRect& room)
{
    constexpr int smoothFromWidth = 700; // narrower ones come from old screens, and keep their hard pixels
    // The smaller ratio keeps the whole picture inside the room: 400 by 200 in a room of 200 by
    // 200 gives min(0.5, 1), so 200 by 100 about the centre.
    const double zoom = std::min(room.width() / picture.width(), room.height() / picture.height());
    auto layer = pictureLayer(CGRect::around(room.center(), picture.size() * zoom), picture);
    layer->set(CALayer::magnificationFilterKey,
        picture.width() >= smoothFromWidth ? ContentsFilter::linear : ContentsFilter::nearest);
    layer->setCornerRadius(8);
    layer->setMasksToBounds(true);
    return layer;
}

/// Text in lines of about one length, so that no word is left alone on the last. Its bottom left corner is at `origin`.
TextLayerPtr balancedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, CGPoint origin, double width)
{
    const auto heightAt = [&](double room) { return TextLayer::measure(text, font, size, room).height; };
    const double height = heightAt(width);
    // The step is fixed at a twentieth of the first width, and the loop stops at half of it. A
    // width of 400 shrinks by 20 at a time, to 200 at the least, and only while the next step
    // would not add a line. Text that fits on one line keeps the full width.
    const double step = width / 20;
    if (TextLayer::measure(text, font, size).width > width) {
        while (width > 10 * step && heightAt(width - step) == height)
            width -= step;
    }
    return label(text, font, size, color, {origin, {width, height}});
}

/// A headline over its detail, halfway up `column`.
CALayerPtr makeCard(const PictureCard& card, const DemoContext& context, const CGRect& column)
{
    const Labels label{context.scale};
    const double width = column.width();
    // For a column 1000 wide and 500 high the width asks for 66, which lies between the limits of
    // 55 and 80 set by the height. The result is never below 15.
    const double headlineSize
        = std::max({15.0, 0.11 * column.height(), std::min(0.16 * column.height(), 0.066 * width)});
    const double detailSize = 0.62 * headlineSize;
    // The detail is built first, because y grows upwards and the headline stands on its top edge.
    const auto detail
        = balancedLabel(label, card.detail, Face::regular, detailSize, context.palette.secondary, {}, width);
    const auto headline = balancedLabel(label, card.headline, Face::bold, headlineSize, context.palette.title,
        {0, detail->frame().maxY() + 0.8 * detailSize}, width);

    auto layer = plainLayer(CGRect::around(column.center(), {width, headline->frame().maxY()}));
    layer->addSublayer(headline);
    layer->addSublayer(detail);
    if (card.highlight)
        detail->setHighlight(*card.highlight, Hue::amber);
    layer->setOpacity(0);
    return layer;
}

}

DemoLayer makeDemo(const DemoContext& context, const std::vector<PictureCard>& cards, bool sharpens)
{
    auto root = plainLayer(context.area);
    const auto [w, h] = context.area.size;
    CALayerPtr picture;
    if (context.picture)
        picture = addTo(*root, makePicture(context.picture, {0, 0.08 * h, 0.36 * w, 0.84 * h}));

    // Without a picture the column takes 88 % of the width, with 6 % free on either side.
    const CGRect column = picture ? CGRect{0.42 * w, 0, 0.56 * w, h} : CGRect{0.06 * w, 0, 0.88 * w, h};
    std::vector<CALayerPtr> layers;
    for (const PictureCard& card : cards)
        layers.push_back(addTo(*root, makeCard(card, context, column)));

    // The captured picture is null when there is none, when sharpening is not asked for, or off
    // screen; then only the cards are reset.
    const auto start = [layers, blurred = sharpens && !context.offScreen ? picture : nullptr] {
        showOnly(layers, 0, 0);
        if (blurred)
            SlideEffects::addSharpenAnimation(*blurred, blurred->contents(), CACurrentMediaTime() + 0.3);
    };
    return {
        .layer = root,
        .start = start,
        .steps = int(cards.size()),
        .go = [layers](int step, bool) { showOnly(layers, step, cardFade); },
    };
}

}
