/*
 * Sets a sentence along a cubic curve as separate glyph layers and lets them run along it.
 * makeDemo draws the curve with its control handles, makeGlyphs sizes the text and gives each
 * glyph a time offset, and runAlong turns that offset into a place through one shared animation. A
 * glyph's place is therefore kept as seconds of the trip and not as a point. The step callback
 * holds copies of the glyph list and the curve, because it runs after makeDemo has returned.
 */
#include "OrvaneLayers/Technique/TextOnCurve.h"

#include "OrvaneLayers/Kit/CaptionLine.h"

namespace Orvane::TextOnCurve {

namespace {

constexpr QLatin1String sentence("Layers. Then springs. Then a graph.");
constexpr double tripTime = 11;
// Parts of the curve's length.
constexpr double indent = 0.02;
// Together with the indent, the sentence ends at 0.9 of the curve at the latest, so its tail does
// not run into its head.
constexpr double covered = 0.88;

const QStringList captions{
    "Core Text's glyphs, set along a bezier curve.",
    "One layer for each glyph, each placed by its advance.",
    "One path, one animation for each glyph: Core Animation moves them.",
};

struct Glyph {
    TextLayerPtr layer;
    double offset; ///< seconds into the trip at which it stands
};

double advance(char character, double fontSize)
{
    constexpr double tracking = 0.04; // or the letters would touch where they lean together
    return Platform::glyphAdvance(character, Platform::fontNamed(Face::bold, fontSize)) + tracking * fontSize;
}

// Takes advances to grow in proportion to the font size, so one trial is enough: 1800 wide at size
// 100 and 900 to cover give size 50.
double sizeToCover(double length)
{
    constexpr double trialSize = 100;
    double width = 0;
    for (const char character : sentence)
        width += advance(character, trialSize);
    return trialSize * length / width;
}

/// Each glyph hangs on the curve by the middle of its baseline, so that wide and narrow ones keep their distance.
std::vector<Glyph> makeGlyphs(const DemoContext& context, double curveLength)
{
    const double size = std::min(sizeToCover(covered * curveLength), 0.16 * context.area.height());
    std::vector<Glyph> glyphs;
    double distance = indent * curveLength;
    for (const char character : sentence) {
        const double width = advance(character, size);
        // A space gets no layer, but its width still moves the next glyph on.
        if (character != ' ') {
            auto layer = Labels{context.scale}(QChar(character), Face::bold, size, context.palette.title,
                {0, 0, width + 4, 1.3 * size}, Platform::TextAlignment::center);
            layer->setAnchorPoint({0.5, 0.28});
            // The middle of the glyph as a share of the trip: halfway along the curve gives 5.5 of
            // 11 seconds. This holds only while the animation is paced, with equal distances in
            // equal times.
            glyphs.push_back({layer, (distance + width / 2) / curveLength * tripTime});
        }
        distance += width;
    }
    return glyphs;
}

/// At speed 0 the glyphs stand where they set off.
void runAlong(const std::vector<Glyph>& glyphs, const CGPath& curve, double speed)
{
    CAKeyframeAnimation along{
        .keyPath = "position",
        .calculationMode = CalculationMode::paced,
        .path = curve,
        .rotatesAlong = true,
        .timing = looping(tripTime),
    };
    // Speed 0 freezes the animation at its time offset, while at speed 1 the same offset is a head
    // start. The spacing is the same in both.
    along.timing.speed = speed;
    for (const Glyph& glyph : glyphs) {
        along.timing.timeOffset = glyph.offset;
        // The fixed key makes a new run replace the one before it.
        glyph.layer->add(along, "along");
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    const Palette palette = context.palette;
    const CGPoint ends[]{{0.04 * width, 0.22 * height}, {0.96 * width, 0.8 * height}};
    const CGPoint controls[]{{0.26 * width, height}, {0.66 * width, 0}};
    const CGPath curve = CGPath().moveTo(ends[0]).cubicTo(controls[0], controls[1], ends[1]);

    auto root = plainLayer(context.area);
    root->addSublayer(stroked(curve, palette.secondary.withAlpha(0.35), {.width = 2, .dashes = {6, 6}}));
    for (int i = 0; i < 2; ++i) {
        root->addSublayer(stroked(CGPath::line(ends[i], controls[i]), palette.accent.withAlpha(0.25)));
        root->addSublayer(disc(controls[i], 10 * designUnit(context), palette.accent.withAlpha(0.7)));
    }
    const std::vector<Glyph> glyphs = makeGlyphs(context, curve.length());
    for (const Glyph& glyph : glyphs)
        root->addSublayer(glyph.layer);

    return captionedSteps(context, root, captions, 0, [=](int step, double) {
        quietly([&] {
            for (const Glyph& glyph : glyphs)
                glyph.layer->setBorder(step >= 1 ? 1.5 : 0, palette.accent);
        });
        // The comparison becomes the speed: 0 before step 2, and 1 from there on.
        runAlong(glyphs, curve, step >= 2);
    });
}

}
