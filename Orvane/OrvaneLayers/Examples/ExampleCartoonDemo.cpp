/*
 * Builds a cartoon of two processes, their workers, a GPU and a screen, and shows one beat of a
 * plan at a time. makeDemo draws the fixed scenery once and puts the parts that change into one
 * CartoonStage, which both returned callbacks share. CartoonStage::show works out its picture from
 * the step number and the list of beats, not from the step shown before, so steps can be visited
 * in any order. The y axis points up: what is added to maxY lies above a box.
 */
#include "OrvaneLayers/Examples/ExampleCartoonDemo.h"

#include "Core/Fatal.h"
#include "OrvaneLayers/Examples/CartoonCargo.h"
#include "OrvaneLayers/Examples/CartoonWorker.h"
#include "OrvaneLayers/Examples/ExampleFade.h"

namespace Orvane::ExampleCartoonDemo {

namespace {

using Beat = ExampleCartoonBeat;

ExampleActorState stateOf(const Beat& beat, ExampleActor actor)
{
    // A beat has to list just the actors that take part; one it leaves out counts as absent.
    const auto found = beat.states.find(actor);
    return found == beat.states.end() ? ExampleActorState::absent : found->second;
}

/// The two processes, and the channel between them.
void addProcesses(CALayer& root, const CartoonLayout& layout, const Labels& label)
{
    const double font = layout.labelFont;
    const auto addProcess = [&](const QString& name, const CGRect& box, const CGColor& color) {
        root.addSublayer(tintedBox(color, box, 18, 0.16, 2));
        addSign(root, label, name, font, color, {box.minX(), box.maxY() - 1.7 * font, box.width(), 1.4 * font});
    };
    addProcess("APP PROCESS", layout.appBox, blue);
    addProcess("RENDER SERVER PROCESS", layout.renderBox, orange);

    const double radius = 0.08 * layout.appBox.height();
    // The channel reaches 6 points into both boxes, so it joins them with no gap, and it stands
    // 0.08 of the app box's height above and below ipcY.
    const CGRect channel = CGRect::between(
        {layout.appBox.maxX() - 6, layout.ipcY - radius}, {layout.renderBox.minX() + 6, layout.ipcY + radius});
    root.addSublayer(outlined(plainLayer(channel, CGColor::gray(0.25), 0.6 * radius), white));
    addSign(root, label, "IPC", font, white, {channel.minX(), channel.maxY() + 4, channel.width(), 1.4 * font});
}

void addWires(CALayer& root, const CartoonLayout& layout)
{
    const auto addWire = [&](const CGRect& from, const CGRect& to) {
        // Boxes that touch or overlap would give a negative length; the wire then gets a length of
        // 0.
        const double length = std::max(0.0, to.minX() - from.maxX());
        root.addSublayer(pill({from.maxX(), layout.ipcY - 3, length, 6}, CGColor::white(0.35)));
    };
    addWire(layout.animationWorker, layout.chip);
    addWire(layout.chip, layout.screen);
}

/// A chip that glows while it runs.
struct GPU {
    CALayerPtr chip;
    StatusPill status;

    void show(bool runs) const
    {
        constexpr double dim = 0.55;
        // The glow has to go first, or a chip that has stopped would go on pulsing. Its low point
        // equals the resting opacity of a waiting chip.
        chip->removeAllAnimations();
        chip->setOpacity(runs ? 1 : dim);
        status.show(runs ? ExampleActorState::running : ExampleActorState::waiting);
        if (runs)
            chip->add(CABasicAnimation{CALayer::opacityKey, 1, dim, {}, looping(0.35, true)}, "glow");
    }
};

GPU addGPU(CALayer& root, const CartoonLayout& layout, const Labels& label)
{
    const CGRect& frame = layout.chip;
    const double side = frame.width();
    const double pin = 0.1 * side;
    const auto chip = addTo(root, outlined(plainLayer(frame, purple, 0.14 * side)));
    // A pin is 0.1 of the side wide, so the rows run from 0.15 to 0.85 and sit centred on the
    // chip.
    for (const double x : {0.15, 0.35, 0.55, 0.75}) {
        for (const double y : {frame.minY() - pin, frame.maxY()})
            root.addSublayer(plainLayer({frame.minX() + x * side, y, pin, pin}, CGColor::gray(0.7), 2));
    }
    addSign(root, label, "GPU", 0.3 * side, ink, frame);
    const double font = layout.workerFont;
    return {chip, {root, label, {frame.minX() - pin, frame.minY() - pin - 1.8 * font}, side + 2 * pin, font}};
}

/// Shows the square that all this is about.
struct Screen {
    CALayerPtr content;
    StatusPill status;
    CALayerPtr vsync;

