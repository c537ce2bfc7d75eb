#pragma once

#include "Core/WithAVX2.h"

#include <QRgb>
#include <cstring>

/// Several pixels at a time, which the compiler turns into the vector instructions of the processor. Only for the
/// sources that include it: no vector leaves them, so it does not matter how functions would hand one on.
#pragma GCC diagnostic ignored "-Wpsabi"
