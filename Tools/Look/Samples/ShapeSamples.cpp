/*
 * Scenes about shape layers and replicators: fill rules, ends and corners of lines, dashes, parts
 * of a path, a path that changes, and copies. Most build a path once and show it under several
 * settings side by side. shapeSamples() joins each scene to its text. Two scenes move: morphs() is
 * shown as still frames through film(), while copies() keeps running on the sheet.
 */
#include "Layers/CAReplicatorLayer.h"
#include "Samples/Pieces.h"

#include <numbers>

using namespace Pieces;

namespace {

CGPath star(CGPoint center, double radius)
{
    std::vector<CGPoint> points;
    for (int i = 0; i < 5; ++i) {
        // Starts straight up at 90 degrees and goes on by 144, two fifths of a turn, so each line
        // skips a point and crosses others. The middle is thereby circled twice: the winding rule
        // fills it, the even-odd rule leaves a hole.
        const double angle = (0.5 + 0.8 * i) * std::numbers::pi;
        points.push_back({center.x + radius * std::cos(angle), center.y + radius * std::sin(angle)});
    }
    return CGPath::lines(points, true);
}

void fills(CALayer& stage)
{
    double x = 55;
    for (const FillRule rule : {FillRule::winding, FillRule::evenOdd, FillRule::winding}) {
        auto layer = std::make_shared<CAShapeLayer>();
        layer->setPath(star({x, 70}, 42));
        layer->setFillRule(rule);
        // x is 55, 141 and 227, so this holds for the third star alone. The first two get no fill,
        // to show the default.
        if (x > 200) {
            layer->setFill(CGColor::hex(0xfbe6c8));
            layer->setStroke(orange);
            layer->setLineWidth(4);
        }
        stage.addSublayer(layer);
        x += 86;
    }
}

void lines(CALayer& stage)
{
    const std::array corner{CGPoint{0, 0}, CGPoint{30, 50}, CGPoint{60, 0}};
    double x = 20;
    for (const auto& [cap, join] : {std::pair{LineCap::butt, LineJoin::miter}, {LineCap::round, LineJoin::round},
             {LineCap::square, LineJoin::bevel}}) {
        auto layer = outline(CGPath::lines(corner), blue);
        layer->setPosition({x, 75});
        layer->setLine({.width = 12, .cap = cap, .join = join});
        stage.addSublayer(layer);
        // A thin line along the same path shows where the path really runs under the thick one,
        // and how far ends and corners reach beyond it.
        auto spine = outline(CGPath::lines(corner), CGColor::white());
        spine->setPosition({x, 75});
        stage.addSublayer(spine);
        x += 90;
    }
    double y = 45;
    for (const double width : {2.0, 6.0}) {
        auto dashes = outline(CGPath::line({20, y}, {260, y}), ink);
        dashes->setLine({.width = width, .dashes = {20, 10}});
        stage.addSublayer(dashes);
        y -= 12;
    }
    auto dots = outline(CGPath::line({20, y - 4}, {260, y - 4}), ink);
    // A dash of length 0 has only its ends, and two round ends make a dot as wide as the line: 6
    // points, one every 10. With flat ends there would be nothing to see.
    dots->setLine({.width = 6, .cap = LineCap::round, .dashes = {0, 10}});
    stage.addSublayer(dots);
}

void trims(CALayer& stage)
{
    CGPath rings;
    for (int i = 0; i < 3; ++i)
        rings.add(CGPath::circle({50.0 + 90 * i, 0}, 28));
    const auto add = [&](double y, double start, double end) {
        auto whole = outline(rings, faint);
        auto part = outline(rings, blue);
        // Start and end are fractions of all three rings together, and the rings are equally long.
        // 0.25 to 0.75 is thus 0.75 to 2.25 rings: the last quarter of the first, the second, and
        // a quarter of the third.
        part->setLine({.width = 6, .cap = LineCap::round});
        part->setStrokeStart(start);
        part->setStrokeEnd(end);
        for (const auto& layer : {whole, part}) {
            layer->setPosition({0, y});
            stage.addSublayer(layer);
        }
    };
    add(110, 0.25, 0.75);
    // Start and end coincide. Round ends would make a dot of any line that is left, so this checks
    // that none is.
    add(40, 0, 0);
}

void morphs(CALayer& stage)
{
    film(stage, {0, 0.25, 0.5, 0.75, 1}, [](CALayer& scene) {
        auto shape = std::make_shared<CAShapeLayer>();
        // A rounded rectangle with radius 0, so that both ends of the animation are built the same
        // way and can be blended point by point.
        const CGPath square = CGPath::roundedRect({5, 20, 40, 40}, 0);
        shape->setPath(square);
        shape->setFill(green);
        CABasicAnimation morph{.keyPath = "path", .toValue = CGPath::roundedRect({5, 60, 40, 60}, 20)};
        // The last frame is taken at 1 second, when the animation is over. Without holding its end
        // it would show the square again.
        morph.timing = {.duration = 1, .fillMode = FillMode::forwards, .removedOnCompletion = false};
        shape->add(morph, "morph");
        scene.addSublayer(shape);
    });
}

void copies(CALayer& stage)
{
    auto ring = std::make_shared<CAReplicatorLayer>();
    ring->setFrame({5, 10, 130, 130});
    ring->setInstanceCount(12);
    // Minus 30 degrees is clockwise, and twelve steps close the circle. The turn is about the
    // middle of the ring, x = 65, which is also the middle of the spoke.
    ring->setInstanceTransform(CATransform3D::rotation(-std::numbers::pi / 6));
    ring->setInstanceDelay(0.1);
    auto spoke = box({61, 95, 8, 30}, ink);
    spoke->setCornerRadius(4);
    CABasicAnimation fade{.keyPath = "opacity", .fromValue = 1, .toValue = 0.1};
    // 1.2 seconds are twelve delays of 0.1, so the copies spread evenly over one cycle and the
    // wheel runs on without a jump.
    fade.timing = {.duration = 1.2, .repeatCount = CAMediaTiming::forever};
    spoke->add(fade, "fade");
    ring->addSublayer(spoke);
    stage.addSublayer(ring);

    auto row = std::make_shared<CAReplicatorLayer>();
    row->setInstanceCount(5);
    row->setInstanceTransform(CATransform3D::translation(22, 0));
    row->setInstanceColor(CGColor::white());
    // Red falls from 1 to 0.2 over the five copies. `rows` then copies the whole row and lowers
    // green in the same way, which makes 25 squares with two independent steps of colour.
    row->setInstanceOffsets(-0.2, 0, 0, 0);
    row->addSublayer(box({0, 0, 18, 18}, CGColor::hex(0xffb060)));
    auto rows = std::make_shared<CAReplicatorLayer>();
    rows->setPosition({155, 25});
    rows->setInstanceCount(5);
    rows->setInstanceTransform(CATransform3D::translation(0, 22));
    rows->setInstanceOffsets(0, -0.2, 0, 0);
    rows->addSublayer(row);
    stage.addSublayer(rows);
}

}

std::vector<Sample> shapeSamples()
{
    return {
        {"Fills", "Black when nothing is said: whole, and with a hole. Then filled, and its line above.", fills},
        {"Lines",
            "Ends and corners: flat and pointed, round, square and cut. Dashes of 20 and gaps of 10 points, "
            "whatever the width; dots every 10.",
            lines},
        {"Parts of a line",
            "From a quarter to three quarters of three rings together: a quarter, whole, a quarter. Below, nothing: "
            "not even a dot.",
            trims},
        {"Paths change shape", "A square grows into an upright pill.", morphs},
        {"Copies", "Left: a wheel whose darkest spoke runs clockwise. Right: less red to the right, less green upward.",
            copies},
    };
}
