/*
 * Plays image transitions between two generated landscapes for as long as the demonstration lives.
 * makeDemo draws both pictures and puts them in a shared Show; its start function launches loop,
 * which plays one filter a turn. Show::play swaps the pictures after each turn, so the next one
 * leads back.
 */
#include "OrvaneLayers/Technique/ImageTransitions.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane::ImageTransitions {

namespace {

// The count is even and the pictures swap every turn, so a given filter runs in the same direction
// each time round.
constexpr const char* filters[]{"CIDissolveTransition", "CICopyMachineTransition", "CIFlashTransition",
    "CIModTransition", "CISwipeTransition", "CIBarsSwipeTransition"};
constexpr int frameCount = 36;
constexpr double playTime = 1.4;
constexpr double turnTime = 2.6;
constexpr double sharpUpToScale = 1; // beyond it the pictures get fewer pixels than the screen, to keep filters quick

struct Show {
    CALayerPtr picture;
    TextLayerPtr caption;
    CGImage from;
    CGImage to;
    Platform::TaskHolder task{};

    // The layer gets the final picture first and the frames play over it, so it rests on the right
    // image afterwards. Without frames the picture changes at once and the caption says so.
    void play(const QString& filter)
    {
        const std::vector<CGImage> frames = SlideEffects::transitionFrames(from, to, filter, frameCount);
        caption->setText(frames.empty() ? filter + " is not available" : filter);
        picture->setContents(to);
        if (!frames.empty())
            picture->add(pictureSequence(frames, {.duration = playTime}), "transition");
        std::swap(from, to);
    }
};

// Takes a weak pointer because Show owns the task: a shared one would make a cycle that keeps both
// alive.
Platform::Task loop(std::weak_ptr<Show> show)
{
    bool awake = true;
    for (std::size_t turn = 0; awake && !show.expired(); ++turn) {
        show.lock()->play(filters[turn % std::size(filters)]);
        awake = co_await Platform::sleep(turnTime);
    }
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const CGRect frame = aboveCaption(context);
    // Scales 1 and 2 both give 1 pixel a point, and scale 3 gives 1.5.
    const CGSize pixels = frame.size * std::clamp(sharpUpToScale, context.scale / 2, context.scale);
    const CGImage first = SamplePicture::landscape(int(pixels.width), int(pixels.height), "Aa", 0);
    const CGImage second = SamplePicture::landscape(int(pixels.width), int(pixels.height), "Zz", 0.35);

    auto root = plainLayer(context.area);
    auto picture = addTo(*root, pictureLayer(frame, first, ContentsGravity::resizeAspect));
    picture->setCornerRadius(8);
    picture->setMasksToBounds(true);
    auto caption = addTo(*root, captionLine(context, {}, {.color = context.palette.title}));
    if (!first || !second)
        return {.layer = root};

    const auto show = std::make_shared<Show>(Show{picture, caption, first, second});
    return {.layer = root, .start = [show] { show->task = loop(show); }};
}

}
