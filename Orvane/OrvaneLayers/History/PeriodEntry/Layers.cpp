/*
 * Stacks four translucent-edged cards in depth and lets them fly in one after the other while the
 * whole stack sways. Three levels share the work: the outer layer supplies the perspective, the
 * transform layer inside it turns the stack, and each card has its own offset. The animations of
 * the cards and of the stack therefore don't disturb each other.
 */
#include "Layers/CATransformLayer.h"
#include "OrvaneLayers/History/PeriodEntry/Opening.h"
#include "OrvaneLayers/History/PeriodEntry/PeriodEntry.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"

namespace Orvane {

namespace {

constexpr int cardCount = 4;

/// From blue at the back to red at the front.
DrawnLayerPtr makeCard(const CGRect& frame, int index, double scale)
{
    // Runs from 0 for the first card to 1 for the last, here in thirds. It needs at least two
    // cards, or it would divide by zero.
    const double part = double(index) / (cardCount - 1);
    auto card = drawnLayer(frame, scale, [part](CGContext& context, const CGRect& bounds) {
        const CGGradient gradient{
            {CGColor::rgb(0.25 + 0.5 * part, 0.35, 1 - 0.6 * part), CGColor::rgb(0.08, 0.1, 0.28)}};
        context.drawLinearGradient(gradient, {0, bounds.height()}, {bounds.width(), 0});
    });
    card->setCornerRadius(0.09 * frame.height());
    card->setMasksToBounds(true);
    card->setBorder(2, CGColor::white(0.4));
    return card;
}

}

DemoLayer PeriodEntry::makeLayers(const DemoContext& context)
{
    const Opening opening(Period::layers, context);
    const auto [w, h] = opening.size;
    const auto space = plainLayer(opening.root->bounds());
    // As a sublayer transform, the perspective applies to everything inside, so all cards share
    // one vanishing point.
    space->setSublayerTransform(CATransform3D::perspective(1.25 * h));
    opening.root->addSublayer(space);
    // A transform layer keeps its children's depth. A plain layer would flatten the cards into its
    // own plane, and turning it would not part them.
    const auto stack = std::make_shared<CATransformLayer>();
    stack->setFrame(space->bounds());
    space->addSublayer(stack);

    std::vector<CALayerPtr> cards;
    const CGRect frame = CGRect::around({0.3 * w, 0.62 * h}, {0.4 * w, 0.3 * h});
    for (int i = 0; i < cardCount; ++i) {
        cards.push_back(makeCard(frame, i, context.scale));
        // Each card sits further right, lower and nearer than the one before. The depths are
        // centered on 0, at -1.5, -0.5, 0.5 and 1.5 times 0.053 of the height, so the stack turns
        // about its middle.
        cards.back()->setTransform(
            CATransform3D::translation(0.04 * h * i, -0.026 * h * i, 0.053 * h * (i - (cardCount - 1) / 2.0)));
        stack->addSublayer(cards.back());
    }
    // The name belongs to the front card, so it flies in and sways with it.
    cards.back()->addSublayer(opening.label(title(opening.period), Opening::font, 0.36 * frame.height(),
        CGColor::white(), {0.08 * frame.width(), 0.3 * frame.height(), 0.86 * frame.width(), 0.5 * frame.height()}));
    // The front card's lower edge is at 0.47 - 3 * 0.026 = 0.392 of the height before perspective,
    // so the default top would put the text behind the cards' area.
    const auto showTitle = opening.addTitleCard({.top = 0.29 * h});
    return {
        .layer = opening.root,
        .start =
            [=, far = -0.9 * h] {
                for (int i = 0; i < cardCount; ++i) {
                    const double delay = 0.18 * i;
                    springFrom(
                        *cards[i], "transform.translation.z", far, {.stiffness = 90, .damping = 13, .delay = delay});
                    changeFrom(*cards[i], CALayer::opacityKey, 0, {.duration = 0.3, .delay = delay});
                }
                stack->add(
                    CABasicAnimation{
                        .keyPath = "transform.rotation.y", .fromValue = 0.3, .toValue = 0.1, .timing = swaying(3.4)},
                    "sway");
                showTitle(1.4);
            },
    };
}

}
