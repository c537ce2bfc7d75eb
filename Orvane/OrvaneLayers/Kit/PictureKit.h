#pragma once

#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneModel/ClaimStatus.h"

/// For scenes that show one claim at a time: a frame around the picture, and the colours and parts of such pictures.
namespace Orvane::PictureKit {

inline constexpr CGColor blue = Hue::blue;
inline constexpr CGColor green = CGColor::rgb(0.3, 0.85, 0.52);
inline constexpr CGColor purple = CGColor::rgb(0.72, 0.48, 0.98);
inline constexpr CGColor orange = CGColor::rgb(1, 0.62, 0.26);
inline constexpr CGColor yellow = CGColor::rgb(0.99, 0.8, 0.22);
inline constexpr CGColor red = CGColor::rgb(1, 0.4, 0.4);
inline constexpr CGColor ink = CGColor::gray(0.08);
inline constexpr CGColor white = CGColor::white();
inline constexpr CGColor grey = CGColor::gray(0.55);

/// How a box is painted.
struct Paint {
    CGColor fill;
    CGColor border = ink;
    double borderWidth = 2;
    CGColor text = ink;
};
/// A view that is only a value is hollow.
inline constexpr Paint valuePaint{CGColor::gray(0.16), green, 3, white};
inline constexpr Paint screenPaint{CGColor::gray(0.07), green};

CALayerPtr box(const CGRect& frame, const Paint& paint, double cornerRadius);
CALayerPtr arrowLayer(CGPoint from, CGPoint to, const CGColor& color = white, const LineStyle& style = {.width = 4});

/// Adds the parts of a picture to `layer`. Words are bold, stand in the middle of their frame and shrink to fit it.
struct Canvas {
    double scale;
    CALayerPtr layer = plainLayer({});

    void add(const CALayerPtr& part) const { layer->addSublayer(part); }
    TextLayerPtr text(const QString& words, double size, const CGColor& color, const CGRect& frame,
        Platform::TextAlignment alignment = Platform::TextAlignment::center) const;
    CALayerPtr labelledBox(const QString& words, double size, const Paint& paint, const CGRect& frame) const;
    void badge(const QString& words, double size, const CGColor& color, CGPoint center, double width) const;
    /// A large box with its title along the top, in the colour of its border.
    void panel(const QString& title, double size, const Paint& paint, const CGRect& frame) const;
    void picture(const CGImage& image, const CGRect& frame) const;
};

struct Texts {
    QString heading;
    QString words;
};

/// A heading above, words below, a badge that says how the claim is known, and room for a picture between them.
struct Frame {
    CALayerPtr root;
    TextLayerPtr heading;
    TextLayerPtr words;
    CALayerPtr badge;
    TextLayerPtr badgeText;
    CGRect scene; ///< left free for the picture

    /// A beat without a status shows no badge.
    void showBeat(const Texts& texts, std::optional<ClaimStatus> status, bool animated) const;
};

/// A frame that has room for each of `texts`, and shows the first.
Frame makeFrame(const DemoContext& context, const std::vector<Texts>& texts);

template <class Beat> std::vector<Texts> textsOf(const std::vector<Beat>& beats)
{
    std::vector<Texts> texts;
    for (const Beat& beat : beats)
        texts.push_back({beat.heading, beat.words});
    return texts;
}

void fade(CALayer& layer, double opacity, bool animated);

}
