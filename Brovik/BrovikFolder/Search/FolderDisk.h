#pragma once

#include "BrovikFolder/Search/Replacement.h"

namespace BrovikKit::Folder::Search::Replacement {

/// Writes into a folder on disk, never through a link. Each file is replaced in one piece, and nothing but its bytes
/// changes: it keeps its owner, group, rights and extended attributes. Where it cannot, it is refused; so is a file
/// that is write-protected or has several names.
class FolderDisk : public Disk {
public:
    explicit FolderDisk(const QString& folder)
        : m_folder(folder)
    {
    }

    Answer write(const Path& path, const QByteArray& bytes, const QByteArray& expected) override;

private:
    QString m_folder;
};

}
