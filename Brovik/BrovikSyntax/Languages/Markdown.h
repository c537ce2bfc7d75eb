#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <QStringList>
#include <map>

namespace BrovikKit::Syntax {

/// Headings, lists, quotes, links and emphasis. Blocks of code are coloured in the language that they name.
class Markdown final : public Language {
public:
    /// A language for blocks of code, and the words that choose it, in any case.
    struct FenceLanguage {
        QStringList words;
        LanguagePtr language;
    };

    class FenceTable {
    public:
        /// Of two languages that claim a word the first gets it. Those behind the 256th are left out.
        explicit FenceTable(const std::vector<FenceLanguage>& languages);

        const std::vector<LanguagePtr>& languages() const { return m_languages; }
        /// The place in `languages` of the one that a word names.
        std::optional<int> slotFor(const QString& word) const;

    private:
        std::vector<LanguagePtr> m_languages;
        std::map<QString, int, Platform::CanonicalLess> m_slots;
    };

    /// The languages of the catalogue, by their ids and the endings of their files.
    static const FenceTable& builtInFences();

    /// Takes the built-in table, but only when it scans: the catalogue holds such a language itself.
    Markdown() = default;
    explicit Markdown(FenceTable fences)
        : m_custom(std::move(fences))
    {
    }

    QString name() const override { return QStringLiteral("Markdown"); }
    std::optional<QString> lineComment() const override { return {}; }
    bool isProse() const override { return true; }
    Line scanLine(QStringView text, State start) const override;

private:
    std::optional<FenceTable> m_custom;
};

}
