/*
 * Builds the rows of a list of Swift files and derives their spoken words from the path and kind
 * they hold.
 */
#include "BrovikIconsModel/File/Row.h"

#include "BrovikIconsModel/Paths.h"

namespace BrovikKit::Icons::File {

std::optional<Row> Row::forPath(const QString& path)
{
    const std::optional<Kind> kind = classify(path);
    return kind ? std::optional(Row{path, *kind}) : std::nullopt;
}

QString Row::name() const
{
    return fileName(path);
}

QString Row::accessibilityLabel() const
{
    return name() + ", " + summary(kind);
}

QString Row::openingAnnouncement() const
{
    return "Opening " + name() + ".";
}

std::vector<Row::Entry> Row::entries()
{
    std::vector<Entry> all;
    // A kind added to the enum gets its entry here without further work.
    for (const Kind kind : Platform::allCases<Kind>())
        all.push_back({kind});
    return all;
}

}
