/*
 * Draws a layer's sublayers once for each copy, working out the place, time and tint of that copy
 * from the values shown at the moment. `show` does the drawing, while `nextChangeOfCopies` allows
 * for copies that lag behind the sublayers. `kind` hands both to the frame code.
 */
#include "Layers/CAReplicatorLayer.h"

#include "Layers/Frames/FrameBuilder.h"

using namespace Platform;

using Replicator = CAReplicatorLayer;

const LayerProperty<double> Replicator::instanceCountKey{"instanceCount", 1};
const LayerProperty<double> Replicator::instanceDelayKey{"instanceDelay", 0};
const LayerProperty<CATransform3D> Replicator::instanceTransformKey{"instanceTransform", {}, OnChange::animate};
const LayerProperty<CGColor> Replicator::instanceColorKey{"instanceColor", CGColor::white(), OnChange::animate};
const LayerProperty<double> Replicator::instanceRedOffsetKey{"instanceRedOffset", 0, OnChange::animate};
const LayerProperty<double> Replicator::instanceGreenOffsetKey{"instanceGreenOffset", 0, OnChange::animate};
const LayerProperty<double> Replicator::instanceBlueOffsetKey{"instanceBlueOffset", 0, OnChange::animate};
const LayerProperty<double> Replicator::instanceAlphaOffsetKey{"instanceAlphaOffset", 0, OnChange::animate};

namespace {

// Each copy counts from the instance colour, not from its clamped neighbour: red 1 with an offset
// of -0.3 gives 0.4 for copy 2 and 0 for copy 4.
CGColor tintOf(const LayerValues& shown, int copy)
{
    const auto changed = [&](double part, const LayerProperty<double>& offset) {
        return std::clamp(part + copy * shown.get(offset), 0.0, 1.0);
    };
    const CGColor first = shown.get(Replicator::instanceColorKey);
    return CGColor::rgb(changed(first.red, Replicator::instanceRedOffsetKey),
        changed(first.green, Replicator::instanceGreenOffsetKey),
        changed(first.blue, Replicator::instanceBlueOffsetKey),
        changed(first.alpha, Replicator::instanceAlphaOffsetKey));
}

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const int count = int(shown.get(Replicator::instanceCountKey));
    const double delay = shown.get(Replicator::instanceDelayKey);
    const CATransform3D step = shown.get(Replicator::instanceTransformKey);
    // Without a delay, or with no child that moves, one time serves for all copies.
    const bool areInStep = delay == 0 || std::ranges::none_of(node.children, &LayerNode::moves);
    // Each part of the tint runs one way from first copy to last, so if both ends are plain white,
    // those between are too.
    const auto isPlain = [&](int copy) { return tintOf(shown, copy) == CGColor::rgb(1, 1, 1); };
    if (count > 1 && areInStep && isPlain(0) && isPlain(count - 1)
        && builder.addShiftedCopies(node, shown, time, step, count))
        return;
    CATransform3D transform;
    // The transform takes its step even where an alpha of 0 leaves a copy out, so later copies
    // keep their places. With a delay of 0.1, copy 3 shows the sublayers as of 0.3 seconds before
    // `time`.
    for (int copy = 0; copy < count; ++copy, transform = transform.then(step)) {
        if (const CGColor tint = tintOf(shown, copy); tint.alpha > 0)
            builder.addCopy(node, shown, time - copy * delay, transform, tint);
    }
}

/// The last copy still moves when the sublayers have long come to rest.
double nextChangeOfCopies(const LayerNode& node, double time, double lag)
{
    const LayerValues shown = node.shown(time);
    // Five copies with a delay of 0.2 add 0.8 seconds; a count of 0 would give -0.2, which is held
    // at 0.
    const double delays = (shown.get(Replicator::instanceCountKey) - 1) * shown.get(Replicator::instanceDelayKey);
    return nextChangeBelow(node, time, lag + std::max(0.0, delays));
}

}

const LayerKind& Replicator::kind() const
{
    static constexpr LayerKind kind{"CAReplicatorLayer", show, nextChangeOfCopies};
    return kind;
}

void Replicator::setInstanceOffsets(double red, double green, double blue, double alpha)
{
    set(instanceRedOffsetKey, red);
    set(instanceGreenOffsetKey, green);
    set(instanceBlueOffsetKey, blue);
    set(instanceAlphaOffsetKey, alpha);
}
