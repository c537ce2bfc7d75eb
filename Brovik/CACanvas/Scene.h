#pragma once

#include "CACanvas/Viewport.h"
#include "Graphics/CGColor.h"
#include "Graphics/CGPath.h"

#include <optional>
#include <variant>

namespace CAControls::Canvas {

/// Chosen by the host: what has the id that it had before is the same thing.
using ID = std::uint64_t;

/// A path in the coordinates of its item. It is hit where it is filled, and on or near its stroke.
struct Vector {
    CGPath path{};
    std::optional<CGColor> fill{};
    std::optional<CGColor> stroke{};
    double lineWidth = 1;
    LineCap lineCap = LineCap::butt;
    LineJoin lineJoin = LineJoin::miter;
    double miterLimit = 10;
    std::vector<double> lineDash{};
    double lineDashPhase = 0;
    FillRule fillRule = FillRule::winding;
};

/// The picture that `Surface::imageProvider` gives for the key, over the bounds of its item.
struct Bitmap {
    std::uint64_t key = 0;
};

/// Nothing but the item's children.
struct Group { };

using Content = std::variant<Vector, Bitmap, Group>;

/// It is placed as a layer is: its anchor lies at `position`, and `transform` acts about it.
struct Item {
    ID id = 0; ///< of several with one id, at any depth, the first counts
    CGRect bounds{};
    CGPoint position{}; ///< in the coordinates of its parent, or in document space
    CGPoint anchorPoint{0.5, 0.5};
    CGAffineTransform transform{};
    std::int64_t zOrder = 0; ///< among its siblings; higher is in front
    float opacity = 1;
    bool isHidden = false;
    Content content = Group{};
    std::vector<Item> children{};
};

enum class MarkShape { square, circle };

/// A handle at a point of the document, of one size at every zoom.
struct Mark {
    ID id = 0;
    CGPoint point{};
    double size = 8; ///< points across
    MarkShape shape = MarkShape::square;
    std::optional<CGColor> fill{};
    std::optional<CGColor> stroke{};
    bool entrance = false; ///< it grows and fades in when it first shows
};

enum class BandSpace { view, document };

/// A path above all else, such as the frame of a selection. Width and dashes are in points, at every zoom.
struct Band {
    BandSpace space = BandSpace::view;
    ID id = 0;
    CGPath path{};
    std::optional<CGColor> fill{};
    std::optional<CGColor> stroke{};
    double lineWidth = 1;
    std::vector<double> lineDash{};
};

struct Overlay {
    std::vector<Mark> marks{};
    std::vector<Band> bands{};
};

/// A gradient that is being edited, in document space.
struct LiveGradient {
    CGPath path{}; ///< what it fills
    CGPoint start{};
    CGPoint end{};
    CGColor from{};
    CGColor to{};
    bool isRadial = false; ///< a circle around `start` through `end`
};

}
