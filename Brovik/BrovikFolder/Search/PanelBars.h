#pragma once

#include "BrovikFolder/Search/Panel.h"

/// What stands around the outline of a panel. All of it is made anew from the panel whenever that has changed.
namespace BrovikKit::Folder::Search {

/// How the search stands, in a line or a few.
QString status(const Panel& panel);

/// The status, and buttons to step through the results.
struct ResultBar {
    enum class Part { count, previous, next, results };
    static constexpr std::array parts{Part::count, Part::previous, Part::next, Part::results};

    explicit ResultBar(const Panel& panel);

    QString count;
    bool isSettled; ///< the search has ended
    bool isSearching;
    bool isReplacing;
    std::map<Command, bool> enabled;
    bool operator==(const ResultBar&) const = default;

    bool isEnabled(Part part) const;
    bool isEnabled(Command command) const;
    /// What to say when this bar takes the place of another.
    std::optional<QString> announcement(const ResultBar& previous) const;
};

/// What a part does when it is pressed.
std::optional<Command> command(ResultBar::Part part);
/// What its menu offers.
QList<Command> menuCommands(ResultBar::Part part);
/// The name of a symbol; empty for the count.
QString symbolName(ResultBar::Part part);
QString title(ResultBar::Part part);

/// How many matches are taken, and buttons to replace them.
struct ReplaceLine {
    enum class Part { checked, replace, replaceAll };
    static constexpr std::array parts{Part::checked, Part::replace, Part::replaceAll};

    explicit ReplaceLine(const Panel& panel);

    bool isShown;
    QString count;
    std::map<Part, bool> enabled;
    bool operator==(const ReplaceLine&) const = default;

    bool isEnabled(Part part) const;
};

std::optional<Command> command(ReplaceLine::Part part);
QString title(ReplaceLine::Part part);

/// The menu for the place, and which files are searched there.
struct Where {
    struct ScopeItem {
        Scope scope;
        bool isSelected;
        bool operator==(const ScopeItem&) const = default;
    };

    /// `folder` is that of the file in which the reader works; it is offered, too.
    explicit Where(const Panel& panel, const Path& folder = {});

    QString scopeTitle;
    QList<ScopeItem> scopeItems;
    QString filesWords; ///< "*.md, not build"
    bool searchesIgnoredFiles;
    bool operator==(const Where&) const = default;
};

}
