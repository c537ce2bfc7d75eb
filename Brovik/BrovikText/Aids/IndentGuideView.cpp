/*
 * Draws the guides for each line fragment in the part to be drawn, from the indentation of its
 * paragraph. Nothing is stored but the unit: the columns are counted from the storage at each
 * draw. A blank paragraph has none of its own, and takes its level from the nearest ones with text
 * above and below.
 */
#include "BrovikText/Aids/IndentGuideView.h"

#include "BrovikEditorModel/IndentGuides.h"

namespace BrovikKit::Native::TextView {

using Platform::TextRange;
namespace IndentGuides = Text::IndentGuides;

namespace {

/// How many paragraphs a blank one looks at, upward and downward.
constexpr int blankReach = 64;

class BrovikIndentGuideView final : public Platform::TextAid {
public:
    using TextAid::TextAid;

    // At least 1, which setIndentGuideUnit() sees to.
    int unit = 1;

    void draw(CGContext& context, const CGRect& rect) override
    {
        Platform::LayoutManager& layout = view().layoutManager();
        const IndentGuides::Geometry geometry{
            .unit = unit,
            .origin = view().inset().width + layout.padding,
            .characterWidth = layout.spaceWidth(),
            .scale = view().devicePixelRatioF(),
            .dark = Platform::isDark(view().palette()),
        };
        // A limit for very deep indentation. With an origin of 8, characters 8 wide, a unit of 4
        // and a right edge at 400, it is 49 + 4 = 53 columns.
        const auto columnsInSight = qsizetype((rect.maxX() - geometry.origin) / geometry.characterWidth) + unit;
        for (const Platform::LineFragment& line : layout.fragments(rect)) {
            const qsizetype columns
                = std::min(indentColumns(view().storage().paragraphRange(line.paragraphs.start)), columnsInSight);
            IndentGuides::draw(
                IndentGuides::levels(columns, unit), geometry, context, line.rect.minY(), line.rect.maxY());
        }
    }

private:
    /// None for a blank paragraph.
    std::optional<qsizetype> ownColumns(TextRange paragraph) const
    {
        const Platform::TextStorage& text = view().storage();
        qsizetype end = paragraph.start;
        while (text.at(end) == u' ' || text.at(end) == u'\t')
            ++end;
        // The unit behind the indentation goes along, as it tells text from a blank paragraph; the
        // rest of the paragraph is not needed.
        return IndentGuides::indentWidth(text.text(TextRange::between(paragraph.start, end + 1)), unit);
    }

    std::optional<qsizetype> neighbourColumns(TextRange paragraph, bool isBelow) const
    {
        const Platform::TextStorage& text = view().storage();
        // Ends at the first paragraph with text, at either end of the storage, or after the limit,
        // which keeps long blank stretches from making each draw slow.
        for (int step = 0; step < blankReach && (isBelow ? paragraph.end() < text.length() : paragraph.start > 0);
             ++step) {
            // The end of a paragraph is where the next one starts, and the unit before its start
            // belongs to the one above.
            paragraph = text.paragraphRange(isBelow ? paragraph.end() : paragraph.start - 1);
            if (const auto columns = ownColumns(paragraph))
                return columns;
        }
        return {};
    }

    qsizetype indentColumns(TextRange paragraph) const
    {
        const auto own = ownColumns(paragraph);
        // First the neighbour above, then the one below. Either may be missing.
        return own
            ? *own
            : IndentGuides::blankLineLevel(neighbourColumns(paragraph, false), neighbourColumns(paragraph, true));
    }
};

}

std::optional<int> indentGuideUnit(const Platform::TextView& view)
{
    // The aid itself is the only record of whether guides are drawn.
    const auto* const guides = view.aid<BrovikIndentGuideView>();
    return guides ? std::optional(guides->unit) : std::nullopt;
}

void setIndentGuideUnit(Platform::TextView& view, std::optional<int> unit)
{
    // No unit counts as 0 here, so none, 0 and negative values all end in the same removal.
    if (unit.value_or(0) < 1)
        return view.removeAid(view.aid<BrovikIndentGuideView>());
    view.requireAid<BrovikIndentGuideView>().unit = *unit;
    view.redraw();
}

}
