/*
 * Lays out a grid of tiles that show one picture through different Core Image filters. The picture
 * comes from the context or, failing that, is drawn to suit a tile. Filtering happens while the
 * demo is built: a filter with a sweeping input yields a sequence of frames, another a single
 * still. The sequences wait as animations until `start` adds them to their layers, so nothing is
 * filtered during playback.
 */
#include "OrvaneLayers/Galleries/FilterGallery.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane {

namespace {

struct Tile {
    const char* title;
    const char* filter;
    const char* input = nullptr; ///< the one that sweeps
    double from = 0;
    double to = 0;
};
// The grid below has four columns and three rows, exactly enough for these twelve; another tile
// needs another row.
constexpr std::array tiles{
    Tile{"sepia tone", "CISepiaTone", "inputIntensity", 0, 1},
    Tile{"gaussian blur", "CIGaussianBlur", "inputRadius", 0, 14},
    Tile{"pixellate", "CIPixellate", "inputScale", 1, 40},
    Tile{"hue adjust", "CIHueAdjust", "inputAngle", 0, 6.28},
    Tile{"colour invert", "CIColorInvert"},
    Tile{"photo effect noir", "CIPhotoEffectNoir"},
    Tile{"comic effect", "CIComicEffect"},
    Tile{"crystallize", "CICrystallize", "inputRadius", 1, 40},
    Tile{"bloom", "CIBloom", "inputIntensity", 0, 2},
    Tile{"posterize", "CIColorPosterize", "inputLevels", 2, 16},
    Tile{"vignette", "CIVignette", "inputIntensity", 0, 2},
    Tile{"thermal", "CIThermal"},
};

}

DemoLayer FilterGallery::makeDemo(const DemoContext& context)
{
    constexpr int columns = 4;
    constexpr int rows = 3;
    const double gap = 12 * designUnit(context);
    const double fontSize = 0.9 * captionSize(context);
    const double captionHeight = std::round(1.4 * fontSize);
    auto root = plainLayer(context.area);
    // Cells are equal in size, so the first one stands for the rest when the sample picture is
    // sized.
    const CGRect first = column(row(root->bounds(), 0, rows, gap), 0, columns, gap);
    CGImage picture = context.picture;
    if (!picture) {
        // The filters count in pixels: too few of them would leave nothing to recognize.
        const double pixels = std::max(context.scale / 1.5, 1 / designUnit(context));
        picture = SamplePicture::landscape(
            int(first.width() * pixels), int((first.height() - captionHeight) * pixels), "Aa", 0);
    }

    const Labels label{context.scale};
    CAMediaTiming sweepTiming = looping(2.5, true);
    if (context.offScreen)
        sweepTiming.timeOffset = 1.5; // a page is drawn after whole cycles, when the filters would do nothing
    std::vector<std::pair<CALayerPtr, CAKeyframeAnimation>> sweeps;
    for (int i = 0; i < int(tiles.size()); ++i) {
        const Tile& tile = tiles[i];
        // Tiles fill row by row: number 6 lands in row 1, column 2, counted from 0.
        const CGRect place = column(row(root->bounds(), i / columns, rows, gap), i % columns, columns, gap);
        auto layer = plainLayer(
            {place.minX(), place.minY() + captionHeight, place.width(), place.height() - captionHeight}, {}, 8);
        // Filling by aspect lets the picture overflow the tile, and the mask cuts it to the
        // rounded corners.
        layer->setMasksToBounds(true);
        layer->setContentsGravity(ContentsGravity::resizeAspectFill);
        // The unfiltered picture stays when a filter yields no frames, and shows until a sweep
        // starts.
        layer->setContents(picture);
        root->addSublayer(layer);

        const std::vector<CGImage> frames = filteredFrames(
            picture, tile.filter, tile.input ? 24 : 1, [&](Platform::ImageFilter& filter, double part) {
                // Halfway through, the pixellate tile gets 1 + 39 * 0.5 = 20.5. Without an input
                // the filter keeps its own settings, and one frame is enough.
                if (tile.input)
                    filter.set(tile.input, tile.from + (tile.to - tile.from) * part);
            });
        if (frames.size() == 1)
            layer->setContents(frames.front());
        else if (!frames.empty())
            sweeps.emplace_back(layer, pictureSequence(frames, sweepTiming));

        const QString caption = QLatin1String(tile.title) + QLatin1String(frames.empty() ? " (not available)" : "");
        root->addSublayer(fittedLabel(label, caption, Face::medium, fontSize, context.palette.secondary,
            {place.origin, {place.width(), captionHeight}}));
    }
    return {
        .layer = root,
        .start =
            [sweeps] {
                // Layers and animations are captured by value, so `start` can run after this
                // function has returned.
                for (const auto& [layer, sweep] : sweeps)
                    layer->add(sweep, "frames");
            },
    };
}

}
