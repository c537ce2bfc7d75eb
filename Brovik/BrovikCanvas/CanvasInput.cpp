/*
 * Turns Qt events into the values of the canvas streams. Each input event goes to one of the take
 * overloads or to takeKey, and what they decline goes on to the base class. Samples pass through
 * emitSample, which remembers the open press, the last location and the last modifiers;
 * cancelPress and updateModifiers build samples from that memory when no pointer event is at hand.
 * Held keys change what the pointer does: space makes a left drag a pan, and the marquee key adds
 * a modifier.
 */
#include "BrovikCanvas/Canvas.h"
#include "Core/MediaClock.h"

#include <QKeyEvent>
#include <QtMath>

namespace BrovikKit {

using CanvasValues::Modifier;
using CanvasValues::NamedKey;
using Platform::KeyPosition;

bool Canvas::event(QEvent* event)
{
    const QEvent::Type type = event->type();
    if (type == QEvent::FocusOut)
        releaseKeys();
    if (type == QEvent::Hide || type == QEvent::ParentChange || type == QEvent::EnabledChange) { // no release will come
        // Has to come before the test of isEnabled below, which sends a disabled view straight to
        // the base class.
        cancelPress();
        m_panAnchor.reset();
    }
    if (!event->isInputEvent() || !isEnabled())
        return TopLeftView::event(event);

    bool isTaken = false;
    // The reader has the first look; a key event reaches takeKey only if the reader makes nothing
    // of it.
    if (const std::optional<Platform::Input> input = m_reader.readAny(*event))
        isTaken = std::visit([this](const auto& what) { return take(what); }, *input);
    else if (type == QEvent::KeyPress || type == QEvent::KeyRelease)
        isTaken = takeKey(static_cast<QKeyEvent&>(*event));
    if (!isTaken)
        return TopLeftView::event(event);
    event->accept();
    return true;
}

// The pointer

Canvas::Contact Canvas::contact(const Platform::PointerEvent& event)
{
    Contact contact{event.location, event.timestamp, event.isTouch ? Device::touch : Device::mouse};
    // A pen overrides the touch or mouse chosen above.
    if (event.pen) {
        contact.device = Device::pencil;
        contact.force = event.pen->pressure;
        contact.tilt = event.pen->tilt;
    }
    return contact;
}

bool Canvas::take(const Platform::PointerEvent& event)
{
    using enum Platform::PointerEvent::Phase;
    const bool isLeft = event.button == Qt::LeftButton, isMiddle = event.button == Qt::MiddleButton;
    const auto send = [&](Phase phase) { emitSample(phase, contact(event), withCapsLock(event.modifiers)); };
    switch (event.phase) {
    case pressed:
        if (isLeft) {
            cancelPress(); // one whose release went elsewhere
            setFocus(Qt::MouseFocusReason); // which Qt does not do for a pen
        }
        // With space held, no sample begins, so m_lastDown stays empty and the release can tell a
        // pan from a press.
        if (isMiddle || (isLeft && m_isSpaceHeld))
            m_panAnchor = event.location;
        else if (isLeft)
            send(Phase::began);
        return isLeft || isMiddle;
    case dragged:
        // Sends the way since the last event, not since the press: from (100, 100) to (110, 95)
        // gives (10, -5), and the next drag is measured from (110, 95).
        if (m_panAnchor) {
            const CGPoint way = event.location - *std::exchange(m_panAnchor, event.location);
            m_navigation.send(Navigation::scroll(way.x, way.y, true, {}, event.location));
        } else if (isLeft) {
            send(Phase::moved);
        }
        return isLeft || m_panAnchor;
    case released:
        // A press that began as a sample ends as one, even if the middle button has started a pan
        // since; that pan keeps its anchor until its own release.
        if (isLeft && (m_lastDown || !m_panAnchor))
            send(Phase::ended);
        else if (isLeft || isMiddle)
            m_panAnchor.reset();
        return isLeft || isMiddle;
    case hovered:
        // A device that hovers has nothing pressed, so its release was missed. Another device may
        // hover during the press without ending it.
        if (m_lastDown && m_lastDown->first.device == contact(event).device)
            cancelPress();
        m_panAnchor.reset();
        if (isActiveWindow())
            send(Phase::hovered);
        return true;
    }
    return false;
}

bool Canvas::take(const Platform::ScrollEvent& event)
{
    m_navigation.send(Navigation::scroll(
        event.delta.width, event.delta.height, event.isPrecise, modifiers(event.modifiers), event.location));
    return true;
}

bool Canvas::take(const Platform::GestureEvent& event)
{
    using enum Platform::GestureEvent::Kind;
    switch (event.kind) {
    case magnify:
        m_navigation.send(Navigation::pinch(event.amount, event.location));
        break;
    case smartMagnify:
        m_navigation.send(CanvasValues::SmartZoom{event.location});
        break;
    case rotate:
        // Degrees become radians with the sign turned: 90 becomes -π/2.
        m_navigation.send(Navigation::turn(-qDegreesToRadians(event.amount), event.location));
        break;
    case rotationEnded:
        m_navigation.send(CanvasValues::SettleTurn{});
        break;
    }
    return true;
}

void Canvas::emitSample(Phase phase, const Contact& contact, Modifiers platform)
{
    // Hovering and changes of modifiers leave the open press as it is. The platform's modifiers
    // are kept without the held ones, which combined adds anew for each sample.
    if (phase == Phase::began || phase == Phase::moved)
        m_lastDown = {contact, platform};
    else if (phase == Phase::ended || phase == Phase::cancelled)
        m_lastDown.reset();
    m_lastLocation = contact.location;
    m_lastPlatformModifiers = platform;
    m_lastModifiers = combined(platform);
    m_samples.send({contact, phase, m_lastModifiers});
}

void Canvas::cancelPress()
{
    // Works on a copy, because emitSample clears m_lastDown while it still uses the contact passed
    // by reference. Without an open press nothing is sent, so a second call does no harm.
    if (const auto down = m_lastDown)
        emitSample(Phase::cancelled, down->first, down->second);
}

// Modifiers

Canvas::Modifiers Canvas::modifiers(const Platform::Modifiers& held)
{
    return Modifiers()
        .setFlag(Modifier::shift, held.shift)
        .setFlag(Modifier::control, held.control)
        .setFlag(Modifier::option, held.option)
        .setFlag(Modifier::command, held.command);
}

Canvas::Modifiers Canvas::withCapsLock(const Platform::Modifiers& held) const
{
    // Platform::Modifiers gives no caps lock here, so it comes from what takeKey last noted.
    return modifiers(held).setFlag(Modifier::capsLock, m_hasCapsLock);
}

Canvas::Modifiers Canvas::modifiersOf(const Platform::KeyPress& key) const
{
    return withCapsLock(key.modifiers).setFlag(Modifier::numericPad, key.isOnKeypad);
}

Canvas::Modifiers Canvas::combined(Modifiers platform) const
{
    return platform | m_heldModifiers | (m_isMarqueeHeld ? Modifier::marquee : Modifiers());
}

void Canvas::setHeldModifiers(Modifiers modifiers)
{
    // There is no event to ask, so the platform's modifiers are those last seen.
    if (std::exchange(m_heldModifiers, modifiers) != modifiers)
        updateModifiers(m_lastPlatformModifiers, CACurrentMediaTime());
}

void Canvas::updateModifiers(Modifiers platform, double timestamp)
{
    // Stored even if no sample follows. If the host holds shift and the user presses it too, the
    // sum stays the same and nothing is sent; but when the host lets go, the user's shift still
    // counts.
    m_lastPlatformModifiers = platform;
    if (combined(platform) != m_lastModifiers)
        emitSample(Phase::modifiersChanged, {m_lastLocation, timestamp}, platform);
}

/// Others may want to know as well.
bool Canvas::take(const Platform::ModifiersEvent& event)
{
    updateModifiers(withCapsLock(event.modifiers), event.timestamp);
    return false;
}

// Keys

std::optional<Canvas::KeyKind> Canvas::keyKind(const Platform::KeyPress& key)
{
    // Goes by the position of the key. The entry for grave must stay: keyDown reads its kind
    // without a test.
    static constexpr std::pair<KeyPosition, KeyKind> kinds[]{
        {KeyPosition::left, ArrowDirection::left},
        {KeyPosition::right, ArrowDirection::right},
        {KeyPosition::down, ArrowDirection::down},
        {KeyPosition::up, ArrowDirection::up},
        {KeyPosition::backspace, NamedKey::deleteKey},
        {KeyPosition::forwardDelete, NamedKey::deleteKey},
        {KeyPosition::escape, NamedKey::escape},
        {KeyPosition::tab, NamedKey::tab},
        {KeyPosition::returnKey, NamedKey::returnKey},
        {KeyPosition::keypadEnter, NamedKey::returnKey},
        {KeyPosition::space, NamedKey::space},
        {KeyPosition::grave, NamedKey::tilde},
    };
    const auto found = std::ranges::find(kinds, key.position, &std::pair<KeyPosition, KeyKind>::first);
    return found == std::end(kinds) ? std::nullopt : std::optional(found->second);
}

bool Canvas::takeKey(const QKeyEvent& event)
{
    const std::optional<Platform::KeyPress> key = Platform::KeyPress::from(event);
    if (!key)
        return false;
    // Releases leave here, so the caps lock state changes on presses alone.
    if (event.type() == QEvent::KeyRelease)
        return keyUp(*key);
    // An event tells of the lock as it was before.
    const bool isLock = event.key() == Qt::Key_CapsLock;
    // For the lock key itself the state is turned round: off before means on now. With another
    // key, on stays on. This must precede withCapsLock, which reads it.
    m_hasCapsLock = key->hasCapsLock != isLock;
    if (isLock)
        updateModifiers(withCapsLock(key->modifiers), key->timestamp);
    return keyDown(*key);
}

bool Canvas::keyDown(const Platform::KeyPress& key)
{
    const bool isShortcut = key.modifiers.command || key.modifiers.control;
    const std::optional<KeyKind> kind = keyKind(key);
    // With command or control held, this key falls through to the last branch and is declined, so
    // that a shortcut can have it.
    if (key.position == marqueeKeyCode && !isShortcut) {
        setMarqueeHeld(true, key.timestamp);
    } else if (key.position == KeyPosition::grave) {
        if (isShortcut)
            return false;
        // Repeats are taken but not sent, unlike those of the other named keys.
        if (!key.isRepeat) {
            m_isTildeHeld = true;
            m_keys.send({.kind = *kind, .modifiers = modifiersOf(key), .location = m_lastLocation});
        }
    } else if (kind) {
        // A repeat does not start a hold, so a space bar still down after releaseKeys does not
        // bring panning back.
        if (key.position == KeyPosition::space && !key.isRepeat)
            m_isSpaceHeld = true;
        m_keys.send({.kind = *kind, .modifiers = modifiersOf(key), .isRepeat = key.isRepeat});
    } else {
        return false;
    }
    return true;
}

bool Canvas::keyUp(const Platform::KeyPress& key)
{
    // Shortcut modifiers are not asked about: a hold must end even if control went down meanwhile.
    // Without a hold the release of this key or of grave is declined, as its press may have been.
    if (key.position == marqueeKeyCode && m_isMarqueeHeld)
        setMarqueeHeld(false, key.timestamp);
    else if (key.position == KeyPosition::grave && m_isTildeHeld)
        releaseTilde(modifiersOf(key));
    else if (key.position == KeyPosition::space)
        releaseSpace(modifiersOf(key));
    else
        return false;
    return true;
}

void Canvas::setMarqueeHeld(bool isHeld, double timestamp)
{
    // Repeats of the key change nothing and send nothing.
    if (std::exchange(m_isMarqueeHeld, isHeld) != isHeld)
        updateModifiers(m_lastPlatformModifiers, timestamp);
}

void Canvas::releaseSpace(Modifiers modifiers)
{
    // The flag goes before the value is sent, so a host that reads the key-up finds isSpaceHeld
    // false.
    m_isSpaceHeld = false;
    m_panAnchor.reset();
    m_keys.send({.kind = NamedKey::space, .modifiers = modifiers, .isDown = false});
}

void Canvas::releaseTilde(Modifiers modifiers)
{
    m_isTildeHeld = false;
    m_keys.send({.kind = NamedKey::tilde, .modifiers = modifiers, .isDown = false});
}

/// Their real releases will go to whoever has the keyboard then.
void Canvas::releaseKeys()
{
    // Tested first, so that losing focus with no key held sends no key-up; setMarqueeHeld makes
    // its own test.
    if (m_isSpaceHeld)
        releaseSpace({});
    if (m_isTildeHeld)
        releaseTilde({});
    setMarqueeHeld(false, CACurrentMediaTime());
}

}
