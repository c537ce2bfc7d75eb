#include "Speech/SpeechDispatcher.h"

#include <QFile>
#include <QFileInfo>
#include <QProcess>
#include <QStandardPaths>
#include <QTimer>
#include <csignal>

namespace Platform {

namespace {

constexpr char addressVariable[] = "SPEECHD_ADDRESS";

QString serviceAddress()
{
    const QString named = qEnvironmentVariable(addressVariable);
    if (!named.isEmpty())
        return named.mid(named.indexOf(':') + 1); // after "unix_socket"
    const QString folder = qEnvironmentVariable(
        "XDG_RUNTIME_DIR", QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation));
    return folder + "/speech-dispatcher/speechd.sock";
}

}

SpeechDispatcher::SpeechDispatcher(const QString& language, double rate)
    : m_language(language.toLatin1())
    , m_rate(int(std::lround((rate - 0.5) * 200)))
    , m_address(serviceAddress())
{
    QObject::connect(&m_socket, &QLocalSocket::connected, &m_socket, [this] { introduce(); });
    QObject::connect(&m_socket, &QLocalSocket::readyRead, &m_socket, [this] { read(); });
    QObject::connect(&m_socket, &QLocalSocket::errorOccurred, &m_socket, [this] { lose(); });
    connectAfter(0);
}

/// The service would finish its sentence.
SpeechDispatcher::~SpeechDispatcher()
{
    if (!m_isReady)
        return;
    m_socket.write("CANCEL SELF\r\n");
    m_socket.flush();
}

void SpeechDispatcher::tryAgain()
{
    if (!std::exchange(m_hasGivenUp, false))
        return;
    m_tries = 0;
    connectAfter(0);
}

void SpeechDispatcher::connectAfter(int milliseconds)
{
    QTimer::singleShot(milliseconds, &m_socket, [this] { m_socket.connectToServer(m_address); });
}

void SpeechDispatcher::forgetConnection()
{
    m_hasStartedService = false;
    m_isReady = false;
    m_requests.clear();
    m_answer.clear();
    m_messages.clear();
    m_silence.cancel();
}

/// The service does not run, or has stopped. It cannot be started while an old one is still closing, nor while somebody
/// else is starting it.
void SpeechDispatcher::lose()
{
    forgetConnection();
    const bool isOurs = !qEnvironmentVariableIsSet(addressVariable); // whoever names a service runs it
    constexpr int mostTries = 60; // a quarter of a second each
    constexpr int triesPerStart = 4;
    const int tries = m_tries++;
    if (!isOurs || tries == mostTries)
        fail("speech-dispatcher does not answer");
    else if (tries % triesPerStart == 0)
        startService();
    else
        connectAfter(250);
}

void SpeechDispatcher::startService()
{
    auto* const starter = new QProcess; // ends once the service is there
    starter->setStandardOutputFile(QProcess::nullDevice());
    starter->setStandardErrorFile(QProcess::nullDevice());
    QObject::connect(starter, &QProcess::finished, &m_socket, [this](int exitCode) {
        m_hasStartedService = exitCode == 0;
        connectAfter(0);
    });
    QObject::connect(starter, &QProcess::finished, starter, &QObject::deleteLater);
    QObject::connect(starter, &QProcess::errorOccurred, &m_socket, [=, this](QProcess::ProcessError error) {
        if (error != QProcess::FailedToStart)
            return;
        starter->deleteLater();
        fail("speech-dispatcher is not installed");
    });
    starter->start(
        "speech-dispatcher", {"--spawn", "--communication-method", "unix_socket", "--socket-path", m_address});
}

/// A service that has once found no sound device answers nobody any more, ignores SIGTERM, and lets no other start.
void SpeechDispatcher::endStuckService()
{
    QFile file(QFileInfo(m_address).path() + "/pid/speech-dispatcher.pid");
    if (const int process = file.open(QIODevice::ReadOnly) ? file.readAll().trimmed().toInt() : 0; process > 0)
        kill(process, SIGKILL);
}

void SpeechDispatcher::fail(const QString& problem)
{
    if (m_hasStartedService)
        endStuckService();
    forgetConnection();
    m_socket.abort();
    m_hasGivenUp = true;
    m_problem = problem;
    if (onChange)
        onChange();
}

