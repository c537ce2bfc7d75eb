/*
 * Drives the views through real Qt events and accessibility calls, then reads the outcome from
 * their named layers and callbacks. Time comes from a clock that moves only when a test advances
 * it, so an animation can be sampled at a chosen moment. A layer's own properties hold the target,
 * while shown() gives the value at the clock's present time. Callbacks write to a log that heard()
 * empties, so what it returns covers only the time since the last call.
 */
#include "BrovikStudioViews/InfoButton.h"
#include "BrovikStudioViews/SectionHeader.h"
#include "BrovikStudioViews/SideTabBar.h"
#include "BrovikStudioViews/TabBar.h"
#include "BrovikStudioViews/WordChip.h"

#include "Core/MediaClock.h"

#include <QMouseEvent>
#include <QTest>
#include <QToolTip>
#include <gtest/gtest.h>

using namespace BrovikKit;
using namespace BrovikKit::Studio;

namespace {

using View = Controls::TopLeftView;

// sendEvent delivers before it returns and takes no ownership, so a temporary event is enough.
void send(View& view, QEvent&& event)
{
    QApplication::sendEvent(&view, &event);
}
void move(View& view, QPointF at)
{
    send(view, QMouseEvent(QEvent::MouseMove, at, at, Qt::NoButton, Qt::NoButton, {}));
}
void press(View& view, QPointF at)
{
    send(view, QMouseEvent(QEvent::MouseButtonPress, at, at, Qt::LeftButton, Qt::LeftButton, {}));
}
// The left button is named as the one that changed but is missing from those still held, as Qt
// reports a real release.
void release(View& view, QPointF at)
{
    send(view, QMouseEvent(QEvent::MouseButtonRelease, at, at, Qt::LeftButton, Qt::NoButton, {}));
}
// With releasedAt the button is let go somewhere else, which the tests use for abandoned clicks.
void click(View& view, QPointF at, std::optional<QPointF> releasedAt = {})
{
    press(view, at);
    release(view, releasedAt.value_or(at));
}

// The layer must exist, since the result of the lookup is dereferenced unchecked.
CALayer& layer(const View& view, const char* name)
{
    return *view.backingLayer()->named(name);
}
// A path without a value reads as 0.
double shown(const View& view, const char* name, const char* path)
{
    return layer(view, name).shownValue(path).valueOr(0.0);
}
QAccessibleInterface& forReaders(View& view)
{
    return *QAccessible::queryAccessibleInterface(&view);
}

struct StudioViews : testing::Test {
    // Must stand before the scope: members are initialised in the order of declaration, and the
    // scope is made from this clock.
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    QStringList log;

    /// So long ago that a press does more than that.
    void activate(View& view)
    {
        view.show();
        view.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&view));
        clock->advance(1);
    }
    // Makes a callback that logs its argument in place of %1. It holds the fixture's pointer, so
    // the fixture must outlive the view that it is given to.
    auto note(QString what)
    {
        return [=, this](int value) { log << what.arg(value); };
    }
    // Returns the log and leaves it empty, so no entry is counted by two checks.
    std::string heard() { return std::exchange(log, {}).join(", ").toStdString(); }
};

