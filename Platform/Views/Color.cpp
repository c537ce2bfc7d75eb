/*
 * Settles a Color against a palette: a pair by whether the palette is dark, a role by looking it
 * up and converting it to sRGB.
 */
#include "Views/Color.h"

namespace Platform {

bool isDark(const QPalette& appearance)
{
    // A window of lightness 40 under text of 230 is dark; equal values count as light.
    return appearance.color(QPalette::Window).lightness() < appearance.color(QPalette::WindowText).lightness();
}

CGColor Color::in(const QPalette& appearance) const
{
    if (const Pair* const pair = std::get_if<Pair>(&m_choice))
        return isDark(appearance) ? pair->dark : pair->light;
    const Role& role = std::get<Role>(m_choice);
    return srgbComponents(appearance.color(role.role))->withAlpha(role.alpha);
}

std::optional<CGColor> srgbComponents(const QColor& color)
{
    if (!color.isValid())
        return {};
    const QColor rgb = color.toRgb();
    return CGColor::rgb(rgb.redF(), rgb.greenF(), rgb.blueF(), rgb.alphaF());
}

}
