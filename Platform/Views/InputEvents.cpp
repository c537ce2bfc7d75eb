/*
 * Turns Qt's key, pointer, wheel and gesture events into the platform's own values. KeyPress and
 * ModifiersEvent come from a single event, without memory. A PointerReader remembers the last
 * press, the last activation of the window, the last pen event and whether a rotation is under
 * way, so it has to see events in the order they happen. Its readAny chooses the reading by the
 * event's type, and the modifiers of keys, pointers and wheels all pass through Modifiers::from.
 */
#include "Views/InputEvents.h"

#include "Core/MediaClock.h"

#include <QGuiApplication>
#include <QKeyEvent>
#include <QStyleHints>
#include <QWheelEvent>
#include <QWidget>

namespace Platform {

namespace {

/// Keys that type a character have the same scan code on every display. The others do not: with the old "xfree86" codes
/// of some remote desktops, the key with the desktop's mark has the one that End has elsewhere.
KeyPosition positionOf(const QKeyEvent& event)
{
    using enum KeyPosition;
    static constexpr std::pair<Qt::Key, KeyPosition> byMeaning[]{{Qt::Key_Escape, escape},
        {Qt::Key_Backspace, backspace}, {Qt::Key_Tab, tab}, {Qt::Key_Backtab, tab}, {Qt::Key_Return, returnKey},
        {Qt::Key_Enter, keypadEnter}, {Qt::Key_Home, home}, {Qt::Key_End, end}, {Qt::Key_PageUp, pageUp},
        {Qt::Key_PageDown, pageDown}, {Qt::Key_Left, left}, {Qt::Key_Right, right}, {Qt::Key_Up, up},
        {Qt::Key_Down, down}, {Qt::Key_Delete, forwardDelete}};
    // For these keys the values of KeyPosition are scan codes, so the place on the keyboard
    // decides whatever the layout types there. The Qt key counts only when the event has no scan
    // code.
    static constexpr std::pair<Qt::Key, KeyPosition> byPlace[]{{Qt::Key_A, a}, {Qt::Key_E, e}, {Qt::Key_F, f},
        {Qt::Key_G, g}, {Qt::Key_H, h}, {Qt::Key_N, n}, {Qt::Key_P, p}, {Qt::Key_R, r}, {Qt::Key_S, s}, {Qt::Key_T, t},
        {Qt::Key_X, x}, {Qt::Key_BracketLeft, leftBracket}, {Qt::Key_BracketRight, rightBracket},
        {Qt::Key_QuoteLeft, grave}, {Qt::Key_Space, space}};
    // Meaning goes first: a key found here never gets as far as its scan code, which may mislead.
    for (const auto& [key, position] : byMeaning) {
        if (event.key() == key)
            return position;
    }
    const quint32 scanCode = event.nativeScanCode(); // none in events made by programs or by input methods
    for (const auto& [key, position] : byPlace) {
        if (scanCode ? KeyPosition(scanCode) == position : event.key() == key)
            return position;
    }
    return other;
}

QString standInFor(int key)
{
    using namespace KeyCharacter;
    static constexpr std::pair<Qt::Key, QChar> characters[]{{Qt::Key_Enter, keypadEnter}, {Qt::Key_Tab, tab},
        {Qt::Key_Return, returnKey}, {Qt::Key_Backtab, backTab}, {Qt::Key_Escape, escape},
        {Qt::Key_Backspace, backspace}, {Qt::Key_Up, up}, {Qt::Key_Down, down}, {Qt::Key_Left, KeyCharacter::left},
        {Qt::Key_Right, KeyCharacter::right}, {Qt::Key_Insert, insert}, {Qt::Key_Delete, forwardDelete},
        {Qt::Key_Home, home}, {Qt::Key_End, end}, {Qt::Key_PageUp, pageUp}, {Qt::Key_PageDown, pageDown}};
    // Counts on consecutive codes from f1 on, as Qt's are: F3 gets the code of f1 plus 2.
    if (key >= Qt::Key_F1 && key <= Qt::Key_F35)
        return QChar(f1.unicode() + key - Qt::Key_F1);
    const auto found = std::ranges::find(characters, key, &std::pair<Qt::Key, QChar>::first);
    return found == std::end(characters) ? QString() : found->second;
}

QString characterOf(const QKeyEvent& event)
{
    const int key = event.key();
    if (key <= 0 || key >= Qt::Key_Escape) // from there on keys have no character
        return standInFor(key);
    // Below Key_Escape, Qt's key codes are Unicode code points, so the number itself is one UTF-32
    // character.
    const QString character = QString::fromUcs4(reinterpret_cast<const char32_t*>(&key), 1);
    // Qt names letter keys by their capitals with or without Shift: Key_A gives "a", and "A" only
    // while Shift is held. Caps Lock makes no difference here.
    return event.modifiers() & Qt::ShiftModifier ? character : character.toLower();
}

// What the key would insert as text. Return, Backspace and the like carry control characters in
// Qt, and a single one empties the whole result.
QString typedBy(const QKeyEvent& event)
{
    const QString text = event.text();
    const bool isCommand = event.modifiers() & (Qt::ControlModifier | Qt::MetaModifier);
    const bool isControl = std::ranges::any_of(text, [](QChar c) { return c.category() == QChar::Other_Control; });
    return isCommand || isControl ? QString() : text;
}

double secondsOf(const QInputEvent& event)
{
    // Qt counts in milliseconds.
    return double(event.timestamp()) / 1000;
}

// NoModifier also serves as the answer "not a modifier key", on which isModifierKey and
// ModifiersEvent::from rely.
Qt::KeyboardModifier modifierOf(int key)
{
    switch (key) {
    case Qt::Key_Shift:
        return Qt::ShiftModifier;
    case Qt::Key_Control:
        return Qt::ControlModifier;
    case Qt::Key_Alt:
        return Qt::AltModifier;
    case Qt::Key_Meta:
    case Qt::Key_Super_L:
    case Qt::Key_Super_R:
        return Qt::MetaModifier;
    default:
        return Qt::NoModifier;
    }
}

PointerEvent::Phase phaseOf(const QSinglePointEvent& event)
{
    using enum PointerEvent::Phase;
    switch (event.type()) {
    case QEvent::MouseButtonPress:
    // Qt sends this in place of the second press of a double click; left out, that press would be
    // taken for a drag.
    case QEvent::MouseButtonDblClick:
    case QEvent::TabletPress:
        return pressed;
    case QEvent::MouseButtonRelease:
    case QEvent::TabletRelease:
        return released;
    default:
        return event.buttons() ? dragged : hovered;
    }
}

/// Of several that are held in a drag, the left one counts first.
Qt::MouseButton buttonOf(const QSinglePointEvent& event)
{
    const int held = event.buttons().toInt();
    // Moves have no button of their own, so one is taken from those held. The expression keeps the
    // lowest bit: left and right are 1 and 2, together 3, and 3 & -3 is 1, the left one. With none
    // held it stays 0, which is NoButton.
    return event.button() != Qt::NoButton ? event.button() : Qt::MouseButton(held & -held);
}

/// Among the modifiers of X11 and Wayland.
constexpr quint32 capsLockBit = 2;

/// A press that follows the activation of its window this closely (seconds) has caused it: window managers activate
/// first and hand on the press afterwards.
constexpr double activatingPress = 0.1;

}

// Ctrl acts as command and the Meta key as control. Code that reads these fields must not take
// control for Qt's ControlModifier.
Modifiers Modifiers::from(Qt::KeyboardModifiers held)
{
    return {
        .command = held.testFlag(Qt::ControlModifier),
        .option = held.testFlag(Qt::AltModifier),
        .control = held.testFlag(Qt::MetaModifier),
        .shift = held.testFlag(Qt::ShiftModifier),
    };
}

std::optional<KeyPress> KeyPress::from(const QKeyEvent& event)
{
    // A held key can send a release before each repeated press. Without those, the receiver sees
    // one press, its repeats and one true release.
    if (event.type() == QEvent::KeyRelease && event.isAutoRepeat())
        return std::nullopt;
    KeyPress press{
        .position = positionOf(event),
        .modifiers = Modifiers::from(event.modifiers()),
        .character = characterOf(event),
        .typed = typedBy(event),
        .isRepeat = event.isAutoRepeat(),
        .isOnKeypad = event.modifiers().testFlag(Qt::KeypadModifier),
        .hasCapsLock = (event.nativeModifiers() & capsLockBit) != 0,
        .timestamp = secondsOf(event),
    };
    // Ctrl has just become command, but together with Tab it is to count as control. Backtab has
    // the same position, so this holds for Ctrl+Shift+Tab as well, and shift stays set.
    if (press.position == KeyPosition::tab && press.modifiers.command) {
        press.modifiers.command = false;
        press.modifiers.control = true;
    }
    return press;
}

// Wider than ModifiersEvent::from: AltGr or Caps Lock counts as a modifier key here but makes no
// ModifiersEvent.
bool isModifierKey(const QKeyEvent& event)
{
    static constexpr int others[]{
        Qt::Key_AltGr, Qt::Key_Mode_switch, Qt::Key_Hyper_L, Qt::Key_Hyper_R, Qt::Key_CapsLock, Qt::Key_NumLock};
    return modifierOf(event.key()) != Qt::NoModifier || std::ranges::count(others, event.key()) > 0;
}

std::optional<ModifiersEvent> ModifiersEvent::from(const QKeyEvent& event)
{
    const Qt::KeyboardModifier modifier = modifierOf(event.key());
    if (modifier == Qt::NoModifier)
        return {};
    // Platforms differ in whether the event's flags already include the key itself, so its flag is
    // set or cleared by hand. Pressing Shift while Ctrl is held gives command and shift; releasing
    // it leaves command.
    const Qt::KeyboardModifiers held = event.modifiers().setFlag(modifier, event.type() != QEvent::KeyRelease);
    return ModifiersEvent{Modifiers::from(held), secondsOf(event)};
}

PointerReader::PointerReader(QWidget& view, YAxis y)
    : m_view(view)
    , m_y(y)
{
    view.installEventFilter(this);
}

bool PointerReader::eventFilter(QObject*, QEvent* event)
{
    // Only the time is noted, for read() to compare the next press with. The event itself goes on
    // to the view.
    if (event->type() == QEvent::WindowActivate)
        m_activated = CACurrentMediaTime();
    return false;
}

CGPoint PointerReader::locationOf(const QSinglePointEvent& event) const
{
    const QPointF place = event.position();
    // Qt measures from the top. In a view 200 high whose axis points up, 30 becomes 170.
    return {place.x(), m_y == YAxis::up ? m_view.height() - place.y() : place.y()};
}

std::optional<Pen> PointerReader::penOf(const QSinglePointEvent& event) const
{
    const auto* const pen = dynamic_cast<const QTabletEvent*>(&event);
    if (!pen)
        return {};
    // Tilt comes in degrees and leaves as a part of 60: 30 gives 0.5, and anything beyond 60 is
    // held at 1. The vertical part changes its sign with the axis, to agree with locationOf.
    const auto part = [](double degrees) { return std::clamp(degrees / 60, -1.0, 1.0); }; // pens report no more
    return Pen{pen->pressure(), {part(pen->xTilt()), part(m_y == YAxis::up ? -pen->yTilt() : pen->yTilt())}};
}

PointerEvent PointerReader::read(const QSinglePointEvent& event)
{
    const CGPoint location = locationOf(event);
    const PointerEvent::Phase phase = phaseOf(event);
    if (phase == PointerEvent::Phase::pressed) {
        const QStyleHints& hints = *QGuiApplication::styleHints();
        // Each press is compared with the one just before it, not with the first of the row,
        // because m_press is replaced every time. The same button must come down again soon enough
        // and near enough.
        const bool follows = m_press.clicks > 0 && event.button() == m_press.button
            && event.timestamp() - m_press.time < std::uint64_t(hints.mouseDoubleClickInterval())
            && location.distance(m_press.place) <= hints.mouseDoubleClickDistance();
        // Has to be asked before activateWindow() below can change the answer.
        const bool wasActive = m_view.isActiveWindow();
        m_press = {
            .button = event.button(),
            .time = event.timestamp(),
            .place = location,
            .clicks = follows ? std::min(m_press.clicks + 1, 3) : 1,
            .onlyActivates = !wasActive || (!follows && CACurrentMediaTime() - m_activated < activatingPress),
        };
        if (!wasActive)
            m_view.activateWindow(); // where no window manager does, the next press has to count
    }
    // Moves and releases carry the clicks and onlyActivates of the last press, so a whole drag can
    // be treated like the press that began it.
    return {
        .location = location,
        .modifiers = Modifiers::from(event.modifiers()),
        .clicks = m_press.clicks,
        .onlyActivates = m_press.onlyActivates,
        .phase = phase,
        .button = buttonOf(event),
        .timestamp = secondsOf(event),
        .pen = penOf(event),
        .isTouch = event.deviceType() == QInputDevice::DeviceType::TouchScreen,
    };
}

ScrollEvent PointerReader::readScroll(const QWheelEvent& event) const
{
    const bool isPrecise = !event.pixelDelta().isNull();
    // The unit depends on isPrecise: pixels if Qt has them, otherwise wheel steps, since Qt
    // reports 120 for one step. A finer wheel that sends 30 gives 0.25.
    QPointF delta = isPrecise ? QPointF(event.pixelDelta()) : QPointF(event.angleDelta()) / 120;
    // With Alt held, Qt makes a vertical wheel a horizontal one under X11.
    if (event.modifiers() & Qt::AltModifier && QGuiApplication::platformName() == "xcb")
        delta = delta.transposed();
    return {
        .location = locationOf(event),
        .modifiers = Modifiers::from(event.modifiers()),
        .delta = {delta.x(), delta.y()},
        .isPrecise = isPrecise,
        .timestamp = secondsOf(event),
    };
}

std::optional<GestureEvent> PointerReader::readGesture(const QNativeGestureEvent& event)
{
    using enum GestureEvent::Kind;
    const auto gesture = [&](GestureEvent::Kind kind, double amount = 0) {
        return GestureEvent{kind, locationOf(event), amount, secondsOf(event)};
    };
    switch (event.gestureType()) {
    case Qt::ZoomNativeGesture:
        return gesture(magnify, event.value());
    case Qt::SmartZoomNativeGesture:
        return gesture(smartMagnify);
    case Qt::RotateNativeGesture:
        m_isRotating = true;
        return gesture(rotate, -event.value());
    case Qt::EndNativeGesture:
        // Qt ends zooms with this event too. The flag lets only a sequence with a rotation in it
        // report rotationEnded, and is cleared for the next one.
        return std::exchange(m_isRotating, false) ? std::optional(gesture(rotationEnded)) : std::nullopt;
    default:
        return {};
    }
}

std::optional<Input> PointerReader::readAny(const QEvent& event)
{
    switch (event.type()) {
    case QEvent::TabletPress:
    case QEvent::TabletMove:
    case QEvent::TabletRelease:
        // Noted so that a mouse event with the same timestamp is known as a copy of this one. If
        // both were read, one press of the pen could pass for a double click.
        m_penTime = static_cast<const QTabletEvent&>(event).timestamp();
        return read(static_cast<const QTabletEvent&>(event));
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::MouseButtonRelease: {
        const auto& mouse = static_cast<const QMouseEvent&>(event);
        if (mouse.timestamp() == m_penTime) // some desktops send both, whatever became of the first
            return {};
        return read(mouse);
    }
    case QEvent::Wheel:
        return readScroll(static_cast<const QWheelEvent&>(event));
    case QEvent::NativeGesture:
        return readGesture(static_cast<const QNativeGestureEvent&>(event));
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
        // Gives changes of modifiers only; for other keys the result is empty, and KeyPress::from
        // has to be called for them.
        return ModifiersEvent::from(static_cast<const QKeyEvent&>(event));
    default:
        return {};
    }
}

}
