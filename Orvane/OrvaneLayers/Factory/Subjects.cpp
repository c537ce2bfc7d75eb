/*
 * Draws the small pictures of cases and forms as trees of layers on a square of 60 by 60 points.
 * Both draw functions empty the layer they are given, reset its bounds and let a short-lived
 * Artist fill it; for the rendered form, drawForm hands over to drawSubject. The bay outline and
 * the pixel grid only add to a layer and measure its present bounds, so they belong after the
 * drawing, which would otherwise remove them. Two pictures are real bitmaps, made at two pixels a
 * point.
 */
#include "OrvaneLayers/Factory/Subjects.h"

#include "Filters/ImageFilter.h"
#include "OrvaneLayers/Kit/DrawnLayers.h"
#include "OrvaneLayers/Kit/Fitting.h"

#include <numbers>

namespace Orvane::FactoryLayers {

namespace {

using std::numbers::pi;

constexpr CGRect box = subjectBounds;
constexpr double bitmapScale = 2;

CGPoint fromCenter(double radius, double angle)
{
    return box.center() + CGPoint{std::cos(angle), std::sin(angle)} * radius;
}

CALayerPtr bitmap(const CGImage& picture)
{
    auto layer = pictureLayer(box, picture);
    // Must agree with the factor in the bitmap makers: 120 pixels then cover the 60 points of the
    // box.
    layer->setContentsScale(bitmapScale);
    return layer;
}

/// Draws the subjects and the forms.
struct Artist {
    // Only referred to, so an Artist must not outlive the palette. It also has to stay above
    // `color`, whose initializer reads it.
    const Palette& palette;
    Labels label;
    const CGColor color = palette.subject;

    CALayerPtr spiral() const
    {
        // Captures a copy of the colour and not `this`, so the drawing doesn't depend on the
        // Artist, which is a temporary in drawSubject.
        return drawnLayer(box, label.scale, [color = color](CGContext& context, const CGRect& bounds) {
            std::vector<CGPoint> points;
            for (int i = 0; i <= 60; ++i)
                points.push_back(fromCenter(bounds.width() * i / 130, 0.32 * i));
            context.setStroke(color);
            context.setLine({.width = 3, .cap = LineCap::round});
            context.stroke(CGPath::lines(points));
        });
    }

    /// Faded one by one, the lower square shows through the upper; faded as a group, it does not.
    CALayerPtr twoSquares(double each, double together) const
    {
        auto pair = plainLayer(box);
        addTo(*pair, plainLayer({4, 6, 36, 36}, color))->setOpacity(each);
        addTo(*pair, plainLayer({20, 20, 36, 36}, palette.cpu))->setOpacity(each);
        // The squares overlap from 20 to 40 across and from 20 to 42 up; only there do the two
        // kinds of opacity look different.
        pair->setOpacity(together);
        return pair;
    }

    CALayerPtr rasterizedDots() const
    {
        auto grid = plainLayer(box);
        // The scale goes along because Core Animation's default of one pixel a point would blur
        // the dots on a denser screen.
        grid->setShouldRasterize(true, label.scale);
        // Dots of 12 points at these places leave 6 points between them and at the edges.
        for (const double x : {6, 24, 42}) {
            for (const double y : {6, 24, 42})
                grid->addSublayer(pill({x, y, 12, 12}, color));
        }
        return grid;
    }

    CALayerPtr turnedSquare() const
    {
        // A side of 40 points has a diagonal of about 56.6, so the square still fits the box when
        // it stands on a corner.
        const CGRect frame = box.inset(10);
        auto square = plainLayer(frame, color);
        square->addSublayer(plainLayer({0, frame.height() - 8, frame.width(), 8}, palette.gpu));
        square->setTransform(CATransform3D::rotation(pi / 4));
        return square;
    }

    CALayerPtr spinner() const
    {
        auto ring = plainLayer(box);
        // Opacity climbs from 0.25 to 0.95 around the ring, which makes still discs look like a
        // turning spinner.
        for (int i = 0; i < 8; ++i)
            ring->addSublayer(disc(fromCenter(22, i * pi / 4), 10, color.withAlpha(0.25 + 0.1 * i)));
        return ring;
    }

    CALayerPtr padded() const
    {
        auto frame = bordered(plainLayer(box, {}, 4), 1.5, palette.secondary);
        frame->addSublayer(plainLayer(box.inset(10), color));
        return frame;
    }

