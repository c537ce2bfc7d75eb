#pragma once

#include <functional>
#include <memory>

class QTimer;
class QWidget;

namespace BrovikKit::Devices {

/// Calls `frame` as often as the view's screen shows a new picture, once it is started.
std::unique_ptr<QTimer> displayLink(const QWidget& view, std::function<void()> frame);

/// In frames a second.
struct FrameRateRange {
    float minimum, maximum, preferred;
};
inline constexpr FrameRateRange highFrameRateRange{60, 120, 120};

}
