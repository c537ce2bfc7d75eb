/*
 * Takes a snapshot of a layer tree as a flat list of paths, values and emitter cells, and names
 * the first difference between two such snapshots. The constructor walks the tree from the root,
 * parents before children and masks last, and copies what it finds, so a snapshot stays valid when
 * the scene moves on. Numbers are compared with some tolerance, other values exactly.
 */
#pragma once

#include "Layers/CAEmitterLayer.h"

namespace Orvane {

/// What a tree at rest looks like, layer by layer. Layers that do not show are left out, and what loops for ever counts
/// by its model, so that two moments can be compared.
class Looks {
public:
    explicit Looks(const CALayer& root) { collect(root, "root"); }

    /// The first thing in which `other` differs, or nothing.
    QString difference(const Looks& other) const
    {
        // The common part is compared first, because a changed layer says more than a changed
        // count. When a layer is missing in the middle, the paths of the pair differ, and the
        // message names both.
        for (std::size_t i = 0; i < std::min(m_layers.size(), other.m_layers.size()); ++i) {
            const Layer &a = m_layers[i], &b = other.m_layers[i];
            if (a.cells != b.cells)
                return "the cells of " + a.path;
            // Both sides are searched, since a property that is set on one side alone appears
            // among the entries of that side only.
            for (const Layer* side : {&a, &b}) {
                for (const LayerValues::Entry& entry : side->values.entries()) {
                    const LayerPropertyInfo& property = *entry.property;
                    // The cells have been compared as a whole above, so their property is left out
                    // here.
                    if (&property != &CAEmitterLayer::emitterCellsKey
                        && !isNear(a.values.value(property), b.values.value(property)))
                        return property.name + " of " + a.path + (a.path == b.path ? "" : ", now " + b.path);
                }
            }
        }
        if (m_layers.size() != other.m_layers.size())
            return QString::number(m_layers.size()) + " layers show, then " + QString::number(other.m_layers.size());
        return {};
    }

private:
    struct Layer {
        QString path;
        LayerValues values;
        std::vector<CAEmitterCell> cells;
    };

    void collect(const CALayer& layer, const QString& path)
    {
        // One animation without end is enough to make the shown values depend on the moment of the
        // snapshot.
        const bool loops = std::ranges::any_of(layer.animationKeys(), [&](const QString& key) {
            const CAMediaTiming& timing = layer.animation(key)->timing();
            return std::isinf(timing.repeatCount) || std::isinf(timing.repeatDuration);
        });
        // Without a presentation the model has to do, as it does for a layer that loops.
        const LayerValues values = loops ? layer.values() : layer.presentation().value_or(layer.values());
        // Returning here drops the children and the mask as well, since nothing below a hidden
        // layer can show.
        if (values.get(CALayer::hiddenKey) || values.get(CALayer::opacityKey) == 0)
            return;
        const auto* emitter = dynamic_cast<const CAEmitterLayer*>(&layer);
        m_layers.push_back({path, values, emitter ? emitter->cells() : std::vector<CAEmitterCell>()});
        // The index also counts children that turn out to be hidden, so the path of a layer does
        // not change when a sibling disappears.
        for (int index = 0; const CALayerPtr& child : layer.sublayers())
            collect(*child, path + '/' + QString::number(index++) + child->name());
        if (layer.mask())
            collect(*layer.mask(), path + "/mask");
    }

    static bool isNear(const LayerValue& a, const LayerValue& b)
    {
        // Values of different kinds are never near, even if their numbers agree.
        if (a.index() != b.index())
            return false;
        const auto first = numbersOf(a), second = numbersOf(b);
        // The tolerance is 0.005 for numbers up to 10 and grows in proportion beyond. At 200 it is
        // 0.005 * 20 = 0.1.
        const auto near = [](double x, double y) { return std::abs(x - y) <= 0.005 * std::max(1.0, std::abs(x) / 10); };
        return first.empty() ? a == b : std::ranges::equal(first, second, near);
    }

    // Turns a value into the numbers to be compared with tolerance. An empty result tells isNear
    // to compare the values exactly.
    static std::vector<double> numbersOf(const LayerValueChoice& value)
    {
        if (const auto* number = std::get_if<double>(&value))
            return {*number};
        if (const auto* point = std::get_if<CGPoint>(&value))
            return {point->x, point->y};
        if (const auto* rect = std::get_if<CGRect>(&value))
            return {rect->minX(), rect->minY(), rect->width(), rect->height()};
        if (const auto* color = std::get_if<CGColor>(&value))
            return {color->red, color->green, color->blue, color->alpha};
        if (const auto* t = std::get_if<CATransform3D>(&value))
            return {t->m11, t->m12, t->m13, t->m21, t->m22, t->m23, t->m34, t->m41, t->m42, t->m43};
        return {};
    }

    std::vector<Layer> m_layers;
};

}
