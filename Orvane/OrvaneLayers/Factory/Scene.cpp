/*
 * Draws the factory floor and a subject on its way along it, either held at one moment by pose or
 * animated by play. Both use steps, which turns a schedule into timed changes of position, opacity
 * and size. The subject exists several times: the part that travels, a layer for each other form,
 * and stamps fixed at stations; pose lets one of them be seen at a time. showCase has to fill
 * these layers first, and again when partMagnification changes.
 */
#include "OrvaneLayers/Factory/Scene.h"

#include "OrvaneLayers/Factory/StationCard.h"
#include "OrvaneLayers/Factory/Subjects.h"
#include "OrvaneLayers/Kit/Shapes.h"

namespace Orvane::FactoryLayers {

using FactoryModel::Form;
using FactoryModel::Hall;
using ID = FactoryModel::Line::ID;
using Kind = FactoryModel::Schedule::Kind;
using Property = Scene::Step::Property;

namespace {

constexpr double largestTextScale = 1.35;
constexpr double arrivalTime = 0.2;
constexpr double pulseGrowth = 0.5;

// Gives null for a key that is not there; callers have to test for it.
template <class Key> CALayerPtr layerFor(const std::map<Key, CALayerPtr>& layers, const Key& key)
{
    const auto found = layers.find(key);
    return found == layers.end() ? nullptr : found->second;
}

CALayerPtr unseenLayer(CGPoint position = {})
{
    auto layer = plainLayer(CGRect::around(position, subjectBounds.size));
    layer->setOpacity(0);
    return layer;
}

void place(CALayer& layer, CGPoint position, double scale, double opacity)
{
    layer.setPosition(position);
    layer.setTransform(CATransform3D::scale(scale, scale));
    layer.setOpacity(opacity);
}

/// It leaves its last value but shows nothing before its time, for that would cover the steps before it.
CABasicAnimation animationOf(const Scene::Step& step, double offset)
{
    CAMediaTiming timing = holding({.beginTime = offset + step.begin, .duration = std::max(0.001, step.duration)});
    if (step.property == Property::position)
        return {CALayer::positionKey, step.from, step.to, {}, timing};
    // An opacity step carries its value in x; y is not read.
    if (step.property == Property::opacity)
        return {CALayer::opacityKey, step.from.x, step.to.x, {}, timing};
    // Half the time to grow and half to shrink: a pulse of 0.4 s reaches 1.5 times the size after
    // 0.2 s.
    timing.duration /= 2;
    timing.autoreverses = true;
    return {"transform.scale", 1, 1 + pulseGrowth, {}, timing};
}

}

Scene::Scene(const FactoryModel::Line& line, const Palette& palette, CGSize size, double scale, double textScale)
    : root(plainLayer({{}, size}, palette.background))
    , layout{size, line}
    , palette(palette)
    , scale(scale)
    , textScale(std::min(textScale, largestTextScale))
    , part(unseenLayer())
{
    root->setMasksToBounds(true);
    // Later sublayers cover earlier ones, hence the order: halls, belt, cards, stamps, forms,
    // part, and the tag on top.
    addHall(Hall::app, "YOUR APP · CPU", palette.belt);
    addHall(Hall::renderServer, "RENDER SERVER · A SEPARATE PROCESS", palette.server);
    addHall(Hall::display, "DISPLAY", palette.belt);
    root->addSublayer(stroked(CGPath::line({8, layout.beltY()}, {size.width - 8, layout.beltY()}), palette.belt,
        {.width = 6, .dashes = {14, 8}}));
    for (const FactoryModel::Station& station : line.stations)
        addStation(station);
    addStation(line.bay);

    // Stamps stay at their stations; pose changes their opacity and scale but hands them back
    // their own position.
    for (const char* id : {ID::offscreenPass, ID::rasterizePath, ID::display}) {
        if (const auto point = layout.stationPoint(id))
            m_stamps[id] = addTo(*root, unseenLayer(*point));
    }
    for (const Form form : {Form::instructions, Form::wireframe, Form::layerNode, Form::plan})
        m_forms[form] = addTo(*root, unseenLayer());
    root->addSublayer(part);
    m_tag = addTo(*root, plainLayer({}));
}

void Scene::addHall(Hall hall, const QString& heading, const CGColor& border)
{
    constexpr double overlap = 7; // of its rectangle with that of a neighbour
    const CGRect frame = layout.hallRect(hall).inset(overlap, 0);
    const auto panel = m_halls[hall] = addTo(*root, plainLayer(frame, palette.hall, 14));
    panel->setBorder(1.5, border);
    panel->addSublayer(Labels{scale}.hanging(
        heading, Face::helveticaBold, 12 * textScale, palette.secondary, {12, frame.height() - 11}));
}

void Scene::addStation(const FactoryModel::Station& station)
{
    if (const auto frame = layout.stationFrame(station.id))
        m_stations[station.id] = addTo(*root, makeStationCard(station, palette, *frame, scale, textScale));
}

CALayerPtr Scene::stationLayer(const QString& id) const
{
    return layerFor(m_stations, id);
}

CALayerPtr Scene::hallLayer(Hall hall) const
{
    return layerFor(m_halls, hall);
}

void Scene::showCase(const FactoryModel::Case& subject)
{
    // Drawn for the magnified size, so that pose can enlarge the layers and keep them sharp.
    const double sharpness = scale * partMagnification;
    drawSubject(subject, *part, palette, sharpness);
    for (const auto& [form, layer] : m_forms)
        drawForm(form, subject, *layer, palette, sharpness);
    for (const auto& [id, stamp] : m_stamps) {
        drawSubject(subject, *stamp, palette, sharpness);
        if (id == ID::offscreenPass)
            addBayOutline(*stamp, palette.gpu);
        else
            addPixelGrid(*stamp, palette.ink);
    }
}

void Scene::markBay(FactoryModel::Rating rating)
{
    const CGColor color = rating == FactoryModel::Rating::bad ? palette.warning : palette.gpu;
    if (const auto card = stationLayer(ID::offscreenPass))
        card->set(CALayer::borderColorKey, color);
    if (const auto stamp = layerFor(m_stamps, QString(ID::offscreenPass))) {
        for (const CALayerPtr& layer : stamp->sublayers()) {
            // A dash pattern marks a shape as the outline; other shapes on the stamp keep their
            // stroke.
            const auto shape = std::dynamic_pointer_cast<CAShapeLayer>(layer);
            if (shape && !shape->get(CAShapeLayer::lineDashPatternKey).empty())
                shape->setStroke(color);
        }
    }
}

void Scene::markStation(const QString& id)
{
    // The tag takes over the words of the marked card, so its sublayers are hidden. Those of other
    // cards are shown again, which undoes an earlier mark. An id with no card clears the tag and
    // marks nothing.
    for (const auto& [other, card] : m_stations) {
        for (const CALayerPtr& words : card->sublayers())
            words->setHidden(other == id);
    }
    m_tag->removeAllSublayers();
    const auto card = stationLayer(id);
    if (!card)
        return;

    // Relies on the lookup knowing any station that has a card, the bay included.
    const FactoryModel::Station& station = *layout.line.station(id);
    const QString words = station.title + " · " + processorLabel(station);
    const double size = 15.5 * textScale;
    const double width = TextLayer::measure(words, Face::helveticaBold, size).width + 1.2 * size;
    const CGRect floor = layout.contentRect();
    // Centred on the card but kept on the floor: on one from 0 to 1000, a tag 300 wide for a card
    // at 900 starts at 700, not 750. max comes last, so a tag wider than the floor starts at its
    // left edge.
    const double x = std::max(floor.minX(), std::min(card->position().x - width / 2, floor.maxX() - width));
    const CGRect frame{x, card->frame().minY() - 1.5 * size - 8, width, 1.5 * size};
    m_tag->addSublayer(pill(frame, card->get(CALayer::borderColorKey)));
    m_tag->addSublayer(
        Labels{scale}.centered(words, Face::helveticaBold, size, palette.background, frame.offset(0, -1)));
}

CGPoint Scene::entrance() const
{
    return {-20, layout.beltY()};
}

/// A frame that the app has a hand in comes from the far left; any other sets off just before its first station.
std::optional<CGPoint> Scene::startOfFrame(std::span<const Schedule::Event> following) const
{
    // With no station entered later on, the start is reckoned from walkTree.
    const auto enter = std::ranges::find(following, Kind::enter, &Schedule::Event::kind);
    const QString id = enter == following.end() ? ID::walkTree : enter->station;
    const auto point = layout.stationPoint(id);
    if (!point)
        return {};
    return layout.line.station(id)->hall == Hall::app ? entrance() : *point - CGPoint{60, 0};
}

std::vector<Scene::Step> Scene::steps(const Schedule& schedule) const
{
    std::vector<Step> steps;
    // Follows the subject, so that each move sets off where the one before ended.
    CGPoint current = entrance();
    // next is one ahead of the event, so following holds the events after it and is empty for the
    // last one.
    for (std::size_t next = 1; const Schedule::Event& event : schedule.events) {
        const auto following = std::span(schedule.events).subspan(next++);
        const auto point = layout.stationPoint(event.station);
        if (event.kind == Kind::enter && point) {
            steps.push_back({Property::position, event.time, event.duration, current, *point});
            current = *point;
        } else if (event.kind == Kind::work) {
            const CGPoint at = point.value_or(current);
            steps.push_back({Property::pulse, event.time, event.duration, at, at});
            // The frame is over: the subject fades out in 0.05 s and stays unseen until another
            // frame fades it in.
            if (event.station == ID::showFrame)
                steps.push_back({Property::opacity, event.time + event.duration, 0.05, {1, 0}, {0, 0}});
        } else if (const auto start = event.kind == Kind::frame ? startOfFrame(following) : std::nullopt) {
            // A position step with equal ends puts the subject at the start of the frame at once,
            // while its opacity rises.
            current = *start;
            steps.push_back({Property::position, event.time, event.duration, current, current});
            steps.push_back({Property::opacity, event.time, event.duration, {0, 0}, {1, 0}});
        }
    }
    return steps;
}

Scene::PartState Scene::partState(const std::vector<Step>& steps, double time) const
{
    // Before a step applies, the subject waits at the entrance and fades in over 0.2 s: it is half
    // visible at 0.1 s.
    PartState state{entrance(), std::clamp(time / arrivalTime, 0.0, 1.0), 1};
    // Steps are applied in order, so for each property the last one begun decides.
    for (const Step& step : steps) {
        if (step.begin > time)
            continue;
        // done stops at 1, so a finished step leaves its end value. The scale rises and falls
        // again: 1.25 when done is 0.25, 1.5 at 0.5, and back to 1 at the end.
        const double done = step.duration > 0 ? std::min(1.0, (time - step.begin) / step.duration) : 1;
        const CGPoint value = step.from + (step.to - step.from) * done;
        if (step.property == Property::position)
            state.position = value;
        else if (step.property == Property::opacity)
            state.opacity = value.x;
        else
            state.scale = 1 + 2 * pulseGrowth * std::min(done, 1 - done);
    }
    return state;
}

std::optional<QString> Scene::activeStamp(const Schedule& schedule, double time) const
{
    // Sums of times can miss an event's edge by a rounding error.
    constexpr double tolerance = 1e-9;
    for (const Schedule::Event& event : schedule.events) {
        const bool isNow = event.time - tolerance <= time && time <= event.time + event.duration + tolerance;
        if (isNow && event.kind == Kind::work && m_stamps.contains(event.station))
            return event.station;
    }
    return {};
}

Form Scene::formAt(const Schedule& schedule, double time) const
{
    return activeStamp(schedule, time) ? Form::rendered : schedule.form(time);
}

void Scene::pose(const Schedule& schedule, double time)
{
    const CATransaction quiet{{.disableActions = true}};
    const PartState state = partState(steps(schedule), time);
    const std::optional<QString> active = activeStamp(schedule, time);
    const Form shown = formAt(schedule, time);

    // Animations left by play would cover the values set here.
    part->removeAllAnimations();
    // The part is seen for the rendered form away from a stamp; at a stamp the stamp takes its
    // place, and for another form the matching layer does.
    place(
        *part, state.position, partMagnification * state.scale, shown == Form::rendered && !active ? state.opacity : 0);
    for (const auto& [form, layer] : m_forms) {
        // No wider than a station, or the instructions would cover its neighbour and leave the floor.
        const double magnification = std::min(partMagnification, Layout::stationSize.width / layer->bounds().width());
        // Forms swell less than the part: a pulse of 1.5 becomes 1.15.
        place(*layer, state.position, magnification * (1 + 0.3 * (state.scale - 1)), form == shown ? state.opacity : 0);
    }
    for (const auto& [id, stamp] : m_stamps)
        place(*stamp, stamp->position(), partMagnification, id == active);
}

void Scene::play(const Schedule& schedule, double offset)
{
    part->removeAllAnimations();
    jump(*part, CALayer::opacityKey, 0);
    jump(*part, CALayer::positionKey, entrance());
    CABasicAnimation arrive = animationOf({Property::opacity, 0, arrivalTime, {0, 0}, {1, 0}}, offset);
    // Filling both ways keeps the opacity at 0 before the start and at 1 afterwards, until a later
    // step changes it.
    arrive.timing.fillMode = FillMode::both;
    part->add(arrive, "arrive");
    // Each step needs its own key, since adding under a used key replaces the earlier animation.
    for (int i = 0; const Step& step : steps(schedule))
        part->add(animationOf(step, offset), "step" + QString::number(i++));
}

}
