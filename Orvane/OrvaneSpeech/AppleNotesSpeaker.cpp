/*
 * Speaks a text by giving the engine one sentence at a time. m_text holds what is left: when the
 * engine reports a sentence as ended, it is cut off the front and the next is said, until none is
 * found and a short breath ends the speech. Utterances are numbered by m_state, and a report with
 * any number but the current one is dropped.
 */
#include "OrvaneSpeech/AppleNotesSpeaker.h"

#include "OrvaneModel/Speech/SpokenSentence.h"

namespace Orvane {

using Platform::SpeechEngine;

namespace {
void notify(const std::function<void()>& observer)
{
    if (observer)
        observer();
}
}

AppleNotesSpeaker::AppleNotesSpeaker(std::unique_ptr<SpeechEngine> engine, Wishes wishes)
    : m_engine(std::move(engine))
    , m_wishes(std::move(wishes))
{
    m_engine->onChange = [this] { followEngine(); };
    m_engine->onReport = [this](int utterance, SpeechEngine::Report report) {
        if (m_state.current != utterance)
            return; // stopped, paused or replaced meanwhile
        if (report == SpeechEngine::Report::begun)
            sentenceWillSpeak();
        else
            utteranceEnded(report == SpeechEngine::Report::ended);
    };
}

void AppleNotesSpeaker::followEngine()
{
    if (m_engine->isReady()) {
        chooseVoice();
        // A text given before the engine was ready has waited in m_text and begins here, after the
        // voice has been chosen.
        if (isSpeaking() && !m_isPaused)
            sayNextSentence(); // or once more, when the engine had broken down
    } else if (isSpeaking()) {
        end(false);
    }
    notify(onReady);
}

void AppleNotesSpeaker::chooseVoice()
{
    std::vector<SpeechVoiceInfo> voices;
    for (const auto& [id, name, language, quality] : m_engine->voices())
        voices.push_back({id, name, language, quality});
    m_voices = SpeechVoiceInfo::offered(std::move(voices), m_wishes.language);
    // The list is renewed each time, but a voice once chosen stays.
    if (m_voice || m_voices.empty())
        return;
    const auto& [name, language, saved] = m_wishes;
    m_voice = SpeechVoiceInfo::pick(saved, name, language, m_voices).value_or(m_voices.front()).id;
}

void AppleNotesSpeaker::speak(const QString& text)
{
    if (text.isEmpty())
        return;
    m_engine->tryAgain();
    fallSilent();
    m_text = text;
    m_currentSentence.reset();
    m_isPaused = false;
    sayNextSentence();
    notify(onSpeakingChange);
}

void AppleNotesSpeaker::stop()
{
    if (!isSpeaking())
        return;
    // Has to come before end(), which clears the state by which fallSilent() knows that there is
    // something to cancel.
    fallSilent();
    end(false);
}

void AppleNotesSpeaker::pause()
{
    if (!isSpeaking() || m_isPaused)
        return;
    // Before m_isPaused is set, as fallSilent() leaves the engine alone in a pause.
    fallSilent();
    m_state.beginUtterance(); // to come; what is still heard of the last one means nothing now
    m_isPaused = true;
    notify(onSpeakingChange);
}

void AppleNotesSpeaker::resume()
{
    if (!m_isPaused)
        return;
    m_isPaused = false;
    // m_text still begins with the interrupted sentence, so that one is said from its start.
    sayNextSentence();
    notify(onSpeakingChange);
}

void AppleNotesSpeaker::setVoice(const QString& id)
{
    // An unknown id changes nothing. A known one is heard from the next sentence on.
    for (const SpeechVoiceInfo& voice : m_voices) {
        if (voice.id == id)
            m_voice = id;
    }
}

void AppleNotesSpeaker::sayNextSentence()
{
    constexpr double breath = 0.2;
    // While the engine is not ready, nothing is said, and followEngine() calls this again.
    const int utterance = m_state.beginUtterance();
    const auto sentence = SpokenSentence::containing(0, m_text);
    if (!sentence)
        m_breath = Platform::after(breath, [this] { end(true); });
    else if (m_engine->isReady())
        m_engine->say(utterance, *sentence, m_voice.value_or(QString()));
}

void AppleNotesSpeaker::sentenceWillSpeak()
{
    m_currentSentence = SpokenSentence::containing(0, m_text);
    notify(onSpeakingChange);
}

void AppleNotesSpeaker::utteranceEnded(bool finished)
{
    if (!finished)
        return end(false); // somebody else has cut it off
    const QString sentence = SpokenSentence::containing(0, m_text).value_or(QString());
    // What stands before the sentence goes as well: if "One." is found in " One. Two.", 1 + 4
    // characters are removed and " Two." is left.
    m_text.remove(0, m_text.indexOf(sentence) + sentence.size());
    sayNextSentence();
}

void AppleNotesSpeaker::fallSilent()
{
    m_breath.cancel();
    if (isSpeaking() && !m_isPaused)
        m_engine->cancel();
}

void AppleNotesSpeaker::end(bool finished)
{
    m_state.clear();
    m_currentSentence.reset();
    m_isPaused = false;
    notify(onSpeakingChange);
    if (finished)
        notify(onFinished);
}

}
