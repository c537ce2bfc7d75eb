/*
 * Serves the rows view with numbered, coloured rows, either from a text held in memory or by
 * repeating a small sample. For a text, three things must agree: the characters, the offsets where
 * lines start, and the document that knows their syntax. An edit updates them in that order, and
 * reading rows relies on all three.
 */
#include "RowSources.h"

#include "Highlighter.h"
#include "Window.h"

using namespace BrovikKit;
using Rows::Range;

TextRows::TextRows(const QString& text, Syntax::LanguagePtr language)
    : m_text(text)
    , m_lines(text)
    , m_document(std::move(language), lineTexts({0, m_lines.count()}), 0)
{
}

QString TextRows::lineText(qsizetype row) const
{
    const std::vector<qsizetype>& starts = m_lines.starts();
    // The break is left out whole: for CR LF, `character` finds the CR, so the row ends before
    // both. The last row runs to the end of the text.
    const qsizetype end = row + 1 < m_lines.count() ? character(starts[row + 1] - 1).start : m_text.size();
    return m_text.sliced(starts[row], end - starts[row]);
}

QStringList TextRows::lineTexts(Range rows) const
{
    QStringList texts;
    for (qsizetype row = rows.start; row < rows.end(); ++row)
        texts.append(lineText(row));
    return texts;
}

std::vector<Rows::Row> TextRows::rows(Range range)
{
    m_document.scanUpTo(range.end());
    std::vector<Rows::Row> rows;
    for (qsizetype index = range.start; index < range.end(); ++index) {
        Rows::Row& row = rows.emplace_back(lineText(index), QString::number(index + 1));
        for (const auto& [run, kind] : m_document.lineAt(index)->runs) {
            if (const auto role = Editor::forSyntaxKind(kind.name))
                row.runs.push_back({Range::between(run.lowerBound, run.upperBound), themeColor(*role)});
        }
    }
    return rows;
}

void TextRows::replace(Range range, const QString& text)
{
    m_text.replace(range.start, range.length, text);
    m_lines.update({range.start, text.size()}, text.size() - range.length, m_text.size(),
        [this](Range part) { return m_text.mid(part.start, part.length); });
    const Range changed = Range::between(m_lines.line(range.start - 1) - 1, m_lines.line(range.start + text.size()));
    // The document still counts the old lines, so the difference turns the new end into the old
    // one. A break typed inside row 2 of ten lines changes rows 2 and 3: the end 4, less the 1
    // added, is the old end 3.
    const qsizetype added = m_lines.count() - m_document.lineCount();
    m_document.replaceLines({changed.start, changed.end() - added}, lineTexts(changed));
}

QString TextRows::lineBreak() const
{
    if (m_lines.count() == 1)
        return "\n";
    const Range first = character(m_lines.starts()[1] - 1);
    return m_text.sliced(first.start, first.length);
}

Range TextRows::character(qsizetype offset) const
{
    // Looking one back first lets an offset on the LF find its CR: in "a\r\nb", 1 and 2 both give
    // the two characters from 1.
    for (const qsizetype start : {offset - 1, offset}) {
        if (start >= 0 && QStringView(m_text).mid(start, 2) == u"\r\n")
            return {start, 2};
    }
    return offset >= 0 && offset < m_text.size() ? Platform::composedRange(m_text, offset) : Range{};
}

Rows::Position TextRows::positionOf(qsizetype offset) const
{
    const qsizetype row = m_lines.line(offset) - 1;
    return {row, offset - m_lines.starts()[row]};
}

MadeUpRows::MadeUpRows(qsizetype count, Syntax::LanguagePtr language)
    : m_count(count)
    , m_block(TextRows(sampleBlock().join('\n'), std::move(language)).rows({0, sampleBlock().size()}))
{
}

std::vector<Rows::Row> MadeUpRows::rows(Range range)
{
    std::vector<Rows::Row> rows;
    // Row 14 copies row 1 of the 13 and is numbered 15.
    for (qsizetype index = range.start; index < range.end(); ++index)
        rows.emplace_back(m_block[index % m_block.size()]).gutter = QString::number(index + 1);
    return rows;
}
