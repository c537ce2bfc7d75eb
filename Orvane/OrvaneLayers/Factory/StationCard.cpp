/*
 * Builds the card of one station: a background with a border in the processor's colour and two
 * wrapped texts on it, placed as shares of the card's height. The caller gets the finished layer
 * and has to add it somewhere itself.
 */
#include "OrvaneLayers/Factory/StationCard.h"

#include "OrvaneLayers/Kit/Fitting.h"

namespace Orvane::FactoryLayers {

namespace {

CGColor colorOf(FactoryModel::Processor processor, const Palette& palette)
{
    switch (processor) {
    case FactoryModel::Processor::cpu:
        return palette.cpu;
    case FactoryModel::Processor::gpu:
        return palette.gpu;
    case FactoryModel::Processor::displayHardware:
        return palette.display;
    case FactoryModel::Processor::notStated:
        // Falls through to the neutral colour that the processor's text also has.
        break;
    }
    return palette.secondary;
}

}

QString processorLabel(const FactoryModel::Station& station)
{
    // An open status wins over the processor that the station names.
    return station.status == FactoryModel::Status::open ? "processor: not stated" : label(station.processor);
}

CALayerPtr makeStationCard(
    const FactoryModel::Station& station, const Palette& palette, const CGRect& frame, double scale, double textScale)
{
    auto card = plainLayer(frame, palette.background, 8);
    card->setBorder(2, colorOf(station.processor, palette));
    // Long texts take a second line: on one they would be too small for a hall.
    const auto addText = [&](const QString& text, const QString& font, double size, const CGColor& color, CGRect room) {
        card->addSublayer(wrappedLabel({scale}, text, font, size, color, room));
    };
    const auto [width, height] = frame.size;
    // The y axis points up. At a height of 50 the title spans 22 to 46, and the processor 3 to 20.
    addText(station.title, Face::helveticaBold, 15.5 * textScale, palette.ink,
        {4, 0.44 * height, width - 8, 0.48 * height});
    addText(processorLabel(station), Face::helvetica, 12 * textScale, palette.secondary,
        {4, 0.06 * height, width - 8, 0.34 * height});
    return card;
}

}
