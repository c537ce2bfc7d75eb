#pragma once

#include "Core/Characters.h"

#include <QAccessible>

namespace BrovikKit::Accessibility {

/// The value of a view or an element, as a text that readers can move through and select in.
class ValueText final : public QAccessibleTextInterface {
public:
    explicit ValueText(QAccessibleInterface& owner)
        : m_owner(owner)
    {
    }

    QString text(int start, int end) const override { return value().mid(start, end < 0 ? -1 : end - start); }
    int characterCount() const override { return int(value().size()); }
    QString attributes(int, int* start, int* end) const override;

    int selectionCount() const override { return selected().isEmpty() ? 0 : 1; }
    void selection(int, int* start, int* end) const override;
    void setSelection(int, int start, int end) override;
    void addSelection(int start, int end) override { setSelection(0, start, end); }
    void removeSelection(int) override { setCursorPosition(cursorPosition()); }
    int cursorPosition() const override { return int(selected().end()); }
    void setCursorPosition(int position) override { setSelection(0, position, position); }

    // Where in the view each character stands is not known.
    QRect characterRect(int) const override { return m_owner.rect(); }
    int offsetAtPoint(const QPoint&) const override { return -1; }
    void scrollToSubstring(int, int) override { }

private:
    QString value() const { return m_owner.text(QAccessible::Value); }
    Platform::TextRange selected() const { return m_selected.clamped(characterCount()); }

    QAccessibleInterface& m_owner;
    Platform::TextRange m_selected;
};

}
