/*
 * Keeps a reader's selection in a value that may change under it.
 */
#include "BrovikCore/Accessibility/ValueText.h"

namespace BrovikKit::Accessibility {

QString ValueText::attributes(int, int* start, int* end) const
{
    *start = 0;
    *end = characterCount();
    return {};
}

void ValueText::selection(int, int* start, int* end) const
{
    *start = int(selected().start);
    *end = int(selected().end());
}

void ValueText::setSelection(int, int start, int end)
{
    // Kept as given and clamped only when read, so a value that has become shorter cannot leave it
    // past the end.
    m_selected = Platform::TextRange::between(start, end);
    QAccessibleTextSelectionEvent event(&m_owner, start, end);
    QAccessible::updateAccessibility(&event);
}

}
