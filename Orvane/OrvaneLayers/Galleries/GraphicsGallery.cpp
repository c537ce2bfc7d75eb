/*
 * Shows six drawing techniques of Core Graphics in a grid of animated cells. A table pairs a
 * caption with a drawing function, and `cell` wraps such a pair in a layer that draws itself.
 * Control runs through the phase property: `start` animates it from 0 to 1 in a loop, a change of
 * it asks for a redraw, and the drawing function gets the current value. The functions keep
 * nothing between frames, so a picture depends only on its area and phase.
 */
#include "OrvaneLayers/Galleries/GraphicsGallery.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"

#include <numbers>

namespace Orvane {

namespace {

constexpr double pi = std::numbers::pi;

/// Where a cell stands in its cycle, from 0 to 1.
const LayerProperty<double> phaseKey{"phase", 0.0, OnChange::redraw};

CGPoint around(CGPoint center, double radius, double angle)
{
    return {center.x + radius * std::cos(angle), center.y + radius * std::sin(angle)};
}

double radiusOf(const CGRect& area)
{
    return std::min(area.width(), area.height()) / 2;
}

void drawLinearGradient(CGContext& context, const CGRect& area, double phase)
{
    context.clip(CGPath::roundedRect(area, 14));
    const CGGradient gradient{{CGColor::rgb(0.3, 0.45, 1), CGColor::rgb(0.85, 0.3, 0.85), Hue::orange}};
    // Moves the gradient by a quarter of the width to either side: in an area 200 wide, from -50
    // to 50.
    const double shift = (phase - 0.5) * area.width() / 2;
    // The shift uncovers one end of the area, which the outermost colours fill.
    context.drawLinearGradient(gradient, {area.minX() + shift, area.minY()}, {area.maxX() + shift, area.minY()},
        {.before = true, .after = true});
}

void drawRadialGradient(CGContext& context, const CGRect& area, double phase)
{
    const double radius = radiusOf(area);
    context.clip(CGPath::circle(area.center(), radius));
    const CGGradient gradient{
        {CGColor::rgb(1, 1, 1), CGColor::rgb(0.45, 0.75, 1), CGColor::rgb(0.05, 0.12, 0.45)}, {0, 0.35, 1}};
    // The bright spot circles at 0.35 of the radius, well inside the outer circle, and is back
    // where it began at phase 1.
    context.drawRadialGradient(
        gradient, around(area.center(), 0.35 * radius, 2 * pi * phase), 0, area.center(), radius, {.after = true});
}

void drawBezierStroke(CGContext& context, const CGRect& area, double phase)
{
    const CGPoint center = area.center();
    // Keeps the stroke, 1.5 points to either side of the path, inside the area.
    const double radius = radiusOf(area) - 4;
    CGPath petals;
    for (int i = 0; i < 8; ++i) {
        const double angle = i * pi / 4;
        const CGPoint tip = around(center, radius, angle);
        const CGPoint before = around(center, 0.7 * radius, angle - 0.5);
        const CGPoint behind = around(center, 0.7 * radius, angle + 0.5);
        petals.moveTo(center).cubicTo(before, behind, tip).cubicTo(before, behind, center); // not back over itself
    }
    context.setStroke(CGColor::rgb(0.35, 0.85, 0.6));
    // A falling dash phase makes the dashes run forward along the path.
    context.setLine({.width = 3, .cap = LineCap::round, .dashes = {10, 8}, .dashPhase = -40 * phase});
    context.stroke(petals);
}

void drawShadowAndClip(CGContext& context, const CGRect& area, double phase)
{
    const CGRect card = area.inset(0.12 * area.width(), 0.12 * area.height());
    context.setShadow({(phase - 0.5) * 24, -10}, 14, CGColor::black(0.6));
    context.setFill(CGColor::rgb(0.95, 0.95, 0.97));
    context.fill(CGPath::roundedRect(card, 12));
    // Turned off before the stripes, or they would cast shadows as well.
    context.setShadow({}, 0, {});

    // Clips only after the card is filled; earlier, the ellipse would cut off the card and its
    // shadow.
    context.clip(CGPath::ellipse(card.inset(10)));
    constexpr double stripe = 12;
    int i = 0;
    // A cycle moves the stripes by 24 points, one pair of colours, so the loop closes without a
    // jump. They start far to the left of the card so that no gap opens there.
    for (double x = card.minX() - card.height() + 2 * stripe * phase; x < card.maxX(); x += stripe) {
        context.setFill(i++ % 2 == 0 ? CGColor::rgb(1, 0.45, 0.35) : CGColor::rgb(0.3, 0.55, 1));
        context.fill(CGRect{x, card.minY(), stripe, card.height()});
    }
}

void drawBlendModes(CGContext& context, const CGRect& area, double phase)
{
    context.setFill(CGColor::rgb(0.97, 0.97, 0.97));
    // Multiplying needs something light and opaque beneath. Red over green then gives about (0.2,
    // 0.2, 0.06), and blue on top makes it nearly black.
    context.fill(area);
    context.setBlendMode(BlendMode::multiply);
    const double radius = 0.64 * radiusOf(area);
    const CGColor colors[]{CGColor::rgb(1, 0.2, 0.2), CGColor::rgb(0.2, 1, 0.3), CGColor::rgb(0.25, 0.4, 1)};
    for (int i = 0; i < 3; ++i) {
        context.setFill(colors[i]);
        // The centres lie 0.55 of a radius from the middle, so the three circles share it. They
        // reach 1.55 * 0.64 = 0.992 of the way to the nearest edge.
        context.fill(CGPath::circle(around(area.center(), 0.55 * radius, 2 * pi * (phase + i / 3.0)), radius));
    }
}

void drawTransforms(CGContext& context, const CGRect& area, double phase)
{
    // Puts the origin in the middle, so that the squares turn and shrink about their common
    // centre.
    context.translate(area.midX(), area.midY());
    const double radius = radiusOf(area) - 4;
    for (int i = 0; i < 14; ++i) {
        const double part = i / 14.0;
        // Saved for each square, or the rotations and scales would add up from one to the next.
        context.save();
        // In one cycle a square turns by a fourteenth of a circle, to the angle at which its
        // successor began.
        context.rotate(2 * pi * (part + phase / 14));
        context.scale(1 - 0.55 * part, 1 - 0.55 * part);
        context.setStroke(CGColor::rgb(0.55 + 0.45 * part, 0.4, 1 - 0.6 * part, 1 - 0.7 * part));
        context.setLine({.width = 2});
        context.stroke(CGRect::around({}, {1.2 * radius, 1.2 * radius}));
        context.restore();
    }
}

struct Technique {
    // The function may leave a clip, transform or blend mode behind, because `cell` restores the
    // context after it.
    const char* label;
    void (*draw)(CGContext& context, const CGRect& area, double phase);
};
constexpr std::array techniques{
    Technique{"linear gradient", drawLinearGradient},
    Technique{"radial gradient", drawRadialGradient},
    Technique{"bezier, dashed stroke", drawBezierStroke},
    Technique{"shadow and clipping", drawShadowAndClip},
    Technique{"blend modes", drawBlendModes},
    Technique{"transforms", drawTransforms},
};

DrawnLayerPtr cell(const Technique& technique, const CGRect& frame, const DemoContext& demo)
{
    const double fontSize = captionSize(demo);
    const Platform::StyledText label(
        technique.label, Platform::fontNamed(Face::medium, fontSize), demo.palette.secondary);
    // Measured once out here, since the caption doesn't change with the phase.
    const double labelWidth = Platform::measureText(label).width;
    const double foot = 1.6 * fontSize;
    // Capturing by value copies the technique too, though it came as a reference, so the layer can
    // redraw later.
    return drawnLayer(frame, demo.scale, [=](CGContext& context, const LayerValues& shown) {
        const CGRect bounds = shown.get(CALayer::boundsKey);
        context.save();
        // The caption has the strip at the foot. With type of 10 points in a cell 200 high, the
        // drawing gets 16 to 196.
        technique.draw(context, {8, foot, bounds.width() - 16, bounds.height() - foot - 4}, shown.get(phaseKey));
        context.restore();
        context.draw(label, CGPoint{bounds.midX() - labelWidth / 2, 0.4 * fontSize});
    });
}

}

DemoLayer GraphicsGallery::makeDemo(const DemoContext& context)
{
    constexpr int columns = 3;
    constexpr int rows = 2;
    auto root = plainLayer(context.area);
    std::vector<CALayerPtr> cells;
    for (int i = 0; i < int(techniques.size()); ++i) {
        // Cells fill row by row: number 4 lands in row 1, column 1, counted from 0.
        const CGRect place = column(row(root->bounds(), i / columns, rows), i % columns, columns);
        cells.push_back(cell(techniques[i], place, context));
        root->addSublayer(cells.back());
    }
    return {
        .layer = root,
        .start =
            [cells] {
                // Until this runs, the cells stand still at phase 0, the property's default.
                for (const CALayerPtr& cell : cells)
                    cell->add(CABasicAnimation{.keyPath = phaseKey, .fromValue = 0, .toValue = 1, .timing = looping(4)},
                        "phase");
            },
    };
}

}
