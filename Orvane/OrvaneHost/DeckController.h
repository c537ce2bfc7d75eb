#pragma once

#include "OrvaneHost/DeckHostConfiguration.h"
#include "OrvaneHost/MyNotes/MyNotesSession.h"
#include "OrvaneHost/MyNotes/SlideSnapshots.h"
#include "OrvaneHost/Observable.h"
#include "OrvaneHost/PDFExportStatus.h"
#include "OrvaneHost/RemoteIndicator.h"
#include "OrvaneLayers/Presenter/DeckPresenter.h"
#include "OrvanePDF/DeckPDF.h"

namespace Orvane {

/// What the views of a deck window show of it.
struct DeckState {
    int slideIndex = 0;
    PageFocus focus = PageFocus::split;
    bool controlsVisible = true;
    std::optional<CGRect> notesRect{}; ///< the place of the notes, with y up; none while the slide fills the window
    bool isMyNotesOpen = false; ///< the panel of the presenter's own notes

    double notesTextScale = 1;
    NotesVersion notesVersion = NotesVersion::outline;

    QString speechProblem{}; ///< why the voice cannot be heard
    bool isSpeaking = false;
    bool isPaused = false;
    bool speaksAsYouGo = false;
    bool isReadingThrough = false; ///< gives the whole talk by itself
    std::vector<SpeechVoiceInfo> voices{}; ///< to choose from; empty without a speaker
    std::optional<QString> selectedVoiceID{};
    bool subtitlesOn = false;
    std::optional<QString> subtitle{}; ///< the sentence that is being spoken

    PDFExportStatus pdfExport{};
    RemoteIndicator remote{};

    bool operator==(const DeckState&) const = default;
};

/// Stands between a deck window's views and its presenter: the views call its operations, read its state, and observe
/// it. What the person chose for good goes into the settings.
class DeckController : public Observable, public std::enable_shared_from_this<DeckController> {
public:
    explicit DeckController(const DeckHostConfiguration& configuration);

    const DeckState& state() const { return m_state; }
    PresentationMode mode() const { return m_mode; }
    DeckPresenter& presenter() { return m_presenter; }
    MyNotesSession& notes() { return m_notes; } ///< the presenter's own
    TableOfContents tableOfContents() const { return m_presenter.tableOfContents(); }

    /// Gives the keyboard to the slides. The deck view sets it; operations that take the keyboard away call it.
    std::function<void()> focusDeck = [] {};

    void next();
    void back();
    void first();
    void last();
    void goToSlide(int index);

    void toggleNotesFocus();
    void toggleSlideFocus();
    void leaveFocus();
    void toggleControls();
    void toggleMyNotes();

    void scaleNotesText(double factor);
    void biggerNotesText();
    void smallerNotesText();
    void resetNotesText();
    void toggleNotesVersion();

    void speakThis();
    void toggleSpeaksAsYouGo();
    void toggleReadThrough();
    void togglePause();
    void chooseVoice(const SpeechVoiceInfo& voice);
    void toggleSubtitles();

    /// Writes the talk to `path`, and shows the file. Goes on when the window is closed. Does nothing while an export
    /// of this window runs.
    void exportPDF(DeckPDF::Kind kind, const QString& path);

    void showRemote(const RemoteIndicator& remote);

private:
    DeckController(const DeckHostConfiguration& configuration, const Deck& deck);
    void change(const std::function<void(DeckState&)>& change);
    void followPresenter();

    PresentationMode m_mode;
    std::shared_ptr<const ImageLoading> m_images;
    DeckPresenter m_presenter;
    SlideSnapshots m_snapshots;
    MyNotesSession m_notes;
    DeckState m_state;
    Platform::TaskHolder m_tidying;
};

}
