/*
 * Lets Qt's accessibility framework read, select and edit the text of a TextView. The factory,
 * once installed, makes a ViewInterface for a TextView that Qt asks about. That object answers for
 * value, state and children itself and leaves text questions to its ViewText member, which keeps
 * no copy: it looks into the view's storage, layout manager and selection each time. Both stay
 * tied to the view, so ViewInterface checks that the view is still there before it uses it.
 */
#include "TextSystem/TextViewAccessibility.h"

#include "TextSystem/AccessibleText.h"
#include "TextSystem/TextView.h"

#include <QAccessibleWidget>

namespace Platform {

namespace {

class ViewText final : public AccessibleText {
public:
    explicit ViewText(TextView& view)
        : AccessibleText(view)
        , m_view(view)
    {
    }

private:
    qsizetype length() const override { return m_view.storage().length(); }
    QString textIn(TextRange range) const override { return m_view.storage().text(range); }
    TextRange paragraphAt(qsizetype offset) const override { return m_view.storage().paragraphRange(offset); }
    TextRange lineAt(qsizetype offset) const override
    {
        // The layout manager may have no line for an offset; the whole paragraph then stands in,
        // so that the caller still gets a range.
        const auto line = m_view.layoutManager().fragmentAt(offset);
        return line ? line->range : paragraphAt(offset);
    }

    TextRange selectedRange() const override { return m_view.selection(); }
    qsizetype caret() const override { return m_view.caret(); }
    void select(TextRange range) override { m_view.setSelection(range); }

    CGRect boxAt(qsizetype offset) const override
    {
        // The layout manager works in document coordinates and the caller in those of the widget,
        // so the box is converted on its way out and the point in characterAt on its way in.
        return m_view.toWidget(m_view.layoutManager().box(m_view.storage().characterRange(offset)));
    }
    std::optional<qsizetype> characterAt(CGPoint point) const override
    {
        return m_view.layoutManager().characterAt(m_view.toDocument(point));
    }
    void reveal(TextRange range) override { m_view.scrollToVisible(m_view.layoutManager().box(range)); }
    void replace(TextRange range, const QString& text) override { m_view.insertText(text, range); }

    TextView& m_view;
};

class ViewInterface final : public QAccessibleWidget {
public:
    explicit ViewInterface(TextView& view)
        : QAccessibleWidget(&view, QAccessible::EditableText)
        , m_text(view)
    {
    }

    void* interface_cast(QAccessible::InterfaceType type) override
    {
        // ViewText holds a plain reference to the view, so its interfaces are no longer handed out
        // once view() is null. The base class answers for the types that ViewText does not know.
        void* const text = view() ? m_text.interfaceOfType(type) : nullptr;
        return text ? text : QAccessibleWidget::interface_cast(type);
    }
    QString text(QAccessible::Text kind) const override
    {
        return kind == QAccessible::Value && view() ? view()->storage().text() : QAccessibleWidget::text(kind);
    }
    QAccessible::State state() const override
    {
        QAccessible::State state = QAccessibleWidget::state();
        state.multiLine = true;
        state.selectableText = true;
        state.editable = view() && view()->isEditable();
        // Without a view the text is neither editable nor selectable for change: editable is false
        // and readOnly follows as its opposite.
        state.readOnly = !state.editable;
        return state;
    }

    // The elements come before the widgets in the view.
    int childCount() const override { return int(elements().size()) + QAccessibleWidget::childCount(); }
    QAccessibleInterface* child(int index) const override
    {
        const auto all = elements();
        // With two elements, index 3 becomes child 1 of the base class. A negative index only gets
        // more negative there and cannot turn into a valid one.
        return index >= 0 && index < std::ssize(all) ? all[index] : QAccessibleWidget::child(index - int(all.size()));
    }
    int indexOfChild(const QAccessibleInterface* child) const override
    {
        const auto all = elements();
        if (const auto found = std::ranges::find(all, child); found != all.end())
            return int(found - all.begin());
        const int index = QAccessibleWidget::indexOfChild(child);
        // The base's "not found" has to stay negative: with three elements, adding their number to
        // -1 would give 2, the index of the last element. Otherwise this is the inverse of
        // child().
        return index < 0 ? index : index + int(all.size());
    }

private:
    /// Null while the widget is being taken apart.
    TextView* view() const { return dynamic_cast<TextView*>(object()); }

    // Gathered anew for each question, in the order of the aids, so an index holds only as long as
    // the aids and their elements stay the same.
    std::vector<QAccessibleInterface*> elements() const
    {
        std::vector<QAccessibleInterface*> all;
        if (view()) {
            for (const auto& aid : view()->aids())
                std::ranges::copy(aid->accessibleElements(), std::back_inserter(all));
        }
        return all;
    }

    ViewText m_text;
};

// The cast decides, not the class name that Qt passes, so classes derived from TextView are
// covered too. Null leaves other objects to Qt's other factories. Qt owns the interface returned.
QAccessibleInterface* makeInterface(const QString&, QObject* object)
{
    auto* const view = dynamic_cast<TextView*>(object);
    return view ? new ViewInterface(*view) : nullptr;
}

}

void installTextViewAccessibility()
{
    QAccessible::installFactory(makeInterface); // Qt keeps each factory once
}

}
