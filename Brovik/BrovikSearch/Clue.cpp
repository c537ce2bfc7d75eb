/*
 * Works out from a query what its matches have in common in UTF-8, so that a text without it need
 * not be decoded. Literal and wildcard patterns are read unit by unit; a regular expression goes
 * through a small reader that consumes it from the front and gives up at what it does not know.
 * Both fill the same accumulator, which keeps the longest unbroken run of ASCII and whether a
 * match stays in its line. `Clue::of` turns that into a clue, or into none.
 */
#include "BrovikSearch/Clue.h"

#include "BrovikSearch/PlainSearch.h"

namespace BrovikKit::Search {

namespace {

/// Collects the longest run of ASCII that every match holds.
struct Required {
    QByteArray longest, run;
    bool staysInLine = true;

    /// A character that stands for itself.
    void add(QChar unit)
    {
        const bool isBreak = unit == u'\n' || unit == u'\r';
        staysInLine &= !isBreak;
        if (isBreak || unit.unicode() >= 0x80)
            endRun();
        else
            run += char(unit.unicode());
    }

    void endRun()
    {
        if (run.size() > longest.size())
            longest = run;
        run.clear();
    }
};

Required requiredByText(QStringView text, bool isWildcard)
{
    Required required;
    // In a wildcard, `a\*b*cd` gives the runs "a*b" and "cd", and the longer is kept. A backslash
    // at the very end stands for itself.
    for (qsizetype i = 0; i < text.size(); ++i) {
        if (isWildcard && (text[i] == u'*' || text[i] == u'?'))
            required.endRun();
        else
            required.add(text[isWildcard && text[i] == u'\\' && i + 1 < text.size() ? ++i : i]);
    }
    required.endRun();
    return required;
}

/// Reads the common parts of a regular expression, and gives up at all others.
class ExpressionReader {
public:
    explicit ExpressionReader(QStringView pattern)
        : m_rest(pattern)
    {
    }

    // One part that is not understood discards everything gathered: a result without a run makes
    // `Clue::of` give no clue.
    Required read()
    {
        while (!m_rest.isEmpty()) {
            if (!readPart())
                return {};
        }
        m_required.endRun();
        return m_required;
    }

private:
    static bool isOneOf(QChar unit, QStringView units) { return units.contains(unit); }

    QChar take()
    {
        const QChar unit = m_rest.isEmpty() ? QChar() : m_rest.front();
        m_rest = m_rest.mid(1);
        return unit;
    }

    bool readPart()
    {
        const QChar unit = take();
        if (unit == u'\\')
            return readEscape();
        if (!isOneOf(unit, u"()[|*+?{.^$")) {
            addLiteral(unit);
            return true;
        }
        // `colou?r` leaves the runs "colo" and "r". After `+` the character does occur, but
        // dropping it only shortens the clue.
        if (isOneOf(unit, u"*+?{"))
            m_required.run.chop(1); // what is repeated may be missing
        m_required.endRun();
        switch (unit.unicode()) {
        case u'(':
            ++m_depth; // flags and comments change what the rest means
            return !m_rest.startsWith(u'?') || (m_rest.size() > 1 && isOneOf(m_rest[1], u":=!<>"));
        case u')':
            return --m_depth >= 0;
        // At the top level no run is common to both branches; in a group none is kept anyway.
        case u'|':
            return m_depth > 0;
        case u'[':
            return readSet();
        case u'{':
            // Without a closing brace `indexOf` gives -1, and nothing is skipped.
            m_rest = m_rest.mid(m_rest.indexOf(u'}') + 1);
        }
        return true;
    }

    /// What stands in a group may be one choice of several, or be left out.
    void addLiteral(QChar unit)
    {
        // Goes through `add` even in a group, so that a line break there still clears
        // `staysInLine`.
        m_required.add(unit);
        if (m_depth > 0)
            m_required.run.clear();
    }

    bool readEscape()
    {
        const QChar unit = take();
        if (!unit.isLetterOrNumber()) {
            addLiteral(unit);
            return true;
        }
        m_required.endRun();
        m_required.staysInLine &= isOneOf(unit, u"wdSbBt");
        return isOneOf(unit, u"wdSbBtWDsnr");
    }

    bool readSet()
    {
        if (m_rest.startsWith(u'^')) {
            take();
            m_required.staysInLine = false;
        }
        if (m_rest.startsWith(u']') || m_rest.startsWith(u':'))
            return false;
        for (QChar unit = take(); unit != u']'; unit = take()) {
            if (unit == u'[' || m_rest.isEmpty())
                return false;
            if (unit == u'\\' && (unit = take()).isLetterOrNumber()) {
                if (!isOneOf(unit, u"wdStWDsnr"))
                    return false;
                // `\t` counts against the line here, unlike outside a set, as a range may begin
                // with it: `[\t-~]` takes in LF and CR.
                m_required.staysInLine &= isOneOf(unit, u"wdS");
            }
            m_required.staysInLine &= unit >= u' '; // a range from below may hold the line breaks
        }
        return true;
    }

    QStringView m_rest;
    Required m_required;
    int m_depth = 0;
};

}

std::optional<Clue> Clue::of(const Query& query)
{
    const bool isPlain = query.mode == Query::Mode::literal;
    const auto sensitivity = query.isCaseSensitive ? Qt::CaseSensitive : Qt::CaseInsensitive;
    const Required required = query.mode == Query::Mode::regularExpression ? ExpressionReader(query.pattern).read()
                                                                           : requiredByText(query.pattern, !isPlain);
    // For a literal beyond ASCII, any character beyond ASCII is the clue, and its ASCII run goes
    // unused.
    if (isPlain && !isAscii(query.pattern)) {
        if (PlainPattern(query.pattern, sensitivity).mayMatchAscii())
            return {};
        return Clue{.isAnyBeyondAscii = true, .staysInLine = required.staysInLine};
    }
    if (required.longest.isEmpty())
        return {};
    // To an expression that ignores case, "ß" is "ss" and "ﬁ" is "fi".
    return Clue{Utf8::Needle(required.longest, sensitivity), !isPlain && !query.isCaseSensitive, required.staysInLine};
}

}
