/*
 * Supplies the steps of an experiment on a layer, in the order in which they are told. Each step
 * pairs its words with what became of the layer and with the status of the claim. The values set
 * by hand are taken from the header's constants, and the finished list is shared by all callers.
 */
#include "OrvaneModel/Scenes/PropertyLivesPlan.h"

namespace Orvane {

const std::vector<PropertyLivesPlan::Beat>& PropertyLivesPlan::beats()
{
    // The first step only sets the border, so its outcome is empty. In the fifth, one arg call
    // fills both places marked %2: the layer is set to 0.9, the view says 0.5, and it is 0.5
    // again.
    static const std::vector<Beat> all{
        {"1. Set a border directly on the layer",
            QString("I take the layer that SwiftUI made, and secretly give it a border of %1 points.").arg(borderWidth),
            {}, ClaimStatus::measured},
        {"2. An update that does not touch the view",
            "Something else changes. The view is made again, but the layer stays, and my border too.",
            Outcome::sameLayer, ClaimStatus::measured},
        {"3. The view is removed, then added again",
            "It looks the same as before. But its layer is a new one, and the border is gone.", Outcome::newLayer,
            ClaimStatus::measured},
        {"4. A new identity", "The view never left the screen. It only got a new id, and with it a new layer.",
            Outcome::newLayer, ClaimStatus::measured},
        {"5. A property SwiftUI writes",
            QString("I set the opacity of the layer to %1. The view says %2, so at the next update it is %2 again.")
                .arg(layerOpacity)
                .arg(viewOpacity),
            Outcome::writtenBack, ClaimStatus::measured},
        {"6. AppKit: the view keeps its layer",
            "The same test in AppKit. Remove the view, add it again: the same layer, border and all.",
            Outcome::sameLayer, ClaimStatus::measured},
    };
    return all;
}

}
