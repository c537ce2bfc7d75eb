#pragma once

#include "Layers/CALayer.h"
#include "OrvaneLayers/Palette.h"

#include <QUrl>
#include <functional>

namespace Orvane {

/// The seconds from each step to its picture on a page: by then all has come to rest that ever will.
inline constexpr double pageDelay = 40;

/// What a slide gives the builder of its live demonstration. Coordinates have their origin at the bottom left, y up.
struct DemoContext {
    CGRect area; ///< in the slide's coordinates; the demonstration's root layer takes it as its frame
    double scale = 1; ///< pixels a point, for text and pictures
    Palette palette;
    CGImage picture{}; ///< the slide's picture, or none
    std::vector<CGImage> extraPictures{}; ///< the slide's others, each in its place; none for a missing one
    CALayerPtr deckRoot{}; ///< the root of the whole window
    bool offScreen = false; ///< for a picture or a page: what never ends shows one good moment
    CGRect slide{}; ///< the whole slide in the demonstration's own coordinates
    std::optional<QString> link{}; ///< the text of "link.txt"
    std::function<std::optional<QUrl>(const QString& file)> videoURL = [](const QString&) { return std::nullopt; };
};

/// A live demonstration: a layer, and functions that drive it. They own all that it needs; it ends with them.
struct DemoLayer {
    CALayerPtr layer;
    std::function<void()> start = [] {}; ///< once, when the slide comes in: shows step 0
    int steps = 1; ///< counted from 0
    /// Shows a step: `animated` when the talk goes forward, at once when it goes back.
    std::function<void(int step, bool animated)> go = [](int, bool) {};
    /// Zooms what it is about until that covers `area` (in its own coordinates), before the next slide.
    std::function<void(const CGRect& area, double duration)> fill{};
    /// False while an arrival runs that must not be cut short.
    std::function<bool()> isSettled = [] { return true; };
    std::optional<CGRect> focus{}; ///< what a film of the slide looks at
    std::optional<int> pageStep{}; ///< what its page in a PDF shows, where the last step is empty
    bool needsRealTime = false;
};

using DemoBuilder = std::function<DemoLayer(const DemoContext&)>;

}
