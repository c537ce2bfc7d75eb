/*
 * Drives the minimap widget with real mouse, wheel and accessibility events and reads back its
 * pixels. The view asks a line provider for the text of one tile at a time, draws tiles in the
 * background and reports wishes to scroll through callbacks; it leaves its own position to the
 * host. A line is 2 points high and a tile holds 128 lines. Tests therefore finish the background
 * work before they look at new pixels, and look without doing so to see what is shown meanwhile.
 */
#include "BrovikMinimap/View.h"

#include "Core/MediaClock.h"

#include <QAccessible>
#include <QTest>
#include <gmock/gmock.h>

using namespace BrovikKit;
using namespace BrovikKit::Minimap;
using Platform::BackgroundWork;
using testing::ElementsAre;

namespace {

constexpr Colour red{1, 0, 0}, blue{0, 0, 1};

struct MinimapView : testing::Test {
    MinimapView()
    {
        view.resize(100, 300);
        view.setLineCount(100);
        view.setVisibleLines(10, 30);
        // Notes the first line of each request, which identifies the tile, and answers with one
        // coloured word for each line asked for. The colour is read at the time of the call, so a
        // test changes the text's look by setting the member and invalidating.
        view.setLines([this](const std::vector<qsizetype>& numbers) {
            asked.push_back(numbers.front());
            return Slice{QStringList(std::ssize(numbers), "word"), {numbers.size(), {{{0, 4}, 0}}}, {colour}};
        });
        view.onScroll = [this](double line) { scrolls.push_back(line); };
        view.show();
        view.activateWindow();
        QApplication::processEvents();
        // Lets the first drawing run to its end and forgets its requests, so that a test sees only
        // those it causes itself.
        clock->advance(1);
        BackgroundWork::finishAll();
        asked.clear();
    }

