/*
 * Holds the settings of a search bar and runs its searches. The choice, the match form and the
 * kind are not stored; they are read from `query` and written back to it. Each search makes a new
 * Finder from `query`. A Problem thrown on the way becomes part of the result in status and an
 * empty result in nextRange and previousRange, while replaceOne and replaceAll let it through to
 * the caller.
 */
#include "BrovikSearch/Bar.h"

namespace BrovikKit::Search {

using Mode = Query::Mode;

Bar::MatchForm Bar::matchForm() const
{
    // Both flags together mean the whole word, so this is asked before either flag alone.
    if (query.matchesWholeWord())
        return MatchForm::wholeWord;
    if (query.matchesAtWordStart)
        return MatchForm::startingWith;
    return query.matchesAtWordEnd ? MatchForm::endingWith : MatchForm::contains;
}

void Bar::setMatchForm(MatchForm form)
{
    query.matchesAtWordStart = form == MatchForm::wholeWord || form == MatchForm::startingWith;
    query.matchesAtWordEnd = form == MatchForm::wholeWord || form == MatchForm::endingWith;
}

Bar::Choice Bar::choice() const
{
    // The cast needs the match forms in the same order at the start of Choice. A wildcard query
    // shows as its match form.
    return query.mode == Mode::regularExpression ? Choice::regularExpression : Choice(matchForm());
}

void Bar::setChoice(Choice choice)
{
    // Choosing the regular expression again would otherwise clear the word flags below.
    if (choice == this->choice())
        return;
    const bool isRegex = choice == Choice::regularExpression;
    // Only leaving a regular expression goes back to literal; a wildcard query stays one when the
    // match form changes.
    if (isRegex || query.mode == Mode::regularExpression)
        query.mode = isRegex ? Mode::regularExpression : Mode::literal;
    setMatchForm(isRegex ? MatchForm::contains : MatchForm(choice));
}

Bar::Kind Bar::kind() const
{
    switch (query.mode) {
    case Mode::literal:
        return Kind::standard;
    case Mode::wildcard:
        return Kind::wildcard;
    case Mode::regularExpression:
        break;
    }
    return Kind::regex;
}

// Leaves the word flags alone, unlike setChoice.
void Bar::setKind(Kind kind)
{
    query.mode = kind == Kind::standard ? Mode::literal
        : kind == Kind::wildcard        ? Mode::wildcard
                                        : Mode::regularExpression;
}

void Bar::toggleKind(Kind kind)
{
    setKind(kind == this->kind() ? Kind::standard : kind);
}

std::optional<Problem> Bar::templateProblem() const
{
    if (query.mode != Mode::regularExpression || query.pattern.isEmpty())
        return {};
    const auto name = Finder::namedGroup(replacement);
    return name ? std::optional(Problem(Problem::Kind::namedGroupInTemplate, *name)) : std::nullopt;
}

static std::optional<qint64> indexOf(const Found<Match>& matches, TextRange selection)
{
    // The range must be equal; a selection inside a match has no index.
    const auto found = std::find_if(
        matches.list.begin(), matches.list.end(), [&](const Match& match) { return match.range == selection; });
    return found == matches.list.end() ? std::nullopt : std::optional<qint64>(found - matches.list.begin());
}

Bar::Status Bar::status(const QString& text, TextRange selection) const
{
    try {
        const Found<Match> matches = Finder(query).matches(text);
        Status status{.count = matches.list.size(), .current = indexOf(matches, selection)};
        // A search that was stopped keeps its count, but Status::text shows the problem instead.
        if (matches.isStopped)
            status.problem.emplace(Problem::Kind::takesTooLong);
        return status;
    } catch (const Problem& problem) {
        return {.problem = problem};
    }
}

QString Bar::Status::text(const QString& pattern) const
{
    if (pattern.isEmpty())
        return {};
    if (problem) {
        switch (problem->kind()) {
        case Problem::Kind::namedGroupInTemplate:
            return QStringLiteral("Not a valid replacement");
        case Problem::Kind::invalidPattern:
            return QStringLiteral("Not a valid pattern");
        case Problem::Kind::takesTooLong:
            return QStringLiteral("The pattern takes too long");
        }
    }
    if (count <= 0)
        return QStringLiteral("No matches");
    // `current` counts from 0, so 4 with a count of 12 reads "5 of 12".
    return current ? QStringLiteral("%1 of %2").arg(*current + 1).arg(count) : counted(count, "match", "matches");
}

static std::optional<TextRange> rangeOf(const std::optional<Match>& match)
{
    return match ? std::optional(match->range) : std::nullopt;
}

std::optional<TextRange> Bar::nextRange(const QString& text, TextRange selection) const
{
    try {
        return rangeOf(Finder(query).next(text, selection));
    } catch (const Problem&) {
        // Looks the same as finding nothing; status is what tells the reason.
        return {};
    }
}

std::optional<TextRange> Bar::previousRange(const QString& text, TextRange selection) const
{
    try {
        return rangeOf(Finder(query).previous(text, selection));
    } catch (const Problem&) {
        return {};
    }
}

std::optional<Bar::Step> Bar::replaceOne(const QString& text, TextRange selection) const
{
    const Finder finder(query);
    // A selection that is not a match only moves to the next one, so the replacement takes a
    // second call.
    if (!indexOf(finder.matches(text), selection)) {
        const auto next = finder.next(text, selection);
        return next ? std::optional(Step{.selection = next->range}) : std::nullopt;
    }
    const Edit edit{selection, finder.replacementForRange(text, selection, replacement)};
    // A match {10, 3} replaced by five characters gives {15, 0}, from where the search goes on
    // after the new text.
    const TextRange behind{selection.start + edit.replacement.size(), 0};
    // Searches the text as it will be, since the edit is returned and not applied here.
    const auto next = finder.next(applyingEdits({edit}, text), behind);
    return Step{edit, next ? next->range : behind};
}

Replaced Bar::replaceAll(const QString& text) const
{
    return Finder(query).replaceAll(text, replacement);
}

QString title(Bar::Choice choice)
{
    // Indexed by the enumerator, so the order here must follow Choice; the lists below depend on
    // their enums likewise.
    static const QStringList titles{"Contains", "Whole word", "Starting with", "Ending with", "Regular expression"};
    return titles[int(choice)];
}

QString title(Bar::MatchForm form)
{
    static const QStringList titles{"Contains", "Whole Word", "Starting With", "Ending With"};
    return titles[int(form)];
}

QString title(Bar::Kind kind)
{
    return kind == Bar::Kind::regex ? QStringLiteral("Regular expression") : shortTitle(kind);
}

QString shortTitle(Bar::Kind kind)
{
    static const QStringList titles{"Default", "Wildcard", "Regex"};
    return titles[int(kind)];
}

QString help(Bar::Kind kind)
{
    static const QStringList texts{"The text as typed", "* any run of characters in a line, ? any one",
        "A regular expression; $1 in the replacement"};
    return texts[int(kind)];
}

QString accessibilityLabel(Bar::Kind kind)
{
    // Puts the signs of the help text into words. The standard kind reads "Search kind: Default.
    // The text as typed".
    static const QStringList more{
        ". The text as typed", ". Star stands for any run of characters in a line", QString()};
    return QStringLiteral("Search kind: ") + title(kind) + more[int(kind)];
}

QString rawValue(Bar::Choice choice)
{
    static const QStringList names{"contains", "wholeWord", "startingWith", "endingWith", "regularExpression"};
    return names[int(choice)];
}

QString rawValue(Bar::Shown shown)
{
    static const QStringList names{"closed", "find", "findAndReplace"};
    return names[int(shown)];
}

}
