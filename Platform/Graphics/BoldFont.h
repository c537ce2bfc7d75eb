#pragma once

#include "Graphics/Text.h"

namespace Platform {

/// The bold face of the font's family, or the font itself where there is none.
Font bold(Font font);

}
