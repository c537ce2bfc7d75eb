/*
 * Turns bytes into text, refusing a zero before decoding, and text into bytes, looking at the
 * earlier bytes for the mark to restore.
 */
#include "BrovikFolder/Search/Bytes.h"

#include "Core/Characters.h"

namespace BrovikKit::Folder::Search::Replacement::Bytes {

static const QByteArray byteOrderMark = "\xEF\xBB\xBF";

std::optional<QString> text(const QByteArray& bytes)
{
    if (bytes.contains('\0'))
        return {};
    return Platform::decodeUtf8(bytes);
}

QByteArray data(const QString& text, const QByteArray& readFrom)
{
    return (readFrom.startsWith(byteOrderMark) ? byteOrderMark : QByteArray()) + text.toUtf8();
}

}
