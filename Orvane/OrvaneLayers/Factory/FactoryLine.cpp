/*
 * Shows stills of the factory scene, one for each entry of beats, with a caption and a rating line
 * below. makeDemo builds one Stage, which both callbacks share; Stage::show puts the scene into
 * the state of a beat, and Stage::go adds the fades. The scene and the budget strips are laid out
 * at a fixed size and zoomed to the room there is. For a beat with showsBudget the strips take the
 * scene's place.
 */
#include "OrvaneLayers/Factory/FactoryLine.h"

#include "OrvaneLayers/Factory/BudgetStrip.h"
#include "OrvaneLayers/Factory/Scene.h"
#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane::FactoryLine {

namespace {

using FactoryLayers::Scene;
using FactoryModel::Rating;
using ID = FactoryModel::Line::ID;

constexpr const FactoryLayers::Palette& palette = FactoryLayers::Palette::standard;

/// A moment of a case: the middle of its work at a station.
struct Beat {
    const char* caseID;
    const char* station;
    int occurrence = 1; ///< which work there, over two frames
    double magnification = 1.5;
    bool showsRating = true;
    bool showsBudget = false;
    const char* caption;
};

// Fields left out keep the defaults of Beat; those given have to follow its order.
constexpr Beat beats[]{
    {.caseID = "text",
        .station = ID::declare,
        .showsRating = false,
        .caption = "Your code is only instructions. The line carries it from your app, across to the render server, to "
                   "the display."},
    {.caseID = "text",
        .station = ID::display,
        .caption = "Text is drawn once, on the CPU, into a bitmap. After that the GPU only places it, in every frame."},
    {.caseID = "shadow-no-path",
        .station = ID::offscreenPass,
        .caption = "A shadow with no shadow path: the layer is drawn offscreen to learn its shape, in every frame."},
    {.caseID = "shadow-path",
        .station = ID::compositeLayers,
        .occurrence = 2,
        .magnification = 1, // it swells by half here, and its shadow needs room on the card
        .caption
        = "With a shadow path the shape is known: the shadow is made once and kept. The second frame skips the bay."},
    {.caseID = "shape-layer",
        .station = ID::rasterizePath,
        .caption = "A shape layer's path waits until its final size is known, then is turned into pixels on the CPU, "
                   "once. Where it runs, in your app or the render server, is not settled."},
    {.caseID = "text",
        .station = ID::showFrame,
        .showsRating = false,
        .showsBudget = true,
        .caption = "VSYNC: the display's signal at the start of each refresh, when a new frame must be ready. 16.7 ms "
                   "at 60 Hz, 8.3 ms at 120. A frame not ready at its VSYNC is dropped."},
};
constexpr int beatCount = std::size(beats);

/// A scene whose halls fill `card`.
Scene addScene(CALayer& card, double scale)
{
    const FactoryLayers::Layout layout{{1280, 720}, FactoryModel::Line::standard()};
    const CGRect content = layout.contentRect();
    const CGRect room = card.bounds();
    // The smaller ratio wins, so that the floor fits both ways: content of 1240 by 400 in a room
    // of 620 by 400 gives 0.485, not 0.94.
    const double zoom = std::min(0.97 * room.width() / content.width(), 0.94 * room.height() / content.height());
    // The zoom goes into the scale too, so that contents are drawn for the size at which they are
    // seen.
    Scene scene(layout.line, palette, layout.size, zoom * scale, 1.35);
    // With the anchor in the corner, position is where the scene's origin lands. Taking off the
    // zoomed centre of the content brings that centre to the middle of the card.
    scene.root->setAnchorPoint({0, 0});
    scene.root->setPosition(room.center() - content.center() * zoom);
    scene.root->setTransform(CATransform3D::scale(zoom, zoom));
    card.addSublayer(scene.root);
    return scene;
}

/// Five frames at each of two refresh rates; both times the third is late.
CALayerPtr makeStrips(const CGRect& room, double scale)
{
    constexpr CGRect frame{0, 0, 640, 112};
    // A strip takes at most 0.42 of the room's height. From the levels 0.06 and 0.52 the two reach
    // at most 0.48 and 0.94, so they do not overlap.
    const double zoom = std::min(0.42 * room.height() / frame.height(), 0.86 * room.width() / frame.width());
    auto strips = plainLayer({});
    const auto add = [&](double rate, const std::vector<double>& costs, double level) {
        const auto strip = addTo(
            *strips, std::make_shared<FactoryLayers::BudgetStrip>(costs, palette, rate, frame, zoom * scale, 1.25));
        strip->setAnchorPoint({0.5, 0});
        strip->setPosition({room.midX(), room.minY() + level * room.height()});
        strip->setTransform(CATransform3D::scale(zoom, zoom));
    };
    add(60, {0.006, 0.011, 0.025, 0.009, 0.012}, 0.52);
    add(120, {0.006, 0.0075, 0.012, 0.007, 0.008}, 0.06);
    strips->setOpacity(0);
    return strips;
}

struct Stage {
    CALayerPtr card;
    Scene scene;
    CALayerPtr strips;
    TextLayerPtr caption;
    std::map<Rating, TextLayerPtr> ratingLines{}; ///< each in its colour; one at most has a text

