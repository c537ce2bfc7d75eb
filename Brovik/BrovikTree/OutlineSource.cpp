/*
 * Turns the rows of a search outline into rows of a tree and passes clicks back to the outline by
 * row id. A match goes through two steps, first the preview of its replacement and then the
 * clipping of a long line, and each step returns ranges that fit its new text. Indexes pass
 * through `idAt`, which answers none outside the rows, so the callers simply do nothing then.
 */
#include "BrovikTree/OutlineSource.h"

#include "BrovikTree/Typesetter.h"

namespace BrovikKit::Tree {

namespace {

using Outline = OutlineSource::Outline;

constexpr qsizetype longestLine = 200; // UTF-16 units
constexpr qsizetype leadIn = 50; // before the match in a longer one

std::optional<TextRange> firstRangeIn(const QString& text, const QList<TextRange>& ranges)
{
    // Clamping changes a range that reaches outside the text: 2 to 5 in "abc" would become 2 to 3,
    // so it counts as no match.
    if (ranges.isEmpty() || ranges.first().clamped(text.size()) != ranges.first())
        return {};
    return ranges.first();
}

QString withoutLoneSurrogates(QString text)
{
    for (qsizetype i = 0; i < text.size(); ++i) {
        // A proper pair is stepped over whole. A lone half is replaced unit for unit, so the
        // length stays the same and ranges remain valid.
        if (text[i].isHighSurrogate() && i + 1 < text.size() && text[i + 1].isLowSurrogate())
            ++i;
        else if (text[i].isSurrogate())
            text[i] = QChar::ReplacementCharacter;
    }
    return text;
}

qsizetype indentationOf(const QString& text)
{
    // For a line of nothing but blanks this is its whole length.
    return std::ranges::find_if(text, [](QChar unit) { return unit != u' ' && unit != u'\t'; }) - text.begin();
}

TextRange shownPart(const OutlineSource::Line& line, qsizetype indentation)
{
    const QString& text = line.text;
    qsizetype start = indentation;
    if (text.size() - start <= longestLine)
        return TextRange::between(start, text.size());
    // In 1000 units with an indentation of 4, a match at 500 starts the part at 450, one at 990 at
    // 800 so that the part stays full, and one at 20 at 4.
    if (!line.ranges.isEmpty())
        start = std::max(start, std::min(line.ranges.first().start - leadIn, text.size() - longestLine));
    qsizetype end = start + longestLine;
    // Neither end may split a surrogate pair: the start moves back to take in the first half, and
    // the end gives up a half whose partner is cut off. The part can thus be a unit longer or
    // shorter than the limit.
    if (start > 0 && text[start].isLowSurrogate())
        --start;
    if (end < text.size() && text[end - 1].isHighSurrogate())
        --end;
    return TextRange::between(start, end);
}

Row::Check checkOf(Outline::Mark mark)
{
    using enum Outline::Mark;
    return mark == included ? Row::Check::on : mark == some ? Row::Check::mixed : Row::Check::off;
}

}

std::optional<Outline::RowId> OutlineSource::idAt(int index) const
{
    return index >= 0 && index < rowCount() ? std::optional(outline.rows()[index]) : std::nullopt;
}

std::optional<Row> OutlineSource::row(int index) const
{
    if (!idAt(index))
        return {};
    Row row = treeRow(outline.row(index));
    // `treeRow` always sets a check, so it is taken away here.
    if (!showsChecks)
        row.check.reset();
    return row;
}

void OutlineSource::toggleCheck(int index)
{
    if (const auto id = idAt(index); id && showsChecks)
        outline.toggleMark(*id);
}

void OutlineSource::toggleOpen(int index)
{
    // A row without an open state counts as closed, and so is opened.
    if (const auto id = idAt(index))
        outline.setOpen(*id, !outline.makeRow(*id).isOpen.value_or(false));
}

std::optional<Outline::Place> OutlineSource::select(int index)
{
    const auto id = idAt(index);
    if (!id)
        return {};
    // Folders and files are selected too, though only a match has a place to answer. A bad index
    // leaves the selection alone.
    outline.select(id);
    return id->isMatch() ? outline.match(id->index, id->hit) : std::nullopt;
}

Row OutlineSource::treeRow(const Outline::Row& row)
{
    // `detail` is a number of matches for a folder or file, but a line number for a match.
    const QString number = QString::number(row.detail);
    if (!row.id.isMatch()) {
        return {
            .depth = row.depth,
            .symbol = row.id.kind == Outline::RowId::Kind::folder ? "folder" : "doc.text",
            .title = row.title,
            .detail = number + (row.detail == 1 ? " match" : " matches"),
            .isExpandable = true,
            .isExpanded = row.isOpen.value_or(false),
            .check = checkOf(row.mark),
        };
    }
    // The preview has to come first: it inserts at the match's offset in the full line, which
    // clipping would shift.
    const Line line = clippedLine(previewedLine({row.title, row.ranges}, row.replacement));
    return {
        .depth = row.depth,
        .title = line.text,
        .detail = "line " + number,
        .kindWord = replacementWords(row),
        .check = checkOf(row.mark),
        .marks = line.ranges,
    };
}

OutlineSource::Line OutlineSource::previewedLine(const Line& line, const std::optional<QString>& replacement)
{
    const auto match = firstRangeIn(line.text, line.ranges);
    if (!replacement || !match)
        return line;
    const QString arrow = " → ";
    const QString shown = replacement->isEmpty() ? "(removed)" : onOneLine(*replacement);
    // In "let old = 1" the match is 4 to 7, so " → new" goes in at 7 and the new word is marked
    // from 7 + 3 = 10. Other ranges are dropped, and "(removed)" gets no mark.
    Line previewed{QString(line.text).insert(match->end(), arrow + shown), {*match}};
    if (!replacement->isEmpty())
        previewed.ranges.append({match->end() + arrow.size(), shown.size()});
    return previewed;
}

OutlineSource::Line OutlineSource::clippedLine(const Line& line)
{
    const qsizetype indentation = indentationOf(line.text);
    const TextRange part = shownPart(line, indentation);
    // Dropped indentation alone earns no ellipsis; only lost text does.
    const QString prefix = part.start > indentation ? "…" : "";
    const QString suffix = part.end() < line.text.size() ? "…" : "";
    Line clipped{prefix + withoutLoneSurrogates(line.text.sliced(part.start, part.length)) + suffix, {}};
    for (const TextRange& range : line.ranges) {
        // A range partly outside the shown part is cut to it, and one wholly outside is dropped.
        // With a part from 450 and a leading ellipsis, 500 becomes 51.
        if (const TextRange cut = range.intersected(part); !range.isEmpty() && !cut.isEmpty())
            clipped.ranges.append({cut.start - part.start + prefix.size(), cut.length});
    }
    return clipped;
}

std::optional<QString> OutlineSource::replacementWords(const Outline::Row& row)
{
    const auto match = firstRangeIn(row.title, row.ranges);
    if (!row.replacement || !match)
        return {};
    return row.title.sliced(match->start, match->length)
        + (row.replacement->isEmpty() ? QStringLiteral(" is removed") : " becomes " + *row.replacement);
}

}
