/*
 * Paints over or in place of Qt's own controls by means of event filters. A look is a child of its
 * control, installed as a filter when it is made; on a paint event it either draws and returns
 * true, so that the control does not paint itself again, or returns false and leaves the work to
 * Qt. Palette and font changes pass through the same filters to refresh what was derived from
 * them.
 */
#include "BrovikCore/Controls/ControlLooks.h"

#include "BrovikCore/Controls/Native.h"
#include "Views/Symbol.h"

#include <QAbstractButton>
#include <QEvent>
#include <QGuiApplication>
#include <QLabel>
#include <QPainter>
#include <QScopedValueRollback>
#include <QSlider>
#include <QStyle>
#include <QTextDocument>

namespace BrovikKit::Native {

namespace {

constexpr double buttonRadius = 4;

/// Not that of a disabled control, which is made faint as a whole.
QPalette activePalette(const QWidget& control)
{
    QPalette palette = control.palette();
    palette.setCurrentColorGroup(QPalette::Active);
    return palette;
}

}

void prepare(QPainter& painter, const QWidget& control)
{
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setOpacity(control.isEnabled() ? 1 : 0.4);
}

void fillRounded(QPainter& painter, const QRectF& rect, double radius, const CGColor& color)
{
    painter.setPen(Qt::NoPen);
    painter.setBrush(color.toQColor());
    painter.drawRoundedRect(rect, radius, radius);
}

void drawFocusRing(QPainter& painter, const QWidget& control, const QRectF& rect, double radius)
{
    if (!control.hasFocus())
        return;
    painter.setPen(QPen(Colors::keyboardFocusIndicator().in(control.palette()).toQColor(), 2));
    painter.setBrush(Qt::NoBrush);
    painter.drawRoundedRect(rect.adjusted(1, 1, -1, -1), radius, radius);
}

void ButtonLook::refreshSymbol()
{
    // The colour is worked out here, so the icon has to be made again when the palette or the tint
    // changes.
    if (!symbol.isEmpty())
        control().setIcon(Platform::symbolIcon(symbol, tint.value_or(QPalette::ButtonText).in(control().palette())));
}

void ButtonLook::colorToggle()
{
    QAbstractButton& button = control();
    if (m_isColoring || !button.isCheckable())
        return;
    // `setPalette` sends a `PaletteChange`, which brings the filter back here; the guard ends that
    // round, while `refreshSymbol` still runs and gives the symbol the new text colour.
    const QScopedValueRollback guard(m_isColoring, true);
    // From the parent, as the button's own palette may still hold the colours of an earlier call.
    const QPalette around = button.parentWidget() ? button.parentWidget()->palette() : QGuiApplication::palette();
    // Left empty when the button is off, so that it inherits its colours again.
    QPalette palette;
    if (button.isChecked()) {
        palette.setColor(QPalette::Button, around.color(QPalette::Highlight).darker(120)); // the style lightens it
        palette.setColor(QPalette::ButtonText, around.color(QPalette::HighlightedText));
    }
    button.setPalette(palette);
}

void ButtonLook::paintTitle(QPainter& painter) const
{
    const QAbstractButton& button = control();
    if (button.isDown() || button.isChecked())
        fillRounded(painter, button.rect(), buttonRadius, Colors::systemFill().in(button.palette()));
    const QRect area = button.rect().adjusted(4, 0, -4, 0); // clear of the focus ring
    const Qt::Alignment alignment
        = QStyle::visualAlignment(button.layoutDirection(), Qt::AlignLeading | Qt::AlignVCenter);
    painter.setPen(tint.value_or(QPalette::ButtonText).in(activePalette(button)).toQColor());
    painter.drawText(area, int(alignment) | Qt::TextShowMnemonic,
        button.fontMetrics().elidedText(button.text(), Qt::ElideRight, area.width(), Qt::TextShowMnemonic));
}

bool ButtonLook::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::PaletteChange) {
        refreshSymbol();
        colorToggle();
    }
    if (event->type() != QEvent::Paint)
        return false;
    // Called directly, as sending the event would come back to this filter. The button has to
    // paint before the ring, which would otherwise be covered.
    if (!isText)
        watched->event(event);
    QPainter painter(&control());
    prepare(painter, control());
    if (isText)
        paintTitle(painter);
    drawFocusRing(painter, control(), control().rect(), buttonRadius);
    return true;
}

void LabelLook::limitHeight()
{
    // Two lines with a spacing of 17 allow 34 pixels; 0 lines lift the limit.
    control().setMaximumHeight(
        maximumLines > 0 ? maximumLines * control().fontMetrics().lineSpacing() : QWIDGETSIZE_MAX);
}

bool LabelLook::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::FontChange && maximumLines > 0)
        limitHeight();
    if (event->type() != QEvent::Paint)
        return false;
    QLabel& label = control();
    const bool isPlain = label.textFormat() == Qt::PlainText
        || (label.textFormat() == Qt::AutoText && !Qt::mightBeRichText(label.text()));
    const QString shown = shownText(label);
    // Qt can paint the label itself unless it has a colour of its own or its plain text was cut,
    // which `shownText` marks with the final "…".
    if (!color && (!isPlain || !shown.endsWith(u'…')))
        return false;
    QPainter painter(&label);
    prepare(painter, label);
    painter.setPen(color.value_or(label.foregroundRole()).in(activePalette(label)).toQColor());
    painter.drawText(
        label.contentsRect(), int(QStyle::visualAlignment(label.layoutDirection(), label.alignment())), shown);
    return true;
}

bool SliderLook::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::Paint)
        return false;
    QSlider& slider = control();
    const bool isUpright = slider.orientation() == Qt::Vertical;
    // An upright slider has its smallest value at the bottom, which is the right end once it is
    // laid down, so it is mirrored unless its appearance is inverted.
    const bool runsBackward = slider.invertedAppearance() != (isUpright || slider.isRightToLeft());
    const QSizeF size = isUpright ? slider.size().transposed() : slider.size();
    const double knob = slider.style()->pixelMetric(QStyle::PM_SliderLength, nullptr, &slider);
    // At 120 wide with a knob of 20, the halfway value gives 50: the knob spans 50 to 70 and the
    // track is filled to 60.
    const double place = QStyle::sliderPositionFromValue(
        slider.minimum(), slider.maximum(), slider.sliderPosition(), int(size.width() - knob));

    // Drawn lying, from the smallest value on the left.
    QPainter painter(&slider);
    prepare(painter, slider);
    if (isUpright)
        painter.setTransform({0, 1, 1, 0, 0, 0}, true);
    // Combined in front of the swap of x and y, so it mirrors along the length of the lying slider
    // in both cases.
    if (runsBackward)
        painter.setTransform({-1, 0, 0, 1, size.width(), 0}, true);
    const QPalette palette = activePalette(slider);
    const double top = std::round(size.height() / 2) - 2;
    fillRounded(painter, {0, top, size.width(), 4}, 2, Color(QPalette::WindowText, 0.25).in(palette));
    fillRounded(painter, {0, top, place + knob / 2, 4}, 2, Colors::controlAccent().in(palette));
    const QRectF disc(place, (size.height() - knob) / 2, knob, knob);
    painter.setPen(CGColor::black(0.35).toQColor());
    painter.setBrush(CGColor::gray(slider.isSliderDown() ? 0.88 : 1).toQColor());
    painter.drawEllipse(disc.adjusted(0.5, 0.5, -0.5, -0.5));
    drawFocusRing(painter, slider, disc, knob / 2 - 1);
    return true;
}

}
