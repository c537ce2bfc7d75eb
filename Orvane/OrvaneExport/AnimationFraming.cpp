/*
 * Works out which part of a slide a picture shows, how far it is zoomed and where it lands.
 */
#include "OrvaneExport/AnimationFraming.h"

namespace Orvane {

std::optional<AnimationFraming> AnimationFraming::fit(
    const CGRect& part, double margin, CGSize canvas, CGSize pixels, bool fitsFrameToPart)
{
    if (!std::isfinite(margin) || margin < 0 || part.isEmpty() || pixels.isEmpty())
        return {};
    const double border = margin * std::max(part.width(), part.height());
    const CGRect shown = part.inset(-border).intersected({{}, canvas});
    if (shown.isEmpty())
        return {};

    CGSize frame = pixels;
    if (fitsFrameToPart) {
        const double zoom = std::min(pixels.width / shown.width(), pixels.height / shown.height());
        // The 0.001 keeps a length that arithmetic left just under an even number from losing two
        // pixels: 479.9999 still gives 480.
        const auto even = [&](double length) { return std::max(2.0, 2 * std::floor((length * zoom + 0.001) / 2)); };
        frame = {even(shown.width()), even(shown.height())};
    }
    // Taken again from the final frame, which rounding to even sizes may have changed.
    const double zoom = std::min(frame.width / shown.width(), frame.height / shown.height());
    return AnimationFraming{
        .part = shown,
        .zoom = zoom,
        .placed = CGRect::around({frame.width / 2, frame.height / 2}, shown.size * zoom),
        .frame = frame,
    };
}

}
