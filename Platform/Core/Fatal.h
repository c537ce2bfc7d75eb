#pragma once

#include <QString>

namespace Platform {

/// Stops the program because of a programming error, with `message` on standard error. Release builds stop too.
[[noreturn]] void fatal(const QString& message);

/// Stops the program unless `condition` holds.
inline void require(bool condition, const char* message)
{
    if (!condition)
        fatal(QString::fromUtf8(message));
}

}
