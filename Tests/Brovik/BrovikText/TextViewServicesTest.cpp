/*
 * Checks the functions that add services to a text view: key handling, scrolling, colours,
 * paragraph directions, observers, menus and accessibility. Each test builds a Trial, which holds
 * a window, a view and its layout, calls a service and compares what the view then shows or
 * reports. Observers and menu extensions are returned as objects that the tests hold while they
 * want to hear from them, and those objects must not outlive the local variables their callbacks
 * capture.
 */
#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikText/Observers/GeometryWatch.h"
#include "BrovikText/Observers/ViewClickObserver.h"
#include "BrovikText/Observers/ViewDelegates.h"
#include "BrovikText/TextView/ForegroundRuns.h"
#include "BrovikText/TextView/ParagraphDirections.h"
#include "BrovikText/TextView/Scrolling.h"
#include "BrovikText/TextView/Services.h"
#include "Platform/TextSystem/TextOnTrial.h"

#include <QMenu>
#include <QShortcut>

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Platform::numberedLines;
using ::testing::ElementsAre;
using Trial = Platform::TextOnTrial<BrovikCodeTextView>;

TEST(CodeTextView, offersEachKeyOnceBeforeMenusAndText)
{
    Trial trial;
    QString seen;
    int menuCalls = 0;
    for (const char* keys : {"Ctrl+K", "Ctrl+J", "Ctrl+A"})
        new QShortcut(QKeySequence(keys), &trial.window, [&] { ++menuCalls; });
    // The handler gets the first look at a key. True consumes it; false lets it go on to shortcuts
    // and text.
    setKeyHandler(trial.view, [&](const Platform::KeyPress& key) {
        seen += key.character;
        return key.character == "k";
    });
    trial.press("Ctrl+K Ctrl+J Ctrl+G Ctrl+A K A");
    // Six presses give six letters, so no key is offered twice on its way through shortcut and
    // text handling.
    EXPECT_EQ(seen, "kjgaka");
    // Only Ctrl+J reaches its shortcut: the handler takes Ctrl+K, Ctrl+G has none, and Ctrl+A
    // stays with the view although the window has a shortcut for it.
    EXPECT_EQ(menuCalls, 1);
    // The plain K was taken by the handler, so only the A is typed.
    EXPECT_EQ(trial.text(), "a");

    // While text is being composed, keys belong to the input method, so the handler must not hear
    // this K.
    trial.view.setMarkedText("x", {1, 0});
    trial.press("K");
    EXPECT_EQ(seen, "kjgaka");

    trial.view.unmarkText();
    setKeyHandler(trial.view, [](const Platform::KeyPress&) {
        ADD_FAILURE() << "a modifier alone is no key";
        return false;
    });
    // An empty text goes with each of these, as a modifier types nothing by itself.
    for (const Qt::Key key : {Qt::Key_Control, Qt::Key_Shift, Qt::Key_Alt, Qt::Key_AltGr, Qt::Key_CapsLock})
        QTest::sendKeyEvent(QTest::Click, &trial.view, key, QString(), {});
}

TEST(CodeTextView, reportsKeysThatWouldEditAReadOnlyText)
{
    Trial trial("one\ntwo");
    int blocked = 0;
    setOnBlockedEdit(trial.view, [&] { ++blocked; });
    trial.view.setEditable(false);
    trial.press("A Return Backspace Del Tab Ctrl+V Esc F1 Down");
    EXPECT_EQ(blocked, 5);
    EXPECT_EQ(trial.text(), "one\ntwo");
    // Moving still works in a read-only text: Down takes the caret from 0 to 4, the start of the
    // second line.
    EXPECT_EQ(trial.view.caret(), 4);
}

TEST(TextViewScrolling, bringsRectanglesIntoView)
{
    // The long first line and the switched-off wrapping give the view room to scroll sideways as
    // well.
    Trial trial(QString(300, 'x') + '\n' + numberedLines(200));
    trial.view.setWrapsLines(false);
    trial.window.setFrameSize({400, 400});
    const double width = trial.view.width(), height = trial.view.height();
    // Each case starts from the offset 100, 1000. A visible rectangle moves nothing; one above
    // comes to the top edge, and one below only as far as the bottom edge, 2016 less the height.
    // Centring puts the middle, 2008, at half the height, but a rectangle taller than the view
    // shows its top with 8 to spare, at 1992. Sideways the rectangle ends up 24 from the left: 90
    // + width - 24 = 66 + width. Offsets below zero become zero.
    const std::tuple<CGRect, bool, CGPoint> cases[]{
        {{150, 1100, 10, 16}, false, {100, 1000}},
        {{150, 900, 10, 16}, false, {100, 900}},
        {{150, 2000, 10, 16}, false, {100, 2016 - height}},
        {{150, 2000, 10, 16}, true, {100, std::floor(2008 - height / 2)}},
        {{150, 2000, 10, 900}, true, {100, 1992}},
        {{90 + width, 1100, 10, 16}, false, {66 + width, 1000}},
        {{10, 10, 10, 16}, true, {0, 0}},
    };
    for (const auto& [rect, centred, offset] : cases) {
        // Set again for each case, so that no case depends on where the one before ended.
        trial.view.setScrollOffset({100, 1000});
        scrollRectIntoView(trial.view, centred, rect);
        EXPECT_EQ(trial.view.scrollOffset(), offset) << rect.minX() << ", " << rect.minY();
    }
}

