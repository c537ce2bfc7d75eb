#pragma once

#include "BrovikFolder/Search/Slices.h"

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::Hit;
using BrovikKit::Search::TextRange;

/// Matches that a replace leaves alone: for the name of each file, where they start.
using LeftOut = QHash<QString, QSet<qsizetype>>;

/// The results of a search as a tree of folders, files and matches, which grows while they arrive. A copy is cheap.
class Outline {
public:
    /// A node. Folders and files are numbered as they arrive, and the matches of each file.
    struct RowId {
        enum class Kind { folder, file, match };
        Kind kind;
        int index; ///< of the folder, or of the file
        int hit = -1;
        bool operator==(const RowId&) const = default;

        static RowId folder(int index) { return {Kind::folder, index}; }
        static RowId file(int index) { return {Kind::file, index}; }
        static RowId match(int file, int hit) { return {Kind::match, file, hit}; }
        bool isMatch() const { return kind == Kind::match; }
        friend size_t qHash(const RowId& id, size_t seed = 0)
        {
            return qHashMulti(seed, int(id.kind), id.index, id.hit);
        }
    };

    enum class Mark { included, some, excluded };

    struct Row {
        RowId id;
        int depth = 0;
        QString title;
        qint64 detail = 0; ///< the matches of a folder or a file; the line number of a match
        QList<TextRange> ranges; ///< of the match in the title
        Mark mark = Mark::included;
        std::optional<bool> isOpen; ///< of folders and files
        QString words; ///< the whole row in a sentence
        std::optional<QString> replacement; ///< what the match becomes
        bool operator==(const Row&) const = default;
    };

    struct FileNode {
        Path path;
        QList<int> chain; ///< the folders above, outermost first
        QList<Hit> hits;
        QSet<int> leftOut; ///< of the hits
        bool isOpen = true;
        bool operator==(const FileNode&) const = default;
    };
    struct FolderNode {
        QString name;
        int depth = 0;
        QList<int> files = {}; ///< at any depth below
        qint64 matches = 0;
        qint64 leftOut = 0;
        bool isOpen = true;
        bool operator==(const FolderNode&) const = default;
    };

    /// What the rows of matches say about a replace.
    struct Preview {
        Finder finder;
        QString replacement;
    };
    /// A match that is selected as soon as it arrives.
    struct Wish {
        QString file;
        qsizetype start;
        bool operator==(const Wish&) const = default;
    };

    /// Keeps up to `limit` matches, and counts the others.
    explicit Outline(std::optional<qint64> limit = {});

    void apply(const Event& event);
    void addFile(const QString& name, const QList<Hit>& hits);

    std::optional<qint64> limit() const { return m_limit; }
    const QList<FolderNode>& folders() const { return m_folders; }
    const QList<FileNode>& files() const { return m_files; }
    const QList<Skip>& skipped() const { return m_skipped; }
    qint64 matchCount() const { return m_matchCount; } ///< found, kept or not
    qint64 fileCount() const { return m_fileCount; }
    qint64 keptMatchCount() const { return m_keptMatchCount; }
    qint64 leftOutMatchCount() const { return m_leftOutMatchCount; }
    qint64 takenMatchCount() const { return m_keptMatchCount - m_leftOutMatchCount; }
    qint64 takenFileCount() const;
    qint64 notShownMatchCount() const { return m_matchCount - m_keptMatchCount; }
    qint64 notShownFileCount() const { return m_fileCount - m_files.size(); }

    bool isFinished = false;
    bool isCancelled = false;
    std::optional<Preview> preview;
    LeftOut leftOut; ///< marks for files that are still to come
    std::optional<Wish> wish;

    /// The visible rows, from top to bottom.
    const QList<RowId>& rows() const { return m_rows; }
    int rowCount() const { return int(m_rows.size()); }
    Row row(int position) const { return makeRow(m_rows[position]); }
    Row makeRow(const RowId& id) const;
    std::optional<int> rowIndex(const RowId& id) const;

    /// Shows the matches with this text in their line, or in the name of their file, whatever its case.
    void setFilter(const QString& text);
    const QString& filter() const { return m_filter; }
    void setOpen(const RowId& id, bool isOpen);
    void setAllOpen(bool isOpen);
    /// The hits of a file that the filter lets through.
    QList<int> shownHits(int file) const;

    Mark mark(const RowId& id) const;
    /// Leaves out the shown matches of a row; takes them back when some are left out.
    void toggleMark(const RowId& id);
    void setLeftOut(int file, int hit, bool isLeftOut);
    void setAllLeftOut(bool isLeftOut); ///< of the shown matches
    /// How many matches of these files would be replaced although the filter hides them.
    qint64 hiddenTakenCount(const QSet<Path>& paths) const;
    /// All marks, for the outline of the next search; those for files still to come included.
    LeftOut leftOutByName() const;
    /// This outline with one match taken, and no other.
    Outline keepingOnly(const RowId& match) const;

    const std::optional<RowId>& selection() const { return m_selection; }
    void select(const std::optional<RowId>& id);
    void reveal(int file);
    /// To the next or previous shown match: whether the way went round at an end; none without matches.
    std::optional<bool> selectNext();
    std::optional<bool> selectPrevious();
    struct Place {
        Path path;
        TextRange range;
        bool operator==(const Place&) const = default;
    };
    std::optional<Place> match(int file, int hit) const;

    QString summary() const;
    QString filterSummary() const;
    QString skippedSummary() const;

private:
    struct Counts {
        qint64 taken, total;
    };
    Counts takenCounts(const RowId& id) const;
    void appendRows(int file);
    void rebuildRows();
    std::optional<bool> step(bool isForward);

    std::optional<qint64> m_limit;
    QList<FileNode> m_files;
    QList<FolderNode> m_folders;
    QHash<QString, int> m_folderIndex; // by path
    QList<Skip> m_skipped;
    qint64 m_matchCount = 0, m_fileCount = 0, m_keptMatchCount = 0, m_leftOutMatchCount = 0;
    QList<RowId> m_rows;
    QList<int> m_lastChain; // of the last file with rows
    QString m_filter;
    std::optional<RowId> m_selection;
};

/// "included", "partly included", "not included".
QString word(Outline::Mark mark);

}
