#pragma once

#include "BrovikEditorModel/FoldedRanges.h"
#include "TextSystem/TextView.h"

/// What annotations change in the layout of a text: folded text vanishes, room opens for ghost lines, and lines that
/// run from right to left move to the right edge. Whoever changes its fields invalidates the layout.
class BrovikTextGhostRoom final : public Platform::LayoutDelegate {
public:
    using TextRange = Platform::TextRange;

    explicit BrovikTextGhostRoom(const Platform::TextStorage& text)
        : m_text(text)
    {
    }

    std::vector<qsizetype> anchors; ///< one for each ghost line, ascending
    BrovikKit::Text::FoldedRanges folded;
    std::optional<double> rightEdge; ///< in the document, with the container's padding

    bool endsWithLineBreak() const { return m_text.length() > 0 && m_text.endsWithEmptyParagraph(); }
    /// Whether a fold hides this place. One outside the text counts as its start or end.
    bool hides(qsizetype index) const;
    /// The ghost lines that show below these paragraphs. A last one without a break takes those behind the text too.
    qsizetype anchorCount(TextRange paragraphs) const;
    /// Those that show below the empty line at the end of the text.
    qsizetype anchorsAtEnd() const;
    /// The paragraph that holds `index`, together with those that hidden breaks join to it.
    TextRange joinedParagraphs(qsizetype index) const;

    /// In document coordinates. Lines are as high as their text, without the room below it.
    struct ParagraphGeometry {
        CGRect firstLine;
        CGRect lastLine;
        double textEndX = 0; ///< the right edge of the last line's text, whichever way it runs
        double baseline = 0; ///< below the top of a line
        double roomHeight = 0;
        TextRange paragraphs;

        double roomTop() const { return lastLine.maxY(); }
    };
    /// Paragraphs that a fold has joined count as one.
    static std::optional<ParagraphGeometry> paragraphGeometry(qsizetype index, Platform::TextView& view);

    std::vector<TextRange> hiddenRanges(TextRange range) const override;
    Adjustment adjustment(const Platform::LineFragment& fragment) const override;

private:
    qsizetype visibleAnchors(qsizetype start, std::optional<qsizetype> end) const;
    bool isSetRightToLeft(qsizetype index) const;

    const Platform::TextStorage& m_text;
};
