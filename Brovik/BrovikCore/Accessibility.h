#pragma once

#include "Views/DesktopSettings.h"

namespace BrovikKit::Accessibility {

/// Whether views had better change at once instead of moving.
inline bool reducesMotion()
{
    return Platform::DesktopSettings::current().reducesMotion;
}
/// No desktop here asks it by itself; who wants more contrast wants nothing to shine through.
inline bool reducesTransparency()
{
    return Platform::DesktopSettings::current().increasesContrast;
}

}
