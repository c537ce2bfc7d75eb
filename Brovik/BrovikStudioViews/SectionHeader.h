#pragma once

#include "BrovikStudioHierarchy/Hierarchy.h"
#include "BrovikStudioViews/StudioView.h"
#include "Layers/CAShapeLayer.h"
#include "Layers/CATextLayer.h"

namespace BrovikKit::Studio {

/// The row above a group that opens and closes: its title, and a chevron that turns. The host shows and hides the
/// group.
class SectionHeader final : public StudioControl {
public:
    /// A part of a panel has sections.
    enum class Level { part, section };
    /// What screen readers say after the title.
    struct StateWords {
        QString expanded = "expanded";
        QString collapsed = "collapsed";
    };

    SectionHeader(const QString& title, Level level, bool isOpen, QWidget* parent = nullptr);

    /// After people have opened or closed it.
    std::function<void(bool isOpen)> onToggle;

    bool isOpen() const { return m_isOpen; }
    /// Does not tell the host.
    void setOpen(bool isOpen, bool animated);
    /// As a click does.
    void toggle();

    Level level() const { return m_level; }
    bool isHovered() const { return m_isHovered; }
    const QString& title() const { return m_title; }
    void setTitle(const QString& title);
    double textScale() const { return m_textScale; }
    void setTextScale(double scale);
    /// At both ends of the row.
    double margin() const { return m_margin; }
    void setMargin(double margin);
    const StateWords& stateWords() const { return m_stateWords; }
    void setStateWords(const StateWords& words);

    /// Closed, the chevron points along the row; turned by this angle it points down.
    static double chevronAngle(bool isOpen, bool rightToLeft);
    QSize sizeHint() const override;

private:
    void setHovered(bool isHovered);

    void layoutHook() override;
    void appearanceHook() override;
    void pointerPressed(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void pointerMoved(CGPoint point) override;
    void pointerExited() override;
    void changeEvent(QEvent* event) override;

    const Level m_level;
    QString m_title;
    bool m_isOpen;
    double m_textScale = 1;
    double m_margin = Grid::padding;
    StateWords m_stateWords;
    bool m_isHovered = false;
    bool m_isPressed = false;
    const CALayerPtr m_wash = addLayer("wash");
    const CALayerPtr m_hairline = addLayer("hairline");
    const std::shared_ptr<CATextLayer> m_label = addLayer<CATextLayer>("label");
    const std::shared_ptr<CAShapeLayer> m_chevron = addLayer<CAShapeLayer>("chevron");
};

const Hierarchy::Spec& spec(SectionHeader::Level level);
double height(SectionHeader::Level level, double textScale);

}
