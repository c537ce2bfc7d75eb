/*
 * Speaks the notes of the step on show, lets the talk run by itself, and answers the remote with
 * commands carried out and a state to display. Two flags carry speech across a move: prepareSpeech
 * sets m_speaksNextStep and advanceReadThrough sets m_readsNextStep, and readOn takes both down
 * once the new step can be spoken. Reading through is a loop: readOn speaks, continueReadThrough
 * schedules the move, and advanceReadThrough waits for the scene and calls next. The loop ends at
 * the last step or through stopReadThrough.
 */
#include "OrvaneLayers/Kit/Kit.h"
#include "OrvaneLayers/Presenter/DeckPresenter.h"

namespace Orvane {

/// The speaker knows its voice now, which the notes name, or that it cannot speak.
void DeckPresenter::greetSpeaker()
{
    if (!canSpeak())
        stopReadThrough();
    quietly([&] { rebuildNotesPanel(); });
    notify(onSpeechChange);
}

void DeckPresenter::stopSpeaker()
{
    if (m_speaker)
        m_speaker->stop();
}

/// Before every move: what is being said belongs to the old step.
void DeckPresenter::prepareSpeech()
{
    stopSpeaker();
    // Reading through has its own flag, m_readsNextStep. With both set, readOn would start the
    // step and speakStep would cut it off to start it again.
    m_speaksNextStep = m_speaksAsYouGo && !m_isReadingThrough;
}

QString DeckPresenter::spokenText() const
{
    // Without a scene the slide counts as a single step, number 0 of 1, just as remoteState
    // reports it.
    return speechText(
        currentSlide(), m_notesVersion, m_scene ? m_scene->currentStep() : 0, m_scene ? m_scene->stepCount() : 1);
}

void DeckPresenter::speakStep()
{
    if (!m_speaker)
        return;
    // Stops first, so that a step without text leaves silence and not the words of the one before.
    m_speaker->stop();
    if (const QString text = spokenText(); !text.isEmpty())
        m_speaker->speak(text);
}

void DeckPresenter::speakCurrentStep()
{
    if (!m_speaker)
        return;
    // Reading through is asked about first: stopping just the speaker would leave
    // m_isReadingThrough set and the loop alive.
    if (m_isReadingThrough)
        stopReadThrough();
    else if (m_speaker->isSpeaking())
        m_speaker->stop();
    else
        speakStep();
}

void DeckPresenter::setSpeaksAsYouGo(bool on, bool speakNow)
{
    if (on == m_speaksAsYouGo)
        return;
    m_speaksAsYouGo = on;
    // Drops a wish left by an earlier move, which would make readOn say a step that nobody waits
    // for any more.
    m_speaksNextStep = false;
    if (on) {
        // Has to come before speakStep, because it stops the speaker and would cut off the new
        // words.
        stopReadThrough();
        if (speakNow)
            speakStep();
    } else {
        stopSpeaker();
    }
    notify(onSpeechChange);
    notify(onChange);
}

/// At the refresh after a move: says the new step, if somebody waits for that.
void DeckPresenter::readOn()
{
    // The exchange clears the flag whatever follows, so a second refresh of the same step does not
    // say it twice. A step without text has no speech whose end could carry the loop on, so it
    // continues at once.
    if (std::exchange(m_readsNextStep, false) && m_isReadingThrough) {
        if (const QString text = spokenText(); !text.isEmpty())
            m_speaker->speak(text);
        else
            continueReadThrough();
    }
    if (std::exchange(m_speaksNextStep, false))
        speakStep();
}

void DeckPresenter::toggleReadThrough()
{
    if (!canSpeak())
        return;
    if (m_isReadingThrough)
        return stopReadThrough();
    // Both flags are set before the observers hear of it. The step to begin with is already on
    // show, so readOn is called here without a move.
    m_isReadingThrough = true;
    m_readsNextStep = true;
    notify(onSpeechChange);
    readOn();
}

/// A step has been read: waits until its demonstration has settled, then moves on.
void DeckPresenter::continueReadThrough()
{
    if (!m_isReadingThrough)
        return;
    if (isAtEnd())
        return stopReadThrough();
    // The task is kept in m_readThroughTask, where stopReadThrough can cancel a move that has not
    // happened yet.
    m_readThroughTask = Platform::after(0, [this] { advanceReadThrough(0); });
}

void DeckPresenter::advanceReadThrough(int polls)
{
    constexpr double pollTime = 0.25;
    constexpr int maxPolls = 40; // ten seconds; then it moves on all the same
    // An unsettled scene is asked again at counts 0 to 39, a quarter of a second apart; at count
    // 40 the talk moves on. Without a scene there is nothing to wait for.
    if (polls < maxPolls && m_scene && !m_scene->isSettled()) {
        m_readThroughTask = Platform::after(pollTime, [=, this] { advanceReadThrough(polls + 1); });
        return;
    }
    // The flag must be up before next, since the refresh that reads it may come within that call.
    // m_readThroughMoves tells userMoves that this move is the loop's own; otherwise it would end
    // the reading.
    m_readsNextStep = true;
    m_readThroughMoves = true;
    next();
    m_readThroughMoves = false;
}

void DeckPresenter::stopReadThrough()
{
    if (!m_isReadingThrough)
        return;
    // Cleared before the speaker is stopped, so that continueReadThrough returns at once should it
    // still be called.
    m_isReadingThrough = false;
    m_readsNextStep = false;
    m_readThroughTask.cancel();
    stopSpeaker();
    notify(onSpeechChange);
}

/// Whoever takes the talk into their own hands ends reading through.
void DeckPresenter::userMoves()
{
    if (!m_readThroughMoves)
        stopReadThrough();
}

bool DeckPresenter::isAtEnd() const
{
    // Steps count from 0: with three steps, step 2 is the last, as 2 >= 3 - 1.
    return m_cursor.isLast() && (!m_scene || m_scene->currentStep() >= m_scene->stepCount() - 1);
}

void DeckPresenter::togglePause()
{
    if (!m_speaker)
        return;
    // The pause is asked about first, so it does not matter whether a paused speaker also counts
    // as speaking.
    if (m_speaker->isPaused())
        m_speaker->resume();
    else if (m_speaker->isSpeaking())
        m_speaker->pause();
    notify(onSpeechChange);
    notify(onChange);
}

void DeckPresenter::setNotesVersion(NotesVersion version)
{
    if (version == m_notesVersion)
        return;
    stopReadThrough();
    // Needed besides stopReadThrough, which does nothing when a single step is being spoken.
    stopSpeaker();
    m_notesVersion = version;
    quietly([&] { rebuildNotesPanel(); });
    notify(onChange);
}

void DeckPresenter::toggleNotesVersion()
{
    setNotesVersion(m_notesVersion == NotesVersion::outline ? NotesVersion::essay : NotesVersion::outline);
}

void DeckPresenter::chooseVoice(const SpeechVoiceInfo& voice)
{
    if (!m_speaker)
        return;
    stopReadThrough();
    m_speaker->setVoice(voice.id);
    // Comes after setVoice, so that the panel names the new voice.
    quietly([&] { rebuildNotesPanel(); });
    // A voice called "Robot Two" says "This is Robot."; a name without any words in it is used
    // whole.
    const QStringList names = voice.name.split(' ', Qt::SkipEmptyParts);
    m_speaker->speak("This is " + (names.isEmpty() ? voice.name : names.first()) + '.');
    notify(onSpeechChange);
}

std::optional<QString> DeckPresenter::currentSentence() const
{
    return m_speaker ? m_speaker->currentSentence() : std::nullopt;
}

std::vector<SpeechVoiceInfo> DeckPresenter::voices() const
{
    return m_speaker ? m_speaker->voices() : std::vector<SpeechVoiceInfo>();
}

std::optional<QString> DeckPresenter::voiceIdentifier() const
{
    return m_speaker ? m_speaker->voiceIdentifier() : std::nullopt;
}

void DeckPresenter::handleRemoteCommand(const RemoteCommand& command)
{
    switch (command.kind) {
    case RemoteCommand::scrollNotes:
        // Any argument but 0 goes a page toward the end of the notes, 0 a page back.
        return scrollNotesByPage(command.argument ? 1 : -1);
    case RemoteCommand::jump:
        return jump(command.argument);
    case RemoteCommand::speak:
        // Switching on speaks the current step at once; a command for the state already in force
        // changes nothing.
        return setSpeaksAsYouGo(command.argument, true);
    case RemoteCommand::fullSlide:
        return setFullSlide(command.argument);
    case RemoteCommand::next:
        return next();
    case RemoteCommand::back:
        return back();
    case RemoteCommand::replay:
        return replay();
    case RemoteCommand::togglePause:
        return togglePause();
    }
}

RemoteState DeckPresenter::remoteState() const
{
    RemoteState state{
        .deck = m_mode == PresentationMode::presenter ? RemoteState::Deck::presenter : RemoteState::Deck::publicVersion,
        .slideIndex = m_cursor.index(),
        .slideCount = m_cursor.count(),
        .step = m_scene ? m_scene->currentStep() : 0,
        .stepCount = m_scene ? m_scene->stepCount() : 1,
    };
    state.modes.setFlag(RemoteState::speaksAsYouGo, m_speaksAsYouGo);
    state.modes.setFlag(RemoteState::speechPaused, isSpeechPaused());
    state.modes.setFlag(RemoteState::slideFullPage, m_focus == PageFocus::slide);
    state.modes.setFlag(RemoteState::essayNotes, m_notesVersion == NotesVersion::essay);
    return state;
}

void DeckPresenter::showRemoteBadge(const QString& text)
{
    if (m_mode != PresentationMode::presenter)
        return;
    quietly([&] {
        if (m_remoteBadge)
            m_remoteBadge->removeFromSuperlayer();
        // The old line goes first, so an empty text just clears it. The return below leaves the
        // lambda, not the method.
        m_remoteBadge.reset();
        if (text.isEmpty())
            return;
        // The origin is at the bottom left, so the line ends 2 points below the top edge. A window
        // 1000 wide gives it 600, one 300 wide the minimum of 200.
        m_remoteBadge = Labels{m_scale}(
            text, Face::medium, 15, Hue::amber, {24, m_size.height - 24, std::max(200.0, 0.6 * m_size.width), 22});
        m_remoteBadge->setZPosition(100);
        m_root->addSublayer(m_remoteBadge);
    });
}

}
