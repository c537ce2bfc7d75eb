/*
 * Draws what moves or waits in the cartoon: the app's parcels, its shared memory and the frames on
 * their way to the screen. The places come from CartoonLayout, and the layers are added to the
 * parent given by the caller, so nothing is returned. Whatever moves goes through travel(), which
 * hides a layer and then lets an endless animation show and move it along the line at ipcY. The
 * kept parcel stays put, and the memory's cells only change their opacity.
 */
#include "OrvaneLayers/Examples/CartoonCargo.h"

#include "Core/MediaClock.h"
#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::ExampleCartoonDemo {

namespace {

/// Packs the cargo of one beat.
struct Packer {
    // The references must stay the first members, because the measures below are initialised from
    // them in the order of declaration.
    CALayer& parent;
    const CartoonLayout& layout;
    const Labels& label;

    const CGRect app = layout.appBox;
    const double worker = layout.workerSize;
    // In a band 1000 wide the app ends at 412 and the render server begins at 490, so the channel
    // of 78 allows a parcel of 101.4, unless 1.15 workers are less.
    const double width = std::min(1.3 * (layout.renderBox.minX() - app.maxX()), 1.15 * worker); // of a whole parcel
    const double height = 0.2 * app.height();
    // Just to the right of the main worker, but at least half a worker inside the app's edge.
    const CGPoint start{std::min(app.maxX() - 0.5 * worker, layout.mainWorker.minX() + 1.1 * worker), layout.ipcY};

    // The parcel is made at the origin; the caller has to place it.
    CALayerPtr addParcel(CGSize size, const QString& text, double font) const
    {
        constexpr CGColor tape = CGColor::rgb(0.75, 0.3, 0.2);
        auto parcel = addTo(parent, outlined(plainLayer({{}, size}, yellow, 8)));
        const CGRect bounds = parcel->bounds();
        const CGRect patch = bounds.inset(0.04 * size.width, 0.12 * size.height);
        // The patch added next covers the middle of this strip, so the tape shows only in the top
        // and bottom 12% of the height.
        parcel->addSublayer(plainLayer(bounds.inset(0.46 * size.width, 0), tape, 8));
        parcel->addSublayer(plainLayer(patch, yellow, 6));
        parcel->addSublayer(wrappedLabel(label, text, Face::bold, font, ink, patch));
        return parcel;
    }

    /// Into the arms of the animation thread, short of the plate on its chest.
    void send(const CALayerPtr& parcel, CGPoint from, const Journey& journey) const
    {
        // A position is a layer's centre, hence half the width. The plate begins at 0.30 of the
        // worker (0.08 for the body and 0.22 within it), so the parcel's right edge stops at 0.28.
        const double end = layout.animationWorker.minX() + 0.28 * worker - parcel->bounds().width() / 2;
        travel(*parcel, from, {end, layout.ipcY}, journey);
    }

    void addOnePackage() const
    {
        send(addParcel({width, height}, "0.2 + animation", std::clamp(0.26 * height, 13.0, 20.0)), start,
            {.duration = 3.2, .rest = 0.25});
    }

    /// In the free room to the right of the main thread.
    void addKeptParcel() const
    {
        // Straddles the app's right edge, from 8 points inside to 6 outside.
        const CGRect barrier{app.maxX() - 8, layout.ipcY - 0.15 * app.height(), 14, 0.3 * app.height()};
        const double left = layout.mainWorker.maxX() - 0.04 * worker;
        // Without a second worker the room ends at the barrier. The parcel is narrowed to what is
        // left.
        const double right = layout.hasAsyncWorker ? layout.asyncWorker.minX() + 0.04 * worker : barrier.minX() - 2;
        const auto parcel = addParcel({std::min(1.2 * width, right - left), height}, "transaction + animation",
            std::clamp(0.26 * height, 12.0, 19.0));
        parcel->setPosition({(left + right) / 2, layout.ipcY});
        parent.addSublayer(plainLayer(barrier, red, 4));
        addSign(parent, label, "stays in the app", layout.labelFont, lightRed,
            {left - 0.06 * worker, barrier.maxY(), right - left + 0.08 * worker, 1.4 * layout.labelFont});
    }

    void addSmallPackages() const
    {
        // Three delays of 0.8 s fill one journey of 2.4 s, so the parcels stay evenly spaced when
        // the first sets off again.
        for (int i = 0; const char* value : {"0.9", "0.6", "0.3"}) {
            send(addParcel({0.5 * worker, 0.8 * height}, value, std::clamp(0.3 * height, 14.0, 22.0)), start,
                {.duration = 2.4, .delay = 0.8 * i++, .rest = 0.12});
        }
    }

    void addNotice() const
    {
        send(addParcel({0.7 * worker, 0.55 * height}, "notice", std::clamp(0.24 * height, 12.0, 18.0)),
            {app.maxX() - 0.1 * width, layout.ipcY}, {.duration = 1.6, .rest = 0.15});
    }

