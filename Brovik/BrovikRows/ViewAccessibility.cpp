#include "BrovikRows/View.h"

#include "TextSystem/AccessibleText.h"

#include <QAccessibleWidget>

namespace BrovikKit::Rows {

namespace {

/// Readers pass over a caret whose offset is as before, as it would be if their text scrolled along with it. So with a
/// caret the text reaches beyond the rows in sight, to multiples of this. So many are always fetched with them.
constexpr qsizetype rowsPerStride = 32;

/// How many units two texts have in common at their start and at their end. Neither part splits a pair of surrogates.
std::pair<qsizetype, qsizetype> commonEnds(QStringView a, QStringView b)
{
    qsizetype head = std::ranges::mismatch(a, b).in1 - a.begin();
    head -= head > 0 && a[head - 1].isHighSurrogate();
    qsizetype tail = std::mismatch(a.rbegin(), a.rend() - head, b.rbegin(), b.rend() - head).first - a.rbegin();
    tail -= tail > 0 && a[a.size() - tail].isLowSurrogate();
    return {head, tail};
}

}

/// The rows in and near sight as one text. What lies above them stands at its start, and what lies below at its end.
class View::AccessibleRows final : public QAccessibleWidget, public Platform::AccessibleText {
public:
    explicit AccessibleRows(View& view)
        : QAccessibleWidget(&view, QAccessible::EditableText)
        , AccessibleText(view)
        , m_view(view)
    {
    }

    void* interface_cast(QAccessible::InterfaceType type) override
    {
        void* const text = isWhole() ? interfaceOfType(type) : nullptr;
        if (text && !m_told && QAccessible::isActive())
            m_told = current();
        return text ? text : QAccessibleWidget::interface_cast(type);
    }
    QString text(QAccessible::Text kind) const override
    {
        return kind == QAccessible::Value && isWhole() ? m_view.visibleRowsText() : QAccessibleWidget::text(kind);
    }
    QAccessible::State state() const override
    {
        QAccessible::State state = QAccessibleWidget::state();
        state.multiLine = true;
        state.selectableText = true;
        state.editable = isWhole() && m_view.isEditable();
        state.readOnly = !state.editable;
        return state;
    }

    void tellChanges()
    {
        const Told now = current();
        const Told before = std::exchange(m_told, now).value_or(now);
        tellText(before, now);
        if (now.selection != before.selection || now.caret != before.caret)
            tellSelection(m_view, now.selection, now.caret, !before.selection.isEmpty());
    }

private:
    struct Shown {
        qsizetype row = 0;
        Range range; ///< within the text, without the line feed
    };
    struct Told {
        QString text;
        std::vector<Shown> rows;
        qsizetype rowCount = 0;
        Range selection;
        qsizetype caret = 0;

        /// None unless the text has these rows.
        std::optional<Range> span(qsizetype firstRow, qsizetype lastRow) const
        {
            const auto first = std::ranges::find(rows, firstRow, &Shown::row);
            const auto last = std::ranges::find(first, rows.end(), lastRow, &Shown::row);
            return last != rows.end() ? std::optional(Range::between(first->range.start, last->range.end()))
                                      : std::nullopt;
        }
    };
    Told current() const { return {wholeText(), shownRows(), m_view.rowCount(), selectedRange(), caret()}; }

    /// No more than what is different: else a reader would say all rows again after each letter. Those that have come
    /// or gone at the bottom and at the top are told apart from what has changed between them.
    void tellText(const Told& before, const Told& now) const
    {
        const qsizetype added = now.rowCount - before.rowCount;
        const qsizetype first = std::max(before.rows.front().row, now.rows.front().row);
        const qsizetype last = std::min(before.rows.back().row + added, now.rows.back().row);
        const std::optional<Range> was = before.span(first, last - added), is = now.span(first, last);
        if (!was || !is)
            return tellDifference(0, before.text, now.text);
        tellDifference(was->end(), before.text.sliced(was->end()), now.text.sliced(is->end()));
        tellDifference(0, before.text.first(was->start), now.text.first(is->start));
        tellDifference(is->start, before.text.sliced(was->start, was->length), now.text.sliced(is->start, is->length));
    }
    void tellDifference(qsizetype offset, const QString& before, const QString& now) const
    {
        const auto [head, tail] = commonEnds(before, now);
        tellReplaced(m_view, offset + head, before.sliced(head).chopped(tail), now.sliced(head).chopped(tail));
    }

    /// Not while the widget is being taken apart.
    bool isWhole() const { return dynamic_cast<View*>(object()) != nullptr; }

