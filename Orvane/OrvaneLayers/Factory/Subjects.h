#pragma once

#include "Layers/CALayer.h"
#include "OrvaneLayers/Factory/Palette.h"
#include "OrvaneModel/Factory/Case.h"

/// The small pictures of what travels through the factory.
namespace Orvane::FactoryLayers {

inline constexpr CGRect subjectBounds{0, 0, 60, 60};

/// Puts a picture of the case's kind of content into `layer`, in place of all that it showed.
void drawSubject(const FactoryModel::Case& subject, CALayer& layer, const Palette& palette, double scale);
/// The same for one of the forms that it has before it is rendered.
void drawForm(
    FactoryModel::Form form, const FactoryModel::Case& subject, CALayer& layer, const Palette& palette, double scale);

/// Marks a picture as drawn into a texture of its own.
void addBayOutline(CALayer& layer, const CGColor& color);
/// Marks it as made of pixels.
void addPixelGrid(CALayer& layer, const CGColor& color);

/// A landscape with a sun, and a blurred disc. Both have two pixels a point.
CGImage makeImageBitmap(const Palette& palette, double width);
CGImage makeBlurBitmap(const CGColor& color, double width);

}
