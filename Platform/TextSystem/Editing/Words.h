#pragma once

#include "TextSystem/TextStorage.h"

/// Words as programmers count them: a row of letters, digits and underscores, or a row of other signs.
namespace Platform::Words {

/// The word, or the row of blanks, that a double click on the character at `offset` selects.
TextRange at(const TextStorage& text, qsizetype offset);
/// Over blanks and one word. A line break is a step of its own.
qsizetype nextEnd(const TextStorage& text, qsizetype offset);
qsizetype previousStart(const TextStorage& text, qsizetype offset);

}
