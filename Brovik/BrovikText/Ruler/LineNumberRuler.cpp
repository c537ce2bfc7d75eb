/*
 * Draws the gutter beside a text view and handles presses in it, reading the view, its layout and
 * its annotation overlay afresh each time. An edit of characters updates the line index, drops the
 * cached current line and the generation of the chevron elements, and then measures the width
 * again. Painting never resizes: it queues that when the width no longer fits. The functions at
 * the end take any text view and reach its ruler through the scroll view. Colours are kept with
 * the view, where the ruler's constructor picks them up.
 */
#include "BrovikText/Ruler/LineNumberRuler.h"

#include "BrovikCore/Accessibility/Interfaces.h"
#include "BrovikCore/Drawing/Colors.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikText/Annotations/Drawing.h"
#include "BrovikText/Annotations/Overlay.h"
#include "TextSystem/TextScrollView.h"
#include "Views/Symbol.h"
#include "Views/WidgetDrawing.h"

#include <QMouseEvent>

using namespace Platform;
using namespace BrovikKit::Text;
namespace Accessibility = BrovikKit::Accessibility;
using Overlay = BrovikTextAnnotationOverlay;

namespace {

constexpr double numberScale = 0.85; ///< of the text's font
constexpr int fewestDigits = 3;
constexpr double markColumnWidth = 12;
constexpr double gapAfterNumbers = 8;
constexpr double chevronMargin = 8; ///< what the column has more than the numbers' size
constexpr double largestMark = 8;

/// Of a glyph that keeps two points clear on each side.
double sideWithin(double room)
{
    // Room of 14 gives 10, and room of 5 gives 2 instead of 1.
    return std::max(2.0, room - 4);
}

}

BrovikLineNumberRuler::BrovikLineNumberRuler(TextView& textView)
    : m_textView(&textView)
    , m_colours(BrovikKit::Native::TextView::lineNumberColours(textView))
    , m_editObservation(textView.storage().observeDidProcess([this](const TextEdit& edit) { applyEdit(edit); }))
{
    Accessibility::setRole(*this, QAccessible::Grouping);
    Accessibility::setLabel(*this, tr("Line numbers"));
    // Given as a function, so that the elements come from the folds there are when it is called.
    Accessibility::setElements(*this, [this] { return chevronElements(); });
}

BrovikLineNumberRuler* BrovikLineNumberRuler::of(const TextView& view)
{
    // A scroll view may hold a ruler of another class, for which this is null too.
    return view.scrollView() ? dynamic_cast<BrovikLineNumberRuler*>(view.scrollView()->ruler()) : nullptr;
}

Overlay* BrovikLineNumberRuler::overlay() const
{
    return m_textView ? m_textView->aid<Overlay>() : nullptr;
}

// Following the text

TextReader BrovikLineNumberRuler::textReader() const
{
    // The reader keeps a reference to the storage, so it needs a live view when it is made and
    // must not outlive it.
    return [&text = m_textView->storage()](TextRange range) { return text.text(range); };
}

const LineNumbers& BrovikLineNumberRuler::lineIndex()
{
    // An index made late reads the text as it is by then, so edits before that need not be
    // recorded.
    if (!m_lines)
        m_lines = m_textView ? LineNumbers(m_textView->storage().length(), textReader()) : LineNumbers();
    return *m_lines;
}

void BrovikLineNumberRuler::applyEdit(const TextEdit& edit)
{
    // A change of attributes, such as colours, moves no line start.
    if (!edit.changesCharacters)
        return;
    // The edit may have moved the selection to another line, or folds to other starts and numbers.
    // Both caches are filled again when next needed.
    m_currentLine.reset();
    m_chevronsGeneration.reset();
    // This has to come before updateThickness, which takes the number of digits from the index:
    // going from 999 to 1000 lines needs one digit more.
    if (m_lines)
        m_lines->update(edit.range, edit.changeInLength, m_textView->storage().length(), textReader());
    updateThickness();
    update();
}

void BrovikLineNumberRuler::setColours(const std::optional<Colours>& colours)
{
    // The exchange stores the new colours and compares the old ones, so setting equal colours
    // draws nothing.
    if (std::exchange(m_colours, colours) == colours)
        return;
    // Without a colour for the current number, updateCurrentLine returns early and the cached line
    // can fall behind. New colours may make it visible, so it has to be found again.
    m_currentLine.reset();
    update();
}

