#pragma once

#include "OrvaneLayers/Demonstration.h"

/// The second half of the scene of the OpenGL logo: where the tree of layers came from, one answer at a time.
namespace Orvane::OpenGLAnswerLines {

inline constexpr int firstStep = 4; ///< of the scene's steps; nothing shows before it and after the last answer

struct Board {
    CALayerPtr layer; ///< covers a layer of the demonstration's size
    std::function<void(int step, bool animated)> go; ///< takes the scene's own steps
};

Board makeBoard(const DemoContext& context);

}
