/*
 * Puts a row's state into words for screen readers: value uses the row's own valueWords if set and
 * otherwise joins what ownValue collects, while announcement names a change.
 */
#include "BrovikTree/Words.h"

namespace BrovikKit::Tree::Words {

namespace {

QString ownValue(const Row& row)
{
    static constexpr const char* checks[]{"included", "partly included", "not included"};
    QStringList parts{row.check ? checks[int(*row.check)] : "", row.kindWord.value_or(""), row.detail};
    // An empty optional compares below any number, so a missing position or count fails here and
    // is never dereferenced.
    if (row.position > 0 && row.siblingCount >= row.position)
        parts.append(QStringLiteral("%1 of %2").arg(*row.position).arg(*row.siblingCount));
    parts.removeAll(QString());
    return parts.join(u", ");
}

}

std::optional<QString> value(const Row& row)
{
    const QString words = row.valueWords ? *row.valueWords : ownValue(row);
    return words.isEmpty() ? std::nullopt : std::optional(words);
}

QString announcement(Change change, const QString& title)
{
    static constexpr const char* words[]{"selected", "opened", "closed"};
    return (title.isEmpty() ? title : title + ", ") + words[int(change)];
}

}
