#include "BrovikFolder/Search/Walker.h"

#include "BrovikFolder/Search/Bytes.h"
#include "Core/Parallel.h"

#include <QThread>
#include <atomic>
#include <condition_variable>
#include <mutex>

namespace BrovikKit::Folder::Search {

static const QString ignoreFile = QStringLiteral(".gitignore");

const QSet<QString>& Options::defaultIgnoredNames()
{
    static const QSet<QString> names{".git", ".build", ".svn", ".hg", "node_modules", "DerivedData", "Pods", "build"};
    return names;
}

int Options::defaultReaders()
{
    return std::clamp(QThread::idealThreadCount(), 1, 8);
}

/// A folder with all that is decided about its entries.
struct Walker::OpenFolder {
    QList<Entry> entries;
    std::vector<std::optional<Skip::Reason>> reasonsToSkip; // for each entry
    Ignore::Stack rules;
    std::optional<Failure> failure;
};

/// A place in the results of a step: a file, and then what came of it, or something that is left out.
struct Walker::Item {
    Path path;
    std::optional<qint64> size = {};
    std::optional<Skip> skipped = {};
    QString text = {};
    BrovikKit::Search::Found<BrovikKit::Search::Hit> found = {};
};

/// Calls work(0) … work(count − 1), at most `readers` at the same time.
static void onReaders(int readers, int count, const std::function<void(int)>& work)
{
    std::atomic<int> next = 0;
    const auto read = [&](int) {
        for (int i = next++; i < count; i = next++)
            work(i);
    };
    const int workers = std::min(count, readers);
    if (workers < 2)
        read(0);
    else
        Platform::inParallel(workers, read);
}

Walker::Walker(const Tree& tree, const Options& options, const Path& root, const Overrides& overrides)
    : m_tree{tree.system, {.showsHidden = true, .opensPackages = false}} // the options decide on hidden entries
    , m_options(options)
    , m_overrides(overrides)
    , m_root(root)
    , m_include(Ignore::Rules::parse(options.includePatterns.join(u'\n')))
    , m_exclude(Ignore::Rules::parse(options.excludePatterns.join(u'\n')))
{
}

Ignore::Rules Walker::rulesOf(const Path& folder) const
{
    try {
        const auto text = Replacement::Bytes::text(m_tree.contents(folder + Path{ignoreFile}));
        return Ignore::Rules::parse(text.value_or(QString()));
    } catch (const Failure&) {
        return {};
    }
}

Ignore::Stack Walker::rulesAbove() const
{
    Ignore::Stack rules;
    for (qsizetype length = 0; m_options.honoursIgnoreFiles && length < m_root.size(); ++length)
        rules = rules.pushing(rulesOf(m_root.first(length)), m_root.first(length));
    return rules;
}

std::optional<Skip::Reason> Walker::reasonToSkip(const Entry& entry, const Path& path, const Ignore::Stack& rules) const
{
    if (m_options.ignoredNames.contains(entry.name))
        return Skip::Reason::ignored;
    if (!m_options.searchesHidden && entry.isHidden)
        return Skip::Reason::hidden;
    if (rules.decision(path, entry.isFolder()))
        return Skip::Reason::ignored;
    const Path inside = path.sliced(m_root.size());
    if (m_exclude.decision(inside, entry.isFolder()) == true)
        return Skip::Reason::ignored;
    const bool isIncluded = m_options.includePatterns.isEmpty() || entry.kind != Entry::Kind::file
        || m_include.decision(inside, false) == true;
    return isIncluded ? std::nullopt : std::optional(Skip::Reason::ignored);
}

Walker::OpenFolderPtr Walker::open(const Closed& closed) const
{
    const auto& [path, rules] = closed;
    OpenFolder folder{.rules = rules};
    try {
        folder.entries = m_tree.children(path);
    } catch (const Failure& failure) {
        folder.failure = failure;
    }
    const auto isIgnoreFile
        = [](const Entry& entry) { return entry.kind == Entry::Kind::file && entry.name == ignoreFile; };
    if (m_options.honoursIgnoreFiles && std::any_of(folder.entries.begin(), folder.entries.end(), isIgnoreFile))
        folder.rules = rules.pushing(rulesOf(path), path);
    for (const Entry& entry : std::as_const(folder.entries))
        folder.reasonsToSkip.push_back(reasonToSkip(entry, path + Path{entry.name}, folder.rules));
    return std::make_shared<const OpenFolder>(std::move(folder));
}

/// The folders to enter among the entries of an open one, beginning with that at `first`.
void Walker::appendFolders(std::deque<Closed>& all, const Path& path, const OpenFolder& folder, qsizetype first)
{
    for (qsizetype i = first; i < folder.entries.size(); ++i) {
        if (folder.entries[i].kind == Entry::Kind::directory && !folder.reasonsToSkip[i])
            all.push_back({path + Path{folder.entries[i].name}, folder.rules});
    }
}

/// Opens folders and those below them, on many threads, until there are no more or enough for a while.
void Walker::openAhead(std::deque<Closed> folders)
{
    constexpr std::size_t enough = 1024;
    std::mutex mutex; // for all of these, and for `m_ahead`
    std::condition_variable changed;
    std::size_t next = 0;
    int beingOpened = 0;
    onReaders(m_options.readers, m_options.readers, [&](int) {
        std::unique_lock lock(mutex);
        for (;;) {
            changed.wait(lock, [&] { return next < folders.size() || beingOpened == 0; });
            if (next == folders.size() || next == enough)
                return;
            const Closed& closed = folders[next++];
            ++beingOpened;
            lock.unlock();
            const OpenFolderPtr folder = open(closed);
            lock.lock();
            --beingOpened;
            m_ahead.insert(closed.path, folder);
            const std::size_t known = folders.size();
            appendFolders(folders, closed.path, *folder, 0);
            for (std::size_t i = known + 1; i < folders.size(); ++i) // this thread takes one itself
                changed.notify_one();
            if (beingOpened == 0)
                changed.notify_all();
        }
    });
}

std::optional<Skip> Walker::enter(const Path& path)
{
    const OpenFolderPtr folder = m_ahead.take(path);
    if (folder->failure)
        return Skip{.path = path, .reason = Skip::Reason::unreadable, .failure = folder->failure};
    m_stack.append({path, folder});
    return {};
}

std::optional<QString> Walker::read(Item& item, const std::function<bool(const QByteArray&)>& isWanted) const
{
    const auto skip = [&](Skip::Reason reason, qint64 bytes = 0, std::optional<Failure> failure = {}) {
        item.skipped = Skip{item.path, reason, bytes, failure};
        return std::nullopt;
    };
    if (const auto text = m_overrides.find(item.path); text != m_overrides.end())
        return *text;
    if (item.size > m_options.maxFileBytes)
        return skip(Skip::Reason::tooLarge, *item.size);
    try {
        const QByteArray bytes = m_tree.contents(item.path);
        if (bytes.size() > m_options.maxFileBytes)
            return skip(Skip::Reason::tooLarge, bytes.size());
        if (!Replacement::Bytes::isText(bytes))
            return skip(Skip::Reason::notText);
        return isWanted(bytes) ? Replacement::Bytes::text(bytes) : std::nullopt;
    } catch (const Failure& failure) {
        return skip(Skip::Reason::unreadable, 0, failure);
    }
}

void Walker::readFiles(std::vector<Item>& items, const std::function<void(Item&)>& use) const
{
    std::vector<Item*> files;
    for (Item& item : items) {
        if (!item.skipped)
            files.push_back(&item);
    }
    onReaders(m_options.readers, int(files.size()), [&](int i) { use(*files[i]); });
}

std::vector<Walker::Item> Walker::visit(int count)
{
    int budget = std::max(1, count);
    std::vector<Item> items;
    const auto skip = [&](const Skip& skipped) { items.push_back({.path = skipped.path, .skipped = skipped}); };
    if (m_isFresh) {
        m_isFresh = false;
        --budget;
        openAhead({{m_root, rulesAbove()}});
        if (const auto failed = enter(m_root))
            skip(*failed);
    }
    while (budget > 0 && !m_stack.isEmpty()) {
        Frame& frame = m_stack.last();
        const OpenFolderPtr folder = frame.folder;
        if (frame.next == folder->entries.size()) {
            m_stack.removeLast();
            continue;
        }
        const auto reason = folder->reasonsToSkip[frame.next];
        const Entry& entry = folder->entries[frame.next++];
        const Path path = frame.path + Path{entry.name};
        if (reason) {
            skip({path, *reason});
            continue;
        }
        --budget;
        switch (entry.kind) {
        case Entry::Kind::file:
            items.push_back({path, entry.size});
            break;
        case Entry::Kind::directory:
            if (!m_ahead.contains(path)) {
                std::deque<Closed> siblings;
                appendFolders(siblings, frame.path, *folder, frame.next - 1);
                std::erase_if(siblings, [&](const Closed& sibling) { return m_ahead.contains(sibling.path); });
                openAhead(std::move(siblings));
            }
            if (const auto failed = enter(path))
                skip(*failed);
            break;
        case Entry::Kind::package:
            skip({path, Skip::Reason::package});
            break;
        case Entry::Kind::symbolicLink:
            skip({path, Skip::Reason::symbolicLink});
            break;
        }
    }
    return items;
}

Step Walker::step(int count)
{
    std::vector<Item> items = visit(count);
    readFiles(items, [&](Item& item) {
        if (const auto text = read(item, [](const QByteArray&) { return true; }))
            item.text = *text;
    });
    Step step{.isFinished = isFinished()};
    for (const Item& item : items) {
        if (item.skipped)
            step.skipped.append(*item.skipped);
        else
            step.texts.append({item.path, item.text});
    }
    return step;
}

Slice Walker::search(int count, const Finder& finder)
{
    std::vector<Item> items = visit(count);
    readFiles(items, [&](Item& item) {
        if (const auto text = read(item, [&](const QByteArray& bytes) { return finder.mayMatch(bytes); }))
            item.found = finder.hits(*text);
    });
    Slice slice;
    for (const Item& item : items) {
        if (item.skipped)
            slice.skipped.append(*item.skipped);
        if (!item.found.list.isEmpty())
            slice.files.append({joined(item.path), item.found.list, item.found.isStopped});
        if (item.found.isStopped)
            slice.skipped.append({item.path, Skip::Reason::takesTooLong});
    }
    return slice;
}

}
