#pragma once

#include "BrovikStudioViews/StudioView.h"
#include "Layers/CAShapeLayer.h"

namespace BrovikKit::Studio {

/// A round button with an "i", for showing more about something.
class InfoButton final : public StudioControl {
public:
    static constexpr int side = 24;

    InfoButton(const QString& accessibilityTitle, bool isExpanded, QWidget* parent = nullptr);

    std::function<void()> onPress;

    QString accessibilityTitle() const { return accessibleName(); }
    void setAccessibilityTitle(const QString& title) { Accessibility::setLabel(*this, title); }
    /// Whether what it stands for is shown. Only the host changes that.
    bool isExpanded() const { return m_isExpanded; }
    void setExpanded(bool isExpanded);

    QSize sizeHint() const override { return {side, side}; }

private:
    struct Pointer {
        bool isHovered = false;
        bool isPressed = false;
        double scale() const { return isPressed ? Motion::pressScale : isHovered ? Motion::hoverScale : 1; }
    };
    void follow(Pointer pointer);
    void press();

    void layoutHook() override;
    void appearanceHook() override;
    void pointerPressed(CGPoint point) override;
    void pointerReleased(CGPoint point) override;
    void pointerMoved(CGPoint point) override;
    void pointerExited() override;

    bool m_isExpanded;
    Pointer m_pointer;
    const std::shared_ptr<CAShapeLayer> m_wash = addLayer<CAShapeLayer>("wash");
    const CALayerPtr m_content = addLayer("content");
    const std::shared_ptr<CAShapeLayer> m_ring = addLayer<CAShapeLayer>("ring", m_content);
    const std::shared_ptr<CAShapeLayer> m_stem = addLayer<CAShapeLayer>("stem", m_content);
    const std::shared_ptr<CAShapeLayer> m_dot = addLayer<CAShapeLayer>("dot", m_content);
};

}