TEST(TextViewScrolling, arrivesAtLinesAmongEstimatedHeights)
{
    // Lines have one to seven groups of 26 characters, so they wrap to different heights and a
    // position guessed from a uniform height would miss.
    QString text;
    for (int i = 0; i < 3000; ++i)
        text += QString(QString(25, 'x') + ' ').repeated(1 + i % 7) + '\n';
    Trial trial(text);
    configureForCode(trial.view, trial.view.textFont(), true);
    const Text::LineNumbers lines(text);
    EXPECT_EQ(visibleLines(trial.view, lines).first, 0);
    for (const double line : {2000.5, 1999.25, 17.0}) {
        scrollToLine(trial.view, lines, line);
        EXPECT_NEAR(visibleLines(trial.view, lines).first, line, 0.01);
    }
    // A line far past the end stops at the bottom. The 3000 line breaks make 3001 lines, the last
    // one empty.
    scrollToLine(trial.view, lines, 1e6);
    const auto [first, count] = visibleLines(trial.view, lines);
    EXPECT_EQ(first + count, 3001);

    const TextRange target{lines.starts()[1234] + 30, 3};
    scrollRangeToVisible(trial.view, target, true);
    EXPECT_NEAR(trial.view.toWidget(rectForCharacters(trial.view, target)).midY(), trial.view.height() / 2.0, 1);
}

TEST(TextViewScrolling, keepsTheTopLineAcrossChanges)
{
    Trial trial(numberedLines(100));
    const auto topLine
        = [&] { return textInRange(trial.view, trial.layout.fragments(trial.view.visibleRect()).front().range); };
    trial.view.setScrollOffset({0, 40.5 * 16});
    // The change inserts two lines above, enlarges the font and scrolls away. The top line is
    // found again by its text position, not by its old height: 40 + 2 lines and a half, times the
    // new line height.
    keepingTopLine(trial.view, [&] {
        trial.view.storage().replace({0, 0}, "a\nb\n");
        trial.view.setTextFont(Platform::fontNamed("SystemMono", 20));
        trial.view.setScrollOffset({});
    });
    EXPECT_EQ(topLine(), "line 40\n");
    EXPECT_EQ(trial.view.scrollOffset().y, 42.5 * trial.layout.lineHeight());

    // Replacing the whole text keeps the place as long as the line is still there; an empty text
    // leaves only offset 0.
    keepingTopLine(trial.view, [&] { trial.view.setText(trial.text() + "more"); });
    EXPECT_EQ(topLine(), "line 40\n");
    keepingTopLine(trial.view, [&] { trial.view.setText({}); });
    EXPECT_EQ(trial.view.scrollOffset().y, 0);
}

