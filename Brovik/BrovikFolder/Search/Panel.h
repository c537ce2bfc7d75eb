#pragma once

#include "BrovikFolder/Search/Command.h"
#include "BrovikFolder/Search/Replacement.h"
#include "BrovikSearch/Bar.h"

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::Bar;
using BrovikKit::Search::Problem;
using BrovikKit::Search::Query;

/// Where a panel searches.
struct Scope {
    enum class Kind { subfolder, folder, openFiles };
    Kind kind = Kind::folder;
    Path path = {}; ///< of the subfolder
    bool operator==(const Scope&) const = default;

    QString title() const; ///< "In Open Files"
    QString longTitle() const; ///< "In the open files"
    QString searchTitle() const; ///< "Search in the open files"
};

/// What a panel asks of its host. Numbers come back with the answer.
namespace Effect {

/// Search, and hand each event to `Panel::receive`.
struct StartSearch {
    int number;
    Query query;
    Scope scope;
    bool ignoresIgnoredFiles;
    bool operator==(const StartSearch&) const = default;
};
struct CancelSearch {
    bool operator==(const CancelSearch&) const = default;
};
/// Open a file and select a match in it.
struct Show {
    Path path;
    TextRange range;
    bool operator==(const Show&) const = default;
};
/// Read files and hand those that could be read to `Panel::filesRead`.
struct ReadFiles {
    int number;
    QList<Path> paths;
    bool operator==(const ReadFiles&) const = default;
};
/// Ask whether to replace: the answer is the command `confirmReplace`, or `Panel::decline`.
struct Confirm {
    QString title;
    QStringList notes;
    bool operator==(const Confirm&) const = default;
};
/// Write a plan and answer with `Panel::written`.
struct Write {
    Replacement::Plan plan;
    bool operator==(const Write&) const = default;
};
/// Take a replace back and answer with `Panel::undone`.
struct Undo {
    Replacement::Journal journal;
    bool operator==(const Undo&) const = default;
};
/// Tell the reader, also by ear.
struct Say {
    QString line;
    bool operator==(const Say&) const = default;
};

}

using AnyEffect = std::variant<Effect::StartSearch, Effect::CancelSearch, Effect::Show, Effect::ReadFiles,
    Effect::Confirm, Effect::Write, Effect::Undo, Effect::Say>;
using Effects = QList<AnyEffect>;

/// A panel that searches a folder, replaces in it, and takes replaces back. It does nothing by itself: commands and
/// answers change it and give effects, which its host carries out in order. One write or undo runs at a time.
class Panel {
public:
    explicit Panel(const Bar& bar = {}, std::optional<qint64> limit = {});

    // The host changes these while people type, choose and select.
    Bar bar;
    Scope scope;
    Outline outline;
    QString includeText, excludeText; ///< patterns with commas or line feeds between them

    Effects handle(Command command);
    bool isEnabled(Command command) const { return !reasonAgainst(command); }
    /// What to say when a command is not enabled.
    QString disabledReason(Command command) const;

    /// Events of an older search than the last are not heard.
    Effects receive(int search, const Event& event);
    Effects filesRead(int read, const Replacement::Contents& contents);
    /// The reader does not want the replace that was reviewed.
    void decline() { m_review.reset(); }
    Effects written(const Replacement::Report& report, const Replacement::Journal& journal);
    Effects undone(const Replacement::Report& report);

    bool isReplacing() const { return m_isReplacing; } ///< the controls for it are shown
    bool isSearching() const { return m_isSearching; }
    bool ignoresIgnoredFiles() const { return m_ignoresIgnoredFiles; }
    bool offersUndo() const { return m_offersUndo; }
    const QString& line() const { return m_line; } ///< what was last said about a command or an answer
    const std::optional<QString>& notice() const { return m_notice; } ///< stays until the next search

    /// What is wrong with the query or the replacement.
    std::optional<Problem> problem() const;
    /// For the search that is started now.
    Options searchOptions() const;
    /// The outline to show, with what a replace would do.
    Outline shownOutline() const;
    std::optional<Replacement::Journal> lastJournal() const;
    /// "*.md, *.txt" as a list.
    static QStringList patterns(const QString& text);

private:
    /// A plan with all that it was made from.
    struct Review {
        Replacement::Plan plan;
        Query query;
        QString replacement;
        LeftOut leftOut;
    };
    struct Writing {
        Replacement::Plan plan;
        std::optional<Outline::Wish> next; // to select after a single replace
    };
    struct Undoable {
        Replacement::Journal journal;
        LeftOut leftOut; // before the replace
        bool hasFailed = false; // then it stays until it is written, or its files have changed
    };

    std::optional<QString> reasonAgainst(Command command) const;
    std::optional<QString> reasonAgainstReplaceOne() const;
    std::optional<QString> reasonAgainstReview() const;
    bool isQueryCurrent() const { return m_searched == bar.query; }
    bool isReviewCurrent() const;
    bool isAtDisk() const { return m_writing || m_isUndoing; }

    Effects say(const QString& line);
    Effects notify(const QString& line);
    Effects startSearch();
    Effects searchAgain(const Replacement::Report& report, const LeftOut& leftOut);
    Effects search();
    Effects step(bool isForward);
    Effects readFiles(const QList<Path>& paths);
    Effects readForReview();
    Effects review(const Replacement::Plan& plan);
    Effects writeOne(const Replacement::Plan& plan, const Outline::RowId& match);
    std::optional<Outline::Wish> placeAfter(const Replacement::Plan& plan, const Outline::RowId& match) const;
    void putOff(const QSet<Path>& paths);
    void trimHistory();

    std::optional<qint64> m_limit;
    bool m_isReplacing = false;
    bool m_ignoresIgnoredFiles = true;
    std::optional<Query> m_searched;
    int m_search = 0;
    bool m_isSearching = false;
    int m_read = 0;
    bool m_isReading = false;
    std::optional<Outline::RowId> m_readingOne;
    std::optional<Review> m_review;
    std::optional<Writing> m_writing;
    bool m_isUndoing = false; // the newest of the history
    QList<Undoable> m_history; // oldest first
    bool m_offersUndo = false;
    QString m_line;
    std::optional<QString> m_notice;
};

}
