#pragma once

#include "Layers/CALayer.h"

namespace Platform {
class Clip;
}

/// Shows a clip, whole and as large as fits its bounds. Like all motion it runs on the clock of its tree, so it also
/// plays in pictures and films that are made off screen. Those wait for its frames; a window does not.
class AVPlayerLayer : public CALayer {
public:
    ~AVPlayerLayer() override;

    const Platform::LayerKind& kind() const override;

    /// Plays `clip` from its beginning, again and again, in place of the one before. Null plays nothing.
    void play(std::shared_ptr<Platform::Clip> clip);

private:
    std::shared_ptr<Platform::Clip> m_clip;
};
