/*
 * Lays the name, the flourishes and four corner dots over a brass plate as its siblings, so that
 * the reveal can spring the plate and sweep its glint while the lettering stands still.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// A brass board with the name of the house engraved in it.
Piece Pieces::sign(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    const Palette& palette = slot.palette;

    const auto plate = addTo(*face,
        Kit::downward({palette.brassLight, palette.brassDark, palette.brassLight, palette.brassDark}, face->bounds()));
    plate->setCornerRadius(8);
    plate->setBorder(3, palette.woodDark);
    // Cuts the glint off at the plate's rounded corners as it sweeps across.
    plate->setMasksToBounds(true);
    const auto glint = addTo(*plate, Kit::sheen({w, h}, 7, 0));

    const CGImage name = Kit::embossedText(
        "KestrinMotion", fontNamed(Face::didotBold, 0.55 * h), 1.2, palette.woodDark, palette.brassLight);
    face->addSublayer(pictureLayer(face->bounds().inset(0.1 * w, 0.12 * h), name, ContentsGravity::resizeAspect));
    Kit::addFlourishes(*face, 0.42 * h, palette.woodDark, 0.7);
    // The dots are 6 across, so 11 from the far edge leaves the same gap of 5 as on the near one.
    for (const double y : {5.0, h - 11}) {
        for (const double x : {5.0, w - 11})
            face->addSublayer(ellipseLayer({x, y, 6, 6}, palette.woodDark));
    }

    const auto signReveal = [plate, glint, width = w] {
        Kit::reveal(*plate, Kit::spring("transform.scale", 1.14, 1, 160, 6));
        Kit::sweepOnce(*glint, width);
    };
    return {slot.item.id, outer, signReveal};
}

}
