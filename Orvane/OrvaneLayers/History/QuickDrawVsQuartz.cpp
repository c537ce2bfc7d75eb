/*
 * Lays out a table of label, older way, arrow and newer way, one row for each entry of the model's
 * list, and reveals it from the top. All rows are built at once and hidden; `go` then derives from
 * the step number alone which of them show. That makes jumps and steps back work without any
 * memory but the opacity of the rows.
 */
#include "OrvaneLayers/History/QuickDrawVsQuartz.h"

#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneModel/Scenes/QuickDrawToQuartz.h"

namespace Orvane::QuickDrawVsQuartz {

namespace {

// Splits a width into four columns. For 1000 points the gap is 20, the label 170 and the arrow 45,
// which leaves 705 for the cells: 296.1 from x = 190 and 408.9 from x = 571.1, ending at 980.
struct Columns {
    explicit Columns(double width)
    {
        const double gap = 0.02 * width;
        const double arrowWidth = 0.045 * width;
        const double labelWidth = 0.17 * width;
        // Three gaps lie between the columns and the fourth at the right edge.
        const double cells = width - labelWidth - arrowWidth - 4 * gap;
        label = {0, labelWidth};
        quickDraw = {labelWidth + gap, 0.42 * cells};
        arrow = {quickDraw.x + quickDraw.width + gap, arrowWidth};
        quartz = {arrow.x + arrowWidth + gap, 0.58 * cells};
    }

    struct Column {
        double x;
        double width;
    };
    Column label, quickDraw, arrow, quartz;
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    const std::vector<QuickDrawToQuartz::Row>& rows = QuickDrawToQuartz::rows();
    const CGColor blue = periodColor(Period::curves);
    const Palette& palette = context.palette;
    const Labels label{context.scale};
    const Columns columns(context.area.width());
    auto root = plainLayer(context.area);
    const CGRect table{0, 0, context.area.width(), 0.88 * context.area.height()};
    // Divides by the number of rows, so the list must not be empty.
    const double rowHeight = table.height() / double(rows.size());
    const double cellHeight = 0.84 * rowHeight;
    const double fontSize = std::max(9.0, std::min(0.026 * table.width(), 0.55 * cellHeight));

    const auto addHeader = [&](const QString& text, const CGColor& color, const Columns::Column& column) {
        // Hangs from the top of the scene, in the 12 percent above the table. The 10 points match
        // the inset of the text in the cells below.
        root->addSublayer(
            label.hanging(text, Face::bold, 1.2 * fontSize, color, {column.x + 10, context.area.height()}));
    };
    addHeader("QuickDraw, 1984", palette.secondary, columns.quickDraw);
    addHeader("Quartz 2D", blue, columns.quartz);

    std::vector<CALayerPtr> layers;
    for (const QuickDrawToQuartz::Row& difference : rows) {
        // The number of layers so far is the index of this row, so the layer may be appended only
        // once the row is done.
        auto layer = plainLayer(row(table, int(layers.size()), int(rows.size()), 0));
        const auto write = [&](CALayer& parent, const QString& text, const char* font, const CGColor& color, double x,
                               double width) {
            // Measured at the width it will wrap to, so that texts of one or more lines are both
            // centred in the height.
            const double height = TextLayer::measure(text, font, fontSize, width).height;
            parent.addSublayer(
                label(text, font, fontSize, color, {x, parent.bounds().midY() - height / 2, width, height}));
        };
        const auto addCell = [&](const CALayerPtr& cell, const QString& text, const CGColor& color) {
            write(*cell, text, Face::medium, color, 10, cell->bounds().width() - 20);
            layer->addSublayer(cell);
        };
        const auto cellFrame = [&](const Columns::Column& column) {
            return CGRect{column.x, 0.08 * rowHeight, column.width, cellHeight};
        };
        write(*layer, difference.label, Face::bold, palette.title, 0, columns.label.width);
        addCell(plainLayer(cellFrame(columns.quickDraw), CGColor::rgb(0.15, 0.16, 0.2), 8), difference.quickDraw,
            palette.secondary);
        layer->addSublayer(label.centered(
            "→", Face::bold, 1.4 * fontSize, blue, {columns.arrow.x, 0, columns.arrow.width, rowHeight}));
        addCell(tintedBox(blue, cellFrame(columns.quartz), 8, 0.2), difference.quartz, palette.title);
        layer->setOpacity(0);
        root->addSublayer(layer);
        layers.push_back(layer);
    }

    const auto go = [layers](int step, bool) {
        for (int i = 0; i < int(layers.size()); ++i) {
            const bool shown = i < step;
            // Only a row that was hidden springs in; those already there stay still. The opacity
            // must be read before `fadeTo` changes it.
            if (shown && layers[i]->opacity() == 0)
                springFrom(*layers[i], "transform.translation.y", -14, {.stiffness = 200, .damping = 14});
            fadeTo(*layers[i], shown);
        }
    };
    // One step more than rows: step 0 shows the headers alone, and step 3 shows rows 0, 1 and 2.
    return {.layer = root, .steps = int(rows.size()) + 1, .go = go};
}

}
