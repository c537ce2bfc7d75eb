/*
 * Resolves each name against the folder and turns what can't be read into an empty result, so
 * callers need no error handling of their own for texts and clips.
 */
#include "OrvaneLayers/ImageLoading.h"

#include "Core/Characters.h"
#include "Core/Files.h"

#include <QDir>
#include <QFileInfo>

namespace Orvane {

CGImage FolderImageLoader::image(const QString& name) const
{
    return CGImage::fromFile(QDir(m_directory).filePath(name));
}

std::optional<QString> FolderImageLoader::text(const QString& name) const
try {
    // Bytes that don't decode as UTF-8 become an empty string here, and so end as none, like a
    // blank file.
    const QString text
        = Platform::decodeUtf8(Platform::readFile(QDir(m_directory).filePath(name))).value_or(QString()).trimmed();
    return text.isEmpty() ? std::nullopt : std::optional(text);
} catch (const Platform::FileError&) {
    return {};
}

std::optional<QUrl> FolderImageLoader::url(const QString& name) const
{
    const QFileInfo file(QDir(m_directory).filePath(name));
    const bool isSafeToOpen = file.isFile() || file.isDir(); // a named pipe would block for ever
    return isSafeToOpen ? std::optional(QUrl::fromLocalFile(file.absoluteFilePath())) : std::nullopt;
}

}
