/*
 * Computes where chips, folds, marks and ghosts go on the lines that meet a rectangle, anew at
 * each call. `placement` turns the rectangle into a text range and hands it to a `Placer`, which
 * walks the overlay's lists and gives out the room. Annotations of one paragraph share a
 * `Paragraph` record, whose edges move as room is taken, so the order of placing decides who gets
 * it. `markRows` then sorts the marks' rows by severity.
 */
#include "BrovikText/Annotations/Placement.h"

#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikText/Annotations/Overlay.h"
#include "BrovikText/Ruler/LineNumberRuler.h"

#include <map>

using namespace Platform;
using namespace BrovikKit::Text;
using Placement = BrovikTextAnnotationPlacement;

// At 26 points the scale is 2 and the annotations' font has 24 points. The remaining sizes are
// initialised from `scale`, so it must stay declared before them.
AnnotationMetrics::AnnotationMetrics(const Font& textFont)
    : scale(textFont.size / 13)
    , font(BrovikKit::Fonts::system(12 * scale))
{
}

namespace {

constexpr double rightMargin = 16;

/// A chip or a label leaves a point free above and below it.
CGRect within(const CGRect& line, double x, double width)
{
    // A line at 20 that is 18 high gives 21 and 16.
    return {x, line.minY() + 1, width, std::max(1.0, line.height() - 2)};
}

/// Places the annotations of some lines, once. What comes first takes room from what comes later.
class Placer {
public:
    Placer(const BrovikTextAnnotationOverlay& overlay, TextRange lines, double baseline)
        : m_overlay(overlay)
        , m_lines(lines)
        , m_baseline(baseline)
    {
    }

    // Chips go first because they move `chipEdge`, and folds go before marks because they move
    // `labelStart`: labels depend on both. Call it once, as the result is moved out.
    Placement place()
    {
        for (qsizetype index = 0; index < std::ssize(m_overlay.chips); ++index)
            placeChip(index);
        placeFolds();
        for (qsizetype index = 0; index < std::ssize(m_overlay.marks); ++index)
            placeMark(index);
        for (qsizetype index = 0; index < std::ssize(m_overlay.ghosts); ++index)
            placeGhost(index);
        return std::move(m_placed);
    }

private:
    struct Paragraph : BrovikTextGhostRoom::ParagraphGeometry {
        double chipEdge; ///< where its next chip ends
        double labelStart; ///< where its next label begins
        int ghostCount = 0;
    };

    /// Null for a place that is hidden or belongs to other lines.
    Paragraph* paragraphAt(qsizetype index)
    {
        // An index beyond the text counts as its end. `m_end` itself is let through below, so an
        // annotation at the very end of the text can have a place.
        index = std::clamp<qsizetype>(index, 0, m_textLength);
        if (index < m_start || index > m_end || m_overlay.room.hides(index))
            return nullptr;
        const auto geometry = BrovikTextGhostRoom::paragraphGeometry(index, m_view);
        if (!geometry)
            return nullptr;
        const Paragraph fresh{*geometry, m_rightLimit, geometry->textEndX + m_metrics.gapAfterText};
        // An existing record wins over `fresh`, so room that was taken stays taken. Map nodes do
        // not move, so the pointer holds while other paragraphs are added.
        return &m_paragraphs.try_emplace(geometry->paragraphs.start, fresh).first->second;
    }

    double paddedWidth(const QString& text, double padding) const
    {
        // Text 40.3 wide with a padding of 8 gives 57.
        return std::ceil(lineWidth(text, m_metrics.font) + 2 * padding);
    }

    // Chips fill the first line from the right. At 13 points and with the edge at 784, a chip 57
    // wide takes 727 to 784, and the next one ends at 723.
    void placeChip(qsizetype index)
    {
        const Chip& chip = m_overlay.chips[index];
        Paragraph* const paragraph = paragraphAt(chip.characterIndex);
        if (!paragraph)
            return;
        const double width = paddedWidth(chip.text, m_metrics.chipPadding);
        m_placed.chips.push_back({index, within(paragraph->firstLine, paragraph->chipEdge - width, width)});
        paragraph->chipEdge -= width + m_metrics.gapBetween;
    }

    /// Folds that are in order are found by halves, and those within folded text are passed over.
    void placeFolds()
    {
        const std::vector<Fold>& folds = m_overlay.folds;
        // Without order there is nothing to search by, so each fold is tried, and `paragraphAt`
        // turns down the hidden ones and those of other lines.
        if (!m_overlay.foldsInOrder()) {
            for (qsizetype index = 0; index < std::ssize(folds); ++index)
                placeFold(index);
            return;
        }
        auto fold = std::ranges::lower_bound(folds, m_start, {}, &Fold::lineStart);
        while (fold != folds.end() && fold->lineStart <= m_end) {
            if (const auto hidden = m_overlay.room.folded.rangeHiding(fold->lineStart, m_textLength))
                fold = std::ranges::lower_bound(fold + 1, folds.end(), hidden->end(), {}, &Fold::lineStart);
            else
                placeFold(fold++ - folds.begin());
        }
    }

    void placeFold(qsizetype index)
    {
        const Fold& fold = m_overlay.folds[index];
        Paragraph* const paragraph = paragraphAt(fold.lineStart);
        if (!paragraph)
            return;
        Placement::Fold placed{index, paragraph->firstLine};
        if (fold.isFolded) {
            // The row is the first line, but the chip stands behind the last one, where labels go
            // too. They have to begin after it.
            placed.chip = within(paragraph->lastLine, std::floor(paragraph->textEndX + m_metrics.gapAfterText),
                paddedWidth(m_overlay.foldWords(index).chipText, m_metrics.chipPadding));
            paragraph->labelStart = placed.chip->maxX() + m_metrics.gapBetween;
        }
        m_placed.folds.push_back(placed);
    }

