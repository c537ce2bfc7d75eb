#pragma once

#include "OrvaneHost/DeckHost.h"

#include <QMenuBar>

namespace Orvane {

/// One window of the talk. Its menus work, with their shortcuts, also while a full screen hides the bar; there it shows
/// while the pointer rests at the top edge.
class DeckWindow final : public QWidget {
public:
    /// What menus ask of the program.
    struct Requests {
        std::function<void()> newWindow;
    };
    DeckWindow(const DeckHostConfiguration& configuration, const Requests& requests);

    DeckHost& host() { return m_host; }

private:
    void layOut();
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

    DeckHost m_host;
    QMenuBar m_menus;
    QTimer m_rest; ///< runs while the pointer is at the top edge of a full screen
};

}
