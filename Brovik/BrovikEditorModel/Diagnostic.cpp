/*
 * Orders diagnostics, carries them across edits and looks them up by place, range or rotor. The
 * searches by index share one linear scan, `findIndex`, which returns the first match from
 * whichever end it starts at. Both `step` functions therefore mean "nearest" only on a list in
 * `sorted` order. Nothing is kept between calls.
 */
#include "BrovikEditorModel/Diagnostic.h"

namespace BrovikKit::Text {

using Severity = Diagnostic::Severity;
using Rotor = Diagnostic::Rotor;

namespace {

/// The first or the last index of the list that `fits`.
std::optional<qsizetype> findIndex(const Diagnostic::List& diagnostics, bool forward, auto fits)
{
    const qsizetype count = std::ssize(diagnostics);
    for (qsizetype i = 0; i < count; ++i) {
        const qsizetype index = forward ? i : count - 1 - i;
        if (fits(index))
            return index;
    }
    return {};
}

bool holdsOrEndsAt(TextRange range, qsizetype location)
{
    return range.start <= location && location <= range.end();
}

bool touches(TextRange problem, TextRange range)
{
    // An empty problem shares no character with anything, so it is tested as a place: at 5 it
    // touches both {0, 5} and {5, 3}, while {5, 2} touches only the second.
    return problem.length <= 0 ? holdsOrEndsAt(range, problem.start)
                               : problem.start < range.end() && range.start < problem.end();
}

}

bool Diagnostic::precedes(const Diagnostic& a, const Diagnostic& b)
{
    // At one start the error comes first, so `atLocation` prefers it to a warning there.
    return std::tie(a.range.start, a.severity, a.range.length, a.message)
        < std::tie(b.range.start, b.severity, b.range.length, b.message);
}

Diagnostic::List Diagnostic::sorted(List diagnostics)
{
    std::ranges::stable_sort(diagnostics, precedes);
    return diagnostics;
}

Diagnostic::List Diagnostic::adjusted(List diagnostics, const Edit& edit)
{
    // Has to run before the ranges move, because `breaks` compares with places in the old text.
    std::erase_if(diagnostics, [&](const Diagnostic& diagnostic) { return edit.breaks(diagnostic.range); });
    for (Diagnostic& diagnostic : diagnostics)
        diagnostic.range = edit.adjusted(diagnostic.range);
    return diagnostics;
}

std::optional<Diagnostic> Diagnostic::atLocation(qsizetype location, const List& diagnostics)
{
    const auto index
        = findIndex(diagnostics, true, [&](qsizetype i) { return holdsOrEndsAt(diagnostics[i].range, location); });
    return index ? std::optional(diagnostics[*index]) : std::nullopt;
}

std::optional<qsizetype> Diagnostic::indexOfRange(TextRange range, const List& diagnostics)
{
    return findIndex(diagnostics, true, [&](qsizetype i) { return diagnostics[i].range == range; });
}

std::optional<Diagnostic::Step> Diagnostic::step(qsizetype location, bool forward, const List& diagnostics)
{
    if (diagnostics.empty())
        return {};
    // The comparison is strict, so stepping from a diagnostic's own start leaves it. With starts
    // 2, 7 and 9, forward from 7 gives 9, and from 9 wraps to 2.
    const auto found = findIndex(diagnostics, forward, [&](qsizetype i) {
        return forward ? diagnostics[i].range.start > location : diagnostics[i].range.start < location;
    });
    const qsizetype index = found.value_or(forward ? 0 : std::ssize(diagnostics) - 1);
    return Step{index, diagnostics[index], !found};
}

std::map<qsizetype, Severity> Diagnostic::worstSeverities(const List& diagnostics, const std::vector<TextRange>& ranges)
{
    std::map<qsizetype, Severity> worst;
    for (const Diagnostic& diagnostic : diagnostics) {
        for (qsizetype i = 0; i < std::ssize(ranges); ++i) {
            if (!touches(diagnostic.range, ranges[i]))
                continue;
            // An entry is made only at the first touch, so ranges without a problem have no key.
            // The smaller value is the worse one.
            Severity& severity = worst.try_emplace(i, diagnostic.severity).first->second;
            severity = std::min(severity, diagnostic.severity);
        }
    }
    return worst;
}

std::optional<Severity> severityOfRawValue(int value)
{
    // Checked before the cast, as `appearance` uses the severity as an array index.
    return value >= 0 && value <= int(Severity::information) ? std::optional(Severity(value)) : std::nullopt;
}

Diagnostic::Appearance appearance(Severity severity)
{
    using enum Diagnostic::Appearance::Shape;
    using enum Diagnostic::Appearance::Tone;
    // The entries must stay in the order of the enum.
    const Diagnostic::Appearance appearances[]{
        {disc, danger, "Error"}, {triangle, caution, "Warning"}, {ring, calm, "Information"}};
    return appearances[int(severity)];
}

QString title(Rotor rotor)
{
    // Indexed by the rotor's value, so this order is bound to the enum too.
    return std::array{"Problems", "Errors", "Warnings"}[int(rotor)];
}

bool includes(Rotor rotor, Severity severity)
{
    // Information is reached only through the problems rotor.
    return rotor == Rotor::problems || severity == (rotor == Rotor::errors ? Severity::error : Severity::warning);
}

std::optional<qsizetype> step(
    Rotor rotor, std::optional<qsizetype> current, bool forward, const Diagnostic::List& diagnostics)
{
    // Without a current index each included diagnostic fits, and the direction alone picks first
    // or last.
    return findIndex(diagnostics, forward, [&](qsizetype i) {
        return includes(rotor, diagnostics[i].severity) && (!current || (forward ? i > *current : i < *current));
    });
}

}