qsizetype BrovikLineNumberRuler::lineOfSelection()
{
    // Uses the view without a check: callers make sure that it is there.
    return lineIndex().line(m_textView->selection().start);
}

void BrovikLineNumberRuler::updateCurrentLine()
{
    if (!m_textView || !m_colours || !m_colours->currentNumber)
        return;
    const qsizetype line = lineOfSelection();
    // Redraws only when the selection has come to another line, not for moves within one.
    if (std::exchange(m_currentLine, line) != line)
        update();
}

// Measures

Font BrovikLineNumberRuler::numberFont() const
{
    return BrovikKit::Fonts::monospacedDigits(m_textView->textFont().size * numberScale);
}

double BrovikLineNumberRuler::chevronColumnWidth() const
{
    const Overlay* const folding = overlay();
    const bool hasChevrons = folding && folding->showsChevrons && !folding->folds.empty();
    // A number font of size 10.2 gives a column of ceil(18.2) = 19.
    return hasChevrons ? std::ceil(numberFont().size + chevronMargin) : 0;
}

double BrovikLineNumberRuler::neededThickness()
{
    // Room for at least three digits keeps the width steady while a short text grows. With digits
    // 7 wide, a text of 1200 lines needs 12 + 28 + 8 = 48, and 67 with a chevron column of 19.
    const double numbers = std::max(lineIndex().digitCount(), fewestDigits) * lineWidth("0", numberFont());
    return markColumnWidth + std::ceil(numbers) + gapAfterNumbers + chevronColumnWidth();
}

void BrovikLineNumberRuler::updateThickness()
{
    // The thickness belongs to the scroll view, so a ruler that is not installed there must leave
    // it alone. That `of` returns this ruler also proves that there is a scroll view for the calls
    // that follow.
    if (m_textView && of(*m_textView) == this && m_textView->scrollView()->rulerThickness() != neededThickness())
        m_textView->scrollView()->setRulerThickness(neededThickness());
}

std::vector<BrovikLineNumberRuler::LineRow> BrovikLineNumberRuler::visibleLineRows()
{
    std::vector<LineRow> rows;
    if (!m_textView)
        return rows;
    const LineNumbers& lines = lineIndex();
    const FoldedRanges& folded = overlay() ? overlay()->room.folded : FoldedRanges::none();
    for (const LineFragment& fragment : m_textView->layoutManager().fragments(m_textView->visibleRect())) {
        const CGRect row(fragment.rect.origin, {fragment.rect.width(), fragment.textHeight});
        // A fragment may begin in folded text, so its first visible place counts; if all of it is
        // hidden it gets no row. An empty fragment has no character to look for, so its own start
        // is taken.
        const auto start
            = fragment.range.isEmpty() ? fragment.range.start : folded.firstVisibleLocation(fragment.range);
        // Leaves out the further rows of a wrapped line: one that wraps into three rows gets its
        // number at the first.
        if (start && lines.isLineStart(*start))
            rows.push_back({lines.line(*start), row});
    }
    return rows;
}

CGRect BrovikLineNumberRuler::band(const CGRect& row) const
{
    // The text view's widget coordinates are used as the ruler's own, which holds only while the
    // tops of both widgets are level. mousePressEvent relies on the same when it goes the other
    // way.
    return {0, m_textView->toWidget(row).minY(), double(width()), row.height()};
}

// Drawing

void BrovikLineNumberRuler::paintEvent(QPaintEvent* event)
{
    if (!m_textView)
        return;
    if (neededThickness() != width()) // the font has changed; nothing may be resized while it is painted
        QMetaObject::invokeMethod(this, &BrovikLineNumberRuler::updateThickness, Qt::QueuedConnection);
    drawOnWidget(*this, *event, [this](CGContext& context) {
        // The order matters: ghost lines fill their band across the whole ruler, so they come
        // right after the background, and the glyphs of marks and folds go on top.
        const Overlay* const annotations = overlay();
        drawBackground(context);
        if (annotations)
            drawGhostSigns(context, *annotations);
        drawNumbers(context);
        if (annotations) {
            drawMarkGlyphs(context, *annotations);
            drawChevrons(context, *annotations);
        }
    });
}

void BrovikLineNumberRuler::drawBackground(CGContext& context) const
{
    context.setFill(m_textView->colors().background.in(m_textView->palette()));
    context.fill(context.clipBox());
    if (m_colours) {
        context.setFill(m_colours->background.in(m_textView->palette()));
        context.fill(context.clipBox());
    }
}

