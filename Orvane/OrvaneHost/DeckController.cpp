/*
 * Keeps the one DeckState that the views of a deck window read, and passes their operations on to
 * the presenter and its narrator. State flows one way: an operation changes the presenter,
 * followPresenter copies the result, and change hands the new state to the observers' side. A few
 * values, such as the visibility of the controls, the notes panel, the subtitles and the remote,
 * belong to the controller itself. Voice, reading along and visible controls are also written to
 * the settings and read back at the next start.
 */
#include "OrvaneHost/DeckController.h"

#include "Core/Bundle.h"
#include "Core/Fatal.h"
#include "Core/Settings.h"
#include "OrvaneHost/Tidying.h"
#include "OrvaneLayers/ImageLoading.h"
#include "OrvaneModel/BuildInfo.h"
#include "OrvaneModel/Talk/StoryDeck.h"
#include "OrvaneSpeech/AppleNotesSpeaker.h"
#include "Speech/SpeechDispatcher.h"

#include <QGuiApplication>
#include <QScreen>

namespace Orvane {

using Platform::Settings;

namespace {
// These names are how stored choices are found again; with another name, an earlier choice would
// no longer be read.
constexpr char voiceKey[] = "orvane.voice";
constexpr char controlsVisibleKey[] = "orvane.controlsVisible";
constexpr char speaksAsYouGoKey[] = "orvane.speaksAsYouGo";
constexpr double textStep = 1.1;
constexpr double slideChangeTime = 1.5; // seconds until the old slide has gone for certain

// Picks the slides for the mode: an audience gets the public version even if the backup was asked
// for, a presenter gets the presenter version, and a presenter with the backup gets the whole
// deck. The check at the end covers a failure of the first step as well as of the narrowing.
Deck deckFor(const DeckHostConfiguration& configuration)
{
    auto deck = Deck::make(StoryDeck::slides());
    if (deck && configuration.mode == PresentationMode::audience)
        deck = deck->publicVersion();
    else if (deck && !configuration.includesBackup)
        deck = deck->presenterVersion();
    if (!deck)
        Platform::fatal("the story deck has no slides");
    return std::move(*deck);
}

std::shared_ptr<NotesSpeaking> makeSpeaker()
{
    const QString language = "en-US";
    // The saved voice is the id that chooseVoice stored; it is passed along with the preferred
    // name and language.
    return std::make_shared<AppleNotesSpeaker>(
        std::make_unique<Platform::SpeechDispatcher>(language, AppleNotesSpeaker::defaultRate),
        AppleNotesSpeaker::Wishes{
            .voiceName = "Ava",
            .language = language,
            .savedVoice = Settings::standard().value(voiceKey).toString(),
        });
}

double screenScale()
{
    const QScreen* screen = QGuiApplication::primaryScreen();
    // Without a screen, a scale of 2 is assumed.
    return screen ? screen->devicePixelRatio() : 2;
}
}

// Builds the deck once and delegates, so that presenter, snapshots and notes all start from the
// same slides.
DeckController::DeckController(const DeckHostConfiguration& configuration)
    : DeckController(configuration, deckFor(configuration))
{
}

// Members are initialised in the order of their declaration, and this relies on it: the images
// come before the presenter and the snapshots that load through them, and the snapshots before the
// notes, whose callback asks them for pictures.
DeckController::DeckController(const DeckHostConfiguration& configuration, const Deck& deck)
    : m_mode(configuration.mode)
    , m_images(std::make_shared<FolderImageLoader>(configuration.assetsDirectory))
    , m_presenter(deck, m_images,
          {
              .mode = configuration.mode,
              .speaker = configuration.mode == PresentationMode::presenter ? makeSpeaker() : nullptr,
              .startsFullSlide = configuration.startsWithSlideFullPage,
              .scale = screenScale(),
          })
    , m_snapshots(deck.slides, m_images)
    , m_notes({configuration.notesDirectory}, deck.slides,
          [this](int slide, bool mayRender) { return m_snapshots.pictures(slide, mayRender); })
{
    const auto build = BuildInfo::make(Platform::bundleInformation());
    m_presenter.setBuildLabel(build ? std::optional(build->label()) : std::nullopt);
    m_presenter.narrator().setSpeaksAsYouGo(Settings::standard().value(speaksAsYouGoKey).toBool(), false);
    // The typed number has 64 bits, so it is clamped before the cast to int: -3 becomes 0, and
    // 5000000000 becomes INT_MAX. The length of the deck is not considered here.
    if (configuration.startSlide)
        m_presenter.setSlideIndex(int(std::clamp<qint64>(*configuration.startSlide, 0, INT_MAX)));
    m_state.controlsVisible = Settings::standard().value(controlsVisibleKey).toBool(true);
    m_state.subtitlesOn = configuration.showsSubtitles;
    // Fills the state once by hand, since the callbacks below are not set while the start slide is
    // chosen.
    followPresenter();
    m_presenter.onSlideShown = [this] {
        followPresenter();
        m_notes.showSlide(m_presenter.slideIndex());
        // Waits 1.5 seconds, so that tidying does not compete with the change of slides.
        m_tidying = Platform::after(slideChangeTime, tidyUp);
    };
    m_presenter.onSpeechChange = [this] { followPresenter(); };
}

void DeckController::change(const std::function<void(DeckState&)>& change)
{
    // Works on a copy, so that set gets the old and the new state together. Writing to m_state
    // directly would bypass it.
    DeckState next = m_state;
    change(next);
    set(m_state, std::move(next));
}

/// The presenter alone knows these; they are never computed here.
void DeckController::followPresenter()
{
    // Copies everything in a single change, so that no view sees a new slide with the old speech
    // state. Fields not named here keep their values, because the copy starts from m_state.
    change([this](DeckState& state) {
        state.slideIndex = m_presenter.slideIndex();
        state.focus = m_presenter.focus();
        state.notesRect = m_presenter.notesRect();
        state.notesTextScale = m_presenter.notesTextScale();
        state.notesVersion = m_presenter.notesVersion();
        const Narrator& narrator = m_presenter.narrator();
        state.speechProblem = narrator.problem();
        state.voices = narrator.voices();
        state.isSpeaking = narrator.isSpeaking();
        state.isPaused = narrator.isPaused();
        state.speaksAsYouGo = narrator.speaksAsYouGo();
        state.isReadingThrough = narrator.isReadingThrough();
        state.selectedVoiceID = narrator.voiceIdentifier();
        state.subtitle = narrator.currentSentence();
    });
}

void DeckController::next()
{
    // No followPresenter here: the callbacks set in the constructor bring the state along when a
    // slide is shown or the speech changes.
    m_presenter.next();
}
void DeckController::back()
{
    m_presenter.back();
}
void DeckController::first()
{
    m_presenter.jumpToFirst();
}
void DeckController::last()
{
    m_presenter.jumpToLast();
}

void DeckController::goToSlide(int index)
{
    m_presenter.jump(index);
    focusDeck();
}

void DeckController::toggleNotesFocus()
{
    m_presenter.toggleNotesFocus();
    followPresenter();
}

void DeckController::toggleSlideFocus()
{
    m_presenter.toggleSlideFocus();
    followPresenter();
}

void DeckController::leaveFocus()
{
    m_presenter.leaveFocus();
    followPresenter();
}

void DeckController::toggleControls()
{
    change([](DeckState& state) { state.controlsVisible = !state.controlsVisible; });
    // Must come after the change, as it stores the new value.
    Settings::standard().set(controlsVisibleKey, m_state.controlsVisible);
    focusDeck();
}

void DeckController::toggleMyNotes()
{
    change([](DeckState& state) { state.isMyNotesOpen = !state.isMyNotesOpen; });
    // When the panel has just opened, the keyboard is left alone. Only closing it saves the notes
    // and gives the keyboard back to the slides.
    if (m_state.isMyNotesOpen)
        return;
    m_notes.saveNow();
    focusDeck();
}

void DeckController::scaleNotesText(double factor)
{
    m_presenter.scaleNotesText(factor);
    followPresenter();
}

void DeckController::biggerNotesText()
{
    scaleNotesText(textStep);
}

void DeckController::smallerNotesText()
{
    // Dividing by the same step undoes one enlargement: 1 * 1.1 / 1.1 is 1 again.
    scaleNotesText(1 / textStep);
}

void DeckController::resetNotesText()
{
    m_presenter.resetNotesText();
    followPresenter();
}

void DeckController::toggleNotesVersion()
{
    m_presenter.toggleNotesVersion();
    followPresenter();
}

void DeckController::speakThis()
{
    m_presenter.narrator().speakCurrentStep();
}

void DeckController::toggleSpeaksAsYouGo()
{
    m_presenter.narrator().toggleSpeaksAsYouGo();
    // The setting below is taken from m_state, which has the narrator's new value only after this
    // call.
    followPresenter();
    Settings::standard().set(speaksAsYouGoKey, m_state.speaksAsYouGo);
    focusDeck();
}

void DeckController::toggleReadThrough()
{
    m_presenter.narrator().toggleReadThrough();
    followPresenter();
}

void DeckController::togglePause()
{
    m_presenter.narrator().togglePause();
    followPresenter();
    focusDeck();
}

void DeckController::chooseVoice(const SpeechVoiceInfo& voice)
{
    m_presenter.narrator().chooseVoice(voice);
    followPresenter();
    Settings::standard().set(voiceKey, voice.id);
}

void DeckController::toggleSubtitles()
{
    // Not written to the settings: each controller starts with what its configuration says.
    change([](DeckState& state) { state.subtitlesOn = !state.subtitlesOn; });
}

void DeckController::showRemote(const RemoteIndicator& remote)
{
    change([&](DeckState& state) { state.remote = remote; });
}

}
