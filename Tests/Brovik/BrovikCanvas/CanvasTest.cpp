/*
 * Drives a real canvas in an active window with hand-made Qt events and checks what comes out of
 * its streams of samples, navigation, keys and element actions. The fixture hands events straight
 * to the canvas and keeps track of the mouse buttons itself. Reading a stream empties it, so an
 * expectation covers what has happened since the previous read of that stream, and the order of
 * reads within a test matters. Other tests look at hit testing, accessibility and layout.
 */
#include "BrovikCanvas/Canvas.h"

#include <QGridLayout>
#include <QLineEdit>
#include <QTest>
#include <QTextEdit>

using namespace BrovikKit;
using namespace BrovikKit::CanvasValues;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Takes values until the stream has none left, so a second call in a row returns an empty list.
template <class Value> std::vector<Value> all(const Platform::Stream<Value>& stream)
{
    std::vector<Value> values;
    while (const std::optional<Value> value = stream.take())
        values.push_back(*value);
    return values;
}

}

class CanvasTest : public testing::Test {
protected:
    CanvasTest()
    {
        canvas->setFrameSize({200, 100});
        window.show();
        window.activateWindow();
        // Key focus needs an active window, and the focus checks below would fail without this
        // wait.
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
        canvas->setFocus();
    }

    /// Whether the canvas took it.
    bool send(QEvent&& event) { return static_cast<QObject*>(canvas)->event(&event) && event.isAccepted(); }
    bool mouse(QEvent::Type type, Qt::MouseButton button, double x)
    {
        // The toggle adds the button on a press and removes it on a release, which matches Qt:
        // `buttons()` includes a button just pressed and leaves out one just released. A move
        // passes `NoButton` and changes nothing.
        buttons ^= button;
        return send(QMouseEvent(type, QPointF(x, 0), QPointF(x, 0), button, buttons, {}));
    }
    bool press(double x, Qt::MouseButton button = Qt::LeftButton) { return mouse(QEvent::MouseButtonPress, button, x); }
    void moveTo(double x) { mouse(QEvent::MouseMove, Qt::NoButton, x); }
    void release(double x, Qt::MouseButton button = Qt::LeftButton) { mouse(QEvent::MouseButtonRelease, button, x); }
    bool down(int key, Qt::KeyboardModifiers held = {}, bool isRepeat = false)
    {
        return send(QKeyEvent(QEvent::KeyPress, key, held, {}, isRepeat));
    }
    void up(int key) { send(QKeyEvent(QEvent::KeyRelease, key, {})); }

    /// The samples since the last call: phase, x and the bits of the modifiers, if any.
    std::string samples() const
    {
        // Indexed by the number of the phase, so the order here has to follow that of the enum.
        const char* const names[]{"began", "moved", "ended", "cancelled", "hovered", "modifiers"};
        QStringList words;
        for (const Sample& sample : all(sampleStream)) {
            words.append(QString("%1 %2").arg(names[int(sample.phase)]).arg(sample.location.x));
            if (sample.modifiers)
                words.back() += "+" + QString::number(sample.modifiers.toInt(), 16);
        }
        return words.join(", ").toStdString();
    }

    QWidget window;
    // The window owns the canvas. A test may still delete it early, since a child takes itself off
    // its parent's list.
    Canvas* canvas = new Canvas(&window);
    QLineEdit* const neighbour = new QLineEdit(&window);
    const Platform::Stream<Sample> sampleStream = canvas->samples();
    Qt::MouseButtons buttons;
};

TEST_F(CanvasTest, endsEveryPressThatItBegan)
{
    // The middle button takes over while the left is still down. The move from 3 to 5 becomes a
    // scroll by 2 and gives no sample, yet the left press still gets its end at 5. The move from 5
    // to 9 then scrolls by 4.
    moveTo(1), press(2), moveTo(3), press(3, Qt::MiddleButton), moveTo(5), release(5), moveTo(9);
    release(9, Qt::MiddleButton);
    EXPECT_EQ(samples(), "hovered 1, began 2, moved 3, ended 5");
    EXPECT_THAT(all(canvas->navigation()),
        ElementsAre(Navigation(Scroll{2, 0, true, false, {5, 0}}), Navigation(Scroll{4, 0, true, false, {9, 0}})));

    EXPECT_FALSE(press(1, Qt::RightButton));
    // A move with the right button down is no hover either, as the next read of the samples shows.
    moveTo(2), release(2, Qt::RightButton);
    // Clearing `buttons` without sending a release makes the next move arrive with no button down.
    // The canvas cancels the press at its last place, 3, before it hovers at 4.
    press(3), buttons = {}, moveTo(4); // a menu took the release
    EXPECT_EQ(samples(), "began 3, cancelled 3, hovered 4");

    press(5), moveTo(6);
    // The stream outlives the canvas, so the cancellation can still be read after the delete.
    canvas->setParent(nullptr);
    delete canvas;
    EXPECT_EQ(samples(), "began 5, moved 6, cancelled 6");
}

