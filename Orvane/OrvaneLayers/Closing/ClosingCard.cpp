/*
 * Draws a link as a scannable code on a bright card at the right, with the link in words, a
 * caption and an underline to its left. make builds everything in its final place, so the result
 * is complete even if the entrance is never played. Parts carries the layers from the building to
 * animateIn, which adds animations that begin elsewhere and end at the places already set. The
 * card must be built before the words, because they take their place and size from it. All delays
 * are counted from the end of one shared pause.
 */
#include "OrvaneLayers/Closing/ClosingCard.h"

#include "Graphics/QRCode.h"
#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane::ClosingCard {

namespace {

constexpr double pause = 0.4; // seconds before the entrance begins
constexpr auto soft = CAMediaTimingFunction::easeInEaseOut();

/// A dark square of the code.
struct Module {
    CALayerPtr layer;
    double distance; ///< from the middle, as a part of the code's side
};

// Filled by addCard and then addWords, and copied into the entrance closure, which keeps the
// layers alive.
struct Parts {
    CGSize size;
    CALayerPtr glow{}, face{}, band{}, title{}, caption{}, underline{};
    std::vector<Module> modules{};
};

// An empty code makes the count zero: neither loop runs, nothing is divided by it, and the card
// stays blank.
std::vector<Module> addModules(CALayer& face, const QString& link, double scale)
{
    const Platform::QRModules code = Platform::qrModules(link, Platform::QRLevel::quartile);
    const int count = int(code.size());
    const double side = face.bounds().width(), margin = 0.09 * side, middle = (count - 1) / 2.0;
    // Puts edges on whole pixels: at a scale of 2, 10.3 becomes round(20.6) / 2 = 10.5. Neighbours
    // ask for the same index and so meet at the same edge.
    const auto edge
        = [&](int index) { return std::round((margin + index * (side - 2 * margin) / count) * scale) / scale; };
    const double overlap = 0.5 / scale; // so that no hairline shows between neighbours

    std::vector<Module> modules;
    for (int row = 0; row < count; ++row) {
        for (int column = 0; column < count; ++column) {
            if (!code[row][column])
                continue;
            // Row 0 is the top of the code but y grows upwards, so with 21 rows it lies between
            // edges 20 and 21.
            const CGRect cell = CGRect::between(
                {edge(column), edge(count - row - 1)}, {edge(column + 1) + overlap, edge(count - row) + overlap});
            // The middle has distance 0, the middle of a side 0.5, and a corner about 0.71,
            // whatever the size of the code.
            modules.push_back({addTo(face, plainLayer(cell, CGColor::rgb(0.05, 0.05, 0.07))),
                std::hypot(column - middle, row - middle) / (count - 1)});
        }
    }
    return modules;
}

void addCard(CALayer& root, Parts& parts, const QString& link, const Style& style)
{
    const auto [width, height] = parts.size;
    const double side = std::min(0.34 * width, 0.92 * height);
    const CGRect square{0.9 * width - side, (height - side) / 2, side, side};
    const auto holder = addTo(root, plainLayer(root.bounds()));
    // The perspective acts on the holder's sublayers, so the glow and the face turn in depth while
    // the words stay flat.
    holder->setSublayerTransform(CATransform3D::perspective(900));

    // The glow is a layer of its own behind the face, because the face clips to its bounds and
    // would cut off its own shadow.
    parts.glow = addTo(*holder, plainLayer(square, style.accent, 0.07 * side));
    parts.glow->setShadow(style.accent, 0, 0.16 * side, {});
    parts.glow->setShadowPath(CGPath::roundedRect(parts.glow->bounds(), 0.07 * side));
    parts.face = addTo(*holder, plainLayer(square, CGColor::rgb(0.97, 0.96, 0.94), 0.07 * side));
    parts.face->setBorder(std::max(1.5, 0.012 * side), style.accent);
    parts.face->setMasksToBounds(true);
    // The modules go in before the band, so that the light passes over them.
    parts.modules = addModules(*parts.face, link, style.scale);

    const CGColor clear = style.accent.withAlpha(0);
    // The band waits just below the face, where the clipping hides it. Its clear ends keep the
    // accent's hue, so only the strength of the light changes.
    parts.band = addTo(
        *parts.face, gradientLayer({0, -0.2 * side, side, 0.2 * side}, {{clear, style.accent.withAlpha(0.55), clear}}));
    parts.band->setOpacity(0);
}

void addWords(CALayer& root, Parts& parts, const QString& text, const Style& style)
{
    const Labels label{style.scale};
    const CGRect card = parts.face->frame();
    const double right = card.minX() - 0.12 * card.width(), room = right - 0.04 * parts.size.width;
    // Width grows in proportion to the size, so one measurement at 100 is enough: text 500 wide in
    // a room of 800 gets 94 * 800 / 500 = 150, unless 0.3 of the card's width is less. The lower
    // limit of 1 prevents a division by zero for empty text.
    const double widthAtHundred = std::max(1.0, TextLayer::measure(text, Face::condensedHeavy, 100).width);
    const double size = std::min(94 * room / widthAtHundred, 0.3 * card.width());
    const CGSize measured = TextLayer::measure(text, Face::condensedHeavy, size);
    // The frame is a little wider than the text measured. The extra lies on the left, since the
    // text is flush right, and the underline leaves it out.
    const double width = measured.width + 0.2 * size;
    const CGRect frame{right - width, card.midY() - 0.35 * measured.height, width, measured.height};

    constexpr auto flushRight = Platform::TextAlignment::right;
    parts.title = addTo(root, label(text, Face::condensedHeavy, size, style.title, frame, flushRight));
    // The caption may be longer than a short link, and larger than a long one.
    const double captionSize = std::max(0.36 * size, 0.08 * card.width());
    parts.caption = addTo(root,
        label("READ MORE ON MY BLOG", Face::condensed, captionSize, style.accent,
            {right - room, frame.maxY() - 0.08 * frame.height(), room, 1.4 * captionSize}, flushRight));
    const double y = frame.minY() + 0.05 * frame.height();
    parts.underline = addTo(root,
        stroked(CGPath::line({right - measured.width, y}, {right, y}), style.accent,
            {.width = std::max(2.0, 0.05 * size), .cap = LineCap::round}));
}

void appear(CALayer& layer, double delay, double duration)
{
    changeFrom(layer, CALayer::opacityKey, 0, {.duration = duration, .delay = pause + delay, .key = "fade"});
}

// The glow and the face get the same flight, so they move as one. The path ends at the layer's own
// position, so nothing jumps when the animation is over.
void flyIn(CALayer& layer, CGSize room)
{
    const auto [w, h] = room;
    CAMediaTiming timing = delayed(pause, 1.5);
    timing.timingFunction = soft;
    const CGPath way
        = CGPath().moveTo({1.2 * w, 0.95 * h}).cubicTo({0.95 * w, 1.1 * h}, {0.7 * w, 0.1 * h}, layer.position());
    layer.add(CAKeyframeAnimation{.keyPath = "position", .path = way, .timing = timing}, "move");
    changeFrom(layer, CALayer::transformKey, CATransform3D::scale(0.5, 0.5).rotated(1.2, 0.3, 1, 0),
        {.duration = 1.5, .delay = pause, .curve = soft, .key = "turn"});
    appear(layer, 0, 0.3);
}

void slideIn(CALayer& layer, double distance, double delay)
{
    springFrom(
        layer, "position.x", layer.position().x - distance, {.damping = 14, .delay = pause + delay, .key = "slide"});
    appear(layer, delay, 0.4);
}

/// The glow breathes, and now and then a band of light passes over the code.
void shine(const Parts& parts, double sweepDelay)
{
    const auto endless = [](double delay, double duration) {
        CAMediaTiming timing = delayed(pause + delay, duration);
        timing.repeatCount = CAMediaTiming::forever;
        return timing;
    };
    // With the way back, one breath takes 3.2 s.
    CABasicAnimation breathe{.keyPath = "shadowOpacity", .fromValue = 0.2, .toValue = 0.8, .timing = endless(2.7, 1.6)};
    breathe.timing.autoreverses = true;
    jump(*parts.glow, CALayer::shadowOpacityKey, 0.7);
    parts.glow->add(breathe, "breathe");

    const double side = parts.face->bounds().width();
    jump(*parts.band, CALayer::opacityKey, 1);
    // The band is 0.2 of the side high, so centres at -0.1 and 1.1 put it just outside the face.
    // It crosses in the first 30 % of 4 s, which is 1.2 s, and waits out of sight for the other
    // 2.8 s.
    parts.band->add(CAKeyframeAnimation{.keyPath = "position.y",
                        .values = {-0.1 * side, 1.1 * side, 1.1 * side},
                        .keyTimes = {0, 0.3, 1},
                        .timing = endless(3.1 + sweepDelay, 4)},
        "sweep");
}

void animateIn(const Parts& parts, double sweepDelay)
{
    flyIn(*parts.glow, parts.size);
    flyIn(*parts.face, parts.size);
    for (const Module& module : parts.modules) {
        // The flight takes 1.5 s, so the squares pop up after the card has landed, from the middle
        // at 1.6 s to the corners at about 2.4 s.
        const double delay = 1.6 + 1.1 * module.distance;
        springFrom(*module.layer, "transform.scale", 0, {.damping = 12, .delay = pause + delay, .key = "pop"});
        appear(*module.layer, delay, 0.2);
    }
    shine(parts, sweepDelay);
    slideIn(*parts.title, parts.size.width / 2, 0.5);
    slideIn(*parts.caption, parts.size.width / 2, 0.7);
    changeFrom(*parts.underline, CAShapeLayer::strokeEndKey, 0,
        {.duration = 0.9, .delay = pause + 1.7, .curve = soft, .key = "draw"});
}

}

QString displayLink(QString link)
{
    for (const QLatin1String scheme : {QLatin1String("https://"), QLatin1String("http://")}) {
        if (link.startsWith(scheme))
            link.remove(0, scheme.size());
    }
    // Takes off every closing slash, so "blog//" becomes "blog". A link that is only a scheme ends
    // up empty.
    while (link.endsWith('/'))
        link.chop(1);
    return link;
}

Card make(const QString& link, CGSize size, const Style& style)
{
    const auto root = plainLayer({{}, size});
    Parts parts{size};
    addCard(*root, parts, link, style);
    // The words show the short form, while the code holds the full link.
    addWords(*root, parts, displayLink(link), style);
    return {root, [parts, delay = style.sweepDelay] { animateIn(parts, delay); }};
}

}
