/*
 * Turns a table of trials into sketches, each a picture drawn as a function of time. Dots cross
 * their lanes while a square lights up for a while, and the dot of a lane that halts stands still
 * until the square goes dark. Each sketch holds a closure that draws its trial for a given time,
 * first the sheet and the square, then lane by lane. Nothing is kept from one call to the next, so
 * frames can be drawn in any order.
 */
#include "Clips.h"

namespace Pictures {

namespace {

constexpr int seconds = 3; // a dot crosses its lane once in that time
constexpr double troubleBegins = 0.7;

/// What is done to the app while the square is lit.
struct Trouble {
    const char* name;
    CGColor color;
    double seconds;
};
constexpr Trouble blocked{"Main thread blocked", CGColor::hex(0x2f8cf0), 1.2};
constexpr Trouble stopped{"SwiftUI's thread stopped", CGColor::hex(0xff9f2e), 0.47};

struct Layout {
    CGSize size;
    CGRect firstLane;
    double lanePitch;
    CGPoint name; ///< of a lane, from its left end
    bool hasRedBar;
};
constexpr Layout wide{{1200, 300}, {170, 92, 998, 66}, 80, {-138, 0}, true};
// A pitch of 0 suits trials of a single lane; a second one would be drawn over the first. The name
// goes above the lane here: the lane's middle is at 245, so its name is at 155, over the top edge
// at 190.
constexpr Layout narrow{{604, 416}, {32, 190, 540, 110}, 0, {0, -90}, false};

struct Lane {
    const char* framework;
    bool halts = false;
};

struct Trial {
    const char* file;
    const Layout& layout;
    const char* device;
    Trouble trouble;
    std::vector<Lane> lanes;
};

const Trial trials[]{
    {"replay-mac.mp4", wide, "Mac", blocked, {{"AppKit"}, {"SwiftUI", true}}},
    {"replay-ipad.mp4", wide, "iPad", blocked, {{"UIKit"}, {"SwiftUI"}}},
    {"ipad-blocked-swiftui.mp4", narrow, "iPad", blocked, {{"SwiftUI"}}},
    {"ipad-blocked-uikit.mp4", narrow, "iPad", blocked, {{"UIKit"}}},
    {"ipad-suspend-swiftui.mp4", narrow, "iPad", stopped, {{"SwiftUI", true}}},
    {"ipad-suspend-uikit.mp4", narrow, "iPad", stopped, {{"UIKit"}}},
    {"iphone-suspend-swiftui.mp4", narrow, "iPhone", stopped, {{"SwiftUI", true}}},
};

/// A dot that has stood still goes on from where it should have been by then.
void drawLane(Pen& pen, const Layout& layout, const CGRect& lane, double time, bool standsStill)
{
    const double radius = 0.36 * lane.height();
    // Runs from just outside the left end to just outside the right one, so that the clip to the
    // outline hides the dot at 0 and at 3 seconds. In the wide layout the radius is 23.76, and at
    // 0.7 seconds the dot is at about x = 390.
    const auto placeAt = [&](double moment) {
        return CGPoint{lane.minX() - radius + (lane.width() + 2 * radius) * moment / seconds, lane.midY()};
    };
    const CGPath outline = CGPath::roundedRect(lane, lane.height() / 2);
    const CGPoint dot = placeAt(standsStill ? troubleBegins : time);
    pen.fill(outline, clipPanel);
    pen.within(outline, [&] {
        // Goes from the halted dot to where it would be by now, and is drawn first so that the dot
        // covers its beginning.
        if (standsStill && layout.hasRedBar)
            pen.stroke(CGPath::line(dot, placeAt(time)), CGColor::hex(0xf5453d), 0.7 * radius);
        pen.fill(CGPath::circle(dot, radius), clipText);
    });
}

void drawTrial(Pen& pen, const Trial& trial, double time)
{
    const Layout& layout = trial.layout;
    const bool isLit = time >= troubleBegins && time < troubleBegins + trial.trouble.seconds;
    pen.fill(pen.sheet, clipBackground);
    pen.write(trial.device, {32, 48}, {.size = 34, .color = clipText, .face = Face::bold});

    const CGRect square{pen.sheet.maxX() - 84, 22, 52, 52};
    pen.fill(square, isLit ? trial.trouble.color : clipPanel, 6);
    if (isLit)
        pen.write(trial.trouble.name, {square.minX() - 16, square.midY()}, {28, clipText, flushRight});

    CGRect place = layout.firstLane;
    for (const Lane& lane : trial.lanes) {
        pen.write(lane.framework, CGPoint{place.minX(), place.midY()} + layout.name, {32, clipQuietText});
        drawLane(pen, layout, place, time, isLit && lane.halts);
        place.origin.y += layout.lanePitch;
    }
    // The loop has moved one pitch past the last lane, which is taken back here to centre the
    // notice between that lane's bottom and the sheet's. With two wide lanes on a sheet 300 high:
    // (252 - 80 + 66 + 300) / 2 = 269.
    writeNotice(pen, {pen.sheet.midX(), (place.minY() - layout.lanePitch + place.height() + pen.sheet.maxY()) / 2}, 28);
}

}

std::vector<Sketch> threadSketches()
{
    std::vector<Sketch> sketches;
    for (const Trial& trial : trials) {
        // The closure keeps a reference to an element of the constant table, not to a local, so it
        // stays valid after this function returns.
        sketches.push_back({trial.file, trial.layout.size, 1.5, seconds, 60,
            [&trial](Pen& pen, double time) { drawTrial(pen, trial, time); }});
    }
    return sketches;
}

}
