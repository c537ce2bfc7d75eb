/*
 * Builds an editor window from the text view and its aids and keeps them in step. The constructor
 * sets up the view, its text and the line numbers, then adds the aids unless the window is bare.
 * The ruler's line index serves to turn lines into offsets and back. Selection changes refresh the
 * bracket match and the current line number, while the minimap asks for slices of lines, which the
 * highlighter colours first.
 */
#include "EditorWindow.h"

#include "SampleAnnotations.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikMinimapModel/Room.h"
#include "BrovikSyntax/Catalog.h"
#include "BrovikText/Aids/BracketMatch.h"
#include "BrovikText/Aids/Cursor.h"
#include "BrovikText/Aids/IndentGuideView.h"
#include "BrovikText/Aids/WhitespaceMarks.h"
#include "BrovikText/Ruler/LineNumberRuler.h"
#include "BrovikText/TextView/Scrolling.h"

#include <QApplication>
#include <QJsonArray>
#include <QLayout>

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Role = Editor::Theme::Role;

EditorWindow::EditorWindow(const Options& options)
    : Window(options)
    , m_editor(makeScrollingCodeTextView())
    , m_landing(Text::Landing::Recipe::standard, Color(QPalette::Highlight, 0.25), Colors::controlAccent())
{
    layout()->addWidget(m_editor.scrollView.get());

    BrovikCodeTextView& view = textView();
    configureForCode(view, Fonts::monospacedSystem(fontSize), options.wraps);
    view.setColors(
        {themeColor(Role::text), themeColor(Role::background), themeColor(Role::selection), themeColor(Role::cursor)});
    setTabInterval(view, indentUnit(options) * view.layoutManager().spaceWidth());
    view.setText(options.text); // after the settings, each of which goes over all lines
    view.setEditable(!options.isReadOnly);
    view.onBlockedEdit = &QApplication::beep;
    setAccessibilityLabelString(view, options.fileName);
    view.setFocus();
    setLineNumberColours(view,
        {{themeColor(Role::gutterBackground), themeColor(Role::gutterText), themeColor(Role::gutterTextCurrent)}});
    // The index that lines() hands out belongs to the ruler, so this has to come before the aids,
    // which read it.
    setShowsLineNumbers(view, true);

    m_selection = observeSelection(view, [this](TextRange) { selectionChanged(); });
    if (!options.isBare)
        addAids(options);
}

const Text::LineNumbers& EditorWindow::lines() const
{
    return BrovikLineNumberRuler::of(textView())->lineIndex();
}

void EditorWindow::addAids(const Options& options)
{
    BrovikCodeTextView& view = textView();
    const Syntax::Catalog::Entry& language = Syntax::Catalog::entryForFileName(options.fileName);
    m_highlighter.emplace(view, language.language);
    if (options.hasFolds)
        m_folds.emplace(view, lines(), language);
    addSampleAnnotations(view, lines());
    m_spanEdits = carrySpanWashes(view);
    setIndentGuideUnit(view, indentUnit(options));
    setWhitespaceMarkers(view, Text::WhitespaceMarkers::all, themeColor(Role::whitespaceMarker));
    // The function given here reads m_highlighter, which therefore has to be set before.
    showBracketMatch(view, themeColor(Role::matchingBracket),
        [this](qsizetype offset) { return m_highlighter->isInStringOrComment(offset); });
    showCursor(view, Text::CursorShape::bar, true, themeColor(Role::cursor));
    if (options.hasMinimap)
        addMinimap();
}

void EditorWindow::addMinimap()
{
    // Adding the view to the layout makes it a child of the window, which deletes it; the pointer
    // here does not own it.
    m_minimap = new Minimap::View;
    layout()->addWidget(m_minimap);
    // coloredSlice() takes its slices from the binding, so the binding has to exist before the
    // minimap is given that function.
    m_minimapBinding.emplace(*m_minimap, textView());
    // The highlighter colours only what shows, and the minimap shows more.
    m_minimap->setLines([this](const std::vector<qsizetype>& numbers) { return coloredSlice(numbers); });
    m_highlighter->onBetterColors = [this] { m_minimap->invalidate(); };
}

Minimap::Slice EditorWindow::coloredSlice(const std::vector<qsizetype>& numbers)
{
    for (const qsizetype number : numbers) {
        // The numbers count from 0: with 10 lines, 10 is already past the end and must not be used
        // as an index into starts().
        if (number < lines().count())
            m_highlighter->colorLineFrom(lines().starts()[number], Minimap::Plan::columns);
    }
    return m_minimapBinding->slice(numbers);
}

void EditorWindow::resizeEvent(QResizeEvent*)
{
    if (m_minimap)
        m_minimap->setVisible(Minimap::Room::fits(false, width()));
}

void EditorWindow::selectionChanged()
{
    refreshBracketMatch(textView());
    updateCurrentLineNumber(textView());
}

void EditorWindow::goToLine(qsizetype line)
{
    BrovikCodeTextView& view = textView();
    // Lines count from 1 here and are clamped: with 10 lines, 0 leads to the first and 25 to the
    // tenth.
    const qsizetype start = lines().starts()[std::clamp<qsizetype>(line, 1, lines().count()) - 1];
    // A fold over the target is opened first, so that the caret does not land in hidden text.
    revealFolded(view, {start, 0});
    view.setSelection({start, 0});
    scrollRangeToVisible(view, view.selection(), true);
    if (const auto fragment = view.layoutManager().fragmentAt(view.caret()))
        m_landing.land(view, fragment->usedRect, Accessibility::reducesMotion());
}

QJsonObject EditorWindow::state() const
{
    const Platform::TextView& view = textView();
    QJsonArray folded; // the first and the last line of each
    for (const Text::Fold& fold : folds(view)) {
        // The hidden range ends where the next visible line starts, so the character before its
        // end is still on the last folded line.
        if (fold.isFolded)
            folded.append(QJsonArray{lines().line(fold.lineStart), lines().line(fold.hidden.end() - 1)});
    }
    const auto [first, count] = visibleLines(view, lines());
    QJsonObject state{
        {"selection", QJsonArray{view.selection().start, view.selection().length}},
        {"visibleLines", QJsonArray{first, count}},
        {"folds", folded},
        {"shaped", view.layoutManager().shapedCount()},
    };
    if (m_minimap)
        state["viewport"] = QJsonArray{m_minimap->firstVisibleLine(), m_minimap->visibleLineCount()};
    return state;
}
