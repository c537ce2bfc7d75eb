#pragma once

#include "BrovikEditorModel/Edit.h"

#include <span>

namespace BrovikKit::Text {

/// Where the lines of a text begin. LF, CR and CR LF end a line, and nothing else does; behind a final break comes an
/// empty line.
class LineNumbers {
public:
    /// How a ruler shows them: see `BrovikLineNumberRuler`.
    struct Colours;

    explicit LineNumbers(QStringView text = {});
    /// Reads the text piece by piece.
    LineNumbers(qsizetype textLength, const TextReader& read);
    static std::vector<qsizetype> scan(QStringView text) { return LineNumbers(text).m_starts; }

    bool operator==(const LineNumbers&) const = default;
    /// Ascending from 0; never empty.
    const std::vector<qsizetype>& starts() const { return m_starts; }
    qsizetype count() const { return std::ssize(m_starts); }
    int digitCount() const;
    /// Counts from 1. What lies outside the text belongs to its first or last line.
    qsizetype line(qsizetype location) const;
    bool isLineStart(qsizetype location) const;

    /// Follows an edit, told as a text storage tells it. Reads the new characters and one to either side, no more.
    void update(TextRange edited, qsizetype change, qsizetype textLength, const TextReader& read);

private:
    std::vector<qsizetype> m_starts{0};
};

namespace LineStarts {

/// Adds `change` to the starts from `index` on.
void shift(std::span<qsizetype> starts, qsizetype index, qsizetype change);
/// The line that holds `location`, counted from 0.
qsizetype indexOf(std::span<const qsizetype> starts, qsizetype location);

}

}
