#pragma once

#include "Core/Fatal.h"

#include <vector>

namespace Orvane::FactoryModel {

/// The time that a display leaves for a frame, and what happens to frames that take longer.
class FrameBudget {
public:
    enum class Verdict { onTime, commitHitch, renderHitch };

    /// A frame on the grid of the display's refreshes.
    struct Presented {
        int startTick; // work begins
        double cost; // seconds
        int shownTick;

        int droppedTicks() const { return shownTick - startTick - 1; } // the older picture stayed on screen
        bool isLate() const { return droppedTicks() > 0; }
        bool operator==(const Presented&) const = default;
    };

    explicit FrameBudget(double refreshRate)
        : m_refreshRate(refreshRate)
    {
        Platform::require(refreshRate > 0, "a frame budget needs a refresh rate");
    }
    static const FrameBudget at60Hz;
    static const FrameBudget at120Hz;

    double refreshRate() const { return m_refreshRate; }
    double interval() const { return 1 / m_refreshRate; } // seconds
    double milliseconds() const { return interval() * 1000; }

    /// Of the seconds that the app and the render server take. Exactly one interval is on time.
    Verdict verdict(double app, double render) const;
    int missedFrames(double cost) const;
    /// The work on each frame starts when the one before is shown.
    std::vector<Presented> present(const std::vector<double>& costs) const;
    bool operator==(const FrameBudget&) const = default;

private:
    int ticks(double cost) const; // at least 1

    double m_refreshRate;
};

inline const FrameBudget FrameBudget::at60Hz{60};
inline const FrameBudget FrameBudget::at120Hz{120};

}
