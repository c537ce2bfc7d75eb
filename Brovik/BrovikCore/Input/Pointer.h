#pragma once

#include "Graphics/CGGeometry.h"

#include <Qt>
#include <vector>

class QWidget;

/// The pointer's shape.
namespace BrovikKit::Pointer {

enum class Cursor { arrow, pointingHand, resizeLeftRight, resizeUpDown, iBeam };

Qt::CursorShape platformCursor(Cursor cursor);

/// The shape over a view, until it is given another.
void set(QWidget& view, Cursor cursor);
/// The shape over a part of a view. Of parts that overlap, the one added last counts.
void addCursorRect(QWidget& view, Cursor cursor, const CGRect& rect);
void removeCursorRects(QWidget& view);

/// One shape over the whole program, until `pop` brings back that of before. These three serve any thread.
void push(Cursor cursor);
void pop();
/// Those that were pushed and not yet popped, the latest last.
std::vector<Cursor> pushed();

}
