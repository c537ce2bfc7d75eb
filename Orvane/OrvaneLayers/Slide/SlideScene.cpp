/*
 * Builds the layer tree of one slide in the constructor, then plays, steps and measures it. The
 * words are written first, since the room they leave decides where a demo goes. Everything is laid
 * out in m_size, at most 1280 wide; the root enlarges it, and onStage() turns its places into
 * those on the stage. Layers passed to addStaged() are the ones playEntrance() fades and springs
 * in by their delays. The names of layers matter, because hideWords() chooses by them.
 */
#include "OrvaneLayers/Slide/SlideScene.h"

#include "Core/MediaClock.h"
#include "Core/Parallel.h"
#include "OrvaneLayers/DemoFactory.h"
#include "OrvaneLayers/Kit/Emitters.h"
#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneLayers/Kit/Pictures.h"
#include "OrvaneLayers/Slide/PeriodBar.h"
#include "OrvaneModel/SlideFootnotes.h"

namespace Orvane {

namespace {

// Slides are designed for 16:9 at this width.
constexpr double designWidth = 1280;
constexpr double designAspect = 16.0 / 9;

/// The height of the slide, or that of a 16:9 one where it is taller.
double designHeight(CGSize size)
{
    return std::min(size.height, size.width / designAspect);
}

/// How much of `size` is laid out: what is wider than 16:9 is left to the background.
CGSize usedPart(CGSize size)
{
    // Rounded up so that a stage of 1366 by 768 counts as 16:9: 768 * 16 / 9 is 1365.33, which
    // would leave a sliver at the sides.
    return {std::min(size.width, std::ceil(size.height * designAspect)), size.height};
}

/// A root that fills `size` and has the laid-out part, `zoom` times enlarged, in its middle.
CALayerPtr enlargedRoot(CGSize size, double zoom, const CGColor& background)
{
    // 2560 by 1080 uses 1920 and leaves 320 on each side. At a zoom of 1.5 the bounds then start
    // at x = -213.3, which puts the layout's 0 at 320 on the stage.
    const double side = std::round((size.width - usedPart(size).width) / 2);
    auto root = plainLayer({}, background);
    root->setAnchorPoint({0, 0});
    root->setBounds({{-side / zoom, 0}, size * (1 / zoom)});
    root->setTransform(CATransform3D::scale(zoom, zoom));
    root->setMasksToBounds(true);
    return root;
}

bool opensChapter(const Demo& demo)
{
    return std::holds_alternative<PeriodEntryDemo>(demo);
}

/// A title that is only just too long for one line is set a little smaller, rather than leave a word alone.
double titleSize(const QString& title, double size, double width)
{
    // At a size of 66.6 the limit is 61.9: a title that fits one line at 63 is set at 63, while
    // one that would need 55 keeps 66.6 and wraps.
    const double inOneLine = fittingLineSize(title, Face::bold, size, {width, 2 * size});
    return inOneLine >= 0.93 * size ? inOneLine : size;
}

/// These draw their own titles.
bool showsWords(const Slide& slide)
{
    return !slide.demo || (!opensChapter(*slide.demo) && *slide.demo != Demo(PlainDemo::theEnd));
}

bool coversSlide(const Demo& demo)
{
    return opensChapter(demo) || std::holds_alternative<AppVideo>(demo);
}

// A plain demo counts only if it is listed, so a new one that needs real time has to be added to
// `kinds`.
bool needsRealTime(const Demo& demo)
{
    using enum PlainDemo;
    constexpr std::array kinds{layerSpace, imageTransitions, petalToWatch, openGLLogo, appsStack, toolsAllAlong,
        disneyToSprings, deviceVideos, threadStopped, coldOpen, theEnd, attributeGraph};
    const auto* plain = std::get_if<PlainDemo>(&demo);
    return std::holds_alternative<AppVideo>(demo) || std::holds_alternative<HistoryChartDemo>(demo)
        || (plain && std::ranges::find(kinds, *plain) != kinds.end());
}

}

/// The words of a slide, written from the top down.
struct SlideScene::Words {
    Labels label;
    double margin;
    double width;
    double top; ///< where the next line begins
    double titleSize; ///< as a part of the slide's width
    double delay = 0.05;
};

SlideScene::SlideScene(const Slide& slide, const std::shared_ptr<const ImageLoading>& images, Stage stage)
    : m_palette(themePalette(slide.theme))
    , m_sharpens(slide.effect == Effect::pixelsToSharp)
{
    // A stage of 1920 by 1080 gives 1.5 and a layout of 1280 by 720. A stage narrower than 1280 is
    // laid out at its own size.
    const double zoom = std::max(1.0, usedPart(stage.size).width / designWidth);
    m_size = usedPart(stage.size) * (1 / zoom);
    m_root = enlargedRoot(stage.size, zoom, m_palette.background);
    // The root magnifies what is drawn, so text and pictures need more pixels to stay sharp: a
    // scale of 2 becomes 3 at a zoom of 1.5. This has to come before the scale is handed on.
    stage.scale *= zoom;

    const auto [w, h] = m_size;
    m_root->setName("slide:" + slide.id);
    if (slide.image)
        m_picture = images->image(slide.image->name);

    const double margin = 0.06 * w;
    Words words{.label = {stage.scale},
        .margin = margin,
        .width = w - 2 * margin,
        .top = h - margin - 0.18 * h,
        .titleSize = 0.052};
    if (slide.demo) {
        words.top = h - margin;
        words.titleSize = 0.034;
    } else if (m_picture) {
        // The words end at 0.44 of the width, and addPicture() begins at 0.48.
        words.width = 0.38 * w;
        words.top = h - margin;
        words.titleSize = 0.04;
    }
    addWords(slide, words);
    if (slide.demo)
        addDemo(slide, images, stage, words.top);
    else if (m_picture)
        addPicture(stage);

    if (slide.effect == Effect::confetti) {
        m_confetti = SlideEffects::makeConfetti(m_size, stage.scale);
        m_root->addSublayer(m_confetti);
    } else if (slide.effect == Effect::dotsToGraph) {
        m_overture = DotsToGraph::makeOverture(m_size, stage.scale);
        // At the very back, so that the dots travel behind the words.
        m_root->insertSublayer(m_overture->layer, 0);
    }
    if (slide.period) {
        m_wipe = PeriodBar::make(
            *m_root, *slide.period, m_palette.secondary, slide.demo && opensChapter(*slide.demo), m_size, stage.scale);
    }
}

void SlideScene::addWords(const Slide& slide, Words& words)
{
    const auto [w, h] = m_size;
    // Measures first, as a long text wraps and takes more height. Afterwards `top` is the lower
    // edge of the line just written.
    const auto write = [&](const char* name, const QString& text, const char* font, double size, const CGColor& color) {
        const double height = TextLayer::measure(text, font, size, words.width).height;
        words.top -= height;
        auto line = words.label(text, font, size, color, {words.margin, words.top, words.width, height});
        line->setName(name);
        addStaged(line, words.delay);
    };
    const bool shown = showsWords(slide);
    if (const QString kicker = slide.kicker.value_or(QString()).toUpper(); shown && !kicker.isEmpty()) {
        write("kicker", kicker, Face::medium, 0.016 * w, m_palette.accent);
        words.top -= 0.02 * designHeight(m_size);
        // Kicker, title and subtitle come in at 0.05, 0.17 and 0.29 s; without a kicker the other
        // two start at 0.05 and 0.17.
        words.delay = 0.17;
    }
    if (shown && !slide.title.isEmpty()) {
        write("title", slide.title, Face::bold, titleSize(slide.title, words.titleSize * w, words.width),
            m_palette.title);
        words.top -= 0.03 * designHeight(m_size);
        words.delay += 0.12;
    }
    if (shown && !slide.subtitle.value_or(QString()).isEmpty())
        write("subtitle", *slide.subtitle, Face::regular, 0.022 * w, m_palette.secondary);

    // Also added where the other words are left out, and not staged, so it takes no part in the
    // entrance.
    if (const auto footnote = SlideFootnotes::footnote(slide.id)) {
        auto line = fittedLabel(words.label, *footnote, Face::regular, 0.0115 * w, m_palette.secondary,
            {words.margin, 0.004 * w, 0.88 * w, 0.015 * w}, Platform::TextAlignment::left);
        line->setName("footnote");
        m_root->addSublayer(line);
    }
    if (shown && slide.year) {
        const CGColor color = slide.period ? periodColor(*slide.period) : m_palette.secondary;
        const double height = TextLayer::measure(*slide.year, Face::thin, 0.05 * w, 0.3 * w).height;
        auto badge = words.label(*slide.year, Face::thin, 0.05 * w, color.withAlpha(0.9),
            {w - words.margin - 0.3 * w, h - 0.3 * words.margin - height, 0.3 * w, height},
            Platform::TextAlignment::right);
        badge->setName("year");
        addStaged(badge, 0.5);
    }
}

void SlideScene::addDemo(
    const Slide& slide, const std::shared_ptr<const ImageLoading>& images, const Stage& stage, double top)
{
    const auto [w, h] = m_size;
    const double margin = 0.06 * w;
    // A layout of 1280 by 960 has 240 to spare, half of it below the demo. With words that end at
    // 800 the demo reaches from 196.8 to 657. Long words cannot press it below 0.3 of the design
    // height.
    const double spare = h - designHeight(m_size);
    m_demoArea = coversSlide(*slide.demo)
        ? CGRect{0, 0, w, h}
        : CGRect{margin, margin + spare / 2, w - 2 * margin, std::max(top - spare - 1.3 * margin, 0.3 * (h - spare))};

    // `slide` is the laid-out part in the demo's own coordinates, hence the negative origin.
    DemoContext context{
        .area = m_demoArea,
        .scale = stage.scale,
        .palette = m_palette,
        .picture = m_picture,
        .deckRoot = stage.deckRoot,
        .offScreen = stage.offScreen,
        .slide = {-m_demoArea.minX(), -m_demoArea.minY(), w, h},
        .link = images->text("link.txt"),
        .videoURL = [images](const QString& file) { return images->url(file); },
    };
    // Sized beforehand, so that each call writes to a slot of its own. The source has to bear
    // calls from several threads at once.
    context.extraPictures.resize(slide.extraImages.size());
    Platform::inParallel(int(slide.extraImages.size()),
        [&](int i) { context.extraPictures[i] = images->image(slide.extraImages[i].name); });
    m_demo = makeDemoLayer(*slide.demo, context);
    m_demo->needsRealTime = Orvane::needsRealTime(*slide.demo);
    m_demo->layer->setName("demo");
    if (std::holds_alternative<AppVideo>(*slide.demo))
        m_demo->layer->setZPosition(50); // over the title
    addStaged(m_demo->layer, 0.2);
}

void SlideScene::addPicture(const Stage& stage)
{
    const auto [w, h] = m_size;
    const double margin = 0.06 * w;
    m_pictureLayer = plainLayer({0.48 * w, margin, 0.46 * w, h - 2 * margin});
    m_pictureLayer->setName("picture");
    m_pictureLayer->setContents(m_picture);
    m_pictureLayer->setContentsGravity(ContentsGravity::resizeAspect);
    m_pictureLayer->setContentsScale(stage.scale);
    // Old screens keep their pixels.
    m_pictureLayer->setFilters(
        m_picture.width() >= 700 ? ContentsFilter::linear : ContentsFilter::nearest, ContentsFilter::trilinear);
    m_pictureLayer->setShadow(CGColor::black(), 0.35, 18, {0, -6});
    addStaged(m_pictureLayer, 0.25);
}

void SlideScene::addStaged(const CALayerPtr& layer, double delay)
{
    m_root->addSublayer(layer);
    m_staged.push_back({layer, delay});
}

void SlideScene::playEntrance()
{
    const double now = CACurrentMediaTime();
    for (const Staged& staged : m_staged) {
        staged.layer->add(
            CABasicAnimation{.keyPath = "opacity", .fromValue = 0, .toValue = 1, .timing = delayed(staged.delay, 0.35)},
            "fade");
        springFrom(*staged.layer, "transform.translation.y", -40,
            {.stiffness = 180, .damping = 16, .delay = staged.delay, .key = "spring"});
    }
    // A slide with a demo has no picture layer, so the effect is left out there.
    if (m_sharpens && m_pictureLayer)
        SlideEffects::addSharpenAnimation(*m_pictureLayer, m_picture, now + 0.3);
    if (m_confetti)
        SlideEffects::burstConfetti(*m_confetti, 0.35, 0.5);
    if (m_overture)
        m_overture->start();
    if (m_demo)
        m_demo->start();
    // The whole width of the root, side strips included, so that the wipe clears a wide stage too.
    if (m_wipe)
        PeriodBar::sweep(*m_wipe, m_root->bounds().width(), now);
}

bool SlideScene::advance()
{
    // The demo is used without a test below, so stepCount() must not exceed 1 on a slide that has
    // none.
    if (m_step >= stepCount() - 1)
        return false;
    m_demo->go(++m_step, true);
    return true;
}

bool SlideScene::stepBack()
{
    if (m_step == 0)
        return false;
    m_demo->go(--m_step, false);
    return true;
}

bool SlideScene::fill(double duration)
{
    if (!m_demo || !m_demo->fill)
        return false;
    // Passes the whole root, side strips included, in the coordinates of the demo.
    m_demo->fill(m_root->bounds().offset(-m_demoArea.minX(), -m_demoArea.minY()), duration);
    return true;
}

std::optional<CGRect> SlideScene::demoRect() const
{
    return m_demo ? std::optional(onStage(m_demoArea)) : std::nullopt;
}

std::optional<CGRect> SlideScene::demoFocusRect() const
{
    if (!m_demo || !m_demo->focus)
        return {};
    // The focus is relative to the demo, so it is moved into the layout before it is turned into a
    // place on the stage.
    return onStage(m_demo->focus->offset(m_demoArea.minX(), m_demoArea.minY()));
}

CGRect SlideScene::onStage(const CGRect& rect) const
{
    // Uses what enlargedRoot() set: with bounds from -213.3 and a zoom of 1.5, x = 0 becomes 320.
    // Both axes are scaled alike, so m11 serves for the height too.
    const double zoom = m_root->transform().m11;
    return {(rect.origin - m_root->bounds().origin) * zoom, rect.size * zoom};
}

// Works in two passes: of the root's own layers only the kept names stay, then captions and
// framework strips are hidden at any depth, such as inside a demo. A new layer on the root is
// hidden as well unless its name is added to `kept`.
void SlideScene::hideWords()
{
    const std::function<void(const CALayer&)> hideExplanations = [&](const CALayer& layer) {
        for (const CALayerPtr& child : layer.sublayers()) {
            if (child->name() == "caption" || child->name() == "framework-strip")
                child->setHidden(true);
            else
                hideExplanations(*child);
        }
    };
    const QStringList kept{"demo", "picture", "confetti", "overture"};
    for (const CALayerPtr& layer : m_root->sublayers()) {
        if (!kept.contains(layer->name()))
            layer->setHidden(true);
    }
    hideExplanations(*m_root);
}

}
