#pragma once

#include "BrovikIconsModel/File/Kind.h"

#include <vector>

namespace BrovikKit::Icons::File {

/// A Swift file in a list that tells what each is, and opens it.
struct Row {
    QString path;
    Kind kind = Kind::source;

    /// None when the path is not that of a Swift file.
    static std::optional<Row> forPath(const QString& path);

    QString name() const;
    QString accessibilityLabel() const; ///< "ContentView.swift, View, Swift"
    QString openingAnnouncement() const; ///< "Opening ContentView.swift."
    bool operator==(const Row&) const = default;

    enum class Action { open };
    enum class Door { accessibility, key }; ///< how people reach an action

    /// What can be done with the rows of one kind.
    struct Entry {
        Kind kind = Kind::source;
        Action action = Action::open;
        std::vector<Door> doors{Door::accessibility, Door::key};

        bool operator==(const Entry&) const = default;
    };
    /// One for each kind, in their order.
    static std::vector<Entry> entries();
};

constexpr auto caseNames(Row::Action)
{
    return std::array{"open"};
}
constexpr auto caseNames(Row::Door)
{
    return std::array{"accessibility", "key"};
}

inline QString title(Row::Action)
{
    return "Open";
}
/// The key that performs the action.
inline QString keyName(Row::Action)
{
    return "Return";
}

}
