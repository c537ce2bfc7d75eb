/*
 * Scans the files named on the command line and prints a line of figures for each. Every file is
 * read and split first, and only the construction of its Document is timed. A file that fails is
 * reported, and the others still get their turn.
 */
#include "BrovikSyntax/Catalog.h"
#include "BrovikSyntax/Document.h"
#include "Core/Characters.h"
#include "Core/Files.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <chrono>
#include <cstdio>

using namespace BrovikKit::Syntax;

static QStringList readLines(const QString& path)
{
    const auto text = Platform::decodeUtf8(Platform::readFile(path));
    if (!text)
        throw std::runtime_error((path + QStringLiteral(" is not UTF-8.")).toStdString());
    // Text that ends with a line break gives an empty last line: "a\nb\n" makes three. Cutting the
    // '\r' lets both kinds of line ending scan alike.
    QStringList lines = text->split(u'\n');
    for (QString& line : lines) {
        if (line.endsWith(u'\r'))
            line.chop(1);
    }
    return lines;
}

/// Scans a file, and prints how much there is in it and how long that took, without reading it.
static void measure(const QString& path)
{
    const QStringList lines = readLines(path);
    const Catalog::Entry entry = Catalog::entryForFileName(QFileInfo(path).fileName());

    const auto start = std::chrono::steady_clock::now();
    const Document document(entry.language, lines);
    const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;

    // Counted after the clock has stopped, so it adds nothing to the time.
    std::size_t runs = 0;
    for (qint64 i = 0; i < document.lineCount(); ++i)
        runs += document.lineAt(i)->runs.size();
    std::printf("%s (%s): %lld lines, %zu runs, %.4f s\n", qPrintable(path), qPrintable(entry.title),
        static_cast<long long>(document.lineCount()), runs, time.count());
}

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList paths = QCoreApplication::arguments().sliced(1);
    if (paths.isEmpty()) {
        std::fputs("brovik-highlight FILE ...  scans files as an editor does: lines, runs, and seconds\n", stderr);
        return 2;
    }
    int code = 0;
    // Problems of the catalog are only printed and leave the exit code alone.
    for (const QString& problem : Catalog::problems())
        std::fprintf(stderr, "%s\n", qPrintable(problem));
    for (const QString& path : paths) {
        try {
            measure(path);
        } catch (const std::runtime_error& error) {
            std::fprintf(stderr, "%s\n", error.what());
            // Stays 1 even if later files succeed.
            code = 1;
        }
    }
    return code;
}
