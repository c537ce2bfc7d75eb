#pragma once

#include "OrvaneModel/Speech/SpeechVoiceInfo.h"

#include <functional>

namespace Orvane {

/// Reads the speaker's notes aloud. Used on the main thread only.
class NotesSpeaking {
public:
    virtual ~NotesSpeaking() = default;

    std::function<void()> onSpeakingChange; // speaking starts, stops, pauses or goes on, or the sentence changes
    std::function<void()> onFinished; // a text has come to its end; not when it was stopped
    std::function<void()> onReady; // its voices are known now, or its problem

    /// Stops what is being spoken and speaks the text, if there is any.
    virtual void speak(const QString& text) = 0;
    virtual void stop() = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual bool isSpeaking() const = 0; // also while paused
    virtual bool isPaused() const = 0;
    virtual std::optional<QString> currentSentence() const = 0; // for the subtitle

    /// Why nothing can be heard, such as "speech-dispatcher is not installed"; empty as long as there is hope.
    virtual QString problem() const { return {}; }

    virtual std::vector<SpeechVoiceInfo> voices() const = 0; // those to offer
    virtual std::optional<QString> voiceIdentifier() const = 0;
    /// Keeps the voice when there is none with this id.
    virtual void setVoice(const QString& id) = 0;
};

/// Tells the utterance that is being spoken from those that it has replaced.
struct SpeakingState {
    std::optional<int> current = {};
    int issued = 0; // how many there were, and the id of the next one

    bool isSpeaking() const { return current.has_value(); }
    int beginUtterance() { return *(current = issued++); }
    /// Whether something was being spoken.
    bool clear() { return std::exchange(current, std::nullopt).has_value(); }
    /// Whether it was the current utterance that has ended.
    bool finish(int utterance) { return current == utterance && clear(); }
    bool operator==(const SpeakingState&) const = default;
};

}
