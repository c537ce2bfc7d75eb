/*
 * Tests what is drawn around the text: the caret, the matching bracket, marks for whitespace,
 * indent guides and the mark that shows where a jump landed. Drawing is mostly judged by pixels,
 * with changedBy() taking a picture before and after a change and returning the rectangle around
 * the difference. Blinking and fading follow the clock of the trial, which moves only when a test
 * advances it. Searching, scanning and timing are also tested by themselves, without a view.
 */
#include "BrovikText/Aids/BracketMatch.h"
#include "BrovikText/Aids/Cursor.h"
#include "BrovikText/Aids/IndentGuideView.h"
#include "BrovikText/Aids/Landing.h"
#include "BrovikText/Aids/WhitespaceMarks.h"
#include "Platform/TextSystem/TextOnTrial.h"

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Platform::TextRange;
using Trial = Platform::TextOnTrial<>;

namespace {

const Color red = CGColor::hex(0xFF0000);

/// Around the pixels of the view that `change` makes different.
QRect changedBy(Trial& trial, const std::function<void()>& change)
{
    const QImage before = trial.view.grab().toImage();
    change();
    const QImage after = trial.view.grab().toImage();
    // Starts out empty and stays so if no pixel differs, which callers compare with QRect().
    // Uniting with an empty rectangle adds nothing. The loops follow the later picture, so the
    // view must not grow in between.
    QRect changed;
    for (int y = 0; y < after.height(); ++y) {
        for (int x = 0; x < after.width(); ++x)
            changed |= before.pixel(x, y) != after.pixel(x, y) ? QRect(x, y, 1, 1) : QRect();
    }
    return changed;
}

}

TEST(Cursor, takesItsShapeFromTheCharacterAndTheTextOfTheLine)
{
    Platform::FoldsOnTrial folds;
    folds.roomAt = 0;
    Trial trial("a\tb \u05D0\u05D1 c\n");
    trial.layout.setDelegate(&folds);
    trial.layout.invalidate({0, 1});
    // The caret is shown first and the blink step then takes it away, so the changed pixels are
    // the caret itself.
    const auto caretAt = [&](qsizetype offset, Text::CursorShape shape) {
        trial.view.setSelection({offset, 0});
        showCursor(trial.view, shape, true, red);
        return changedBy(trial, [&] { stepCursorBlink(trial.view); });
    };
    using enum Text::CursorShape;
    EXPECT_EQ(caretAt(0, bar), QRect(5, 0, 2, 16));
    EXPECT_EQ(caretAt(1, underline), QRect(13, 14, 20, 2));
    // Offset 9 is the empty line behind the break. There is no character to cover, and the block
    // still gets a width.
    EXPECT_EQ(caretAt(9, block), QRect(5, 48, 8, 16));
    // Offset 4 is a Hebrew letter, read from right to left, so the bar stands at the right edge of
    // what the block covers.
    EXPECT_NEAR(caretAt(4, bar).left(), caretAt(4, block).right(), 1);
    trial.layout.setDelegate(nullptr);
}

TEST(Cursor, blinksByItselfOrForTheHost)
{
    Trial trial("ab");
    // Read before the cursor is shown, because removeCursor() has to give this colour back.
    const Color own = trial.view.colors().caret;
    showCursor(trial.view, Text::CursorShape::bar, true, red);
    trial.clock->advance(0.6);
    EXPECT_FALSE(isCursorVisible(trial.view));
    // Moving the caret makes it visible at once, even in the dark half of a blink.
    trial.press("Right");
    EXPECT_TRUE(isCursorVisible(trial.view));

    // From here on time alone no longer changes the caret; the host has to step it.
    setCursorDrivenByHost(trial.view, true);
    trial.clock->advance(0.6);
    EXPECT_TRUE(isCursorVisible(trial.view) && !isCursorBlinking(trial.view));
    showCursor(trial.view, Text::CursorShape::block, false, red);
    stepCursorBlink(trial.view);
    EXPECT_TRUE(isCursorVisible(trial.view));
    // This selects a character, and no caret is shown beside a selection.
    trial.press("Shift+Right");
    EXPECT_FALSE(isCursorVisible(trial.view));

    setCursorDrivenByHost(trial.view, false);
    EXPECT_TRUE(isCursorBlinking(trial.view));
    trial.window.hide();
    EXPECT_FALSE(isCursorBlinking(trial.view));
    removeCursor(trial.view);
    EXPECT_EQ(trial.view.colors().caret, own);
}

