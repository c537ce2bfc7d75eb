/*
 * Checks that hosting a layer replaces the previous one, and that hosting the same layer again
 * does not add it twice.
 */
#include "BrovikCore/Views/LayerHost.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

TEST(HostView, hostsOneLayerAtATime)
{
    BrovikKit::Layers::HostView view;
    const auto first = std::make_shared<CALayer>();
    const auto second = std::make_shared<CALayer>();
    view.host(first);
    view.host(first);
    EXPECT_THAT(view.root()->sublayers(), ElementsAre(first));
    view.host(second);
    EXPECT_THAT(view.root()->sublayers(), ElementsAre(second));
}
