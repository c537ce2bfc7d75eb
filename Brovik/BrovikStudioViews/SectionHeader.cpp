#include "BrovikStudioViews/SectionHeader.h"

#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Layout/LayoutDirection.h"

namespace BrovikKit::Studio {

namespace {

constexpr int usualWidth = 320;
constexpr double chevronSide = Grid::smallIconSide;

CGPath chevronPath(bool rightToLeft)
{
    const double tip = rightToLeft ? -2.5 : 2.5;
    return CGPath().moveTo({-tip, -4}).lineTo({tip, 0}).lineTo({-tip, 4});
}

}

const Hierarchy::Spec& spec(SectionHeader::Level level)
{
    return spec(level == SectionHeader::Level::part ? Hierarchy::Level::title : Hierarchy::Level::section);
}

double height(SectionHeader::Level level, double textScale)
{
    return (level == SectionHeader::Level::part ? 40 : 32) * textScale;
}

SectionHeader::SectionHeader(const QString& title, Level level, bool isOpen, QWidget* parent)
    : StudioControl(parent)
    , m_level(level)
    , m_isOpen(isOpen)
{
    m_wash->setOpacity(0);
    m_wash->setCornerRadius(Grid::smallCornerRadius);
    m_label->setTruncated(true);
    m_chevron->setBounds(CGRect::around({}, {chevronSide, chevronSide}));
    m_chevron->setFill({});
    m_chevron->setLine({.width = 1.5, .cap = LineCap::round, .join = LineJoin::round});
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    setFrameSize(sizeHint());
    setTitle(title);

    Accessibility::describe(*this, [this](Accessibility::Description& now) {
        now.role = QAccessible::Button;
        now.value = m_isOpen ? m_stateWords.expanded : m_stateWords.collapsed;
        now.press = [this] {
            toggle();
            return true;
        };
    });
}

QSize SectionHeader::sizeHint() const
{
    return {usualWidth, int(std::ceil(Studio::height(m_level, m_textScale)))};
}

double SectionHeader::chevronAngle(bool isOpen, bool rightToLeft)
{
    return !isOpen ? 0 : rightToLeft ? -std::numbers::pi / 2 : std::numbers::pi / 2;
}

void SectionHeader::setOpen(bool isOpen, bool animated)
{
    if (std::exchange(m_isOpen, isOpen) == isOpen)
        return;
    layoutHook();
    const bool rightToLeft = Layout::isRightToLeft(*this);
    m_chevron->removeAnimation("turn");
    if (animated) {
        spring(*m_chevron, "transform.rotation.z", chevronAngle(!isOpen, rightToLeft),
            chevronAngle(isOpen, rightToLeft), "turn");
    }
    tellReaders();
}

void SectionHeader::toggle()
{
    setOpen(!m_isOpen, true);
    if (onToggle)
        onToggle(m_isOpen);
}

void SectionHeader::setTitle(const QString& title)
{
    m_title = title;
    Accessibility::setLabel(*this, title);
    appearanceHook();
}

void SectionHeader::setTextScale(double scale)
{
    m_textScale = scale;
    appearanceHook();
    updateGeometry();
}

void SectionHeader::setMargin(double margin)
{
    m_margin = margin;
    layoutHook();
}

void SectionHeader::setStateWords(const StateWords& words)
{
    m_stateWords = words;
    tellReaders();
}

void SectionHeader::appearanceHook()
{
    using enum Platform::TextAlignment;
    const CATransaction quiet{{.disableActions = true}};
    const Hierarchy::Spec& look = spec(m_level);
    m_hairline->setBackgroundColor(colors().hairline.cgColor());
    m_wash->setBackgroundColor(colors().hover.cgColor());
    m_chevron->setStroke(colors().quiet.cgColor());
    m_label->setString({m_title, Fonts::system(look.size * std::max(m_textScale, 0.0), QFont::Weight(look.weight)),
        tone(look.ink, colors()).cgColor(), Layout::isRightToLeft(*this) ? right : left});
    layoutHook();
}

void SectionHeader::layoutHook()
{
    const CATransaction quiet{{.disableActions = true}};
    const CGRect all = bounds();
    const auto widthLess = [&](double taken) { return std::max(all.width() - taken, 0.0); };
    const bool rightToLeft = Layout::isRightToLeft(*this);
    m_wash->setFrame({m_margin / 2, Grid::unit, widthLess(m_margin), std::max(all.height() - 2 * Grid::unit, 0.0)});
    m_hairline->setFrame({m_margin, 0, widthLess(2 * m_margin), Grid::hairlineWidth});

    const double inset = m_margin + chevronSide / 2;
    m_chevron->setPosition({rightToLeft ? inset : all.width() - inset, all.midY()});
    m_chevron->setPath(chevronPath(rightToLeft));
    m_chevron->setTransform(CATransform3D::rotation(chevronAngle(m_isOpen, rightToLeft)));

    constexpr double chevronRoom = chevronSide + Grid::gap;
    const double line = TypeScale::lineHeight(spec(m_level).size * std::max(m_textScale, 0.0));
    m_label->setFrame({m_margin + (rightToLeft ? chevronRoom : 0), all.midY() - line / 2,
        widthLess(2 * m_margin + chevronRoom), line});
    m_label->setContentsScale(devicePixelRatioF());
}

void SectionHeader::changeEvent(QEvent* event)
{
    StudioControl::changeEvent(event);
    if (event->type() == QEvent::LayoutDirectionChange)
        appearanceHook();
}

void SectionHeader::setHovered(bool isHovered)
{
    const CATransaction fade{{.animationDuration = washDuration}};
    m_isHovered = isHovered;
    m_wash->setOpacity(isHovered ? 1 : 0);
}

void SectionHeader::pointerPressed(CGPoint)
{
    m_isPressed = true;
    setHovered(true);
}

void SectionHeader::pointerReleased(CGPoint point)
{
    setHovered(false);
    if (std::exchange(m_isPressed, false) && bounds().contains(point))
        toggle();
}

void SectionHeader::pointerMoved(CGPoint)
{
    setHovered(true);
}

void SectionHeader::pointerExited()
{
    StudioControl::pointerExited();
    m_isPressed = false;
    setHovered(false);
}

}
