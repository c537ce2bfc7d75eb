#pragma once

#include "OrvaneLayers/Demonstration.h"

namespace Orvane::OpenGLLogo {

/// The logo turns in from far behind, a comet sets it on fire, and it burns away. Then its place is taken by the
/// answers of `OpenGLAnswerLines`.
DemoLayer makeDemo(const DemoContext& context);

}
