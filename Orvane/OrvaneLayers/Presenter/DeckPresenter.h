#pragma once

#include "Core/Task.h"
#include "OrvaneLayers/PresentationMode.h"
#include "OrvaneLayers/Presenter/Narrator.h"
#include "OrvaneLayers/Presenter/NotesPanel.h"
#include "OrvaneLayers/Presenter/PreparedImages.h"
#include "OrvaneLayers/Slide/SlideScene.h"
#include "OrvaneModel/Deck.h"
#include "OrvaneModel/TableOfContents.h"
#include "RemoteControlProtocol/RemoteCommand.h"
#include "RemoteControlProtocol/RemoteState.h"

namespace Orvane {

/// Gives the talk in one window: owns its layers, shows slides and steps, the notes beside them, and has a
/// narrator to speak them. Windows hand it keys and sizes; whoever wants to know what changed sets the callbacks.
/// Rectangles are in the root layer's coordinates, origin at the bottom left.
class DeckPresenter {
public:
    struct Options {
        PresentationMode mode = PresentationMode::audience;
        std::shared_ptr<NotesSpeaking> speaker{}; ///< only for a presenter
        bool startsFullSlide = false;
        double scale = 1; ///< pixels a point, until the first resize
    };
    DeckPresenter(Deck deck, std::shared_ptr<const ImageLoading> images, Options options);

    std::function<void()> onSpeechChange; ///< speaking, pausing, reading through or the page focus changed
    std::function<void()> onChange; ///< another slide, step, focus, notes version or way of speaking
    std::function<void()> onSlideShown; ///< a slide has been put on the stage

    // The window
    const CALayerPtr& rootLayer() const { return m_root; }
    /// Shows the slide anew when the size or the scale is another one.
    void resize(double width, double height, double scale);
    struct Layout {
        CGRect slide;
        std::optional<CGRect> notes{};
    };
    Layout layout() const;

    // The way through the talk
    void next();
    void back();
    void replay();
    void jump(int index);
    void jumpToFirst() { jump(0); }
    void jumpToLast() { jump(m_cursor.count() - 1); }
    /// Moves the cursor before anything has been shown.
    void setSlideIndex(int index) { m_cursor.jump(index); }
    int slideIndex() const { return m_cursor.index(); }
    const DeckCursor& cursor() const { return m_cursor; }
    const std::vector<Slide>& slides() const { return m_deck.slides; }
    const Slide& currentSlide() const { return m_deck.slides[m_cursor.index()]; }
    const SlideScene* scene() const { return m_scene.get(); }
    TableOfContents tableOfContents() const { return TableOfContents(m_deck.slides); }

    // What fills a presenter's window
    PageFocus focus() const { return m_focus; }
    void setFocus(PageFocus focus);
    void toggleNotesFocus();
    void toggleSlideFocus();
    void leaveFocus();
    void leaveNotesFocus();
    void setFullSlide(bool on);

    // The notes
    std::optional<CGRect> notesRect() const { return m_layout.notes; }
    std::optional<double> notesScrollFraction() const;
    double notesTextScale() const { return m_notesTextScale; }
    void scaleNotesText(double factor);
    void resetNotesText();
    void scrollNotes(double distance);
    void scrollNotesByPage(double pages);
    bool hitsNotesThumb(CGPoint point) const;
    void dragNotesThumb(CGPoint point);
    bool hitsSlide(CGPoint point) const;
    NotesVersion notesVersion() const { return m_notesVersion; }
    void setNotesVersion(NotesVersion version);
    void toggleNotesVersion();
    void setBuildLabel(const std::optional<QString>& label) { m_buildLabel = label; }

    /// Speaks the notes, and can give the whole talk by itself.
    Narrator& narrator() { return m_narrator; }

    // The remote
    void handleRemoteCommand(const RemoteCommand& command);
    RemoteState remoteState() const;
    /// A line over the window about the remote; none when empty.
    void showRemoteBadge(const QString& text);

private:
    using From = CATransition::From;
    static void notify(const std::function<void()>& observer)
    {
        if (observer)
            observer();
    }
    void showSlide(std::optional<From> from);
    void preparePictures();
    bool fadesInto(const Slide& slide, std::optional<From> from) const;
    void moveTo(int index);
    void showStep();
    void refreshAfterStep();
    void rebuildNotesPanel();
    void changeNotesTextScale(double scale);

    Narrator::Talk talkToNarrate();
    QString spokenText() const;
    bool isAtEnd() const;

    Deck m_deck;
    std::shared_ptr<PreparedImages> m_images;
    PresentationMode m_mode;
    PageFocus m_focus;
    DeckCursor m_cursor;
    CGSize m_size;
    double m_scale;
    Layout m_layout;

    CALayerPtr m_root;
    CALayerPtr m_stage; ///< holds the slide
    std::unique_ptr<SlideScene> m_scene;
    std::optional<Slide> m_shownSlide;
    std::unique_ptr<NotesPanel> m_notesPanel;
    CALayerPtr m_remoteBadge;
    Platform::TaskHolder m_fillTask; ///< runs while a demonstration fills the slide, before the next one

    NotesVersion m_notesVersion = NotesVersion::outline;
    double m_notesTextScale = 1;
    std::optional<QString> m_buildLabel;

    Narrator m_narrator;
};

}
