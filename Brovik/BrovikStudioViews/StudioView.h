#pragma once

#include "BrovikCore/Accessibility/Accessibility.h"
#include "BrovikCore/Views/InteractiveView.h"
#include "BrovikStudioLayout/SpringAnimation.h"
#include "Layers/CATransaction.h"

namespace BrovikKit::Studio {

/// What the studio's views share. None of them changes its own size; each tells layouts what suits it.
template <class Base> class StudioView : public Base {
public:
    /// Without one, the view is light or dark as its surroundings are.
    std::optional<Appearance> studioAppearance() const { return m_appearance; }
    void setStudioAppearance(std::optional<Appearance> appearance)
    {
        m_appearance = appearance;
        this->appearanceHook();
    }

protected:
    using Base::Base;

    const Palette& colors() const { return this->studioPalette(m_appearance); }
    CGRect bounds() const { return {0, 0, double(this->width()), double(this->height())}; }

    /// A new layer above the others in the view, or in `parent`.
    template <class Layer = CALayer> std::shared_ptr<Layer> addLayer(const QString& name, CALayerPtr parent = {})
    {
        const auto layer = std::make_shared<Layer>();
        layer->setName(name);
        (parent ? parent : this->backingLayer())->addSublayer(layer);
        return layer;
    }

    void tellReaders()
    {
        if (this->isVisible())
            Accessibility::changed(*this);
    }

private:
    std::optional<Appearance> m_appearance;
};

/// One that answers to the pointer. It leaves the wheel to the views around it.
class StudioControl : public StudioView<Controls::InteractiveView> {
protected:
    using StudioView::StudioView;

    static constexpr double washDuration = 0.12; ///< seconds in which a wash follows the pointer

    /// Lets a value swing to where it has been set, unless people want no motion.
    static void spring(CALayer& layer, const KeyPath& path, double from, double to, const QString& key)
    {
        if (!Accessibility::reducesMotion())
            layer.add(animation(Spring::quick, path, from, to), key);
    }

    bool handlesScrolling() const override { return false; }
};

}
