/*
 * Holds the scroll position, the row cache and the measures of a list, and works out from them
 * which rows show and where their parts lie. A change ends in redraw(), which raises a flag and
 * moves the shine at once; the next paint event has the content layer drawn anew. Rows stay cached
 * until the cache overflows or reload(), remeasure() or a new appearance clears it. The largest
 * position depends on the row count, the row height and the view's height, so reload(),
 * remeasure() and layoutHook() clamp the position again.
 */
#include "BrovikTree/View.h"

#include "BrovikFolder/Shine.h"
#include "Layers/CADrawnLayer.h"
#include "Layers/CATransaction.h"
#include "Views/DisplayBeat.h"

namespace BrovikKit::Tree {

namespace {
constexpr double leftMargin = 10, rightMargin = 4; // the latter lies before the scroller
constexpr double chevronGap = 2, iconGap = 6, detailGap = 10; // behind a chevron, behind an icon, before a detail
constexpr double largestDetail = 0.6; // of the room that it shares with the title
constexpr double knobWidth = 8, knobMargin = 2, smallestKnob = 28;
constexpr int cachedRows = 600;
}

View::View(QWidget* parent)
    : InteractiveView(parent)
    , m_content(std::make_shared<CADrawnLayer>([this](CGContext& context, auto&) { drawContent(context); }))
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setFocusPolicy(Qt::StrongFocus);
    backingLayer()->addSublayer(m_content);
    // Added after the content, so it lies above the drawn rows.
    backingLayer()->addSublayer(m_shine.root());
    describeToReaders();
    // Replaces the default height and indent by those of the font. Virtual methods reached from
    // here are View's own, as a subclass is not yet constructed.
    remeasure();
}

void View::setSource(std::weak_ptr<Source> source)
{
    m_source = std::move(source);
    reload();
}

void View::reload()
{
    const auto rows = source();
    // The cache and the count have to be renewed before setPosition(), which clamps by the count
    // and, through placeShine(), may read a row. A source that is gone counts as no rows.
    m_cache.clear();
    m_rowCount = rows ? std::max(rows->rowCount(), 0) : 0;
    setPosition(m_position);
}

std::optional<Row> View::row(int index) const
{
    if (const auto known = m_cache.constFind(index); known != m_cache.cend())
        return *known;
    const auto rows = source();
    std::optional<Row> row = rows ? rows->row(index) : std::nullopt;
    if (!row)
        return {};
    // Clearing drops all rows, and those still needed are fetched again. A row that the source
    // does not have is not cached, so it is asked for anew each time.
    if (m_cache.size() > cachedRows)
        m_cache.clear();
    m_cache.insert(index, *row);
    return row;
}

void View::remeasure()
{
    const double before = m_rowHeight;
    measuredTitleLines = 1;
    // A line of 15.6 with a padding of 10 gives 16 + 10 = 26. A negative padding counts as 0, and
    // the height stays at 1 or more because positions are divided by it.
    m_rowHeight = std::max(1.0, std::ceil(m_font.lineHeight() + m_font.lineGap()) + std::max(m_rowPadding, 0.0));
    m_indentWidth = std::ceil(m_font.size * 1.1);
    m_cache.clear();
    setPosition(m_position * m_rowHeight / before); // the same row stays at the top
}

void View::layoutHook()
{
    // Without this the layer would glide to its new frame by an implicit animation.
    const CATransaction quiet{{.disableActions = true}};
    m_content->setFrame(backingLayer()->bounds());
    if (measuredTitleLines != 1)
        remeasure();
    setPosition(m_position);
}

void View::appearanceHook()
{
    m_cache.clear();
    redraw();
}

void View::redraw()
{
    m_needsDisplay = true;
    Platform::DisplayBeat::updateAtNext(*this);
    // The shine has its own layer, which drawContent() does not touch. Its fields must be set
    // before this call, as restyle() does.
    placeShine();
}

/// The rows are drawn once a frame, however many events have moved them since the last.
void View::paintEvent(QPaintEvent* event)
{
    // The exchange comes first so that each paint lowers the flag. A new pixel ratio, as after a
    // move to another screen, also calls for a drawing.
    if (std::exchange(m_needsDisplay, false) || m_content->contentsScale() != devicePixelRatioF()) {
        const CATransaction quiet{{.disableActions = true}};
        m_content->setContentsScale(devicePixelRatioF());
        m_content->setNeedsDisplay();
        tellReaders();
    }
    InteractiveView::paintEvent(event);
}

void View::setPosition(double position)
{
    // The lower bound is applied last, so 0 wins even if an override of maxPosition() answers with
    // less.
    restyle(m_position, std::max(0.0, std::min(position, maxPosition())));
}

