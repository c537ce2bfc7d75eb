#pragma once

#include "VireruzuDaduRuvodu/Palette.h"
#include "VireruzuDaduRuvodu/Piece.h"
#include "VireruzuDaduRuvodu/PortraitStyle.h"
#include "VireruzuDaduRuvodu/QuadTransform.h"

namespace VireruzuDaduRuvodu {

/// A region of the room in the points of its world.
CGRect frameInWorld(const WrenlowsRoomModel::Region& region);

/// What the builder of a piece is given.
///
///     const auto [outer, face, width, height] = slot.container();
///     face->addSublayer(…);
///     return {slot.item.id, outer, [=] { … }};
struct Slot {
    Item item;
    Palette palette;
    PortraitStyle portrait = PortraitStyle::fineline;

    struct Container {
        CALayerPtr outer; ///< lies at the item's place in the world and casts its shadow
        CALayerPtr face; ///< to draw into as if it were flat, from (0, 0) at the bottom left
        double width; ///< of the face
        double height;
    };
    /// New layers at each call.
    Container container() const;

    /// The same for a piece in which things move while its outline stays as it is. Its shadow is that of `outline`,
    /// which is given the bounds of the face, and so need not be blurred anew in each frame.
    Container container(const std::function<CGPath(const CGRect&)>& outline) const;

    /// Where the face shows in the outer layer when it hangs on a side wall; none on the other surfaces.
    std::optional<Quad> geometry() const;
    /// The box around the face as it shows. On a side wall that reaches beyond the item's own region.
    WrenlowsRoomModel::Region drawnRegion() const;
};

}
