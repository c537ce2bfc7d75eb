#pragma once

#include "BrovikEditorModel/Edit.h"
#include "Core/NamedCases.h"

#include <map>

namespace BrovikKit::Text {

/// A problem that a host has found in a text.
struct Diagnostic {
    /// The more severe is the smaller.
    enum class Severity { error, warning, information };

    /// How shape and tone are drawn is up to the host.
    struct Appearance {
        enum class Shape { disc, triangle, ring };
        enum class Tone { danger, caution, calm };

        Shape shape;
        Tone tone;
        QString word;

        bool operator==(const Appearance&) const = default;
    };

    /// A list through which a screen reader steps.
    enum class Rotor { problems, errors, warnings };

    TextRange range;
    Severity severity = Severity::error;
    QString message;

    bool operator==(const Diagnostic&) const = default;

    using List = std::vector<Diagnostic>;

    /// The order in which they are shown: by place, severity, length and message.
    static bool precedes(const Diagnostic& a, const Diagnostic& b);
    static List sorted(List diagnostics);
    /// Without those that the edit has broken.
    static List adjusted(List diagnostics, const Edit& edit);

    /// The first one whose range holds `location`, its end included.
    static std::optional<Diagnostic> atLocation(qsizetype location, const List& diagnostics);
    static std::optional<qsizetype> indexOfRange(TextRange range, const List& diagnostics);

    struct Step;
    /// The next or the previous one in a sorted list, around its end if need be.
    static std::optional<Step> step(qsizetype location, bool forward, const List& diagnostics);

    /// The worst that touches each of `ranges`, by the range's index. An empty diagnostic touches both of its ends.
    static std::map<qsizetype, Severity> worstSeverities(const List& diagnostics, const std::vector<TextRange>& ranges);
};

struct Diagnostic::Step {
    qsizetype index;
    Diagnostic diagnostic;
    bool wrapped;
};

std::optional<Diagnostic::Severity> severityOfRawValue(int value);
Diagnostic::Appearance appearance(Diagnostic::Severity severity);

QString title(Diagnostic::Rotor rotor);
bool includes(Diagnostic::Rotor rotor, Diagnostic::Severity severity);
/// The index of the rotor's next or previous diagnostic; without a current one, of its first or last. Stops at the
/// ends.
std::optional<qsizetype> step(
    Diagnostic::Rotor rotor, std::optional<qsizetype> current, bool forward, const Diagnostic::List& diagnostics);

constexpr auto caseNames(Diagnostic::Severity)
{
    return std::array{"error", "warning", "information"};
}
constexpr auto caseNames(Diagnostic::Appearance::Shape)
{
    return std::array{"disc", "triangle", "ring"};
}
constexpr auto caseNames(Diagnostic::Appearance::Tone)
{
    return std::array{"danger", "caution", "calm"};
}
constexpr auto caseNames(Diagnostic::Rotor)
{
    return std::array{"problems", "errors", "warnings"};
}

}
