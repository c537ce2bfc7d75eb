#pragma once

#include "Core/Characters.h"
#include "Graphics/CGGeometry.h"

#include <QAccessible>

class QWidget;

namespace Platform {

/// A text as screen readers read and change it. A view says what is abstract here, and hands the object out from its
/// accessible interface as the text interface and the editable one. Ranges that reach a view lie within its text.
class AccessibleText : public QAccessibleTextInterface, public QAccessibleEditableTextInterface {
public:
    explicit AccessibleText(QWidget& widget);

    /// For `QAccessibleInterface::interface_cast`: this, for the two kinds that it is; null otherwise.
    void* interfaceOfType(QAccessible::InterfaceType type);

    // These tell readers, if there are any, what has happened.
    static void tellReplaced(QWidget& widget, qsizetype offset, const QString& removed, const QString& inserted);
    static void tellSelection(QWidget& widget, TextRange selection, qsizetype caret, bool hadSelection);

    int characterCount() const final;
    QString text(int start, int end) const final;
    QString textBeforeOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const final;
    QString textAtOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const final;
    QString textAfterOffset(int offset, QAccessible::TextBoundaryType unit, int* start, int* end) const final;
    QString attributes(int offset, int* start, int* end) const final;

    int selectionCount() const final;
    void selection(int index, int* start, int* end) const final;
    void addSelection(int start, int end) final;
    void setSelection(int index, int start, int end) final;
    void removeSelection(int index) final;
    int cursorPosition() const final;
    void setCursorPosition(int offset) final;

    QRect characterRect(int offset) const final;
    int offsetAtPoint(const QPoint& point) const final;
    void scrollToSubstring(int start, int end) final;

    void insertText(int offset, const QString& text) final;
    void deleteText(int start, int end) final;
    void replaceText(int start, int end, const QString& text) final;

protected:
    virtual qsizetype length() const = 0;
    virtual QString textIn(TextRange range) const = 0;
    /// With its break.
    virtual TextRange paragraphAt(qsizetype offset) const = 0;
    /// As it stands on the screen.
    virtual TextRange lineAt(qsizetype offset) const { return paragraphAt(offset); }

    virtual TextRange selectedRange() const = 0;
    virtual qsizetype caret() const { return selectedRange().end(); }
    virtual void select(TextRange range) = 0;

    // In the widget's coordinates.
    virtual CGRect boxAt(qsizetype offset) const = 0;
    virtual std::optional<qsizetype> characterAt(CGPoint point) const = 0;
    virtual void reveal(TextRange range) = 0;

    /// As if typed: a view that is not editable does nothing.
    virtual void replace(TextRange range, const QString& text) = 0;

private:
    TextRange rangeOf(int start, int end) const;
    TextRange unitAt(qsizetype offset, QAccessible::TextBoundaryType unit) const;
    QString answer(std::optional<TextRange> range, int* start, int* end) const;

    QWidget& m_widget;
};

}
