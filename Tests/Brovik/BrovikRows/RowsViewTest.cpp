/*
 * Checks what a rows view fetches, how it scrolls, what the pointer does and which pixels it
 * draws. A source of up to 100'000'000 rows shows that the work depends on the rows in sight and
 * not on their number. Most steps set a position, a selection or a source, send a key or pointer
 * event and then read the state back; drawing is judged by single pixels of a grabbed picture. The
 * expected numbers rest on the fixture's size, 300 wide and ten rows of 17 high.
 */
#include "RowsOnTrial.h"

#include <QAccessible>
#include <QWindow>

using namespace BrovikKit;
using namespace BrovikKit::Rows;
using testing::ElementsAre;

namespace {

TEST_F(RowsView, fetchesOnlyNearSightAndForgetsWhatIsFar)
{
    show({"row"}, 100'000'000);
    const auto askedAt = [this](qsizetype row) {
        view.scrollToRow(row, false);
        // Drawing makes the view fetch what it lacks, so the ranges noted belong to this position
        // alone.
        view.grab();
        return std::exchange(source->asked, {});
    };
    // Ten rows in sight and 48 more ahead. Two rows further down only the two missing ones are
    // asked for, 58 and 59.
    EXPECT_THAT(askedAt(0), ElementsAre(Range{0, 58}));
    EXPECT_THAT(askedAt(2), ElementsAre(Range{58, 2}));
    view.setCanvasColor(CGColor::black());
    // A new colour draws again from the rows at hand, whereas setGutterDigits makes the view ask
    // afresh.
    EXPECT_THAT(askedAt(0), ElementsAre());
    view.setGutterDigits(0);
    EXPECT_THAT(askedAt(0), ElementsAre(Range{0, 58}));
    // 48 rows before, 10 in sight and 48 after make 106. After twelve such places the rows at the
    // top are forgotten and have to be fetched again.
    for (int i = 1; i <= 12; ++i)
        EXPECT_THAT(askedAt(i * 1'000'000), ElementsAre(Range{i * 1'000'000 - 48, 106}));
    EXPECT_THAT(askedAt(0), ElementsAre(Range{0, 58}));

    source->available = 3;
    view.reloadData();
    EXPECT_EQ(view.visibleRowsText(), "row\nrow\nrow");
    source->available = 4;
    // Four rows of three letters with three breaks make 15. The row that was missing a moment ago
    // is asked for again without a reload.
    EXPECT_EQ(QAccessible::queryAccessibleInterface(&view)->textInterface()->characterCount(), 15);
}

TEST_F(RowsView, scrollsByKeysAndWheelWithinItsRows)
{
    show({QString(100, 'x')}, 100'000'000);
    std::vector<double> rows;
    // Notes positions in rows, and only when they change: the Down after End is at the last place
    // already and adds nothing.
    view.onPositionChange = [&](double position) { rows.push_back(position / rowHeight); };
    press("Meta+Down PgDown");
    view.setEditable(false);
    press("Up End Down Home Ctrl+Down Ctrl+Up");
    const auto wheel = [this](QPoint pixels, QPoint angle, Qt::KeyboardModifiers held = {}) {
        QWheelEvent event({9, 9}, {}, pixels, angle, {}, held, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&view, &event);
    };
    wheel({}, {0, -120});
    view.grab();
    wheel({}, {0, -120}, Qt::ShiftModifier);
    EXPECT_EQ(view.horizontalOffset(), 3 * rowHeight);
    // A pixel delta of one row moves by one row, and the sideways part stops at the widest offset.
    wheel({-9999, -rowHeight}, {});
    view.scrollToRow(50, true);
    // PgDown goes on by nine rows, from 1 to 10, which keeps one row in sight. A notch of the
    // wheel is three rows, and Shift turns it sideways, so it is not listed. Centring row 50 gives
    // 50.5 - 5 = 45.5.
    EXPECT_THAT(rows, ElementsAre(1, 10, 9, 99'999'990, 0, 99'999'990, 0, 3, 4, 45.5));
    // From 45.5 to 55.5 both outer rows are cut in half, which makes eleven.
    EXPECT_EQ(view.visibleRows(), (Range{45, 11}));
    EXPECT_NEAR(view.horizontalOffset(), 100 * view.characterWidth() + 16 - (300 - 14), 0.01);

    show({"x"}, 20);
    // The old place lies past the end of 20 rows, so it falls back to 20 - 10 = 10.
    EXPECT_EQ(view.visibleRows(), (Range{10, 10}));
}

TEST_F(RowsView, bearsNoRowsAndNoRoom)
{
    // First no rows in a view with room, then five rows in a view without any. The marks at 3 and
    // 99 lie outside the rows or the room and must do no harm.
    for (const qsizetype count : {0, 5}) {
        show({"row"}, count);
        view.setMarks({{3}, {99, true}});
        view.setFrameSize(count == 0 ? QSize(300, 100) : QSize(0, 0));
        press("Ctrl+Down Shift+Left PgDown Ctrl+A Ctrl+C");
        for (const double far : {1.0, -1.0}) {
            // The largest double tries the arithmetic: both directions must end at position 0
            // again.
            const double most = far * std::numeric_limits<double>::max();
            view.scrollRowsBy(most, most);
            EXPECT_EQ(view.positionAtPoint({most, most}).has_value(), count > 0);
        }
        view.grab();
        EXPECT_EQ(view.position(), 0);
        EXPECT_TRUE(view.visibleRows().isEmpty());
    }
}

TEST_F(RowsView, selectsAndActivatesWithThePointer)
{
    show({"a b-c_$1 😀😀", "second"}, 100);
    view.setGutterDigits(3);
    std::vector<std::pair<Position, bool>> activated;
    view.onActivate = [&](Position at, bool withCommand) { activated.emplace_back(at, withCommand); };
    // One, two and three clicks at the same point: a caret, the word and the row. The word takes
    // in '-', '_' and '$', and the row has 13 units because each emoji counts two.
    for (const char* expected : {"0:8", "0:2-0:8", "0:0-0:13"}) {
        for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) { // QTest would pause between
            QMouseEvent event(type, pointAt(0, 8), QPoint(), Qt::LeftButton, {}, Qt::ControlModifier);
            QApplication::sendEvent(&view, &event);
        }
        EXPECT_EQ(place(), expected);
    }

