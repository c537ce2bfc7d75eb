#pragma once

#include "OrvaneLayers/ImageLoading.h"

#include <QThreadPool>
#include <map>
#include <mutex>

namespace Orvane {

/// Has pictures ready before they are asked for, and no larger than a slide can show them, so that a change of slides
/// does not wait for their files. All else comes straight from the source.
class PreparedImages final : public ImageLoading {
public:
    explicit PreparedImages(std::shared_ptr<const ImageLoading> source);
    ~PreparedImages() override;

    /// Decodes these in the background, in this order, for a slide of `pixels`. Forgets all others.
    void prepare(const QStringList& names, CGSize pixels);

    /// Waits for a picture that is being decoded.
    CGImage image(const QString& name) const override;
    std::optional<QString> text(const QString& name) const override { return m_source->text(name); }
    std::optional<QUrl> url(const QString& name) const override { return m_source->url(name); }

private:
    struct Picture;
    std::shared_ptr<Picture> find(const QString& name) const;
    CGImage decoded(Picture& picture) const;

    std::shared_ptr<const ImageLoading> m_source;
    mutable std::mutex m_mutex;
    std::map<QString, std::shared_ptr<Picture>> m_pictures;
    QThreadPool m_decoders;
};

}
