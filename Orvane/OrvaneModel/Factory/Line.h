#pragma once

#include "OrvaneModel/NamedCases.h"

#include <vector>

// How a frame is made, told as a factory line: a part goes from station to station through three halls, and changes its
// form on the way from instructions to something that can be seen.

namespace Orvane {

namespace FactoryModel {

enum class Hall { app, renderServer, display };
enum class Processor { cpu, gpu, displayHardware, notStated };
enum class Rhythm { whenChanged, everyFrame, atVsync };
/// How a station is known.
enum class Status {
    reported,
    witnessed,
    open, // the sources do not say where it runs
};
/// The form of the part that travels.
enum class Form { instructions, wireframe, layerNode, plan, rendered };

constexpr auto caseNames(Hall)
{
    return std::array{"app", "renderServer", "display"};
}
constexpr auto caseNames(Processor)
{
    return std::array{"cpu", "gpu", "displayHardware", "notStated"};
}
constexpr auto caseNames(Rhythm)
{
    return std::array{"whenChanged", "everyFrame", "atVsync"};
}
constexpr auto caseNames(Status)
{
    return std::array{"reported", "witnessed", "open"};
}
constexpr auto caseNames(Form)
{
    return std::array{"instructions", "wireframe", "layerNode", "plan", "rendered"};
}

QString label(Processor processor); // "DISPLAY HARDWARE"
QString label(Form form); // "a layer in the tree"
QString explanation(Form form);
/// What the part has become once it was at a station.
Form formForStation(const std::optional<QString>& id);

struct Station {
    QString id;
    QString title;
    QString summary; // what happens here
    Hall hall;
    Processor processor;
    Rhythm rhythm;
    Status status;
    QString citation;
    bool operator==(const Station&) const = default;
};

struct Line {
    std::vector<Station> stations; // in order
    Station bay; // beside the line, for those parts that need an offscreen pass

    /// The bay, or a station of the line; null when there is none with this id.
    const Station* station(const QString& id) const;
    std::optional<int> stationIndex(const QString& id) const; // without the bay
    std::vector<Station> stationsInHall(Hall hall) const; // without the bay

    static const Line& standard();
    bool operator==(const Line&) const = default;

    struct ID {
        static constexpr char declare[] = "declare";
        static constexpr char handleEvents[] = "event.handle-events";
        static constexpr char layout[] = "commit.layout";
        static constexpr char display[] = "commit.display";
        static constexpr char prepare[] = "commit.prepare";
        static constexpr char commit[] = "commit.commit";
        static constexpr char walkTree[] = "render-prepare.walk-tree";
        static constexpr char rasterizePath[] = "render.rasterize-path";
        static constexpr char offscreenPass[] = "render-execute.offscreen-pass";
        static constexpr char compositeLayers[] = "render-execute.composite-layers";
        static constexpr char showFrame[] = "display.show-frame";
    };
};

}

}
