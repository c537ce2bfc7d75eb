#pragma once

#include "OrvaneLayers/Kit/PictureKit.h"
#include "OrvaneModel/Scenes/WorkedExample.h"

/// The colours, measures and small parts that the cartoon is drawn with.
namespace Orvane::ExampleCartoonDemo {

using PictureKit::blue, PictureKit::green, PictureKit::orange, PictureKit::purple, PictureKit::yellow;
using PictureKit::ink, PictureKit::white;
inline constexpr CGColor red = CGColor::rgb(0.92, 0.22, 0.22);
inline constexpr CGColor lightRed = PictureKit::red;
inline constexpr CGColor amber = CGColor::rgb(0.96, 0.7, 0.12);

/// Where everything stands, from left to right: the app, the channel, the render server with its GPU, the screen.
struct CartoonLayout {
    /// `band` is what the heading and the words leave of the scene.
    CartoonLayout(const CGRect& band, ExampleStack stack);

    CGRect appBox;
    CGRect renderBox;
    double ipcY; ///< all that travels does so at this height
    double labelFont;
    double workerFont;
    double workerSize;
    bool hasAsyncWorker;
    CGRect mainWorker; ///< with its name and its pill, as the other two
    CGRect asyncWorker;
    CGRect animationWorker;
    CGRect chip;
    CGRect screen;
};

CALayerPtr outlined(const CALayerPtr& layer, const CGColor& color = ink, double width = 2);
/// One bold line in the middle of `frame`, smaller than `size` where it has to be.
TextLayerPtr addSign(
    CALayer& parent, const Labels& label, const QString& text, double size, const CGColor& color, const CGRect& frame);

/// Spells a state, on a colour that says the same.
class StatusPill {
public:
    StatusPill(CALayer& parent, const Labels& label, CGPoint origin, double width, double font);

    void show(const QString& word, const CGColor& color) const;
    void show(ExampleActorState state) const;

private:
    CALayerPtr m_pill;
    TextLayerPtr m_text;
};

}
