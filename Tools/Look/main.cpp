// Looks at what the program draws, and measures how fast it does.

#include "Command.h"
#include "Core/Memory.h"
#include "Views/Windows.h"

#include <QApplication>
#include <QImage>
#include <QTemporaryDir>
#include <iostream>

namespace {

// One row of the table that serves both the help text and the lookup. A row that leaves out
// needsDisplay is run off screen.
struct Command {
    const char* name;
    const char* words; ///< what follows it
    const char* purpose;
    void (*run)(const QStringList&);
    bool needsDisplay = false;
};

// Room has three rows so that the help can show its three forms. The lookup stops at the first of
// them, so all three must keep the same function and the same needsDisplay.
constexpr Command commands[] = {
    {"samples", "FILE.png", "a sheet with a cell for each rule of the layer engine", samplesCommand},
    {"show", "", "the same sheet in a window, alive; Escape closes it", showCommand, true},
    {"symbols", "FILE.png [--scale N]", "all symbols at 16 and 32 points, light and dark", symbolsCommand},
    {"list", "", "all slides: INDEX ID STEPS", listCommand},
    {"still", "ID FILE.png [--step K] [--after SECONDS] [--size WxH] [--scale N] [--assets DIR]",
        "one moment of a slide", stillCommand},
    {"sheet", "ID FILE.png [--step K --moments 0.2,0.5,1]", "all steps of a slide, or several moments of one",
        sheetCommand},
    {"tree", "ID [--step K]", "the layers of a slide as text", treeCommand},
    {"frames", "[ID …] [--size WxH] [--seconds S]",
        "in milliseconds: ID, MEDIAN P95 WORST of its frames, the processor time of a FRAME and of BUILDING it",
        framesCommand},
    {"film", "ID FILE.gif|FILE.mp4 [--fps N] [--seconds S] [--size WxH] [--crop demo|slide] [--assets DIR]",
        "a slide as a film, S seconds for each step", filmCommand},
    {"pdf", "slides|notes|notes-with-sources FILE.pdf [--assets DIR]", "the talk as a document", pdfCommand},
    {"room", "still FILE.png [--focus ID] [--after S] [--at S] [--tap X,Y] [--portrait STYLE] [--size WxH] [--scale N]",
        "one moment of the room: --at counts from its opening, --after from the focus", roomCommand},
    {"room", "sheet FILE.png [--focus ID --moments 0.1,0.4,1]", "all its pieces in focus, or several moments of one",
        roomCommand},
    {"room", "frames [--size WxH]",
        "its frames at rest, moving and zoomed, in milliseconds: MEDIAN P95 WORST, and the processor time of one",
        roomCommand},
};

void printUsage(std::ostream& out)
{
    out << "Usage: orvane-look COMMAND …\n";
    // The first character of the words is zero when there are none, which saves a trailing space.
    for (const Command& command : commands)
        out << "  " << command.name << (*command.words ? " " : "") << command.words << "\n      " << command.purpose
            << '\n';
}

// Gives a reference into the constant table, so it stays valid for the whole run. An empty name,
// as from a call without arguments, gets a message of its own.
const Command& commandNamed(const QString& name)
{
    for (const Command& command : commands) {
        if (name == command.name)
            return command;
    }
    throw UsageError(name.isEmpty() ? "say what to do; --help lists the commands"
                                    : "there is no command \"" + name + "\"; --help lists them");
}

void chooseDisplay(const Command& command)
{
    // Qt reads this variable while QApplication is being made, so the choice must come first. It
    // replaces a value that was already set.
    if (!command.needsDisplay)
        qputenv("QT_QPA_PLATFORM", "offscreen");
    else if (!Platform::hasDisplay())
        throw UsageError("there is no display to show it on");
}

}

// Options must be added to the parser before this call. Afterwards the parser holds between
// `least` and `most` positional arguments, so callers may index up to `least` without checking.
void readArguments(QCommandLineParser& parser, const QStringList& arguments, int least, int most)
{
    // parse() takes the first entry for the program's name, so one is put in front; without it the
    // first real argument would be lost.
    if (!parser.parse(QStringList("orvane-look") + arguments))
        throw UsageError(parser.errorText());
    const int count = parser.positionalArguments().size();
    if (count < least)
        throw UsageError("something is missing; --help shows what");
    // Counting from 0, the entry at `most` is the first one too many: with 1 allowed, "a b" names
    // b.
    if (count > most)
        throw UsageError("\"" + parser.positionalArguments().at(most) + "\" is too much");
}

void savePicture(const QImage& picture, const QString& path)
{
    // The format is named so that it does not depend on the ending of the path.
    if (!picture.save(path, "PNG"))
        throw UsageError("cannot write " + path);
}

int main(int argc, char** argv)
{
    Platform::keepMemoryBetweenFrames();
    // Read from argv directly, because the command decides the display and that must be settled
    // before QApplication exists.
    const QString name = QString::fromLocal8Bit(argc > 1 ? argv[1] : "");
    // Help is answered before any display is looked for, so it also works without one.
    if (name == "--help" || name == "-h") {
        printUsage(std::cout);
        return 0;
    }
    // Declared outside the try block, so the folder outlives the application made inside it and is
    // removed when main ends.
    QTemporaryDir runtime; // Qt complains when a session has none
    if (qEnvironmentVariableIsEmpty("XDG_RUNTIME_DIR"))
        qputenv("XDG_RUNTIME_DIR", runtime.path().toUtf8());
    try {
        const Command& command = commandNamed(name);
        chooseDisplay(command);
        const QApplication application(argc, argv);
        // The first two entries are the program and the command's name; the command gets only what
        // follows them.
        command.run(application.arguments().mid(2));
        return 0;
    } catch (const UsageError& error) {
        // A UsageError from the lookup, the display check or the command itself ends here as one
        // line and exit status 2.
        std::cerr << "orvane-look: " << error.what() << '\n';
        return 2;
    }
}
