#pragma once

#include <QObject>
#include <QPointer>
#include <QTimer>
#include <vector>

class QWidget;
class QWindow;

namespace Platform {

/// Times the frames of the views in one window: in step with the display where the window system tells, and at most 60
/// a second. It rests while no view asks. A window that the display does not show is painted once it shows again.
class DisplayBeat final : public QObject {
public:
    /// Calls `view.update()` when the next frame is due.
    static void updateAtNext(QWidget& view);

private:
    explicit DisplayBeat(QWindow& window);
    void add(QWidget& view);
    void frameIsDue();
    void beat();
    bool eventFilter(QObject* watched, QEvent* event) override;

    QWindow& m_window; ///< also the parent
    std::vector<QPointer<QWidget>> m_views;
    QTimer m_timer; ///< until the frame is due, then until the display has had its time to answer
    double m_next = 0; ///< in seconds of the steady clock
    bool m_hasAsked = false;
};

}
