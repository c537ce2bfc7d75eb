/*
 * Small builders that the scenes share, and two larger ones that show time. The small ones return
 * a new layer that has no parent yet, and the caller places it. film() runs a scene in a layer
 * tree of its own on a clock moved by hand, and keeps only pictures of it. addTrail() leaves the
 * copying to a replicator.
 */
#include "Samples/Pieces.h"

#include "Core/MediaClock.h"
#include "Graphics/CGContext.h"
#include "Layers/CAReplicatorLayer.h"
#include "Layers/CATextLayer.h"
#include "Layers/LayerTree.h"

using namespace Platform;

CALayerPtr Pieces::box(const CGRect& frame, std::optional<CGColor> color)
{
    auto layer = std::make_shared<CALayer>();
    layer->setFrame(frame);
    layer->setBackgroundColor(color);
    return layer;
}

// The circle lies around the layer's own zero and the layer is given no size, so `position` is the
// centre, and animating it moves the whole disc.
std::shared_ptr<CAShapeLayer> Pieces::disc(CGPoint center, double radius, const CGColor& color)
{
    auto layer = std::make_shared<CAShapeLayer>();
    layer->setPosition(center);
    layer->setPath(CGPath::circle({}, radius));
    layer->setFill(color);
    return layer;
}

std::shared_ptr<CAShapeLayer> Pieces::outline(const CGPath& path, const CGColor& color, double width)
{
    auto layer = std::make_shared<CAShapeLayer>();
    layer->setPath(path);
    // A shape is filled black when no fill is set, so the fill has to be taken away explicitly.
    layer->setFill({});
    layer->setStroke(color);
    layer->setLineWidth(width);
    return layer;
}

std::shared_ptr<CAShapeLayer> Pieces::cross(CGPoint point, const CGColor& color)
{
    auto layer = outline(CGPath::line({-4, 0}, {4, 0}).add(CGPath::line({0, -4}, {0, 4})), color);
    layer->setPosition(point);
    return layer;
}

CALayerPtr Pieces::label(const QString& text, const CGRect& frame, double size, const CGColor& color,
    TextAlignment alignment, const QString& font)
{
    auto layer = std::make_shared<CATextLayer>(StyledText(text, fontNamed(font, size), color, alignment), 2);
    layer->setFrame(frame);
    return layer;
}

CGImage Pieces::letterPicture(int side)
{
    // The drawing is always 16 units wide and the scale makes the pixels: a side of 200 gives
    // 12.5. Dividing by 16.0 keeps the fraction.
    return CGContext::picture({16, 16}, side / 16.0, [](CGContext& context) {
        for (int i = 0; i < 16; ++i) {
            // i / 4 is the row and i % 4 the column; i % 2 is also the column's parity. Square 5
            // is row 1, column 1, and gets the first colour; square 4 is row 1, column 0, and gets
            // the second.
            context.setFill(i / 4 % 2 == i % 2 ? CGColor::hex(0xfbe6c8) : CGColor::hex(0xd7e5fb));
            context.fill(CGRect(i % 4 * 4, i / 4 * 4, 4, 4));
        }
        context.setFill(ink);
        context.fill(CGRect(5, 3, 2, 10));
        context.fill(CGRect(5, 11, 7, 2));
        context.fill(CGRect(5, 7, 5, 2));
    });
}

void Pieces::film(CALayer& stage, const std::vector<double>& moments, const std::function<void(CALayer&)>& build)
{
    // Frames stand 4 points apart and the last needs no gap, hence the 4 added first. Five moments
    // give floor(284 / 5) - 4 = 52 points each, 276 in all.
    const CGSize size{std::floor((stageSize.width + 4) / moments.size()) - 4, stageSize.height - 14};
    std::vector<CGImage> pictures;
    {
        // The clock is in force only within this block. The frames added to the stage below are
        // made after it has ended.
        const auto clock = std::make_shared<HandClock>();
        const ClockScope scope(clock);
        const auto scene = box({{}, size}, CGColor::hex(0xf1f2f4));
        LayerTree tree(scene, size, 2);
        build(*scene);
        tree.commit();
        double time = 0;
        for (const double moment : moments) {
            // The clock takes steps, not times: exchange() returns the previous moment and stores
            // this one. 0.2, 0.4 and 0.6 become three steps of 0.2, so the moments have to be in
            // ascending order.
            clock->advance(moment - std::exchange(time, moment));
            pictures.emplace_back(tree.picture());
        }
    }
    for (std::size_t i = 0; i < moments.size(); ++i) {
        const double x = i * (size.width + 4);
        const auto frame = box({{x, 14}, size}, {});
        frame->setContents(pictures[i]);
        stage.addSublayer(frame);
        stage.addSublayer(
            label(QString::number(moments[i]) + " s", {x, 0, size.width, 12}, 8, ink, TextAlignment::center));
    }
}

void Pieces::addTrail(CALayer& stage, const CALayerPtr& layer, int count, double delay)
{
    auto trail = std::make_shared<CAReplicatorLayer>();
    trail->setFrame(stage.bounds());
    trail->setInstanceCount(count);
    trail->setInstanceDelay(delay);
    // Only opacity falls from copy to copy. With 5 copies each loses 0.17 and the last keeps 0.32;
    // whatever the count, the last stays above 0.15.
    trail->setInstanceOffsets(0, 0, 0, -0.85 / count);
    trail->addSublayer(layer);
    stage.addSublayer(trail);
}
