#pragma once

#include "Graphics/CGImage.h"

namespace Orvane::AppsStack {

/// Four programs for people who make things that will be printed.
enum class Window { illustrator, pageMaker, painter, xPress };

/// The window of a program, drawn from simple shapes as a screen of its time would show it: 536 × 400 dots, each black
/// or white.
CGImage windowPicture(Window window);

}
