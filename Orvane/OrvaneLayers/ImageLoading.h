#pragma once

#include "Graphics/CGImage.h"

#include <QUrl>
#include <optional>

namespace Orvane {

/// Pictures, texts and clips by name. What is missing or unreadable is none. Usable from any thread.
class ImageLoading {
public:
    virtual ~ImageLoading() = default;
    virtual CGImage image(const QString& name) const = 0;
    /// Without blanks and line breaks at its ends; none when nothing is left.
    virtual std::optional<QString> text(const QString& name) const = 0;
    virtual std::optional<QUrl> url(const QString& name) const = 0;
};

/// The files of one folder, read anew at each call.
class FolderImageLoader final : public ImageLoading {
public:
    explicit FolderImageLoader(const QString& directory)
        : m_directory(directory)
    {
    }
    CGImage image(const QString& name) const override;
    std::optional<QString> text(const QString& name) const override;
    std::optional<QUrl> url(const QString& name) const override;

private:
    QString m_directory;
};

}
