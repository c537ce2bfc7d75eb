/*
 * Walks a folder in steps, settles for each entry whether it is left out, and reads the remaining
 * files on several threads. `open` lists a folder and works out the reasons to skip in advance;
 * `read` then takes a run of its entries through one `File`. `step` and `search` differ in the
 * `Use` they hand to the `Crew`: one keeps texts, the other hits. Results gather in each run and
 * are joined afterwards in the order the crew returns the runs.
 */
#include "BrovikFolder/Search/Walker.h"

#include "BrovikFolder/Search/Bytes.h"
#include "BrovikFolder/Search/Crew.h"
#include "BrovikSearch/Excerpt.h"

#include <QThread>

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::Excerpt;
using Hits = BrovikKit::Search::Found<BrovikKit::Search::Hit>;

static const QString ignoreFile = QStringLiteral(".gitignore");
static constexpr qint64 largestIgnoreFile = 2'000'000; // unless larger files are searched

const QSet<QString>& Options::defaultIgnoredNames()
{
    static const QSet<QString> names{".git", ".build", ".svn", ".hg", "node_modules", "DerivedData", "Pods", "build"};
    return names;
}

int Options::defaultReaders()
{
    return std::clamp(QThread::idealThreadCount(), 1, 8);
}

static QString composed(const QString& name)
{
    // Makes an "e" followed by a combining accent equal to the single accented letter, since file
    // systems may store either form.
    return name.normalized(QString::NormalizationForm_C);
}

Walker::Walker(const Tree& tree, const Options& options, const Path& root, const Overrides& overrides)
    : m_system(tree.system) // not its options: ours decide on hidden entries, and packages stay closed
    , m_options(options)
    , m_overrides(overrides)
    , m_root(root)
    , m_include(Ignore::Rules::parse(options.includePatterns.join(u'\n')))
    , m_exclude(Ignore::Rules::parse(options.excludePatterns.join(u'\n')))
{
    // Entries are looked up by their composed name, so an ignored name in another form would not
    // match without this.
    for (const QString& name : options.ignoredNames)
        m_options.ignoredNames.insert(composed(name));
}

Ignore::Rules Walker::rulesOf(const Path& folder) const
{
    try {
        const qint64 limit = std::max(largestIgnoreFile, m_options.maxFileBytes);
        QByteArray bytes;
        // Above the limit the bytes are incomplete, and part of the rules could decide wrongly, so
        // none are used.
        if (m_system->reader(folder)->readAll(ignoreFile, limit, bytes) > limit)
            return {};
        return Ignore::Rules::parse(Replacement::Bytes::text(bytes).value_or(QString()));
    } catch (const Failure&) {
        // Also the way out for a folder without an ignore file, as `rulesAbove` asks without
        // listing first.
        return {};
    }
}

Ignore::Stack Walker::rulesAbove() const
{
    Ignore::Stack rules;
    // Goes from the outside in and stops before the searched folder: for the root a/b it reads the
    // rules of the tree's root and of a, while `open` adds those of b.
    for (qsizetype length = 0; m_options.honoursIgnoreFiles && length < m_root.size(); ++length)
        rules = rules.pushing(rulesOf(m_root.first(length)), m_root.first(length));
    return rules;
}

// The first test that applies names the reason: with the default options ".git" counts as ignored,
// not as hidden.
std::optional<Skip::Reason> Walker::reasonToSkip(const Entry& entry, const Path& path, const Ignore::Stack& rules) const
{
    if (m_options.ignoredNames.contains(composed(entry.name)))
        return Skip::Reason::ignored;
    if (!m_options.searchesHidden && entry.isHidden)
        return Skip::Reason::hidden;
    if (rules.decision(path, entry.isFolder()))
        return Skip::Reason::ignored;
    if (m_options.includePatterns.isEmpty() && m_options.excludePatterns.isEmpty())
        return {};
    // Patterns are matched from the searched folder down: with the root src, src/lib/a.c is tested
    // as lib/a.c.
    const Path inside = path.sliced(m_root.size());
    if (m_exclude.decision(inside, entry.isFolder()) == true)
        return Skip::Reason::ignored;
    // Include patterns are asked about files alone. With "*.c", the folder lib has to stay in the
    // walk, or lib/a.c would not be reached. Exclude patterns were tested before, so they win when
    // both match.
    const bool isIncluded = m_options.includePatterns.isEmpty() || entry.kind != Entry::Kind::file
        || m_include.decision(inside, false) == true;
    return isIncluded ? std::nullopt : std::optional(Skip::Reason::ignored);
}

Walker::OpenFolderPtr Walker::open(const Order& order, const Closed& closed) const
{
    OpenFolder folder{closed.path, order, closed.rules};
    try {
        folder.entries = m_system->names(folder.path);
        Tree::sort(folder.entries);
    } catch (const Failure& failure) {
        // Kept with the folder instead of thrown; its list of entries stays empty.
        folder.failure = failure;
    }
    const auto isIgnoreFile
        = [](const Entry& entry) { return entry.kind == Entry::Kind::file && entry.name == ignoreFile; };
    // Must come before the loop below, because a folder's ignore file also applies to the entries
    // beside it. Looking in the listing first spares a failed read in folders without one.
    if (m_options.honoursIgnoreFiles && std::ranges::any_of(folder.entries, isIgnoreFile))
        folder.rules = folder.rules.pushing(rulesOf(folder.path), folder.path);
    Path path = folder.path + Path{QString()};
    for (const Entry& entry : std::as_const(folder.entries)) {
        path.last() = entry.name;
        // Runs parallel to the sorted entries: `read` uses one index for both.
        folder.reasonsToSkip.push_back(reasonToSkip(entry, path, folder.rules));
    }
    return std::make_shared<const OpenFolder>(std::move(folder));
}

