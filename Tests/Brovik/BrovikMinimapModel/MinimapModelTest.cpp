/*
 * Checks the arithmetic of the minimap without a window. A plan turns lines into blocks of
 * columns, the geometry maps lines to rows, tiles and the viewport, and the raster paints blocks
 * into pixels. A row is 2 points high and a tile has 128 rows; texts of more than 20,000 lines are
 * sampled so that the rows stay within that number. The expected values also cover the edges: bad
 * sizes, colours out of range and blocks outside the picture.
 */
#include "BrovikMinimapModel/Geometry.h"
#include "BrovikMinimapModel/Raster.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Minimap;
using Geometry = BrovikMinimapGeometry;
using Raster = BrovikMinimapRaster;
using Runs = std::vector<BrovikKit::Minimap::Run>;
using testing::ElementsAre;

namespace {

/// "column+length", then "." for a light one and "#colour".
std::string written(const std::vector<Block>& blocks)
{
    QStringList words;
    for (const auto& [column, length, colour, weight] : blocks) {
        words.append(QString("%1+%2").arg(column).arg(length) + (weight == Weight::light ? "." : "")
            + (colour ? '#' + QString::number(*colour) : QString()));
    }
    return words.join(' ').toStdString();
}

TEST(MinimapPlan, makesStrokesOfWordsAndSigns)
{
    // Tabs lead to the next multiple of 4: after three letters to column 4, after four to column
    // 8. Signs are light blocks apart from words, an emoji takes 2 columns, a line ends at its
    // first break, and nothing goes past column 120.
    const std::tuple<QString, Runs, const char*> cases[]{
        {" \t ", {}, ""},
        {"\nab", {}, ""},
        {"a\u2028b", {}, "0+1"},
        {"abc\td", {}, "0+3 4+1"},
        {"abcd\te", {}, "0+4 8+1"},
        {"f_1(bar)", {}, "0+3 3+1. 4+3 7+1."},
        {"é\u00A0😀", {}, "0+1 2+2"},
        {QString(200, 'a'), {}, "0+120"},
        {QString(118, 'a') + "\tb", {}, "0+118"},
        {"abcd", {{{0, 2}, 5}}, "0+2#5 2+2"},
        {"\tab", {{{2, 1}, 1}}, "4+1 5+1#1"}, // runs count units, not columns
        {"abcd", {{{1, 3}, 2}, {{0, 2}, 1}}, "0+2#1 2+2#2"},
        {"ab", {{{1, 0}, 1}, {{5, 2}, 2}}, "0+2"},
    };
    for (const auto& [line, runs, blocks] : cases)
        EXPECT_EQ(written(Plan::blocks(line, runs)), blocks) << line.toStdString();

    // Fewer runs than lines are allowed; the second line simply has no colour.
    const Plan plan({"a", "b"}, std::vector(1, Runs{{{0, 1}, 3}}));
    EXPECT_EQ(written(plan.rows.at(0)) + '|' + written(plan.rows.at(1)), "0+1#3|0+1");
}

TEST(MinimapGeometry, samplesALongTextAndCutsItIntoTiles)
{
    EXPECT_EQ(Geometry(20'000, 100, 300, 0, 50).rowCount(), 20'000);
    // One line over the limit takes every second line, and the odd last one needs a row too:
    // 10,001.
    EXPECT_EQ(Geometry(20'001, 100, 300, 0, 50).rowCount(), 10'001);
    const Geometry sampled(40'001, 100, 300, 0, 50);
    EXPECT_EQ(sampled.row(40'000), (Geometry::Row{13'333, 1}));
    EXPECT_EQ(sampled.linesOfTile(1).at(1), 129 * 3);
    // The last tile is shorter. It starts at row 104 * 128 = 13,312 of 13,334, which leaves 22
    // rows.
    EXPECT_EQ(sampled.tileRect(104), CGRect(0, 104 * 256, 100, 22 * 2));
    EXPECT_EQ(sampled.tickRect(8), CGRect(92, 4, 6, 2));
    EXPECT_EQ(sampled.bandRect({3, 1}), CGRect(0, 2, 100, 2));

    const Geometry halfWay(1000, 100, 300, 475, 50);
    EXPECT_EQ(halfWay.scrollOffset(), 850);
    EXPECT_EQ(halfWay.visibleTiles(), Range::between(3, 5));
    // Lines past the end count for the last tile, a negative length for the tile of its start, and
    // an empty range for none.
    const std::pair<Range, Range> cases[]{
        {{0, 1}, {0, 1}}, {{127, 2}, {0, 2}}, {{5000, 3}, {7, 1}}, {{300, -200}, {2, 1}}, {{300, 0}, {}}};
    for (const auto& [lines, tiles] : cases)
        EXPECT_EQ(halfWay.tiles(lines), tiles) << lines.start;

    // Negative sizes and NaN must give empty ranges, not a division gone astray.
    const Geometry nothing(-1, -1, -1, NAN, -1);
    EXPECT_TRUE(nothing.visibleTiles().isEmpty() && nothing.tiles({0, 9}).isEmpty());
}

TEST(MinimapGeometry, keepsTheViewportLargeEnoughAndUnderTheDrag)
{
    EXPECT_EQ(Geometry(100, 80, 300, 50, 40).viewportRect(), CGRect(0, 100, 80, 80));
    // Three lines would be 6 high. The viewport is raised to 12 around the same middle, so its top
    // moves from 100 to 97; at either end of the view it is pushed back inside.
    EXPECT_EQ(Geometry(100, 80, 300, 50, 3).viewportRect(), CGRect(0, 97, 80, 12));
    EXPECT_EQ(Geometry(1000, 80, 300, 0, 3).viewportRect(), CGRect(0, 0, 80, 12));
    EXPECT_EQ(Geometry(1000, 80, 300, 997, 3).viewportRect(), CGRect(0, 288, 80, 12));

    for (const qsizetype lineCount : {100, 1000, 1'000'000}) {
        const Geometry geometry(lineCount, 80, 300, lineCount / 3.0, 40);
        // Taking the viewport's own top back to a line must give the line it came from, or a drag
        // would jump at its start.
        EXPECT_NEAR(geometry.firstLine(geometry.viewportRect().minY()), geometry.first, 1e-3) << lineCount;
        EXPECT_EQ(geometry.firstLine(1e9), lineCount - 40);
    }
    // The viewport of 80 has no room to move in 60, so the line stays as it is.
    EXPECT_EQ(Geometry(1000, 80, 60, 200, 40).firstLine(10), 200) << "the viewport is higher than the view";
}

TEST(MinimapRaster, givesEachBlockPixelsOfItsOwn)
{
    // Ink leaves a gap of one pixel once the row has room for it: at scale 2 a row has 4 pixels, 3
    // of them ink.
    for (const auto& [scale, height] : {std::pair{0.25, 1}, {1, 1}, {1.5, 2}, {2, 3}, {3, 4}})
        EXPECT_EQ(Raster::inkHeight(scale), height) << scale;
    const std::vector<Block> blocks{{0, 3}, {3, 1}, {4, 1}, {100, 5}};
    EXPECT_THAT(Raster::spans(blocks, 20, 1), ElementsAre(Range{4, 2}, Range{6, 1}, Range{7, 1}, Range{20, 0}));
    // At a quarter of the scale the margin shrinks from 4 to 1. Blocks that would share a pixel
    // are moved on to 1, 2 and 3, and one beyond the width becomes empty.
    EXPECT_THAT(Raster::spans(blocks, 4, 0.25), ElementsAre(Range{1, 1}, Range{2, 1}, Range{3, 1}, Range{4, 0}));
}

TEST(MinimapRaster, paintsPremultipliedColoursAndInk)
{
    // Channels outside 0 to 1 are clamped, so the second colour is plain opaque green.
    const std::vector<Colour> colours{{1, 0, 0, 1}, {-1, 3, 0, 2}};
    // The indices -1 and 2 name no colour and fall back to the blue given for text, like a block
    // without any.
    const std::vector<std::vector<Block>> rows{
        {{0, 1, 0}}, {{0, 1, 0, Weight::light}}, {{0, 1, 1}}, {{0, 1, -1}}, {{0, 1, 2}}, {{0, 1}}};
    const QImage image = Raster(rows, colours, 12, {0, 0, 1, 1}, 2).makeImage().pixels();
    ASSERT_EQ(image.size(), QSize(12, 24));
    // The light block has an alpha of 0x8C, 140 of 255, and its red is multiplied by it, so both
    // bytes are equal.
    const QRgb expected[]{0xFFFF0000, 0x8C8C0000, 0xFF00FF00, 0xFF0000FF, 0xFF0000FF, 0xFF0000FF};
    for (int y = 0; y < 24; ++y) {
        // Each row has 4 pixels at scale 2, with the last left clear. The margin of 4 becomes 8,
        // so ink is at x 8 and 9.
        for (int x = 0; x < 12; ++x)
            EXPECT_EQ(image.pixel(x, y), y % 4 < 3 && (x == 8 || x == 9) ? expected[y / 4] : 0) << x << ", " << y;
    }
    // No width or no rows gives no image.
    EXPECT_FALSE(Raster(rows, colours, 0, {}, 1).makeImage());
    EXPECT_FALSE(Raster({}, colours, 12, {}, 1).makeImage());
}

}