    // The mark's own line and its underline are placed separately, so an underline that reaches
    // into these lines is kept even if the mark's paragraph is elsewhere. A mark with neither is
    // left out.
    void placeMark(qsizetype index)
    {
        const LineMark& mark = m_overlay.marks[index];
        Placement::Mark placed{index};
        if (Paragraph* const paragraph = paragraphAt(mark.characterIndex)) {
            placed.row = paragraph->firstLine;
            if (!BrovikKit::Native::TextView::showsLineNumbers(m_view))
                placed.dot = dot(paragraph->firstLine);
            if (!mark.label.isEmpty())
                placed.label = takeLabelRoom(*paragraph, mark.label);
        }
        if (mark.underline)
            placed.underlines = underlines(mark.underline->intersected(m_lines));
        if (placed.row || !placed.underlines.empty())
            m_placed.marks.push_back(std::move(placed));
    }

    /// In the middle of the margin before the text.
    CGRect dot(const CGRect& line) const
    {
        const double margin = m_view.inset().width + LayoutManager::padding;
        const double size = std::max(2.0, std::min({margin - 4, line.height() - 4, m_metrics.largestDot}));
        return CGRect::around({margin / 2, line.midY()}, {size, size});
    }

    std::optional<CGRect> takeLabelRoom(Paragraph& paragraph, const QString& text) const
    {
        // Chips stand on the first line and labels on the last, so they compete only where both
        // are the same line.
        const bool meetsChips = paragraph.firstLine == paragraph.lastLine;
        const double room = (meetsChips ? paragraph.chipEdge : m_rightLimit) - paragraph.labelStart;
        if (room < m_metrics.narrowestLabel)
            return {};
        // A long label is cut to the room. At 13 points, between 600 and a chip edge of 723, a
        // label 150 wide gets 123. The next would begin at 727 and gets none, though its mark
        // keeps its row.
        const double width = std::min(room, paddedWidth(text, m_metrics.labelPadding));
        const CGRect label = within(paragraph.lastLine, paragraph.labelStart, width);
        paragraph.labelStart = label.maxX() + m_metrics.gapBetween;
        return label;
    }

    std::vector<Placement::Underline> underlines(TextRange range) const
    {
        std::vector<Placement::Underline> underlines;
        if (range.isEmpty())
            return underlines;
        for (const CGRect& box : m_view.layoutManager().boxes(range)) {
            // One baseline, that of the first line, serves all boxes. The wave starts one scaled
            // point below it.
            const double top = box.minY() + m_baseline + m_metrics.scale;
            if (!box.isEmpty())
                underlines.push_back({{box.minX(), top, box.width(), m_metrics.waveHeight}, box});
        }
        return underlines;
    }

    void placeGhost(qsizetype index)
    {
        Paragraph* const paragraph = paragraphAt(m_overlay.ghosts[index].characterIndex);
        if (!paragraph)
            return;
        const double height = paragraph->lastLine.height();
        const double above = height * paragraph->ghostCount++;
        const CGRect row(0, paragraph->roomTop() + above, m_view.documentSize().width, height);
        if (above + height <= paragraph->roomHeight + 0.5)
            m_placed.ghosts.push_back({index, row, paragraph->baseline});
    }

    const BrovikTextAnnotationOverlay& m_overlay;
    const TextRange m_lines;
    const double m_baseline;
    // Members are initialised in the order they are declared, and those from here on read ones
    // above them, so they can't be moved freely.
    TextView& m_view = m_overlay.view();
    const qsizetype m_textLength = m_view.storage().length();
    const qsizetype m_start = m_overlay.room.joinedParagraphs(m_lines.start).start;
    // The end of a range is exclusive, so the last paragraph is looked up one character before it.
    // For empty lines the start is used instead.
    const qsizetype m_end = m_overlay.room.joinedParagraphs(std::max(m_lines.start, m_lines.end() - 1)).end();
    const AnnotationMetrics m_metrics{m_view.textFont()};
    const double m_rightLimit = std::floor(m_view.visibleRect().maxX() - rightMargin);

    std::map<qsizetype, Paragraph> m_paragraphs; ///< by their starts
    Placement m_placed;
};

}

Placement BrovikTextAnnotationOverlay::placement(const CGRect& rect) const
{
    if (chips.empty() && marks.empty() && ghosts.empty() && folds.empty())
        return {};
    const std::vector<LineFragment> lines = view().layoutManager().fragments(rect);
    if (lines.empty())
        return {};
    const TextRange range = TextRange::between(lines.front().range.start, lines.back().range.end());
    return Placer(*this, range, lines.front().baseline).place();
}

auto BrovikTextAnnotationOverlay::markRows(const CGRect& rect) const -> std::vector<MarkRow>
{
    std::vector<MarkRow> rows;
    for (const Placement::Mark& mark : placement(rect).marks) {
        if (mark.row)
            rows.push_back({mark.index, marks[mark.index].severity, *mark.row});
    }
    // `performMarkActionAtY` relies on the most severe being last. Marks of equal severity keep
    // their list order.
    std::ranges::stable_sort(rows, {}, &MarkRow::severity);
    return rows;
}
