#pragma once

#include "Core/Json.h"
#include "Core/TextOrder.h"

#include <map>

namespace BrovikKit::Editor {

/// The colours of a code editor. A host keeps themes as JSON, wherever it likes.
struct Theme {
    struct Colour {
        quint8 red = 0;
        quint8 green = 0;
        quint8 blue = 0;
        quint8 alpha = 255;

        Colour() = default;
        /// From 0xRRGGBB; higher bits do not count.
        constexpr explicit Colour(quint32 hex, quint8 alpha = 255)
            : red(quint8(hex >> 16))
            , green(quint8(hex >> 8))
            , blue(quint8(hex))
            , alpha(alpha)
        {
        }

        /// Reads "#RRGGBB" and "#RRGGBBAA", in capitals or not.
        static std::optional<Colour> parse(const QString& text);
        /// The same the other way, without the alpha of an opaque colour.
        QString hex() const;
        /// Red, green, blue and alpha from 0 to 1.
        std::array<double, 4> fractions() const;

        bool operator==(const Colour&) const = default;
    };

    /// All that an editor paints.
    enum class Role {
        background,
        text,
        selection,
        currentLine,
        cursor,
        gutterBackground,
        gutterText,
        gutterTextCurrent,
        indentGuide,
        whitespaceMarker,
        matchingBracket,
        foldChip,
        diagnosticError,
        diagnosticWarning,
        diagnosticInfo,
        searchHit,
        searchHitBorder,
        syntaxKeyword,
        syntaxString,
        syntaxNumber,
        syntaxComment,
        syntaxType,
        syntaxFunction,
        syntaxPunctuation,
        syntaxHeading,
        syntaxLink,
        syntaxEmphasis,
    };

    /// How well one role stands out from another that lies beneath.
    struct Contrast {
        Role foreground;
        Role ground;
        double ratio; ///< from 1, not at all, to 21
        double minimum;

        bool passes() const { return ratio >= minimum; }
        bool operator==(const Contrast&) const = default;
    };

    /// Colours by the names of their roles. Some may be missing, and names that mean nothing here are kept.
    using Colours = std::map<QString, Colour, Platform::CanonicalLess>;

    QString name;
    bool isDark = false;
    Colours colours;

    Theme() = default;
    Theme(const QString& name, bool isDark, const std::map<Role, Colour>& colours);

    static const Theme& light();
    static const Theme& dark();

    /// What to paint a role with: its colour, else that of text, else black or white.
    Colour colour(Role role) const;
    /// The same theme with another colour.
    Theme setting(Role role, Colour colour) const;
    std::vector<Role> missingRoles() const;

    /// What a theme is measured by; the ratios are 0 here.
    static const std::vector<Contrast>& contrastRules();
    /// All rules, measured.
    std::vector<Contrast> contrasts() const;
    std::vector<Contrast> contrastFailures() const;
    /// Text on a search hit in the current line, and on a selection over a search hit.
    std::array<Contrast, 2> layeredContrasts() const;
    /// How well a search hit stands out from the background.
    double searchHitContrast() const;

    bool operator==(const Theme&) const = default;
};

constexpr auto caseNames(Theme::Role)
{
    return std::array{"background", "text", "selection", "currentLine", "cursor", "gutterBackground", "gutterText",
        "gutterTextCurrent", "indentGuide", "whitespaceMarker", "matchingBracket", "foldChip", "diagnosticError",
        "diagnosticWarning", "diagnosticInfo", "searchHit", "searchHitBorder", "syntaxKeyword", "syntaxString",
        "syntaxNumber", "syntaxComment", "syntaxType", "syntaxFunction", "syntaxPunctuation", "syntaxHeading",
        "syntaxLink", "syntaxEmphasis"};
}

size_t qHash(Theme::Colour colour, size_t seed = 0);
size_t qHash(const Theme& theme, size_t seed = 0);

/// The role for what a highlighter calls "keyword", "string" and so on; none for plain text and for unknown kinds.
std::optional<Theme::Role> forSyntaxKind(const QString& kindName);

void decode(const Platform::JsonDecoder& json, Theme::Colour& colour);
void decode(const Platform::JsonDecoder& json, Theme& theme);
Platform::JsonValue encode(const Theme& theme);

}
