/*
 * Checks the surface that turns a scene of items, overlay marks and bands, and a viewport into
 * layers. The tests apply scenes in turn and look at which layers stay, what a point hits, how
 * often bitmaps are asked for, and which pixels come out. Live edits, guides and hover outlines
 * lie over the scene and have to outlast a new apply(). The fixture's root is flipped, so y runs
 * downwards as it does in the picture.
 */
#include "CACanvas/Surface.h"
#include "Platform/Layers/LayersOnTrial.h"

using namespace CAControls::Canvas;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const CGColor red = CGColor::rgb(1, 0, 0), blue = CGColor::rgb(0, 0, 1);
const CGPath square = CGPath::rect({0, 0, 20, 20});

/// 20 × 20, with its corner at `corner`.
Item item(ID id, CGPoint corner = {}, Content content = Vector{square, red}, std::vector<Item> children = {})
{
    // With the anchor at zero, the position is the corner and not the centre.
    return {
        .id = id, .bounds{0, 0, 20, 20}, .position = corner, .anchorPoint{}, .content = content, .children = children};
}

}

class SurfaceTest : public LayersOnTrial {
protected:
    SurfaceTest()
    {
        root->setFrame({0, 0, 400, 300});
        root->setGeometryFlipped(true);
        surface->setFrame(root->bounds());
        root->addSublayer(surface);
    }
    void apply(const std::vector<Item>& items, const Viewport& viewport = {}) { surface->apply(items, {}, viewport); }
    CALayerPtr layer(ID id) const { return surface->layerForID(id); }
    QRgb pixel(int x, int y) { return tree.picture().pixel(x, y); }

    const std::shared_ptr<Surface> surface = std::make_shared<Surface>();
};

TEST_F(SurfaceTest, keepsLayersByIdWhereverTheirItemsGo)
{
    // The container has layers of its own, so later counts are compared with this one.
    const std::size_t own = surface->itemContainer->sublayers().size();
    apply({item(1), item(2), item(3)});
    const CALayerPtr one = layer(1), two = layer(2), three = layer(3);
    apply({item(2), item(1), item(3)});
    EXPECT_THAT(surface->itemHits({5, 5}), ElementsAre(3, 2, 1)) << "the order of the list is not imposed";

    // Item 2 moves into item 1 with the layer it had, while item 3 is gone and its layer is taken
    // out.
    apply({item(1, {}, Vector{}, {item(2)})});
    EXPECT_EQ(two->superlayer(), one);
    EXPECT_FALSE(layer(3) || three->superlayer());
    // Parent and child change places, and both ids come again further on. If the repeats counted,
    // a layer would end up inside itself.
    apply({item(2, {}, Vector{}, {item(1, {}, Vector{}, {item(2), item(1)})}), item(1)});
    EXPECT_EQ(one->superlayer(), two) << "the first of an id counts";
    EXPECT_THAT(one->sublayers(), IsEmpty());

    // Another kind of content needs another layer. The child's layer is kept and moves over to it.
    apply({item(2, {}, Group{}, {item(1)})});
    EXPECT_NE(layer(2), two);
    EXPECT_EQ(one->superlayer(), layer(2));
    apply({});
    EXPECT_EQ(surface->itemContainer->sublayers().size(), own);
}

TEST_F(SurfaceTest, asksForBitmapsOnlyWhenItHasTo)
{
    QStringList asked;
    surface->displayScale = 2;
    // Key 0 gives an empty image, the case of a bitmap that can't be had.
    surface->imageProvider = [&](std::uint64_t key, double scale) {
        asked.append(QString("%1@%2").arg(key).arg(scale));
        return key == 0 ? CGImage() : CGImage(QImage(1, 1, QImage::Format_RGB32));
    };
    // The empty image is not remembered, so key 0 is asked for twice; key 1 is asked for once.
    for (const std::uint64_t key : {0, 0, 1, 1, 2})
        apply({item(1, {}, Bitmap{key})});
    // Neither zoom asks for a bitmap by itself. The explicit rerender does, at the display scale
    // times the zoom: 2 × 4 = 8.
    apply({item(1, {}, Bitmap{2})}, {.scale = 3});
    surface->setViewport({.scale = 4});
    surface->rerenderBitmaps();
    EXPECT_TRUE(surface->hasBitmaps());
    apply({item(1, {}, Group{})});
    EXPECT_FALSE(layer(1)->contents() || surface->hasBitmaps());
    apply({item(1, {}, Bitmap{2})});
    EXPECT_EQ(asked.join(' '), "0@2 0@2 1@2 2@2 2@8 2@2");
}

