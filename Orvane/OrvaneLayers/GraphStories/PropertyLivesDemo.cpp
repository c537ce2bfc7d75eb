/*
 * Puts together the demonstration of what happens to a border set on a layer. Headers, the kept
 * table and the AppKit group are made once and fade with the step, while the diagram in the
 * content layer is redrawn by showContent. The table and the AppKit group occupy the same side
 * panel, so one has to be hidden when the other shows. The closure behind start and go holds these
 * layers and the beats' layout.
 */
#include "OrvaneLayers/GraphStories/PropertyLivesDemo.h"

#include "OrvaneLayers/GraphStories/LeaveAndReturnPictures.h"
#include "OrvaneLayers/GraphStories/PropertyLivesBeats.h"
#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"

namespace Orvane::PropertyLivesDemo {

using namespace PictureKit;

namespace {

CALayerPtr makeHeaders(const Layout& layout)
{
    const Canvas canvas{layout.scale};
    // The same 3.1 title sizes stand in the layout's firstRowY, which keeps the first row just
    // below these headers. Change both together.
    const double y = layout.swiftUIPanel.maxY() - 3.1 * layout.titleSize;
    for (int i = 0; const char* header : {"VIEW: a value", "NODE: the graph", "LAYER: drawn"})
        canvas.text(header, 0.78 * layout.textSize, white.withAlpha(0.85), layout.cell(i++, y, 1.2 * layout.textSize));
    return canvas.layer;
}

/// The table that gains a row with each result.
struct KeptTable {
    // Owns the panel and the rows; the rows are listed again so that they can be faded one by one.
    CALayerPtr layer;
    std::vector<CALayerPtr> rows{};
};

KeptTable makeKeptTable(const Layout& layout)
{
    // The order is that of the beats: the result at index 0 belongs to beat 1, the one at index 3
    // to beat 4.
    constexpr struct {
        const char* label;
        const char* word;
        CGColor color;
    } results[]{
        {"an update", "KEPT", green},
        {"leave and return", "GONE", red},
        {"a new identity", "GONE", red},
        {"opacity, owned", "REWRITTEN", orange},
    };
    const Canvas canvas{layout.scale};
    const CGRect& panel = layout.sidePanel;
    const double size = layout.textSize, width = panel.width();
    canvas.panel("WHAT WAS KEPT", layout.titleSize, {CGColor::gray(0.12), white.withAlpha(0.6)}, panel);

    KeptTable table{canvas.layer};
    double y = panel.maxY() - 3.4 * layout.titleSize - 0.03 * panel.height();
    for (const auto& result : results) {
        // A canvas of its own gives the line its own layer, whose opacity can change without
        // touching the rest of the table.
        const Canvas line{layout.scale};
        line.text(result.label, 0.8 * size, white, {panel.minX() + 0.045 * width, y, 0.5 * width, 1.2 * size},
            Platform::TextAlignment::left);
        // The badge is centred on the text line: half of its height of 1.2 sizes is 0.6.
        line.badge(result.word, 0.7 * size, result.color, {panel.maxX() - 0.23 * width, y + 0.6 * size}, 0.38 * width);
        table.rows.push_back(addTo(*table.layer, line.layer));
        y -= 0.19 * panel.height();
    }
    return table;
}

/// A view that goes out and in again, with its layer inside it.
CALayerPtr makeAppKitGroup(const Layout& layout)
{
    const Canvas canvas{layout.scale};
    const CGRect& panel = layout.sidePanel;
    const auto [width, height] = panel.size;
    const double size = layout.textSize;
    canvas.panel("APPKIT", layout.titleSize, {blue.withAlpha(0.1), blue}, panel);

    // The view takes the middle 62% of the width, which leaves 19% on either side. The arrows run
    // 9.5% outside it, halfway to the panel's edge.
    const CGRect view{panel.midX() - 0.31 * width, panel.maxY() - 3.1 * layout.titleSize - 0.41 * height, 0.62 * width,
        0.36 * height};
    canvas.add(box(view, {blue}, 12));
    canvas.text("NSView", 0.85 * size, ink, {view.minX(), view.maxY() - 1.5 * size, view.width(), 1.2 * size});
    canvas.labelledBox("its layer", 0.8 * size, {purple, yellow, 0.022 * height},
        {view.minX() + 0.14 * view.width(), view.minY() + 0.04 * height, 0.72 * view.width(), 0.17 * height});

    const double low = view.minY() + 0.05 * height, high = view.minY() + 0.32 * height;
    const double leftX = view.minX() - 0.095 * width, rightX = view.maxX() + 0.095 * width;
    canvas.add(arrowLayer({leftX, high}, {leftX, low}));
    canvas.add(arrowLayer({rightX, low}, {rightX, high}));
    // One strip serves both words: aligned left and right, they stand over the arrow down and the
    // arrow up.
    const CGRect above{panel.minX() + 0.04 * width, view.maxY() + 0.15 * size, 0.92 * width, size};
    canvas.text("remove", 0.72 * size, white, above, Platform::TextAlignment::left);
    canvas.text("add again", 0.72 * size, white, above, Platform::TextAlignment::right);

    canvas.text("border still there", 0.85 * size, yellow, {panel.minX(), view.minY() - 1.6 * size, width, 1.1 * size});
    canvas.badge("SAME LAYER", 0.95 * size, green, {panel.midX(), panel.minY() + 1.6 * size}, 0.7 * width);
    return canvas.layer;
}

/// The speaker's three pictures, or null where one is missing.
CALayerPtr makePictures(const DemoContext& context, const Layout& layout)
{
    std::vector<CGImage> pictures = context.extraPictures;
    // The main picture goes in front of a copy of the extra ones, so exactly two extras are
    // needed. With any other number, or an empty picture among them, the null result makes
    // showContent draw the two rows instead.
    pictures.insert(pictures.begin(), context.picture);
    if (pictures.size() != 3 || std::ranges::any_of(pictures, [](const CGImage& picture) { return !picture; }))
        return nullptr;
    const CGRect& room = layout.diagram;
    // Leaves the badge its place at the bottom and the panel its title at the top. The frame
    // reaches up into the line of headers, which is why they fade out when the pictures show.
    const CGRect frame = CGRect::between(
        {room.minX(), room.minY() + 2.3 * layout.textSize}, {room.maxX(), room.maxY() - 1.9 * layout.titleSize});
    return LeaveAndReturnPictures::makeLayer(pictures, frame, layout.textSize, layout.scale);
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto& beats = PropertyLivesPlan::beats();
    const Frame frame = makeFrame(context, textsOf(beats));
    const Layout layout(frame.scene, context.scale);
    const Canvas canvas{context.scale, frame.root};
    canvas.panel("SWIFTUI", layout.titleSize, {green.withAlpha(0.09), green}, layout.swiftUIPanel);
    const auto headers = addTo(*frame.root, makeHeaders(layout));
    const auto content = addTo(*frame.root, plainLayer({}));
    const KeptTable kept = makeKeptTable(layout);
    canvas.add(kept.layer);
    const auto appKit = addTo(*frame.root, makeAppKitGroup(layout));
    const auto pictures = makePictures(context, layout);

    const int steps = int(beats.size());
    const auto go = [=](int step, bool animated) {
        step = std::clamp(step, 0, steps - 1);
        frame.showBeat({beats[step].heading, beats[step].words}, beats[step].status, animated);
        // Runs after the clamp, because the step chooses the diagram as well as the opacities
        // below.
        showContent(content, layout, step, pictures);
        fade(*headers, !pictures || step != leaveAndReturnBeat, animated);
        fade(*appKit, step == appKitBeat, animated);
        fade(*kept.layer, step != appKitBeat, animated);
        // Row i appears once its beat is reached: at step 3 rows 0, 1 and 2 are visible. Going
        // back hides them again.
        for (int i = 0; i < std::ssize(kept.rows); ++i)
            fade(*kept.rows[i], i < step, animated);
    };
    return {.layer = frame.root, .start = [go] { go(0, false); }, .steps = steps, .go = go};
}

}
