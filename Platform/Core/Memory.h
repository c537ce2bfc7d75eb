#pragma once

/// The allocator belongs to the whole process, so only a program calls these, never a library.
namespace Platform {

/// Pictures and lists come and go with every frame. The C library would hand their memory back to the system each time,
/// and getting it anew can take longer than the work on them. Call this first thing in `main`.
void keepMemoryBetweenFrames();

/// Hands back to the system what is free now, after something large has gone. Takes a few milliseconds.
void returnFreeMemory();

}
