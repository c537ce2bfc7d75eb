#include "AnnotatedView.h"

using namespace BrovikKit::Text;
using namespace BrovikKit::Native::TextView;

class Ruler : public AnnotatedView {
protected:
    Ruler() { setShowsLineNumbers(view, true); }

    // Looked up through the view on each call and dereferenced unchecked, so it needs a view whose
    // numbers are switched on.
    BrovikLineNumberRuler& ruler() { return *BrovikLineNumberRuler::of(view); }
    /// Each number with the line on which it stands.
    QString numbers()
    {
        QStringList numbers;
        for (const auto& [line, row] : ruler().visibleLineRows())
            numbers.append(QString("%1@%2").arg(line).arg((row.maxY() - view.scrollOffset().y) / 16));
        return numbers.join(' ');
    }
    void click(int x, int y) { QTest::mouseClick(&ruler(), Qt::LeftButton, {}, {x, y}); }
};

TEST_F(Ruler, numbersTheLinesWhoseStartShows)
{
    // The 50 characters go in before the newline of the sixth line, which then wraps over rows 7
    // to 9 and pushes number 7 to row 10.
    storage.replace({59, 0}, QString(50, 'x'));
    setGhostLines(view, {{0}, {0}});
    // The hidden range 20 to 35 ends in the middle of the fourth line. The rest of that line takes
    // row 5 without a number, because its start is hidden. Rows 2 and 3 belong to the two ghosts.
    setFolds(view, {{10, {20, 15}, true}});
    EXPECT_EQ(numbers(), "1@1 2@4 5@6 6@7 7@10");
}

TEST_F(Ruler, growsWithItsDigitsAndItsChevrons)
{
    const int narrow = ruler().width();
    // The width already has room for three digits, so it stays the same here. The newline inserted
    // next brings the fourth digit.
    view.setText(lines(998));
    EXPECT_EQ(ruler().width(), narrow);
    storage.replace({0, 0}, "\n");
    const int wide = ruler().width();
    EXPECT_NEAR(wide, narrow + 7, 1);
    setFolds(view, {foldOf(0, 1)});
    // Chevrons need 20 more, but only while there are folds and chevrons are switched on. The
    // reported edge and the view's own position must agree.
    EXPECT_EQ(lineNumberRulerEdge(view, window), wide + 20);
    EXPECT_EQ(view.x(), wide + 20);
    setShowsFoldChevrons(view, false);
    EXPECT_EQ(ruler().width(), wide);
    view.setText("a");
    QCoreApplication::processEvents();
    view.setTextFont(Platform::fontNamed("SystemMono", 26));
    for (int turn = 0; turn < 2; ++turn) // it is painted, then resized
        QCoreApplication::processEvents();
    EXPECT_GT(ruler().width(), narrow + 15);
    setShowsLineNumbers(view, false);
    EXPECT_FALSE(lineNumberRulerEdge(view, window));
}

TEST_F(Ruler, pressesTheWorstMarkOrTheChevronOfARow)
{
    using enum MarkSeverity;
    // The error is the worst mark but has no action, so the press goes to the worst one that has:
    // the warning.
    setLineMarks(view,
        {{10, error}, {.characterIndex = 10, .severity = warning, .action = say("warning")},
            {.characterIndex = 10, .severity = info, .action = say("info")}});
    setFolds(view, {foldOf(1, 2, false)});
    // These two clicks straddle the edge of the area for marks, so the action is heard once, not
    // twice.
    click(12, 20);
    click(13, 20);
    click(ruler().width() - 5, 32);
    EXPECT_EQ(heard, "warning");
    EXPECT_FALSE(folds(view)[0].isFolded);
    click(ruler().width() - 5, 31);
    EXPECT_TRUE(folds(view)[0].isFolded);
}

TEST_F(Ruler, givesReadersItsChevronsWithoutLayingThemOut)
{
    view.setText(lines(3000));
    std::vector<Fold> list;
    for (int line = 0; line < 3000; line += 3)
        list.push_back(foldOf(line, line + 2, false));
    setFolds(view, list);
    // The count of shaped lines before asking is the yardstick: describing 1000 chevrons may shape
    // one line at most, or long files would be slow for readers.
    const qsizetype shaped = layout.shapedCount();
    const auto elements = ruler().chevronElements();
    ASSERT_EQ(elements.size(), 1000u);
    QAccessibleInterface& chevron = *elements[500]->accessible();
    EXPECT_EQ(elements[500]->objectName(), "editor.fold.line:1501");
    EXPECT_EQ(chevron.text(QAccessible::Name) + chevron.text(QAccessible::Value), "Foldopen");
    EXPECT_EQ(chevron.rect(), QRect(ruler().mapToGlobal(QPoint(ruler().width() - 18, 1500 * 16)), QSize(18, 16)));
    EXPECT_LE(layout.shapedCount(), shaped + 1);

    EXPECT_TRUE(elements[500]->performPress());
    EXPECT_EQ(chevron.text(QAccessible::Value), "folded");
    // Folding keeps the same element objects, so a reader does not lose its place. Once the folds
    // are gone, a kept element refuses the press and has no name.
    EXPECT_EQ(ruler().chevronElements(), elements);
    setFolds(view, {});
    EXPECT_FALSE(elements[500]->performPress());
    EXPECT_EQ(chevron.text(QAccessible::Name), "");
}
