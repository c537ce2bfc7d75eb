/*
 * Plays the slides of the deck that have a scene, step by step and in several window sizes, and
 * checks what holds for all of them: a step looks the same whichever way it is reached, the page
 * is not empty, frames stay finite and texts can be read. SlideOnTrial holds a slide and its
 * clock, and its play method leads through the steps and calls the check at each. Pictures stands
 * in for the image folder, so that the same slide can be tried with all its pictures, with none,
 * or with one missing. A few tests on single slides come first.
 */
#include "Looks.h"
#include "OrvaneLayers/Slide/SlideScene.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "SceneOnTrial.h"
#include "ShownTexts.h"
#include "UnreadableTexts.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

constexpr CGSize wide{1280, 720};
constexpr CGSize laptop{1280, 800};
constexpr CGSize projector{1024, 768};
constexpr CGSize besideNotes{756, 425}; // in a window 1280 wide
constexpr double restTime = 40; // seconds after which every arrival has ended

/// Words that are meant to run out of their frame: those of the cards beside a close-up.
const struct {
    const char* slide;
    int step;
    const char* words;
} cutOnPurpose[]{
    {"attribute-graph", 6, "Text"},
    {"attribute-graph", 7, "Text"},
    {"attribute-graph", 9, "CounterView.body"},
    {"attribute-graph", 9, "a view value"},
    {"attribute-graph", 11, "Core Graphics"},
    {"attribute-graph", 11, "draws the glyphs"},
    {"attribute-graph", 12, "same value, skipped"},
};

/// A folder that has a red picture under every name but one, and a link; or nothing at all.
struct Pictures final : ImageLoading {
    QSize size;
    QString missing;

    explicit Pictures(QSize size = {}, const QString& missing = {})
        : size(size)
        , missing(missing)
    {
    }
    CGImage image(const QString& name) const override
    {
        // The default size is empty, which makes the folder have nothing at all, links included.
        if (size.isEmpty() || name == missing)
            return {};
        QImage pixels(size, QImage::Format_RGB32);
        pixels.fill(Qt::red);
        return CGImage(pixels);
    }
    std::optional<QString> text(const QString&) const override
    {
        return size.isEmpty() ? std::nullopt : std::optional<QString>("https://example.org");
    }
    std::optional<QUrl> url(const QString&) const override { return {}; }
};

/// A whole slide off screen, on a clock moved by hand.
class SlideOnTrial {
    const std::shared_ptr<Platform::HandClock> m_clock = std::make_shared<Platform::HandClock>();
    // The scope stands before the scene and the tree, so that both are made and destroyed while
    // this clock is in force.
    const Platform::ClockScope m_scope{m_clock};

public:
    SlideOnTrial(const Slide& slide, CGSize size, const Pictures& pictures = Pictures())
        : scene(slide, std::make_shared<Pictures>(pictures), {.size = size, .scale = 1, .offScreen = true})
        , m_tree(plainLayer({{}, size}), size, 1)
    {
        m_tree.root()->addSublayer(scene.rootLayer());
        quietly([&] { scene.playEntrance(); });
        wait(0);
    }

    void wait(double seconds)
    {
        // The turn is ended before time passes, so that what the last step has set up begins at
        // the old time and gets the whole wait.
        m_clock->endTurn();
        m_clock->advance(seconds);
    }
    /// Calls `look` at each step, `seconds` after it began.
    void play(double seconds, const std::function<void(int step)>& look)
    {
        // The present step is looked at before the first advance, so a slide with a single step is
        // seen too. The loop starts wherever the scene stands, not always at step 0.
        do {
            wait(seconds);
            look(scene.currentStep());
        } while (scene.advance());
    }
    QImage picture() { return m_tree.picture(); }
    const CALayer& window() const { return *m_tree.root(); }
    const CALayer& demo() const { return *scene.demo()->layer; }

    SlideScene scene;

private:
    Platform::LayerTree m_tree;
};

