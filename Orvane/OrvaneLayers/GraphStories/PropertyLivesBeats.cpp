/*
 * Draws the diagrams in the SwiftUI panel: a value, its node and its layer as three boxes joined
 * by arrows. Layout fixes the places that the rows, the headers and the side panel share.
 * showContent clears its layer and builds the beat anew out of Row descriptions, so beats may come
 * in any order and nothing is left over from the one before.
 */
#include "OrvaneLayers/GraphStories/PropertyLivesBeats.h"

#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"

namespace Orvane::PropertyLivesDemo {

using namespace PictureKit;
using namespace PropertyLivesPlan;

namespace {

// The defaults describe the starting state, red with a border on node 1, so a beat names just the
// fields in which its row differs.
struct Row {
    QString valueText = "Color.red";
    QString nodeText = "id 1";
    bool hasBorder = true;
    bool faded = false;
    double layerAlpha = 1;
};

void addLayerBox(const Canvas& canvas, const CGRect& frame, double size, const Row& row)
{
    // The border is 12% of the box height, and zero where it is gone. The text area shrinks by it,
    // so words never run over the yellow.
    const double border = row.hasBorder ? 0.12 * frame.height() : 0;
    canvas.add(box(frame, {orange.withAlpha(row.layerAlpha), yellow, border}, 10));
    const CGRect inside = frame.inset(border);
    if (!row.hasBorder) {
        canvas.text("Color.red", 0.8 * size, ink, inside);
        return;
    }
    // Yellow on orange is lost on the last row without a line between them.
    canvas.add(bordered(plainLayer(inside.inset(-1), {}, 3), 2.5, ink));
    // The parameter row hides the function of that name, hence the qualified call.
    canvas.text("Color.red", 0.8 * size, ink, Orvane::row(inside, 0, 2, 0));
    canvas.text(QString("border %1, name").arg(borderWidth), 0.72 * size, ink, Orvane::row(inside, 1, 2, 0));
}

CALayerPtr makeRow(const Layout& layout, double y, const Row& row)
{
    const Canvas canvas{layout.scale};
    const auto cell = [&](int index) { return layout.cell(index, y, layout.rowHeight); };
    const auto addArrow = [&](int from, const LineStyle& style) {
        // The arrow stays inside the gap between two cells, 4 points from the one it leaves and 6
        // from the one it points to.
        const CGPoint start{cell(from).maxX() + 4, cell(from).midY()}, end{cell(from + 1).minX() - 6, start.y};
        canvas.add(arrowLayer(start, end, white.withAlpha(0.7), style));
    };
    addArrow(0, {.width = 3, .dashes = {8, 6}});
    addArrow(1, {.width = 3});
    canvas.labelledBox(row.valueText, 0.9 * layout.textSize, valuePaint, cell(0));
    canvas.labelledBox(row.nodeText, 0.9 * layout.textSize, {green}, cell(1));
    addLayerBox(canvas, cell(2), layout.textSize, row);
    // Set on the layer of the whole row, so that boxes, words and arrows fade together.
    canvas.layer->setOpacity(row.faded ? 0.38 : 1);
    return canvas.layer;
}

void addBeforeAndAfter(const Canvas& canvas, const Layout& layout, const QString& newNode, const QString& note)
{
    canvas.add(makeRow(layout, layout.firstRowY, {.valueText = "before", .faded = true}));
    canvas.add(makeRow(layout, layout.secondRowY, {.nodeText = newNode, .hasBorder = false}));
    // The note fills the strip between the rows, which is 0.33 - 0.21 = 0.12 of the scene's
    // height.
    canvas.text(note, 0.85 * layout.textSize, white,
        CGRect::between(
            {layout.diagram.minX(), layout.secondRowY + layout.rowHeight}, {layout.diagram.maxX(), layout.firstRowY}));
}

}

// Members are initialised in the order of their declaration, and later ones use earlier ones, so
// that order must stay. The panels take 0.655 and 0.325 of the width and leave 2% between them.
// For a scene 300 high from y = 0, the title is 21.6, the first row begins at 161.04 and the
// second at 62.04.
Layout::Layout(const CGRect& scene, double scale)
    : scale(scale)
    , titleSize(std::clamp(0.072 * scene.height(), 14.0, 23.0))
    , textSize(std::clamp(0.082 * scene.height(), 15.0, 26.0))
    , swiftUIPanel(scene.origin, {0.655 * scene.width(), scene.height()})
    , sidePanel(scene.maxX() - 0.325 * scene.width(), scene.minY(), 0.325 * scene.width(), scene.height())
    , diagram(swiftUIPanel.inset(0.03 * swiftUIPanel.width(), 0))
    , rowHeight(0.21 * scene.height())
    , firstRowY(scene.maxY() - 3.1 * titleSize - 0.24 * scene.height())
    , secondRowY(firstRowY - 0.33 * scene.height())
{
}

CGRect Layout::cell(int index, double y, double height) const
{
    return column({diagram.minX(), y, diagram.width(), height}, index, 3, 0.065 * diagram.width());
}

void showContent(const CALayerPtr& content, const Layout& layout, int beat, const CALayerPtr& pictures)
{
    using enum Platform::TextAlignment;
    content->removeAllSublayers();
    const Canvas canvas{layout.scale, content};
    const CGRect& panel = layout.swiftUIPanel;
    const double size = layout.textSize;
    // A row that stands alone goes between the places of the two rows, lower than the first by 14%
    // of the panel's height.
    const double y = layout.firstRowY - 0.14 * panel.height();
    const CGRect above{layout.diagram.minX(), y + layout.rowHeight + 0.3 * size, layout.diagram.width(), 1.1 * size};
    const CGRect below{above.minX(), y - 1.5 * size, above.width(), above.height()};
    const auto addResult = [&](const char* words, const CGColor& color) {
        canvas.badge(words, 0.85 * size, color, {panel.midX(), panel.minY() + 1.25 * size}, 0.7 * panel.width());
    };

    switch (beat) {
    case 1:
        canvas.add(makeRow(layout, y, {.valueText = "new value"}));
        canvas.text("the old value was thrown away", 0.75 * size, grey, above, left);
        return addResult("SAME LAYER", green);
    case leaveAndReturnBeat:
        // The pictures come from the caller, who keeps hold of them, so they survive the clearing
        // above and can be added again on the next visit.
        if (pictures)
            canvas.add(pictures);
        else
            addBeforeAndAfter(canvas, layout, "id 1 (new)", "subgraphs removed, new ones made");
        return addResult("NEW LAYER, BORDER GONE", red);
    case 3:
        addBeforeAndAfter(canvas, layout, "id 2", "id modifier: 1 to 2");
        return addResult("NEW LAYER, BORDER GONE", red);
    case 4:
        // One number sets both the words and the alpha of the orange fill, so the box looks as its
        // value says.
        canvas.add(makeRow(layout, y,
            {.valueText = QString("opacity %1").arg(viewOpacity), .hasBorder = false, .layerAlpha = viewOpacity}));
        canvas.text(QString("set directly on the layer: %1").arg(layerOpacity), 0.8 * size, yellow, below, right);
        canvas.text(QString("the value is %1: written back").arg(viewOpacity), 0.85 * size, green, above);
        return addResult("SWIFTUI WRITES IT", orange);
    default:
        // Serves the opening beat and the AppKit one, where the row is dimmed because the side
        // panel has the story.
        canvas.add(makeRow(layout, y, {.faded = beat == appKitBeat}));
    }
}

}
