/*
 * Checks the reduction of a picture to a palette of its own: two colours must survive unchanged,
 * and 16,384 colours must each stay near the original.
 */
#include "Media/Palettes.h"

#include <gtest/gtest.h>

TEST(OwnPalette, keepsFewColoursExactlyAndManyClosely)
{
    QImage picture(256, 64, QImage::Format_RGB32);
    picture.fill(qRgb(15, 15, 20));
    picture.setPixel(3, 4, qRgb(201, 7, 99));
    EXPECT_EQ(Platform::withOwnPalette(picture).convertToFormat(QImage::Format_RGB32), picture);

    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x)
            picture.setPixel(x, y, qRgb(x, 100 + y, 40));
    }
    const QImage reduced = Platform::withOwnPalette(picture);
    EXPECT_EQ(reduced.colorCount(), 256);
    for (int y = 0; y < picture.height(); ++y) {
        // Blue is constant and left out. Shared evenly, each of the 256 entries serves 8 by 8
        // colours, whose corners lie about 4.95 from the middle, so 6 leaves little room.
        for (int x = 0; x < picture.width(); ++x)
            ASSERT_LE(std::hypot(qRed(reduced.pixel(x, y)) - x, qGreen(reduced.pixel(x, y)) - 100 - y), 6);
    }
}
