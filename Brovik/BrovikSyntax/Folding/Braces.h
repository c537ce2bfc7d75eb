#pragma once

#include "BrovikSyntax/Folding/Folding.h"

namespace BrovikKit::Folding {

/// Folds what stands between two signs. The line of the closing one stays to be seen, and those in comments and strings
/// do not count.
class Braces final : public Provider {
public:
    class Pass;

    /// Two different characters of one unit each.
    Braces(char32_t opening, char32_t closing);

    static const Braces curly, square;

    Folds folds(const QStringList& lines, const Lines& syntax) const override;
    std::unique_ptr<Folding::Pass> makePass(const QStringList& lines, const Lines& syntax) const override;
    bool needsRefold(const QStringList& oldLines, const QStringList& newLines) const override;
    bool needsRefoldWithRuns(const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines,
        const LineRuns& newRuns) const override;
    bool isFoldNeutral(const QStringList& oldLines, const LineRuns& oldRuns, const QStringList& newLines,
        const LineRuns& newRuns) const override;

private:
    /// The braces of a line, in their order.
    QString sequence(QStringView line, const std::vector<Syntax::Run>& runs) const;

    char16_t m_opening;
    char16_t m_closing;
};

class Braces::Pass final : public Folding::Pass {
public:
    Pass(const Braces& braces, const QStringList& lines, const Lines& syntax);

    bool isFinished() const override { return m_next == m_lines.size(); }
    /// Looks at one line at least.
    void advance(qint64 lineCount) override;
    Folds folds() const override;

private:
    void lookAtNextLine();

    Braces m_braces;
    QStringList m_lines;
    Lines m_syntax;
    qint64 m_next = 0;
    std::vector<qint64> m_openLines; ///< of the braces that are open, the innermost last
    std::vector<qint64> m_reach; ///< for each line the end of the longest fold that starts there, or 0
};

}
