/*
 * Reduces the samples of one label to a few figures. summary() derives intervals and leads in
 * milliseconds and feeds them to the median, percentile and share functions, each of which answers
 * none for an empty list.
 */
#include "BrovikProbe/Statistics.h"

#include <algorithm>
#include <set>

namespace BrovikKit::FrameProbe::Statistics {

namespace {
template <class Holds> std::optional<double> share(const std::vector<double>& values, Holds holds)
{
    return values.empty() ? std::nullopt
                          : std::optional(double(std::ranges::count_if(values, holds)) / double(values.size()));
}
}

std::vector<double> intervals(const std::vector<Sample>& samples)
{
    // Only neighbours are compared, so the samples must come in time order. Timestamps 1.00 and
    // 1.01 of run 0, then 5.00 of run 1, give the single interval 10.
    std::vector<double> result;
    for (std::size_t i = 1; i < samples.size(); ++i)
        if (samples[i].run == samples[i - 1].run)
            result.push_back((samples[i].timestamp - samples[i - 1].timestamp) * 1000);
    return result;
}

// Taken by value, so that sorting leaves the caller's order alone. The values 1, 2, 4 and 9 give
// 3.
std::optional<double> median(std::vector<double> values)
{
    if (values.empty())
        return {};
    std::ranges::sort(values);
    const std::size_t middle = values.size() / 2;
    return values.size() % 2 ? values[middle] : (values[middle - 1] + values[middle]) / 2;
}

std::optional<double> percentile95(std::vector<double> values)
{
    if (values.empty())
        return {};
    std::ranges::sort(values);
    // Adding 99 rounds the division up, and the 1 taken off makes an index from 0: of 20 values
    // the 19th is chosen, of 21 the 20th.
    return values[(95 * values.size() + 99) / 100 - 1];
}

std::optional<double> shareBelow(const std::vector<double>& values, double threshold)
{
    return share(values, [=](double value) { return value < threshold; });
}

std::optional<double> shareAbove(const std::vector<double>& values, double threshold)
{
    return share(values, [=](double value) { return value > threshold; });
}

Summary summary(const QString& label, const std::vector<Sample>& samples)
{
    // The qualifier is needed, for the new variable hides the function of the same name.
    const std::vector<double> intervals = Statistics::intervals(samples);
    std::vector<double> leads;
    std::set<int> runs;
    std::vector<Rates> rates;
    for (const Sample& sample : samples) {
        leads.push_back((sample.targetTimestamp - sample.timestamp) * 1000);
        runs.insert(sample.run);
        if (std::ranges::count(rates, sample.frameRates) == 0)
            rates.push_back(sample.frameRates);
    }
    return {
        .label = label,
        .frames = int(samples.size()),
        .runs = int(runs.size()),
        .intervals = int(intervals.size()),
        .medianInterval = median(intervals),
        .percentile95Interval = percentile95(intervals),
        .maximumInterval = intervals.empty() ? std::nullopt : std::optional(std::ranges::max(intervals)),
        .medianLead = median(leads),
        .shareFast = shareBelow(intervals, fastThreshold),
        .shareSlow = shareAbove(intervals, slowThreshold),
        .frameRates = rates,
    };
}

}
