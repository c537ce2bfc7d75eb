/*
 * Answers requests to list a folder or read a file from a tree of nodes held in memory. Both go
 * through one walk from the root, which follows links and counts them; the kind of node it ends at
 * then decides what is returned or which Failure is thrown.
 */
#include "BrovikFolder/MemorySystem.h"

namespace BrovikKit::Folder {

using enum Failure::Kind;

// Defined out here, where Node is complete: inside Directory it is only declared, and comparing
// the children needs all of it.
bool MemorySystem::Directory::operator==(const Directory& other) const
{
    return isPackage == other.isPackage && children == other.children;
}

const MemorySystem::Node* MemorySystem::child(const QString& name, const Children& children) const
{
    if (const auto exact = children.find(name); exact != children.end())
        return &exact->second;
    // Reached only without an exact match. If case is ignored and several names fit, the first in
    // the map's order is taken.
    for (const auto& [other, node] : children) {
        if (!isCaseSensitive && name.compare(other, Qt::CaseInsensitive) == 0)
            return &node;
    }
    return nullptr;
}

const MemorySystem::Node& MemorySystem::resolve(const Path& path, int& links) const
{
    const Node* node = &root;
    for (const QString& name : path) {
        checkComponent(name);
        if (std::holds_alternative<DeniedDirectory>(*node))
            throw Failure(denied);
        const auto* directory = std::get_if<Directory>(node);
        if (!directory)
            throw Failure(notADirectory);
        node = child(name, directory->children);
        if (!node)
            throw Failure(notFound);
        if (const auto* link = std::get_if<SymbolicLink>(node)) {
            // The count is shared by the nested calls, so links met inside a link's target use it
            // up as well. From 8, eight links bring it to 0 and the ninth throws, which also ends
            // a circle of links.
            if (links-- <= 0)
                throw Failure(linkLoop);
            node = &resolve(link->to, links);
        }
    }
    return *node;
}

static Entry entryFor(const QString& name, const MemorySystem::Node& node)
{
    using Kind = Entry::Kind;
    if (const auto* file = std::get_if<MemorySystem::File>(&node))
        return {name, Kind::file, false, file->bytes.size()};
    if (std::holds_alternative<MemorySystem::SymbolicLink>(node))
        return {name, Kind::symbolicLink};
    // A denied directory leaves this null and is listed as a plain one; the denial shows only when
    // it is listed or entered itself.
    const auto* directory = std::get_if<MemorySystem::Directory>(&node);
    return {name, directory && directory->isPackage ? Kind::package : Kind::directory};
}

QList<Entry> MemorySystem::entries(const Path& path) const
{
    int links = linkLimit;
    const Node& node = resolve(path, links);
    if (std::holds_alternative<DeniedDirectory>(node))
        throw Failure(denied);
    const auto* directory = std::get_if<Directory>(&node);
    if (!directory)
        throw Failure(notADirectory);
    QList<Entry> entries;
    for (const auto& [name, child] : directory->children)
        entries.append(entryFor(name, child));
    return entries;
}

QByteArray MemorySystem::contents(const Path& path) const
{
    int links = linkLimit;
    const Node& node = resolve(path, links);
    if (std::holds_alternative<DeniedDirectory>(node))
        throw Failure(denied);
    const auto* file = std::get_if<File>(&node);
    if (!file)
        throw Failure(notAFile);
    return file->bytes;
}

}
