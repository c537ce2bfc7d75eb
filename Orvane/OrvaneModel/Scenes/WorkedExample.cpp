/*
 * Tells one example, a fade from 1.0 to 0.2 in half a second, in three forms: a cartoon of who
 * works when, code listings, and a table that compares platforms. The cartoon's beats are built
 * anew for each call and belong to the caller, while the listings and the table are static and
 * shared. The helpers beat and page turn short argument lists into full records. The same findings
 * appear in the cartoon and in the table, so a changed measurement has to be carried into both.
 */
#include "OrvaneModel/Scenes/WorkedExample.h"

namespace Orvane {

namespace {

using enum ExampleActorState;
using enum ExampleCargo;

/// The GPU and the screen do whatever the animation thread does.
ExampleCartoonBeat beat(const char* heading, const char* words, ExampleCargo cargo, ExampleActorState main,
    ExampleActorState async, ExampleActorState renderServer)
{
    // One state serves the render server's animation thread, the GPU and the screen. The last
    // value is true only if that state is running: a blocked main thread gives true for AppKit and
    // UIKit, and false for SwiftUI on the Mac.
    return {heading, words, cargo,
        {{ExampleActor::mainThread, main}, {ExampleActor::asyncThread, async},
            {ExampleActor::animationThread, renderServer}, {ExampleActor::gpu, renderServer},
            {ExampleActor::screen, renderServer}},
        renderServer == running};
}

// Headings that the three stacks share. Their numbers are part of the text, so these beats must
// stay first and fourth in each list.
const char* const codeRuns = "1. Your code runs, on the main thread";
const char* const mainThreadBlocked = "4. The main thread is blocked for half a second";

ExampleSource::Page page(const char* heading, const char* listing, std::set<int> keyLines, const char* footnote)
{
    // split keeps empty parts, so a blank line in a listing counts as a line. The key lines count
    // from 0: in the AppKit listing, 3 is the line that sets alphaValue.
    return {heading, QString(listing).split('\n'), std::move(keyLines), footnote};
}

}

std::vector<ExampleCartoonBeat> ExampleCartoonPlan::beats(ExampleStack stack)
{
    // Each stack has its own sequence, and their lengths differ: four beats for the first two,
    // five for SwiftUI on iOS. The empty list at the end is for a value outside the enum.
    switch (stack) {
    // The async thread is absent throughout. The one package goes out in the second beat, and from
    // the third on the render server runs whether the main thread waits or is blocked.
    case ExampleStack::appKitUIKit:
        return {
            beat(codeRuns, "You ask a view to fade to 0.2 in half a second. Nothing has moved yet.", nothing, running,
                absent, waiting),
            beat("2. The change is sent once",
                "The new value and its animation go in one parcel. That is all the render server needs.", onePackage,
                running, absent, waiting),
            beat("3. The render server animates",
                "A thread of the render server works out every frame. Your app can rest.", nothing, waiting, absent,
                running),
            beat(mainThreadBlocked, "The square still fades, as smoothly as before. Nobody has to ask your app.",
                nothing, blocked, absent, running),
        };
    // Here the render server depends on the main thread: it runs while small packages arrive and
    // waits in the fourth beat, when the main thread is blocked and nothing is sent.
    case ExampleStack::swiftUIMac:
        return {
            beat(codeRuns, "You change a state. SwiftUI notes the change and its animation, and keeps both in the app.",
                staysInApp, running, absent, waiting),
            beat("2. The main thread computes each value",
                "Before every frame, SwiftUI works out how opaque the view is, on your main thread.", smallPackages,
                running, absent, running),
            beat("3. Each value is sent",
                "One small parcel for every frame. The render server shows what it is given, and no more.",
                smallPackages, running, absent, running),
            beat(mainThreadBlocked, "Now nobody works out the next value. The square stops, and has to catch up later.",
                nothing, blocked, absent, waiting),
        };
    // The only stack with an async thread at work. The fourth and fifth beats are a pair: blocking
    // the main thread leaves the render server running, blocking the async thread makes it wait.
    case ExampleStack::swiftUIiOS:
        return {
            beat(codeRuns, "The same code as on the Mac. Again the change stays in the app, for now.", staysInApp,
                running, waiting, waiting),
            beat("2. SwiftUI's own thread takes over",
                "The main thread has done its part. From here on another thread works out the values.", nothing,
                waiting, running, waiting),
            beat("3. The values go through shared memory",
                "SwiftUI writes each value where the render server can read it. A notice says: look again.",
                sharedMemoryAndNotices, waiting, running, running),
            beat(mainThreadBlocked, "The square still fades. SwiftUI's own thread does not wait for the main one.",
                sharedMemoryAndNotices, blocked, running, running),
            beat("5. SwiftUI's own thread is stopped instead",
                "Now the square stands still. So this was the thread that moved it.", nothing, waiting, blocked,
                waiting),
        };
    }
    return {};
}

const std::vector<ExampleSource::Page>& ExampleSource::pages()
{
    static const std::vector<Page> all{
        page("Opacity 1.0 to 0.2, in half a second, at a steady pace",
            "time       opacity\n"
            "0.000 s    1.0\n"
            "0.125 s    0.8\n"
            "0.250 s    0.6\n"
            "0.375 s    0.4\n"
            "0.500 s    0.2",
            {}, "These numbers are the same on every platform."),
        page("AppKit, on macOS",
            "NSAnimationContext.runAnimationGroup { context in\n"
            "    context.duration = 0.5\n"
            "    context.timingFunction = CAMediaTimingFunction(name: .linear)\n"
            "    view.animator().alphaValue = 0.2\n"
            "}",
            {3}, "Measured on macOS 27."),
        page("UIKit, on iOS and iPadOS",
            "UIView.animate(withDuration: 0.5, delay: 0, options: .curveLinear) {\n"
            "    view.alpha = 0.2\n"
            "}",
            {1}, "Measured on iOS 27."),
        page("SwiftUI, on macOS and iOS: the same code",
            "VStack(spacing: 0) {\n"
            "    Color.red\n"
            "    Color.blue\n"
            "}\n"
            ".frame(width: 60, height: 60)\n"
            ".opacity(isFaded ? 0.2 : 1)\n"
            "\n"
            "withAnimation(.linear(duration: 0.5)) {\n"
            "    isFaded = true\n"
            "}",
            {5, 8}, "Measured on macOS 27 and iOS 27. Two colours in a stack make two layers."),
    };
    return all;
}

const QStringList& ExampleSequence::platforms()
{
    // This order fixes the columns: the entries of each step below follow it, so a platform that
    // is added or moved here needs the same change in each step.
    static const QStringList all{"AppKit, macOS", "UIKit, iOS", "SwiftUI, macOS", "SwiftUI, iOS and iPadOS"};
    return all;
}

const std::vector<ExampleSequence::Step>& ExampleSequence::steps()
{
    // Parentheses make four empty entries, one for each platform, so that a step without figures
    // still has a place in each column.
    static const std::vector<std::optional<QString>> noFigures(4);
    // Entries match the platforms by position alone. In the second step the figure 0.663 stands
    // third and so belongs to SwiftUI on macOS, still on its way, while the other three have
    // reached 0.2. The sixth step repeats the outcome of the cartoon's fourth beats: only SwiftUI
    // on macOS stops.
    static const std::vector<Step> all{
        {"1. Your code runs",
            {"You set the new alpha through the view's animator.", "You set the new alpha in an animation block.",
                "You change a state, with an animation.", "You change a state. The code is the same."},
            noFigures},
        {"2. The layer, a moment later (measured)",
            {"It already has the final value.", "It already has the final value.", "It is still on its way.",
                "It already has the final value."},
            {"0.2", "0.2", "0.663", "0.2"}},
        {"3. Who works out the value of each frame?",
            {"The render server.", "The render server.", "SwiftUI, on your main thread.",
                "SwiftUI, on a thread of its own."},
            noFigures},
        {"4. How does the value reach the screen?",
            {"It is there already: one animation was sent.", "It is there already: one animation was sent.",
                "The layer is changed, and sent, for every frame.", "It is written into shared memory."},
            noFigures},
        {"5. What half a second takes (measured)",
            {"One animation. The value is written once.", "One animation. The value is written once.",
                "No animation. The value is written 54 to 184 times.", "No animation. The value is written twice."},
            noFigures},
        {"6. The main thread is blocked for half a second (the dot test, measured)",
            {"The dot moves on.", "The dot moves on.", "The dot stops, then catches up.", "The dot moves on."},
            noFigures},
    };
    return all;
}

}
