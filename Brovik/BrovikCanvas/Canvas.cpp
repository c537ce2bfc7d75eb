/*
 * Ties the view to its surface, its cursor and what screen readers find on it. The surface follows
 * the view's size and pixel ratio through the layout and appearance hooks. Elements go out through
 * setElements, which has rebuildElementNodes make or reuse a node for each id. An action on a node
 * comes back through deliver, is checked against the nodes of that moment, and goes into a stream
 * for the host.
 */
#include "BrovikCanvas/Canvas.h"

#include "BrovikCore/Controls/Native.h"
#include "Views/Symbol.h"

#include <QCursor>

namespace BrovikKit {

std::optional<QCursor> CanvasValues::platformCursor(Cursor cursor)
{
    switch (cursor) {
    case Cursor::arrow:
        break;
    case Cursor::openHand:
        return Qt::OpenHandCursor;
    case Cursor::closedHand:
        return Qt::ClosedHandCursor;
    case Cursor::resizeHorizontal:
        return Qt::SizeHorCursor;
    case Cursor::resizeVertical:
        return Qt::SizeVerCursor;
    case Cursor::resizeDiagonalDown:
        return Qt::SizeFDiagCursor;
    case Cursor::resizeDiagonalUp:
        return Qt::SizeBDiagCursor;
    case Cursor::rotate:
        static const auto* const drawn = new QCursor(Platform::symbolCursor("arrow.triangle.2.circlepath"));
        return *drawn; // never deleted: a cursor cannot go after the application
    }
    return {};
}

Canvas::Canvas(QWidget* parent)
    : TopLeftView(parent)
{
    setFocusPolicy(Qt::StrongFocus);
    setMouseTracking(true);
    setTabletTracking(true);
    backingLayer()->addSublayer(m_surface);
    syncDisplayScale();
    // Both callbacks read m_elementNodes through this when they are called, so the destructor has
    // to take them back.
    Accessibility::setElements(
        *this, [this] { return Accessibility::Elements(m_elementNodes.begin(), m_elementNodes.end()); });
    Accessibility::describe(*this, [this](Accessibility::Description& description) {
        if (!m_elementNodes.empty())
            description.role = QAccessible::Grouping;
    });
}

Canvas::~Canvas()
{
    // Goes before the streams finish, so that a press still open gets its cancelled.
    cancelPress();
    m_samples.finish();
    m_navigation.finish();
    m_keys.finish();
    m_commands.finish();
    m_elementActions.finish();
    Accessibility::setElements(*this, {});
    Accessibility::describe(*this, {});
}

void Canvas::layoutHook()
{
    m_surface->setFrame(CGRect(0, 0, width(), height()));
    syncDisplayScale();
}

void Canvas::appearanceHook()
{
    syncDisplayScale();
}

void Canvas::syncDisplayScale()
{
    const double scale = devicePixelRatioF();
    if (std::exchange(m_surface->displayScale, scale) != scale)
        m_surface->rerenderBitmaps();
}

Canvas::Hit Canvas::hit(CGPoint point) const
{
    // Marks win over items, and just the first of them is told; of items, the whole list.
    if (const auto marks = m_surface->markHits(point); !marks.empty())
        return CanvasValues::MarkHit{marks.front()};
    if (auto items = m_surface->itemHits(point); !items.empty())
        return CanvasValues::ItemsHit{std::move(items)};
    return {};
}

void Canvas::setCursor(Cursor cursor)
{
    if (std::exchange(m_cursor, cursor) != cursor)
        QWidget::setCursor(platformCursor(cursor).value_or(Qt::ArrowCursor));
}

void Canvas::moveKeyFocus(bool backward)
{
    if (isVisible())
        focusNextPrevChild(!backward);
}

// For screen readers

void Canvas::setElements(std::vector<Element> elements)
{
    // The old list is compared with the new one, already in m_elements by then, so setting equal
    // elements does not disturb readers.
    if (std::exchange(m_elements, std::move(elements)) != m_elements)
        rebuildElementNodes();
}

void Canvas::rebuildElementNodes()
{
    const auto before = std::exchange(m_elementNodes, {});
    std::unordered_map<std::uint64_t, std::shared_ptr<ElementNode>> known;
    for (const auto& node : before)
        known[node->element().id] = node;
    std::unordered_set<std::uint64_t> published;
    for (const Element& element : m_elements) {
        // The label is tested first, so an element without one does not use up its id: of id 1
        // with a blank label and then id 1 named Box, Box is published.
        if (element.label.trimmed().isEmpty() || !published.insert(element.id).second)
            continue;
        std::shared_ptr<ElementNode>& node = known[element.id];
        if (!node)
            node = std::make_shared<ElementNode>(*this, [this](ElementAction action) { return deliver(action); });
        node->setElement(element);
        m_elementNodes.push_back(node);
    }
    // Compares pointers: a node come, gone or moved in order is a new layout, while a new label or
    // frame on the same nodes is not.
    if (m_elementNodes != before)
        Native::postLayoutChanged(*this);
    else
        Accessibility::changed(*this); // readers here keep what they were told until they hear otherwise
}

bool Canvas::deliver(ElementAction action)
{
    // A reader may act on a node whose id has gone or is now disabled: both answer false and send
    // nothing.
    const auto node = std::ranges::find(m_elementNodes, action.id, [](const auto& node) { return node->element().id; });
    if (node == m_elementNodes.end() || !(*node)->element().allows(action.action))
        return false;
    m_elementActions.send(action);
    return true;
}

}
