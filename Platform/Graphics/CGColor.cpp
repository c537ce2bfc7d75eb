/*
 * Blends colours channel by channel and hands them to Qt, keeping what comes out within 0 to 1.
 */
#include "Graphics/CGColor.h"

#include <algorithm>

CGColor CGColor::mixed(const CGColor& other, double part) const
{
    // The result is clamped, not `part`: from 0.5 to 1 with part 2 gives 1.5, held at 1.
    const auto mix = [part](double from, double to) { return std::clamp(from + (to - from) * part, 0.0, 1.0); };
    return {mix(red, other.red), mix(green, other.green), mix(blue, other.blue), mix(alpha, other.alpha),
        isGray && other.isGray};
}

QColor CGColor::toQColor() const
{
    const auto number = [](double value) { return float(std::clamp(value, 0.0, 1.0)); };
    return QColor::fromRgbF(number(red), number(green), number(blue), number(alpha));
}
