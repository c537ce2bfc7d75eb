/*
 * Builds the canvas's fixed layer tree and lays out its viewport and stage. Back to front come the
 * stage, the page, the items with the live edits, the marks and the bands. A viewport reaches the
 * items as one transform on itemContainer, while the stage stays in view space. The setters store
 * the new value first and then lay out from it, inside quietly, so that nothing animates.
 */
#include "CACanvas/Surface.h"

#include "Core/Fatal.h"

#include <QCoreApplication>
#include <QThread>

namespace CAControls::Canvas {

Surface::Surface()
{
    buildLayerTree();
}

void Surface::buildLayerTree()
{
    const auto add = [](CALayer& parent, const CALayerPtr& layer, double z) {
        layer->setZPosition(z);
        parent.addSublayer(layer);
    };
    setMasksToBounds(true);
    stageContainer->setMasksToBounds(true);
    stageContainer->setHidden(true);
    stageContainer->addSublayer(stageFill);
    stageContainer->addSublayer(stageCells);
    add(*this, stageContainer, -1);
    buildPageTree();
    add(*this, itemContainer, 0);
    add(*this, markContainer, 1);
    add(*this, bandContainer, 2);

    // The viewport's transform then acts about the container's origin and not about its middle.
    itemContainer->setAnchorPoint({});
    // Live edits share the container with the items, and these high values keep them in front of
    // items with an ordinary zOrder.
    add(*itemContainer, liveLayer, 1'000'000);
    add(*itemContainer, hoverLayer, 999'999);
    add(*itemContainer, copyLayer, 999'000);
    add(*itemContainer, guideLayer, 999'998);
    add(*itemContainer, gradientLayer, 999'500);
    // The live layers are the only sublayers so far; once items are added, this loop would hide
    // them as well.
    for (const CALayerPtr& liveEdit : itemContainer->sublayers())
        liveEdit->setHidden(true);
    for (const auto& outline : {liveLayer, hoverLayer, guideLayer})
        outline->setFill({});
    gradientLayer->setMask(gradientMask);
}

void Surface::quietly(const std::function<void()>& work)
{
    // Before there is an application there is no main thread to compare with, so the check passes.
    Platform::require(!qApp || qApp->thread() == QThread::currentThread(), "A canvas belongs to the main thread");
    const CATransaction quiet{{.disableActions = true}};
    work();
}

void Surface::fillWith(CALayer& container) const
{
    container.setBounds(bounds());
    container.setPosition(bounds().center());
}

void Surface::layoutLayers()
{
    // Not done by fillWith, which would move the container to the middle and shift the document.
    itemContainer->setBounds(bounds());
    itemContainer->setTransform(viewport.transform());
    fillWith(*markContainer);
    fillWith(*bandContainer);
    layoutStage();
}

void Surface::setViewport(const Viewport& newViewport)
{
    quietly([&] {
        viewport = newViewport;
        itemContainer->setTransform(viewport.transform());
        layoutOverlay();
        refreshLineWidths();
    });
}

double Surface::inDocument(double points) const
{
    // Two points at a scale of 4 are half a unit. The lower bound keeps the divisor above zero.
    return points / std::max(viewport.scale, std::numeric_limits<double>::denorm_min());
}

// The stage

void Surface::buildPageTree()
{
    stagePage->setAnchorPoint({});
    stagePage->setZPosition(-0.5);
    stagePage->setHidden(true);
    // Cuts the squares off at the page's edge and rounded corners, as whole cells may stick out.
    stagePage->setMasksToBounds(true);
    stagePage->addSublayer(stagePageSquares);
    addSublayer(stagePage);
}

void Surface::setStage(const std::optional<Stage>& newStage)
{
    quietly([&] {
        stage = newStage;
        layoutStage();
    });
}

void Surface::layoutStage()
{
    fillWith(*stageContainer);
    stageContainer->setHidden(!stage);
    // Comes before the return, so that taking the stage away hides the page too; it is not inside
    // stageContainer.
    applyPage(stage ? stage->page : std::nullopt);
    if (!stage)
        return;
    stageFill->setFrame(bounds());
    stageFill->setBackgroundColor(stage->background);
    const std::optional<CGRect> board = stage->checker ? stage->checker->board(bounds().size) : std::nullopt;
    stageCells->setHidden(!board);
    if (board) {
        stageCells->setFrame(*board);
        stageCells->setSquares(stage->checker->dark, stage->checker->tile);
    }
}

void Surface::applyPage(const std::optional<Page>& page)
{
    stagePage->setHidden(!page || !page->isValid());
    if (stagePage->isHidden())
        return;
    stagePage->setBounds({{}, page->size});
    stagePage->setPosition(page->origin);
    // Rotation only: the origin is already the layer's position, and Page::transform would add it
    // twice.
    stagePage->setTransform(CGAffineTransform{page->cosine, page->sine, -page->sine, page->cosine});
    stagePage->setBackgroundColor(page->colour);
    // No more than half the shorter side: a page of 100 by 40 with a radius of 30 gets 20.
    stagePage->setCornerRadius(std::min({page->size.width / 2, page->size.height / 2, page->cornerRadius}));
    const std::optional<Lattice> lattice = page->lattice(bounds().size);
    stagePageSquares->setHidden(!lattice);
    if (lattice) {
        const double step = 2 * page->squares->side;
        stagePageSquares->setFrame({lattice->origin, {lattice->columns * step, lattice->rows * step}});
        stagePageSquares->setSquares(page->squares->colour, page->squares->side);
    }
}

}
