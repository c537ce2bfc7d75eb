/*
 * Plays video clips one step at a time, each with its sentence. The four public functions supply a
 * list of clips with captions, and the local makeDemo puts a Stage behind the callbacks of the
 * DemoLayer. A Stage owns the video layer and the caption; its constructor shows the first
 * sentence, and no clip is opened until `show` runs. Where a clip can't be opened, the sentence
 * stays and names the file.
 */
#include "OrvaneLayers/Pipeline/DeviceVideos.h"

#include "Media/AVPlayerLayer.h"
#include "Media/Clip.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::DeviceVideos {

namespace {

constexpr double deviceRatio = 605.0 / 417;

struct Beat {
    QString file;
    QString caption;
};

// Holds the state that the steps share. It works in two layouts: a clip above its caption, or a
// clip over the whole slide with the caption lying on it.
class Stage {
public:
    /// `ratio` is the clips' width to their height.
    Stage(const DemoContext& context, std::vector<Beat> beats, bool fullSlide, double ratio)
        : m_videoURL(context.videoURL)
        , m_beats(std::move(beats))
        , m_offScreen(context.offScreen)
        , m_fullSlide(fullSlide)
    {
        const auto [w, h] = context.area.size;
        layer = plainLayer(context.area, fullSlide ? std::optional(context.palette.background) : std::nullopt);

        // As high as the layout allows, unless that makes it wider than the area. With a ratio of
        // 4 in an area of 1600 by 900, 702 high would mean 2808 wide, so the clip becomes 1600 by
        // 400.
        const double width = std::min((fullSlide ? h : 0.78 * h) * ratio, w);
        const double height = width / ratio;
        video->setName("video");
        video->setFrame({(w - width) / 2, fullSlide ? (h - height) / 2 : 0.2 * h, width, height});
        video->setBackgroundColor(CGColor::black());
        video->setCornerRadius(fullSlide ? 0 : 0.012 * h);
        video->setMasksToBounds(true);
        layer->addSublayer(video);

        // Added after the video and before the first caption, so that it lies above the one and
        // below the other. It has no size until a clip is shown.
        if (fullSlide && m_offScreen) {
            m_backing = addTo(*layer, plainLayer({}, context.palette.background.withAlpha(0.92)));
            m_backing->setName("caption"); // it goes where the words go
        }
        // On a full slide the band overlaps the clip; otherwise it ends at 0.17 of the height,
        // below the clip, which starts at 0.2.
        m_band = fullSlide ? CGRect{0.06 * w, 0.01 * h, 0.88 * w, 0.09 * h} : CGRect{0, 0.01 * h, w, 0.16 * h};
        m_label = {context.scale};
        m_color = context.palette.title;
        say(m_beats.front().caption);
    }

    // Opens the clip of a step and decides what becomes of its sentence. Out-of-range steps are
    // clamped to the nearest beat.
    void show(int step)
    {
        const Beat& beat = m_beats[std::clamp(step, 0, int(m_beats.size()) - 1)];
        // Two things can leave `clip` null: no address for the file, or a clip that does not open.
        // Both lead to the longer sentence below.
        const std::optional<QUrl> url = m_videoURL(beat.file);
        const auto pace = m_offScreen ? Platform::Pace::exact : Platform::Pace::live;
        const auto clip = url ? Platform::Clip::open(url->toLocalFile(), pace) : nullptr;
        video->play(clip);
        const QString note = m_offScreen ? " (The clip plays in the app: %1.)" : " (The clip is missing: %1.)";
        say(clip ? beat.caption : beat.caption + note.arg(beat.file));
        // With a clip on a full slide, an off-screen page keeps the words and darkens what is
        // behind them, while the live app hides them. In the smaller layout neither branch
        // applies, and the caption stays as it is.
        if (clip && m_backing)
            darkenBehindCaption();
        else if (clip && m_fullSlide)
            m_caption->setOpacity(0);
    }

