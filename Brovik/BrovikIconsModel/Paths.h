#pragma once

#include <QStringList>

namespace BrovikKit::Icons {

/// The names between the slashes of a path, without empty ones.
inline QStringList names(const QString& path)
{
    return path.split('/', Qt::SkipEmptyParts);
}

/// The last name of a path; the whole of one that has none.
inline QString fileName(const QString& path)
{
    const QStringList all = names(path);
    return all.isEmpty() ? path : all.last();
}

}
