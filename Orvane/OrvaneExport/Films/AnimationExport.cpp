/*
 * Plays a slide off screen and hands its frames to writers, either in one go or a frame at a time
 * between sleeps. An export makes one or two runs: where the subject has to be found, a small
 * probe run measures what is drawn, and then the film itself runs with the caller's writers. Each
 * run has its own stage and frame index. Both ways of exporting call `captureFrame` until
 * `isDone`, and `plan` can be read only after the first of these calls, since no run exists before
 * it.
 */
#include "OrvaneExport/Films/FrameMeasurers.h"
#include "OrvaneExport/OffScreenSlide.h"
#include "OrvaneExport/SlideExporter.h"

namespace Orvane {

namespace {

using Failure = SlideExporter::Failure;

struct Order {
    Slide slide;
    std::shared_ptr<const ImageLoading> images;
    CGSize size;
    double scale;
    AnimationTiming timing;
    AnimationView view;
    AnimationWriters writers;

    CGSize pixelSize() const { return {std::round(size.width * scale), std::round(size.height * scale)}; }
};

OffScreenSlide stageFor(const Order& order, const std::optional<AnimationFraming>& framing)
{
    constexpr double longestSide = 16384;
    const auto [width, height] = framing ? framing->frame : order.pixelSize();
    // Written as a negated whole so that a NaN length fails as well.
    if (!(width >= 1 && width <= longestSide && height >= 1 && height <= longestSide))
        throw Failure(Failure::Kind::invalidSize, "A film of that size cannot be made.");
    if (framing)
        return {order.slide, order.images, order.size, *framing};
    return {order.slide, order.images, order.size, order.scale};
}

/// Plays a slide once, a frame at a time, and hands each frame to the writers.
class AnimationRun {
public:
    AnimationRun(const Order& order, const AnimationTiming& timing, const std::optional<AnimationFraming>& framing,
        AnimationWriters writers)
        : m_stage(stageFor(order, framing))
        , m_plan{order.slide.id, std::max(1, m_stage.scene().stepCount()), timing, int(m_stage.pixelSize().width),
              int(m_stage.pixelSize().height), framing}
        , m_writers(std::move(writers))
        , m_showsWords(order.view.showsWords)
    {
        for (const auto& writer : m_writers)
            writer->begin(m_plan);
    }

    const AnimationPlan& plan() const { return m_plan; }
    bool isDone() const { return m_index == m_plan.frameCount(); }

    void captureFrame()
    {
        const AnimationTiming& timing = m_plan.timing;
        // At 30 frames a second and steps of 2 seconds a step has 60 frames: frames 0 to 59 belong
        // to step 0, and frame 60 begins step 1.
        const int step = int(m_index / timing.framesPerStep());
        if (step > m_stage.scene().currentStep()) {
            // The last frame of a step lies before the step's end, here at 59/30 of a second, so
            // the rest has to pass before the scene moves on. Otherwise each step would run short
            // and the film would drift from its timing.
            waitUntil(timing.stepSeconds());
            m_stage.advance();
            m_inStep = 0;
        }
        waitUntil(double(m_index % timing.framesPerStep()) / timing.framesPerSecond());
        if (!m_showsWords) // a scene may have made new ones
            m_stage.hideWords();
        // The frame gets its own index, and from here on `m_index` names the next one, which is
        // what `isDone` below has to see.
        const AnimationFrame frame{m_stage.picture(), m_index++, step};
        for (const auto& writer : m_writers)
            writer->append(frame);
        if (isDone())
            std::ranges::for_each(m_writers, &AnimationFrameWriter::finish);
    }

private:
    // Waits only for the difference from the last moment reached, and stores the new one. Moments
    // within a step therefore have to be asked for in rising order.
    void waitUntil(double inStep) { m_stage.wait(inStep - std::exchange(m_inStep, inStep)); }

    // Has to stay declared before the plan, which reads the step count and the pixel size from it
    // while both are being initialised.
    OffScreenSlide m_stage;
    const AnimationPlan m_plan;
    const AnimationWriters m_writers;
    const bool m_showsWords;
    qint64 m_index = 0; ///< of the next frame
    double m_inStep = 0; ///< seconds since the step began
};

/// A small picture of `area` with a border of background, against which the meter tells what is drawn.
AnimationFraming probeFraming(const CGRect& area)
{
    constexpr double longerSide = 480;
    constexpr double border = 4;
    const double zoom = std::min(1.0, longerSide / std::max(area.width(), area.height()));
    // An area of 960 by 540 gets a zoom of 0.5 and lands at 4, 4 with 480 by 270 pixels, in a
    // frame of 488 by 278. The border keeps the top left pixel, which the meter takes as
    // background, outside the area.
    const CGRect placed{border, border, std::ceil(area.width() * zoom), std::ceil(area.height() * zoom)};
    return {area, zoom, placed, placed.inset(-border).size};
}

/// A film in the making. Where a demonstration does not say what to look at, a small run goes first and finds out.
/// Unless the film is done by then, its writers are cancelled when this goes.
class AnimationExport {
public:
    explicit AnimationExport(Order order)
        : m_order(std::move(order))
    {
    }
    // A copy would share the writers and cancel them a second time.
    AnimationExport(const AnimationExport&) = delete;
    ~AnimationExport()
    {
        if (!m_isDone)
            std::ranges::for_each(m_order.writers, &AnimationFrameWriter::cancel);
    }