// Only a press that is let go inside the button counts. The release at x = 24 and the release
// after a Leave report nothing, so the three attempts add up to a single "press".
TEST_F(StudioViews, infoButtonAnswersThePointerAndLeavesExpandingToItsHost)
{
    InfoButton button("About", false);
    activate(button);
    button.onPress = [this] { log << "press"; };
    const auto ink = [&] { return layer(button, "dot").get(CAShapeLayer::fillColorKey); };
    // Two seconds are enough for the spring to settle, so the exact final scale can be compared.
    const auto scaleAtRest = [&] {
        clock->advance(2);
        return shown(button, "content", "transform.scale.x");
    };
    EXPECT_EQ(ink(), Palette::light.quiet.cgColor());
    move(button, {9, 9});
    EXPECT_EQ(layer(button, "content").animationKeys(), QStringList{"scale"});
    EXPECT_DOUBLE_EQ(scaleAtRest(), 1.015);
    EXPECT_EQ(ink(), Palette::light.text.cgColor());
    press(button, {9, 9});
    EXPECT_DOUBLE_EQ(scaleAtRest(), 0.97);
    release(button, {9, 9});
    click(button, {9, 9}, {{24, 9}});
    press(button, {9, 9});
    send(button, QEvent(QEvent::Leave));
    release(button, {9, 9});
    EXPECT_EQ(heard(), "press");
    EXPECT_EQ(layer(button, "wash").opacity(), 0);

    // A press through accessibility takes the same callback, and the button still says collapsed
    // afterwards: the owner has to call setExpanded.
    forReaders(button).actionInterface()->doAction("Press");
    EXPECT_EQ(heard(), "press");
    EXPECT_TRUE(forReaders(button).state().collapsed);
    button.setExpanded(true);
    button.setStudioAppearance(Appearance::dark);
    EXPECT_TRUE(forReaders(button).state().expanded);
    EXPECT_EQ(ink(), Palette::dark.accentText.cgColor());
    EXPECT_EQ(layer(button, "wash").opacity(), 1);
}

// A new word changes the accessible name at once but not the size, which stays as it was for the
// empty word. The owner must apply fittingSize itself.
TEST_F(StudioViews, wordChipKeepsItsSizeAndSaysWhatWouldFit)
{
    WordChip chip("");
    chip.setWord("opacity");
    EXPECT_EQ(chip.size(), QSize(12, 20));
    EXPECT_EQ(forReaders(chip).text(QAccessible::Name), "opacity");
    chip.setFrameSize(chip.fittingSize());
    EXPECT_EQ(layer(chip, "label").frame(), CGRect(0, 2, 63, 16));
}

TEST_F(StudioViews, sectionHeaderTurnsItsChevronDownInBothDirections)
{
    SectionHeader header("Look", SectionHeader::Level::section, false);
    activate(header);
    header.onToggle = note("open %1");
    // The second point of the path is the chevron's tip. Converting it to the header's layer takes
    // in any turn or mirroring, so the result is the place where the tip is seen.
    const auto tip = [&] {
        const CALayer& chevron = layer(header, "chevron");
        const CGPoint at = chevron.get(CAShapeLayer::pathKey).element(1).points[0];
        return QPointF(chevron.convertTo(at, header.backingLayer().get()));
    };
    EXPECT_EQ(layer(header, "label").frame(), CGRect(12, 8, 272, 16));
    EXPECT_EQ(layer(header, "wash").frame(), CGRect(6, 4, 308, 24));
    // The chevron turns about (300, 16). Closed, its tip is 2.5 to the right; open, it is 2.5
    // below.
    EXPECT_EQ(tip(), QPointF(302.5, 16));

    // Let go at y = 40, below the header's height of 32, so only the second click toggles.
    click(header, {9, 9}, {{9, 40}});
    click(header, {9, 9});
    EXPECT_EQ(heard(), "open 1");
    EXPECT_EQ(layer(header, "chevron").animationKeys(), QStringList{"turn"});
    EXPECT_EQ(tip(), QPointF(300, 18.5));
    EXPECT_EQ(forReaders(header).text(QAccessible::Value), "expanded");

    // Mirrored in a width of 320: the label starts at 320 - 12 - 272 = 36 and the centre of the
    // chevron moves from 300 to 20. The open tip still points down, and the closed one now points
    // left.
    header.setLayoutDirection(Qt::RightToLeft);
    EXPECT_EQ(layer(header, "label").frame().minX(), 36);
    EXPECT_EQ(tip(), QPointF(20, 18.5));
    header.setStateWords({"auf", "zu"});
    forReaders(header).actionInterface()->doAction("Press");
    EXPECT_EQ(heard(), "open 0");
    EXPECT_EQ(tip(), QPointF(17.5, 16));
    EXPECT_EQ(forReaders(header).text(QAccessible::Value), "zu");

    // Scaling the text enlarges the label but leaves the header's height to its owner. Opening it
    // by setOpen is not reported to onToggle.
    header.setTextScale(2);
    header.setOpen(true, false);
    EXPECT_EQ(layer(header, "label").frame().height(), 30);
    EXPECT_EQ(header.height(), 32);
    EXPECT_EQ(heard(), "");
}