double View::maxPosition() const
{
    return std::max(m_rowCount * m_rowHeight - height(), 0.0);
}

View::Rows View::visibleRows() const
{
    if (m_rowCount == 0 || height() <= 0)
        return {0, 0};
    // With rows of 26, a position of 30 and a height of 100, first is 1 and end is ceil(130 / 26)
    // = 5, so rows 1 to 4 show. The caps keep at least one existing row in the range when the
    // position lies beyond the content.
    const int first = int(std::min(m_position / m_rowHeight, m_rowCount - 1.0));
    const int end = int(std::min<double>(std::ceil((m_position + height()) / m_rowHeight), m_rowCount));
    return {first, std::max(end, first + 1)};
}

std::optional<int> View::rowIndex(double y) const
{
    const double index = (y + m_position) / m_rowHeight;
    return y >= 0 && y < height() && index < m_rowCount ? std::optional(int(index)) : std::nullopt;
}

View::Columns View::columns(const Row& row) const
{
    // At depth 2 with an indent of 15 the chevron stands at 40 and the check at 57. An absent
    // check or icon takes no room, so the title moves left into its place.
    const double chevron = leftMargin + row.depth * m_indentWidth;
    const double check = chevron + m_indentWidth + chevronGap;
    const double icon = check + (row.check ? iconWidth() + iconGap : 0);
    return {chevron, check, icon, icon + (row.hasIcon() ? iconWidth() + iconGap : 0)};
}

View::Span View::detailSpan(const Row& row) const
{
    const double end = width() - scrollerWidth - rightMargin;
    const double wanted = m_typesetter.line(detailText(row)).width();
    // In a view 240 wide the end is 222. With the title at 57, the detail gets at most 165 * 0.6 =
    // 99: one that wants 120 starts at 123, one that wants 40 starts at 182.
    const double room = std::max(0.0, std::min((end - columns(row).title) * largestDetail, wanted));
    return {end - room, room};
}

View::Span View::titleSpan(const Row& row) const
{
    const double x = columns(row).title;
    return {x, std::max(detailSpan(row).x - detailGap - x, 0.0)};
}

std::optional<CGRect> View::scrollerKnob() const
{
    const double content = m_rowCount * m_rowHeight, shown = height();
    // Leaving here also keeps the division by content - shown below from meeting 0.
    if (shown >= content)
        return {};
    // For 2600 of content in a view of 260, the share would be 26, so the smallest knob of 28 is
    // used; at position 1170, halfway, its top is at 116.
    const double length = std::min(std::max(shown * shown / content, smallestKnob), shown);
    const double top = m_position / (content - shown) * (shown - length);
    return CGRect(width() - knobMargin - knobWidth, top, knobWidth, length);
}

QString View::visibleText() const
{
    QStringList lines;
    for (const int index : visibleRows()) {
        const std::optional<Row> shown = row(index);
        if (!shown)
            continue;
        QString line = shown->title;
        for (const QString& part : {shown->detail, m_shinedRow == index ? shineSentence : QString()}) {
            if (!part.isEmpty())
                line += '\t' + part;
        }
        lines.append(line);
    }
    return lines.join('\n');
}

void View::startShine(int row, bool isFile, bool still)
{
    m_shine.play(true); // a fade would keep it at the old row
    shineSentence = Folder::Shine::hint(isFile);
    m_shinedRow = row;
    // This places the shine, so the row has to be set before it, and the sweep follows once the
    // title is in place.
    setShineStrength(Folder::Shine::restLevel);
    m_shine.play(still);
}

void View::endShine(bool quickly)
{
    // The fade has to be running before the strength drops to 0, since that leads to hide(), which
    // spares only a running fade.
    m_shine.fadeOut(quickly);
    shineSentence.clear();
    m_shinedRow.reset();
    setShineStrength(0);
}

void View::placeShine()
{
    const bool shows = m_shinedRow && m_shineStrength > 0 && std::ranges::binary_search(visibleRows(), *m_shinedRow);
    const std::optional<Row> shined = shows ? row(*m_shinedRow) : std::nullopt;
    if (!shined)
        return m_shine.hide();
    const double top = onPixel(rowTop(*m_shinedRow));
    const Span title = titleSpan(*shined);
    m_shine.setColor(m_shineColor.in(palette()));
    // Uses the same text, width, baseline and snapped top as the drawn title, so the shining
    // letters, with any "…", cover the drawn ones.
    m_shine.show(m_typesetter.line(titleText(*shined), title.width).text, baselineIn(m_rowHeight, m_font),
        {title.x, top, title.width, m_rowHeight}, {0, top, double(width()), m_rowHeight});
}

}
