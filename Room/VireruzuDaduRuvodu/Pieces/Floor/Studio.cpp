/*
 * Draws a computer standing on a labelled drive. The ports and the status light are sublayers of
 * the computer, so they move with it when the reveal squashes it. The light dims and brightens at
 * rest, and the reveal makes it blink fast for a moment.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"
#include "WrenlowsRoomModel/Owner.h"

namespace VireruzuDaduRuvodu {

/// A desk computer on the external drive that it runs from.
Piece Pieces::studio(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    const Palette& palette = slot.palette;

    const auto drive = addTo(*face, Kit::downward({rgb(0.18, 0.18, 0.2), palette.tvBezel}, {0, 0, w, 0.34 * h}));
    drive->setCornerRadius(4);
    drive->addSublayer(Kit::label(WrenlowsRoomModel::Owner::driveName, fontNamed(Face::baskervilleBold, 0.18 * h),
        palette.paper, {0, 2, w, 0.22 * h}));

    const auto computer
        = addTo(*face, Kit::downward({palette.steelLight, palette.steel}, {0.05 * w, 0.36 * h, 0.9 * w, 0.6 * h}));
    computer->setCornerRadius(8);
    computer->setBorder(1, palette.steel);
    // The copies of the slot start at 0.1 * w and 9 further on; the second ends at 12.5, which
    // leaves 7.5 before the long slot at 20.
    const auto ports = addTo(*computer, replicatorLayer(computer->bounds(), 2, CATransform3D::translation(9, 0)));
    ports->addSublayer(plainLayer({0.1 * w, 0.12 * h, 3.5, 10}, palette.tvBezel, 1.75));
    computer->addSublayer(plainLayer({0.1 * w + 20, 0.12 * h + 3.5, 26, 3}, palette.tvBezel, 1.5));
    const auto light = addTo(*computer, ellipseLayer({0.8 * w - 4, 0.4 * h, 8, 8}, palette.green));
    Kit::glow(*light, palette.green, 8);
    Kit::ambient(*light, Kit::sway("opacity", 1, 0.3, 1.2));

    const auto studioReveal = [computer, light] {
        Kit::squash(*computer, 0, 1);
        Kit::reveal(*light, Kit::keyframes("opacity", {1, 0.1, 1, 0.1, 1, 0.1, 1}, {}, 0.9));
    };
    return {slot.item.id, outer, studioReveal};
}

}
