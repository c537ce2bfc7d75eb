/*
 * Decides which entry stands for a path, and puts entries into words and hashes by visiting the
 * variant.
 */
#include "BrovikIconsModel/Entry.h"

namespace BrovikKit::Icons {

Entry entryFor(const QString& path, bool isDirectory, bool isRepository)
{
    if (isDirectory)
        return FolderEntry{Folder::classify(path).value_or(Folder::Kind::plain), isRepository};
    if (const std::optional<File::Kind> kind = File::classify(path))
        return *kind;
    return Language::classify(path);
}

static QString summary(const FolderEntry& entry)
{
    return title(entry.kind) + (entry.isRepository ? ", Git repository" : "");
}

QString summary(const Entry& entry)
{
    return std::visit([](const auto& kind) { return summary(kind); }, entry);
}

QString appendingSummary(const Entry& entry, const QString& text)
{
    return text + ", " + summary(entry);
}

static int number(const FolderEntry& entry)
{
    // Distinct for each pair: kind 3 gives 6, or 7 with a repository.
    return 2 * int(entry.kind) + entry.isRepository;
}

static int number(auto kind)
{
    return int(kind);
}

std::size_t qHash(const Entry& entry, std::size_t seed)
{
    // The index keeps a file kind apart from a language kind of the same number.
    return qHashMulti(seed, entry.index(), std::visit([](const auto& any) { return number(any); }, entry));
}

}
