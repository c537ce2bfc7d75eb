#pragma once

#include "BrovikSyntax/Folding/Folding.h"
#include "BrovikSyntax/Languages/MarkdownBlocks.h"

// Ways to fold that look at the text alone, never at its highlighting.

namespace BrovikKit::Folding {

/// Finds all folds at its first advance.
class Whole final : public Pass {
public:
    Whole(ProviderPtr provider, const QStringList& lines, const Lines& syntax)
        : m_provider(std::move(provider))
        , m_lines(lines)
        , m_syntax(syntax)
    {
    }

    bool isFinished() const override { return m_found.has_value(); }
    void advance(qint64) override
    {
        if (!m_found)
            m_found = m_provider->folds(m_lines, m_syntax);
    }
    Folds folds() const override { return m_found.value_or(Folds{}); }

private:
    ProviderPtr m_provider;
    QStringList m_lines;
    Lines m_syntax;
    std::optional<Folds> m_found;
};

/// What these providers have in common. Unless one knows better, the folds may be others after any edit.
template <typename Self> class TextProvider : public Provider {
public:
    std::unique_ptr<Pass> makePass(const QStringList& lines, const Lines& syntax) const override
    {
        return std::make_unique<Whole>(std::make_shared<Self>(static_cast<const Self&>(*this)), lines, syntax);
    }
    bool needsRefold(const QStringList&, const QStringList&) const override { return true; }
    bool needsRefoldWithRuns(
        const QStringList& oldLines, const LineRuns&, const QStringList& newLines, const LineRuns&) const override
    {
        return this->needsRefold(oldLines, newLines);
    }
    bool isFoldNeutral(const QStringList&, const LineRuns&, const QStringList&, const LineRuns&) const override
    {
        return false;
    }
};

/// A line holds those below it that are indented further.
class Indentation final : public TextProvider<Indentation> {
public:
    /// With `signaturesContinue` a line such as ") -> int:" belongs to the block of the line where the bracket opened.
    Indentation(qint64 tabWidth, bool signaturesContinue);

    Folds folds(const QStringList& lines, const Lines& syntax) const override;
    bool needsRefold(const QStringList& oldLines, const QStringList& newLines) const override;

    /// How far each line is indented; none for blank lines.
    static std::vector<std::optional<qint64>> widths(const QStringList& lines, qint64 tabWidth);
    static bool continuesSignature(QStringView line, bool signaturesContinue);

private:
    qint64 m_tabWidth;
    bool m_signaturesContinue;
};

/// A heading holds all up to the next one of its rank or a higher one; blocks of code fold too.
class Markdown final : public TextProvider<Markdown> {
public:
    Folds folds(const QStringList& lines, const Lines& syntax) const override;

    struct Fence {
        Syntax::MarkdownBlocks::Fence signs;
        qint64 line;

        bool operator==(const Fence&) const = default;
    };
    /// From 1 to 6.
    static std::optional<int> headingLevel(QStringView line);
    static std::optional<Fence> openingFence(QStringView line, qint64 index);
    static bool closesFence(char16_t unit, qint64 length, QStringView line);
};

/// The sections of files with settings, each below its name in square brackets.
class Sections final : public TextProvider<Sections> {
public:
    Folds folds(const QStringList& lines, const Lines& syntax) const override;
};

}
