/*
 * Measures indentation, guesses its unit and draws one vertical guide for each level. Columns from
 * `indentWidth` become a count through `levels` or, for blank lines, `blankLineLevel`; `draw`
 * takes such a count and the geometry.
 */
#include "BrovikEditorModel/IndentGuides.h"

#include "Core/Fatal.h"
#include "Graphics/CGContext.h"

#include <QStringTokenizer>

namespace BrovikKit::Text::IndentGuides {

std::optional<qsizetype> indentWidth(QStringView line, qsizetype tabWidth)
{
    qsizetype columns = 0;
    for (const QChar unit : line) {
        if (unit == u'\r' || unit == u'\n')
            break;
        if (unit != u' ' && unit != u'\t')
            return columns;
        columns += unit == u' ' ? 1 : tabWidth;
    }
    // Only a line of nothing but blanks gets here, which keeps it apart from an unindented line
    // with 0 columns.
    return {};
}

qsizetype levels(qsizetype columns, qsizetype unit)
{
    // A level begun but not filled does not count: 7 columns with a unit of 4 make 1 level.
    return unit < 1 ? 0 : columns / unit;
}

qsizetype blankLineLevel(std::optional<qsizetype> above, std::optional<qsizetype> below)
{
    return std::min(above.value_or(0), below.value_or(0));
}

int detectUnit(QStringView text, qsizetype maxLines)
{
    constexpr qsizetype narrowest = 2;
    constexpr qsizetype widest = 8;
    Platform::require(maxLines >= 0, "the number of lines must not be negative");
    std::optional<qsizetype> smallest;
    for (QStringView line : text.tokenize(u'\n')) {
        if (maxLines-- == 0)
            break;
        // Otherwise the CR would pass for text and make a line of spaces look indented.
        if (line.endsWith(u'\r'))
            line.chop(1);
        const qsizetype spaces = std::ranges::find_if(line, [](QChar unit) { return unit != u' '; }) - line.begin();
        // Lines that are all spaces or begin with a tab say nothing about the unit.
        if (spaces > 0 && spaces < line.size())
            smallest = std::min(spaces, smallest.value_or(spaces));
    }
    return int(std::clamp(smallest.value_or(narrowest), narrowest, widest));
}

CGColor color(qsizetype index, bool dark, std::optional<double> alpha)
{
    Platform::require(index >= 0, "guides are counted from 0");
    const ColorPair& pair = palette[index % palette.size()];
    return dark ? pair.dark.withAlpha(alpha.value_or(0.45)) : pair.light.withAlpha(alpha.value_or(0.6));
}

CGRect guideRect(double x, double top, double bottom, double scale)
{
    scale = std::max(scale, 1.0);
    // At scale 2, an x of 10.3 is pixel 20.6, which goes down to 20 and gives 10 with a width of
    // 0.5.
    return {std::floor(x * scale) / scale, top, 1 / scale, bottom - top};
}

void draw(qsizetype count, const Geometry& geometry, CGContext& context, double top, double bottom)
{
    if (count <= 0)
        return;
    // Paired with the restore below, so that antialiasing and fill stay as the caller had them.
    context.save();
    context.setAntialias(false);
    for (qsizetype level = 0; level < count; ++level) {
        const double x = geometry.origin + double(level * geometry.unit) * geometry.characterWidth;
        context.setFill(color(level, geometry.dark));
        context.fill(guideRect(x, top, bottom, geometry.scale));
    }
    context.restore();
}

}
