#pragma once

#include "Layers/CALayer.h"

/// Holds sublayers in space: they keep their depth instead of being flattened into its plane. It shows nothing itself.
class CATransformLayer : public CALayer {
public:
    const Platform::LayerKind& kind() const override;
};
