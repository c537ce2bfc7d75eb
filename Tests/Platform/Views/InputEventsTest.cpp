/*
 * Hands made-up Qt events to the readers of keys, modifiers and pointers and compares what they
 * make of them. `KeyPress` and `ModifiersEvent` are read from a single event. A `PointerReader`
 * remembers the presses, pen events, turns and activations before, so the order of events within
 * its tests matters. It takes click times from the events, but judges the activation of a window
 * by the hand-moved clock.
 */
#include "Views/InputEvents.h"
#include "Core/MediaClock.h"

#include <QKeyEvent>
#include <QMouseEvent>
#include <QTest>
#include <QWheelEvent>
#include <QWidget>
#include <gtest/gtest.h>

using namespace Platform;

// The position comes from the scan code, the character from the layout: code 39 is the place of S
// even where it writes "o". Without a scan code, the key itself gives the position where it can.
// Ctrl is read as command, Meta as control and Alt as option. `typed` is empty for a shortcut or a
// key that writes nothing: Ctrl+Shift+S has the character "S", although Qt's text for it is a
// control character.
TEST(KeyPress, speaksOfPositionsCharactersAndModifiers)
{
    struct Case {
        int key;
        Qt::KeyboardModifiers held;
        // Zero stands for an event that brings no scan code.
        quint32 scanCode;
        QString text;
        KeyPress expected;
    };
    const Case cases[] = {
        {Qt::Key_S, {}, 39, "s", {KeyPosition::s, {}, "s", "s"}},
        {Qt::Key_O, {}, 39, "o", {KeyPosition::s, {}, "o", "o"}}, // a Dvorak layout
        {Qt::Key_R, {}, 32, "r", {KeyPosition::other, {}, "r", "r"}},
        {Qt::Key_Dead_Circumflex, {}, 34, "", {KeyPosition::leftBracket, {}, "", ""}}, // a French one
        {Qt::Key_Right, {}, 102, "", {KeyPosition::right, {}, "\uF703", ""}}, // the "xfree86" codes
        {Qt::Key_Down, {}, 104, "", {KeyPosition::down, {}, "\uF701", ""}},
        {Qt::Key_Menu, {}, 117, "", {KeyPosition::other, {}, "", ""}},
        {Qt::Key_S, Qt::ShiftModifier | Qt::ControlModifier, 39, "\x13",
            {KeyPosition::s, {.command = true, .shift = true}, "S", ""}},
        {Qt::Key_Plus, Qt::ControlModifier, 0, "+", {KeyPosition::other, {.command = true}, "+", ""}},
        {Qt::Key_C, Qt::MetaModifier, 54, "c", {KeyPosition::other, {.control = true}, "c", ""}},
        {Qt::Key_At, Qt::GroupSwitchModifier, 24, "@", {KeyPosition::other, {}, "@", "@"}},
        {Qt::Key_Return, {}, 36, "\r", {KeyPosition::returnKey, {}, "\r", ""}},
        {Qt::Key_Enter, Qt::KeypadModifier, 0, "\r", {KeyPosition::keypadEnter, {}, "\x03", ""}},
        {Qt::Key_Backspace, {}, 22, "\b", {KeyPosition::backspace, {}, "\x7F", ""}},
        {Qt::Key_Delete, {}, 119, "\x7F", {KeyPosition::forwardDelete, {}, "\uF728", ""}},
        {Qt::Key_F2, {}, 68, "", {KeyPosition::other, {}, "\uF705", ""}},
        {Qt::Key_Shift, {}, 50, "", {KeyPosition::other, {.shift = true}, "", ""}},
        {Qt::Key_Left, Qt::AltModifier, 0, "", {KeyPosition::left, {.option = true}, "\uF702", ""}},
        {Qt::Key_Tab, Qt::ControlModifier, 23, "\t", {KeyPosition::tab, {.control = true}, "\t", ""}},
        {Qt::Key_Backtab, Qt::ControlModifier | Qt::ShiftModifier, 0, "",
            {KeyPosition::tab, {.control = true, .shift = true}, "\x19", ""}},
    };
    for (const Case& c : cases) {
        const QKeyEvent event(QEvent::KeyPress, c.key, c.held, c.scanCode, 0, 0, c.text);
        const auto press = KeyPress::from(event);
        // Stops here on an empty result, which the lines below would otherwise dereference.
        ASSERT_TRUE(press);
        // Names the chord in a failure, since the rows have no names.
        const auto name = QKeySequence(c.key | int(c.held)).toString().toStdString();
        EXPECT_EQ(press->position, c.expected.position) << name;
        EXPECT_EQ(press->modifiers, c.expected.modifiers) << name;
        EXPECT_EQ(press->character, c.expected.character) << name;
        EXPECT_EQ(press->typed, c.expected.typed) << name;
    }
}