bool isFinite(const CALayer& layer)
{
    const CGRect frame = layer.frame();
    // One child with an infinite or undefined frame makes the whole tree fail, however deep it
    // lies.
    return std::isfinite(frame.minX()) && std::isfinite(frame.minY()) && std::isfinite(frame.width())
        && std::isfinite(frame.height())
        && std::ranges::all_of(layer.sublayers(), [](const CALayerPtr& child) { return isFinite(*child); });
}

/// How much of `area` differs from the colour of its corner.
double partPainted(const QImage& slide, const CGRect& area)
{
    // Layers count y upwards and pictures downwards, so the top of the area is its maxY taken from
    // the height.
    const QImage part = slide.copy(area.minX(), slide.height() - area.maxY(), area.width(), area.height());
    // The copy is read as one run of pixels, which needs 32 bits for each so that its rows have no
    // padding. The area must not be empty, because the first pixel is the colour compared with.
    const auto* pixels = reinterpret_cast<const QRgb*>(part.constBits());
    const int count = part.width() * part.height();
    return 1 - double(std::count(pixels, pixels + count, pixels[0])) / count;
}

const Slide& slideNamed(const char* id)
{
    // The id must exist in the deck, because the result of the search is used without a check.
    return *std::ranges::find(StoryDeck::slides(), QString(id), &Slide::id);
}

std::vector<Slide> slidesWithScenes()
{
    std::vector<Slide> slides;
    std::ranges::copy_if(
        StoryDeck::slides(), std::back_inserter(slides), [](const Slide& slide) { return slide.demo.has_value(); });
    return slides;
}

}

TEST(UnreadableTexts, areCutOffShortOfWordsOrBelowOthers)
{
    const Labels label{1};
    // The first two words overlap, the third starts 20 from the right edge and is cut off, and the
    // fourth is clear of all. The box below is too small for both of its words.
    const auto slide = plainLayer({0, 0, 200, 100});
    for (const CGPoint corner : {CGPoint{10, 90}, {20, 85}, {180, 50}, {10, 40}})
        slide->addSublayer(label.hanging("Words", Face::helvetica, 20, CGColor::white(), corner));
    slide->addSublayer(label("Two lines", Face::helvetica, 20, CGColor::white(), {100, 0, 60, 24}));
    EXPECT_EQ(unreadableTexts(*slide), (QStringList{"Words over Words", "cut off: Words", "words missing: Two lines"}));
}

TEST(SlideScene, keepsTheAreaOfItsDesignOnEveryScreen)
{
    const Slide& slide = slideNamed("quartz-parts");
    // The rectangle is copied out before the trial, which lives only for this line, is gone.
    const CGRect design = *SlideOnTrial(slide, wide).scene.demoRect();
    const auto scaled = [&](double zoom) { return CGRect(design.origin * zoom, design.size * zoom); };
    // The design is 1280 by 720. At 1280 by 800 the 80 left over are split, 40 on each side. At
    // 2560 by 1080 the height allows a zoom of 1.5, which makes 1920 across and leaves 320 on each
    // side.
    const std::pair<CGSize, CGRect> cases[]{
        {laptop, design.offset(0, 40)},
        {{1920, 1080}, scaled(1.5)},
        {{2560, 1080}, scaled(1.5).offset(320, 0)},
    };
    for (const auto& [size, area] : cases) {
        SlideOnTrial trial(slide, size);
        EXPECT_EQ(QRectF(*trial.scene.demoRect()).toRect(), QRectF(area).toRect()) << size.width;
        EXPECT_EQ(QRectF(trial.scene.rootLayer()->frame()).toRect(), QRect(0, 0, size.width, size.height));
    }
}

TEST(SlideScene, withoutWordsACartoonKeepsThoseOfItsBeat)
{
    SlideOnTrial trial(slideNamed("example-cartoon-appkit-uikit"), wide);
    const QStringList texts = shownTexts(trial.demo());
    trial.scene.hideWords();
    EXPECT_EQ(shownTexts(trial.demo()), texts);
}

