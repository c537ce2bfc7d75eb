#pragma once

#include "BrovikStudioTokens/Palette.h"
#include "Core/NamedCases.h"

#include <set>

/// How texts of different rank are set apart, and how clearly.
namespace BrovikKit::Studio::Hierarchy {

enum class Level { title, section, content, finePrint };
inline constexpr std::array allLevels{Level::title, Level::section, Level::content, Level::finePrint};

/// As fonts count it.
enum class Weight { regular = 400, medium = 500, semibold = 600, bold = 700 };
/// None for a weight between these.
std::optional<Weight> weightOf(double value);

/// Which of the palette's colours a text has.
enum class Ink { text, dim, quiet };
/// What a text stands on.
enum class Container { band, rule, plain };
/// What stands beside it.
enum class Glyph { controls, chevron, mark, none };

const Tone& tone(Ink ink, const Palette& palette);
const Tone& fill(Container container, const Palette& palette);

/// The look of one rank.
struct Spec {
    double size; ///< points
    Weight weight;
    Ink ink;
    bool isUppercase;
    Container container;
    Glyph glyph;
    double spaceAbove; ///< points

    bool operator==(const Spec&) const = default;
};
const Spec& spec(Level level);

/// The ways in which two looks can differ.
enum class Channel { size, weight, tone, letterCase, container, space, glyph };
constexpr auto caseNames(Channel)
{
    return std::array{"size", "weight", "tone", "letterCase", "container", "space", "glyph"};
}
/// Whether it shows in the arrangement rather than in the letters.
constexpr bool isStructural(Channel channel)
{
    return channel == Channel::container || channel == Channel::space;
}

/// From which difference on people notice it.
namespace Step {
inline constexpr int channels = 3;
inline constexpr double size = 1.2; ///< the larger divided by the smaller
inline constexpr double weight = 200;
inline constexpr double tone = 2; ///< the contrast between the two
inline constexpr double space = 4; ///< points
}

/// How two looks differ.
struct Clarity {
    std::set<Channel> channels; ///< in which people notice it
    double sizeStep, weightStep, toneStep, spaceStep;

    /// Whether nobody takes one for the other: it takes several channels, one of them structural and one of emphasis.
    bool isClear() const;
    /// Whether neither stands out by its weight or its colour.
    bool lacksEmphasis() const;
    bool operator==(const Clarity&) const = default;
};

double toneStep(const Spec& a, const Spec& b, const Palette& palette);
Clarity clarity(const Spec& a, const Spec& b, const Palette& palette);
inline Clarity clarity(Level a, Level b, const Palette& palette)
{
    return clarity(spec(a), spec(b), palette);
}

}
