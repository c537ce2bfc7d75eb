#pragma once

#include "Graphics/CGColor.h"

#include <QPalette>
#include <optional>
#include <variant>

namespace BrovikKit {

/// Whether text is lighter than what it stands on. A palette is what Qt knows of a light or a dark appearance.
bool isDark(const QPalette& appearance);

/// A colour that is settled only when it is drawn, since it may be another one in the dark.
class Color {
public:
    Color(const CGColor& color)
        : Color(color, color)
    {
    }
    Color(const CGColor& light, const CGColor& dark)
        : m_choice(Pair{light, dark})
    {
    }
    /// One of the desktop's own.
    Color(QPalette::ColorRole role, double alpha = 1)
        : m_choice(Role{role, alpha})
    {
    }

    CGColor in(const QPalette& appearance) const;
    bool operator==(const Color&) const = default;

private:
    struct Pair {
        CGColor light, dark;
        bool operator==(const Pair&) const = default;
    };
    struct Role {
        QPalette::ColorRole role;
        double alpha;
        bool operator==(const Role&) const = default;
    };
    std::variant<Pair, Role> m_choice;
};

/// None for an invalid colour.
std::optional<CGColor> srgbComponents(const QColor& color);
constexpr CGColor srgbCGColor(double red, double green, double blue, double alpha)
{
    return CGColor::rgb(red, green, blue, alpha);
}
inline Color srgbColor(double red, double green, double blue, double alpha)
{
    return srgbCGColor(red, green, blue, alpha);
}

/// The colours of the desktop that Qt's controls have too, so that own views fit among them.
namespace Colors {

/// From 0xRRGGBB.
inline Color dynamic(unsigned light, unsigned dark)
{
    return {CGColor::hex(light), CGColor::hex(dark)};
}

inline Color controlBackground()
{
    return QPalette::Base;
}
inline Color textBackground()
{
    return QPalette::Base;
}
inline Color windowBackground()
{
    return QPalette::Window;
}
/// Behind the pages of a document.
inline Color underPageBackground()
{
    return QPalette::Mid;
}
inline Color separator()
{
    return {QPalette::WindowText, 0.15};
}

inline Color label()
{
    return QPalette::WindowText;
}
inline Color secondaryLabel()
{
    return {QPalette::WindowText, 0.65};
}
inline Color tertiaryLabel()
{
    return {QPalette::WindowText, 0.4};
}

/// For shapes that stand on a background: the thinner the shape, the stronger its colour.
inline Color systemFill()
{
    return {QPalette::WindowText, 0.12};
}
inline Color secondarySystemFill()
{
    return {QPalette::WindowText, 0.09};
}
inline Color tertiarySystemFill()
{
    return {QPalette::WindowText, 0.06};
}
inline Color quaternarySystemFill()
{
    return {QPalette::WindowText, 0.04};
}

inline Color controlAccent()
{
    return QPalette::Highlight;
}
inline Color keyboardFocusIndicator()
{
    return {QPalette::Highlight, 0.6};
}

}

}
