/*
 * Checks how command line and environment become the configuration of a deck. Each case is a line
 * of text split into arguments and parsed with a given environment, so the real one plays no part.
 * What cannot be understood is left out without an error, and the defaults apply.
 */
#include "OrvaneHost/DeckHostConfiguration.h"

#include <gmock/gmock.h>

using Orvane::DeckHostConfiguration;
using Orvane::PresentationMode;

namespace {

DeckHostConfiguration parse(const char* commandLine, const QMap<QString, QString>& environment = {})
{
    // The first word stands for the program's name. Splitting at every single space turns "--slide
    // " into the switch and an empty argument, while tabs and line breaks stay inside their
    // argument.
    return DeckHostConfiguration::parse(QStringLiteral("orvane ").append(commandLine).split(u' '), environment);
}

TEST(DeckHostConfiguration, countsSlidesAndLeavesOutWhatIsNoNumber)
{
    // The number must fill the whole argument and fit 64 bits; 9223372036854775808 is one too
    // many. The first switch decides: in the last case x is no number, and the 4 after it is not
    // considered.
    const std::pair<const char*, std::optional<qint64>> cases[]{
        {"--slide 3", 3},
        {"--slide +3", 3},
        {"--slide -2", -2},
        {"--slide 9223372036854775807", INT64_MAX},
        {"--slide 9223372036854775808", {}},
        {"--slide 3x", {}},
        {"--slide +", {}},
        {"--slide ", {}},
        {"--slide \t3", {}},
        {"--slide 3\n", {}},
        {"--slide", {}},
        {"--slide=3", {}},
        {"--Slide 3", {}},
        {"--slide x --slide 4", {}},
    };
    for (const auto& [commandLine, slide] : cases)
        EXPECT_EQ(parse(commandLine).startSlide, slide) << commandLine;
}

TEST(DeckHostConfiguration, someSwitchesAreForPresentersOnly)
{
    const auto switches = [](const char* commandLine) {
        const auto deck = parse(commandLine);
        std::string on = deck.mode == PresentationMode::presenter ? "presenter" : "audience";
        on += deck.remoteEnabled ? " remote" : "";
        on += deck.includesBackup ? " backup" : "";
        on += deck.startsWithSlideFullPage ? " slide" : "";
        on += deck.showsSubtitles ? " subtitles" : "";
        return on;
    };
    // An audience window ignores backup and slide-only but keeps subtitles. For a presenter the
    // remote is on by default; both --no-remote and --backup turn it off.
    const std::pair<const char*, const char*> cases[]{
        {"", "audience"},
        {"--backup --slide-only --subtitles", "audience subtitles"},
        {"--presenter", "presenter remote"},
        {"--backup --presenter", "presenter backup"},
        {"--presenter --no-remote --slide-only", "presenter slide"},
    };
    for (const auto& [commandLine, expected] : cases)
        EXPECT_EQ(switches(commandLine), expected) << commandLine;
}

TEST(DeckHostConfiguration, findsItsFolders)
{
    const QMap<QString, QString> environment{{"ORVANE_ASSETS", "there"}};
    // The command line goes before the environment, which helps out when the switch has no value.
    // An empty variable counts as unset.
    EXPECT_EQ(parse("--assets here", environment).assetsDirectory, "here");
    EXPECT_EQ(parse("--assets", environment).assetsDirectory, "there");
    EXPECT_EQ(parse("", {{"ORVANE_ASSETS", ""}}), parse(""));

    // The switch takes the next word as its folder whatever it is, and that word still works as a
    // switch of its own.
    EXPECT_EQ(parse("--notes --presenter").notesDirectory, "--presenter");
    EXPECT_EQ(parse("--notes --presenter").mode, PresentationMode::presenter);
    // Without a value the folder falls back to a default one.
    EXPECT_TRUE(parse("--notes").notesDirectory.endsWith("/Orvane My Notes"));
}

}
