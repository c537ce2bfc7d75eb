#pragma once

#include "BrovikFolder/System.h"

#include <map>
#include <memory>
#include <set>

namespace BrovikKit::Folder {

/// A visible row of a tree.
struct Row {
    Path path;
    Entry entry;
    int depth = 0;
    bool operator==(const Row&) const = default;
};

/// A file system as people see it: in their order, without what they do not want to see.
struct Tree {
    struct Options {
        bool showsHidden = false;
        bool opensPackages = false;
        bool operator==(const Options&) const = default;
    };
    struct Rows {
        QList<Row> rows;
        std::map<Path, Failure> failures; ///< of the folders that could not be listed
    };

    std::shared_ptr<const System> system;
    Options options;

    /// Both throw `Failure`.
    QList<Entry> children(const Path& path) const;
    QByteArray contents(const Path& path) const { return system->contents(path); }

    /// Whether the row of this entry can be expanded.
    bool opens(const Entry& entry) const;
    bool isRepository(const Path& path) const;
    Rows rows(const std::set<Path>& expanded) const;

    /// Folders first, then as people look for names.
    static bool precedes(const Entry& a, const Entry& b);
    static void sort(QList<Entry>& entries);
};

/// The innermost visible folder that holds a path, at whatever depth.
std::optional<Path> shownAncestor(const Path& path, const QList<Row>& rows);

}