TEST(BracketMatch, findsThePartner)
{
    using Match = Text::BracketMatch;
    // Puts the partner exactly `distance` units away, to try both sides of the search limit of
    // 10,000.
    const auto far = [](int distance) { return QString('(' + QString(distance - 1, ' ') + ')'); };
    // The bracket before the caret comes first, and if it has no partner the one behind is not
    // tried: ")()" at 1 finds nothing. Brackets of other kinds are not counted, so "( [ ) ]" still
    // pairs 0 with 4.
    const std::tuple<QString, qsizetype, std::optional<Match>> cases[]{
        {"(a)", 3, Match{0, 2}},
        {"(a)", 0, Match{0, 2}},
        {"(a)", 4, {}},
        {"(a)", -1, {}},
        {"", 0, {}},
        {")()", 1, {}},
        {"( [ ) ]", 0, Match{0, 4}},
        {"((x)", 0, {}},
        {"{{}{}}", 6, Match{0, 5}},
        {"<a>", 0, {}},
        {far(10'000), 0, Match{0, 10'000}},
        {far(10'001), 0, {}},
        {far(10'001), 10'002, {}},
    };
    for (const auto& [text, caret, match] : cases)
        EXPECT_EQ(Match::find(text, caret), match) << text.left(10).toStdString() << " at " << caret;

    // Location and length: the first covers the quoted bracket at 1 to 3, the second the one at 7.
    // With the caret at 8 the inert bracket before it is passed over and the one behind it is
    // used.
    const TextRange inert[]{{1, 3}, {7, 1}};
    const auto isInert = [&](qsizetype location) { return Match::rangesContain(inert, location); };
    EXPECT_EQ(Match::find(u"(')')  ([]", 0, isInert), (Match{0, 4}));
    EXPECT_EQ(Match::find(u"(')')  ([]", 8, isInert), (Match{8, 9}));
}

TEST(WhitespaceMarks, scansByMode)
{
    using Marks = Text::WhitespaceMarks;
    using enum Text::WhitespaceMarkers;
    const QString text = "a\r\n\n\r \t\u00A0\u0085\u200B\u2028";
    // The range is cut to the text. A \r\n is marked once, at its first unit, which is why the
    // range holding only its \n finds nothing below.
    EXPECT_EQ(Marks::scan(text, {-3, 99}, all), (Marks{{5, 7}, {6}, {1, 3, 4, 10}, {8, 9}}));
    EXPECT_EQ(Marks::scan(text, {2, 1}, all), Marks{});
    EXPECT_EQ(Marks::scan(text, {0, 99}, tabs), Marks{.tabs = {6}});
    EXPECT_EQ(Marks::scan(text, {0, 99}, none), Marks{});
}

TEST(Aids, drawNothingForHiddenText)
{
    Platform::FoldsOnTrial folds;
    folds.hidden = {{1, 6}};
    Trial trial("(a \t\n )b");
    trial.layout.setDelegate(&folds);
    trial.layout.invalidateHidden({0, 8});
    EXPECT_EQ(changedBy(trial, [&] { setWhitespaceMarkers(trial.view, Text::WhitespaceMarkers::all, red); }), QRect());
    // The partner at 6 is hidden, so only the first bracket is drawn, though the match itself is
    // still reported in full.
    EXPECT_EQ(changedBy(trial, [&] { showBracketMatch(trial.view, red); }), QRect(5, 0, 8, 16));
    EXPECT_EQ(bracketMatch(trial.view), (Text::BracketMatch{0, 6}));
    trial.view.selectAll();
    EXPECT_EQ(bracketMatch(trial.view), std::nullopt);
    trial.layout.setDelegate(nullptr);
}

TEST(IndentGuides, runThroughBlankLinesBetweenIndentedOnes)
{
    Trial trial("a\r\n\t\tb\r\n\r\n    c\r\n\r\n");
    const int secondGuide = int(5 + 4 * trial.layout.spaceWidth());
    // The guides cover the rows of b, of the blank line and of c, but not the blank line at the
    // end, which has no indented text below it.
    EXPECT_EQ(
        changedBy(trial, [&] { setIndentGuideUnit(trial.view, 4); }), QRect(QPoint(5, 16), QPoint(secondGuide, 63)));
    const QImage picture = trial.view.grab().toImage();
    EXPECT_NE(picture.pixel(5, 40), picture.pixel(200, 40));
    // The blank line gets no second guide, since c below it is indented by one unit only.
    EXPECT_EQ(picture.pixel(secondGuide, 40), picture.pixel(200, 40));
    setIndentGuideUnit(trial.view, 0);
    EXPECT_EQ(indentGuideUnit(trial.view), std::nullopt);
}

TEST(Landing, recipeHoldsFadesAndSprings)
{
    const auto& recipe = Text::Landing::Recipe::standard;
    const std::tuple<bool, double, double, double> cases[]{{false, 0, 1, 1.35}, {false, 0.227, 0.909, 0.990},
        {false, 0.575, 0.5, 1}, {false, 1, 0, 1}, {true, 0, 1, 1}, {true, 1.05, 0.5, 1}};
    for (const auto& [reduced, time, opacity, scale] : cases) {
        EXPECT_NEAR(recipe.opacity(reduced, time), opacity, 0.001) << time;
        EXPECT_NEAR(recipe.scale(reduced, time), scale, 0.001) << time;
    }
    EXPECT_NEAR(recipe.stiffness(), 438.6, 0.1);
    EXPECT_NEAR(recipe.springDamping(), 31.42, 0.01);
    // A negative hold and no fade leave no duration to divide by, and the fraction still has to be
    // 0.
    EXPECT_EQ((Text::Landing::Recipe{.hold = -1, .fade = 0}.holdFraction(false).fraction), 0);
}

TEST(Landing, showsOneAtATimeAndScrollsWithTheText)
{
    Trial trial(Platform::numberedLines(100'000));
    Text::Landing::Mark mark(Text::Landing::Recipe::standard, red, red);
    trial.view.setScrollOffset({0, 1'500'000});
    mark.land(trial.view, {0, 0, 100, 1'600'000}, false);
    // The target is far taller than the view, so the halo is limited to the visible part plus 3 on
    // each side.
    EXPECT_EQ(mark.halo()->bounds().height(), trial.view.height() + 6);
    trial.clock->advance(0.8);

    mark.land(trial.view, {200, 1'500'080, 50, 16}, true);
    trial.view.scrollBy(0, 30);
    trial.clock->advance(0.5);
    // The target at 1,500,080 is now at 50 in the view, and the margin of 3 makes that 47. The
    // earlier mark leaves no trace elsewhere.
    EXPECT_EQ(changedBy(trial, [&] { trial.clock->advance(0.8); }), QRect(197, 47, 56, 22));
    EXPECT_FALSE(mark.isShowing());

    mark.land(trial.view, {200, 1'500'080, 50, 16}, false);
    // The halo covers this point but is not found as a child there, so it doesn't catch the mouse.
    EXPECT_EQ(trial.view.childAt(220, 56), nullptr);
    // A target without width shows nothing and also takes away the mark that was up.
    mark.land(trial.view, {200, 1'500'080, 0, 16}, false);
    EXPECT_FALSE(mark.isShowing());
}
