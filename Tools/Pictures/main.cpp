// Draws the pictures folder that comes with the program. The build runs it.

#include "Core/Files.h"
#include "Stills.h"

#include <QCoreApplication>
#include <QDir>
#include <iostream>

using namespace Pictures;

namespace {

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

}

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList words = application.arguments().mid(1);
    if (words.size() != 1) {
        std::cerr << "Usage: orvane-pictures FOLDER\n";
        return 2;
    }
    try {
        Platform::makeFolder(words[0]);
        writeStills(words[0]);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "orvane-pictures: " << error.what() << '\n';
        return 1;
    }
}
