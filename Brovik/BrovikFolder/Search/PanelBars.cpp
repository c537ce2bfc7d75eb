/*
 * Turns the state of a `Panel` into plain values for the bars around its outline: text, titles and
 * flags for what can be pressed. The constructors read the panel once and keep copies, so a bar
 * goes stale when the panel changes. Parts reach panel commands through `command` and
 * `menuCommands`.
 */
#include "BrovikFolder/Search/PanelBars.h"

namespace BrovikKit::Folder::Search {

QString status(const Panel& panel)
{
    if (panel.notice())
        return *panel.notice();
    const Outline& outline = panel.outline;
    // A cancelled search counts as settled, so without matches it gives the summaries below and
    // not the hint to type.
    const bool isSettled = outline.isFinished || outline.isCancelled;
    if (!panel.isSearching() && !isSettled && outline.matchCount() == 0)
        return QStringLiteral("Type what to look for, then press Return.");
    QStringList parts{outline.summary(), outline.filterSummary(), outline.skippedSummary()};
    if (outline.isFinished && outline.matchCount() == 0 && panel.ignoresIgnoredFiles()
        && panel.scope.kind != Scope::Kind::openFiles)
        parts << QStringLiteral("Ignored and hidden files were not searched.");
    // A summary with nothing to say is empty and would leave a stray separator: "A", "" and "B"
    // must give "A. B".
    parts.removeAll(QString());
    return parts.join(QStringLiteral(". "));
}

ResultBar::ResultBar(const Panel& panel)
    : count(status(panel))
    , isSettled(panel.outline.isFinished || panel.outline.isCancelled)
    , isSearching(panel.isSearching())
    , isReplacing(panel.isReplacing())
{
    for (const Command offered : {Command::previous, Command::next, Command::foldAll, Command::unfoldAll})
        enabled[offered] = panel.isEnabled(offered);
}

bool ResultBar::isEnabled(Command command) const
{
    const auto found = enabled.find(command);
    return found != enabled.end() && found->second;
}

bool ResultBar::isEnabled(Part part) const
{
    if (const auto own = command(part))
        return isEnabled(*own);
    const QList<Command> menu = menuCommands(part);
    // A part with neither command nor menu, such as the count, is enabled; `any_of` alone would
    // give false for the empty list.
    return menu.isEmpty() || std::any_of(menu.begin(), menu.end(), [&](Command offered) { return isEnabled(offered); });
}

std::optional<QString> ResultBar::announcement(const ResultBar& previous) const
{
    if (isSearching && !previous.isSearching)
        return QStringLiteral("Searching");
    // Silent while the search runs and when a settled bar repeats its text. A second search that
    // ends with the same text is still announced if the bar before it showed the search running.
    if (!isSettled || (previous.isSettled && previous.count == count))
        return {};
    return count;
}

std::optional<Command> command(ResultBar::Part part)
{
    switch (part) {
    case ResultBar::Part::previous:
        return Command::previous;
    case ResultBar::Part::next:
        return Command::next;
    default:
        return {};
    }
}

QList<Command> menuCommands(ResultBar::Part part)
{
    if (part != ResultBar::Part::results)
        return {};
    return {Command::foldAll, Command::unfoldAll};
}

QString symbolName(ResultBar::Part part)
{
    // The value of `Part` is the index, so a new part needs an entry at the same place here and in
    // `titles`.
    static const QStringList names{QString(), "chevron.up", "chevron.down", "ellipsis.circle"};
    return names[int(part)];
}

QString title(ResultBar::Part part)
{
    static const QStringList titles{QString(), "Previous match", "Next match", "Results options"};
    return titles[int(part)];
}

ReplaceLine::ReplaceLine(const Panel& panel)
    : isShown(panel.isReplacing() && panel.outline.keptMatchCount() > 0)
    , count(QStringLiteral("%1 of %2 checked").arg(panel.outline.takenMatchCount()).arg(panel.outline.keptMatchCount()))
{
    // Both parts have a command, so the optional can be dereferenced; `checked` has none and must
    // stay out of this list.
    for (const Part part : {Part::replace, Part::replaceAll})
        enabled[part] = panel.isEnabled(*command(part));
}

bool ReplaceLine::isEnabled(Part part) const
{
    const auto found = enabled.find(part);
    // A part that is not in the map, here `checked`, is enabled, while `ResultBar` treats a
    // missing command as disabled.
    return found == enabled.end() || found->second;
}

std::optional<Command> command(ReplaceLine::Part part)
{
    switch (part) {
    case ReplaceLine::Part::replace:
        return Command::replaceOne;
    case ReplaceLine::Part::replaceAll:
        return Command::reviewReplace;
    default:
        return {};
    }
}

QString title(ReplaceLine::Part part)
{
    static const QStringList titles{QString(), "Replace", "Replace All…"};
    return titles[int(part)];
}

QString Scope::title() const
{
    static const QStringList titles{QString(), "In Folder", "In Open Files"};
    return kind == Kind::subfolder ? longTitle() : titles[int(kind)];
}

QString Scope::longTitle() const
{
    static const QStringList titles{QString(), "In the folder", "In the open files"};
    return kind == Kind::subfolder ? QStringLiteral("In ") + joined(path) : titles[int(kind)];
}

QString Scope::searchTitle() const
{
    // Cuts the capital off "In the folder" to give "Search in the folder", so every long title has
    // to begin with "I".
    return QStringLiteral("Search i") + longTitle().sliced(1);
}

Where::Where(const Panel& panel, const Path& folder)
    : scopeTitle(panel.scope.title())
    , searchesIgnoredFiles(!panel.ignoresIgnoredFiles())
{
    QList<Scope> scopes{{Scope::Kind::folder}, {Scope::Kind::openFiles}};
    if (!folder.isEmpty())
        scopes.insert(1, Scope{Scope::Kind::subfolder, folder});
    // The comparison includes the path: when the panel searches a subfolder other than `folder`,
    // no item is selected, though `scopeTitle` still names it.
    for (const Scope& scope : std::as_const(scopes))
        scopeItems.append({scope, scope == panel.scope});

    const QStringList included = Panel::patterns(panel.includeText), excluded = Panel::patterns(panel.excludeText);
    QStringList words = included.isEmpty() ? QStringList{"All Files"} : included;
    if (!excluded.isEmpty())
        words << QStringLiteral("not ") + excluded.join(QStringLiteral(", "));
    if (searchesIgnoredFiles)
        words << QStringLiteral("ignored too");
    filesWords = words.join(QStringLiteral(", "));
}

}
