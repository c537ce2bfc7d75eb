/*
 * Supplies the colours for a theme and for a chapter. The two palettes are built on first use and
 * live until the program ends, so the returned reference stays valid; a theme other than light
 * gets the dark one.
 */
#include "OrvaneLayers/Palette.h"

namespace Orvane {

const Palette& themePalette(Theme theme)
{
    static const Palette light{
        .background = CGColor::rgb(0.97, 0.97, 0.98),
        .title = CGColor::rgb(0.08, 0.08, 0.1),
        .secondary = CGColor::rgb(0.4, 0.42, 0.48),
        .accent = CGColor::rgb(0.2, 0.32, 0.86),
    };
    static const Palette dark{
        .background = CGColor::rgb(0.06, 0.06, 0.08),
        .title = CGColor::rgb(0.96, 0.96, 0.97),
        .secondary = CGColor::rgb(0.62, 0.64, 0.7),
        .accent = CGColor::rgb(0.43, 0.55, 1),
    };
    return theme == Theme::light ? light : dark;
}

CGColor periodColor(Period period)
{
    switch (period) {
    case Period::dots:
        return Hue::silver;
    case Period::curves:
        return Hue::blue;
    case Period::glass:
        return Hue::teal;
    case Period::layers:
        return Hue::violet;
    case Period::motion:
        return Hue::orange;
    case Period::graph:
        return Hue::mint;
    }
    // Without a default case, a compiler can warn about a period that has no colour. A value that
    // matches no case gets a default-constructed colour.
    return {};
}

}
