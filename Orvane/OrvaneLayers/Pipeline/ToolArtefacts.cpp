/*
 * Builds four small pictures, each a resting tree of layers plus a list of loops that
 * Artefact::start attaches to them later. House, landscape and word share riseAndHold, which turns
 * a Swell into a cycle of waiting, rising, holding and going back; the squares have motions of
 * their own. Within a picture the loops last equally long, so parts that follow each other keep
 * their order in every round. A head start is counted in seconds into that common cycle.
 */
#include "OrvaneLayers/Pipeline/ToolArtefacts.h"

#include "OrvaneLayers/Kit/Shapes.h"

#include <numeric>

namespace Orvane::ToolArtefacts {

namespace {

using Curve = CAMediaTimingFunction;

/// As parts of a cycle.
struct Swell {
    // Must not decrease from `begins` over `arrives` to `leaves`, and must stay within 0 to 1, as
    // they become key times.
    double begins;
    double arrives;
    double leaves = 0.93;
    Curve wayBack = Curve::linear();
};

/// For ever: waits at `from`, rises softly to `to`, holds it, and is back when the cycle ends.
CAKeyframeAnimation riseAndHold(const KeyPath& path, double from, double to, double cycle, const Swell& swell)
{
    // Five values make four stretches, with one timing function each. With a cycle of 6 and {0.04,
    // 0.26}, it waits 0.24 s, has risen at 1.56 s, holds until 5.58 s and is back at 6 s.
    return {
        .keyPath = path,
        .values = {from, from, to, to, from},
        .keyTimes = {0, swell.begins, swell.arrives, swell.leaves, 1},
        .timingFunctions = {Curve::linear(), Curve::easeInEaseOut(), Curve::linear(), swell.wayBack},
        .timing = looping(cycle),
    };
}

/// Adds a line that is drawn anew in each cycle.
void addStroke(Artefact& artefact, const ShapeLayerPtr& line, double cycle, const Swell& swell, const QString& key)
{
    // The resting value is 0, so the line stays unseen until its loop runs.
    addTo(*artefact.layer, line)->setStrokeEnd(0);
    artefact.loops.push_back({line, riseAndHold(CAShapeLayer::strokeEndKey, 0, 1, cycle, swell), key});
}

CGPath polyline(std::initializer_list<CGPoint> points)
{
    return CGPath::lines(points);
}

/// From the unit square to `size`.
CGPath stretched(const CGPath& path, CGSize size)
{
    // The path is scaled and not the layer, so a pen keeps one width even if the frame is not
    // square.
    return path.transformed(CGAffineTransform::scale(size.width, size.height));
}

CALayerPtr makeLandscape(bool isGray, CGSize size)
{
    const auto paint = [=](double red, double green, double blue) {
        // The weights add up to 1, so white stays white. The sky's warm tone (1, 0.72, 0.45)
        // becomes 0.299 + 0.423 + 0.051 = 0.773.
        return isGray ? CGColor::gray(0.299 * red + 0.587 * green + 0.114 * blue) : CGColor::rgb(red, green, blue);
    };
    CGPath farHill = CGPath::line({0, 0}, {0, 0.34}), nearHill = CGPath::line({0, 0}, {0, 0.12});
    farHill.quadTo({0.25, 0.62}, {0.55, 0.3}).quadTo({0.8, 0.12}, {1, 0.36}).lineTo({1, 0}).close();
    nearHill.quadTo({0.5, 0.34}, {1, 0.16}).lineTo({1, 0}).close();

    const auto [width, height] = size;
    auto land = plainLayer({{}, size}, {}, 0.05 * width);
    land->setMasksToBounds(true);
    land->addSublayer(gradientLayer(land->bounds(), {{paint(1, 0.72, 0.45), paint(0.25, 0.45, 0.95)}}));
    land->addSublayer(ellipseLayer({0.58 * width, 0.5 * height, 0.22 * width, 0.22 * width}, paint(1, 0.92, 0.45)));
    land->addSublayer(filled(stretched(farHill, size), paint(0.3, 0.62, 0.45)));
    land->addSublayer(filled(stretched(nearHill, size), paint(0.16, 0.38, 0.3)));
    return land;
}

}

void Artefact::start(bool offScreen) const
{
    // A copy, so that the time offset is not written into the stored loops.
    for (Loop loop : loops) {
        loop.animation.timing.timeOffset = offScreen ? headStart : 0;
        // The key replaces a loop that is still running, so it begins again. Loops on one layer
        // therefore need different keys.
        loop.layer->add(loop.animation, loop.key);
    }
}

Artefact makeDrawing(const CGColor& color, const CGRect& frame)
{
    constexpr double cycle = 6;
    const CGPath walls = CGPath::rect({0.2, 0, 0.6, 0.52});
    const CGPath roof = polyline({{0.12, 0.5}, {0.5, 0.94}, {0.88, 0.5}});
    const CGPath door = CGPath::rect({0.43, 0, 0.14, 0.3});
    const CGPath window = CGPath::rect({0.25, 0.28, 0.13, 0.15});
    const CGPath chimney = polyline({{0.68, 0.72}, {0.68, 0.9}, {0.76, 0.9}, {0.76, 0.62}});
    // Each stroke begins where the one before arrives, and the fill follows the last, from 0.78 to
    // 0.88. The head start of 4.3 s is 0.72 of the cycle, while the chimney is being drawn.
    const std::pair<CGPath, Swell> strokes[]{{walls, {0.04, 0.26}}, {roof, {0.26, 0.46}}, {door, {0.46, 0.57}},
        {window, {0.57, 0.68}}, {chimney, {0.68, 0.78}}};

    Artefact house{plainLayer(frame), 4.3};
    auto fill
        = addTo(*house.layer, filled(stretched(CGPath(walls).add(roof).close(), frame.size), color.withAlpha(0.28)));
    fill->setOpacity(0);
    house.loops.push_back({fill, riseAndHold(CALayer::opacityKey, 0, 1, cycle, {0.78, 0.88}), "fill"});
    const LineStyle pen{.width = std::max(2.0, 0.028 * frame.width()), .cap = LineCap::round, .join = LineJoin::round};
    for (const auto& [path, swell] : strokes)
        addStroke(house, stroked(stretched(path, frame.size), color, pen), cycle, swell, "draw");
    return house;
}

Artefact makeFilter(const CGRect& frame)
{
    const auto [width, height] = frame.size;
    auto layer = plainLayer(frame);
    layer->addSublayer(makeLandscape(false, frame.size));
    auto window = plainLayer({0, 0, 0, height}, CGColor::white());
    // Makes the window widen to the right only. At a width of 0 the anchor can move to the left
    // edge without shifting the layer.
    window->setAnchorPoint({0, 0.5});
    addTo(*layer, makeLandscape(true, frame.size))->setMask(window);
    auto bar = addTo(*layer,
        plainLayer(
            CGRect::around({0, height / 2}, {std::max(2.0, 0.014 * width), 1.06 * height}), CGColor::white(0.9)));
    bar->setShadow(CGColor::white(), 0.9, 6, {});

    // One timing for both, so the bar stays on the edge of the grey. At the head start of 1.3 s,
    // 0.26 of the cycle, they are about halfway across.
    const auto across = [&](const KeyPath& path) {
        return riseAndHold(path, 0, frame.width(), 5, {0.08, 0.45, 0.85, Curve::easeInEaseOut()});
    };
    return {layer, 1.3, {{window, across("bounds.size.width"), "window"}, {bar, across("position.x"), "scan"}}};
}

Artefact makeMotion(const CGRect& frame)
{
    constexpr double cycle = 4;
    const auto [width, height] = frame.size;
    const double side = std::min(0.7 * height, 0.46 * width);
    const double left = 0.02 * width + side / 2, right = width - left, bottom = side / 2, top = height - bottom;
    const CGPoint middle{width / 2, height / 2};
    // Centres, not corners. Blue and teal run round the same rectangle in the same direction from
    // opposite corners, so at a constant pace they stay opposite; orange goes up and down through
    // the middle.
    const std::pair<CGColor, std::vector<CGPoint>> rounds[]{
        {Hue::blue, {{left, top}, {right, top}, {right, bottom}, {left, bottom}}},
        {Hue::teal, {{right, bottom}, {left, bottom}, {left, top}, {right, top}}},
        {Hue::orange, {middle, {middle.x, top}, middle, {middle.x, bottom}}},
    };
    const CAKeyframeAnimation turn{
        .keyPath = "transform.rotation.z", .values = {0, 0.35, 0, -0.35, 0}, .timing = looping(cycle)};

    Artefact squares{plainLayer(frame), 0.15};
    for (const auto& [color, places] : rounds) {
        auto square = addTo(
            *squares.layer, plainLayer(CGRect::around(places[0], {side, side}), color.withAlpha(0.72), 0.16 * side));
        square->setBorder(1.5, CGColor::white(0.5));
        // Paced keeps the speed constant however long a side is, and the line back to the first
        // place closes the loop without a jump.
        const CAKeyframeAnimation move{.keyPath = CALayer::positionKey,
            .calculationMode = CalculationMode::paced,
            .path = CGPath::lines(places).lineTo(places[0]),
            .timing = looping(cycle)};
        squares.loops.push_back({square, move, "move"});
        squares.loops.push_back({square, turn, "turn"});
    }
    return squares;
}

Artefact makeType(const CGColor& color, const DemoContext& context, const CGRect& frame)
{
    constexpr double cycle = 5;
    const QString word = "Type";
    const auto [width, height] = frame.size;
    double size = 0.62 * height;
    // Reads `size` by reference, so the loop below measures anew after each cut of 5%.
    const auto widthOf = [&](QChar letter) { return TextLayer::measure(letter, Face::bold, size).width; };
    const auto wordWidth = [&] { return std::transform_reduce(word.begin(), word.end(), 0.0, std::plus(), widthOf); };
    while (wordWidth() > 0.92 * width && size > 8)
        size *= 0.95;

    Artefact type{plainLayer(frame), 4};
    const double baseline = 0.22 * height;
    for (int i = 0; const double rise : {0.0, 0.52, 0.72}) {
        const double y = baseline + rise * size, later = 0.04 * i++;
        const auto guide = stroked(CGPath::line({0.02 * width, y}, {0.98 * width, y}), color.withAlpha(0.55),
            {.width = 1.5, .dashes = {4, 4}});
        // The third guide arrives at 0.18 + 0.08 = 0.26, just when the first letter begins.
        addStroke(type, guide, cycle, {0.02 + later, 0.18 + later}, "guide");
    }
    double x = (width - wordWidth()) / 2;
    for (int i = 0; i < word.size(); x += widthOf(word[i++])) {
        auto letter = addTo(*type.layer,
            Labels{context.scale}(word[i], Face::bold, size, context.palette.title,
                {x, baseline - 0.24 * size, widthOf(word[i]) + 2, 1.2 * size}));
        letter->setOpacity(0);
        // 0.26, 0.36, 0.46 and 0.56, so all four letters stand by 0.63; the head start of 4 s, 0.8
        // of the cycle, shows the whole word.
        const double begins = 0.26 + 0.1 * i;
        type.loops.push_back({letter, riseAndHold(CALayer::opacityKey, 0, 1, cycle, {begins, begins + 0.05}), "set"});
        type.loops.push_back({letter, riseAndHold("transform.scale", 0.7, 1, cycle, {begins, begins + 0.07}), "pop"});
    }
    return type;
}

}
