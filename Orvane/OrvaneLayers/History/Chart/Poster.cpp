/*
 * Draws a chapter's poster as a tree of layers: paper with a shadow, a sunk well with the picture
 * and a gloss, a strip of the chapter's colour, the words and two tapes. The sizes follow from the
 * width and the two heights in PosterSize, so board and card share one construction and differ in
 * the well and the words. The caller places and scales the result.
 */
#include "OrvaneLayers/History/Chart/Poster.h"

#include "OrvaneLayers/Kit/Shapes.h"
#include "OrvaneLayers/Palette.h"

#include <numbers>

namespace Orvane {

namespace {

constexpr CGColor ink = CGColor::rgb(0.07, 0.08, 0.11);

/// Where the picture lies, a little sunk into the paper.
CALayerPtr makeWell(const CGRect& frame, const CGColor& color, const CGImage& picture, bool isDark)
{
    // The dark well shows the whole picture with dark margins where its shape differs; the bright
    // one is filled by the picture, which may lose its edges. Without a picture the gradient is
    // all there is.
    auto well = isDark
        ? gradientLayer(frame, {{CGColor::rgb(0.05, 0.05, 0.07), CGColor::rgb(0.02, 0.02, 0.03)}}, {0.5, 1}, {0.5, 0})
        : gradientLayer(
            frame, {{color.mixed(CGColor::white(), 0.2), color.mixed(CGColor::black(), 0.4)}}, {0.5, 1}, {0.5, 0});
    well->setCornerRadius(1.5);
    well->setMasksToBounds(true);
    if (picture) {
        auto content = plainLayer(well->bounds());
        content->setContents(picture);
        content->setContentsGravity(isDark ? ContentsGravity::resizeAspect : ContentsGravity::resizeAspectFill);
        // Old screens keep their pixels.
        content->setFilters(
            picture.width() >= 700 ? ContentsFilter::linear : ContentsFilter::nearest, ContentsFilter::trilinear);
        well->addSublayer(content);
    }
    // Added last, so that the gloss lies over the picture too.
    well->addSublayer(gradientLayer(well->bounds(), {{CGColor::white(0.16), CGColor::white(0)}}, {0.1, 1}, {0.6, 0.4}));
    return well;
}

}

CALayerPtr makePoster(Period period, const CGImage& picture, PosterKind kind, const PosterSize& size, double scale)
{
    const Labels label{scale};
    const auto [width, pictureHeight, foot] = size;
    const double height = pictureHeight + foot;
    const double edge = 0.04 * width;
    const CGColor color = periodColor(period);

    auto paper = plainLayer({0, 0, width, height}, CGColor::rgb(0.96, 0.95, 0.91), 3);
    // Scaling then leaves the lower edge in place, so a board stays on its post while it shrinks.
    paper->setAnchorPoint({0.5, 0});
    paper->setShadow(CGColor::black(), 0.5, 12, {0, -6});
    // With the outline given, Core Animation need not work out the shadow from the layer's
    // contents.
    paper->setShadowPath(CGPath::roundedRect(paper->bounds(), 3));
    paper->addSublayer(
        makeWell({edge, foot, width - 2 * edge, pictureHeight - edge}, color, picture, kind == PosterKind::card));
    paper->addSublayer(plainLayer({edge, foot - 2, width - 2 * edge, 2}, color));

    const int number = int(period) + 1;
    // The boxes of name and years overlap between 0.5 and 0.55 of the width; the years are set to
    // the right, so they keep away from a short name.
    if (kind == PosterKind::card) {
        const double nameSize = 0.46 * foot;
        const double yearsSize = 0.38 * foot;
        paper->addSublayer(label(QStringLiteral("%1  %2").arg(number).arg(title(period)), Face::bold, nameSize, ink,
            {6 + edge, 0.18 * foot, 0.55 * width, 1.35 * nameSize}));
        paper->addSublayer(label(years(period), Face::medium, yearsSize, ink.withAlpha(0.65),
            {0.5 * width, 0.2 * foot, 0.5 * width - edge - 6, 1.4 * yearsSize}, Platform::TextAlignment::right));
    } else {
        const double nameSize = 0.5 * foot;
        const double yearsSize = 0.27 * foot;
        paper->addSublayer(label(title(period), Face::bold, nameSize, ink, {0, 0.33 * foot, width, 1.35 * nameSize},
            Platform::TextAlignment::center));
        paper->addSublayer(label(QStringLiteral("%1  ·  %2").arg(number).arg(years(period)), Face::medium, yearsSize,
            ink.withAlpha(0.65), {0, 0.06 * foot, width, 1.4 * yearsSize}, Platform::TextAlignment::center));
    }

    // The tapes sit at 0.1 and 0.9 of the width, turned by 36 degrees in opposite directions. They
    // reach past the paper, so it must not clip its sublayers, and callers need room above the
    // poster.
    for (const double side : {-1, 1}) {
        auto tape = plainLayer(CGRect::around({(0.5 + 0.4 * side) * width, height - 2}, {0.2 * width, 0.045 * height}),
            CGColor::rgb(0.93, 0.88, 0.72, 0.8));
        tape->setTransform(CATransform3D::rotation(-side * std::numbers::pi / 5));
        paper->addSublayer(tape);
    }
    return paper;
}

}
