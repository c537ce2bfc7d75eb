#pragma once

#include "BrovikIconsModel/File/Kind.h"
#include "BrovikIconsModel/Surroundings.h"

namespace BrovikKit::Icons::File {

/// A Swift file: a page in the language's colour with its bird, or the brown one of a package with its box.
struct Picture : Surroundings {
    Kind kind = Kind::source;
    Tone sheet;
    Glyph glyph;

    static Picture make(Kind kind, const Surroundings& surroundings = {});

    std::optional<Tone> edge() const { return edgeAround(sheet); }
    Tone fold() const { return darkened(sheet, 0.72); } ///< the turned corner

    bool operator==(const Picture&) const = default;

    // Places are parts of the side, from the top left corner.
    static constexpr CGRect page{0.14, 0.04, 0.72, 0.92};
    static constexpr double foldSize = 0.22;
    static constexpr CGRect glyphBox{0.22, 0.34, 0.56, 0.58};
    static constexpr Tone ink = white;
};

/// Without what more contrast would change.
Tone sheetTone(Kind kind);
Glyph glyph(Kind kind);

}
