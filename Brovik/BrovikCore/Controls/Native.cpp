/*
 * Sets up Qt's controls and reads them back through free functions, with what Qt has no property
 * for kept in looks that are children of the controls. The getters use `find` and fall back to a
 * default when there is no look, while setters that need a look make it with `of`. Sliders run on
 * a fixed number of integer steps; `configureRange` has to come first, for until then `value` and
 * `setValue` deal in Qt's plain integers.
 */
#include "BrovikCore/Controls/Native.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Accessibility/Interfaces.h"
#include "BrovikCore/Controls/ControlLooks.h"
#include "BrovikCore/Views/TopLeftView.h"
#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QBuffer>
#include <QGraphicsOpacityEffect>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScrollArea>
#include <QSlider>
#include <QTextLayout>
#include <QVBoxLayout>

namespace BrovikKit::Native {

namespace {

/// Of Qt's slider, whatever the range: so many that halves, thirds and so on up to sixteenths are among them.
constexpr int steps = 3603600;
constexpr int keyStrokes = 50; // from one end of a slider to the other
constexpr const char* opensOnPressProperty = "_brovikOpensOnPress";

// With a range of 0 to 1, 0.25 is step 900900. An empty range gives step 0 rather than a division
// by zero.
int stepOf(const SliderLook& look, double value)
{
    const double range = look.maximum - look.minimum;
    return range > 0 ? int(std::lround((value - look.minimum) / range * steps)) : 0;
}

/// Else they would be told Qt's steps.
void tellReadersItsNumbers(QSlider& slider)
{
    Accessibility::describe(slider, [&slider, &look = SliderLook::of(slider)](Accessibility::Description& now) {
        now.number = {value(slider), look.minimum, look.maximum, (look.maximum - look.minimum) / keyStrokes,
            [&slider](double wanted) { setValue(slider, wanted); }};
    });
}

/// The lines of a label's text in its width, however many they are.
QStringList linesOf(const QLabel& label)
{
    if (!label.wordWrap())
        return label.text().split('\n');
    // One character is swapped for one, so positions in the layout are valid in the label's own
    // text too.
    QTextLayout layout(label.text().replace('\n', QChar::LineSeparator), label.font());
    QStringList lines;
    layout.beginLayout();
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        line.setLineWidth(label.contentsRect().width());
        lines += label.text().mid(line.textStart(), line.textLength());
        // Drops the spaces at a wrap and the newline that a line may end in.
        while (!lines.last().isEmpty() && lines.last().back().isSpace())
            lines.last().chop(1);
    }
    layout.endLayout();
    return lines;
}

}

QString title(const QAbstractButton& button)
{
    return button.text().replace("&&", "&");
}

void setTitle(QAbstractButton& button, const QString& title)
{
    button.setText(Platform::plainTitle(title));
}

void styleAsTextButton(QPushButton& button, const QString& title)
{
    ButtonLook& look = ButtonLook::of(button);
    look.isText = true;
    // Else the next change of palette would bring the icon back.
    look.symbol.clear();
    button.setFlat(true);
    button.setIcon({});
    setTitle(button, title);
    button.setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    button.setMinimumWidth(2 * button.fontMetrics().height()); // else layouts never cut the title
}

void makeToggle(QPushButton& button)
{
    ButtonLook& look = ButtonLook::of(button);
    button.setCheckable(true);
    QObject::connect(&button, &QAbstractButton::toggled, &look, [&look] { look.colorToggle(); });
    // Has to follow `setCheckable`, as it does nothing for a button that cannot be checked.
    look.colorToggle();
}

void makeImageOnly(QPushButton& button)
{
    ButtonLook::of(button).isText = false;
    button.setFlat(true);
    button.setText({});
}

void setSymbol(QAbstractButton& button, const QString& symbol, const QString& description)
{
    ButtonLook& shown = ButtonLook::of(button);
    shown.symbol = symbol;
    shown.isText = false;
    // Cleared first, since `refreshSymbol` leaves the icon alone when the name is empty.
    button.setIcon({});
    shown.refreshSymbol();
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
    shown.refreshSymbol();
    button.update();
}

std::optional<Color> tintColor(const QAbstractButton& button)
{
    const ButtonLook* const look = ButtonLook::find(button);
    return look ? look->tint : std::nullopt;
}

void setContextMenu(QAbstractButton& button, Menus::ContextSections sections, bool opensOnPress)
{
    Menus::setContextMenu(button, std::move(sections));
    setOpensOnPress(button, opensOnPress);
}

