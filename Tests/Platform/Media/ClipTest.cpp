/*
 * Opens small generated clips and checks which frame shows at a time, how the track header shapes
 * the picture, which files are refused, and how a layer plays a clip. Frames are recognised by
 * their grey through GreyClip::frameAt, where -1 means black. The fixture writes a clip of thirty
 * frames, three seconds long, and some tests overwrite that file in place.
 */
#include "Media/Clip.h"
#include "Core/Files.h"
#include "GreyClip.h"
#include "Media/AVPlayerLayer.h"
#include "Platform/Layers/LayersOnTrial.h"

#include <QTemporaryDir>
#include <QtEndian>

using namespace Platform;

class Clips : public LayersOnTrial {
protected:
    QTemporaryDir folder;
    // It must follow the folder, whose path it needs when the members are made.
    const QString path = GreyClip::write(folder.filePath("a: clip.mp4"), 30);
};

TEST_F(Clips, showTheFrameOfAMomentInAnyOrderAndLoop)
{
    const auto clip = Clip::open(path);
    ASSERT_TRUE(clip);
    EXPECT_DOUBLE_EQ(clip->duration(), 3);
    // A frame begins exactly at its time, and time 3 is the start of the next round. 3001.25 is a
    // thousand rounds and 1.25 seconds, hence frame 12. Times before 0 show the first frame
    // instead of counting back from the end.
    const std::pair<double, int> cases[]{
        {0.099, 0}, {0.1, 1}, {2.95, 29}, {3, 0}, {2.3, 23}, {1.9, 19}, {0.3, 3}, {-1, 0}, {3001.25, 12}};
    for (const auto& [time, frame] : cases)
        EXPECT_EQ(GreyClip::frameAt(clip->pictureAt(time).pixels(), {9, 9}), frame) << time;
    clip->setPlaying(false);
    for (int i = 0; i < 65; ++i)
        ASSERT_EQ(GreyClip::frameAt(clip->pictureAt(0.1 * i).pixels(), {9, 9}), i % 30);
    // Frame 29 of the second round lasts from 5.9 to 6, where the third round begins.
    EXPECT_NEAR(clip->nextChange(5.95), 6, 1e-9);
}

TEST_F(Clips, mayHaveASingleFrame)
{
    const auto clip = Clip::open(GreyClip::write(folder.filePath("one.mp4"), 1));
    ASSERT_TRUE(clip);
    EXPECT_DOUBLE_EQ(clip->duration(), 0.1);
    EXPECT_EQ(clip->pictureAt(7), clip->pictureAt(0));
}

TEST_F(Clips, areStretchedAndThenTurnedAsTheirFileSays)
{
    const struct {
        int width; ///< at which its 64 × 32 pixels are meant to show
        bool isTurned;
        // No stored pixel is given up: a width of 32 doubles the height instead of halving the
        // width. The stretch ends at four times the stored width, so 30'000 still gives 256.
        QSize size;
    } cases[]{{64, false, {64, 32}}, {96, false, {96, 32}}, {32, false, {64, 64}}, {64, true, {32, 64}},
        {96, true, {32, 96}}, {30'000, false, {256, 32}}};
    QByteArray bytes = readFile(path);
    for (const auto& [width, isTurned, size] : cases) {
        // The track's header ends with a matrix, a width and a height.
        constexpr qint32 one = 1 << 16;
        const qint32 cosine = isTurned ? 0 : one, sine = one - cosine;
        const qint32 end[]{cosine, sine, 0, -sine, cosine, 0, 0, 0, 1 << 30, width * one, 32 * one};
        // The offset counts from the box's type and skips the fields before the matrix. All eleven
        // numbers are written anew each time, big-endian, so nothing is left over from the case
        // before.
        qToBigEndian<qint32>(end, std::size(end), bytes.data() + bytes.indexOf("tkhd") + 44);
        writeFile(path, bytes);
        const QImage picture = Clip::open(path)->pictureAt(1).pixels();
        EXPECT_EQ(picture.size(), size) << width << " " << isTurned;
        EXPECT_EQ(GreyClip::frameAt(picture, picture.rect().bottomRight()), 10);
    }
}

TEST_F(Clips, countAsMissingWhenCutOffOrForeign)
{
    const QByteArray whole = readFile(path);
    // The playlist below names a clip that does exist, so it has to be refused for what it is and
    // not for a missing target.
    QFile::copy(path, folder.filePath("other.mp4"));
    const QByteArray contents[]{"", whole.left(whole.size() / 2), "ffconcat version 1.0\nfile other.mp4\n",
        Clip::open(path)->pictureAt(0).png()};
    for (const QByteArray& bytes : contents) {
        writeFile(path, bytes);
        EXPECT_FALSE(Clip::open(path)) << bytes.size() << " bytes";
    }
    EXPECT_FALSE(Clip::open(folder.filePath("missing.mp4")));
    EXPECT_FALSE(Clip::open(folder.path()));
}

TEST_F(Clips, playInALayerByTheClockOfItsTree)
{
    const auto layer = std::make_shared<AVPlayerLayer>();
    layer->setFrame({0, 0, 400, 300});
    layer->setBackgroundColor(CGColor::black());
    root->setFrame(layer->frame());
    root->addSublayer(layer);
    // The clip counts from the moment it is played, not from the clock's zero: 1.25 seconds later
    // it shows frame 12, though the clock stands at 2.02.
    clock->advance(0.77);
    layer->play(Clip::open(path));
    clock->advance(1.25);
    EXPECT_EQ(GreyClip::frameAt(tree.picture(), {200, 150}), 12);
    // At 400 points wide the picture is 200 high and lies between 50 and 250, so a point at 40
    // falls on the black background.
    EXPECT_EQ(GreyClip::frameAt(tree.picture(), {200, 40}), -1) << "it keeps its shape";
    EXPECT_NEAR(tree.nextChange(clock->now()) - clock->now(), 0.05, 1e-6);

    layer->play(nullptr);
    EXPECT_EQ(GreyClip::frameAt(tree.picture(), {200, 150}), -1);
    EXPECT_TRUE(std::isinf(tree.nextChange(clock->now())));
}
