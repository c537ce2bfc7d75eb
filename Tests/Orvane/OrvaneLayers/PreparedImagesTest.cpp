/*
 * Tests a store that loads the wanted pictures ahead, reduces them to what the screen can show and
 * drops the rest. The files are real ones in a temporary folder, and repeated calls of prepare
 * show what is kept.
 */
#include "OrvaneLayers/Presenter/PreparedImages.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace Orvane;

namespace {

struct PreparedImagesTest : testing::Test {
    // The folder must come before the images, which take its path when they are made.
    QTemporaryDir folder;
    PreparedImages images{std::make_shared<FolderImageLoader>(folder.path())};

    void write(const char* name, QSize size)
    {
        QImage picture(size, QImage::Format_RGB32);
        picture.fill(Qt::red);
        picture.save(folder.filePath(name));
    }
};

}

TEST_F(PreparedImagesTest, keepsWhatIsWantedAtTheSizeThatCanBeShown)
{
    write("photo.png", {4000, 100});
    write("screen.png", {512, 342});
    images.prepare({"photo.png", "screen.png"}, {1280, 720});
    const CGImage photo = images.image("photo.png");
    const CGImage screen = images.image("screen.png");
    // The reduced photo keeps its proportions: 100 * 2048 / 4000 is 51.2, cut to 51. The screen is
    // smaller than the limit and is not enlarged.
    EXPECT_EQ(photo.size(), (CGSize{2048, 51}));
    EXPECT_EQ(screen.size(), (CGSize{512, 342}));

    images.prepare({"photo.png"}, {1920, 1080});
    EXPECT_EQ(images.image("photo.png"), photo) << "not decoded again";
    EXPECT_NE(images.image("screen.png"), screen) << "forgotten";
    // A larger screen needs more than the 2048 kept so far, so the photo is read again at its full
    // width.
    images.prepare({"photo.png"}, {3840, 2160});
    EXPECT_EQ(images.image("photo.png").width(), 4000);
}

TEST_F(PreparedImagesTest, doesNotWaitForANamedPipe)
{
    // Opening a pipe for reading blocks until someone writes to it, so a loader that tried would
    // hang the test.
    ASSERT_EQ(mkfifo(qPrintable(folder.filePath("pipe.png")), 0600), 0);
    images.prepare({"pipe.png"}, {1280, 720});
    EXPECT_FALSE(images.image("pipe.png"));
    EXPECT_FALSE(images.url("pipe.png"));
}
