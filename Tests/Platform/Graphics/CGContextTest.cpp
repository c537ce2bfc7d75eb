#include "Graphics/CGContext.h"

#include <cairo.h>
#include <gtest/gtest.h>
#include <numbers>

namespace {

/// A picture of 100 × 100 points, one pixel each, whose pixels are asked for with y up.
class Sheet {
public:
    explicit Sheet(const std::function<void(CGContext&)>& draw)
        : m_image(CGContext::picture({100, 100}, 1, draw))
    {
    }

    QColor at(int x, int y) const { return m_image.pixels().pixelColor(x, 99 - y); }

private:
    CGImage m_image;
};

const CGColor red = CGColor::rgb(1, 0, 0);
const CGColor blue = CGColor::rgb(0, 0, 1);

/// Red above blue.
CGImage flag()
{
    QImage image(10, 10, QImage::Format_RGB32);
    image.fill(Qt::blue);
    for (int i = 0; i < 50; ++i)
        image.setPixel(i % 10, i / 10, 0xffff0000);
    return CGImage(image);
}

}

TEST(CGContext, picturesAndTextStandUprightWhateverTheTarget)
{
    for (const bool flipped : {false, true}) {
        QImage pixels(100, 100, QImage::Format_ARGB32_Premultiplied);
        pixels.fill(Qt::white);
        cairo_surface_t* const surface = cairo_image_surface_create_for_data(
            pixels.bits(), CAIRO_FORMAT_ARGB32, 100, 100, int(pixels.bytesPerLine()));
        cairo_t* const cairo = cairo_create(surface);
        {
            CGContext context(cairo, {100, 100}, flipped);
            context.draw(flag(), CGRect(0, 0, 20, 20));
            context.setShadow({0, -30}, 0, blue);
            context.fill(CGRect(80, 40, 20, 20));
            context.setShadow({}, 0, {});
            const Platform::Font font = Platform::fontNamed("Helvetica-Bold", 60);
            context.draw(Platform::StyledText("L", font, CGColor::black()), {30, 50});
        }
        cairo_destroy(cairo);
        cairo_surface_destroy(surface);
        const int top = flipped ? 0 : 80;
        EXPECT_EQ(pixels.pixelColor(10, top + 5), QColor(Qt::red)) << flipped;
        EXPECT_EQ(pixels.pixelColor(10, top + 15), QColor(Qt::blue)) << flipped;
        EXPECT_EQ(pixels.pixelColor(90, 80), QColor(Qt::blue)) << "shadow below, flipped " << flipped;
        EXPECT_EQ(pixels.pixelColor(55, 47), QColor(Qt::black)) << "foot of the letter, flipped " << flipped;
        EXPECT_EQ(pixels.pixelColor(55, 20), QColor(Qt::white)) << "beside its stem, flipped " << flipped;
    }
}

TEST(CGContext, shadowsFallInTheBaseSpaceAndFadeAsFarAsTheirBlur)
{
    const Sheet sheet([](CGContext& context) {
        context.translate(50, 50);
        context.rotate(std::numbers::pi / 2);
        context.scale(2, 2);
        context.setFill(red);
        context.setShadow({0, -20}, 10, CGColor::black());
        context.fill(CGRect(0, 0, 10, 10)); // covers x from 30 to 50, y from 50 to 70
    });
    EXPECT_EQ(sheet.at(40, 60), QColor(Qt::red));
    EXPECT_GT(sheet.at(40, 40).alpha(), 230);
    EXPECT_NEAR(sheet.at(40, 30).alpha(), 128, 20);
    EXPECT_LT(sheet.at(40, 19).alpha(), 10);
    EXPECT_GT(sheet.at(40, 25).alpha(), 20);
    EXPECT_EQ(sheet.at(40, 80).alpha(), 0);
}

TEST(CGContext, gradientsGoOnBeforeAndAfterAsAsked)
{
    const CGGradient gradient{{red, blue}};
    const struct {
        GradientExtend extend;
        int before;
        int after;
    } cases[]{
        {{false, false}, 0, 0},
        {{true, false}, 255, 0},
        {{false, true}, 0, 255},
        {{true, true}, 255, 255},
    };
    for (const auto& [extend, before, after] : cases) {
        const Sheet linear([&](CGContext& context) { context.drawLinearGradient(gradient, {40, 0}, {60, 0}, extend); });
        EXPECT_EQ(linear.at(30, 50).alpha(), before);
        EXPECT_EQ(linear.at(70, 50).alpha(), after);
        EXPECT_NEAR(linear.at(50, 50).red(), 128, 8);
        const Sheet radial([&](CGContext& context) {
            context.drawRadialGradient(gradient, {50, 50}, 10, {50, 50}, 30, extend);
        });
        EXPECT_EQ(radial.at(50, 50).alpha(), before);
        EXPECT_EQ(radial.at(95, 50).alpha(), after);
    }
}

