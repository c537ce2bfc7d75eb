#pragma once

#include <QImage>
#include <memory>

class QIODevice;
struct GifFileType;

namespace Platform {

/// Writes an animated GIF that loops for ever, each frame with a palette of its own. What goes wrong is thrown as
/// `std::runtime_error`.
class GIFEncoder {
public:
    /// `file` is open and outlives the encoder.
    GIFEncoder(QIODevice& file, QSize size);

    /// A picture of 32 bits a pixel, which is scaled to the GIF's size.
    void append(const QImage& picture, int delayHundredths);
    /// Ends the file; nothing can be added after it.
    void finish() { m_gif.reset(); }

private:
    void check(int result) const;

    QSize m_size;
    std::unique_ptr<GifFileType, void (*)(GifFileType*)> m_gif;
};

}
