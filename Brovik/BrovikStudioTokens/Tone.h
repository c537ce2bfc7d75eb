#pragma once

#include "Graphics/CGColor.h"

/// The looks that the framework's own views share: colours, distances, motion and sizes of type.
namespace BrovikKit::Studio {

/// A colour in sRGB, each part from 0 to 1. The colour parts are not multiplied by `alpha`.
struct Tone {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;

    static constexpr Tone gray(double white, double alpha) { return {white, white, white, alpha}; }
    /// From 0xRRGGBB; higher bits do not count.
    static constexpr Tone hex(int hex, double alpha = 1)
    {
        return {(hex >> 16 & 0xFF) / 255.0, (hex >> 8 & 0xFF) / 255.0, (hex & 0xFF) / 255.0, alpha};
    }

    constexpr CGColor cgColor() const { return CGColor::rgb(red, green, blue, alpha); }
    constexpr Tone withAlpha(double newAlpha) const { return {red, green, blue, newAlpha}; }
    /// What is seen when this tone lies on `backdrop`, which counts as opaque.
    Tone over(const Tone& backdrop) const;
    /// How bright the eye finds the opaque colour, by WCAG 2: black is 0, white 1.
    double relativeLuminance() const;

    bool operator==(const Tone&) const = default;
};

/// How well `foreground` stands out when it lies on `background`, by WCAG 2: from 1, not at all, to 21.
double contrastRatio(const Tone& foreground, const Tone& background);

}
