/*
 * Keeps scaled-down pictures by name and fills them on two worker threads, while callers may ask
 * for them at any moment. prepare() queues a task for each new entry; image() takes the same entry
 * and finds it decoded, waits for it or decodes it itself. The mutex guards only the map, not the
 * decoding, so a slow file does not hold up a request for another picture.
 */
#include "OrvaneLayers/Presenter/PreparedImages.h"

#include <bit>

namespace Orvane {

namespace {

/// Grows in a few large steps, so that hardly any change of a window's size asks for the files again.
int longestSideFor(CGSize pixels)
{
    // 2560 by 1440 gives 4096, while anything up to 2048 stays at 2048.
    return int(std::bit_ceil(unsigned(std::max({2048.0, pixels.width, pixels.height}))));
}

CGImage reduced(const CGImage& image, int longestSide)
{
    if (std::max(image.width(), image.height()) <= longestSide)
        return image;
    return CGImage(image.pixels().scaled(longestSide, longestSide, Qt::KeepAspectRatio, Qt::SmoothTransformation));
}

}

struct PreparedImages::Picture {
    const QString name;
    const int longestSide;
    std::once_flag once{};
    CGImage image{};
};

PreparedImages::PreparedImages(std::shared_ptr<const ImageLoading> source)
    : m_source(std::move(source))
{
    m_decoders.setMaxThreadCount(2); // the slide that shows needs the other cores
}

PreparedImages::~PreparedImages()
{
    // Drops the tasks not yet begun. The pool, declared last, is destroyed first and waits for
    // those that run, which still use the source.
    m_decoders.clear();
}

void PreparedImages::prepare(const QStringList& names, CGSize pixels)
{
    const int longestSide = longestSideFor(pixels);
    const std::scoped_lock lock(m_mutex);
    // An entry made for a larger slide stays; one made for a smaller slide is decoded again.
    std::erase_if(m_pictures,
        [&](const auto& known) { return !names.contains(known.first) || known.second->longestSide < longestSide; });
    for (const QString& name : names) {
        if (m_pictures.contains(name))
            continue;
        m_pictures[name] = std::make_shared<Picture>(name, longestSide);
        // The weak pointer lets a task end without reading the file if its picture was forgotten
        // while it queued.
        m_decoders.start([this, wanted = std::weak_ptr(m_pictures[name])] {
            if (const auto picture = wanted.lock())
                decoded(*picture);
        });
    }
}

CGImage PreparedImages::image(const QString& name) const
{
    const std::shared_ptr<Picture> picture = find(name);
    return picture ? decoded(*picture) : m_source->image(name);
}

std::shared_ptr<PreparedImages::Picture> PreparedImages::find(const QString& name) const
{
    const std::scoped_lock lock(m_mutex);
    const auto found = m_pictures.find(name);
    return found != m_pictures.end() ? found->second : nullptr;
}

/// Whoever comes first does the work.
CGImage PreparedImages::decoded(Picture& picture) const
{
    std::call_once(picture.once, [&] { picture.image = reduced(m_source->image(picture.name), picture.longestSide); });
    return picture.image;
}

}
