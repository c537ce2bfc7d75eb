#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

/// Text that shrinks until it fits. It never grows beyond the size asked for.
namespace Orvane {

/// The font size at which `text`, wrapped between its words, fits into `room`.
double fittingSize(const QString& text, const QString& font, double size, CGSize room);
/// The same for text whose lines break only where it says so.
double fittingLineSize(const QString& text, const QString& font, double size, CGSize room);

/// Such lines, halfway up `frame`.
TextLayerPtr fittedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, const CGRect& frame, Platform::TextAlignment alignment = Platform::TextAlignment::center);

}
