#pragma once

#include "BrovikIconsModel/File/Kind.h"
#include "BrovikIconsModel/Folder/Kind.h"
#include "BrovikIconsModel/Language/Kind.h"

#include <variant>

namespace BrovikKit::Icons {

struct FolderEntry {
    Folder::Kind kind = Folder::Kind::plain;
    bool isRepository = false; ///< holds a Git repository

    bool operator==(const FolderEntry&) const = default;
};

/// What one icon shows: a folder, a Swift file by its part in the project, or any other file by its language.
using Entry = std::variant<FolderEntry, File::Kind, Language::Kind>;

/// The entry of a path; only a folder can be a repository.
Entry entryFor(const QString& path, bool isDirectory, bool isRepository = false);

/// In words, for those who hear it: "Tests folder, Git repository".
QString summary(const Entry& entry);
/// The text, followed by what the icon beside it shows.
QString appendingSummary(const Entry& entry, const QString& text);

std::size_t qHash(const Entry& entry, std::size_t seed = 0);

}
