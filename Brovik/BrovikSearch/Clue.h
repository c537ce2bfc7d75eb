#pragma once

#include "BrovikSearch/Query.h"
#include "BrovikSearch/Utf8.h"

#include <optional>

namespace BrovikKit::Search {

/// What gives away every match of a query in UTF-8, before anything is decoded. It is also found where no match is.
struct Clue {
    std::optional<Utf8::Needle> needle;
    bool isAnyBeyondAscii = false; ///< any such character is a clue, too
    bool staysInLine = false; ///< a match neither leaves its line nor depends on another

    /// None for a query that could match anywhere, or that is too intricate to tell.
    static std::optional<Clue> of(const Query& query);
};

}