TEST(ForegroundRuns, temporaryColoursLieOverStoredOnes)
{
    Trial trial("0123456789");
    const Color base = CGColor::black(), red = CGColor::hex(0xFF0000), green = CGColor::hex(0x00FF00);
    const auto shown = [&] {
        QString letters;
        // The range reaches beyond both ends and must be cut to the ten characters. The letters
        // stand for no colour, red, green and, as a dot, the base colour.
        forEachForegroundRun(trial.view, {-5, 99}, [&](const std::optional<Color>& color, TextRange run) {
            letters += QString(run.length, !color ? '-' : color == red ? 'r' : color == green ? 'g' : '.');
        });
        return letters.toStdString();
    };
    using Runs = std::vector<Text::ForegroundRun>;
    using Ranges = std::vector<TextRange>;
    std::vector<TextRange> edits;
    const auto token
        = observeForegroundEdits(trial.view, [&](TextRange edited, qsizetype) { edits.push_back(edited); });
    EXPECT_EQ(shown(), "----------");
    // Later runs win over earlier ones, so green takes 3 to 5 from red. The run at 8 is cut at the
    // end of the text, and the one at 50 is dropped.
    applyForegroundRuns(trial.view, base, Runs{{{1, 4}, red}, {{8, 9}, red}, {{50, 2}, red}, {{3, 3}, green}});
    // Without any range to update, the green run has no effect.
    updateForegroundRuns(trial.view, base, Runs{{{0, 10}, green}}, {});
    EXPECT_EQ(shown(), ".rrggg..rr");
    // The range at 2 has no new run and goes back to the base colour, while the run at 0 is
    // applied though it lies outside that range.
    updateForegroundRuns(trial.view, base, Runs{{{0, 1}, green}}, Ranges{{2, 2}});
    // Temporary colours cover position 6 with red and position 9 with the base colour; the stored
    // red at 9 stays underneath.
    updateTemporaryForegroundRuns(trial.view, base, Runs{{{6, 1}, red}}, Ranges{{9, 1}}, false);
    EXPECT_EQ(shown(), "gr..ggr.r.");
    // With true, the temporary colours are taken away instead of being replaced by the base, so
    // the stored red at 9 shows again.
    updateTemporaryForegroundRuns(trial.view, base, {}, Ranges{{6, 4}}, true);
    EXPECT_EQ(foregroundColour(trial.view, 9), red);
    EXPECT_EQ(foregroundColour(trial.view, 10), std::nullopt);

    // Applying temporary runs covers the rest of the text with the base colour, hiding the stored
    // green and red.
    applyTemporaryForegroundRuns(trial.view, base, Runs{{{2, 2}, green}});
    // The insertion before the green run moves it from 2 to 4. It is also the one edit reported:
    // changes of colour never reach this observer.
    insert(trial.view, "ab", {1, 0});
    EXPECT_EQ(shown(), "....gg......");
    EXPECT_THAT(edits, ElementsAre(TextRange{1, 2}));
}

TEST(ParagraphDirections, writesWhatDiffersInOneEdit)
{
    Trial trial("ab\ncd\nef\n");
    std::vector<TextRange> edits;
    const auto token = trial.view.storage().observeDidProcess([&](auto& edit) { edits.push_back(edit.range); });
    using enum Platform::TextDirection;
    const Text::DirectedParagraph paragraphs[]{
        {{0, 3}, natural}, {{3, 3}, rightToLeft}, {{6, 3}, rightToLeft}, {{8, 3}, leftToRight}};
    // The first paragraph already has its direction, so the edit starts at 3 and reaches 9, the
    // end of the text. The entry at 8 starts inside the third paragraph and does not widen it. The
    // second call finds nothing to change and makes no edit.
    setParagraphDirections(trial.view, paragraphs, true, false);
    setParagraphDirections(trial.view, paragraphs, true, false);
    EXPECT_THAT(edits, ElementsAre(TextRange{3, 6}));
    EXPECT_NEAR(rectForCharacters(trial.view, {3, 2}).maxX(), 395, 0.01);
    // With the last argument true, one more edit is made for the same paragraphs. None of these
    // edits may land among the steps that people can undo.
    setParagraphDirections(trial.view, paragraphs, true, true);
    EXPECT_EQ(edits.size(), 2u);
    EXPECT_FALSE(trial.view.canUndo());
}

TEST(GeometryWatch, onlyTheLatestFunctionHearsOfScrollsAndEdits)
{
    Trial trial(numberedLines(50));
    int first = 0, second = 0;
    watchGeometry(trial.view, [&] { ++first; });
    // Replaces the first function rather than joining it, which is why `first` stays at 0.
    watchGeometry(trial.view, [&] { ++second; });
    trial.type("x");
    trial.view.scrollBy(0, 30);
    // An empty function ends the watch, so the second typed letter is not counted; the first
    // letter and the scroll make the 2.
    watchGeometry(trial.view, {});
    trial.type("x");
    EXPECT_FALSE(isWatchingGeometry(trial.view));
    EXPECT_EQ(std::pair(first, second), std::pair(0, 2));
}

