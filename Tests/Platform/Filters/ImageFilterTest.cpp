#include "Filters/ImageFilter.h"

#include <QPainter>
#include <gtest/gtest.h>

using namespace Platform;

/// Colours everywhere; on request with holes and half-transparent parts.
static QImage sample(int width, int height, bool isOpaque, int seed = 0)
{
    QImage image(width, height, isOpaque ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const QColor color(
                (x * 5 + seed) % 256, y * 7 % 256, (x + y + seed) % 256, isOpaque ? 255 : x / 8 * 64 % 256);
            image.setPixelColor(x, y, color);
        }
    }
    return CGImage(image).pixels();
}

static QImage filtered(const char* name, const QImage& image, std::map<QString, ImageFilter::Value> inputs = {})
{
    auto filter = ImageFilter::named(name);
    filter->set("inputImage", CGImage(image));
    for (const auto& [input, value] : inputs)
        filter->set(input, value);
    return filter->output().pixels();
}

TEST(ImageFilter, isKnownByNameAndTellsItsInputs)
{
    EXPECT_FALSE(ImageFilter::named("CINothing").has_value());
    EXPECT_EQ(ImageFilter::names().size(), 18);
    EXPECT_EQ(ImageFilter::named("CIBloom")->inputs(), QStringList({"inputImage", "inputRadius", "inputIntensity"}));
    EXPECT_FALSE(ImageFilter::named("CIBloom")->output());
}

TEST(ImageFilter, withoutStrengthChangesNothing)
{
    const std::tuple<const char*, const char*, double> cases[]{
        {"CISepiaTone", "inputIntensity", 0},
        {"CIGaussianBlur", "inputRadius", 0},
        {"CIPixellate", "inputScale", 1},
        {"CIHueAdjust", "inputAngle", 0},
        {"CIBloom", "inputIntensity", 0},
        {"CIColorPosterize", "inputLevels", 256},
        {"CIVignette", "inputIntensity", 0},
    };
    const QImage opaque = sample(70, 50, true);
    for (const auto& [name, input, value] : cases)
        EXPECT_EQ(filtered(name, opaque, {{input, value}}).convertToFormat(opaque.format()), opaque) << name;
}

TEST(ImageFilter, givesValidColoursWhereThePictureIsTransparent)
{
    const QImage image = sample(61, 37, false);
    for (const QString& name : ImageFilter::names()) {
        const QImage result = filtered(qPrintable(name), image);
        ASSERT_EQ(result.size(), image.size()) << qPrintable(name);
        for (int y = 0; y < image.height(); ++y) {
            for (int x = 0; x < image.width(); ++x) {
                const QRgb color = result.pixel(x, y); // premultiplied: no channel above the alpha
                const QRgb raw = reinterpret_cast<const QRgb*>(result.constScanLine(y))[x];
                ASSERT_LE(std::max({qRed(raw), qGreen(raw), qBlue(raw)}), qAlpha(raw))
                    << qPrintable(name) << x << ' ' << y;
                Q_UNUSED(color);
            }
        }
    }
}

TEST(ImageFilter, pixellatesToMeanColours)
{
    QImage image(6, 4, QImage::Format_RGB32);
    image.fill(Qt::black);
    QPainter(&image).fillRect(0, 0, 1, 4, Qt::white);
    const QImage blocks = filtered("CIPixellate", image, {{"inputScale", 2.0}, {"inputCenter", CGPoint{2, 2}}});
    const QRgb half = qRgb(128, 128, 128), none = qRgb(0, 0, 0);
    for (const auto& [x, color] : {std::pair(0, half), {1, half}, {2, none}, {5, none}})
        EXPECT_EQ(blocks.pixel(x, 3), color) << x;
    // Squares that the edge cuts have the colour of what is left of them.
    EXPECT_EQ(filtered("CIPixellate", image, {{"inputScale", 4.0}, {"inputCenter", CGPoint{1, 0}}}).pixel(0, 0),
        qRgb(255, 255, 255));
}

TEST(ImageFilter, blurFadesAtTheBorder)
{
    QImage image(60, 60, QImage::Format_RGB32);
    image.fill(Qt::white);
    const QImage blurred = filtered("CIGaussianBlur", image, {{"inputRadius", 6.0}});
    EXPECT_EQ(qAlpha(blurred.pixel(30, 30)), 255);
    EXPECT_NEAR(qAlpha(blurred.pixel(0, 30)), 128, 12);
}

TEST(ImageFilter, transitionsLeadFromOnePictureToTheOther)
{
    const QImage from = sample(80, 45, true), to = sample(80, 45, true, 90), smaller = sample(30, 20, true, 40);
    QStringList transitions = ImageFilter::names().filter("Transition");
    ASSERT_EQ(transitions.size(), 6);
    for (const QString& name : transitions) {
        const auto at = [&](double time, const QImage& target) {
            return filtered(qPrintable(name), from, {{"inputTargetImage", CGImage(target)}, {"inputTime", time}});
        };
        EXPECT_EQ(at(0, to), from) << qPrintable(name);
        EXPECT_EQ(at(1, to), to) << qPrintable(name);
        const QImage between = at(0.5, to);
        EXPECT_TRUE(between != from && between != to) << qPrintable(name);

        const QImage last = at(1, smaller); // in the lower left corner, and nothing around it
        EXPECT_EQ(last.copy(0, 25, 30, 20).convertToFormat(QImage::Format_RGB32), smaller) << qPrintable(name);
        EXPECT_EQ(qAlpha(last.pixel(40, 10)), 0) << qPrintable(name);
    }
}
