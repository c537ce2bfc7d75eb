// Searches the text files of a folder and prints what it finds while it goes on.

#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/Search/PanelBars.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QFileInfo>
#include <iostream>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;

namespace {

enum ExitCode { found = 0, nothingFound = 1, notSearched = 2 };

/// A row for each folder, file and line with matches.
QString printed(const Outline& outline, const Outline::RowId& id)
{
    const Outline::Row row = outline.makeRow(id);
    const QString indent(2 * row.depth, u' ');
    switch (id.kind) {
    case Outline::RowId::Kind::folder:
        return indent + row.title + QStringLiteral("/\n");
    case Outline::RowId::Kind::file:
        return indent + row.title + u'\n';
    case Outline::RowId::Kind::match:
        break;
    }
    const QList<Hit>& hits = outline.files()[id.index].hits;
    const bool isKnown = id.hit > 0 && hits[id.hit - 1].line == hits[id.hit].line;
    return isKnown ? QString() : indent + QString::number(row.detail) + QStringLiteral(": ") + row.title + u'\n';
}

/// Carries out a search of the panel, and prints its outline as it grows.
void run(Panel& panel, const Effect::StartSearch& start, const QString& folder)
{
    Slices slices(Walker({std::make_shared<DiskSystem>(folder)}, panel.searchOptions()), Finder(start.query), 4096);
    qsizetype rows = 0;
    while (const std::optional<Event> event = slices.next().result()) {
        panel.receive(start.number, *event);
        QString text;
        for (; rows < panel.outline.rows().size(); ++rows)
            text += printed(panel.outline, panel.outline.rows()[rows]);
        std::cout << text.toStdString() << std::flush;
    }
}

}

int main(int count, char** words)
{
    QCoreApplication application(count, words);
    QCommandLineParser parser;
    parser.setApplicationDescription("Searches the text files of a folder.");
    parser.addHelpOption();
    const QCommandLineOption regex("regex", "TEXT is a regular expression."),
        wildcard("wildcard", "In TEXT, * is any run of characters in a line, and ? any one."),
        exactCase("case", "Tell capital letters from small ones."),
        wordStart("word-start", "Matches begin where a word does."),
        wordEnd("word-end", "Matches end where a word does."), all("all", "Search ignored and hidden files, too."),
        include("include", "Search only files that match this line of an ignore file.", "PATTERN"),
        exclude("exclude", "Leave out what matches this line of an ignore file.", "PATTERN");
    parser.addOptions({regex, wildcard, exactCase, wordStart, wordEnd, all, include, exclude});
    parser.addPositionalArgument("TEXT", "What to look for.");
    parser.addPositionalArgument("FOLDER", "Where.");
    parser.process(application);
    const QStringList arguments = parser.positionalArguments();
    const auto refuse = [](const QString& why) {
        std::cerr << why.toStdString() << '\n';
        return notSearched;
    };
    if (arguments.size() != 2 || arguments[0].isEmpty())
        return refuse("Say what to look for, and in which folder; --help tells more.");
    if (!QFileInfo(arguments[1]).isDir())
        return refuse(QStringLiteral("“%1” is no folder.").arg(arguments[1]));

    const Query query{
        .pattern = arguments[0],
        .mode = parser.isSet(regex)  ? Query::Mode::regularExpression
            : parser.isSet(wildcard) ? Query::Mode::wildcard
                                     : Query::Mode::literal,
        .isCaseSensitive = parser.isSet(exactCase),
        .matchesAtWordStart = parser.isSet(wordStart),
        .matchesAtWordEnd = parser.isSet(wordEnd),
    };
    Panel panel(Bar{query});
    if (const auto problem = panel.problem())
        return refuse(problem->message());
    panel.includeText = parser.values(include).join(u'\n');
    panel.excludeText = parser.values(exclude).join(u'\n');
    if (parser.isSet(all))
        panel.handle(Command::includeIgnored);
    for (const AnyEffect& effect : panel.handle(Command::search)) {
        if (const auto* start = std::get_if<Effect::StartSearch>(&effect))
            run(panel, *start, arguments[1]);
    }
    std::cerr << status(panel).toStdString() << '\n';
    return panel.outline.matchCount() ? found : nothingFound;
}