void setOpensOnPress(QAbstractButton& button, bool opens)
{
    // The property is invalid until the first call, so the handler is connected once; later calls
    // only change what it reads on a press.
    if (!button.property(opensOnPressProperty).isValid())
        QObject::connect(&button, &QAbstractButton::pressed, &button, [&button] {
            if (Native::opensOnPress(button)) {
                popUpMenu(button);
                button.setDown(false); // the menu takes the release
            }
        });
    button.setProperty(opensOnPressProperty, opens);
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
    LabelLook& look = LabelLook::of(label);
    look.maximumLines = std::max(lines, 0);
    look.limitHeight();
    // One line is cut rather than wrapped; 0, for no limit, wraps as two and more do.
    label.setWordWrap(lines != 1);
}

int maximumLines(const QLabel& label)
{
    const LabelLook* const look = LabelLook::find(label);
    return look ? look->maximumLines : 0;
}

QString shownText(const QLabel& label)
{
    const QFontMetrics metrics = label.fontMetrics();
    const QRect area = label.contentsRect();
    // A line counts if about three quarters of it fit: with a spacing of 18, a height of 32 gives
    // (32 + 4) / 18 = 2 lines. There is room for one line however low the label is.
    int room = std::max(1, (area.height() + metrics.lineSpacing() / 4) / metrics.lineSpacing());
    if (maximumLines(label) > 0)
        room = std::min(room, maximumLines(label));
    QStringList lines = linesOf(label);
    if (lines.size() > room) {
        lines.resize(room);
        // The loop below shortens this line if the mark makes it too wide. `LabelLook` goes by the
        // mark to see that it has to paint.
        lines.last() += u'…';
    }
    for (QString& line : lines) {
        if (metrics.horizontalAdvance(line) > area.width())
            line = metrics.elidedText(line, Qt::ElideRight, area.width());
    }
    return lines.join('\n');
}

bool isCentered(const QLabel& label)
{
    return label.alignment().testFlag(Qt::AlignHCenter);
}

void setCentered(QLabel& label, bool centered)
{
    label.setAlignment((centered ? Qt::AlignHCenter : Qt::AlignLeading) | Qt::AlignVCenter);
}

void configureRange(QSlider& slider, double minimum, double maximum, double value)
{
    // The look is made in there, so a missing one means the first call, and the description is set
    // up once.
    if (!SliderLook::find(slider))
        tellReadersItsNumbers(slider);
    // The value then changes on release, while `sliderPosition`, which the look paints, follows
    // the drag.
    slider.setTracking(false);
    SliderLook::of(slider).minimum = minimum;
    // A maximum below the minimum gives an empty range, which keeps the bounds in order for
    // `std::clamp`.
    SliderLook::of(slider).maximum = std::max(minimum, maximum);
    slider.setRange(0, steps);
    slider.setSingleStep(steps / keyStrokes);
    slider.setPageStep(steps / 10);
    setValue(slider, value);
}

double value(const QSlider& slider)
{
    const SliderLook* const look = SliderLook::find(slider);
    if (!look)
        return slider.value();
    // While the slider is on the step of the last given value, that value is returned unrounded:
    // in a range of 0 to 1, 0.1234567 lies on step 444889, which would read as about 0.1234568.
    if (slider.value() == stepOf(*look, look->given))
        return look->given;
    return look->minimum + (look->maximum - look->minimum) * slider.value() / steps;
}

void setValue(QSlider& slider, double value)
{
    SliderLook* const look = SliderLook::find(slider);
    if (!look)
        return slider.setValue(int(std::lround(value)));
    // Set before the slider moves, as handlers of its change may ask for `value`. `std::clamp`
    // would let NaN through to the rounding.
    look->given = std::isnan(value) ? look->minimum : std::clamp(value, look->minimum, look->maximum);
    slider.setValue(stepOf(*look, look->given));
}

bool isEditing(const QLineEdit& field)
{
    // `focusWidget` is the window's own, so the field still counts as edited while another window
    // is active.
    return !field.isReadOnly() && field.window()->focusWidget() == &field;
}

void endEditing(QLineEdit& field)
{
    if (isEditing(field))
        field.clearFocus();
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
    // Comes after the layout is filled, as Qt asks. It deletes the earlier container, but a
    // document that was passed again has already moved to the new one.
    area.setWidget(container);
}

double opacity(const QWidget& view)
{
    const auto* const effect = dynamic_cast<QGraphicsOpacityEffect*>(view.graphicsEffect());
    return effect ? effect->opacity() : 1;
}

void setOpacity(QWidget& view, double opacity)
{
    // Takes off the effect altogether, so that an opaque view is painted directly.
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
    // Spares the work while no reader is listening.
    if (!QAccessible::isActive())
        return;
    Accessibility::changed(view);
    Accessibility::sendToReaders(*QAccessible::queryAccessibleInterface(&view), "VisibleDataChanged");
}

}
