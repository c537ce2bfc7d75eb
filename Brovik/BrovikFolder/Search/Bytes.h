#pragma once

#include <QByteArray>
#include <QString>
#include <optional>

/// What a file's bytes are as text, for searching and for replacing: the places found by one are those of the other.
namespace BrovikKit::Folder::Search::Replacement::Bytes {

/// None for what is not UTF-8, or holds a zero. A byte order mark is left out.
std::optional<QString> text(const QByteArray& bytes);

/// The bytes of a changed text, with a byte order mark when those it was read from had one.
QByteArray data(const QString& text, const QByteArray& readFrom);

}
