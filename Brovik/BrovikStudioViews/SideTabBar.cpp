#include "BrovikStudioViews/SideTabBar.h"

#include "BrovikCore/Drawing/Fonts.h"
#include "Views/PlainText.h"
#include "Views/Symbol.h"

#include <QKeyEvent>
#include <QToolTip>

namespace BrovikKit::Studio {

namespace {

constexpr int usualHeight = 320;
constexpr double symbolMargin = 2;
constexpr double badgeSize = 10;

/// None for an unknown name.
CGImage symbolContents(const QString& name, CGSize size, double scale)
{
    const Platform::Symbol* const symbol = Platform::Symbol::named(name);
    if (!symbol)
        return {};
    return CGContext::latePicture(size, scale, [=](CGContext& context) {
        symbol->draw(context, {{}, size}, CGColor::black());
    });
}

}

SideTabBar::SideTabBar(Items items, int selectedIndex, ContentPlacement contentSide, QWidget* parent)
    : TabStrip(selectedIndex, parent)
    , m_items(std::move(items))
    , m_contentSide(contentSide)
{
    backingLayer()->insertBelow(m_chosenWash, hoverWash());
    for (const CALayerPtr& layer : {m_chosenWash, hoverWash(), m_focusRing})
        layer->setCornerRadius(Grid::smallCornerRadius);
    setFocusPolicy(Qt::StrongFocus);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    rebuild();
    setFrameSize({int(SideTabLayout::barWidth), usualHeight});
}

QSize SideTabBar::sizeHint() const
{
    const double bottom = frames().empty() ? 0 : frames().back().maxY() + SideTabLayout::cellInset(m_textScale);
    return {int(SideTabLayout::cellSide(m_textScale)), int(bottom)};
}

void SideTabBar::setItems(Items items)
{
    if (std::exchange(m_items, items) != items)
        rebuild();
}

void SideTabBar::setTextScale(double scale)
{
    if (std::exchange(m_textScale, scale) != scale)
        rebuild();
}

void SideTabBar::setCollapsed(bool isCollapsed)
{
    m_isCollapsed = isCollapsed;
    appearanceHook();
    tellReaders();
}

void SideTabBar::setContentSide(ContentPlacement side)
{
    m_contentSide = side;
    layoutHook();
}

void SideTabBar::choose(int index)
{
    if (!isTab(index))
        return;
    const auto& tell = setSelectedIndex(index) || m_isCollapsed ? onSelect : onReselect;
    if (tell)
        tell(index);
}

void SideTabBar::step(int tabs)
{
    if (const auto index = SideTabLayout::steppedIndex(selectedIndex(), tabs, int(m_items.size())))
        choose(*index);
}

void SideTabBar::rebuild()
{
    m_tabLayers->removeAllSublayers();
    m_tabs.clear();
    std::vector<QString> titles;
    for (const Item& item : m_items) {
        titles.push_back(item.title);
        const CALayerPtr symbol = addLayer("symbol", m_tabLayers), badge = addLayer("badge", m_tabLayers);
        symbol->setMask(std::make_shared<CALayer>());
        symbol->mask()->setContentsGravity(ContentsGravity::resizeAspect);
        badge->setHidden(item.badge < 1);
        m_tabs.push_back({symbol, badge, addLayer<CATextLayer>("count", badge)});
        m_tabs.back().count->setWrapped(false);
    }
    setTabs(std::move(titles), SideTabLayout::tabFrames(int(m_items.size()), m_textScale));
}

Platform::Font SideTabBar::badgeFont() const
{
    return Fonts::system(badgeSize * std::max(m_textScale, 0.0), QFont::DemiBold);
}

void SideTabBar::appearanceHook()
{
    TabStrip::appearanceHook();
    const CATransaction quiet{{.disableActions = true}};
    const Palette& tones = colors();
    m_hairline->setBackgroundColor(tones.hairline.cgColor());
    m_chosenWash->setBackgroundColor(tones.selection.cgColor());
    m_focusRing->setBorder(Grid::focusRingWidth, tones.accent.cgColor());
    for (int i = 0; i < std::ssize(m_tabs); ++i) {
        m_tabs[i].symbol->setBackgroundColor((showsAsSelected(i) ? tones.text : tones.dim).cgColor());
        m_tabs[i].badge->setBackgroundColor(tones.dim.cgColor());
        m_tabs[i].count->setString(
            {remark(i).value_or(""), badgeFont(), tones.surface.cgColor(), Platform::TextAlignment::center});
    }
    layoutHook();
}

void SideTabBar::layoutHook()
{
    const CATransaction quiet{{.disableActions = true}};
    m_hairline->setFrame(SideTabLayout::hairlineFrame(m_contentSide, bounds()));
    m_chosenWash->setHidden(m_tabs.empty() || m_isCollapsed);
    m_focusRing->setHidden(m_tabs.empty() || !hasFocus());
    if (m_tabs.empty())
        return;
    m_chosenWash->setFrame(washFrame(selectedIndex()));
    m_focusRing->setFrame(m_chosenWash->frame());
    for (int i = 0; i < std::ssize(m_tabs); ++i)
        layOutTab(i);
}

void SideTabBar::layOutTab(int index)
{
    const auto& [symbol, badge, count] = m_tabs[index];
    const CGRect& cell = frames()[index];
    const double scale = devicePixelRatioF();
    symbol->setFrame(CGRect::around(cell.center(), SideTabLayout::symbolSize(m_textScale)).inset(-symbolMargin));
    CALayer& mask = *symbol->mask();
    if (!mask.contents() || mask.contentsScale() != scale) {
        mask.setFrame(symbol->bounds());
        mask.setContents(symbolContents(m_items[index].symbolName, symbol->bounds().size, scale));
        mask.setContentsScale(scale);
    }

    const Platform::Font font = badgeFont();
    badge->setFrame(
        SideTabLayout::badgeFrame(m_contentSide, cell, lineWidth(count->string().text(), font), m_textScale));
    const CGRect pill = badge->bounds();
    badge->setCornerRadius(pill.height() / 2);
    count->setFrame(CGRect::around(pill.center(), {pill.width(), font.lineHeight()}));
    count->setContentsScale(scale);
}

void SideTabBar::keyPressEvent(QKeyEvent* event)
{
    using enum Platform::KeyPosition;
    const Platform::KeyPress key = *Platform::KeyPress::from(*event);
    if (key.character == Platform::KeyCharacter::up)
        step(-1);
    else if (key.character == Platform::KeyCharacter::down)
        step(1);
    else if (key.position == tab && key.modifiers.control)
        step(key.modifiers.shift ? -1 : 1);
    else
        TabStrip::keyPressEvent(event);
}

bool SideTabBar::event(QEvent* event)
{
    if (event->type() == QEvent::FocusIn || event->type() == QEvent::FocusOut)
        layoutHook();
    if (event->type() != QEvent::ToolTip)
        return TabStrip::event(event);
    const auto& help = static_cast<const QHelpEvent&>(*event);
    if (const std::optional<int> index = tabAt(CGPoint(help.x(), help.y()))) {
        QToolTip::showText(
            help.globalPos(), Platform::plainToolTip(m_items[*index].title), this, QRectF(frames()[*index]).toRect());
    } else {
        QToolTip::hideText();
    }
    return true;
}

}
