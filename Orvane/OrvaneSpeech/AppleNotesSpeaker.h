#pragma once

#include "Core/Task.h"
#include "OrvaneModel/Speech/NotesSpeaking.h"
#include "Speech/SpeechEngine.h"

namespace Orvane {

/// Reads notes aloud with a voice of the system, sentence by sentence. One that has been paused goes on with the
/// sentence it was in.
class AppleNotesSpeaker final : public NotesSpeaking {
public:
    static constexpr double defaultRate = 0.4; ///< a little slower than normal speech

    struct Wishes {
        QString voiceName; ///< preferred, in whatever quality there is
        QString language; ///< "en-US"
        QString savedVoice{}; ///< the id of the one chosen last time; it goes before all others
    };
    AppleNotesSpeaker(std::unique_ptr<Platform::SpeechEngine> engine, Wishes wishes);

    void speak(const QString& text) override;
    void stop() override;
    void pause() override;
    void resume() override;
    bool isSpeaking() const override { return m_state.isSpeaking(); }
    bool isPaused() const override { return m_isPaused; }
    std::optional<QString> currentSentence() const override { return m_currentSentence; }

    std::vector<SpeechVoiceInfo> voices() const override { return m_voices; }
    std::optional<QString> voiceIdentifier() const override { return m_voice; }
    void setVoice(const QString& id) override;
    QString problem() const override { return m_engine->problem(); }

private:
    void followEngine();
    void chooseVoice();
    void sayNextSentence();
    void sentenceWillSpeak();
    void utteranceEnded(bool finished);
    void fallSilent();
    void end(bool finished);

    std::unique_ptr<Platform::SpeechEngine> m_engine;
    Wishes m_wishes;
    std::vector<SpeechVoiceInfo> m_voices;
    std::optional<QString> m_voice;

    SpeakingState m_state; ///< an utterance is one sentence
    QString m_text; ///< from the sentence being spoken on
    std::optional<QString> m_currentSentence;
    bool m_isPaused = false;
    Platform::TaskHolder m_breath; ///< after the last sentence
};

}
