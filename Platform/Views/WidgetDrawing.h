#pragma once

#include "Graphics/CGContext.h"

class QPaintEvent;
class QWidget;

namespace Platform {

/// For a widget's `paintEvent`: `draw` gets a context in the widget's coordinates, y down, clipped to what has to be
/// painted (see `CGContext::clipBox`). It draws straight into the window's buffer, over what is there, and the widget
/// needs no picture of its own. No `QPainter` may be at work on the widget meanwhile.
void drawOnWidget(QWidget& widget, const QPaintEvent& event, const std::function<void(CGContext&)>& draw);

/// The pixels that a painter paints on, to be written to directly; a null image when they cannot be.
QImage pixelsBelow(const QPainter& painter);

}
