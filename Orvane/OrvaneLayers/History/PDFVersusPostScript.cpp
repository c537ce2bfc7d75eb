/*
 * Compares two strips of a hundred narrow pages, where the upper one is run through from the left
 * before its wanted page lights up and the lower one lights up at once. `addStrip` draws a strip
 * and returns its rectangle along with the hidden marker of the wanted page. `makeDemo` measures
 * the run from that rectangle, and its step callback drives the run, both markers and the caption.
 * The callback sets the complete state for a step, whichever step came before.
 */
#include "OrvaneLayers/History/PDFVersusPostScript.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::PDFVersusPostScript {

namespace {

constexpr int pageCount = 100;
constexpr int wantedPage = 99;

// Indexed by step, and their number is also the number of steps, so a new caption adds a step.
constexpr const char* captions[]{
    "A press operator wants page 99 of a 100-page document.",
    "PostScript runs the code for the first 98 pages, and throws their pictures away.",
    "PDF is data, not a program: it goes straight to page 99.",
};

/// All pages of the document side by side.
struct Strip {
    CGRect pages;
    CALayerPtr wanted; ///< the page that lights up, with its number
};

CALayerPtr makeWantedPage(const Labels& label, const CGRect& pages, double fontSize)
{
    const CGColor green = Hue::green;
    // Columns count from 0, so page 99 is column 98 and starts at 98 hundredths of the strip.
    const CGRect page = column(pages, wantedPage - 1, pageCount, 0);
    // An empty holder at the origin: its children keep the strip's coordinates, and a single
    // opacity shows or hides frame and number together.
    auto wanted = plainLayer({});
    wanted->addSublayer(plainLayer(page.inset(0, -4), green, 2));
    // A page is far narrower than its label, so the label gets a box six font sizes wide, centered
    // on the page.
    wanted->addSublayer(label("page " + QString::number(wantedPage), Face::bold, fontSize, green,
        {page.midX() - 3 * fontSize, page.maxY() + 6, 6 * fontSize, 1.4 * fontSize}, Platform::TextAlignment::center));
    wanted->setOpacity(0);
    return wanted;
}

Strip addStrip(CALayer& root, const DemoContext& context, const QString& title, const CGColor& color, double middle,
    double fontSize)
{
    const Labels label{context.scale};
    const auto [width, height] = context.area.size;
    const CGColor& gray = context.palette.secondary;
    const CGRect pages{0.2 * width, middle - 0.085 * height, 0.77 * width, 0.17 * height};
    root.addSublayer(
        label(title, Face::bold, 1.2 * fontSize, color, {0, middle - 0.8 * fontSize, 0.17 * width, 1.8 * fontSize}));

    root.addSublayer(plainLayer(pages, gray.withAlpha(0.14), 6));
    CGPath edges;
    // Starts at 1 because the strip's background already marks the outer edges, which makes 99
    // lines for 100 pages. They are collected in one path, so that one layer draws them all.
    for (int i = 1; i < pageCount; ++i) {
        const double x = column(pages, i, pageCount, 0).minX();
        edges.moveTo({x, pages.minY()}).lineTo({x, pages.maxY()});
    }
    root.addSublayer(stroked(edges, gray.withAlpha(0.25), {.width = 0.5}));

    const CGRect below{pages.minX(), pages.minY() - 1.5 * fontSize, pages.width(), 1.2 * fontSize};
    root.addSublayer(label("1", Face::regular, 0.8 * fontSize, gray, below));
    root.addSublayer(
        label(QString::number(pageCount), Face::regular, 0.8 * fontSize, gray, below, Platform::TextAlignment::right));

    const Strip strip{pages, makeWantedPage(label, pages, fontSize)};
    root.addSublayer(strip.wanted);
    return strip;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    constexpr double runTime = 2.6;
    const CGColor orange = CGColor::rgb(1, 0.62, 0.25);
    const KeyPath runLength = "bounds.size.width";
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    const double fontSize = std::max(12.0, 0.06 * height);

    const Strip postScript = addStrip(*root, context, "PostScript", orange, 0.75 * height, fontSize);
    const Strip pdf = addStrip(*root, context, "PDF", Hue::green, 0.34 * height, fontSize);
    // The run stops at the left edge of the wanted page: 98 hundredths of the strip, or 754.6
    // points when the strip is 770 wide.
    const double wholeRun = column(postScript.pages, wantedPage - 1, pageCount, 0).minX() - postScript.pages.minX();
    auto run = plainLayer(postScript.pages, orange.withAlpha(0.4), 6);
    // With the anchor on the left edge, a change of the width grows the bar to the right only. It
    // is set before the frame, since moving the anchor afterwards would shift the layer.
    run->setAnchorPoint({0, 0.5});
    run->setFrame({postScript.pages.origin, {0, postScript.pages.height()}});
    root->addSublayer(run);
    auto caption = Labels{context.scale}.caption(captions[0], Face::medium, fontSize, context.palette.secondary,
        {0.04 * width, 0.4 * fontSize, 0.92 * width, 1.6 * fontSize}, Platform::TextAlignment::center);
    root->addSublayer(caption);

    const auto go = [=](int step, bool animated) {
        const bool runs = step >= 1;
        caption->setText(captions[step]);
        // The resting values are set first, so a step without animation is complete here, and the
        // animations below only lead up to them.
        jump(*run, runLength, runs ? wholeRun : 0);
        jump(*postScript.wanted, CALayer::opacityKey, runs ? 1 : 0);
        if (runs && animated) {
            // It runs again for each page that is wanted.
            changeFrom(*run, runLength, 0, {.duration = runTime, .curve = CAMediaTimingFunction::easeIn()});
            // Waits for the run to end, so the page lights up as the bar reaches it.
            changeFrom(*postScript.wanted, CALayer::opacityKey, 0, {.duration = 0.3, .delay = runTime});
        }
        fadeTo(*pdf.wanted, step >= 2, {.duration = animated ? 0.3 : 0});
    };
    return {.layer = root, .steps = int(std::size(captions)), .go = go};
}

}
