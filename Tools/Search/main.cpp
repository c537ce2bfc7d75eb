// Searches the text files of a folder and prints what it finds while it goes on.

#include "BrovikFolder/DiskSystem.h"
#include "BrovikFolder/Search/PanelBars.h"

#include <QCommandLineParser>
#include <QCoreApplication>
#include <QFileInfo>
#include <QStringEncoder>
#include <iostream>
#include <malloc.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;

namespace {

// The exit codes of the program, which let a script tell a search without matches from one that
// was refused.
enum ExitCode { found = 0, nothingFound = 1, notSearched = 2 };

/// Prints a row for each folder, file and line with matches. There may be millions, so it takes them from the nodes of
/// the outline: `makeRow` would put each into a sentence.
class Printer {
public:
    // Goes on from the first row not yet printed. This relies on the outline adding rows only at
    // its end: a row put in before m_rows would not be printed, and one already printed would come
    // again.
    void printNewRows(const Outline& outline)
    {
        for (; m_rows < outline.rowCount(); ++m_rows)
            add(outline, outline.rows()[m_rows]);
        flush();
    }

private:
    void add(const Outline& outline, const Outline::RowId& id)
    {
        if (id.kind == Outline::RowId::Kind::folder) {
            const Outline::FolderNode& folder = outline.folders()[id.index];
            return addLine(folder.depth, {}, folder.name + u'/');
        }
        const Outline::FileNode& file = outline.files()[id.index];
        if (!id.isMatch())
            return addLine(file.chain.size(), {}, file.path.last());
        const Hit& hit = file.hits[id.hit];
        // Matches in the same line share one printed line. Only the previous hit is compared, so
        // hits of a line must be neighbours: hits with line values 4, 4 and 9 print "5: " and "10:
        // " once each, as lines are counted from 0. The test for hit 0 comes first because it has
        // no predecessor.
        if (id.hit == 0 || file.hits[id.hit - 1].line != hit.line)
            addLine(file.chain.size() + 1, std::to_string(hit.line + 1) + ": ", hit.lineText);
    }

    void addLine(qsizetype depth, const std::string& label, QStringView title)
    {
        constexpr std::size_t enough = 60'000;
        // Indents by two spaces a level and remembers where the title begins. With an empty
        // buffer, depth 3 and the label "5: ", start is 9.
        const std::size_t start = m_bytes.append(2 * depth, ' ').append(label).size();
        // Makes room for the longest the title can become in UTF-8, encodes straight into the
        // buffer, then cuts off what was not used. "café" after a start of 9 ends at 14, since é
        // takes two bytes. The data pointer is fetched only after the first resize, which may move
        // the buffer.
        m_bytes.resize(start + m_encoder.requiredSpace(title.size()));
        m_bytes.resize(m_encoder.appendToBuffer(m_bytes.data() + start, title) - m_bytes.data());
        m_bytes += '\n';
        // Collects many rows for one write, yet keeps the buffer from growing with the number of
        // matches in a slice. The rest goes out at the end of printNewRows.
        if (m_bytes.size() > enough)
            flush();
    }

    void flush()
    {
        std::cout << m_bytes << std::flush;
        m_bytes.clear();
    }

    int m_rows = 0;
    std::string m_bytes;
    QStringEncoder m_encoder{QStringEncoder::Utf8};
};

/// Carries out a search of the panel, and prints its outline as it grows.
void run(Panel& panel, const Effect::StartSearch& start, const QString& folder)
{
    Slices slices(Walker({std::make_shared<DiskSystem>(folder)}, panel.searchOptions()), Finder(start.query), 4096);
    Printer printer;
    auto coming = slices.next();
    // An empty result ends the search. The event is an object of its own, so `coming` can be
    // replaced while it is still in use, and the search stays at most one slice ahead of the
    // printing.
    while (const std::optional<Event> event = coming.result()) {
        coming = slices.next(); // is searched while this one is printed
        panel.receive(start.number, *event);
        printer.printNewRows(panel.outline);
    }
}

}

int main(int count, char** words)
{
    mallopt(M_TOP_PAD, 16 << 20); // or each thread asks the system for the memory of its hits page by page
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
    // Ends the program by itself for --help and for options it does not know, so the code below
    // sees only known ones.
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

    // If both --regex and --wildcard are given, the regular expression wins; with neither, TEXT is
    // taken literally.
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
    // Asked before anything is searched, so that a query the panel objects to gives exit code 2
    // and not the 1 of a search without matches.
    if (const auto problem = panel.problem())
        return refuse(problem->message());
    // Each use of the option becomes a line of its own: --include "*.h" --include "*.cpp" gives
    // two lines. These texts and --all must be set before the search command, as run takes the
    // search options from the panel.
    panel.includeText = parser.values(include).join(u'\n');
    panel.excludeText = parser.values(exclude).join(u'\n');
    if (parser.isSet(all))
        panel.handle(Command::includeIgnored);
    // The panel does not search by itself but returns effects, of which only the start of a search
    // is carried out here. run feeds the events back into the same panel, so its status and match
    // count below are those of the finished search.
    for (const AnyEffect& effect : panel.handle(Command::search)) {
        if (const auto* start = std::get_if<Effect::StartSearch>(&effect))
            run(panel, *start, arguments[1]);
    }
    // Goes to the error stream, as refusals do, so that the standard output holds nothing but
    // rows.
    std::cerr << status(panel).toStdString() << '\n';
    return panel.outline.matchCount() ? found : nothingFound;
}
