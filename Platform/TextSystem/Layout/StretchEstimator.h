#pragma once

#include "TextSystem/TextStorage.h"

namespace Platform {

/// Divides a part of a text into the stretches that are shaped at one time, and guesses their heights.
class StretchEstimator {
public:
    using Stretches = RunList<std::uint64_t>::Runs;

    /// A longer paragraph is cut into several stretches.
    static constexpr qsizetype longestParagraph = 10'000;

    /// `columns` is how many characters a line is likely to hold.
    StretchEstimator(const TextStorage& storage, double lineHeight, double columns);

    /// `range` begins and ends with a stretch; `visible` are its parts that are not hidden.
    Stretches divide(TextRange range, const std::vector<TextRange>& visible) &&;

private:
    void endLine(qsizetype end, bool isCutAlready);
    void cutLine(qsizetype& rest);
    qsizetype cutNear(qsizetype offset, qsizetype after) const;
    void add(qsizetype end, qsizetype visibleLength);

    const TextStorage& m_storage;
    double m_lineHeight;
    double m_columns;
    Stretches m_stretches;
    qsizetype m_start = 0; ///< of the next stretch
    std::vector<TextRange> m_line; ///< the visible parts since then
};

}
