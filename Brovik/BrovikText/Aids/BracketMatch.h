#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

/// Where two brackets stand that belong together: (), [] or {}.
struct BracketMatch {
    qsizetype open = 0;
    qsizetype close = 0;

    bool operator==(const BracketMatch&) const = default;

    /// Whether a bracket at that location does not count: in a string or a comment, say. An empty function says no.
    using IsInert = std::function<bool(qsizetype)>;

    /// A partner that is further away is not found.
    static constexpr qsizetype searchLimit = 10'000;

    static std::optional<QChar> closingFor(QChar opening);
    static std::optional<QChar> openingFor(QChar closing);

    /// The pair of the bracket before the caret; of the one behind it only if there is none before.
    static std::optional<BracketMatch> find(QStringView text, qsizetype caret, const IsInert& isInert = {});
    /// For an `IsInert`. The ranges are sorted, and do not overlap.
    static bool rangesContain(std::span<const Platform::TextRange> ranges, qsizetype location);
};

}

/// Thin boxes around the bracket at the caret and around its partner.
namespace BrovikKit::Native::TextView {

/// Without a colour the boxes go.
void showBracketMatch(
    Platform::TextView& view, const std::optional<Color>& color, Text::BracketMatch::IsInert isInert = {});
/// For when `isInert` has other answers; the boxes follow caret and text by themselves.
void refreshBracketMatch(Platform::TextView& view);
/// The pair that has boxes now. None while text is selected.
std::optional<Text::BracketMatch> bracketMatch(const Platform::TextView& view);

}
