#pragma once

#include "Graphics/CGGeometry.h"

#include <QImage>
#include <functional>
#include <map>
#include <vector>

/// Takes the time of frames as a window has it: the walk through the layers, the painting, and the copy to the window.
class FrameTimes {
public:
    explicit FrameTimes(CGSize size);

    /// One more frame of the series called `name`.
    void take(const QString& name, const std::function<void(QImage& target)>& paint);
    /// One line: NAME MEDIAN P95 WORST in milliseconds.
    void print(const QString& name);

private:
    QImage m_target;
    QImage m_window;
    std::map<QString, std::vector<double>> m_series;
};
