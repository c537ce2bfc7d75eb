#pragma once

#include "BrovikCore/Views/SwiftBridge.h"
#include "OrvaneHost/Controls/ControlBar.h"
#include "OrvaneHost/Controls/ExportBanner.h"
#include "OrvaneHost/Controls/Subtitle.h"
#include "OrvaneHost/DeckView.h"
#include "OrvaneHost/MyNotes/MyNotesPanel.h"

namespace Orvane {

/// All that a deck window shows below its menus: the slides, and over them the presenter's controls and panels. They
/// are siblings, so that a click on a panel never reaches the slides.
class DeckHost final : public QWidget {
public:
    explicit DeckHost(const DeckHostConfiguration& configuration);
    ~DeckHost() override;

    DeckController& controller() { return *m_controller; }

private:
    void resizeEvent(QResizeEvent* event) override;
    void refresh();
    QRect myNotesPlace() const;

    std::shared_ptr<DeckController> m_controller;
    BrovikKit::SwiftBridge::Place<DeckSurface> m_surface{*this};
    ControlBar m_bar{*m_controller, this};
    ExportBanner m_banner{this};
    Subtitle m_subtitle{this};
    std::unique_ptr<MyNotesPanel> m_myNotes; ///< only for a presenter
    Observable::Token m_observation;
};

}
