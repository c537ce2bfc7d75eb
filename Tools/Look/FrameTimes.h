#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <functional>
#include <map>
#include <optional>
#include <vector>

/// The processor time that all threads of the program have used so far, in milliseconds. Unlike the time on the clock,
/// it hardly grows when the machine has other work.
double processorTime();

/// Takes the time of frames as a window has it: the walk through the layers, the painting, and the copy to the window.
class FrameTimes {
public:
    explicit FrameTimes(CGSize size);

    /// One more frame of the series called `name`.
    void take(const QString& name, const std::function<void(QImage& target)>& paint);
    /// One line in milliseconds: NAME MEDIAN P95 WORST on the clock, the mean PROCESSOR time of a frame, and `more`.
    void print(const QString& name, std::optional<double> more = {});

private:
    struct Series {
        std::vector<double> times;
        double processorTime = 0;
    };

    QImage m_target;
    QImage m_window;
    std::map<QString, Series> m_series;
};
