#include "OrvaneLayers/DemoFactory.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "SceneOnTrial.h"
#include "UnreadableTexts.h"

#include <gtest/gtest.h>
#include <set>

using namespace Orvane;

namespace {

/// All that a tree would show at rest: the model of each layer, whatever still loops on it.
void collect(const CALayer& layer, std::vector<LayerValues>& values)
{
    values.push_back(layer.values());
    for (const CALayerPtr& child : layer.sublayers())
        collect(*child, values);
}

/// The first thing in which two trees at rest differ, or nothing.
std::string difference(const std::vector<LayerValues>& first, const std::vector<LayerValues>& second)
{
    if (first.size() != second.size())
        return std::to_string(first.size()) + " layers, then " + std::to_string(second.size());
    for (std::size_t i = 0; i < first.size(); ++i) {
        for (const LayerValues::Entry& entry : first[i].entries()) {
            if (second[i].value(*entry.property) != entry.value)
                return std::string(entry.property->name.data()) + " of layer " + std::to_string(i);
        }
    }
    return {};
}

bool isFinite(const CALayer& layer)
{
    const CGRect frame = layer.frame();
    return std::isfinite(frame.minX()) && std::isfinite(frame.minY()) && std::isfinite(frame.width())
        && std::isfinite(frame.height())
        && std::ranges::all_of(layer.sublayers(), [](const CALayerPtr& child) { return isFinite(*child); });
}

std::vector<Slide> slidesWithScenes()
{
    std::vector<Slide> slides;
    for (const Slide& slide : StoryDeck::slides()) {
        if (slide.demo && makeDemoLayer(*slide.demo, SceneOnTrial::context()))
            slides.push_back(slide);
    }
    return slides;
}

}

TEST(UnreadableTexts, areCutOffOrBelowOthers)
{
    const Labels label{1};
    const auto slide = plainLayer({0, 0, 200, 100});
    for (const CGPoint corner : {CGPoint{10, 90}, {20, 85}, {180, 50}, {10, 40}})
        slide->addSublayer(label.hanging("Words", Face::helvetica, 20, CGColor::white(), corner));
    EXPECT_EQ(unreadableTexts(*slide), (QStringList{"Words over Words", "cut off: Words"}));
}

class Scene : public testing::TestWithParam<Slide> {
protected:
    SceneOnTrial onTrial(const DemoContext& context = SceneOnTrial::context()) const
    {
        return SceneOnTrial([&](const DemoContext& area) { return *makeDemoLayer(*GetParam().demo, area); }, context);
    }
};

TEST_P(Scene, showsAStepTheSameWhicheverWayItWasReached)
{
    SceneOnTrial scene = onTrial();
    std::vector<std::vector<LayerValues>> steps(scene.demo.steps);
    for (int step = 0; step < scene.demo.steps; ++step) {
        if (step > 0)
            scene.go(step);
        scene.wait(40);
        collect(*scene.demo.layer, steps[step]);
        EXPECT_TRUE(isFinite(*scene.demo.layer)) << "step " << step;
        EXPECT_FALSE(scene.picture().isNull());
    }
    for (int step = scene.demo.steps - 2; step >= 0; --step) {
        std::vector<LayerValues> back;
        scene.goAndRest(step, false);
        collect(*scene.demo.layer, back);
        EXPECT_EQ(difference(steps[step], back), "") << "back at step " << step;
    }
}

TEST_P(Scene, standsInSmallAndWideAreasAndWithTinyPictures)
{
    DemoContext context = SceneOnTrial::context({480, 160});
    QImage dot(2, 3, QImage::Format_RGB32);
    dot.fill(Qt::red);
    context.picture = CGImage(dot);
    context.extraPictures = {CGImage(dot)};
    context.link = "https://example.org";
    SceneOnTrial scene = onTrial(context);
    for (int step = 0; step < scene.demo.steps; ++step)
        scene.go(step).wait(1);
    EXPECT_TRUE(isFinite(*scene.demo.layer));
    EXPECT_FALSE(scene.picture().isNull());
}

TEST_P(Scene, canBeReadAtEachStep)
{
    // Slides on which something is meant to cover words.
    const std::set<QString> coverWords{};
    if (coverWords.contains(GetParam().id))
        GTEST_SKIP();
    for (const CGSize size : {CGSize{786, 299}, {1126, 430}, {1690, 645}}) {
        SceneOnTrial scene = onTrial(SceneOnTrial::context(size));
        for (int step = 0; step < scene.demo.steps; ++step) {
            if (step > 0)
                scene.go(step);
            scene.wait(40);
            EXPECT_EQ(unreadableTexts(scene.slide()).join("\n").toStdString(), "") << size.width << ", step " << step;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(All, Scene, testing::ValuesIn(slidesWithScenes()),
    [](const auto& slide) { return QString(slide.param.id).replace('-', '_').toStdString(); });
