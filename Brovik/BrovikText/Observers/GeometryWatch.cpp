/*
 * Keeps one geometry watch at most for a view when set through `watchGeometry`, with the view's
 * children as the only record of it.
 */
#include "BrovikText/Observers/GeometryWatch.h"

namespace BrovikKit::Text {

GeometryWatch::GeometryWatch(Platform::TextView& view, const std::function<void()>& handler)
    : QObject(&view)
{
    using enum Platform::TextView::Notice;
    for (const auto notice : {textChanged, documentSizeChanged, scrolled, resized})
        m_tokens.push_back(view.observe(notice, handler));
}

}

namespace BrovikKit::Native::TextView {

namespace {

Text::GeometryWatch* watchOf(const Platform::TextView& view)
{
    for (QObject* const child : view.children()) {
        // `qobject_cast` would need `Q_OBJECT`, which the class lacks.
        if (auto* const watch = dynamic_cast<Text::GeometryWatch*>(child))
            return watch;
    }
    return nullptr;
}

}

void watchGeometry(Platform::TextView& view, const std::function<void()>& handler)
{
    // Deleting removes the old watch from the children, and does nothing on null.
    delete watchOf(view);
    if (handler)
        new Text::GeometryWatch(view, handler);
}

bool isWatchingGeometry(const Platform::TextView& view)
{
    return watchOf(view) != nullptr;
}

}
