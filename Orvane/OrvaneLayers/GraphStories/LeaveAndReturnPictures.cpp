/*
 * Draws three pictures of a view's life as columns with titles and captions. captions() words the
 * planned counts and the differences between the sets of subgraph ids, and makeLayer puts each
 * caption under the picture of the same index.
 */
#include "OrvaneLayers/GraphStories/LeaveAndReturnPictures.h"

#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"

namespace Orvane::LeaveAndReturnPictures {

namespace {

using IDs = std::span<const int>;

QString written(IDs ids, const QString& separator)
{
    QStringList numbers;
    for (const int id : ids)
        numbers << QString::number(id);
    return numbers.join(separator);
}

/// Those of `ids` that are not among `others`, the highest first.
QString joinedIDs(IDs ids, IDs others)
{
    // With ids 1, 2, 3 and others 1 the result is "3 and 2"; if nothing is left, it is empty.
    std::vector<int> rest(ids.begin(), ids.end());
    std::erase_if(rest, [&](int id) { return std::ranges::count(others, id) > 0; });
    std::ranges::sort(rest, std::greater());
    return written(rest, " and ");
}

QString counts(IDs subgraphs, int nodes)
{
    return QString("%1 subgraphs, %2 nodes").arg(subgraphs.size()).arg(nodes);
}

}

std::array<Caption, 3> captions()
{
    using namespace PropertyLivesPlan;
    // Returned ids are compared with the first state, not with the removed one, so an id that
    // merely came back is not called new.
    return {{
        {counts(subgraphsBefore, nodesBefore), "ids " + written(subgraphsBefore, " "), PictureKit::grey},
        {counts(subgraphsAway, nodesAway), joinedIDs(subgraphsBefore, subgraphsAway) + " are gone", PictureKit::red},
        {counts(subgraphsReturned, nodesReturned), joinedIDs(subgraphsReturned, subgraphsBefore) + " are new",
            PictureKit::orange},
    }};
}

CALayerPtr makeLayer(const std::vector<CGImage>& pictures, const CGRect& frame, double unit, double scale)
{
    constexpr std::array titles{"1. The view is shown", "2. It is removed", "3. It is added again"};
    const PictureKit::Canvas canvas{scale};
    // The loop reads one picture per caption, so another number of pictures must stop here.
    if (pictures.size() != titles.size())
        return canvas.layer;

    const double size = 0.72 * unit;
    for (int i = 0; const Caption& caption : captions()) {
        const CGRect place = column(frame, i, titles.size(), 0.03 * frame.width());
        const CGRect line{place.origin, {place.width(), 1.3 * size}};
        canvas.text(titles[i], size, PictureKit::white, line.offset(0, place.height() - 1.4 * size));
        // For a size of 10 in a column 300 high, the picture spans 29 to 285, between the two
        // caption lines and the title. A column too low for them gets a picture of height 0.
        canvas.picture(pictures[i],
            {place.minX(), place.minY() + 2.9 * size, place.width(), std::max(place.height() - 4.4 * size, 0.0)});
        canvas.text(caption.counts, 0.95 * size, PictureKit::white, line.offset(0, 1.45 * size));
        canvas.text(caption.change, 0.95 * size, caption.color, line);
        ++i;
    }
    return canvas.layer;
}

}
