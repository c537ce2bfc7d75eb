/*
 * Fills the node that a screen reader holds from an Element, and passes the reader's actions back
 * through the function given at construction. setElement may run many times on one node.
 */
#include "BrovikCanvas/Elements.h"

namespace BrovikKit::CanvasValues {

using enum ElementActionKind;

std::set<ElementActionKind> usualActions(ElementRole role)
{
    return role == ElementRole::adjustable ? std::set{increment, decrement} : std::set{press};
}

ElementNode::ElementNode(QWidget& canvas, std::function<bool(ElementAction)> deliver)
    : Accessibility::Element(canvas)
    , m_deliver(std::move(deliver))
{
}

void ElementNode::setElement(const CanvasValues::Element& element)
{
    // An action not offered gets an empty function. The others capture the node, so perform uses
    // its element of that moment.
    const auto offered = [&](ElementActionKind action) -> std::function<bool()> {
        if (!element.actions.contains(action))
            return {};
        return [this, action] { return perform(action); };
    };
    m_element = element;
    frame = element.frame;
    // In the order of ElementRole: a new role needs an entry here.
    role = std::array{QAccessible::Button, QAccessible::Slider, QAccessible::CheckBox}[int(element.role)];
    label = element.label;
    value = element.value.value_or(QString());
    // The node may have been a toggle before.
    checked.reset();
    if (element.role == ElementRole::toggle) {
        checked = value == "1" ? Qt::Checked : Qt::Unchecked;
        if (value == "0" || value == "1") // or readers would say the digit after the state
            value.clear();
    }
    isEnabled = element.isEnabled;
    press = offered(ElementActionKind::press);
    increment = offered(ElementActionKind::increment);
    decrement = offered(ElementActionKind::decrement);
    Accessibility::setIdentifier(*this, element.identifier.value_or(QString()));
}

bool ElementNode::perform(ElementActionKind action) const
{
    // The view is tested first, as m_deliver leads into the canvas.
    return view && m_deliver({m_element.id, action});
}

}
