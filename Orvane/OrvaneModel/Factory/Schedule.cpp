/*
 * Turns the route of a case into a list of timed events, and answers questions about any moment in
 * it. The Builder appends events end to end, first the app and then each frame, so they are sorted
 * by time without gaps. The queries rely on that order when they search from the front or the
 * back.
 */
#include "OrvaneModel/Factory/Schedule.h"

namespace Orvane::FactoryModel {

namespace {

// Times are sums of many decimal fractions, so two that should be equal can differ in their last
// digits.
constexpr double instant = 1e-9; // times closer than this are the same

using Kind = Schedule::Kind;

bool isAtStation(const Schedule::Event& event)
{
    return event.kind == Kind::enter || event.kind == Kind::work || event.kind == Kind::pass;
}

class Builder {
public:
    explicit Builder(const Route& route)
        : m_route(route)
    {
    }

    void add(Kind kind, double duration, const QString& station = {}, int frame = 0)
    {
        // The duration so far is the start of the new event. It begins at 0.25, so declare is
        // entered from 0.25 to 0.45 and worked on until 0.67.
        schedule.events.push_back({schedule.duration, duration, kind, station, frame});
        schedule.duration += duration;
    }

    void visit(const char* station, double work = Schedule::Pace::work)
    {
        add(Kind::enter, Schedule::Pace::enter, station);
        add(Kind::work, work, station);
    }

    /// From the first stop to the last, past the stations between.
    void walkThroughApp(const std::vector<Station>& hall)
    {
        const auto isStop = [this](const Station& station) {
            return std::count(m_route.appStops.begin(), m_route.appStops.end(), station.id) > 0;
        };
        const auto first = std::find_if(hall.begin(), hall.end(), isStop);
        // The base of the reverse iterator lies one past the last stop. Without any stop, first is
        // the end and last is the beginning, and the loop does not run because it compares with
        // less-than.
        const auto last = std::find_if(hall.rbegin(), hall.rend(), isStop).base();
        for (auto station = first; station < last; ++station) {
            if (!isStop(*station)) {
                add(Kind::pass, Schedule::Pace::appPass, station->id);
                continue;
            }
            add(Kind::enter, Schedule::Pace::appEnter, station->id);
            add(Kind::work, Schedule::Pace::appWork, station->id);
            if (station->id == Line::ID::display && m_route.makesBitmap)
                add(Kind::bitmapMade, 0);
        }
    }

    void render(bool isFirstFrame)
    {
        visit(Line::ID::walkTree);
        if (isFirstFrame && m_route.rasterizesPath)
            visit(Line::ID::rasterizePath);
        const bool isCached = m_route.bay == Bay::firstFrameThenCached;
        // A cached part goes to the bay in frame 1 only; from frame 2 on it goes from walking the
        // tree straight to compositing.
        if (m_route.bay == Bay::everyFrame || (isCached && isFirstFrame))
            visit(Line::ID::offscreenPass, Schedule::Pace::offscreenWork);
        if (isCached && isFirstFrame)
            add(Kind::textureCached, 0);
        visit(Line::ID::compositeLayers);
        visit(Line::ID::showFrame);
    }

    Schedule schedule;

private:
    const Route& m_route;
};

}

Schedule Schedule::make(const Case& subject, const Line& line, int frames)
{
    const auto app = line.stationsInHall(Hall::app);
    Builder builder(subject.route);
    if (!subject.route.appEachFrame)
        builder.walkThroughApp(app);
    // Zero or negative counts still give one frame.
    for (int frame = 1; frame <= std::max(1, frames); ++frame) {
        builder.add(Kind::frame, Pace::frame, {}, frame);
        if (subject.route.appEachFrame)
            builder.walkThroughApp(app);
        builder.render(frame == 1);
    }
    return builder.schedule;
}

Form Schedule::form(double time) const
{
    // An event that starts exactly at this time is not reached yet. At 0.67, where declare ends
    // and the next station begins, the part still shows what declare made of it.
    const auto isReached = [=](const Event& event) {
        return event.time < time - instant && (isAtStation(event) || event.kind == Kind::frame);
    };
    const auto last = std::find_if(events.rbegin(), events.rend(), isReached);
    if (last == events.rend() || last->kind != Kind::frame)
        return formForStation(lastStation(time));
    // Between two frames the part already looks as it will at the next station.
    const auto next
        = std::find_if(last.base(), events.end(), [](const Event& event) { return event.kind == Kind::enter; });
    // With the app done beforehand, the next station is walkTree and the part waits as a layer.
    // When the app runs in each frame, the next is declare, so it is back to instructions.
    return next == events.end() || next->station == Line::ID::walkTree ? Form::layerNode
                                                                       : formForStation(next->station);
}

std::optional<QString> Schedule::lastStation(double time) const
{
    for (auto event = events.rbegin(); event != events.rend(); ++event) {
        if (isAtStation(*event) && event->time < time - instant)
            return event->station;
    }
    return {};
}

std::optional<double> Schedule::workMidpoint(const QString& station, int n) const
{
    for (const Event& event : events) {
        // Counts n down at each match, so an n below 1 finds nothing. For declare and n = 1 the
        // result is 0.45 + 0.11 = 0.56 seconds.
        if (event.kind == Kind::work && event.station == station && --n == 0)
            return event.time + event.duration / 2;
    }
    return {};
}

namespace {

std::vector<QString> stations(const std::vector<Schedule::Event>& events, Kind kind)
{
    std::vector<QString> stations;
    for (const Schedule::Event& event : events) {
        if (event.kind == kind)
            stations.push_back(event.station);
    }
    return stations;
}

}

std::vector<QString> Schedule::workStations() const
{
    return stations(events, Kind::work);
}
std::vector<QString> Schedule::passedStations() const
{
    return stations(events, Kind::pass);
}

std::vector<double> Schedule::stops() const
{
    // The leading 0 keeps back() valid and gives the first pause. A text continues with 0.45 and
    // 0.67.
    std::vector<double> stops{0};
    for (const Event& event : events) { // they follow one another, so their ends ascend
        const double end = event.time + event.duration;
        if (isAtStation(event) && end > stops.back() + instant)
            stops.push_back(end);
    }
    return stops;
}

double Schedule::nextStop(double time) const
{
    const auto stops = this->stops();
    const auto next = std::find_if(stops.begin(), stops.end(), [=](double stop) { return stop > time + instant; });
    // Past the last stop it stays there, so stepping forward never runs out of the schedule.
    return next == stops.end() ? stops.back() : *next;
}

double Schedule::previousStop(double time) const
{
    const auto stops = this->stops();
    const auto previous
        = std::find_if(stops.rbegin(), stops.rend(), [=](double stop) { return stop < time - instant; });
    return previous == stops.rend() ? 0 : *previous;
}

}
