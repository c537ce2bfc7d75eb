/*
 * Turns a layer tree at one moment into a display list by way of `FrameBuilder`, and paints that
 * list in horizontal bands side by side.
 */
#include "Layers/Frame.h"

#include "Core/Fatal.h"
#include "Core/Parallel.h"
#include "Layers/FrameBuilder.h"
#include "Layers/Painting/DisplayList.h"

Frame::Frame(const std::shared_ptr<const LayerNode>& root, double time, CGSize size, double scale)
    : m_size(std::ceil(size.width * scale), std::ceil(size.height * scale))
{
    // Without a root the size still counts and the list stays null, so that painting only lays the
    // ground.
    if (!root)
        return;
    FrameBuilder builder(size, scale);
    builder.addRoot(*root, time);
    m_list = builder.list();
}

Frame::Frame(std::shared_ptr<const DisplayList> list, QSize size)
    : m_list(std::move(list))
    , m_size(size)
{
}

void Frame::paint(QImage& target, int bands) const
{
    const bool isOpaque = target.format() == QImage::Format_RGB32;
    Platform::require(target.size() == m_size && (isOpaque || target.format() == QImage::Format_ARGB32_Premultiplied),
        "A frame paints on pictures of its own size, RGB32 or premultiplied ARGB32.");
    constexpr int rows = 32;
    // Without a given number, bands have 32 rows at most: a height of 100 makes 4 bands of 25.
    const int count = bands > 0 ? bands : (m_size.height() + rows - 1) / rows;
    const std::ptrdiff_t stride = target.bytesPerLine() / std::ptrdiff_t(sizeof(QRgb));
    // Called once before the threads start, since `bits` may detach the image and move its pixels.
    auto* const pixels = reinterpret_cast<QRgb*>(target.bits());
    Platform::inParallel(count, [&](int band) {
        const int top = m_size.height() * band / count, bottom = m_size.height() * (band + 1) / count;
        const Canvas canvas{pixels + top * stride, stride, {0, top, m_size.width(), bottom}};
        for (int y = top; y < bottom; ++y)
            std::fill_n(canvas.at(0, y), m_size.width(), isOpaque ? 0xff000000 : 0);
        if (m_list)
            ::paint(*m_list, {}, canvas);
    });
}

QImage Frame::picture() const
{
    QImage picture(m_size, QImage::Format_ARGB32_Premultiplied);
    // An image without pixels is null and has no format that `paint` would accept.
    if (!picture.isNull())
        paint(picture);
    return picture;
}
