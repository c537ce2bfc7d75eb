/*
 * Checks which buttons the control bar offers for a given deck state, what they say to assistive
 * technology, and where the bar stands. Tests change a copy of the deck's state and present it, so
 * most cases need no real voices or remote; pressing a button or choosing an item acts on the deck
 * itself. Buttons are found by their help texts, which serve as their names throughout.
 */
#include "OrvaneHost/Controls/ControlBar.h"

#include <QAccessible>
#include <QTest>
#include <gmock/gmock.h>

using namespace Orvane;

namespace {

class ControlBarTest : public testing::Test {
protected:
    /// The help texts of all that shows, from left to right.
    QStringList shown() const
    {
        QStringList texts;
        for (const QWidget* control : bar.findChildren<QWidget*>()) {
            // Asks whether the control would show if the bar did, since the window is never
            // opened.
            if (!control->toolTip().isEmpty() && control->isVisibleTo(&bar))
                texts << control->toolTip();
        }
        return texts;
    }
    SymbolButton& button(const QString& help) const
    {
        for (QToolButton* button : bar.findChildren<QToolButton*>()) {
            // The cast holds as long as every tool button in the bar is a SymbolButton.
            if (button->toolTip() == help)
                return static_cast<SymbolButton&>(*button);
        }
        throw std::runtime_error("no button: " + help.toStdString());
    }
    /// The items of a button's menu, as they are when it opens.
    QList<QAction*> choices(const QString& help) const
    {
        QMenu& menu = *button(help).menu();
        // Sent by hand, because the menu is not really opened and its items may depend on this
        // signal.
        Q_EMIT menu.aboutToShow();
        QList<QAction*> actions = menu.actions();
        actions.removeIf([](const QAction* action) { return action->isSeparator(); });
        return actions;
    }
    static QStringList marked(const QList<QAction*>& choices)
    {
        QStringList titles;
        for (const QAction* choice : choices) {
            // A chosen item is recognised by having an icon.
            if (!choice->icon().isNull())
                titles << choice->text();
        }
        return titles;
    }

