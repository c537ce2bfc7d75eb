/*
 * Builds the list of languages once, from JSON files and two built-in entries, and finds entries
 * by id or file name. A file is parsed and decoded into a `File`, whose makeEntry creates the
 * scanner and the fold provider; the built-in entries are then added and the whole is sorted by
 * title. A file that fails becomes a sentence in the problems, and the others still load. Lookups
 * fall back to plain text, so they have a result for whatever is asked.
 */
#include "BrovikSyntax/Catalog.h"

#include "BrovikSyntax/Folding/Braces.h"
#include "BrovikSyntax/Folding/TextFolding.h"
#include "BrovikSyntax/Languages/Markdown.h"
#include "BrovikSyntax/Languages/SwiftLanguage.h"
#include "BrovikSyntax/Languages/YAML.h"
#include "Core/Bundle.h"
#include "Core/Characters.h"
#include "Core/Files.h"

#include <QDir>

/// Qt wants this outside of every namespace. Without it the linker leaves the languages out.
static void linkResources()
{
    Q_INIT_RESOURCE(BrovikSyntax);
}

namespace BrovikKit::Syntax::Catalog {

using Platform::canonicallyEqual;

static const Folder& loadedFolder()
{
    // Set up on the first call and kept, so entries() and problems() speak of the same single
    // reading. The resources have to be registered before the folder is looked up.
    static const Folder folder = [] {
        linkResources();
        const QString path = Platform::findResource(QStringLiteral("BrovikSyntax/Languages"));
        // A missing folder is only a problem to report; the catalogue then still holds Swift and
        // plain text.
        if (path.isEmpty())
            return Folder{{}, {QStringLiteral("the Languages folder is not in the package's resources")}};
        return loadFolder(path);
    }();
    return folder;
}

const std::vector<Entry>& entries()
{
    static const std::vector<Entry> all = withBuiltIns(loadedFolder().entries);
    return all;
}

const QStringList& problems()
{
    return loadedFolder().problems;
}

const Entry& plain()
{
    // Takes the same way through makeEntry as a language file does, but without JSON, so it is
    // there even if no file can be read.
    static const Entry entry = File{
        .id = QStringLiteral("plain"),
        .title = QStringLiteral("Plain Text"),
        .endings = {QStringLiteral("txt"), QStringLiteral("text"), QStringLiteral("log")},
        .colorsNumbers = false,
        .folds = Folds::indentation,
        .prose = true,
    }.makeEntry();
    return entry;
}

const Entry& entryForId(const QString& id)
{
    return entryForId(entries(), id);
}

const Entry& entryForFileName(const QString& name)
{
    return entryForFileName(entries(), name);
}

Folding::ProviderPtr makeProvider(Folds folds)
{
    constexpr qint64 tabWidth = 4;
    switch (folds) {
    // Leaves the switch for the return at the end, which gives the provider for curly braces.
    case Folds::braces:
        break;
    case Folds::indentation:
        return std::make_shared<Folding::Indentation>(tabWidth, false);
    case Folds::python:
        return std::make_shared<Folding::Indentation>(tabWidth, true);
    case Folds::markdown:
        return std::make_shared<Folding::Markdown>();
    case Folds::sections:
        return std::make_shared<Folding::Sections>();
    }
    return std::make_shared<Folding::Braces>(Folding::Braces::curly);
}

/// Small, in capitals, and with a capital at the beginning of each word.
static QStringList spellings(const QString& keyword)
{
    // Starting from lower case makes the spelling in the file irrelevant: "End IF" gives "end if",
    // "END IF" and "End If".
    const QString lower = keyword.toLower();
    QString capitalized;
    for (const QChar unit : lower)
        capitalized += capitalized.isEmpty() || capitalized.back().isSpace() ? unit.toUpper() : unit;
    return {lower, keyword.toUpper(), capitalized};
}

static RuleLanguage makeRuleLanguage(const File& file)
{
    Rules rules{
        .name = file.title,
        .lineComments = file.lineComments,
        .colorsNumbers = file.colorsNumbers,
        .isProse = file.prose.value_or(false),
    };
    if (file.blockComment) {
        rules.blockCommentOpen = file.blockComment->open;
        rules.blockCommentClose = file.blockComment->close;
    }
    // Takes the whole first composed character, which may be more than one UTF-16 unit; a plain
    // first(1) could split it.
    for (const QString& quote : file.quotes)
        rules.quotes += quote.first(Platform::composedRange(quote, 0).length);
    for (const QString& keyword : file.keywords)
        rules.keywords += file.anyCase ? spellings(keyword) : QStringList{keyword};
    return RuleLanguage(std::move(rules));
}

static LanguagePtr makeLanguage(const File& file)
{
    switch (file.scanner) {
    case Scanner::rules:
        break;
    // This scanner gets nothing from the file, so comments, quotes and keywords given there have
    // no effect; YAML does receive them.
    case Scanner::markdown:
        return std::make_shared<Markdown>();
    case Scanner::yaml:
        return std::make_shared<YAML>(makeRuleLanguage(file));
    }
    return std::make_shared<RuleLanguage>(makeRuleLanguage(file));
}

Entry File::makeEntry() const
{
    // Filled by position, so the order must follow the fields of `Entry`. The id and the title
    // have the same type, and swapping them would still compile.
    return {id, title, endings, fileNames, makeLanguage(*this), makeProvider(folds)};
}

static void decode(const Platform::JsonDecoder& json, BlockComment& comment)
{
    comment.open = json.required<QString>(QStringLiteral("open"));
    comment.close = json.required<QString>(QStringLiteral("close"));
}

void decode(const Platform::JsonDecoder& json, File& file)
{
    // Hands in the field's present value as the fallback, so the defaults written in `File` apply
    // to keys that are absent.
    const auto read = [&json](const char* key, auto& field) { field = json.value(QString::fromLatin1(key), field); };
    file.id = json.required<QString>(QStringLiteral("id"));
    file.title = json.required<QString>(QStringLiteral("title"));
    read("endings", file.endings);
    read("fileNames", file.fileNames);
    read("lineComments", file.lineComments);
    read("blockComment", file.blockComment);
    read("quotes", file.quotes);
    read("keywords", file.keywords);
    read("anyCase", file.anyCase);
    read("colorsNumbers", file.colorsNumbers);
    read("folds", file.folds);
    read("prose", file.prose);
    read("scanner", file.scanner);
}

Platform::JsonValue encode(const File& file)
{
    // The keys must stay the same as in decode. Defaults are written out too; only a block comment
    // or a prose setting that is not set is left out, which keeps "not set" apart from false.
    Platform::JsonValue::Object members;
    const auto write = [&members](const char* key, const Platform::JsonValue& value) {
        members.emplace_back(QString::fromLatin1(key), value);
    };
    const auto list = [](const QStringList& texts) { return Platform::JsonValue::Array(texts.begin(), texts.end()); };
    write("id", file.id);
    write("title", file.title);
    write("endings", list(file.endings));
    write("fileNames", list(file.fileNames));
    write("lineComments", list(file.lineComments));
    if (const auto& comment = file.blockComment) {
        write("blockComment",
            Platform::JsonValue::Object{
                {QStringLiteral("open"), comment->open}, {QStringLiteral("close"), comment->close}});
    }
    write("quotes", list(file.quotes));
    write("keywords", list(file.keywords));
    write("anyCase", file.anyCase);
    write("colorsNumbers", file.colorsNumbers);
    write("folds", Platform::rawValue(file.folds));
    if (file.prose)
        write("prose", *file.prose);
    write("scanner", Platform::rawValue(file.scanner));
    return members;
}

Entry loadEntry(const QString& path)
{
    // Failures to read, parse or decode are not caught here; loadFolder turns them into problems.
    return Platform::decodeJson<File>(Platform::parseJson(Platform::readFile(path))).makeEntry();
}

Folder loadFolder(const QString& path)
{
    const QDir files(path);
    if (!files.isReadable()) {
        const QString reason
            = files.exists() ? QStringLiteral("it may not be read") : QStringLiteral("it is not there");
        return {{}, {QStringLiteral("the Languages folder cannot be listed: ") + reason}};
    }
    const QString ending = QStringLiteral(".json");
    // Hidden and system entries are asked for as well, since QDir would otherwise pass over them
    // silently.
    QStringList names = files.entryList(QDir::AllEntries | QDir::Hidden | QDir::System, QDir::Unsorted);
    // A file called just ".json" is dropped, as nothing is left of its name to be an id.
    names.removeIf([&](const QString& name) { return !name.endsWith(ending) || name == ending; });
    // The listing comes unsorted, so this gives entries and problems an order that does not depend
    // on the file system.
    std::sort(names.begin(), names.end(), Platform::CanonicalLess());

    Folder folder;
    for (const QString& name : names) {
        try {
            Entry entry = loadEntry(path + u'/' + name);
            // "ruby.json" has to contain the id "ruby", or its entry is left out and reported.
            // Canonical comparison lets composed and decomposed accents match, as some file
            // systems change the form of a name.
            if (canonicallyEqual(entry.id + ending, name))
                folder.entries.push_back(std::move(entry));
            else
                folder.problems += name + QStringLiteral(": its id is ") + entry.id;
        } catch (const std::runtime_error& failure) {
            folder.problems += name + QStringLiteral(": ") + QString::fromUtf8(failure.what());
        }
    }
    return folder;
}

std::vector<Entry> withBuiltIns(std::vector<Entry> entries)
{
    // Makes room for the built-in entry, so that a file with this id cannot stand beside it.
    std::erase_if(entries, [](const Entry& entry) { return entry.id == u"plain"; });
    entries.push_back({
        .id = QStringLiteral("swift"),
        .title = QStringLiteral("Swift"),
        .endings = {QStringLiteral("swift")},
        .language = std::make_shared<SwiftLanguage>(),
        .foldProvider = makeProvider(Folds::braces),
    });
    entries.push_back(plain());
    // Entries whose titles compare equal keep their order, the loaded ones ahead of the built-in
    // ones.
    std::stable_sort(entries.begin(), entries.end(),
        [](const Entry& a, const Entry& b) { return Platform::compareNaturally(a.title, b.title) < 0; });
    return entries;
}

static bool holds(const QStringList& texts, const QString& text)
{
    return std::any_of(texts.begin(), texts.end(), [&](const QString& other) { return canonicallyEqual(other, text); });
}

const Entry& entryForId(const std::vector<Entry>& entries, const QString& id)
{
    // The result refers into the given vector, or to the lasting plain entry, so the vector must
    // outlive its use and stay unchanged.
    const auto found = std::find_if(
        entries.begin(), entries.end(), [&](const Entry& entry) { return canonicallyEqual(entry.id, id); });
    return found == entries.end() ? plain() : *found;
}

const Entry& entryForFileName(const std::vector<Entry>& entries, const QString& name)
{
    // Only the name is put in lower case, so the lists in the entries must be in lower case
    // already. Folders are not stripped from it.
    const QString lower = name.toLower();
    // Goes through all entries before any ending is tried, so an ending in an earlier entry cannot
    // beat a whole name in a later one.
    for (const Entry& entry : entries) {
        if (holds(entry.fileNames, lower))
            return entry;
    }
    const qsizetype dot = lower.lastIndexOf(u'.');
    // Covers names without a dot, where the index is -1, and those whose only dot comes first:
    // ".json" has no ending here.
    if (dot <= 0)
        return plain();
    // Only what follows the last dot counts: "Notes.old.TXT" is looked up as "txt". If several
    // entries list the ending, the first in the vector wins.
    for (const Entry& entry : entries) {
        if (holds(entry.endings, lower.sliced(dot + 1)))
            return entry;
    }
    return plain();
}

}
