#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikText/Ruler/FoldChevronElement.h"

class BrovikTextAnnotationOverlay;

struct BrovikKit::Text::LineNumbers::Colours {
    Platform::Color background; ///< a translucent one tints that of the text view
    Platform::Color number;
    std::optional<Platform::Color> currentNumber; ///< of the line where the selection starts

    bool operator==(const Colours&) const = default;
};

/// The gutter of a text view: from left to right the signs of line marks, the numbers of lines, and the chevrons of
/// folds. It follows edits and scrolling by itself, and is as wide as its numbers need.
class BrovikLineNumberRuler final : public QWidget {
public:
    using Colours = BrovikKit::Text::LineNumbers::Colours;

    explicit BrovikLineNumberRuler(Platform::TextView& textView);
    /// That of the view's scroll view, shown or not; null when it has none.
    static BrovikLineNumberRuler* of(const Platform::TextView& view);

    /// Without any it has the text view's background, and no current line.
    void setColours(const std::optional<Colours>& colours);
    void updateCurrentLine();
    void updateThickness();
    /// 0 where there are no chevrons to show.
    double chevronColumnWidth() const;

    /// Made when it is first needed, then carried across edits.
    const BrovikKit::Text::LineNumbers& lineIndex();

    struct LineRow {
        qsizetype line; ///< counted from 1
        CGRect row; ///< in the document, without the room for ghost lines
    };
    /// Of the lines whose start shows.
    std::vector<LineRow> visibleLineRows();

    /// One for each fold that has something to hide.
    BrovikKit::Accessibility::Elements chevronElements();
    /// After folds have opened or closed. Readers hear only of the chevrons that show: there may be 100,000 others.
    void tellReadersOfFolds();

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;

private:
    void applyEdit(const Platform::TextEdit& edit);
    BrovikKit::Text::TextReader textReader() const;
    BrovikTextAnnotationOverlay* overlay() const;
    Platform::Font numberFont() const;
    double neededThickness();
    qsizetype lineOfSelection();
    void makeChevronElements(const BrovikTextAnnotationOverlay& overlay);

    /// A row of the document, across the ruler.
    CGRect band(const CGRect& row) const;
    void drawBackground(CGContext& context) const;
    void drawAsNumber(
        CGContext& context, const QString& text, double textWidth, const CGColor& color, const CGRect& row) const;
    void drawNumbers(CGContext& context);
    void drawGhostSigns(CGContext& context, const BrovikTextAnnotationOverlay& overlay) const;
    void drawMarkGlyphs(CGContext& context, const BrovikTextAnnotationOverlay& overlay) const;
    void drawChevrons(CGContext& context, const BrovikTextAnnotationOverlay& overlay) const;

    const QPointer<Platform::TextView> m_textView;
    std::optional<Colours> m_colours;
    std::optional<qsizetype> m_currentLine;
    std::optional<BrovikKit::Text::LineNumbers> m_lines;
    Platform::NotificationCenter::Token m_editObservation;

    BrovikKit::Accessibility::StableElements<BrovikFoldChevronElement::Identity, BrovikFoldChevronElement> m_foldCache;
    std::vector<std::shared_ptr<BrovikFoldChevronElement>> m_chevrons;
    std::optional<qsizetype> m_chevronsGeneration; ///< of the folds from which they were made
};

namespace BrovikKit::Native::TextView {

/// A view needs a scroll view for them.
bool showsLineNumbers(const Platform::TextView& view);
void setShowsLineNumbers(Platform::TextView& view, bool shows);

std::optional<Text::LineNumbers::Colours> lineNumberColours(const Platform::TextView& view);
/// They may be set before there is a ruler.
void setLineNumberColours(Platform::TextView& view, const std::optional<Text::LineNumbers::Colours>& colours);

/// Has the ruler measured and drawn anew, as after a change of the font.
void refreshLineNumberRuler(Platform::TextView& view);
/// The ruler does not watch the selection: call this when that has changed.
void updateCurrentLineNumber(Platform::TextView& view);
/// The ruler's right edge, in the coordinates of any widget; none while it is hidden.
std::optional<double> lineNumberRulerEdge(const Platform::TextView& view, const QWidget& in);

}
