/*
 * Brings the different causes of a new look or a new layout together in two hooks. Palette, style,
 * desktop settings and the view's own contrast wish lead to appearanceHook; layer layout and Qt's
 * layout requests lead to layoutHook. In the event handlers the base class goes first, so a hook
 * finds its work done.
 */
#include "BrovikCore/Views/TopLeftView.h"

#include "BrovikCore/Drawing/Colors.h"
#include "Views/DesktopSettings.h"

#include <QCoreApplication>
#include <QResizeEvent>

namespace BrovikKit::Controls {

TopLeftView::TopLeftView(QWidget* parent)
    : LayerView(std::make_shared<CALayer>(), parent)
    , m_displayOptions(Platform::DesktopSettings::changed, [this](auto&) { appearanceHook(); })
{
    backingLayer()->setGeometryFlipped(true);
}

void TopLeftView::setFrameSize(QSize size)
{
    const QSize old = this->size();
    resize(size);
    // Qt marks the resize of a hidden widget as pending and sends the event on showing. Clearing
    // the mark first keeps that event from coming a second time.
    if (testAttribute(Qt::WA_PendingResizeEvent)) {
        setAttribute(Qt::WA_PendingResizeEvent, false);
        QResizeEvent event(this->size(), old);
        QCoreApplication::sendEvent(this, &event);
    }
}

bool TopLeftView::isDarkAppearance() const
{
    return isDark(palette());
}

bool TopLeftView::increasesContrast() const
{
    return m_increasedContrast.value_or(Platform::DesktopSettings::current().increasesContrast);
}

void TopLeftView::setBrovikIncreasedContrast(std::optional<bool> increased)
{
    // Compares the wish, not its effect: going from none to false runs the hook even if the
    // desktop asks for no more contrast.
    if (m_increasedContrast == increased)
        return;
    m_increasedContrast = increased;
    appearanceHook();
}

const Studio::Palette& TopLeftView::studioPalette(std::optional<Studio::Appearance> appearance) const
{
    using enum Studio::Appearance;
    return Studio::Palette::resolve(appearance.value_or(isDarkAppearance() ? dark : light), increasesContrast());
}

void TopLeftView::layoutLayers(CGSize size, double scale)
{
    LayerView::layoutLayers(size, scale);
    layoutHook();
}

void TopLeftView::changeEvent(QEvent* event)
{
    LayerView::changeEvent(event);
    if (event->type() == QEvent::PaletteChange || event->type() == QEvent::StyleChange)
        appearanceHook();
}

bool TopLeftView::event(QEvent* event)
{
    const bool isHandled = LayerView::event(event);
    if (event->type() == QEvent::LayoutRequest)
        layoutHook();
    return isHandled;
}

}
