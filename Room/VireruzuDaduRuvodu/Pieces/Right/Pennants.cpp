/*
 * Hangs two labelled pennants from a cord and keeps them swaying at different speeds. The reveal
 * turns both far to the same side and lets them swing back to rest, the second a little later.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// The two places where code is kept, swinging from a cord.
Piece Pieces::pennants(const Slot& slot)
{
    const Palette& palette = slot.palette;
    const auto [outer, face, width, height] = slot.container();
    const CGSize size{0.4 * width, 0.6 * height};
    // The y axis points up, so this is a triangle with its wide edge at the top and its tip below.
    const CGPath cloth = Kit::polygon({{0, size.height}, {size.width, size.height}, {size.width / 2, 0}});
    const Font font = fontNamed(Face::baskervilleBold, 0.12 * height);
    face->addSublayer(plainLayer({0, 0.9 * height, width, 4}, palette.steel));

    std::vector<CALayerPtr> pennants;
    for (const auto& [word, color] : {std::pair{"Gitea", palette.green}, {"Codeberg", palette.cyan}}) {
        const double i = pennants.size();
        // The anchor puts the top edge on the cord. The centres fall at 0.27 and 0.73 of the
        // width, which leaves 0.06 between the cloths.
        auto pennant = addTo(*face, Kit::anchoredLayer(size, {0.5, 1}, {(0.27 + 0.46 * i) * width, 0.9 * height}));
        Kit::addAll(*pennant,
            {filled(cloth, color), Kit::label(word, font, palette.ink, {0, 0.39 * height, size.width, 0.18 * height})});
        Kit::ambient(*pennant, Kit::sway("transform.rotation.z", -0.1, 0.1, 1.9 + 0.4 * i, 0.3 * i));
        pennants.push_back(pennant);
    }

    const auto reveal = [pennants] {
        for (int i = 0; i < std::ssize(pennants); ++i)
            Kit::reveal(*pennants[i], Kit::spring("transform.rotation.z", 0.8, 0, 30, 1.2, 0.12 * i));
    };
    return {slot.item.id, outer, reveal};
}

}
