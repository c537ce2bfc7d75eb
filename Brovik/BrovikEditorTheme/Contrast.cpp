/*
 * Measures how well the colours of a theme stand out from what lies beneath them. A fixed list of
 * rules pairs foreground roles with a ground and a least ratio; contrasts() copies it and fills in
 * the ratios of one theme, and contrastFailures() keeps what falls short. Grounds may be
 * translucent, so layered() first blends them onto the background.
 */
#include "BrovikEditorTheme/Theme.h"
#include "BrovikStudioTokens/Tone.h"

namespace BrovikKit::Editor {

using Role = Theme::Role;
using Studio::Tone;

static constexpr double legible = 4.5; // for what has to be read
static constexpr double visible = 3; // for what only has to be noticed

const std::vector<Theme::Contrast>& Theme::contrastRules()
{
    using enum Role;
    static const std::vector<Contrast> rules = [] {
        const std::vector<Role> code{syntaxKeyword, syntaxString, syntaxNumber, syntaxType, syntaxFunction,
            syntaxPunctuation, syntaxHeading, syntaxLink, syntaxEmphasis};
        std::vector<Contrast> rules;
        const auto add = [&rules](const std::vector<Role>& foregrounds, Role ground, double minimum) {
            for (const Role foreground : foregrounds)
                rules.push_back({foreground, ground, 0, minimum});
        };
        add({Role::text}, searchHit, legible);
        add(code, searchHit, legible);
        // Comments are held to the lower limit, here and on the background, so they are left out
        // of the list of code roles.
        add({syntaxComment}, searchHit, visible);
        add({searchHitBorder}, background, visible);
        for (const Role ground : {background, currentLine, selection})
            add({Role::text}, ground, legible);
        add(code, background, legible);
        add({syntaxComment}, background, visible);
        add({gutterText}, gutterBackground, visible);
        add({gutterTextCurrent}, gutterBackground, legible);
        add({cursor, matchingBracket, diagnosticError, diagnosticWarning, diagnosticInfo}, background, visible);
        return rules;
    }();
    return rules;
}

static Tone toneOf(const Theme& theme, Role role)
{
    const auto [red, green, blue, alpha] = theme.colour(role).fractions();
    return {red, green, blue, alpha};
}

/// What is seen of these roles, each laid over the one before it, on the theme's background.
static Tone layered(const Theme& theme, std::initializer_list<Role> roles)
{
    // A translucent background needs something beneath it too: black for a dark theme, white for a
    // light one.
    Tone seen = toneOf(theme, Role::background).over(Tone::gray(theme.isDark ? 0 : 1, 1));
    for (const Role role : roles)
        seen = toneOf(theme, role).over(seen);
    return seen;
}

std::vector<Theme::Contrast> Theme::contrasts() const
{
    std::vector<Contrast> measured = contrastRules();
    for (Contrast& contrast : measured)
        contrast.ratio = Studio::contrastRatio(toneOf(*this, contrast.foreground), layered(*this, {contrast.ground}));
    return measured;
}

std::vector<Theme::Contrast> Theme::contrastFailures() const
{
    std::vector<Contrast> failures = contrasts();
    std::erase_if(failures, [](const Contrast& contrast) { return contrast.passes(); });
    return failures;
}

std::array<Theme::Contrast, 2> Theme::layeredContrasts() const
{
    const auto measure = [this](Role lower, Role upper, Role ground) {
        // The order counts, as the upper role is blended over the lower. The light selection has
        // an alpha of 0x40, about a quarter, so a search hit beneath it still shows.
        const double ratio = Studio::contrastRatio(toneOf(*this, Role::text), layered(*this, {lower, upper}));
        // The ground is just a label here: the first entry names currentLine, though the ratio is
        // taken on the search hit above it.
        return Contrast{Role::text, ground, ratio, legible};
    };
    return {measure(Role::currentLine, Role::searchHit, Role::currentLine),
        measure(Role::searchHit, Role::selection, Role::selection)};
}

double Theme::searchHitContrast() const
{
    // Without further roles the ground is the background alone.
    return Studio::contrastRatio(toneOf(*this, Role::searchHit), layered(*this, {}));
}

}
