/*
 * Builds the frame around a picture and the parts drawn inside it. `makeFrame` measures the texts
 * of all beats once and fixes the places of heading, words, badge and scene; `showBeat` then
 * changes only texts, colour and visibility, so the picture's room stays put from beat to beat. A
 * `Canvas` adds its parts to one layer, and its boxes, badges and panels share the same few
 * helpers.
 */
#include "OrvaneLayers/Kit/PictureKit.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"

namespace Orvane::PictureKit {

namespace {

constexpr double fadeTime = 0.4;

CGColor badgeColor(ClaimStatus status)
{
    // Indexed by the number of the status, so the colours must stand in the order of the
    // enumerators, with one for each.
    constexpr CGColor byStatus[]{blue, purple, green, yellow};
    return byStatus[int(status)];
}

}

CALayerPtr box(const CGRect& frame, const Paint& paint, double cornerRadius)
{
    return bordered(plainLayer(frame, paint.fill, cornerRadius), paint.borderWidth, paint.border);
}

CALayerPtr arrowLayer(CGPoint from, CGPoint to, const CGColor& color, const LineStyle& style)
{
    // Only the shaft is dashed.
    const CGPath shaft = CGPath::line(from, to);
    // `arrow` is given just the last hundredth of the way, enough to know its direction, so that
    // the barbs stay solid while the shaft is added apart. Barbs are 12 long, or 0.4 of the length
    // for arrows shorter than 30: an arrow of 20 gets barbs of 8.
    CGPath path = arrow(to + (from - to) * 0.01, to, std::min(12.0, 0.4 * from.distance(to)));
    path.add(style.isDashed() ? shaft.dashed(style.dashes, 0) : shaft);
    return stroked(path, color, {.width = style.width, .cap = LineCap::round, .join = LineJoin::round});
}

TextLayerPtr Canvas::text(const QString& words, double size, const CGColor& color, const CGRect& frame,
    Platform::TextAlignment alignment) const
{
    return addTo(*layer, fittedLabel({scale}, words, Face::bold, size, color, frame, alignment));
}

CALayerPtr Canvas::labelledBox(const QString& words, double size, const Paint& paint, const CGRect& frame) const
{
    // The second canvas draws into the new box, so the words are placed by the box's bounds and
    // not by `frame`. An inset of 7 percent of the width on either side keeps them off the border.
    const Canvas inside{scale, addTo(*layer, box(frame, paint, std::min(12.0, 0.3 * frame.height())))};
    inside.text(words, size, paint.text, inside.layer->bounds().inset(0.07 * frame.width(), 0));
    return inside.layer;
}

void Canvas::badge(const QString& words, double size, const CGColor& color, CGPoint center, double width) const
{
    // Half the height as corner radius gives round ends and replaces the radius from
    // `labelledBox`. At size 20 the badge is 34 high, and its radius goes from 10.2 to 17.
    labelledBox(words, size, {.fill = color, .borderWidth = 0}, CGRect::around(center, {width, 1.7 * size}))
        ->setCornerRadius(0.85 * size);
}

void Canvas::panel(const QString& title, double size, const Paint& paint, const CGRect& frame) const
{
    add(box(frame, paint, 16));
    // The title is opaque even where the border is translucent. Its band ends 0.3 of the size
    // below the top edge.
    text(title, size, paint.border.withAlpha(1), {frame.minX(), frame.maxY() - 1.7 * size, frame.width(), 1.4 * size});
}

void Canvas::picture(const CGImage& image, const CGRect& frame) const
{
    const auto shown = addTo(*layer, pictureLayer(frame, image, ContentsGravity::resizeAspect));
    shown->setContentsScale(scale);
    shown->setFilters(ContentsFilter::linear, ContentsFilter::trilinear);
}

// `texts` must not be empty, since the first entry fills the labels.
Frame makeFrame(const DemoContext& context, const std::vector<Texts>& texts)
{
    const auto [width, height] = context.area.size;
    const double pad = 0.012 * width;
    // Type grows with the slide between fixed limits: a height of 400 gives a heading of 25.6,
    // while 500 and more give 32.
    const double headingSize = std::clamp(0.064 * height, 17.0, 32.0);
    const double wordsSize = std::clamp(0.056 * height, 16.0, 29.0);
    const double badgeSize = std::clamp(0.05 * height, 14.0, 24.0);
    QStringList headings, allWords;
    for (const Texts& beat : texts) {
        headings << beat.heading;
        allWords << beat.words;
    }
    // The heading wraps at 74 percent of the width to leave the right end of its line to the
    // badge. Both heights are those of the tallest beat.
    const CGSize heading{0.74 * width, tallest(headings, Face::bold, headingSize, 0.74 * width)};
    const CGSize words{width - 2 * pad, tallest(allWords, Face::bold, wordsSize, width - 2 * pad)};

    const Labels label{context.scale};
    const CGColor& color = context.palette.title;
    // With a height of 500, a heading 40 high and words 60 high, `top` is 460 and `bottom` 70, and
    // the scene gets 460 - 7.5 - 70 = 382.5. Long texts could use up the whole height, so the
    // scene is kept at least 1 high.
    const double top = height - heading.height, bottom = words.height + 0.02 * height;
    const CGSize badge{8.4 * badgeSize, 1.7 * badgeSize};
    const CGPoint badgeCenter{width - pad - badge.width / 2, top + heading.height / 2};
    const Frame frame{
        .root = plainLayer(context.area),
        .heading = label(texts.front().heading, Face::bold, headingSize, color, {{pad, top}, heading}),
        .words = label(texts.front().words, Face::bold, wordsSize, color, {{pad, 0}, words}),
        .badge = pill(CGRect::around(badgeCenter, badge), green),
        .badgeText = label.centered("MEASURED", Face::bold, badgeSize, ink, {{}, badge}),
        .scene = {pad, bottom, words.width, std::max(top - 0.015 * height - bottom, 1.0)},
    };
    frame.badge->addSublayer(frame.badgeText);
    frame.root->addSublayer(frame.heading);
    frame.root->addSublayer(frame.words);
    frame.root->addSublayer(frame.badge);
    return frame;
}

void Frame::showBeat(const Texts& texts, std::optional<ClaimStatus> status, bool animated) const
{
    replaceText(*heading, texts.heading, animated);
    replaceText(*words, texts.words, animated);
    // Without a status the badge is merely hidden and keeps its last text and colour, which the
    // next status replaces.
    quietly([&] { badge->setHidden(!status); });
    if (!status)
        return;
    badgeText->setText(label(*status));
    jump(*badge, CALayer::backgroundColorKey, badgeColor(*status));
    if (animated)
        changeFrom(*badge, CALayer::opacityKey, 0, {.duration = fadeTime, .key = "appear"});
}

void fade(CALayer& layer, double opacity, bool animated)
{
    // A duration of 0 makes `change` jump, which also stops a fade that is still running.
    fadeTo(layer, opacity, {.duration = animated ? fadeTime : 0, .key = "fade"});
}

}
