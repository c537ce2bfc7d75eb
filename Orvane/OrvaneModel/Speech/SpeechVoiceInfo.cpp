/*
 * Ranks the system's voices without keeping any state. Where the country is not to matter, only
 * the first two letters of a language are compared, so "en-GB" passes for "en-US"; the last resort
 * in pick needs the whole code.
 */
#include "OrvaneModel/Speech/SpeechVoiceInfo.h"

#include <tuple>

namespace Orvane {

namespace {

/// The first of the best voices that pass the test.
template <class Test> std::optional<SpeechVoiceInfo> best(const std::vector<SpeechVoiceInfo>& voices, Test test)
{
    const SpeechVoiceInfo* best = nullptr;
    for (const SpeechVoiceInfo& voice : voices) {
        // Strictly greater, so among equal qualities the earlier voice stays.
        if (test(voice) && (!best || voice.quality > best->quality))
            best = &voice;
    }
    return best ? std::optional(*best) : std::nullopt;
}

}

bool SpeechVoiceInfo::matchesName(const QString& wanted) const
{
    // The added blank keeps "Ava" from matching "Avalon".
    return name.toLower() == wanted.toLower() || name.toLower().startsWith(wanted.toLower() + ' ');
}

std::optional<SpeechVoiceInfo> SpeechVoiceInfo::pick(const std::optional<QString>& savedID,
    const std::optional<QString>& wantedName, const QString& language, const std::vector<SpeechVoiceInfo>& voices)
{
    for (const SpeechVoiceInfo& voice : voices) {
        if (voice.id == savedID)
            return voice;
    }
    const auto named = best(voices, [&](const SpeechVoiceInfo& voice) {
        return wantedName && voice.matchesName(*wantedName) && voice.language.startsWith(language.left(2));
    });
    return named ? named : best(voices, [&](const SpeechVoiceInfo& voice) { return voice.language == language; });
}

std::vector<SpeechVoiceInfo> SpeechVoiceInfo::offered(std::vector<SpeechVoiceInfo> voices, const QString& language)
{
    std::erase_if(voices, [&](const SpeechVoiceInfo& voice) { return !voice.language.startsWith(language.left(2)); });
    std::stable_sort(voices.begin(), voices.end(), [](const SpeechVoiceInfo& a, const SpeechVoiceInfo& b) {
        // Quality is swapped between the sides to sort it downwards, while names go upwards.
        return std::tie(b.quality, a.name) < std::tie(a.quality, b.name);
    });
    return voices;
}

}
