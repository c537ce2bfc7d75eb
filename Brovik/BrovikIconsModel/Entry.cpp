#include "BrovikIconsModel/Entry.h"

#include <QHashFunctions>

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

std::size_t qHash(const Entry& entry, std::size_t seed)
{
    const auto* const folder = std::get_if<FolderEntry>(&entry);
    const int kind = std::visit(
        [](const auto& any) {
            if constexpr (std::is_enum_v<std::decay_t<decltype(any)>>)
                return int(any);
            else
                return int(any.kind);
        },
        entry);
    return qHashMulti(seed, entry.index(), kind, folder && folder->isRepository);
}

}
