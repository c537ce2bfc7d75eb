/*
 * Plays a flower that becomes a watch, then shows two ways to get from an A to a B. A step number
 * selects both a caption and a phase, and the scene changes its layers when the phase changes, not
 * with each step. The flower and the letter share the stage, so entering a phase fades one out and
 * the other in. The blend and the transition finish through a delayed task, which is cancelled
 * when another phase begins.
 */
#include "OrvaneLayers/Motion/PetalToWatch.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Pictures.h"
#include "OrvaneLayers/Motion/PathSampling.h"
#include "OrvaneLayers/Motion/WatchFlower.h"

namespace Orvane::PetalToWatch {

namespace {

/// Steps of one phase differ in their caption alone.
enum class Phase { flower, letter, blend, transition };
// The index is the step, and the captions are looked up by the same index, so this table and the
// list in `stepCaptions` must stay equally long.
constexpr Phase phases[]{
    Phase::flower, Phase::flower, Phase::letter, Phase::blend, Phase::blend, Phase::transition, Phase::transition};
constexpr int stepCount = std::size(phases);
constexpr int blendStep = 3;

constexpr double pause = 0.9; // for a look at the A before it changes
constexpr double blendTime = 4.6;
constexpr const char* halfwayCaption = "The shape halfway through the blend: tangled, and ugly.";

// A glyph comes with its own origin; centring its bounding box on `center` makes the A and the B
// lie over each other.
CGPath glyphOutline(const QString& letter, double size, CGPoint center)
{
    const CGPath outline = TextOutlines::glyphPath(letter, Face::bold, size);
    const CGPoint shift = center - outline.boundingBox().center();
    return outline.transformed(CGAffineTransform::translation(shift.x, shift.y));
}

QString subpathWord(const CGPath& path)
{
    // A subpath begins with a move, so counting moves counts subpaths. A count beyond the words,
    // such as seven, is written in digits.
    int count = 0;
    for (std::size_t i = 0; i < path.count(); ++i)
        count += path.element(i).verb == CGPath::Verb::move;
    return QStringList{"zero", "one", "two", "three", "four", "five", "six"}.value(count, QString::number(count));
}

QStringList stepCaptions(const CGPath& a, const CGPath& b)
{
    return {
        "A petal becomes a watch: both are Core Graphics paths.",
        "Same structure: every point has a corresponding point, so the shapes blend.",
        "A is " + subpathWord(a) + " subpaths, B is " + subpathWord(b) + ": nothing to match.",
        "Each point of the A moves to the point of the B in the same place in the list: tangled, and ugly.",
        "One opinion: a morph between shapes that have nothing in common never looks good.",
        "So not a morph: a transition. A picture of the before, a picture of the after, blended.",
        "On the Mac, Core Image supplies the effects.",
    };
}

class Scene {
public:
    Scene(const DemoContext& context, const CGRect& stage)
        : root(plainLayer(context.area))
        , flower(stage.center(), stage.height())
        , m_a(glyphOutline("A", stage.height(), stage.center()))
        , m_b(glyphOutline("B", stage.height(), stage.center()))
        , m_blend(PathSampling::morphFrames(m_a, m_b, 360, 60))
        , m_captions(stepCaptions(m_a, m_b))
    {
        root->addSublayer(flower.layer());
        m_letter = addTo(*root, filled(m_a, context.palette.accent));
        m_letter->setOpacity(0);
        m_caption = addTo(*root, captionLine(context, m_captions, {.alignment = Platform::TextAlignment::center}));
    }

    // The scene starts in the flower phase with the letter hidden, so a first call with step 0
    // writes the caption and starts no fades. Steps out of range are clamped.
    void go(int step)
    {
        const Phase before = phases[m_step];
        m_step = std::clamp(step, 0, stepCount - 1);
        if (phases[m_step] != before)
            enter(phases[m_step]);
        writeCaption();
    }

    const CALayerPtr root;
    const WatchFlower flower;

private:
    void enter(Phase phase)
    {
        // A task left over from the previous phase would otherwise change the letter in the middle
        // of this one.
        m_later.cancel();
        m_showsMidpoint = false;
        fadeTo(*flower.layer(), phase == Phase::flower, {.duration = phase == Phase::blend ? 0 : 0.6, .key = "fade"});
        if (phase == Phase::flower)
            return fadeTo(*m_letter, 0, {.duration = 0.4, .key = "fade"});

        // The letter may still carry a morph or a transition towards the B; both go, so that the
        // phase begins with a plain A.
        m_letter->removeAllAnimations();
        m_letter->setPath(m_a);
        // The blended polygon is one outline that crosses itself, and joins former subpaths.
        // Even-odd leaves a region open where it is enclosed twice.
        m_letter->setFillRule(phase == Phase::blend ? FillRule::evenOdd : FillRule::winding);
        fadeTo(*m_letter, 1, {.duration = phase == Phase::letter ? 0.5 : 0.3, .key = "fade", .always = true});
        if (phase == Phase::blend)
            blendToB();
        else if (phase == Phase::transition)
            m_later = Platform::after(pause, [this] { fadeOverTo(m_b, 1.1); });
    }

    void blendToB()
    {
        // The layer's own path is the B from now on; the morph covers it while it plays.
        m_letter->setPath(m_b);
        m_letter->add(
            CAKeyframeAnimation{
                .keyPath = "path", .values = {m_blend.begin(), m_blend.end()}, .timing = delayed(pause, blendTime)},
            "morph");
        // At 0.9 + 4.6 + 0.1 = 5.6 seconds, just after the morph has ended.
        m_later = Platform::after(pause + blendTime + 0.1, [this] { showMidpoint(); });
    }

    void showMidpoint()
    {
        // Frame 30 of 60 is at 30/59 of the time, which the easing turns into about 51 percent of
        // the way.
        fadeOverTo(m_blend[m_blend.size() / 2], 0.6);
        m_showsMidpoint = true;
        writeCaption();
    }

    void fadeOverTo(const CGPath& path, double duration)
    {
        // A CATransition has no values of its own: it blends the layer's old look into its new
        // one, so the path is simply replaced.
        m_letter->add(CATransition{.timing = {.duration = duration}}, "transition");
        m_letter->setPath(path);
    }

    void writeCaption()
    {
        // The flag outlives a move to the next step, which belongs to the same phase. Going back
        // to the blend step then shows the halfway caption again.
        m_caption->setText(m_step == blendStep && m_showsMidpoint ? halfwayCaption : m_captions[m_step]);
    }

    const CGPath m_a;
    const CGPath m_b;
    // Members are initialised in the order of declaration, so the blend and the captions must come
    // after the two outlines they are made from.
    const std::vector<CGPath> m_blend;
    const QStringList m_captions;
    ShapeLayerPtr m_letter;
    TextLayerPtr m_caption;
    int m_step = 0;
    bool m_showsMidpoint = false;
    // The tasks capture a bare `this`. As the last member, the holder is destroyed before the
    // layers and paths that they use.
    Platform::TaskHolder m_later; ///< what the phase does after a while; it ends with the phase
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    // The closures share ownership of the scene, which keeps it alive for as long as the
    // demonstration can be started or stepped.
    const auto scene = std::make_shared<Scene>(context, aboveCaption(context));
    return {
        .layer = scene->root,
        .start = [scene] { scene->flower.bloom(); },
        .steps = stepCount,
        .go = [scene](int step, bool) { scene->go(step); },
    };
}

}
