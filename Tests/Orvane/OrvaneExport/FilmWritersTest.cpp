/*
 * Writes short films of plain colours as GIF and MP4 and reads them back to compare size, timing
 * and colour. A writer is begun with a plan, given its frames and then finished or cancelled, and
 * it can be begun again afterwards. All tests write to one path in a temporary folder, so a later
 * film replaces an earlier one.
 */
#include "OrvaneExport/Films/FilmWriters.h"
#include "Core/Files.h"
#include "Films.h"
#include "Media/Clip.h"
#include "Platform/Core/FullDisk.h"

#include <QImageReader>
#include <QTemporaryDir>

using namespace Orvane;

class FilmWriters : public testing::Test {
protected:
    // Stops short of the end, so that the caller decides between finish and cancel.
    static void film(AnimationFrameWriter& writer, const AnimationPlan& plan, const std::vector<QRgb>& colors)
    {
        writer.begin(plan);
        for (qint64 i = 0; i < std::ssize(colors); ++i)
            writer.append({CGImage(plainPicture({plan.pixelWidth, plan.pixelHeight}, colors[i])), i, 0});
    }

    QTemporaryDir folder;
    const QString path = folder.filePath("film");
    const std::vector<QRgb> colors{qRgb(40, 200, 90), qRgb(230, 40, 30), qRgb(20, 60, 220), qRgb(128, 128, 128)};
};

TEST_F(FilmWriters, aGIFLoopsAndKeepsItsColoursAndItsTime)
{
    GIFAnimationWriter writer(path, 64);
    film(writer, planOf({127, 71}), colors);
    writer.finish();
    EXPECT_EQ(writer.byteCount(), QFileInfo(path).size());

    QImageReader reader(path);
    EXPECT_EQ(reader.size(), QSize(64, 36));
    EXPECT_EQ(reader.imageCount(), 4);
    // Qt's way of saying that the film repeats forever.
    EXPECT_EQ(reader.loopCount(), -1);
    std::vector<int> delays;
    for (const QRgb color : colors) {
        EXPECT_EQ(reader.read().pixel(9, 9), color);
        delays.push_back(reader.nextImageDelay());
    }
    // GIF counts in hundredths of a second. At 30 frames a second the frames end at 3.33, 6.67, 10
    // and 13.33, rounded to 3, 7, 10 and 13; the differences are 3, 4, 3 and 3, so the error does
    // not add up.
    EXPECT_THAT(delays, testing::ElementsAre(30, 40, 30, 30));
}

TEST_F(FilmWriters, aGIFIsNeverEnlargedNorTooFast)
{
    GIFAnimationWriter writer(path, 480);
    // The limit of 480 applies to the width. A height of 1 * 480 / 4000 would round to nothing, so
    // it is held at 1.
    const std::pair<QSize, QSize> cases[]{{{1280, 720}, {480, 270}}, {{100, 50}, {100, 50}}, {{4000, 1}, {480, 1}}};
    for (const auto& [frames, gif] : cases) {
        writer.begin(planOf(frames, 50));
        EXPECT_EQ(writer.pixelSize(), gif);
    }
    // 50 frames a second last two hundredths each, the shortest delay accepted here. A width of 0
    // is reported as the same kind of failure.
    EXPECT_EQ(failureOf([&] { writer.begin(planOf({8, 8}, 51)); }), FailureKind::invalidTiming);
    EXPECT_EQ(failureOf([&] { GIFAnimationWriter(path, 0).begin(planOf({8, 8})); }), FailureKind::invalidTiming);
}

TEST_F(FilmWriters, anMP4HasEvenSizesAllItsFramesAndTheirColours)
{
    MP4AnimationWriter writer(path);
    for (const auto& [frames, video] : {std::pair(QSize(65, 37), QSize(64, 36)), {{1, 1}, {2, 2}}}) {
        film(writer, planOf(frames, 8), colors);
        writer.finish();
        const auto clip = Platform::Clip::open(path);
        ASSERT_TRUE(clip);
        // Four frames at 8 a second.
        EXPECT_DOUBLE_EQ(clip->duration(), 0.5);
        for (int i = 0; i < std::ssize(colors); ++i) {
            const QImage picture = clip->pictureAt(i / 8.0).pixels();
            ASSERT_EQ(picture.size(), video);
            for (const auto channel : std::array<int (*)(QRgb), 3>{qRed, qGreen, qBlue})
                EXPECT_NEAR(channel(picture.pixel(1, 1)), channel(colors[i]), 4) << "frame " << i;
        }
    }
}

TEST_F(FilmWriters, whatFailsOrIsCancelledLeavesTheOlderFileAndNothingElse)
{
    Platform::writeFile(path, "older");
    const AnimationWriters writers{
        std::make_shared<GIFAnimationWriter>(path, 64), std::make_shared<MP4AnimationWriter>(path)};
    for (const auto& writer : writers) {
        film(*writer, planOf({64, 36}), colors);
        writer->cancel();
        EXPECT_EQ(failureOf([&] { writer->finish(); }), FailureKind::writeFailed);
        const auto onAFullDisk = [&] {
            // Lives to the end of the lambda, so the disk is full while frames are written as well
            // as at the finish.
            const FullDisk full;
            film(*writer, planOf({64, 36}), colors);
            writer->finish();
        };
        EXPECT_EQ(failureOf(onAFullDisk), FailureKind::writeFailed);
        // Cancelling after a failure has to be harmless too.
        writer->cancel();
        EXPECT_EQ(Platform::readFile(path), "older");
        // Hidden files are listed as well, so a forgotten temporary file would show up.
        EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList("film"));
    }
}
