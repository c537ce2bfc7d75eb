/*
 * Reads the command line and then measures, drives or shows an editor, in that order of
 * precedence. The arguments are parsed before the application exists, because they decide
 * environment variables that Qt reads as it starts; the options for the window are worked out
 * afterwards. Errors travel up as exceptions to `main`, which prints them and picks the exit
 * status.
 */
#include "Bench.h"
#include "Steps.h"

#include "BrovikCore/Desktop/Application.h"
#include "Core/Characters.h"
#include "Core/Files.h"
#include "Core/Memory.h"
#include "Views/Windows.h"

#include <QCommandLineParser>
#include <QFileInfo>
#include <cstdio>

using namespace BrovikKit;

namespace {

constexpr int sampleLines = 200;
constexpr int benchLines = 1'000'000;

void describe(QCommandLineParser& parser)
{
    parser.setApplicationDescription(
        "Shows, drives and measures BrovikKit's code editor. It saves nothing.\n\nSteps:\n" + stepsHelp().chopped(1));
    parser.addPositionalArgument("FILE", "A text in UTF-8.", "[FILE]");
    parser.addOptions({
        {"lines", "So many lines of sample code, in place of a file.", "N"},
        {"rows", "Shows the rows view, which takes any number of lines."},
        {"size", "Of the window, in points.", "WxH"},
        {"scale", "Pixels a point.", "N"},
        {"dark", "Light on dark."},
        {"wrap", "Wraps long lines."},
        {"read-only", "Nothing can be typed."},
        {"do", "Does a step without a display; any number of times.", "STEP"},
        {"bench", "Measures it beside QPlainTextEdit."},
    });
    parser.addHelpOption();
}

/// Byte for byte: a byte order mark stays.
QString readText(const QString& path)
{
    const QByteArray bytes = Platform::readFile(path);
    const auto text = Platform::decodeUtf8(bytes);
    if (!text)
        throw std::runtime_error((path + " is not UTF-8.").toStdString());
    return bytes.startsWith("\xEF\xBB\xBF") ? QChar(QChar::ByteOrderMark) + *text : *text;
}

int lineCount(const QCommandLineParser& parser, int usual)
{
    return parser.isSet("lines") ? numberIn(parser.value("lines"), 1) : usual;
}

Window::Options optionsFrom(const QCommandLineParser& parser)
{
    const QStringList files = parser.positionalArguments();
    // `isSet` counts as 1, so two files are refused, and so is a file along with --lines.
    if (files.size() + parser.isSet("lines") > 1)
        throw UsageError("It shows one text at a time.");
    // Zero means that the rows view shows a real text: --rows alone takes the file or 200 sample
    // lines, while --rows with --lines makes up that many.
    const int madeUpRows = parser.isSet("rows") ? lineCount(parser, 0) : 0;
    Window::Options options{
        .fileName = files.isEmpty() ? "sample.cpp" : QFileInfo(files.first()).fileName(),
        .showsRows = parser.isSet("rows"),
        .madeUpRows = madeUpRows,
        .wraps = parser.isSet("wrap"),
        .isReadOnly = parser.isSet("read-only"),
    };
    if (madeUpRows == 0)
        options.text = files.isEmpty() ? sampleCode(lineCount(parser, sampleLines)) : readText(files.first());
    if (const QString size = parser.value("size"); parser.isSet("size"))
        options.size = {numberIn(size.section('x', 0, 0), 1), numberIn(size.section('x', 1), 1)};
    return options;
}

int run(int& argc, char** argv)
{
    QCommandLineParser parser;
    describe(parser);
    // `parse` only reports errors; `process`, once the application exists, shows the help and
    // exits. That is why help counts below as needing no display.
    if (!parser.parse({argv, argv + argc}))
        throw UsageError(parser.errorText());
    const bool needsDisplay = !parser.isSet("do") && !parser.isSet("bench") && !parser.isSet("help");
    if (!needsDisplay)
        qputenv("QT_QPA_PLATFORM", "offscreen");
    else if (!Platform::hasDisplay())
        throw std::runtime_error("there is no display to show it on");
    if (parser.isSet("scale"))
        qputenv("QT_SCALE_FACTOR", QByteArray::number(numberIn(parser.value("scale"), 1)));

    const QApplication application(argc, argv);
    parser.process(application);
    // Without a display the palette is fixed, light unless --dark is given, so pictures do not
    // follow the desktop.
    if (parser.isSet("dark") || !needsDisplay) {
        const auto appearance = parser.isSet("dark") ? Studio::Appearance::dark : Studio::Appearance::light;
        QApplication::setPalette(Native::Application::palette(Studio::Palette::resolve(appearance, false)));
    } else {
        Native::Application::followDesktop();
    }
    if (parser.isSet("bench")) {
        runBench(lineCount(parser, benchLines));
        return 0;
    }
    if (parser.isSet("do")) {
        performSteps(optionsFrom(parser), parser.values("do"));
        return 0;
    }
    // Declared after the application, so it is destroyed before it, as Qt requires of widgets.
    const auto window = Window::make(optionsFrom(parser));
    Native::Window::present(*window);
    return QApplication::exec();
}

}

int main(int argc, char** argv)
{
    Platform::keepMemoryBetweenFrames();
    try {
        return run(argc, argv);
    } catch (const std::runtime_error& error) {
        std::fprintf(stderr, "brovik-editor: %s\n", error.what());
        // A `UsageError` is a runtime_error too, so one handler serves both: 2 for a wrong command
        // line or step, 1 for other failures, such as a file that is not UTF-8.
        return dynamic_cast<const UsageError*>(&error) ? 2 : 1;
    }
}
