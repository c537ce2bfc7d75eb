/*
 * Turns commands and answers into changes of the panel's state and a list of effects for the
 * caller to carry out. Searches, reads, writes and undos therefore run in two halves: handle
 * returns an effect, and receive, filesRead, written or undone takes up the result. Numbers for
 * searches and reads, and state kept for writes and undos, let unwanted answers be dropped. A
 * replace reads the files, makes a plan, waits for a confirmation unless it is for a single match,
 * writes, and then searches again with the marks carried over.
 */
#include "BrovikFolder/Search/Panel.h"

#include "BrovikSearch/ResultList.h"

namespace BrovikKit::Folder::Search {

using BrovikKit::Search::counted;
using Replacement::Plan;
using Replacement::Refusal;
using Replacement::Report;

static const QString filesAreWritten = QStringLiteral("Files are still being written");

Panel::Panel(const Bar& bar, std::optional<qint64> limit)
    : bar(bar)
    , outline(limit)
    , m_limit(limit)
{
}

/// None when the query is no pattern.
static std::optional<Finder> finderFor(const Query& query)
{
    try {
        return Finder(query);
    } catch (const Problem&) {
        return {};
    }
}

std::optional<Problem> Panel::problem() const
{
    if (bar.query.pattern.isEmpty())
        return {};
    try {
        Finder{bar.query};
    } catch (const Problem& problem) {
        return problem;
    }
    return m_isReplacing ? bar.templateProblem() : std::nullopt;
}

// None means that the command may run. handle asks this first, so its cases can take the
// selection, the review and the last history entry as given.
std::optional<QString> Panel::reasonAgainst(Command command) const
{
    const auto unless = [](bool isPossible, const char* reason) {
        return isPossible ? std::nullopt : std::optional(QString::fromUtf8(reason));
    };
    switch (command) {
    case Command::cancel:
        return unless(m_isSearching, "No search is running");
    case Command::next:
    case Command::previous:
        return unless(outline.keptMatchCount() > 0, "There are no matches");
    case Command::toggleMark:
        return m_isReplacing ? unless(outline.selection().has_value(), "Nothing is selected")
                             : unless(false, "Replace is not shown");
    case Command::replaceOne:
        return reasonAgainstReplaceOne();
    case Command::reviewReplace:
        return reasonAgainstReview();
    case Command::confirmReplace:
        // isReviewCurrent reads m_review, so it is asked only when there is one.
        if (m_review && !isReviewCurrent())
            return QStringLiteral("The replace is no longer what was reviewed. Review it again");
        return m_review && isAtDisk() ? filesAreWritten : unless(m_review.has_value(), "No replace has been reviewed");
    case Command::undoReplace:
        return !m_history.isEmpty() && isAtDisk() ? filesAreWritten
                                                  : unless(!m_history.isEmpty(), "There is no replace to take back");
    default:
        return {};
    }
}

std::optional<QString> Panel::reasonAgainstReplaceOne() const
{
    if (!m_isReplacing)
        return QStringLiteral("Replace is not shown");
    if (const auto wrong = problem())
        return wrong->message();
    if (!isQueryCurrent())
        return QStringLiteral("Search again first");
    if (m_isSearching)
        return QStringLiteral("The search is still running");
    if (!outline.selection() || !outline.selection()->isMatch())
        return QStringLiteral("Select a match to replace");
    return isAtDisk() ? std::optional(filesAreWritten) : std::nullopt;
}

std::optional<QString> Panel::reasonAgainstReview() const
{
    if (const auto wrong = bar.templateProblem())
        return wrong->message();
    const bool isReady = m_isReplacing && outline.takenMatchCount() > 0;
    if (isReady && !isQueryCurrent())
        return QStringLiteral("Search again first");
    if (!isReady || m_isSearching)
        return QStringLiteral("Replace is not shown, or nothing is taken, or the search is still running");
    return isAtDisk() ? std::optional(filesAreWritten) : std::nullopt;
}

QString Panel::disabledReason(Command command) const
{
    return reasonAgainst(command).value_or(QStringLiteral("Not now"));
}

bool Panel::isReviewCurrent() const
{
    // Query, replacement and marks must all be as they were in review(), since the stored plan was
    // made from them.
    return m_review->query == bar.query && m_review->replacement == bar.replacement
        && m_review->leftOut == outline.leftOutByName();
}

Effects Panel::say(const QString& line)
{
    m_line = line;
    return {Effect::Say{line}};
}

Effects Panel::notify(const QString& line)
{
    m_notice = line;
    return say(line);
}

Effects Panel::handle(Command command)
{
    // A refusal is only spoken; m_line and m_notice keep what they hold.
    if (const auto reason = reasonAgainst(command))
        return {Effect::Say{*reason}};
    switch (command) {
    case Command::search:
        return search();
    case Command::cancel:
        m_isSearching = false;
        m_notice.reset();
        // Set here without waiting for an event, so that the summary below already says that the
        // search was stopped.
        outline.isCancelled = true;
        return Effects{Effect::CancelSearch{}} + say(outline.summary());
    case Command::next:
        return step(true);
    case Command::previous:
        return step(false);
    case Command::toggleReplace:
        m_isReplacing = !m_isReplacing;
        return say(m_isReplacing ? QStringLiteral("Replace is shown") : QStringLiteral("Replace is hidden"));
    case Command::toggleMark:
        outline.toggleMark(*outline.selection());
        return say(outline.makeRow(*outline.selection()).words);
    case Command::foldAll:
        outline.setAllOpen(false);
        return say(QStringLiteral("All results collapsed"));
    case Command::unfoldAll:
        outline.setAllOpen(true);
        return say(QStringLiteral("All results expanded"));
    case Command::replaceOne:
        m_review.reset();
        // The match is noted now, because the selection may move before the file has been read;
        // filesRead picks it up.
        m_readingOne = outline.selection();
        return readFiles({outline.files()[m_readingOne->index].path});
    case Command::reviewReplace:
        return readForReview();
    case Command::confirmReplace:
        // Contents still on their way are dropped, as they could bring up another review during
        // the write. The plan moves from the review to m_writing, so it cannot be confirmed twice,
        // and written needs it to shift the marks.
        m_isReading = false;
        m_writing = Writing{.plan = std::exchange(m_review, std::nullopt)->plan};
        return {Effect::Write{m_writing->plan}};
    case Command::undoReplace:
        m_isReading = false;
        // The entry stays in the history until undone learns how it went.
        m_isUndoing = true;
        return {Effect::Undo{m_history.last().journal}};
    case Command::includeIgnored:
        break;
    }
    m_ignoresIgnoredFiles = !m_ignoresIgnoredFiles;
    return say(m_ignoresIgnoredFiles ? QStringLiteral("Ignored files are left out")
                                     : QStringLiteral("Ignored files are searched too"));
}

Effects Panel::search()
{
    if (bar.query.pattern.isEmpty())
        return notify(QStringLiteral("Type what to look for"));
    try {
        Finder{bar.query};
    } catch (const Problem& problem) {
        m_notice = QStringLiteral("The pattern is not valid");
        return say(problem.message());
    }
    // Only the offer goes away; the history stays, and undoReplace remains possible.
    m_offersUndo = false;
    m_notice.reset();
    return startSearch() + say(QStringLiteral("Searching"));
}

Effects Panel::startSearch()
{
    Effects effects;
    if (m_isSearching)
        effects.append(Effect::CancelSearch{});
    // The new outline has no filter, marks, selection or wish, so callers that want marks or a
    // wish set them after this call. A review or a pending read belongs to the old matches and is
    // dropped as well.
    outline = Outline(m_limit);
    m_searched = bar.query;
    m_review.reset();
    m_isReading = false;
    m_isSearching = true;
    // The new number makes receive ignore events of the search before.
    effects.append(Effect::StartSearch{++m_search, bar.query, scope, m_ignoresIgnoredFiles});
    return effects;
}

/// Shows what the files hold after a write, with the same matches left out.
Effects Panel::searchAgain(const Report& report, const LeftOut& leftOut)
{
    // The present results stay when nothing was written or when the bar holds no pattern that can
    // be searched for.
    if (report.written.isEmpty() || !m_searched || bar.query.pattern.isEmpty() || !finderFor(bar.query))
        return {};
    const Effects effects = startSearch();
    outline.leftOut = leftOut;
    return effects;
}

Effects Panel::step(bool isForward)
{
    const std::optional<bool> wentRound = isForward ? outline.selectNext() : outline.selectPrevious();
    if (!wentRound)
        return say(QStringLiteral("No matches"));
    const Outline::RowId selected = *outline.selection();
    const Outline::Place place = *outline.match(selected.index, selected.hit);
    const QString round = isForward ? QStringLiteral("Went round to the first match. ")
                                    : QStringLiteral("Went round to the last match. ");
    return Effects{Effect::Show{place.path, place.range}}
    + say((*wentRound ? round : QString()) + outline.makeRow(selected).words);
}

Effects Panel::receive(int search, const Event& event)
{
    if (search != m_search)
        return {};
    outline.apply(event);
    // A slice adds its results silently; any other event ends the search and has the summary
    // spoken.
    if (std::holds_alternative<Slice>(event))
        return {};
    m_isSearching = false;
    return say(outline.summary());
}

Effects Panel::readFiles(const QList<Path>& paths)
{
    // The flag lets a read be given up without starting another; the new number makes filesRead
    // drop the answer to an earlier one.
    m_isReading = true;
    return {Effect::ReadFiles{++m_read, paths}};
}

Effects Panel::readForReview()
{
    m_readingOne.reset();
    QList<Path> paths;
    for (const Outline::FileNode& file : outline.files()) {
        if (file.leftOut.size() < file.hits.size())
            paths.append(file.path);
    }
    return readFiles(paths);
}

Effects Panel::filesRead(int read, const Replacement::Contents& contents)
{
    if (read != m_read || !m_isReading)
        return {};
    m_isReading = false;
    m_review.reset();
    // The exchange clears the note, so that it cannot turn a later read into a single replace. For
    // a single match the outline is narrowed to it, and one match or many then go through the same
    // planning.
    const auto one = std::exchange(m_readingOne, std::nullopt);
    try {
        const Finder finder(bar.query);
        const Plan plan
            = Replacement::plan(one ? outline.keepingOnly(*one) : outline, finder, bar.replacement, contents);
        return one ? writeOne(plan, *one) : review(plan);
    } catch (const Problem&) {
        return notify(QStringLiteral("The replacement text cannot be used"));
    }
}

Effects Panel::review(const Plan& plan)
{
    if (plan.matchCount() == 0)
        return notify(plan.summary());

    QStringList notes;
    const auto note = [&](qint64 count, const char* singular, const char* plural, const char* more = "") {
        if (count > 0)
            notes << counted(count, singular, plural) + QString::fromUtf8(more);
    };
    const auto refusals = [&](Refusal::Reason reason) {
        return std::count_if(
            plan.refused.begin(), plan.refused.end(), [&](const Refusal& refusal) { return refusal.reason == reason; });
    };
    // Only files in the plan count for the note on hidden matches, since those in refused files
    // are not going to be replaced.
    QSet<Path> paths;
    for (const Replacement::File& file : plan.files)
        paths.insert(file.path);
    note(refusals(Refusal::Reason::changedSinceSearch), "file changed since the search and is left as it is",
        "files changed since the search and are left as they are");
    note(refusals(Refusal::Reason::textUnavailable), "file could not be read and is left as it is",
        "files could not be read and are left as they are");
    note(refusals(Refusal::Reason::takesTooLong), "file takes too long to search and is left as it is",
        "files take too long to search and are left as they are");
    note(outline.hiddenTakenCount(paths), "of these matches is", "of these matches are", " hidden by the filter.");
    note(plan.notShownMatchCount, "match is not in the list and is", "matches are not in the list and are",
        " not replaced.");

    // Stored with all that the plan was made from, for isReviewCurrent to compare at the
    // confirmation. Nothing is written before that.
    m_review = Review{plan, bar.query, bar.replacement, outline.leftOutByName()};
    m_line = plan.summary();
    const QString title
        = QStringLiteral("Replace %1 in %2?")
              .arg(counted(plan.matchCount(), "match", "matches"), counted(plan.files.size(), "file", "files"));
    return {Effect::Confirm{title, notes}};
}

Effects Panel::writeOne(const Plan& plan, const Outline::RowId& match)
{
    if (plan.matchCount() == 0)
        return notify(plan.refused.isEmpty() ? plan.summary() : plan.refused.first().text());
    // The place to go to is worked out before the write, as the search that follows replaces the
    // outline and its numbers. placeAfter needs a plan with at least one edit, which the check
    // above ensures.
    m_writing = Writing{plan, placeAfter(plan, match)};
    return {Effect::Write{plan}};
}

static qsizetype growth(const Replacement::Edit& edit)
{
    // 3 characters replaced by 5 give 2; the same 3 removed give -3.
    return edit.replacement.size() - edit.range.length;
}

/// Where the match after a replaced one will be.
std::optional<Outline::Wish> Panel::placeAfter(const Plan& plan, const Outline::RowId& match) const
{
    Outline copy = outline;
    copy.select(match);
    copy.selectNext();
    const Outline::RowId next = *copy.selection();
    // The way led back to the match itself, or the filter shows none, so there is nothing to
    // select afterwards.
    if (next == match)
        return {};
    const Outline::Place place = *outline.match(next.index, next.hit);
    const Replacement::Edit& edit = plan.files.first().edits.front();
    // Only a later match in the same file moves: when 3 characters at 10 become 5, a match at 20
    // is wished for at 22. One in another file, or before the edit after going round, keeps its
    // start.
    const bool isMoved = next.index == match.index && edit.range.start < place.range.start;
    return Outline::Wish{joined(place.path), place.range.start + (isMoved ? growth(edit) : 0)};
}

/// Where matches start after the edits before them.
static QSet<qsizetype> shifted(const QSet<qsizetype>& starts, const std::vector<Replacement::Edit>& edits)
{
    // A set has no order, and the single pass below needs both lists ascending, so the edits have
    // to come sorted by start. With growth 2 at 5 and -3 at 20, the starts 8 and 30 become 10 and
    // 29.
    std::vector<qsizetype> sorted(starts.begin(), starts.end());
    std::sort(sorted.begin(), sorted.end());
    QSet<qsizetype> result;
    auto edit = edits.begin();
    qsizetype shift = 0;
    for (const qsizetype start : sorted) {
        for (; edit != edits.end() && edit->range.start < start; ++edit)
            shift += growth(*edit);
        result.insert(start + shift);
    }
    return result;
}

Effects Panel::written(const Report& report, const Replacement::Journal& journal)
{
    if (!m_writing)
        return {};
    const Writing writing = *std::exchange(m_writing, std::nullopt);
    m_review.reset();
    const LeftOut before = outline.leftOutByName();
    LeftOut after = before;
    for (const Replacement::File& file : writing.plan.files) {
        const auto isFile = [&](const Report::Written& written) { return written.path == file.path; };
        const auto starts = after.find(joined(file.path));
        // Marks move only in files that the report lists as written; in the others their starts
        // are left alone.
        if (starts != after.end() && std::any_of(report.written.begin(), report.written.end(), isFile))
            *starts = shifted(*starts, file.edits);
    }
    m_offersUndo = !journal.entries.isEmpty();
    if (m_offersUndo) {
        // The marks from before the write are kept with the journal, so that undone can put them
        // back.
        m_history.append({journal, before});
        trimHistory();
    }
    const Effects effects = notify(report.summary()) + searchAgain(report, after);
    // This has to follow searchAgain, which puts a new outline in place and would drop a wish set
    // earlier.
    if (m_offersUndo)
        outline.wish = writing.next;
    return effects;
}

Effects Panel::undone(const Report& report)
{
    if (!std::exchange(m_isUndoing, false))
        return {};
    Undoable undone = m_history.takeLast();
    LeftOut leftOut = outline.leftOutByName();
    for (const Report::Written& written : report.written) {
        const QString name = joined(written.path);
        // Files that were written back get the marks from before the replace; no entry there means
        // they had none. Marks in other files stay as they are now.
        if (undone.leftOut.contains(name))
            leftOut[name] = undone.leftOut[name];
        else
            leftOut.remove(name);
    }
    QSet<Path> failed;
    for (const Report::Failed& file : report.failed)
        failed.insert(file.path);
    undone.journal.entries.removeIf([&](const auto& entry) { return !failed.contains(entry.path); });
    if (!undone.journal.entries.isEmpty()) {
        m_history.append(undone);
        // Only entries that failed are left in the journal. After the first failure they stay last
        // in the history, so the next undo tries them again; after another one, putOff lets the
        // rest go first.
        if (std::exchange(m_history.last().hasFailed, true))
            putOff(failed);
    }
    m_offersUndo = !m_history.isEmpty();
    return notify(report.summary()) + searchAgain(report, leftOut);
}

/// Lets the replaces of all other files be taken back first. Those of each file keep their order.
void Panel::putOff(const QSet<Path>& paths)
{
    QList<Undoable> later = m_history;
    for (Undoable& undoable : later) {
        undoable.journal.entries.removeIf([&](const auto& entry) { return !paths.contains(entry.path); });
        undoable.hasFailed = true;
    }
    for (Undoable& undoable : m_history)
        undoable.journal.entries.removeIf([&](const auto& entry) { return paths.contains(entry.path); });
    // Undo takes from the end, so what stands in front comes last. With {x, y} and then {x} in the
    // history and x put off, the order becomes {x}, {x}, {y}: y is taken back next, and the newer
    // change to x still goes before the older one.
    m_history = later + m_history;
    m_history.removeIf([](const Undoable& undoable) { return undoable.journal.entries.isEmpty(); });
}

void Panel::trimHistory()
{
    constexpr qsizetype mostEntries = 50, mostBytes = 32 << 20;
    qsizetype entries = 0, bytes = 0;
    // Going from the newest to the oldest, a removal leaves the indexes still to be visited
    // unchanged.
    for (qsizetype i = m_history.size() - 1; i >= 0; --i) {
        // Entries that have failed are neither counted nor removed.
        if (m_history[i].hasFailed)
            continue;
        for (const Replacement::Journal::Entry& entry : std::as_const(m_history[i].journal.entries))
            bytes += entry.before.size() + entry.after.size();
        // The newest counted entry stays whatever its size. bytes includes removed entries too, so
        // once the limit is passed, all older counted ones go as well and no gap arises: sizes of
        // 20, 15 and 1 MiB, newest first, keep just the 20.
        if (++entries > mostEntries || (entries > 1 && bytes > mostBytes))
            m_history.removeAt(i);
    }
}

std::optional<Replacement::Journal> Panel::lastJournal() const
{
    return m_history.isEmpty() ? std::nullopt : std::optional(m_history.last().journal);
}

QStringList Panel::patterns(const QString& text)
{
    // "*.cpp, *.h" on one line and "build" on the next give three patterns. Empty pieces from
    // blank lines or trailing commas are removed, and a comma cannot be part of a pattern.
    QStringList patterns;
    for (const QString& line : text.split(u'\n')) {
        for (const QString& piece : line.split(u','))
            patterns << BrovikKit::Search::trimmedBlanks(piece);
    }
    patterns.removeAll(QString());
    return patterns;
}

Options Panel::searchOptions() const
{
    // One flag drives three options: turning it off lets in the default ignored names, hidden
    // entries and what ignore files list.
    return {
        .ignoredNames = m_ignoresIgnoredFiles ? Options::defaultIgnoredNames() : QSet<QString>(),
        .searchesHidden = !m_ignoresIgnoredFiles,
        .honoursIgnoreFiles = m_ignoresIgnoredFiles,
        .includePatterns = patterns(includeText),
        .excludePatterns = patterns(excludeText),
    };
}

Outline Panel::shownOutline() const
{
    // The preview is set in a copy, so the panel's own results stay without it. problem() is asked
    // before the Finder is made, because an invalid pattern would throw there.
    Outline shown = outline;
    shown.preview.reset();
    if (m_isReplacing && isQueryCurrent() && !problem())
        shown.preview = Outline::Preview{Finder(bar.query), bar.replacement};
    return shown;
}

}
