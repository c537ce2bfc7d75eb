#pragma once

#include "BrovikStudioViews/TabStrip.h"
#include "Layers/CATextLayer.h"

namespace BrovikKit::Studio {

/// A row of titles. A line slides under the one that is selected.
class TabBar final : public TabStrip {
public:
    struct Item {
        QString title;
        bool isModified = false; ///< a dot follows the title
        bool operator==(const Item&) const = default;
    };
    using Items = std::vector<Item>;

    TabBar(Items items, int selectedIndex, QWidget* parent = nullptr);

    const Items& items() const { return m_items; }
    void setItems(Items items);
    /// What screen readers say for the dot.
    const QString& modifiedWord() const { return m_modifiedWord; }
    void setModifiedWord(const QString& word);

    /// Does not tell the host.
    void select(int index, bool animated);
    void choose(int index) override;

    static std::vector<CGRect> tabFrames(const Items& items);
    static double textWidth(const QString& title);
    double fittingWidth() const { return frames().empty() ? 0 : frames().back().maxX(); }
    QSize sizeHint() const override { return {int(fittingWidth()), int(Grid::tabHeight)}; }

private:
    struct Tab {
        std::shared_ptr<CATextLayer> label;
        CALayerPtr dot;
    };

    std::optional<QString> remark(int index) const override;
    void layoutHook() override;
    void appearanceHook() override;

    Items m_items;
    QString m_modifiedWord = "modified";
    const CALayerPtr m_underline = addLayer("underline");
    const CALayerPtr m_tabLayers = addLayer("tabs");
    std::vector<Tab> m_tabs;
};

}
