#include "Core/Memory.h"

#include <malloc.h>

namespace Platform {

void keepMemoryBetweenFrames()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 32 << 20);
    // Each thread may keep this much free at the end of its own heap, where `malloc_trim` does not reach.
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
#endif
}

void returnFreeMemory()
{
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}
