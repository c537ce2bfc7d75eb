/*
 * Builds the drawings and the bitmap picture that the canvas is tried with. Small helpers turn a
 * path into a styled vector and then into an item with an ID, bounds and a position, and the
 * public functions collect such items into a Drawing. The sample's bitmap item is given only the
 * number 1; its picture comes from samplePicture(), which draws it afresh at the scale asked for.
 */
#include "Canvas/Drawings.h"

#include "Graphics/CGContext.h"
#include "LayerKit/Makers.h"

#include <random>

namespace Gallery {

using namespace CAControls::Canvas;

namespace {

constexpr CGSize pictureSize{220, 150};
constexpr CGColor ink = CGColor::hex(0x23304A);

// Ten corners, 36° apart, alternate between the full radius and half of it: star(78) has its tips
// at 78 and its notches at 39.
CGPath star(double radius)
{
    std::vector<CGPoint> corners;
    for (int i = 0; i < 10; ++i)
        corners.push_back(
            CGAffineTransform::rotation(i * std::numbers::pi / 5).apply(CGPoint{0, -radius / (1 + i % 2)}));
    return CGPath::lines(corners, true);
}

/// `vector` is drawn around its own origin.
Item shape(ID id, CGPoint position, const Vector& vector, double angle = 0)
{
    // Sketch puts the middle of this box, not the path's origin, on `position`. For star(78),
    // which reaches from y -78 to about 63, the two lie some 7 units apart.
    const CGRect box = vector.path.boundingBox();
    return {.id = id,
        .bounds = box,
        .position = position,
        .transform = CGAffineTransform::rotation(angle),
        .content = vector};
}

Vector outlined(const CGPath& path, const CGColor& fill, double width = 3)
{
    return {.path = path, .fill = fill, .stroke = ink, .lineWidth = width, .lineJoin = LineJoin::round};
}

Item trafficLight(ID id, CGPoint position)
{
    Item group{.id = id, .bounds = CGRect::around({}, {64, 168}), .position = position};
    group.children.push_back(shape(id + 1, {}, {.path = CGPath::roundedRect(group.bounds, 18), .fill = ink}));
    // Each lamp takes the ID after the last child's, so group 6 has the body 7 and the lamps 8 to
    // 10, and these must stay unused elsewhere. The exchange hands out y before stepping it: -52,
    // 0, 52.
    for (double y = -52; const unsigned color : {0xFF5F57, 0xFEBC2E, 0x28C840}) {
        const Vector lamp{.path = CGPath::circle({}, 20), .fill = CGColor::hex(color)};
        group.children.push_back(shape(group.children.back().id + 1, {0, std::exchange(y, y + 52)}, lamp));
    }
    return group;
}

}

Drawing sampleDrawing()
{
    Vector ring = outlined(CGPath::circle({}, 68).add(CGPath::circle({}, 36)), CGColor::hex(0xFF8A9B));
    // With even-odd the area inside both circles counts as outside, which leaves the hole.
    ring.fillRule = FillRule::evenOdd;
    const Vector wave{.path = CGPath().moveTo({-100, 30}).cubicTo({-30, -150}, {30, 150}, {100, -30}),
        .stroke = CGColor::hex(0x7A5AF8),
        .lineWidth = 7,
        .lineCap = LineCap::round,
        .lineDash = {16, 14}};
    return {
        .size = {720, 500},
        .items{
            shape(1, {140, 130}, outlined(CGPath::roundedRect({-80, -56, 160, 112}, 18), CGColor::hex(0x6CB8FF))),
            shape(2, {365, 130}, outlined(star(78), CGColor::hex(0xFFD25A)), 0.2),
            shape(3, {580, 130}, ring),
            {.id = 4, .bounds = {{}, pictureSize}, .position = {170, 355}, .content = Bitmap{1}},
            shape(5, {430, 355}, wave),
            trafficLight(6, {615, 355}),
        },
        .names{{1, "Card"}, {2, "Star"}, {3, "Ring"}, {4, "Picture"}, {5, "Wave"}, {6, "Traffic light"}},
    };
}

Drawing crowdedDrawing(int count)
{
    Drawing drawing{.size = {1920, 1080}};
    // The generator keeps its default seed, so the same count gives the same drawing on every run.
    // Adding or reordering a call of upTo() changes all shapes after it.
    std::minstd_rand random;
    const auto upTo = [&](double most) { return std::uniform_real_distribution(0.0, most)(random); };
    for (int i = 0; i < count; ++i) {
        const double radius = 10 + upTo(20);
        const CGRect box = CGRect::around({}, {2 * radius, 1.5 * radius});
        const CGPath path = i % 3 == 0 ? star(radius) : i % 3 == 1 ? CGPath::ellipse(box) : CGPath::roundedRect(box, 5);
        const CGPoint place{upTo(drawing.size.width), upTo(drawing.size.height)};
        const CGColor color = Platform::LayerKit::colorFromHue(place.x / drawing.size.width, 0.3 + upTo(0.4), 1);
        drawing.items.push_back(shape(i + 1, place, outlined(path, color, 1.5), upTo(3)));
    }
    return drawing;
}

CGImage samplePicture(std::uint64_t, double scale)
{
    // At 12 the picture has 2640 × 1800 pixels, about 19 MB at four bytes each; larger scales get
    // this one.
    constexpr double sharpest = 12; // 20 MB
    return CGContext::picture(pictureSize, std::min(scale, sharpest), [](CGContext& context) {
        context.drawLinearGradient({{CGColor::hex(0xFFC78A), CGColor::hex(0x6C8CFF)}}, {}, {0, pictureSize.height});
        context.setFill(CGColor::hex(0xFFF4D6));
        context.fill(CGPath::circle({150, 72}, 24));
        context.setFill(CGColor::hex(0x35507A));
        const CGPoint ridge[]{{0, 0}, {0, 40}, {58, 88}, {112, 38}, {146, 58}, {220, 18}, {220, 0}};
        context.fill(CGPath::lines(ridge, true));
    });
}

}
