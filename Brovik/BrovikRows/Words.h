#pragma once

#include "BrovikRows/Row.h"

/// Rules for the text of one row.
namespace BrovikKit::Rows {

/// The next end of a word behind `column`, or the last start of one before it. Words consist of letters, digits and
/// "_".
std::optional<qsizetype> wordBoundary(QStringView text, qsizetype column, bool forward);
/// What a double click at `column` selects; here "-" and "$" belong to a word too. May be empty.
Range wordAround(QStringView text, qsizetype column);

/// What the Tab key inserts.
inline constexpr const char* typedTab = "  ";

/// Those that stand for arrows and function keys count too.
bool containsControlCharacters(QStringView text);
inline bool isTypedText(QStringView text)
{
    return !text.isEmpty() && !containsControlCharacters(text);
}

}
