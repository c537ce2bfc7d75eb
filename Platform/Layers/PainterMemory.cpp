/*
 * Lets list pictures and derived pictures forget their old ones in one call.
 */
#include "Layers/PainterMemory.h"

#include "Layers/Painting/DerivedPictures.h"
#include "Layers/Painting/ListPicture.h"

namespace Platform {

void forgetOldPictures()
{
    forgetOldListPictures();
    forgetOldDerivedPictures();
}

}
