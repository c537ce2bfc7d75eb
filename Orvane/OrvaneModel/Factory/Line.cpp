/*
 * Describes the factory line itself: its stations in order, the offscreen bay beside them, and the
 * words and forms shown for a part on its way. The standard line is built once and shared.
 * Schedule takes the app stations from it in their given order, and asks formForStation what the
 * part has become after the last station it reached.
 */
#include "OrvaneModel/Factory/Line.h"

namespace Orvane::FactoryModel {

QString label(Processor processor)
{
    switch (processor) {
    case Processor::cpu:
        return "CPU";
    case Processor::gpu:
        return "GPU";
    case Processor::displayHardware:
        return "DISPLAY HARDWARE";
    case Processor::notStated:
        return "NOT STATED";
    }
    // The switch has no default, so a compiler can warn when a new enumerator has no case. Only a
    // value outside the enum gets here, and it yields an empty string.
    return {};
}

QString label(Form form)
{
    switch (form) {
    case Form::instructions:
        return "instructions";
    case Form::wireframe:
        return "a frame";
    case Form::layerNode:
        return "a layer in the tree";
    case Form::plan:
        return "a drawing plan";
    case Form::rendered:
        return "a view";
    }
    return {};
}

QString explanation(Form form)
{
    switch (form) {
    case Form::instructions:
        return "Instructions: they say what you want. Nothing exists yet.";
    case Form::wireframe:
        return "A frame: it has a place and a size now. Nothing is drawn in it.";
    case Form::layerNode:
        return "A layer in the tree: a set of properties, ready to be sent.";
    case Form::plan:
        return "A drawing plan: the render server knows all steps and their order. It has not drawn yet.";
    case Form::rendered:
        return "A view: drawn, put together with the others, and on the screen.";
    }
    return {};
}

// The tests go from the start of the line towards its end, and what is left over counts as
// rendered. That covers the path, bay, composite and screen stations, but also an id that no
// station has.
Form formForStation(const std::optional<QString>& id)
{
    using ID = Line::ID;
    // The empty optional must be tested first, since the comparisons after it read its value.
    if (!id || *id == ID::declare || *id == ID::handleEvents)
        return Form::instructions;
    // Display and prepare do not change the form: a text that has its bitmap is still a wireframe
    // until commit.
    if (*id == ID::layout || *id == ID::display || *id == ID::prepare)
        return Form::wireframe;
    if (*id == ID::commit)
        return Form::layerNode;
    return *id == ID::walkTree ? Form::plan : Form::rendered;
}

const Station* Line::station(const QString& id) const
{
    // The bay is not in the vector, so it needs its own test. The pointer returned leads into this
    // Line and is good only while the Line lives and its stations are not changed.
    if (id == bay.id)
        return &bay;
    const auto index = stationIndex(id);
    return index ? &stations[*index] : nullptr;
}

std::optional<int> Line::stationIndex(const QString& id) const
{
    for (int i = 0; i < std::ssize(stations); ++i) {
        if (stations[i].id == id)
            return i;
    }
    return {};
}

std::vector<Station> Line::stationsInHall(Hall hall) const
{
    auto kept = stations;
    // Works on a copy, so the line stays whole, and keeps the order. For the app hall, the
    // standard line gives six stations, from declare to commit.
    std::erase_if(kept, [=](const Station& station) { return station.hall != hall; });
    return kept;
}

const Line& Line::standard()
{
    using enum Hall;
    using enum Processor;
    using enum Rhythm;
    constexpr Status reported = Status::reported;
    const char* const renderLoop = "Tech Talk 10855";
    const char* const commitPhase = "Tech Talk 10856";
    const char* const renderPhase = "Tech Talk 10857";
    // The order of the entries is the order of travel, so moving one changes the walk through the
    // app. Fields are given by position, as Station declares them. Inside the entries, a bare
    // display is the hall, while ID::display is the station where layers draw. The second member,
    // after the list, is the bay.
    static const Line line{
        {
            {ID::declare, "Declare", "your code says what it wants, in SwiftUI, UIKit or AppKit", app, cpu, whenChanged,
                reported, "your code"},
            {ID::handleEvents, "Event", "a touch, a timer or the network: the app decides what changes", app, cpu,
                whenChanged, reported, renderLoop},
            {ID::layout, "Layout", "layers that need it get their place and size, parents before children", app, cpu,
                whenChanged, reported, commitPhase},
            {ID::display, "Display", "layers with a drawing of their own draw it into a bitmap", app, cpu, whenChanged,
                reported, commitPhase},
            {ID::prepare, "Prepare", "pictures are decoded and converted for the GPU", app, cpu, whenChanged, reported,
                commitPhase},
            {ID::commit, "Commit", "what has changed in the layer tree is sent to the render server", app, cpu,
                whenChanged, reported, commitPhase},
            {ID::walkTree, "Walk the tree", "the layers become a plan of drawing steps, from back to front",
                renderServer, notStated, everyFrame, reported, renderPhase},
            {ID::rasterizePath, "Rasterize path",
                "the path of a shape layer is turned into pixels on the CPU, once its final size is known",
                renderServer, cpu, whenChanged, reported, "Apple's reference for CAShapeLayer; a layer-tree probe"},
            {ID::compositeLayers, "Composite", "the GPU draws every step of the plan into the final picture",
                renderServer, gpu, everyFrame, reported, renderPhase},
            {ID::showFrame, "Show frame", "the picture goes to the screen at the next VSYNC", display, displayHardware,
                atVsync, reported, renderLoop},
        },
        {ID::offscreenPass, "Offscreen pass", "the layer is drawn into a picture of its own, and then copied back",
            renderServer, gpu, everyFrame, reported, renderPhase},
    };
    return line;
}

}
