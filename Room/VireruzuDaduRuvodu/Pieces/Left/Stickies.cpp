/*
 * Hangs three square notes side by side and sets them swinging, each slower than the one before.
 * The reveal gives them a stronger swing, to alternate sides, that settles at zero.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// Three rules on notes that swing on their pins.
Piece Pieces::stickies(const Slot& slot)
{
    const auto [outer, face, width, height] = slot.container();
    // Three notes and two gaps take at most 3 / 3.2 + 0.04 = 0.98 of the width.
    const double side = std::min(0.9 * height, width / 3.2);
    const Font font = fontNamed(Face::baskervilleBold, 0.16 * side);

    std::vector<CALayerPtr> notes;
    for (const char* rule : {"extreme\npackaging", "oracle\nfirst", "measure,\ndon't guess"}) {
        const double i = notes.size();
        // The anchor is the middle of the top edge, so the note turns about its pin.
        auto note = addTo(
            *face, Kit::anchoredLayer({side, side}, {0.5, 1}, {i * (0.02 * width + side) + side / 2, 0.95 * height}));
        note->setBackgroundColor(slot.palette.sticky);
        note->setShadow(CGColor::black(), 0.4, 4, {2, -3});
        note->addSublayer(Kit::label(rule, font, slot.palette.ink, {2, 0.18 * side, side - 4, 0.6 * side}));
        Kit::ambient(*note, Kit::sway("transform.rotation.z", -0.04, 0.04, 2.8 + 0.5 * i, 0.4 * i));
        notes.push_back(note);
    }

    const auto reveal = [notes] {
        for (int i = 0; i < std::ssize(notes); ++i)
            Kit::reveal(*notes[i], Kit::spring("transform.rotation.z", i % 2 ? -0.7 : 0.7, 0, 50, 3, 0.1 * i));
    };
    return {slot.item.id, outer, reveal};
}

}
