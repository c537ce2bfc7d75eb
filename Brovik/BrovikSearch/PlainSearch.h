#pragma once

#include "Core/Characters.h"

#include <QStringMatcher>
#include <array>

namespace BrovikKit::Search {

bool isAscii(QStringView text);

/// Plain text to look for. Letters count as equal however their accents are stored, so a match may be longer or
/// shorter than what was typed.
class PlainPattern {
public:
    PlainPattern(const QString& text, Qt::CaseSensitivity sensitivity);

    /// Also true for a few patterns that are not ASCII themselves, such as "ſ" where case does not matter.
    bool mayMatchAscii() const { return m_isNeedleAscii; }

private:
    friend class AsciiSearch;
    friend class PlainSearch;
    Qt::CaseSensitivity m_sensitivity;
    QString m_needle; // without composed characters, and in small letters where case does not matter
    QStringMatcher m_matcher;
    bool m_isTypedAscii, m_isNeedleAscii;
    qsizetype m_rarest = 0; // place of the character that occurs least in most texts
};

/// Looks for ASCII by its rarest character.
class AsciiSearch {
public:
    AsciiSearch(const PlainPattern& pattern, QStringView text);
    /// The first match at `from` or later; negative when there is none.
    qsizetype indexOf(qsizetype from);

private:
    /// Where a character comes next, so that a rare one is not looked for again and again.
    struct Places {
        char16_t character;
        qsizetype next;
    };
    bool matches(qsizetype at) const;

    const PlainPattern& m_pattern;
    QStringView m_text;
    std::array<Places, 2> m_places; // of the rarest character, in both cases
};

/// Looks for a pattern in one text; both have to outlive the search.
class PlainSearch {
public:
    PlainSearch(const PlainPattern& pattern, QStringView text);

    /// The first match that starts at `from` or later.
    std::optional<Platform::TextRange> find(qsizetype from);

private:
    void fold();
    std::optional<Platform::TextRange> findFolded(qsizetype from) const;

    const PlainPattern& m_pattern;
    QStringView m_text;
    AsciiSearch m_ascii;
    QString m_folded;
    std::vector<qsizetype> m_origins; // for each unit of the folded text, where its character starts
};

}
