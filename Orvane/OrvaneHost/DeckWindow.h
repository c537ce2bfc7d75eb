#pragma once

#include "OrvaneHost/DeckCommands.h"
#include "OrvaneHost/DeckHost.h"

namespace Orvane {

/// One window of the talk. Its menus work, with their shortcuts, also while a full screen hides the bar; there it shows
/// while the pointer rests at the top edge. It asks before it closes on notes that could not be written.
class DeckWindow final : public QWidget {
public:
    DeckWindow(const DeckHostConfiguration& configuration, const ProgramRequests& requests);

    DeckHost& host() { return m_host; }

private:
    QSize fitted(QSize content) const;
    void layOut();
    bool mayCloseWithUnwrittenNotes();
    void closeEvent(QCloseEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void changeEvent(QEvent* event) override;
    void showEvent(QShowEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;

    DeckHost m_host;
    DeckCommands m_menus;
    QTimer m_rest; ///< runs while the pointer is at the top edge of a full screen
};

}
