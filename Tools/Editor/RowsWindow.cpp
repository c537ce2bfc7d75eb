/*
 * Hosts a rows view and keeps the text, the history and the view in step. The view says which edit
 * is wanted; this turns it into a range of offsets and new characters, applies that to the text,
 * reloads the view and places the caret. Each application yields its own inverse, and undo and
 * redo pass these inverses between two stacks.
 */
#include "RowsWindow.h"

#include "Highlighter.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikSyntax/Catalog.h"

#include <QJsonArray>
#include <QLayout>

using namespace BrovikKit;
using Role = Editor::Theme::Role;

RowsWindow::RowsWindow(const Options& options)
    : Window(options)
    , m_view(*new Rows::View)
{
    // The layout makes the view a child of the window, which deletes it after the members of this
    // class are gone.
    layout()->addWidget(&m_view);
    m_view.setTextFont(Fonts::monospacedSystem(fontSize));
    m_view.setTextColor(themeColor(Role::text));
    m_view.setGutterColor(themeColor(Role::gutterText));
    m_view.setCanvasColor(themeColor(Role::background));
    m_view.setSelectionColor(themeColor(Role::selection));
    m_view.setIndentGuideUnit(indentUnit(options));
    Accessibility::setLabel(m_view, options.fileName);
    m_view.setFocus();

    const Syntax::LanguagePtr& language = Syntax::Catalog::entryForFileName(options.fileName).language;
    if (options.madeUpRows > 0)
        m_source = std::make_shared<MadeUpRows>(options.madeUpRows, language);
    else
        m_source = m_text = std::make_shared<TextRows>(options.text, language);
    m_view.setSource(m_source);
    reload();
    if (m_text && !options.isReadOnly)
        allowEditing();
}

void RowsWindow::reload()
{
    m_view.reloadData();
    m_view.setGutterDigits(int(QString::number(m_view.rowCount()).size()));
}

void RowsWindow::allowEditing()
{
    m_view.setEditable(true);
    m_view.setCaret(Rows::Position{});
    m_view.onEdit = [this](const Rows::Edit& wanted) { edit(wanted); };
    m_view.onUndo = [this] { replay(m_undo, m_redo); };
    m_view.onRedo = [this] { replay(m_redo, m_undo); };
    m_view.canUndoRedo = [this] { return Rows::View::UndoRedo{!m_undo.empty(), !m_redo.empty()}; };
}

// A selection is replaced or removed as it is; only without one does a deletion take the
// neighbouring character. With the caret at offset 3 of "a\r\nb", deleting backward asks for
// character 2 and gets both CR and LF.
void RowsWindow::edit(const Rows::Edit& edit)
{
    const Rows::Position caret = m_view.caret().value_or(Rows::Position{});
    const auto [lower, upper] = m_view.selection().value_or(Rows::Selection{caret, caret});
    Replacement replacement{Rows::Range::between(m_text->offsetOf(lower), m_text->offsetOf(upper))};
    if (const auto* const insert = std::get_if<Rows::Insert>(&edit))
        replacement.text = insert->text;
    else if (std::holds_alternative<Rows::Newline>(edit))
        replacement.text = m_text->lineBreak();
    else if (const bool isBackward = std::holds_alternative<Rows::DeleteBackward>(edit); lower == upper)
        replacement.range = m_text->character(replacement.range.start - (isBackward ? 1 : 0));

    // Deleting backward at the start or forward at the end comes here with nothing to do, and must
    // not clear what can be redone.
    if (replacement.range.isEmpty() && replacement.text.isEmpty())
        return;
    m_undo.push_back(apply(replacement));
    m_redo.clear();
}

RowsWindow::Replacement RowsWindow::apply(const Replacement& replacement)
{
    const auto& [range, text] = replacement;
    // Taken before the text changes, since it needs the old characters. Replacing "sum" at 4 with
    // "total" gives the range from 4 of length 5 and the text "sum".
    const Replacement inverse{{range.start, text.size()}, m_text->text().sliced(range.start, range.length)};
    m_text->replace(range, text);
    reload();
    m_view.placeCaret(m_text->positionOf(inverse.range.end()));
    return inverse;
}

void RowsWindow::replay(History& from, History& to)
{
    if (from.empty())
        return;
    // `apply` reads the entry by reference, so it is removed only afterwards.
    to.push_back(apply(from.back()));
    from.pop_back();
}

void RowsWindow::goToLine(qsizetype line)
{
    m_view.placeCaret(Rows::Position{line - 1, 0});
    m_view.scrollToRow(line - 1, true);
}

std::optional<QString> RowsWindow::wholeText() const
{
    return m_text ? std::optional(m_text->text()) : std::nullopt;
}

QJsonObject RowsWindow::state() const
{
    // Rows count from 0 here, while `goToLine` counts from 1.
    const auto pair = [](Rows::Position position) { return QJsonArray{position.row, position.column}; };
    const auto caret = m_view.caret();
    const auto selection = m_view.selection();
    return {
        {"caret", caret ? pair(*caret) : QJsonValue()},
        {"selection", selection ? QJsonArray{pair(selection->lower), pair(selection->upper)} : QJsonValue()},
        {"visibleLines", QJsonArray{m_view.visibleRows().start, m_view.visibleRows().length}},
    };
}
