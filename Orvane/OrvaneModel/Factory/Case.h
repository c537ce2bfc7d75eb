#pragma once

#include "OrvaneModel/Factory/Line.h"

// What developers ask of a layer, and what it costs on the factory line.

namespace Orvane {

namespace FactoryModel {

/// The frameworks in which a case can be written. (The frameworks that the talk is about are `Orvane::Framework`.)
enum class Framework { swiftUI, uiKit, appKit, coreAnimation };
/// When a part visits the offscreen bay.
enum class Bay { none, everyFrame, firstFrameThenCached };
enum class Rating { good, watch, bad };

constexpr auto caseNames(Framework)
{
    return std::array{"swiftUI", "uiKit", "appKit", "coreAnimation"};
}
constexpr auto caseNames(Bay)
{
    return std::array{"none", "everyFrame", "firstFrameThenCached"};
}
constexpr auto caseNames(Rating)
{
    return std::array{"good", "watch", "bad"};
}

inline QString label(Rating rating)
{
    return rawValue(rating).toUpper();
}

/// A line of code that asks for the case.
struct Declaration {
    Framework framework;
    QString code;
    std::optional<QString> note = {}; // what it was seen to do, or a remark
    bool operator==(const Declaration&) const = default;
};

struct Route {
    std::vector<QString> appStops; // the stations of the app where there is work to do
    bool makesBitmap = false;
    bool rasterizesPath = false; // in the first frame
    Bay bay = Bay::none;
    bool appEachFrame = false; // the app runs again for every frame
    bool operator==(const Route&) const = default;
};

/// One property or technique, and its way along the line.
struct Case {
    QString id;
    QString title;
    std::vector<Declaration> declarations;
    Route route;
    QString appCost; // "CPU, once: …"
    QString renderCost;
    std::vector<QString> citations;

    Rating rating() const;
    QString ratingReason() const;
    std::optional<QString> advice() const;
    bool operator==(const Case&) const = default;

    static const std::vector<Case>& all();
    static const Case& withID(const char* id); // one of `all`
};

/// What is said about a case at a station.
struct Narration {
    QString heading;
    std::vector<QString> lines; // three

    /// Without a station of the line, the narration tells of the start.
    static Narration make(const Case& subject, const std::optional<QString>& stationID, Form form, const Line& line);
    bool operator==(const Narration&) const = default;

    static QString sentence(const QString& text); // with a capital and a full stop
    static QString number(double value); // to one decimal: "16.7", "17"
};

}

}
