/*
 * Keeps a minimap and a text view in step. Changes of text and colour are gathered into one range,
 * which a deferred `refresh` turns into lines for the minimap to draw again; the minimap gets
 * their content through `slice`. Scrolling, resizing and folding only move the viewport and go
 * straight to `syncViewport`. In the other direction, scrolls and clicks in the minimap arrive
 * through callbacks that move the text. Both directions share a line index that is built on demand
 * and follows the edits. Lines of the minimap count from 0, those of `LineNumbers::line` from 1.
 */
#include "BrovikMinimap/TextBinding.h"

#include "BrovikText/Annotations/Folding.h"
#include "BrovikText/TextView/ForegroundRuns.h"
#include "BrovikText/TextView/Scrolling.h"
#include "BrovikText/TextView/Services.h"

namespace BrovikKit::Minimap {

using namespace Native::TextView;

namespace {

// The reader refers to the view and must not outlive it.
Text::TextReader readerOf(const Platform::TextView& view)
{
    return [&view](Range range) { return textInRange(view, range); };
}

/// Numbers the few colours of a text. Each is settled once, and those that come out equal share their number.
class ColourTable {
public:
    explicit ColourTable(const QPalette& appearance)
        : m_appearance(appearance)
    {
    }

    int indexOf(const Color& color)
    {
        // Looks for the unresolved colour first, so each is resolved against the palette once.
        if (const auto known = std::ranges::find(m_known, color, &Known::first); known != m_known.end())
            return known->second;
        const CGColor parts = color.in(m_appearance);
        const Colour colour{parts.red, parts.green, parts.blue, parts.alpha};
        // Different colours may resolve to the same parts and then share an index. A new one gets
        // the index at which it is about to be appended: with two in the list, 2.
        const auto index = std::ranges::find(resolved, colour) - resolved.begin();
        if (index == std::ssize(resolved))
            resolved.push_back(colour);
        return m_known.emplace_back(color, int(index)).second;
    }

    std::vector<Colour> resolved;

private:
    using Known = std::pair<Color, int>;
    // Only a reference, so the palette has to outlive the table.
    const QPalette& m_appearance;
    std::vector<Known> m_known;
};

}

TextBinding::TextBinding(View& minimap, Platform::TextView& textView)
    : m_minimap(&minimap)
    , m_textView(&textView)
{
    observeText();
    // The callbacks are stored in the minimap, which may outlive this object. The pointer becomes
    // null when the object is destroyed; from then on they do nothing, and lines come back empty.
    const QPointer<QObject> alive(static_cast<QObject*>(this));
    minimap.onScroll = [this, alive](double line) {
        if (alive)
            scrollText(line);
    };
    minimap.onClick = [this, alive](double line) {
        if (alive)
            revealLine(line);
    };
    minimap.setLines([this, alive](const auto& numbers) { return alive ? slice(numbers) : Slice::empty(); });
    refresh();
}

void TextBinding::observeText()
{
    Platform::TextView& view = *m_textView;
    using enum Platform::TextView::Notice;
    // These change which lines show, but not what the lines contain.
    for (const auto notice : {hiddenRangesChanged, resized, documentSizeChanged, scrolled})
        m_observations.push_back(view.observe(notice, [this] { syncViewport(); }));
    // Early, so that the line index is right for whatever others do when the edit has been processed.
    m_observations.push_back(view.storage().observeWillProcess([this](const auto& edit) { noteStorageEdit(edit); }));
    // Changes of colour alone do not set `m_charactersEdited`, so `refresh` can keep to the lines
    // they touch.
    m_observations.push_back(view.layoutManager().observeTemporaryColors([this](Range range) { noteEdit(range); }));
    view.installEventFilter(this);
}

/// The colours of the text depend on its view's appearance, which may change after the minimap's, or alone.
bool TextBinding::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::PaletteChange && m_textView)
        noteEdit({0, textLength(*m_textView)});
    // The event is only watched and goes on to the view.
    return false;
}

// Reads the whole text when there is no index yet, and gives an empty one when the view is gone.
// The reference holds until the index is reset.
const Text::LineNumbers& TextBinding::lineIndex()
{
    if (!m_lines)
        m_lines = m_textView ? Text::LineNumbers(textLength(*m_textView), readerOf(*m_textView)) : Text::LineNumbers();
    return *m_lines;
}

// From the text to the minimap

void TextBinding::noteStorageEdit(const Platform::TextEdit& edit)
{
    // Gathered until the next refresh: a later edit of attributes alone must not wipe out the note
    // of an earlier one that changed characters.
    m_charactersEdited |= edit.changesCharacters;
    // Without an index there is nothing to update; the next request builds it from the text as it
    // is then.
    if (edit.changesCharacters && m_lines && m_textView) {
        const qsizetype length = textLength(*m_textView);
        m_lines->update(edit.range, edit.changeInLength, length, readerOf(*m_textView));
        // A last line that starts beyond the end of the text shows that the index no longer fits,
        // so it is dropped and built anew on demand.
        if (m_lines->starts().back() > length)
            m_lines.reset();
    }
    noteEdit(edit.range);
}