    /// Above the workers' heads. Where it is too low for its title to stand over the cells, they share a row.
    void addSharedMemory() const
    {
        constexpr double lowestCell = 10;
        const double font = layout.labelFont;
        const double bottom = layout.mainWorker.maxY() + 6;
        // What remains between the worker's head and the app's heading, but never less than one
        // cell with a margin of 3 above and below.
        const double room = std::max(lowestCell + 6, app.maxY() - 1.8 * font - bottom - 4);
        const CGRect block{app.minX() + 0.08 * app.width(), bottom, 0.84 * app.width(), std::min(0.85 * height, room)};
        parent.addSublayer(outlined(plainLayer(block, CGColor::gray(0.2), 8), green));

        CGRect title{block.minX(), block.maxY() - 1.25 * font, block.width(), 1.1 * font};
        CGRect cells{block.minX() + 11, block.minY() + 7, block.width() - 22, block.height() - 1.4 * font - 7};
        // At font 20 the stacked form takes 35 points for title and margins, so a block lower than
        // 45 puts the title on the left and the cells on the right.
        if (cells.height() < lowestCell) {
            const CGRect inside = CGRect::around(block.center(), {block.width() - 16, block.height() - 4});
            title = column(inside, 0, 2, 6);
            cells = CGRect::around(column(inside, 1, 2, 6).center(), {title.width(), lowestCell});
        }
        addSign(parent, label, "SHARED MEMORY", 0.8 * font, green, title);
        addCells(cells);
    }

    /// They light up one after another, and go dark together.
    void addCells(const CGRect& row) const
    {
        constexpr int count = 5;
        constexpr double dark = 0.15;
        for (int i = 0; i < count; ++i) {
            // Cell i is fully lit at 0.14 i + 0.05 of the loop: the first at 0.05, the last at
            // 0.61. Key times must not decrease, so with this step more than seven cells would
            // pass the common end at 0.95.
            const auto cell = addTo(parent, plainLayer(column(row, i, count, 6), green, 5));
            cell->setOpacity(dark);
            cell->add(CAKeyframeAnimation{.keyPath = CALayer::opacityKey,
                          .values = {dark, dark, 1, 1, dark},
                          .keyTimes = {0, 0.14 * i, 0.14 * i + 0.05, 0.95, 1},
                          .timing = looping(2.4)},
                "fill");
        }
    }
};

}

// No default case, so that a compiler can warn when a new kind of cargo is not handled.
void addCargo(CALayer& parent, ExampleCargo cargo, const CartoonLayout& layout, const Labels& label)
{
    const Packer packer{parent, layout, label};
    switch (cargo) {
    case ExampleCargo::nothing:
        return;
    case ExampleCargo::onePackage:
        return packer.addOnePackage();
    case ExampleCargo::staysInApp:
        return packer.addKeptParcel();
    case ExampleCargo::smallPackages:
        return packer.addSmallPackages();
    case ExampleCargo::sharedMemoryAndNotices:
        packer.addSharedMemory();
        return packer.addNotice();
    }
}

void addFramePackets(CALayer& parent, const CartoonLayout& layout, const Labels& label)
{
    // Each packet travels for one turn and pauses for one, and the second starts a turn later.
    // They alternate in a cycle of 1.8 s, with the same rhythm on both wires.
    constexpr double turn = 0.9; // seconds; a wire is too short for two packets at once
    constexpr std::pair<const char*, double> packets[]{{"1.0", 1}, {"0.4", 0.61}};
    const double side = std::clamp(0.1 * layout.appBox.height(), 24.0, 34.0);
    // The ends are for the packet's centre: it starts touching the edge it leaves, and finally
    // overlaps the chip by 0.2 and the screen by 0.1 of its side.
    const std::pair<double, double> wires[]{
        {layout.animationWorker.maxX() + 0.5 * side, layout.chip.minX() - 0.3 * side},
        {layout.chip.maxX() + 0.5 * side, layout.screen.minX() - 0.4 * side},
    };
    for (const auto& [from, to] : wires) {
        for (int i = 0; const auto& [value, alpha] : packets) {
            const auto packet = addTo(parent, outlined(disc({}, side, orange.withAlpha(alpha)), orange, 3));
            addSign(*packet, label, value, 0.42 * side, white, packet->bounds());
            travel(*packet, {from, layout.ipcY}, {to, layout.ipcY},
                {.duration = turn, .delay = turn * i++, .rest = 0.1, .pause = turn});
        }
    }
}

void travel(CALayer& layer, CGPoint from, CGPoint to, const Journey& journey)
{
    layer.setPosition(from);
    layer.setOpacity(0);
    const auto through = [&](const KeyPath& path, std::vector<LayerValue> values) {
        // Shared key times make the fades happen while the layer stands still. They need `rest` to
        // be at most 0.95 to stay in order.
        return CAKeyframeAnimation{.keyPath = path,
            .values = std::move(values),
            .keyTimes = {0, 0.05, 1 - journey.rest, 1},
            .timing = {.duration = journey.duration}};
    };
    CAAnimationGroup group{
        .animations = {through(CALayer::positionKey, {from, from, to, to}), through(CALayer::opacityKey, {0, 1, 1, 0})},
        .timing = looping(journey.duration + journey.pause),
    };
    group.timing.beginTime = CACurrentMediaTime() + journey.delay;
    layer.add(group, "travel");
}

}
