#include "Speech/SpeechDispatcher.h"

#include "Core/MediaClock.h"

#include <QDir>
#include <QLocalServer>
#include <QScopeGuard>
#include <QStandardPaths>
#include <QTemporaryDir>
#include <QTest>
#include <csignal>
#include <gmock/gmock.h>

using namespace Platform;
using testing::ElementsAre;

namespace {

constexpr int patience = 60'000; ///< milliseconds, for a machine with much else to do

/// A speech service of our own, which nobody hears.
class SpeechDispatcherTest : public testing::Test {
protected:
    void SetUp() override
    {
        if (QStandardPaths::findExecutable("speech-dispatcher").isEmpty())
            GTEST_SKIP() << "speech-dispatcher is not installed";
        // An address from outside would lead to the user's own service, and the two folders below
        // keep socket, pid file and settings apart from it.
        qunsetenv("SPEECHD_ADDRESS");
        qputenv("XDG_RUNTIME_DIR", folder.path().toUtf8());
        qputenv("XDG_CONFIG_HOME", folder.path().toUtf8());
        QDir(folder.path()).mkpath("speech-dispatcher");
        setSoundDevice("null");
    }

    void setSoundDevice(const QByteArray& device)
    {
        QFile configuration(folder.filePath("speech-dispatcher/speechd.conf"));
        ASSERT_TRUE(configuration.open(QIODevice::WriteOnly));
        configuration.write("AddModule espeak-ng sd_espeak-ng espeak-ng.conf\n"
                            "AudioOutputMethod alsa\nAudioALSADevice "
            + device + '\n');
    }

    void TearDown() override { endService(); }

    void endService()
    {
        QFile file(folder.filePath("speech-dispatcher/pid/speech-dispatcher.pid"));
        // Without a pid file there is nothing to end, as when the test was skipped or no service
        // was started.
        if (file.open(QIODevice::ReadOnly))
            kill(file.readAll().trimmed().toInt(), SIGKILL); // without sound it does not end by itself
    }

    QTemporaryDir folder;
};

}

TEST_F(SpeechDispatcherTest, startsTheServiceAndSpeaks)
{
    SpeechDispatcher engine("en-US", 0.4);
    SpeechDispatcher other("en-US", 0.4); // both start it at once
    QStringList heard;
    engine.onReport = [&](int message, SpeechEngine::Report report) {
        // The report's number picks the letter: b for begun, e for ended, c for cancelled.
        heard << QString::number(message) + ' ' + "bec"[int(report)];
    };
    // Waits until at least as many reports have come as are expected, then compares them in order
    // and empties the list for the next step. One report too many fails the comparison.
    const auto hears = [&](const QStringList& reports) {
        const bool all = QTest::qWaitFor([&] { return heard.size() >= reports.size(); }, patience);
        return all && std::exchange(heard, {}) == reports;
    };
    ASSERT_TRUE(QTest::qWaitFor([&] { return engine.isReady() && other.isReady(); }, patience));

    QStringList names;
    for (const SpeechEngine::Voice& voice : engine.voices())
        names << voice.name;
    EXPECT_TRUE(names.contains("English (America)") && names.contains("Adam"));
    // removeDuplicates returns how many it took out, so 0 means that each name is listed once.
    EXPECT_EQ(names.removeDuplicates(), 0);

    const QString voice = "espeak-ng/English (America)+Adam";
    // In the service's protocol a line with a lone dot ends the text. Sent as it stands, the rest
    // would be read as a command, so this text and the next, which begins with a dot, have to be
    // escaped.
    engine.say(1, "One.\n.\nSTOP ALL", voice);
    engine.say(2, ". Two.", voice);
    EXPECT_TRUE(hears({"1 b", "1 e", "2 b", "2 e"}));

    // Long enough to be still speaking when it is cancelled. Waiting for its beginning first makes
    // the cancel hit a message under way and not one in the queue.
    engine.say(3, QString("On and on. ").repeated(2000), voice);
    EXPECT_TRUE(hears({"3 b"}));
    engine.cancel();
    engine.say(4, "Four.", voice);
    EXPECT_TRUE(hears({"3 c", "4 b", "4 e"}));

    // Nobody calls tryAgain here: the engine has to notice the loss and start the service again by
    // itself.
    endService();
    ASSERT_TRUE(QTest::qWaitFor([&] { return !engine.isReady(); }, patience));
    ASSERT_TRUE(QTest::qWaitFor([&] { return engine.isReady(); }, patience)) << engine.problem().toStdString();
    engine.say(5, "Five.", voice);
    EXPECT_TRUE(hears({"5 b", "5 e"}));
}

