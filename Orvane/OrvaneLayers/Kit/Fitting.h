#pragma once

#include "OrvaneLayers/Kit/Shapes.h"

/// Text that shrinks until it fits. It never grows beyond the size asked for.
namespace Orvane {

/// The font size at which `text`, wrapped between its words, fits into `room`.
double fittingSize(const QString& text, const QString& font, double size, CGSize room);
/// The one size at which each of `texts` does, so that the type does not jump from one to the next.
double fittingSize(const QStringList& texts, const QString& font, double size, CGSize room);
/// The same for text whose lines break only where it says so.
double fittingLineSize(const QString& text, const QString& font, double size, CGSize room);

/// Such lines, halfway up `frame`.
TextLayerPtr fittedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, const CGRect& frame, Platform::TextAlignment alignment = Platform::TextAlignment::center);
/// Wrapped text in the middle of `frame`.
TextLayerPtr wrappedLabel(const Labels& label, const QString& text, const QString& font, double size,
    const CGColor& color, const CGRect& frame);

/// The height of a label that is to show one of `texts` after another.
double tallest(const QStringList& texts, const QString& font, double size, double width);

}
