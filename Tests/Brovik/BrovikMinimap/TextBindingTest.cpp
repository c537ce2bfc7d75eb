/*
 * Checks the binding that keeps a minimap and a text view in step. The binding supplies the
 * minimap with slices of the text, gathers changes until the next turn of the clock and then asks
 * for the touched tiles again. Scrolling runs both ways, and closed folds are skipped or opened.
 * With 300 lines in a minimap of 600 points, tiles 0, 1 and 2 are in sight, so the list of tiles
 * asked for shows how much each change costs.
 */
#include "BrovikMinimap/TextBinding.h"

#include "BrovikText/Annotations/Folding.h"
#include "Platform/TextSystem/TextOnTrial.h"

using namespace BrovikKit;
using namespace BrovikKit::Minimap;
using namespace BrovikKit::Native::TextView;
using Runs = std::vector<Minimap::Run>;
using testing::ElementsAre;

namespace {

struct MinimapBinding : testing::Test, Platform::TextOnTrial<> {
    MinimapBinding()
        : TextOnTrial(Platform::numberedLines(299))
    {
        minimap.setFrameSize({100, 600});
        binding.emplace(minimap, view);
        // Wraps the provider that the binding has installed, so the binding must exist first. The
        // capture is evaluated before the new provider replaces the old one.
        minimap.setLines([this, bound = minimap.lines()](const std::vector<qsizetype>& numbers) {
            drawn.push_back(numbers.front() / 128);
            return bound(numbers);
        });
        drawn.clear();
    }

    qsizetype startOf(qsizetype line) { return binding->lineIndex().starts()[line]; }
    std::vector<qsizetype> tilesOfNextTurn()
    {
        // Advancing by zero runs what is due in this turn without letting time pass.
        clock->advance(0);
        return std::exchange(drawn, {});
    }

