#pragma once

#include "CAQuiet/Quiet.h"

namespace CAControls::Canvas {

/// Fills its bounds with every other square, beginning with one at their origin. It costs the same however many they
/// are.
class CheckerLayer final : public Quiet::Layer {
public:
    const Platform::LayerKind& kind() const override;

    void setSquares(const CGColor& color, double side);
};

}
