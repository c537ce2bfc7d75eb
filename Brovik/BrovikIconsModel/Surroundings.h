#pragma once

#include "BrovikIconsModel/File/Glyph.h"
#include "BrovikStudioTokens/Tone.h"
#include "Core/NamedCases.h"

namespace BrovikKit::Icons {

using Studio::Tone;

enum class Ground { light, dark };
constexpr auto caseNames(Ground)
{
    return std::array{"light", "dark"};
}

/// Where a picture with colours of its own is seen, and how strong it has to be there.
struct Surroundings {
    Ground ground = Ground::light;
    std::optional<Tone> background{}; ///< what lies behind the picture, where that is known
    bool increasesContrast = false;

    /// The line around a picture of colour `sheet`, where it would not stand out without one.
    std::optional<Tone> edgeAround(const Tone& sheet) const;
    /// As a part of the picture's side.
    double edgeWidth() const { return increasesContrast ? 0.04375 : 0.035; }

    /// Colours are darker and lines wider for more contrast.
    Tone strengthened(const Tone& sheet) const;
    File::Glyph strengthened(File::Glyph glyph) const;

    bool operator==(const Surroundings&) const = default;
};

/// White or black, whichever stands out more, where `sheet` has a contrast below 3 on `background`.
std::optional<Tone> edge(const Tone& sheet, const Tone& background);

inline constexpr Tone white{1, 1, 1, 1};
inline constexpr Tone black{0, 0, 0, 1};

constexpr Tone darkened(const Tone& tone, double factor)
{
    return {tone.red * factor, tone.green * factor, tone.blue * factor, 1};
}
inline Tone lightened(const Tone& tone, double part)
{
    return white.withAlpha(part).over(tone);
}

}
