#pragma once

#include "Core/Characters.h"

#include <QStringMatcher>
#include <array>

namespace BrovikKit::Search {

/// Plain text to look for. Letters count as equal however their accents are stored, so a match may be longer or
/// shorter than what was typed.
class PlainPattern {
public:
    PlainPattern(const QString& text, Qt::CaseSensitivity sensitivity);

private:
    friend class PlainSearch;
    Qt::CaseSensitivity m_sensitivity;
    QStringMatcher m_matcher; // of the folded text
    bool m_isAscii;
    qsizetype m_rarest = 0; // place of the character that occurs least in most texts
};

/// Looks for a pattern in one text; both have to outlive the search.
class PlainSearch {
public:
    PlainSearch(const PlainPattern& pattern, QStringView text);

    /// The first match that starts at `from` or later.
    std::optional<Platform::TextRange> find(qsizetype from);

private:
    std::optional<Platform::TextRange> findAscii(qsizetype from);
    std::optional<Platform::TextRange> findFolded(qsizetype from) const;

    /// The next place of one character, so that a rare one is not looked for again and again.
    struct Places {
        QChar character;
        qsizetype next;
    };

    const PlainPattern& m_pattern;
    QStringView m_text;
    std::array<Places, 2> m_places; // of the rarest character, in both cases
    QString m_folded;
    std::vector<qsizetype> m_origins; // for each unit of the folded text, where its character starts
};

}
