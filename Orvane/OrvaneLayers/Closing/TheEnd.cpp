/*
 * Builds the closing slide and the function that plays it. The outlines of both words and the bolt
 * are joined and fitted into one room, and the layers are then stacked from back to front: glow,
 * fire, card where there is a link, letters, flash. Title paths stay in the root's coordinates
 * throughout, which is why the flash falls exactly on the bolt among the letters. Nothing moves
 * until the returned start function runs; it plays the card first, if there is one, and then the
 * slam.
 */
#include "OrvaneLayers/Closing/TheEnd.h"

#include "OrvaneLayers/Closing/ClosingCard.h"
#include "OrvaneLayers/Kit/Emitters.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane::TheEnd {

namespace {

constexpr CGColor emberColor = CGColor::rgb(1, 0.55, 0.15);
constexpr CGColor boltColor = CGColor::rgb(0.85, 0.92, 1);

CGPath boltPath(const CGRect& rect)
{
    // Corners are fractions of `rect` with y up, so {0.22, 0} is the tip at the bottom edge. The
    // matrix scales them by its size and then moves them to its lower left corner.
    constexpr CGPoint corners[]{{0.55, 1}, {0.1, 0.45}, {0.38, 0.45}, {0.22, 0}, {0.9, 0.62}, {0.6, 0.62}, {0.85, 1}};
    return CGPath::lines(corners, true).transformed({rect.width(), 0, 0, rect.height(), rect.minX(), rect.minY()});
}

struct Title {
    CGPath whole;
    CGPath bolt;
    CGRect frame;
};

/// The two words with the bolt between them, as large as they fit into `room`.
Title makeTitle(const CGRect& room)
{
    // The size 200 only sets the resolution of the outlines, since the zoom below decides how
    // large they appear.
    const CGPath the = TextOutlines::glyphPath("THE", Face::condensedHeavy, 200);
    const CGPath end = TextOutlines::glyphPath("END", Face::condensedHeavy, 200);
    const CGRect theBox = the.controlBox(), endBox = end.controlBox();
    const double height = std::max(theBox.height(), endBox.height()), gap = 0.14 * height;
    const CGRect boltBox{theBox.maxX() + gap, theBox.minY(), 0.55 * height, height};
    const CGPath bolt = boltPath(boltBox);
    CGPath whole = the;
    // Subtracting endBox.minX() removes the empty space before the first letter, so both gaps
    // beside the bolt are equally wide.
    whole.add(bolt).add(end, CGAffineTransform::translation(boltBox.maxX() + gap - endBox.minX(), 0));

    const CGRect box = whole.controlBox();
    const double zoom = std::min(room.width() / box.width(), room.height() / box.height());
    // Read from the last call to the first: centre the box on the origin, scale it, move it to the
    // middle of the room. A box of 700 by 140 in a room of 920 by 300 gets zoom 1.31 from its
    // width and ends up about 184 high.
    const auto place = CGAffineTransform::translation(room.midX(), room.midY())
                           .scaled(zoom, zoom)
                           .translated(-box.midX(), -box.midY());
    return {whole.transformed(place), bolt.transformed(place), place.apply(box)};
}

/// `path`, filled and made bolder by half of `width` all round.
ShapeLayerPtr thickened(const CGPath& path, const CGColor& color, double width)
{
    // The bevel keeps the thick stroke from growing spikes at sharp corners such as the bolt's
    // tips.
    auto layer = stroked(path, color, {.width = width, .join = LineJoin::bevel, .miterLimit = 1});
    layer->setFill(color);
    return layer;
}

/// Letters of metal with a glowing rim. The metal runs from light to dark and back over `sheen`.
CALayerPtr makeLetters(const Title& title, const CGRect& sheen)
{
    // A stroke lies half outside its path. At a title height of 200, edge is 7: the ember reaches
    // 7 beyond the letters and the metal 3.5, which leaves a rim of 3.5.
    const double edge = 0.035 * title.frame.height();
    auto letters = plainLayer(title.frame);
    // Bounds equal to the frame let the sublayers use the root's coordinates, while the slam still
    // scales about the title's middle.
    letters->setBounds(title.frame);
    letters->addSublayer(thickened(title.whole, emberColor, 2 * edge));
    letters->addSublayer(thickened(title.whole, CGColor::rgb(0.2, 0.21, 0.23), edge));
    const CGGradient steel{{CGColor::rgb(0.86, 0.88, 0.92), CGColor::rgb(0.52, 0.54, 0.58),
                               CGColor::rgb(0.3, 0.31, 0.34), CGColor::rgb(0.62, 0.64, 0.68)},
        {0, 0.38, 0.62, 1}};
    const auto metal = addTo(*letters, gradientLayer(sheen, steel, {0.5, 1}, {0.5, 0}));
    metal->setBounds(sheen);
    metal->setMask(thickened(title.whole, CGColor::black(), edge));
    return letters;
}

CALayerPtr makeFlash(const Title& title)
{
    auto flash = thickened(title.bolt, boltColor, 0.035 * title.frame.height());
    flash->setShadow(boltColor, 1, 0.18 * title.frame.height(), {});
    // The flash is seen only while the "strike" animation overrides this zero.
    flash->setOpacity(0);
    return flash;
}

// With a delay of 0 the flash runs from 0.35 to 1.05 s and peaks near 0.41 and 0.67 s; the fire
// starts between the peaks, at 0.5 s.
void slam(CALayer& letters, CALayer& flash, const CALayerPtr& fire, double delay)
{
    springFrom(letters, "transform.scale", 1.5, {.stiffness = 230, .damping = 15, .delay = delay, .key = "slam"});
    changeFrom(letters, CALayer::opacityKey, 0, {.duration = 0.18, .delay = delay, .key = "fade"});
    flash.add(CAKeyframeAnimation{.keyPath = "opacity",
                  .values = {0, 1, 0.1, 0.85, 0},
                  .keyTimes = {0, 0.08, 0.3, 0.45, 1},
                  .timing = delayed(delay + 0.35, 0.7)},
        "strike");
    after(fire, delay + 0.5, [](CALayer& layer) { layer.set(CAEmitterLayer::birthRateKey, 1.0); });
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto root = plainLayer(context.area);
    const CGRect bounds = root->bounds();
    const auto [w, h] = bounds.size;
    const bool hasCard = context.link.has_value();
    addTo(*root, radialGradientLayer(bounds, {{CGColor::rgb(0.24, 0.09, 0.04), context.palette.background}}));

    // With a card the title's room spans 0.05 h to 0.33 h, below the card's lower edge at 0.38 h.
    // Without one it spans 0.2 h to 0.8 h.
    const Title title
        = makeTitle(CGRect::around({w / 2, (hasCard ? 0.19 : 0.5) * h}, {0.92 * w, (hasCard ? 0.28 : 0.6) * h}));
    const CGPoint hearth{w / 2, title.frame.minY() + 0.25 * title.frame.height()};
    const auto fire = addTo(*root,
        FireEmitters::makeLineFire(
            softDot(64, {{0.35, 0.55}}), bounds.size, hearth, 0.9 * title.frame.width(), std::max(0.8, h / 520)));

    // The card lies above the fire, which would spoil its code.
    std::optional<ClosingCard::Card> card;
    if (hasCard) {
        const double sweepDelay = context.offScreen ? 1 : 0; // keeps the band out of the page's picture
        card = ClosingCard::make(
            *context.link, {w, 0.62 * h}, {emberColor, CGColor::rgb(0.92, 0.93, 0.96), context.scale, sweepDelay});
        addTo(*root, card->layer)->setFrame({0, 0.38 * h, w, 0.62 * h});
    }
    // The margin of 0.02 exceeds the 0.0175 of the height by which the metal is thickened, so the
    // gradient reaches its outermost edge.
    const auto letters
        = addTo(*root, makeLetters(title, hasCard ? title.frame.inset(-0.02 * title.frame.height()) : bounds));
    const auto flash = addTo(*root, makeFlash(title));

    const auto start = [=, scale = context.scale] {
        if (card)
            card->animateIn();
        // Must leave the card time to arrive. The wait of 1.2 s below outlasts the flash, which
        // ends 1.05 s after the delay.
        const double delay = card ? 3.4 : 0;
        slam(*letters, *flash, fire, delay);
        // Once at rest, the letters need not be filled anew for every flicker of the fire behind them.
        after(letters, delay + 1.2, [=](CALayer& layer) { layer.setShouldRasterize(true, scale); });
    };
    return {.layer = root, .start = start};
}

}
