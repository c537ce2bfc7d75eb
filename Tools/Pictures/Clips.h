#pragma once

#include "Pen.h"

/// Short loops in the place of recordings. They show what their captions speak of, and nothing that could pass for a
/// measurement: no device, no timer, no ruler.
namespace Pictures {

struct Sketch {
    QString file;
    CGSize size;
    double scale; ///< pixels a point
    int seconds;
    int framesPerSecond;
    std::function<void(Pen&, double time)> draw;
};

/// Dots in lanes, of which some halt while a thread is held up.
std::vector<Sketch> threadSketches();
/// Ten labels and their layers, and a clock of 18 parts.
std::vector<Sketch> appSketches();

inline constexpr CGColor clipBackground = CGColor::hex(0x181a22);
inline constexpr CGColor clipPanel = CGColor::hex(0x272a36);
inline constexpr CGColor clipText = CGColor::hex(0xf2f2f5);
inline constexpr CGColor clipQuietText = CGColor::hex(0xb0b4c2);

/// The words that every frame carries.
inline void writeNotice(Pen& pen, CGPoint center, double size)
{
    pen.write("Illustration, not a recording", center, {size, CGColor::hex(0xffd479), centered});
}

}
