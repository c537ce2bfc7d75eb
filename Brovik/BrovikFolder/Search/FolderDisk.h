#pragma once

#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/Search/Replacement.h"

namespace BrovikKit::Folder::Search::Replacement {

/// Writes into a folder on disk. Each file is replaced in one piece and keeps its rights; one that is write-protected
/// is refused.
class FolderDisk : public Disk {
public:
    explicit FolderDisk(const QString& folder)
        : m_system(folder)
    {
    }

    Answer write(const Path& path, const QByteArray& bytes, const QByteArray& expected) override;

private:
    DiskSystem m_system;
};

}
