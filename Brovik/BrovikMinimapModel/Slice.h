#pragma once

#include "Core/Characters.h"

#include <QHashFunctions>

/// A text in miniature: each line is a row of strokes, each UTF-16 unit a cell. Lines count from 0.
namespace BrovikKit::Minimap {

/// Of units, lines, rows, tiles or pixels.
using Range = Platform::TextRange;

/// In sRGB, each part from 0 to 1.
struct Colour {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;

    bool operator==(const Colour&) const = default;
};

inline std::size_t qHash(const Colour& colour, std::size_t seed = 0)
{
    return qHashMulti(seed, colour.red, colour.green, colour.blue, colour.alpha);
}

struct Run {
    Range range; ///< from the start of its line
    int colour = 0; ///< an index into the colours of its slice

    bool operator==(const Run&) const = default;
};

/// Some lines of a text with their colours: a copy, which another thread may draw.
struct Slice {
    QStringList lines; ///< without their breaks
    std::vector<std::vector<Run>> runs; ///< of each line; there may be fewer
    std::vector<Colour> colours;

    static Slice empty() { return {}; }
    bool operator==(const Slice&) const = default;
};

}
