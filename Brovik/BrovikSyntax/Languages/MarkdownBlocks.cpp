/*
 * Tells from a single line whether it can be a heading or can open or close a block of code, and
 * keeps nothing itself. The Fence that openingFence returns has to be kept by the caller, as
 * closingFence compares later lines with it.
 */
#include "BrovikSyntax/Languages/MarkdownBlocks.h"

namespace BrovikKit::Syntax::MarkdownBlocks {

using namespace Scan;

std::optional<qsizetype> textStart(QStringView line, qsizetype from)
{
    const qsizetype start = skip(line, from, isSpace);
    return start < line.size() && start - from <= greatestIndentation ? std::optional(start) : std::nullopt;
}

int headingLevel(QStringView line, qsizetype position)
{
    const qsizetype end = skipAll(line, position, u'#'), level = end - position;
    return level <= 6 && (end == line.size() || isBlank(unitAt(line, end))) ? int(level) : 0;
}

std::optional<Fence> openingFence(QStringView line, qsizetype position)
{
    const char16_t unit = unitAt(line, position);
    if (unit != u'`' && unit != u'~')
        return {};
    const qsizetype end = skipAll(line, position, unit);
    // Tildes may have more of their kind further on in the line, grave accents may not.
    if (end - position < 3 || (unit == u'`' && line.sliced(end).contains(unit)))
        return {};
    return Fence{unit, end - position};
}

std::optional<Range> closingFence(QStringView line, const Fence& fence)
{
    const auto start = textStart(line);
    if (!start)
        return {};
    const qsizetype end = skipAll(line, *start, fence.unit);
    // Four signs close a block that three opened, but not the other way round, and nothing except
    // blanks may follow them.
    if (end - *start < fence.length || skip(line, end, isBlank) < line.size())
        return {};
    return Range{*start, end};
}

}
