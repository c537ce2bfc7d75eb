/*
 * Scenes about pictures in layers: how a picture fits its frame, how it is enlarged and reduced,
 * how masks and bitmaps treat it, layers that draw themselves, and gradients. Each scene is a free
 * function that fills the stage it is given, and pictureSamples() pairs it with the text shown
 * above it. The scenes share no state. Several have a local `add` that builds one layer from the
 * values under comparison, so that the cases differ in nothing else.
 */
#include "Graphics/CGContext.h"
#include "Layers/CADrawnLayer.h"
#include "Layers/CAGradientLayer.h"
#include "Samples/Pieces.h"

using namespace Pieces;

namespace {

void gravity(CALayer& stage)
{
    double x = 4;
    // The picture is square and the frame is 64 by 50, so stretching, fitting and filling all give
    // different results. The frames start at 4, 73, 142 and 211, and the last ends at 275 of the
    // stage's 280 points.
    for (const auto gravity : {ContentsGravity::resize, ContentsGravity::resizeAspect,
             ContentsGravity::resizeAspectFill, ContentsGravity::center}) {
        auto frame = box({x, 45, 64, 50}, faint.withAlpha(0.4));
        frame->setContents(letterPicture(32));
        frame->setContentsGravity(gravity);
        frame->setBorder(1, red);
        stage.addSublayer(frame);
        x += 69;
    }
}

/// Lines so fine that reducing the picture carelessly tears them.
CGImage finePicture()
{
    return CGContext::picture({256, 256}, 1, [](CGContext& context) {
        context.setFill(CGColor::hex(0xfbe6c8));
        context.fill(CGRect(0, 0, 256, 256));
        context.setStroke(ink);
        context.setLine({.width = 3});
        // An empty rectangle in the middle grows when its inset is negative: radius 10 gives a
        // square from 118 to 138. The last ring has radius 120 and reaches 121.5 with half its
        // line, within the 128 there are.
        for (int radius = 10; radius < 130; radius += 10)
            context.strokeEllipse(CGRect(128, 128, 0, 0).inset(-radius));
    });
}

void filters(CALayer& stage)
{
    const auto add = [&](const CGRect& frame, const CGImage& picture, ContentsFilter filter) {
        auto layer = box(frame, {});
        layer->setContents(picture);
        layer->setFilters(filter, filter);
        stage.addSublayer(layer);
    };
    // 16 pixels are spread over 80 points, so a pixel becomes a square of 5 points, large enough
    // to tell hard edges from soft ones.
    add({5, 35, 80, 80}, letterPicture(16), ContentsFilter::nearest);
    add({95, 35, 80, 80}, letterPicture(16), ContentsFilter::linear);
    const CGImage fine = finePicture();
    // 256 pixels shrink to 38 points, about 6.7 times. A line of 3 pixels is then less than half a
    // point wide, which is where the filters part.
    add({195, 110, 38, 38}, fine, ContentsFilter::nearest);
    add({240, 110, 38, 38}, fine, ContentsFilter::linear);
    add({217, 55, 38, 38}, fine, ContentsFilter::trilinear);
}

void masks(CALayer& stage)
{
    auto faded = box({10, 25, 120, 100}, {});
    faded->setContents(letterPicture(200));
    auto fade = std::make_shared<CAGradientLayer>();
    // A mask lies in the coordinates of the layer it masks, so it takes the bounds; the frame
    // would push it away by (10, 25).
    fade->setFrame(faded->bounds());
    fade->setColors({CGColor::black(), CGColor::clear()});
    fade->setAxis({0, 0}, {1, 0});
    faded->setMask(fade);
    stage.addSublayer(faded);

    auto seen = box({150, 25, 120, 100}, {});
    seen->setContents(letterPicture(200));
    auto hole = disc({30, 50}, 28, CGColor::black());
    // Without a start value the move begins at the disc's own position, 30. With radius 28 the
    // window covers 2 to 58 at first and 62 to 118 at the end, so it stays within the width of
    // 120. There and back takes 5 seconds.
    CABasicAnimation move{.keyPath = "position.x", .toValue = 90};
    move.timing = {.duration = 2.5, .repeatCount = CAMediaTiming::forever, .autoreverses = true};
    hole->add(move, "move");
    seen->setMask(hole);
    stage.addSublayer(seen);
}

void rasterized(CALayer& stage)
{
    double x = 50;
    // 0 stands for no bitmap at all. The other two are pixels per point before the enlargement:
    // the group's 20 points become 20 pixels, or 5, stretched over 80 points.
    for (const double scale : {0.0, 1.0, 0.25}) {
        auto group = std::make_shared<CALayer>();
        group->setBounds({0, 0, 20, 20});
        group->setPosition({x, 75});
        group->setTransform(CATransform3D::scale(4, 4));
        group->addSublayer(disc({10, 10}, 9, blue));
        auto word = label("Ag", {2, 4, 16, 12}, 9, CGColor::white(), Platform::TextAlignment::center);
        // The group is enlarged four times, so 8 pixels a point leave 2 for each point on the
        // stage. With less the word would be soft even where nothing is rasterised.
        word->setContentsScale(8);
        group->addSublayer(word);
        if (scale > 0)
            group->setShouldRasterize(true, scale);
        stage.addSublayer(group);
        x += 90;
    }
}

void drawn(CALayer& stage)
{
    const auto add = [&](double x, bool followsSize) {
        // Each layer has its own count of how often it was drawn. It is shared with the drawing
        // function, which outlives this call.
        const auto count = std::make_shared<int>(0);
        auto layer = std::make_shared<CADrawnLayer>([count](CGContext& context, const LayerValues& shown) {
            const CGRect bounds = shown.get(CALayer::boundsKey);
            context.setStroke(blue);
            context.setLine({.width = 3});
            context.strokeEllipse(bounds.inset(2));
            const Platform::Font font = Platform::fontNamed(Platform::Face::systemBold, 14);
            context.draw(Platform::StyledText(QString::number(++*count), font, ink), bounds.center() - CGPoint{4, 5});
        });
        layer->setContentsScale(2);
        layer->setNeedsDisplayOnBoundsChange(followsSize);
        layer->setFrame({x, 60, 40, 40});
        layer->setNeedsDisplay();
        // The first drawing must happen here, while the layer is still 40 points wide. Otherwise
        // both layers would be drawn for the first time at 90 points, and both would show a sharp
        // 1.
        layer->displayIfNeeded();
        layer->setFrame({x, 30, 90, 90});
        stage.addSublayer(layer);
    };
    add(30, false);
    add(160, true);
}

void axialGradients(CALayer& stage)
{
    const auto add = [&](double y, CGPoint start, CGPoint end, std::vector<double> locations) {
        auto bar = std::make_shared<CAGradientLayer>();
        bar->setFrame({10, y, 260, 26});
        bar->setCornerRadius(8);
        bar->setColors({blue, CGColor::white(), orange}, std::move(locations));
        bar->setAxis(start, end);
        stage.addSublayer(bar);
    };
    add(112, {0, 0.5}, {1, 0.5}, {});
    // The axis is in fractions of the layer: on a bar 260 wide that starts at 10, the colours
    // change between 114 and 166 on the stage.
    add(80, {0.4, 0.5}, {0.6, 0.5}, {});
    // The axis is twice as long as the bar, so the bar shows just its middle half, from a quarter
    // to three quarters: neither full blue nor full orange appears.
    add(48, {-0.5, 0.5}, {1.5, 0.5}, {});
    add(16, {0, 0.5}, {1, 0.5}, {0, 0.2, 1});
}

void radialGradients(CALayer& stage)
{
    const auto add = [&](double x, CGPoint center, CGPoint corner) {
        auto area = std::make_shared<CAGradientLayer>();
        area->setFrame({x, 25, 125, 100});
        area->setColors({CGColor::white(), orange, ink}, {0, 0.5, 1});
        // The distance from centre to corner gives the half axes. (0.5, 0.5) to (1, 1) on 125 by
        // 100 points makes 62.5 and 50; (0.25, 0.25) to (0.5, 1.25) makes 31.25 and 100.
        area->setRadial(center, corner);
        stage.addSublayer(area);
    };
    add(10, {0.5, 0.5}, {1, 1});
    add(145, {0.25, 0.25}, {0.5, 1.25});
}

}

std::vector<Sample> pictureSamples()
{
    // The rules name values set in the scenes, such as the counts 1 and 2 or the fifth, so change
    // both together.
    return {
        {"Contents in a frame", "Stretched; whole; filling, with what stands out; at its own size.", gravity},
        {"Enlarged and reduced", "Large: hard squares, then soft ones. Small: torn, torn less, and below them smooth.",
            filters},
        {"Masks", "Left: the picture fades out to the right. Right: a round window wanders over it.", masks},
        {"Rasterised", "Enlarged four times: sharp; as a bitmap of a pixel a point; of a quarter.", rasterized},
        {"Drawn layers",
            "Both were drawn small, then enlarged. Left: stretched, still 1. Right: drawn again, sharp, 2.", drawn},
        {"Gradients along a line",
            "Over the whole width; between 0.4 and 0.6, going on beyond; from far outside; white at "
            "a fifth.",
            axialGradients},
        {"Gradients around a point", "Left: an ellipse that touches all edges. Right: centred at a quarter, tall.",
            radialGradients},
    };
}
