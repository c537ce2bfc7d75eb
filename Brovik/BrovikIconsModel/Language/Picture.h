#pragma once

#include "BrovikIconsModel/Language/Kind.h"
#include "BrovikIconsModel/Surroundings.h"

namespace BrovikKit::Icons::Language {

/// A page with the mark of a language; one without a design has its letters on the colour of its family.
struct Picture : Surroundings {
    struct Accent {
        File::Glyph glyph;
        Tone tone;

        bool operator==(const Accent&) const = default;
    };

    Kind kind = Kind::unknown;
    Tone sheet;
    File::Glyph glyph;
    Tone ink;
    std::vector<Accent> accents; ///< painted in this order, beneath the glyph

    static Picture make(Kind kind, const Surroundings& surroundings = {});

    /// On a light ground, too, where the sheet needs one.
    std::optional<Tone> edge() const;
    Tone fold() const { return darkened(sheet, 0.72); } ///< the turned corner

    bool operator==(const Picture&) const = default;
};

Tone tone(Family family);

}
