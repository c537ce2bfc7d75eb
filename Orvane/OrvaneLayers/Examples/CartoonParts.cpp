/*
 * Works out where everything in the cartoon stands and supplies the small parts that its other
 * pieces are drawn with. The layout derives all measures from the band's size, and the stack
 * decides between one worker in the app and two.
 */
#include "OrvaneLayers/Examples/CartoonParts.h"

#include "OrvaneLayers/Examples/CartoonWorker.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::ExampleCartoonDemo {

CartoonLayout::CartoonLayout(const CGRect& band, ExampleStack stack)
    : hasAsyncWorker(stack == ExampleStack::swiftUIiOS)
{
    const auto [width, height] = band.size;
    const double floor = band.minY();
    appBox = {0.012 * width, floor, 0.4 * width, height};
    renderBox = {0.49 * width, floor, 0.37 * width, height};
    ipcY = floor + 0.42 * height;
    labelFont = std::clamp(0.075 * height, 14.0, 24.0);
    workerFont = std::clamp(0.07 * height, 13.0, 22.0);

    constexpr double smallestWorker = 16;
    // Worker::extent solved for the size, after 2.4 label lines for the heading. A band of 1000 by
    // 300 gives 134, less than the 144 allowed by the app's width; with two workers the width
    // decides, at 112.
    const double tallestWorker = (height - 2.4 * labelFont - Worker::footing * workerFont) / Worker::stature;
    workerSize = std::max(smallestWorker, std::min(tallestWorker, (hasAsyncWorker ? 0.28 : 0.36) * appBox.width()));
    const auto standing = [&](double x) {
        return CGRect({x, floor + 0.03 * height}, Worker::extent(workerSize, workerFont));
    };
    const double margin = 0.07 * appBox.width();
    mainWorker = standing(hasAsyncWorker ? appBox.minX() + margin : appBox.midX() - workerSize / 2);
    // Computed for every stack, so check hasAsyncWorker before using it.
    asyncWorker = standing(appBox.maxX() - margin - workerSize);
    animationWorker = standing(renderBox.minX() + (hasAsyncWorker ? 0.08 : 0.05) * renderBox.width());

    const double side = std::min(0.42 * height, 0.3 * renderBox.width());
    chip = {renderBox.maxX() - side - 0.07 * renderBox.width(), ipcY - side / 2, side, side};
    screen = {0.885 * width, floor + 0.18 * height, 0.1 * width, 0.55 * height};
}

CALayerPtr outlined(const CALayerPtr& layer, const CGColor& color, double width)
{
    return bordered(layer, width, color);
}

TextLayerPtr addSign(
    CALayer& parent, const Labels& label, const QString& text, double size, const CGColor& color, const CGRect& frame)
{
    return addTo(parent, fittedLabel(label, text, Face::bold, size, color, frame));
}

// The font is fitted once, to this first word, and show() only swaps the text. A wider word would
// need a new fit. m_pill must be declared before m_text, which is placed inside it.
StatusPill::StatusPill(CALayer& parent, const Labels& label, CGPoint origin, double width, double font)
    : m_pill(addTo(parent, pill({origin, {width, 1.5 * font}}, green)))
    , m_text(
          addSign(*m_pill, label, "BLOCKED", 0.85 * font, ink, m_pill->bounds().inset(0.06 * width, 0))) // the widest
{
}

void StatusPill::show(const QString& word, const CGColor& color) const
{
    m_text->setText(word);
    m_pill->setBackgroundColor(color);
}

// Any other state reads as waiting, also `absent`; Worker::apply returns before it gets here with
// that one.
void StatusPill::show(ExampleActorState state) const
{
    if (state == ExampleActorState::running)
        show("RUNNING", green);
    else if (state == ExampleActorState::blocked)
        show("BLOCKED", lightRed);
    else
        show("WAITING", amber);
}

}
