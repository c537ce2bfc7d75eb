/*
 * Puts together the page of a language for the place where it is seen. Colours and glyph come from
 * the kind's design or, without one, from its family and letters; both ways then meet in the same
 * adjustment for contrast.
 */
#include "BrovikIconsModel/Language/Picture.h"

#include "BrovikIconsModel/Language/Design.h"
#include "BrovikIconsModel/Language/Letters.h"

namespace BrovikKit::Icons::Language {

Picture Picture::make(Kind kind, const Surroundings& surroundings)
{
    Picture picture{surroundings, kind};
    if (const Design* const design = Design::of(kind)) {
        picture.sheet = Tone::hex(design->sheetHex);
        picture.glyph = design->glyph;
        picture.ink = Tone::hex(design->inkHex);
        // Accents get wider lines here but keep their colours, unlike the sheet below.
        for (const Design::Accent& accent : design->accents)
            picture.accents.push_back({surroundings.strengthened(accent.glyph), Tone::hex(accent.hex)});
    } else {
        picture.sheet = tone(family(kind));
        picture.glyph = monogram(kind);
        picture.ink = white;
    }
    picture.sheet = surroundings.strengthened(picture.sheet);
    picture.glyph = surroundings.strengthened(picture.glyph);
    return picture;
}

std::optional<Tone> Picture::edge() const
{
    constexpr Tone lightGround = Tone::hex(0xE5E5EA);
    // What is left for the second case is a light ground with no known background, where
    // `edgeAround` would give no line; a light grey stands in for the background there.
    return background || ground == Ground::dark ? edgeAround(sheet) : Icons::edge(sheet, lightGround);
}

Tone tone(Family family)
{
    // In the order of Family.
    constexpr std::array hexes{0x6D28D9, 0x1E40AF, 0xC2410C, 0x0F766E, 0x15803D, 0x475569, 0x6B7280};
    return Tone::hex(hexes[std::size_t(family)]);
}

}