    /// Never empty.
    std::vector<Shown> shownRows() const
    {
        Range rows = m_view.visibleRows();
        m_view.ensureRowsCached(rows);
        if (const auto floor = [](qsizetype row) { return row - row % rowsPerStride; }; m_view.caret())
            rows = Range::between(floor(rows.start), floor(rows.end() + rowsPerStride - 1));
        std::vector<Shown> shown;
        for (qsizetype row = rows.start; row < rows.end(); ++row) {
            if (const CachedRow* const found = m_view.cached(row))
                shown.push_back({row, {shown.empty() ? 0 : shown.back().range.end() + 1, found->row.text.size()}});
        }
        return shown.empty() ? std::vector{Shown{rows.start, {}}} : shown;
    }
    QString wholeText() const
    {
        QStringList texts;
        for (const Shown& shown : shownRows())
            texts.append(m_view.cached(shown.row) ? m_view.cached(shown.row)->row.text : QString());
        return texts.join('\n');
    }
    Shown rowAt(qsizetype offset) const
    {
        const std::vector<Shown> rows = shownRows();
        return *std::find_if(rows.begin(), rows.end() - 1, [&](const Shown& row) { return row.range.end() >= offset; });
    }
    Position positionOf(qsizetype offset) const
    {
        const auto [row, range] = rowAt(offset);
        return {row, offset - range.start};
    }
    qsizetype offsetOf(Position position) const
    {
        for (const auto& [row, range] : shownRows()) {
            if (row >= position.row)
                return range.start
                    + (row == position.row ? std::clamp<qsizetype>(position.column, 0, range.length) : 0);
        }
        return length();
    }

    qsizetype length() const override { return shownRows().back().range.end(); }
    QString textIn(Range range) const override { return wholeText().mid(range.start, range.length); }
    Range paragraphAt(qsizetype offset) const override
    {
        const Range row = rowAt(offset).range;
        return Range{row.start, row.length + 1}.clamped(length());
    }

    qsizetype caret() const override { return offsetOf(m_view.caret().value_or(Position{})); }
    Range selectedRange() const override
    {
        const std::optional<Selection> selection = m_view.selection();
        return selection ? Range::between(offsetOf(selection->lower), offsetOf(selection->upper)) : Range{caret(), 0};
    }
    void select(Range range) override
    {
        // Both first, for the view may scroll to the caret.
        const Position start = positionOf(range.start), end = positionOf(range.end());
        m_view.commitComposition();
        m_view.placeCaret(start);
        if (end != start)
            m_view.extendSelection(end);
    }

    CGRect boxAt(qsizetype offset) const override
    {
        const auto [row, column] = positionOf(offset);
        const CachedRow* const found = m_view.cached(row);
        if (!found)
            return {};
        const std::vector<CGRect> boxes = found->line.boxes({column, 1}, m_view.rowHeight());
        const CGRect box = boxes.empty() ? CGRect(found->line.x(column), 0, 0, m_view.rowHeight()) : boxes.front();
        return box.offset(m_view.textLeft(), m_view.rowTop(row));
    }
    std::optional<qsizetype> characterAt(CGPoint point) const override
    {
        // The view finds the nearest edge of a character; this is its front.
        const auto position = m_view.positionAtPoint({point.x - m_view.characterWidth() / 2, point.y});
        return position ? std::optional(offsetOf(*position)) : std::nullopt;
    }
    void reveal(Range range) override
    {
        const auto beyond
            = [](double place, double low, double high) { return place - std::max(low, std::min(place, high)); };
        const CGRect box = boxAt(range.start);
        m_view.scrollRowsBy(beyond(box.minY(), 0, m_view.height() - box.height()),
            beyond(box.minX(), m_view.gutterWidth(), m_view.width() - scrollerWidth - box.width()));
    }

    void replace(Range range, const QString& text) override
    {
        if (!m_view.isEditable() || (range.isEmpty() && text.isEmpty()))
            return;
        select(range);
        m_view.report(text.isEmpty() ? Edit(DeleteBackward{}) : Edit(Insert{text}));
    }

    View& m_view;
    std::optional<Told> m_told; ///< since a reader first asked for the text
};

void View::installAccessibility()
{
    QAccessible::installFactory([](const QString&, QObject* object) -> QAccessibleInterface* { // Qt keeps each once
        auto* const view = dynamic_cast<View*>(object);
        return view ? new AccessibleRows(*view) : nullptr;
    });
}

/// In the next turn, when the host has done all that belongs to an edit.
void View::tellReaders()
{
    if (!QAccessible::isActive() || m_telling.isRunning())
        return;
    m_telling = Platform::after(0, [this] {
        if (auto* const rows
            = dynamic_cast<AccessibleRows*>(QAccessible::queryAccessibleInterface(this)->textInterface()))
            rows->tellChanges();
    });
}

}