// While a key is held, Qt may send a release before each repeated press. Such a release is marked
// as a repeat and gives nothing, so only letting go of the key counts as a release.
TEST(KeyPress, aHeldKeyRepeatsWithoutReleases)
{
    EXPECT_TRUE(KeyPress::from({QEvent::KeyPress, Qt::Key_A, {}, "a", true})->isRepeat);
    EXPECT_FALSE(KeyPress::from({QEvent::KeyRelease, Qt::Key_A, {}, "a", true}));
    EXPECT_TRUE(KeyPress::from({QEvent::KeyRelease, Qt::Key_A, {}, "a", false}));
}

namespace {

// An active window of 200 × 100 with a reader whose y axis points up, on a clock that stands still
// until a test moves it.
struct PointerTest : testing::Test {
    PointerTest()
    {
        view.resize(200, 100);
        activate(view);
        // Puts the activation into the past; a press at the same moment would count as the one
        // that activated the window.
        clock->advance(1);
    }

    static void activate(QWidget& window)
    {
        window.show();
        window.activateWindow();
        // The macro returns from its function, which therefore has to be void; a failure here does
        // not stop the caller.
        ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    }

    // Reads a press at a place in Qt's coordinates, with y down. The time is in milliseconds and
    // drives the count of clicks.
    PointerEvent press(QPointF place, quint64 time, Qt::MouseButton button = Qt::LeftButton)
    {
        QMouseEvent event(QEvent::MouseButtonPress, place, view.mapToGlobal(place), button, button, {});
        event.setTimestamp(time);
        return reader.read(event);
    }

    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>();
    ClockScope scope{clock};
    // Declared before the reader, which refers to it, and so destroyed after it.
    QWidget view;
    PointerReader reader{view, YAxis::up};
};

}

// A press goes on counting if it has the same button and comes soon and near the one before. One
// point aside is still near, 50 points are not, and a fourth press stays at 3.
TEST_F(PointerTest, countsPressesToThree)
{
    struct Case {
        QPointF place;
        quint64 time;
        Qt::MouseButton button;
        int clicks;
    };
    const Case cases[] = {
        {{10, 20}, 1000, Qt::LeftButton, 1},
        {{11, 20}, 1100, Qt::LeftButton, 2},
        {{10, 21}, 1200, Qt::LeftButton, 3},
        {{10, 20}, 1300, Qt::LeftButton, 3},
        {{60, 20}, 1400, Qt::LeftButton, 1},
        {{60, 20}, 1500, Qt::RightButton, 1},
        {{60, 20}, 1600, Qt::RightButton, 2},
        {{60, 20}, 9000, Qt::RightButton, 1},
    };
    for (const Case& c : cases) {
        const PointerEvent event = press(c.place, c.time, c.button);
        EXPECT_EQ(event.clicks, c.clicks) << c.time;
        // The view is 100 high, so y = 20 from the top becomes 80 from the bottom.
        EXPECT_EQ(event.location, (CGPoint{c.place.x(), 100 - c.place.y()}));
        EXPECT_FALSE(event.onlyActivates);
    }
}

// A press that brings its window to the front is told apart from a click, whether the window
// becomes active after the press or just before it.
TEST_F(PointerTest, aPressThatActivatesItsWindowIsNoClick)
{
    QWidget other;
    activate(other);
    EXPECT_TRUE(press({10, 10}, 5000).onlyActivates) << "the window is still inactive";
    ASSERT_TRUE(QTest::qWaitForWindowActive(&view));
    // Without this second, the next press would fall into the moment of the activation and be
    // taken for its cause.
    clock->advance(1);
    EXPECT_FALSE(press({10, 10}, 9000).onlyActivates) << "the press before has activated it";
    activate(other);
    // The clock has not moved since the activation, so this press is taken for the one that caused
    // it, although the window is active already.
    activate(view);
    EXPECT_TRUE(press({10, 10}, 15000).onlyActivates) << "the window manager was faster than the press";
}

