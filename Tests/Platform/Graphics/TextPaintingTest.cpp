/*
 * Paints laid out text through QPainter, as filled outlines and through cairo, and compares the
 * resulting pictures pixel by pixel or by their mean difference. Further tests cover scaling,
 * painting without antialiasing, from several threads and under a clip, emoji, and the words that
 * pdftotext finds in a PDF page. Most of them share painted(), which gives each picture the same
 * size and white ground, so that two results can be compared directly.
 */
#include "Graphics/CGContext.h"
#include "Graphics/Typesetting/TextGlyphs.h"

#include <QPainter>
#include <QProcess>
#include <QTemporaryDir>
#include <cairo-pdf.h>
#include <gtest/gtest.h>
#include <thread>

using namespace Platform;

namespace {

constexpr QSize area(260, 70);

/// Its baseline is a whole number, so that no road has to round it.
TextLayout twoColors()
{
    StyledText text("An office → in two colours", fontNamed("HelveticaNeue", 20), CGColor::black());
    // Turns the "of" of "office" red, so the colour changes between the two f's, where a font may
    // join letters.
    text.setColor(3, 2, CGColor::rgb(1, 0, 0));
    return layoutText(text, {240, 70});
}

// Paints on a white image of the common size. A new painter comes with some hints switched on, so
// all are cleared before the given ones are set; passing {} therefore really means no
// antialiasing.
QImage painted(const std::function<void(QPainter&)>& paint, QPainter::RenderHints hints = QPainter::Antialiasing)
{
    QImage image(area, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHints(painter.renderHints(), false);
    painter.setRenderHints(hints);
    paint(painter);
    return image;
}

/// The mean difference of two pictures' green, from 0 to 255.
double difference(const QImage& a, const QImage& b)
{
    // Green drops from 255 to 0 under black and under red ink alike, so both colours of the text
    // weigh the same.
    double sum = 0;
    for (int y = 0; y < area.height(); ++y) {
        for (int x = 0; x < area.width(); ++x)
            sum += std::abs(qGreen(a.pixel(x, y)) - qGreen(b.pixel(x, y)));
    }
    return sum / (area.width() * area.height());
}

TEST(TextPainting, allRoadsGiveTheSamePicture)
{
    const TextLayout text = twoColors();
    const QImage glyphs = painted([&](QPainter& painter) { drawText(painter, text, {10, 5}); });

    const QImage outlines = painted([&](QPainter& painter) {
        // Outlines have y pointing up. After these two steps a point at height y lands on row 75 -
        // y, so the top of the 70 high box comes to 5, where drawText puts it.
        painter.translate(10, 5 + 70);
        painter.scale(1, -1);
        for (const TextOutline& outline : textOutlines(text, 70))
            painter.fillPath(outline.path.toQPainterPath(), outline.color.toQColor());
    });

    QImage bitmap = painted([](QPainter&) {});
    // Cairo draws straight into the memory of the image, whose premultiplied format matches its
    // own. The image has to outlive the surface, and the surface is destroyed before the pixels
    // are compared, so that no drawing is still pending.
    cairo_surface_t* const surface = cairo_image_surface_create_for_data(
        bitmap.bits(), CAIRO_FORMAT_ARGB32, bitmap.width(), bitmap.height(), int(bitmap.bytesPerLine()));
    cairo_t* const target = cairo_create(surface);
    showText(target, text, {10, 5});
    cairo_destroy(target);
    cairo_surface_destroy(surface);

    // Without this, three empty pictures would pass the comparisons below.
    EXPECT_GT(difference(glyphs, painted([](QPainter&) {})), 10) << "there is something to see";
    EXPECT_LT(difference(glyphs, outlines), 3) << "glyphs stand on quarters of a pixel";
    EXPECT_LT(difference(glyphs, bitmap), 0.1);
}

TEST(TextPainting, aScaleOfTwoLooksLikeTwiceTheSize)
{
    for (const char* name : {"HelveticaNeue", "Menlo-Regular"}) {
        const auto text = [&](double size) {
            return layoutText({"Layers 1984", fontNamed(name, size), CGColor::black()}, {260, 70});
        };
        // Size 24 at (10, 6) and size 12 at (5, 3) under a scale of two cover the same pixels, and
        // the images have to be equal, not just close.
        const QImage large = painted([&](QPainter& painter) { drawText(painter, text(24), {10, 6}); });
        const QImage scaled = painted([&](QPainter& painter) {
            painter.scale(2, 2);
            drawText(painter, text(12), {5, 3});
        });
        EXPECT_EQ(large, scaled) << name;
    }
}

TEST(TextPainting, outlinesAreGroupedByColour)
{
    const auto outlines = textOutlines(twoColors(), 70);
    // The text runs black, red, black, yet gives two outlines: both black parts share one, and it
    // comes first.
    ASSERT_EQ(outlines.size(), 2u);
    EXPECT_EQ(outlines[0].color, CGColor::black());
    EXPECT_EQ(outlines[1].color, CGColor::rgb(1, 0, 0));

    const Font font = fontNamed("HelveticaNeue-Bold", 100);
    // An H has a flat foot and a flat top, so its box reaches from the baseline to the cap height
    // without the overshoot of round letters.
    const CGRect letter = lineOutline("H", font).boundingBox();
    EXPECT_NEAR(letter.minY(), 0, 0.1);
    EXPECT_NEAR(letter.maxY(), font.capHeight(), 0.1);
}

TEST(TextPainting, withoutAntialiasingThereAreTwoColours)
{
    for (double size : {12.0, 16.0, 40.0}) {
        const TextLayout text
            = layoutText({"Old screens", fontNamed("HelveticaNeue", size), CGColor::black()}, {260, 70});
        // The position is fractional on purpose: even off the pixel grid no grey may appear.
        const QImage image = painted([&](QPainter& painter) { drawText(painter, text, {0.3, 0.4}); }, {});
        int black = 0;
        for (int y = 0; y < area.height(); ++y) {
            for (int x = 0; x < area.width(); ++x) {
                const QRgb pixel = image.pixel(x, y);
                ASSERT_TRUE(pixel == 0xFF000000 || pixel == 0xFFFFFFFF) << size;
                black += pixel == 0xFF000000;
            }
        }
        // An all white image would pass the loop above, so some ink is asked for as well.
        EXPECT_GT(black, 100);
    }
}

TEST(TextPainting, threadsMayPaintTheSameText)
{
    const TextLayout text = twoColors();
    const auto paint = [&] { return painted([&](QPainter& painter) { drawText(painter, text, {10, 5}); }); };
    const QImage expected = paint();
    // The vector has its full size before the threads start, because each of them writes through a
    // reference to its own element. The layout is the one thing they all read, and the expected
    // picture was painted beforehand on this thread.
    std::vector<QImage> images(6);
    std::vector<std::thread> threads;
    for (QImage& image : images)
        threads.emplace_back([&] { image = paint(); });
    for (std::thread& thread : threads)
        thread.join();
    for (const QImage& image : images)
        EXPECT_EQ(image, expected);
}

TEST(TextPainting, wordsOfAPageCanBeFound)
{
    const QTemporaryDir folder;
    const QByteArray path = folder.filePath("page.pdf").toUtf8();
    StyledText text("The office: AVATAR, Tokyo, 12 → 13, “Überlänge”. Stretched lines keep their words whole.",
        fontNamed("HelveticaNeue", 15), CGColor::black(), TextAlignment::justified);
    text.setColor(4, 2, CGColor::rgb(1, 0, 0));
    cairo_surface_t* const surface = cairo_pdf_surface_create(path.constData(), 300, 200);
    cairo_t* const target = cairo_create(surface);
    showText(target, layoutText(text, {200, 200}), {20, 20});
    cairo_destroy(target);
    // Destroying the surface completes the file, so this has to come before pdftotext reads it.
    cairo_surface_destroy(surface);

    QProcess reader;
    reader.start("pdftotext", {"-enc", "UTF-8", path, "-"});
    ASSERT_TRUE(reader.waitForFinished());
    // simplified() turns line breaks and the page's end into single blanks or nothing, so the text
    // broken into justified lines can be compared with the unbroken original.
    EXPECT_EQ(QString::fromUtf8(reader.readAllStandardOutput()).simplified(), text.text());
}

TEST(TextPainting, leavesOutOnlyWhatTheClipHides)
{
    const StyledText text(QString("office ").repeated(2000), fontNamed("Baskerville-Italic", 20), CGColor::black());
    // The width of 1e9 keeps all 14000 characters on one line, far wider than the image.
    const TextLayout line = layoutText(text, {1e9, 70});
    const CGRect shown(5000, 0, area.width(), area.height());
    // Only clusters near the shown rectangle may come back, fewer than 100 here. Moved down by
    // 200, the rectangle misses the 70 high box and no run is left.
    EXPECT_LT(line.glyphs().runs(shown).front().clusters.size(), 100u);
    EXPECT_TRUE(line.glyphs().runs(shown.offset(0, 200)).empty());
    const auto picture = [&](bool clips) {
        return painted([&](QPainter& painter) {
            if (clips)
                painter.setClipRect(QRect({}, area));
            // Shifting by -5000 brings the part that `shown` describes onto the image. Whether a
            // clip is set may change the work done but no pixel.
            drawText(painter, line, {-5000, 10});
        });
    };
    EXPECT_EQ(picture(true), picture(false));
}

TEST(TextPainting, emojiHaveTheirOwnColoursOnBothRoads)
{
    const TextLayout heart
        = layoutText({"💚", {.name = "System", .size = 40, .usesDesktopFonts = true}, CGColor::black()}, {99, 99});
    const auto draw = [&](CGContext& context) { context.draw(heart, {10, 5, 99, 99}); };
    for (const QImage& picture : {painted([&](QPainter& painter) {
                                      drawText(painter, heart, {10, 5});
                                  }),
             CGContext::picture({99, 99}, 1, draw, true).pixels()}) {
        // The text colour is black, so a middle that is clearly greener than blue can only come
        // from the colours in the font. The same pixel is read from both pictures, as both place
        // the heart at (10, 5).
        const QColor middle = picture.pixelColor(35, 30);
        EXPECT_GT(middle.green(), middle.blue() + 50);
    }
}

}
