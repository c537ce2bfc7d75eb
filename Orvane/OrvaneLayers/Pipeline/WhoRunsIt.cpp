/*
 * Draws two columns, each with an app box above a render server box, and sends a dot along a track
 * in each. makeDemo builds a Stage and hands out its layer, with show as the step callback; show
 * first puts the layers back to rest and then starts the motions, readouts and panels of the
 * chosen step. The left dot gets one eased animation, the right one a staircase of positions
 * computed beforehand by PulledMotion. Bar, label, message stream and phone marks take their times
 * from the same constants, which is what keeps them in step with the dots.
 */
#include "OrvaneLayers/Pipeline/WhoRunsIt.h"

#include "OrvaneLayers/Kit/Fitting.h"
#include "OrvaneLayers/Pipeline/PulledMotion.h"

namespace Orvane::WhoRunsIt {

namespace {

using enum Platform::TextAlignment;

// The enumerators index captions and m_captionPanels; stepCount stands last and so is their
// number, 7. A new step needs a caption at the same place: if the list were one short, it would
// still compile and end in a pair of null pointers.
enum Step { atRest, described, pulled, together, blocked, onThePhone, summary, stepCount };

constexpr std::pair<const char*, const char*> captions[stepCount]{
    {"Two ways to animate",
        "The same dot, the same distance, the same time. On the left, AppKit and UIKit, which use Core Animation. On "
        "the right, SwiftUI, first on the Mac."},
    {"Core Animation: describe it once",
        "One message: key path, from, to, duration, curve. The render server runs it, frame after frame. Your app "
        "does nothing more."},
    {"SwiftUI on the Mac: asked on every pass",
        "On each pass, the system asks for the state at that time. Your app works it out on the main thread and "
        "writes it to the layer. The render server receives only the results."},
    {"The same motion, two costs",
        "In half a second, Core Animation adds one animation and writes the model value once. SwiftUI on the Mac adds "
        "none, and makes 54 to 184 setter calls, all on the main thread. Measured on macOS 27.0.1."},
    {"Now block the main thread for half a second",
        "Core Animation keeps moving. SwiftUI stops, and then catches up. The right dot is drawn from this "
        "measurement: the window server's frames on the Mac, about 14 a second, in one run."},
    {"iPhone and iPad: not on the main thread",
        "SwiftUI sets private Core Animation presentation modifiers from a thread of its own: no animation added, the "
        "model written twice. A blocked main thread did not stop the dot, on simulators or on real devices."},
    {"Measured, said by Apple, not measured",
        "Measured: five animated properties on macOS, iOS and iPadOS, one run for each. Said by Apple at WWDC 2023: "
        "built-in attributes run off the main thread. Not measured: transitions, matched geometry, drawing groups."},
};

constexpr CGColor okColor = CGColor::rgb(0.3, 0.78, 0.45);
constexpr CGColor badColor = CGColor::rgb(0.92, 0.28, 0.26);
// Shown on the stage and on the phone card. The 0.5 in the words has to follow blockLength by
// hand.
constexpr char blockedWords[] = "main thread blocked for 0.5 s";

// In seconds. A run begins when the one message has arrived; the block counts from there.
constexpr double runDelay = 0.5;
constexpr double runTime = 2.4;
// On the step's own clock the block lasts from 0.5 + 0.9 = 1.4 s to 1.9 s. It has to end before
// runTime does, as whileBlocked turns these times into fractions of the run.
constexpr double blockStart = 0.9;
constexpr double blockLength = 0.5;

// As parts of the scene's size.
constexpr double halfTravel = 0.18;
// Heights count from the bottom of the scene, so a larger number is higher up.
constexpr double dotLine = 0.48;
// Also where a falling message starts. It ends at serverBoxTop, so moving a box moves the
// message's path with it.
constexpr double appBoxBottom = 0.805;
constexpr double serverBoxTop = 0.66;

/// One of the two ways to animate.
struct Column {
    // Centre of the column, as part of the width. The track reaches halfTravel to both sides: 0.27
    // gives 0.09 to 0.45 and 0.73 gives 0.55 to 0.91, so the two tracks do not meet.
    double middle;
    CGColor color;
    const char* interface;
    const char* role;
    const char* note;
    // Hidden except on the steps `together` and `summary`.
    const char* messages;
    // Hidden except on `blocked`, where it waits for the end of the run, and on `summary`.
    const char* frames;
};

constexpr Column leftColumn{0.27, Hue::orange, "animator(), UIView.animate", "runs the animation",
    "A real Core Animation animation.", "1 animation added, model written once",
    "a new place in all 20 frames of 4 blocks, longest wait 120 ms"};
constexpr Column rightColumn{0.73, Hue::mint, "withAnimation", "shows what is written",
    "Drawn from the Mac measurement: a value written on each pass.", "54 to 184 setter calls, none added",
    "no new place in 10 frames of 2 blocks, longest wait 586 ms"};

struct CallRow {
    const char* name;
    const char* subtitle;
    CGColor color;
    // A height here, not a horizontal place as in Column.
    double middle;
    bool isBlocked;
    const char* note;
};

constexpr CallRow callRows[]{
    {"macOS 27.0.1", "asked on the main thread", Hue::mint, 0.76, true, "inside the block: 0 calls"},
    {"iPhone and iPad 27", "asked off the main thread", Hue::orange, 0.52, false,
        "inside the block: 24 calls on simulators, 34 on an iPhone and 48 on an iPad at 120 Hz"},
};

// Times count from the start of the run, without runDelay, and a block of length 0 stands for no
// block. The right dot and the phone marks both draw on this, so they show the same passes.
std::vector<PulledMotion::Pass> passesOfARun(bool isBlocked)
{
    constexpr double framesASecond = 60;
    return PulledMotion::passes(runTime, framesASecond, blockStart, isBlocked ? blockLength : 0);
}

/// Shows `during` while the main thread is blocked, and `otherwise` for the rest of a run.
CAKeyframeAnimation whileBlocked(const KeyPath& path, const LayerValue& otherwise, const LayerValue& during)
{
    // The key times are parts of the run: 0.9 / 2.4 = 0.375 and 1.4 / 2.4, about 0.583. Discrete
    // mode switches the value at these times; an interpolating mode would blend colour or opacity
    // slowly across the run.
    return {
        .keyPath = path,
        .values = {otherwise, during, otherwise},
        .keyTimes = {0, blockStart / runTime, (blockStart + blockLength) / runTime},
        .calculationMode = CalculationMode::discrete,
        .timing = delayed(runDelay, runTime),
    };
}

// The model value is set first, so the layers end up visible with or without the animation. They
// stay so until clearReadouts hides them at the next step.
void reveal(std::initializer_list<CALayerPtr> layers, bool animated, double delay)
{
    for (const CALayerPtr& layer : layers) {
        jump(*layer, CALayer::opacityKey, 1);
        if (animated)
            changeFrom(*layer, CALayer::opacityKey, 0, {.duration = 0.4, .delay = delay, .key = "reveal"});
    }
}

CALayerPtr makeDot(const CGColor& color, double diameter)
{
    auto dot = radialGradientLayer(
        {0, 0, diameter, diameter}, {{CGColor::white(0.9), color, CGColor::black(0.5)}}, {0.35, 0.65}, {1, 0});
    dot->setCornerRadius(diameter / 2);
    dot->setBackgroundColor(color); // or the track would shine through its shade
    return dot;
}

/// The app above the render server, and below them a track for each of the two dots.
class Stage {
public:
    explicit Stage(const DemoContext& context);

