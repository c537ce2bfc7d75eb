#pragma once

#include "BrovikCore/Drawing/Colors.h"
#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

/// A `range` and its `color`.
using ForegroundRun = Platform::ColorRun;

}

/// The colours of a text. They are either stored with it, or temporary: only drawn, over one stored colour. Where runs
/// overlap the later one wins.
namespace BrovikKit::Native::TextView {

using Platform::TextRange;

/// The whole text gets `base`, then the runs their colours.
void applyForegroundRuns(Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs);
/// The same for the dirty ranges; without any, nothing happens.
void updateForegroundRuns(Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs,
    std::span<const TextRange> dirty);

/// Stores `base` for the whole text; the runs take the place of all temporary colours.
void applyTemporaryForegroundRuns(
    Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs);
/// The dirty ranges lose their temporary colours, or get `base` as theirs; then the runs get theirs. Without a dirty
/// range nothing happens.
void updateTemporaryForegroundRuns(Platform::TextView& view, const Color& base,
    std::span<const Text::ForegroundRun> runs, std::span<const TextRange> dirty, bool clearsDirty);

/// The temporary colour, or else the stored one.
std::optional<Color> foregroundColour(const Platform::TextView& view, qsizetype index);
/// Calls with that colour for every character of `range` once, run by run.
inline void forEachForegroundRun(const Platform::TextView& view, TextRange range,
    const std::function<void(const std::optional<Color>&, TextRange)>& body)
{
    view.layoutManager().forEachColor(range, body);
}

/// Tells of each change of characters, so that a host can colour them anew; the handler may do so at once.
[[nodiscard]] Platform::NotificationCenter::Token observeForegroundEdits(
    const Platform::TextView& view, std::function<void(TextRange edited, qsizetype changeInLength)> handler);

}