    view.setEditable(false);
    QTest::mousePress(&view, Qt::LeftButton, {}, pointAt(1, 2));
    QTest::mouseMove(&view, pointAt(0, 1));
    EXPECT_EQ(place(), "0:1-1:2");
    QTest::mouseMove(&view, pointAt(1, 2));
    // Back at its start the drag selects nothing, and a view that is not editable shows no caret
    // instead.
    EXPECT_EQ(place(), "");
    QTest::mouseMove(&view, {250, view.height() + 40});
    QTest::mouseMove(&view, {250, view.height() + 200});
    QTest::mouseRelease(&view, Qt::LeftButton, {}, {250, 5});
    // 40 pixels below the view scroll by 20, but 200 below by no more than 60.
    EXPECT_EQ(view.position(), 20 + 60);
    // The end follows the last move and not the release at y = 5. The bottom edge is at 80 + 170 =
    // 250, which lies in row 14, and x = 250 is past its 13 units.
    EXPECT_EQ(place(), "1:2-14:13");
    EXPECT_THAT(activated, ElementsAre(std::pair(Position{0, 8}, true)));
}

TEST_F(RowsView, pagesAndDragsWithItsScroller)
{
    show({"row"}, 1000);
    QTest::mouseClick(&view, Qt::LeftButton, {}, pointAt(0, 1));
    QTest::mousePress(&view, Qt::LeftButton, {}, {295, 100});
    QTest::mouseMove(&view, {280, 101});
    QTest::mouseRelease(&view, Qt::LeftButton, {}, {280, 101});
    // A press in the strip beside the knob goes on by a page of nine rows, 9 * 17 = 153.
    EXPECT_EQ(view.position(), 153);
    EXPECT_EQ(place(), "0:1") << "an unsteady hand in the scroller selects nothing";

    view.setPosition(0);
    QTest::mousePress(&view, Qt::LeftButton, {}, {295, 10});
    // The knob is 28 high and so has 170 - 28 = 142 to travel; 71 is half of it. Moving sideways
    // out of the strip does not end the drag.
    QTest::mouseMove(&view, {100, 10 + 71});
    EXPECT_EQ(view.position(), view.maximumPosition() / 2);
    QTest::mouseMove(&view, {100, 999});
    QTest::mouseRelease(&view, Qt::LeftButton, {}, {100, 999});
    // Ten of 1000 rows would in proportion make a knob of 1.7, so 28 is the least it shrinks to.
    EXPECT_EQ(view.scrollerKnob(), CGRect(290, 142, 8, 28));

    show({"row"}, 10);
    QTest::mouseClick(&view, Qt::LeftButton, {}, {295, 20});
    EXPECT_EQ(place(), "1:3") << "without a knob the strip is text";
}

TEST_F(RowsView, showsAHandOverALinkWhileCommandIsHeld)
{
    show({"link", "plain"});
    view.isLink = [](Position at) { return at.row == 0; };
    const auto shapeAt = [this](QPoint point, Qt::KeyboardModifiers held) {
        QMouseEvent move(QEvent::MouseMove, point, view.mapToGlobal(point), Qt::NoButton, {}, held);
        QApplication::sendEvent(&view, &move);
        return view.cursor().shape();
    };
    // The strip of the scroller keeps the arrow, even beside a row that is a link.
    EXPECT_EQ(shapeAt({295, 5}, Qt::ControlModifier), Qt::ArrowCursor);
    EXPECT_EQ(shapeAt({20, 25}, Qt::ControlModifier), Qt::IBeamCursor);
    EXPECT_EQ(shapeAt({20, 5}, Qt::ControlModifier), Qt::PointingHandCursor);
    // The pointer does not move when the key is let go, so the view has to ask where it is to
    // choose the shape anew.
    view.pointerLocationInWindow = [] { return CGPoint{20, 5}; };
    QTest::keyRelease(view.windowHandle(), Qt::Key_Control);
    EXPECT_EQ(view.cursor().shape(), Qt::IBeamCursor);
}