    CALayerPtr layer;
    const std::shared_ptr<AVPlayerLayer> video = std::make_shared<AVPlayerLayer>();

private:
    /// In smaller type where the band would not hold it.
    void say(const QString& text)
    {
        const double size = fittingSize(text, Face::medium, std::max(12.0, 0.019 * m_band.width()), m_band.size);
        // A new label for each text, as its size depends on the text. It also starts visible, so
        // an opacity of 0 from an earlier step is not carried over.
        if (m_caption)
            m_caption->removeFromSuperlayer();
        m_caption = m_label.caption(text, Face::medium, size, m_color, m_band, Platform::TextAlignment::center);
        layer->addSublayer(m_caption);
    }

    /// The clip may be as light as the words.
    void darkenBehindCaption()
    {
        const double size = m_caption->fontSize();
        // Measured at the band's width, so that the height counts the wrapped lines. The strip
        // hangs from the top of the band, as wide as the slide, and reaches half a type size
        // beyond the text above and below.
        const double height = TextLayer::measure(m_caption->text(), Face::medium, size, m_band.width()).height;
        const CGRect lines{0, m_band.maxY() - height, layer->bounds().width(), height};
        quietly([&] { m_backing->setFrame(lines.inset(0, -0.5 * size)); });
    }

    decltype(DemoContext::videoURL) m_videoURL;
    std::vector<Beat> m_beats;
    bool m_offScreen;
    bool m_fullSlide;
    CGRect m_band; ///< of the caption
    Labels m_label{};
    CGColor m_color;
    TextLayerPtr m_caption;
    CALayerPtr m_backing; ///< of a caption that lies on its clip
};

DemoLayer makeDemo(const DemoContext& context, const std::vector<Beat>& beats, bool fullSlide, double ratio)
{
    // The callbacks below share ownership of the stage, which keeps it alive after this function
    // returns.
    const auto stage = std::make_shared<Stage>(context, beats, fullSlide, ratio);
    return {
        .layer = stage->layer,
        .start = [stage] { stage->show(0); },
        .steps = int(beats.size()),
        .go = [stage](int step, bool) { stage->show(step); },
        .focus = fullSlide ? std::optional(stage->video->frame()) : std::nullopt,
    };
}

}

DemoLayer makeColdOpen(const DemoContext& context)
{
    const std::vector<Beat> beats{
        {"replay-mac.mp4",
            "The Mac. Top row: AppKit. Bottom row: SwiftUI. The main thread is blocked while the square is lit. The "
            "red bar is how long a dot has stood still."},
        {"replay-ipad.mp4", "The iPad Pro, the same test. Nothing freezes."},
    };
    // The clips are four times as wide as they are high.
    return makeDemo(context, beats, false, 4);
}

DemoLayer makeDevices(const DemoContext& context)
{
    const std::vector<Beat> beats{
        {"ipad-blocked-swiftui.mp4",
            "SwiftUI. The main thread is blocked while the blue square shows. The dot keeps going."},
        {"ipad-blocked-uikit.mp4",
            "UIKit, the same block. The dot keeps going at the same speed: 816 px/s, against 817 for SwiftUI."},
        {"ipad-suspend-swiftui.mp4",
            "SwiftUI again, but its own thread is stopped, not the main one. Now the dot waits 450 to 483 ms."},
    };
    return makeDemo(context, beats, false, deviceRatio);
}

DemoLayer makeThreadStopped(const DemoContext& context)
{
    const std::vector<Beat> beats{
        {"ipad-suspend-swiftui.mp4",
            "SwiftUI on the iPad. Its own thread is stopped, the main thread is free. The dot waits 450 to 483 ms."},
        {"ipad-suspend-uikit.mp4", "UIKit, the same stop. Nothing happens to the dot: 816 px/s, as before."},
        {"iphone-suspend-swiftui.mp4", "SwiftUI on the iPhone 17 Pro Max, the same stop. The dot waits 467 to 500 ms."},
    };
    return makeDemo(context, beats, false, deviceRatio);
}

DemoLayer makeAppVideo(const DemoContext& context, AppVideo video)
{
    const QString caption = video == AppVideo::labels
        ? "Ten labels: the view, the X-ray of the layers SwiftUI built for them, the code, and a count of the layers."
        : "A clock drawn by SwiftUI. Change the hour, and 3 of its 18 parts are drawn again, in purple.";
    // A single beat, so the demo has one step.
    return makeDemo(context, {{fileName(video), caption}}, true, appVideoAspectRatio);
}

}
