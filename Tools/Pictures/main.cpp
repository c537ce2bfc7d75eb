// Draws the pictures folder that comes with the program. The build runs it.

#include "Clips.h"
#include "Core/Files.h"
#include "Core/Memory.h"
#include "Media/VideoCodecs.h"
#include "Stills.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QDir>
#include <future>
#include <iostream>

using namespace Pictures;

namespace {

// The ending of a name also picks the encoding in writeStills: ".jpg" gives a JPEG, anything else
// a PNG.
const std::pair<QString, CGImage (*)()> stills[]{
    {"ev-macpaint.png", paintProgram},
    {"sp-system11.png", firstDesktop},
    {"sp-nextstep33.png", greyDesktop},
    {"sp-acrobat10.png", documentReader},
    {"sp-expose.png", spreadWindows},
    {"sp-coverflow.png", tiltedCovers},
    {"sp-iphoneos1.png", glossyTiles},
    {"sp-ios7.jpg", flatTiles},
    {"sp-liquidglass.jpg", glassCapsules},
    {"shared-memory-bytes.png", sharedMemoryLegend},
    {"message-72.png", shortMessageLegend},
    {"message-84.png", longMessageLegend},
};

void writeStills(const QDir& folder)
{
    for (const auto& [name, draw] : stills)
        Platform::writeFile(folder.filePath(name), name.endsWith(".jpg") ? draw().jpeg(0.93) : draw().png());
}

void writeClip(const QDir& folder, const Sketch& sketch, bool isRough)
{
    const Platform::VideoCodecs* const codecs = Platform::VideoCodecs::shared();
    if (!codecs)
        throw std::runtime_error("the clips cannot be encoded");
    const int rate = isRough ? 5 : sketch.framesPerSecond;
    // The clip is encoded in memory and reaches the folder only after the writer has finished, so
    // an exception on the way leaves no half-written file from this run.
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    const auto writer = codecs->writer(
        file, {.size = QSizeF(sketch.size * sketch.scale).toSize(), .framesPerSecond = rate, .isFrugal = true});
    // Frame times start at 0 and stop one step short of the end: 3 seconds at 60 frames are frames
    // 0 to 179, the last at about 2.98 seconds, and 15 frames if rough. Without the cast, a
    // division of integers would give whole seconds only.
    for (int frame = 0; frame < sketch.seconds * rate; ++frame) {
        const auto draw = [&](Pen& pen) { sketch.draw(pen, double(frame) / rate); };
        writer->append(Pen::picture(sketch.size, draw, sketch.scale).pixels(), frame);
    }
    writer->finish();
    Platform::writeFile(folder.filePath(sketch.file), file.data());
}

void writeClips(const QDir& folder, bool isRough)
{
    std::vector<std::future<void>> clips;
    for (const auto& sketches : {appSketches(), threadSketches()}) {
        // Each clip gets a task of its own, with its own copy of the sketch, as the lists are gone
        // after the loop. The QDir is built anew from the path because copies of a QDir share
        // their data.
        for (const Sketch& sketch : sketches)
            clips.push_back(std::async(std::launch::async, writeClip, QDir(folder.path()), sketch, isRough));
    }
    // Waits for the clips in order and rethrows the first exception met. The futures left over
    // then wait for their tasks as they are destroyed, so no task outlives this function.
    std::ranges::for_each(clips, &std::future<void>::get);
}

}

int main(int argc, char** argv)
{
    Platform::keepMemoryBetweenFrames();
    const QCoreApplication application(argc, argv);
    QStringList words = application.arguments().mid(1);
    // Takes out one "--rough", wherever it stands; what remains must be the folder alone.
    const bool isRough = words.removeOne("--rough");
    if (words.size() != 1) {
        std::cerr << "Usage: orvane-pictures FOLDER [--rough]\n    --rough makes clips of few frames, and so is done "
                     "sooner\n";
        return 2;
    }
    try {
        Platform::makeFolder(words[0]);
        writeStills(words[0]);
        // Comes after the stills, which are therefore already in the folder if a clip fails.
        // Exceptions from the clips' threads arrive here through their futures and end in exit
        // code 1.
        writeClips(words[0], isRough);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "orvane-pictures: " << error.what() << '\n';
        return 1;
    }
}
