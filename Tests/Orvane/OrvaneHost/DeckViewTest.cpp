/*
 * Sends keys, clicks and turns of the wheel to the widget that has the focus in a presenter's
 * window, and reads the outcome from the controller's state or the presenter. The fixture shows,
 * activates and paints the window first, since there is no focused widget to send to before that.
 * Time stands still unless a test moves the clock. Positions come from the presenter's layout and
 * are turned over into Qt's coordinates on the way.
 */
#include "OrvaneHost/DeckHost.h"

#include "Core/MediaClock.h"

#include <QApplication>
#include <QTest>
#include <gmock/gmock.h>

using namespace Orvane;

namespace {

class DeckViewTest : public testing::Test {
protected:
    DeckViewTest()
    {
        window.resize(1500, 860);
        window.show();
        window.activateWindow();
        EXPECT_TRUE(QTest::qWaitForWindowActive(&window));
        window.grab(); // the first painting builds the slide
        clock->advance(0.15); // a press right after the activation would count as its cause
    }

    void press(int scanCode, Qt::Key key, bool isRepeat = false)
    {
        // The scan code goes in as the native one, apart from the key's meaning, so that a test
        // can make the two disagree.
        QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier, quint32(scanCode), 0, 0, {}, isRepeat);
        QApplication::sendEvent(&view(), &event);
    }
    QWidget& view() const { return *window.focusWidget(); }
    const DeckState& state() { return window.controller().state(); }
    // The layout's y grows upwards: in this window of 860 points a middle at 100 becomes 760 for
    // Qt.
    QPoint middleOf(const CGRect& rect) const { return QPointF(rect.midX(), window.height() - rect.midY()).toPoint(); }

    // The order matters: the scope puts the clock in place before the window is made, and the
    // window is destroyed before the scope ends.
    const std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    const Platform::ClockScope scope{clock};
    DeckHost window{{.mode = PresentationMode::presenter}};
};

TEST_F(DeckViewTest, lettersCountByTheirPlaceAndOtherKeysByTheirMeaning)
{
    const int last = window.controller().tableOfContents().slideCount - 1;
    // The steps build on each other, and a row holds the slide and the focus after its press. Code
    // 115 comes once as End and once as Super_L, so a code alone cannot decide for such keys. For
    // letters the place wins: Key_U at 41 leaves only the slide, while Key_F at 29 does nothing.
    // Escape brings back the split view that the row before it left.
    const struct {
        int scanCode;
        Qt::Key key;
        int slide;
        PageFocus focus = PageFocus::split;
    } steps[]{
        {114, Qt::Key_Right, 1}, {113, Qt::Key_Left, 0}, {65, Qt::Key_Space, 1}, {112, Qt::Key_PageUp, 0},
        {115, Qt::Key_End, last}, {97, Qt::Key_Home, 0}, // with the "xfree86" codes
        {115, Qt::Key_Super_L, 0}, // the same
        {41, Qt::Key_U, 0, PageFocus::slide}, // F, as a Dvorak layout calls it
        {28, Qt::Key_Y, 0, PageFocus::notes}, // T
        {9, Qt::Key_Escape, 0}, {29, Qt::Key_F, 0}, // Y, which does nothing
        {104, Qt::Key_Enter, 0}, // the keypad's
    };
    for (const auto& [scanCode, key, slide, focus] : steps) {
        press(scanCode, key);
        EXPECT_EQ(state().slideIndex, slide) << scanCode;
        EXPECT_EQ(state().focus, focus) << scanCode;
    }
    press(114, Qt::Key_Right);
    press(114, Qt::Key_Right, true);
    EXPECT_EQ(state().slideIndex, 1) << "a key that is held goes one step";
}

