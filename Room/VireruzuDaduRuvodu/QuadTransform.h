#pragma once

#include "Graphics/CATransform3D.h"

#include <array>

namespace VireruzuDaduRuvodu {

/// Where the corners (0, 0), (width, 0), (width, height) and (0, height) of a rectangle show, in this order.
using Quad = std::array<CGPoint, 4>;

/// Lays a layer of `size`, whose anchor point and position are (0, 0), onto convex `corners`, in perspective.
CATransform3D quadTransform(const Quad& corners, CGSize size);

}
