/*
 * Turns a system's raw listings into the sorted, filtered rows of a tree. `rows` descends from the
 * root through `children`, going into a folder only if it opens and is in the expanded set. A
 * failed listing is thrown by `children`, collected by `rows`, and taken as "no" by
 * `isRepository`.
 */
#include "BrovikFolder/Tree.h"

#include "Core/TextOrder.h"

namespace BrovikKit::Folder {

bool Tree::precedes(const Entry& a, const Entry& b)
{
    // Packages are sorted among the files here, although `isFolder` of an entry counts them as
    // folders.
    const bool isFolder = a.kind == Entry::Kind::directory;
    if (isFolder != (b.kind == Entry::Kind::directory))
        return isFolder;
    const int order = Platform::compareNaturally(a.name, b.name);
    return order ? order < 0 : precedesInBytes(a.name, b.name);
}

void Tree::sort(QList<Entry>& entries)
{
    // The plain order is nearly the right one, and leaves few of the costly comparisons.
    std::ranges::sort(entries, {},
        [](const Entry& entry) { return std::pair(entry.kind != Entry::Kind::directory, QStringView(entry.name)); });
    std::ranges::stable_sort(entries, precedes);
}

QList<Entry> Tree::children(const Path& path) const
{
    QList<Entry> entries = system->entries(path);
    if (!options.showsHidden)
        entries.removeIf([](const Entry& entry) { return entry.isHidden; });
    sort(entries);
    return entries;
}

bool Tree::opens(const Entry& entry) const
{
    return entry.kind == Entry::Kind::directory || (entry.kind == Entry::Kind::package && options.opensPackages);
}

bool Tree::isRepository(const Path& path) const
{
    try {
        const QList<Entry> entries = system->entries(path);
        // Asks the system directly, since `children` may leave out hidden names. The kind is not
        // tested: in a linked worktree ".git" is a file.
        return std::any_of(entries.begin(), entries.end(), [](const Entry& entry) { return entry.name == u".git"; });
    } catch (const Failure&) {
        return false;
    }
}

static void appendRows(Tree::Rows& all, const Tree& tree, const Path& path, const std::set<Path>& expanded)
{
    QList<Entry> children;
    try {
        children = tree.children(path);
    } catch (const Failure& failure) {
        // The folder keeps its own row, which the caller added before descending; only the rows
        // below are missing.
        all.failures.emplace(path, failure);
    }
    for (const Entry& entry : std::as_const(children)) {
        const Path below = path + Path{entry.name};
        // The depth is the length of the parent's path: 0 for src, 1 for src/a.c.
        all.rows.append({below, entry, int(path.size())});
        if (tree.opens(entry) && expanded.contains(below))
            appendRows(all, tree, below, expanded);
    }
}

Tree::Rows Tree::rows(const std::set<Path>& expanded) const
{
    Rows all;
    appendRows(all, *this, {}, expanded);
    return all;
}

std::optional<Path> shownAncestor(const Path& path, const QList<Row>& rows)
{
    std::optional<Path> found;
    for (const Row& row : rows) {
        // The shorter length rules out the path itself and keeps the comparison within its bounds.
        // For a/b/c.txt, the rows a and a/b both pass, and the longer one wins in whatever order
        // they come.
        const bool holdsPath = row.entry.isFolder() && row.path.size() < path.size()
            && std::equal(row.path.begin(), row.path.end(), path.begin());
        if (holdsPath && (!found || row.path.size() > found->size()))
            found = row.path;
    }
    return found;
}

}
