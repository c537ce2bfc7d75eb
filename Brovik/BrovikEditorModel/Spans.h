#pragma once

#include "BrovikEditorModel/Edit.h"

namespace BrovikKit::Text {

/// Many ranges that are washed in one colour, such as the matches of a search.
class Spans {
public:
    Spans() = default;
    /// Of ranges that overlap, the first one stays. Empty ones are dropped.
    explicit Spans(std::vector<TextRange> ranges);

    bool operator==(const Spans&) const = default;
    /// In order; they may touch.
    const std::vector<TextRange>& ranges() const { return m_ranges; }

    struct Indices {
        qsizetype first = 0;
        qsizetype end = 0; ///< behind the last

        bool operator==(const Indices&) const = default;
    };
    /// The spans that share a character with `range`.
    Indices indices(TextRange range) const;
    /// Without the spans that the edit has broken.
    Spans adjusted(const Edit& edit) const;

private:
    std::vector<TextRange> m_ranges;
};

}
