/*
 * Builds the tree of folders, files and matches from search events and flattens it into the list
 * of visible rows. Each arriving file goes through addFile, which counts its hits, keeps what the
 * limit allows, links the file to its folders and appends its rows. Changes to the filter or to
 * what is open rebuild all rows from the stored files instead. Nodes refer to each other by index,
 * and nothing is taken out of m_files or m_folders, so an index stays valid within its outline.
 * Marks change through setLeftOut alone, which keeps the folder totals in step.
 */
#include "BrovikFolder/Search/Outline.h"

#include "BrovikSearch/ResultList.h"

#include <array>

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::counted;

// A negative limit becomes 0, which keeps no match but still counts them; no limit at all stays
// none.
Outline::Outline(std::optional<qint64> limit)
    : m_limit(limit && *limit < 0 ? 0 : limit)
{
}

void Outline::apply(const Event& event)
{
    isFinished |= std::holds_alternative<Finished>(event);
    isCancelled |= std::holds_alternative<Cancelled>(event);
    if (const auto* slice = std::get_if<Slice>(&event)) {
        m_skipped += slice->skipped;
        for (const FileHits& file : slice->files)
            addFile(file.name, file.hits);
    }
}

void Outline::addFile(const QString& name, const QList<Hit>& hits)
{
    m_matchCount += hits.size();
    ++m_fileCount;
    // With a limit of 100 and 95 matches kept, a file of 8 hits has room for 5: the first 5 are
    // kept and the other 3 are only counted.
    const qint64 room = m_limit ? std::max<qint64>(0, *m_limit - m_keptMatchCount) : hits.size();
    const QList<Hit> kept = room < hits.size() ? hits.first(room) : hits;
    // Files without a kept hit get no node, so each file and folder in the tree has at least one
    // match. makeRow relies on this when it takes the first file of a folder.
    if (kept.isEmpty())
        return;
    m_keptMatchCount += kept.size();

    FileNode node{.path = name.split(u'/'), .hits = kept};
    const int file = int(m_files.size());
    // For "a/b/c.txt" the lengths 1 and 2 give the folders "a" at depth 0 and "a/b" at depth 1.
    // The key is the whole path, so folders of the same name under different parents stay apart.
    for (qsizetype length = 1; length < node.path.size(); ++length) {
        const QString key = joined(node.path.first(length));
        auto index = m_folderIndex.find(key);
        if (index == m_folderIndex.end()) {
            index = m_folderIndex.insert(key, int(m_folders.size()));
            m_folders.append({.name = node.path[length - 1], .depth = int(length) - 1});
        }
        m_folders[*index].files.append(file);
        m_folders[*index].matches += kept.size();
        node.chain.append(*index);
    }
    m_files.append(node);

    // Marks handed over from an earlier search name a match by its start and become hit numbers
    // here. The file must already be in m_files with its chain, as setLeftOut updates the file and
    // its folders.
    const QSet<qsizetype> marks = leftOut.value(name);
    for (int hit = 0; hit < kept.size() && !marks.isEmpty(); ++hit) {
        if (marks.contains(kept[hit].range.start))
            setLeftOut(file, hit, true);
    }
    appendRows(file);

    // The wish is used up when its file arrives, even if no kept hit starts there. The lambda
    // copies the start because the reset destroys the wish. appendRows has to run before this:
    // select may rebuild all rows, and a later append would list the file twice.
    if (wish && wish->file == name && !m_selection) {
        const auto isWished = [start = wish->start](const Hit& hit) { return hit.range.start == start; };
        wish.reset();
        const auto wished = std::find_if(kept.begin(), kept.end(), isWished);
        if (wished != kept.end())
            select(RowId::match(file, int(wished - kept.begin())));
    }
}

qint64 Outline::takenFileCount() const
{
    return std::count_if(
        m_files.begin(), m_files.end(), [](const FileNode& file) { return file.leftOut.size() < file.hits.size(); });
}

QList<int> Outline::shownHits(int index) const
{
    // The result holds indexes into file.hits, not positions among the shown hits. A filter found
    // in the path lets all hits of the file through; otherwise each line is tested by itself. What
    // is open or closed plays no part.
    const FileNode& file = m_files[index];
    const bool showsAll = m_filter.isEmpty() || joined(file.path).contains(m_filter, Qt::CaseInsensitive);
    QList<int> shown;
    for (int hit = 0; hit < file.hits.size(); ++hit) {
        if (showsAll || file.hits[hit].lineText.contains(m_filter, Qt::CaseInsensitive))
            shown.append(hit);
    }
    return shown;
}