void TextBinding::noteEdit(Range range)
{
    // A range that is already waiting means that a refresh is, too, so a burst of edits leads to
    // one refresh.
    if (!m_edited)
        m_pendingRefresh = Platform::after(0, [this] { refresh(); });
    // The union also covers what lies between: 10 to 15 and 40 to 42 become 10 to 42.
    const Range before = m_edited.value_or(range);
    m_edited = Range::between(std::min(before.start, range.start), std::max(before.end(), range.end()));
}

void TextBinding::refresh()
{
    m_pendingRefresh.cancel();
    // Taken out before anything else, even if the minimap is gone, so that the next edit finds no
    // range and schedules a refresh again.
    const std::optional<Range> edited = std::exchange(m_edited, {});
    const bool charactersEdited = std::exchange(m_charactersEdited, false);
    if (!m_minimap)
        return;
    const Text::LineNumbers& lines = lineIndex();
    if (m_minimap->lineCount() != lines.count()) {
        m_minimap->setLineCount(lines.count(), edited ? lines.line(edited->start) - 1 : 0);
    } else if (edited) {
        const qsizetype end = charactersEdited ? lines.count() : lines.line(std::max(edited->end() - 1, edited->start));
        m_minimap->invalidate(Range::between(lines.line(edited->start) - 1, end));
    }
    // Comes last, as the visible lines refer to the line count set above.
    syncViewport();
}

void TextBinding::syncViewport()
{
    if (!m_minimap || !m_textView)
        return;
    const auto [first, count] = visibleLines(*m_textView, lineIndex());
    m_minimap->setVisibleLines(first, count);
}

// Needs the text view, which `slice` has checked. A number outside the text gives an empty range.
Range TextBinding::shownPart(qsizetype line)
{
    const std::vector<qsizetype>& starts = lineIndex().starts();
    if (line < 0 || line >= std::ssize(starts))
        return {};
    const Platform::TextStorage& text = m_textView->storage();
    qsizetype end = line + 1 < std::ssize(starts) ? starts[line + 1] : text.length();
    // Takes off line breaks of one or two characters but stops at the start of the line, so a
    // blank line becomes empty. A line "ab" from 10 with a carriage return and line feed ends at
    // 14, and here at 12.
    while (end > starts[line] && (text.at(end - 1) == u'\n' || text.at(end - 1) == u'\r'))
        --end;
    return {starts[line], std::min<qsizetype>(end - starts[line], Plan::columns)};
}

Slice TextBinding::slice(const std::vector<qsizetype>& numbers)
{
    if (!m_textView)
        return Slice::empty();
    Slice slice;
    ColourTable colours(m_textView->palette());
    // Each number adds one entry to the lines and one to the runs, even for an empty line, so the
    // two stay parallel.
    for (const qsizetype number : numbers) {
        const Range line = shownPart(number);
        slice.lines.append(textInRange(*m_textView, line));
        std::vector<Run>& runs = slice.runs.emplace_back();
        // Runs come in positions of the text and are stored relative to their line: 130 in a line
        // that starts at 120 becomes 10. Those without a colour get the view's text colour.
        forEachForegroundRun(*m_textView, line, [&](const std::optional<Color>& color, Range run) {
            runs.push_back(
                {{run.start - line.start, run.length}, colours.indexOf(color ? *color : m_textView->colors().text)});
        });
    }
    // Moved only after the last run, since `indexOf` searches and extends this list.
    slice.colours = std::move(colours.resolved);
    return slice;
}

// From the minimap to the text

void TextBinding::scrollText(double line)
{
    if (!m_textView)
        return;
    // Has to be read before scrolling, because `crossFold` tells the direction from it.
    const double before = visibleLines(*m_textView, lineIndex()).first;
    scrollToLine(*m_textView, lineIndex(), line);
    if (m_minimap && !m_minimap->isDragging()) // a drag would flit from one side to the other
        crossFold(before, line);
    syncViewport();
}

/// A hidden line stands for one side of its fold. Steps that come from that side would never get past it.
void TextBinding::crossFold(double from, double wanted)
{
    Platform::LayoutManager& layout = m_textView->layoutManager();
    const Text::LineNumbers& lines = lineIndex();
    const double reached = visibleLines(*m_textView, lines).first;
    // Upward, the text stopped short below the target. It moves on by what is missing, at most one
    // line: wanted 20 and reached 20.4 gives 0.4 of a line height, reached 23 a whole one.
    if (wanted < from && reached > wanted) {
        m_textView->scrollBy(0, -std::min(reached - wanted, 1.0) * layout.lineHeight());
    } else if (wanted > from && reached < std::floor(wanted)) { // the fold has joined it to a line above
        // Comparing with the whole line keeps 12.0 from counting as short of 12.7. The fragment at
        // the reached line spans all paragraphs joined by the fold, so its end leads to the first
        // line after them; the 1 taken off turns that into a count from 0.
        if (const auto joined = layout.fragmentAt(lines.starts()[std::size_t(reached)]))
            scrollToLine(*m_textView, lines, double(lines.line(joined->paragraphs.end()) - 1));
    }
}

void TextBinding::revealLine(double line)
{
    if (!m_textView)
        return;
    const std::vector<qsizetype>& starts = lineIndex().starts();
    const auto index = std::size_t(std::max(0.0, std::min(line, double(starts.size() - 1))));
    revealFolded(*m_textView, {starts[index], 0});
    syncViewport(); // the minimap centres the line among those that show now
}

}
