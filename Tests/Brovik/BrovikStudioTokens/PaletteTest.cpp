/*
 * Checks colour arithmetic and the palettes built on it. Contrast is the ratio of relative
 * luminances after transparency has been blended away, and the last test applies it to the text
 * colours of the palettes that resolve returns for each appearance and contrast setting.
 */
#include "BrovikStudioTokens/Palette.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Studio;

// Black on white gives (1 + 0.05) / (0 + 0.05) = 21 in either order. A fully transparent
// foreground shows only the background, hence 1.
TEST(Tone, contrastFollowsWhatIsSeen)
{
    const Tone white = Tone::gray(1, 1), black = Tone::gray(0, 1);
    const struct {
        Tone foreground, background;
        double ratio;
    } cases[]{
        {black, white, 21},
        {white, black, 21},
        {white, white, 1},
        {black.withAlpha(0), white, 1},
        {black, white.withAlpha(0), 21}, // a background counts as opaque
        {Palette::light.text, Palette::light.surface, 15.41},
    };
    for (const auto& [foreground, background, ratio] : cases)
        EXPECT_NEAR(contrastRatio(foreground, background), ratio, 0.005);

    // 0.04045 is where the sRGB curve changes from its linear part to the power part; at the limit
    // itself the linear part still applies.
    EXPECT_DOUBLE_EQ(Tone::gray(0.04045, 1).relativeLuminance(), 0.04045 / 12.92);
    // Bits above the lower 24 are ignored: 7F is dropped, and 12, 34 and 56 become 18, 52 and 86.
    EXPECT_EQ(Tone::hex(0x7F123456, 0.5), (Tone{18 / 255.0, 52 / 255.0, 86 / 255.0, 0.5}));
    // Half-transparent white over black must equal gray 0.5, so layers are blended in the encoded
    // components and not in luminance.
    EXPECT_DOUBLE_EQ(
        Palette::layeredContrast(black, white.withAlpha(0.5), black), contrastRatio(black, Tone::gray(0.5, 1)));
}

TEST(Palette, isChosenByAppearanceAndContrast)
{
    for (const bool increased : {false, true}) {
        EXPECT_FALSE(Palette::resolve(Appearance::light, increased).isDark());
        EXPECT_TRUE(Palette::resolve(Appearance::dark, increased).isDark());
    }
    EXPECT_EQ(Palette::resolve(Appearance::dark, true).dim, Tone::gray(1, 0.8));
    EXPECT_EQ(Palette::resolve(Appearance::dark, true).accent, Palette::dark.accent);
    EXPECT_EQ(Palette::resolve(Appearance::light, false).separator, Tone::hex(0x707076));
    EXPECT_EQ(Palette::darkContrast.threadWash(), Tone::hex(0xA8D26B, 0.22));
    EXPECT_EQ(Palette::light.failureWash(), Tone::hex(0xD70015, 0.08));
}

// 4.5 is the WCAG AA minimum for text of normal size. It is checked against the surface only, so a
// colour placed on some other background needs a check of its own.
TEST(Palette, keepsAllTextsLegible)
{
    for (const Appearance appearance : allAppearances) {
        for (const bool increased : {false, true}) {
            const Palette& palette = Palette::resolve(appearance, increased);
            for (const Tone& tone : {palette.text, palette.dim, palette.accentText, palette.success, palette.failure,
                     palette.comment, palette.string, palette.keyword, palette.threadText})
                EXPECT_GE(contrastRatio(tone, palette.surface), 4.5);
        }
    }
}
