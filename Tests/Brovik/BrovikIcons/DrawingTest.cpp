/*
 * Renders icons at 100 pixels a side and checks single pixels of the result. Entries are drawn
 * through a look's scheme, ready-made pictures by themselves, and both come back as an image whose
 * pixels are read by position. Positions are fractions of the side, and expected tones are first
 * brought to the precision of the bitmap.
 */
#include "BrovikIcons/Drawing.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Icons;

namespace {

constexpr int side = 100;

QColor pixel(const CGImage& picture, double x, double y)
{
    // The cast cuts off the fraction, so 0.895 of the side is row 89. A fraction of 1 would be row
    // 100, just outside the bitmap.
    return picture.pixels().pixelColor(int(x * side), int(y * side));
}

QColor color(const Tone& tone)
{
    // The detour through QRgb rounds to eight bits a channel, as in the bitmap; without it QColor
    // would compare finer values and equal tones could differ.
    return QColor::fromRgba(QColor::fromRgbF(tone.red, tone.green, tone.blue, tone.alpha).rgba());
}

}

TEST(IconDrawing, shadowsFallDown)
{
    for (const Entry& entry : {Entry(FolderEntry{}), Entry(Language::Kind::c)}) {
        const CGImage icon = render(entry, LookScheme::of(Look::approved, false), side);
        const CGImage flat = render(entry, LookScheme::of(Look::night, false), side);
        // Climbs the middle column from the bottom to the first pixel that is not clear. Rows
        // count downwards, so a larger result lies lower; an empty picture gives 0.
        const auto lowest = [](const CGImage& picture) {
            int y = side - 1;
            while (y > 0 && picture.pixels().pixelColor(side / 2, y).alpha() == 0)
                --y;
            return y;
        };
        EXPECT_GT(lowest(icon), lowest(flat));
    }
}

TEST(IconDrawing, keepsWithinTheOutlineAtTheTabOfAFolder)
{
    // A rounding larger than the short slope beside the tab would leave a dark spur above it.
    for (const Look look : Platform::allCases<Look>()) {
        const CGImage icon = render(FolderEntry{}, LookScheme::of(look, false), side);
        EXPECT_EQ(pixel(icon, 0.62, 0.2).alpha(), 0);
        EXPECT_EQ(pixel(icon, 0.53, 0.15).alpha(), 0);
    }
}

TEST(IconDrawing, showsTheMarkOfARepositoryAtTheLowerRight)
{
    const LookScheme scheme = LookScheme::of(Look::approved, false);
    const CGImage icon = render(FolderEntry{Folder::Kind::plain, true}, scheme, side);
    EXPECT_EQ(pixel(icon, 0.9, 0.85), color(scheme.markDisc));
}

TEST(IconDrawing, paintsPicturesInTheirOwnColours)
{
    const auto python = Language::Picture::make(Language::Kind::python);
    const CGImage page = render(python, side);
    EXPECT_EQ(pixel(page, 0.2, 0.2), color(python.sheet));
    EXPECT_EQ(pixel(page, 0.4, 0.4), color(python.accents[0].tone));
    EXPECT_EQ(pixel(page, 0.32, 0.44), color(white)) << "the eye lies on the snake";

    const auto locked = Folder::Picture::make(Folder::Kind::plain, {.ground = Ground::dark}, true);
    EXPECT_EQ(pixel(render(locked, side), 0.78, 0.895), color(Folder::Picture::lockInkTone))
        << "the edge of the folder runs beneath the padlock";
    EXPECT_EQ(pixel(render(File::Picture::make(File::Kind::view), side), 0.3, 0.2), color(sheetTone(File::Kind::view)));
}

TEST(IconDrawing, givesNoneWhereThereCanBeNoBitmap)
{
    // At four bytes a pixel, the last size would need about 4 TB.
    for (const int pixels : {-1, 0, 1'000'000})
        EXPECT_FALSE(render(FolderEntry{}, LookScheme::of(Look::golden, false), pixels));
}
