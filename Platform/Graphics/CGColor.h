#pragma once

#include <QColor>

/// sRGB numbers from 0 to 1 as they stand, not premultiplied. A grey remembers that it was given as one.
struct CGColor {
    double red = 0;
    double green = 0;
    double blue = 0;
    double alpha = 1;
    bool isGray = false;

    static constexpr CGColor rgb(double red, double green, double blue, double alpha = 1)
    {
        return {red, green, blue, alpha, false};
    }
    static constexpr CGColor gray(double white, double alpha = 1) { return {white, white, white, alpha, true}; }
    static constexpr CGColor white(double alpha = 1) { return gray(1, alpha); }
    static constexpr CGColor black(double alpha = 1) { return gray(0, alpha); }
    static constexpr CGColor clear() { return gray(0, 0); }
    /// 0xRRGGBB.
    static constexpr CGColor hex(unsigned value, double alpha = 1)
    {
        return rgb((value >> 16 & 255) / 255.0, (value >> 8 & 255) / 255.0, (value & 255) / 255.0, alpha);
    }

    bool operator==(const CGColor&) const = default;
    constexpr CGColor withAlpha(double value) const { return {red, green, blue, value, isGray}; }
    /// The colour `part` of the way to `other`, clamped to 0…1.
    CGColor mixed(const CGColor& other, double part) const;
    QColor toQColor() const;
};
