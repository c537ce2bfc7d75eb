#pragma once

#include <QRgb>
#include <cstring>

/// Several pixels at a time, which the compiler turns into the vector instructions of the processor. Only for the
/// sources that include it: no vector leaves them, so it does not matter how functions would hand one on.
#pragma GCC diagnostic ignored "-Wpsabi"

/// Compiles a function twice and takes the faster one where the processor can.
#ifdef __x86_64__
#define WITH_AVX2 [[gnu::target_clones("avx2", "default")]]
#else
#define WITH_AVX2
#endif
