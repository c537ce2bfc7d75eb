/*
 * Decorates a text view with chips, line marks, ghost lines and washes at set line numbers. Small
 * local helpers turn a line number into an offset, a paragraph or its first word, and the calls
 * build on them. Span washes also get an observer that shifts them when characters change.
 */
#include "SampleAnnotations.h"

#include "Highlighter.h"

#include "BrovikText/Annotations/AnnotationLayoutManager.h"
#include "BrovikText/Annotations/Members.h"

#include <QToolTip>

using namespace BrovikKit;
using namespace BrovikKit::Text;
using namespace BrovikKit::Native::TextView;
using Role = Editor::Theme::Role;

void addSampleAnnotations(Platform::TextView& view, const LineNumbers& lines)
{
    const Platform::TextStorage& text = view.storage();
    const auto start
        = [&](qsizetype line) { return lines.starts()[std::clamp<qsizetype>(line, 1, lines.count()) - 1]; };
    const auto whole = [&](qsizetype line) { return text.paragraphRange(start(line)); };
    const auto firstWord = [&](qsizetype line) {
        const QString words = text.text(whole(line));
        // Simplifying drops the indent, and the search below finds it again: "    return sum;"
        // gives the range from 4 of length 6, counted from the line's start. A blank line gives an
        // empty range.
        const QString word = words.simplified().section(' ', 0, 0);
        return TextRange{start(line) + words.indexOf(word), word.size()};
    };
    const auto mark = [&](qsizetype line, MarkSeverity severity, const QString& words) {
        return LineMark{start(line), severity, words, firstWord(line), words, words};
    };
    const auto explain = [&view](CGRect chip) {
        const CGRect frame = view.toWidget(chip);
        QToolTip::showText(view.mapToGlobal(QPoint(frame.minX(), frame.maxY())), "A host would list them here.", &view);
    };

    setAnnotationChips(view,
        {{.characterIndex = start(2), .text = "3 callers", .tone = AnnotationTone::info, .anchoredAction = explain},
            {start(2), "Tested", AnnotationTone::success}});
    setLineMarks(view,
        {mark(4, MarkSeverity::info, "A sample remark"), mark(10, MarkSeverity::warning, "A sample warning"),
            mark(17, MarkSeverity::error, "A sample error")});
    setGhostLines(view,
        {{start(23), "    return 0;", GhostLine::Kind::removed},
            {start(23), "    check(sum);", GhostLine::Kind::added, "A sample suggestion"}});
    setRangeWashes(view, {{whole(17), WashTone::failure}, {whole(lines.count() - 10), WashTone::caution}});
    setSpanWashes(
        view, Spans({firstWord(15), firstWord(28)}), themeColor(Role::searchHit), themeColor(Role::searchHitBorder));
}

Platform::NotificationCenter::Token carrySpanWashes(Platform::TextView& view)
{
    return view.storage().observeWillProcess([&view](const Platform::TextEdit& edit) {
        Spans& spans = annotationLayoutManager(view).spans;
        // Changes of attributes alone leave the offsets as they are.
        if (edit.changesCharacters)
            spans = spans.adjusted(Edit::of(edit.range, edit.changeInLength));
    });
}
