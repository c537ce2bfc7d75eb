/*
 * Colours a line by rules that are given as data. The constructor condenses them into a table of
 * what each unit may begin, and the scanner looks there first, so that a unit that begins nothing
 * costs one lookup. Where something may begin, comment, string, number and word are tried in that
 * order, and each attempt returns the position to go on from. From line to line only one fact is
 * carried: whether a comment in a block is still open.
 */
#include "BrovikSyntax/Languages/RuleLanguage.h"

namespace BrovikKit::Syntax {

using namespace Scan;

namespace {

// Separate bits, since one unit can begin several things: a letter that also opens a comment has
// both word and comment set.
enum Beginning : quint8 { comment = 1, quote = 2, number = 4, word = 8 };

constexpr std::size_t beginningIndex(char16_t unit)
{
    // All units from 128 up share the last place. A bit there says that one of them may begin
    // something, not which, so the scanner still has to compare with the rules.
    return std::min<std::size_t>(unit, 128);
}

}

// Members are initialised in the order of their declaration, so m_rules must stay declared ahead
// of m_keywords, which is built from it.
RuleLanguage::RuleLanguage(Rules rules)
    : m_rules(std::move(rules))
    , m_keywords(m_rules.keywords)
{
    m_rules.lineComments.removeAll(QString());
    // Clearing both lets the scanner test the opening marker alone and rely on a closing one being
    // there.
    if (m_rules.blockCommentOpen.isEmpty() || m_rules.blockCommentClose.isEmpty())
        m_rules.blockCommentOpen = m_rules.blockCommentClose = QString();

    // This assigns while the loops below add their bits, so it has to run first.
    for (char16_t unit = 0; unit < 128; ++unit)
        m_beginnings[unit] = isDigit(unit) ? number : startsWord(unit) ? word : 0;
    for (const QString& marker : m_rules.lineComments + QStringList{m_rules.blockCommentOpen}) {
        if (!marker.isEmpty())
            m_beginnings[beginningIndex(marker[0].unicode())] |= comment;
    }
    for (const QChar unit : std::as_const(m_rules.quotes))
        m_beginnings[beginningIndex(unit.unicode())] |= quote;
}

const RuleLanguage& RuleLanguage::generic()
{
    static const RuleLanguage language{{
        .name = QStringLiteral("Generic"),
        .lineComments = {QStringLiteral("//"), QStringLiteral("#")},
        .blockCommentOpen = QStringLiteral("/*"),
        .blockCommentClose = QStringLiteral("*/"),
        .quotes = QStringLiteral("\"'`"),
    }};
    return language;
}

const RuleLanguage& RuleLanguage::cStyle()
{
    static const RuleLanguage language{{
        .name = QStringLiteral("C-style"),
        .lineComments = {QStringLiteral("//")},
        .blockCommentOpen = QStringLiteral("/*"),
        .blockCommentClose = QStringLiteral("*/"),
        .quotes = QStringLiteral("\"'"),
        .keywords = QStringLiteral(
            "auto break case catch char class const continue default delete do double else enum export extern false "
            "final float for function goto if import inline int interface let long namespace new null nullptr package "
            "private protected public register return short signed sizeof static struct switch template this throw "
            "true try typedef typename union unsigned using var virtual void volatile while")
                        .split(u' '),
    }};
    return language;
}

std::optional<QString> RuleLanguage::lineComment() const
{
    return m_rules.lineComments.isEmpty() ? std::nullopt : std::optional(m_rules.lineComments.first());
}

// Stands outside the anonymous namespace because the friend declaration in the header means a
// class of BrovikKit::Syntax itself. Inside, it would be another class without access to the table
// and the keywords.
class BrovikRuleLineScanner : LineScanner {
public:
    BrovikRuleLineScanner(const RuleLanguage& language, QStringView text)
        : LineScanner{text}
        , m_language(language)
        , m_rules(language.m_rules)
    {
    }

    Line scan(State start)
    {
        qsizetype position = 0;
        // The comment was opened on an earlier line, so there is no opening marker to pass over
        // and the search for its end starts at 0.
        if (start != State::initial && !m_rules.blockCommentOpen.isEmpty())
            position = addBlockComment(0, 0);
        while (position < size()) {
            const auto beginnings = m_language.m_beginnings[beginningIndex(units[position].unicode())];
            position = beginnings ? step(position, beginnings) : position + 1;
        }
        return {std::move(runs), {m_isInBlock}};
    }

private:
    qsizetype step(qsizetype position, quint8 beginnings)
    {
        if (beginnings & comment) {
            if (const auto end = addComment(position))
                return *end;
        }
        const char16_t unit = units[position].unicode();
        // The second test is needed for the place that units from 128 up share, where the bit may
        // stem from a different character.
        if (beginnings & quote && m_rules.quotes.contains(unit))
            return add(position, stringEnd(position), Kind::string);
        if (beginnings & number) {
            const qsizetype end = numberEnd(units, position);
            // Even when numbers stay uncoloured the whole number is passed over, so that scanning
            // does not resume in its middle.
            return m_rules.colorsNumbers ? add(position, end, Kind::number) : end;
        }
        if (beginnings & word) {
            const qsizetype end = skip(units, position, continuesWord);
            const bool isKeyword = m_language.m_keywords.contains(units.sliced(position, end - position));
            // A word that is no keyword is passed over whole as well, otherwise the "if" at the
            // end of "elif" would be coloured.
            return isKeyword ? add(position, end, Kind::keyword) : end;
        }
        return position + 1;
    }

    /// Where both kinds of comment could begin, that in a block wins over a shorter marker.
    std::optional<qsizetype> addComment(qsizetype position)
    {
        const QString& open = m_rules.blockCommentOpen;
        const bool opensBlock = !open.isEmpty() && holds(open, position);
        bool opensLine = false;
        for (const QString& marker : m_rules.lineComments) {
            if (!holds(marker, position))
                continue;
            // With "--" for lines and "--[[" for blocks, the text "--[[" opens a block, as 2 is
            // less than 4. A marker for lines that is at least as long as the other wins, unless a
            // shorter one fits too.
            if (opensBlock && marker.size() < open.size())
                return addBlockComment(position, position + open.size());
            opensLine = true;
        }
        if (opensLine)
            return add(position, size(), Kind::comment);
        if (opensBlock)
            return addBlockComment(position, position + open.size());
        return {};
    }

    qsizetype addBlockComment(qsizetype start, qsizetype inside)
    {
        const QString& close = m_rules.blockCommentClose;
        const qsizetype end = units.indexOf(close, inside);
        m_isInBlock = end < 0;
        return add(start, m_isInBlock ? size() : end + close.size(), Kind::comment);
    }

    qsizetype stringEnd(qsizetype start) const
    {
        for (qsizetype position = start + 1; position < size(); ++position) {
            if (units[position] == units[start])
                return position + 1;
            // Passes over the escaped unit, so that a quote behind a backslash does not end the
            // string.
            if (units[position] == u'\\')
                ++position;
        }
        // Not `position`, which lies one beyond the end when the last unit is a backslash.
        return size();
    }

    const RuleLanguage& m_language;
    const Rules& m_rules;
    bool m_isInBlock = false;
};

Line RuleLanguage::scanLine(QStringView text, State start) const
{
    return BrovikRuleLineScanner(*this, text).scan(start);
}

}
