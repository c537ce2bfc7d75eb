/*
 * Pins three cards to a board, each with a disc that slides to and fro. The pins are copies of one
 * dot in the face, above the cards, so they stay still when the reveal turns the cards.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// Three printed frames of an animation, pinned to cork. Their discs still move.
Piece Pieces::pinboard(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const auto [outer, face, width, height] = slot.container(CGPath::rect);
    // Cards and pins share this step, which keeps a pin over each card, at 0.2, 0.5 and 0.8 of the
    // width.
    const double pitch = 0.3 * width;
    addTo(*face, plainLayer(face->bounds(), palette.cork, 3))->setBorder(4, palette.wood);

    std::vector<CALayerPtr> cards;
    for (const CGColor& color : {palette.cyan, palette.pink, palette.amber}) {
        const double i = cards.size();
        const CGSize size{0.26 * width, 0.5 * height};
        auto card
            = addTo(*face, plainLayer(CGRect::around({0.2 * width + i * pitch, 0.5 * height}, size), palette.paper));
        card->setShadow(CGColor::black(), 0.4, 3, {});
        auto disc
            = addTo(*card, ellipseLayer({0.2 * size.width, 0.12 * height, 0.6 * size.width, 0.6 * size.width}, color));
        // The disc has 0.2 of the card's width free on each side, so a shift of 0.12 keeps it on
        // the paper.
        Kit::ambient(*disc, Kit::sway("transform.translation.x", -0.12 * size.width, 0.12 * size.width, 1.6 + 0.3 * i));
        cards.push_back(card);
    }
    auto pins = addTo(*face, replicatorLayer(face->bounds(), 3, CATransform3D::translation(pitch, 0)));
    pins->addSublayer(ellipseLayer({0.2 * width - 4, 0.72 * height, 8, 8}, palette.red));

    const auto reveal = [cards] {
        for (int i = 0; i < std::ssize(cards); ++i)
            Kit::reveal(*cards[i], Kit::spring("transform.rotation.z", 0.9, 0, 70, 4, 0.14 * i));
    };
    return {slot.item.id, outer, reveal};
}

}
