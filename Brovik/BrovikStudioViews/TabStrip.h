#pragma once

#include "BrovikStudioViews/StudioView.h"
#include "BrovikStudioViews/TabElement.h"

namespace BrovikKit::Studio {

/// What `TabBar` and `SideTabBar` share: one tab is selected, a wash follows the pointer, and a click or a screen
/// reader chooses a tab.
class TabStrip : public StudioControl {
public:
    /// 0 without tabs. It stays with the tabs that there are, and the host is not told when it has to move for that.
    int selectedIndex() const { return m_selectedIndex; }
    /// After people have chosen a tab.
    std::function<void(int index)> onSelect;

    /// As a click does.
    virtual void choose(int index) = 0;

protected:
    TabStrip(int selectedIndex, QWidget* parent);

    void setTabs(std::vector<QString> titles, std::vector<CGRect> frames);
    const std::vector<CGRect>& frames() const { return m_frames; }
    bool isTab(int index) const { return index >= 0 && index < std::ssize(m_frames); }
    std::optional<int> tabAt(CGPoint point) const;
    /// False when there is no such tab, or it is selected already.
    bool setSelectedIndex(int index);
    const CALayerPtr& hoverWash() const { return m_hoverWash; }

    virtual bool showsAsSelected(int index) const { return index == m_selectedIndex; }
    virtual CGRect washFrame(int index) const { return m_frames[index]; }
    /// What screen readers say after the title, if anything.
    virtual std::optional<QString> remark(int index) const = 0;

    void appearanceHook() override;

private:
    void hover(std::optional<int> index);
    Accessibility::Elements elements();

    void pointerPressed(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void pointerMoved(CGPoint point) override;
    void pointerExited() override;

    std::vector<QString> m_titles;
    std::vector<CGRect> m_frames;
    int m_selectedIndex;
    std::optional<int> m_hovered, m_pressed;
    const CALayerPtr m_hoverWash = addLayer("hoverWash");
    Accessibility::StableElements<QString, BrovikStudioTabElement> m_tabElements;
};

}
