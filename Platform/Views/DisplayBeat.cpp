#include "Views/DisplayBeat.h"

#include <QGuiApplication>
#include <QWidget>
#include <QWindow>
#include <chrono>

namespace Platform {

namespace {

constexpr double period = 1.0 / 60;
/// Milliseconds. Qt stops waiting for the display after as long, and then answers no question before the next painting.
constexpr int patience = 100;

double steadyTime()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

/// Only there does `QWindow::requestUpdate` wait for the display; elsewhere it is a timer of its own.
bool displayTells()
{
    static const bool tells = QGuiApplication::platformName().startsWith("wayland");
    return tells;
}

}

void DisplayBeat::updateAtNext(QWidget& view)
{
    QWindow* const window = view.window()->windowHandle();
    if (!window)
        return; // the view will be painted when it is shown
    DisplayBeat* beat = nullptr;
    for (QObject* child : window->children())
        beat = beat ? beat : dynamic_cast<DisplayBeat*>(child);
    (beat ? beat : new DisplayBeat(*window))->add(view);
}

DisplayBeat::DisplayBeat(QWindow& window)
    : QObject(&window)
    , m_window(window)
{
    m_timer.setSingleShot(true);
    m_timer.setTimerType(Qt::PreciseTimer);
    connect(&m_timer, &QTimer::timeout, this, [this] { frameIsDue(); });
    window.installEventFilter(this);
}

void DisplayBeat::add(QWidget& view)
{
    if (std::ranges::find(m_views, &view, [](const auto& waiting) { return waiting.data(); }) != m_views.end())
        return;
    m_views.emplace_back(&view);
    if (m_views.size() > 1)
        return;
    // The question has to reach the display before its next frame, so it is asked a little early.
    const double margin = displayTells() ? 0.003 : 0;
    m_timer.start(int(std::ceil(std::max(m_next - steadyTime() - margin, 0.0) * 1000)));
}

void DisplayBeat::frameIsDue()
{
    if (!displayTells() || m_hasAsked)
        return beat();
    m_hasAsked = true;
    m_timer.start(patience);
    m_window.requestUpdate();
}

bool DisplayBeat::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::UpdateRequest || !m_hasAsked)
        return false;
    beat();
    return true; // the window itself would have all its widgets painted
}

void DisplayBeat::beat()
{
    m_hasAsked = false;
    m_timer.stop();
    const double now = steadyTime();
    m_next = (now - m_next < period ? m_next : now) + period;
    for (const auto& view : std::exchange(m_views, {})) {
        if (view)
            view->update();
    }
}

}