TEST(ViewClickObserver, takesCommandClicksOnLinksAndShowsTheHand)
{
    Trial trial("see the link here");
    std::vector<qsizetype> followed;
    auto observer = observeClicks(
        trial.view, Text::ViewClickObserver::Taps::all, [](qsizetype i) { return i >= 8 && i < 12; },
        [&](qsizetype i) { followed.push_back(i); });
    QTest::mouseClick(&trial.view, Qt::LeftButton, {}, trial.pointAt(8));
    QTest::mouseClick(&trial.view, Qt::LeftButton, Qt::ControlModifier, trial.pointAt(1));
    // On the link the click is taken before the text sees it, so the caret stays at 1, where the
    // click beside the link has put it.
    QTest::mouseClick(&trial.view, Qt::LeftButton, Qt::ControlModifier, trial.pointAt(10));
    EXPECT_EQ(trial.view.caret(), 1);
    // A tap passed in directly is followed at the first character, although the link test says no
    // there.
    EXPECT_TRUE(observer->tap(false, {0, 0}));
    EXPECT_THAT(followed, ElementsAre(10, 0));
    // The range is found by widening from 9 in both directions for as long as the link test holds.
    EXPECT_EQ(observer->linkRange(9), (TextRange{8, 4}));

    QWindow* const window = trial.window.windowHandle();
    QTest::mouseMove(window, trial.pointAt(9));
    // The pointer rests while the key goes down, so the cursor has to change on the key alone and
    // change back on its release.
    QTest::keyPress(window, Qt::Key_Control);
    EXPECT_EQ(trial.view.cursor().shape(), Qt::PointingHandCursor);
    QTest::keyRelease(window, Qt::Key_Control);
    EXPECT_EQ(trial.view.cursor().shape(), Qt::IBeamCursor);

    // Without the observer a Control click is an ordinary click again and moves the caret into the
    // former link.
    observer.reset();
    QTest::mouseClick(&trial.view, Qt::LeftButton, Qt::ControlModifier, trial.pointAt(11));
    EXPECT_EQ(trial.view.caret(), 11);
}

TEST(ViewDelegates, menuAndSelectionWorkTogetherInEitherOrder)
{
    // Both services hook into the same view. Whichever comes second must keep the first working,
    // so both orders are tried.
    for (const bool isMenuFirst : {true, false}) {
        Trial trial("abc");
        int chosen = 0;
        std::vector<TextRange> selections;
        const auto entries = [&](qsizetype) {
            const Menus::Entry inner{.title = "Inner",
                .content = [&] { ++chosen; },
                .shortcut = Menus::Shortcut{"k", {.command = true, .shift = true}}};
            return std::vector<Menus::Entry>{
                {.title = "R&D", .content = Menus::Entry::Submenu{inner}}, Menus::Entry::disabled("Off")};
        };
        auto extension = isMenuFirst ? extendMenu(trial.view, entries) : nullptr;
        const auto observer = observeSelection(trial.view, [&](TextRange range) { selections.push_back(range); });
        if (!isMenuFirst)
            extension = extendMenu(trial.view, entries);

        trial.press("Right Shift+End");
        EXPECT_THAT(selections, ElementsAre(TextRange{1, 0}, TextRange{1, 2}));
        const auto menu = trial.view.makeContextMenu(3);
        const auto items = menu->actions();
        // Qt reads a single ampersand in a menu title as the mark of a mnemonic, so a literal one
        // has to be doubled.
        EXPECT_EQ(items[0]->text(), "R&&D");
        EXPECT_FALSE(items[1]->isEnabled());
        // The added entries come first, and a separator parts them from the view's own items.
        EXPECT_TRUE(items[2]->isSeparator());
        QAction* const inner = items[0]->menu()->actions().front();
        EXPECT_EQ(inner->shortcut(), QKeySequence("Ctrl+Shift+K"));
        inner->trigger();
        EXPECT_EQ(chosen, 1);
        // Offset 5 lies past the three characters of the text, so the two entries and their
        // separator are left out: three items fewer.
        EXPECT_EQ(trial.view.makeContextMenu(5)->actions().size(), items.size() - 3);
    }
}

TEST(TextViewAccessibility, aDescribedViewKeepsItsText)
{
    Trial trial("one\ntwo");
    setAccessibilityLabelString(trial.view, "Source");
    Accessibility::setActions(trial.view, {{"Format", [] {}}});
    trial.view.setSelection({5, 0});
    // The caret at 5 is in the second line, which counts as 1.
    EXPECT_EQ(
        accessibilityState(trial.view), (Text::AccessibilityState{"EditableText", "Source", "one\ntwo", {5, 0}, 1}));
    // A label and actions of its own must not cost the view its text interface, or readers could
    // no longer follow the caret.
    EXPECT_EQ(QAccessible::queryAccessibleInterface(&trial.view)->textInterface()->cursorPosition(), 5);
    trial.view.selectAll();
    // A selection has no single insertion point, hence no line.
    EXPECT_EQ(accessibilityState(trial.view).insertionLine, std::nullopt);
}
