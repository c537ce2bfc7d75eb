#pragma once

#include "Layers/CALayer.h"

/// What portraits of all styles are made of. `side` is that of the portrait.
namespace VireruzuDaduRuvodu {

/// An empty square of which only a disc shows, 2 points in from its edges.
CALayerPtr makePortraitDisc(double side);
/// Olive, with four flowers.
void addPortraitBackdrop(CALayer& layer, double side);
/// Darkens the rim by `darkness`, and lays a grain of the opacity `grain` over all.
void addPortraitFinish(CALayer& layer, double side, double darkness = 0.18, double grain = 0.1);

/// A line with round ends.
void addStrokeLayer(CALayer& parent, const CGPath& path, const CGColor& color, double width);
/// A flower whose blossom lies at `place`, given in parts of the side. If `isMirrored`, it stands as far from the
/// right.
void addFlowerSprig(CALayer& parent, CGPoint place, double scale, double side, bool isMirrored = false);
/// Swaps left and right.
CGAffineTransform portraitMirror(double side);

/// Ambient motion: an eye looks `right`, back, `left` and back; a head rises and sinks as it breathes.
void addGlance(CALayer& eye, double right, double left, double delay = 0);
void addBob(CALayer& head);
/// The reveal: an eye stops glancing; a head comes closer.
void lookAhead(CALayer& eye);
void leanIn(CALayer& head, double scale);

}