// The starting index -4 is brought into range, so the line begins under the first tab.
TEST_F(StudioViews, tabBarSlidesItsLineToWhatIsChosen)
{
    auto bar = std::make_unique<TabBar>(TabBar::Items{{"One", true}, {"Two"}, {"Thirty"}}, -4);
    activate(*bar);
    bar->onSelect = note("select %1");
    const auto tabs = TabBar::tabFrames(bar->items());
    const double title = std::ceil(TabBar::textWidth("One"));
    EXPECT_EQ(layer(*bar, "underline").frame(), CGRect(12, 30.5, title, 1.5));
    EXPECT_EQ(layer(*bar, "label").frame(), CGRect(12, 7, title, 18));
    EXPECT_EQ(layer(*bar, "dot").frame(), CGRect(20 + title, 12, 8, 8));

    // The first three clicks select nothing: one is on the chosen tab, one is let go over another
    // tab, and one is at y = 32, just below the bar. The corner of a tab belongs to it, so the
    // last one counts.
    click(*bar, tabs[0].center());
    click(*bar, tabs[1].center(), tabs[2].center());
    click(*bar, {tabs[1].midX(), 32});
    click(*bar, tabs[2].origin);
    EXPECT_EQ(heard(), "select 2");
    EXPECT_EQ(layer(*bar, "underline").animationKeys(), (QStringList{"slide", "stretch"}));
    // No time has passed yet, so the line is still seen under the first tab although its target is
    // already the third.
    clock->advance(0);
    EXPECT_NEAR(shown(*bar, "underline", "position.x"), 12 + title / 2, 1e-6);
    clock->advance(2);
    EXPECT_NEAR(shown(*bar, "underline", "position.x"), tabs[2].midX(), 1e-6);

    // Index 2 no longer exists and falls back to the last tab, 1.
    bar->setItems({{"One", true}, {"Two"}});
    EXPECT_EQ(bar->selectedIndex(), 1);
    const auto first = Accessibility::elements(*bar).at(0);
    EXPECT_EQ(first->label, "One, modified");
    first->performPress();
    EXPECT_TRUE(first->accessible()->state().checked);
    bar->setItems({});
    EXPECT_TRUE(layer(*bar, "underline").isHidden());
    // The element held here outlives its bar. Pressing it then still returns true but reports
    // nothing: the one "select 0" comes from the press before.
    bar.reset();
    EXPECT_TRUE(first->performPress());
    EXPECT_EQ(heard(), "select 0");
}

