#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "TextSystem/TextView.h"

/// Scrolling that arrives, though the heights of most lines are only estimates.
///
/// A *fractional line* is the index of a line, from 0, plus how far down it a place lies: from the top of its first
/// fragment to the bottom of its last, with the room for ghost lines.
namespace BrovikKit::Native::TextView {

/// Scrolls no further than it has to, unless the rectangle is to be `centred`. Of a tall one the top shows.
void scrollRectIntoView(Platform::TextView& view, bool centred, const CGRect& rect);
void scrollRangeToVisible(Platform::TextView& view, Platform::TextRange range, bool centred);

/// 0 above the text, and the number of lines below it.
double fractionalLine(const Platform::TextView& view, const Text::LineNumbers& lines, double y);

struct VisibleLines {
    double first = 0;
    double count = 0;

    bool operator==(const VisibleLines&) const = default;
};
VisibleLines visibleLines(const Platform::TextView& view, const Text::LineNumbers& lines);

/// Brings a fractional line to the top, as far as the document allows.
void scrollToLine(Platform::TextView& view, const Text::LineNumbers& lines, double line);

/// Runs `change`, of the text or of its look, and then brings the line that was at the top back there. Where an edit
/// has replaced that line, it is the line that now holds the same offset.
void keepingTopLine(Platform::TextView& view, const std::function<void()>& change);

}