TEST_F(RowsView, drawsSelectionRunsCaretAndMarks)
{
    // The second run reaches past the end and the third starts before the row. Neither may be
    // drawn: column 1 stays black, and green would read as '?'.
    source->runs
        = {{{0, 1}, CGColor::rgb(1, 0, 0)}, {{1, 99}, CGColor::rgb(0, 1, 0)}, {{-1, 3}, CGColor::rgb(0, 1, 0)}};
    show({"██\r  █", "", "    ", "אבג "}, 100);
    view.setTextColor(CGColor::black());
    view.setCanvasColor(CGColor::white());
    view.setSelectionColor(CGColor::rgb(0, 0, 1));
    view.setMarks({{50}, {50}, {75, true}});
    // Column 50 is past the row's four blanks, so the caret belongs at column 4.
    view.setCaret(Position{2, 50});
    view.select(Selection{{0, 4}, {2, 1}});
    // One letter for the middle of each cell.
    const auto cells = [this](int row) {
        const QImage picture = view.grab().toImage();
        const QHash<QRgb, char> letters{{0xFFFF0000, 'r'}, {0xFF000000, 'k'}, {0xFF0000FF, 's'}, {0xFFFFFFFF, '.'}};
        std::string line;
        // Row 3 is sampled at its top edge, clear of its letters; the other rows at half height.
        for (int column = 0; column < 8; ++column)
            line += letters.value(picture.pixel(pointAt(row, column) + QPoint(2, row == 3 ? -8 : 0)), '?');
        return line;
    };
    // '\r' takes a cell like any character. Blanks 3 and 4 are split by the start of the
    // selection, the block at 5 covers its blue, and the 's' at 6 stands for the selected line
    // break. An empty row shows one such cell.
    EXPECT_EQ(cells(0), "rk..sks.");
    EXPECT_EQ(cells(1), "s.......");
    EXPECT_EQ(cells(2), "s.......");
    const QPoint caret(int(6.5 + 4 * view.characterWidth()), 2 * rowHeight + 8);
    // No caret is drawn while there is a selection; the same pixel is dark once it is gone.
    EXPECT_EQ(view.grab().toImage().pixelColor(caret), Qt::white);

    // A fraction of a pixel puts the row edges between pixels, where neighbouring fills could let
    // the canvas show through.
    view.setPosition(0.4);
    const QImage shifted = view.grab().toImage();
    for (int y = rowHeight; y < 3 * rowHeight; ++y)
        EXPECT_EQ(shifted.pixelColor(8, y), Qt::blue) << "no seam at " << y;
    view.setPosition(0);

    view.select(Selection{{3, 0}, {3, 3}});
    EXPECT_TRUE(cells(3).starts_with("ss")) << "from right to left";

    view.select({});
    const QImage picture = view.grab().toImage();
    EXPECT_LT(picture.pixelColor(caret).red(), 100);
    // Mark 50 of 100 rows lies at 170 / 2 = 85. A second coat of the same strength would bring the
    // red down to about 77.
    EXPECT_NEAR(picture.pixelColor(294, 85).red(), 255 * 0.55, 2) << "two marks, one tick";
    EXPECT_EQ(picture.pixel(289, 127), view.palette().color(QPalette::Highlight).rgb());

    view.placeCaret(Position{2, 1});
    view.setMarkedText("     ", {1, 3});
    // The marked blanks fill columns 1 to 5, and the range 1 to 4 within them is columns 2 to 4.
    EXPECT_EQ(cells(2), "..sss...") << "the clause that is being converted";
}

TEST_F(RowsView, carriesGuidesThroughBlankRows)
{
    show(QStringList{"\t\tdeep", "", "    less"} + QStringList(66, "") + QStringList{"    end"});
    view.rowText(30);
    // With a tab width of 4, a blank row takes the smaller level of the nearest rows with text:
    // row 1 lies between 8 and 4. The search goes 64 rows each way: row 5 just reaches row 69 and
    // row 66 just reaches row 2, while rows 3 and 67 fall short and get 0.
    for (const auto& [row, level] : {std::pair{0, 8}, {1, 4}, {3, 0}, {5, 4}, {66, 4}, {67, 0}})
        EXPECT_EQ(view.indentLevel(row, 4), level) << row;
}

}
