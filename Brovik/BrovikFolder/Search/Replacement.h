#pragma once

#include "BrovikFolder/Search/Outline.h"

/// Replacing in many files: a plan that is shown first, then written, and a journal to take it back.
namespace BrovikKit::Folder::Search::Replacement {

using BrovikKit::Search::Edit;

struct File {
    Path path;
    QString original, replaced;
    std::vector<Edit> edits;
    QByteArray originalBytes, replacedBytes;
    bool operator==(const File&) const = default;
};

/// A file that is left as it is, whole.
struct Refusal {
    enum class Reason { textUnavailable, changedSinceSearch, takesTooLong };
    Path path;
    Reason reason;
    bool operator==(const Refusal&) const = default;

    QString text() const;
};

/// The answer to one write.
struct Answer {
    enum class Kind { written, changedOnDisk, failed };
    Kind kind;
    QString why = {}; ///< for the reader, when it failed
};

/// Where files are written.
class Disk {
public:
    virtual ~Disk() = default;
    /// Writes a file that still holds the expected bytes, and leaves any other as it is.
    virtual Answer write(const Path& path, const QByteArray& bytes, const QByteArray& expected) = 0;
};

struct Report {
    enum class Kind { replace, undo };
    struct Written {
        Path path;
        qint64 matchCount;
        bool operator==(const Written&) const = default;
    };
    struct Failed {
        Path path;
        QString why;
        bool operator==(const Failed&) const = default;
    };

    Kind kind;
    QList<Written> written = {};
    QList<Path> changed = {}; ///< left alone, since they had changed
    QList<Failed> failed = {};
    bool operator==(const Report&) const = default;

    qint64 matchCount() const;
    QString summary() const;
};

/// What was written, with all that is needed to take it back.
struct Journal {
    struct Entry {
        Path path;
        QByteArray before, after;
        qint64 matchCount;
        bool operator==(const Entry&) const = default;
    };
    QList<Entry> entries;
    bool operator==(const Journal&) const = default;

    qint64 matchCount() const;
    /// Takes back the newest entry first.
    Report undo(Disk& disk) const;
};

struct Plan {
    struct Outcome {
        Report report;
        Journal journal;
    };

    QList<File> files;
    QList<Refusal> refused;
    qint64 notShownMatchCount = 0; ///< found, but not in the outline, and never replaced
    bool operator==(const Plan&) const = default;

    qint64 matchCount() const;
    QString summary() const;
    /// Writes the files that `isWanted` lets through. A file that fails holds up no other.
    Outcome write(
        Disk& disk, const std::function<bool(const Path&)>& isWanted = [](const Path&) { return true; }) const;
};

using Contents = QHash<Path, QByteArray>;

/// What replacing the taken matches of an outline would do. Each file is searched again in the bytes it has now, and
/// refused when they do not hold the matches that the outline shows. Throws `Problem` when the replacement cannot be
/// used.
Plan plan(const Outline& outline, const Finder& finder, const QString& replacement, const Contents& contents);
/// The same with a function that reads a file, or answers none. It is asked once for each file with taken matches.
Plan planReading(const Outline& outline, const Finder& finder, const QString& replacement,
    const std::function<std::optional<QByteArray>(const Path&)>& read);

}
