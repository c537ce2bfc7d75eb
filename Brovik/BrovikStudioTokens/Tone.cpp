#include "BrovikStudioTokens/Tone.h"

#include <algorithm>
#include <cmath>

namespace BrovikKit::Studio {

Tone Tone::over(const Tone& backdrop) const
{
    const auto mix = [this](double above, double below) { return below * (1 - alpha) + above * alpha; };
    return {mix(red, backdrop.red), mix(green, backdrop.green), mix(blue, backdrop.blue), 1};
}

double Tone::relativeLuminance() const
{
    const auto linear = [](double c) { return c <= 0.04045 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4); };
    return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}

double contrastRatio(const Tone& foreground, const Tone& background)
{
    const auto [darker, lighter]
        = std::minmax({foreground.over(background).relativeLuminance(), background.relativeLuminance()});
    return (lighter + 0.05) / (darker + 0.05);
}

}
