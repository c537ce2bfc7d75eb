/*
 * Finds lines, and places for the caret, by looking for line feeds in the text on each call;
 * nothing is stored between calls.
 */
#include "BrovikEditorConfiguration/Vim/Lines.h"

namespace BrovikKit::EditorKeys::Vim {

using Platform::composedRange;

static qsizetype within(QStringView text, qsizetype offset)
{
    return std::clamp<qsizetype>(offset, 0, text.size());
}

qsizetype lineStart(QStringView text, qsizetype offset)
{
    // Without a line feed before the offset the search gives -1, and so 0. An offset on a line
    // feed belongs to the line it ends.
    return text.first(within(text, offset)).lastIndexOf(u'\n') + 1;
}

qsizetype lineEnd(QStringView text, qsizetype offset)
{
    const qsizetype end = text.indexOf(u'\n', within(text, offset));
    return end < 0 ? text.size() : end;
}

qsizetype lineIndex(QStringView text, qsizetype offset)
{
    return text.first(within(text, offset)).count(u'\n');
}

qsizetype lineCount(QStringView text)
{
    return 1 + text.count(u'\n');
}

qsizetype startOfLine(QStringView text, qsizetype line)
{
    qsizetype start = 0;
    for (; line > 0 && start < text.size(); --line)
        start = std::min(lineEnd(text, start) + 1, text.size());
    return start;
}

qsizetype lastCharacter(QStringView text, qsizetype offset)
{
    const qsizetype start = lineStart(text, offset), end = lineEnd(text, offset);
    return start == end ? start : composedRange(text, end - 1).start;
}

qsizetype firstNonBlank(QStringView text, qsizetype offset)
{
    const qsizetype end = lineEnd(text, offset);
    for (qsizetype at = lineStart(text, offset); at < end; ++at) {
        if (!isBlank(text[at]))
            return at;
    }
    return lastCharacter(text, offset);
}

qsizetype moveLines(QStringView text, qsizetype offset, qint64 delta)
{
    qsizetype start = lineStart(text, offset);
    for (; delta > 0; --delta) {
        const qsizetype end = lineEnd(text, start);
        // The last line has no line feed to step over, so a larger count ends here.
        if (end == text.size())
            break;
        start = end + 1;
    }
    // The unit before a line's start is the line feed of the line above, which leads to that
    // line's start.
    for (; delta < 0 && start > 0; ++delta)
        start = lineStart(text, start - 1);
    return start;
}

qsizetype clampCaret(QStringView text, qsizetype caret)
{
    // On a line feed or at the end of the text the last character wins; in an empty line both give
    // its start.
    return std::min(composedRange(text, within(text, caret)).start, lastCharacter(text, caret));
}

}
