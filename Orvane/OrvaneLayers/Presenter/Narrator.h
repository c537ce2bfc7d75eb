#pragma once

#include "Core/Task.h"
#include "OrvaneModel/Speech/NotesSpeaking.h"

namespace Orvane {

/// Says the notes of a talk: of one step when asked to, of every step that is shown, or of the whole talk, which it
/// then moves through by itself. Without a speaker nothing is heard, and only the wish to speak as you go is kept.
class Narrator {
public:
    /// What it needs of the talk, and what it tells it.
    struct Talk {
        std::function<QString()> spokenText; ///< of the step that shows
        std::function<bool()> isSettled;
        std::function<bool()> isAtEnd;
        std::function<void()> next;

        std::function<void()> speechChanged; ///< anything that the questions below answer
        std::function<void()> modeChanged; ///< speaking as you go, or the pause
        std::function<void()> voiceChanged;
    };
    Narrator(std::shared_ptr<NotesSpeaking> speaker, Talk talk);
    ~Narrator();
    Narrator(const Narrator&) = delete;
    Narrator& operator=(const Narrator&) = delete;

    // What people ask for
    /// Or falls silent, if it speaks.
    void speakCurrentStep();
    void toggleSpeaksAsYouGo() { setSpeaksAsYouGo(!m_speaksAsYouGo, true); }
    void setSpeaksAsYouGo(bool on, bool speakNow);
    void toggleReadThrough();
    void stopReadThrough();
    void togglePause();
    void chooseVoice(const SpeechVoiceInfo& voice);
    void fallSilent();

    // What the talk tells it
    /// Whoever takes the talk into their own hands ends reading through.
    void moveWasAskedFor();
    /// What is being said belongs to the old step.
    void stepWillChange();
    /// Says the step, if it is a new one and somebody waits for that.
    void stepIsShown();

    QString problem() const { return m_speaker ? m_speaker->problem() : QString(); }
    bool isSpeaking() const { return m_speaker && m_speaker->isSpeaking(); }
    bool isPaused() const { return m_speaker && m_speaker->isPaused(); }
    bool speaksAsYouGo() const { return m_speaksAsYouGo; }
    bool isReadingThrough() const { return m_isReadingThrough; }
    /// True while reading through itself calls `Talk::next`.
    bool isMovingOn() const { return m_isMovingOn; }
    std::optional<QString> currentSentence() const;
    std::vector<SpeechVoiceInfo> voices() const;
    std::optional<QString> voiceIdentifier() const;
    std::optional<QString> voiceName() const;

private:
    void greetSpeaker();
    void stopSpeaker();
    void speakStep();
    void continueReadThrough();
    void advanceReadThrough(int polls);

    std::shared_ptr<NotesSpeaking> m_speaker;
    Talk m_talk;
    bool m_speaksAsYouGo = false;
    bool m_speaksNextStep = false; ///< when it is shown
    bool m_isReadingThrough = false;
    bool m_readsNextStep = false; ///< the same, for reading through
    bool m_isMovingOn = false;
    Platform::TaskHolder m_readThroughTask;
};

}
