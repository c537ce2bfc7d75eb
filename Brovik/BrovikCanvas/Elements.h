#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"

#include <set>

namespace BrovikKit::CanvasValues {

enum class ElementRole { button, adjustable, toggle };
inline constexpr std::array allElementRoles{ElementRole::button, ElementRole::adjustable, ElementRole::toggle};

enum class ElementActionKind { press, increment, decrement };
inline constexpr std::array allElementActionKinds{
    ElementActionKind::press, ElementActionKind::increment, ElementActionKind::decrement};

/// What is adjustable goes up and down; the others are pressed.
std::set<ElementActionKind> usualActions(ElementRole role);

/// Something on a canvas, as screen readers are to know it.
struct Element {
    std::uint64_t id = 0; ///< of several with one id, the first counts
    CGRect frame{}; ///< in the view
    QString label{}; ///< without one it is left out
    std::optional<QString> value{}; ///< a toggle is ticked by "1"
    ElementRole role = ElementRole::button;
    std::set<ElementActionKind> actions = usualActions(role);
    bool isEnabled = true;
    std::optional<QString> identifier{};

    bool operator==(const Element&) const = default;
    bool allows(ElementActionKind action) const { return isEnabled && actions.contains(action); }
};

/// What a reader has done.
struct ElementAction {
    std::uint64_t id;
    ElementActionKind action;

    bool operator==(const ElementAction&) const = default;
};

/// What readers hold of an element. It stays the same object for as long as its id is published.
class ElementNode final : public Accessibility::Element {
public:
    /// `deliver` answers whether the action was passed on. It is not called once the canvas has gone.
    ElementNode(QWidget& canvas, std::function<bool(ElementAction)> deliver);

    const CanvasValues::Element& element() const { return m_element; }
    void setElement(const CanvasValues::Element& element);
    /// As a reader would. What counts is the element that the canvas has under this id now.
    bool perform(ElementActionKind action) const;

    void refresh() override { }

private:
    CanvasValues::Element m_element;
    const std::function<bool(ElementAction)> m_deliver;
};

}
