#pragma once

#include "Layers/CALayer.h"

#include <functional>

/// A cell of the sample sheet: a rule of the layer engine, and a scene that shows it.
struct Sample {
    QString title;
    QString rule; ///< what a right picture looks like
    /// Fills a layer of `stageSize` with its origin at the bottom left.
    std::function<void(CALayer& stage)> build;
};

constexpr CGSize stageSize{280, 150};

std::vector<Sample> treeSamples();
std::vector<Sample> pictureSamples();
std::vector<Sample> shapeSamples();
std::vector<Sample> particleSamples();
std::vector<Sample> textSamples();
std::vector<Sample> motionSamples();
std::vector<Sample> changeSamples();
std::vector<Sample> togetherSamples();
