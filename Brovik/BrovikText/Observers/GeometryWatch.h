#pragma once

#include "TextSystem/TextView.h"

namespace BrovikKit::Text {

/// Calls a function after all that can move a view's lines on the screen: an edit, a new size, a scroll. It ends with
/// the view, whose child it is.
class GeometryWatch final : public QObject {
public:
    GeometryWatch(Platform::TextView& view, const std::function<void()>& handler);

    void stopObserving() { m_tokens.clear(); }

private:
    std::vector<Platform::NotificationCenter::Token> m_tokens;
};

}

namespace BrovikKit::Native::TextView {

/// In place of the function before; an empty one ends the watch.
void watchGeometry(Platform::TextView& view, const std::function<void()>& handler);
bool isWatchingGeometry(const Platform::TextView& view);

}