    DeckController deck{{.mode = PresentationMode::presenter, .startSlide = 3}};
    QWidget window;
    // Declared after its parent and so destroyed before it; the other way round the window would
    // delete a member.
    ControlBar bar{deck, &window};
    QRect area{0, 0, 1500, 860};
};

TEST_F(ControlBarTest, showsOnlyWhatTheDeckCanDo)
{
    DeckState state = deck.state();
    bar.present(state, area);
    // The controls that need neither voice nor remote, kept to compare with once both are gone
    // again.
    const QStringList always = shown();
    EXPECT_THAT(always, testing::Contains("Speak only this slide, now"));
    EXPECT_THAT(always, testing::Not(testing::Contains("Voice")));
    EXPECT_EQ(always.last(), "Hide the controls");

    state.voices = {{"ava", "Ava", "en-US", 3}, {"tom", "Tom & Tim", "en-US", 2}};
    state.remote.state = RemoteIndicator::Waiting{"0417"};
    bar.present(state, area);
    EXPECT_THAT(shown(), testing::IsSupersetOf({QString("Voice"), state.remote.text()}));
    // Voices are offered, but none is marked until one is selected.
    EXPECT_THAT(marked(choices("Voice")), testing::IsEmpty());
    state.selectedVoiceID = "tom";
    bar.present(state, area);
    // A single ampersand in a menu text would mark a shortcut key, so the one in the name is
    // doubled.
    EXPECT_THAT(marked(choices("Voice")), testing::ElementsAre("Tom && Tim"));

    state.remote = {};
    state.voices = {};
    bar.present(state, area);
    EXPECT_EQ(shown(), always);
    state.speechProblem = "it is hoarse";
    bar.present(state, area);
    EXPECT_THAT(shown(), testing::Contains("No voice: it is hoarse"));
    EXPECT_THAT(shown(), testing::IsSupersetOf(always)) << "or there would be no button to try again with";
}

TEST_F(ControlBarTest, namesItsStateForThoseWhoCannotSeeIt)
{
    DeckState state = deck.state();
    state.notesTextScale = 0.7;
    state.isMyNotesOpen = true;
    bar.present(state, area);
    // Indices count from 0, so the start slide 3 is announced as slide 4.
    const QString place = QStringLiteral("slide 4 of %1").arg(deck.tableOfContents().slideCount);
    const std::pair<QString, QString> values[]{
        {"Contents", place}, {"Normal notes text", "70 percent"}, {"My notes", "open"}, {"Next slide", ""}};
    for (const auto& [help, value] : values) {
        QAccessibleInterface* const control = QAccessible::queryAccessibleInterface(&button(help));
        EXPECT_EQ(control->text(QAccessible::Name), help);
        EXPECT_EQ(control->text(QAccessible::Value), value);
    }
    // Presses the button as a screen reader would, which moves the deck from index 3 to 4.
    QAccessible::queryAccessibleInterface(&button("Next slide"))
        ->actionInterface()
        ->doAction(QAccessibleActionInterface::pressAction());
    EXPECT_EQ(deck.presenter().slideIndex(), 4);
}

TEST_F(ControlBarTest, contentsLeadToEverySlide)
{
    int returned = 0;
    deck.focusDeck = [&] { ++returned; };
    bar.present(deck.state(), area);
    const auto slides = choices("Contents");
    ASSERT_EQ(slides.size(), deck.tableOfContents().slideCount);
    EXPECT_THAT(marked(slides), testing::ElementsAre(slides[3]->text()));
    EXPECT_TRUE(slides[3]->text().startsWith("4. "));
    // The item's place in the list is the index of its slide.
    slides[20]->trigger();
    EXPECT_EQ(deck.presenter().slideIndex(), 20);
    EXPECT_EQ(returned, 1) << "the keys belong to the slides again";
}

TEST_F(ControlBarTest, keepsClicksBesideItsButtons)
{
    // Qt hands a mouse press that a widget ignores on to its parent, so a click slipping through
    // the bar would be counted here.
    struct Slide final : QWidget {
        int clicks = 0;
        void mousePressEvent(QMouseEvent*) override { ++clicks; }
    } slide;
    ControlBar over(deck, &slide);
    over.present(deck.state(), area);
    QTest::mouseClick(&over, Qt::LeftButton, {}, {2, 15});
    EXPECT_EQ(slide.clicks, 0);
}

TEST_F(ControlBarTest, standsInItsCornerAndScrollsWhereItIsTooLong)
{
    DeckState state = deck.state();
    bar.present(state, area);
    // A margin of 16 on each side. QRect's bottom is the last row inside, so 860 - 16 - 1 = 843,
    // and on the right 1500 - 16 - 1 = 1483.
    EXPECT_EQ(bar.geometry().bottomLeft(), QPoint(16, 843));
    state.focus = PageFocus::notes;
    bar.present(state, area);
    EXPECT_EQ(bar.geometry().bottomRight(), QPoint(1483, 843));

    bar.present(state, {0, 0, 300, 200});
    const auto hides = [&] {
        // The last button is the one cut off first when the bar is too narrow.
        const QWidget& last = button("Hide the controls");
        return !bar.rect().contains(QRect(last.mapTo(&bar, QPoint()), last.size()));
    };
    // 300 less the margin of 16 on both sides.
    EXPECT_EQ(bar.width(), 268);
    window.grab(); // puts the buttons into their places
    EXPECT_TRUE(hides());
    for (int notch = 0; notch < 20; ++notch) {
        // One notch of the wheel is 120. Twenty of them are more than enough, so the bar has to
        // stop at its end with the last button in full view.
        QWheelEvent event({}, {}, {}, {0, -120}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
        QApplication::sendEvent(&bar, &event);
    }
    EXPECT_FALSE(hides());
}

}
