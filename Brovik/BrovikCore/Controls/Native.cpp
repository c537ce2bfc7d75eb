#include "BrovikCore/Controls/Native.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Accessibility/Interfaces.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/TopLeftView.h"
#include "Views/Symbol.h"

#include <QBuffer>
#include <QEvent>
#include <QGraphicsOpacityEffect>
#include <QGuiApplication>
#include <QLabel>
#include <QMenu>
#include <QPainter>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QScrollArea>
#include <QSlider>
#include <QTabBar>
#include <QVBoxLayout>

namespace BrovikKit::Native {

namespace {

/// Keeps a button's symbol in the colours around it, and shows where the keyboard is: Qt's style does not tell that of
/// flat buttons.
class ButtonLook final : public QObject {
public:
    static ButtonLook& of(QAbstractButton& button)
    {
        for (QObject* const child : button.children())
            if (auto* const look = dynamic_cast<ButtonLook*>(child))
                return *look;
        return *new ButtonLook(button);
    }

    void refresh()
    {
        auto& button = static_cast<QAbstractButton&>(*parent());
        const Color color = tint.value_or(QPalette::ButtonText);
        button.setIcon(Platform::symbolIcon(name, color.in(button.palette())));
    }

    /// In the dark, Qt's style hardly tells a button that is on from one that is off.
    void colorToggle()
    {
        auto& button = static_cast<QAbstractButton&>(*parent());
        if (m_isColoring || !button.isCheckable())
            return;
        const QScopedValueRollback guard(m_isColoring, true);
        const QPalette around = button.parentWidget() ? button.parentWidget()->palette() : QGuiApplication::palette();
        QPalette palette;
        if (button.isChecked()) {
            palette.setColor(QPalette::Button, around.color(QPalette::Highlight).darker(120)); // the style lightens it
            palette.setColor(QPalette::ButtonText, around.color(QPalette::HighlightedText));
        }
        button.setPalette(palette);
    }

    QString name;
    std::optional<Color> tint;

private:
    explicit ButtonLook(QAbstractButton& button)
        : QObject(&button)
    {
        button.installEventFilter(this);
    }
    bool eventFilter(QObject* button, QEvent* event) override
    {
        if (event->type() == QEvent::PaletteChange) {
            if (!name.isEmpty())
                refresh();
            colorToggle();
        }
        if (event->type() != QEvent::Paint)
            return false;
        button->event(event);
        drawFocusRing(static_cast<QWidget&>(*button));
        return true;
    }

    static void drawFocusRing(QWidget& button)
    {
        if (!button.hasFocus())
            return;
        QPainter painter(&button);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(QPen(Colors::keyboardFocusIndicator().in(button.palette()).toQColor(), 2));
        painter.drawRoundedRect(QRectF(button.rect()).adjusted(1, 1, -1, -1), 4, 4);
    }

    bool m_isColoring = false;
};

/// The range of a slider in its own numbers; Qt's run from 0 to `steps`.
constexpr int steps = 1000;
constexpr const char* minimumProperty = "_brovikMinimum";
constexpr const char* maximumProperty = "_brovikMaximum";
constexpr const char* opensOnPressProperty = "_brovikOpensOnPress";

}

void styleAsTextButton(QPushButton& button, const QString& title)
{
    ButtonLook::of(button);
    button.setFlat(true);
    button.setIcon({});
    button.setText(title);
    button.setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed); // so that the text begins where the button does
}

void makeToggle(QPushButton& button)
{
    ButtonLook& look = ButtonLook::of(button);
    button.setCheckable(true);
    QObject::connect(&button, &QAbstractButton::toggled, &look, [&look] { look.colorToggle(); });
    look.colorToggle();
}

void makeImageOnly(QPushButton& button)
{
    ButtonLook::of(button);
    button.setFlat(true);
    button.setText({});
}

void setSymbol(QAbstractButton& button, const QString& symbol, const QString& description)
{
    ButtonLook& shown = ButtonLook::of(button);
    shown.name = symbol;
    shown.refresh();
    button.setText({});
    button.setAccessibleName(description);
}

void setSymbolPointSize(QAbstractButton& button, double size)
{
    const int side = int(std::ceil(size));
    button.setIconSize({side, side});
}

void setTintColor(QAbstractButton& button, const std::optional<Color>& color)
{
    ButtonLook& shown = ButtonLook::of(button);
    shown.tint = color;
    shown.refresh();
}

