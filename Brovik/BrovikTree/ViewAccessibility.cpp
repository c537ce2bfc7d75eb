/*
 * Presents the tree to screen readers and carries out what they ask. paintEvent() calls
 * tellReaders() when the content is to be drawn anew, and that reports the change and, if need be,
 * a new focus. The visible and selected elements are both filtered from accessibilityRows(), so
 * they cannot include a row farther out than one beyond the visible ones. Requests on a row select
 * it before the host hears of them.
 */
#include "BrovikTree/View.h"

namespace BrovikKit::Tree {

void View::describeToReaders()
{
    Accessibility::describe(*this, [this](Accessibility::Description& now) {
        now.role = QAccessible::Tree;
        std::ranges::move(treeActions(), std::back_inserter(now.actions));
    });
    Accessibility::setElements(*this, [this] {
        const RowElements rows = accessibilityRows();
        return Accessibility::Elements(rows.begin(), rows.end());
    });
}

/// Readers go where the keyboard is, and that is at the selected row.
void View::tellReaders()
{
    if (!QAccessible::isActive())
        return;
    Accessibility::changed(*this);
    const RowElements selected = accessibilitySelectedRows();
    // Drawings are frequent, so focus is told only when the element differs from the last one
    // told. The QPointer turns null when its element is destroyed.
    if (!hasFocus() || selected.empty() || selected.front().get() == m_focusedElement)
        return;
    m_focusedElement = selected.front().get();
    Accessibility::focusChanged(*m_focusedElement);
}

View::RowElements View::accessibilityRows()
{
    std::vector<int> numbers;
    if (const Rows visible = visibleRows(); !visible.empty()) {
        // With rows 1 to 4 showing out of 10, this lists 0 to 5; at the ends of the list there is
        // no extra row.
        for (int index = std::max(visible.front() - 1, 0); index <= visible.back() + 1 && index < m_rowCount; ++index)
            numbers.push_back(index);
    }
    // The callback gets a place in `numbers`, not a row number.
    return m_rowElements.elements(
        numbers, [&](int place) { return std::make_shared<RowElement>(*this, numbers[place]); },
        [](RowElement& element, int) { element.refresh(); });
}

View::RowElements View::accessibilityVisibleRows()
{
    RowElements rows = accessibilityRows();
    std::erase_if(rows, [this](const auto& row) { return !std::ranges::binary_search(visibleRows(), row->rowNumber); });
    return rows;
}

View::RowElements View::accessibilitySelectedRows()
{
    RowElements rows = accessibilityRows();
    // An empty selection differs from every number, so nothing is left then.
    std::erase_if(rows, [this](const auto& row) { return row->rowNumber != m_selectedRow; });
    return rows;
}

std::vector<Accessibility::Action> View::treeActions()
{
    const auto moving = [view = QPointer(this)](int rows) {
        return [view, rows] {
            if (view)
                view->moveSelection(rows);
            // Checked again because moveSelection() tells the host, which may destroy the view.
            if (view && view->m_selectedRow)
                view->announce(Change::chosen, *view->m_selectedRow);
        };
    };
    // The row count and page size are fixed when the actions are made. From row 4 of 10, the first
    // action asks for row -6, so moveSelection() has to stop at the ends.
    return {
        {Words::firstRow, moving(-m_rowCount)},
        {Words::lastRow, moving(m_rowCount)},
        {Words::pageUp, moving(-page())},
        {Words::pageDown, moving(page())},
    };
}

void View::chooseRow(int index)
{
    select(index);
    announce(Change::chosen, index);
}

void View::toggleRow(int index)
{
    // A copy from before the toggle, as the host may reload meanwhile. Its old state picks the
    // word: a row that was expanded is announced as closed.
    const Row toggled = row(index).value_or(Row());
    if (!toggled.isExpandable)
        return;
    select(index);
    toggle(index, toggled);
    announce(toggled.isExpanded ? Change::closed : Change::opened, index);
}

void View::performRowAction(int index, const QString& name)
{
    if (!row(index).value_or(Row()).actions.contains(name))
        return;
    select(index);
    if (onRowAction)
        onRowAction(index, name);
}

void View::checkRow(int index)
{
    // Asks whether the row has a check at all, not which state it is in.
    if (!row(index).value_or(Row()).check)
        return;
    select(index);
    if (onCheck)
        onCheck(index);
}

void View::announce(Change change, int index)
{
    QString text = Words::announcement(change, row(index).value_or(Row()).title);
    // No answer keeps the proposed words; an empty string is an answer and replaces them.
    if (onAnnounce)
        text = onAnnounce(change, index, text).value_or(text);
    if (announcer)
        announcer(text);
    else
        Accessibility::announce(*this, text, Accessibility::AnnouncementPriority::high);
}

}
