#pragma once

#include "OrvaneLayers/Kit/Kit.h"

/// The one line along the bottom of a scene that says what shows, and the measures that go with it.
namespace Orvane {

/// What one point of the design is in this scene: 1 on a whole slide, less beside the notes.
double designUnit(const DemoContext& context);

/// A font size that the last row can read.
double captionSize(const DemoContext& context);
/// The scene's bounds without the strip that the line takes.
CGRect aboveCaption(const DemoContext& context);

struct CaptionLook {
    std::optional<CGColor> color{}; ///< the palette's secondary one when none
    Platform::TextAlignment alignment = Platform::TextAlignment::left;
    double margin = 0; ///< on either side, as a part of the scene's width
};

/// Shows the first of `texts`, in a size at which each of them fits.
TextLayerPtr captionLine(const DemoContext& context, const QStringList& texts, const CaptionLook& look = {});

/// Sets all that a step needs, with fades of `fadeTime` seconds.
using ShowStep = std::function<void(int step, double fadeTime)>;
/// A scene with one step for each of `texts`, whose line is added to `root`. `show` gets only steps that there are,
/// and a `fadeTime` of 0 as the scene starts.
DemoLayer captionedSteps(const DemoContext& context, const CALayerPtr& root, const QStringList& texts, double fadeTime,
    const ShowStep& show, const CaptionLook& look = {});

}
