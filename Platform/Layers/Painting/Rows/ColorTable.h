#pragma once

#include "Graphics/CGGradient.h"

#include <QRgb>
#include <memory>

namespace Platform {

/// Colours along a gradient, premultiplied and at even distances.
using ColorTable = std::vector<QRgb>;

/// The colours of `gradient`, each multiplied with `tint`. Equal gradients share a table.
std::shared_ptr<const ColorTable> colorTable(const CGGradient& gradient, const CGColor& tint);

/// The premultiplied pixel of a colour.
QRgb pixelOf(const CGColor& color);

}
