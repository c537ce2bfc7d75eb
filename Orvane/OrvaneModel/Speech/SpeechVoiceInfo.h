#pragma once

#include <QString>
#include <optional>
#include <vector>

namespace Orvane {

/// A voice of the system's speech synthesiser.
struct SpeechVoiceInfo {
    QString id;
    QString name;
    QString language; // "en-US"
    int quality; // higher is better

    /// Also true for a variant of the voice, such as "Ava Premium" for "Ava".
    bool matchesName(const QString& wanted) const;

    /// The saved voice; else the best of the wanted name that speaks the language, in whatever country; else the best
    /// for exactly this language.
    static std::optional<SpeechVoiceInfo> pick(const std::optional<QString>& savedID,
        const std::optional<QString>& wantedName, const QString& language, const std::vector<SpeechVoiceInfo>& voices);
    /// The voices to offer for a language, the best first.
    static std::vector<SpeechVoiceInfo> offered(std::vector<SpeechVoiceInfo> voices, const QString& language);

    bool operator==(const SpeechVoiceInfo&) const = default;
};

}