    /// One that `hasMoved` stands still in the middle of the fade.
    void show(bool moves, bool hasMoved) const
    {
        content->removeAllAnimations();
        // 0.6 is halfway between the 1 and 0.2 of playExampleFade. While the square moves, the
        // animation covers the value set here.
        content->setOpacity(hasMoved && !moves ? 0.6 : 1);
        status.show(moves ? "MOVING" : "STILL", moves ? green : amber);
        vsync->setHidden(!moves);
        if (moves)
            playExampleFade(*content);
    }
};

Screen addScreen(CALayer& root, const CartoonLayout& layout, const Labels& label)
{
    const CGRect& frame = layout.screen;
    const double side = 0.6 * frame.width();
    const double font = layout.labelFont;
    // With a font of 20, SCREEN takes 4 to 32 points above the frame and VSYNC 38 to 66, so the
    // two signs do not meet.
    const CGRect above{frame.minX() - 10, frame.maxY() + 4, frame.width() + 20, 1.4 * font};
    root.addSublayer(outlined(plainLayer(frame, CGColor::gray(0.12), 12), white));
    addSign(root, label, "SCREEN", font, white, above);
    const auto square = addTo(root, plainLayer(CGRect::around(frame.center(), {side, side}), green, 0.18 * side));
    square->setName("square");
    return {
        square,
        {root, label, {frame.minX() - 0.1 * frame.width(), frame.minY() - 2 * layout.workerFont}, 1.2 * frame.width(),
            layout.workerFont},
        addSign(root, label, "VSYNC", font, yellow, above.offset(0, 1.9 * font - 4)),
    };
}

std::map<ExampleActor, Worker> addWorkers(CALayer& root, const CartoonLayout& layout, const Labels& label)
{
    std::map<ExampleActor, Worker> workers;
    const auto add = [&](ExampleActor actor, const QString& name, const CGColor& color, const CGRect& place) {
        const Worker worker(name, color, layout.workerSize, label.scale, layout.workerFont);
        addTo(root, worker.root())->setPosition(place.origin);
        workers.emplace(actor, worker);
    };
    add(ExampleActor::mainThread, "MAIN THREAD", blue, layout.mainWorker);
    // show goes through the workers that are in the map, so one that is left out here needs no
    // further check.
    if (layout.hasAsyncWorker)
        add(ExampleActor::asyncThread, "SWIFTUI THREAD", green, layout.asyncWorker);
    add(ExampleActor::animationThread, "ANIMATION THREAD", orange, layout.animationWorker);
    return workers;
}

struct CartoonStage {
    std::vector<Beat> beats;
    Labels label;
    CartoonLayout layout;
    PictureKit::Frame frame;
    std::map<ExampleActor, Worker> workers;
    GPU gpu;
    Screen screen;
    CALayerPtr cargo;

    void show(int step, bool animated) const
    {
        // Lives until the end of show, so it governs the changes below.
        const CATransaction transaction{{.disableActions = !animated}};
        // Needs at least one beat: with none the upper bound would be -1, below the lower one.
        // makeDemo checks this.
        step = std::clamp(step, 0, int(beats.size()) - 1);
        const Beat& beat = beats[step];
        frame.showBeat({beat.heading, beat.words}, {}, animated);
        for (const auto& [actor, worker] : workers)
            worker.apply(stateOf(beat, actor));
        gpu.show(stateOf(beat, ExampleActor::gpu) == ExampleActorState::running);
        // Looks at the beats before this one. If frames first reach the screen in beat 2, hasMoved
        // is false at step 2 and true from step 3 on.
        const bool hasMoved = std::ranges::any_of(std::span(beats).first(step), &Beat::framesReachScreen);
        screen.show(beat.framesReachScreen, hasMoved);

        // Cargo is drawn anew for each beat, since what lies there belongs to the beat shown
        // before.
        cargo->removeAllSublayers();
        addCargo(*cargo, beat.cargo, layout, label);
        if (beat.framesReachScreen)
            addFramePackets(*cargo, layout, label);
    }
};

}

DemoLayer makeDemo(const DemoContext& context, ExampleStack stack)
{
    const std::vector<Beat> beats = ExampleCartoonPlan::beats(stack);
    Platform::require(!beats.empty(), "a cartoon needs a beat");
    const Labels label{context.scale};
    const auto frame = PictureKit::makeFrame(context, PictureKit::textsOf(beats));
    const CALayerPtr& root = frame.root;
    const CartoonLayout layout({0, frame.scene.minY(), context.area.width(), frame.scene.height()}, stack);
    addProcesses(*root, layout, label);
    addWires(*root, layout);
    // The braces evaluate from left to right, so workers, GPU, screen and cargo are added in this
    // order and cargo ends up on top. The order must match the fields of CartoonStage.
    const auto stage = std::make_shared<const CartoonStage>(
        CartoonStage{beats, label, layout, frame, addWorkers(*root, layout, label), addGPU(*root, layout, label),
            addScreen(*root, layout, label), addTo(*root, plainLayer(root->bounds()))});
    return {
        .layer = root,
        .start = [stage] { stage->show(0, false); },
        .steps = int(beats.size()),
        .go = [stage](int step, bool animated) { stage->show(step, animated); },
    };
}

}
