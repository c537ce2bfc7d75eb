#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"

#include <optional>
#include <span>

class QWidget;

namespace BrovikKit::Pixels {

/// A picture of a view, two pixels a point, to look at its colours.
class Snapshot {
public:
    struct RGB {
        double red, green, blue; ///< 0 to 1, not multiplied by the alpha

        static std::optional<RGB> from(const QColor& color);
        /// The difference in the part that differs most.
        double distance(const RGB& other) const;
        bool operator==(const RGB&) const = default;
    };

    /// None for a view without any size.
    static std::optional<Snapshot> of(QWidget& view);

    static constexpr double scale = 2; ///< pixels a point
    CGSize size() const { return {width() / scale, height() / scale}; }
    int width() const { return m_pixels.width(); }
    int height() const { return m_pixels.height(); }
    /// Rows from the top, four bytes a pixel: red, green, blue, alpha; the colours are multiplied by the alpha.
    std::span<const uchar> bytes() const { return {m_pixels.constBits(), std::size_t(m_pixels.sizeInBytes())}; }
    CGImage image() const { return CGImage(m_pixels); }
    QByteArray pngData() const { return image().png(); }

    /// The colour at a point counted from the top left corner; black where nothing was drawn, none outside.
    std::optional<RGB> rgb(CGPoint point) const;

private:
    explicit Snapshot(QImage pixels)
        : m_pixels(std::move(pixels))
    {
    }
    QImage m_pixels;
};

}
