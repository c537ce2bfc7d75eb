/*
 * Adds a clip's picture for a given time to the frame being built, and tells when the next one is
 * due. `play` stores the clip together with its starting time as a value of the layer, and `show`
 * and `nextFrame` read both back from the node they are handed. The layer's own pointer serves to
 * start and stop the clip.
 */
#include "Media/AVPlayerLayer.h"

#include "Core/MediaClock.h"
#include "Layers/Frames/FrameBuilder.h"
#include "Media/Clip.h"

using namespace Platform;

namespace {

const LayerProperty<std::shared_ptr<const void>> playbackKey{"playback", {}};

struct Playback {
    std::shared_ptr<Clip> clip;
    double begin;
};

const Playback* playbackOf(const LayerNode& node)
{
    // The value has lost its type, so this cast holds only while `play` stores nothing but a
    // `Playback` under the key.
    return static_cast<const Playback*>(node.values.get(playbackKey).get());
}

CGImage pictureOf(const Playback& playback, double time, FrameBuilder& builder)
{
    if (builder.pace() == Pace::exact)
        return playback.clip->pictureAt(time - playback.begin);
    const auto [picture, isBehind] = playback.clip->newestAt(time - playback.begin);
    if (isBehind)
        builder.fallBehind();
    return picture;
}

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const Playback* const playback = playbackOf(node);
    if (const CGImage picture = playback ? pictureOf(*playback, time, builder) : CGImage()) {
        const CGRect bounds = shown.get(CALayer::boundsKey);
        // The smaller ratio wins: 1600 × 800 in bounds of 400 × 400 is zoomed by 0.25 to 400 ×
        // 200.
        const double zoom = std::min(bounds.width() / picture.width(), bounds.height() / picture.height());
        builder.picture(picture, CGRect::around(bounds.center(), picture.size() * zoom));
    }
    builder.addSublayers(node, shown, time);
}

double nextFrame(const LayerNode& node, double time, double lag)
{
    const double below = nextChangeBelow(node, time, lag);
    const Playback* const playback = playbackOf(node);
    // The clip counts from its own beginning, so `begin` is taken off and added again.
    return playback ? std::min(below, playback->begin + playback->clip->nextChange(time - playback->begin)) : below;
}

}

AVPlayerLayer::~AVPlayerLayer()
{
    if (m_clip)
        m_clip->setPlaying(false);
}

const LayerKind& AVPlayerLayer::kind() const
{
    static constexpr LayerKind kind{"AVPlayerLayer", show, nextFrame};
    return kind;
}

// The same clip given again starts over without being stopped, so it is not made to drop what it
// has read ahead.
void AVPlayerLayer::play(std::shared_ptr<Clip> clip)
{
    if (m_clip && m_clip != clip) // the old side of a transition may keep it for a while
        m_clip->setPlaying(false);
    m_clip = std::move(clip);
    if (m_clip)
        m_clip->setPlaying(true);
    set(playbackKey,
        std::shared_ptr<const void>(m_clip ? std::make_shared<Playback>(m_clip, CACurrentMediaTime()) : nullptr));
}
