/*
 * Finds folds from indentation, from Markdown headings and fences, and from section names in
 * brackets. Each way goes through the lines once and hands its blocks to `OpenBlocks`, a stack
 * ordered by rank. The order of calls matters: first close what a new block ends, then open it,
 * and then move the last line on, because closing makes folds that end at the last line set
 * before. `finish` closes what is left and gives the folds away, so it comes last.
 */
#include "BrovikSyntax/Folding/TextFolding.h"

#include "Core/Fatal.h"

namespace BrovikKit::Folding {

using namespace Syntax::Scan;
namespace MarkdownBlocks = Syntax::MarkdownBlocks;

/// The first unit that is no blank; none in a blank line.
static std::optional<qsizetype> firstUnit(QStringView line)
{
    const qsizetype first = skip(line, 0, isBlank);
    return first < line.size() ? std::optional(first) : std::nullopt;
}

namespace {

/// The blocks that are open at some line of a text, each within the one before it. The rank says what a new block
/// closes: an indentation, or the level of a heading.
class OpenBlocks {
public:
    bool hasRank(qint64 rank) const
    {
        return std::any_of(m_blocks.begin(), m_blocks.end(), [rank](auto& block) { return block.rank == rank; });
    }
    /// Closes the blocks of this rank and of greater ones.
    void closeFrom(qint64 rank)
    {
        // Ranks grow towards the back, so the loop can stop at the first smaller one.
        while (!m_blocks.empty() && m_blocks.back().rank >= rank) {
            addFold(m_blocks.back().start, m_lastLine);
            m_blocks.pop_back();
        }
    }
    void open(qint64 rank, qint64 line) { m_blocks.push_back({rank, line}); }
    void addFold(qint64 start, qint64 end)
    {
        // A block of one line has nothing to hide.
        if (start < end)
            m_folds.push_back({start, end});
    }
    /// Blank lines at the end of a block do not belong to it.
    void setLastLine(qint64 line) { m_lastLine = line; }
    qint64 lastLine() const { return m_lastLine; }

    Folds finish()
    {
        closeFrom(std::numeric_limits<qint64>::min());
        // Inner blocks close before outer ones, but `Folds` have to be in the order of their
        // starts.
        std::stable_sort(m_folds.begin(), m_folds.end(), [](auto& a, auto& b) { return a.start < b.start; });
        return std::move(m_folds);
    }

private:
    struct Block {
        qint64 rank, start;
    };
    std::vector<Block> m_blocks;
    Folds m_folds;
    qint64 m_lastLine = -1;
};

}

Indentation::Indentation(qint64 tabWidth, bool signaturesContinue)
    : m_tabWidth(tabWidth)
    , m_signaturesContinue(signaturesContinue)
{
    Platform::require(tabWidth >= 1, "A tab is at least one column wide.");
}

std::vector<std::optional<qint64>> Indentation::widths(const QStringList& lines, qint64 tabWidth)
{
    std::vector<std::optional<qint64>> widths;
    for (const QString& line : lines) {
        const auto first = firstUnit(line);
        // Blank lines get an entry too, so that the indices match those of the lines.
        auto& width = widths.emplace_back();
        if (!first)
            continue;
        width = 0;
        // A tab goes on to the next stop: with a width of 4, two spaces and a tab give (2 / 4 + 1)
        // * 4 = 4.
        for (const QChar unit : QStringView(line).first(*first))
            *width = unit == u'\t' ? (*width / tabWidth + 1) * tabWidth : *width + 1;
    }
    return widths;
}

bool Indentation::continuesSignature(QStringView line, bool signaturesContinue)
{
    const auto first = firstUnit(line);
    if (!signaturesContinue || !first)
        return false;
    const bool closesBracket = QStringView(u")]}").contains(line[*first]);
    // The line holds a unit that is no blank, so the trimmed end is at least 1.
    return closesBracket && line[trimmedEnd(line, 0, line.size()) - 1] == u':';
}

Folds Indentation::folds(const QStringList& lines, const Lines&) const
{
    OpenBlocks blocks;
    const auto widths = this->widths(lines, m_tabWidth);
    for (qint64 i = 0; i < lines.size(); ++i) {
        if (!widths[i])
            continue;
        // In `def f(`, `    a,`, `) -> int:`, `    return a` the third line has the rank of the
        // first. Closing from 1 instead of 0 keeps that block open, and the fold becomes {0, 3}.
        const bool staysInBlock = continuesSignature(lines[i], m_signaturesContinue) && blocks.hasRank(*widths[i]);
        blocks.closeFrom(*widths[i] + (staysInBlock ? 1 : 0));
        if (!staysInBlock)
            blocks.open(*widths[i], i);
        blocks.setLastLine(i);
    }
    return blocks.finish();
}

bool Indentation::needsRefold(const QStringList& oldLines, const QStringList& newLines) const
{
    const auto continues = [this](const QString& a, const QString& b) {
        return continuesSignature(a, m_signaturesContinue) == continuesSignature(b, m_signaturesContinue);
    };
    // The folds come from widths and signature lines alone, so where both are equal nothing has to
    // be found anew.
    return widths(oldLines, m_tabWidth) != widths(newLines, m_tabWidth)
        || !std::equal(oldLines.begin(), oldLines.end(), newLines.begin(), newLines.end(), continues);
}

std::optional<int> Markdown::headingLevel(QStringView line)
{
    const auto start = MarkdownBlocks::textStart(line);
    const int level = start ? MarkdownBlocks::headingLevel(line, *start) : 0;
    return level ? std::optional(level) : std::nullopt;
}

std::optional<Markdown::Fence> Markdown::openingFence(QStringView line, qint64 index)
{
    const auto start = MarkdownBlocks::textStart(line);
    const auto signs = start ? MarkdownBlocks::openingFence(line, *start) : std::nullopt;
    return signs ? std::optional(Fence{*signs, index}) : std::nullopt;
}

bool Markdown::closesFence(char16_t unit, qint64 length, QStringView line)
{
    return MarkdownBlocks::closingFence(line, {unit, length}).has_value();
}

Folds Markdown::folds(const QStringList& lines, const Lines&) const
{
    OpenBlocks blocks;
    std::optional<Fence> fence;
    for (qint64 i = 0; i < lines.size(); ++i) {
        if (fence) {
            // Inside a fence a line such as `# x` is code, so no headings are looked for until it
            // is closed.
            if (closesFence(fence->signs.unit, fence->signs.length, lines[i])) {
                blocks.addFold(fence->line, i);
                fence.reset();
            }
        } else if (!(fence = openingFence(lines[i], i))) {
            if (const auto level = headingLevel(lines[i])) {
                blocks.closeFrom(*level);
                blocks.open(*level, i);
            }
        }
        if (firstUnit(lines[i]))
            blocks.setLastLine(i);
    }
    // A fence left open reaches as far as the last line that is not blank.
    if (fence)
        blocks.addFold(fence->line, blocks.lastLine());
    return blocks.finish();
}

Folds Sections::folds(const QStringList& lines, const Lines&) const
{
    OpenBlocks blocks;
    for (qint64 i = 0; i < lines.size(); ++i) {
        const auto first = firstUnit(lines[i]);
        if (!first)
            continue;
        if (lines[i][*first] == u'[') {
            // All sections have rank 0, so each ends the one before it; lines above the first
            // belong to none.
            blocks.closeFrom(0);
            blocks.open(0, i);
        }
        blocks.setLastLine(i);
    }
    return blocks.finish();
}

}
