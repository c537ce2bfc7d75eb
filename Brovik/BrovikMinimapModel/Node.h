#pragma once

#include "BrovikMinimapModel/Slice.h"

namespace BrovikKit::Minimap {

/// A part of what a host sees in its text: a class, a function, a chapter.
struct Node {
    qint64 id = 0;
    Range lines;
    int depth = 0;

    bool operator==(const Node&) const = default;
};

}