// The chosen tab gets no wash. On its first appearance the wash stands at the tab straight away
// and only fades in; sliding starts with the next move, once there is something to slide from.
TEST_F(StudioViews, tabsWashAppearsInPlaceAndGoesWithTheTitles)
{
    TabBar bar({{"One"}, {"Two"}, {"Six"}}, 0);
    activate(bar);
    bar.onSelect = note("select %1");
    const auto tabs = TabBar::tabFrames(bar.items());
    move(bar, tabs[0].center());
    EXPECT_EQ(layer(bar, "hoverWash").opacity(), 0);
    move(bar, tabs[1].center());
    clock->advance(0.03);
    EXPECT_EQ(shown(bar, "hoverWash", "position.x"), tabs[1].midX());
    EXPECT_LT(shown(bar, "hoverWash", "opacity"), 1);
    move(bar, tabs[2].center());
    clock->advance(0.03);
    EXPECT_LT(shown(bar, "hoverWash", "position.x"), tabs[2].midX()) << "once seen, it glides";

    // Only the modified mark changes during the press, so the titles still fit: the wash stays and
    // the release selects.
    press(bar, tabs[2].center());
    bar.setItems({{"One"}, {"Two"}, {"Six", true}});
    EXPECT_EQ(layer(bar, "hoverWash").opacity(), 1);
    release(bar, tabs[2].center());
    EXPECT_EQ(heard(), "select 2");

    // Here the title under the pointer changes from "Two" to "Ten". The press is dropped, so that
    // the release can't choose a tab that wasn't there when the button went down.
    move(bar, tabs[1].center());
    press(bar, tabs[1].center());
    bar.setItems({{"One"}, {"Ten"}, {"Six"}});
    EXPECT_EQ(layer(bar, "hoverWash").opacity(), 0);
    release(bar, tabs[1].center());
    EXPECT_EQ(heard(), "");
}

TEST_F(StudioViews, sideTabBarTellsOfChoicesAndOfChoosingAgain)
{
    using enum SideTabBar::ContentPlacement;
    // Index 9 is brought down to 2, the last tab, which is why the first Down wraps round to 0.
    // The count 250 appears as "99+" and -1 gives no badge.
    SideTabBar bar({{"Files", "folder", 250}, {"Same", "no such symbol", -1}, {"Same", "doc"}}, 9, right);
    activate(bar);
    bar.onSelect = note("select %1");
    bar.onReselect = note("again %1");
    const auto key
        = [&](Qt::Key key, Qt::KeyboardModifiers held = {}) { send(bar, QKeyEvent(QEvent::KeyPress, key, held)); };
    // Tab moves through the tabs only with Control held, and Shift reverses it. The plain Tab adds
    // nothing to the log, and the click on tab 0, already chosen, counts as choosing again.
    key(Qt::Key_Down);
    key(Qt::Key_Backtab, Qt::ControlModifier | Qt::ShiftModifier);
    key(Qt::Key_Tab, Qt::ControlModifier);
    key(Qt::Key_Tab);
    click(bar, {18, 20});
    EXPECT_EQ(heard(), "select 0, select 2, select 0, again 0");
    EXPECT_EQ(layer(bar, "chosenWash").frame(), CGRect(4, 8, 28, 28));
    EXPECT_EQ(layer(bar, "symbol").frame(), CGRect(8, 12, 20, 20));
    EXPECT_EQ(layer(bar, "badge").frame().origin, (CGPoint{2, 6}));
    send(bar, QHelpEvent(QEvent::ToolTip, {18, 50}, {}));
    EXPECT_EQ(QToolTip::text(), "Same");

    const auto elements = Accessibility::elements(bar);
    EXPECT_EQ(elements.at(0)->label + '|' + elements.at(1)->label, "Files, 99+|Same");
    // While collapsed no tab counts as selected, so pressing the remembered one reports a
    // selection and not a repeat.
    bar.setCollapsed(true);
    EXPECT_TRUE(layer(bar, "chosenWash").isHidden());
    EXPECT_FALSE(elements[0]->accessible()->state().selected);
    elements[0]->performPress();
    EXPECT_EQ(heard(), "select 0");

    bar.setTextScale(2);
    // At scale 2 the tab is 72 wide. With the content on the left the badge moves to the right
    // side and ends 4 before the edge, at 68.
    bar.setContentSide(left);
    EXPECT_EQ(layer(bar, "symbol").frame(), CGRect(18, 26, 36, 36));
    EXPECT_EQ(layer(bar, "badge").frame().maxX(), 68);
    // The same accessible elements must survive changes of scale and side, as a screen reader may
    // be holding on to them.
    EXPECT_EQ(Accessibility::elements(bar), elements);
    bar.setItems({});
    key(Qt::Key_Up);
    EXPECT_EQ(heard(), "");
}

}
