#pragma once

/// All that a scene is usually built of:
///
///     DemoLayer ThreeBoxes::makeDemo(const DemoContext& context)
///     {
///         const Labels label{ context.scale };
///         auto root = plainLayer(context.area);
///         …
///         return { .layer = root, .steps = 3, .go = [=](int step, bool animated) { … } };
///     }
///
/// LayerKit makes and moves layers, Shapes.h adds words and boxes. A scene owns its layers through the functions that
/// it returns, never the other way round: what runs later holds its layer weakly (`after`).
#include "OrvaneLayers/Demonstration.h"
#include "OrvaneLayers/Kit/Shapes.h"