    void show(const Beat& beat)
    {
        const CATransaction quiet{{.disableActions = true}};
        const auto& subject = FactoryModel::Case::withID(beat.caseID);
        const auto schedule = FactoryModel::Schedule::make(subject, scene.layout.line, 2);
        // Has to come before showCase, which draws for this magnification, and pose, which places
        // by it.
        scene.partMagnification = beat.magnification;
        scene.showCase(subject);
        // Follows showCase, which draws the bay's outline that is coloured here.
        scene.markBay(subject.rating());
        scene.markStation(beat.station);
        // With no such work in the schedule there is no midpoint, and the scene keeps its last
        // pose.
        if (const auto time = schedule.workMidpoint(beat.station, beat.occurrence))
            scene.pose(schedule, *time);

        caption->setText(beat.caption);
        for (const auto& [rating, line] : ratingLines) {
            const bool applies = beat.showsRating && rating == subject.rating();
            line->setText(applies ? label(rating) + ": " + subject.ratingReason() : QString());
        }
        // At 0.07 the factory stays faintly visible behind the strips.
        jump(*card, CALayer::opacityKey, beat.showsBudget ? 0.07 : 1);
        jump(*strips, CALayer::opacityKey, beat.showsBudget ? 1 : 0);
    }

    void go(int step, bool animated)
    {
        show(beats[std::clamp(step, 0, beatCount - 1)]);
        if (animated) {
            // changeFrom gets just the starting value, so show has to set the final ones first.
            // Where a beat has no budget, the strips go from 0 to 0 and stay unseen.
            changeFrom(*card, CALayer::opacityKey, 0.15, {.duration = 0.5, .key = "fade"});
            changeFrom(*strips, CALayer::opacityKey, 0, {.duration = 0.5, .key = "rise"});
        }
    }
};

}

DemoLayer makeDemo(const DemoContext& context)
{
    auto root = plainLayer(context.area);
    const auto [width, height] = context.area.size;
    // The unit for the text below the card. At a height of 600 it is 30: the caption starts at 9,
    // the rating line at 85.5 and the card at 126.
    const double size = std::max(11.0, 0.05 * height);
    const CGRect room = CGRect::between({0, 4.2 * size}, {width, height});
    const auto addLine = [&](const QString& font, double fontSize, const CGColor& color, double y, double tall) {
        return addTo(*root,
            Labels{context.scale}.caption({}, font, fontSize, color,
                {0.04 * width, y * size, 0.92 * width, tall * size}, Platform::TextAlignment::center));
    };

    const auto card = addTo(*root, plainLayer(room, palette.background, 14));
    card->setMasksToBounds(true);
    const auto stage = std::make_shared<Stage>(
        Stage{card, addScene(*card, context.scale), addTo(*root, makeStrips(room, context.scale)),
            addLine(Face::medium, size, context.palette.secondary, 0.3, 2.6)});
    // The three lines lie in one place, which works because show empties those that do not apply.
    for (const auto& [rating, color] :
        {std::pair(Rating::good, palette.good), {Rating::watch, palette.gpu}, {Rating::bad, palette.warning}})
        stage->ratingLines[rating] = addLine(Face::bold, 1.05 * size, color, 2.85, 1.4);

    return {
        .layer = root,
        .start = [stage] { stage->go(0, false); },
        .steps = beatCount,
        .go = [stage](int step, bool animated) { stage->go(step, animated); },
    };
}

}