void BrovikLineNumberRuler::drawAsNumber(
    CGContext& context, const QString& text, double textWidth, const CGColor& color, const CGRect& row) const
{
    const Font font = numberFont();
    // Texts end at one right edge. In a ruler 67 wide with a chevron column of 19 that edge is 67
    // - 19 - 8 = 40, so a text 14 wide starts at 26.
    const double right = width() - chevronColumnWidth() - gapAfterNumbers;
    context.draw(StyledText(text, font, color), {right - textWidth, centeredBaseline(font, band(row))});
}

void BrovikLineNumberRuler::drawNumbers(CGContext& context)
{
    const Color plain = m_colours ? m_colours->number : BrovikKit::Colors::secondaryLabel();
    const Color current = m_colours ? m_colours->currentNumber.value_or(plain) : plain;
    if (!m_currentLine)
        m_currentLine = lineOfSelection();
    // All digits of this font are equally wide, so one measurement serves for every number.
    const double digitWidth = lineWidth("0", numberFont());
    for (const auto& [line, row] : visibleLineRows()) {
        const QString number = QString::number(line);
        const CGColor color = (line == m_currentLine ? current : plain).in(m_textView->palette());
        drawAsNumber(context, number, double(number.size()) * digitWidth, color, row);
    }
}

void BrovikLineNumberRuler::drawGhostSigns(CGContext& context, const Overlay& overlay) const
{
    if (overlay.ghosts.empty())
        return;
    const auto& colors = overlay.studioPalette();
    for (const auto& ghost : overlay.placement(m_textView->visibleRect()).ghosts) {
        const GhostLine::Kind kind = overlay.ghosts[ghost.index].kind;
        context.setFill(fill(tone(kind), colors).cgColor());
        context.fill(band(ghost.row));
        drawAsNumber(
            context, sign(kind), lineWidth(sign(kind), numberFont()), ink(tone(kind), colors).cgColor(), ghost.row);
    }
}

void BrovikLineNumberRuler::drawMarkGlyphs(CGContext& context, const Overlay& overlay) const
{
    for (const Overlay::MarkRow& mark : overlay.markRows(m_textView->visibleRect())) {
        // A row 20 high gives min(16, 8) = 8, and one 10 high gives 6.
        const double side = std::min(sideWithin(mark.row.height()), largestMark);
        const CGRect square = CGRect::around({markColumnWidth / 2, band(mark.row).midY()}, {side, side});
        drawMarkGlyph(context, mark.severity, square, overlay.studioPalette());
    }
}

void BrovikLineNumberRuler::drawChevrons(CGContext& context, const Overlay& overlay) const
{
    const double column = chevronColumnWidth();
    const CGColor color = BrovikKit::Colors::secondaryLabel().in(m_textView->palette());
    for (const Overlay::ChevronPlacement& chevron : overlay.chevronPlacements(m_textView->visibleRect())) {
        // The glyph has to fit both ways: a row 17 high in a column of 19 gives 13.
        const double side = sideWithin(std::min(chevron.row.height(), column));
        if (const Symbol* const symbol = Symbol::named(chevron.isFolded ? "chevron.forward" : "chevron.down"))
            symbol->draw(
                context, CGRect::around({width() - column / 2, band(chevron.row).midY()}, {side, side}), color);
    }
}

// Presses

void BrovikLineNumberRuler::mousePressEvent(QMouseEvent* event)
{
    Overlay* const annotations = overlay();
    if (!annotations || event->button() != Qt::LeftButton)
        return QWidget::mousePressEvent(event);
    const double x = event->position().x();
    // The overlay is asked in the document's coordinates, so scrolling has to be accounted for
    // first. Only the height matters, hence the 0 for x.
    const double y = m_textView->toDocument({0, event->position().y()}).y;
    if (x <= markColumnWidth && annotations->performMarkActionAtY(y))
        return;
    // Without chevrons the column is 0 wide, and no press inside the ruler gets as far as width().
    if (x >= width() - chevronColumnWidth() && annotations->toggleFoldAtY(y))
        return;
    // The base class ignores the press, which lets it go on to the parent widget.
    QWidget::mousePressEvent(event);
}

