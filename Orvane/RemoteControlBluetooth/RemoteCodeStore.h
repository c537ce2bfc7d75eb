#pragma once

#include "Core/Settings.h"

/// The pairing code, which stays the same from one talk to the next.
namespace Orvane::RemoteCodeStore {

inline constexpr char key[] = "orvane.remote.code";

/// Four digits. Makes and keeps a new code when there is none, or none that a phone could send.
QString load(Platform::Settings& settings);

/// The next code will be a new one.
inline void reset(Platform::Settings& settings)
{
    settings.remove(key);
}

}