    QColor pixel(int x, int y) { return view.grab().toImage().pixelColor(x, y); }
    void drag(QPoint from, QPoint to)
    {
        QTest::mousePress(&view, Qt::LeftButton, {}, from);
        QTest::mouseMove(&view, to);
        QTest::mouseRelease(&view, Qt::LeftButton, {}, to);
    }

    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    // Clock, scope and the members that the callbacks use are declared before the view: they exist
    // when it is built and are destroyed after it.
    Platform::ClockScope scope{clock};
    Colour colour = red;
    std::vector<qsizetype> asked; ///< the first line of each request
    std::vector<double> scrolls;
    View view;
};

TEST_F(MinimapView, asksToScrollForClicksDragsAndTheWheel)
{
    std::vector<double> clicks;
    view.onClick = [&](double line) { clicks.push_back(line); };
    drag({50, 98}, {52, 100}); // still a click
    drag({50, 290}, {50, 290}); // below the text
    drag({50, 30}, {50, 50}); // the viewport, 10 below its top
    drag({50, 120}, {53, 120}); // beside it: it comes to the pointer
    QWheelEvent wheel({50, 50}, {}, {0, -32}, {}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&view, &wheel);
    EXPECT_THAT(clicks, ElementsAre(50, 100));
    EXPECT_THAT(scrolls, ElementsAre(35, 70, 20, 45, 12));
    EXPECT_EQ(view.firstVisibleLine(), 10) << "moving the viewport is up to the host";

    scrolls.clear();
    view.setLineCount(0);
    drag({50, 30}, {50, 30});
    drag({50, 30}, {50, 90});
    EXPECT_TRUE(scrolls.empty());
}

TEST_F(MinimapView, tellsReadersItsPlaceAndTurnsPages)
{
    view.setFirstVisibleLine(60.5);
    QAccessibleInterface& reader = *QAccessible::queryAccessibleInterface(&view);
    EXPECT_EQ(reader.role(), QAccessible::ScrollBar);
    EXPECT_EQ(reader.text(QAccessible::Value), "Minimap, line 61 of 100");
    // A page is the 30 visible lines: 60.5 + 30 is held at 70, and 60.5 - 30 gives 30.5. The
    // current value stays, as the host here does not follow.
    reader.actionInterface()->doAction(QAccessibleActionInterface::increaseAction());
    reader.actionInterface()->doAction(QAccessibleActionInterface::decreaseAction());
    EXPECT_EQ(reader.valueInterface()->currentValue(), 60.5);
    reader.valueInterface()->setCurrentValue(500);
    EXPECT_THAT(scrolls, ElementsAre(70, 30.5, 70));
    view.setLineCount(0);
    EXPECT_EQ(reader.text(QAccessible::Value), "Minimap, line 1 of 0");
}

TEST_F(MinimapView, leavesATileAloneWhoseLinesAreAsTheyWere)
{
    // The provider is asked again, but an equal answer starts no drawing.
    view.invalidate();
    EXPECT_FALSE(view.isDrawing());
    colour = blue;
    view.invalidate();
    view.invalidate(); // the drawing that is under way goes on
    EXPECT_TRUE(view.isDrawing());
    BackgroundWork::finishAll();
    EXPECT_EQ(pixel(5, 0), Qt::blue);
}

TEST_F(MinimapView, drawsOnlyTheTilesNearSightAndThoseOnlyOnce)
{
    view.setLineCount(10'000);
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre(0, 128, 256));
    view.setFirstVisibleLine(11);
    view.setStudioAppearance(Studio::Appearance::light); // as before
    view.invalidate(Range{9000, 5});
    EXPECT_TRUE(asked.empty());
    view.invalidate(Range{130, 1});
    view.setFirstVisibleLine(9970);
    EXPECT_THAT(std::exchange(asked, {}), ElementsAre(128, 75 * 128, 76 * 128, 77 * 128, 78 * 128));
    view.setStudioAppearance(Studio::Appearance::dark);
    EXPECT_EQ(std::exchange(asked, {}).size(), 4);

    view.setMagnification(1.6);
    EXPECT_EQ(view.zoom(), 1.5);
    BackgroundWork::finishAll();
    EXPECT_EQ(pixel(8, 297), Qt::red) << "the last line";
    // At zoom 1.5 a line takes 3 pixels, 2 of ink and 1 of gap, so the last one has ink at 297 and
    // 298.
    EXPECT_NE(pixel(8, 299), Qt::red) << "the gap below it";
}

TEST_F(MinimapView, showsTheLatestPictureAndNeverNoneInBetween)
{
    for (int turn = 1; turn <= 200; ++turn) {
        colour = {0, turn / 255.0, 0};
        view.setLineCount(1000 + turn);
        view.setFirstVisibleLine(turn % 50 == 25 ? 900 : 0); // drops tiles that are being drawn
        if (turn % 10 == 0)
            QApplication::processEvents();
    }
    BackgroundWork::finishAll();
    EXPECT_EQ(pixel(5, 0), QColor(0, 200, 0));

    colour = blue;
    view.setLineCount(50);
    // The new tiles are not drawn yet, and the old picture stays rather than leaving a hole.
    EXPECT_EQ(pixel(5, 0), QColor(0, 200, 0));
    BackgroundWork::finishAll();
    EXPECT_EQ(pixel(5, 98), Qt::blue);
    EXPECT_NE(pixel(5, 100), Qt::blue);

    view.invalidate();
    // Taking the provider away while a drawing is under way must not let its result appear
    // afterwards.
    view.setLines({});
    BackgroundWork::finishAll();
    EXPECT_NE(pixel(5, 98), Qt::blue);
}

TEST_F(MinimapView, aLineProviderMayChangeTheLineCount)
{
    for (const qsizetype count : {0, 20}) {
        // Without a provider, the next call changes the count without any request.
        view.setLines({});
        view.setLineCount(1000);
        view.setLines([&](const std::vector<qsizetype>& numbers) {
            view.setLineCount(count);
            return Slice{QStringList(std::ssize(numbers), "word"), {numbers.size(), {{{0, 4}, 0}}}, {blue}};
        });
        BackgroundWork::finishAll();
        EXPECT_EQ(pixel(5, 38) == Qt::blue, count == 20);
        EXPECT_NE(pixel(5, 40), Qt::blue);
    }
}

TEST_F(MinimapView, mayGoWhileItsTilesAreDrawn)
{
    auto other = std::make_unique<View>();
    // Too short an answer must be accepted as well.
    other->setLines([](auto&) { return Slice{{"fewer lines than were asked for"}}; });
    other->setLineCount(1000);
    const std::weak_ptr<CALayer> layers = other->backingLayer();
    other.reset();
    BackgroundWork::finishAll();
    // Once the work is finished, no job may keep the layers of the destroyed view alive.
    EXPECT_TRUE(layers.expired());
}

TEST_F(MinimapView, washesTheDeepestNodeAndTicksFindings)
{
    // Taken below the last line and outside the viewport, where nothing is painted.
    const QColor plain = pixel(50, 200);
    view.setNodes(
        {{1, {0, 100}, 0}, {2, {50, 5}, 1}, {3, {60, 10}, 1}, {4, {70, 0}, 2}, {5, {100, 3}, 2}, {6, {50, 1}, 2}});
    view.setTrail({1, 2, 3, 4, 5});
    view.setFindings({6, 5, 4, 3, 2});
    EXPECT_EQ(view.focusLines(), (Range{60, 10}));
    EXPECT_THAT(view.findingLines(), ElementsAre(50, 60));
    EXPECT_NE(pixel(50, 121), plain);
    EXPECT_EQ(pixel(50, 140), plain);
    EXPECT_EQ(pixel(95, 101).rgb(), Studio::Palette::light.failure.cgColor().toQColor().rgb());
    view.setTrail({9});
    EXPECT_EQ(pixel(50, 121), plain);
}

}