TEST_F(CanvasTest, pansWithSpaceAndLetsGoOfKeysWithTheKeyboard)
{
    // With Space held, the drag from 1 to 4 is a scroll by 3 and leaves no samples. The repeat of
    // Space is passed on as a key.
    down(Qt::Key_Space), press(1), moveTo(4), release(4), down(Qt::Key_Space, {}, true);
    EXPECT_THAT(all(canvas->navigation()), ElementsAre(Navigation(Scroll{3, 0, true, false, {4, 0}})));
    // The repeats of these two keys add nothing: the tilde is told once, with the pointer's place,
    // and X shows once as modifier bit 80.
    moveTo(7), down(Qt::Key_QuoteLeft), down(Qt::Key_QuoteLeft, {}, true);
    down(Qt::Key_X), down(Qt::Key_X, {}, true);
    // Tab arrives as a key and does not move the focus; `moveKeyFocus` does that.
    QTest::keyClick(canvas, Qt::Key_Tab);
    EXPECT_TRUE(canvas->hasFocus());
    // No release was sent for Space, the tilde or X. Losing the focus ends them: two keys with
    // `isDown` false, and a sample without modifiers.
    canvas->moveKeyFocus(false);
    EXPECT_TRUE(neighbour->hasFocus());
    EXPECT_EQ(samples(), "hovered 7, modifiers 7+80, modifiers 7");
    EXPECT_THAT(all(canvas->keys()),
        ElementsAre(Key{NamedKey::space}, Key{.kind = NamedKey::space, .isRepeat = true},
            Key{.kind = NamedKey::tilde, .location = CGPoint{7, 0}}, Key{NamedKey::tab},
            Key{.kind = NamedKey::space, .isDown = false}, Key{.kind = NamedKey::tilde, .isDown = false}));
}

TEST_F(CanvasTest, tellsOfModifiersOnceAndLeavesShortcutsToOthers)
{
    down(Qt::Key_Alt), down(Qt::Key_Alt), up(Qt::Key_Alt);
    // Shift set from outside counts as held, so the key press that follows changes nothing and
    // gives no second sample. Caps Lock then adds bit 1 to bit 2, which makes 3.
    canvas->setHeldModifiers(Modifier::shift);
    down(Qt::Key_Shift), moveTo(1), down(Qt::Key_CapsLock), moveTo(2);
    EXPECT_EQ(samples(), "modifiers 0+8, modifiers 0, modifiers 0+2, hovered 1+2, modifiers 1+3, hovered 2+3");
    // Refused keys stay unaccepted, so that shortcuts elsewhere can have them. An arrow with
    // Control is taken, as the next line shows.
    EXPECT_FALSE(down(Qt::Key_X, Qt::ControlModifier) || down(Qt::Key_QuoteLeft, Qt::MetaModifier) || down(Qt::Key_A));
    down(Qt::Key_Left, Qt::ControlModifier), up(Qt::Key_Left);
    // The scan code decides here, not the letter, so the key in that position works although it
    // types Q.
    send(QKeyEvent(QEvent::KeyPress, Qt::Key_Q, {}, int(Canvas::marqueeKeyCode), 0, 0)); // on another layout
    EXPECT_THAT(all(canvas->keys()), ElementsAre(Key{ArrowDirection::left, Modifier::command}));
    EXPECT_TRUE(canvas->isMarqueeHeld());
}

