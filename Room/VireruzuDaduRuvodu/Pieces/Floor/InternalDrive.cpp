/*
 * Sets a prohibition sign above a drive that fills the lower 45% of the face; the sign pulses by
 * its scale at rest, and shakes by its rotation when revealed.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

static CALayerPtr makeProhibitionSign(const CGRect& frame, const CGColor& red)
{
    const double side = frame.width();
    const auto sign = plainLayer(frame);
    // As y runs upwards, the bar falls from upper left to lower right. It is added last, so it
    // crosses the ring.
    Kit::addAll(*sign,
        {Kit::outline(CGPath::ellipse(sign->bounds().inset(2)), red, 0.13 * side, CGColor::white(0.9)),
            Kit::outline(CGPath::line({0.2 * side, 0.8 * side}, {0.8 * side, 0.2 * side}), red, 0.13 * side)});
    return sign;
}

static CALayerPtr makeDrive(const CGRect& frame, const Palette& palette)
{
    const auto [w, h] = frame.size;
    const auto drive = Kit::downward({palette.red, rgb(0.5, 0.08, 0.08)}, frame);
    drive->setCornerRadius(3);
    drive->setBorder(1, rgb(0.85, 0.3, 0.3, 0.5));
    // Nine slits at steps of 0.05w, the last from 0.48w to 0.5w, so they keep to the left half,
    // away from the light.
    const auto vents = addTo(*drive, replicatorLayer(drive->bounds(), 9, CATransform3D::translation(0.05 * w, 0)));
    vents->addSublayer(plainLayer({0.08 * w, 0.28 * h, 0.02 * w, 0.44 * h}, palette.woodDark.withAlpha(0.6), 1));
    drive->addSublayer(disc({0.88 * w, 0.5 * h}, 5, palette.woodDark)); // its light is out
    return drive;
}

/// A red drive beneath a sign that forbids it, and that shakes its head when asked.
Piece Pieces::internalDrive(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    face->addSublayer(makeDrive({0, 0, w, 0.45 * h}, slot.palette));

    const double side = 0.55 * std::min(w, h);
    // With side at most 0.55h, the sign ends no more than 2 above the face.
    const auto sign = addTo(*face, makeProhibitionSign({(w - side) / 2, 0.45 * h + 2, side, side}, slot.palette.red));
    Kit::ambient(*sign, Kit::sway("transform.scale", 0.96, 1.06, 1.1));

    const auto internalDriveReveal = [sign] {
        // Starts and ends at 0, so the sign comes to rest upright.
        Kit::reveal(*sign, Kit::keyframes("transform.rotation.z", {0, 0.3, -0.3, 0.2, -0.2, 0.1, 0}, {}, 0.8));
    };
    return {slot.item.id, outer, internalDriveReveal};
}

}