namespace Orvane {

// The test library finds this by the namespace of Slide, and prints the id of a failing slide
// instead of its bytes.
static void PrintTo(const Slide& slide, std::ostream* out)
{
    *out << slide.id.toStdString();
}

}

class Scene : public testing::TestWithParam<Slide> {
protected:
    // The tests below use the demo without asking whether there is one. A failure here keeps their
    // bodies from running.
    void SetUp() override { ASSERT_TRUE(SlideOnTrial(GetParam(), besideNotes).scene.demo()); }
};

TEST_P(Scene, showsAStepTheSameWhicheverWayItWasReached)
{
    SlideOnTrial trial(GetParam(), wide, Pictures({64, 40}));
    // Filled once in order from step 0, so that the index is the number of the step.
    std::vector<Looks> steps;
    trial.play(restTime, [&](int) { steps.emplace_back(trial.demo()); });
    const auto compare = [&](const char* way) {
        trial.wait(restTime);
        const int step = trial.scene.currentStep();
        EXPECT_EQ(steps[step].difference(Looks(trial.demo())).toStdString(), "") << way << " to step " << step;
    };
    // Each step back gets the same long rest as on the way forward, so what is compared is the
    // state at rest and not the way there.
    while (trial.scene.stepBack())
        compare("back");
    if (steps.size() > 1) {
        // The scene is back at its first step. Now each step is cut short after 0.1 s, and
        // whatever the interrupted ones leave behind must not show in the last. A single step has
        // nothing to interrupt.
        trial.play(0.1, [](int) {});
        compare("in a hurry");
    }
}

TEST_P(Scene, fillsItsPageWithoutPictures)
{
    SlideOnTrial trial(GetParam(), besideNotes);
    trial.play(restTime, [&](int step) {
        // Only the step chosen for the page must be filled. More than half a percent of its area
        // has to differ from the corner.
        if (step == trial.scene.pageStep()) {
            EXPECT_GT(partPainted(trial.picture(), *trial.scene.demoRect()), 0.005);
        }
    });
}

TEST_P(Scene, standsInATinyWindowWithTinyPicturesOfWhichOneIsMissing)
{
    const auto& extra = GetParam().extraImages;
    // The first of the extra pictures is the missing one. If the slide has none, the empty name
    // leaves all the others in place.
    SlideOnTrial trial(GetParam(), {480, 270}, Pictures({2, 3}, extra.empty() ? QString() : extra.front().name));
    trial.play(0.5, [&](int step) {
        EXPECT_TRUE(isFinite(trial.demo())) << "step " << step;
        EXPECT_GT(partPainted(trial.picture(), trial.window().bounds()), 0) << "step " << step;
    });
}

TEST_P(Scene, canBeReadAtEachStep)
{
    const Pictures none, all({64, 40});
    // The pairs refer to the two folders above, which therefore must outlive the loop.
    const std::pair<CGSize, const Pictures&> cases[]{
        {wide, none}, {laptop, all}, {projector, all}, {besideNotes, none}, {besideNotes, all}};
    for (const auto& [size, pictures] : cases) {
        SlideOnTrial trial(GetParam(), size, pictures);
        const QString where = QString::number(size.width) + " × " + QString::number(size.height);
        trial.play(restTime, [&](int step) {
            // The whole window is searched and not the demo alone, so the words of the slide
            // around it count as well.
            QStringList found = unreadableTexts(trial.window());
            for (const auto& cut : cutOnPurpose) {
                if (cut.slide == GetParam().id && cut.step == step)
                    found.removeIf([&](const QString& finding) { return finding.contains(cut.words); });
            }
            EXPECT_EQ(found.join("\n").toStdString(), "") << qPrintable(where) << ", step " << step;
        });
    }
}

// Names of tests may hold letters, digits and underscores, so the dashes of the ids are replaced.
INSTANTIATE_TEST_SUITE_P(All, Scene, testing::ValuesIn(slidesWithScenes()),
    [](const auto& slide) { return QString(slide.param.id).replace('-', '_').toStdString(); });
