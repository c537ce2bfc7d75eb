/*
 * Translates a wildcard text into a regular expression in two steps. `parse` splits it at the
 * stars into escaped pieces, and `pattern` joins these with lazy runs that stay within a line.
 */
#include "BrovikSearch/Wildcard.h"

#include "Core/Regex.h"

namespace BrovikKit::Search {

static const QString anyOfLine = QStringLiteral("[^\\n\\x{0B}\\f\\r\\x{85}\\x{2028}\\x{2029}]");

Wildcard Wildcard::parse(const QString& text)
{
    Wildcard wildcard{.pieces = {QString()}};
    QString literal;
    const auto flushLiteral = [&] {
        wildcard.pieces.last() += Platform::Regex::escaped(literal);
        literal.clear();
    };
    bool isAfterStar = false;
    // A backslash is skipped and the character behind it taken as a literal; one at the very end
    // stands for itself. Stars in a row split only once.
    for (qsizetype i = 0; i < text.size(); ++i) {
        const bool isStar = text[i] == u'*';
        if (isStar || text[i] == u'?') {
            flushLiteral();
            if (!isStar)
                wildcard.pieces.last() += anyOfLine;
            else if (!isAfterStar)
                wildcard.pieces.append(QString());
        } else {
            if (text[i] == u'\\' && i + 1 < text.size())
                ++i;
            literal += text[i];
        }
        wildcard.asksForSomething |= !isStar;
        isAfterStar = isStar;
    }
    flushLiteral();
    return wildcard;
}

QString Wildcard::pattern() const
{
    if (!asksForSomething)
        return QStringLiteral("(?!)");
    // "a*b*c" becomes "a", an atomic group of a run and "b", then a run and "c". The last piece
    // stays outside a group.
    const QString star = anyOfLine + QStringLiteral("*?");
    QString result = pieces.first();
    // What a middle piece matched first is as good as any later place, so going back into it would only take time.
    for (qsizetype i = 1; i + 1 < pieces.size(); ++i)
        result += QStringLiteral("(?>") + star + pieces[i] + u')';
    if (pieces.size() > 1)
        result += star + pieces.last();
    return result;
}

}