    CALayerPtr clipped() const
    {
        auto clip = plainLayer(box, palette.hall, 16);
        clip->setMasksToBounds(true);
        // Both children reach 8 points beyond the box, so that there is something for the rounded
        // edge to cut off.
        clip->addSublayer(plainLayer(box.inset(-8, 0.35 * box.height()), color));
        clip->addSublayer(plainLayer({-8, -8, 32, 32}, palette.gpu));
        return clip;
    }

    CALayerPtr shadowed(bool hasPath) const
    {
        constexpr double radius = 6;
        auto card = plainLayer(box.inset(6), color, radius);
        card->setShadow(palette.secondary, 0.9, 5, {0, -4});
        // Without a path, Core Animation has to derive the shadow from the layer's content. The
        // path is in the card's own coordinates, hence its bounds and not its frame, and repeats
        // the corner radius so that both variants look alike.
        if (hasPath)
            card->setShadowPath(CGPath::roundedRect(card->bounds(), radius));
        return card;
    }

    CALayerPtr star() const
    {
        std::vector<CGPoint> corners;
        // Ten corners, 36 degrees apart, alternate between the radii 27 and 12. The first is an
        // outer one and points straight up.
        for (int i = 0; i < 10; ++i)
            corners.push_back(fromCenter(i % 2 ? 12 : 27, pi / 2 + i * pi / 5));
        auto shape = filled(CGPath::lines(corners, true), color);
        shape->setFrame(box);
        return shape;
    }

    CALayerPtr subject(const QString& id) const
    {
        if (id == "image")
            return bitmap(makeImageBitmap(palette, box.width()));
        if (id == "custom-drawing")
            return spiral();
        if (id == "border")
            return bordered(plainLayer(box.inset(4), palette.hall), 4, color);
        if (id == "opacity")
            return twoSquares(0.6, 1);
        if (id == "group-opacity")
            return twoSquares(1, 0.6);
        if (id == "blur")
            return bitmap(makeBlurBitmap(color, box.width()));
        if (id == "should-rasterize")
            return rasterizedDots();
        if (id == "transform")
            return turnedSquare();
        if (id == "custom-animation")
            return spinner();
        if (id == "text")
            return label.centered("Aa", Face::helveticaBold, 40, color, box.offset(0, -2));
        if (id == "padding")
            return padded();
        if (id == "corner-radius")
            return plainLayer(box, color, 16);
        if (id == "rounded-clip")
            return clipped();
        if (id == "mask")
            return maskedBy(CGPath::ellipse(box.inset(2)), plainLayer(box, color));
        if (id == "shadow-no-path" || id == "shadow-path")
            return shadowed(id == "shadow-path");
        if (id == "shape-layer")
            return star();
        // An id without a picture of its own gets the plain square, so a new case shows something
        // at once.
        return plainLayer(box, color);
    }

    void drawInstructions(CALayer& layer, const QString& code) const
    {
        // Replaces the square bounds that drawForm has just set, since code needs a wider card.
        layer.setBounds({0, 0, 104, 58});
        const CGRect room = layer.bounds().inset(4);
        layer.addSublayer(bordered(plainLayer(layer.bounds(), palette.hall, 6), 1.5, palette.cpu));
        // Long code would shrink until nobody could read it, so the size stops at 7.5.
        const double size = std::max(7.5, fittingSize(code, Face::code, 15, room.size));
        const auto text = addTo(layer, label.centered(code, Face::code, size, palette.ink, room));
        // At that least size the text may be larger than the room; its frame is cut back so that
        // it stays on the card.
        text->setFrame(text->frame().intersected(room));
    }

    void drawWireframe(CALayer& layer) const
    {
        const CGRect frame = box.inset(2);
        CGPath diagonals = CGPath::line(frame.origin, {frame.maxX(), frame.maxY()});
        diagonals.moveTo({frame.minX(), frame.maxY()}).lineTo({frame.maxX(), frame.minY()});
        layer.addSublayer(stroked(CGPath::rect(frame), palette.cpu, {.width = 1.5, .dashes = {4, 3}}));
        layer.addSublayer(stroked(diagonals, palette.cpu.withAlpha(0.5)));
    }