void Outline::appendRows(int index)
{
    const QList<int> shown = shownHits(index);
    if (shown.isEmpty())
        return;
    const FileNode& file = m_files[index];
    // Only folders that the previous file with rows did not share get a row: after the chain {0,
    // 1}, the chain {0, 2} adds just folder 2. As no older chain is remembered, the files of a
    // folder have to come one after another for it to have a single row.
    const auto known = std::mismatch(file.chain.begin(), file.chain.end(), m_lastChain.begin(), m_lastChain.end());
    // Stored before the return for closed folders, so that further files in such a folder do not
    // repeat its row.
    m_lastChain = file.chain;
    for (auto folder = file.chain.begin(); folder != file.chain.end(); ++folder) {
        if (folder >= known.first)
            m_rows.append(RowId::folder(*folder));
        if (!m_folders[*folder].isOpen)
            return;
    }
    m_rows.append(RowId::file(index));
    for (int hit = 0; file.isOpen && hit < shown.size(); ++hit)
        m_rows.append(RowId::match(index, shown[hit]));
}

void Outline::rebuildRows()
{
    m_rows.clear();
    // Without this, the first file would be compared with the chain of the last one, and folders
    // they share would get no row.
    m_lastChain.clear();
    for (int file = 0; file < m_files.size(); ++file)
        appendRows(file);
}

void Outline::setFilter(const QString& text)
{
    if (text == m_filter)
        return;
    m_filter = text;
    rebuildRows();
}

void Outline::setOpen(const RowId& id, bool isOpen)
{
    if (id.isMatch())
        return;
    (id.kind == RowId::Kind::folder ? m_folders[id.index].isOpen : m_files[id.index].isOpen) = isOpen;
    rebuildRows();
}

void Outline::setAllOpen(bool isOpen)
{
    for (FolderNode& folder : m_folders)
        folder.isOpen = isOpen;
    for (FileNode& file : m_files)
        file.isOpen = isOpen;
    rebuildRows();
}

std::optional<int> Outline::rowIndex(const RowId& id) const
{
    const qsizetype index = m_rows.indexOf(id);
    return index < 0 ? std::nullopt : std::optional(int(index));
}

QString word(Outline::Mark mark)
{
    switch (mark) {
    case Outline::Mark::included:
        return QStringLiteral("included");
    case Outline::Mark::some:
        return QStringLiteral("partly included");
    case Outline::Mark::excluded:
        break;
    }
    return QStringLiteral("not included");
}

Outline::Row Outline::makeRow(const RowId& id) const
{
    Row row{.id = id, .mark = mark(id)};
    const auto describe = [&](const QString& subject, bool isOpen) {
        row.isOpen = isOpen;
        row.words = QStringList{subject, word(row.mark), isOpen ? "expanded" : "collapsed"}.join(u", ");
    };
    if (id.kind == RowId::Kind::folder) {
        const FolderNode& folder = m_folders[id.index];
        row.depth = folder.depth;
        row.title = folder.name;
        row.detail = folder.matches;
        // A folder node stores just its own name, so its path is cut from its first file: at depth
        // 1, the first 2 pieces of "a/b/c.txt" give "a/b".
        describe(QStringLiteral("Folder %1, %2 in %3")
                     .arg(joined(m_files[folder.files.first()].path.first(folder.depth + 1)),
                         counted(folder.matches, "match", "matches"), counted(folder.files.size(), "file", "files")),
            folder.isOpen);
        return row;
    }
    const FileNode& file = m_files[id.index];
    row.depth = int(file.chain.size());
    if (id.kind == RowId::Kind::file) {
        row.title = file.path.last();
        row.detail = file.hits.size();
        describe(QStringLiteral("File %1, %2").arg(joined(file.path), counted(file.hits.size(), "match", "matches")),
            file.isOpen);
        return row;
    }
    const Hit& hit = file.hits[id.hit];
    ++row.depth;
    row.title = hit.lineText;
    row.detail = hit.line + 1;
    row.ranges = {hit.rangeInLine};
    row.words = QStringLiteral("Line %1, ").arg(hit.line + 1) + word(row.mark) + QStringLiteral(": ")
        + BrovikKit::Search::trimmedBlanks(hit.lineText);
    if (preview)
        row.replacement = preview->finder.replacementForHit(hit, preview->replacement);
    if (row.replacement) {
        row.words += QStringLiteral(", ") + hit.lineText.sliced(hit.rangeInLine.start, hit.rangeInLine.length)
            + (row.replacement->isEmpty() ? QStringLiteral(" is removed") : QStringLiteral(" becomes "))
            + *row.replacement;
    }
    return row;
}

