#pragma once

#include "Graphics/CGColor.h"
#include "OrvaneModel/Slide.h"

namespace Orvane {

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
