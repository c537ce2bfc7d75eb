#pragma once

#include <array>

/// A tap that people feel under their finger.
namespace BrovikKit::Haptics {

enum class Haptic {
    alignment, ///< something has snapped into place
    levelChange, ///< a stronger one: something has gone to another step
};
inline constexpr std::array allHaptics{Haptic::alignment, Haptic::levelChange};

/// Asks the desktop's feedback service, which tablets and phones have. Touchpads take no such requests, and without the
/// service nothing happens.
void perform(Haptic haptic);

}
