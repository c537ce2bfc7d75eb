/*
 * Finds the matches of one query in texts, and makes from them hits with their lines, edits, and
 * changes to whole documents. The constructor settles on one of two engines: plain search for
 * literal or empty patterns, a compiled expression for the others. Walks through a text use a
 * `Scan` made for that call, which goes from match to match and passes over candidates that split
 * a character. The scan holds the state of the search and the finder stays unchanged; as the scan
 * only refers to the finder and the text, both have to outlive it.
 */
#include "BrovikSearch/Finder.h"

#include "BrovikSearch/Lines.h"
#include "BrovikSearch/PlainSearch.h"
#include "BrovikSearch/Wildcard.h"

#include <numeric>

namespace BrovikKit::Search {

using Platform::composedRange;

static QString expressionFor(const Query& query)
{
    QString body = query.mode == Query::Mode::wildcard ? Wildcard::parse(query.pattern).pattern() : query.pattern;
    // Without the group, a guard would bind to one branch only: in `cat|dog` the one in front
    // would apply to `cat` alone. The group does not capture, so `$1` keeps its meaning.
    if (query.matchesAtWordStart || query.matchesAtWordEnd)
        body = QStringLiteral("(?:") + body + u')';
    // The guards look around without taking anything in, so the range stays that of the pattern.
    // They also hold at either end of the text, where no character stands.
    if (query.matchesAtWordStart)
        body.prepend(QStringLiteral("(?<![\\p{L}\\p{N}\\p{M}_])"));
    if (query.matchesAtWordEnd)
        body += QStringLiteral("(?![\\p{L}\\p{N}\\p{M}_])");
    return body;
}

Finder::Finder(const Query& query)
    : m_query(query)
    , m_clue(Clue::of(query))
{
    // An empty pattern goes to the plain search in any mode, because that finds nothing for it,
    // while an empty expression would match at each position. Without an expression, replacements
    // are not expanded either.
    if (query.mode == Query::Mode::literal || query.pattern.isEmpty()) {
        m_plain = std::make_shared<PlainPattern>(
            query.pattern, query.isCaseSensitive ? Qt::CaseSensitive : Qt::CaseInsensitive);
        return;
    }
    try {
        // `Clue` counts on anchors that match at lines: it lets `^` and `$` pass as staying in
        // their line.
        m_expression.emplace(expressionFor(query),
            Platform::Regex::Options{.ignoresCase = !query.isCaseSensitive, .anchorsMatchLines = true});
    } catch (const Platform::RegexError& error) {
        throw Problem(Problem::Kind::invalidPattern, QString::fromUtf8(error.what()));
    }
}

/// One way through the matches of a text.
class Finder::Scan {
public:
    Scan(const Finder& finder, QStringView text)
        : m_query(finder.m_query)
        , m_text(text)
    {
        if (finder.m_expression)
            m_expression.emplace(*finder.m_expression, text);
        else
            m_plain.emplace(*finder.m_plain, text);
    }

    /// The first match at `from` or later that is one for the reader, too.
    bool find(qsizetype from)
    {
        // `from` may equal the size of the text, so that an empty match at its very end is found.
        while (from <= m_text.size() && findCandidate(from)) {
            if (isWhole())
                return true;
            // Goes on just behind the start of the refused candidate, not behind its end, since a
            // good match may overlap it. For the whole word "aa" in "aaa aa", the candidates at 0
            // and 1 are refused and the one at 4 is taken.
            from = std::max(m_range.start + 1, composedRange(m_text, m_range.start).end());
        }
        return false;
    }

    bool findNext()
    {
        // Behind an empty match the way moves on by a whole character, or it would find the same
        // one forever. `x*` in "ab" matches at 0, 1 and 2; the step of at least 1 then leads past
        // the end, and `find` gives up.
        const qsizetype step = m_range.length ? 0 : std::max<qsizetype>(1, composedRange(m_text, m_range.end()).length);
        return find(m_range.end() + step);
    }

