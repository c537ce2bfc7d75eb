/*
 * Keeps a folder tree as nested values, to be listed and read like a disk. Each directory's map
 * owns the nodes below it, while a link holds only a path, which is looked up anew at each request
 * and may lead nowhere.
 */
#pragma once

#include "BrovikFolder/System.h"

#include <map>
#include <variant>

namespace BrovikKit::Folder {

/// A whole file system in memory.
class MemorySystem : public System {
public:
    struct Node;
    struct ByteOrder {
        bool operator()(const QString& a, const QString& b) const { return precedesInBytes(a, b); }
    };
    using Children = std::map<QString, Node, ByteOrder>;

    struct File {
        QByteArray bytes;
        bool operator==(const File&) const = default;
    };
    struct Directory {
        Children children;
        bool isPackage = false;
        bool operator==(const Directory&) const;
    };
    struct SymbolicLink {
        Path to; ///< from the root
        bool operator==(const SymbolicLink&) const = default;
    };
    /// Can be neither listed nor entered.
    struct DeniedDirectory {
        bool operator==(const DeniedDirectory&) const = default;
    };
    // A type of its own and not an alias, since it has to be declared before the map in Directory
    // that holds it.
    struct Node : std::variant<File, Directory, SymbolicLink, DeniedDirectory> {
        using variant::variant;
    };

    explicit MemorySystem(Children root, bool isCaseSensitive = true)
        : root(Directory{std::move(root)})
        , isCaseSensitive(isCaseSensitive)
    {
    }

    QList<Entry> entries(const Path& path) const override;
    QByteArray contents(const Path& path) const override;

    // Requests work on references into this tree, so it must not change while one runs.
    Node root;
    bool isCaseSensitive;
    int linkLimit = 8; ///< how many links one path may lead through

private:
    const Node& resolve(const Path& path, int& links) const;
    const Node* child(const QString& name, const Children& children) const;
};

}
