/*
 * Draws one sheet and lets a replicator repeat it, so a single transform sets the gap between all
 * five, and the reveal pulls the stack apart by springing that transform back to rest.
 */
#include "VireruzuDaduRuvodu/Kit/Kit.h"
#include "VireruzuDaduRuvodu/Pieces.h"

namespace VireruzuDaduRuvodu {

/// Five translucent sheets, like a layer tree that is pulled apart.
Piece Pieces::layers(const Slot& slot)
{
    const auto [outer, face, w, h] = slot.container();
    const auto resting = CATransform3D::translation(0.04 * w, 0.14 * h);
    const auto exploded = CATransform3D::translation(0.06 * w, 0.26 * h);

    // The offset adds up: the fifth sheet lies four steps from the first, at 0.16w and 0.56h.
    const auto stack = addTo(*face, replicatorLayer(face->bounds(), 5, resting));
    stack->setInstanceOffsets(0, -0.12, 0.1, -0.08);
    const CGPath sheet = Kit::polygon({{0, 0}, {0.7 * w, 0}, {0.85 * w, 0.22 * h}, {0.15 * w, 0.22 * h}});
    stack->addSublayer(Kit::outline(sheet, slot.palette.paper, 1.5, slot.palette.cyan.withAlpha(0.55)));
    Kit::ambient(*stack, Kit::sway("transform.translation.y", 0, 5, 3));

    const auto layersReveal
        = [=] { Kit::reveal(*stack, Kit::spring("instanceTransform", exploded, resting, 60, 4), "explode"); };
    return {slot.item.id, outer, layersReveal};
}

}