TEST_F(DeckViewTest, aPressAtTheTimeOfItsReleaseIsARepeat)
{
    // These events carry no repeat mark, so only their times tell a held key from a new press. X11
    // reports a held key as pairs of release and press with the same time.
    const auto send = [&](QEvent::Type type, int time) {
        QKeyEvent event(type, Qt::Key_Left, Qt::NoModifier);
        event.setTimestamp(time);
        QApplication::sendEvent(&view(), &event);
    };
    window.controller().goToSlide(3);
    send(QEvent::KeyPress, 1000);
    send(QEvent::KeyRelease, 1500);
    send(QEvent::KeyPress, 1500);
    // The press at 1000 went from 3 to 2, and the one at 1500 fell together with the release and
    // did not count.
    EXPECT_EQ(state().slideIndex, 2);
    send(QEvent::KeyRelease, 1520);
    send(QEvent::KeyPress, 1600);
    // This press came 80 milliseconds after its release, so it is a new one.
    EXPECT_EQ(state().slideIndex, 1);
}

TEST_F(DeckViewTest, clicksGoThroughTheTalkOnlyOnTheSlide)
{
    const auto [slide, notes] = window.controller().presenter().layout();
    // The clicks follow one another from slide 0, and `expected` is the slide after each. The left
    // button goes on, or back with Shift, but only over the slide; the middle one does nothing
    // there; the right one goes back over the notes as well.
    const struct {
        Qt::MouseButton button;
        Qt::KeyboardModifiers held;
        CGRect on;
        int expected;
    } clicks[]{
        {Qt::LeftButton, {}, slide, 1},
        {Qt::LeftButton, {}, *notes, 1},
        {Qt::LeftButton, Qt::ShiftModifier, slide, 0},
        {Qt::LeftButton, {}, slide, 1},
        {Qt::MiddleButton, {}, slide, 1},
        {Qt::RightButton, {}, *notes, 0},
    };
    for (const auto& [button, held, on, expected] : clicks) {
        QTest::mouseClick(&view(), button, held, middleOf(on));
        EXPECT_EQ(state().slideIndex, expected);
    }
}

TEST_F(DeckViewTest, theWheelAndTheThumbScrollTheNotes)
{
    DeckPresenter& presenter = window.controller().presenter();
    window.controller().toggleNotesVersion();
    // Twelve steps of enlargement make the text longer than its area, as there is no thumb to
    // catch otherwise.
    for (int i = 0; i < 12; ++i)
        window.controller().biggerNotesText();
    presenter.jump(5);
    const auto scrolled = [&] { return *presenter.notesScrollFraction(); };
    const CGRect notes = *presenter.notesRect();
    CGPoint thumb{notes.maxX(), notes.midY()};
    // Feels its way from the right edge to the left, a point at a time, until the presenter
    // reports a hit, so the test need not know how wide the thumb is or where it stands.
    while (thumb.x > notes.minX() && !presenter.hitsNotesThumb(thumb))
        --thumb.x;
    ASSERT_GT(thumb.x, notes.minX()) << "these notes are too short to scroll";

    const auto place = [&](double y) { return middleOf({thumb.x, y, 0, 0}); };
    QTest::mousePress(&view(), Qt::LeftButton, {}, place(thumb.y));
    EXPECT_NEAR(scrolled(), 0.5, 0.1) << "the thumb comes to the pointer";
    // `maxY` is the upper edge in the layout's coordinates, so this drags the thumb to the start
    // of the notes.
    QTest::mouseMove(&view(), place(notes.maxY()));
    EXPECT_EQ(scrolled(), 0);
    QTest::mouseRelease(&view(), Qt::LeftButton);
    // After the release the same pointer moves over the lower edge, and the notes have to stay
    // where they are.
    QTest::mouseMove(&view(), place(notes.minY()));
    EXPECT_EQ(scrolled(), 0);

    const auto turnWheel = [&](QPoint pixels, QPoint angle) {
        QWheelEvent event({}, {}, pixels, angle, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&view(), &event);
    };
    // An angle of 120 is one notch of an ordinary wheel; negative values turn towards the end of
    // the notes.
    turnWheel({}, {0, -120});
    const double notch = scrolled();
    EXPECT_GT(notch, 0);
    turnWheel({0, -24}, {});
    // The 24 pixels count as two notches of 12 and add to the one before, which makes three.
    EXPECT_NEAR(scrolled(), 3 * notch, 1e-9) << "a notch is 12 points";
}

}
