#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <cmath>

/// For the overview beside an editor that shows every line in small.
namespace BrovikKit::Map {

struct Input {
    qint64 lineCount = 0;
    std::vector<std::vector<Syntax::Run>> runs; ///< of each line
    std::vector<qint64> markedLines;
    Syntax::Range visibleLines; ///< what the editor shows

    bool operator==(const Input&) const = default;
};

/// The line that somebody points at.
struct Hit {
    qint64 line = 0;

    /// Each line has a band of the same height; 0 is the top of the overview and 1 its end.
    static Hit atFraction(qint64 lineCount, double fraction)
    {
        const double line = std::floor(fraction * double(lineCount));
        if (!(line > 0) || lineCount <= 0)
            return {};
        return {line >= double(lineCount) ? lineCount - 1 : qint64(line)};
    }

    bool operator==(const Hit&) const = default;
};

}
