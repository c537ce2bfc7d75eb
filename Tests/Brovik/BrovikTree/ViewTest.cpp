/*
 * Drives a tree view with made-up key, mouse, wheel and accessibility events and checks what it
 * reports, draws and asks of its source. The fixture's callbacks write to one log, and the helpers
 * send an event and return that log as text, emptying it, so an expected string holds the calls in
 * their order. Animations run on a clock moved by hand, and mouse events carry their own time
 * stamps. A change to the source's data is followed by reload() before the view is looked at
 * again.
 */
#include "BrovikTree/View.h"

#include "BrovikCore/Drawing/Snapshot.h"
#include "Core/MediaClock.h"

#include <QGridLayout>
#include <QTest>
#include <QTextEdit>
#include <QWheelEvent>
#include <gtest/gtest.h>

using namespace BrovikKit;
using namespace BrovikKit::Tree;

namespace {

/// Plain rows, but for those that are given.
struct Numbers : Source {
    int count = 1000;
    std::map<int, std::optional<Row>> given;
    // Counts the calls of row(), which is const, so that a test can tell a remembered row from one
    // that is asked for again.
    mutable int asked = 0;

    int rowCount() const override { return count; }
    std::optional<Row> row(int index) const override
    {
        ++asked;
        if (index >= count)
            return {};
        return given.contains(index) ? given.at(index) : Row{.title = QString("Row %1").arg(index)};
    }
};

/// Ten rows of 26 points show. Row 1 opens, row 2 has a check box, row 3 is missing.
struct TreeView : testing::Test {
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    // Declared ahead of the view, so the hand clock is in place before the view is made and is
    // still there when it is destroyed.
    Platform::ClockScope scope{clock};
    std::shared_ptr<Numbers> source = std::make_shared<Numbers>();
    // Tests that give the view away or destroy it do so through this pointer. `view` refers to the
    // same object and must not be used once that is gone.
    std::unique_ptr<View> owner = std::make_unique<View>();
    View& view = *owner;
    QStringList log;

    TreeView()
    {
        source->given = {
            {1, Row{.depth = 2, .title = "Folder", .detail = "2 files", .isExpandable = true, .closeName = "Fold"}},
            {2, Row{.title = "File", .actions = {"Rename"}, .check = Row::Check::on}},
            {3, std::nullopt},
        };
        view.setFrameSize({300, 260});
        view.setSource(source);
        // Makes a callback that puts its one argument into the given text, so onSelect(1) logs
        // "select 1".
        const auto note = [this](QString what) { return [=, this](auto value) { log << what.arg(value); }; };
        view.onSelect = note("select %1");
        view.onToggle = note("toggle %1");
        view.onCheck = note("check %1");
        view.onPositionChange = note("at %1");
        view.announcer = note("'%1'");
        view.onRowAction = [this](int, const QString& name) { log << name; };
        // Plays the model's part: it changes the row and has the view reload while the toggle is
        // still being reported. The row must be one of those given with a value.
        view.onToggleDirection = [this](int row, bool opens) {
            log << (opens ? "open" : "close");
            source->given[row]->isExpanded = opens;
            view.reload();
        };
    }

