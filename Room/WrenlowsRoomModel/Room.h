#pragma once

/// The room seen from the front: a back wall, and side walls, floor and ceiling that run towards it.
namespace WrenlowsRoomModel::Room {

// The world, in points.
inline constexpr double width = 1600;
inline constexpr double height = 900;

// The back wall, in fractions of the world.
inline constexpr double backCentreX = 0.5;
inline constexpr double backCentreY = 0.58;
inline constexpr double backLeft = 0.3;
inline constexpr double backRight = 0.7;
inline constexpr double backBottom = 0.36;
inline constexpr double backTop = 0.8;

// Where a side wall meets the left or the right edge of the world.
inline constexpr double sideFloor = 0.04;
inline constexpr double sideCeiling = 0.96;

}
