#pragma once

#include "OrvaneModel/Factory/Case.h"

namespace Orvane::FactoryModel {

/// When a part reaches its stations, frame after frame. The times are made for watching, not measured.
struct Schedule {
    enum class Kind {
        enter, // the part moves into a station
        work,
        pass, // the station has nothing to do
        frame, // a new frame begins
        bitmapMade,
        textureCached, // what was drawn offscreen is kept for later frames
    };
    struct Event {
        double time; // seconds from the start
        double duration;
        Kind kind;
        QString station = {}; // of enter, work and pass
        int frame = 0; // its number, from 1
        bool operator==(const Event&) const = default;
    };
    /// Seconds.
    struct Pace {
        static constexpr double start = 0.25;
        static constexpr double appEnter = 0.2;
        static constexpr double appWork = 0.22;
        static constexpr double appPass = 0.12;
        static constexpr double enter = 0.18;
        static constexpr double work = 0.16;
        static constexpr double offscreenWork = 0.34;
        static constexpr double frame = 0.1;
    };

    std::vector<Event> events; // by time
    double duration = Pace::start;

    static Schedule make(const Case& subject, const Line& line, int frames);

    /// What the part looks like at a time.
    Form form(double time) const;
    /// The station that it has reached.
    std::optional<QString> lastStation(double time) const;
    /// The middle of the n-th work at a station, counted from 1.
    std::optional<double> workMidpoint(const QString& station, int n) const;
    std::vector<QString> workStations() const;
    std::vector<QString> passedStations() const;

    /// Good moments to pause: the start, and the ends of what happens at the stations.
    std::vector<double> stops() const;
    double nextStop(double time) const;
    double previousStop(double time) const;
    bool operator==(const Schedule&) const = default;
};

}
