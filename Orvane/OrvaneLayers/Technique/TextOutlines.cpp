/*
 * Takes the outline of two words apart and shows its points in five steps. makeDemo sets the words
 * as one path, outlinePoints sorts the path's points, and makeView prepares line widths and marks
 * for two distances. The step callback then moves a fixed set of layers between these two views
 * and fades them in or out. The geometry stays in scene coordinates; zooming is a transform of the
 * layer that holds it, so sizes meant for the close view are divided by the zoom.
 */
#include "OrvaneLayers/Technique/TextOutlines.h"

#include "OrvaneLayers/Kit/CaptionLine.h"
#include "OrvaneLayers/Kit/Pictures.h"

namespace Orvane::TextOutlines {

namespace {

constexpr const char* words = "Core Text";
constexpr CGColor controlGreen = CGColor::rgb(0.35, 0.85, 0.6);
constexpr double drawTime = 2.6;
// Counted from 0, this is the fourth text of stepCaptions; the two have to move together.
constexpr int zoomStep = 3;

struct OutlinePoints {
    std::vector<CGPoint> ends;
    std::vector<CGPoint> controls;
    CGPath handles; ///< a line from each control point to the end that it pulls at
};

// In each element the last point is the end and those before it are controls: a move or a line has
// one point, a cubic curve has two controls and an end.
OutlinePoints outlinePoints(const CGPath& path)
{
    OutlinePoints found;
    for (std::size_t i = 0; i < path.count(); ++i) {
        const auto points = path.element(i).points;
        // Closing a contour brings no point of its own.
        if (points.empty())
            continue;
        const auto controls = points.first(points.size() - 1);
        if (!controls.empty()) {
            found.controls.insert(found.controls.end(), controls.begin(), controls.end());
            // The last end found so far is where this curve starts, so the new end may be added
            // only afterwards. The path has to begin with a move, or there would be no end to take
            // here.
            found.handles.moveTo(found.ends.back()).lineTo(controls.front());
            found.handles.moveTo(points.back()).lineTo(controls.back());
        }
        found.ends.push_back(points.back());
    }
    return found;
}

/// The same shape around each of `points`.
CGPath marks(const std::vector<CGPoint>& points, CGPath (*shape)(const CGRect&), double side)
{
    // One path for all marks lets a single layer fill them and animate their size together.
    CGPath path;
    for (const CGPoint point : points)
        path.add(shape(CGRect::around(point, {side, side})));
    return path;
}

QStringList stepCaptions(const OutlinePoints& points)
{
    const QString ends = QString::number(points.ends.size()) + " end points (orange)";
    return {
        "Core Text sets the word. Each letter is a glyph.",
        "Core Text gives the outline of each glyph as a Core Graphics path: " + ends + ".",
        ends + ", " + QString::number(points.controls.size())
            + " control points (green): the letters are bezier curves",
        "Zoomed in: each control point (green) is joined to the end point (orange) it controls.",
        "Each letter is its own set of curves. An A and a B have no real correlation.",
    };
}

/// Brings the upper right of a letter into the middle of the scene, as large as it fits.
CGAffineTransform zoomInto(const CGRect& letter, CGSize scene)
{
    // The box starts at the middle of the letter and reaches its right and top edges: for a letter
    // of 100 by 100 at the origin it runs from (50, 62) to (100, 100).
    const CGRect focus{
        letter.midX(), letter.midY() + 0.12 * letter.height(), 0.5 * letter.width(), 0.38 * letter.height()};
    // The smaller ratio wins, so that the box fits both ways. A box of 100 by 76 in a scene of
    // 1600 by 900 allows 11.2 by width and 7.3 by height, and gets 7.3.
    const double zoom = std::min(0.62 * scene.height / focus.height(), 0.7 * scene.width / focus.width());
    // Read from the last call to the first: the middle of the box goes to the origin, is enlarged
    // there, and then moves to its place in the scene.
    return CGAffineTransform::translation(0.5 * scene.width, 0.57 * scene.height)
        .scaled(zoom, zoom)
        .translated(-focus.midX(), -focus.midY());
}

/// The words from one distance. Lines and marks are sized for it.
struct View {
    CGAffineTransform transform;
    double lineWidth;
    CGPath endMarks;
    CGPath controlMarks;
};

// Both views are made from the same points in the same order, so their mark paths differ only in
// size and can be blended into each other.
View makeView(const OutlinePoints& points, const CGAffineTransform& transform, double unit, double end, double control)
{
    return {transform, 3 * unit, marks(points.ends, CGPath::ellipse, end * unit),
        marks(points.controls, CGPath::rect, control * unit)};
}

/// A layer in the scene's coordinates that can be enlarged without covering the caption.
CALayerPtr addContent(CALayer& root, const CGRect& window)
{
    auto clip = addTo(root, plainLayer(window));
    clip->setMasksToBounds(true);
    auto content = addTo(*clip, plainLayer({}));
    // The transform works about the anchor point, and zoomInto counts from the scene's origin. The
    // anchor is set before the frame, because the frame is turned into a position with the anchor
    // of that moment.
    content->setAnchorPoint({0, 0});
    // Undoes the window's offset: in a window that starts at 80 the content starts at -80, which
    // is 0 in the root.
    content->setFrame(root.bounds().offset(0, -window.minY()));
    return content;
}

}

DemoLayer makeDemo(const DemoContext& context)
{
    const auto [width, height] = context.area.size;
    auto root = plainLayer(context.area);
    // Measured at size 100 and scaled up to 0.9 of the width; the height sets the upper limit.
    const double size
        = std::min(0.9 * width / glyphPath(words, Face::bold, 100).controlBox().width() * 100, 0.62 * height);
    const CGPath line = glyphPath(words, Face::bold, size);
    const CGPoint shift = root->bounds().center() - line.boundingBox().center();
    const CGPath path = line.transformed(CGAffineTransform::translation(shift.x, shift.y));
    const OutlinePoints points = outlinePoints(path);

    // The words begin with this letter, so set alone in the same size it lies where it does in the
    // line, and the same shift fits it. Other words need another letter here.
    const CGAffineTransform zoom
        = zoomInto(glyphPath("C", Face::bold, size).boundingBox().offset(shift.x, shift.y), context.area.size);
    const double unit = std::clamp(height / 420, 0.6, 1.0);
    const View whole = makeView(points, {}, unit, 8, 6);
    // Divided by the zoom, which enlarges it again: at a zoom of 7, a mark of 14 units is made 2
    // wide and appears as 14.
    const View close = makeView(points, zoom, unit / zoom.a, 14, 12);

    auto content = addContent(*root, aboveCaption(context));
    auto fill = addTo(*content, filled(path, context.palette.title));
    auto outline
        = addTo(*content, stroked(path, context.palette.accent, {.width = whole.lineWidth, .join = LineJoin::round}));
    // Sized for the close view alone, since the handles show only at the zoom step.
    auto handles = addTo(*content,
        stroked(points.handles, controlGreen, {.width = 2 * unit / zoom.a, .dashes = {7 / zoom.a, 5 / zoom.a}}));
    auto ends = addTo(*content, filled(whole.endMarks, Hue::orange));
    auto controls = addTo(*content, filled(whole.controlMarks, controlGreen));

    return captionedSteps(context, root, stepCaptions(points), 0.6, [=](int step, double fadeTime) {
        const auto eased = CAMediaTimingFunction::easeInEaseOut();
        const View& view = step == zoomStep ? close : whole;
        const Motion zooming{.duration = 1.2, .curve = eased, .key = "zoom"};
        change(*content, "transform", view.transform, zooming);
        change(*outline, "lineWidth", view.lineWidth, zooming);
        change(*ends, "path", view.endMarks, zooming);
        change(*controls, "path", view.controlMarks, zooming);
        // Below step 1 the outline goes back to nothing at once, so that it can be drawn afresh.
        change(*outline, "strokeEnd", int(step >= 1),
            {.duration = step >= 1 ? drawTime : 0, .curve = eased, .key = "draw"});

        const Motion fade{.duration = fadeTime, .key = "fade"};
        fadeTo(*fill, step == 0 ? 0.9 : step < zoomStep ? 0.25 : 0, fade);
        fadeTo(*handles, step == zoomStep, fade);
        // At step 1 the end points wait until the outline has been drawn; at later steps there is
        // nothing to wait for.
        fadeTo(*ends, step >= 1, {.duration = fadeTime, .delay = step == 1 ? drawTime : 0, .key = "fade"});
        fadeTo(*controls, step >= 2, fade);
    });
}

}
