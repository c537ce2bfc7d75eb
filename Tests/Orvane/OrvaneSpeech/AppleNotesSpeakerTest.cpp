/*
 * Drives the speaker with an engine made by hand and a clock that moves only when told, so no
 * sound and no waiting is involved. A test calls the speaker, plays the engine's part with
 * report() or become(), and compares two logs: what the speaker announced and what the engine was
 * asked to do. Reports carry the number of the message they belong to, and much here depends on
 * reports that arrive late.
 */
#include "OrvaneSpeech/AppleNotesSpeaker.h"

#include "Core/MediaClock.h"

#include <gmock/gmock.h>

using namespace Orvane;
using Report = Platform::SpeechEngine::Report;

namespace {

/// Does nothing by itself: tests tell it what happens.
class HandEngine final : public Platform::SpeechEngine {
public:
    bool isReady() const override { return ready; }
    QString problem() const override { return fault; }
    // Noted only when there is a fault, so logs of a working engine stay free of it.
    void tryAgain() override
    {
        if (!fault.isEmpty())
            said << "again";
    }
    const std::vector<Voice>& voices() const override { return all; }
    void say(int message, const QString& text, const QString& voice) override
    {
        // Kept so that a test can report on this message later, even after a newer one.
        newest = message;
        said << voice + ": " + text;
    }
    // Sends no report; a test decides when the cancellation arrives, or whether it does.
    void cancel() override { said << "-"; }

    void become(bool isReady, const QString& problem = {})
    {
        // Both are set before onChange(), because the speaker may ask for them during that call.
        ready = isReady;
        fault = problem;
        onChange();
    }

    std::vector<Voice> all{{"1", "Ava", "en-GB", 1}, {"2", "Bob", "en-US", 2}, {"3", "Carl", "de-DE", 3}};
    bool ready = false;
    QString fault;
    int newest = -1;
    QStringList said;
};

class AppleNotesSpeakerTest : public testing::Test {
protected:
    AppleNotesSpeakerTest()
    {
        // An entry is the state and the sentence, with "-" for no sentence, as in "paused Two.".
        speaker.onSpeakingChange = [this] {
            const QString state = speaker.isPaused() ? "paused" : speaker.isSpeaking() ? "speaking" : "idle";
            heard << state + ' ' + speaker.currentSentence().value_or("-");
        };
        speaker.onFinished = [this] { heard << "finished"; };
    }

    void report(Report what) { engine.onReport(engine.newest, what); }
    // Empties the log as it reads it, so each check sees only what came since the last one.
    QStringList news() { return std::exchange(heard, {}); }
    QStringList saidSince() { return std::exchange(engine.said, {}); }

    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    // Stands before the speaker so that the hand-moved clock is in place when the speaker is made,
    // and still there when it is destroyed.
    Platform::ClockScope scope{clock};
    // The speaker below takes ownership; this reference stays valid as long as the speaker keeps
    // the engine. It has to be declared first, since members are made in this order.
    HandEngine& engine = *new HandEngine;
    AppleNotesSpeaker speaker{
        std::unique_ptr<Platform::SpeechEngine>(&engine), {.voiceName = "ava", .language = "en-US"}};
    QStringList heard;
};

}

TEST_F(AppleNotesSpeakerTest, speaksATextSentenceBySentence)
{
    engine.become(true);
    speaker.speak("One is here.\n\nTwo is here. ");
    // It counts as speaking at once, but has no current sentence until the engine reports that it
    // has begun.
    EXPECT_EQ(news(), QStringList{"speaking -"});
    for (const char* sentence : {"One is here.", "Two is here."}) {
        EXPECT_EQ(saidSince(), QStringList{QString("1: ") + sentence});
        report(Report::begun);
        EXPECT_EQ(news(), QStringList{QString("speaking ") + sentence});
        report(Report::ended);
    }
    EXPECT_TRUE(news().isEmpty()); // takes a breath
    // The end comes a moment after the last sentence, idle first and then finished, and only once.
    clock->advance(0.3);
    EXPECT_EQ(news(), (QStringList{"idle -", "finished"}));
    clock->advance(1);
    EXPECT_TRUE(news().isEmpty());
}

