/*
 * Stacks the layers of the minimap, lays them out and turns gestures into requests to scroll. A
 * drag, click, wheel turn or screen reader ends in `scrollTo`, which only calls `onScroll`; the
 * viewport moves once the host answers with `setVisibleLines`. That leads to `layoutMinimap`,
 * which works out the geometry afresh and places viewport, miniature and tiles. The pointer
 * methods share `m_press`, set by a press and taken away by the release.
 */
#include "BrovikMinimap/View.h"

#include "BrovikCore/Accessibility/Accessibility.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATransaction.h"

namespace BrovikKit::Minimap {

namespace {

constexpr double dragDistance = 3; // points
constexpr double scrolledPointsPerLine = 16;

QString plainPlace(qsizetype line, qsizetype lineCount)
{
    return QString("line %1 of %2").arg(line).arg(lineCount);
}

}

View::View(QWidget* parent)
    : InteractiveView(parent)
    , m_accessibilityPlace(plainPlace)
    , m_sheet(std::make_shared<CALayer>())
    , m_viewport(std::make_shared<CALayer>())
    , m_miniature(std::make_shared<CALayer>())
    , m_edge(std::make_shared<CALayer>())
    , m_wash(std::make_shared<CALayer>())
    , m_ticks(std::make_shared<CAShapeLayer>())
{
    setAttribute(Qt::WA_OpaquePaintEvent);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    backingLayer()->setMasksToBounds(true);
    backingLayer()->addSublayer(m_sheet);
    // With the anchor at the top left corner, the zoom scales the sheet from there and not from
    // its middle.
    m_sheet->setAnchorPoint({});
    // Later layers lie on top, so the strokes are drawn over the viewport box and the edge over
    // both.
    for (const CALayerPtr& layer : {m_viewport, m_miniature, m_edge})
        m_sheet->addSublayer(layer);
    m_miniature->addSublayer(m_wash);
    m_miniature->addSublayer(m_ticks);

    Accessibility::describe(*this, [this](Accessibility::Description& now) {
        now.role = QAccessible::ScrollBar;
        now.label = m_accessibilityTitle;
        now.value = accessibilityText();
        // The upper bound gives way to the first line, so that the value never exceeds it: 300
        // lines with 40 in sight give 260, but a text view scrolled on to 270 gives 270.
        now.number = {m_firstVisibleLine, 0, std::max(double(m_lineCount) - m_visibleLineCount, m_firstVisibleLine), 1,
            [this](double line) { scrollTo(line); }};
        now.increment = [this] {
            pageDown();
            return true;
        };
        now.decrement = [this] {
            pageUp();
            return true;
        };
    });
    // Colours come first, since `renderTile` reads `m_styled` without asking whether it is set.
    applyPalette();
    View::layoutHook();
}

void View::setVisibleLines(double first, double count)
{
    m_firstVisibleLine = first;
    m_visibleLineCount = count;
    // Marks lie in content coordinates, which scrolling leaves alone, so they need no redrawing
    // here.
    layoutMinimap();
}

// The look

void View::setMagnification(double magnification)
{
    if (std::exchange(m_magnification, magnification) != magnification)
        layoutHook();
}

double View::zoom() const
{
    const double magnification = m_magnification > 0 ? m_magnification : 1;
    const double rowPixels = BrovikMinimapGeometry::rowHeight * devicePixelRatioF();
    // With 2 pixels to a point a row has 4; a magnification of 1.2 asks for 4.8, gets 5, and the
    // zoom is 1.25. The lower bound keeps a row at least one pixel high.
    return std::max(std::round(magnification * rowPixels), 1.0) / rowPixels;
}

BrovikMinimapGeometry View::minimapGeometry() const
{
    return {m_lineCount, width() / zoom(), height() / zoom(), m_firstVisibleLine, m_visibleLineCount};
}

void View::layoutHook()
{
    redrawMarks();
    layoutMinimap();
}

void View::layoutMinimap()
{
    const BrovikMinimapGeometry geometry = minimapGeometry();
    const double pixelScale = zoom() * devicePixelRatioF();
    const CATransaction quiet{{.disableActions = true}};
    m_sheet->setBounds({0, 0, geometry.width, geometry.height});
    m_sheet->setTransform(CATransform3D::scale(zoom(), zoom(), 1));
    m_viewport->setFrame(geometry.viewportRect());
    m_viewport->setHidden(geometry.lineCount == 0 || geometry.count == 0);
    // Whole pixels keep the rows sharp: at 2.5 pixels to a unit, an offset of 10.3 is 25.75 pixels
    // and becomes 26, thus 10.4.
    const double offset = std::round(geometry.scrollOffset() * pixelScale) / pixelScale;
    m_miniature->setFrame({0, -offset, geometry.width, geometry.contentHeight()});
    m_edge->setFrame({0, 0, 1, geometry.height});
    layoutTiles(geometry, pixelScale);
    Accessibility::changed(*this);
}

void View::setStudioAppearance(std::optional<Studio::Appearance> appearance)
{
    m_studioAppearance = appearance;
    applyPalette();
}

void View::applyPalette()
{
    const Studio::Palette& palette = studioPalette(m_studioAppearance);
    if (std::exchange(m_styled, palette) == palette)
        return;
    const CATransaction quiet{{.disableActions = true}};
    backingLayer()->setBackgroundColor(palette.surface.cgColor());
    m_edge->setBackgroundColor(palette.hairline.cgColor());
    m_wash->setBackgroundColor(palette.threadWash().cgColor());
    m_ticks->setFill(palette.failure.cgColor());
    m_viewport->setBackgroundColor(palette.hover.cgColor());
    m_viewport->setBorder(1, palette.edge.cgColor());
    // The ink is part of what a tile is drawn from, so new colours need new pictures.
    invalidate();
}

// The pointer

void View::pointerPressed(CGPoint point)
{
    const CGRect viewport = minimapGeometry().viewportRect();
    const double below = point.y / zoom() - viewport.minY();
    const bool takesViewport = !m_viewport->isHidden() && below >= 0 && below <= viewport.height();
    // Pressed 10 units below its top, the viewport is held there while it is dragged. A press
    // elsewhere takes it by its middle, which goes to the pointer once the drag begins.
    m_press = {point, takesViewport ? below : viewport.height() / 2};
}

void View::pointerDragged(CGPoint point)
{
    if (!m_press || m_lineCount < 1)
        return;
    const CGPoint way = point - m_press->at;
    m_press->dragged |= std::max(std::abs(way.x), std::abs(way.y)) >= dragDistance;
    if (m_press->dragged)
        scrollTo(minimapGeometry().firstLine(point.y / zoom() - m_press->grip));
}

void View::pointerReleased(CGPoint point)
{
    // Cleared before the callbacks, so `isDragging` is false for the scroll that follows a click.
    const std::optional<Press> press = std::exchange(m_press, {});
    if (!press || press->dragged || m_lineCount < 1)
        return;
    const double line = minimapGeometry().line(point.y / zoom());
    if (onClick)
        onClick(line);
    scrollTo(line - m_visibleLineCount / 2);
}

void View::scrollBy(double, double dy)
{
    if (m_lineCount > 0 && dy != 0)
        scrollTo(m_firstVisibleLine + dy / scrolledPointsPerLine);
}

void View::scrollTo(double line)
{
    if (onScroll)
        onScroll(minimapGeometry().clampedFirst(line));
}

// Screen readers

void View::setAccessibilityTitle(const QString& title)
{
    m_accessibilityTitle = title;
    Accessibility::changed(*this);
}

void View::setAccessibilityPlace(Place place)
{
    m_accessibilityPlace = place ? std::move(place) : plainPlace;
    Accessibility::changed(*this);
}

QString View::accessibilityText() const
{
    const double line = std::max(1.0, std::min(m_firstVisibleLine + 1, double(m_lineCount)));
    return m_accessibilityTitle + ", " + m_accessibilityPlace(qsizetype(line), m_lineCount);
}

}
