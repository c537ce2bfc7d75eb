/*
 * Draws the sample sheet as it stands 3.3 seconds after its first commit, on a clock moved by hand
 * rather than by real time, and saves it as a PNG.
 */
#include "Command.h"

#include "Core/MediaClock.h"
#include "Layers/LayerTree.h"
#include "Samples/SampleSheet.h"

using namespace Platform;

void samplesCommand(const QStringList& arguments)
{
    QCommandLineParser parser;
    readArguments(parser, arguments, 1, 1);
    const auto clock = std::make_shared<HandClock>();
    const ClockScope scope(clock);
    const CALayerPtr sheet = makeSampleSheet();
    LayerTree tree(sheet, sheet->bounds().size, 2);
    tree.commit();
    clock->advance(3.3);
    savePicture(tree.picture(), parser.positionalArguments().first());
}
