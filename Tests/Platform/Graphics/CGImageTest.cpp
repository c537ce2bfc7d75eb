#include "Graphics/CGImage.h"

#include <QBuffer>
#include <QColorSpace>
#include <QTemporaryDir>
#include <atomic>
#include <gtest/gtest.h>
#include <thread>

namespace {

/// Red to the left, green to the right.
QImage twoHalves()
{
    QImage image(40, 20, QImage::Format_RGB32);
    image.fill(Qt::red);
    for (int y = 0; y < 20; ++y)
        for (int x = 20; x < 40; ++x)
            image.setPixelColor(x, y, Qt::green);
    return image;
}

QByteArray written(const char* format)
{
    QBuffer buffer;
    twoHalves().save(&buffer, format);
    return buffer.data();
}

/// A photo that says about itself that it wants a quarter turn clockwise.
QByteArray photoOnItsSide()
{
    const QByteArray exif = QByteArray::fromHex("ffe10022"
                                                "457869660000"
                                                "49492a0008000000"
                                                "0100"
                                                "120103000100000006000000"
                                                "00000000");
    return written("JPEG").insert(2, exif);
}

}

TEST(CGImage, makesLatePixelsOnceWhoeverAsks)
{
    std::atomic<int> calls = 0;
    const CGImage image = CGImage::late(40, 20, [&] {
        ++calls;
        return twoHalves().convertToFormat(QImage::Format_RGB888);
    });
    EXPECT_EQ(image.size(), (CGSize{40, 20}));
    EXPECT_EQ(image.cropped({10, 0, 100, 5}).size(), (CGSize{30, 5}));
    EXPECT_FALSE(image.cropped({40, 0, 5, 5}));
    EXPECT_EQ(calls, 0);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([image] { EXPECT_EQ(image.pixels().pixelColor(30, 3), QColor(Qt::green)); });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_EQ(image.cropped({19, 0, 2, 5}).pixels().pixelColor(1, 0), QColor(Qt::green));
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(image.pixels().format(), QImage::Format_RGB32);
    EXPECT_EQ(image.pixels().colorSpace(), QColorSpace(QColorSpace::SRgb));
}

TEST(CGImage, readsFilesTheWayUpThatTheySay)
{
    const CGImage photo = CGImage::fromData(photoOnItsSide());
    ASSERT_EQ(photo.size(), (CGSize{20, 40}));
    EXPECT_GT(photo.pixels().pixelColor(10, 5).red(), 240);
    EXPECT_TRUE(photo.jpegSource().isEmpty()) << "its pixels lie on their side";
    const QByteArray upright = written("JPEG");
    EXPECT_EQ(CGImage::fromData(upright).jpegSource(), upright);

    QTemporaryDir folder;
    QFile file(folder.filePath("Picture.jpg")); // the name need not be right
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(written("PNG"));
    file.close();
    EXPECT_EQ(CGImage::fromFile(file.fileName()).pixels(), CGImage(twoHalves()).pixels());
    EXPECT_FALSE(CGImage::fromFile(folder.filePath("None.png")));
    EXPECT_FALSE(CGImage::fromData("no picture"));
}

TEST(CGImage, writesPngWithAlphaAndJpegOnWhite)
{
    QImage veil(8, 8, QImage::Format_ARGB32);
    veil.fill(QColor(0, 0, 255, 0));
    const CGImage image(veil);
    EXPECT_EQ(CGImage::fromData(image.png()).pixels().pixelColor(0, 0).alpha(), 0);
    EXPECT_EQ(CGImage::fromData(image.jpeg(1)).pixels().pixelColor(0, 0), QColor(Qt::white));
    EXPECT_LT(CGImage(twoHalves()).jpeg(0.1).size(), CGImage(twoHalves()).jpeg(1).size());
    EXPECT_TRUE(CGImage().png().isEmpty());
}
