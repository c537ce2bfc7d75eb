/*
 * Keeps the titles, the frames and the selection of a strip of tabs, and moves a wash under the
 * pointer. A change of tabs or selection is stored first, then drawn through the appearance hook,
 * then told to screen readers. Clicks and screen readers both end in choose, which the concrete
 * bar defines.
 */
#include "BrovikStudioViews/TabStrip.h"

#include "BrovikStudioLayout/SideTabLayout.h"
#include "LayerKit/Motion.h"

namespace BrovikKit::Studio {

TabStrip::TabStrip(int selectedIndex, QWidget* parent)
    : StudioControl(parent)
    , m_selectedIndex(selectedIndex)
{
    m_hoverWash->setOpacity(0);
    Accessibility::setRole(*this, QAccessible::PageTabList);
    Accessibility::setElements(*this, [this] { return elements(); });
}

void TabStrip::setTabs(std::vector<QString> titles, std::vector<CGRect> frames)
{
    if (titles != m_titles)
        m_hovered = m_pressed = std::nullopt; // those numbers would mean other tabs now
    m_titles = std::move(titles);
    m_frames = std::move(frames);
    // With three tabs left, a selected index of 5 becomes 2; with none, the minimum is -1 and the
    // result 0.
    m_selectedIndex = std::max(std::min(m_selectedIndex, int(m_frames.size()) - 1), 0);
    appearanceHook();
    updateGeometry();
    tellReaders();
}

std::optional<int> TabStrip::tabAt(CGPoint point) const
{
    return SideTabLayout::tabIndex(m_frames, point);
}

bool TabStrip::setSelectedIndex(int index)
{
    if (!isTab(index) || index == m_selectedIndex)
        return false;
    m_selectedIndex = index;
    appearanceHook();
    tellReaders();
    return true;
}

void TabStrip::appearanceHook()
{
    Platform::LayerKit::quietly([this] {
        m_hoverWash->setBackgroundColor(colors().hover.cgColor());
        if (m_hovered)
            m_hoverWash->setFrame(washFrame(*m_hovered));
    });
    // Runs again for the same tab, because the wash has to vanish if that tab now shows as
    // selected.
    hover(m_hovered);
}

void TabStrip::hover(std::optional<int> index)
{
    const CATransaction fade{{.animationDuration = washDuration}};
    m_hovered = index;
    const bool shows = index && !showsAsSelected(*index);
    if (shows) {
        // A wash that is invisible on screen jumps to the tab and fades in there; one still
        // visible glides over from its last tab.
        const bool isUnseen = m_hoverWash->shownValue("opacity").valueOr(0.0) == 0;
        const CATransaction glide{{.disableActions = isUnseen}};
        m_hoverWash->setFrame(washFrame(*index));
    }
    m_hoverWash->setOpacity(shows ? 1 : 0);
}

void TabStrip::pointerPressed(CGPoint point)
{
    m_pressed = tabAt(point);
}

void TabStrip::pointerReleased(CGPoint point)
{
    // The press is forgotten before choose runs, and counts only if the release is on the same
    // tab.
    if (const std::optional<int> pressed = std::exchange(m_pressed, {}); pressed && pressed == tabAt(point))
        choose(*pressed);
}

void TabStrip::pointerMoved(CGPoint point)
{
    hover(tabAt(point));
}

void TabStrip::pointerExited()
{
    StudioControl::pointerExited();
    m_pressed.reset();
    hover({});
}

Accessibility::Elements TabStrip::elements()
{
    const auto configure = [this](BrovikStudioTabElement& element, int index) {
        const std::optional<QString> more = remark(index);
        element.frame = m_frames[index];
        element.configure(more ? m_titles[index] + ", " + *more : m_titles[index], showsAsSelected(index),
            [bar = QPointer(this), title = m_titles[index], index] {
                // A reader may press an element after the bar is gone or its tabs have changed, so
                // the index must still carry the same title.
                if (bar && bar->isTab(index) && bar->m_titles[index] == title)
                    bar->choose(index);
            });
    };
    const auto tabs = m_tabElements.elements(
        m_titles, [this](int) { return std::make_shared<BrovikStudioTabElement>(*this); }, configure);
    return {tabs.begin(), tabs.end()};
}

}
