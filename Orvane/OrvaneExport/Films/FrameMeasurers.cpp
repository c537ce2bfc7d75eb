/*
 * Looks at the frames of a film without writing a file: one writer gathers the box of what is
 * drawn, the other counts changes.
 */
#include "OrvaneExport/Films/FrameMeasurers.h"

#include <span>

namespace Orvane {

void DrawnExtent::begin(const AnimationPlan& plan)
{
    m_plan = plan;
    m_pixels = {};
}

void DrawnExtent::append(const AnimationFrame& frame)
{
    const QImage& image = pixelsOf(frame);
    const auto rowAt
        = [&](int y) { return std::span(reinterpret_cast<const QRgb*>(image.scanLine(y)), image.width()); };
    const auto isDrawn = [background = rowAt(0)[0]](QRgb color) {
        constexpr int tolerance = 6;
        const auto differs
            = [&](int (*channel)(QRgb)) { return std::abs(channel(color) - channel(background)) > tolerance; };
        return differs(qRed) || differs(qGreen) || differs(qBlue);
    };
    for (int y = 0; y < image.height(); ++y) {
        const auto row = rowAt(y);
        if (const auto first = std::ranges::find_if(row, isDrawn); first != row.end()) {
            // The base of a reverse iterator lies one past the last drawn pixel: columns 3 to 7
            // give a start of 3, an end of 8 and a width of 5.
            const auto end = std::find_if(row.rbegin(), row.rend(), isDrawn).base();
            m_pixels |= QRect(int(first - row.begin()), y, int(end - first), 1);
        }
    }
}

std::optional<CGRect> DrawnExtent::drawnRect() const
{
    if (!m_plan || !m_plan->framing || m_pixels.isNull())
        return {};
    const auto& [part, zoom, placed, frame] = *m_plan->framing;
    // Rows count from the top, but the framing from the bottom: in a picture 278 pixels high, a
    // box whose last row is 100 begins at 177, before it grows by a pixel.
    const CGRect box
        = CGRect(m_pixels.left(), m_plan->pixelHeight - 1 - m_pixels.bottom(), m_pixels.width(), m_pixels.height())
              .inset(-1);
    return CGRect(part.origin + (box.origin - placed.origin) * (1 / zoom), box.size * (1 / zoom)).intersected(part);
}

void FrameChangeCounter::append(const AnimationFrame& frame)
{
    const QImage& image = pixelsOf(frame);
    ++m_frameCount;
    // The first frame has none before it and so never counts as a change.
    if (m_first.isNull())
        m_first = image;
    else if (image != m_previous)
        ++m_changedFrames;
    m_lastDiffersFromFirst = image != m_first;
    m_previous = image;
}

}
