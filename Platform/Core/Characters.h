#pragma once

#include <QByteArrayView>
#include <QStringList>
#include <algorithm>
#include <optional>
#include <vector>

/// What Unicode says about characters and sentences. Offsets and lengths count UTF-16 units. Usable from any thread.
namespace Platform {

struct TextRange {
    qsizetype start = 0;
    qsizetype length = 0;

    /// From the smaller of two offsets to the greater.
    static TextRange between(qsizetype a, qsizetype b) { return {std::min(a, b), std::max(a, b) - std::min(a, b)}; }

    qsizetype end() const { return start + length; }
    bool isEmpty() const { return length <= 0; }
    bool contains(qsizetype offset) const { return start <= offset && offset < end(); }
    /// What lies in both. When nothing does, the empty range at the nearer end of `other`.
    TextRange intersected(const TextRange& other) const
    {
        const qsizetype last = std::max(other.start, other.end());
        const qsizetype first = std::clamp(start, other.start, last);
        return between(first, std::clamp(end(), first, last));
    }
    /// What lies in a text of that length.
    TextRange clamped(qsizetype textLength) const { return intersected({0, textLength}); }
    bool operator==(const TextRange&) const = default;
};

/// The character, as people see it, that holds the unit at `offset`: a letter with its marks, a flag, a family of
/// emoji. A carriage return and a line feed are two. Empty outside the text. The cost does not grow with the text.
TextRange composedRange(QStringView text, qsizetype offset);

/// All characters of a text, as people see them.
QStringList composedCharacters(const QString& text);

/// Letters of all scripts, with what else belongs into words: `QChar` knows fewer.
bool isAlphabetic(char32_t character);
/// Whatever stands for a number: digits, fractions, numerals.
bool isNumeric(char32_t character);
/// A letter, a combining mark or a number.
bool isAlphanumeric(char32_t character);

/// The sentences of a text, without gaps: blanks and line breaks belong to the sentence before them.
std::vector<TextRange> sentences(const QString& text);

/// The text of UTF-8 bytes, without a byte order mark at their start; none when a single byte is wrong.
std::optional<QString> decodeUtf8(QByteArrayView bytes);

}
