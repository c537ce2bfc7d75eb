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
        return CGColor::rgb(0.86, 0.86, 0.92);
    case Period::curves:
        return CGColor::rgb(0.36, 0.56, 1);
    case Period::glass:
        return CGColor::rgb(0.3, 0.85, 0.76);
    case Period::layers:
        return CGColor::rgb(0.68, 0.46, 1);
    case Period::motion:
        return CGColor::rgb(1, 0.62, 0.3);
    case Period::graph:
        return CGColor::rgb(0.36, 0.9, 0.56);
    }
    return {};
}

}
