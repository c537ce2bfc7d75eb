#pragma once

#include <QHashFunctions>
#include <QString>
#include <compare>
#include <variant>

/// How a view of rows speaks of places and changes in a text that it does not hold.
namespace BrovikKit::Rows {

/// Both count from 0.
struct Position {
    qsizetype row = 0;
    qsizetype column = 0;

    auto operator<=>(const Position&) const = default;
};

inline std::size_t qHash(const Position& position, std::size_t seed = 0)
{
    return qHashMulti(seed, position.row, position.column);
}

struct Mark {
    qsizetype row = 0;
    bool emphasized = false;

    bool operator==(const Mark&) const = default;
};

/// Text that was typed, composed or pasted.
struct Insert {
    QString text;
    bool operator==(const Insert&) const = default;
};
struct DeleteBackward {
    bool operator==(const DeleteBackward&) const = default;
};
struct DeleteForward {
    bool operator==(const DeleteForward&) const = default;
};
struct Newline {
    bool operator==(const Newline&) const = default;
};

/// What the view asks its host to do. What that means for text and selection is up to the host.
using Edit = std::variant<Insert, DeleteBackward, DeleteForward, Newline>;

}
