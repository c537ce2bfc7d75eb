#pragma once

#include "Layers/CALayer.h"
#include "OrvaneLayers/Factory/Layout.h"
#include "OrvaneLayers/Factory/Palette.h"
#include "OrvaneModel/Factory/Schedule.h"

#include <map>

namespace Orvane::FactoryLayers {

/// The factory floor: halls, belt and stations, and a part that travels along them and changes its form on the way. It
/// is dressed for a case, and then posed at any moment of that case's schedule, or played through all of it.
///
///     scene.showCase(subject);
///     scene.markBay(subject.rating());
///     scene.pose(Schedule::make(subject, line, 2), time);
class Scene {
public:
    using Schedule = FactoryModel::Schedule;

    /// One motion of the part.
    struct Step {
        enum class Property { position, opacity, pulse };
        Property property;
        double begin; ///< on the schedule's clock
        double duration;
        CGPoint from; ///< an opacity stands in x
        CGPoint to;
        bool operator==(const Step&) const = default;
    };
    struct PartState {
        CGPoint position;
        double opacity;
        double scale;
    };

    /// `scale` is in pixels a point. `textScale` enlarges the type, by 1.35 at most.
    Scene(const FactoryModel::Line& line, const Palette& palette, CGSize size, double scale, double textScale);

    const CALayerPtr root;
    const Layout layout;
    const Palette palette;
    const double scale;
    const double textScale;
    const CALayerPtr part;
    /// Enlarges all that travels.
    double partMagnification = 1;

    /// Null when there is none.
    CALayerPtr stationLayer(const QString& id) const;
    CALayerPtr hallLayer(FactoryModel::Hall hall) const;

    void showCase(const FactoryModel::Case& subject);
    /// After `showCase`, which gives the bay's outline its usual colour again.
    void markBay(FactoryModel::Rating rating);
    /// Clears the card of one station for the part to stand on, and writes its words on a tag below it.
    void markStation(const QString& id);

    /// Shows a moment, whatever showed before.
    void pose(const Schedule& schedule, double time);
    /// Moves the part through the whole schedule, which begins at `offset` on the media clock.
    void play(const Schedule& schedule, double offset);

    std::vector<Step> steps(const Schedule& schedule) const;
    PartState partState(const std::vector<Step>& steps, double time) const;
    /// The station that shows a picture of what it is making.
    std::optional<QString> activeStamp(const Schedule& schedule, double time) const;
    FactoryModel::Form formAt(const Schedule& schedule, double time) const;

private:
    void addHall(FactoryModel::Hall hall, const QString& heading, const CGColor& border);
    void addStation(const FactoryModel::Station& station);
    CGPoint entrance() const;
    std::optional<CGPoint> startOfFrame(std::span<const Schedule::Event> following) const;

    std::map<QString, CALayerPtr> m_stations;
    std::map<FactoryModel::Hall, CALayerPtr> m_halls;
    std::map<QString, CALayerPtr> m_stamps;
    std::map<FactoryModel::Form, CALayerPtr> m_forms;
    CALayerPtr m_tag;
};

}
