#pragma once

#include "Graphics/CGGeometry.h"

#include <QObject>
#include <QString>
#include <optional>
#include <variant>

class QKeyEvent;
class QNativeGestureEvent;
class QSinglePointEvent;
class QWheelEvent;
class QWidget;

/// What people do with keys and pointers, in the words of the system rather than those of the desktop.
namespace Platform {

/// The modifier keys that are held: Ctrl is command, Alt option, and the key with the desktop's mark control.
struct Modifiers {
    bool command = false;
    bool option = false;
    bool control = false;
    bool shift = false;

    static Modifiers from(Qt::KeyboardModifiers held);
    bool operator==(const Modifiers&) const = default;
};

/// The keys that are known whatever the layout prints on them, named after the US layout.
enum class KeyPosition : std::uint32_t {
    other = 0,

    // These count by their place on the keyboard. The numbers are the scan codes of X11 and Wayland.
    e = 26,
    r = 27,
    t = 28,
    p = 33,
    leftBracket = 34,
    rightBracket = 35,
    a = 38,
    s = 39,
    f = 41,
    g = 42,
    h = 43,
    grave = 49,
    x = 53,
    n = 57,
    space = 65,

    // These type no character, and count by what they mean.
    escape,
    backspace,
    tab,
    returnKey,
    keypadEnter,
    home,
    up,
    pageUp,
    left,
    right,
    end,
    down,
    pageDown,
    forwardDelete,
};

/// What stands for the keys that type no character. The function keys follow each other.
namespace KeyCharacter {
inline constexpr QChar keypadEnter{0x03}, tab{0x09}, returnKey{0x0D}, backTab{0x19}, escape{0x1B}, backspace{0x7F};
inline constexpr QChar up{0xF700}, down{0xF701}, left{0xF702}, right{0xF703}, f1{0xF704};
inline constexpr QChar insert{0xF727}, forwardDelete{0xF728}, home{0xF729}, end{0xF72B}, pageUp{0xF72C},
    pageDown{0xF72D};
}

struct KeyPress {
    KeyPosition position = KeyPosition::other;
    /// With Tab, Ctrl counts as control: Ctrl+Tab goes through tabs here as there.
    Modifiers modifiers{};
    /// The character on the key, as Shift changes it and no other modifier does; or a `KeyCharacter`.
    QString character{};
    /// What the key types into a text: nothing for a command or a key without a character.
    QString typed{};
    bool isRepeat = false;
    bool isOnKeypad = false;
    bool hasCapsLock = false;
    double timestamp = 0; ///< seconds of the desktop's own clock, as for all events here

    /// A press or a release; none for the releases that a held key pretends between its repeats.
    static std::optional<KeyPress> from(const QKeyEvent& event);
};

/// Whether the key only changes what others do: those of `Modifiers`, AltGr and the locks.
bool isModifierKey(const QKeyEvent& event);

/// A modifier key went down or up.
struct ModifiersEvent {
    Modifiers modifiers{}; ///< those held from now on
    double timestamp = 0;

    /// None for other keys.
    static std::optional<ModifiersEvent> from(const QKeyEvent& event);
};

enum class YAxis : std::uint8_t { up, down };

struct Pen {
    double pressure = 0; ///< 0 to 1
    CGPoint tilt{}; ///< −1 to 1 along the view's axes; 0 when it stands upright
};

struct PointerEvent {
    enum class Phase : std::uint8_t { pressed, dragged, released, hovered };

    CGPoint location; ///< in the view's coordinates
    Modifiers modifiers{};
    int clicks = 0; ///< 1 to 3, of the latest press
    /// The press did no more than make its window the active one. It is no click.
    bool onlyActivates = false;
    Phase phase = Phase::hovered;
    Qt::MouseButton button
        = Qt::NoButton; ///< the one that is pressed, dragged with or released; a pen's tip is the left
    double timestamp = 0;
    std::optional<Pen> pen{};
    bool isTouch = false; ///< a finger on the screen
};

struct ScrollEvent {
    CGPoint location;
    Modifiers modifiers{};
    /// How far the content is to move to the right and down: points when precise, else lines. A notch of a wheel is
    /// one.
    CGSize delta;
    bool isPrecise = false;
    double timestamp = 0;
};

/// Two fingers on a touchpad.
struct GestureEvent {
    enum class Kind : std::uint8_t { magnify, smartMagnify, rotate, rotationEnded };

    Kind kind;
    CGPoint location;
    /// Since the event before: the growth (0.1 for a tenth larger), or degrees counter-clockwise.
    double amount = 0;
    double timestamp = 0;
};

using Input = std::variant<PointerEvent, ScrollEvent, GestureEvent, ModifiersEvent>;

/// Reads the mouse events of one view. Its coordinates start at the top left corner, or at the bottom left with y up.
class PointerReader final : private QObject {
public:
    PointerReader(QWidget& view, YAxis y);

    /// Call it once for each press; moves and releases carry the clicks of the press before them.
    PointerEvent read(const QSinglePointEvent& event);
    ScrollEvent readScroll(const QWheelEvent& event) const;

    /// For a view that wants all of it, from its `event` function and in place of the two above; none for other events.
    /// Accept what it gives: else Qt sends a pen's event again, as one of the mouse. A pen that hovers is seen only
    /// with `QWidget::setTabletTracking`.
    std::optional<Input> readAny(const QEvent& event);

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    CGPoint locationOf(const QSinglePointEvent& event) const;
    std::optional<Pen> penOf(const QSinglePointEvent& event) const;
    std::optional<GestureEvent> readGesture(const QNativeGestureEvent& event);

    QWidget& m_view;
    YAxis m_y;
    double m_activated = 0; ///< on the media clock
    bool m_isRotating = false;
    std::optional<std::uint64_t> m_penTime; ///< of the pen's latest event
    struct {
        Qt::MouseButton button = Qt::NoButton;
        std::uint64_t time = 0; ///< milliseconds
        CGPoint place;
        int clicks = 0;
        bool onlyActivates = false;
    } m_press;
};

}