Outline::Counts Outline::takenCounts(const RowId& id) const
{
    if (id.kind == RowId::Kind::folder) {
        const FolderNode& folder = m_folders[id.index];
        return {folder.matches - folder.leftOut, folder.matches};
    }
    const FileNode& file = m_files[id.index];
    if (id.kind == RowId::Kind::file)
        return {file.hits.size() - file.leftOut.size(), file.hits.size()};
    return {!file.leftOut.contains(id.hit), 1};
}

Outline::Mark Outline::mark(const RowId& id) const
{
    const auto [taken, total] = takenCounts(id);
    return taken == total ? Mark::included : taken ? Mark::some : Mark::excluded;
}

void Outline::toggleMark(const RowId& id)
{
    QList<RowId> matches;
    const auto append = [&](int file) {
        for (const int hit : shownHits(file))
            matches.append(RowId::match(file, hit));
    };
    if (id.kind == RowId::Kind::folder)
        std::for_each(m_folders[id.index].files.cbegin(), m_folders[id.index].files.cend(), append);
    else if (id.kind == RowId::Kind::file)
        append(id.index);
    else
        matches = {id};
    // Decided before anything changes, because setLeftOut alters what mark returns. Of 3 shown
    // matches with 1 left out, all 3 are taken; toggling again leaves out all 3.
    const bool leavesOut = std::all_of(
        matches.cbegin(), matches.cend(), [&](const RowId& match) { return mark(match) == Mark::included; });
    for (const RowId& match : std::as_const(matches))
        setLeftOut(match.index, match.hit, leavesOut);
}

void Outline::setLeftOut(int index, int hit, bool isLeftOut)
{
    // This reads through at() and returns before the mutable access, so a copy of the outline does
    // not detach shared data when nothing changes. The return also keeps the counts right: they
    // move by 1 for each real change.
    if (m_files.at(index).leftOut.contains(hit) == isLeftOut)
        return;
    FileNode& file = m_files[index];
    if (isLeftOut)
        file.leftOut.insert(hit);
    else
        file.leftOut.remove(hit);
    const int change = isLeftOut ? 1 : -1;
    m_leftOutMatchCount += change;
    for (const int folder : std::as_const(file.chain))
        m_folders[folder].leftOut += change;
}

void Outline::setAllLeftOut(bool isLeftOut)
{
    for (int file = 0; file < m_files.size(); ++file) {
        for (const int hit : shownHits(file))
            setLeftOut(file, hit, isLeftOut);
    }
}

qint64 Outline::hiddenTakenCount(const QSet<Path>& paths) const
{
    qint64 count = 0;
    for (int index = 0; index < m_files.size(); ++index) {
        const FileNode& file = m_files[index];
        if (!paths.contains(file.path))
            continue;
        // Adds the taken hits of the file, then subtracts the shown ones among them: 5 hits with 1
        // left out, of which the filter shows 2 taken ones, give 4 - 2 = 2.
        count += file.hits.size() - file.leftOut.size();
        for (const int hit : shownHits(index))
            count -= !file.leftOut.contains(hit);
    }
    return count;
}

LeftOut Outline::leftOutByName() const
{
    // Starts from the marks handed in, then overwrites those of files that have arrived. An empty
    // set removes the name, so a mark that was taken back does not return with the next search.
    LeftOut all = leftOut;
    for (const FileNode& file : m_files) {
        QSet<qsizetype> starts;
        for (const int hit : file.leftOut)
            starts.insert(file.hits[hit].range.start);
        if (starts.isEmpty())
            all.remove(joined(file.path));
        else
            all.insert(joined(file.path), starts);
    }
    return all;
}

Outline Outline::keepingOnly(const RowId& match) const
{
    Outline copy = *this;
    for (int file = 0; file < m_files.size(); ++file) {
        // Goes through all hits, not just the shown ones, and takes the match in the copy even if
        // it is left out here.
        for (int hit = 0; hit < m_files[file].hits.size(); ++hit)
            copy.setLeftOut(file, hit, RowId::match(file, hit) != match);
    }
    return copy;
}

void Outline::select(const std::optional<RowId>& id)
{
    m_selection = id;
    // Selecting a match opens its file and folders, so that it has a row unless the filter hides
    // it.
    if (id && id->isMatch())
        reveal(id->index);
}

