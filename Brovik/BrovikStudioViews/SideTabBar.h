#pragma once

#include "BrovikStudioLayout/SideTabLayout.h"
#include "BrovikStudioViews/TabStrip.h"
#include "Layers/CATextLayer.h"

namespace BrovikKit::Studio {

/// A column of symbols beside a panel. The arrow keys and Ctrl+Tab go through them.
class SideTabBar final : public TabStrip {
public:
    struct Item {
        QString title; ///< for the tooltip and for screen readers
        QString symbolName;
        int badge = 0; ///< a count in the corner, from 1 on
        bool operator==(const Item&) const = default;
    };
    using Items = std::vector<Item>;
    using ContentPlacement = SideTabLayout::ContentPlacement;

    SideTabBar(Items items, int selectedIndex, ContentPlacement contentSide, QWidget* parent = nullptr);

    /// People have chosen the selected tab again. While the bar is collapsed, that calls `onSelect` instead.
    std::function<void(int index)> onReselect;

    const Items& items() const { return m_items; }
    void setItems(Items items);
    /// While the panel is put away, no tab shows as selected.
    bool isCollapsed() const { return m_isCollapsed; }
    void setCollapsed(bool isCollapsed);
    ContentPlacement contentSide() const { return m_contentSide; }
    void setContentSide(ContentPlacement side);
    /// Of all its measures.
    double textScale() const { return m_textScale; }
    void setTextScale(double scale);

    /// Does not tell the host.
    void select(int index) { setSelectedIndex(index); }
    void choose(int index) override;
    /// Chooses the tab so many further down, going round at the ends.
    void step(int tabs);

    QSize sizeHint() const override;

private:
    struct Tab {
        CALayerPtr symbol; ///< a colour, masked by the drawing
        CALayerPtr badge;
        std::shared_ptr<CATextLayer> count;
    };

    void rebuild();
    void layOutTab(int index);
    Platform::Font badgeFont() const;

    bool showsAsSelected(int index) const override { return !m_isCollapsed && index == selectedIndex(); }
    CGRect washFrame(int index) const override { return SideTabLayout::washFrame(frames()[index], m_textScale); }
    std::optional<QString> remark(int index) const override { return SideTabLayout::badgeText(m_items[index].badge); }
    void layoutHook() override;
    void appearanceHook() override;
    void keyPressEvent(QKeyEvent* event) override;
    bool event(QEvent* event) override;

    Items m_items;
    ContentPlacement m_contentSide;
    bool m_isCollapsed = false;
    double m_textScale = 1;
    const CALayerPtr m_chosenWash = addLayer("chosenWash");
    const CALayerPtr m_focusRing = addLayer("focusRing");
    const CALayerPtr m_hairline = addLayer("hairline");
    const CALayerPtr m_tabLayers = addLayer("tabs");
    std::vector<Tab> m_tabs;
};

}
