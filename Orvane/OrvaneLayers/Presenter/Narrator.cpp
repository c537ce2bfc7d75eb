/*
 * Turns the notes into speech through a shared speaker and, when reading through, moves the talk
 * along by itself. It knows the talk just through the functions in Talk: it asks them for text and
 * state, calls next to move, and reports changes back. A move is expected to call stepWillChange
 * before and stepIsShown after; the flags set before the move decide there what is spoken. While
 * reading through, the speaker's onFinished starts the wait for the next move, until the end of
 * the talk or stopReadThrough.
 */
#include "OrvaneLayers/Presenter/Narrator.h"

namespace Orvane {

// The functions in Talk are called without a check, and an empty std::function throws, so the
// owner has to fill them all.
Narrator::Narrator(std::shared_ptr<NotesSpeaking> speaker, Talk talk)
    : m_speaker(std::move(speaker))
    , m_talk(std::move(talk))
{
    if (!m_speaker)
        return;
    m_speaker->onSpeakingChange = m_talk.speechChanged;
    m_speaker->onFinished = [this] { continueReadThrough(); };
    m_speaker->onReady = [this] { greetSpeaker(); };
}

// The speaker is shared and may live longer. Its callbacks hold this narrator's address and the
// talk's functions, so they are taken away here.
Narrator::~Narrator()
{
    if (!m_speaker)
        return;
    m_speaker->onSpeakingChange = {};
    m_speaker->onFinished = {};
    m_speaker->onReady = {};
}

/// The speaker knows its voice now, which the notes name, or that it cannot speak.
void Narrator::greetSpeaker()
{
    if (!problem().isEmpty())
        stopReadThrough();
    m_talk.voiceChanged();
    m_talk.speechChanged();
}

void Narrator::stopSpeaker()
{
    if (m_speaker)
        m_speaker->stop();
}

void Narrator::stepWillChange()
{
    stopSpeaker();
    // While reading through, m_readsNextStep already asks for the step; both together would start
    // it twice.
    m_speaksNextStep = m_speaksAsYouGo && !m_isReadingThrough;
}

void Narrator::speakStep()
{
    if (!m_speaker)
        return;
    m_speaker->stop();
    if (const QString text = m_talk.spokenText(); !text.isEmpty())
        m_speaker->speak(text);
}

void Narrator::speakCurrentStep()
{
    if (!m_speaker)
        return;
    if (m_isReadingThrough)
        stopReadThrough();
    else if (m_speaker->isSpeaking())
        m_speaker->stop();
    else
        speakStep();
}

void Narrator::setSpeaksAsYouGo(bool on, bool speakNow)
{
    if (on == m_speaksAsYouGo)
        return;
    m_speaksAsYouGo = on;
    // An earlier stepWillChange may have left this set; the step would then be spoken at the next
    // stepIsShown without being wanted.
    m_speaksNextStep = false;
    if (on) {
        stopReadThrough();
        if (speakNow)
            speakStep();
    } else {
        stopSpeaker();
    }
    m_talk.speechChanged();
    m_talk.modeChanged();
}

void Narrator::stepIsShown()
{
    if (std::exchange(m_readsNextStep, false) && m_isReadingThrough) {
        // The speaker needs no check here: toggleReadThrough sets m_isReadingThrough only when
        // there is one, and it is not replaced later.
        if (const QString text = m_talk.spokenText(); !text.isEmpty())
            m_speaker->speak(text);
        else
            continueReadThrough();
    }
    if (std::exchange(m_speaksNextStep, false))
        speakStep();
}

void Narrator::toggleReadThrough()
{
    if (!m_speaker)
        return;
    if (m_isReadingThrough)
        return stopReadThrough();
    m_isReadingThrough = true;
    m_readsNextStep = true;
    m_talk.speechChanged();
    // Starts with the step already on show, for which no move will call stepIsShown.
    stepIsShown();
}

/// A step has been read: waits until its demonstration has settled, then moves on.
void Narrator::continueReadThrough()
{
    if (!m_isReadingThrough)
        return;
    if (m_talk.isAtEnd())
        return stopReadThrough();
    // Held as a task so that stopReadThrough can still call the move off.
    m_readThroughTask = Platform::after(0, [this] { advanceReadThrough(0); });
}

void Narrator::advanceReadThrough(int polls)
{
    constexpr double pollTime = 0.25;
    constexpr int maxPolls = 40; // ten seconds; then it moves on all the same
    if (polls < maxPolls && !m_talk.isSettled()) {
        m_readThroughTask = Platform::after(pollTime, [=, this] { advanceReadThrough(polls + 1); });
        return;
    }
    m_readsNextStep = true;
    // Lets moveWasAskedFor tell this move from one made by a person, which ends the reading.
    m_isMovingOn = true;
    m_talk.next();
    m_isMovingOn = false;
}

void Narrator::stopReadThrough()
{
    if (!m_isReadingThrough)
        return;
    m_isReadingThrough = false;
    m_readsNextStep = false;
    m_readThroughTask.cancel();
    stopSpeaker();
    m_talk.speechChanged();
}

void Narrator::moveWasAskedFor()
{
    if (!m_isMovingOn)
        stopReadThrough();
}

void Narrator::togglePause()
{
    if (!m_speaker)
        return;
    if (m_speaker->isPaused())
        m_speaker->resume();
    else if (m_speaker->isSpeaking())
        m_speaker->pause();
    m_talk.speechChanged();
    m_talk.modeChanged();
}

void Narrator::fallSilent()
{
    // Ends the loop without speaking on; it returns early when nothing is read through, so a
    // single spoken step needs the stop below.
    stopReadThrough();
    stopSpeaker();
}

void Narrator::chooseVoice(const SpeechVoiceInfo& voice)
{
    if (!m_speaker)
        return;
    stopReadThrough();
    m_speaker->setVoice(voice.id);
    // Told after the voice is set, so that whoever asks for voiceName in response gets the new
    // one.
    m_talk.voiceChanged();
    const QStringList names = voice.name.split(' ', Qt::SkipEmptyParts);
    m_speaker->speak("This is " + (names.isEmpty() ? voice.name : names.first()) + '.');
    m_talk.speechChanged();
}

std::optional<QString> Narrator::currentSentence() const
{
    return m_speaker ? m_speaker->currentSentence() : std::nullopt;
}

std::vector<SpeechVoiceInfo> Narrator::voices() const
{
    return m_speaker ? m_speaker->voices() : std::vector<SpeechVoiceInfo>();
}

std::optional<QString> Narrator::voiceIdentifier() const
{
    return m_speaker ? m_speaker->voiceIdentifier() : std::nullopt;
}

std::optional<QString> Narrator::voiceName() const
{
    // Gives nothing when there is no speaker, no chosen voice, or no voice in the list with the
    // chosen identifier.
    for (const SpeechVoiceInfo& voice : voices()) {
        if (voice.id == voiceIdentifier())
            return voice.name;
    }
    return {};
}

}
