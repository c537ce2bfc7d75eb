#pragma once

#include "Core/Task.h"
#include "Layers/CAGradientLayer.h"
#include "Layers/CAShapeLayer.h"

namespace BrovikKit::Tree {

/// A light that points at one row: a bar at its left, and a bright band that sweeps once through the letters of its
/// title and leaves them tinted. Nothing but the letters is covered, so it suits whatever the row stands on.
class Shine {
public:
    Shine();
    Shine(const Shine&) = delete;
    Shine& operator=(const Shine&) = delete;

    /// To be added to a layer whose y runs down.
    const CALayerPtr& root() const { return m_root; }
    /// Where the title shines; empty while hidden.
    const CGRect& box() const { return m_box; }
    bool isFadingOut() const { return m_fadeOut.isRunning(); }

    void setColor(const CGColor& color);

    /// `line` is the title as it is drawn in `textRect`, `baseline` below the top of the row.
    void show(const Platform::StyledText& line, double baseline, const CGRect& textRect, const CGRect& rowRect);
    /// Lets a fade run to its end.
    void hide();

    /// Sweeps and comes to rest; when `still`, it rests at once.
    void play(bool still);
    void fadeOut(bool quickly);
    /// Ends all motion.
    void stop();

private:
    void hideNow();

    const CALayerPtr m_root = std::make_shared<CALayer>();
    const CALayerPtr m_bar = std::make_shared<CALayer>();
    const CALayerPtr m_window = std::make_shared<CALayer>(); ///< around the title
    const std::shared_ptr<CAGradientLayer> m_gradient = std::make_shared<CAGradientLayer>();
    const std::shared_ptr<CAShapeLayer> m_label = std::make_shared<CAShapeLayer>(); ///< the window's mask
    CGRect m_box;
    Platform::StyledText m_shownLine;
    double m_baseline = 0;
    Platform::TaskHolder m_fadeOut;
};

}
