/*
 * Checks the values that icons are made of before anything is drawn: glyph outlines, tones,
 * contrast and the designs of the languages. Surroundings, meaning the ground and the wish for
 * more contrast, go into a picture when it is made, and its sheet, line widths and edge follow
 * from them. Outlines live in a unit square, so the numbers here are fractions of an icon's side.
 */
#include "BrovikIconsModel/File/Picture.h"
#include "BrovikIconsModel/Folder/Picture.h"
#include "BrovikIconsModel/Language/Design.h"
#include "BrovikIconsModel/Language/Letters.h"
#include "BrovikIconsModel/Language/Picture.h"
#include "BrovikIconsModel/Look.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Icons;
using ::testing::DoubleEq;

TEST(Glyph, countsBothZerosAsOne)
{
    const File::Glyph one{{File::Glyph::Path::polyline({{0, 1}})}, 0.1};
    // 0.0 and -0.0 compare equal but differ in their bits. A hash over the raw bits would break
    // the rule that equal keys have equal hashes, and a lookup could miss.
    const File::Glyph other{{File::Glyph::Path::polyline({{-0.0, 1}})}, 0.1};
    EXPECT_EQ(one, other);
    EXPECT_EQ(qHash(one), qHash(other));
    EXPECT_NE(one, (File::Glyph{one.paths, 0.1, "swift"}));
}

TEST(Look, darkensPlatesUntilWhiteCanBeRead)
{
    for (const Look look : Platform::allCases<Look>()) {
        for (const bool increasesContrast : {false, true}) {
            const LookScheme scheme = LookScheme::of(look, increasesContrast);
            EXPECT_GE(contrastRatio(white, scheme.plateTone(white)), increasesContrast ? 4.5 : 3);
            // Black already has enough contrast with white and must come back unchanged.
            EXPECT_EQ(scheme.plateTone(black), black);
        }
    }
    // No two colours have a contrast above 21, so 22 cannot be reached. The search must still end,
    // and it gives the target itself, with its alpha.
    const LookScheme impossible{.plateTarget = black.withAlpha(0.5), .plateContrast = 22};
    EXPECT_EQ(impossible.plateTone(white), impossible.plateTarget);
}

TEST(Surroundings, askForAnEdgeWhereAPictureWouldDrown)
{
    EXPECT_EQ(edge(black, black), white);
    EXPECT_EQ(edge(white, white), black);
    // A fully clear tone shows the black ground through it, so it needs the same edge as black on
    // black.
    EXPECT_EQ(edge(white.withAlpha(0), black), white);
    EXPECT_EQ(edge(white, black), std::nullopt);

    const Surroundings light, dark{.ground = Ground::dark};
    EXPECT_EQ(File::Picture::make(File::Kind::view, light).edge(), std::nullopt);
    EXPECT_EQ(File::Picture::make(File::Kind::view, dark).edge(), white);
    EXPECT_EQ(Language::Picture::make(Language::Kind::javascript, light).edge(), black);
    EXPECT_EQ(Language::Picture::make(Language::Kind::unknown, light).edge(), std::nullopt);
}

TEST(Pictures, areStrongerForMoreContrast)
{
    const Surroundings strong{.increasesContrast = true};
    const File::Picture manifest = File::Picture::make(File::Kind::packageManifest, strong);
    EXPECT_EQ(manifest.sheet, darkened(Tone::hex(0x8A5A2B), 0.78));
    // Compared with DoubleEq because widening the line by a factor may leave a rounding error in
    // the last bits.
    EXPECT_THAT(manifest.glyph.lineWidth, DoubleEq(0.1625));

    const Folder::Picture docs = Folder::Picture::make(Folder::Kind::docs, strong, true);
    // The lock decides the tone in place of the folder's kind, and the darkening for contrast is
    // applied after that.
    EXPECT_EQ(docs.tone, darkened(Folder::Picture::lockedTone, 0.78));
    EXPECT_EQ(docs.frontTone(), docs.tone);
    EXPECT_EQ(docs.summary(), "Documentation folder, locked");

    const auto java = Language::Picture::make(Language::Kind::java, strong);
    const auto plainJava = Language::Picture::make(Language::Kind::java);
    // Stops here if there are no accents, since the lines below index into them.
    ASSERT_EQ(java.accents.size(), 2u);
    EXPECT_THAT(java.accents[0].glyph.lineWidth, DoubleEq(1.25 * plainJava.accents[0].glyph.lineWidth));
    // More contrast widens an accent's line by a quarter but leaves its tone alone.
    EXPECT_EQ(java.accents[0].tone, plainJava.accents[0].tone);
}

TEST(Monogram, sharesTheWidthBetweenItsCharacters)
{
    const auto box = [](const QString& text, std::size_t path) {
        return Language::monogram(text).paths.at(path).outline.boundingBox();
    };
    EXPECT_NEAR(box("C", 0).minX(), 0.2, 1e-9);
    EXPECT_NEAR(box("C", 0).maxX(), 0.8, 1e-9);
    // Letters share the width from 0.2 to 0.8 with gaps of 0.08. Two letters get (0.6 - 0.08) / 2
    // = 0.26 each, so the first ends at 0.46 and the second starts at 0.54.
    EXPECT_NEAR(box("GO", 0).maxX(), 0.46, 1e-9);
    EXPECT_NEAR(box("GO", 1).minX(), 0.54, 1e-9);
    // Only the O yields a path, hence index 0, but it stands where a second letter would.
    EXPECT_NEAR(box("xO", 0).minX(), 0.54, 1e-9) << "an unknown character keeps its place";
    EXPECT_TRUE(Language::monogram("").paths.empty());
    // The width is shared out for four letters though two are given: (1 - 3 * 0.08) / 4 = 0.19
    // each, so the second ends at 0.19 + 0.08 + 0.19 = 0.46.
    EXPECT_NEAR(Language::lettering("GO", {0, 0, 1, 1}, 4).back().outline.boundingBox().maxX(), 0.46, 1e-9);
}

TEST(Design, coversAllLanguagesButSwiftAndUnknown)
{
    using Language::Design;
    for (const Language::Kind kind : Platform::allCases<Language::Kind>()) {
        const Design* const design = Design::of(kind);
        EXPECT_EQ(design != nullptr, Design::covers(kind));
        for (const auto& path : Language::Picture::make(kind).glyph.paths) {
            // Outlines may reach 0.02 beyond the unit square on each side.
            EXPECT_TRUE(CGRect(-0.02, -0.02, 1.04, 1.04).contains(path.outline.boundingBox()))
                << title(kind).toStdString();
        }
    }
    // A fixed number, to be raised together with each design that is added.
    EXPECT_EQ(Design::kinds().size(), 45u);
    EXPECT_THAT(Design::uncovered({Language::Kind::c, Language::Kind::swift, Language::Kind::unknown}),
        ::testing::ElementsAre(Language::Kind::swift, Language::Kind::unknown));
    const QString credits = Design::credits();
    EXPECT_TRUE(credits.startsWith("JavaScript: ") && credits.contains("\n\nGit ignore file: "));
}