TEST_F(SpeechDispatcherTest, startsTheServiceOnceAnOldOneHasClosed)
{
    // Refuses as the real one does meanwhile, and then makes way for it.
    QFile starter(folder.filePath("bin/speech-dispatcher"));
    ASSERT_TRUE(QDir(folder.path()).mkdir("bin") && starter.open(QIODevice::WriteOnly));
    // The script deletes itself and fails, so the next search of the path finds the real program
    // behind it.
    starter.write("#!/bin/sh\nrm \"$0\"\nexit 1\n");
    starter.setPermissions(QFile::ReadOwner | QFile::ExeOwner);
    // Closed before use, since Linux does not run a file that is still open for writing.
    starter.close();
    // The old path is copied into the guard before the next line changes it, and is put back even
    // if an assertion leaves the test early.
    const auto restore = qScopeGuard([path = qgetenv("PATH")] { qputenv("PATH", path); });
    qputenv("PATH", folder.filePath("bin:").toUtf8() + qgetenv("PATH"));

    SpeechDispatcher engine("en-US", 0.4);
    ASSERT_TRUE(QTest::qWaitFor([&] { return engine.isReady() || !engine.problem().isEmpty(); }, patience));
    EXPECT_EQ(engine.problem(), "");
    // The script is gone only if it was run, which shows that the first start did fail.
    EXPECT_FALSE(starter.exists());
}

TEST_F(SpeechDispatcherTest, noticesThatThereIsNoSoundAndSpeaksWhenItIsBack)
{
    setSoundDevice("missing");
    const auto clock = std::make_shared<HandClock>();
    const ClockScope scope(clock);
    SpeechDispatcher engine("en-US", 0.4);
    ASSERT_TRUE(QTest::qWaitFor([&] { return engine.isReady(); }, patience)) << engine.problem().toStdString();
    std::optional<SpeechEngine::Report> latest;
    engine.onReport = [&](int, SpeechEngine::Report report) { latest = report; };
    engine.say(1, "Hello?", {});
    ASSERT_TRUE(QTest::qWaitFor([&] { return latest == SpeechEngine::Report::begun; }, patience));
    // The message has begun but its end never came. After 20 seconds on the clock the engine must
    // take this for missing sound, at once and without another turn of the event loop.
    clock->advance(20);
    EXPECT_FALSE(engine.isReady());
    EXPECT_EQ(engine.problem(), "speech-dispatcher makes no sound");

    setSoundDevice("null");
    engine.tryAgain();
    ASSERT_TRUE(QTest::qWaitFor([&] { return engine.isReady(); }, patience));
    EXPECT_EQ(engine.problem(), "");
    engine.say(2, "Hello!", {});
    // The report last seen came from the first message, so waiting for an end means waiting for
    // the second.
    EXPECT_TRUE(QTest::qWaitFor([&] { return latest == SpeechEngine::Report::ended; }, patience));
}

TEST_F(SpeechDispatcherTest, givesUpEachTimeOnAServiceOfOthersThatIsStuck)
{
    const auto clock = std::make_shared<HandClock>();
    const ClockScope scope(clock);
    QLocalServer service;
    // Takes the place where the engine looks for its socket. Connections are accepted but get no
    // answer.
    ASSERT_TRUE(service.listen(folder.filePath("speech-dispatcher/speechd.sock")));
    SpeechDispatcher engine("en-US", 0.4);
    int failures = 0;
    engine.onChange = [&] { ++failures; };
    for (const int attempt : {1, 2}) {
        engine.tryAgain();
        ASSERT_TRUE(QTest::qWaitFor([&] { return service.hasPendingConnections(); }, patience));
        // Taking the connection out of the queue lets the wait of the second attempt see a new
        // one.
        service.nextPendingConnection();
        clock->advance(60);
        // Each attempt may tell of a change once, so the count equals the number of the attempt.
        EXPECT_EQ(failures, attempt);
        EXPECT_EQ(engine.problem(), "speech-dispatcher does not answer");
    }
}

TEST(SpeechDispatcherWithoutService, saysWhatIsWrong)
{
    const auto problem = [] {
        SpeechDispatcher engine("en-US", 0.5);
        // A lambda that returns a value cannot hold an ASSERT, so a wait that runs out is noted
        // and the text returned as it is.
        EXPECT_TRUE(QTest::qWaitFor([&] { return !engine.problem().isEmpty(); }, patience));
        return engine.problem();
    };
    qputenv("SPEECHD_ADDRESS", "unix_socket:/nowhere");
    EXPECT_EQ(problem(), "speech-dispatcher does not answer");

    const QByteArray path = qgetenv("PATH");
    qunsetenv("SPEECHD_ADDRESS");
    qputenv("XDG_RUNTIME_DIR", "/nowhere");
    // With neither an address nor a program to be found on the path, the engine must report a
    // missing installation instead of a silent service.
    qputenv("PATH", "/nowhere");
    EXPECT_EQ(problem(), "speech-dispatcher is not installed");
    qputenv("PATH", path);
}
