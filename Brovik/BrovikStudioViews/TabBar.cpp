/*
 * Draws a row of titled tabs with one label layer and one dot layer per item, kept in the same
 * order as the items and the frames in the base class. New items and new selections both pass
 * through the base class, which calls the appearance hook; that recolours the layers and then lays
 * them out. The underline is thus already in its new place when an animation of it is added.
 */
#include "BrovikStudioViews/TabBar.h"

#include "BrovikCore/Drawing/Fonts.h"
#include "BrovikStudioHierarchy/Hierarchy.h"
#include "BrovikStudioLayout/TabLayout.h"

namespace BrovikKit::Studio {

namespace {

constexpr int usualWidth = 320;

Platform::Font tabFont()
{
    const Hierarchy::Spec& look = spec(Hierarchy::Level::content);
    return Fonts::system(look.size, QFont::Weight(look.weight));
}

}

TabBar::TabBar(Items items, int selectedIndex, QWidget* parent)
    : TabStrip(selectedIndex, parent)
{
    setItems(std::move(items));
    setSizePolicy(QSizePolicy::Preferred, QSizePolicy::Fixed);
    setFrameSize({usualWidth, int(Grid::tabHeight)});
}

double TabBar::textWidth(const QString& title)
{
    return lineWidth(title, tabFont());
}

std::vector<CGRect> TabBar::tabFrames(const Items& items)
{
    std::vector<double> widths;
    for (const Item& item : items)
        widths.push_back(TabLayout::tabWidth(textWidth(item.title), item.isModified));
    return TabLayout::tabFrames(widths);
}

void TabBar::setItems(Items items)
{
    m_items = std::move(items);
    m_tabLayers->removeAllSublayers();
    m_tabs.clear();
    std::vector<QString> titles;
    for (const Item& item : m_items) {
        titles.push_back(item.title);
        m_tabs.push_back({addLayer<CATextLayer>("label", m_tabLayers), addLayer("dot", m_tabLayers)});
        m_tabs.back().label->setTruncated(true);
        m_tabs.back().dot->setCornerRadius(TabLayout::dotSize / 2);
        m_tabs.back().dot->setHidden(!item.isModified);
    }
    // Comes last, because it runs the appearance hook, which needs m_items, m_tabs and the new
    // frames to match.
    setTabs(std::move(titles), tabFrames(m_items));
}

void TabBar::setModifiedWord(const QString& word)
{
    m_modifiedWord = word;
    tellReaders();
}

std::optional<QString> TabBar::remark(int index) const
{
    return m_items[index].isModified ? std::optional(m_modifiedWord) : std::nullopt;
}

void TabBar::select(int index, bool animated)
{
    // Read before the selection changes, since setSelectedIndex already moves the underline by way
    // of the hooks.
    const CGRect from = m_underline->frame();
    if (!setSelectedIndex(index))
        return;
    // Ends a slide still under way, so that a selection without animation shows at once.
    m_underline->removeAllAnimations();
    if (!animated)
        return;
    const CGRect to = m_underline->frame();
    // An underline from 10 to 50 that goes to 70 to 130 slides its middle from 30 to 100 and
    // stretches from 40 to 60.
    spring(*m_underline, "position.x", from.midX(), to.midX(), "slide");
    spring(*m_underline, "bounds.size.width", from.width(), to.width(), "stretch");
}

void TabBar::choose(int index)
{
    // Choosing the selected tab again is ignored, so a click on it does not reach onSelect.
    if (!isTab(index) || index == selectedIndex())
        return;
    select(index, true);
    if (onSelect)
        onSelect(index);
}

void TabBar::appearanceHook()
{
    TabStrip::appearanceHook();
    const CATransaction quiet{{.disableActions = true}};
    m_underline->setBackgroundColor(colors().text.cgColor());
    for (int i = 0; i < std::ssize(m_tabs); ++i) {
        const Tone& ink = showsAsSelected(i) ? colors().text : colors().dim;
        m_tabs[i].label->setString({m_items[i].title, tabFont(), ink.cgColor()});
        m_tabs[i].dot->setBackgroundColor(colors().failure.cgColor());
    }
    layoutHook();
}

void TabBar::layoutHook()
{
    using TabLayout::dotSize;
    const CATransaction quiet{{.disableActions = true}};
    const double line = TypeScale::lineHeight(tabFont().size);
    // Without tabs the loop sets no frame, and the underline would stay where it last was.
    m_underline->setHidden(m_tabs.empty());
    for (int i = 0; i < std::ssize(m_tabs); ++i) {
        const CGRect& tab = frames()[i];
        const CGRect underline = TabLayout::underlineFrame(tab, textWidth(m_items[i].title));
        m_tabs[i].label->setFrame({underline.minX(), tab.midY() - line / 2, underline.width(), line});
        m_tabs[i].label->setContentsScale(devicePixelRatioF());
        m_tabs[i].dot->setFrame({underline.maxX() + Grid::gap, tab.midY() - dotSize / 2, dotSize, dotSize});
        if (i == selectedIndex())
            m_underline->setFrame(underline);
    }
}

}
