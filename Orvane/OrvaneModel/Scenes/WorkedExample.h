#pragma once

#include "OrvaneModel/Demo.h"

#include <QStringList>
#include <map>
#include <set>

// The talk's worked example: the opacity of a view goes from 1.0 to 0.2 in half a second. It is followed as a cartoon
// of threads, as code, and as a table of steps.

namespace Orvane {

/// The workers of the cartoon.
enum class ExampleActor {
    mainThread,
    asyncThread, // SwiftUI's own
    animationThread, // the render server's
    gpu,
    screen,
};
constexpr auto caseNames(ExampleActor)
{
    return std::array{"mainThread", "asyncThread", "animationThread", "gpu", "screen"};
}

enum class ExampleActorState {
    running,
    waiting,
    blocked,
    absent, // there is no such worker
};
constexpr auto caseNames(ExampleActorState)
{
    return std::array{"running", "waiting", "blocked", "absent"};
}

/// What travels from the app to the render server.
enum class ExampleCargo {
    nothing,
    onePackage, // the change together with its animation
    staysInApp,
    smallPackages, // one for each frame
    sharedMemoryAndNotices, // values in shared memory, and small messages that announce them
};

struct ExampleCartoonBeat {
    QString heading; // numbered
    QString words;
    ExampleCargo cargo;
    std::map<ExampleActor, ExampleActorState> states; // of all five
    bool framesReachScreen;
    bool operator==(const ExampleCartoonBeat&) const = default;
};

namespace ExampleCartoonPlan {
std::vector<ExampleCartoonBeat> beats(ExampleStack stack);
}

namespace ExampleSource {

/// A page of the code slide.
struct Page {
    QString heading;
    QStringList lines;
    std::set<int> keyLines; // from 0; those that are highlighted
    QString footnote;
    bool operator==(const Page&) const = default;
};

const std::vector<Page>& pages();

}

namespace ExampleSequence {

/// A row of the table: what happens on each of the platforms.
struct Step {
    QString heading; // numbered
    QStringList cells;
    std::vector<std::optional<QString>> figures; // the layer's opacity, where it was read
    bool operator==(const Step&) const = default;
};

const QStringList& platforms();
const std::vector<Step>& steps();

}

}
