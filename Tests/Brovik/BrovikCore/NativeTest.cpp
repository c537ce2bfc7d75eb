/*
 * Checks the helpers that give plain Qt widgets their behaviour: menus on buttons, sliders with
 * fractional ranges, labels cut to a number of lines, segmented controls, dialogs with callbacks,
 * and tooltips. Most tests set a widget up through a helper, act on it with keys or the mouse, and
 * read the result back through another helper or the accessibility interface. Dialog answers
 * arrive in callbacks, so they are collected in lists and compared in order.
 */
#include "BrovikCore/Controls/Native.h"
#include "BrovikCore/Controls/Tooltips.h"
#include "BrovikCore/Desktop/Application.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikCore/Views/ViewFactory.h"

#include <QAccessible>
#include <QDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>
#include <QSlider>
#include <QTest>
#include <gmock/gmock.h>

using namespace BrovikKit;

namespace {

TEST(Native, aButtonOpensItsMenuOnAPlainPress)
{
    QPushButton button("Add");
    button.show();
    EXPECT_FALSE(Native::opensOnPress(button));
    Native::setContextMenu(
        button, [] { return std::vector<std::vector<Menus::ContextEntry>>{{{.title = "Row"}}}; }, true);
    QTest::mousePress(&button, Qt::LeftButton);
    QMenu* const menu = Menus::contextMenu(button);
    ASSERT_TRUE(menu->isVisible());
    // The menu hangs from the button's lower left corner.
    EXPECT_EQ(menu->pos(), button.mapToGlobal(QPoint(0, button.height())));
    menu->close();
    // The menu took over while the mouse button was down, so the button must not be left looking
    // pressed once it closes.
    EXPECT_FALSE(button.isDown());
}

TEST(Native, slidersHaveAnyRange)
{
    QSlider slider;
    Native::configureRange(slider, -1, 1, 0.5);
    EXPECT_DOUBLE_EQ(Native::value(slider), 0.5);
    // Values beyond the range are clamped, here from 7 to 1.
    Native::setValue(slider, 7);
    EXPECT_DOUBLE_EQ(Native::value(slider), 1);
    // A QSlider stores whole numbers, so values are converted both ways. The comparison is exact:
    // neither 1 nor the maximum may come back slightly off, whether the range is 3 or a billion.
    for (const double maximum : {3.0, 17.0, 1e9}) {
        Native::configureRange(slider, 0, maximum, 1);
        EXPECT_EQ(Native::value(slider), 1) << maximum;
        QTest::keyClick(&slider, Qt::Key_End);
        EXPECT_EQ(Native::value(slider), maximum);
    }
}

TEST(Native, aSliderTellsReadersItsOwnNumbers)
{
    QSlider slider;
    Native::configureRange(slider, -1, 3, 0.5);
    // Assistive programs read the slider through this interface. It has to give the configured
    // range, not the slider's inner whole numbers, and a value set through it must reach the
    // slider.
    QAccessibleValueInterface& reader = *QAccessible::queryAccessibleInterface(&slider)->valueInterface();
    EXPECT_EQ(reader.minimumValue(), -1);
    EXPECT_EQ(reader.maximumValue(), 3);
    EXPECT_EQ(reader.currentValue(), 0.5);
    reader.setCurrentValue(2.25);
    EXPECT_EQ(Native::value(slider), 2.25);
}

TEST(Native, aLabelKeepsItsLinesInALargerFont)
{
    const auto label = Views::Factory::label("one\ntwo\nthree", {.maximumLines = 2});
    // The font changes after the label was made, so a height limit worked out for the old font
    // would cut off the second line.
    label->setFont(Fonts::forControls(40));
    label->resize(500, 500);
    EXPECT_EQ(Native::shownText(*label), "one\ntwo…");
}

TEST(Native, aLabelThatIsCutEndsInAnEllipsis)
{
    const auto shown = [](const QString& text, const Views::Factory::LabelLook& look) {
        const auto label = Views::Factory::label(text, look);
        // The width has room for two words and one more letter, so wrapped lines hold two words
        // each.
        label->resize(label->fontMetrics().horizontalAdvance("word word w"), 500);
        EXPECT_EQ(Native::maximumLines(*label), look.maximumLines);
        return Native::shownText(*label).toStdString();
    };
    const QString five = QString("word ").repeated(5);
    EXPECT_THAT(shown(five, {}), testing::MatchesRegex("word [a-z ]+…"));
    EXPECT_THAT(shown(five, {.maximumLines = 2}), testing::MatchesRegex("word word\nword [a-z]+…"));
    // A maximum of 0 means no limit: five words fill lines of two, two and one, with no ellipsis.
    EXPECT_EQ(shown(five, {.maximumLines = 0}), "word word\nword word\nword");
    // The text is cut at its own line break, and the ellipsis appears even though truncation is
    // off.
    EXPECT_EQ(shown("word\nword", {.truncates = false}), "word…");
    EXPECT_EQ(shown("", {.maximumLines = 2}), "");

    // The height that the label asks for must fit all 5 * 60 = 300 words at each size, or rounding
    // of line heights would cost the last line.
    for (const double size : {10, 11, 12, 13, 17}) {
        const auto label = Views::Factory::label(five.repeated(60), {.maximumLines = 0, .size = size});
        label->resize(100, label->heightForWidth(100));
        EXPECT_EQ(Native::shownText(*label).count("word"), 300) << "it has the room that it asked for at " << size;
    }
}

TEST(Native, aTextButtonBeginsAtItsLeadingEdge)
{
    QPushButton button;
    // Only the leftmost 25 pixels are compared. Both titles begin alike, so they match if the text
    // starts at the edge, whatever the width and even when it is too long. The empty title proves
    // that there is text in that strip.
    const auto start = [&](const QString& title, int width) {
        Native::styleAsTextButton(button, title);
        button.resize(width, 24);
        return button.grab({0, 0, 25, 24}).toImage();
    };
    EXPECT_EQ(start("Whatever", 300), start("Whatever is too long to show", 80));
    EXPECT_NE(start("Whatever", 300), start("", 300));
}

TEST(Native, editingEndsWhenAsked)
{
    QWidget window;
    QLineEdit field(&window);
    // The window is never shown, yet the field has to count as being edited.
    field.setFocus();
    EXPECT_TRUE(Native::isEditing(field));
    Native::endEditing(field);
    EXPECT_FALSE(Native::isEditing(field));
}

TEST(SegmentedControl, hasOneSegmentChosenOrNone)
{
    Native::SegmentedControl segments({"Day", "R&D", "Month"});
    QList<int> chosen;
    segments.onChoose = [&](int index) { chosen << index; };
    segments.show();
    EXPECT_EQ(segments.selectedSegment(), -1);
    EXPECT_EQ(QAccessible::queryAccessibleInterface(segments.segment(1))->text(QAccessible::Name), "R&D");
    // Only 0 is a segment here; -1 and 3 lie outside the three and must be ignored without harm.
    for (const int index : {-1, 0, 3})
        segments.setSegmentEnabled(false, index);
    EXPECT_FALSE(segments.isSegmentEnabled(3));
    // The click on 1 chooses it. The one on 0 changes nothing, because that segment was just
    // disabled.
    for (const int index : {1, 0})
        QTest::mouseClick(segments.segment(index), Qt::LeftButton);
    EXPECT_EQ(segments.selectedSegment(), 1);
    // The window has to be active first, or the segment would not get the keyboard focus that the
    // arrow key needs.
    ASSERT_TRUE(QTest::qWaitForWindowActive(&segments));
    segments.segment(1)->setFocus();
    QTest::keyClick(segments.segment(1), Qt::Key_Right);
    segments.setSelectedSegment(-1);
    EXPECT_EQ(segments.selectedSegment(), -1);
    segments.setSelectedSegment(2);
    // Segment 2 no longer exists among two labels, so the choice is dropped.
    segments.setLabels({"Day", "Week"});
    EXPECT_EQ(segments.selectedSegment(), -1);
    // The click gave 1 and the arrow key 2; choices set by the program are not reported.
    EXPECT_EQ(chosen, (QList{1, 2}));
}

TEST(Native, textsAreNeverMarkup)
{
    const auto spoken
        = [](QWidget* view) { return QAccessible::queryAccessibleInterface(view)->text(QAccessible::Name); };
    EXPECT_EQ(spoken(Views::Factory::button("R&D", {}).get()), "R&D");

    QWidget window;
    window.show();
    Native::confirm(window, {"<b>a", "<i>a<c", "R&D", "Q&A"}, [](bool) {});
    QStringList texts;
    for (QWidget* const view : window.findChild<QDialog*>()->findChildren<QWidget*>())
        texts << spoken(view);
    // The dialog's other widgets have names too, so the four texts need only be among them.
    EXPECT_THAT(texts, testing::IsSupersetOf({"<b>a", "<i>a<c", "R&D", "Q&A"}));

    Tooltips::Helper::set(window, "<b>a &lt; b");
    EXPECT_FALSE(Qt::mightBeRichText(window.toolTip()));
    // U+2060 is an invisible word joiner; it may be in the description and is taken out before
    // comparing.
    EXPECT_EQ(QAccessible::queryAccessibleInterface(&window)->text(QAccessible::Description).remove(u'\u2060'),
        "<b>a &lt; b");
}

TEST(Native, aDocumentIsAsWideAsItsScrollAreaAndAsHighAsItHasToBe)
{
    const auto area = Views::Factory::scrollView();
    area->resize(200, 100);
    auto* const text = new QLabel(QString("word ").repeated(200));
    text->setWordWrap(true);
    Native::setDocument(*area, text);
    area->show();
    EXPECT_EQ(text->width(), area->viewport()->width());
    EXPECT_GT(text->height(), 200);
    EXPECT_GT(area->verticalScrollBar()->maximum(), 100);
    text->setText("word");
    // The new height comes with a later layout event, so the test lets events run until the text
    // has shrunk.
    EXPECT_TRUE(QTest::qWaitFor([&] { return text->height() < 50; }));
    EXPECT_EQ(text->mapTo(area.get(), QPoint()), QPoint());
}

TEST(Questions, areAnsweredOnce)
{
    QWidget window;
    QStringList answers;
    // The quotes tell an empty answer, '', from no answer at all.
    const auto take = [&](std::optional<QString> answer) { answers << (answer ? "'" + *answer + "'" : "none"); };
    const Native::TextQuestion name{{"Name?", "", "Rename", "Cancel"}, "", "old"};
    Native::promptForText(window, name, take);
    EXPECT_EQ(answers, QStringList{"none"}) << "it is in no window";
    window.show();
    for (const auto key : {Qt::Key_Return, Qt::Key_Escape}) {
        Native::promptForText(window, name, take);
        QLineEdit* const field = window.findChild<QLineEdit*>();
        QTest::keyClick(field, Qt::Key_Backspace); // all of it is selected
        QTest::keyClick(field, key);
        // Closed dialogs are deleted by a posted event. Sending it now makes sure that the next
        // findChild finds the new dialog and not the old one.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    EXPECT_EQ(answers, (QStringList{"none", "''", "none"}));

    QList<bool> confirmed;
    const Native::Question question{"Delete?", "", "Delete", "Keep"};
    // Return confirms and Escape declines, each with one answer.
    for (const auto key : {Qt::Key_Return, Qt::Key_Escape}) {
        Native::confirm(window, question, [&](bool answer) { confirmed << answer; });
        QTest::keyClick(window.findChild<QDialog*>(), key);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }
    EXPECT_EQ(confirmed, (QList{true, false}));
}

TEST(Tooltips, leaveOutWhatIsNotThere)
{
    using namespace Tooltips;
    using enum Layout::Direction;
    EXPECT_EQ(Formatter::withShortcut("Save", "⌘S"), "Save (⌘S)");
    EXPECT_EQ(Formatter::withShortcut("Save", ""), "Save");
    EXPECT_EQ(Formatter::withCount("Changes", 3), "Changes (3)");
    EXPECT_EQ(Formatter::withCount("Changes", 0), "Changes");
    // The arrows keep their places and the words change sides.
    EXPECT_EQ(Formatter::navigationHint("Back", "Forward", leftToRight), "← Back | Forward →");
    EXPECT_EQ(Formatter::navigationHint("Back", "Forward", rightToLeft), "← Forward | Back →");
    // Only leading and trailing depend on the direction; above stays above.
    EXPECT_EQ(resolved(Position::leading, rightToLeft), Position::trailing);
    EXPECT_EQ(resolved(Position::above, rightToLeft), Position::above);
}

TEST(Application, hasColoursForLightAndDark)
{
    using Studio::Palette;
    EXPECT_FALSE(isDark(Native::Application::palette(Palette::light)));
    EXPECT_TRUE(isDark(Native::Application::palette(Palette::darkContrast)));
}

}