TEST_F(PointerTest, aNotchOfTheWheelIsALineAndPixelsArePoints)
{
    const auto scroll = [&](QPoint pixels, QPoint angle) {
        return reader.readScroll(QWheelEvent({5, 10}, {}, pixels, angle, {}, {}, Qt::NoScrollPhase, false));
    };
    // Qt counts 120 for a notch, so −240 is two lines. There are no pixels, hence the scroll is
    // not precise.
    const ScrollEvent notch = scroll({}, {0, -240});
    EXPECT_FALSE(notch.isPrecise);
    EXPECT_EQ(notch.delta, (CGSize{0, -2}));
    EXPECT_EQ(notch.location, (CGPoint{5, 90}));
    // Where there are pixels they are used as they are, and the angle is ignored.
    const ScrollEvent touch = scroll({3, 7}, {0, 120});
    EXPECT_TRUE(touch.isPrecise);
    EXPECT_EQ(touch.delta, (CGSize{3, 7}));
}

TEST_F(PointerTest, aPenIsReadOnceWithPressureAndTilt)
{
    const QPointingDevice stylus(
        "pen", 1, QInputDevice::DeviceType::Stylus, QPointingDevice::PointerType::Pen, {}, 1, 1);
    // Qt gives the tilt in degrees up to 60: 30 / 60 = 0.5, and 15 / 60 = 0.25 with its sign
    // turned, as the y axis points up here.
    QTabletEvent drag(
        QEvent::TabletMove, &stylus, {5, 10}, {}, 0.25, 30, 15, 0, 0, 0, {}, Qt::NoButton, Qt::LeftButton);
    drag.setTimestamp(2500);
    const auto event = std::get<PointerEvent>(reader.readAny(drag).value());
    EXPECT_EQ(event.phase, PointerEvent::Phase::dragged);
    EXPECT_EQ(event.button, Qt::LeftButton);
    EXPECT_EQ(event.timestamp, 2.5);
    EXPECT_EQ(event.pen.value().pressure, 0.25);
    EXPECT_EQ(event.pen->tilt, (CGPoint{0.5, -0.25}));

    // Qt may follow a pen event with a mouse event made from it. This one has the time of the
    // pen's and is dropped; the one at 2600 is the mouse's own.
    QMouseEvent mouse(QEvent::MouseMove, {5, 10}, {5, 10}, Qt::NoButton, Qt::MiddleButton, {});
    mouse.setTimestamp(2500);
    EXPECT_FALSE(reader.readAny(mouse));
    mouse.setTimestamp(2600);
    const auto next = std::get<PointerEvent>(reader.readAny(mouse).value());
    EXPECT_FALSE(next.pen);
    // A move has no button of its own, so the button held down is told instead.
    EXPECT_EQ(next.button, Qt::MiddleButton);
}

// Qt ends each native gesture with the same event, so the reader has to remember whether there was
// a turn. The end is told once, and a zoom ends silently.
TEST_F(PointerTest, onlyAGestureThatTurnedEndsARotation)
{
    const auto gesture = [&](Qt::NativeGestureType type, double value = 0) {
        const auto input = reader.readAny(
            QNativeGestureEvent(type, QPointingDevice::primaryPointingDevice(), 2, {}, {}, {}, value, {}));
        return input
            ? std::optional(std::pair(std::get<GestureEvent>(*input).kind, std::get<GestureEvent>(*input).amount))
            : std::nullopt;
    };
    using enum GestureEvent::Kind;
    EXPECT_EQ(gesture(Qt::ZoomNativeGesture, 0.5), std::pair(magnify, 0.5));
    EXPECT_EQ(gesture(Qt::EndNativeGesture), std::nullopt);
    // The sign is turned: 10 from Qt is −10 here.
    EXPECT_EQ(gesture(Qt::RotateNativeGesture, 10), std::pair(rotate, -10.0));
    EXPECT_EQ(gesture(Qt::EndNativeGesture), std::pair(rotationEnded, 0.0));
    EXPECT_EQ(gesture(Qt::EndNativeGesture), std::nullopt);
}

TEST(ModifiersEvent, tellsWhatIsHeldAfterTheKey)
{
    // The desktop tells what was held before.
    EXPECT_EQ(ModifiersEvent::from({QEvent::KeyPress, Qt::Key_Shift, Qt::AltModifier})->modifiers,
        (Modifiers{.option = true, .shift = true}));
    // The event still names Meta, which is the key let go, so that has to be taken out again.
    EXPECT_EQ(ModifiersEvent::from({QEvent::KeyRelease, Qt::Key_Super_L, Qt::MetaModifier})->modifiers, Modifiers{});
    EXPECT_FALSE(ModifiersEvent::from({QEvent::KeyPress, Qt::Key_A, Qt::ShiftModifier}));
}
