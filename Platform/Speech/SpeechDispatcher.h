#pragma once

#include "Core/Task.h"
#include "Speech/SpeechEngine.h"

#include <QHash>
#include <QLocalSocket>
#include <deque>

namespace Platform {

/// The voices of the desktop's speech service, speech-dispatcher, which is started when it does not run. Speaks the
/// service's own protocol (SSIP), because its library makes the caller wait: seconds for the list of voices, and a
/// dozen frames each time it falls silent.
class SpeechDispatcher final : public SpeechEngine {
public:
    /// Offers the voices of `language`, such as "en-US". The rate goes from 0 to 1; 0.5 is normal speech.
    SpeechDispatcher(const QString& language, double rate);
    ~SpeechDispatcher() override;

    bool isReady() const override { return m_isReady; }
    QString problem() const override { return m_problem; }
    void tryAgain() override;
    const std::vector<Voice>& voices() const override { return m_voices; }
    void say(int message, const QString& text, const QString& voice) override;
    void cancel() override;

private:
    using Answered = std::function<void(int code, const QByteArrayList& lines)>;
    struct Request {
        QByteArray line;
        Answered answered;
    };

    void connectAfter(int milliseconds);
    void forgetConnection();
    void lose();
    void startService();
    void endStuckService();
    void fail(const QString& problem);
    void introduce();
    void addVoices(const QByteArray& synthesiser, const QByteArrayList& lines);

    void ask(const QByteArray& line, Answered answered = {});
    void sendFirst();
    void read();
    void take(int code, const QByteArrayList& lines);
    void report(int message, Report report);

    QByteArray m_language;
    int m_rate; ///< -100 to 100
    QString m_address;
    int m_tries = 0; ///< since it last answered
    bool m_hasStartedService = false; ///< the one that we are connected to
    bool m_isReady = false;
    bool m_hasGivenUp = false;
    QString m_problem;
    std::vector<Voice> m_voices;

    std::deque<Request> m_requests; ///< the first one waits for its answer
    QByteArrayList m_answer; ///< its lines so far
    QString m_voice; ///< the one in use
    QHash<QByteArray, int> m_messages; ///< our numbers by those of the service
    int m_newestMessage = 0;
    double m_longestTime = 0; ///< seconds that it may take
    TaskHolder m_silence; ///< ends the patience
    QLocalSocket m_socket; // last, for it may call back while it goes
};

}
