/*
 * Works out a replace in memory, writes it through a `Disk`, and keeps what is needed to reverse
 * it. `planReading` searches each file with taken matches again and gives either a `File` with its
 * old and new bytes or a `Refusal`. `Plan::write` passes the old bytes as the expected content and
 * journals what was written; `Journal::undo` makes the same kind of write with the two swapped.
 * Both gather the answers of the disk in a `Report` through `note`.
 */
#include "BrovikFolder/Search/Replacement.h"

#include "BrovikFolder/Search/Bytes.h"

#include <numeric>

namespace BrovikKit::Folder::Search::Replacement {

using BrovikKit::Search::counted;
using BrovikKit::Search::Problem;

static qint64 sum(const auto& list, auto&& count)
{
    // The type of the start value is the type of the sum, so a plain 0 would add up in `int`.
    return std::accumulate(
        list.begin(), list.end(), qint64(0), [&](qint64 sum, const auto& item) { return sum + count(item); });
}

static constexpr auto matchesOf = [](const auto& item) { return item.matchCount; };

static QString matchesInFiles(qint64 matches, qint64 files)
{
    return counted(matches, "match", "matches") + QStringLiteral(" in ") + counted(files, "file", "files");
}

QString Refusal::text() const
{
    const auto why = [&] {
        switch (reason) {
        case Reason::changedSinceSearch:
            return "it has changed since the search";
        case Reason::takesTooLong:
            return "searching it takes too long";
        case Reason::textUnavailable:
            break;
        }
        return "its text could not be read";
    };
    return joined(path) + QStringLiteral(" is left as it is: ") + QString::fromUtf8(why());
}

/// Whether the search still finds what the outline shows. More may have come behind it.
static bool stillMatches(const std::vector<Edit>& edits, const QList<Hit>& hits)
{
    // The size has to be checked first, since `equal` reads as many edits as there are hits. Two
    // hits match three edits if the first two ranges agree; three hits never match two edits.
    return std::ssize(edits) >= hits.size()
        && std::equal(hits.begin(), hits.end(), edits.begin(),
            [](const Hit& hit, const Edit& edit) { return hit.range == edit.range; });
}

static std::variant<File, Refusal::Reason> planFor(const Outline::FileNode& node, const Finder& finder,
    const QString& replacement, const std::optional<QByteArray>& bytes)
{
    const auto text = bytes ? Bytes::text(*bytes) : std::nullopt;
    if (!text)
        return Refusal::Reason::textUnavailable;
    std::vector<Edit> edits;
    try {
        edits = finder.edits(*text, replacement);
    } catch (const Problem& problem) {
        // A search that takes too long concerns this file alone, so it becomes a refusal and the
        // others go on. Any other problem leaves through `planReading` and ends the whole plan.
        if (problem.kind() != Problem::Kind::takesTooLong)
            throw;
        return Refusal::Reason::takesTooLong;
    }
    // `leftOut` holds positions in the list of hits, so one range that differs refuses the whole
    // file: the positions could then point at other matches.
    if (!stillMatches(edits, node.hits))
        return Refusal::Reason::changedSinceSearch;
    std::vector<Edit> taken;
    // Runs over the hits, not the edits, so matches behind the last one shown are not replaced.
    // With five edits, three hits and position 1 left out, edits 0 and 2 are taken.
    for (int hit = 0; hit < node.hits.size(); ++hit) {
        if (!node.leftOut.contains(hit))
            taken.push_back(edits[hit]);
    }
    const QString replaced = BrovikKit::Search::applyingEdits(taken, *text);
    return File{node.path, *text, replaced, taken, *bytes, Bytes::data(replaced, *bytes)};
}

Plan planReading(const Outline& outline, const Finder& finder, const QString& replacement,
    const std::function<std::optional<QByteArray>(const Path&)>& read)
{
    Plan plan{.notShownMatchCount = outline.notShownMatchCount()};
    for (const Outline::FileNode& node : outline.files()) {
        // A file with nothing taken is neither read nor refused, so it does not appear in the plan
        // at all.
        if (node.leftOut.size() >= node.hits.size())
            continue;
        const auto planned = planFor(node, finder, replacement, read(node.path));
        if (const auto* file = std::get_if<File>(&planned))
            plan.files.append(*file);
        else
            plan.refused.append({node.path, std::get<Refusal::Reason>(planned)});
    }
    return plan;
}

Plan plan(const Outline& outline, const Finder& finder, const QString& replacement, const Contents& contents)
{
    return planReading(outline, finder, replacement, [&](const Path& path) {
        const auto found = contents.find(path);
        // A path without contents gives no bytes, which `planFor` turns into the refusal
        // `textUnavailable`.
        return found == contents.end() ? std::nullopt : std::optional(*found);
    });
}

qint64 Plan::matchCount() const
{
    return sum(files, [](const File& file) { return std::ssize(file.edits); });
}

QString Plan::summary() const
{
    const QString leftAlone = refused.isEmpty()
        ? QString()
        : QStringLiteral("; ") + counted(refused.size(), "file is left as it is", "files are left as they are");
    if (matchCount() == 0)
        return QStringLiteral("Nothing to replace") + leftAlone;
    QString summary = QStringLiteral("Replace ") + matchesInFiles(matchCount(), files.size()) + leftAlone;
    if (notShownMatchCount)
        summary += QStringLiteral("; ") + counted(notShownMatchCount, "match is", "matches are")
            + QStringLiteral(" not in the list and not replaced");
    return summary;
}

/// Notes the answer; true when the file was written.
static bool note(Report& report, const Path& path, qint64 matchCount, const Answer& answer)
{
    if (answer.kind == Answer::Kind::written)
        report.written.append({path, matchCount});
    else if (answer.kind == Answer::Kind::changedOnDisk)
        report.changed.append(path);
    else
        report.failed.append({path, answer.why});
    return answer.kind == Answer::Kind::written;
}

Plan::Outcome Plan::write(Disk& disk, const std::function<bool(const Path&)>& isWanted) const
{
    Outcome outcome{.report = {Report::Kind::replace}};
    for (const File& file : files) {
        const qint64 count = std::ssize(file.edits);
        // The order matters: an unwanted file is not written and is missing from the report too,
        // while a wanted one is noted whatever the answer. Only a written file enters the journal,
        // so undo never touches one that was refused or failed.
        if (isWanted(file.path)
            && note(outcome.report, file.path, count, disk.write(file.path, file.replacedBytes, file.originalBytes)))
            outcome.journal.entries.append({file.path, file.originalBytes, file.replacedBytes, count});
    }
    return outcome;
}

qint64 Journal::matchCount() const
{
    return sum(entries, matchesOf);
}

Report Journal::undo(Disk& disk) const
{
    Report report{Report::Kind::undo};
    // Expecting `after` leaves a file alone that was edited since the replace. Going backwards
    // also matters if a path stands twice: after A to B and B to C, C must become B before B can
    // become A.
    for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
        note(report, entry->path, entry->matchCount, disk.write(entry->path, entry->before, entry->after));
    return report;
}

qint64 Report::matchCount() const
{
    return sum(written, matchesOf);
}

QString Report::summary() const
{
    const bool isUndo = kind == Kind::undo;
    // This opening stays when no file was written, and the counts of changed and failed files are
    // still added to it.
    QString summary = isUndo ? QStringLiteral("Nothing taken back") : QStringLiteral("Nothing replaced");
    if (!written.isEmpty())
        summary = (isUndo ? QStringLiteral("Undid the replace of ") : QStringLiteral("Replaced "))
            + matchesInFiles(matchCount(), written.size());
    if (!changed.isEmpty())
        summary += QStringLiteral("; ")
            + counted(changed.size(), "file was left as it is because it had changed",
                "files were left as they are because they had changed");
    if (!failed.isEmpty())
        summary
            += QStringLiteral("; ") + counted(failed.size(), "file", "files") + QStringLiteral(" could not be written");
    return summary;
}

}
