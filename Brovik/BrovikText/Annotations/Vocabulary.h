#pragma once

#include "BrovikEditorModel/Edit.h"
#include "BrovikStudioTokens/Palette.h"
#include "Core/NamedCases.h"
#include "Graphics/CGGeometry.h"

#include <variant>

/// What a host can say about the lines of a text view. Each annotation belongs to the paragraph that holds its
/// `characterIndex`, and follows that character across edits.
namespace BrovikKit::Text {

enum class AnnotationTone { neutral, info, success, caution, failure };
/// For words and lines.
Studio::Tone ink(AnnotationTone tone, const Studio::Palette& palette);
/// The translucent tint behind them.
Studio::Tone fill(AnnotationTone tone, const Studio::Palette& palette);

enum class WashTone { selection, quiet, info, success, caution, failure };
Studio::Tone fill(WashTone tone, const Studio::Palette& palette);

/// The more severe is the greater.
enum class MarkSeverity { info, warning, error };
AnnotationTone tone(MarkSeverity severity);

/// A capsule with a few words at the right edge of the view, on its paragraph's first line.
struct Chip {
    qsizetype characterIndex = 0;
    QString text;
    AnnotationTone tone = AnnotationTone::neutral;
    QString accessibilityLabel = text;
    std::function<void()> action;
    /// Runs after `action`, with the chip's frame in the document: a popover can point at it.
    std::function<void(CGRect)> anchoredAction;

    bool isPressable() const { return action || anchoredAction; }
};

/// A sign in the gutter, with words behind the paragraph and a wave under some of its characters if they are wanted.
struct LineMark {
    struct Detail {
        QString label;
        QString value;

        bool operator==(const Detail&) const = default;
    };

    qsizetype characterIndex = 0;
    MarkSeverity severity = MarkSeverity::info;
    QString label;
    std::optional<TextRange> underline; ///< may reach beyond the paragraph
    QString toolTip;
    QString accessibilityLabel;
    std::optional<QString> accessibilityIdentifier;
    QString accessibilityValue; ///< told only together with an identifier
    std::vector<Detail> accessibilityDetails;
    std::function<void()> action; ///< for a press on sign or label
};

enum class GhostLineKind { added, removed };
QString sign(GhostLineKind kind);
AnnotationTone tone(GhostLineKind kind);

/// A line that is not in the text, shown in room of its own below its paragraph.
struct GhostLine {
    using Kind = GhostLineKind;

    qsizetype characterIndex = 0;
    QString text;
    Kind kind = Kind::added;
    QString note; ///< a remark behind the text
    QString accessibilityLabel = sign(kind) + ' ' + text;
};

/// Tints all lines of the paragraphs that the range touches.
struct RangeWash {
    TextRange range;
    WashTone tone = WashTone::selection;

    bool operator==(const RangeWash&) const = default;
};

/// Folds or opens the fold with this index.
struct ToggleFold {
    qsizetype index;
    bool operator==(const ToggleFold&) const = default;
};
/// Opens all folds that hide some of a range, or a caret.
struct RevealRange {
    TextRange range;
    bool operator==(const RevealRange&) const = default;
};
using FoldRequest = std::variant<ToggleFold, RevealRange>;

constexpr auto caseNames(AnnotationTone)
{
    return std::array{"neutral", "info", "success", "caution", "failure"};
}
constexpr auto caseNames(WashTone)
{
    return std::array{"selection", "quiet", "info", "success", "caution", "failure"};
}
constexpr auto caseNames(MarkSeverity)
{
    return std::array{"info", "warning", "error"};
}
constexpr auto caseNames(GhostLineKind)
{
    return std::array{"added", "removed"};
}

}
