/*
 * Stacks the slides, control bar, notes panel, export banner and subtitle of a deck window and
 * keeps them in place. One method, refresh, places and fills them all from the controller's state;
 * it runs when the window is resized and when the controller reports a change.
 */
#include "OrvaneHost/DeckHost.h"

namespace Orvane {

DeckHost::DeckHost(const DeckHostConfiguration& configuration)
    : m_controller(std::make_shared<DeckController>(configuration))
{
    m_surface.show({m_controller.get(), configuration.remoteEnabled});
    m_surface.view()->lower();
    setFocusProxy(m_surface.view());
    if (m_controller->mode() == PresentationMode::presenter)
        m_myNotes = std::make_unique<MyNotesPanel>(
            m_controller->notes(), [this] { m_controller->toggleMyNotes(); }, this);
    // The notes panel was created after these two and would cover them otherwise.
    m_banner.raise();
    m_subtitle.raise();
    // Comes last, so that refresh finds every child in place, including the optional panel.
    m_observation = m_controller->observe([this] { refresh(); });
}

DeckHost::~DeckHost() = default;

void DeckHost::resizeEvent(QResizeEvent*)
{
    refresh();
}

void DeckHost::refresh()
{
    const DeckState& state = m_controller->state();
    m_surface.view()->setGeometry(rect());
    m_bar.present(state, rect());
    if (m_myNotes) {
        m_myNotes->setPaper(myNotesPlace());
        m_myNotes->setVisible(state.isMyNotesOpen);
    }
    m_banner.present(state.pdfExport, rect());
    m_subtitle.present(state.subtitlesOn ? state.subtitle : std::nullopt, rect());
}

/// Over the talk's notes, or in a column at the right where there are none.
QRect DeckHost::myNotesPlace() const
{
    // The notes count y upwards, Qt downwards: in a window 800 high, notes whose maxY is 300 start
    // at 800 - 300 = 500.
    if (const auto& notes = m_controller->state().notesRect)
        return QRectF(notes->minX(), height() - notes->maxY(), notes->width(), notes->height()).toRect();
    constexpr double share = 0.38;
    constexpr int margin = 16;
    // In a window 1000 wide the column takes 380 and starts at 1000 - 380 - 16 = 604.
    const int column = int(std::lround(share * width()));
    return {width() - column - margin, margin, column, height() - 2 * margin};
}

}
