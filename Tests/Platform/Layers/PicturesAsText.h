/*
 * Renders a small layer tree on a clock moved by hand and turns the picture into a string, so that
 * tests can compare pixels as text. A test hangs layers under the root and calls drawn, which
 * gives root and tree the same size, commits, and passes the picture on to letters.
 */
#pragma once

#include "Core/MediaClock.h"
#include "Layers/CATransaction.h"
#include "Layers/LayerTree.h"

#include <gmock/gmock.h>

inline const CGColor red = CGColor::rgb(1, 0, 0), green = CGColor::rgb(0, 1, 0), blue = CGColor::rgb(0, 0, 1);

/// A small picture as text: a letter for each pixel, `.` where nothing shows, `?` for a colour between others.
inline std::string letters(const QImage& picture)
{
    // The small letters stand for half-covered colours with the alpha already multiplied in, hence
    // 0x80800000 and not 0x80ff0000.
    const std::pair<QRgb, char> names[]{{0, '.'}, {0xffff0000, 'R'}, {0xff00ff00, 'G'}, {0xff0000ff, 'B'},
        {0xff000000, 'K'}, {0xffffffff, 'W'}, {0x80800000, 'r'}, {0x80008000, 'g'}, {0x80000080, 'b'},
        {0x80000000, 'k'}};
    std::string text;
    for (int y = 0; y < picture.height(); ++y) {
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb pixel = reinterpret_cast<const QRgb*>(picture.constScanLine(y))[x];
            const auto name
                = std::find_if(std::begin(names), std::end(names), [&](auto& n) { return n.first == pixel; });
            text += name == std::end(names) ? '?' : name->second;
        }
        // A blank divides the rows: two by two pixels with a red left column read "R. R.".
        text += y + 1 < picture.height() ? " " : "";
    }
    return text;
}

inline CALayerPtr box(const CGRect& frame, std::optional<CGColor> color = {})
{
    auto layer = std::make_shared<CALayer>();
    layer->setFrame(frame);
    layer->setBackgroundColor(color);
    return layer;
}

/// A root layer in a picture of a pixel for each point.
class PicturesAsText : public testing::Test {
protected:
    std::string drawn(CGSize size)
    {
        root->setFrame({{}, size});
        tree.resize(size, 1);
        tree.commit();
        return letters(tree.picture());
    }

    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    // Members are made in this order, so the scope is in force before the tree exists and outlasts
    // it.
    Platform::ClockScope scope{clock};
    CALayerPtr root = box({});
    Platform::LayerTree tree{root, {1, 1}, 1};
    CATransaction quiet{{.disableActions = true}};
};
