/*
 * Tests where the tags of the history chart are placed, when a chart that is started twice comes
 * to rest, and which posters of the history slide get a picture. The tag places are computed from
 * plain numbers, the chart runs on a clock moved by hand, and the slide is built whole and
 * searched for its titles.
 */
#include "OrvaneLayers/History/Chart/HistoryChart.h"
#include "../SceneOnTrial.h"
#include "OrvaneLayers/History/Chart/TagPlaces.h"
#include "OrvaneLayers/Slide/SlideScene.h"
#include "OrvaneModel/Talk/StoryDeck.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

struct OnePicture final : ImageLoading {
    CGImage image(const QString& name) const override
    {
        // Any other name gives an empty image, so a title can be collected from a poster only
        // through this one picture.
        return name == "sp-expose.png" ? CGImage(QImage(2, 2, QImage::Format_RGB32)) : CGImage();
    }
    std::optional<QString> text(const QString&) const override { return {}; }
    std::optional<QUrl> url(const QString&) const override { return {}; }
};

/// The first words on each poster that has a picture.
void collectTitles(const CALayer& layer, QStringList& titles)
{
    const auto& parts = layer.sublayers();
    // The picture is looked for two levels down, in the children of the parts, while the title
    // must be a part itself.
    const bool hasPicture = std::ranges::any_of(parts, [](const CALayerPtr& part) {
        return std::ranges::any_of(part->sublayers(), [](const CALayerPtr& child) { return bool(child->contents()); });
    });
    const auto title = std::ranges::find_if(
        parts, [](const CALayerPtr& part) { return dynamic_cast<const TextLayer*>(part.get()) != nullptr; });
    if (hasPicture && title != parts.end())
        titles << static_cast<const TextLayer&>(**title).text();
    for (const CALayerPtr& part : parts)
        collectTitles(*part, titles);
}

}

TEST(TagPlaces, hangBelowTheirPinsWithoutTouching)
{
    struct Case {
        std::vector<double> pins;
        std::vector<double> widths;
        std::vector<TagPlace> places;
    };
    // With 100 across, a tag starts 5 left of its pin and keeps 2 from the next. Pins 30 and 50
    // with widths 40 and 20 put the second at 45, so the first must end at 43 and starts at 3. For
    // pins 30 and 34 that would give 29 - 2 - 40 = -13, so the second goes down to row 1 instead.
    const Case cases[]{
        {{}, {}, {}}, {{10, 50}, {20, 20}, {{5, 0}, {45, 0}}}, // each begins at its pin
        {{90}, {40}, {{60, 0}}}, // left from the edge
        {{30, 50}, {40, 20}, {{3, 0}, {45, 0}}}, // left from the next
        {{30, 34}, {40, 40}, {{25, 0}, {29, 1}}}, // no room beside each other
        {{50}, {300}, {{0, 0}}}, // wider than all
    };
    for (const Case& each : cases)
        EXPECT_EQ(placeTags(each.pins, each.widths, 100, 5, 2), each.places) << "with " << each.pins.size() << " pins";
}

TEST(HistoryChart, aNewStartReplacesTheOneBefore)
{
    SceneOnTrial scene([](const DemoContext& context) { return HistoryChart::makeDemo(context, Period::glass); });
    scene.wait(1.5);
    scene.demo.start();
    // This is 4.2 s after the first start, so an end left over from that one would already have
    // settled the chart.
    scene.wait(2.7);
    EXPECT_FALSE(scene.demo.isSettled());
    scene.wait(0.2);
    EXPECT_TRUE(scene.demo.isSettled());
}

TEST(HistoryOverview, showsAPictureAtItsChapterWhenOthersAreMissing)
{
    const auto& slides = StoryDeck::slides();
    const auto history = std::ranges::find(slides, "history", &Slide::id);
    const SlideScene scene(*history, std::make_shared<OnePicture>(), {.size = {1280, 720}, .scale = 1});
    QStringList titles;
    collectTitles(*scene.rootLayer(), titles);
    EXPECT_EQ(titles.join(", ").toStdString(), "Glass, 3  Glass");
}
