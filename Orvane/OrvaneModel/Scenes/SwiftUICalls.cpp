/*
 * Supplies a short constant table that pairs each framework SwiftUI was seen to call with its use,
 * built once and shared.
 */
#include "OrvaneModel/Scenes/SwiftUICalls.h"

namespace Orvane {

const std::vector<SwiftUICalls::Row>& SwiftUICalls::rows()
{
    static const std::vector<Row> all{
        {Framework::coreGraphics, "Paths, gradients, shadows, clipping"},
        {Framework::coreText, "Fonts and text layout"},
        {Framework::coreAnimation, "Layers, and motion between them"},
    };
    return all;
}

}