void Outline::reveal(int index)
{
    bool wasClosed = !m_files.at(index).isOpen;
    for (const int folder : m_files.at(index).chain)
        wasClosed |= !m_folders.at(folder).isOpen;
    if (!wasClosed)
        return;
    m_files[index].isOpen = true;
    for (const int folder : m_files.at(index).chain)
        m_folders[folder].isOpen = true;
    rebuildRows();
}

std::optional<bool> Outline::selectNext()
{
    return step(true);
}

std::optional<bool> Outline::selectPrevious()
{
    return step(false);
}

std::optional<bool> Outline::step(bool isForward)
{
    using Place = std::pair<int, int>; // file and hit
    // Places compare by file, then by hit. Without a selection the start lies before everything; a
    // selected folder or file has hit -1 and so lies just before the first match in it.
    Place current{-1, -1};
    if (m_selection) {
        const bool isFolder = m_selection->kind == RowId::Kind::folder;
        current = {isFolder ? m_folders[m_selection->index].files.value(0) : m_selection->index, m_selection->hit};
    }
    std::optional<Place> beyond, farthest; // the nearest in this direction, and where a new round begins
    for (int file = 0; file < m_files.size(); ++file) {
        for (const int hit : shownHits(file)) {
            const Place place{file, hit};
            // Forward keeps the first place after the current one; backward overwrites until the
            // last one before it. From (0, 2) among (0, 0), (0, 2) and (1, 0), the way leads on to
            // (1, 0) or back to (0, 0).
            if (isForward ? !beyond && place > current : place < current)
                beyond = place;
            // Ends up as the first shown place going forward and the last going backward. Forward
            // from (1, 0) in the same example, nothing lies beyond, so (0, 0) is selected and the
            // result is true.
            if (!isForward || !farthest)
                farthest = place;
        }
    }
    if (!farthest)
        return {};
    const Place found = beyond.value_or(*farthest);
    select(RowId::match(found.first, found.second));
    return !beyond;
}

std::optional<Outline::Place> Outline::match(int file, int hit) const
{
    if (file < 0 || file >= m_files.size() || hit < 0 || hit >= m_files[file].hits.size())
        return {};
    return Place{m_files[file].path, m_files[file].hits[hit].range};
}

QString Outline::summary() const
{
    const QString found = m_matchCount
        ? counted(m_matchCount, "match", "matches") + QStringLiteral(" in ") + counted(m_fileCount, "file", "files")
        : QStringLiteral("No matches");
    const qint64 hidden = notShownMatchCount();
    const QString more = hidden ? QStringLiteral(". Showing the first %1; %2 not shown.")
                                      .arg(m_keptMatchCount)
                                      .arg(counted(hidden, "more match is", "more matches are"))
                                : QString();
    // Tested before isFinished, so a stopped search says so even if both flags are set.
    if (isCancelled)
        return QStringLiteral("Search stopped: ") + (m_matchCount ? found + more : QStringLiteral("no matches so far"));
    if (isFinished)
        return found + more;
    return m_matchCount ? QStringLiteral("Searching: ") + found + QStringLiteral(" so far") + more
                        : QStringLiteral("Searching");
}

QString Outline::filterSummary() const
{
    if (m_filter.isEmpty())
        return {};
    qint64 shown = 0;
    for (int file = 0; file < m_files.size(); ++file)
        shown += shownHits(file).size();
    // Measured against the kept matches, since the others have no stored line to filter.
    return QStringLiteral("%1 of %2 shown").arg(shown).arg(counted(m_keptMatchCount, "match", "matches"));
}

QString Outline::skippedSummary() const
{
    if (m_skipped.isEmpty())
        return {};
    using enum Skip::Reason;
    constexpr std::array<std::pair<Skip::Reason, const char*>, 8> phrases{{
        {tooLarge, "too large"},
        {notText, "not text"},
        {ignored, "on the ignore list or left out by a pattern"},
        {hidden, "hidden"},
        {package, "a package"},
        {symbolicLink, "a link"},
        {unreadable, "could not be read"},
        {takesTooLong, "not searched to the end"},
    }};
    QStringList parts;
    for (const auto& [reason, phrase] : phrases) {
        const auto count = std::count_if(
            m_skipped.begin(), m_skipped.end(), [&](const Skip& skip) { return skip.reason == reason; });
        if (count)
            parts << QStringLiteral("%1 %2").arg(count).arg(phrase);
    }
    return counted(m_skipped.size(), "entry was", "entries were") + QStringLiteral(" left out: ") + parts.join(u", ");
}

}
