/*
 * Draws two looping clips: labels whose layers are counted one by one, and a clock that shows
 * which of its parts depend on the hour. Each frame is worked out from its time alone, with no
 * state kept between frames. Everything that moves is a product or difference of eased() ramps,
 * and these return to their starting values before the end, so the loop closes without a jump. The
 * panels stand at fixed coordinates made for the common clip size.
 */
#include "Clips.h"

#include <numbers>

namespace Pictures {

namespace {

constexpr int seconds = 6;
// The panels end at 880, above the lowest tenth, which begins at 909. Their rectangles are written
// out by hand and do not follow a change of this size.
constexpr CGSize size{1600, 1010}; // on a page the lowest tenth lies below the caption

/// From 0 to 1, softly, in `duration` seconds from `begin` on.
double eased(double time, double begin, double duration)
{
    // Clamping holds the result at 0 before the beginning and at 1 after the end, so callers can
    // multiply or subtract ramps without checking the time.
    const double part = std::clamp((time - begin) / duration, 0.0, 1.0);
    // Starts and ends with no speed: a quarter of the way gives 0.16, half gives 0.5.
    return part * part * (3 - 2 * part);
}

void drawGround(Pen& pen)
{
    pen.fill(pen.sheet, clipBackground);
    writeNotice(pen, {pen.sheet.midX(), 62}, 40);
}

void drawPanel(Pen& pen, const CGRect& frame, const QString& title)
{
    pen.fill(frame, clipPanel, 22);
    pen.write(title, frame.origin + CGPoint{32, 46}, {34, clipQuietText});
}

void writeCode(Pen& pen, const QStringList& lines, CGPoint start, double size)
{
    // Lines lie 1.6 times the type size apart, and heights count downwards here.
    for (int i = 0; i < lines.size(); ++i)
        pen.write(lines[i], start + CGPoint{0, 1.6 * size * i}, {.size = size, .color = clipText, .face = Face::code});
}

void drawLabels(Pen& pen, double time)
{
    constexpr int labels = 10;
    constexpr CGColor green = CGColor::hex(0x5ce68f);
    constexpr CGRect view{50, 124, 400, 756};
    constexpr CGRect xRay{480, 124, 400, 756};
    constexpr CGRect code{910, 124, 640, 430};
    constexpr CGRect counter{910, 584, 640, 296};
    drawGround(pen);
    drawPanel(pen, view, "The view");
    drawPanel(pen, xRay, "The X-ray");
    drawPanel(pen, code, "The code");
    drawPanel(pen, counter, "The layers of the labels");
    writeCode(pen, {"VStack {", "  ForEach(1..<11) { n in", "    Text(\"Label \\(n)\")", "  }", "}"},
        code.origin + CGPoint{32, 130}, 38);

    // Falls from 1 to 0 between 5.5 and 5.9 seconds, which clears outlines and number before the
    // loop begins again.
    const double staying = 1 - eased(time, seconds - 0.5, 0.4);
    int count = 0;
    for (int i = 0; i < labels; ++i) {
        // The same offsets serve both panels, so a label and its outline stand at equal heights.
        // The tenth label is 700 below the top of a panel 756 high.
        const auto placeIn = [&](const CGRect& panel) { return CGPoint{panel.midX(), panel.minY() + 124 + 64 * i}; };
        const QString text = QStringLiteral("Label %1").arg(i + 1);
        pen.write(text, placeIn(view), {40, clipText, centered});
        pen.write(text, placeIn(xRay), {40, clipText.withAlpha(0.3), centered});

        // Labels follow each other every 0.28 seconds; the last starts at 2.82 and is complete at
        // 3.07, well before the fading.
        const double arrived = eased(time, 0.3 + 0.28 * i, 0.25);
        // A negative inset enlarges: the outline starts 16 points too large on each side and
        // closes in on the label.
        const CGPath outline = CGPath::rect(CGRect::around(placeIn(xRay), {190, 52}).inset(-16 * (1 - arrived)));
        pen.fill(outline, green.withAlpha(0.14 * arrived * staying));
        pen.stroke(outline, green.withAlpha(arrived * staying), 3);
        // A label counts from the middle of its arrival. At 1 second the first two are complete
        // and the third is at 0.59, so the number is 3.
        count += arrived > 0.5;
    }
    pen.write(QString::number(count), counter.center() + CGPoint{0, 30},
        {150, green.withAlpha(staying * eased(time, 0, 0.2)), centered, Face::bold});
}

// One shape of the clock. readsHour marks those whose shape depends on the hour, and drawClock
// lights up exactly these.
struct ClockPart {
    CGPath shape; ///< around the clock's centre
    bool readsHour = false;
    CGColor color = clipText;
};

/// The face, twelve marks, two hands and their pin, the hour as a number, and an arc that reaches up to it.
std::vector<ClockPart> clockParts(double hour)
{
    constexpr double turn = 2 * std::numbers::pi;
    // A bar pointing to twelve, then turned clockwise by a part of a full turn. A negative `from`
    // lets it reach past the centre, as the tails of the hands do.
    const auto spoke = [&](double part, double from, double to, double width) {
        return CGPath::roundedRect({-width / 2, -to, width, to - from}, width / 2)
            .transformed(CGAffineTransform::rotation(turn * part));
    };
    std::vector<ClockPart> parts{{CGPath::circle({}, 280), false, CGColor::hex(0x3a3e4f)}};
    // Every third mark is longer and thicker, at 12, 3, 6 and 9.
    for (int i = 0; i < 12; ++i)
        parts.push_back({spoke(i / 12.0, i % 3 ? 228 : 208, 258, i % 3 ? 9 : 15)});
    // The number jumps from 8 to 9 halfway through the change, while the hand and the arc glide.
    const CGPath number
        = Platform::lineOutline(QString::number(std::lround(hour)), Platform::fontNamed(Face::bold, 100));
    // Angles start at three o'clock, so a quarter turn is taken off to begin at twelve. At hour 8
    // the arc covers 240 degrees.
    const CGPath arc = CGPath().addArc({}, 304, -turn / 4, turn * (hour / 12 - 0.25));
    parts.insert(parts.end(),
        {
            {spoke(0, -10, 192, 14)},
            {spoke(hour / 12, -12, 150, 24), true},
            {CGPath::circle({}, 20)},
            {number.transformed({1, 0, 0, -1, -number.boundingBox().midX(), 150}), true},
            {arc.stroked({.width = 16, .cap = LineCap::round}), true},
        });
    return parts;
}

void fillPart(Pen& pen, const ClockPart& part, const CGAffineTransform& place, const CGColor& color)
{
    pen.context.setFill(color);
    pen.context.fill(part.shape.transformed(place));
}

void drawClock(Pen& pen, double time)
{
    constexpr CGColor purple = CGColor::hex(0xb877ff);
    constexpr CGRect view{50, 124, 760, 756};
    constexpr CGRect tray{840, 124, 710, 520};
    constexpr CGRect code{840, 674, 710, 206};
    constexpr double firstChange = 0.6;
    constexpr double halfWay = seconds / 2.0; // the hour changes back
    // Goes from 8 to 9 between 0.6 and 0.9 seconds and back between 3.6 and 3.9.
    const double hour = 8 + eased(time, firstChange, 0.3) - eased(time, firstChange + halfWay, 0.3);
    // Both changes fall at 0.6 within their half, so one formula lights them both: up until 0.7,
    // held, then fading from 2.0 to 2.6. The fading must end before 3, or the light would jump
    // there.
    const double inHalf = std::fmod(time, halfWay);
    const double redrawn = eased(inHalf, firstChange, 0.1) - eased(inHalf, firstChange + 1.4, 0.6);

    drawGround(pen);
    drawPanel(pen, view, "The view");
    drawPanel(pen, tray, "Its 18 parts");
    drawPanel(pen, code, "The value");
    writeCode(pen, {QStringLiteral("hour = %1").arg(std::lround(hour))}, code.origin + CGPoint{32, 130}, 64);
    pen.write(
        "3 are drawn again", {tray.midX(), tray.maxY() - 52}, {48, purple.withAlpha(redrawn), centered, Face::bold});

    int index = 0;
    for (const ClockPart& part : clockParts(hour)) {
        const double lit = part.readsHour ? redrawn : 0;
        const CGColor color = part.color.mixed(purple, lit);
        fillPart(pen, part, CGAffineTransform::translation(view.midX(), view.midY() + 24), color);

        // The grid is 654 by 327, which makes its 18 places squares of 109.
        const CGRect tile = cell({tray.minX() + 28, tray.minY() + 88, 654, 327}, index++, 6, 3).inset(5);
        const CGRect box = part.shape.boundingBox();
        // Shrinks a part to at most 70 points but never enlarges it: the face, 560 across, gets
        // 0.125, while the pin, 40 across, stays as it is.
        const double zoom = std::min(1.0, 70 / std::max(box.width(), box.height()));
        pen.fill(tile, clipBackground.mixed(purple, 0.25 * lit), 12);
        // Taking off the scaled middle of the box centres the part in its tile, wherever it lies
        // on the clock.
        fillPart(
            pen, part, {zoom, 0, 0, zoom, tile.midX() - zoom * box.midX(), tile.midY() - zoom * box.midY()}, color);
    }
}

}

std::vector<Sketch> appSketches()
{
    return {{"labels-swiftui.mp4", size, 1, seconds, 30, drawLabels},
        {"clock-swiftui.mp4", size, 1, seconds, 30, drawClock}};
}

}
