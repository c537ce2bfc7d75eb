/*
 * Runs a slide scene on a clock moved by hand and draws pictures of it. Both constructors build
 * the scene, hang its root layer under a root as large as the picture, and end in `show`, which
 * makes the layer tree and starts the entrance. From then on a caller alternates `wait` and
 * `advance` with `picture` or `paint`. Scene and tree are made, used and destroyed within a scope
 * of the slide's own clock.
 */
#include "OrvaneExport/OffScreenSlide.h"

#include "OrvaneLayers/Kit/Kit.h"

namespace Orvane {

namespace {

std::unique_ptr<SlideScene> buildScene(const Slide& slide, const std::shared_ptr<const ImageLoading>& images,
    CGSize size, double scale, const std::shared_ptr<Platform::HandClock>& clock)
{
    const Platform::ClockScope scope(clock);
    return std::make_unique<SlideScene>(
        slide, images, SlideScene::Stage{.size = size, .scale = scale, .offScreen = true});
}

}

OffScreenSlide::OffScreenSlide(
    const Slide& slide, std::shared_ptr<const ImageLoading> images, CGSize size, double scale)
    : m_clock(std::make_shared<Platform::HandClock>())
    , m_scene(buildScene(slide, images, size, scale, m_clock))
{
    auto root = plainLayer({});
    root->setSublayerTransform(CATransform3D::scale(scale, scale));
    root->addSublayer(rootLayer());
    show(root, {std::round(size.width * scale), std::round(size.height * scale)});
}

OffScreenSlide::OffScreenSlide(
    const Slide& slide, std::shared_ptr<const ImageLoading> images, CGSize size, const AnimationFraming& framing)
    : m_clock(std::make_shared<Platform::HandClock>())
    , m_scene(buildScene(slide, images, size, framing.renderScale(), m_clock))
{
    auto window = std::make_shared<CALayer>();
    // Bounds that begin at the part's origin bring that point to the window's corner, from which
    // position and zoom count. With a part at 100, 50, a zoom of 2 and a place at 4, 4, the slide
    // point 110, 50 lands at 24, 4.
    window->setBounds(framing.part);
    window->setAnchorPoint({0, 0});
    window->setPosition(framing.placed.origin);
    window->setTransform(CATransform3D::scale(framing.zoom, framing.zoom));
    // Keeps layers outside the part from showing in the border around it.
    window->setMasksToBounds(true);
    window->addSublayer(rootLayer());
    // With the slide's own background, the border looks like a continuation of the slide.
    auto root = plainLayer({}, rootLayer()->get(CALayer::backgroundColorKey));
    root->addSublayer(window);
    show(root, {double(framing.pixelWidth()), double(framing.pixelHeight())});
}

OffScreenSlide::~OffScreenSlide()
{
    const Platform::ClockScope scope(m_clock);
    // Reset by hand because members would otherwise be destroyed after this body, when the clock
    // scope has ended.
    m_tree.reset();
    m_scene.reset();
}

void OffScreenSlide::show(CALayerPtr root, CGSize pixels)
{
    const Platform::ClockScope scope(m_clock);
    root->setAnchorPoint({0, 0});
    root->setBounds({{}, pixels});
    m_tree = std::make_unique<Platform::LayerTree>(std::move(root), pixels, 1);
    quietly([&] { m_scene->playEntrance(); });
    m_clock->advance(0);
}

void OffScreenSlide::hideWords()
{
    const Platform::ClockScope scope(m_clock);
    quietly([&] { m_scene->hideWords(); });
}

void OffScreenSlide::wait(double seconds)
{
    m_clock->advance(seconds);
}

bool OffScreenSlide::advance()
{
    const Platform::ClockScope scope(m_clock);
    const bool moved = m_scene->advance();
    m_clock->endTurn();
    return moved;
}

CGImage OffScreenSlide::picture()
{
    const Platform::ClockScope scope(m_clock);
    m_clock->endTurn();
    return CGImage(m_tree->picture());
}

void OffScreenSlide::paint(QImage& target)
{
    const Platform::ClockScope scope(m_clock);
    m_clock->endTurn();
    m_tree->frame(m_clock->now()).paint(target);
}

}
