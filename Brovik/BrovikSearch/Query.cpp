/*
 * Gives queries a hash and puts modes, problems and counts into words. The detail a Problem
 * carries goes into the sentence for an invalid pattern or a named group, while `what` stays one
 * fixed text.
 */
#include "BrovikSearch/Query.h"

namespace BrovikKit::Search {

std::size_t qHash(const Query& query, std::size_t seed)
{
    // Takes in the same five members that the defaulted comparison looks at, so equal queries hash
    // alike.
    return qHashMulti(
        seed, query.pattern, int(query.mode), query.isCaseSensitive, query.matchesAtWordStart, query.matchesAtWordEnd);
}

QString rawValue(Query::Mode mode)
{
    switch (mode) {
    case Query::Mode::literal:
        return QStringLiteral("literal");
    case Query::Mode::regularExpression:
        return QStringLiteral("regularExpression");
    case Query::Mode::wildcard:
        break;
    }
    return QStringLiteral("wildcard");
}

QString Problem::message() const
{
    switch (m_kind) {
    case Kind::invalidPattern:
        return QStringLiteral("Not a valid pattern: ") + m_detail;
    case Kind::namedGroupInTemplate:
        return QStringLiteral("Not a valid replacement: $") + m_detail
            + QStringLiteral(" names a group. Only numbered groups work: $1.");
    case Kind::takesTooLong:
        break;
    }
    return QStringLiteral("The pattern takes too long on this text");
}

const char* Problem::what() const noexcept
{
    return "a search or a replacement is not possible";
}

QString counted(qint64 count, const char* singular, const char* plural)
{
    // Exactly 1 takes the singular, so 0 gives "0 matches".
    return QString::number(count) + u' ' + QString::fromUtf8(count == 1 ? singular : plural);
}

}
