#pragma once

#include "BrovikFolder/System.h"

namespace BrovikKit::Folder {

/// A folder on disk, with all below it.
class DiskSystem : public System {
public:
    explicit DiskSystem(const QString& folder)
        : m_folder(folder)
    {
    }

    QList<Entry> entries(const Path& path) const override;
    /// Reads regular files only: a named pipe would block for ever.
    QByteArray contents(const Path& path) const override;
    QList<Entry> names(const Path& path) const override;
    std::unique_ptr<Reader> reader(const Path& folder) const override;

    /// Where a file is. Throws `Failure` for a path that leads out of the folder.
    QString location(const Path& path) const;

private:
    QString m_folder;
};

}
