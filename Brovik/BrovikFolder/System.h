#pragma once

#include <QStringList>
#include <exception>
#include <functional>
#include <memory>
#include <optional>

/// A tree of files, wherever it is kept, and what can be done with it. All of it can be used from any thread.
namespace BrovikKit::Folder {

/// Names from the root of a tree down; the empty path is the root itself.
using Path = QStringList;

/// As shown to people, and as the name of a file in results: "Sources/main.c".
inline QString joined(const Path& path)
{
    return path.join(u'/');
}

struct Entry {
    enum class Kind {
        file,
        directory,
        package, ///< a folder that is shown as one item
        symbolicLink,
    };

    Entry() = default;
    /// Names that begin with a period are always hidden.
    Entry(const QString& name, Kind kind, bool isHidden = false, std::optional<qint64> size = {})
        : name(name)
        , kind(kind)
        , isHidden(isHidden || name.startsWith(u'.'))
        , size(size)
    {
    }

    QString name;
    Kind kind = Kind::file;
    bool isHidden = false;
    std::optional<qint64> size; ///< in bytes; only files have one
    bool operator==(const Entry&) const = default;

    bool isFolder() const { return kind == Kind::directory || kind == Kind::package; }
};

/// Why a folder could not be listed, or a file not be read.
class Failure : public std::exception {
public:
    enum class Kind {
        unmapped, ///< an error of the operating system; `code` tells which
        notFound,
        notADirectory,
        notAFile,
        denied,
        linkLoop,
        nameTooLong,
        invalidPath,
    };

    Failure(Kind kind, int code = 0)
        : kind(kind)
        , code(code)
    {
    }
    const char* what() const noexcept override { return "a file or a folder could not be read"; }
    bool operator==(const Failure& other) const { return kind == other.kind && code == other.code; }

    Kind kind;
    int code;
};

/// Reads files of one folder, one after another and on one thread.
class Reader {
public:
    /// Is given a file in pieces that end in a line feed, but for the last. False when it needs no more.
    using Use = std::function<bool(QByteArrayView piece, bool isLast)>;

    virtual ~Reader() = default;
    /// Answers the size of the file. Above `limit` that is all: pieces are missing, mostly all. Throws `Failure`.
    virtual qint64 read(const QString& name, qint64 limit, const Use& use) = 0;

    /// The same in one piece.
    qint64 readAll(const QString& name, qint64 limit, QByteArray& bytes);
};

/// Where folders and files come from. Several threads ask at once. All operations throw `Failure`.
class System {
public:
    virtual ~System() = default;
    virtual QList<Entry> entries(const Path& path) const = 0;
    virtual QByteArray contents(const Path& path) const = 0;

    // For a search. They use the two above, unless a system knows a quicker way.

    /// The entries, perhaps without their sizes.
    virtual QList<Entry> names(const Path& path) const { return entries(path); }
    /// The system has to outlive the reader.
    virtual std::unique_ptr<Reader> reader(const Path& folder) const;
};

/// Throws `Failure` for a name that could lead elsewhere, or that is too long for a file system.
void checkComponent(const QString& name);

/// The order of names as UTF-8.
bool precedesInBytes(QStringView a, QStringView b);

}