    bool isStopped() const { return m_expression && m_expression->isStopped(); }
    TextRange range() const { return m_range; }

    Match match() const
    {
        Match match{m_range, {m_range}};
        for (int i = 1; m_expression && i <= m_expression->groupCount(); ++i)
            match.groups.push_back(m_expression->group(i));
        return match;
    }

    /// The last match, expanded.
    QString expanded(const QString& replacement) const { return m_expression->expanded(replacement); }

private:
    bool findCandidate(qsizetype from)
    {
        if (m_expression) {
            if (!m_expression->find(from))
                return false;
            m_range = m_expression->range();
            return true;
        }
        const auto range = m_plain->find(from);
        m_range = range.value_or(TextRange{});
        return range.has_value();
    }

    bool isWhole() const
    {
        // Both ends of the text count as boundaries. With "e" followed by a combining accent, a
        // match of "e" alone ends at 1, inside the character that starts at 0, and is refused.
        const auto isBoundary
            = [&](qsizetype at) { return at <= 0 || at >= m_text.size() || composedRange(m_text, at).start == at; };
        if (!isBoundary(m_range.start) || !isBoundary(m_range.end()))
            return false;
        if (m_expression) // has guards of its own for words
            return true;
        // "cat" in "concat" starts at 3, and the "n" at 2 refuses it when the match has to start a
        // word.
        return !(m_query.matchesAtWordStart && m_range.start > 0 && isWordAt(m_range.start - 1))
            && !(m_query.matchesAtWordEnd && m_range.end() < m_text.size() && isWordAt(m_range.end()));
    }

    bool isWordAt(qsizetype position) const
    {
        // Judges the whole character by its first code point, so a letter with marks counts as a
        // letter even when the position is at a mark. The position has to lie inside the text, as
        // `first` needs something to return.
        const TextRange range = composedRange(m_text, position);
        const char32_t first = m_text.sliced(range.start, range.length).toUcs4().first();
        return first == U'_' || Platform::isAlphanumeric(first);
    }

