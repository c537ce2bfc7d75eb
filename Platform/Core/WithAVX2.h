#pragma once

/// Compiles a function twice and takes the faster one where the processor can. The picture fills of Qt and of the C
/// library leave the upper halves of the vector registers in use; after them, code for older processors runs four times
/// slower on newer ones. The thread sanitizer cannot start with functions that are chosen this early.
#if defined(__x86_64__) && !defined(__SANITIZE_THREAD__)
#define WITH_AVX2 [[gnu::target_clones("avx2", "default")]]
#else
#define WITH_AVX2
#endif
