#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "BrovikEditorConfiguration/Options/EditorOptions.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::EditorDisplay {

/// The width of the bar and the height of the underline.
inline constexpr double cursorThickness = 2;

/// `slot` is as high as the text of a line and as wide as the character.
CGRect rect(CursorShape shape, const CGRect& slot);
/// The character shows through a block.
constexpr double alpha(CursorShape shape)
{
    return shape == CursorShape::block ? 0.5 : 1;
}

}

namespace BrovikKit::Text {
using EditorDisplay::CursorShape;
}

/// A caret in a shape and colour of the host's choice, in place of the view's own.
namespace BrovikKit::Native::TextView {

/// Again, it changes the caret there is. Always true.
bool showCursor(Platform::TextView& view, Text::CursorShape shape, bool blinks, const Color& color);
/// Brings the view's own caret back.
void removeCursor(Platform::TextView& view);

// Without such a caret these do nothing, and answer false.

/// Whether it is drawn at this moment: the view has the keyboard, nothing is selected, and the blink is on.
bool isCursorVisible(const Platform::TextView& view);
/// Whether its own timer runs: while the view shows, and the host does not drive it.
bool isCursorBlinking(const Platform::TextView& view);
bool cursorDrivenByHost(const Platform::TextView& view);
void setCursorDrivenByHost(Platform::TextView& view, bool isDriven);
/// Half a blink, for a host that drives it.
void stepCursorBlink(Platform::TextView& view);

}