    const CALayerPtr layer;

    // Steps may come in either direction or be skipped, because the call begins with reset.
    void show(int step, bool animated);

private:
    /// What moves and changes in a column.
    struct Lane {
        // Has opacity 0 at rest and shows while a drop animation runs on it.
        CALayerPtr packet;
        CALayerPtr dot;
        CALayerPtr messages;
        CALayerPtr frames;
        // The two ends of the track in points, used as the dot's position.x.
        double start = 0;
        double end = 0;
    };

    CGRect place(double x, double y, double width, double height) const;
    CALayerPtr addLine(CALayer& parent, const QString& text, double emphasis, const CGColor& color, const CGRect& frame,
        Platform::TextAlignment alignment = center) const;
    void makeRegionBox(const QString& title, const CGColor& color, const CGRect& frame);
    Lane makeLane(const Column& column, CALayer& packetHolder);
    void makePhonePanel();
    void makeCaptionPanels();

    void reset();
    void clearReadouts();
    CAAnimationGroup drop(double fadesFrom, const CAMediaTiming& timing) const;
    void runCoreAnimation(bool animated);
    void runPulled(bool isBlocked, bool animated);
    void showBlock();
    void drawPhoneTicks();

    const CGSize m_size;
    const Palette m_palette;
    const Labels m_label;
    // Declared after m_size because its initialiser reads it, and members are initialised in order
    // of declaration. A scene of 1600 by 900 gives min(38.7, 24) = 24.
    const double m_fontSize;
    Lane m_left;
    Lane m_right;
    // Holds the right packet. Its own opacity is a gate for the whole stream, separate from the
    // opacity that the packet animates.
    CALayerPtr m_rightStream;
    CALayerPtr m_mainThreadBar;
    CALayerPtr m_blockedLabel;
    CALayerPtr m_phonePanel;
    std::vector<CALayerPtr> m_phoneTicks;
    std::vector<CALayerPtr> m_captionPanels;
};

// Layers are added from back to front: the columns, then the phone card that covers them, then the
// captions. show comes last because it reads the lanes and panels made before it.
Stage::Stage(const DemoContext& context)
    : layer(plainLayer(context.area))
    , m_size(context.area.size)
    , m_palette(context.palette)
    , m_label{context.scale}
    , m_fontSize(std::min(0.043 * m_size.height, 0.015 * m_size.width))
{
    makeRegionBox("Your app", m_palette.secondary, place(0.02, 0.755, 0.96, 0.24));
    makeRegionBox("Render server, a process of its own", Hue::violet, place(0.02, 0.54, 0.96, 0.195));
    m_mainThreadBar = addTo(*layer, pill(place(0.05, 0.772, 0.9, 0.016), okColor));
    m_blockedLabel = addLine(*layer, blockedWords, 1.1, badColor, place(0.3, 0.925, 0.4, 0.065));
    addLine(*layer, "main thread", 1, m_palette.secondary, place(0.78, 0.93, 0.17, 0.055), right);

    m_left = makeLane(leftColumn, *layer);
    // 6 × 0.05 = 0.3, the length of one drop in runPulled, which spreads the copies evenly over
    // the loop. Change these numbers together.
    m_rightStream = replicatorLayer(layer->bounds(), 6, {}, 0.05);
    m_right = makeLane(rightColumn, *m_rightStream);
    // Added once makeLane has put the right column's boxes on the layer; any earlier, the boxes
    // would cover the messages.
    layer->addSublayer(m_rightStream);
    makePhonePanel();
    makeCaptionPanels();
    show(atRest, false);
}

/// From parts of the scene's size to points.
CGRect Stage::place(double x, double y, double width, double height) const
{
    return {x * m_size.width, y * m_size.height, width * m_size.width, height * m_size.height};
}

CALayerPtr Stage::addLine(CALayer& parent, const QString& text, double emphasis, const CGColor& color,
    const CGRect& frame, Platform::TextAlignment alignment) const
{
    return addTo(parent, fittedLabel(m_label, text, Face::medium, emphasis * m_fontSize, color, frame, alignment));
}

// The title's frame starts 0.065 below zero and is then moved up by the box's top edge, so it
// hangs inside the box at whatever height the box stands.
void Stage::makeRegionBox(const QString& title, const CGColor& color, const CGRect& frame)
{
    auto box = stroked(CGPath::roundedRect(frame, 12), color.withAlpha(0.45), {.width = 1.5, .dashes = {6, 5}});
    box->setFill(color.withAlpha(0.07));
    layer->addSublayer(box);
    // It ends short of where the left column's message drops.
    addLine(*layer, title, 1, color, place(0.03, -0.065, 0.23, 0.055).offset(0, frame.maxY()), left);
}

// The caller chooses the packet's holder, since the right packet has to sit in the replicator
// layer. Both holders have the same bounds, so one set of coordinates serves for both.
Stage::Lane Stage::makeLane(const Column& column, CALayer& packetHolder)
{
    const auto band
        = [&](double y, double width, double height) { return place(column.middle - width / 2, y, width, height); };
    for (const auto& [text, frame] : {std::pair(column.interface, band(appBoxBottom, 0.4, 0.115)),
             std::pair(column.role, band(serverBoxTop - 0.1, 0.4, 0.1))}) {
        layer->addSublayer(tintedBox(column.color, frame, 10, 0.18, 2));
        addLine(*layer, text, 1.3, m_palette.title, frame);
    }
    // A rectangle without height: its edges are the ends of the dot's way, its origin the start.
    // The drawn line gets its 2 points of thickness from the negative inset.
    const CGRect track = band(dotLine, 2 * halfTravel, 0);
    layer->addSublayer(plainLayer(track.inset(0, -1), CGColor::white(0.22)));
    addLine(*layer, column.note, 0.95, m_palette.secondary, band(0.378, 0.45, 0.055));

    const Lane lane{
        .packet = addTo(packetHolder, disc(band(appBoxBottom, 0, 0).origin, 0.03 * m_size.height, column.color)),
        .dot = addTo(*layer, makeDot(column.color, 0.085 * m_size.height)),
        .messages = addLine(*layer, column.messages, 1.15, column.color, band(0.312, 0.45, 0.065)),
        .frames = addLine(*layer, column.frames, 1.05, column.color, band(0.252, 0.45, 0.06)),
        .start = track.minX(),
        .end = track.maxX(),
    };
    lane.packet->setOpacity(0);
    lane.dot->setPosition(track.origin);
    return lane;
}

/// When each system asked an animation for its value, on a card that covers all but the caption.
void Stage::makePhonePanel()
{
    constexpr double axisStart = 0.31, axisLength = 0.64;
    // Turns a time in the run into a part of the scene's width. The block starts at 0.31 + 0.375 ×
    // 0.64 = 0.55 and ends at about 0.683.
    const auto axis = [](double time) { return axisStart + time / runTime * axisLength; };
    CALayer& panel = *(m_phonePanel = addTo(*layer, plainLayer(layer->bounds())));
    addTo(panel, plainLayer(place(0.02, 0.265, 0.96, 0.73).inset(-2), m_palette.background, 12))
        ->setBorder(1.5, m_palette.secondary.withAlpha(0.45));
    addLine(panel, "A custom animation is asked for its value. Each mark is one call.", 1.15, m_palette.secondary,
        place(0.04, 0.91, 0.9, 0.065), left);

    const double bandWidth = axis(blockStart + blockLength) - axis(blockStart);
    panel.addSublayer(plainLayer(place(axis(blockStart), 0.37, bandWidth, 0.465), badColor.withAlpha(0.22)));
    addLine(panel, blockedWords, 1, badColor, place(axis(blockStart) - 0.1, 0.84, bandWidth + 0.2, 0.055));

    for (const CallRow& row : callRows) {
        addLine(panel, row.name, 1.35, m_palette.title, place(0.04, row.middle - 0.01, 0.26, 0.075), left);
        addLine(panel, row.subtitle, 1.05, m_palette.secondary, place(0.04, row.middle - 0.07, 0.26, 0.06), left);
        // A row's marks form one path in order of time. strokeEnd follows the length of a path,
        // and the gaps between marks add no length, so a single animation can draw them in one
        // after another.
        CGPath marks;
        for (const PulledMotion::Pass& pass : passesOfARun(row.isBlocked)) {
            const CGRect mark = place(axis(pass.time), row.middle - 0.045, 0, 0.09);
            marks.moveTo(mark.origin).lineTo({mark.minX(), mark.maxY()});
        }
        m_phoneTicks.push_back(addTo(panel, stroked(marks, row.color, {.width = 0.0018 * m_size.width})));
        addLine(panel, row.note, 1.1, row.color, place(axisStart - 0.035, row.middle - 0.125, 0.684, 0.065));
    }
    addLine(panel,
        "Callbacks recorded with their thread. The screen was read on the iPhone simulator: the dot kept its speed "
        "through the block.",
        1, m_palette.secondary, place(0.04, 0.285, 0.92, 0.055));
}

// Works in two rounds: the first carries one size through all the bodies, the second builds the
// panels with it. With a size for each body, the text would change size from step to step.
void Stage::makeCaptionPanels()
{
    const CGRect bodyFrame = place(0.02, 0.015, 0.96, 0.135);
    double bodySize = 1.25 * m_fontSize;
    for (const auto& [title, body] : captions)
        bodySize = fittingSize(body, Face::medium, bodySize, bodyFrame.size);
    for (const auto& [title, body] : captions) {
        auto panel = addTo(*layer, plainLayer(layer->bounds()));
        addLine(*panel, title, 1.6, m_palette.title, place(0.05, 0.15, 0.9, 0.09));
        // Two lines of about the same length, so that no word is left alone.
        const double spare = bodyFrame.width() - 0.58 * TextLayer::measure(body, Face::medium, bodySize).width;
        // In a scene 1600 wide the body frame has 1536 points. A text 2000 long on one line gets
        // 0.58 × 2000 = 1160, so 188 go from each side. Beyond about 2648 the spare width is
        // negative, and max keeps the full frame.
        const CGRect frame = bodyFrame.inset(std::max(0.0, spare / 2), 0);
        panel->addSublayer(m_label(body, Face::medium, bodySize, m_palette.secondary, frame, center));
        m_captionPanels.push_back(panel);
    }
}

void Stage::show(int step, bool animated)
{
    reset();
    for (int i = 0; i < stepCount; ++i)
        fadeTo(*m_captionPanels[i], i == step, {.duration = animated ? 0.4 : 0, .key = "fade"});
    jump(*m_phonePanel, CALayer::opacityKey, step == onThePhone ? 1 : 0);

    // atRest has no case, as reset already leaves its picture.
    switch (step) {
    case described:
        runCoreAnimation(animated);
        break;
    case pulled:
        runPulled(false, animated);
        break;
    case together:
        runCoreAnimation(animated);
        runPulled(false, animated);
        reveal({m_left.messages, m_right.messages}, animated, 0.8);
        break;
    case blocked:
        runCoreAnimation(animated);
        runPulled(true, animated);
        // The block consists of passing animations alone, so without animation there is nothing to
        // show.
        if (animated)
            showBlock();
        // 0.5 + 2.4 = 2.9 s: the readouts wait until both dots have arrived.
        reveal({m_left.frames, m_right.frames}, animated, runDelay + runTime);
        break;
    case onThePhone:
        if (animated)
            drawPhoneTicks();
        break;
    case summary:
        runCoreAnimation(false);
        runPulled(false, false);
        reveal({m_left.messages, m_right.messages, m_left.frames, m_right.frames}, animated, 0);
        break;
    }
}

// Packets, stream and bar keep their resting model values during a run, so removing the animations
// is enough. A run moves the dots' model value to the end of the track, so that has to be set
// back.
void Stage::reset()
{
    for (const CALayerPtr& moving : {m_left.packet, m_right.packet, m_rightStream, m_mainThreadBar})
        moving->removeAllAnimations();
    for (const CALayerPtr& ticks : m_phoneTicks)
        ticks->removeAllAnimations();
    for (const Lane& lane : {m_left, m_right})
        jump(*lane.dot, "position.x", lane.start);
    clearReadouts();
}

void Stage::clearReadouts()
{
    for (const CALayerPtr& readout : {m_blockedLabel, m_left.messages, m_right.messages, m_left.frames, m_right.frames})
        jump(*readout, CALayer::opacityKey, 0);
}

/// A message on its way from the app to the render server.
CAAnimationGroup Stage::drop(double fadesFrom, const CAMediaTiming& timing) const
{
    // Opaque up to fadesFrom, then fading out: with 0.8 and 0.45 s the fade begins at 0.36 s. It
    // ends at 0, the packet's resting opacity, so nothing flashes when the animation is over.
    const CAKeyframeAnimation fade{.keyPath = CALayer::opacityKey, .values = {1, 1, 0}, .keyTimes = {0, fadesFrom, 1}};
    const CABasicAnimation fall{
        .keyPath = "position.y", .fromValue = appBoxBottom * m_size.height, .toValue = serverBoxTop * m_size.height};
    return {.animations = {fade, fall}, .timing = timing};
}

void Stage::runCoreAnimation(bool animated)
{
    // The model value goes to the end first, and the animation then covers the way there. Once it
    // is over, the dot stays at the end.
    jump(*m_left.dot, "position.x", m_left.end);
    if (!animated)
        return;
    // Lands after 0.45 s, just before runDelay lets the dot start at 0.5 s.
    m_left.packet->add(drop(0.8, {.duration = 0.45}), "send");
    changeFrom(*m_left.dot, "position.x", m_left.start,
        {.duration = runTime, .delay = runDelay, .curve = CAMediaTimingFunction::easeInEaseOut(), .key = "move"});
}

void Stage::runPulled(bool isBlocked, bool animated)
{
    jump(*m_right.dot, "position.x", m_right.end);
    if (!animated)
        return;
    // In discrete mode the dot stands still between two passes and then jumps. A long pause
    // between passes is what shows as the stall.
    CAKeyframeAnimation stairs{
        .keyPath = "position.x", .calculationMode = CalculationMode::discrete, .timing = delayed(runDelay, runTime)};
    for (const PulledMotion::Pass& pass : passesOfARun(isBlocked)) {
        // On a track from 880 to 1456, a progress of 0.25 gives 1024.
        stairs.values.push_back(std::lerp(m_right.start, m_right.end, pass.progress));
        stairs.keyTimes.push_back(pass.time / runTime);
    }
    m_right.dot->add(stairs, "move");

    // A drop takes 0.3 s and repeats for 2.4 s, so exactly eight fit into the run.
    CAMediaTiming overAndOver = delayed(runDelay, 0.3);
    overAndOver.repeatDuration = runTime;
    m_right.packet->add(drop(0.7, overAndOver), "stream");
    // The gate sits on the holder because the stream already animates the packet's own opacity. A
    // parent's opacity multiplies with it, so 0 hides the messages without disturbing their loop.
    if (isBlocked)
        m_rightStream->add(whileBlocked(CALayer::opacityKey, 1, 0), "gate");
}

// Takes its times from whileBlocked, as the gate in runPulled does, so bar, label and stream
// switch together.
void Stage::showBlock()
{
    m_mainThreadBar->add(whileBlocked(CALayer::backgroundColorKey, okColor, badColor), "block");
    m_blockedLabel->add(whileBlocked(CALayer::opacityKey, 0, 1), "block");
}

void Stage::drawPhoneTicks()
{
    for (const CALayerPtr& ticks : m_phoneTicks)
        changeFrom(*ticks, CAShapeLayer::strokeEndKey, 0, {.duration = runTime, .delay = 0.4, .key = "draw"});
}

}

// The bound callback owns a share of the stage. Keeping the layer alone would not keep the Stage
// alive, and show needs its lanes and panels.
DemoLayer makeDemo(const DemoContext& context)
{
    const auto stage = std::make_shared<Stage>(context);
    return {.layer = stage->layer, .steps = stepCount, .go = std::bind_front(&Stage::show, stage)};
}

}
