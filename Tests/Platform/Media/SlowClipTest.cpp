/*
 * Plays a clip whose reader is held back frame by frame, to check what a window shows when
 * decoding is slower than the clock. GatedReader reports each request through the gate's arrived
 * semaphore and then blocks for a permit, while the test moves the clock and hands out permits.
 * Since a new arrival means that the frame before was delivered, the tests need no sleeps. SetUp
 * leaves the reader standing at its first frame.
 */
#include "GreyClip.h"
#include "Media/AVPlayerLayer.h"
#include "Media/Clip.h"
#include "Platform/Layers/LayersOnTrial.h"
#include "Views/LayerView.h"

#include <QSemaphore>
#include <QTemporaryDir>

using namespace Platform;

namespace {

constexpr int patience = 20'000; // milliseconds; only so that a wait fails the test instead of stopping it

/// Where a reader stands until it may deliver a frame.
struct Gate {
    QSemaphore arrived;
    QSemaphore permits;
    // Set once a wait has run out. Later frames then pass without a permit, so a failed test ends
    // after one such wait instead of one for each frame.
    std::atomic<bool> wasWaitedFor = false;
};

class GatedReader final : public VideoReader {
public:
    GatedReader(const QString& path, std::shared_ptr<Gate> gate)
        : m_reader(VideoCodecs::shared()->reader(path))
        , m_gate(std::move(gate))
    {
    }
    std::vector<double> times() const override { return m_reader->times(); }
    int keyFrame(int index) const override { return m_reader->keyFrame(index); }
    QImage frame(int index) override
    {
        m_gate->arrived.release();
        if (!m_gate->wasWaitedFor && !m_gate->permits.tryAcquire(1, patience))
            m_gate->wasWaitedFor = true;
        return m_reader->frame(index);
    }

private:
    std::unique_ptr<VideoReader> m_reader;
    // Shared, because the reader may still stand at the gate after the clip and the fixture have
    // let go of it.
    std::shared_ptr<Gate> m_gate;
};

}

/// A window plays thirty frames, of which the first and the twenty-first are key frames.
class SlowClips : public LayersOnTrial {
protected:
    void SetUp() override
    {
        const QString path = GreyClip::write(folder.filePath("slow.mp4"), 30);
        clip = Clip::open(std::make_unique<GatedReader>(path, gate), Pace::live);
        ASSERT_TRUE(clip && gate->arrived.tryAcquire(1, patience));
        view.resize(64, 32);
        view.root()->addSublayer(layer);
        layer->setFrame({0, 0, 64, 32});
        layer->setBackgroundColor(CGColor::black());
        layer->play(clip);
    }
    void TearDown() override
    {
        EXPECT_FALSE(gate->wasWaitedFor);
        // More permits than there are frames, so that a reader still blocked here can run on and
        // end.
        gate->permits.release(100);
    }

    int shownFrame() { return GreyClip::frameAt(view.grab().toImage(), {9, 9}); }
    /// Lets the reader deliver one frame and begin the next.
    int nextShownFrame()
    {
        gate->permits.release();
        EXPECT_TRUE(gate->arrived.tryAcquire(1, patience));
        return shownFrame();
    }

    QTemporaryDir folder;
    const std::shared_ptr<Gate> gate = std::make_shared<Gate>();
    std::shared_ptr<Clip> clip;
    const std::shared_ptr<AVPlayerLayer> layer = std::make_shared<AVPlayerLayer>();
    LayerView view;
};

TEST_F(SlowClips, showTheirNewestFrameAndCatchUp)
{
    EXPECT_EQ(shownFrame(), -1);
    clock->advance(0.8);
    EXPECT_EQ(shownFrame(), -1);
    // The clock stands at 0.8, so frame 8 is due. The fifth delivery is frame 9, which is kept
    // back, and the reader then asks for frame 10.
    for (const int frame : {0, 3, 6, 8, 8})
        EXPECT_EQ(nextShownFrame(), frame) << "in strides, and never ahead of the clock";
    clock->advance(1.7);
    EXPECT_EQ(shownFrame(), 9) << "which was read ahead";
    // Frame 25 is due at 2.5 seconds, but 10 had been asked for before the clock moved. The reader
    // then skips to key frame 20 instead of decoding all between.
    for (const int frame : {10, 20, 23})
        EXPECT_EQ(nextShownFrame(), frame) << "with a leap to the key frame";
    clock->advance(1);
    EXPECT_EQ(shownFrame(), 23);
    // At 3.5 seconds frame 5 of the second round is due. Frame 25 was already asked for; after it
    // the reader starts again at key frame 0.
    for (const int frame : {25, 0, 3})
        EXPECT_EQ(nextShownFrame(), frame) << "around the end";
}

TEST_F(SlowClips, endWithoutWaitingForTheirReader)
{
    // The fixture's own reference is given up here and the layer's on the next line. No permit has
    // been given, so the clip has to go while its reader is still blocked.
    const std::weak_ptr<Clip> ended = std::exchange(clip, nullptr);
    layer->play(nullptr);
    EXPECT_EQ(shownFrame(), -1);
    EXPECT_TRUE(ended.expired());
}
