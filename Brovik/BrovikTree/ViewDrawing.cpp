/*
 * Paints the background, the visible rows and the scroller knob, in that order, so the later lie
 * over the earlier. drawRow() takes its places from columns(), titleSpan() and detailSpan(), and
 * the texts come from the same methods that serve the measuring, so what is measured is what is
 * drawn. Colours are resolved against the palette at each drawing.
 */
#include "BrovikTree/View.h"

namespace BrovikKit::Tree {

namespace {

constexpr double selectionLeft = 4, selectionRight = 11;

QString symbolOf(Row::Check check)
{
    // Indexed by the number of the enumerator, so the order has to follow Row::Check, and a new
    // state needs a symbol here.
    static constexpr const char* symbols[]{"checkmark.square.fill", "minus.square.fill", "square"};
    return symbols[int(check)];
}

}

Platform::StyledText View::titleText(const Row& row) const
{
    // The resolved colour becomes part of the text and so of the typesetter's key; another palette
    // colour makes a new line instead of finding the old one.
    return attributedTitle(row.title, m_font, m_textColor.in(palette()), row.marks);
}

Platform::StyledText View::detailText(const Row& row) const
{
    return {row.detail, m_detailFont, m_secondaryColor.in(palette())};
}

void View::drawContent(CGContext& context)
{
    context.setFill(m_canvasColor.in(palette()));
    context.fill(context.clipBox());
    for (const int index : visibleRows()) {
        // A row that the source cannot give leaves bare background. The top is snapped to a pixel,
        // since the position may be a fraction.
        if (const std::optional<Row> shown = row(index))
            drawRow(*shown, index, context, onPixel(rowTop(index)));
    }
    if (const std::optional<CGRect> knob = scrollerKnob()) {
        context.setFill(Colors::label().in(palette()).withAlpha(m_scrollerDrag ? 0.55 : 0.32));
        context.fill(CGPath::roundedRect(*knob, knob->width() / 2));
    }
}

void View::drawRow(const Row& row, int index, CGContext& context, double top)
{
    // In a view 240 wide with rows of 26 this is 225 by 24, which leaves 2 points between
    // neighbouring selections.
    const CGRect selection(selectionLeft, top + 1, width() - selectionLeft - selectionRight, m_rowHeight - 2);
    if (m_selectedRow == index && !selection.isEmpty()) {
        // A radius beyond half the shorter side is cut: at 225 by 24, 20 becomes 12. The selection
        // is not empty here, so the bounds of the clamp are in order.
        const double roundest = std::min(selection.width(), selection.height()) / 2;
        context.setFill(m_selectionColor.in(palette()));
        context.fill(CGPath::roundedRect(selection, std::clamp(m_selectionCornerRadius, 0.0, roundest)));
    }

    const double size = m_font.size;
    const auto box = [&](double x, double width) { return CGRect(x, top + (m_rowHeight - size) / 2, width, size); };
    const auto drawSymbol = [&](const QString& name, const CGRect& rect, const Color& color, double part) {
        m_typesetter.drawSymbol(context, name, rect, color.in(palette()), part * size, devicePixelRatioF());
    };
    const Columns x = columns(row);
    const CGRect chevron = box(x.chevron, m_indentWidth), icon = box(x.icon, iconWidth());
    // Loading takes precedence, so the dots stand in place of the chevron.
    if (row.isLoading)
        drawSymbol("ellipsis", chevron, m_secondaryColor, 0.8);
    else if (row.isExpandable)
        drawSymbol(row.isExpanded ? "chevron.down" : "chevron.right", chevron, m_secondaryColor, 0.75);
    if (row.check)
        drawSymbol(symbolOf(*row.check), box(x.check, iconWidth()), m_textColor, 1);

    const Color tint = row.symbolColor.value_or(m_secondaryColor);
    // One picture at most is drawn: an entry comes before an icon, and an icon before a symbol.
    // The tint does not reach an entry.
    if (row.entry)
        drawEntryIcon(context, *row.entry, CGRect::around(icon.center(), {size, size}));
    else if (row.icon)
        row.icon->draw(context, icon, tint.in(palette()));
    else if (row.symbol)
        drawSymbol(*row.symbol, icon, tint, 1);

    const Span title = titleSpan(row), detail = detailSpan(row);
    // The plain font sets the baseline, so bold marks do not shift the title.
    m_typesetter.draw(context, titleText(row), {title.x, top, title.width, m_rowHeight}, m_font);
    m_typesetter.draw(context, detailText(row), {detail.x, top, detail.width, m_rowHeight}, m_detailFont);
}

void View::drawEntryIcon(CGContext& context, const Icons::Entry& entry, const CGRect& rect)
{
    const double scale = m_iconScale.value_or(devicePixelRatioF());
    // With an m_iconScale other than the screen's, the picture has to be resampled as it is drawn.
    context.setInterpolation(Interpolation::high);
    context.draw(m_entryIcons.image(entry, isDarkAppearance(), m_iconChoice, rect.width(), scale),
        {{onPixel(rect.minX()), onPixel(rect.minY())}, rect.size});
}

}