TEST_F(AppleNotesSpeakerTest, goesOnWithTheSentenceInWhichItWasPaused)
{
    engine.become(true);
    speaker.speak("One. Two.");
    // The end of "One." makes the speaker go on to "Two.", which is then the sentence to
    // interrupt.
    report(Report::ended);
    report(Report::begun);
    news();
    saidSince();
    const int interrupted = engine.newest;

    speaker.pause();
    // A second pause changes nothing: the logs below hold one "paused" and one "-".
    speaker.pause();
    engine.onReport(interrupted, Report::cancelled);
    EXPECT_EQ(news(), QStringList{"paused Two."});
    speaker.resume();
    // The sentence is said again from its start under a new number, so the late cancellation of
    // the old one must not stop it.
    engine.onReport(interrupted, Report::cancelled);
    EXPECT_EQ(news(), QStringList{"speaking Two."});
    EXPECT_EQ(saidSince(), (QStringList{"-", "1: Two."}));
}

TEST_F(AppleNotesSpeakerTest, isNotConfusedByTheEndOfWhatItHasLeft)
{
    engine.become(true);
    speaker.speak("Old.");
    report(Report::begun);
    const int old = engine.newest;
    speaker.pause();
    speaker.speak("New.");
    report(Report::begun);
    news();
    // "Old." was given up while paused. Whatever is still reported under its number must not touch
    // "New.".
    for (const Report late : {Report::begun, Report::cancelled, Report::ended})
        engine.onReport(old, late);
    EXPECT_TRUE(news().isEmpty());
    EXPECT_EQ(speaker.currentSentence(), "New.");

    speaker.stop();
    EXPECT_EQ(news(), QStringList{"idle -"});
    // From here nothing may be announced: the speaker is idle already, and an empty text does not
    // start it.
    report(Report::cancelled);
    speaker.stop();
    speaker.pause();
    speaker.resume();
    speaker.speak({});
    clock->advance(1);
    EXPECT_TRUE(news().isEmpty());
}

TEST_F(AppleNotesSpeakerTest, endsWithoutFinishingWhenSomebodyElseCutsItOff)
{
    engine.become(true);
    speaker.speak("One. Two.");
    news();
    // The speaker did not ask for this cancellation, so it drops the rest, "Two." included, and
    // does not call onFinished.
    report(Report::cancelled);
    clock->advance(1);
    EXPECT_EQ(news(), QStringList{"idle -"});
}

TEST_F(AppleNotesSpeakerTest, waitsForAnEngineThatStartsAndGivesUpWithOneThatCannot)
{
    // The text is kept until the engine is ready.
    speaker.speak("One.");
    EXPECT_TRUE(saidSince().isEmpty());
    engine.become(true);
    EXPECT_EQ(saidSince(), QStringList{"1: One."});
    // Set without onChange(), so the speaker hears only of the return. It then repeats the
    // sentence, as the engine may have lost it.
    engine.ready = false; // it breaks down and comes back
    engine.become(true);
    EXPECT_EQ(saidSince(), QStringList{"1: One."});

    news();
    engine.become(false, "no sound");
    EXPECT_EQ(news(), QStringList{"idle -"});
}

TEST_F(AppleNotesSpeakerTest, hasAnEngineThatFailedTryAgainForEachText)
{
    engine.become(false, "no sound");
    speaker.speak("One.");
    // This second failure ends the wait for "One.", so only "Two." is said once the engine works.
    engine.become(false, "no sound");
    EXPECT_FALSE(speaker.isSpeaking());
    speaker.speak("Two.");
    engine.become(true);
    EXPECT_EQ(saidSince(), (QStringList{"again", "again", "1: Two."}));
}

TEST_F(AppleNotesSpeakerTest, offersTheVoicesOfItsLanguageAndKeepsToThem)
{
    // The engine lists voices from the start, but none is chosen before it is ready.
    EXPECT_FALSE(speaker.voiceIdentifier());
    engine.become(true);
    // Carl's German is left out, while British Ava counts for "en-US": the region does not matter.
    ASSERT_EQ(speaker.voices().size(), 2);
    EXPECT_EQ(speaker.voices().front().name, "Bob");
    // The order matters: "nobody" comes while "2" is chosen, and "2" it must remain.
    const std::pair<const char*, const char*> choices[]{{"2", "2"}, {"nobody", "2"}, {"1", "1"}};
    for (const auto& [wanted, chosen] : choices) {
        speaker.setVoice(wanted);
        EXPECT_EQ(speaker.voiceIdentifier(), chosen);
    }
}
