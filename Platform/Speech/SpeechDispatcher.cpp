#include "Speech/SpeechDispatcher.h"

#include <QProcess>
#include <QStandardPaths>
#include <QTimer>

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
    QTimer::singleShot(0, &m_socket, [this] { connectToService(); });
}

void SpeechDispatcher::connectToService()
{
    m_socket.abort();
    m_socket.connectToServer(m_address);
}

/// The service does not run, or has stopped: one more try, after it has been started.
void SpeechDispatcher::lose()
{
    m_isReady = false;
    m_requests.clear();
    m_answer.clear();
    m_messages.clear();
    const bool isOurs = !qEnvironmentVariableIsSet(addressVariable); // whoever names a service runs it
    if (isOurs && !std::exchange(m_hasStartedService, true))
        startService();
    else
        fail("speech-dispatcher does not answer");
}

void SpeechDispatcher::startService()
{
    auto* const starter = new QProcess; // ends once the service is there
    starter->setStandardOutputFile(QProcess::nullDevice());
    starter->setStandardErrorFile(QProcess::nullDevice());
    QObject::connect(starter, &QProcess::finished, &m_socket, [this] { connectToService(); });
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

void SpeechDispatcher::fail(const QString& problem)
{
    m_problem = problem;
    if (onChange)
        onChange();
}

void SpeechDispatcher::introduce()
{
    m_voices.clear();
    m_voice.clear();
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
            m_isReady = true;
            m_hasStartedService = false;
            if (onChange)
                onChange();
        });
    });
}

/// A voice is a line of its name, language and variant. espeak-ng lists a hundred speakers as variants of each of its
/// languages, and several takes of some: "Steph", "Steph2".
void SpeechDispatcher::addVoices(const QByteArray& synthesiser, const QByteArrayList& lines)
{
    const bool isRobotic = synthesiser.startsWith("espeak") && !synthesiser.contains("mbrola");
    for (const QByteArray& line : lines) {
        const QByteArrayList fields = line.split('\t');
        if (fields.size() != 3 || !fields[1].startsWith(m_language.left(2)))
            continue;
        const auto& [name, language, variant] = std::tie(fields[0], fields[1], fields[2]);
        const bool isVariant = variant != "none";
        if (isVariant && (language != m_language || (variant.back() >= '2' && variant.back() <= '9')))
            continue;
        m_voices.push_back({
            .id = synthesiser + '/' + name,
            .name = isVariant ? variant : name,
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
            return;
        m_newestMessage = message;
        QByteArray line = text.simplified().toUtf8();
        if (line.startsWith('.')) // a line of one dot ends the text
            line.prepend('.');
        m_requests.insert(m_requests.begin() + 1, {line + "\r\n.", [=, this](int, const QByteArrayList& lines) {
                                                       if (!lines.isEmpty())
                                                           m_messages[lines.first()] = message;
                                                   }});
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
    if (code >= 700) { // an event: the message, the client
        static const QHash<int, Report> reports{{701, Report::begun}, {702, Report::ended}, {703, Report::cancelled}};
        const auto report = reports.constFind(code);
        if (report == reports.cend() || lines.isEmpty())
            return;
        const int message = m_messages.value(lines.first(), m_newestMessage); // the newest may not be listed yet
        if (*report != Report::begun)
            m_messages.remove(lines.first());
        if (onReport)
            onReport(message, *report);
    } else if (!m_requests.empty()) {
        if (const Answered answered = std::move(m_requests.front().answered))
            answered(code, lines);
        m_requests.pop_front();
        if (!m_requests.empty())
            sendFirst();
    }
}

}
