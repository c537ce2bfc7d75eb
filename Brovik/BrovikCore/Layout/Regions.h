#pragma once

#include "Graphics/CGGeometry.h"

#include <algorithm>
#include <array>
#include <functional>
#include <vector>

class QObject;

namespace BrovikKit::Layout {

enum class StackAxis { horizontal, vertical };
enum class StackAlignment { leading, center, trailing, fill };

/// A part of the screen that views had better leave free.
struct ReservedRegion {
    enum class Kind { division, occlusion };
    static constexpr std::array allKinds{Kind::division, Kind::occlusion};

    Kind kind;
    CGRect frame;
    bool isActive;

    /// Whether an active region covers some of `rect`. Touching it is not enough.
    static bool anyActiveOverlaps(const std::vector<ReservedRegion>& regions, const CGRect& rect)
    {
        return std::ranges::any_of(
            regions, [&](const auto& region) { return region.isActive && region.frame.intersects(rect); });
    }
    bool operator==(const ReservedRegion&) const = default;
};

/// For screens that fold. No desktop has one, so nothing is ever reported.
class HingeObserver {
public:
    HingeObserver(const QObject*, int, const std::function<void()>&) { }
    HingeObserver& start() { return *this; }
    bool isObserving() const { return false; }
    void setObserving(bool) { }
};

}
