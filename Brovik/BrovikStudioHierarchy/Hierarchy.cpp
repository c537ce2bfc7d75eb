/*
 * Defines the look of each rank and measures how clearly two looks differ. `clarity` works out the
 * steps in size, weight, tone and space, and keeps as channels those that reach their threshold,
 * along with plain differences in case, container and glyph. `isClear` then judges that set alone.
 */
#include "BrovikStudioHierarchy/Hierarchy.h"

#include <algorithm>
#include <cmath>

namespace BrovikKit::Studio::Hierarchy {

std::optional<Weight> weightOf(double value)
{
    // The comparison is exact, so 450 gives none rather than the nearest weight.
    for (const Weight weight : {Weight::regular, Weight::medium, Weight::semibold, Weight::bold})
        if (int(weight) == value)
            return weight;
    return {};
}

const Tone& tone(Ink ink, const Palette& palette)
{
    return ink == Ink::text ? palette.text : ink == Ink::dim ? palette.dim : palette.quiet;
}

const Tone& fill(Container container, const Palette& palette)
{
    return container == Container::band ? palette.headerBand : palette.surface;
}

const Spec& spec(Level level)
{
    // Indexed by Level, so the rows have to stay in its order.
    static constexpr Spec specs[]{
        {15, Weight::semibold, Ink::text, false, Container::band, Glyph::controls, 4},
        {12, Weight::bold, Ink::dim, false, Container::rule, Glyph::chevron, 24},
        {13, Weight::regular, Ink::text, false, Container::plain, Glyph::none, 8},
        {12, Weight::regular, Ink::quiet, false, Container::plain, Glyph::mark, 4},
    };
    return specs[int(level)];
}

bool Clarity::isClear() const
{
    return int(channels.size()) >= Step::channels && std::ranges::any_of(channels, isStructural) && !lacksEmphasis();
}

bool Clarity::lacksEmphasis() const
{
    return !channels.contains(Channel::weight) && !channels.contains(Channel::tone);
}

double toneStep(const Spec& a, const Spec& b, const Palette& palette)
{
    // Each ink is taken over the fill of its own container, and the two results are compared with
    // each other, not with their backgrounds.
    const auto seen = [&](const Spec& spec) { return tone(spec.ink, palette).over(fill(spec.container, palette)); };
    return contrastRatio(seen(a), seen(b));
}

Clarity clarity(const Spec& a, const Spec& b, const Palette& palette)
{
    Clarity clarity{
        .channels = {},
        .sizeStep = std::max(a.size, b.size) / std::min(a.size, b.size),
        .weightStep = std::abs(double(a.weight) - double(b.weight)),
        .toneStep = toneStep(a, b, palette),
        .spaceStep = std::abs(a.spaceAbove - b.spaceAbove),
    };
    // Title against section: 15 / 12 = 1.25 is noticed, a weight step of 100 is not, while
    // container, space and glyph differ. With no weight channel, the pair is clear only if the
    // tone step reaches 2.
    const std::pair<Channel, bool> differences[]{
        {Channel::size, clarity.sizeStep >= Step::size},
        {Channel::weight, clarity.weightStep >= Step::weight},
        {Channel::tone, clarity.toneStep >= Step::tone},
        {Channel::letterCase, a.isUppercase != b.isUppercase},
        {Channel::container, a.container != b.container},
        {Channel::space, clarity.spaceStep >= Step::space},
        {Channel::glyph, a.glyph != b.glyph},
    };
    for (const auto& [channel, isNoticed] : differences)
        if (isNoticed)
            clarity.channels.insert(channel);
    return clarity;
}

}
