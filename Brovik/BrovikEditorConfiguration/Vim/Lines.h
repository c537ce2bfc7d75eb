#pragma once

#include "Core/Characters.h"

/// Lines and characters of a text by offset, in UTF-16 units. Only line feeds end lines. An offset outside the text
/// counts as its nearest end.
namespace BrovikKit::EditorKeys::Vim {

qsizetype lineStart(QStringView text, qsizetype offset);
/// Where the line's line feed stands, or the end of the text.
qsizetype lineEnd(QStringView text, qsizetype offset);
/// Counted from 0.
qsizetype lineIndex(QStringView text, qsizetype offset);
/// An empty text has one line.
qsizetype lineCount(QStringView text);
/// The end of the text for a line that does not exist.
qsizetype startOfLine(QStringView text, qsizetype line);

/// The start of the line's last character, or of the line when it is empty.
qsizetype lastCharacter(QStringView text, qsizetype offset);
/// The first character of the line that is neither a blank nor a tab; in a blank line, the last one.
qsizetype firstNonBlank(QStringView text, qsizetype offset);

/// The start of the line that many lines further down, or up when negative; or of the last one in that direction.
qsizetype moveLines(QStringView text, qsizetype offset, qint64 delta);

/// Where the caret may rest in normal mode: on the first unit of a character, never on the line feed of a line that has
/// others.
qsizetype clampCaret(QStringView text, qsizetype caret);

inline bool isBlank(QChar unit)
{
    return unit == u' ' || unit == u'\t';
}

}
