/*
 * Colours Swift line by line. The scanner first finishes a comment or literal that an earlier line
 * left open, then walks on in steps, each of which returns where the next begins. Whatever stays
 * open takes the rest of its line, so a comment and a literal cannot both be open at the end, and
 * a single number is enough to tell the next line about either.
 */
#include "BrovikSyntax/Languages/SwiftLanguage.h"

#include "BrovikSyntax/Scan.h"

namespace BrovikKit::Syntax {

using namespace Scan;

const QStringList& SwiftLanguage::keywords()
{
    static const QStringList words = QStringLiteral(
        "Any Self actor any as associatedtype async await borrowing break case catch class consuming continue "
        "convenience default defer deinit do else enum extension fallthrough false fileprivate final for func guard if "
        "import in indirect init inout internal is isolated lazy let mutating nil nonisolated nonmutating open "
        "operator override precedencegroup private protocol public repeat required rethrows return self some static "
        "struct subscript super switch throw throws true try typealias unowned var weak where while")
                                         .split(u' ');
    return words;
}

namespace {

/// How a string literal began. Only one with three quotation marks may go on in the next line.
struct Literal {
    qint64 hashes = 0; ///< "#" signs before the quotation marks
    int quotes = 1;
};

class BrovikSwiftLineScanner : LineScanner {
public:
    explicit BrovikSwiftLineScanner(QStringView text)
        : LineScanner{text}
    {
    }

    /// An open comment is stored as how deeply comments are nested, an open literal as -1 - its number of "#" signs.
    Line scan(State start)
    {
        qsizetype position = 0;
        // A state of -3 stands for two signs and -1 for none. The shift by one keeps an open
        // literal without signs apart from 0, which means that nothing is open.
        if (start.rawValue > 0)
            position = addBlockComment(0, 0, start.rawValue);
        else if (start.rawValue < 0)
            position = addLiteral(0, 0, {.hashes = -(start.rawValue + 1), .quotes = 3});
        while (position < size())
            position = step(position);
        return {std::move(runs), {m_state}};
    }

private:
    qsizetype step(qsizetype position)
    {
        const char16_t unit = unitAt(position), next = unitAt(position + 1);
        if (unit == u'/' && next == u'/')
            return add(position, size(), Kind::comment);
        if (unit == u'/' && next == u'*')
            return addBlockComment(position, position + 2, 1);
        if (unit == u'#' || unit == u'"')
            return addLiteralOrDirective(position);
        if (unit == u'@' && startsWord(next))
            return add(position, skip(units, position + 1, continuesWord), Kind::keyword);
        if (isDigit(unit))
            return add(position, numberEnd(units, position), Kind::number);
        if (startsWord(unit))
            return addWord(position);
        return position + 1;
    }

    qsizetype addWord(qsizetype start)
    {
        // The order of the tests matters: Any and Self are keywords before they could count as
        // types, and a capitalised name before a bracket, as in Int(x), is a type and not a
        // function. A function's bracket has to follow directly.
        static const WordTable keywords(SwiftLanguage::keywords());
        const qsizetype end = skip(units, start, continuesWord);
        if (keywords.contains(units.sliced(start, end - start)))
            return add(start, end, Kind::keyword);
        if (units[start] >= u'A' && units[start] <= u'Z')
            return add(start, end, Kind::type);
        if (unitAt(end) == u'(')
            return add(start, end, Kind::function);
        return end;
    }

    qsizetype addBlockComment(qsizetype start, qsizetype inside, qint64 depth)
    {
        qsizetype position = inside;
        while (depth > 0 && position < size()) {
            const char16_t unit = unitAt(position), next = unitAt(position + 1);
            const int change = unit == u'/' && next == u'*' ? 1 : unit == u'*' && next == u'/' ? -1 : 0;
            depth += change;
            position += change ? 2 : 1;
        }
        m_state = depth;
        return add(start, position, Kind::comment);
    }

    qsizetype addLiteralOrDirective(qsizetype start)
    {
        // Steps through a run of signs that leads to nothing go one sign at a time. Keeping its
        // end avoids counting the rest anew at each of them, which would take quadratic time on a
        // long run.
        if (start >= m_hashesEnd) // else within signs that have been counted already
            m_hashesEnd = skipAll(units, start, u'#');
        const qsizetype behind = m_hashesEnd, hashes = behind - start;
        if (unitAt(behind) == u'"') {
            // Two marks without a third are an empty literal: the first opens it and the second
            // closes it.
            const int quotes = holds(u"\"\"\"", behind) ? 3 : 1;
            return addLiteral(start, behind + quotes, {hashes, quotes});
        }
        // In "###x" the first two signs are passed over one by one, and at the third, where one
        // sign is left, "#x" is coloured.
        if (hashes == 1 && startsWord(unitAt(behind)))
            return add(start, skip(units, behind, continuesWord), Kind::keyword);
        return start + 1;
    }

    qsizetype addLiteral(qsizetype start, qsizetype inside, Literal literal)
    {
        const auto end = literalEnd(inside, literal);
        // An unclosed literal with one quotation mark is coloured to the end of the line but
        // leaves 0, so the next line starts afresh.
        m_state = end || literal.quotes == 1 ? 0 : -1 - literal.hashes;
        return add(start, end.value_or(size()), Kind::string);
    }

    std::optional<qsizetype> literalEnd(qsizetype position, Literal literal) const
    {
        const QStringView closing = QStringView(u"\"\"\"").first(literal.quotes);
        while (position < size()) {
            // Quotation marks with too few signs behind them are part of the text.
            if (holds(closing, position) && hasHashes(position + literal.quotes, literal.hashes))
                return position + literal.quotes + literal.hashes;
            // A backslash escapes only with as many signs behind it as the literal has. With one
            // sign, the step is 3: backslash, sign and the escaped unit. This may lead beyond the
            // end, which just ends the loop.
            const bool escapes = units[position] == u'\\' && hasHashes(position + 1, literal.hashes);
            position += escapes ? 2 + literal.hashes : 1;
        }
        return {};
    }

    bool hasHashes(qsizetype position, qint64 count) const
    {
        // Has to come before the slice, which must lie within the line. A count of 0 passes with
        // an empty slice, so literals without signs need no case of their own.
        if (count > size() - position)
            return false;
        const QStringView signs = units.sliced(position, count);
        return std::all_of(signs.begin(), signs.end(), [](QChar unit) { return unit == u'#'; });
    }

    qint64 m_state = 0;
    qsizetype m_hashesEnd = 0;
};

}

Line SwiftLanguage::scanLine(QStringView text, State start) const
{
    return BrovikSwiftLineScanner(text).scan(start);
}

}
