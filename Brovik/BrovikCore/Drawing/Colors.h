#pragma once

#include "Views/Color.h"

namespace BrovikKit {

using Platform::Color;
using Platform::isDark;
using Platform::srgbComponents;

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
