#pragma once

#include "Layers/CALayer.h"

/// One sort of particle. Seconds, points and radians; speeds are per second; each range spreads half to either side.
struct CAEmitterCell {
    CGImage contents{}; ///< nothing shows without
    CGColor color = CGColor::white(); ///< multiplied with the picture
    double birthRate = 0;
    double lifetime = 0;
    double lifetimeRange = 0;
    double velocity = 0;
    double velocityRange = 0;
    /// Counter-clockwise from the right, with y up. On a line from straight down: 0 falls, π rises.
    double emissionLongitude = 0;
    double emissionRange = 0;
    double xAcceleration = 0;
    double yAcceleration = 0;
    double scale = 1; ///< points for each pixel of the picture
    double scaleRange = 0;
    double scaleSpeed = 0;
    double spin = 0;
    double spinRange = 0;
    double redSpeed = 0;
    double greenSpeed = 0;
    double blueSpeed = 0;
    double alphaSpeed = 0;

    bool operator==(const CAEmitterCell&) const = default;
};

enum class EmitterShape : std::uint8_t { point, line, rectangle, circle };
enum class EmitterMode : std::uint8_t { volume, outline };
enum class EmitterRenderMode : std::uint8_t { unordered, oldestLast, additive };

/// Shows particles that are born all the time, fly and fade. Where each one is follows from its age alone, so any
/// moment shows the same at every visit. When the rate falls to 0 the living run out.
class CAEmitterLayer : public CALayer {
public:
    /// Multiplies that of each cell.
    static const LayerProperty<double> birthRateKey;
    static const LayerProperty<CGPoint> emitterPositionKey;
    static const LayerProperty<CGSize> emitterSizeKey;
    static const LayerProperty<EmitterShape> emitterShapeKey;
    static const LayerProperty<EmitterMode> emitterModeKey;
    static const LayerProperty<EmitterRenderMode> renderModeKey;
    static const LayerProperty<std::shared_ptr<const void>> emitterCellsKey; ///< a vector of `CAEmitterCell`

    const Platform::LayerKind& kind() const override;

    void setBirthRate(double rate) { set(birthRateKey, rate); }
    /// A line lies along x and has the width of `size`; a circle has its smaller side as diameter.
    void setEmitter(EmitterShape shape, CGPoint position, CGSize size = {}, EmitterMode mode = EmitterMode::volume);
    void setRenderMode(EmitterRenderMode mode) { set(renderModeKey, mode); }
    std::vector<CAEmitterCell> cells() const;
    /// Cells that were there before keep their particles, and so do those that are there no more.
    void setCells(std::vector<CAEmitterCell> cells);

protected:
    std::shared_ptr<const void> makeRecord(
        const Platform::LayerNode& node, const Platform::LayerNode* before, double time) override;
};
