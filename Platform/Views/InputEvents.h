#pragma once

#include "Graphics/CGGeometry.h"

#include <QObject>
#include <QString>
#include <optional>

class QKeyEvent;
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

/// Keys that count by their place on the keyboard, whatever the layout prints on them; named after the US layout. The
/// numbers are the scan codes of X11 and Wayland.
enum class KeyPosition : std::uint32_t {
    other = 0,
    escape = 9,
    backspace = 22,
    tab = 23,
    e = 26,
    r = 27,
    t = 28,
    p = 33,
    leftBracket = 34,
    rightBracket = 35,
    returnKey = 36,
    a = 38,
    s = 39,
    f = 41,
    g = 42,
    h = 43,
    grave = 49,
    x = 53,
    n = 57,
    space = 65,
    keypadEnter = 104,
    home = 110,
    up = 111,
    pageUp = 112,
    left = 113,
    right = 114,
    end = 115,
    down = 116,
    pageDown = 117,
    forwardDelete = 119,
};

struct KeyPress {
    KeyPosition position = KeyPosition::other;
    /// With Tab, Ctrl counts as control: Ctrl+Tab goes through tabs here as there.
    Modifiers modifiers{};
    /// The character on the key, as Shift changes it and no other modifier does.
    QString character{};
    /// What the key types into a text: nothing for a command or a key without a character.
    QString typed{};
    bool isRepeat = false;

    /// A press or a release; none for the releases that a held key pretends between its repeats.
    static std::optional<KeyPress> from(const QKeyEvent& event);
};

enum class YAxis : std::uint8_t { up, down };

struct PointerEvent {
    CGPoint location; ///< in the view's coordinates
    Modifiers modifiers{};
    int clicks = 0; ///< 1 to 3, of the latest press
    /// The press did no more than make its window the active one. It is no click.
    bool onlyActivates = false;
};

struct ScrollEvent {
    CGPoint location;
    Modifiers modifiers{};
    /// How far the content is to move to the right and down: points when precise, else lines. A notch of a wheel is
    /// one.
    CGSize delta;
    bool isPrecise = false;
};

/// Reads the mouse events of one view. Its coordinates start at the top left corner, or at the bottom left with y up.
class PointerReader final : private QObject {
public:
    PointerReader(QWidget& view, YAxis y);

    /// Call it once for each press; moves and releases carry the clicks of the press before them.
    PointerEvent read(const QSinglePointEvent& event);
    ScrollEvent readScroll(const QWheelEvent& event) const;

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    CGPoint locationOf(const QSinglePointEvent& event) const;

    QWidget& m_view;
    YAxis m_y;
    double m_activated = 0; ///< on the media clock
    struct {
        Qt::MouseButton button = Qt::NoButton;
        std::uint64_t time = 0; ///< milliseconds
        CGPoint place;
        int clicks = 0;
        bool onlyActivates = false;
    } m_press;
};

}
