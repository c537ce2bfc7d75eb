/*
 * Pairs opening and closing signs over the lines of a text and turns the pairs that lie far enough
 * apart into folds. `sequence` reduces a line to the signs that count. The pass feeds these, line
 * by line, to a stack of open lines, and the checks made with runs after an edit compare them or
 * look whether there are some. A pass holds its own copies of the lines and the highlighting, so
 * it can go on while the caller's change.
 */
#include "BrovikSyntax/Folding/Braces.h"

#include "BrovikSyntax/Scan.h"
#include "Core/Fatal.h"

namespace BrovikKit::Folding {

using Syntax::Kind;

Braces::Braces(char32_t opening, char32_t closing)
    : m_opening(char16_t(opening))
    , m_closing(char16_t(closing))
{
    // Checks the parameters, since the members have already been narrowed to 16 bits.
    Platform::require(
        opening != closing && std::max(opening, closing) <= 0xFFFF, "Braces are two different characters of one unit.");
}

const Braces Braces::curly(U'{', U'}');
const Braces Braces::square(U'[', U']');

QString Braces::sequence(QStringView line, const std::vector<Syntax::Run>& runs) const
{
    const auto nextBrace = [&](auto from) {
        return std::find_if(from, line.end(), [this](QChar unit) { return unit == m_opening || unit == m_closing; });
    };
    auto brace = nextBrace(line.begin());
    if (brace == line.end())
        return {};

    std::vector<Syntax::Range> hidden;
    for (const Syntax::Run& run : runs) {
        if (run.kind == Kind::string || run.kind == Kind::comment)
            hidden.push_back(run.range);
    }
    // The walk below goes through the ranges once, in step with the braces, so they have to be
    // ordered by their starts.
    std::sort(hidden.begin(), hidden.end(), [](auto& a, auto& b) { return a.lowerBound < b.lowerBound; });

    QString braces;
    for (auto range = hidden.begin(); brace != line.end(); brace = nextBrace(brace + 1)) {
        const qint64 position = brace - line.begin();
        // In `a{ "}" }` the string covers 3 to 6: the brace at 1 lies before it, that at 4 inside
        // and that at 7 past it, which leaves `{}`.
        while (range != hidden.end() && range->upperBound <= position)
            ++range;
        if (range == hidden.end() || position < range->lowerBound)
            braces += *brace;
    }
    return braces;
}

Folds Braces::folds(const QStringList& lines, const Lines& syntax) const
{
    Pass pass(*this, lines, syntax);
    pass.advance(lines.size());
    return pass.folds();
}

std::unique_ptr<Folding::Pass> Braces::makePass(const QStringList& lines, const Lines& syntax) const
{
    return std::make_unique<Pass>(*this, lines, syntax);
}

/// The line with each of its words as one letter: what can make a difference to braces, comments and strings.
static QString shape(const QString& line)
{
    QString result;
    for (const QChar unit : line) {
        if (!Syntax::Scan::continuesWord(unit.unicode()))
            result += unit;
        else if (!result.endsWith(u'a'))
            result += u'a';
    }
    return result;
}

bool Braces::needsRefold(const QStringList& oldLines, const QStringList& newLines) const
{
    return !std::equal(oldLines.begin(), oldLines.end(), newLines.begin(), newLines.end(),
        [](const QString& a, const QString& b) { return shape(a) == shape(b); });
}

bool Braces::needsRefoldWithRuns(
    const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines, const LineRuns& newRuns) const
{
    const auto count = std::size_t(oldLines.size());
    if (oldRuns.size() != count || std::size_t(newLines.size()) != count || newRuns.size() != count)
        return true;
    for (std::size_t i = 0; i < count; ++i) {
        // Folds depend on nothing but which braces stand in which line, so equal sequences line by
        // line mean equal folds.
        if (sequence(oldLines[i], oldRuns[i]) != sequence(newLines[i], newRuns[i]))
            return true;
    }
    return false;
}

bool Braces::isFoldNeutral(
    const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines, const LineRuns& newRuns) const
{
    const auto haveNone = [this](const QStringList& lines, const LineRuns& runs) {
        // Also false when there are not as many runs as lines.
        return std::equal(lines.begin(), lines.end(), runs.begin(), runs.end(),
            [this](const QString& line, const auto& lineRuns) { return sequence(line, lineRuns).isEmpty(); });
    };
    return haveNone(oldLines, oldRuns) && haveNone(newLines, newRuns);
}

Braces::Pass::Pass(const Braces& braces, const QStringList& lines, const Lines& syntax)
    : m_braces(braces)
    , m_lines(lines)
    , m_syntax(syntax)
    , m_reach(lines.size(), 0)
{
}

void Braces::Pass::advance(qint64 lineCount)
{
    for (qint64 left = std::max<qint64>(lineCount, 1); left > 0 && !isFinished(); --left)
        lookAtNextLine();
}

void Braces::Pass::lookAtNextLine()
{
    static const std::vector<Syntax::Run> none;
    const qint64 line = m_next++;
    // Lines past the end of the highlighting have no runs, so all their braces count.
    const auto& runs = line < std::ssize(m_syntax) ? m_syntax[line].runs : none;
    for (const QChar brace : m_braces.sequence(m_lines[line], runs)) {
        if (brace == m_braces.m_opening) {
            m_openLines.push_back(line);
        } else if (!m_openLines.empty()) {
            const qint64 start = m_openLines.back();
            m_openLines.pop_back();
            // The closing line stays visible, so something has to lie between: from 3 to 4 there
            // is no fold, from 3 to 6 it reaches 5. Several braces may open in one line; the
            // longest fold wins.
            if (line - start >= 2)
                m_reach[start] = std::max(m_reach[start], line - 1);
        }
    }
}

Folds Braces::Pass::folds() const
{
    Folds folds;
    for (qint64 line = 0; line < std::ssize(m_reach); ++line) {
        // An end lies below its start and so is at least 1, which leaves 0 free to mean none.
        if (m_reach[line] > 0)
            folds.push_back({line, m_reach[line]});
    }
    return folds;
}

}
