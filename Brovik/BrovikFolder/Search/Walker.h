#pragma once

#include "BrovikFolder/Ignore.h"
#include "BrovikFolder/Tree.h"
#include "BrovikSearch/Finder.h"

#include <QHash>
#include <QMap>
#include <QSet>

/// Searching all text files of a folder, and replacing in them.
namespace BrovikKit::Folder::Search {

using BrovikKit::Search::FileHits;
using BrovikKit::Search::Finder;

struct Options {
    QSet<QString> ignoredNames = defaultIgnoredNames(); ///< of files and folders that are never looked at
    qint64 maxFileBytes = 2'000'000; ///< larger files are left out
    bool searchesHidden = false;
    bool honoursIgnoreFiles = true; ///< the ".gitignore" of each folder, and of those above the searched one
    QStringList includePatterns = {}; ///< lines of an ignore file: only files that they match are searched
    QStringList excludePatterns = {}; ///< lines of an ignore file: what they match is left out
    int readers = defaultReaders(); ///< how many files are read at the same time
    bool operator==(const Options&) const = default;

    /// Version control, and what is built or fetched.
    static const QSet<QString>& defaultIgnoredNames();
    /// One for each processor, up to eight.
    static int defaultReaders();
};

/// Something that was not searched.
struct Skip {
    enum class Reason {
        tooLarge,
        unreadable,
        notText,
        ignored, ///< by its name, an ignore file or a pattern
        hidden,
        package,
        symbolicLink,
        takesTooLong, ///< the search in it was given up
    };

    Path path;
    Reason reason;
    qint64 bytes = 0; ///< the size of what is too large
    std::optional<Failure> failure = {}; ///< for what is unreadable
    bool operator==(const Skip&) const = default;
};

/// What the walker did at once, in the order of the walk.
struct Step {
    struct Text {
        Path path;
        QString text;
        bool operator==(const Text&) const = default;
    };

    QList<Text> texts;
    QList<Skip> skipped;
    bool isFinished = false; ///< nothing is left to walk
    bool operator==(const Step&) const = default;
};

/// Results of a part of the walk.
struct Slice {
    QList<FileHits> files; ///< named by their path: "Sources/main.c"
    QList<Skip> skipped;
    bool operator==(const Slice&) const = default;
};

/// Goes through a folder and reads its text files. A copy is a place in the walk of its own, and cheap.
class Walker {
public:
    using Overrides = QHash<Path, QString>;

    /// `overrides` are searched in place of what is on disk: texts that are being edited.
    Walker(const Tree& tree, const Options& options, const Path& root = {}, const Overrides& overrides = {});

    /// Visits up to `count` entries, at least one, and reads the files among them at the same time.
    Step step(int count);
    /// The same step, with the texts searched as soon as they are read, and not kept.
    Slice search(int count, const Finder& finder);
    bool isFinished() const { return !m_isFresh && m_stack.isEmpty(); }

private:
    class Crew;
    struct Run;
    struct OpenFolder;
    using OpenFolderPtr = std::shared_ptr<const OpenFolder>;
    /// The numbers of the entries that lead to a folder. They sort as the walk goes.
    using Order = QList<qsizetype>;
    struct Frame {
        OpenFolderPtr folder;
        qsizetype next = 0;
    };
    struct Closed {
        Path path;
        Ignore::Stack rules; // in force around it
    };
    class File;
    /// What a step does with each file, on many threads.
    using Use = std::function<void(File& file, Run& run)>;

    Ignore::Stack rulesAbove() const;
    Ignore::Rules rulesOf(const Path& folder) const;
    std::optional<Skip::Reason> reasonToSkip(const Entry& entry, const Path& path, const Ignore::Stack& rules) const;
    OpenFolderPtr open(const Order& order, const Closed& folder) const;
    void read(Run& run, const Use& use) const;

    std::shared_ptr<const System> m_system;
    Options m_options;
    Overrides m_overrides;
    Path m_root;
    Ignore::Rules m_include, m_exclude;
    bool m_isFresh = true;
    QList<Frame> m_stack;
    QMap<Order, Closed> m_closed; // folders that are known, and still to be opened
    QMap<Order, OpenFolderPtr> m_ahead; // folders that were opened before their turn
};

}
