/*
 * Lays the title, drawn as a picture, over a brass plate with a moving glint. The picture belongs
 * to the face and not to the plate, so the reveal's spring scales the metal while the letters keep
 * still.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// A brass plate with the item's title engraved in it.
Piece Pieces::plaque(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const auto [outer, face, width, height] = slot.container();
    auto plate = addTo(*face, Kit::downward({palette.brassLight, palette.brassDark}, face->bounds()));
    plate->setCornerRadius(3);
    plate->setMasksToBounds(true);
    auto glint = addTo(*plate, Kit::sheen({width, height}, 9, 3));
    const CGImage motto = Kit::embossedText(
        slot.item.title.toUpper(), fontNamed(Face::didotBold, 0.7 * height), 3, palette.woodDark, palette.brassLight);
    // Keeping the aspect makes a long title smaller instead of stretching it.
    face->addSublayer(
        pictureLayer(face->bounds().inset(0.08 * width, 0.1 * height), motto, ContentsGravity::resizeAspect));

    const auto reveal = [plate, glint] {
        Kit::sweepOnce(*glint, plate->bounds().width());
        Kit::reveal(*plate, Kit::spring("transform.scale", 1.12, 1, 140, 7));
    };
    return {slot.item.id, outer, reveal};
}

}
