/*
 * Tests what stands between written notes and a voice: text is rewritten for the ear, the sentence
 * at an offset is found, a voice is chosen from those installed, and a state tracks which
 * utterance is current. The parts are tested apart, on plain values, so no sound is needed.
 */
#include "OrvaneModel/Speech/NotesSpeaking.h"
#include "OrvaneModel/Speech/SpokenForm.h"
#include "OrvaneModel/Speech/SpokenSentence.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(SpokenForm, dropsWhatOnlyReadsWell)
{
    // Years go together with the words that lean on them, and the next word takes the capital. A
    // sentence that only gives a year vanishes, but "since 1984" at the end of one becomes "for
    // years". 1750 and 2031 are not taken for years of the story, and 1,000 is kept where
    // 12,345,678 is dropped.
    const std::pair<const char*, const char*> cases[] = {
        {"In 1984, the Mac came. In 2007 iPhones followed.", "The Mac came. iPhones followed."},
        {"2005: filters arrive.", "Filters arrive."},
        {"Shown in May, 1998 and June 2018.", "Shown in May and June."},
        {"It has been so since 1984.", "It has been so for years."},
        {"It is 1984. Apple sells a Mac.\nSince 1988. Next.", "Apple sells a Mac.\nNext."},
        {"Chapter one. 1984 to 1987.", "Chapter one."},
        {"Chapter six. 2018 onward.", "Chapter six."},
        {"The patent (US 8,130,226 B2) was filed, in 2006, and used.", "The patent was filed, and used."},
        {"Of 12,345,678 dots, 1,000 are lit.", "Of dots, 1,000 are lit."},
        {"Seen at WWDC 2023 and in 2013 and 2014.", "Seen at WWDC and in."}, // why the talk avoids such sentences
        {"In 1750 and 2031 nothing changed.", "In 1750 and 2031 nothing changed."},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(SpokenForm::speakable(text), expected) << text;
}

TEST(SpokenSentence, isTheOneAtTheOffset)
{
    const QString text = "One is here. Two is here.\n\nThree is here. ";
    // Offset 12 is the blank after the first sentence and still belongs to it. An offset past the
    // end gives the last sentence.
    const std::pair<int, const char*> cases[] = {{0, "One is here."}, {12, "One is here."}, {14, "Two is here."},
        {30, "Three is here."}, {999, "Three is here."}};
    for (const auto& [location, expected] : cases)
        EXPECT_EQ(SpokenSentence::containing(location, text), QString(expected)) << location;
    EXPECT_FALSE(SpokenSentence::containing(0, " \n "));
}

TEST(SpeechVoiceInfo, picksAndOffersVoices)
{
    // Ids, names, languages and qualities are set so that each rule of choice points to a
    // different voice.
    const std::vector<SpeechVoiceInfo> voices{
        {"1", "Zoe", "en-US", 1},
        {"2", "Ava", "en-GB", 1},
        {"3", "Ava Premium", "en-US", 3},
        {"4", "Avalon", "en-US", 9},
        {"5", "Anna", "de-DE", 5},
        {"6", "Adam", "en-US", 1},
    };
    // A saved id wins over name and language. Next comes the name as a whole word in any case, so
    // ava takes Ava Premium, of higher quality than Ava, but not Avalon. Anna is German and does
    // not serve en-GB, where the voice of that very region beats better ones from en-US. Without a
    // voice in the language there is none.
    const struct {
        std::optional<QString> saved, name;
        const char* language;
        const char* expected;
    } cases[] = {
        {"2", "Zoe", "en-US", "2"},
        {"gone", "ava", "en-AU", "3"},
        {"gone", "Nobody", "en-US", "4"},
        {{}, "Anna", "en-GB", "2"},
        {{}, {}, "fr-FR", "none"},
    };
    for (const auto& [saved, name, language, expected] : cases) {
        const auto picked = SpeechVoiceInfo::pick(saved, name, language, voices);
        EXPECT_EQ(picked ? picked->id : "none", expected);
    }
    QString offered;
    for (const SpeechVoiceInfo& voice : SpeechVoiceInfo::offered(voices, "en-GB"))
        offered += voice.id;
    // Best quality first, then by name: 9, 3, and then Adam, Ava and Zoe, all at 1. All regions of
    // English are offered, and the German voice is not.
    EXPECT_EQ(offered, "43621");
}

TEST(SpeakingState, ignoresTheEndOfWhatWasReplaced)
{
    SpeakingState state;
    // Each utterance gets a number. The end of the first arrives after the second has begun, and
    // must not mark the speaking as over.
    const int first = state.beginUtterance();
    const int second = state.beginUtterance();
    EXPECT_FALSE(state.finish(first));
    EXPECT_TRUE(state.isSpeaking());
    EXPECT_TRUE(state.finish(second));
    // False because nothing was being spoken any more.
    EXPECT_FALSE(state.clear());
}