    bool isDone() const { return m_isDone; }
    const AnimationPlan& plan() const { return m_run->plan(); }

    void captureFrame()
    {
        if (!m_run)
            searchSubject();
        m_run->captureFrame();
        // The end of the probe is not the end of the film: `film` replaces the run, so `isDone`
        // below asks the new one. Taking the meter away keeps this from happening again when the
        // film itself ends. If nothing was drawn, the whole probed area is the subject.
        if (m_run->isDone() && m_meter)
            film(std::exchange(m_meter, nullptr)->drawnRect().value_or(plan().framing->part));
        m_isDone = m_run->isDone();
    }

private:
    void searchSubject()
    {
        if (std::holds_alternative<AnimationCrop::Slide>(m_order.view.crop))
            return film({});
        // Built only to ask the scene what to look at. A focus it names spares the probe run, and
        // without a demonstration area there is nothing to probe, so the whole slide is filmed.
        const OffScreenSlide probe(m_order.slide, m_order.images, m_order.size, 1);
        const std::optional<CGRect> area = probe.scene().demoRect();
        if (const auto focus = probe.scene().demoFocusRect(); focus || !area)
            return film(focus);

        constexpr int mostProbesPerSecond = 12;
        // Fewer frames make the probe cheaper, while steps of the same length let it pass through
        // the same stretch of time as the film.
        const AnimationTiming timing(
            std::min(m_order.timing.framesPerSecond(), mostProbesPerSecond), m_order.timing.stepSeconds());
        m_meter = std::make_shared<DrawnExtent>();
        // Only the meter is told of this run; the caller's writers get their `begin` with the
        // film.
        m_run.emplace(m_order, timing, probeFraming(*area), AnimationWriters{m_meter});
    }

    /// Without a subject, the whole slide.
    void film(std::optional<CGRect> subject)
    {
        const AnimationView& view = m_order.view;
        std::optional<AnimationFraming> framing;
        if (subject) {
            // A subject comes only from `searchSubject` or the probe it starts, and the slide crop
            // has left before either, so the crop here is a `Demo`. If `fit` finds nothing to
            // show, the framing stays empty and the whole slide is filmed.
            framing = AnimationFraming::fit(*subject, std::get<AnimationCrop::Demo>(view.crop).margin, m_order.size,
                view.pixelSize.value_or(m_order.pixelSize()), view.fitsFrameToPart);
        }
        m_run.emplace(m_order, m_order.timing, framing, m_order.writers);
    }

    const Order m_order;
    std::shared_ptr<DrawnExtent> m_meter; ///< while the subject is searched for
    std::optional<AnimationRun> m_run;
    bool m_isDone = false;
};

// The order and the callback are taken by value because the coroutine goes on after its caller has
// returned.
Platform::Task exportBetweenTurns(Order order, std::function<void(const SlideExporter::AnimationOutcome&)> report)
{
    SlideExporter::AnimationOutcome outcome;
    try {
        AnimationExport film(std::move(order));
        while (!film.isDone()) {
            const bool goesOn = co_await Platform::sleep(0.001);
            if (!goesOn)
                throw Failure(Failure::Kind::cancelled, "The film was cancelled.");
            film.captureFrame();
        }
        outcome = film.plan();
    } catch (...) {
        outcome = std::current_exception();
    }
    // Called after the `try` block, so the export is gone by now and has cancelled the writers of
    // an unfinished film before anyone hears of it.
    report(outcome);
}

}

AnimationPlan SlideExporter::exportAnimation(
    const Slide& slide, const AnimationTiming& timing, const AnimationView& view, const AnimationWriters& writers) const
{
    AnimationExport film({slide, m_images, m_size, m_scale, timing, view, writers});
    while (!film.isDone())
        film.captureFrame();
    return film.plan();
}

Platform::Task SlideExporter::exportAnimationInRealTime(const Slide& slide, const AnimationTiming& timing,
    const AnimationView& view, const AnimationWriters& writers,
    std::function<void(const AnimationOutcome&)> report) const
{
    return exportBetweenTurns({slide, m_images, m_size, m_scale, timing, view, writers}, std::move(report));
}

bool SlideExporter::needsRealTime(const Slide& slide) const
{
    return OffScreenSlide(slide, m_images, m_size, 1).scene().needsRealTime();
}

}