void setContextMenu(QAbstractButton& button, Menus::ContextSections sections, bool opensOnPress)
{
    Menus::setContextMenu(button, std::move(sections));
    if (!button.property(opensOnPressProperty).isValid())
        QObject::connect(&button, &QAbstractButton::pressed, &button, [&button] {
            if (Native::opensOnPress(button)) {
                popUpMenu(button);
                button.setDown(false); // the menu takes the release
            }
        });
    button.setProperty(opensOnPressProperty, opensOnPress);
}

bool opensOnPress(const QAbstractButton& button)
{
    return button.property(opensOnPressProperty).toBool();
}

void popUpMenu(QAbstractButton& button)
{
    if (QMenu* const menu = Menus::contextMenu(button))
        menu->popup(button.mapToGlobal(QPoint(0, button.height())));
}

QIcon symbol(const QString& name)
{
    return Platform::symbolIcon(name);
}

QByteArray pngData(const QImage& image)
{
    return CGImage(image).png();
}

void makeStaticLabel(QLabel& label)
{
    label.setTextFormat(Qt::PlainText);
    label.setTextInteractionFlags(Qt::NoTextInteraction);
    label.setFrameShape(QFrame::NoFrame);
}

void setMaximumLines(QLabel& label, int lines)
{
    label.setWordWrap(lines != 1);
    label.setMaximumHeight(lines > 0 ? lines * label.fontMetrics().lineSpacing() : QWIDGETSIZE_MAX);
}

void setCentered(QLabel& label, bool centered)
{
    label.setAlignment((centered ? Qt::AlignHCenter : Qt::AlignLeading) | Qt::AlignVCenter);
}

void configureRange(QSlider& slider, double minimum, double maximum, double value)
{
    slider.setTracking(false);
    slider.setProperty(minimumProperty, minimum);
    slider.setProperty(maximumProperty, maximum);
    slider.setRange(0, steps);
    slider.setSingleStep(steps / 50);
    slider.setPageStep(steps / 10);
    setValue(slider, value);
}

double value(const QSlider& slider)
{
    const double minimum = slider.property(minimumProperty).toDouble();
    return minimum + (slider.property(maximumProperty).toDouble() - minimum) * slider.value() / steps;
}

void setValue(QSlider& slider, double value)
{
    const double minimum = slider.property(minimumProperty).toDouble();
    const double range = slider.property(maximumProperty).toDouble() - minimum;
    slider.setValue(range > 0 ? int(std::lround(std::clamp((value - minimum) / range, 0.0, 1.0) * steps)) : 0);
}

void setLabels(QTabBar& segments, const QStringList& labels)
{
    while (segments.count() > labels.size())
        segments.removeTab(segments.count() - 1);
    for (int i = 0; i < labels.size(); ++i)
        i < segments.count() ? segments.setTabText(i, labels[i]) : void(segments.addTab(labels[i]));
}

void setFontSize(QTabBar& segments, double size)
{
    const QFont font = Fonts::forControls(size);
    segments.setFont(font);
    const bool isLarge = size > QFontInfo(QGuiApplication::font()).pixelSize();
    segments.setMinimumHeight(isLarge ? QFontMetrics(font).lineSpacing() + 10 : 0);
}

void setDocument(QScrollArea& area, QWidget* document)
{
    auto* const container = new Controls::TopLeftView;
    auto* const column = new QVBoxLayout(container);
    column->setContentsMargins({});
    column->addWidget(document);
    column->addStretch(); // what is left of a tall scroll area lies below
    area.setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    area.setWidgetResizable(true);
    area.setWidget(container);
}

double opacity(const QWidget& view)
{
    const auto* const effect = dynamic_cast<QGraphicsOpacityEffect*>(view.graphicsEffect());
    return effect ? effect->opacity() : 1;
}

void setOpacity(QWidget& view, double opacity)
{
    if (opacity >= 1)
        return view.setGraphicsEffect(nullptr);
    auto* effect = dynamic_cast<QGraphicsOpacityEffect*>(view.graphicsEffect());
    if (!effect)
        view.setGraphicsEffect(effect = new QGraphicsOpacityEffect);
    effect->setOpacity(opacity);
}

CGRect rectInTopLeftCoordinates(const QWidget& view, const CGRect& rect, const QWidget& other)
{
    const QPoint offset = other.mapFromGlobal(view.mapToGlobal(QPoint()));
    return rect.offset(offset.x(), offset.y());
}

void ignoreForAccessibility(QWidget& view)
{
    Accessibility::ignore(view);
}

void postFocusChanged(QObject& element)
{
    Accessibility::focusChanged(element);
}

void postLayoutChanged(QWidget& view)
{
    if (!QAccessible::isActive())
        return;
    Accessibility::changed(view);
    Accessibility::sendToReaders(*QAccessible::queryAccessibleInterface(&view), "VisibleDataChanged");
}

}
