#pragma once

#include <QWidget>
#include <concepts>
#include <memory>
#include <optional>

namespace BrovikKit::SwiftBridge {

/// A value that describes a widget: it makes the widget once, and later brings it up to date.
///
///     struct Caption {
///         using BrovikViewType = QLabel;
///         QString text;
///         std::unique_ptr<QLabel> makeBrovikView() const { return std::make_unique<QLabel>(); }
///         void updateBrovikView(QLabel& label) const { label.setText(text); }
///         bool operator==(const Caption&) const = default;
///     };
template <class Value>
concept Representable
    = std::equality_comparable<Value> && requires(const Value& value, typename Value::BrovikViewType& view)
{
    {
        value.makeBrovikView()
        } -> std::same_as<std::unique_ptr<typename Value::BrovikViewType>>;
    value.updateBrovikView(view);
};

/// The place of such a widget among the children of another.
template <Representable Value, std::equality_comparable Identity = std::monostate> class Place {
public:
    using View = typename Value::BrovikViewType;

    explicit Place(QWidget& parent)
        : m_parent(parent)
    {
    }

    /// Shows the value: in a new widget when there is none yet or its identity was another, else in the same one, which
    /// is updated when the value has changed.
    View& show(Value value, Identity identity = {})
    {
        const bool isNew = !m_view || m_identity != identity;
        if (isNew) {
            m_view.reset(); // the old one ends before the new one begins
            m_view = value.makeBrovikView();
            m_view->setParent(&m_parent);
            m_identity = std::move(identity);
        }
        if (isNew || *m_value != value)
            value.updateBrovikView(*m_view);
        m_value = std::move(value);
        if (isNew)
            m_view->show();
        return *m_view;
    }
    void clear() { m_view.reset(); }

    /// Null while nothing is shown.
    View* view() const { return m_view.get(); }

private:
    QWidget& m_parent;
    std::unique_ptr<View> m_view;
    std::optional<Value> m_value;
    Identity m_identity;
};

}