/// The file of a run whose turn it is. One that gives no text is noted as skipped. Reading throws `Failure`.
class Walker::File {
public:
    File(const Walker& walker, Run& run)
        : m_walker(walker)
        , m_run(run)
        , m_path(run.folder->path + Path{QString()})
    {
    }

    void turnTo(const Entry& entry)
    {
        m_path.last() = entry.name;
        // An unknown size counts as 0 and passes the first check; the size found in reading
        // decides then.
        m_listedSize = entry.size.value_or(0);
    }
    const Path& path() const { return m_path; }

    void skip(Skip::Reason reason, qint64 bytes = 0, std::optional<Failure> failure = {})
    {
        m_run.found.skipped.append({m_path, reason, bytes, failure});
    }

    // Whenever this gives nothing, the skip has been noted already, so callers add none.
    std::optional<QString> text()
    {
        // Texts being edited are taken as they are, without a size limit or a check for text.
        if (isOverridden())
            return m_walker.m_overrides.value(m_path);
        QByteArray bytes;
        // The listed size spares reading a file known to be too large. The second check catches a
        // size that was not listed or has changed since. At most one of them notes a skip, as the
        // second is not reached when the first fails.
        if (!fits(m_listedSize) || !fits(reader().readAll(m_path.constLast(), limit(), bytes)))
            return {};
        const auto text = Replacement::Bytes::text(bytes);
        if (!text)
            skip(Skip::Reason::notText);
        return text;
    }

    // Searches piece by piece while the excerpt can do with that. When it needs the whole text,
    // from the start or after some pieces, its partial hits are dropped and the file is read again
    // in full.
    Hits hits(const Finder& finder)
    {
        Excerpt excerpt(finder);
        if (!isOverridden() && !excerpt.needsWholeText()) {
            if (!readInto(excerpt))
                return {};
            if (!excerpt.needsWholeText())
                return excerpt.hits();
        }
        const auto whole = text();
        return whole ? finder.hits(*whole) : Hits{};
    }

private:
    bool isOverridden() const { return !m_walker.m_overrides.isEmpty() && m_walker.m_overrides.contains(m_path); }
    qint64 limit() const { return m_walker.m_options.maxFileBytes; }

    Reader& reader()
    {
        // Made on first use and kept, as all files of a run lie in one folder; a run that reads
        // nothing makes none.
        if (!m_reader)
            m_reader = m_walker.m_system->reader(m_run.folder->path);
        return *m_reader;
    }

    bool fits(qint64 size)
    {
        if (size > limit())
            skip(Skip::Reason::tooLarge, size);
        return size <= limit();
    }

    bool readInto(Excerpt& excerpt)
    {
        bool isText = true;
        const auto add = [&](QByteArrayView piece, bool isLast) {
            isText = BrovikKit::Search::Utf8::isText(piece);
            if (isText)
                excerpt.add(piece, isLast);
            // Stops reading for two reasons that must be told apart: a piece that is not text
            // makes `readInto` fail with a skip, while a need for the whole text leaves it true,
            // so that `hits` goes on to the full read.
            return isText && !excerpt.needsWholeText();
        };
        if (!fits(m_listedSize) || !fits(reader().read(m_path.constLast(), limit(), add)))
            return false;
        if (!isText)
            skip(Skip::Reason::notText);
        return isText;
    }

    const Walker& m_walker;
    Run& m_run;
    Path m_path; // one for the whole run: only results get a path of their own
    qint64 m_listedSize = 0;
    std::unique_ptr<Reader> m_reader;
};

void Walker::read(Run& run, const Use& use) const
{
    File file(*this, run);
    for (qsizetype i = run.first; i < run.end; ++i) {
        const Entry& entry = run.folder->entries[i];
        file.turnTo(entry);
        // Inside the loop, so that an unreadable file is noted and the rest of the run is still
        // read.
        try {
            if (const auto reason = run.folder->reasonsToSkip[i])
                file.skip(*reason);
            else if (entry.kind == Entry::Kind::file)
                use(file, run);
            else
                file.skip(entry.kind == Entry::Kind::package ? Skip::Reason::package : Skip::Reason::symbolicLink);
        } catch (const Failure& failure) {
            file.skip(Skip::Reason::unreadable, 0, failure);
        }
    }
}

Step Walker::step(int count)
{
    const Use keepText = [](File& file, Run& run) {
        if (const auto text = file.text())
            run.texts.append({file.path(), *text});
    };
    Step step;
    for (const Run& run : Crew(*this, count, keepText).takeStep()) {
        step.texts += run.texts;
        step.skipped += run.found.skipped;
    }
    // Asked after the crew has moved the walk on; earlier it would tell the state before this
    // step.
    step.isFinished = isFinished();
    return step;
}

Slice Walker::search(int count, const Finder& finder)
{
    const Use keepHits = [&](File& file, Run& run) {
        const Hits hits = file.hits(finder);
        if (!hits.list.isEmpty())
            run.found.files.append({joined(file.path()), hits.list, hits.isStopped});
        // Such a file can be listed twice: with the hits found so far, and as skipped.
        if (hits.isStopped)
            file.skip(Skip::Reason::takesTooLong);
    };
    Slice slice;
    for (const Run& run : Crew(*this, count, keepHits).takeStep()) {
        slice.files += run.found.files;
        slice.skipped += run.found.skipped;
    }
    return slice;
}

}
