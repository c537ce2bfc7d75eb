/*
 * Decides whether a picture needs a line around it and strengthens its colours and lines.
 */
#include "BrovikIconsModel/Surroundings.h"

namespace BrovikKit::Icons {

std::optional<Tone> Surroundings::edgeAround(const Tone& sheet) const
{
    // A known background decides alone; the ground matters only without one.
    if (background)
        return edge(sheet, *background);
    return ground == Ground::dark ? std::optional(white) : std::nullopt;
}

Tone Surroundings::strengthened(const Tone& sheet) const
{
    // A factor of 1 keeps the colour, but `darkened` makes it opaque in either case.
    return darkened(sheet, increasesContrast ? 0.78 : 1);
}

File::Glyph Surroundings::strengthened(File::Glyph glyph) const
{
    glyph.lineWidth *= increasesContrast ? 1.25 : 1;
    return glyph;
}

std::optional<Tone> edge(const Tone& sheet, const Tone& background)
{
    if (contrastRatio(sheet, background) >= 3)
        return {};
    return contrastRatio(white, background) >= contrastRatio(black, background) ? white : black;
}

}
