/*
 * Turns a picture into a run of filtered frames that a layer can play, and holds a few more
 * helpers for pictures, outlines and drags. `transitionFrames` and `addSharpenAnimation` each hand
 * `filteredFrames` a function that sets the inputs for one moment; `pictureSequence` makes the
 * frames into an animation of the layer's contents.
 */
#include "OrvaneLayers/Kit/Pictures.h"

#include "Graphics/CGContext.h"
#include "OrvaneLayers/Palette.h"

namespace Orvane {

std::vector<CGImage> filteredFrames(const CGImage& picture, const QString& filter, int count,
    const std::function<void(Platform::ImageFilter& filter, double part)>& set)
{
    const auto prepared = Platform::ImageFilter::named(filter);
    if (!prepared || !picture)
        return {};
    std::vector<CGImage> frames;
    for (int i = 0; i < count; ++i) {
        // Each frame gets its own copy of the filter, and the late picture holds that copy,
        // because it is rendered after this loop has ended. Five frames are set at 0, 0.25, 0.5,
        // 0.75 and 1; a single one at 0.
        Platform::ImageFilter frame = *prepared;
        frame.set("inputImage", picture);
        set(frame, count > 1 ? double(i) / (count - 1) : 0);
        frames.push_back(CGImage::late(picture.width(), picture.height(), [frame] { return frame.output().pixels(); }));
    }
    return frames;
}

CAKeyframeAnimation pictureSequence(const std::vector<CGImage>& frames, const CAMediaTiming& timing)
{
    // Discrete calculation holds each picture until the next one is due.
    return {
        .keyPath = "contents",
        .values = {frames.begin(), frames.end()},
        .calculationMode = CalculationMode::discrete,
        .timing = timing,
    };
}

std::vector<CGImage> SlideEffects::transitionFrames(
    const CGImage& from, const CGImage& to, const QString& filter, int count)
{
    // A single frame could not show both the first picture and the last.
    if (count <= 1)
        return {};
    const CGRect extent{{}, from.size()};
    // Capturing by reference works because `filteredFrames` calls this function before it returns;
    // what is rendered later needs only the inputs set here. The extent comes from `from` alone.
    return filteredFrames(from, filter, count, [&](Platform::ImageFilter& frame, double part) {
        frame.set("inputTargetImage", to);
        frame.set("inputExtent", extent);
        frame.set("inputCenter", extent.center());
        frame.set("inputTime", part);
    });
}

void SlideEffects::addSharpenAnimation(CALayer& layer, const CGImage& picture, double beginTime)
{
    // The blocks shrink evenly from 48 to 1. If there is no such filter, the list is empty and the
    // layer stays as it is.
    const std::vector<CGImage> frames = filteredFrames(picture, "CIPixellate", 30,
        [](Platform::ImageFilter& frame, double part) { frame.set("inputScale", 48 - 47 * part); });
    if (frames.empty())
        return;
    // Filling backwards keeps the coarsest frame up until `beginTime`. The animation only covers
    // the layer's contents, so the sharp picture that remains afterwards must be set by the
    // caller.
    layer.add(
        pictureSequence(frames, {.beginTime = beginTime, .duration = 2, .fillMode = FillMode::backwards}), "sharpen");
}

CGImage SamplePicture::landscape(int width, int height, const QString& label, double variation)
{
    const double w = width;
    const double h = height;
    return CGContext::picture({w, h}, 1, [&](CGContext& context) {
        // `variation` shifts the sky's colours: 0.2 raises the red at the top from 0.1 to 0.3 and
        // lowers the green of the middle stop from 0.55 to 0.45.
        const CGGradient sky{
            {CGColor::rgb(0.1 + variation, 0.2, 0.55), CGColor::rgb(0.95, 0.55 - 0.5 * variation, 0.35),
                CGColor::rgb(1, 0.85, 0.45)},
            {0, 0.62, 1},
        };
        context.drawLinearGradient(sky, {0, h}, {0, 0});
        context.setFill(CGColor::rgb(1, 0.95, 0.75));
        context.fillEllipse({0.62 * w, 0.5 * h, 0.3 * h, 0.3 * h});

        const CGColor hills[]{CGColor::rgb(0.12, 0.16, 0.3), CGColor::rgb(0.2, 0.26, 0.42)};
        for (int k = 0; k < 2; ++k) {
            CGPath hill;
            hill.moveTo({0, 0});
            for (int i = 0; i <= 40; ++i) {
                const double part = i / 40.0;
                // Each ridge swings by 0.08 of the height around its own middle: the first between
                // 0.16 and 0.32, the second between 0.26 and 0.42. The second is painted over the
                // first.
                hill.lineTo({part * w, (std::sin(part * (3 * k + 5) + k) * 0.08 + 0.24 + 0.1 * k) * h});
            }
            hill.lineTo({w, 0}).close();
            context.setFill(hills[k]);
            context.fill(hill);
        }
        context.draw(Platform::StyledText(label, Platform::fontNamed(Face::bold, 0.34 * h), CGColor::white()),
            CGPoint{0.08 * w, 0.58 * h});
    });
}

CGPath TextOutlines::glyphPath(const QString& text, const QString& fontName, double fontSize)
{
    return Platform::lineOutline(text, Platform::fontNamed(fontName, fontSize));
}

std::optional<Swipe::Direction> Swipe::direction(CGPoint start, CGPoint end, double minimumDistance)
{
    const double dx = end.x - start.x;
    const double dy = end.y - start.y;
    // The way across must be at least twice the way up or down. With a minimum of 40, a drag of
    // -60 across and 20 up is a swipe forward; with 35 up it is none, as 60 is less than 70.
    if (std::abs(dx) < minimumDistance || std::abs(dx) < 2 * std::abs(dy))
        return {};
    return dx < 0 ? Direction::forward : Direction::backward;
}

}
