/*
 * Supplies the numbered claims of one slide, each with its words and the status of its evidence.
 * The list is built on the first call and shared after that. Measured counts come from the
 * constants in the header, so a new measurement is entered there and reaches the sentences by
 * itself.
 */
#include "OrvaneModel/Scenes/ParadigmPlan.h"

namespace Orvane {

const std::vector<ParadigmBeat>& ParadigmPlan::beats()
{
    // Each arg call fills the lowest marker that is left, so the calls must follow the order of
    // the numbers. The fourth claim comes out as 12 views, 105 nodes in 2 subgraphs, 4 items and 4
    // layers.
    static const std::vector<ParadigmBeat> all{
        {"1. In UIKit, a view is an object that holds its layer",
            "You make the view, you keep it, and you change it. Its layer lives exactly as long as it does.",
            ClaimStatus::documented},
        {"2. A tree of views is a tree of layers",
            "Add a view to a view, and a layer goes into a layer. Four views, four layers.", ClaimStatus::documented},
        {"3. In SwiftUI, a view is a value",
            "It only describes what should be there. After every change, a new one takes its place.",
            ClaimStatus::patent},
        {"4. What stays is a graph and a display list",
            QString("I measured one tree of %1 views: %2 nodes in %3 subgraphs, %4 items to display, %5 layers.")
                .arg(treeViewCount)
                .arg(graphNodeCount)
                .arg(subgraphCount)
                .arg(displayListItemCount)
                .arg(treeLayerCount),
            ClaimStatus::measured},
        {"5. SwiftUI views are not layers",
            QString("The same picture: AppKit needs %1 views and %2 layers, SwiftUI needs %3 views and %4 layers.")
                .arg(appKitViewCount)
                .arg(appKitLayerCount)
                .arg(swiftUIViewCount)
                .arg(swiftUILayerCount),
            ClaimStatus::measured},
    };
    return all;
}

}
