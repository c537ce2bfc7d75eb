/*
 * Colours the lines that show, and others on request, with the syntax runs that a LineScanner
 * supplies. Edits go to the scanner first, so that its states are up to date, and then to the
 * visible lines; scrolling, resizing and changes to what is hidden lead there too. When the
 * scanner can replace its guesses, the visible lines are redone and onBetterColors passes the news
 * on.
 */
#include "Highlighter.h"

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Editor::Theme;
using Platform::TextRange;

Color themeColor(Theme::Role role)
{
    // Built once, on the first call. Indexing by the role's value relies on allCases() listing the
    // roles in the order of their values, from 0.
    static const auto colors = [] {
        const auto in = [](const Theme& theme, Theme::Role role) {
            return std::apply(CGColor::rgb, theme.colour(role).fractions());
        };
        std::vector<Color> all;
        for (const Theme::Role role : Platform::allCases<Theme::Role>())
            all.emplace_back(in(Theme::light(), role), in(Theme::dark(), role));
        return all;
    }();
    return colors[std::size_t(role)];
}

Highlighter::Highlighter(Platform::TextView& view, Syntax::LanguagePtr language)
    : m_view(view)
    , m_scanner(view.storage(), std::move(language), [this] {
        colorVisibleLines();
        if (onBetterColors)
            onBetterColors();
    })
{
    m_observations.push_back(observeForegroundEdits(view, [this](TextRange edited, qsizetype) {
        m_scanner.follow(edited);
        colorVisibleLines();
    }));
    using enum Platform::TextView::Notice;
    for (const auto notice : {hiddenRangesChanged, resized, documentSizeChanged, scrolled})
        m_observations.push_back(view.observe(notice, [this] { colorVisibleLines(); }));
    colorVisibleLines();
}

void Highlighter::colorVisibleLines()
{
    const Platform::LayoutManager& layout = m_view.layoutManager();
    for (const TextRange shown : layout.visibleRanges(layout.rangeIn(m_view.visibleRect()))) {
        // A visible range can start or end within a line. The scanner works by whole lines, so the
        // line is looked up whole and the colouring cut to the part that shows.
        for (qsizetype offset = shown.start; offset < shown.end();) {
            const TextRange line = m_view.storage().paragraphRange(offset);
            colorLine(line, line.intersected(shown));
            offset = line.end();
        }
    }
}

void Highlighter::colorLineFrom(qsizetype start, qsizetype length)
{
    const TextRange line = m_view.storage().paragraphRange(start);
    colorLine(line, line.intersected({start, length}));
}

/// A line that has its colours already keeps its shape.
void Highlighter::colorLine(TextRange line, TextRange part)
{
    std::vector<Text::ForegroundRun> wanted, present;
    for (const auto& [range, kind] : m_scanner.lineAt(line.start).runs) {
        // The scanner's ranges count from the start of the line: in a line that starts at 100, a
        // run from 4 to 9 becomes 104 to 109.
        const TextRange run
            = TextRange::between(line.start + range.lowerBound, line.start + range.upperBound).intersected(part);
        const auto role = run.isEmpty() ? std::nullopt : Editor::forSyntaxKind(kind.name);
        if (!role)
            continue;
        // Touching runs of one colour become one: 0 to 3 and 3 to 5 are kept as 0 to 5.
        if (!wanted.empty() && wanted.back().range.end() == run.start && wanted.back().color == themeColor(*role))
            wanted.back().range.length += run.length;
        else
            wanted.push_back({run, themeColor(*role)});
    }
    forEachForegroundRun(m_view, part, [&](const std::optional<Color>& color, TextRange run) {
        if (color)
            present.push_back({run, *color});
    });
    if (wanted != present)
        updateTemporaryForegroundRuns(m_view, themeColor(Theme::Role::text), wanted, {&part, 1}, true);
}

bool Highlighter::isInStringOrComment(qsizetype offset)
{
    // The upper bound is outside the run: a string from column 2 to 5 holds column 4 but not 5.
    const qint64 column = offset - m_view.storage().paragraphRange(offset).start;
    return std::ranges::any_of(m_scanner.lineAt(offset).runs, [column](const Syntax::Run& run) {
        return run.range.lowerBound <= column && column < run.range.upperBound
            && (run.kind == Syntax::Kind::string || run.kind == Syntax::Kind::comment);
    });
}
