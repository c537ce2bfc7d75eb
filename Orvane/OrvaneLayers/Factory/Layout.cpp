/*
 * Works out where stations and halls lie from the floor's size and the line. Hall and content
 * rectangles are built from the station frames, so moving a station in stationPoint moves them
 * too.
 */
#include "OrvaneLayers/Factory/Layout.h"

namespace Orvane::FactoryLayers {

using FactoryModel::Hall;

std::optional<CGPoint> Layout::stationPoint(const QString& id) const
{
    constexpr double margin = 24;
    constexpr double bayDepth = 160;
    const auto along = [&](double place) { return margin + place * (size.width - 2 * margin) / line.stations.size(); };
    // The bay has no slot of its own: it hangs below the left edge of the slot of compositeLayers,
    // and needs that station on the line.
    if (const auto composite = line.stationIndex(FactoryModel::Line::ID::compositeLayers);
        composite && id == line.bay.id)
        return CGPoint{along(*composite), beltY() - bayDepth};
    // Half a slot leads to its centre: on a floor 1280 wide with 8 stations a slot is 154, so the
    // first station is at 101.
    if (const auto index = line.stationIndex(id))
        return CGPoint{along(*index + 0.5), beltY()};
    return {};
}

std::optional<CGRect> Layout::stationFrame(const QString& id) const
{
    const auto point = stationPoint(id);
    return point ? std::optional(CGRect::around(*point, stationSize)) : std::nullopt;
}

CGRect Layout::hallRect(Hall hall) const
{
    std::vector<FactoryModel::Station> stations = line.stationsInHall(hall);
    if (line.bay.hall == hall)
        stations.push_back(line.bay);
    // The null rectangle adds nothing to a union, whereas an empty one at the origin would stretch
    // the hall to there.
    CGRect all = CGRect::null();
    for (const FactoryModel::Station& station : stations)
        all = all.united(stationFrame(station.id).value_or(CGRect::null()));
    return (all.isNull() ? CGRect() : all).inset(-12, -34);
}

CGRect Layout::contentRect() const
{
    return hallRect(Hall::app).united(hallRect(Hall::renderServer)).united(hallRect(Hall::display));
}

}