    void drawLayerNode(CALayer& layer) const
    {
        layer.addSublayer(tintedBox(palette.cpu, box.inset(3, 6), 8, 0.25, 2));
        layer.addSublayer(label.centered("CALayer", Face::codeBold, 10, palette.ink, box));
    }

    /// Numbered drawing steps.
    void drawPlan(CALayer& layer) const
    {
        for (int i = 0; const double length : {0.9, 0.7, 0.8}) {
            // Bars go downwards from the top: their lower edges are at 46, 29 and 12. The bar has
            // to be worked out before the label, which raises `i` to get numbers from 1.
            const CGRect bar{4, box.height() - 14 - 17 * i, (box.width() - 8) * length, 11};
            layer.addSublayer(plainLayer(bar, palette.server, 3));
            layer.addSublayer(
                label(QString::number(++i), Face::codeBold, 8, palette.background, {8, bar.minY(), 10, 10}));
        }
    }
};

}

void drawSubject(const FactoryModel::Case& subject, CALayer& layer, const Palette& palette, double scale)
{
    layer.removeAllSublayers();
    layer.setBounds(box);
    layer.addSublayer(Artist{palette, {scale}}.subject(subject.id));
}

void drawForm(
    FactoryModel::Form form, const FactoryModel::Case& subject, CALayer& layer, const Palette& palette, double scale)
{
    const Artist artist{palette, {scale}};
    layer.removeAllSublayers();
    layer.setBounds(box);
    switch (form) {
    case FactoryModel::Form::instructions:
        // A case without declarations gets an empty card.
        return artist.drawInstructions(layer, subject.declarations.empty() ? "" : subject.declarations.front().code);
    case FactoryModel::Form::wireframe:
        return artist.drawWireframe(layer);
    case FactoryModel::Form::layerNode:
        return artist.drawLayerNode(layer);
    case FactoryModel::Form::plan:
        return artist.drawPlan(layer);
    case FactoryModel::Form::rendered:
        return drawSubject(subject, layer, palette, scale);
    }
}

void addBayOutline(CALayer& layer, const CGColor& color)
{
    // Lies 5 points outside the bounds, so a layer that masks to its bounds would hide it.
    layer.addSublayer(stroked(CGPath::roundedRect(layer.bounds().inset(-5), 6), color, {.width = 2, .dashes = {5, 4}}));
}

void addPixelGrid(CALayer& layer, const CGColor& color)
{
    constexpr int cells = 10;
    const auto [width, height] = layer.bounds().size;
    CGPath grid;
    for (int i = 0; i <= cells; ++i) {
        // Rows and columns both step by a tenth of the width, which suits square bounds: at 60 by
        // 60 a cell is 6 points.
        const double at = i * width / cells;
        grid.moveTo({at, 0}).lineTo({at, height}).moveTo({0, at}).lineTo({width, at});
    }
    layer.addSublayer(stroked(grid, color.withAlpha(0.55), {.width = 0.75}));
}

CGImage makeImageBitmap(const Palette& palette, double width)
{
    const int side = int(bitmapScale * width);
    // The picture has a scale of 1, so the block counts in pixels. With a side of 120, the ground
    // is 40 high and the sun, 30 wide, starts at 72.
    return CGContext::picture(CGSize{1, 1} * side, 1, [&](CGContext& context) {
        context.setFill(palette.cpu);
        context.fill(CGRect(0, 0, side, side));
        context.setFill(palette.good);
        context.fill(CGRect(0, 0, side, side / 3));
        context.setFill(palette.subject);
        context.fillEllipse(CGRect(6 * side / 10, 6 * side / 10, side / 4, side / 4));
    });
}

CGImage makeBlurBitmap(const CGColor& color, double width)
{
    const int side = int(bitmapScale * width);
    auto blur = Platform::ImageFilter::named("CIGaussianBlur").value();
    // The disc spans 24 to 96 of 120 pixels. The margin of 24 gives the blur, whose radius of 9 is
    // in pixels too, room to fade out.
    blur.set("inputImage", CGContext::picture(CGSize{1, 1} * side, 1, [&](CGContext& context) {
        context.setFill(color);
        context.fillEllipse(CGRect(side / 5, side / 5, 3 * side / 5, 3 * side / 5));
    }));
    blur.set("inputRadius", 9);
    return blur.output();
}

}
