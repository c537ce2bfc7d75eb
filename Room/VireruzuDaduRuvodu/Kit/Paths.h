#pragma once

#include "Graphics/CGPath.h"

#include <cstdint>

namespace VireruzuDaduRuvodu::Kit {

/// Straight lines through `corners`, and back to the first.
CGPath polygon(std::initializer_list<CGPoint> corners);
/// The same areas between straight edges, which spares each frame the work on thousands of tiny curves.
CGPath straightened(const CGPath& path, double tolerance);

/// The outline of a window with a slightly pointed arch.
CGPath archPath(const CGRect& rect);

/// A spider's web that hangs from `corner`. It spreads to the right by `widthFactor` × `radius`; to the left when that
/// is negative.
CGPath webPath(CGPoint corner, double radius, double widthFactor);

/// The same numbers for the same seed, on every machine.
class SeededRandom {
public:
    explicit SeededRandom(std::uint64_t seed);
    std::uint64_t next();
    /// From 0 to 0.9999.
    double unit() { return next() % 10000 / 10000.0; }

private:
    std::uint64_t m_state;
};

/// `count` thin cracks with branches, as open lines that begin within `size`.
CGPath cracksPath(std::uint64_t seed, int count, CGSize size);

}
