/*
 * Works out the zoom and shift that bring one region of the room close.
 */
#include "VireruzuDaduRuvodu/Camera.h"

#include "VireruzuDaduRuvodu/Slot.h"
#include "WrenlowsRoomModel/Room.h"

namespace VireruzuDaduRuvodu {

namespace Room = WrenlowsRoomModel::Room;

bool isLow(const WrenlowsRoomModel::Region& region)
{
    return region.midY() < 0.4;
}

CGAffineTransform cameraTransform(const WrenlowsRoomModel::Region& region)
{
    constexpr CGSize largest{1000, 540};
    constexpr double leastZoom = 1.15;
    constexpr double mostZoom = 3.4;

    const CGRect frame = frameInWorld(region);
    // The tighter side decides: a frame of 500 by 180 gives min(2, 3) = 2.
    const double zoom
        = std::clamp(std::min(largest.width / frame.width(), largest.height / frame.height()), leastZoom, mostZoom);
    const CGPoint target{Room::width / 2, isLow(region) ? 310.0 : 590.0};
    const CGPoint shift = target - frame.center() * zoom;
    // At zoom 2, x may run from -width to 0. A zoom above 1 keeps these bounds in order for
    // `std::clamp`.
    return {.a = zoom,
        .d = zoom,
        .tx = std::clamp(shift.x, (1 - zoom) * Room::width, 0.0),
        .ty = std::clamp(shift.y, (1 - zoom) * Room::height, 0.0)};
}

}