    // Takes the log and leaves it empty, so the next call returns just what came since.
    std::string heard() { return std::exchange(log, {}).join(", ").toStdString(); }
    std::string key(Qt::Key key, Qt::KeyboardModifiers held = {})
    {
        QKeyEvent event(QEvent::KeyPress, key, held);
        QApplication::sendEvent(&view, &event);
        // An event that the view ignores adds its words without a comma, hence "askedpassed on"
        // where a callback ran first.
        return heard() + (event.isAccepted() ? "" : "passed on");
    }
    /// Each is a second after the one before, unless it is to count with that.
    std::string mouse(QEvent::Type type, double x, double y, bool isSoon = false)
    {
        // A move is caused by no button but has the left one held, as in a drag; a release leaves
        // none held.
        QMouseEvent event(type, {x, y}, {x, y}, type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton,
            type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton, {});
        // Milliseconds: 1 apart makes a double click, 1000 apart keeps two presses separate.
        event.setTimestamp(m_time += isSoon ? 1 : 1000);
        QApplication::sendEvent(&view, &event);
        return heard();
    }
    std::string press(double x, double y, bool isSoon = false) { return mouse(QEvent::MouseButtonPress, x, y, isSoon); }
    std::string wheel(int points, int notches)
    {
        // Qt counts a wheel notch as 120 eighths of a degree; `points` is the pixel delta beside
        // it.
        QWheelEvent event({}, {}, {0, points}, {0, 120 * notches}, {}, {}, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&view, &event);
        return heard();
    }
    std::string perform(QAccessibleInterface* thing, const QString& action)
    {
        thing->actionInterface()->doAction(action);
        return heard();
    }
    QImage picture() { return Pixels::Snapshot::of(view)->image().pixels(); }

private:
    quint64 m_time = 0;
};

TEST_F(TreeView, measuresItsRows)
{
    EXPECT_EQ(view.rowHeight(), 26);
    // A plain title starts at 27, and two levels add 15 each.
    EXPECT_EQ(view.titleSpan({.depth = 2}).x, 57);
    EXPECT_DOUBLE_EQ(view.titleSpan({.symbol = "doc", .check = Row::Check::on}).x, 27 + 2 * 22.9);
    EXPECT_DOUBLE_EQ(view.titleSpan({.detail = QString(99, 'x')}).width, 255 * 0.4 - 10);
    // A thousand rows make 26,000 points, of which 260 show. In proportion the knob would be 2.6
    // high, so 28 is a least height.
    EXPECT_EQ(view.scrollerKnob(), CGRect(290, 0, 8, 28));

    view.setPosition(260);
    // The padding counts above and below, so -5 takes a row from 26 to 16 points, and the start of
    // row 10 from 260 to 160.
    view.setRowPadding(-5);
    EXPECT_EQ(view.position(), 160) << "row 10 stays at the top";
    view.setPosition(1e9);
    EXPECT_EQ(view.position(), 16'000 - 260);
    EXPECT_EQ(view.scrollerKnob()->maxY(), 260);

    source->count = 4;
    view.reload();
    // Row 3 is missing and leaves no line. Four rows of 16 points fit into 260, so the scroller
    // goes.
    EXPECT_EQ(view.visibleText(), "Row 0\nFolder\t2 files\nFile");
    EXPECT_FALSE(view.scrollerKnob());
    // The view does not keep its source alive: once the test's pointer is gone, a reload finds no
    // rows.
    source.reset();
    view.reload();
    EXPECT_TRUE(view.visibleRows().empty());
    EXPECT_EQ(key(Qt::Key_Down), "") << "and no change above was scrolling";
}

TEST_F(TreeView, asksOnlyForWhatShowsAndOnlyOnce)
{
    source->count = 100'000;
    view.reload();
    view.scrollToRow(50'000, true);
    picture();
    view.setSelectedRow(50'000);
    const auto shot = Pixels::Snapshot::of(view);
    // Row 50,000 is centred, from 117 to 143, with 4.5 rows above and below it. Rows cut by an
    // edge count too, so 5 + 1 + 5 = 11 are asked for, and neither the second picture nor the
    // selection asks again.
    EXPECT_EQ(source->asked, 11);
    EXPECT_LT(shot->rgb({200, 130})->distance(*Pixels::Snapshot::RGB::from(QColor(0xCFE3FF))), 0.01);

    // These 601 other rows are enough to push row 50,000 out of what is remembered.
    for (int index = 100; index <= 700; ++index)
        view.row(index);
    source->asked = 0;
    view.row(50'000);
    EXPECT_EQ(source->asked, 1) << "it does not keep all it has seen";
}

TEST_F(TreeView, followsTheKeys)
{
    // With nothing selected, Up starts from the end. The last row then lies at the bottom: 26,000
    // - 260 = 25,740.
    EXPECT_EQ(key(Qt::Key_Up), "at 25740, select 999");
    EXPECT_EQ(key(Qt::Key_Up, Qt::ControlModifier), "at 0, select 0");
    EXPECT_EQ(key(Qt::Key_Space), "passed on");
    EXPECT_EQ(key(Qt::Key_Down), "at 0, select 1");
    EXPECT_EQ(key(Qt::Key_Left), "");
    EXPECT_EQ(key(Qt::Key_Right), "toggle 1, open");
    EXPECT_EQ(key(Qt::Key_Left), "toggle 1, close");
    view.announcesKeySelection = true;
    EXPECT_EQ(key(Qt::Key_Down), "at 0, select 2, 'File, selected'");
    view.announcesKeySelection = false;
    EXPECT_EQ(key(Qt::Key_Space), "check 2");
    EXPECT_EQ(key(Qt::Key_Space, Qt::ShiftModifier), "passed on");
    // A page is nine rows, so 2 + 9 = 11. Row 11 ends at 12 × 26 = 312, and 312 - 260 = 52 just
    // brings it into sight.
    EXPECT_EQ(key(Qt::Key_PageDown), "at 52, select 11");
    EXPECT_EQ(key(Qt::Key_End), "at 25740, select 999");
    source->count = 5;
    view.reload();
    EXPECT_EQ(key(Qt::Key_Home), "at 0, select 0") << "from a row that is gone";

    // A handler that returns true takes the key before the view acts on it, so Down no longer
    // selects.
    view.onKey = [this](const Key& key) {
        log << "asked";
        return key.special != Key::Special::escape;
    };
    EXPECT_EQ(key(Qt::Key_Down), "asked");
    EXPECT_EQ(key(Qt::Key_Tab), "asked");
    EXPECT_EQ(key(Qt::Key_Escape), "askedpassed on");
    EXPECT_EQ(key(Qt::Key_AltGr), "passed on");
}

TEST_F(TreeView, getsRoomBesideAnEditor)
{
    QWidget window;
    QGridLayout grid(&window);
    // The layout hands the view to the window, which deletes it, so the fixture has to let go of
    // it here.
    grid.addWidget(owner.release(), 0, 0);
    grid.addWidget(new QTextEdit, 0, 1);
    window.show();
    EXPECT_GT(view.width(), 100);
}

TEST_F(TreeView, followsThePointer)
{
    view.show();
    view.activateWindow();
    EXPECT_TRUE(QTest::qWaitForWindowActive(&view));
    clock->advance(1); // or a press would only have activated it
    // Row 1 runs from 26 to 52. At its depth the part that opens it starts at 36, so 35 still just
    // selects.
    EXPECT_EQ(press(35, 30), "select 1");
    EXPECT_EQ(press(36, 30), "toggle 1, open, select 1");
    EXPECT_EQ(press(30, 60), "select 2, check 2");
    EXPECT_EQ(press(30, 90), "");
    EXPECT_EQ(press(99, 5), "select 0");
    // The second quick press toggles, even on a row that does not expand. The third does not pair
    // up with the second to toggle again.
    EXPECT_EQ(press(99, 5, true), "toggle 0, select 0");
    EXPECT_EQ(press(99, 5, true), "select 0");

    EXPECT_EQ(wheel(0, 1), "");
    // A notch is three rows, 3 × 26 = 78. Where there is a pixel delta it wins over the notch: 78
    // - 12 = 66.
    EXPECT_EQ(wheel(0, -1), "at 78");
    EXPECT_EQ(wheel(12, 1), "at 66");
    // A press below the knob moves on by the view's height less one row: 66 + 234 = 300.
    EXPECT_EQ(press(290, 200), "at 300");
    EXPECT_EQ(mouse(QEvent::MouseMove, 290, 220), "") << "the knob is not held";
    view.setPosition(0);
    EXPECT_EQ(press(290, 10), "");
    // The knob was taken at 10 and is now 116 lower. That is half of its travel of 260 - 28 = 232,
    // so the position is half of 25,740. The pointer may leave the scroller sideways, and past the
    // end the position stays at its limit.
    EXPECT_EQ(mouse(QEvent::MouseMove, 0, 126), "at 12870");
    EXPECT_EQ(mouse(QEvent::MouseMove, 0, 900), "at 25740");
    mouse(QEvent::MouseButtonRelease, 0, 900);

    source->count = 5;
    view.reload();
    // Five rows need no scroller, so a press at the right edge goes to row 4, from 104 to 130. At
    // 140 there is no row.
    EXPECT_EQ(press(290, 110), "select 4");
    EXPECT_EQ(press(290, 140), "");
}

TEST_F(TreeView, servesScreenReaders)
{
    QAccessibleInterface* const tree = QAccessible::queryAccessibleInterface(&view);
    // The ten rows that show and one beyond the edge.
    EXPECT_EQ(tree->childCount(), 11);
    QAccessibleInterface *const folder = tree->child(1), *const file = tree->child(2);
    EXPECT_EQ(folder->text(QAccessible::Description), "2 files, level 3");
    EXPECT_EQ(perform(folder, "Open"), "select 1, toggle 1, open, 'Folder, opened'");
    EXPECT_TRUE(folder->state().expanded && folder->state().selected);
    // An empty answer leaves the view's own wording in place.
    view.onAnnounce = [](Change change, int, auto&) {
        return change == Change::closed ? std::optional<QString>("shut") : std::nullopt;
    };
    EXPECT_EQ(perform(folder, "Fold"), "select 1, toggle 1, close, 'shut'");
    EXPECT_EQ(perform(file, "Press"), "select 2, 'File, selected'");
    EXPECT_EQ(perform(file, "Rename"), "select 2, Rename");
    EXPECT_EQ(perform(file, "Take or Leave"), "select 2, check 2");
    EXPECT_EQ(perform(tree, "Page Down"), "at 52, select 11, 'Row 11, selected'");
    EXPECT_EQ(tree->child(0), folder) << "one above the first that shows, and still the same";
    EXPECT_EQ(view.accessibilityVisibleRows().size(), 10u);
    // Row 11 starts at 286, less the position of 52.
    EXPECT_EQ(view.accessibilitySelectedRows().at(0)->frame, CGRect(0, 234, 300, 26));

    // The element is held past a reload and past the view itself. Its old actions and its press
    // must then reach no callback, though the press still returns true.
    const auto element = view.accessibilityRows().at(1);
    source->given.clear();
    view.reload();
    for (const Accessibility::Action& stale : element->actions)
        stale.handler();
    owner.reset();
    EXPECT_TRUE(element->performPress());
    EXPECT_EQ(heard(), "");
}

TEST_F(TreeView, letsTheShineFollowItsRowAndFade)
{
    const Shine& shine = view.shine();
    // Gives -1 for a hidden shine, to tell it from one that is there but fully clear.
    const auto opacityAfter = [&](double seconds) {
        clock->advance(seconds);
        return shine.root()->isHidden() ? -1 : shine.root()->shownValue("opacity").valueOr(0.0);
    };
    view.startShine(1, false, false);
    EXPECT_TRUE(view.visibleText().contains("Folder\t2 files\tHolds the folder of the file you are editing\n"));
    EXPECT_NEAR(opacityAfter(0.3), 1, 1e-6);
    EXPECT_EQ(opacityAfter(2), 0.35);
    // At 52, row 1 has just left at the top. At 10 it is back, at 26 - 10 = 16, and its shine is
    // still settled instead of flaring anew.
    view.setPosition(52);
    EXPECT_EQ(opacityAfter(0), -1);
    view.setPosition(10);
    EXPECT_EQ(opacityAfter(0), 0.35);
    EXPECT_EQ(shine.box().origin, (CGPoint{57, 16}));

    view.endShine(true);
    EXPECT_GT(opacityAfter(0.1), 0);
    // Starts while the last shine is still fading; the end of that fade must not hide the new one.
    view.startShine(2, true, true);
    EXPECT_EQ(opacityAfter(1), 0.35) << "the fade is over and done with";
    view.endShine(false);
    EXPECT_GT(opacityAfter(0.29), 0);
    EXPECT_EQ(opacityAfter(0.02), -1);

    view.startShine(2, true, true);
    view.endShine(false);
    view.startShine(500, true, true);
    EXPECT_EQ(opacityAfter(0), -1) << "it does not stay at the row before";
}

TEST_F(TreeView, letsOnlyTheLettersShineAsTheyAreDrawn)
{
    source->given[0] = Row{.title = QString("Bold and long. ").repeated(9), .marks = {{0, 4}}};
    view.reload();
    view.startShine(0, true, true);
    view.setSelectedRow(0);
    view.setPalette(QPalette(Qt::white, Qt::black, Qt::white, Qt::darkGray, Qt::gray, Qt::white, Qt::black));
    const QImage shining = picture();
    // Without strength the shine adds nothing, so the two pictures differ by the tint alone.
    view.setShineStrength(0);
    const QImage plain = picture();

    int tinted = 0, besideLetters = 0;
    // A spot in the row ahead of its title gives the ground. The picture has two pixels to a
    // point: the row is 52 high, and x = 30 is at 15 points, short of the title at 27.
    const QRgb ground = plain.pixel(30, 26);
    for (int y = 1; y < 52; ++y) {
        for (int x = 30; x < 570; ++x) {
            if (shining.pixel(x, y) == plain.pixel(x, y))
                continue;
            ++tinted;
            const QPoint around[]{{x, y}, {x - 1, y}, {x + 1, y}, {x, y - 1}, {x, y + 1}};
            // Outlines and drawn letters differ by a shade at their edges.
            const bool isSeen = std::abs(qRed(shining.pixel(x, y)) - qRed(ground)) > 8;
            // Counts a visible tint where the plain picture has bare ground at the pixel and at
            // its four neighbours.
            besideLetters
                += isSeen && std::ranges::all_of(around, [&](QPoint at) { return plain.pixel(at) == ground; });
        }
    }
    // Guards the next check, which would also pass if nothing shone at all.
    EXPECT_GT(tinted, 2000);
    EXPECT_LT(besideLetters, 20);
}

}