    View minimap;
    std::optional<TextBinding> binding;
    std::vector<qsizetype> drawn;
};

TEST_F(MinimapBinding, handsOutTheBeginningsOfLinesWithTheirColours)
{
    view.setText("ab\r\n" + QString(300, 'c') + "\nd");
    view.setColors({.text = CGColor::black()});
    // Covers "b", the line break and the first "c", so the colour has to be split over two lines.
    // Of the colour pair, the first is used here.
    view.storage().setColor({1, 4}, Platform::Color(CGColor::rgb(1, 0, 0), CGColor::rgb(0, 1, 0)));
    layout.setTemporaryColor({100, 100}, CGColor::rgb(1, 0, 0));
    const Slice expected{{"ab", "", QString(120, 'c'), ""},
        {Runs{{{0, 1}, 0}, {{1, 1}, 1}}, {}, Runs{{{0, 1}, 1}, {{1, 95}, 0}, {{96, 24}, 1}}, {}},
        {{0, 0, 0}, {1, 0, 0}}};
    // The numbers -1 and 3 name no line and yield empty ones, so the answer has as many lines as
    // were asked for.
    EXPECT_EQ(binding->slice({0, -1, 1, 3}), expected);
}

TEST_F(MinimapBinding, redrawsWhatATurnHasChangedOnce)
{
    // A change of colour concerns only the tile of its line: 130 / 128 is tile 1.
    view.storage().setColor({startOf(130), 2}, CGColor::white());
    EXPECT_THAT(tilesOfNextTurn(), ElementsAre(1));
    layout.setTemporaryColor({startOf(10), 2}, CGColor::white());
    EXPECT_THAT(tilesOfNextTurn(), ElementsAre(0));
    view.setSelection({startOf(130), 0});
    type("abc");
    // An edit of the text renews the tiles from the edited one to the end, though no line was
    // added here.
    EXPECT_THAT(tilesOfNextTurn(), ElementsAre(1, 2));
    press("Return");
    EXPECT_THAT(tilesOfNextTurn(), ElementsAre(1, 2));
    EXPECT_EQ(minimap.lineCount(), 301);
    EXPECT_EQ(binding->lineIndex(), Text::LineNumbers(text()));
    view.setPalette(QPalette(Qt::black));
    EXPECT_THAT(tilesOfNextTurn(), ElementsAre(0, 1, 2));
    // With 20,301 lines the minimap passes its limit of 20,000 rows and takes every second line,
    // so even tile 0, far from the edit, shows other lines.
    view.storage().replace({view.storage().length(), 0}, QString(20'000, '\n'));
    EXPECT_THAT(tilesOfNextTurn(), testing::Contains(0)) << "it shows every second line now";
}

TEST_F(MinimapBinding, followsScrollingAndFoldsAndOpensAFoldThatIsClicked)
{
    minimap.onScroll(20.5);
    EXPECT_EQ(minimap.firstVisibleLine(), 20.5);
    // Lines are 16 high, so 24 is one and a half: 20.5 becomes 22.
    view.scrollBy(0, 24);
    EXPECT_EQ(minimap.firstVisibleLine(), 22);

    const double count = minimap.visibleLineCount();
    setFolds(view, {Text::Fold(startOf(24), Range::between(startOf(25), startOf(125)), true)});
    QApplication::processEvents();
    EXPECT_EQ(minimap.visibleLineCount(), count + 100);
    // A click far past the end is held to the text and must not open the fold.
    minimap.onClick(1e30);
    EXPECT_TRUE(isInsideFold(view, startOf(60)));
    minimap.onClick(60.7);
    EXPECT_FALSE(isInsideFold(view, startOf(60)));
    EXPECT_EQ(minimap.visibleLineCount(), count);
}

TEST_F(MinimapBinding, crossesAClosedFoldInBothDirections)
{
    const auto wheel = [this](int lines) {
        QWheelEvent event({50, 50}, {}, {0, -16 * lines}, {}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&minimap, &event);
        return minimap.firstVisibleLine();
    };
    for (const qsizetype before : {0, 1}) { // whole lines, or from one line's end to another's
        setFolds(view, {Text::Fold(startOf(24), Range::between(startOf(25) - before, startOf(125) - before), true)});
        minimap.onScroll(125);
        // Three lines up from 125 would be 122, inside the fold, so the view lands on 24 before
        // it. Three down from 24 lead to 125 behind it.
        EXPECT_EQ(wheel(-3), 24);
        EXPECT_EQ(wheel(3), 125);
        minimap.pageUp();
        EXPECT_EQ(minimap.firstVisibleLine(), 24);
    }

    setFolds(view, {Text::Fold(startOf(24), Range::between(startOf(25), startOf(125)), true)});
    minimap.onScroll(125);
    minimap.show();
    minimap.activateWindow();
    QApplication::processEvents();
    clock->advance(1);
    QTest::mousePress(&minimap, Qt::LeftButton, {}, {50, 255});
    for (const int y : {200, 190}) {
        QTest::mouseMove(&minimap, {50, y});
        EXPECT_EQ(minimap.firstVisibleLine(), 125) << "a drag does not flit from side to side";
    }
    QTest::mouseRelease(&minimap, Qt::LeftButton, {}, {50, 25});
}

TEST_F(MinimapBinding, anyOfTheThreeMayGoFirst)
{
    // Leaves a change waiting for the next turn when the binding goes; it must then do nothing.
    type("a");
    binding.reset();
    minimap.onScroll(50);
    minimap.onClick(50);
    EXPECT_TRUE(tilesOfNextTurn().empty());
    EXPECT_EQ(view.scrollOffset().y, 0);
    EXPECT_EQ(minimap.lines()({0}), Slice::empty());

    auto otherText = std::make_unique<Platform::TextView>();
    // This binding outlives its text view, and so does a change it has not handled yet. The
    // minimap must then get an empty slice.
    binding.emplace(minimap, *otherText);
    otherText->setText("a\nb");
    otherText.reset();
    clock->advance(0);
    minimap.onScroll(1);
    EXPECT_EQ(minimap.lines()({0}), Slice::empty());

    auto otherMinimap = std::make_unique<View>();
    // Here the minimap goes first, while the line index must still follow the text: 300 lines and
    // one Return make 301.
    binding.emplace(*otherMinimap, view);
    otherMinimap.reset();
    press("Return Ctrl+End");
    clock->advance(0);
    EXPECT_EQ(binding->lineIndex().count(), 301);
}

}
