/*
 * Carries out what an input method asks of the view and answers its questions about text and
 * places. Unfinished text lives in m_composition, apart from the row's own text; displayedText and
 * displayedLine put it in where an answer needs it. Finished text and deletions leave through
 * report, so no row is changed here. Columns are those of the caret's row, and during a
 * composition they count its text too, except in inputSurroundings.
 */
#include "BrovikRows/View.h"

#include "BrovikRows/Words.h"

namespace BrovikKit::Rows {

void View::setEditable(bool editable)
{
    if (std::exchange(m_isEditable, editable) == editable)
        return;
    dropComposition();
    setAttribute(Qt::WA_InputMethodEnabled, editable);
    update();
}

// What an input method does

bool View::selectReplacementRange(std::optional<Range> range)
{
    // A range that reaches past the row is refused, not cut: in a row of 5, {3, 4} clamps to {3,
    // 2} and so differs.
    if (!range || range->isEmpty() || !m_caret || range->clamped(rowText(m_caret->row).size()) != range)
        return false;
    m_caret->column = range->end();
    spanSelection({m_caret->row, range->start}, *m_caret);
    update();
    return true;
}

void View::insertTypedText(const QString& text, std::optional<Range> replaced)
{
    if (!m_isEditable)
        return;
    // A composition gives way to the finished text, and `replaced` is then ignored.
    if (m_composition)
        change(m_composition, {});
    else
        selectReplacementRange(replaced);
    if (text == u'\n')
        report(Newline{});
    else if (!text.isEmpty())
        report(Insert{text == u'\t' ? typedTab : text});
}

/// An input method deletes characters by putting nothing in their place.
void View::insertInput(const QString& text, std::optional<Range> replaced)
{
    // Empty text during a composition only ends it; without one it deletes, provided `replaced`
    // can be selected.
    if (!text.isEmpty() || m_composition)
        insertTypedText(text, replaced);
    else if (selectReplacementRange(replaced))
        report(DeleteBackward{});
}

void View::setMarkedText(const QString& text, Range selected, std::optional<Range> replaced)
{
    if (!m_isEditable || text.isEmpty())
        return change(m_composition, {});
    // Only the first marked text removes the selection; later ones replace the composition alone.
    if (!m_composition && (selectReplacementRange(replaced) || hasSelectedText()))
        report(DeleteBackward{});
    // Read after the deletion, in whose handling the caret may be moved. A running composition
    // keeps its first position.
    const std::optional<Position> start = m_composition ? Position{m_composition->row, m_composition->column} : m_caret;
    if (!start)
        return;
    change(m_composition, {Composition{start->row, start->column, text, selected}});
    scrollCaretIntoView();
    m_input.update();
}

void View::unmarkText()
{
    // Emptied before the report, so that onEdit finds no composition left.
    if (const auto composition = std::exchange(m_composition, {})) {
        update();
        report(Insert{composition->text});
    }
}

// Unlike unmarkText, throws the text away without reporting it.
void View::dropComposition()
{
    if (std::exchange(m_composition, {})) {
        update();
        m_input.discard();
    }
}

void View::doCommand(Command command)
{
    if (!m_isEditable)
        return;
    switch (command) {
    case Command::insertNewline:
        return report(Newline{});
    case Command::insertTab:
        return report(Insert{typedTab});
    case Command::deleteBackward:
        return report(DeleteBackward{});
    case Command::deleteForward:
        return report(DeleteForward{});
    case Command::cancelOperation:
        return dropComposition();
    }
}

// What it is told

Range View::selectedRange() const
{
    // `selected` counts from the start of the composition: at column 4, {2, 0} becomes {6, 0}.
    if (m_composition)
        return {m_composition->column + m_composition->selected.start, m_composition->selected.length};
    if (m_selection && m_selection->lower.row == m_selection->upper.row)
        return Range::between(m_selection->lower.column, m_selection->upper.column);
    // A selection over several rows has no range within one row, so the caret stands for it.
    return {m_caret.value_or(Position{}).column, 0};
}

std::optional<Range> View::markedRange() const
{
    return m_composition ? std::optional(Range{m_composition->column, m_composition->length()}) : std::nullopt;
}

QString View::displayedText(qsizetype row) const
{
    QString text = rowText(row);
    // The row may have become shorter since the composition began.
    if (m_composition && m_composition->row == row)
        text.insert(std::clamp<qsizetype>(m_composition->column, 0, text.size()), m_composition->text);
    return text;
}

std::optional<View::Substring> View::substringForProposedRange(Range range) const
{
    if (!m_caret)
        return {};
    const QString text = displayedText(m_caret->row);
    range = range.clamped(text.size());
    return Substring{text.sliced(range.start, range.length), range};
}

Line View::displayedLine(qsizetype row, const CachedRow& cached) const
{
    return m_composition && m_composition->row == row ? Line(attributed(cached.row, &*m_composition)) : cached.line;
}

CGRect View::rectForCharacters(Range range) const
{
    const CachedRow* const row = m_caret ? fetched(m_caret->row) : nullptr;
    if (!row)
        return {};
    const Line line = displayedLine(m_caret->row, *row);
    const double start = line.x(range.start), end = line.x(range.end());
    // An empty range still gets the caret's width.
    return {textLeft() + start, rowTop(m_caret->row), std::max(end - start, caretWidth), m_rowHeight};
}

CGRect View::firstRectForCharacterRange(Range range) const
{
    const QPoint corner = mapToGlobal(QPoint());
    return rectForCharacters(range).offset(corner.x(), corner.y());
}

std::optional<qsizetype> View::characterIndexForPoint(CGPoint point) const
{
    const QPointF local = mapFromGlobal(QPointF(point));
    const std::optional<Position> position = positionAtPoint({local.x(), local.y()});
    // Columns count in the caret's row, so a point on another row has no index.
    return position && m_caret && position->row == m_caret->row ? std::optional(position->column) : std::nullopt;
}

QVariant View::inputMethodQuery(Qt::InputMethodQuery query, const QVariant& argument) const
{
    if (query != Qt::ImCursorPosition || !argument.canConvert<QPointF>())
        return inputMethodQuery(query);
    const QPointF point = mapToGlobal(argument.toPointF());
    const std::optional<qsizetype> column = characterIndexForPoint({point.x(), point.y()});
    return column ? int(*column) : QVariant();
}

View::Surroundings View::inputSurroundings() const
{
    if (!m_caret)
        return {};
    const QString text = rowText(m_caret->row);
    // The text here lacks the composition, which therefore counts as an empty range at its start.
    const Range selected = (m_composition ? Range{m_composition->column, 0} : selectedRange()).clamped(text.size());
    return {text, selected.start, selected.end()};
}

CGRect View::inputCaretRect() const
{
    return rectForCharacters({selectedRange().start, 0});
}

}