void BrovikLineNumberRuler::makeChevronElements(const Overlay& overlay)
{
    std::vector<BrovikFoldChevronElement::Identity> keys;
    for (const Fold& fold : overlay.folds) {
        // A fold that hides nothing has nothing to open or close, so readers get no button for it.
        if (fold.hidden.length > 0)
            keys.push_back({fold.lineStart, lineIndex().line(fold.lineStart)});
    }
    const auto make = [&](int i) { return std::make_shared<BrovikFoldChevronElement>(*this, *m_textView, keys[i]); };
    m_chevrons = m_foldCache.elements(keys, make, [](auto&, int) {});
}

Accessibility::Elements BrovikLineNumberRuler::chevronElements()
{
    const Overlay* const folding = overlay();
    if (!folding || !folding->showsChevrons)
        return {};
    // The exchange stores the new generation as it compares the old one. After an edit the old one
    // is empty, so the elements are made anew even if the folds kept their generation, as their
    // line numbers may have changed.
    if (std::exchange(m_chevronsGeneration, folding->foldGeneration()) != folding->foldGeneration())
        makeChevronElements(*folding);
    // Only those that show can be pointed at.
    const TextRange shown = m_textView->layoutManager().rangeIn(m_textView->visibleRect());
    for (const auto& chevron : m_chevrons) {
        const qsizetype start = chevron->identity.lineStart;
        // A fold within a closed one can lie in the shown range and still be hidden. The others
        // get an empty frame, which spares asking the layout for each, and by which
        // tellReadersOfFolds passes them over.
        chevron->frame = shown.contains(start) && !folding->room.hides(start) ? chevron->currentFrame() : CGRect();
    }
    return {m_chevrons.begin(), m_chevrons.end()};
}

void BrovikLineNumberRuler::tellReadersOfFolds()
{
    if (!QAccessible::isActive())
        return;
    // Asking for the elements first brings them and their frames up to date with the folds that
    // have just changed.
    for (const auto& chevron : chevronElements()) {
        if (!chevron->frame.isEmpty())
            Accessibility::tellChanges(*chevron);
    }
}

namespace BrovikKit::Native::TextView {

namespace {

/// Keeps the colours with the view, for a ruler that comes later.
struct KeptColours final : TextAid {
    using TextAid::TextAid;
    std::optional<LineNumbers::Colours> colours;
};

}

bool showsLineNumbers(const Platform::TextView& view)
{
    // `of` is null without a scroll view, so it has to be tested before scrollView() is used.
    return BrovikLineNumberRuler::of(view) && view.scrollView()->showsRuler();
}

void setShowsLineNumbers(Platform::TextView& view, bool shows)
{
    TextScrollView* const scrollView = view.scrollView();
    if (!scrollView)
        return;
    // Hiding keeps the ruler, so a later show finds it with its line index. It is created without
    // a parent, for the scroll view to take.
    if (shows && !BrovikLineNumberRuler::of(view))
        scrollView->setRuler(new BrovikLineNumberRuler(view));
    // Measured before it is shown, so that it appears at its right width.
    refreshLineNumberRuler(view);
    scrollView->setShowsRuler(shows);
    view.redraw(); // the signs of marks and ghost lines move between ruler and margin
}

std::optional<LineNumbers::Colours> lineNumberColours(const Platform::TextView& view)
{
    const auto* const kept = view.aid<KeptColours>();
    return kept ? kept->colours : std::nullopt;
}

void setLineNumberColours(Platform::TextView& view, const std::optional<LineNumbers::Colours>& colours)
{
    // Stored even when there is a ruler, because lineNumberColours reads them from here.
    view.requireAid<KeptColours>().colours = colours;
    if (auto* const ruler = BrovikLineNumberRuler::of(view))
        ruler->setColours(colours);
}

void refreshLineNumberRuler(Platform::TextView& view)
{
    if (auto* const ruler = BrovikLineNumberRuler::of(view)) {
        ruler->updateThickness();
        ruler->update();
    }
}

void updateCurrentLineNumber(Platform::TextView& view)
{
    if (auto* const ruler = BrovikLineNumberRuler::of(view))
        ruler->updateCurrentLine();
}

std::optional<double> lineNumberRulerEdge(const Platform::TextView& view, const QWidget& in)
{
    if (!showsLineNumbers(view))
        return {};
    const QWidget& ruler = *view.scrollView()->ruler();
    // The way through global coordinates works for two widgets of which neither contains the
    // other.
    return in.mapFromGlobal(ruler.mapToGlobal(QPointF(ruler.width(), 0))).x();
}

}
