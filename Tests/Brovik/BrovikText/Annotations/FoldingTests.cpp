/*
 * Tests folding in a live view: what is hidden, which requests reach the host and how folds follow
 * edits. Line n begins at offset n * 10, and a row is 16 high, so top() tells how many rows are
 * visible above an offset. Toggling and revealing are reported at once, while a fold opened by an
 * edit is reported when the clock next runs. The last test makes random changes and compares the
 * view with a fresh one given the same text, folds and ghost lines.
 */
#include "AnnotatedView.h"

#include "BrovikText/Observers/ViewDelegates.h"

#include <random>

using namespace BrovikKit::Text;
using namespace BrovikKit::Native::TextView;
using Requests = std::vector<FoldRequest>;

class Folding : public AnnotatedView {
protected:
    // Replaces the folds of the view and collects the requests in the order in which they come.
    void fold(std::vector<Fold> folds)
    {
        setFolds(view, std::move(folds), [this](const FoldRequest& request) { requests.push_back(request); });
    }
    Requests requests;
};

TEST_F(Folding, hidesLinesAndTellsOfEachRequestThatChangesSomething)
{
    // The third fold hides nothing, so it can't be toggled, just like the indices 3 and -1 that
    // don't exist.
    fold({foldOf(0, 1, false), foldOf(2, 5), {20, {25, 0}, false}});
    EXPECT_TRUE(toggleFold(view, 0));
    EXPECT_EQ(top(20), 16);
    EXPECT_FALSE(toggleFold(view, 2) || toggleFold(view, 3) || toggleFold(view, -1) || revealFolded(view, {20, 10}));
    // The end of a hidden range is not inside it, yet revealing that very offset opens the fold,
    // as the next line shows.
    EXPECT_FALSE(isInsideFold(view, 60));
    EXPECT_TRUE(revealFolded(view, {60, 0}));
    EXPECT_FALSE(revealFolded(view, {60, 0}));
    EXPECT_EQ(top(50), 4 * 16);
    EXPECT_EQ(requests, (Requests{ToggleFold{0}, RevealRange{{60, 0}}}));
    // Setting, toggling and revealing count one each. Calls that changed nothing don't count.
    EXPECT_EQ(foldGeneration(view), 3);
}

TEST_F(Folding, anEditOpensAFoldAtOnceAndTheHostHearsOfItLater)
{
    fold({foldOf(1, 4)});
    // Lands inside the hidden 20 to 50, so the fold opens. The edit above then moves the text by
    // 18 before the host has heard anything, and the reported range has to move along.
    storage.replace({35, 0}, "xy");
    storage.replace({0, 0}, "a long line above\n");
    EXPECT_EQ(top(18 + 52), 6 * 16);
    EXPECT_EQ(requests, Requests{});
    clock->advance(0);
    EXPECT_EQ(requests, (Requests{RevealRange{{18 + 35, 2}}}));
}

TEST_F(Folding, aFoldThatLosesItsEndReachesToTheEndOfTheEditedLine)
{
    fold({foldOf(0, 2)});
    // Takes out the hidden end at 30. What is left of two lines joins into one from 20 to 30, and
    // the fold now hides up to there.
    storage.replace({25, 20}, "");
    EXPECT_EQ(folds(view)[0].hidden, (TextRange{10, 20}));
}

TEST_F(Folding, aFoldThatLosesItsLineOpens)
{
    fold({foldOf(1, 3)});
    // The line of the fold gets new text but remains a line, so the fold stays closed. Deleting
    // the line as well is what opens it.
    storage.replace({10, 10}, "new\n");
    EXPECT_TRUE(folds(view)[0].isFolded);
    storage.replace({10, 4}, "");
    EXPECT_EQ(top(30), 3 * 16);
    clock->advance(0);
    EXPECT_EQ(requests, (Requests{RevealRange{{10, 0}}}));
}

TEST_F(Folding, keepsTheSelectionOutOfHiddenText)
{
    view.setText("ab\r\ncd\r\nef");
    fold({{0, {4, 2}, true}});
    // A caret sent into hidden text comes out on the far side, as seen from where it was: from 8
    // before the fold, from 1 behind it. The first lands at 2, in front of the \r\n and not within
    // it.
    EXPECT_EQ(overlay().filterSelection(TextRange{8, 0}, {5, 0}), (TextRange{2, 0}));
    EXPECT_EQ(overlay().filterSelection(TextRange{1, 0}, {5, 0}), (TextRange{6, 0}));
    // A selection that has a length is kept, and the fold is asked to open instead.
    EXPECT_EQ(overlay().filterSelection({}, {4, 1}), (TextRange{4, 1}));
    EXPECT_EQ(requests, (Requests{RevealRange{{4, 1}}}));
}

