/*
 * Checks that dynamic colours follow the palette of the view they are resolved for, and that
 * monospaced fonts fall back to the system's when a family is missing.
 */
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/ViewExtensions.h"

#include <gtest/gtest.h>

using namespace BrovikKit;

namespace {

TEST(Color, isSettledInTheAppearanceOfItsView)
{
    Platform::LayerView view;
    const Color selection = Colors::dynamic(0xB3D7FF, 0x264F78);
    EXPECT_EQ(Extensions::resolvedColor(view, selection), CGColor::hex(0xB3D7FF));
    // Red text on black makes the view dark, so the second colour of the pair is chosen; the label
    // colour below is this same red.
    view.setPalette(QPalette(Qt::red, Qt::black, Qt::white, Qt::darkGray, Qt::gray, Qt::red, Qt::black));
    EXPECT_EQ(Extensions::resolvedColor(view, selection), CGColor::hex(0x264F78));
    Extensions::setResolvedBackgroundColor(view, Colors::label());
    EXPECT_EQ(Extensions::backgroundColor(view), CGColor::rgb(1, 0, 0));
    Extensions::setResolvedBackgroundColor(view, {});
    EXPECT_EQ(Extensions::backgroundColor(view), std::nullopt);
}

TEST(Fonts, fallBackToTheSystemsForFamiliesThatAreNotThere)
{
    const QString installed = "DejaVu Sans Mono";
    ASSERT_TRUE(Fonts::monospacedFamilies().contains(installed));
    const Platform::Font regular = Fonts::monospaced(installed, 14);
    EXPECT_NE(regular, Fonts::monospacedSystem(14));
    EXPECT_EQ(Fonts::monospaced(installed, 14, QFont::DemiBold), regular);
    // Outlines are compared because two fonts can be unequal and still draw the same glyphs.
    EXPECT_NE(
        Platform::lineOutline("a", Fonts::monospaced(installed, 14, QFont::Bold)), Platform::lineOutline("a", regular));
    EXPECT_EQ(Fonts::monospaced("No Such Mono", 14), Fonts::monospacedSystem(14));
    // A narrow and a wide letter of equal width show that the font, fallback included, really is
    // monospaced.
    for (const Platform::Font& font : {regular, Fonts::monospacedSystem(14)})
        EXPECT_EQ(Platform::lineWidth("i", font), Platform::lineWidth("W", font));
}

}