void SpeechDispatcher::introduce()
{
    m_voices.clear();
    m_voice.clear();
    m_silence = after(30, [this] { fail("speech-dispatcher does not answer"); });
    ask("SET SELF CLIENT_NAME user:orvane:notes");
    ask("SET SELF NOTIFICATION ALL ON");
    ask("SET SELF PRIORITY MESSAGE"); // texts of others wait, and never cut ours off
    ask("SET SELF LANGUAGE " + m_language);
    ask("LIST OUTPUT_MODULES", [this](int, const QByteArrayList& synthesisers) {
        for (const QByteArray& synthesiser : synthesisers) {
            ask("SET SELF OUTPUT_MODULE " + synthesiser);
            ask("LIST SYNTHESIS_VOICES",
                [=, this](int, const QByteArrayList& lines) { addVoices(synthesiser, lines); });
        }
        ask("SET SELF RATE " + QByteArray::number(m_rate), [this](int, const QByteArrayList&) {
            m_silence.cancel();
            m_problem.clear();
            m_isReady = true;
            m_tries = 0;
            if (onChange)
                onChange();
        });
    });
}

/// A voice is a line of its name, its language and more. espeak-ng lists a hundred speakers with each of its languages,
/// and several takes of some: "English (America)+Steph", "English (America)+Steph2".
void SpeechDispatcher::addVoices(const QByteArray& synthesiser, const QByteArrayList& lines)
{
    const bool isRobotic = synthesiser.startsWith("espeak") && !synthesiser.contains("mbrola");
    for (const QByteArray& line : lines) {
        const QByteArrayList fields = line.split('\t');
        const QByteArray name = fields.value(0);
        const QByteArray language = fields.value(1);
        if (!language.startsWith(m_language.left(2)))
            continue;
        const QByteArray speaker = name.mid(name.indexOf('+') + 1);
        const bool isVariant = speaker != name;
        if (isVariant && (language != m_language || QByteArray("23456789").contains(speaker.right(1))))
            continue;
        m_voices.push_back({
            .id = synthesiser + '/' + name,
            .name = speaker,
            .language = language,
            .quality = isRobotic ? !isVariant : 2,
        });
    }
}

void SpeechDispatcher::say(int message, const QString& text, const QString& voice)
{
    if (voice != m_voice) {
        m_voice = voice;
        const QByteArray id = voice.toUtf8();
        const qsizetype slash = id.indexOf('/');
        ask("SET SELF OUTPUT_MODULE " + id.left(slash));
        ask("SET SELF SYNTHESIS_VOICE " + id.mid(slash + 1));
    }
    ask("SPEAK", [=, this](int code, const QByteArrayList&) {
        constexpr int expectsText = 230;
        if (code != expectsText)
            return report(message, Report::cancelled);
        QByteArray line = text.simplified().toUtf8();
        if (line.startsWith('.')) // a line of one dot ends the text
            line.prepend('.');
        m_newestMessage = message;
        m_longestTime = 10 + double(text.size()) / 5;
        const auto accepted = [=, this](int, const QByteArrayList& lines) { m_messages[lines.value(0)] = message; };
        m_requests.insert(m_requests.begin() + 1, {line + "\r\n.", accepted});
    });
}

/// The service's own pausing may leave it silent for good, so there is only this.
void SpeechDispatcher::cancel()
{
    if (m_isReady)
        ask("CANCEL SELF");
}

void SpeechDispatcher::ask(const QByteArray& line, Answered answered)
{
    m_requests.push_back({line, std::move(answered)});
    if (m_requests.size() == 1)
        sendFirst();
}

void SpeechDispatcher::sendFirst()
{
    m_socket.write(m_requests.front().line + "\r\n");
}

/// Each line begins with a code; a blank after it marks the last line of an answer.
void SpeechDispatcher::read()
{
    while (m_socket.canReadLine()) {
        const QByteArray line = m_socket.readLine().trimmed();
        if (line.size() > 3 && line[3] == '-')
            m_answer << line.mid(4);
        else
            take(line.left(3).toInt(), std::exchange(m_answer, {}));
    }
}

void SpeechDispatcher::take(int code, const QByteArrayList& lines)
{
    static const QHash<int, Report> events{{701, Report::begun}, {702, Report::ended}, {703, Report::cancelled}};
    if (const auto event = events.constFind(code); event != events.cend()) {
        const QByteArray id = lines.value(0);
        const int message = m_messages.value(id, m_newestMessage); // the newest may not be listed yet
        if (*event != Report::begun)
            m_messages.remove(id);
        report(message, *event);
    } else if (code < 700 && !m_requests.empty()) { // there are more events
        if (const Answered answered = std::move(m_requests.front().answered))
            answered(code, lines);
        m_requests.pop_front();
        if (!m_requests.empty())
            sendFirst();
    }
}

/// Without a sound device the service begins, and never ends.
void SpeechDispatcher::report(int message, Report report)
{
    if (report == Report::begun)
        m_silence = after(m_longestTime, [this] { fail("speech-dispatcher makes no sound"); });
    else
        m_silence.cancel();
    if (onReport)
        onReport(message, report);
}

}