TEST_F(Folding, theCaretGetsPastAFoldInMidLineBothWays)
{
    const auto observer = observeSelection(view, [](TextRange) {});
    // Hides 4 to 24, so both ends are in the middle of a line and appear side by side. One key
    // press has to cross the whole gap without opening it.
    fold({{0, {4, 20}, true}});
    view.setSelection({24, 0});
    press("Left");
    EXPECT_EQ(view.caret(), 4);
    press("Right");
    EXPECT_EQ(view.caret(), 24);
    press("Down Up Home");
    EXPECT_EQ(view.caret(), 0);
    EXPECT_EQ(requests, Requests{});
}

TEST_F(Folding, isWordedByTheHostWhileItsLinesLive)
{
    struct Host : Fold::LineSource, Fold::Wording {
        void withLineStarts(const std::function<void(std::span<const qsizetype>)>& use) const override
        {
            // The line starts live only during this call, so `use` must not keep the span.
            use(LineNumbers::scan(lines(6)));
        }
        Fold::Words words(qsizetype first, qsizetype last, bool) const override
        {
            return {QString("%1 to %2").arg(first).arg(last)};
        }
    };
    auto source = std::make_shared<Host>();
    fold({foldOf(1, 3)});
    setFoldWording(view, std::make_shared<Host>(), source);
    EXPECT_EQ(wordedFolds(view)[0].chipText, "1 to 3");
    // The view doesn't keep the source alive. Without it the words fall back to those stored in
    // the fold.
    source.reset();
    EXPECT_EQ(foldWords(view, 0)->chipText, "…");
    EXPECT_FALSE(foldWords(view, 1));
}

TEST_F(Folding, placesOnlyFoldsThatShowInAnyOrder)
{
    for (const bool isReversed : {false, true}) {
        // The second fold lies within the hidden lines of the first and must not be placed,
        // whichever comes first in the list.
        std::vector<Fold> list{foldOf(0, 3), foldOf(1, 2), foldOf(4, 5, false)};
        if (isReversed)
            std::ranges::reverse(list);
        fold(list);
        auto placed = placement().folds;
        ASSERT_EQ(placed.size(), 2u);
        // Placements come in no promised order, so they are sorted by row before they are
        // compared.
        std::ranges::sort(placed, {}, [](const auto& fold) { return fold.row.minY(); });
        EXPECT_EQ(placed[0].chip.value().minX(), std::floor(layout.caretRect(9).minX() + 16));
        EXPECT_EQ(placed[1].row.minY(), 16);
        EXPECT_FALSE(placed[1].chip);
    }
}

TEST_F(Folding, leavesTheLayoutOfAFreshViewAfterAnyEdits)
{
    // A fixed seed repeats the same steps, so a failing step number can be found again.
    std::mt19937 random(7);
    const auto place = [&] { return qsizetype(random() % (storage.length() + 1)); };
    const CGRect everything(0, 0, 400, 1e6);
    for (int step = 0; step < 1500; ++step) {
        const qsizetype start = place();
        const TextRange range = TextRange{start, qsizetype(random() % 25)}.clamped(storage.length());
        std::vector<Fold> list = folds(view);
        switch (random() % 6) {
        case 0:
            // Keeps four folds at most. The size never grows here, so the filler is never put in.
            list.resize(std::min<size_t>(list.size(), random() % 5), foldOf(0, 0));
            list.emplace_back(storage.paragraphRange(start - 1).start, range, true);
            fold(list);
            break;
        case 1:
            setGhostLines(view, {{start}, {place()}, {place()}});
            break;
        case 2:
            toggleFold(view, random() % 4);
            break;
        default:
            // Half of the steps get here. The piece can begin or end between \r and \n, so edits
            // also split and join line breaks.
            storage.replace({start, range.length / 2}, QString("ab\ncd\r\n\nefgh").mid(random() % 8, random() % 20));
        }
        // Lays out everything in one go. Whatever the edited view failed to update in its many
        // small steps shows up as a difference.
        Platform::TextView fresh;
        fresh.layoutManager().setSettings(layout.settings());
        fresh.setText(storage.text());
        setFolds(fresh, folds(view));
        setGhostLines(fresh, ghostLines(view));
        const auto summary = [&](Platform::TextView& view) {
            QString rows;
            for (const auto& line : view.layoutManager().fragments(everything))
                rows += QString("%1+%2 ").arg(line.rect.minY()).arg(line.rect.height());
            return rows.toStdString();
        };
        ASSERT_EQ(summary(view), summary(fresh)) << "step " << step;
        // Ghost lines within hidden text must not be placed, and all others must be.
        const auto shown = std::ranges::count_if(
            overlay().ghosts, [&](const GhostLine& ghost) { return !overlay().room.hides(ghost.characterIndex); });
        ASSERT_EQ(std::ssize(overlay().placement(everything).ghosts), shown) << "step " << step;
    }
}
