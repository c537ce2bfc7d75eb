/*
 * Keeps a screen reader's picture of one row, addressed by its number and not by its content.
 * `refresh` copies the row's present state out of the view, while presses and actions go back to
 * the view through handlers made by `action`.
 */
#include "BrovikTree/RowElement.h"

#include "BrovikTree/View.h"

namespace BrovikKit::Tree {

namespace {

/// Null also while the view is being destroyed.
View* treeOf(const QPointer<QWidget>& view)
{
    return dynamic_cast<View*>(view.data());
}

}

template <class Work> std::function<void()> RowElement::action(Work work) const
{
    // Captures the guarded view pointer and the number, not the element, so a handler may outlive
    // the element and does nothing once the view is gone.
    return [view = view, index = rowNumber, work] {
        if (View* const tree = treeOf(view))
            std::invoke(work, *tree, index);
    };
}

RowElement::RowElement(View& view, int rowNumber)
    : Element(view)
    , rowNumber(rowNumber)
{
    role = QAccessible::TreeItem;
    press = [choose = action(&View::chooseRow)] {
        choose();
        return true;
    };
}

void RowElement::refresh()
{
    const View* const tree = treeOf(view);
    if (!tree)
        return;
    // A row that is no longer there reads as an empty one, without actions.
    const Row row = tree->row(rowNumber).value_or(Row());
    frame = tree->rowRect(rowNumber);
    label = row.title;
    value = Words::value(row).value_or("");
    level = row.depth;
    isSelected = tree->selectedRow() == rowNumber;
    isExpanded = row.isExpandable ? std::optional(row.isExpanded) : std::nullopt;

    // Rebuilt each time, since the name for opening or closing depends on the present state and
    // old entries would pile up.
    actions.clear();
    if (row.isExpandable) {
        actions.push_back({row.isExpanded ? row.closeName.value_or(Words::close) : row.openName.value_or(Words::open),
            action(&View::toggleRow)});
    }
    for (const QString& name : row.actions)
        actions.push_back({name, action([name](View& tree, int index) { tree.performRowAction(index, name); })});
    if (row.check)
        actions.push_back({Words::takeOrLeave, action(&View::checkRow)});
}

}