TEST_F(SurfaceTest, anImageProviderMayApplyAnotherScene)
{
    const std::size_t own = surface->itemContainer->sublayers().size();
    const std::vector<Item> bitmaps{item(1, {}, Group{}, {item(2, {}, Bitmap{1})}), item(3, {}, Bitmap{2})};
    for (const bool rendersAgain : {false, true}) {
        // No provider while the scene is set up, so the calls that count come from the line under
        // test.
        surface->imageProvider = {};
        apply(rendersAgain ? bitmaps : std::vector<Item>());
        surface->imageProvider = [&](std::uint64_t, double) {
            // Replaces the scene in the middle of the outer call. The scene applied last must win:
            // the outer call may neither bring back items 1 and 2 nor put its bitmap on the new
            // layer 3.
            apply({item(3, {}, Group{})});
            return CGImage(QImage(1, 1, QImage::Format_RGB32));
        };
        rendersAgain ? surface->rerenderBitmaps() : apply(bitmaps);
        EXPECT_FALSE(layer(1) || layer(2) || layer(3)->contents());
        EXPECT_EQ(surface->itemContainer->sublayers().size(), own + 1);
    }
}

TEST_F(SurfaceTest, hitsWhatShowsFromTheFront)
{
    // Items 4 to 6 are hidden, fully clear and scaled to nothing, and item 8 has neither fill nor
    // stroke, so none of them may be hit. Item 7 is an outline without a fill.
    std::vector<Item> items{item(1, {}, Group{}, {item(2, {10, 10})}), item(3), item(4), item(5), item(6),
        item(7, {100, 0}, Vector{.path = square, .stroke = red, .lineWidth = 2}), item(8, {}, Vector{square})};
    items[0].zOrder = 1;
    items[2].isHidden = true;
    items[3].opacity = 0;
    items[4].transform = CGAffineTransform::scale(0, 0);
    apply(items, {.scale = 2, .offset{10, 10}}); // not committed yet
    // The view shows a point at twice its value plus 10, so 60 is 25 in the scene: outside item 1
    // but inside its child. The outline's edge lies at 210; 5.5 short of it still hits, 6.5 does
    // not, and neither does the unfilled inside at 230.
    const std::pair<CGPoint, std::vector<ID>> cases[]{{{15, 15}, {1, 3}}, {{40, 40}, {2, 1, 3}}, {{60, 60}, {2}},
        {{204.5, 30}, {7}}, {{203.5, 30}, {}}, {{230, 30}, {}}};
    for (const auto& [point, hits] : cases)
        EXPECT_EQ(surface->itemHits(point), hits) << point.x;

    // A quarter turn: scene point (x, y) shows at (10 - 2y, 20 + 2x).
    const Viewport turned{2, {10, 20}, 0, 1};
    apply({item(1)}, turned);
    layer(1)->add(CABasicAnimation{.keyPath = "position.x", .toValue = 100, .timing{.duration = 1}}, "slide");
    clock->advance(0.5);
    EXPECT_EQ(surface->presentedViewport(), turned);
    EXPECT_THAT(surface->itemHits({5, 25}), IsEmpty());
    // Halfway through the slide the item is shown at x = 50, which is 20 + 100 = 120 down the
    // view. Hits follow what is shown, so the item's resting place gives none.
    EXPECT_THAT(surface->itemHits({5, 125}), ElementsAre(1));

    surface->records.set(9, *surface->records.find(1));
    surface->records.set(1, std::nullopt);
    EXPECT_THAT(surface->itemHits({5, 125}), ElementsAre(9)) << "the next id of a shared layer";
}

