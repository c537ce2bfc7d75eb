/*
 * Shows particles out of a log that travels with the layer's committed nodes. `makeRecord` copies
 * the log of the node before and lets the copy follow the new node, so particles carry over from
 * commit to commit. `show` then asks the log for the swarms at a moment and passes them to the
 * builder ahead of the sublayers.
 */
#include "Layers/CAEmitterLayer.h"

#include "Layers/Commit/EmitterLog.h"

using namespace Platform;

using Emitter = CAEmitterLayer;

// The rate, position and size move by themselves when set; the shape, the modes and the cells
// below jump.
const LayerProperty<double> Emitter::birthRateKey{"birthRate", 1, OnChange::animate};
const LayerProperty<CGPoint> Emitter::emitterPositionKey{"emitterPosition", {}, OnChange::animate};
const LayerProperty<CGSize> Emitter::emitterSizeKey{"emitterSize", {}, OnChange::animate};
const LayerProperty<EmitterShape> Emitter::emitterShapeKey{"emitterShape", EmitterShape::point};
const LayerProperty<EmitterMode> Emitter::emitterModeKey{"emitterMode", EmitterMode::volume};
const LayerProperty<EmitterRenderMode> Emitter::renderModeKey{"renderMode", EmitterRenderMode::unordered};
const LayerProperty<std::shared_ptr<const void>> Emitter::emitterCellsKey{"emitterCells", {}};

namespace {

const EmitterLog& logOf(const LayerNode& node)
{
    // The cast needs no test for null, as `makeRecord` gives each node of this kind a log.
    return *static_cast<const EmitterLog*>(node.record.get());
}

void show(const LayerNode& node, const LayerValues& shown, double time, FrameBuilder& builder)
{
    const EmitterRenderMode mode = shown.get(Emitter::renderModeKey);
    for (auto& [picture, particles] : logOf(node).swarmsAt(time)) {
        // Turned round for `oldestLast`; the other modes take the order in which the log gives
        // them.
        if (mode == EmitterRenderMode::oldestLast)
            std::ranges::reverse(particles);
        builder.particles(picture, std::move(particles), mode == EmitterRenderMode::additive);
    }
    builder.addSublayers(node, shown, time);
}

double nextChangeOfParticles(const LayerNode& node, double time, double lag)
{
    // The earlier of the two counts, or a change in the particles or below would be missed.
    return std::min(logOf(node).nextChange(time, lag), nextChangeBelow(node, time, lag));
}

}

const LayerKind& Emitter::kind() const
{
    static constexpr LayerKind kind{"CAEmitterLayer", show, nextChangeOfParticles};
    return kind;
}

void Emitter::setEmitter(EmitterShape shape, CGPoint position, CGSize size, EmitterMode mode)
{
    set(emitterShapeKey, shape);
    set(emitterPositionKey, position);
    set(emitterSizeKey, size);
    set(emitterModeKey, mode);
}

std::vector<CAEmitterCell> Emitter::cells() const
{
    const auto held = get(emitterCellsKey);
    // Nothing is held until cells are set, which reads as no cells. The caller gets a copy, so
    // altering it needs `setCells` to take effect.
    return held ? *static_cast<const std::vector<CAEmitterCell>*>(held.get()) : std::vector<CAEmitterCell>();
}

void Emitter::setCells(std::vector<CAEmitterCell> cells)
{
    set(emitterCellsKey,
        std::shared_ptr<const void>(std::make_shared<const std::vector<CAEmitterCell>>(std::move(cells))));
}

std::shared_ptr<const void> Emitter::makeRecord(const LayerNode& node, const LayerNode* before, double time)
{
    // The log is copied and not continued in place, because the earlier node may still be shown
    // from its own.
    auto log = before ? std::make_shared<EmitterLog>(logOf(*before)) : std::make_shared<EmitterLog>();
    log->follow(node, time);
    return log;
}
