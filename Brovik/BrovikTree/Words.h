#pragma once

#include "BrovikTree/Row.h"

namespace BrovikKit::Tree {

/// What has happened to a row.
enum class Change { chosen, opened, closed };

/// What screen readers say of a tree.
namespace Words {

inline constexpr const char* close = "Close";
inline constexpr const char* open = "Open";
inline constexpr const char* takeOrLeave = "Take or Leave";
inline constexpr const char* firstRow = "First Row";
inline constexpr const char* lastRow = "Last Row";
inline constexpr const char* pageUp = "Page Up";
inline constexpr const char* pageDown = "Page Down";
inline constexpr const char* tree = "Tree";

/// After the title: "partly included, 3 matches, 2 of 5". None when there is nothing to say.
std::optional<QString> value(const Row& row);
/// "Sources, opened".
QString announcement(Change change, const QString& title);

}

}
