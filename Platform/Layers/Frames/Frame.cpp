/*
 * Turns a layer tree into a display list once, in the constructor, and then paints that list on
 * pictures as often as asked. Painting works from the stored list alone. A frame without a root
 * keeps no list and paints only the background.
 */
#include "Layers/Frames/Frame.h"

#include "Core/Fatal.h"
#include "Layers/Frames/FrameBuilder.h"
#include "Layers/Frames/KeptStrokes.h"
#include "Layers/Painting/Bands.h"
#include "Layers/Painting/PaintedRows.h"

namespace Platform {

Frame::Frame(const std::shared_ptr<const LayerNode>& root, double time, CGSize size, double scale,
    std::shared_ptr<PaintedRows> rows, Pace pace)
    : m_rows(std::move(rows))
    , m_size(std::ceil(size.width * scale), std::ceil(size.height * scale))
{
    if (!root)
        return;
    beginFrameOfStrokes();
    FrameBuilder builder(size, scale, pace);
    builder.addRoot(*root, time);
    m_list = builder.list();
    m_isBehind = builder.isBehind();
}

void Frame::paint(QImage& target, int bands) const
{
    const bool isOpaque = target.format() == QImage::Format_RGB32;
    require(target.size() == m_size && (isOpaque || target.format() == QImage::Format_ARGB32_Premultiplied),
        "A frame paints on pictures of its own size, RGB32 or premultiplied ARGB32.");
    const QRgb background = isOpaque ? 0xff000000 : 0;
    const Canvas canvas(target, {0, 0, m_size.width(), m_size.height()});
    // The shared rows serve only calls that leave the number of bands open.
    if (!m_list)
        target.fill(background);
    else if (m_rows && bands <= 0)
        m_rows->paint(m_list, canvas, background);
    else
        paintOnAllCores(*m_list, {}, canvas, background, bands);
}

QImage Frame::picture() const
{
    QImage picture(m_size, QImage::Format_ARGB32_Premultiplied);
    // A frame of no size gives a null picture, which has no valid format and would fail the
    // requirement in paint.
    if (!picture.isNull())
        paint(picture);
    return picture;
}

}