TEST_F(CanvasTest, readsWheelGesturesAndPen)
{
    const QPointF at(5, 6);
    const QPointingDevice* const device = QPointingDevice::primaryPointingDevice();
    const auto gesture = [&](Qt::NativeGestureType type, double value) {
        send(QNativeGestureEvent(type, device, 2, at, at, at, value, {}));
    };
    // Qt counts 120 for a wheel notch, so 240 is a scroll by 2.
    send(QWheelEvent(at, at, {}, {0, 240}, {}, Qt::ControlModifier, Qt::NoScrollPhase, false));
    // A zoom value is a change, so 0.25 becomes the factor 1.25. The 90 degrees become a quarter
    // turn in radians, and the end of the gesture settles the turn.
    gesture(Qt::ZoomNativeGesture, 0.25), gesture(Qt::RotateNativeGesture, 90), gesture(Qt::EndNativeGesture, 0);
    EXPECT_THAT(all(canvas->navigation()),
        ElementsAre(Navigation(Scroll{0, 2, false, true, {5, 6}}), Navigation(Pinch{1.25, {5, 6}}),
            Navigation::turn(std::numbers::pi / 2, {5, 6}), Navigation(SettleTurn{})));

    send(QTabletEvent(QEvent::TabletPress, device, at, at, 0.5, 30, 0, 0, 0, 0, {}, Qt::LeftButton, Qt::LeftButton));
    const Contact pen{.location{5, 6}, .device = Device::pencil, .force = 0.5, .tilt = CGPoint{0.5, 0}};
    EXPECT_THAT(all(sampleStream), ElementsAre(Sample{pen, Phase::began}));
}

TEST_F(CanvasTest, hitsMarksBeforeItems)
{
    // The item covers 0 to 100 both ways, and the mark lies over its corner. At (5, 5) both could
    // be hit and the mark wins, at (50, 5) just the item is there, and (150, 5) is past both.
    canvas->surface().apply({{.id = 1, .bounds{0, 0, 100, 100}, .position{50, 50}}}, {.marks{{.id = 7}}}, {});
    EXPECT_EQ(canvas->surface().frame(), CGRect(0, 0, 200, 100));
    EXPECT_EQ(canvas->hit({5, 5}), Hit(MarkHit{7}));
    EXPECT_EQ(canvas->hit({50, 5}), Hit(ItemsHit{{1}}));
    EXPECT_EQ(canvas->hit({150, 5}), Hit());
}

TEST_F(CanvasTest, publishesElementsAndPassesOnWhatTheyAllow)
{
    using enum ElementActionKind;
    // Two of the four are published: the blank label is dropped, then the first usable element
    // with id 5 wins over its twin. The disabled one stays visible to readers.
    std::vector<Element> elements{{.id = 5, .label = "  "}, {5, {10, 20, 30, 40}, "Size", "3", ElementRole::adjustable},
        {.id = 5, .label = "Twin"}, {.id = 6, .label = "Off", .isEnabled = false}};
    canvas->setElements(elements);
    QAccessibleInterface& view = *QAccessible::queryAccessibleInterface(canvas);
    ASSERT_EQ(view.childCount(), 2);
    EXPECT_EQ(view.role(), QAccessible::Grouping);
    EXPECT_EQ(view.child(0)->role(), QAccessible::Slider);
    EXPECT_EQ(view.child(0)->rect(), QRect(canvas->mapToGlobal(QPoint(10, 20)), QSize(30, 40)));
    view.child(0)->actionInterface()->doAction(QAccessibleActionInterface::increaseAction());
    const auto nodes = canvas->elementNodes();
    // A slider takes no press and a disabled element refuses it, so the increment is the one
    // action in the stream.
    EXPECT_FALSE(nodes[0]->perform(ElementActionKind::press) || nodes[1]->perform(ElementActionKind::press));
    EXPECT_THAT(all(canvas->elementActions()), ElementsAre(ElementAction{5, increment}));

    elements[1].value = "4";
    canvas->setElements(elements);
    // A new value under the same id keeps the node, so a reader's reference to it stays good.
    EXPECT_EQ(canvas->elementNodes(), nodes);
    EXPECT_EQ(view.child(0)->text(QAccessible::Value), "4");
    canvas->setElements({{.id = 5, .label = "Grid", .value = "1", .role = ElementRole::toggle}});
    EXPECT_TRUE(view.child(0)->state().checked);
    EXPECT_EQ(view.child(0)->text(QAccessible::Description), "");
    canvas->setElements({});
    EXPECT_NE(view.role(), QAccessible::Grouping);
    // Nodes that are still held must refuse once their element is gone, and also once the canvas
    // is. `view` must not be used after the delete.
    EXPECT_FALSE(nodes[0]->perform(increment));
    delete canvas;
    EXPECT_FALSE(nodes[0]->perform(increment));
}

TEST_F(CanvasTest, getsRoomBesideAnEditor)
{
    auto* const grid = new QGridLayout(&window);
    grid->addWidget(canvas, 0, 0);
    grid->addWidget(new QTextEdit, 0, 1);
    window.resize(600, 300);
    // The layout takes effect while events are processed, so the width is read after that.
    QApplication::processEvents();
    EXPECT_GT(canvas->width(), 100);
}
