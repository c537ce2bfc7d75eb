#pragma once

#include "OrvaneLayers/Demonstration.h"

/// Small pictures of what each of the four drawing tools does.
namespace Orvane::ToolArtefacts {

/// A picture that rests until it is started, and then moves for ever.
struct Artefact {
    struct Loop {
        CALayerPtr layer;
        CAKeyframeAnimation animation;
        QString key;
    };

    CALayerPtr layer;
    double headStart; ///< off screen, in seconds: so that the slide's page falls on a good moment
    std::vector<Loop> loops{};

    /// From the beginning, also when it runs already.
    void start(bool offScreen) const;
};

/// A house, drawn stroke by stroke.
Artefact makeDrawing(const CGColor& color, const CGRect& frame);
/// A landscape that turns grey behind a scanning bar.
Artefact makeFilter(const CGRect& frame);
/// Three squares that move and turn over each other.
Artefact makeMotion(const CGRect& frame);
/// A word, set letter by letter on its guide lines.
Artefact makeType(const CGColor& color, const DemoContext& context, const CGRect& frame);

}
