/*
 * Holds the colour schemes of the looks and derives their variants for more contrast.
 * `LookScheme::of` picks one of three constants and, where asked, passes a copy through
 * `strengthened`; `plateTone` then works with the target and contrast of the scheme it is called
 * on.
 */
#include "BrovikIconsModel/Look.h"

namespace BrovikKit::Icons {

const LookChoice LookChoice::golden{Look::golden, Look::golden};
const LookChoice LookChoice::glossyNight{Look::glossy, Look::night};
const LookChoice LookChoice::approved{Look::approved, Look::approved};

namespace {

constexpr LookScheme blue{
    .folderTop = {0.34, 0.88, 0.92},
    .folderBottom = {0.12, 0.42, 0.95},
    .pageTop = white,
    .pageBottom = {0.78, 0.88, 1},
    .fold = {0.62, 0.76, 0.96},
    .edge = {0.12, 0.42, 0.95},
    .edgeWidth = 0.025,
    .highlight = 0.32,
    .shadow = 0.035,
    .markDisc = white,
    .markInk = {0.07, 0.12, 0.4},
    .folderGlyph = {0.04, 0.08, 0.3},
};

// Highlight and shadow are not named, so they keep their default of 0.
constexpr LookScheme night{
    .folderTop = {0.24, 0.34, 0.74},
    .folderBottom = {0.08, 0.12, 0.4},
    .pageTop = {0.24, 0.34, 0.74},
    .pageBottom = {0.08, 0.12, 0.4},
    .fold = {0.45, 0.55, 0.9},
    .edge = {0.82, 0.87, 1},
    .edgeWidth = 0.03,
    .markDisc = {0.82, 0.87, 1},
    .markInk = {0.06, 0.09, 0.3},
    .folderGlyph = white,
};

constexpr LookScheme golden{
    .folderTop = {1, 0.84, 0.32},
    .folderBottom = {0.93, 0.6, 0.12},
    .pageTop = {1, 0.99, 0.92},
    .pageBottom = {0.99, 0.92, 0.74},
    .fold = {0.94, 0.72, 0.3},
    .edge = {0.52, 0.28, 0.05},
    .edgeWidth = 0.016,
    .highlight = 0.2,
    .shadow = 0.025,
    .markDisc = {1, 0.99, 0.92},
    .markInk = {0.4, 0.2, 0.02},
    .folderGlyph = {0.36, 0.18, 0.02},
};

/// Flat folders with a white mark, no gloss, a wider edge and darker plates.
LookScheme strengthened(LookScheme scheme, const Tone& folder, const Tone& edge)
{
    // The scheme came by value, so the constants stay as they are. Equal top and bottom colours
    // take the gradient out of the folder.
    scheme.folderTop = scheme.folderBottom = folder;
    scheme.folderGlyph = white;
    scheme.edge = edge;
    // Relative to the look's own width: golden goes from 0.016 to 0.024.
    scheme.edgeWidth *= 1.5;
    scheme.highlight = 0;
    scheme.plateContrast = 4.5;
    return scheme;
}

}

LookScheme LookScheme::of(Look look, bool increasesContrast)
{
    switch (look) {
    case Look::night:
        return increasesContrast ? strengthened(night, night.folderBottom, night.edge) : night;
    case Look::golden:
        return increasesContrast ? strengthened(golden, {0.62, 0.34, 0.02}, {0.3, 0.15, 0}) : golden;
    // Approved and glossy share the blue scheme.
    default:
        constexpr Tone deepBlue{0.05, 0.28, 0.8};
        return increasesContrast ? strengthened(blue, deepBlue, deepBlue) : blue;
    }
}

// Mixes more and more of `plateTarget` over the sheet, in steps of 1/64, and takes the first
// mixture that gives white enough contrast. A sheet that is dark enough is met at step 0 and keeps
// its colour.
Tone LookScheme::plateTone(const Tone& sheet) const
{
    constexpr int steps = 64;
    for (int i = 0; i <= steps; ++i) {
        const Tone candidate = plateTarget.withAlpha(double(i) / steps).over(sheet);
        if (contrastRatio(white, candidate) >= plateContrast)
            return candidate;
    }
    // Reached only if even the full target, the last candidate, is too light for white.
    return plateTarget;
}

}
