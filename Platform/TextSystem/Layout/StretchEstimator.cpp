/*
 * Turns a range of text into runs with a length and a guessed height, without shaping anything.
 * The visible parts are gathered paragraph by paragraph into a line, which goes on across hidden
 * breaks, and a finished line becomes one stretch or is cut into several. Each stretch begins
 * where the last one ended, so they must be added in the order of the text.
 */
#include "TextSystem/Layout/StretchEstimator.h"

namespace Platform {

namespace {

constexpr qsizetype cutLength = 2000;
/// What was cut keeps its ends until it has grown beyond this.
constexpr qsizetype longestCut = 2 * cutLength;
/// How far before a cut a blank is looked for.
constexpr qsizetype blankReach = 200;

}

StretchEstimator::StretchEstimator(const TextStorage& storage, double lineHeight, double columns)
    : m_storage(storage)
    , m_lineHeight(lineHeight)
    , m_columns(columns)
{
}

StretchEstimator::Stretches StretchEstimator::divide(TextRange range, const std::vector<TextRange>& visible) &&
{
    const auto& paragraphs = m_storage.m_paragraphs;
    m_start = range.start;
    for (const TextRange part : visible) {
        for (auto paragraph = paragraphs.at(part.start); paragraph && paragraph.start < part.end(); ++paragraph) {
            // Whole paragraphs hidden before this one become a stretch of their own, without
            // height.
            if (m_line.empty() && paragraph.start > m_start)
                add(paragraph.start, 0);
            m_line.push_back(paragraph.range().intersected(part));
            if (paragraph.end() <= part.end()) // or else its break is hidden, and the line goes on
                endLine(paragraph.end(), paragraph.start < range.start);
        }
    }
    if (m_start < range.end())
        endLine(range.end(), range.end() < m_storage.length());
    return std::move(m_stretches);
}

void StretchEstimator::endLine(qsizetype end, bool isCutAlready)
{
    qsizetype rest = 0;
    for (const TextRange part : m_line)
        rest += part.length;
    if (rest > (isCutAlready ? longestCut : longestParagraph))
        cutLine(rest);
    add(end, rest);
    m_line.clear();
}

/// Adds all stretches of the line but the last, and takes their length off `rest`.
void StretchEstimator::cutLine(qsizetype& rest)
{
    qsizetype taken = 0;
    for (const TextRange part : m_line) {
        qsizetype offset = part.start;
        // With 10,001 visible units and no blanks, the cuts fall after 2000, 4000, 6000 and 8000,
        // and the last 2001 are left to endLine().
        while (rest > cutLength + cutLength / 2) {
            const qsizetype wanted = offset + std::max<qsizetype>(cutLength - taken, 1);
            const qsizetype cut = wanted < part.end() ? cutNear(wanted, offset) : part.end();
            if (cut >= part.end())
                break;
            const qsizetype length = std::exchange(taken, 0) + cut - std::exchange(offset, cut);
            add(cut, length);
            rest -= length;
        }
        taken += part.end() - offset;
    }
}

qsizetype StretchEstimator::cutNear(qsizetype offset, qsizetype after) const
{
    qsizetype cut = offset;
    const qsizetype earliest = std::max(offset - blankReach, after);
    while (cut > earliest && m_storage.at(cut - 1) != u' ')
        --cut;
    // Without a blank in reach, the wanted offset is used. A character is not split, and one that
    // begins at `after` is taken whole, since a cut there would make no progress.
    const TextRange character = m_storage.characterRange(cut > earliest ? cut : offset);
    return character.start > after ? character.start : character.end();
}

void StretchEstimator::add(qsizetype end, qsizetype visibleLength)
{
    // The last unit counts as the break: with 80 columns, 81 units make one line and 82 make two.
    const double withoutBreak = double(visibleLength - 1);
    const double lines = visibleLength == 0 ? 0 : withoutBreak <= m_columns ? 1 : std::ceil(withoutBreak / m_columns);
    m_stretches.append({.length = end - std::exchange(m_start, end), .height = lines * m_lineHeight});
}

}
