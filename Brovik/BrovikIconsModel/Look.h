#pragma once

#include "BrovikIconsModel/Surroundings.h"

namespace BrovikKit::Icons {

/// How the icons of a list look together.
enum class Look { approved, glossy, night, golden };
constexpr auto caseNames(Look)
{
    return std::array{"approved", "glossy", "night", "golden"};
}

/// A look for light and one for dark views.
struct LookChoice {
    Look light = Look::golden;
    Look dark = Look::golden;

    static const LookChoice golden, glossyNight, approved;

    Look look(bool isDark) const { return isDark ? dark : light; }
    bool operator==(const LookChoice&) const = default;
};

/// All colours of a look. Widths and distances are parts of the icon's side.
struct LookScheme {
    Tone folderTop, folderBottom;
    Tone pageTop, pageBottom;
    Tone fold; ///< the page's turned corner
    Tone edge;
    double edgeWidth = 0;
    double highlight = 0; ///< the strength of the gloss; rounder corners go with it
    double shadow = 0; ///< how far it falls
    Tone markDisc, markInk; ///< the sign of a repository
    Tone folderGlyph;
    Tone plateTarget = black; ///< what a plate is darkened toward
    double plateContrast = 3; ///< of white on a plate

    static LookScheme of(Look look, bool increasesContrast);

    /// The colour nearest to `sheet` on which white can be read.
    Tone plateTone(const Tone& sheet) const;

    bool operator==(const LookScheme&) const = default;
};

}