    const Query& m_query;
    QStringView m_text;
    std::optional<Platform::RegexSearch> m_expression;
    std::optional<PlainSearch> m_plain;
    TextRange m_range;
};

Found<Match> Finder::matches(const QString& text) const
{
    Found<Match> found;
    Scan scan(*this, text);
    for (bool more = scan.find(0); more; more = scan.findNext())
        found.list.push_back(scan.match());
    // Has to be asked after the loop: a stopped search ends it just as a finished one does, and
    // the list then holds only what came before.
    found.isStopped = scan.isStopped();
    return found;
}

Found<Hit> Finder::hits(const QString& text) const
{
    Found<Hit> found;
    Scan scan(*this, text);
    std::optional<Lines> lines;
    for (bool more = scan.find(0); more; more = scan.findNext()) {
        // The lines are gone through only once there is a match. `lineAt` needs rising positions,
        // which the scan delivers.
        if (!lines)
            lines.emplace(text);
        const TextRange range = scan.range();
        const Lines::Line& line = lines->lineAt(range.start);
        const bool isSameLine = !found.list.empty() && found.list.back().line == line.index;
        // A match across a break is cut there: `b\nc` in "ab\ncd" has the range {1, 3}, but {1, 1}
        // in its line.
        const qsizetype start = std::min(range.start, line.end);
        found.list.push_back({
            .range = range,
            .line = line.index,
            .lineText = isSameLine ? found.list.back().lineText : text.sliced(line.start, line.length()),
            .rangeInLine = {start - line.start, std::min(range.length, line.end - start)},
        });
    }
    found.isStopped = scan.isStopped();
    return found;
}

std::optional<Match> Finder::firstMatch(const QString& text, qsizetype position) const
{
    Scan scan(*this, text);
    if (scan.find(std::clamp<qsizetype>(position, 0, text.size())))
        return scan.match();
    return {};
}

/// Whether a search that starts at the selection finds what the way from the start of the text would find: the pattern
/// cannot overlap itself.
bool Finder::searchesFromSelection() const
{
    const auto isAscii = [](QChar unit) { return unit.unicode() < 0x80; };
    const QString& typed = m_query.pattern;
    if (m_expression || typed.isEmpty()
        || (!m_query.isCaseSensitive && !std::all_of(typed.begin(), typed.end(), isAscii)))
        return false;
    const QString pattern = m_query.isCaseSensitive ? typed : typed.toLower();
    // A pattern overlaps itself when it ends as it begins. In "aaa" the way from the start finds
    // "aa" at 0 only, but a search from 1 would find another at 1. "abcab" is refused for its
    // "ab", while "abc" passes.
    for (qsizetype length = 1; length < pattern.size(); ++length) {
        if (pattern.endsWith(QStringView(pattern).first(length)))
            return false;
    }
    return true;
}

std::optional<Match> Finder::next(const QString& text, TextRange selection) const
{
    const qsizetype end = std::min(text.size(), selection.end());
    // From one empty match the way leads to another.
    const auto follows = [&](TextRange range) {
        return range.start >= end && !(selection.length == 0 && range.length == 0 && range.start <= selection.start);
    };
    Scan scan(*this, text);
    for (bool more = scan.find(searchesFromSelection() ? end : 0); more; more = scan.findNext()) {
        if (follows(scan.range()))
            return scan.match();
    }
    // Goes round to the first match, which is the selected one again when there is no other.
    return firstMatch(text);
}

std::optional<Match> Finder::previous(const QString& text, TextRange selection) const
{
    const auto precedes = [&](TextRange range) {
        return range.end() <= selection.start
            && !(selection.length == 0 && range.length == 0 && range.start >= selection.start);
    };
    // The scan only runs forward, so one pass over the whole text notes both the latest match
    // before the selection and the latest of the others. With matches of length 2 at 0, 4 and 8,
    // the selection {4, 2} leads to 0, and {0, 2} goes round to 8.
    std::optional<Match> before, last;
    Scan scan(*this, text);
    for (bool more = scan.find(0); more; more = scan.findNext()) {
        if (precedes(scan.range()))
            before = scan.match();
        else
            last = scan.match();
    }
    return before ? before : last;
}

void Finder::checkReplacement(const QString& replacement) const
{
    if (!expandsTemplates())
        return;
    if (const auto name = namedGroup(replacement))
        throw Problem(Problem::Kind::namedGroupInTemplate, *name);
}

std::vector<Edit> Finder::edits(const QString& text, const QString& replacement) const
{
    // Checked before the search, so that a replacement that cannot be used throws even where
    // nothing matches.
    checkReplacement(replacement);
    std::vector<Edit> edits;
    Scan scan(*this, text);
    // `expanded` refers to the match the scan stands at, so it has to be called before `findNext`.
    for (bool more = scan.find(0); more; more = scan.findNext())
        edits.push_back({scan.range(), expandsTemplates() ? scan.expanded(replacement) : replacement});
    // Throws away the edits found so far, so that no text is replaced by half.
    if (scan.isStopped())
        throw Problem(Problem::Kind::takesTooLong);
    return edits;
}

QString applyingEdits(const std::vector<Edit>& edits, const QString& text)
{
    QString result;
    // How far the original text has been used up. Replacing "b" by "X" in "abcb" adds "a", "X",
    // "c" and "X", with `copied` going from 0 to 2 to 4. An edit out of order would make the
    // length of a slice negative.
    qsizetype copied = 0;
    for (const Edit& edit : edits) {
        result += QStringView(text).sliced(copied, edit.range.start - copied);
        result += edit.replacement;
        copied = edit.range.end();
    }
    return result += QStringView(text).sliced(copied);
}

Replaced Finder::replaceAll(const QString& text, const QString& replacement) const
{
    const std::vector<Edit> all = edits(text, replacement);
    return {all.empty() ? text : applyingEdits(all, text), std::ssize(all)};
}

QString Finder::replacementForRange(const QString& text, TextRange range, const QString& replacement) const
{
    checkReplacement(replacement);
    if (!expandsTemplates())
        return replacement;
    Platform::RegexSearch search(*m_expression, text);
    // Matches again inside the whole text, as the groups are not known from the range. If the
    // expression does not fit the range, the replacement is used as written, with `$1` left in it.
    return search.matches(range) ? search.expanded(replacement) : replacement;
}

std::optional<QString> Finder::replacementForHit(const Hit& hit, const QString& replacement) const
{
    // A hit cut at the end of its line cannot be matched again from the line. A named group gives
    // none here, where `checkReplacement` would throw.
    if (hit.rangeInLine.length < hit.range.length || (expandsTemplates() && namedGroup(replacement)))
        return {};
    Scan scan(*this, hit.lineText);
    // Searches the line anew from its start. An expression that looks beyond the line may match
    // differently here, so only exactly the same range counts, and the loop ends once it is
    // passed.
    for (bool more = scan.find(0); more && scan.range().start <= hit.rangeInLine.start; more = scan.findNext()) {
        if (scan.range() == hit.rangeInLine)
            return expandsTemplates() ? scan.expanded(replacement) : replacement;
    }
    return {};
}

Results Finder::results(const std::vector<Document>& documents, const std::function<bool()>& isCancelled) const
{
    Results results;
    for (const Document& document : documents) {
        // Cancelling does not interrupt a document being searched, and the results of earlier ones
        // are kept.
        if (isCancelled()) {
            results.isComplete = false;
            break;
        }
        Found<Hit> found = hits(document.text);
        if (!found.list.empty() || found.isStopped)
            results.files.push_back({document.name, std::move(found.list), found.isStopped});
    }
    return results;
}

std::vector<Change> Finder::changes(const std::vector<Document>& documents, const QString& replacement) const
{
    std::vector<Change> changes;
    for (const Document& document : documents) {
        // If one document throws, the changes gathered from those before it are lost, too. The
        // count decides, not the text: a replacement equal to its match still makes a change.
        const Replaced replaced = replaceAll(document.text, replacement);
        if (replaced.count)
            changes.push_back({document.name, document.text, replaced.text, replaced.count});
    }
    return changes;
}

std::optional<QString> Finder::namedGroup(const QString& replacement)
{
    const auto isLetter = [](QChar unit) { return unit == u'_' || (unit.unicode() < 0x80 && unit.isLetter()); };
    const auto isInName = [&](QChar unit) { return isLetter(unit) || (unit >= u'0' && unit <= u'9'); };
    for (qsizetype i = 0; i + 1 < replacement.size(); ++i) {
        // Skips the escaped character, so `\$name` names no group. `$1` does not either, as a
        // digit is no letter.
        if (replacement[i] == u'\\') {
            ++i;
        } else if (replacement[i] == u'$' && isLetter(replacement[i + 1])) {
            const auto start = replacement.begin() + i + 1;
            return QString(start, std::find_if_not(start, replacement.end(), isInName) - start);
        } else if (replacement[i] == u'$' && replacement[i + 1] == u'{') {
            // `${ab}` gives "{ab}"; without a closing brace, everything behind the dollar sign is
            // taken.
            const qsizetype close = replacement.indexOf(u'}', i);
            return replacement.sliced(i + 1, (close < 0 ? replacement.size() : close + 1) - i - 1);
        }
    }
    return {};
}

// A file whose search was stopped counts only with the hits found until then.
qint64 Results::matchCount() const
{
    return std::accumulate(files.begin(), files.end(), qint64(0),
        [](qint64 sum, const FileHits& file) { return sum + std::ssize(file.hits); });
}

QString Replaced::summary(qint64 count)
{
    return count <= 0 ? QStringLiteral("Nothing replaced")
                      : QStringLiteral("Replaced ") + counted(count, "match", "matches");
}

}
