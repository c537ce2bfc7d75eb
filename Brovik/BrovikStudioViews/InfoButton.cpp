#include "BrovikStudioViews/InfoButton.h"

#include "BrovikStudioHierarchy/InfoMark.h"

namespace BrovikKit::Studio {

InfoButton::InfoButton(const QString& accessibilityTitle, bool isExpanded, QWidget* parent)
    : StudioControl(parent)
    , m_isExpanded(isExpanded)
{
    const InfoMark mark(Grid::smallIconSide);
    m_content->setBounds({0, 0, Grid::smallIconSide, Grid::smallIconSide});
    for (const auto& [layer, path] : {std::pair{m_ring, mark.ring}, {m_stem, mark.stem}, {m_dot, mark.dot}}) {
        layer->setFrame(m_content->bounds());
        layer->setPath(path);
        layer->setFill({});
        layer->setLine({.width = 1.25, .cap = LineCap::round});
    }
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    setFrameSize(sizeHint());
    appearanceHook();

    setAccessibilityTitle(accessibilityTitle);
    Accessibility::describe(*this, [this](Accessibility::Description& now) {
        now.role = QAccessible::Button;
        now.isExpanded = m_isExpanded;
        now.press = [this] {
            press();
            return true;
        };
    });
}

void InfoButton::setExpanded(bool isExpanded)
{
    m_isExpanded = isExpanded;
    appearanceHook();
    tellReaders();
}

void InfoButton::appearanceHook()
{
    const CATransaction quiet{{.disableActions = true}};
    const Palette& tones = colors();
    const CGColor ink = (m_isExpanded ? tones.accentText : m_pointer.isHovered ? tones.text : tones.quiet).cgColor();
    m_ring->setStroke(ink);
    m_stem->setStroke(ink);
    m_dot->setFill(ink);
    m_wash->setFill((m_isExpanded ? tones.selection : tones.hover).cgColor());
    m_wash->setOpacity(m_isExpanded || m_pointer.isHovered ? 1 : 0);
}

void InfoButton::layoutHook()
{
    const CATransaction quiet{{.disableActions = true}};
    m_wash->setFrame(bounds());
    m_wash->setPath(CGPath::ellipse(bounds()));
    m_content->setPosition(bounds().center());
}

void InfoButton::follow(Pointer pointer)
{
    const double from = std::exchange(m_pointer, pointer).scale(), to = pointer.scale();
    const CATransaction quiet{{.disableActions = true}};
    appearanceHook();
    m_content->setTransform(CATransform3D::scale(to, to));
    if (from != to)
        spring(*m_content, "transform.scale", from, to, "scale");
}

void InfoButton::press()
{
    if (onPress)
        onPress();
}

void InfoButton::pointerPressed(CGPoint)
{
    follow({.isHovered = m_pointer.isHovered, .isPressed = true});
}

void InfoButton::pointerReleased(CGPoint point)
{
    const bool wasPressed = m_pointer.isPressed;
    follow({.isHovered = m_pointer.isHovered});
    if (wasPressed && bounds().contains(point))
        press();
}

void InfoButton::pointerMoved(CGPoint)
{
    follow({.isHovered = true, .isPressed = m_pointer.isPressed});
}

void InfoButton::pointerExited()
{
    StudioControl::pointerExited();
    follow({});
}

}
