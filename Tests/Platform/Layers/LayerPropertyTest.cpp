/*
 * Tests how a key path such as "position.x" reads and writes one component of a layer value, even
 * when its property is made later than the path, and how LayerValues keeps and shares what it is
 * given. The cases write through one path, then read back through both that path and the whole
 * property, whose other components must keep their defaults.
 */
#include "Layers/CALayer.h"

#include <gtest/gtest.h>

using namespace Platform;

namespace {

// A constant may name a property that is made after it.
const KeyPath earlyPath("lateProperty.x");
const LayerProperty<CGPoint> lateProperty{"lateProperty", {7, 8}};

}

TEST(KeyPath, leadsToComponentsAndReadsAsItWasWritten)
{
    struct Case {
        const char* path;
        LayerValue value;
        const char* whole;
        LayerValue expected;
    };
    const Case cases[]{
        {"position.x", 5, "position", CGPoint{5, 0}},
        {"bounds.size.width", 5, "bounds", CGRect(0, 0, 5, 0)},
        {"bounds.origin.y", 5, "bounds", CGRect(0, 5, 0, 0)},
        {"shadowOffset.height", 5, "shadowOffset", CGSize{0, 5}},
        {"transform.translation", CGSize{3, 4}, "transform", CATransform3D::translation(3, 4)},
        {"transform.scale", 2, "transform", CATransform3D::scale(2, 2, 2)},
        {"opacity", 0.5, "opacity", 0.5},
    };
    for (const Case& test : cases) {
        LayerValues values;
        const KeyPath path(test.path);
        EXPECT_EQ(path.text(), test.path);
        values.setValue(path, test.value);
        EXPECT_EQ(values.value(path), test.value) << test.path;
        EXPECT_EQ(values.value(KeyPath(test.whole)), test.expected) << test.path;
    }
}

TEST(KeyPath, maybeMadeBeforeItsProperty)
{
    EXPECT_EQ(earlyPath, KeyPath(lateProperty, KeyPath::Part::x));
    // Nothing was set, so the property's default {7, 8} answers, and the path picks its x, 7.
    EXPECT_EQ(LayerValues().value(earlyPath), LayerValue(7));
    EXPECT_DEATH(KeyPath("nothing").property(), "no property nothing");
    EXPECT_DEATH(LayerValues().setValue(KeyPath("opacity.x"), 1), "opacity.x does not exist");
}

TEST(LayerValues, keepWhatAScaleOfZeroWouldWipeOut)
{
    LayerValues values;
    values.set(CALayer::transformKey, CATransform3D::rotation(1));
    values.setValue("transform.scale", 0);
    // The scale is 0 at this point and the matrix alone holds no angle any more; the new one must
    // be kept apart from it for m11 to become cos 2 once the scale is 1 again.
    values.setValue("transform.rotation.z", 2);
    values.setValue("transform.scale", 1);
    EXPECT_NEAR(values.get(CALayer::transformKey).m11, std::cos(2), 1e-12);
    EXPECT_EQ(values.value(KeyPath("transform.rotation.z")), LayerValue(2));
}

TEST(LayerValues, copiesShareUntilOneChanges)
{
    LayerValues values;
    values.set(CALayer::opacityKey, 0.5);
    LayerValues copy = values;
    EXPECT_TRUE(copy.sharesWith(values));
    copy.set(CALayer::opacityKey, 1.0); // the first value takes no room
    EXPECT_TRUE(copy.entries().empty());
    // The write to the copy must not reach the values it shared until then.
    EXPECT_EQ(values.get(CALayer::opacityKey), 0.5);
}
