#pragma once

#include "BrovikProbe/Statistics.h"

/// The files that the probe writes.
namespace BrovikKit::FrameProbe::Report {

inline constexpr const char* summaryFileName = "frame-probe-summary.txt";

/// "frame-probe-" and the label, with a hyphen for all that is no plain letter, digit, hyphen or underscore.
QString fileName(const QString& label);
/// One row for each sample of one label.
QString csv(const std::vector<Sample>& samples);
QString summaryText(const std::vector<Summary>& summaries);

}
