/*
 * Colours text either in its storage or in the layout manager, whose temporary colours lie over
 * the stored ones. The apply functions replace the colours of the whole text. The update functions
 * first reset the dirty ranges and then set the runs, so that text which no longer has a run loses
 * its old colour.
 */
#include "BrovikText/TextView/ForegroundRuns.h"

namespace BrovikKit::Native::TextView {

void applyForegroundRuns(Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs)
{
    view.storage().setColors(base, runs);
}

void updateForegroundRuns(Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs,
    std::span<const TextRange> dirty)
{
    if (dirty.empty())
        return;
    Platform::TextStorage& storage = view.storage();
    storage.beginEditing();
    for (const TextRange range : dirty)
        storage.setColor(range, base);
    // Runs are not cut to the dirty ranges: one over 0 to 10 is set in full even if only 4 to 6 is
    // dirty.
    for (const auto& [range, color] : runs)
        storage.setColor(range, color);
    storage.endEditing();
}

void applyTemporaryForegroundRuns(
    Platform::TextView& view, const Color& base, std::span<const Text::ForegroundRun> runs)
{
    view.storage().setColors(base);
    view.layoutManager().setTemporaryColors(runs);
}

void updateTemporaryForegroundRuns(Platform::TextView& view, const Color& base,
    std::span<const Text::ForegroundRun> runs, std::span<const TextRange> dirty, bool clearsDirty)
{
    if (dirty.empty())
        return;
    // Clearing lets the stored colour show, which looks like `base` only where `base` is what is
    // stored.
    for (const TextRange range : dirty)
        view.layoutManager().setTemporaryColor(range, clearsDirty ? std::nullopt : std::optional(base));
    for (const auto& [range, color] : runs)
        view.layoutManager().setTemporaryColor(range, color);
}

std::optional<Color> foregroundColour(const Platform::TextView& view, qsizetype index)
{
    const auto temporary = view.layoutManager().temporaryColors().at(index);
    return temporary ? temporary : view.storage().colors().at(index);
}

Platform::NotificationCenter::Token observeForegroundEdits(
    const Platform::TextView& view, std::function<void(TextRange, qsizetype)> handler)
{
    return view.storage().observeDidProcess([handler = std::move(handler)](const Platform::TextEdit& edit) {
        // Setting stored colours is an edit too, but one of attributes. Without this test a
        // handler that colours the text would set itself off again.
        if (edit.changesCharacters)
            handler(edit.range, edit.changeInLength);
    });
}

}
