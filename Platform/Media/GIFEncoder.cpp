/*
 * Writes an animated GIF to a Qt device by way of giflib. The constructor puts down the size and
 * the block that makes it loop, and each `append` adds a frame's timing, palette and rows, in the
 * order the format asks for. Closing `m_gif` writes the end of the file.
 */
#include "Media/GIFEncoder.h"

#include "Media/Palettes.h"

#include <QIODevice>
#include <gif_lib.h>
#include <stdexcept>

namespace Platform {

namespace {

int writeBytes(GifFileType* gif, const GifByteType* bytes, int count)
{
    return int(static_cast<QIODevice*>(gif->UserData)->write(reinterpret_cast<const char*>(bytes), count));
}

}

GIFEncoder::GIFEncoder(QIODevice& file, QSize size)
    : m_size(size)
    , m_gif(EGifOpen(&file, writeBytes, nullptr), [](GifFileType* gif) { EGifCloseFile(gif, nullptr); })
{
    // The format stores width and height in 16 bits each.
    if (!m_gif || size.isEmpty() || std::max(size.width(), size.height()) > 0xffff)
        throw std::runtime_error("a GIF of that size cannot be made");
    // Extension blocks, for looping and for timing, came with GIF89a.
    EGifSetGifVersion(m_gif.get(), true);
    check(EGifPutScreenDesc(m_gif.get(), size.width(), size.height(), 8, 0, nullptr));

    constexpr std::string_view loops = "NETSCAPE2.0";
    // The block's number, then the count of loops in two bytes, low one first; 0 means without
    // end.
    constexpr GifByteType forEver[]{1, 0, 0};
    check(EGifPutExtensionLeader(m_gif.get(), APPLICATION_EXT_FUNC_CODE));
    check(EGifPutExtensionBlock(m_gif.get(), loops.size(), loops.data()));
    check(EGifPutExtensionBlock(m_gif.get(), sizeof forEver, forEver));
    check(EGifPutExtensionTrailer(m_gif.get()));
}

void GIFEncoder::append(const QImage& picture, int delayHundredths)
{
    QImage frame = withOwnPalette(picture.scaled(m_size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    // A colour table's size is a power of two, so entries that the palette leaves over stay black.
    std::array<GifColorType, 256> colors{};
    std::ranges::transform(frame.colorTable(), colors.begin(), [](QRgb color) {
        return GifColorType{GifByteType(qRed(color)), GifByteType(qGreen(color)), GifByteType(qBlue(color))};
    });
    const ColorMapObject palette{.ColorCount = colors.size(), .BitsPerPixel = 8, .Colors = colors.data()};

    // Each frame is opaque and covers the whole picture, so nothing has to be cleared in between.
    // A delay of 4 gives 25 frames a second.
    const GraphicsControlBlock control{
        .DisposalMode = DISPOSE_DO_NOT, .DelayTime = delayHundredths, .TransparentColor = NO_TRANSPARENT_COLOR};
    GifByteType extension[4];
    check(EGifPutExtension(m_gif.get(), GRAPHICS_EXT_FUNC_CODE, EGifGCBToExtension(&control, extension), extension));
    check(EGifPutImageDesc(m_gif.get(), 0, 0, m_size.width(), m_size.height(), false, &palette));
    for (int y = 0; y < frame.height(); ++y)
        check(EGifPutLine(m_gif.get(), frame.scanLine(y), frame.width()));
}

void GIFEncoder::check(int result) const
{
    if (result != GIF_OK) {
        // giflib gives null for a code it does not know.
        const char* const reason = GifErrorString(m_gif->Error);
        throw std::runtime_error(reason ? reason : "the GIF encoder failed");
    }
}

}
