/*
 * Mixes the two colours around a location, after the stops have been put in ascending order
 * between 0 and 1.
 */
#include "Graphics/CGGradient.h"

#include <algorithm>

std::vector<double> CGGradient::resolvedLocations() const
{
    std::vector<double> result = locations;
    if (result.size() != colors.size()) {
        result.resize(colors.size());
        for (std::size_t i = 0; i < result.size(); ++i)
            result[i] = result.size() < 2 ? 0 : double(i) / double(result.size() - 1);
    }
    double last = 0;
    // A location below the one before it is raised to it: 0.5, 0.2, 1 becomes 0.5, 0.5, 1.
    for (double& location : result)
        last = location = std::clamp(location, last, 1.0);
    return result;
}

CGColor CGGradient::at(double location) const
{
    if (colors.empty())
        return CGColor::clear();
    const std::vector<double> places = resolvedLocations();
    // The first stop strictly beyond the location, so the span divided by below is above zero.
    const std::size_t next = std::upper_bound(places.begin(), places.end(), location) - places.begin();
    if (next == 0 || next == places.size())
        return next == 0 ? colors.front() : colors.back();
    const double start = places[next - 1];
    return colors[next - 1].mixed(colors[next], (location - start) / (places[next] - start));
}