TEST_F(SurfaceTest, placesMarksAndBandsAndMovesOnlyNewOrHighlightedMarks)
{
    const Overlay overlay{
        .marks{{.id = 1, .point{10, 10}, .size = 10, .entrance = true}, {.id = 2, .point{10, 12}, .size = 40}},
        .bands{{BandSpace::document, 1, square}, {BandSpace::view, 2, square}},
    };
    const auto scale = [&](ID id) { return surface->markHosts.at(id)->shownValue("transform.scale.x").valueOr(0.0); };
    surface->apply({}, overlay, {});
    surface->setViewport({2, {100, 50}});
    clock->advance(0);
    // 2 × 10 + 100 = 120 and 2 × 10 + 50 = 70. The mark follows the viewport without a new
    // apply(), and so does the band in document space; the one in view space stays.
    EXPECT_EQ(surface->markHosts.at(1)->position(), CGPoint(120, 70));
    EXPECT_EQ(surface->bandHosts.at(1)->path().boundingBox(), CGRect(100, 50, 40, 40));
    EXPECT_EQ(surface->bandHosts.at(2)->path(), square);
    // Mark 1 reaches 5 from its centre at 70 but is still hit 13 away, so small marks have a
    // larger area to hit. Mark 2 is centred at 74 and reaches to 94, its edge included.
    EXPECT_THAT(surface->markHits({120, 83}), ElementsAre(2, 1));
    EXPECT_THAT(surface->markHits({120, 94}), ElementsAre(2));
    EXPECT_NEAR(scale(1), 0.4, 1e-6);
    EXPECT_EQ(scale(2), 1);

    clock->advance(1);
    surface->setHighlightedMark(1);
    // The same overlay again must not disturb the highlight or replay the entrance.
    surface->apply({}, overlay, {});
    clock->advance(0.06);
    // Halfway from 1 to the highlighted size of 1.3.
    EXPECT_NEAR(scale(1), 1.15, 1e-3);
    surface->setHighlightedMark(2);
    clock->advance(0);
    EXPECT_NEAR(scale(1), 1.15, 1e-3) << "turns back from where it is";
    clock->advance(1);
    EXPECT_NEAR(scale(1), 1, 1e-9);
    EXPECT_NEAR(scale(2), 1.3, 1e-9);

    apply({});
    EXPECT_FALSE(surface->highlightedMark);
    EXPECT_THAT(surface->markContainer->sublayers(), IsEmpty());
    EXPECT_THAT(surface->bandContainer->sublayers(), IsEmpty());
}

TEST_F(SurfaceTest, keepsOutlinesAsWideAtEveryZoom)
{
    // The outlines are set at a zoom of 4 and must be worked out again at 2: a width of 2 becomes
    // 1 in the scene, the dashes 8 and 4 become 4 and 2.
    surface->setViewport({.scale = 4});
    surface->showLive(square, red, {}, {8, 4}, 2);
    surface->showHover(square, red, 3);
    surface->showGuides({100}, {}, blue, 2);
    apply({}, {.scale = 2});
    EXPECT_EQ(surface->liveLayer->get(CAShapeLayer::lineWidthKey), 1);
    EXPECT_THAT(surface->liveLayer->get(CAShapeLayer::lineDashPatternKey), ElementsAre(4, 2));
    EXPECT_EQ(surface->hoverLayer->get(CAShapeLayer::lineWidthKey), 1.5);
    // The guide at 100 shows at 200, and its width of 2 covers the pixels 199 and 200.
    EXPECT_THAT((std::array{pixel(198, 99), pixel(199, 99), pixel(200, 99), pixel(201, 99)}),
        ElementsAre(0, 0xff0000ff, 0xff0000ff, 0));
    surface->showGuides({}, {}, blue, 1);
    EXPECT_FALSE(surface->guidePath());
    surface->endLive();
    EXPECT_FALSE(surface->isLive() || surface->livePath());
    EXPECT_TRUE(surface->isShowingHover());
}

