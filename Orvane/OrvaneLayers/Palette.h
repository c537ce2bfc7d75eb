#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/Faces.h"
#include "OrvaneModel/Slide.h"

namespace Orvane {

namespace Face = Platform::Face;

/// Colours that recur all through the talk, whatever the theme.
namespace Hue {
inline constexpr CGColor silver = CGColor::rgb(0.86, 0.86, 0.92);
inline constexpr CGColor blue = CGColor::rgb(0.36, 0.56, 1);
inline constexpr CGColor teal = CGColor::rgb(0.3, 0.85, 0.76);
inline constexpr CGColor violet = CGColor::rgb(0.68, 0.46, 1);
inline constexpr CGColor orange = CGColor::rgb(1, 0.62, 0.3);
inline constexpr CGColor mint = CGColor::rgb(0.36, 0.9, 0.56);
inline constexpr CGColor green = CGColor::rgb(0.35, 0.85, 0.5);
inline constexpr CGColor amber = CGColor::rgb(1, 0.76, 0.3);
inline constexpr CGColor code = CGColor::rgb(0.86, 0.88, 0.95);
inline constexpr CGColor codePanel = CGColor::rgb(0.08, 0.09, 0.13);
}

/// The colours that a slide and its demonstration are drawn with.
struct Palette {
    CGColor background;
    CGColor title; ///< also strong text
    CGColor secondary; ///< also captions and inactive marks
    CGColor accent;
};

const Palette& themePalette(Theme theme);

/// The colour that marks a chapter everywhere: on slides, in the notes and in the history.
CGColor periodColor(Period period);

}
