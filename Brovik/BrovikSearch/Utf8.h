#pragma once

#include <QByteArray>

/// Quick ways through text in UTF-8, without decoding it.
namespace BrovikKit::Search::Utf8 {

/// How many bytes at the start are ASCII, and not zero.
qsizetype asciiLength(QByteArrayView bytes);

/// Whether the bytes are UTF-8, and hold no zero.
bool isText(QByteArrayView bytes);

/// A place in a text, or the way from one to another.
struct Place {
    qint64 line = 0;
    qsizetype unit = 0; ///< of UTF-16
};
/// The place behind these bytes, when they begin at `start`. They must not end between CR and LF.
Place placeAfter(QByteArrayView bytes, Place start);

/// ASCII to look for; at least one character.
class Needle {
public:
    Needle(const QByteArray& ascii, Qt::CaseSensitivity sensitivity);

    /// Where it comes first; the size of the bytes when it does not.
    qsizetype placeIn(QByteArrayView bytes) const;

private:
    bool standsAt(const char* bytes) const;

    QByteArray m_text; // in small letters where case does not matter
    bool m_ignoresCase;
    qsizetype m_rarest = 0, m_nextRarest = 0; // places in the text
};

/// The higher, the less a character occurs in prose and in source code.
qsizetype rarity(char16_t character);

}