TEST(CGContext, blendsAsTheModeSays)
{
    const CGColor below = CGColor::rgb(0.2, 0.6, 1);
    const CGColor above = CGColor::rgb(0.6, 0.6, 0.2);
    const std::pair<BlendMode, QColor> cases[]{
        {BlendMode::normal, QColor::fromRgbF(0.6f, 0.6f, 0.2f)},
        {BlendMode::multiply, QColor::fromRgbF(0.12f, 0.36f, 0.2f)},
        {BlendMode::screen, QColor::fromRgbF(0.68f, 0.84f, 1)},
        {BlendMode::overlay, QColor::fromRgbF(0.24f, 0.68f, 1)},
        {BlendMode::darken, QColor::fromRgbF(0.2f, 0.6f, 0.2f)},
        {BlendMode::lighten, QColor::fromRgbF(0.6f, 0.6f, 1)},
        {BlendMode::plusLighter, QColor::fromRgbF(0.8f, 1, 1)},
        {BlendMode::clear, QColor(0, 0, 0, 0)},
        {BlendMode::destinationIn, QColor::fromRgbF(0.2f, 0.6f, 1)},
    };
    for (const auto& [mode, expected] : cases) {
        const Sheet sheet([&](CGContext& context) {
            context.setFill(below);
            context.fill(CGRect(0, 0, 60, 100));
            context.setBlendMode(mode);
            context.setFill(above);
            context.fill(CGRect(40, 0, 20, 100));
        });
        const QColor actual = sheet.at(50, 50);
        EXPECT_NEAR(actual.red(), expected.red(), 2) << int(mode);
        EXPECT_NEAR(actual.green(), expected.green(), 2) << int(mode);
        EXPECT_NEAR(actual.blue(), expected.blue(), 2) << int(mode);
        EXPECT_EQ(actual.alpha(), expected.alpha()) << int(mode);
        EXPECT_EQ(sheet.at(20, 50).blue(), 255) << "untouched beside it, " << int(mode);
    }
    const Sheet tinted([&](CGContext& context) {
        context.fillEllipse({0, 0, 50, 50});
        context.setBlendMode(BlendMode::sourceAtop);
        context.setFill(red);
        context.fill(CGRect(0, 0, 100, 100));
    });
    EXPECT_EQ(tinted.at(25, 25), QColor(Qt::red));
    EXPECT_EQ(tinted.at(75, 75).alpha(), 0);
}

TEST(CGContext, drawsAsOneWithOneFadeAndOneShadow)
{
    const Sheet sheet([](CGContext& context) {
        context.setAlpha(0.5);
        context.setShadow({0, -50}, 0, CGColor::black());
        context.asOne([&] {
            context.setFill(red);
            context.fill(CGRect(0, 60, 60, 30));
            context.setFill(blue);
            context.fill(CGRect(40, 60, 60, 30));
        });
        context.setShadow({}, 0, {});
        context.setAlpha(1);
        context.fill(CGRect(0, 0, 10, 5)); // black again: the colours were set within
    });
    EXPECT_EQ(sheet.at(50, 75).blue(), 255);
    EXPECT_EQ(sheet.at(50, 75).red(), 0) << "the lower one shines through";
    for (const int x : {20, 50, 80}) {
        EXPECT_NEAR(sheet.at(x, 75).alpha(), 128, 1);
        EXPECT_NEAR(sheet.at(x, 25).alpha(), 128, 1);
    }
    EXPECT_EQ(sheet.at(5, 2), QColor(Qt::black));
}

TEST(CGContext, settingsComeBackEvenFromNothing)
{
    const Sheet sheet([](CGContext& context) {
        context.save();
        context.clip(CGRect(0, 0, 10, 10));
        context.setFill(red);
        context.scale(0, 1);
        context.fill(CGRect(0, 0, 100, 100));
        context.scale(1, 1);
        context.restore();
        context.fill(CGRect(50, 50, 50, 50));
        EXPECT_EQ(context.transform(), CGAffineTransform());
    });
    EXPECT_EQ(sheet.at(5, 5).alpha(), 0);
    EXPECT_EQ(sheet.at(75, 75), QColor(Qt::black));
}
