/*
 * Holds the caret and the selection, moves them, and collects the selected text. A motion runs
 * from handleMotionKey through motionStart, which picks where it begins, and for some stepFrom,
 * which finds the goal, to placeCaret or extendSelection, which bring the goal within the rows.
 * m_selectionAnchor is the end that stays while m_selection, ordered from lower to upper, changes
 * around it. spanSelection tells nobody; its callers do that afterwards.
 */
#include "BrovikRows/View.h"

#include "BrovikRows/Words.h"

namespace BrovikKit::Rows {

namespace {

constexpr qsizetype rowsPerRequest = 256;

}

// The caret

Position View::clamped(Position position) const
{
    // Without rows m_rowCount - 1 is -1, which the outer maximum turns into 0.
    const qsizetype row = std::max<qsizetype>(std::min(position.row, m_rowCount - 1), 0);
    return {row, std::clamp<qsizetype>(position.column, 0, rowText(row).size())};
}

void View::spanSelection(Position anchor, Position end)
{
    m_selectionAnchor = anchor;
    m_selection = anchor != end ? std::optional(Selection::between(anchor, end)) : std::nullopt;
}

void View::selectionChanged()
{
    update();
    m_input.update();
    tellReaders();
    if (onSelectionChange)
        onSelectionChange();
}

// Neither clamps the caret nor touches the selection, and leaves onSelectionChange uncalled.
void View::setCaret(std::optional<Position> caret)
{
    change(m_caret, caret);
    m_input.update();
    tellReaders();
}

void View::placeCaret(std::optional<Position> position)
{
    m_selection.reset();
    m_selectionAnchor.reset();
    m_caret = position && m_rowCount > 0 ? std::optional(clamped(*position)) : std::nullopt;
    if (!m_caret) {
        tellReaders();
        return update();
    }
    scrollCaretIntoView();
    selectionChanged();
}

void View::extendSelection(Position position)
{
    const Position target = clamped(position);
    // A selection keeps its anchor; otherwise the caret becomes one. From column 3 to 5 and then
    // to 2, the anchor stays 3 and the selection ends as 2 to 3. An anchor without a selection is
    // ignored, since the caret may have left it.
    spanSelection(m_selection && m_selectionAnchor ? *m_selectionAnchor : m_caret.value_or(target), target);
    m_caret = target;
    scrollCaretIntoView();
    selectionChanged();
}

// Motions

/// A selection is extended at the end that is not its anchor, and left at the end toward which the motion goes.
std::optional<Position> View::motionStart(bool forward, bool extend) const
{
    if (!m_selection)
        return m_caret;
    // With columns 2 to 6 selected and the anchor at 2, extending starts from 6; a plain motion
    // starts from 6 forward and from 2 backward.
    return (extend ? m_selection->lower == m_selectionAnchor : forward) ? m_selection->upper : m_selection->lower;
}

void View::moveTo(Position target, bool extend)
{
    extend ? extendSelection(target) : placeCaret(target);
}

/// To `column`; without one, into the neighbouring row, or as far as there are rows.
Position View::stepFrom(Position from, std::optional<qsizetype> column, bool forward) const
{
    if (column)
        return {from.row, *column};
    if (forward)
        return from.row + 1 < m_rowCount ? Position{from.row + 1, 0} : endOf(from.row);
    return from.row > 0 ? endOf(from.row - 1) : Position{};
}

void View::moveByCharacter(bool forward, bool extend)
{
    const std::optional<Position> from = motionStart(forward, extend);
    if (!from)
        return;
    // A plain step out of a selection only collapses it to that end.
    if (m_selection && !extend)
        return placeCaret(from);
    const QString text = rowText(from->row);
    // A composed character is crossed whole. Backward the unit before the column counts, which is
    // -1 at column 0; an empty range sends stepFrom to the neighbouring row.
    const Range character = Platform::composedRange(text, std::min(from->column, text.size()) - (forward ? 0 : 1));
    const qsizetype column = forward ? character.end() : character.start;
    moveTo(stepFrom(*from, character.isEmpty() ? std::nullopt : std::optional(column), forward), extend);
}

void View::moveByWord(bool forward, bool extend)
{
    if (const auto from = motionStart(forward, extend))
        moveTo(stepFrom(*from, wordBoundary(rowText(from->row), from->column, forward), forward), extend);
}

void View::moveByRows(qsizetype count, bool extend)
{
    // The limit keeps the sum from overflowing; the row is brought into range later. The column is
    // cut to the new row and not remembered: from 10 through a row of 4 it goes on as 4.
    if (const auto from = motionStart(count > 0, extend))
        moveTo({from->row + std::clamp(count, -m_rowCount, m_rowCount), from->column}, extend);
}

void View::moveToRowEdge(bool end, bool extend)
{
    if (const auto from = motionStart(end, extend))
        moveTo(end ? endOf(from->row) : Position{from->row, 0}, extend);
}

void View::moveToDocumentEdge(bool end, bool extend)
{
    if (m_rowCount > 0)
        moveTo(end ? endOf(m_rowCount - 1) : Position{}, extend);
}

bool View::handleMotionKey(Motion motion, Platform::Modifiers modifiers)
{
    using enum Motion;
    const bool forward = motion == right || motion == down || motion == lineEnd;
    const bool isSideways = motion == left || motion == right;
    if (motion == none)
        return false;
    // The first match wins: sideways, command goes before option, and option means nothing for up
    // and down.
    if (motion == lineStart || motion == lineEnd || (isSideways && modifiers.command))
        moveToRowEdge(forward, modifiers.shift);
    else if (isSideways && modifiers.option)
        moveByWord(forward, modifiers.shift);
    else if (isSideways)
        moveByCharacter(forward, modifiers.shift);
    else if (modifiers.command)
        moveToDocumentEdge(forward, modifiers.shift);
    else
        moveByRows(forward ? 1 : -1, modifiers.shift);
    return true;
}

// Selecting

void View::select(std::optional<Selection> selection)
{
    m_selection = selection;
    // The lower end is the anchor, so a later extension moves the upper one.
    m_selectionAnchor = selection ? std::optional(selection->lower) : std::nullopt;
    selectionChanged();
}

void View::selectWord(Position position)
{
    const CachedRow* const row = cached(position.row);
    if (const Range word = row ? wordAround(row->row.text, position.column) : Range{}; !word.isEmpty())
        select(Selection{{position.row, word.start}, {position.row, word.end()}});
}

void View::selectRow(qsizetype row)
{
    if (const CachedRow* const found = cached(row))
        select(Selection{{row, 0}, {row, found->row.text.size()}});
}

void View::selectAll()
{
    const auto source = m_source.lock();
    if (!source || m_rowCount == 0)
        return;
    // Only the last row is asked for, as its length is all that is missing.
    if (const std::vector<Row> last = source->rows({m_rowCount - 1, 1}); !last.empty())
        select(Selection{{}, {m_rowCount - 1, last.front().text.size()}});
}

// The selected text

/// Goes past the cache: these rows need no shapes.
std::optional<View::Gathered> View::gatherSelection(qsizetype limit) const
{
    const auto source = m_source.lock();
    if (!m_selection || !source)
        return {};
    const Selection selection = *m_selection;
    const Range rows = Range::between(selection.lower.row, selection.upper.row + 1).clamped(m_rowCount);
    QString text;
    qsizetype row = rows.start, bytes = 0;
    while (row < rows.end()) {
        const std::vector<Row> block = source->rows(Range{row, rowsPerRequest}.intersected(rows));
        // Without this, a source that gives no rows would keep the loop going forever.
        if (block.empty())
            break;
        const qsizetype gathered = text.size();
        for (auto next = block.begin(); next != block.end() && row < rows.end(); ++next, ++row) {
            const Range columns = selection.columnsIn(row, next->text.size());
            text += QStringView(next->text).sliced(columns.start, columns.length);
            // Rows are joined by newlines; the last selected one gets none.
            if (row < selection.upper.row)
                text += '\n';
        }
        // Only the new block is converted, and the limit is in bytes of UTF-8.
        bytes += QStringView(text).sliced(gathered).toUtf8().size();
        if (bytes > limit)
            return {};
    }
    // Complete if the last selected row was read: rows 10 to 300 come as 256 and 35, and leave
    // `row` at 301.
    return Gathered{text, row > selection.upper.row};
}

std::optional<QString> View::selectedText(qsizetype limit) const
{
    const auto gathered = gatherSelection(limit);
    return gathered ? std::optional(gathered->text) : std::nullopt;
}

bool View::copySelection()
{
    const auto gathered = gatherSelection(copyLimit);
    if (!gathered || gathered->text.isEmpty() || !pasteboardWrite)
        return false;
    // An incomplete text is written too, but the result is then false.
    pasteboardWrite(gathered->text);
    return gathered->isComplete;
}

}
