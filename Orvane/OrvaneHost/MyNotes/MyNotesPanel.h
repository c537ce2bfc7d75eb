#pragma once

#include "Graphics/CGImage.h"
#include "OrvaneHost/MyNotes/MyNotesTextEditor.h"

#include <QLabel>

namespace Orvane {

/// The sheet of paper on which the presenter writes notes for the slide that is shown. It turns the page with the
/// slides, takes the keyboard whenever it does, and keeps every click to itself.
class MyNotesPanel final : public QWidget {
public:
    /// `close` is what the close button does; the panel never hides itself.
    MyNotesPanel(MyNotesSession& notes, std::function<void()> close, QWidget* parent);

    /// Puts the paper onto `place` of the parent. Its shadow reaches further.
    void setPaper(const QRect& place);

private:
    QWidget* makeHeader(std::function<void()> close);
    void refresh();
    void showEvent(QShowEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

    MyNotesSession& m_notes;
    QLabel* m_slide;
    QLabel* m_status;
    MyNotesTextEditor* m_editor;
    int m_revision = 0; ///< of the session, when the editor loaded its page
    CGImage m_paper; ///< with its shadow
    Observable::Token m_observation;
};

}
