/*
 * Shows the rows of a source, fetching and shaping only those near what is needed. Changes of
 * source, font or colour end in invalidateLines(), which empties the row cache; ensureRowsCached()
 * fills it again through layoutRow(). Places follow from m_position, the row height and the
 * horizontal offset. setPosition() keeps the position in bounds, while scrollTo() and
 * scrollRowsBy() also tell the host through onPositionChange.
 */
#include "BrovikRows/View.h"

#include "BrovikCore/Desktop/Pasteboard.h"
#include "BrovikCore/Drawing/Fonts.h"
#include "TextSystem/TextStorage.h"

#include <QKeyEvent>

namespace BrovikKit::Rows {

namespace {

constexpr double usualFontSize = 12;
constexpr int usualTabWidth = 4;
constexpr double rowSpacing = 2;
constexpr double gutterPadding = 16;
constexpr double textInset = 6;
constexpr double roomBehindText = 16;

constexpr qsizetype fetchMargin = 48; // rows to either side of those that are needed
constexpr std::size_t cacheLimit = 1200;
// Eviction keeps fewer than 600 rows to either side of a place, at most 1199 in all, and so gets
// below cacheLimit.
constexpr qsizetype keptDistance = 600;

}

View::View(QWidget* parent)
    : InteractiveView(parent)
    , pasteboardWrite([](const QString& text) { Pasteboard::writeString(text); })
{
    installAccessibility();
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    setInputMethodHints(Qt::ImhMultiLine);
    setTextFont(Fonts::monospacedSystem(usualFontSize));
}

bool View::event(QEvent* event)
{
    switch (event->type()) {
    case QEvent::ShortcutOverride:
        // Once accepted, the key comes to the view as a key press instead of triggering a
        // shortcut.
        if (claims(static_cast<QKeyEvent&>(*event)))
            event->accept();
        break;
    case QEvent::FocusAboutToChange:
    case QEvent::FocusOut:
        commitComposition();
        break;
    case QEvent::Show:
        watchModifierFlags();
        break;
    case QEvent::Hide:
        m_monitor.reset();
        break;
    default:
        break;
    }
    return InteractiveView::event(event);
}

// The rows

void View::setSource(std::weak_ptr<Source> source)
{
    // The view does not keep the source alive. Once it is gone no more rows are fetched, and the
    // next reload counts 0.
    m_source = std::move(source);
    reloadData();
}

void View::reloadData()
{
    const auto source = m_source.lock();
    m_rowCount = source ? std::max<qsizetype>(source->rowCount(), 0) : 0;
    m_selection.reset();
    m_selectionAnchor.reset();
    // Unlike the selection, a composition outlives the reload as long as its row still exists.
    if (m_composition && m_composition->row >= m_rowCount)
        dropComposition();
    m_position = std::min(m_position, maximumPosition());
    invalidateLines();
}

void View::invalidateLines()
{
    m_cache.clear();
    m_widestRow = 0;
    update();
    tellReaders();
}

void View::ensureRowsCached(Range rows) const
{
    const auto source = m_source.lock();
    if (!source || rows.isEmpty())
        return;
    const Range window = Range::between(rows.start - fetchMargin, rows.end() + fetchMargin).clamped(m_rowCount);
    qsizetype start = window.start, end = window.end();
    // Cached rows are cut off at the two ends only. If the window is 52 to 177 and rows 52 to 149
    // are there, the source is asked for 150 to 177; cached rows between two missing ones are
    // fetched again and replaced.
    while (start < end && m_cache.contains(start))
        ++start;
    while (start < end && m_cache.contains(end - 1))
        --end;
    if (start == end)
        return;

    // Done before the new rows come in, so that they are not dropped at once.
    if (m_cache.size() > cacheLimit)
        std::erase_if(m_cache, [&](const auto& entry) { return std::abs(entry.first - rows.start) >= keptDistance; });
    std::vector<Row> answer = source->rows(Range::between(start, end));
    // A row that the source left out stays uncached, so a later call asks for it again; surplus
    // rows are ignored.
    for (qsizetype i = 0; i < std::min<qsizetype>(std::ssize(answer), end - start); ++i) {
        CachedRow row = layoutRow(std::move(answer[i]));
        m_widestRow = std::max(m_widestRow, row.line.width());
        m_cache.insert_or_assign(start + i, std::move(row));
    }
}

/// Valid until rows are fetched again.
const View::CachedRow* View::cached(qsizetype row) const
{
    const auto found = m_cache.find(row);
    return found != m_cache.end() ? &found->second : nullptr;
}

const View::CachedRow* View::fetched(qsizetype row) const
{
    if (row >= 0 && row < m_rowCount)
        ensureRowsCached({row, 1});
    return cached(row);
}

QString View::rowText(qsizetype row) const
{
    const CachedRow* const found = fetched(row);
    return found ? found->row.text : QString();
}

QString View::visibleRowsText() const
{
    const Range rows = visibleRows();
    // Fetched in one go, for a later fetch could invalidate the pointers that cached() returns.
    ensureRowsCached(rows);
    QStringList texts;
    for (qsizetype row = rows.start; row < rows.end(); ++row) {
        if (const CachedRow* const found = cached(row))
            texts.append(found->row.text);
    }
    return texts.join('\n');
}

// Shaping

/// A break that has strayed into a row shows as a blank, for a row is one line.
Platform::StyledText View::styled(QString text, const Color& color) const
{
    if (std::ranges::any_of(std::as_const(text), Platform::isParagraphBreak))
        std::ranges::replace_if(text, Platform::isParagraphBreak, QChar::Space);
    // An empty optional compares less than 0, so it is not dereferenced.
    const int tabWidth = m_indentGuideUnit > 0 ? *m_indentGuideUnit : usualTabWidth;
    return {text, {m_font, color.in(palette())},
        {.tabInterval = tabWidth * m_characterWidth, .direction = Platform::TextDirection::leftToRight}};
}

Platform::StyledText View::attributed(const Row& row, const Composition* marked) const
{
    const qsizetype length = row.text.size();
    const Range inserted = marked ? Range{std::clamp<qsizetype>(marked->column, 0, length), marked->length()} : Range{};
    Platform::StyledText text
        = styled(marked ? QString(row.text).insert(inserted.start, marked->text) : row.text, m_textColor);
    const auto paint = [&](Range range, const Color& color, bool underline) {
        // The later colour wins, but an underline from an earlier run stays.
        text.restyle(range.start, range.length, [&, resolved = color.in(palette())](Platform::TextStyle& style) {
            style.color = resolved;
            style.underlined |= underline;
        });
    };
    // A composition of 3 units at column 5 turns a run from 2 up to 8 into one from 2 up to 11. A
    // run that ends at 5 grows over the composition, whose own colour is painted last and covers
    // it.
    const auto shifted = [&](qsizetype column) { return column < inserted.start ? column : column + inserted.length; };
    for (const auto& [range, color, underline] : row.runs) {
        // Written as a subtraction, so that a huge length cannot overflow a sum.
        if (!range.isEmpty() && range.start >= 0 && range.length <= length - range.start)
            paint(Range::between(shifted(range.start), shifted(range.end())), color, underline);
    }
    if (marked)
        paint(inserted, m_textColor, true);
    return text;
}

View::CachedRow View::layoutRow(Row row) const
{
    // Shaped before the row is moved away, and without a composition, so the cache holds the
    // host's text alone.
    const Line line(attributed(row));
    std::optional<Line> gutter;
    if (row.gutter && m_gutterDigits > 0)
        gutter.emplace(styled(*row.gutter, m_gutterColor));
    return {std::move(row), line, gutter};
}

// The look

void View::setTextFont(const Platform::Font& font)
{
    m_font = font;
    m_ascent = std::ceil(font.ascent());
    // Ascent 11.2, descent 3.1 and no gap give 15 and, with the spacing, 17.
    m_rowHeight = std::ceil(font.ascent() + font.descent() + font.lineGap()) + rowSpacing;
    m_characterWidth = std::max(Platform::glyphAdvance(U'0', font), 1.0);
    invalidateLines();
}

void View::setTextColor(const Color& color)
{
    m_textColor = color;
    invalidateLines();
}

void View::setGutterColor(const Color& color)
{
    m_gutterColor = color;
    invalidateLines();
}

void View::setGutterDigits(int digits)
{
    m_gutterDigits = digits;
    invalidateLines();
}

void View::setIndentGuideUnit(std::optional<int> unit)
{
    if (std::exchange(m_indentGuideUnit, unit) != unit)
        invalidateLines();
}

// Places

double View::gutterWidth() const
{
    return m_gutterDigits > 0 ? std::ceil(m_gutterDigits * m_characterWidth) + gutterPadding : 0;
}

/// Where column 0 is now.
double View::textLeft() const
{
    return gutterWidth() + textInset - m_horizontalOffset;
}

Range View::visibleRows() const
{
    if (m_rowCount == 0 || height() == 0)
        return {};
    // With at least 18 rows of height 17, position 100 and a view 200 high, rows 5 to 17 are
    // visible; partly shown ones count.
    const auto first = qsizetype(std::min(m_position / m_rowHeight, double(m_rowCount - 1)));
    const auto end = qsizetype(std::min(std::ceil((m_position + height()) / m_rowHeight), double(m_rowCount)));
    return Range::between(first, std::max(end, first + 1));
}

std::optional<Position> View::positionAtPoint(CGPoint point) const
{
    if (m_rowCount == 0)
        return {};
    // Bounded as a double before the conversion, so points far above or below land on the first or
    // last row.
    const auto row = qsizetype(std::max(0.0, std::min((point.y + m_position) / m_rowHeight, double(m_rowCount - 1))));
    const CachedRow* const found = fetched(row);
    return Position{row, found ? found->line.column(point.x - textLeft()) : 0};
}

// Scrolling

double View::maximumPosition() const
{
    return std::max(contentHeight() - height(), 0.0);
}

void View::setPosition(double position)
{
    m_position = std::max(0.0, std::min(position, maximumPosition()));
    update();
    m_input.update();
    tellReaders();
}

void View::scrollTo(double position)
{
    setPosition(position);
    if (onPositionChange)
        onPositionChange(m_position);
}

void View::scrollRowsBy(double down, double right)
{
    // Only rows laid out since the cache was last emptied count as the widest, so the limit can
    // grow while scrolling. It is negative when the text fits with room to spare; taking the
    // maximum with 0 last then gives 0.
    const double limit = m_widestRow + roomBehindText - (width() - gutterWidth() - scrollerWidth);
    m_horizontalOffset = std::max(0.0, std::min(m_horizontalOffset + right, limit));
    const double before = m_position;
    setPosition(m_position + down);
    if (m_position != before && onPositionChange)
        onPositionChange(m_position);
}

void View::scrollToRow(qsizetype row, bool centred)
{
    // With a view 200 high and rows of 17, row 20 has its top at 340; centred, the position
    // becomes 248.5, unless setPosition() has to bound it.
    const double top = double(std::max<qsizetype>(std::min(row, m_rowCount - 1), 0)) * m_rowHeight;
    scrollTo(centred ? top - (height() - m_rowHeight) / 2 : top);
}

void View::scrollCaretIntoView()
{
    if (!m_caret)
        return;
    const double top = double(m_caret->row) * m_rowHeight;
    // Moves no further than needed: a row above goes to the top edge, one below to the bottom
    // edge, and a fully visible one causes no scrolling.
    if (top < m_position)
        scrollTo(top);
    else if (top + m_rowHeight > m_position + height())
        scrollTo(top + m_rowHeight - height());
}

}
