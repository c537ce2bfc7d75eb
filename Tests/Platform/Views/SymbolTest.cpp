/*
 * Draws a named symbol into a picture to check its opacity at single pixels, and looks up names
 * that do and don't exist.
 */
#include "Views/Symbol.h"

#include <gtest/gtest.h>

using namespace Platform;

TEST(Symbol, isOnePictureWithHoles)
{
    const CGImage picture = CGContext::picture({32, 32}, 1, [](CGContext& context) {
        Symbol::named("xmark.circle.fill")->draw(context, {0, 0, 32, 32}, CGColor::white().withAlpha(0.5));
    });
    // Half of 255 rounds to 128; blending the disc and its outline one over the other would give
    // about 191.
    EXPECT_EQ(qAlpha(picture.pixels().pixel(16, 7)), 128) << "the disc and its outline must not add up";
    EXPECT_EQ(qAlpha(picture.pixels().pixel(16, 16)), 0) << "the cross lets the ground show";
}

TEST(Symbol, unknownNamesHaveNoIcon)
{
    EXPECT_EQ(Symbol::named("chevron"), nullptr);
    EXPECT_TRUE(symbolIcon("chevron").isNull());
    EXPECT_FALSE(symbolIcon("chevron.up").isNull());
}
