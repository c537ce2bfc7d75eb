#include "EditorWindow.h"

#include "SampleAnnotations.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikEditorModel/IndentGuides.h"
#include "BrovikSyntax/Catalog.h"
#include "BrovikText/Aids/BracketMatch.h"
#include "BrovikText/Aids/Cursor.h"
#include "BrovikText/Aids/IndentGuideView.h"
#include "BrovikText/Aids/WhitespaceMarks.h"
#include "BrovikText/Ruler/LineNumberRuler.h"
#include "BrovikText/TextView/Scrolling.h"

#include <QApplication>
#include <QHBoxLayout>

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Role = Editor::Theme::Role;

namespace {

constexpr double fontSize = 13;
constexpr int linesThatTellTheIndent = 200;

}

EditorWindow::EditorWindow(const Options& options)
    : m_editor(makeScrollingCodeTextView())
    , m_landing(Text::Landing::Recipe::standard, Color(QPalette::Highlight, 0.25), Colors::controlAccent())
{
    setWindowTitle(options.fileName);
    resize(options.size);
    auto* const row = new QHBoxLayout(this);
    row->setContentsMargins({});
    row->setSpacing(0);
    row->addWidget(m_editor.scrollView.get());

    BrovikCodeTextView& view = textView();
    configureForCode(view, Fonts::monospacedSystem(fontSize), options.wraps);
    view.setColors(
        {themeColor(Role::text), themeColor(Role::background), themeColor(Role::selection), themeColor(Role::cursor)});
    view.setText(options.text);
    view.setEditable(!options.isReadOnly);
    view.onBlockedEdit = &QApplication::beep;
    setAccessibilityLabelString(view, options.fileName);
    view.setFocus();
    setLineNumberColours(view,
        {{themeColor(Role::gutterBackground), themeColor(Role::gutterText), themeColor(Role::gutterTextCurrent)}});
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
    const int unit = Text::IndentGuides::detectUnit(options.text, linesThatTellTheIndent);
    setTabInterval(view, unit * view.layoutManager().spaceWidth());
    setIndentGuideUnit(view, unit);
    setWhitespaceMarkers(view, Text::WhitespaceMarkers::all, themeColor(Role::whitespaceMarker));
    showBracketMatch(view, themeColor(Role::matchingBracket),
        [this](qsizetype offset) { return m_highlighter->isInStringOrComment(offset); });
    showCursor(view, Text::CursorShape::bar, true, themeColor(Role::cursor));
}

void EditorWindow::selectionChanged()
{
    refreshBracketMatch(textView());
    updateCurrentLineNumber(textView());
}

void EditorWindow::goToLine(qsizetype line)
{
    BrovikCodeTextView& view = textView();
    const qsizetype start = lines().starts()[std::clamp<qsizetype>(line, 1, lines().count()) - 1];
    revealFolded(view, {start, 0});
    view.setSelection({start, 0});
    scrollRangeToVisible(view, view.selection(), true);
    if (const auto fragment = view.layoutManager().fragmentAt(view.caret()))
        m_landing.land(view, fragment->usedRect, Accessibility::reducesMotion());
}

QString sampleCode(qsizetype lineCount)
{
    static const QStringList block{
        "/// Adds up the values that lie above a limit.",
        "double sumAbove(const std::vector<double>& values, double limit)",
        "{",
        "    double sum = 0;",
        "    for (const double value : values) {",
        "        if (value > limit * 1.5)",
        "            sum += value; // \"far\" above",
        "    }",
        "",
        "    log(\"The sum is {}.\", sum);",
        "    return sum;",
        "}",
        "",
    };
    QString code = (block.join('\n') + '\n').repeated((lineCount - 1) / block.size());
    return code += block.first((lineCount - 1) % block.size() + 1).join('\n');
}
