/*
 * Turns an item's region into the layers a piece is drawn in. The outer layer keeps the upright
 * frame and the shadow, while the face inside it is distorted to fit a side wall when geometry
 * yields a quad. drawnRegion takes its box from the same quad, so it agrees with what container
 * shows.
 */
#include "VireruzuDaduRuvodu/Slot.h"

#include "LayerKit/Makers.h"
#include "WrenlowsRoomModel/Room.h"

namespace VireruzuDaduRuvodu {

namespace Room = WrenlowsRoomModel::Room;
using Surface = Item::Surface;

namespace {

/// Where a side wall begins and ends, `distance` points from the edge of the world.
struct WallSpan {
    double floor;
    double ceiling;

    static WallSpan at(double distance)
    {
        // Runs from 0 at the edge of the world to 1 at the back wall. The right wall is measured
        // by the same width, so both must be equally wide.
        const double depth = distance / (Room::backLeft * Room::width);
        return {Room::height * std::lerp(Room::sideFloor, Room::backBottom, depth),
            Room::height * std::lerp(Room::sideCeiling, Room::backTop, depth)};
    }
};

void castShadow(CALayer& layer, Surface surface)
{
    constexpr CGColor color{0.02, 0, 0.04};
    if (surface == Surface::floor)
        layer.setShadow(color, 0.4, 5, {4, -3});
    else if (surface == Surface::ceiling)
        layer.setShadow(color, 0.5, 7, {8, -6});
    else
        layer.setShadow(color, 0.6, 8, {7, -9});
}

}

CGRect frameInWorld(const WrenlowsRoomModel::Region& region)
{
    return {region.x * Room::width, region.y * Room::height, region.width * Room::width, region.height * Room::height};
}

Slot::Container Slot::container() const
{
    const CGRect frame = frameInWorld(item.region);
    auto outer = Platform::LayerKit::plainLayer(frame);
    auto face = Platform::LayerKit::plainLayer({{}, frame.size});
    if (const auto quad = geometry()) {
        // The quad is measured from the outer layer's bottom left corner, so the face must be
        // anchored and placed there before it is transformed.
        face->setAnchorPoint({0, 0});
        face->setPosition({0, 0});
        face->setTransform(quadTransform(*quad, frame.size));
    }
    outer->addSublayer(face);
    castShadow(*outer, item.surface);
    return {outer, face, frame.width(), frame.height()};
}

Slot::Container Slot::container(const std::function<CGPath(const CGRect&)>& outline) const
{
    const Container layers = container();
    CGPath seen;
    // Curves are cut into short lines first, because control points cannot simply be carried
    // through a perspective transform. The points end up in the outer layer's coordinates, as its
    // shadow path needs.
    for (std::vector<CGPoint> chain : outline(layers.face->bounds()).flattened(0.5)) {
        for (CGPoint& point : chain)
            point = layers.face->convertTo(point, layers.outer.get());
        seen.add(CGPath::lines(chain, true));
    }
    layers.outer->setShadowPath(seen);
    return layers;
}

std::optional<Quad> Slot::geometry() const
{
    const bool isLeft = item.surface == Surface::left;
    if (!isLeft && item.surface != Surface::right)
        return {};
    const CGRect frame = frameInWorld(item.region);
    const double distance = isLeft ? frame.minX() : Room::width - frame.maxX();
    const WallSpan near = WallSpan::at(distance);
    const WallSpan far = WallSpan::at(distance + frame.width());
    // Keeps a point at the same fraction of the wall's height. If the wall spans 100 to 900 near
    // and 200 to 700 far, y = 300 is a quarter up and lands at 325, less the frame's own bottom.
    const auto atFarEdge = [&](double y) {
        return std::lerp(far.floor, far.ceiling, (y - near.floor) / (near.ceiling - near.floor)) - frame.minY();
    };
    const double bottom = atFarEdge(frame.minY());
    const double top = atFarEdge(frame.maxY());
    const auto [width, height] = frame.size;
    // Only the edge nearer the back wall moves: the right one on the left wall, the left one on
    // the right wall.
    if (isLeft)
        return Quad{{{0, 0}, {width, bottom}, {width, top}, {0, height}}};
    return Quad{{{0, bottom}, {width, 0}, {width, height}, {0, top}}};
}

WrenlowsRoomModel::Region Slot::drawnRegion() const
{
    WrenlowsRoomModel::Region region = item.region;
    if (const auto quad = geometry()) {
        const CGRect box = CGPath::lines(*quad).boundingBox();
        // The box is relative to the frame, hence added to y but replacing the height. The quad
        // spans the full frame width, so x and width stay.
        region.y += box.minY() / Room::height;
        region.height = box.height() / Room::height;
    }
    return region;
}

}
