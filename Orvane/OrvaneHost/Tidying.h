#pragma once

#include "Core/Memory.h"
#include "Layers/PainterMemory.h"

namespace Orvane {

/// Gives back the memory of a slide, or of the room, that has left the screen.
inline void tidyUp()
{
    Platform::forgetOldPictures();
    Platform::returnFreeMemory();
}

}
