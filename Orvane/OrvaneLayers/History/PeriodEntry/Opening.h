#pragma once

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

struct TitleCard {
    std::optional<double> top{}; ///< right below the word when none
    std::optional<double> width{}; ///< of the slide when none
    std::optional<CGColor> yearsColor{};
    std::optional<CGColor> summaryColor{};
};

/// What the slides that open the chapters have in common.
struct Opening {
    Opening(Period period, const DemoContext& context);

    /// The chapter's name as a picture at its place, with a clear `margin` all around.
    CALayerPtr wordPicture(const CGColor& color, double margin = 0) const;

    /// Adds the chapter's years and its summary to the slide. What it returns lets them fade in and rise.
    std::function<void(double delay)> addTitleCard(const TitleCard& card = {}) const;

    static constexpr const char* font = Face::bold;

    Period period;
    Palette palette;
    Labels label;
    CGSize size; ///< of the slide
    double unit; ///< its height, or that of a 16:9 slide where it is taller
    CALayerPtr root;
    CGPoint corner; ///< the lower left one of the word
    double fontSize; ///< of the word
};

}
