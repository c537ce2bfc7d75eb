/*
 * Draws two pictures side by side in a titled panel, scaled to one common height, with their
 * counts below.
 */
#include "OrvaneLayers/GraphStories/MeasuredTreePicture.h"

#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/ParadigmPlan.h"

namespace Orvane::MeasuredTreePicture {

namespace {

// The order must match that of the pictures in makeLayer: first the tree, then the graph.
std::array<QString, 2> captions()
{
    using namespace ParadigmPlan;
    return {QString("%1 views, %2 layers").arg(treeViewCount).arg(treeLayerCount),
        QString("the graph: %1 nodes, %2 edges, %3 subgraphs")
            .arg(graphNodeCount)
            .arg(graphEdgeCount)
            .arg(subgraphCount)};
}

double aspect(const CGImage& picture)
{
    return double(picture.width()) / picture.height();
}

}

CALayerPtr makeLayer(const CGImage& tree, const CGImage& graph, const CGRect& rect, double size, double scale)
{
    const PictureKit::Canvas canvas{scale};
    const double titleSize = 0.8 * size, captionSize = 0.75 * size, gap = 0.03 * rect.width();
    canvas.panel("SWIFTUI", titleSize, PictureKit::screenPaint, rect);

    const double bottom = rect.minY() + 1.9 * captionSize;
    const double room = std::max(rect.maxY() - 2 * titleSize - bottom, 0.0);
    const double aspects = aspect(tree) + aspect(graph);
    // The three gaps are the one between the pictures and one at either side. If a width of 1000
    // is the limit, the gap is 30, the pictures share 910, and the row runs from 30 to 970.
    const double height = std::min(room, (rect.width() - 3 * gap) / aspects);
    double x = rect.midX() - (aspects * height + gap) / 2;
    for (int i = 0; const CGImage& picture : {tree, graph}) {
        const double width = aspect(picture) * height;
        canvas.picture(picture, {x, bottom + (room - height) / 2, width, height});
        // Each caption is half a gap wider than its picture on both sides, so neighbours meet
        // without overlapping.
        canvas.text(captions()[i++], 0.95 * captionSize, PictureKit::white,
            {x - gap / 2, rect.minY() + 0.4 * captionSize, width + gap, 1.3 * captionSize});
        x += width + gap;
    }
    return canvas.layer;
}

}
