/*
 * Answers where text stands and what stands at a place, in document coordinates. The text is a
 * list of stretches; a question finds its Place in m_stretches, has that stretch shaped if needed,
 * and moves the ShapedText's answer by the stretch's start and top. Shaping can change a stretch's
 * height, so tops are asked for anew instead of being kept. Stretches of height zero are hidden.
 * An empty last paragraph has no stretch, and extraFragment() stands in for it.
 */
#include "TextSystem/Layout/ShapedText.h"
#include "TextSystem/LayoutManager.h"

// What a layout manager is asked about places, lines and boxes.

namespace Platform {

CGSize LayoutManager::documentSize() const
{
    const auto extra = extraFragment();
    const double height = m_stretches.height() + (extra ? extra->rect.height() : 0);
    return {containerWidth() + 2 * m_settings.inset.width, height + 2 * m_settings.inset.height};
}

double LayoutManager::containerWidth() const
{
    // At least as wide as the view leaves room for, and wider when a line needs it. With a view of
    // 800 and insets of 10 that is 780, or more once the widest line and its padding exceed this.
    return std::max(m_settings.viewWidth - 2 * m_settings.inset.width, std::ceil(m_widestLine) + 2 * padding);
}

CGRect LayoutManager::containerRect() const
{
    const auto [left, top] = m_settings.inset;
    return {left, top, containerWidth(), documentSize().height - 2 * top};
}

double LayoutManager::baseline() const
{
    // Centres the font in the line: a line height of 20 with a font height of 16 and an ascent of
    // 12 gives 2 + 12 = 14.
    return std::round((m_lineHeight - m_settings.font.lineHeight()) / 2 + m_settings.font.ascent());
}

LineFragment LayoutManager::acrossContainer(LineFragment fragment) const
{
    fragment.rect.origin.x = m_settings.inset.width;
    fragment.rect.size.width = containerWidth();
    return fragment;
}

// Turns a fragment counted from its stretch into one counted from the document.
LineFragment LayoutManager::placed(LineFragment fragment, const Place& place) const
{
    fragment.range.start += place.start;
    fragment.paragraphs = m_storage.paragraphRange(place.range());
    fragment.rect.origin.y += topOf(place);
    fragment.usedRect.origin.y += topOf(place);
    return acrossContainer(fragment);
}

void LayoutManager::forEachStretch(const CGRect& band, const std::function<void(const Place&, const ShapedText&)>& call)
{
    // atHeight() counts from the top of the text, without the inset, while the band and topOf()
    // include it. The top is compared anew at each step, as shaping the stretches before may have
    // moved it.
    for (Place place = m_stretches.atHeight(band.minY() - m_settings.inset.height); place && topOf(place) < band.maxY();
         ++place) {
        if (place->height > 0)
            call(place, shape(place));
    }
}

void LayoutManager::forEachStretch(TextRange range, const std::function<void(const Place&, const ShapedText&)>& call)
{
    for (Place place = m_stretches.at(range.start); range.length > 0 && place && place.start < range.end(); ++place) {
        if (place->height > 0)
            call(place, shape(place));
    }
}

/// The end of the list stands for the extra fragment.
LayoutManager::Place LayoutManager::caretPlace(qsizetype offset) const
{
    // The place behind the last character belongs to the last stretch, so in a text of length 10
    // offset 10 is looked up as 9. Only if the text ends with an empty paragraph does 10 stay 10
    // and lead to the end of the list.
    return m_stretches.at(std::min(offset, m_storage.length() - (m_storage.endsWithEmptyParagraph() ? 0 : 1)));
}

/// The stretch at a height, shaped; the first one above the text, and the end of the list below it.
LayoutManager::Place LayoutManager::nearestPlace(double y)
{
    y = std::max(y - m_settings.inset.height, 0.0);
    // Shaping may show the stretch to be lower than the list had it, so that y falls below it. The
    // list is then asked again with the new height.
    for (;;) {
        const Place place = m_stretches.atHeight(y);
        if (!place || y < place.top + shape(place).height())
            return place;
    }
}

// Lines

std::optional<LineFragment> LayoutManager::extraFragment() const
{
    if (!m_storage.endsWithEmptyParagraph())
        return {};
    const double top = m_settings.inset.height + m_stretches.height();
    LineFragment fragment = acrossContainer({
        .range = {m_storage.length(), 0},
        .paragraphs = {m_storage.length(), 0},
        .rect = {0, top, 0, m_lineHeight},
        .usedRect = {m_settings.inset.width + padding, top, 0, m_lineHeight},
        .baseline = baseline(),
        .textHeight = m_lineHeight,
    });
    // The delegate can indent the line and add room below it, just as for lines that hold text.
    if (m_delegate) {
        const auto [shift, roomBelow] = m_delegate->adjustment(fragment);
        fragment.usedRect.origin.x += shift;
        fragment.rect.size.height += roomBelow;
    }
    return fragment;
}

std::vector<LineFragment> LayoutManager::fragments(const CGRect& band)
{
    const auto meets = [&](const CGRect& rect) { return rect.maxY() > band.minY() && rect.minY() < band.maxY(); };
    std::vector<LineFragment> found;
    forEachStretch(band, [&](const Place& place, const ShapedText& shaped) {
        for (const LineFragment& fragment : shaped.fragments()) {
            if (meets(fragment.rect.offset(0, topOf(place))))
                found.push_back(placed(fragment, place));
        }
    });
    // Asked after the walk, when the heights of the stretches in the band have settled.
    if (m_settings.inset.height + m_stretches.height() < band.maxY()) {
        if (const auto extra = extraFragment(); extra && meets(extra->rect))
            found.push_back(*extra);
    }
    return found;
}

std::vector<LineFragment> LayoutManager::fragments(TextRange range)
{
    std::vector<LineFragment> found;
    forEachStretch(range, [&](const Place& place, const ShapedText& shaped) {
        for (const LineFragment& fragment : shaped.fragments()) {
            // The range is counted from the stretch and may start below zero: 95 to 105 in a
            // stretch that starts at 100 becomes -5 to 5 and meets its first five characters.
            if (fragment.range.intersected({range.start - place.start, range.length}).length > 0)
                found.push_back(placed(fragment, place));
        }
    });
    return found;
}

// The line that holds an offset, or nothing if it is hidden.
std::optional<LineFragment> LayoutManager::fragmentAt(qsizetype offset)
{
    const Place place = caretPlace(offset);
    if (!place)
        return extraFragment();
    if (place->height == 0)
        return {};
    return placed(shape(place).fragmentAt(offset - place.start), place);
}

// Shapes nothing, and so moves nothing. A stretch without a shape counts as a whole, so the answer
// can reach beyond the band's lines.
TextRange LayoutManager::rangeIn(const CGRect& band) const
{
    const auto lineAt = [&](double y) {
        const Place place = m_stretches.atHeight(std::max(y - m_settings.inset.height, 0.0));
        if (!place)
            return TextRange{m_storage.length(), 0};
        const auto shaped = m_shapes.find(place->value);
        if (shaped == m_shapes.end())
            return place.range();
        const TextRange line = shaped->second->fragmentAtHeight(y - topOf(place)).range;
        return TextRange{place.start + line.start, line.length};
    };
    if (band.isNull() || band.height() <= 0)
        return {};
    constexpr double hair = 1e-3; // the lower edge does not belong to the band
    return TextRange::between(lineAt(band.minY()).start, lineAt(std::max(band.minY(), band.maxY() - hair)).end());
}

// Characters

CGRect LayoutManager::caretRect(qsizetype offset)
{
    const Place place = caretPlace(offset);
    // Relies on caretPlace() giving the end of the list only when there is an extra fragment.
    if (!place)
        return extraFragment()->usedRect;
    // A hidden place still gets a position, but a rectangle without any size.
    if (place->height == 0)
        return {m_settings.inset.width + padding, topOf(place), 0, 0};
    return shape(place).caretRect(offset - place.start).offset(0, topOf(place));
}

std::vector<CGRect> LayoutManager::boxes(TextRange range)
{
    std::vector<CGRect> found;
    forEachStretch(range, [&](const Place& place, const ShapedText& shaped) {
        for (const CGRect& box : shaped.boxes({range.start - place.start, range.length}))
            found.push_back(box.offset(0, topOf(place)));
    });
    return found;
}

CGRect LayoutManager::box(TextRange range)
{
    const auto visible = visibleRanges(range);
    if (visible.empty())
        return caretRect(range.start);
    const CGRect first = caretRect(visible.front().start);
    // The last visible character is asked for, not the place behind it, which could already lie in
    // the next line.
    const CGRect last = caretRect(visible.back().end() - 1);
    // A range over several lines gets the full width of the container, from the top of its first
    // line to the bottom of its last. Within one line the box fits the characters closely.
    if (first.minY() != last.minY())
        return {m_settings.inset.width, first.minY(), containerWidth(), last.maxY() - first.minY()};
    CGRect box = CGRect::null();
    for (const CGRect& part : boxes(range))
        box = box.united(part);
    return box;
}

qsizetype LayoutManager::offsetAt(CGPoint point)
{
    const Place place = nearestPlace(point.y);
    // Above the text the first stretch answers, with its nearest place; below it the answer is the
    // text's length.
    return place ? place.start + shape(place).offsetAt({point.x, point.y - topOf(place)}) : m_storage.length();
}

std::optional<qsizetype> LayoutManager::characterAt(CGPoint point)
{
    const Place place = nearestPlace(point.y);
    // Unlike offsetAt() this can come back empty: below the text, or beside the characters of a
    // line.
    const auto offset = place ? shape(place).characterAt({point.x, point.y - topOf(place)}) : std::nullopt;
    return offset ? std::optional(place.start + *offset) : std::nullopt;
}

void LayoutManager::draw(CGContext& context, const CGRect& rect)
{
    // Accents and tails reach into the neighbouring lines. Shaping one above the view would move the text, though.
    const double top = std::max(rect.minY() - m_lineHeight / 2, m_viewTop);
    // Only the heights of the band count, so it has no width. For 100 to 200 and a line height of
    // 20 it covers 90 to 210, unless the view's top cuts it off.
    const CGRect band{0, top, 0, rect.maxY() + m_lineHeight / 2 - top};
    forEachStretch(
        band, [&](const Place& place, const ShapedText& shaped) { shaped.draw(context, topOf(place), rect); });
}

}
