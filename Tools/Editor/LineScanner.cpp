/*
 * Scans lines for syntax runs, which takes the state in which the line above ended. m_starts holds
 * the start states of the lines from the top down to the offset m_known, and its last entry is for
 * the line that starts there. Short gaps to a wanted line are closed on the spot, longer ones in
 * helpings on another thread, and until then lineAt() works with guesses. m_recent keeps scanned
 * lines by number and is emptied when better states arrive or the text changes.
 */
#include "LineScanner.h"

using namespace BrovikKit::Syntax;
using Platform::TextRange;

namespace {

/// So many units are scanned on the spot, in a millisecond or two.
constexpr qsizetype shortWay = 30'000;
/// So many go to the other thread at a time.
constexpr qsizetype helpingLength = 500'000;
/// A longer line is left plain: it would be scanned anew at each key.
constexpr qsizetype longestScanned = 20'000;
constexpr std::size_t mostRecent = 2000;

Line scan(const Language& language, QStringView paragraph, State start)
{
    while (!paragraph.isEmpty() && Platform::isParagraphBreak(paragraph.back()))
        paragraph.chop(1);
    // Too long a line gets no runs and passes its start state on to the next.
    return paragraph.size() > longestScanned ? Line{{}, start} : language.scanLine(paragraph, start);
}

/// The state behind each line break of `text`.
std::vector<State> endStates(const Language& language, QStringView text, State state)
{
    std::vector<State> ends;
    for (qsizetype start = 0, end = 1; end <= text.size(); ++end) {
        // A CR followed by LF is passed over, so that the pair ends one line: "a\r\nb\nc" gives
        // two states, and the last line, without a break, gives none.
        if (!Platform::isParagraphBreak(text[end - 1]) || text.sliced(end - 1).startsWith(u"\r\n"))
            continue;
        state = scan(language, text.sliced(start, end - start), state).endState;
        ends.push_back(state);
        start = end;
    }
    return ends;
}

}

LineScanner::LineScanner(const Platform::TextStorage& text, LanguagePtr language, std::function<void()> knowsBetter)
    : m_text(text)
    , m_language(std::move(language))
    , m_knowsBetter(std::move(knowsBetter))
    , m_length(text.length())
    , m_lastNumber(text.paragraphNumber(m_length))
{
}

const Line& LineScanner::lineAt(qsizetype offset)
{
    const qsizetype number = m_text.paragraphNumber(offset);
    if (const auto known = m_recent.find(number); known != m_recent.end())
        return known->second;
    const TextRange paragraph = m_text.paragraphRange(offset);
    scanUpTo(paragraph.start);
    // A line of 20,001 units with CR LF has 20,003, and without the break it still exceeds the
    // limit. Longer ones need not be copied whole.
    constexpr qsizetype tellsTooLong = longestScanned + 3; // with CR LF
    const QString text = m_text.text({paragraph.start, std::min(paragraph.length, tellsTooLong)});
    Line line = scan(*m_language, text, startOf(number));
    if (m_recent.size() >= mostRecent)
        m_recent.clear();
    return m_recent[number] = std::move(line);
}

State LineScanner::startOf(qsizetype number) const
{
    if (number < std::ssize(m_starts))
        return m_starts[number];
    // A guess for lines below the known part: the end state of the line above if that is in the
    // cache, else the initial state.
    const auto above = m_recent.find(number - 1);
    return above != m_recent.end() ? above->second.endState : State::initial;
}

TextRange LineScanner::nextHelping(qsizetype offset) const
{
    return m_text.paragraphRange(TextRange::between(m_known, std::min(offset, m_known + helpingLength)));
}

void LineScanner::take(TextRange helping, const std::vector<State>& ends)
{
    m_starts.insert(m_starts.end(), ends.begin(), ends.end());
    m_known = helping.end();
}

void LineScanner::scanUpTo(qsizetype offset)
{
    if (offset <= m_known)
        return;
    // While a helping is being scanned, even a short way has to wait, since both would start from
    // the same m_known.
    if (m_scanning.isRunning() || offset - m_known > shortWay) {
        m_wanted = offset;
        if (!m_scanning.isRunning())
            scanOn();
    } else {
        const TextRange helping = nextHelping(offset);
        take(helping, endStates(*m_language, m_text.text(helping), m_starts.back()));
    }
}

void LineScanner::scanOn()
{
    const TextRange helping = nextHelping(m_wanted);
    const auto work = [language = m_language, text = m_text.text(helping), start = m_starts.back()] {
        return endStates(*language, text, start);
    };
    m_scanning = Platform::BackgroundWork(work, [this, helping](const std::vector<State>& ends) {
        take(helping, ends);
        // m_wanted may have moved on meanwhile. The way from 0 to 1,200,000 takes three helpings,
        // which end near 500,000, 1,000,000 and the goal.
        if (m_known < m_wanted)
            return scanOn();
        m_recent.clear();
        m_knowsBetter();
    });
}

void LineScanner::follow(TextRange edited)
{
    m_scanning.cancel();
    m_recent.clear();
    const qsizetype longer = m_text.length() - std::exchange(m_length, m_text.length());
    const qsizetype lastNumber = m_text.paragraphNumber(m_length);
    const qsizetype added = lastNumber - std::exchange(m_lastNumber, lastNumber);

    // A CR before the edit may have got or lost its LF, and the paragraph behind it may have been joined to it.
    const TextRange changed = m_text.paragraphRange(TextRange::between(edited.start - 1, edited.end() + 1));
    const qsizetype first = m_text.paragraphNumber(changed.start);
    // Nothing is known below the changed lines, and the start states down to here still hold.
    if (first + 1 >= std::ssize(m_starts))
        return;

    // Most edits leave the lines below them in the states that they had.
    if (changed.length <= shortWay && changed.end() < m_known + longer) {
        const std::vector<State> ends = endStates(*m_language, m_text.text(changed), m_starts[first]);
        // The changed lines had ends.size() - added end states before. A line split by Return has
        // two now and had one, so one old entry gives way to two.
        const auto from = m_starts.begin() + first + 1, to = from + (std::ssize(ends) - added);
        // If the last changed line ends in the same state as before, the states further down still
        // hold and m_known just shifts with the text.
        if (*(to - 1) == ends.back()) {
            if (added == 0)
                std::ranges::copy(ends, from);
            else
                m_starts.insert(m_starts.erase(from, to), ends.begin(), ends.end());
            m_known += longer;
            return;
        }
    }
    // The states further down are forgotten and scanned again on demand. The start state of the
    // first changed line stays, as the entry from which scanning goes on.
    m_starts.resize(first + 1);
    m_known = changed.start;
}
