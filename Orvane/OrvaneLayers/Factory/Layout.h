#pragma once

#include "Graphics/CGGeometry.h"
#include "OrvaneModel/Factory/Line.h"

namespace Orvane::FactoryLayers {

/// The floor plan: the stations evenly along one belt, the bay below it, and a hall around each group of them.
struct Layout {
    static constexpr CGSize stationSize{112, 112};

    CGSize size;
    FactoryModel::Line line;

    double beltY() const { return 0.7 * size.height; }
    /// None for an id that is neither on the line nor its bay.
    std::optional<CGPoint> stationPoint(const QString& id) const;
    std::optional<CGRect> stationFrame(const QString& id) const;
    CGRect hallRect(FactoryModel::Hall hall) const;
    /// Around all halls: what a slide has to show.
    CGRect contentRect() const;
    bool operator==(const Layout&) const = default;
};

}
