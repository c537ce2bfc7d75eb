/*
 * Draws a table with one column for each platform and swaps its texts from step to step. makeDemo
 * reserves room for the tallest heading, addColumns draws the fixed parts and returns the labels
 * that change, and the show lambda fills them. These labels start empty, so the start callback has
 * to run before they show any text. Sizes are settled over all steps in advance, so the layout
 * stays put between steps.
 */
#include "OrvaneLayers/Examples/ExampleStepsDemo.h"

#include "OrvaneLayers/Examples/ExampleFade.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Showing.h"
#include "OrvaneModel/Scenes/WorkedExample.h"

namespace Orvane::ExampleStepsDemo {

namespace {

using ExampleSequence::Step;

constexpr CGColor columnColors[]{Hue::violet, Hue::teal, Hue::orange, Hue::mint};
// Platform names, figures and cells are indexed up to this count, so a fifth colour needs a fifth
// of each.
constexpr int columnCount = std::size(columnColors);
constexpr const char* figureNote = "the layer's opacity";

/// The texts of a platform that change from step to step.
struct Column {
    TextLayerPtr figure;
    TextLayerPtr note;
    TextLayerPtr cell;
};

/// One size for the whole table, so that the type does not jump between steps.
double cellSize(double size, CGSize room)
{
    constexpr double smallest = 9;
    // The size found for one step goes into the search for the next; the floor of 9 comes last and
    // wins over a smaller fit.
    for (const Step& step : ExampleSequence::steps())
        size = fittingSize(step.cells, Face::regular, size, room);
    return std::max(size, smallest);
}

/// From the top of each: the platform's name, the fading square with its figure, and the cell.
std::vector<Column> addColumns(CALayer& root, const DemoContext& context, const CGRect& table)
{
    const Labels label{context.scale};
    const Palette& palette = context.palette;
    const QStringList& names = ExampleSequence::platforms();
    const double height = context.area.height();
    const double gap = 0.03 * context.area.width();
    const double width = column(table, 0, columnCount, gap).width();

    const double nameSize
        = fittingLineSize(names.join('\n'), Face::bold, std::clamp(0.05 * height, 14.0, 26.0), {width, table.height()});
    const double nameY = table.maxY() - TextLayer::measure(names.front(), Face::bold, nameSize).height;
    const double side = 0.14 * height;
    const double squareY = nameY - 0.03 * height - side;
    // The cell gets what is left down to the table's bottom. At a height of 600 the square is 84
    // high and 18 below the name, and the cell's top is 24 below the square.
    const CGSize cell{width, squareY - 0.04 * height - table.minY()};
    const double textSize = cellSize(std::clamp(0.085 * height, 13.0, 42.0), cell);
    // The square and a gap of 0.2 of its side come off the column's width.
    const CGSize note{width - 1.2 * side, 0.4 * side};
    const double noteSize = fittingLineSize(figureNote, Face::regular, std::max(10.0, 0.62 * textSize), note);

    std::vector<Column> columns;
    for (int i = 0; i < columnCount; ++i) {
        const double x = column(table, i, columnCount, gap).minX();
        if (i > 0)
            root.addSublayer(
                plainLayer({x - gap / 2, table.minY(), 1, table.height()}, palette.secondary.withAlpha(0.25)));
        const CGPoint beside{x + 1.2 * side, squareY - 0.05 * side};
        root.addSublayer(label.hanging(names[i], Face::bold, nameSize, columnColors[i], {x, table.maxY()}));
        playExampleFade(*addTo(root, plainLayer({x, squareY, side, side}, columnColors[i], 0.18 * side)));
        // Same order as the fields of Column: figure, note, cell.
        columns.push_back({
            addTo(root,
                label({}, Face::bold, 0.66 * side, palette.title,
                    {beside.x, squareY + 0.3 * side, note.width, 0.8 * side})),
            addTo(root, label({}, Face::regular, noteSize, palette.secondary, {beside, note})),
            addTo(root, label({}, Face::regular, textSize, palette.title, {{x, table.minY()}, cell})),
        });
    }
    return columns;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const std::vector<Step>& steps = ExampleSequence::steps();
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    const double pad = 0.02 * width;

    const double headingSize = std::clamp(0.066 * height, 17.0, 34.0);
    QStringList headings;
    for (const Step& step : steps)
        headings << step.heading;
    const double headingHeight = tallest(headings, Face::bold, headingSize, width - 2 * pad);
    const CGRect top{pad, height - headingHeight - 0.3 * pad, width - 2 * pad, headingHeight};
    const auto heading = addTo(*root, Labels{context.scale}({}, Face::bold, headingSize, context.palette.title, top));
    const auto columns
        = addColumns(*root, context, CGRect::between({pad, 0.5 * pad}, {width - pad, top.minY() - 0.05 * height}));

    const auto show = [heading, columns](const Step& step, bool fadesIn) {
        replaceText(*heading, step.heading, fadesIn);
        for (int i = 0; i < columnCount; ++i) {
            // A platform may have no figure in a step; a space then replaces it, and the note goes
            // blank with it.
            replaceText(*columns[i].figure, step.figures[i].value_or(" "), fadesIn);
            replaceText(*columns[i].note, step.figures[i] ? figureNote : " ", fadesIn);
            replaceText(*columns[i].cell, step.cells[i], fadesIn);
        }
    };
    const int count = int(steps.size());
    // The callbacks hold steps by reference, so the list behind ExampleSequence::steps() has to
    // outlive them. heading and columns are copied into show.
    return {
        .layer = root,
        .start = [show, &steps] { show(steps.front(), false); },
        .steps = count,
        .go = [show, &steps, count](int step, bool) { show(steps[std::clamp(step, 0, count - 1)], true); },
    };
}

}
