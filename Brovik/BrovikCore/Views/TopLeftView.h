#pragma once

#include "BrovikCore/Input/Observations.h"
#include "BrovikStudioTokens/Palette.h"
#include "Views/LayerView.h"

namespace BrovikKit::Controls {

/// The base of views that draw themselves with layers. Coordinates start at the top left corner and y grows downward,
/// in the view and in its layers.
///
/// Override `layoutHook` to place layers and `appearanceHook` to colour them.
class TopLeftView : public Platform::LayerView {
public:
    explicit TopLeftView(QWidget* parent = nullptr);

    /// Resizes the view and lays it out at once, even while it is hidden. (Qt's own `resize` waits until it is shown.)
    void setFrameSize(QSize size);

    /// Whether the view is drawn light on dark: as its palette is.
    virtual bool isDarkAppearance() const;
    /// The view's own wish, or else that of the desktop.
    virtual bool increasesContrast() const;
    std::optional<bool> brovikIncreasedContrast() const { return m_increasedContrast; }
    void setBrovikIncreasedContrast(std::optional<bool> increased);

    /// The framework's colours as they suit the view, or another appearance.
    const Studio::Palette& studioPalette(std::optional<Studio::Appearance> appearance = {}) const;

    /// Holds all that the view shows.
    const CALayerPtr& backingLayer() const { return root(); }

protected:
    /// Runs after each change of the size or of the number of pixels a point, and after each pass of Qt's layout.
    virtual void layoutHook() { }
    /// Runs whenever the view may have to look different: light, dark, or with more contrast.
    virtual void appearanceHook() { }

    /// The nearest place between two pixels, in points.
    double onPixel(double place) const { return std::round(place * devicePixelRatioF()) / devicePixelRatioF(); }

    void layoutLayers(CGSize size, double scale) override;
    void changeEvent(QEvent* event) override;
    bool event(QEvent* event) override;

private:
    std::optional<bool> m_increasedContrast;
    BrovikNotificationObservation m_displayOptions;
};

}