TEST_F(SurfaceTest, showsLiveEditsAcrossScenesAndPutsAllBack)
{
    std::vector<Item> items{item(1), item(2, {30, 0}), item(3, {60, 0})};
    items[2].isHidden = true;
    apply(items);
    // The matrix set next takes the place of this offset for both items: item 1 is back at 0 and
    // item 2 goes from 30 to 60. The unknown id 99 does no harm.
    surface->setLiveOffset({1, 2}, 5, 0);
    surface->setLiveMatrix({2, 99}, CGAffineTransform::scale(2, 2));
    // Stands in for items 1 and 3, which are not drawn while it shows.
    surface->showLiveGradient({CGPath::rect({100, 100, 50, 50}), {110, 110}, {140, 110}, red, blue}, {1, 3});
    surface->showCopy({items[0]}, {0, 100});
    const CALayerPtr copy = surface->copyLayer->sublayers().at(0);
    // The same items at another offset move the copy that is there instead of making a new one.
    surface->showCopy({items[0]}, {0, 200});
    apply(items);
    EXPECT_EQ(layer(1)->frame(), CGRect(0, 0, 20, 20));
    EXPECT_EQ(layer(2)->frame(), CGRect(60, 0, 40, 40));
    EXPECT_THAT(surface->copyLayer->sublayers(), ElementsAre(copy));
    // Beyond its two ends at 110 and 140 the gradient goes on in the end colours, but not past the
    // path's edge at 150.
    EXPECT_THAT((std::array{pixel(5, 5), pixel(5, 205), pixel(105, 140), pixel(145, 105), pixel(155, 105)}),
        ElementsAre(0, 0xffff0000, 0xffff0000, 0xff0000ff, 0));
    EXPECT_THAT(surface->itemHits({5, 205}), IsEmpty());

    surface->endLive();
    EXPECT_FALSE(surface->isLive());
    EXPECT_THAT(surface->shownCopyKey(), IsEmpty());
    // Item 3 was hidden before the edit and has to stay so.
    EXPECT_THAT((std::array{pixel(5, 5), pixel(35, 5), pixel(65, 5), pixel(5, 205), pixel(105, 140)}),
        ElementsAre(0xffff0000, 0xffff0000, 0, 0, 0));
}

TEST_F(SurfaceTest, survivesNumbersThatMakeNoSense)
{
    constexpr double infinity = std::numeric_limits<double>::infinity();
    const CGColor ink = CGColor::black();
    const CGPath circle = CGPath::circle({20, 20}, 10);
    QImage pixels(4, 4, QImage::Format_RGB32);
    pixels.fill(Qt::red);
    surface->imageProvider = [pixels](std::uint64_t, double) { return CGImage(pixels); };
    // Each value goes through sizes, dashes, positions, transforms, the stage and then the zoom as
    // well.
    for (const double odd : {0.0, -1.0, 1e-300, 1e300, infinity, std::nan("")}) {
        const std::vector<Item> items{
            {.id = 1, .content = Vector{.path = circle, .stroke = ink, .lineWidth = odd}},
            {.id = 2, .content = Vector{.path = circle, .stroke = ink, .lineDash{odd, odd}}},
            {.id = 3, .content = Vector{.path = circle, .stroke = ink, .lineDash{2, 2}, .lineDashPhase = odd}},
            {.id = 4, .content = Vector{CGPath::circle({20, 20}, odd), ink, ink}},
            {.id = 5, .position{odd, 0}, .content = Vector{circle, ink, ink}},
            {.id = 6, .bounds{0, 0, odd, odd}, .content = Bitmap{1}},
            {.id = 7, .bounds{0, 0, 9, 9}, .transform{odd, 0, 0, odd}, .content = Bitmap{1}},
        };
        const Overlay overlay{.marks{{.size = odd, .fill = ink, .stroke = ink}},
            .bands{{.space = BandSpace::document, .path = circle, .stroke = ink, .lineDash{4, 4}}}};
        surface->setStage(
            Stage{ink, Checker{ink, odd}, Page{.colour = ink, .size{30, 30}, .squares = Squares{ink, odd}}});
        surface->showLive(circle, ink, {}, {4, 4}, 1);
        surface->showLiveGradient({circle, {}, {odd, odd}, ink, ink}, {});
        for (const double zoom : {1.0, odd}) {
            surface->apply(items, overlay, {zoom});
            surface->itemHits({20, 10});
            // The stage and the outlines are black and the bitmaps red, so the far corner shows
            // whether a bitmap has spread over it or the stage has gone missing.
            EXPECT_EQ(pixel(399, 299), qRgb(0, 0, 0)) << odd << " at a zoom of " << zoom;
        }
    }
}
