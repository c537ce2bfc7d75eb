/*
 * Draws a box in the middle of the slide with a column of labelled boxes on either side, and
 * reveals the columns step by step. The caption band at the bottom is set aside first, and
 * everything else is laid out in the stage above it. The middle box has to exist before the
 * columns, because their arrows are aimed at its frame. Both columns start out transparent, and
 * the callback given to `captionedSteps` fades them in.
 */
#include "OrvaneLayers/History/PDFBlackBox.h"

#include "OrvaneLayers/Kit/CaptionLine.h"

namespace Orvane::PDFBlackBox {

namespace {

const QStringList captions{
    "Core Graphics Rendering: input in, PDF inside, output out.",
    "In: PDF files, the library's own calls, and QuickDraw.",
    "Out: pixels for the screen, PDF, PostScript, and raster data.",
};

enum class Side { in, out };

/// Labelled boxes below each other, joined to the box in the middle by arrows.
CALayerPtr makeSide(Side side, const std::vector<const char*>& items, const CGRect& stage, const CGRect& box,
    double fontSize, const DemoContext& context)
{
    const bool isInput = side == Side::in;
    const CGColor color = isInput ? periodColor(Period::curves) : Hue::green;
    const Labels label{context.scale};
    // The group has the slide's size and a zero origin, so stage and box coordinates hold inside
    // it unchanged and one opacity governs the whole column.
    auto group = plainLayer({{}, context.area.size});
    const int count = int(items.size());
    // The columns span 0.02 to 0.29 and 0.71 to 0.98 of the width. The middle box spans 0.39 to
    // 0.61, which leaves a tenth of the width on each side for the arrows.
    const CGRect column{(isInput ? 0.02 : 0.71) * stage.width(), stage.minY(), 0.27 * stage.width(), stage.height()};
    for (int i = 0; i < count; ++i) {
        const CGRect part = row(column, i, count, 0);
        const CGRect place = part.inset(0, 0.2 * part.height());
        auto item = tintedBox(color, place, 8, 0.2);
        item->addSublayer(
            label.centered(items[i], Face::medium, 1.15 * fontSize, context.palette.title, item->bounds()));
        group->addSublayer(item);

        // Arrows meet the box at a quarter of their item's distance from its middle, so they
        // converge without sharing one point: an item 80 points above the middle arrives 20 points
        // above it.
        const double door = box.midY() + 0.25 * (place.midY() - box.midY());
        const CGPath path = isInput ? arrow({place.maxX(), place.midY()}, {box.minX(), door}, 9)
                                    : arrow({box.maxX(), door}, {place.minX(), place.midY()}, 9);
        group->addSublayer(stroked(path, color, {.width = 2}));
    }
    return group;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    const double fontSize = std::max(11.0, 0.055 * height);
    const double captionHeight = 3 * fontSize;
    const CGRect stage{0, captionHeight, width, height - captionHeight};

    const Labels label{context.scale};
    const Palette& palette = context.palette;
    auto box = tintedBox(
        periodColor(Period::curves), CGRect::around(stage.center(), {0.22 * width, 0.6 * stage.height()}), 12, 0.25);
    box->setBorder(2.5, periodColor(Period::curves));
    box->addSublayer(label.centered("PDF", Face::bold, 2.4 * fontSize, palette.title, row(box->bounds(), 0, 2, 0)));
    box->addSublayer(label.centered(
        "Core Graphics\nRendering", Face::regular, fontSize, palette.secondary, row(box->bounds(), 1, 2, 0)));
    root->addSublayer(box);

    const auto inputs
        = makeSide(Side::in, {"PDF files", "Core Graphics calls", "QuickDraw"}, stage, box->frame(), fontSize, context);
    const auto outputs = makeSide(
        Side::out, {"Screen, as pixels", "PDF", "PostScript", "Raster data"}, stage, box->frame(), fontSize, context);
    for (const CALayerPtr& side : {inputs, outputs}) {
        side->setOpacity(0);
        root->addSublayer(side);
    }

    // Step 0 shows the box alone, step 1 adds the inputs and step 2 the outputs. Each call sets
    // both columns, so steps may also be skipped or taken backwards.
    const auto show = [=](int step, double fadeTime) {
        fadeTo(*inputs, step >= 1, {.duration = fadeTime});
        fadeTo(*outputs, step >= 2, {.duration = fadeTime});
    };
    return captionedSteps(context, root, captions, 0.6, show, {.alignment = Platform::TextAlignment::center});
}

}
