/*
 * Builds ready-made labels, buttons, backgrounds and stacks, and hands each to the caller as a
 * unique_ptr. Colours are passed on as Color values and settled against a palette when drawn or
 * when the appearance changes, so the widgets follow a switch between light and dark. Buttons get
 * their action through one helper, and separators and backdrops are the same layer-backed
 * background with different colours and sizes.
 */
#include "BrovikCore/Views/ViewFactory.h"

#include "BrovikCore/Controls/ControlLooks.h"
#include "BrovikCore/Controls/Native.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/SymbolView.h"
#include "Views/PlainText.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPainter>
#include <QPushButton>
#include <QScrollArea>

namespace BrovikKit {

// Maps a material to a palette role, not to a fixed colour. Materials without a case of their own
// look like the window.
Color platformMaterial(VisualEffectMaterial material)
{
    switch (material) {
    case VisualEffectMaterial::contentBackground:
        return QPalette::Base;
    case VisualEffectMaterial::menu:
    case VisualEffectMaterial::popover:
        return QPalette::ToolTipBase;
    default:
        return QPalette::Window;
    }
}

namespace Views::Factory {

namespace {

std::unique_ptr<QLabel> coloredLabel(const QString& text, const QFont& font, const Color& color)
{
    auto label = std::make_unique<QLabel>(text);
    label->setFont(font);
    Native::makeStaticLabel(*label);
    Native::LabelLook::of(*label).color = color;
    return label;
}

// Paints itself completely, without the style's button drawing, so the pressed look and the focus
// ring have to be drawn here too.
class FilledButton final : public QPushButton {
public:
    FilledButton(const QString& title, const Color& color)
        : QPushButton(Platform::plainTitle(title))
        , m_color(color)
    {
    }
    // The minimum height applies before the extra width: a hint of 80 by 24 becomes 80 by 28, then
    // 96 by 28.
    QSize sizeHint() const override { return QPushButton::sizeHint().expandedTo({0, 28}) + QSize(16, 0); }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        Native::prepare(painter, *this);
        const CGColor color = m_color.in(palette());
        // The margin of 3 leaves room for the focus ring around the filled shape. At a height of
        // 28 the shape is 22 high, so its radius is 11 rather than 12, and the ring's is 13.
        const QRectF area = QRectF(rect()).adjusted(3, 3, -3, -3);
        const double radius = std::min(12.0, area.height() / 2);
        Native::fillRounded(painter, area, radius, isDown() ? color.mixed(CGColor::black(), 0.2) : color);
        painter.setPen(Qt::white);
        // Button text uses the ampersand as a mnemonic mark; without this flag Qt would draw the
        // mark itself.
        painter.drawText(area, Qt::AlignCenter | Qt::TextShowMnemonic, text());
        Native::drawFocusRing(painter, *this, rect(), radius + 2);
    }

private:
    Color m_color;
};

class Background final : public Controls::TopLeftView {
public:
    Background(const Color& color, double cornerRadius)
        : m_color(color)
    {
        backingLayer()->setCornerRadius(cornerRadius);
        // The base class calls the hook on changes only, so the first colour is set here. The
        // class is final and m_color is already initialised, so the call reaches the override
        // below with a valid colour.
        appearanceHook();
    }

private:
    void appearanceHook() override { backingLayer()->setBackgroundColor(m_color.in(palette())); }
    Color m_color;
};

// Connects the action with the button as context, so the connection ends with the button. An empty
// action is not connected, and the button then does nothing when clicked.
template <class Button> std::unique_ptr<Button> acting(std::unique_ptr<Button> button, Action action)
{
    if (action)
        QObject::connect(button.get(), &QPushButton::clicked, button.get(), [action = std::move(action)] { action(); });
    return button;
}

}

std::unique_ptr<QLabel> label(const QString& text, const LabelLook& look)
{
    // Cutting the text takes both conditions. A label with a limit of one line but no truncation
    // still has word wrap on.
    const bool isOneLine = look.truncates && look.maximumLines == 1;
    auto label = coloredLabel(text, Fonts::forControls(look.size, look.weight), look.color);
    Native::setMaximumLines(*label, look.maximumLines);
    label->setWordWrap(!isOneLine);
    if (isOneLine)
        label->setMinimumWidth(1); // else layouts never cut it
    return label;
}

std::unique_ptr<QLabel> monospacedLabel(const QString& text, const Color& color, double size, QFont::Weight weight)
{
    return coloredLabel(text, Fonts::monospacedForControls(size, weight), color);
}

std::unique_ptr<QPushButton> button(const QString& title, Action action)
{
    return acting(std::make_unique<QPushButton>(Platform::plainTitle(title)), std::move(action));
}

std::unique_ptr<QPushButton> symbolButton(const QString& symbol, const QString& description, Action action, double size)
{
    auto button = acting(std::make_unique<QPushButton>(), std::move(action));
    Native::setSymbol(*button, symbol, description);
    Native::setSymbolPointSize(*button, size);
    button->setFlat(true);
    button->setToolTip(Platform::plainToolTip(description));
    return button;
}

std::unique_ptr<QPushButton> filledButton(const QString& title, const Color& color, Action action)
{
    // Converted to the base type first, so that the helper returns the type this function
    // promises.
    return acting(std::unique_ptr<QPushButton>(std::make_unique<FilledButton>(title, color)), std::move(action));
}

std::unique_ptr<QWidget> separator()
{
    auto line = std::make_unique<Background>(Colors::separator(), 0);
    // Only the height is fixed; the width is left to the layout around it.
    line->setFixedHeight(1);
    return line;
}

std::unique_ptr<Controls::TopLeftView> roundedBackground(const Color& color, double cornerRadius)
{
    return std::make_unique<Background>(color, cornerRadius);
}

std::unique_ptr<QWidget> menuBackdrop()
{
    return roundedBackground(platformMaterial(VisualEffectMaterial::menu), 0);
}

std::unique_ptr<QScrollArea> scrollView()
{
    auto area = std::make_unique<QScrollArea>();
    area->setFrameShape(QFrame::NoFrame);
    area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    // The viewport paints no background of its own, so what lies behind the area can show through.
    area->viewport()->setAutoFillBackground(false);
    return area;
}

std::unique_ptr<QWidget> symbolImageView(const QString& symbol, const Color& color, double size)
{
    auto view = std::make_unique<Native::SymbolView>(symbol);
    view->setTintColor(color);
    view->setPointSize(size);
    return view;
}

// The alignment works across the axis: leading means the top in a row, but the leading edge in a
// column. Spacing is rounded to whole points, so 7.5 becomes 8. The layout is a child of the stack
// and is deleted with it.
Stack::Stack(Layout::StackAxis axis, Layout::StackAlignment alignment, double spacing)
{
    const bool isHorizontal = axis == Layout::StackAxis::horizontal;
    m_layout = new QBoxLayout(isHorizontal ? QBoxLayout::LeftToRight : QBoxLayout::TopToBottom, this);
    m_layout->setContentsMargins({});
    m_layout->setSpacing(int(std::lround(spacing)));
    switch (alignment) {
    case Layout::StackAlignment::leading:
        m_alignment = isHorizontal ? Qt::AlignTop : Qt::AlignLeading;
        break;
    case Layout::StackAlignment::center:
        m_alignment = isHorizontal ? Qt::AlignVCenter : Qt::AlignHCenter;
        break;
    case Layout::StackAlignment::trailing:
        m_alignment = isHorizontal ? Qt::AlignBottom : Qt::AlignTrailing;
        break;
    case Layout::StackAlignment::fill:
        break; // without an alignment a view takes all the room
    }
}

// Appends the view after those already there. The layout makes it a child of the stack, which from
// then on owns it; that is why the pointer is released.
void Stack::add(std::unique_ptr<QWidget> view)
{
    m_layout->addWidget(view.release(), 0, m_alignment);
}

std::unique_ptr<Stack> stack(Layout::StackAxis axis, Layout::StackAlignment alignment, double spacing)
{
    return std::make_unique<Stack>(axis, alignment, spacing);
}

}

}
