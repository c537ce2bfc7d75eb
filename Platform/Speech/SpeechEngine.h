#pragma once

#include <QString>
#include <functional>
#include <vector>

namespace Platform {

/// Says texts aloud. Used on the main thread; it calls back from the event loop, never from inside a call.
class SpeechEngine {
public:
    struct Voice {
        QString id;
        QString name;
        QString language; ///< "en-US"
        int quality = 0; ///< higher is better
    };
    enum class Report { begun, ended, cancelled };

    virtual ~SpeechEngine() = default;

    std::function<void()> onChange; ///< it has become ready, or it is known now why it cannot
    std::function<void(int message, Report)> onReport; ///< also about messages cancelled long ago

    virtual bool isReady() const = 0; ///< to say something, its voices being known
    /// Why nothing can be heard, in a few words: from a failure until it is ready again.
    virtual QString problem() const = 0;
    /// Begins afresh if it has given up; `onChange` tells what came of it.
    virtual void tryAgain() = 0;
    /// One for each speaker of the language.
    virtual const std::vector<Voice>& voices() const = 0;

    /// Says a text after those before it, once the engine is ready. An empty voice leaves the choice to the engine.
    virtual void say(int message, const QString& text, const QString& voice) = 0;
    virtual void cancel() = 0;
};

}
