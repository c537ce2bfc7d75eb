#pragma once

#include <QString>
#include <vector>

/// How drawing changed from QuickDraw to Quartz, and how old programs went across.
namespace Orvane::QuickDrawToQuartz {

struct Row {
    QString label;
    QString quickDraw;
    QString quartz;
    QString source;
    bool operator==(const Row&) const = default;
};

struct Way {
    QString title;
    QString detail;
    QString source;
    bool operator==(const Way&) const = default;
};

const std::vector<Row>& rows();
const std::vector<Way>& ways();
inline constexpr char caveat[] = "No source says how much code had to change.";

}
