/*
 * Checks the talk's worked example: the source lines it highlights, its table with a cell and a
 * figure per platform, and its cartoon of who makes the frames.
 */
#include "OrvaneModel/Scenes/WorkedExample.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(WorkedExample, highlightsTheLinesThatMakeTheChange)
{
    QStringList keyLines;
    for (const auto& page : ExampleSource::pages()) {
        // Key lines are indexes into the lines of their own page, counted from zero, so inserting
        // a source line above one moves the highlight.
        for (const int line : page.keyLines)
            keyLines += page.lines[line].trimmed();
    }
    EXPECT_EQ(keyLines.join('|'),
        "view.animator().alphaValue = 0.2|view.alpha = 0.2|.opacity(isFaded ? 0.2 : 1)|isFaded = true");
}

TEST(WorkedExample, hasAColumnForEachPlatform)
{
    for (const auto& step : ExampleSequence::steps()) {
        EXPECT_EQ(step.cells.size(), ExampleSequence::platforms().size()) << step.heading.toStdString();
        EXPECT_EQ(step.figures.size(), ExampleSequence::platforms().size()) << step.heading.toStdString();
    }
}

/// The point of the example: on the Mac, SwiftUI needs the main thread for every frame.
TEST(WorkedExample, framesStopWithTheThreadThatMakesThem)
{
    // A letter per beat: '+' and 'B' mean that frames reach the screen, 'B' and 'b' that the main
    // thread is blocked. The last beat of swiftUIMac is 'b', where the two others have a 'B'.
    const std::pair<ExampleStack, const char*> cases[] = {
        {ExampleStack::appKitUIKit, "--+B"},
        {ExampleStack::swiftUIMac, "-++b"},
        {ExampleStack::swiftUIiOS, "--+B-"},
    };
    for (const auto& [stack, expected] : cases) {
        std::string frames;
        for (const auto& beat : ExampleCartoonPlan::beats(stack)) {
            const bool isBlocked = beat.states.at(ExampleActor::mainThread) == ExampleActorState::blocked;
            frames += beat.framesReachScreen ? (isBlocked ? 'B' : '+') : (isBlocked ? 'b' : '-');
        }
        EXPECT_EQ(frames, expected) << rawValue(stack).toStdString();
    }
}
