/*
 * Runs the editor with its aids, annotations, ruler and observers together, to find faults that
 * show only in combination. One test feeds random keys, folds, clicks and resizes to the view,
 * checks the caret after the steps and finally undoes everything. The other destroys the editor
 * from inside a click. Both rely on the observer tokens being held for as long as the observers
 * should work.
 */
#include "BrovikText/Aids/BracketMatch.h"
#include "BrovikText/Aids/Cursor.h"
#include "BrovikText/Aids/IndentGuideView.h"
#include "BrovikText/Aids/WhitespaceMarks.h"
#include "BrovikText/Annotations/Folding.h"
#include "BrovikText/Observers/ViewClickObserver.h"
#include "BrovikText/Observers/ViewDelegates.h"
#include "BrovikText/Ruler/LineNumberRuler.h"
#include "BrovikText/TextView/Services.h"
#include "Platform/TextSystem/TextOnTrial.h"

#include <random>

// All parts of the editor at once, as a host has them.

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Platform::TextOnTrial;

namespace {

void addEverything(Platform::TextView& view, bool wraps)
{
    configureForCode(view, view.textFont(), wraps);
    setShowsLineNumbers(view, true);
    setIndentGuideUnit(view, 2);
    setWhitespaceMarkers(view, Text::WhitespaceMarkers::all, CGColor::black());
    showBracketMatch(view, CGColor::black());
    showCursor(view, Text::CursorShape::block, false, CGColor::black());
    setAnnotationChips(view, {{.characterIndex = 5, .text = "Chip", .action = [] {}}});
    setLineMarks(view, {{40, Text::MarkSeverity::error, "Mark", TextRange{30, 90}}});
    // The text of the random test has 2100 characters, so the ghost at 9999 lies past its end.
    setGhostLines(view, {{70, "ghost"}, {9999, "last"}});
    setRangeWashes(view, {{{50, 100}}});
}

/// The lines below the one at `offset`, up to the one at `last`.
Text::Fold foldBelow(const Platform::TextStorage& text, qsizetype offset, qsizetype last)
{
    // When `last` falls into the same paragraph as `offset`, both ends of the hidden range
    // coincide and the fold is empty. The random test also passes values of `last` past the end of
    // the text.
    const TextRange line = text.paragraphRange(offset);
    return {line.start, TextRange::between(line.end(), text.paragraphRange(last).end()), true, "…"};
}

}

TEST(Editing, theCaretStaysInSightAndOutOfFoldsWhateverPeopleDo)
{
    // The sample mixes what makes caret steps hard: a line break of two characters, Hebrew
    // letters, an emoji of two code units, an empty line, a tab and a line of 150 characters that
    // can wrap.
    const QString original
        = QString("f(a) {\r\n  \u05D0\u05D1 (\U0001F600) b\n\n\t" + QString("word ").repeated(30) + "\n}\n")
              .repeated(12);
    const QStringList keys = QString("A ( Return Backspace Del Ctrl+Backspace Ctrl+Del Left Right Up Down Home End "
                                     "Ctrl+Left Ctrl+Right Shift+Left Shift+Right Shift+Up Shift+Down PgUp PgDown "
                                     "Ctrl+Home Ctrl+End Ctrl+Z Ctrl+Shift+Z")
                                 .split(' ');
    // The even seed runs without wrapping, the odd one with it. Fixed seeds make a failing step
    // come up again on the next run.
    for (const int seed : {0, 3}) {
        TextOnTrial trial(original);
        Platform::TextView& view = trial.view;
        addEverything(view, seed % 2);
        const auto observer = observeSelection(view, [](TextRange) {});
        std::mt19937 chance(seed);
        for (int step = 0; step < 400; ++step) {
            if (chance() % 8 == 0) {
                // The added 1 lets the offset be the very end of the text as well.
                const qsizetype offset = chance() % (view.storage().length() + 1);
                std::vector<Text::Fold> list = folds(view);
                // New folds join the ones already there, so they may overlap or nest.
                list.push_back(foldBelow(view.storage(), offset, offset + chance() % 300));
                setFolds(view, list);
                trial.window.resize(200 + chance() % 300, 100 + chance() % 100);
                view.scrollBy(0, int(chance() % 600) - 300);
                // At x 1 the click lands at the left margin rather than in the middle of the text.
                QTest::mouseClick(&view, Qt::LeftButton, {}, {1, int(chance() % view.height())});
            }
            const QString key = keys[chance() % keys.size()];
            // Asked before the key is pressed, since the press itself changes what can be undone
            // or redone.
            const bool doesNothing = (key == "Ctrl+Z" && !view.canUndo()) || (key == "Ctrl+Shift+Z" && !view.canRedo());
            trial.press(key);
            QApplication::processEvents();
            // Scrolling above may have moved the caret out of sight, and a key without effect has
            // no reason to bring it back. A selection has no single caret to check.
            if (!view.selection().isEmpty() || doesNothing)
                continue;
            SCOPED_TRACE(QString("%1 in step %2 of round %3").arg(key).arg(step).arg(seed).toStdString());
            const CGRect caret = trial.layout.caretRect(view.caret());
            // An assertion ends the whole test at the first bad step, as later steps would only
            // repeat the trouble.
            ASSERT_GT(caret.height(), 0);
            // The negative inset widens the visible area by 1 on each side as a tolerance.
            ASSERT_TRUE(view.visibleRect().inset(-1).contains(caret.center()));
        }
        while (view.canUndo())
            view.undo();
        EXPECT_TRUE(trial.text() == original);
        // The ruler has followed the edits and the undoing; its index must equal one built afresh
        // from the original text.
        EXPECT_TRUE(BrovikLineNumberRuler::of(view)->lineIndex() == Text::LineNumbers(original));
    }
}

TEST(Editing, aChipOrALinkMayCloseTheDocument)
{
    for (const bool byLink : {false, true}) {
        auto editor = makeScrollingCodeTextView();
        std::unique_ptr<Text::ViewClickObserver> clicks;
        // Runs inside the view's own event handling, and for a link also inside the callback of
        // the observer that it destroys. Neither may touch its members after the call.
        const auto close = [&] {
            editor.scrollView.reset();
            clicks.reset();
        };
        Platform::TextView& view = editor.textView;
        view.setText("one\ntwo\n");
        setFolds(view, {foldBelow(view.storage(), 0, 4)});
        setAnnotationChips(view, {{.text = "Close", .action = close}});
        // The test for links says yes at any offset, so a click with Control held counts as a
        // click on a link even over the chip.
        clicks = observeClicks(
            view, Text::ViewClickObserver::Taps::all, [](qsizetype) { return true; }, [&](qsizetype) { close(); });

        // Worked out before the events are sent, because the view may be gone after the first one.
        const QPointF chip = view.toWidget(annotationChipFrame(view, 0).value()).center();
        for (const auto type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease}) {
            QMouseEvent event(type, chip, chip, Qt::LeftButton, {}, byLink ? Qt::ControlModifier : Qt::NoModifier);
            // If the press has closed the document already, `view` refers to a destroyed object
            // and must not get the release.
            if (editor.scrollView)
                QApplication::sendEvent(&view, &event);
        }
        EXPECT_FALSE(editor.scrollView);
    }
}
