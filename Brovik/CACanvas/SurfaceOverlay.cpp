/*
 * Keeps one shape layer for each mark and band of the overlay and reuses it by id from one overlay
 * to the next. `setOverlay` stores the lists, styles the layers and ends with `layoutOverlay`,
 * which alone depends on the viewport and can be run by itself when that changes. Highlighting is
 * a scale on a mark's layer, apart from its position, so the two do not disturb each other.
 */
#include "CACanvas/Surface.h"

namespace CAControls::Canvas {

namespace {

using Hosts = decltype(Surface::markHosts);

/// Gives each of the marks or bands a layer, and takes away those of all others. `update(layer, thing, isNew)`.
template <class Thing, class Update>
void host(const std::vector<Thing>& things, Hosts& hosts, CALayer& container, Update update)
{
    // Layers still wanted are moved back one by one; whatever is left in `unused` at the end
    // belongs to no thing and goes.
    Hosts unused = std::exchange(hosts, {});
    for (const Thing& thing : things) {
        // An unknown id yields an empty node, and inserting that does nothing; the lookup below
        // then creates a null pointer, which marks the thing as new. A repeated id finds the layer
        // of the first and restyles it.
        hosts.insert(unused.extract(thing.id));
        auto& layer = hosts[thing.id];
        const bool isNew = !layer;
        if (isNew)
            container.addSublayer(layer = std::make_shared<Quiet::ShapeLayer>());
        layer->setFill(thing.fill);
        layer->setStroke(thing.stroke);
        update(*layer, thing, isNew);
    }
    std::unordered_set<const CALayer*> leaving;
    for (const auto& [id, layer] : unused)
        leaving.insert(layer.get());
    if (!leaving.empty())
        container.removeSublayers([&](const CALayer& layer) { return leaving.contains(&layer); });
}

CAAnimationGroup entrance()
{
    return {
        .animations{CABasicAnimation{"transform.scale", 0.4, 1}, CABasicAnimation{"opacity", 0, 1}},
        .timing{.duration = Surface::entranceDuration, .timingFunction = CAMediaTimingFunction::easeIn()},
    };
}

CGAffineTransform markTransform(bool isHighlighted)
{
    const double scale = isHighlighted ? Surface::highlightScale : 1;
    return CGAffineTransform::scale(scale, scale);
}

}

void Surface::setOverlay(const Overlay& overlay)
{
    quietly([&] {
        marks = overlay.marks;
        host(marks, markHosts, *markContainer, [this](CAShapeLayer& layer, const Mark& mark, bool isNew) {
            const CGRect box = CGRect::around({}, {mark.size, mark.size});
            layer.setPath(mark.shape == MarkShape::square ? CGPath::rect(box) : CGPath::ellipse(box));
            layer.setTransform(markTransform(mark.id == highlightedMark));
            if (isNew && mark.entrance)
                layer.add(entrance(), "entrance");
        });
        // Otherwise a later mark with the same id would come up highlighted.
        if (highlightedMark && !markHosts.contains(*highlightedMark))
            highlightedMark.reset();

        bands = overlay.bands;
        host(bands, bandHosts, *bandContainer, [](CAShapeLayer& layer, const Band& band, bool) {
            // Final for bands in view space; for those in document space `layoutOverlay` replaces
            // the path below.
            layer.setPath(band.path);
            layer.setLine({.width = band.lineWidth, .dashes = band.lineDash});
        });
        layoutOverlay();
    });
}

void Surface::layoutOverlay()
{
    for (const Mark& mark : marks) {
        // Only the position follows the viewport, so marks keep their size at every scale.
        if (const auto found = markHosts.find(mark.id); found != markHosts.end())
            found->second->setPosition(viewport.viewPoint(mark.point));
    }
    for (const Band& band : bands) {
        if (const auto found = bandHosts.find(band.id); found != bandHosts.end() && band.space == BandSpace::document)
            found->second->setPath(band.path.transformed(viewport.transform()));
    }
}

void Surface::setHighlightedMark(std::optional<ID> id)
{
    // The id is kept even if it has no layer yet; if the next overlay brings that mark, it appears
    // highlighted.
    const std::optional<ID> old = std::exchange(highlightedMark, id);
    if (old == id)
        return;
    for (const std::optional<ID> changed : {old, id}) {
        const auto found = changed ? markHosts.find(*changed) : markHosts.end();
        if (found == markHosts.end())
            continue;
        CALayer& layer = *found->second;
        // Starts from what is on screen, so a change in the middle of a running one does not jump.
        const CABasicAnimation change{
            .keyPath = transformKey,
            .fromValue = layer.shownValue(transformKey),
            .toValue = markTransform(changed == id),
            .timing{.duration = highlightDuration, .timingFunction = CAMediaTimingFunction::easeInEaseOut()},
        };
        // The layer itself takes the end value, which is what shows once the animation is over.
        layer.setValue(transformKey, change.toValue);
        layer.add(change, "highlight");
    }
}

}
