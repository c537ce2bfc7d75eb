/*
 * Holds softBlur against values known by formula: a straight edge blurred across and down, in a
 * colour and an alpha-only image, and a white image that fades at its border. Both formats must
 * agree on alpha exactly.
 */
#include "Graphics/SoftBlur.h"

#include <gtest/gtest.h>

using Platform::softBlur;

namespace {

// The share of a normal distribution beyond x, which is what a blurred edge leaves there: 0.5 on
// the edge, about 0.16 one sigma outside.
double gaussian(double x, double sigma)
{
    return std::erfc(x / sigma / std::sqrt(2.0)) / 2;
}

}

TEST(SoftBlur, turnsAnEdgeIntoThatOfAGaussianInBothDirections)
{
    for (const double sigma : {1.0, 2.3, 7.0, 25.0}) {
        const int half = 100;
        QImage color(2 * half, 2 * half, QImage::Format_ARGB32_Premultiplied);
        QImage alpha(2 * half, 2 * half, QImage::Format_Alpha8);
        for (const bool across : {true, false}) {
            color.fill(Qt::transparent);
            alpha.fill(0);
            for (int y = 0; y < 2 * half; ++y)
                for (int x = 0; x < 2 * half; ++x)
                    if ((across ? x : y) < half) {
                        color.setPixel(x, y, 0xff008000);
                        alpha.scanLine(y)[x] = 255;
                    }
            softBlur(color, sigma);
            softBlur(alpha, sigma);
            for (int i = -20; i < 20; ++i) {
                const int x = across ? half + i : half;
                const int y = across ? half : half + i;
                // Pixel centres lie half a pixel off the edge, hence i + 0.5.
                const double expected = gaussian(i + 0.5, sigma);
                const QRgb pixel = color.pixel(x, y);
                EXPECT_NEAR(qAlpha(pixel) / 255.0, expected, 0.02) << "sigma " << sigma << " at " << i;
                EXPECT_EQ(qAlpha(pixel), alpha.scanLine(y)[x]);
                // The stored green is premultiplied and has to shrink along with alpha, from 128
                // at alpha 255.
                EXPECT_NEAR(qGreen(reinterpret_cast<QRgb*>(color.scanLine(y))[x]), qAlpha(pixel) * 128 / 255.0, 1);
            }
        }
    }
}

TEST(SoftBlur, countsWhatLiesOutsideAsTransparentAndKeepsTheMiddle)
{
    QImage image(203, 101, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    softBlur(image, 8);
    EXPECT_EQ(image.pixel(101, 50), 0xffffffff);
    // Half of the kernel hangs over a side and three quarters over a corner, which leaves 128 and
    // 64 of 255.
    EXPECT_NEAR(qAlpha(image.pixel(0, 50)), 128, 10);
    EXPECT_NEAR(qAlpha(image.pixel(202, 100)), 64, 10);
}
