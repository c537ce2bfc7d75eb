#pragma once

#include "Graphics/CGGeometry.h"

#include <QFlags>
#include <array>
#include <optional>
#include <variant>

/// The values that a canvas and its host exchange. Each type is known as `Canvas::Name` too.
namespace BrovikKit::CanvasValues {

/// Ctrl is command, Alt option, and the key with the desktop's mark control.
enum class Modifier : std::uint8_t {
    capsLock = 0x01,
    shift = 0x02,
    control = 0x04,
    option = 0x08,
    command = 0x10,
    numericPad = 0x20, ///< the key lies on the keypad
    function = 0x40, ///< for `Canvas::setHeldModifiers`: keyboards here keep that key to themselves
    marquee = 0x80, ///< the marquee key is held
};
using Modifiers = QFlags<Modifier>;
Q_DECLARE_OPERATORS_FOR_FLAGS(Modifiers)

// Keys

enum class ArrowDirection { left, right, up, down };
inline constexpr std::array allArrowDirections{
    ArrowDirection::left, ArrowDirection::right, ArrowDirection::up, ArrowDirection::down};

enum class NamedKey { deleteKey, escape, tab, returnKey, space, tilde };
using KeyKind = std::variant<ArrowDirection, NamedKey>;

struct Key {
    KeyKind kind;
    Modifiers modifiers{};
    bool isDown = true; ///< only space and tilde tell of their release
    bool isRepeat = false;
    std::optional<CGPoint> location{}; ///< of the pointer, when tilde goes down

    bool operator==(const Key&) const = default;
};

/// What a tap of several fingers asks for.
enum class Command { undo, redo, toggleInterface };
inline constexpr std::array allCommands{Command::undo, Command::redo, Command::toggleInterface};

constexpr int count(Command command)
{
    return int(command) + 2;
}
constexpr std::optional<Command> commandForCount(int fingers)
{
    const auto found = std::ranges::find(allCommands, fingers, count);
    return found == allCommands.end() ? std::nullopt : std::optional(*found);
}

// The pointer

enum class Device { mouse, trackpad, touch, pencil };
inline constexpr std::array allDevices{Device::mouse, Device::trackpad, Device::touch, Device::pencil};

enum class Phase { began, moved, ended, cancelled, hovered, modifiersChanged };
inline constexpr std::array allPhases{
    Phase::began, Phase::moved, Phase::ended, Phase::cancelled, Phase::hovered, Phase::modifiersChanged};

/// Where the pointer was, and when.
struct Contact {
    CGPoint location{}; ///< in the view
    double timestamp = 0; ///< seconds since the machine started
    Device device = Device::mouse;
    std::optional<double> force{};
    std::optional<double> altitude{};
    std::optional<double> azimuth{};
    std::optional<CGPoint> tilt{};

    bool operator==(const Contact&) const = default;
};

struct Sample : Contact {
    Phase phase = Phase::hovered;
    Modifiers modifiers{};
    bool isCoalesced = false;
    bool isPredicted = false;

    bool operator==(const Sample&) const = default;
};

enum class Cursor {
    arrow,
    openHand,
    closedHand,
    resizeHorizontal,
    resizeVertical,
    resizeDiagonalDown,
    resizeDiagonalUp,
    rotate,
};
inline constexpr std::array allCursors{Cursor::arrow, Cursor::openHand, Cursor::closedHand, Cursor::resizeHorizontal,
    Cursor::resizeVertical, Cursor::resizeDiagonalDown, Cursor::resizeDiagonalUp, Cursor::rotate};

// Wishes to see something else. Each counts from the one before, and `at` is where the pointer is in the view.

struct Scroll {
    double dx = 0, dy = 0; ///< how far the content is to move, to the right and down
    bool precise = false; ///< in points; else in notches of a wheel
    bool zooms = false;
    CGPoint at{};

    bool operator==(const Scroll&) const = default;
};
struct Pinch {
    double factor = 1;
    CGPoint at{};

    bool operator==(const Pinch&) const = default;
};
struct SmartZoom {
    CGPoint at{};

    bool operator==(const SmartZoom&) const = default;
};
struct Turn {
    double cosine = 1, sine = 0;
    CGPoint at{};

    bool operator==(const Turn&) const = default;
};
/// The fingers that turned have left.
struct SettleTurn {
    bool operator==(const SettleTurn&) const = default;
};

struct Navigation : std::variant<Scroll, Pinch, SmartZoom, Turn, SettleTurn> {
    using variant::variant;

    static Navigation scroll(double dx, double dy, bool precise, Modifiers modifiers, CGPoint at)
    {
        return Scroll{dx, dy, precise, modifiers.testAnyFlags(Modifier::option | Modifier::command), at};
    }
    static Navigation pinch(double magnification, CGPoint at) { return Pinch{magnification + 1, at}; }
    static Navigation turn(double radians, CGPoint at) { return Turn{std::cos(radians), std::sin(radians), at}; }

    bool operator==(const Navigation&) const = default;
};

}
