/*
 * Builds two groups of the slide's full size, one over the other: the claims, and the documented
 * facts with their ticks. Step 0 shows the claims and any later step the facts, and go fades one
 * group out while the other fades in. The ticks are kept in a list of their own, because they are
 * drawn one after another each time the facts appear.
 */
#include "OrvaneLayers/Cards/WhyNotPay.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"

namespace Orvane::WhyNotPay {

namespace {

constexpr const char* documentedFacts[]{"Display PostScript was licensed", "Adobe stopped developing it"};

CALayerPtr makeClaimBubble(const QString& date, const QString& claim, const DemoContext& context, const CGRect& frame)
{
    const Labels label{context.scale};
    const auto [w, h] = frame.size;
    // The lowest 12 % of the frame belong to the bubble's tail, and the body begins above it.
    const double foot = 0.12 * h;
    const double radius = 0.14 * h;
    CGPath outline;
    // The path goes from the bottom edge down to the tip of the tail and back, then round the four
    // corners from the lower right one on. The last arc ends at x = radius, which must stay left
    // of 0.12 w, where the path began, or the outline would double back.
    outline.moveTo({0.12 * w, foot}).lineTo({0.08 * w, 0}).lineTo({0.24 * w, foot});
    outline.addArcTo({w, foot}, {w, h}, radius).addArcTo({w, h}, {0, h}, radius);
    outline.addArcTo({0, h}, {0, foot}, radius).addArcTo({0, foot}, {w, foot}, radius).close();

    auto bubble = plainLayer(frame);
    addTo(*bubble, stroked(outline, CGColor::rgb(0.3, 0.32, 0.4), {.width = 2, .join = LineJoin::round}))
        ->setFill(CGColor::rgb(0.13, 0.14, 0.19));
    bubble->addSublayer(label.hanging(date, Face::medium, 0.17 * h, Hue::blue, {0.06 * w, 0.9 * h}));
    const CGRect room{0.06 * w, 0.18 * h, 0.88 * w, 0.48 * h};
    const double size = fittingSize(claim, Face::regular, 0.18 * h, room.size);
    bubble->addSublayer(label(claim, Face::regular, size, context.palette.title, room));
    return bubble;
}

/// A question mark inside marching dashes.
CALayerPtr makeOpenCard(const QString& title, const std::optional<QString>& subtitle, const CGColor& color,
    const DemoContext& context, const CGRect& frame)
{
    const Labels label{context.scale};
    const auto [w, h] = frame.size;
    auto card = plainLayer(frame);
    // One dash and one gap make 12 + 9 = 21, and the phase moves by just that much, so the loop
    // has no visible seam. A change to the dashes needs the same change to toValue.
    addTo(*card, stroked(CGPath::roundedRect(card->bounds(), 0.12 * h), color, {.width = 3, .dashes = {12, 9}}))
        ->add(CABasicAnimation{.keyPath = "lineDashPhase", .fromValue = 0, .toValue = 21, .timing = looping(1.2)},
            "walk");

    // Taken from the slide's height and not the card's, so that cards of different heights ask for
    // the same size of text.
    const double size = 0.065 * context.area.height();
    const double line = 1.3 * size;
    const CGColor& gray = context.palette.secondary;
    const CGRect top{0.05 * w, 0.93 * h - line, 0.9 * w, line};
    // Without a subtitle this has no height, and the question mark gets the space down to 0.07 h.
    const CGRect bottom{0.05 * w, 0.07 * h, 0.9 * w, subtitle ? line : 0};
    card->addSublayer(fittedLabel(label, title, Face::medium, size, gray, top));
    card->addSublayer(
        fittedLabel(label, "?", Face::thin, 0.5 * h, color, CGRect::between(top.origin, {top.maxX(), bottom.maxY()})));
    if (subtitle)
        card->addSublayer(fittedLabel(label, *subtitle, Face::regular, size, gray, bottom));
    return card;
}

CALayerPtr makeTick(const CGColor& color, const CGRect& frame)
{
    const auto [w, h] = frame.size;
    // The short arm comes first, down and then up, and the strokeEnd animation draws the tick in
    // this order.
    const CGPoint points[]{{0.08 * w, 0.5 * h}, {0.38 * w, 0.14 * h}, {0.94 * w, 0.86 * h}};
    auto tick
        = stroked(CGPath::lines(points), color, {.width = 0.16 * h, .cap = LineCap::round, .join = LineJoin::round});
    // The points count from the tick's own corner, so it is the frame that moves it into place.
    tick->setFrame(frame);
    return tick;
}

CALayerPtr makeClaims(const DemoContext& context)
{
    const auto [w, h] = context.area.size;
    auto claims = plainLayer({0, 0, w, h});
    claims->addSublayer(makeClaimBubble("January 2000", "A technology site: Apple wanted to avoid the fees.", context,
        {0.04 * w, 0.5 * h, 0.43 * w, 0.4 * h}));
    claims->addSublayer(
        makeClaimBubble("1999", "A developer: it was royalty free.", context, {0.53 * w, 0.5 * h, 0.43 * w, 0.4 * h}));
    claims->addSublayer(makeOpenCard("The person who made the decision", "I did not find one.",
        context.palette.secondary, context, {0.28 * w, 0.02 * h, 0.44 * w, 0.4 * h}));
    return claims;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [w, h] = context.area.size;
    const CALayerPtr claims = addTo(*root, makeClaims(context));
    const CALayerPtr facts = addTo(*root, plainLayer(root->bounds()));
    std::vector<CALayerPtr> ticks;
    for (const char* fact : documentedFacts) {
        // The two facts come at 0.7 and 0.44 of the height. A third would be at 0.18 and run into
        // the open card, which reaches up to 0.32.
        const double y = (0.7 - 0.26 * double(ticks.size())) * h;
        ticks.push_back(addTo(*facts, makeTick(Hue::blue, {0.05 * w, y, 0.13 * h, 0.13 * h})));
        facts->addSublayer(fittedLabel({context.scale}, fact, Face::medium, 0.1 * h, context.palette.title,
            {0.05 * w + 0.19 * h, y, 0.72 * w, 0.13 * h}, Platform::TextAlignment::left));
    }
    facts->addSublayer(
        makeOpenCard("Decide for yourself", {}, Hue::blue, context, {0.3 * w, 0.02 * h, 0.4 * w, 0.3 * h}));
    facts->setOpacity(0);

    const auto go = [=](int step, bool) {
        const bool showsFacts = step > 0;
        fadeTo(*claims, showsFacts ? 0 : 1, {.duration = 0.5, .key = "fade"});
        // On the way forward the facts wait until the claims are mostly gone: they begin at 0.35 s
        // of a fade of 0.5 s. On the way back both fade at once.
        fadeTo(*facts, showsFacts ? 1 : 0, {.duration = 0.5, .delay = showsFacts ? 0.35 : 0, .key = "fade"});
        // The first tick starts at 0.6 s and the second at 1.05 s. On the way back the loop does
        // not run.
        for (int i = 0; showsFacts && i < std::ssize(ticks); ++i)
            changeFrom(*ticks[i], "strokeEnd", 0, {.duration = 0.5, .delay = 0.6 + 0.45 * i, .key = "draw"});
    };
    return {.layer = root, .start = [=] { showOnly({claims, facts}, 0, 0); }, .steps = 2, .go = go};
}

}
