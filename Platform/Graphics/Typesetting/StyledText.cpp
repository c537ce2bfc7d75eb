/*
 * Keeps a text beside two lists of styles, for characters and for paragraphs, where a part holds
 * from its start to the start of the next. The constructors begin both lists at offset 0, and the
 * other methods keep that first part, so that even an empty text has a style. Appending and
 * restyling build their lists through `addPart`, which joins equal neighbours.
 */
#include "Graphics/Text.h"

namespace Platform {

namespace {

/// Adds a style that holds from `start` on.
template <class Part> void addPart(std::vector<Part>& parts, qsizetype start, const decltype(Part::style)& style)
{
    // A part that begins where the last one does replaces it, so text appended to an empty one
    // brings its own style.
    if (!parts.empty() && parts.back().start == start)
        parts.pop_back();
    if (parts.empty() || parts.back().style != style)
        parts.push_back({start, style});
}

}

StyledText::StyledText(const QString& text, const TextStyle& style, const ParagraphStyle& paragraph)
    : m_text(text)
    , m_runs{{0, style}}
    , m_paragraphs{{0, paragraph}}
{
}

StyledText::StyledText(const QString& text, const Font& font, const CGColor& color, TextAlignment alignment)
    : StyledText(text, {.font = font, .color = color}, {.alignment = alignment})
{
}

void StyledText::append(const StyledText& other)
{
    for (const Run& run : other.m_runs)
        addPart(m_runs, m_text.size() + run.start, run.style);
    for (const Paragraph& paragraph : other.m_paragraphs)
        addPart(m_paragraphs, m_text.size() + paragraph.start, paragraph.style);
    m_text += other.m_text;
}

void StyledText::truncate(qsizetype length)
{
    m_text.truncate(length);
    // The part at 0 stays even when nothing is left of the text.
    const auto isCutOff = [&](const auto& part) { return part.start > 0 && part.start >= length; };
    std::erase_if(m_runs, isCutOff);
    std::erase_if(m_paragraphs, isCutOff);
}

void StyledText::restyle(qsizetype start, qsizetype length, const std::function<void(TextStyle&)>& change)
{
    // Taken before `start` is raised to 0: from -2 with a length of 5, the characters 0 to 2
    // change.
    const qsizetype end = start + std::min(length, m_text.size() - start);
    start = std::max<qsizetype>(start, 0);
    if (start >= end)
        return;
    std::vector<Run> runs;
    for (std::size_t i = 0; i < m_runs.size(); ++i) {
        const Run& run = m_runs[i];
        const qsizetype runEnd = i + 1 < m_runs.size() ? m_runs[i + 1].start : m_text.size();
        if (run.start < start)
            addPart(runs, run.start, run.style);
        if (run.start < end && runEnd > start) {
            TextStyle changed = run.style;
            change(changed);
            addPart(runs, std::max(run.start, start), changed);
        }
        if (runEnd > end)
            addPart(runs, std::max(run.start, end), run.style);
    }
    m_runs = std::move(runs);
}

void StyledText::setColor(qsizetype start, qsizetype length, const CGColor& color)
{
    restyle(start, length, [&](TextStyle& style) { style.color = color; });
}

}
