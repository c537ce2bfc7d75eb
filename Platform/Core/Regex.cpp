/*
 * Wraps ICU's regular expressions for Qt strings. A Regex holds one compiled pattern that its
 * copies share, and a RegexSearch runs its own ICU matcher over one text, so positions and results
 * stay with the search. Every failure of a search lands in one status that is not cleared again:
 * from then on, find and matches answer false, and isStopped tells why. replaceAll is built on the
 * same search and on expanded.
 */
#include "Core/Regex.h"

#include <limits>
#include <unicode/regex.h>
#include <utility>

namespace Platform {

struct Regex::Pattern {
    std::unique_ptr<icu::RegexPattern> compiled;
};

// Makes a string that points at the text instead of copying it, so the text has to outlive the
// result. The false says that no terminating zero is promised, hence the explicit length.
static icu::UnicodeString borrowed(QStringView text)
{
    return {false, text.utf16(), int(text.size())};
}

// The reasons are worded so that ", at character 5" can follow. Codes without a case of their own
// share the default.
static const char* reasonFor(UErrorCode status)
{
    switch (status) {
    case U_REGEX_MISMATCHED_PAREN:
        return "a parenthesis has no partner";
    case U_REGEX_MISSING_CLOSE_BRACKET:
        return "a bracket is not closed";
    case U_REGEX_BAD_ESCAPE_SEQUENCE:
        return "a backslash is followed by something that has no meaning";
    case U_REGEX_PROPERTY_SYNTAX:
        return "a character property is not known";
    case U_REGEX_BAD_INTERVAL:
    case U_REGEX_NUMBER_TOO_BIG:
        return "the count between braces is no count";
    case U_REGEX_MAX_LT_MIN:
        return "the largest count between braces is below the smallest";
    case U_REGEX_INVALID_RANGE:
        return "a range of characters runs backwards";
    case U_REGEX_INVALID_BACK_REF:
        return "it refers to a group that does not exist";
    case U_REGEX_INVALID_CAPTURE_GROUP_NAME:
        return "the name of a group is no name, or is used twice";
    case U_REGEX_LOOK_BEHIND_LIMIT:
        return "a look-behind has no greatest length";
    case U_REGEX_PATTERN_TOO_BIG:
        return "it is too large";
    default:
        return "it cannot be read";
    }
}

Regex::Regex(const QString& pattern, Options options)
{
    const auto flags
        = (options.ignoresCase ? UREGEX_CASE_INSENSITIVE : 0) | (options.anchorsMatchLines ? UREGEX_MULTILINE : 0);
    UErrorCode status = U_ZERO_ERROR;
    UParseError place{};
    std::unique_ptr<icu::RegexPattern> compiled(
        icu::RegexPattern::compile(borrowed(pattern), uint32_t(flags), place, status));
    // ICU reports a bad pattern by status alone, so this is where it becomes an exception. An
    // offset of 0 or less is left out of the message.
    if (U_FAILURE(status)) {
        const std::string where = place.offset > 0 ? ", at character " + std::to_string(place.offset) : "";
        throw RegexError(reasonFor(status) + where);
    }
    m_pattern = std::make_shared<const Pattern>(Pattern{std::move(compiled)});
}

std::optional<QString> Regex::replaceAll(const QString& text, const QString& replacement) const
{
    QString result;
    qsizetype copied = 0;
    // `copied` is the end of the last match, up to which the text is already in the result. With
    // "-" for each digit, "a1b2" grows to "a-" with 2 units copied, then to "a-b-" with 4.
    RegexSearch search(*this, text);
    for (bool found = search.find(0); found; found = search.findNext()) {
        result += QStringView(text).sliced(copied, search.range().start - copied);
        result += search.expanded(replacement);
        copied = search.range().end();
    }
    // The loop also ends when the search gives up, and what has been built by then would lack the
    // later replacements.
    if (search.isStopped())
        return {};
    return result += QStringView(text).sliced(copied);
}

QString Regex::escaped(const QString& text)
{
    QString result;
    for (const QChar unit : text) {
        // Some of these only have a meaning inside brackets or in patterns with comments; escaping
        // them everywhere lets the result stand in any of these places. "1+1" becomes "1\+1".
        if (QStringView(u"\\*?+[](){}^$|./-&#").contains(unit))
            result += u'\\';
        result += unit;
    }
    return result;
}

// ICU's matcher keeps references to the input and to the compiled pattern but owns neither.
// Members go in reverse order, so the matcher has to stay declared behind both.
struct RegexSearch::Matcher {
    QStringView text;
    icu::UnicodeString input; // the matcher refers to it
    std::shared_ptr<const Regex::Pattern> pattern;
    std::unique_ptr<icu::RegexMatcher> matcher;
    // ICU's functions do nothing once this holds a failure, so one that has stopped stays stopped.
    UErrorCode status = U_ZERO_ERROR;
    qsizetype stepsLeft = 0; // for all matches of the text together
    qsizetype continuesAt = -1; // where the matcher would go on by itself
};

/// A step is 10,000 tries of the matcher. Any text may take some tenths of a second, and a long one as much more as a
/// pattern needs that reads on from each character to the end of a long line.
static qsizetype stepsFor(QStringView text)
{
    // A text of 4,000 units gets 2000 + 4000 / 40 = 2100 steps.
    constexpr qsizetype forAnyText = 2000, unitsPerStep = 40;
    return forAnyText + text.size() / unitsPerStep;
}

// ICU calls this as it works and ends the match with a failure when the answer is false. With 2
// steps left, the first call leaves 1 and goes on, the second leaves 0 and stops. ICU hands the
// context over as const, though the counter behind it is not.
static UBool takeStep(const void* stepsLeft, int32_t)
{
    return --*static_cast<qsizetype*>(const_cast<void*>(stepsLeft)) > 0;
}

RegexSearch::RegexSearch(const Regex& regex, QStringView text)
    : m_matcher(new Matcher{.text = text, .pattern = regex.m_pattern, .stepsLeft = stepsFor(text)})
{
    UErrorCode& status = m_matcher->status;
    // ICU counts in 32 bits. A longer text leaves the matcher null, so the status has to be looked
    // at before the matcher is used.
    if (text.size() > std::numeric_limits<int32_t>::max()) {
        status = U_INDEX_OUTOFBOUNDS_ERROR;
        return;
    }
    m_matcher->input = borrowed(text);
    m_matcher->matcher.reset(regex.m_pattern->compiled->matcher(status));
    m_matcher->matcher->reset(m_matcher->input);
    // These two matter when `matches` narrows the matcher to a region: look-around may read past
    // its ends, and "^" and "$" do not take them for the ends of the text. So "\bcat\b" does not
    // match the last three letters of "concat".
    m_matcher->matcher->useTransparentBounds(true);
    m_matcher->matcher->useAnchoringBounds(false);
    // At most 16 MiB for backtracking; a pattern that needs more fails, and the search counts as
    // stopped.
    m_matcher->matcher->setStackLimit(16 << 20, status);
    m_matcher->matcher->setMatchCallback(takeStep, &m_matcher->stepsLeft, status);
}

RegexSearch::~RegexSearch() = default;

// Goes on from the matcher's own position when `from` is just that, and otherwise starts it anew,
// which also lifts a region set by `matches`.
bool RegexSearch::find(qsizetype from)
{
    if (isStopped() || from > m_matcher->text.size())
        return false;
    // A matcher that is told where to begin forgets the tries that have not made a whole step yet.
    const bool goesOn = std::exchange(m_matcher->continuesAt, -1) == from;
    icu::RegexMatcher& matcher = *m_matcher->matcher;
    if (!(goesOn ? matcher.find(m_matcher->status) : matcher.find(from, m_matcher->status)) || isStopped())
        return false;
    const TextRange found = range();
    // ICU goes on at the end of a match, or one code point further when the match was empty. If
    // findNext steps further than that, say by 2 units over a letter and its mark, the positions
    // differ and the matcher is told where to begin.
    if (found.end() < m_matcher->text.size())
        m_matcher->continuesAt = m_matcher->input.moveIndex32(int32_t(found.end()), found.length ? 0 : 1);
    return true;
}

bool RegexSearch::findNext()
{
    const TextRange last = range();
    // At least 1, even at the end of the text where no character follows: with no step, the same
    // empty match would be found for ever.
    const qsizetype step = last.length ? 0 : std::max<qsizetype>(1, composedRange(m_matcher->text, last.end()).length);
    return find(last.end() + step);
}

bool RegexSearch::matches(TextRange range)
{
    if (isStopped())
        return false;
    // The region moves the matcher, so a later find must not take it to be where the last find
    // left it.
    m_matcher->continuesAt = -1;
    return m_matcher->matcher->region(range.start, range.end(), m_matcher->status).matches(m_matcher->status)
        && !isStopped();
}

bool RegexSearch::isStopped() const
{
    return U_FAILURE(m_matcher->status);
}

TextRange RegexSearch::range() const
{
    return group(0).value_or(TextRange{});
}

// Uses a status of its own: asking for a group that does not exist, or before there is a match,
// must not stop the search. ICU gives a start of -1 for a group that took no part.
std::optional<TextRange> RegexSearch::group(int number) const
{
    UErrorCode status = U_ZERO_ERROR;
    const qsizetype start = m_matcher->matcher->start(number, status);
    const qsizetype end = m_matcher->matcher->end(number, status);
    if (U_FAILURE(status) || start < 0)
        return {};
    return TextRange{start, end - start};
}

int RegexSearch::groupCount() const
{
    return m_matcher->matcher->groupCount();
}

QString RegexSearch::expanded(const QString& replacement) const
{
    // Gives -1 for anything but a digit, and behind the end too, so the callers can look ahead
    // without checking the length.
    const auto digitAt = [&](qsizetype i) {
        const char16_t unit = i < replacement.size() ? replacement[i].unicode() : 0;
        return unit >= u'0' && unit <= u'9' ? unit - u'0' : -1;
    };
    QString result;
    for (qsizetype i = 0; i < replacement.size(); ++i) {
        // "\$1" gives the text "$1". A backslash at the very end has nothing to take and is copied
        // like other characters.
        if (replacement[i] == u'\\' && i + 1 < replacement.size()) {
            result += replacement[++i];
        } else if (replacement[i] == u'$' && digitAt(i + 1) >= 0) {
            // With three groups, "$12" begins as 1; 12 is above 3, so the 2 stays behind as text.
            int number = digitAt(++i);
            // "$12" is group 12 where there is one, else group 1 and a 2.
            while (digitAt(i + 1) >= 0 && number * 10 + digitAt(i + 1) <= groupCount())
                number = number * 10 + digitAt(++i);
            if (const auto part = group(number))
                result += m_matcher->text.sliced(part->start, part->length);
        } else {
            result += replacement[i];
        }
    }
    return result;
}

}
