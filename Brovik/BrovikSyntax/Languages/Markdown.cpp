/*
 * Colours one line of Markdown at a time, given what the line before left open. That is packed
 * into a single number: an HTML comment, or a block of code with its fence and the state of the
 * language inside. `scan` unpacks it and goes on with the comment, with the code, or with new
 * blocks, where quotes and list markers are taken off the front before the rest is read as inline
 * text. A method that tries a construct and finds no match adds no run, so that the next attempt
 * cannot overlap it.
 */
#include "BrovikSyntax/Languages/Markdown.h"

#include "BrovikSyntax/Catalog.h"
#include "BrovikSyntax/Languages/MarkdownBlocks.h"
#include "Core/Characters.h"

#include <array>
#include <set>

namespace BrovikKit::Syntax {

using namespace Scan;
using namespace MarkdownBlocks;

Markdown::FenceTable::FenceTable(const std::vector<FenceLanguage>& languages)
{
    constexpr std::size_t greatestCount = 256; // a state has 8 bits for the slot
    for (const FenceLanguage& fence : languages) {
        // Slots go from 0 to 255; languages beyond that are left out.
        if (m_languages.size() == greatestCount)
            break;
        // The words get the index that the language is about to take in `m_languages`, so they
        // have to be entered before it is appended.
        for (const QString& word : fence.words)
            m_slots.emplace(word.toLower(), int(m_languages.size()));
        m_languages.push_back(fence.language);
    }
}

std::optional<int> Markdown::FenceTable::slotFor(const QString& word) const
{
    const auto found = m_slots.find(word.toLower());
    return found == m_slots.end() ? std::nullopt : std::optional(found->second);
}

const Markdown::FenceTable& Markdown::builtInFences()
{
    // Built at the first call and shared from then on. The two entries left out get no slot, so
    // code marked with their words is coloured as one string.
    static const FenceTable table = [] {
        std::vector<FenceLanguage> languages;
        for (const Catalog::Entry& entry : Catalog::entries()) {
            if (entry.id != u"markdown" && entry.id != u"plain")
                languages.push_back({QStringList{entry.id} + entry.endings, entry.language});
        }
        return FenceTable(languages);
    }();
    return table;
}

namespace {

constexpr qint64 openHtmlComment = 1;

/// A block of code that goes on in the next line.
struct OpenFence {
    /// The language that colours it, and what that has left open.
    struct Inner {
        int slot;
        State state;
    };
    Fence fence;
    std::optional<Inner> inner{};
};

/// Without a language: 2 · (length + 1), and 1 more for tildes. Else bit 62 is set, bits 49 to 54 are the length, bit
/// 48 is set for tildes, then come 8 bits for the slot and 40 for the state of the language, which may be negative.
constexpr int innerStateBits = 40;
constexpr quint64 languageFlag = quint64(1) << 62;
constexpr qint64 greatestPackedLength = 63;

State packed(const OpenFence& open)
{
    const auto [fence, inner] = open;
    const bool isTilde = fence.unit == u'~';
    const qint64 limit = qint64(1) << (innerStateBits - 1);
    // What does not fit is packed without its language: a fence longer than 63, or an inner state
    // beyond 40 signed bits. The code lines that follow are then coloured as strings.
    if (!inner || fence.length > greatestPackedLength || inner->state.rawValue < -limit
        || inner->state.rawValue >= limit)
        return {2 * (fence.length + 1) + isTilde};
    // The mask keeps a negative state from spilling into the slot and the fence: -1 becomes 40
    // ones.
    const quint64 state = quint64(inner->state.rawValue) & ((quint64(1) << innerStateBits) - 1);
    return {qint64(languageFlag | quint64(fence.length) << 49 | quint64(isTilde) << 48
        | quint64(inner->slot) << innerStateBits | state)};
}

std::optional<OpenFence> unpacked(State state)
{
    const auto bits = quint64(state.rawValue);
    // Three backticks are packed as 2 · (3 + 1) = 8 and three tildes as 9; taking off 2 and
    // halving gives 3 for both. Smaller numbers are no fence, which leaves 1 to the HTML comment.
    if (state.rawValue >= 8 && bits < languageFlag)
        return OpenFence{{bits & 1 ? u'~' : u'`', (state.rawValue - 2) / 2}};
    const auto length = qint64(bits >> 49 & 63);
    // Bit 62 has to be set, and bits 55 to 61 and 63 have to be clear. Other numbers, negative
    // ones among them, are no fence.
    if (bits >> 55 != languageFlag >> 55 || length < 3)
        return {};
    // Shifting up by 24 brings bit 39 to the top; shifting back as a signed number fills in copies
    // of it, so 40 ones become -1 again.
    const qint64 inner = qint64(bits << (64 - innerStateBits)) >> (64 - innerStateBits); // keeps the sign
    return OpenFence{
        {bits >> 48 & 1 ? u'~' : u'`', length}, OpenFence::Inner{int(bits >> innerStateBits & 255), {inner}}};
}

bool isPunctuation(char16_t unit)
{
    return unit > u' ' && unit < 0x7F && !isLetter(unit) && !isDigit(unit);
}

bool isAlphanumeric(char16_t unit)
{
    if (unit < 0x80)
        return isLetter(unit) || isDigit(unit);
    // Half of a surrogate pair cannot be looked up by itself, so it is taken as part of a word.
    return QChar::isSurrogate(unit) || Platform::isAlphabetic(unit) || Platform::isNumeric(unit);
}

class MarkdownLineScanner : LineScanner {
public:
    MarkdownLineScanner(QStringView text, const Markdown::FenceTable& fences)
        : LineScanner{text}
        , m_fences(fences)
    {
    }

    Line scan(State start)
    {
        const auto fence = unpacked(start);
        // What stands behind the end of a comment is read as inline text, not as blocks. A fence
        // whose slot lies beyond the table is passed over, since `scanCode` takes its language
        // from that slot.
        if (start.rawValue == openHtmlComment)
            scanInline(addHtmlComment(0, 0));
        else if (fence && (!fence->inner || fence->inner->slot < std::ssize(m_fences.languages())))
            scanCode(*fence);
        else
            scanBlocks();
        return {std::move(runs), m_state};
    }

private:
    // Blocks

    void scanCode(OpenFence open)
    {
        // The closing fence leaves `m_state` as it was, with nothing open, and so ends the block.
        if (const auto end = closingFence(units, open.fence)) {
            add(end->lowerBound, end->upperBound, Kind::punctuation);
            return;
        }
        if (open.inner) {
            // These names refer into `open`, so the state assigned below is the one that gets
            // packed.
            auto& [slot, state] = *open.inner;
            Line line = m_fences.languages()[slot]->scanLine(units, state);
            runs = std::move(line.runs);
            state = line.endState;
        } else {
            add(0, size(), Kind::string);
        }
        m_state = packed(open);
    }

    /// Quotes and lists hold other blocks, in any order; what is left in the end is text.
    void scanBlocks()
    {
        // A definition takes up the whole line, so it is tried once, before quotes and lists are
        // taken off.
        if (addLinkDefinition())
            return;
        qsizetype position = 0;
        // In `> - # Title` the first round takes off `>`, the second `-`, and the third finds the
        // heading.
        for (bool isAtLineStart = true; position < size(); isAtLineStart = false) {
            if (const auto start = textStart(units, position)) {
                // A fence opens at the start of the line only, since the lines of code that follow
                // are handed on whole, with no quote or list taken off. The break is tried before
                // a list marker, or `- - -` would become nested lists.
                if ((isAtLineStart && addOpeningFence(*start)) || addHeading(*start) || addThematicBreak(*start))
                    return;
                if (units[*start] == u'>') {
                    position = add(*start, *start + 1, Kind::punctuation);
                    continue;
                }
            }
            const auto marker = addListMarker(position);
            if (!marker)
                break;
            position = addTaskBox(*marker);
        }
        scanInline(position);
    }

    bool addOpeningFence(qsizetype start)
    {
        const auto fence = openingFence(units, start);
        if (!fence)
            return false;
        const qsizetype end = add(start, start + fence->length, Kind::punctuation);
        const qsizetype info = skip(units, end, isBlank);
        add(info, trimmedEnd(units, info, size()), Kind::type);

        OpenFence open{*fence};
        // The first word alone picks the language, though everything behind the fence is coloured.
        // An empty word picks none.
        const qsizetype wordEnd = skip(units, info, [](char16_t unit) { return !isBlank(unit); });
        if (const auto slot = m_fences.slotFor(units.sliced(info, wordEnd - info).toString()); slot && wordEnd > info)
            open.inner = {*slot, State::initial};
        m_state = packed(open);
        return true;
    }

    bool addHeading(qsizetype start)
    {
        const int level = headingLevel(units, start);
        if (!level)
            return false;
        const qsizetype content = skip(units, add(start, start + level, Kind::punctuation), isBlank);
        const qsizetype end = trimmedEnd(units, content, size());
        // Signs at the end that stand alone are ornament.
        const qsizetype signs = trimmedEnd(units, content, end, [](char16_t unit) { return unit == u'#'; });
        // In `## Title ##` the signs at 9 follow a blank and are set apart; in `## C#` the one at
        // 4 follows a letter and stays in the heading. In `# ##` the signs begin where the content
        // does, so there is no title.
        if (signs < end && (signs == content || isBlank(unitAt(signs - 1)))) {
            add(content, trimmedEnd(units, content, signs), Kind::heading);
            add(signs, end, Kind::punctuation);
        } else {
            add(content, end, Kind::heading);
        }
        return true;
    }

    bool addThematicBreak(qsizetype start)
    {
        const auto isMarker = [](char16_t unit) { return unit == u'*' || unit == u'-' || unit == u'_'; };
        // Worked out once per line, since each quote or list before the text asks again.
        if (m_breakStart < 0) { // the end of the line that holds nothing but one marker, again and again, and blanks
            char16_t marker = 0;
            m_breakStart = trimmedEnd(units, 0, size(), [&](char16_t unit) {
                if (isBlank(unit))
                    return true;
                // The first marker met, coming from the end of the line, settles which one counts.
                if (!marker && isMarker(unit))
                    marker = unit;
                return marker && unit == marker;
            });
        }
        // In `> * * *` that tail begins at 1; the marker at 2 lies within it and comes three
        // times, so this is a break. `--` has too few.
        if (start < m_breakStart || !isMarker(unitAt(start)) || units.sliced(start).count(units[start]) < 3)
            return false;
        add(start, trimmedEnd(units, start, size()), Kind::punctuation);
        return true;
    }

    std::optional<qsizetype> addListMarker(qsizetype position)
    {
        const qsizetype start = skip(units, position, isBlank);
        const char16_t unit = unitAt(start);
        qsizetype end = start;
        if (unit == u'*' || unit == u'+' || unit == u'-') {
            end = start + 1;
        } else {
            const qsizetype digits = skip(units, start, isDigit);
            // `12.` and `3)` are markers; a number of ten digits is not.
            const bool isNumber = digits > start && digits - start <= 9;
            if (isNumber && (unitAt(digits) == u'.' || unitAt(digits) == u')'))
                end = digits + 1;
        }
        // Without a blank behind it the sign belongs to the text, so `*a*` is left to
        // `addEmphasis`.
        if (end == start || (end < size() && !isBlank(unitAt(end))))
            return {};
        return add(start, end, Kind::punctuation);
    }

    qsizetype addTaskBox(qsizetype position)
    {
        const qsizetype start = skip(units, position, isBlank);
        // `[x](a)` has no blank behind the box, so it is left to `addLink`.
        if (!isBlank(unitAt(start + 3)))
            return position;
        if (holds(u"[ ]", start))
            return add(start, start + 3, Kind::type);
        if (holds(u"[x]", start) || holds(u"[X]", start))
            return add(start, start + 3, Kind::keyword);
        return position;
    }

    /// "[label]: destination "title"", alone in its line.
    bool addLinkDefinition()
    {
        const auto start = textStart(units);
        if (!start || units[*start] != u'[')
            return false;
        const qsizetype label = *start + 1;
        qsizetype labelEnd = label;
        // An escaped bracket is stepped over together with its backslash and does not end the
        // label.
        while (labelEnd < size() && units[labelEnd] != u']' && units[labelEnd] != u'[')
            labelEnd += escapes(labelEnd) ? 2 : 1;
        // A label that begins with `^` or holds nothing but blanks makes no definition.
        if (!holds(u"]:", labelEnd) || unitAt(label) == u'^' || skip(units, label, isBlank) >= labelEnd)
            return false;

        const qsizetype destination = skip(units, labelEnd + 2, isBlank);
        const qsizetype destinationEnd = this->destinationEnd(destination, size());
        const qsizetype title = skip(units, destinationEnd, isBlank);
        const qsizetype titleEnd = trimmedEnd(units, title, size());
        // Anything behind the destination that is not a title, as in `[a]: b c`, makes this an
        // ordinary line. All checks come before the first run is added, because after `false` the
        // line is scanned in other ways.
        if (destination == size() || (title < titleEnd && !isTitle(title, titleEnd)))
            return false;

        add(*start, label, Kind::punctuation);
        add(label, labelEnd, Kind::type);
        add(labelEnd, labelEnd + 1, Kind::punctuation);
        add(labelEnd + 1, labelEnd + 2, Kind::punctuation);
        add(destination, destinationEnd, Kind::string);
        add(title, titleEnd, Kind::string);
        return true;
    }

    qsizetype destinationEnd(qsizetype start, qsizetype limit) const
    {
        const QStringView rest = units.sliced(start, limit - start);
        // Between angle brackets a destination may hold blanks. If the closing one is missing, it
        // ends at the first blank like any other.
        if (rest.startsWith(u'<')) {
            if (const qsizetype end = rest.indexOf(u'>'); end >= 0)
                return start + end + 1;
        }
        return skip(units.first(limit), start, [](char16_t unit) { return !isBlank(unit); });
    }

    bool isTitle(qsizetype start, qsizetype end) const
    {
        const char16_t first = unitAt(start), last = unitAt(end - 1);
        // The length keeps a lone quotation mark from being both the opening and the closing one.
        return end - start >= 2
            && ((first == last && (first == u'"' || first == u'\'')) || (first == u'(' && last == u')'));
    }

    // Text

    bool escapes(qsizetype position) const { return units[position] == u'\\' && isPunctuation(unitAt(position + 1)); }

    void scanInline(qsizetype position)
    {
        // Each case moves on by at least one unit, so the loop ends. What a construct covers is
        // skipped whole: code inside emphasis, for example, gets no run of its own.
        while (position < size()) {
            switch (units[position].unicode()) {
            case u'!':
                position = unitAt(position + 1) == u'[' ? addLink(position, position + 1) : position + 1;
                break;
            case u'[':
                position = addLink(position, position);
                break;
            case u'*':
            case u'_':
                position = addEmphasis(position);
                break;
            case u'<':
                // The search for the end begins behind the opening signs, so that `<!-->` does not
                // use its hyphens twice.
                position = holds(u"<!--", position) ? addHtmlComment(position, position + 4) : addAutolink(position);
                break;
            case u'\\':
                position += escapes(position) ? 2 : 1;
                break;
            case u'`':
                position = addCodeSpan(position);
                break;
            default:
                ++position;
            }
        }
    }

    qsizetype addHtmlComment(qsizetype start, qsizetype inside)
    {
        constexpr QStringView closing = u"-->";
        const qsizetype end = units.indexOf(closing, inside);
        // Without an end the comment takes the rest of the line, and the next line goes on in it.
        if (end < 0)
            m_state = {openHtmlComment};
        return add(start, end < 0 ? size() : end + closing.size(), Kind::comment);
    }

    qsizetype addAutolink(qsizetype start)
    {
        const qsizetype scheme = start + 1;
        const auto belongsToScheme = [](char16_t unit) {
            return isLetter(unit) || isDigit(unit) || unit == u'+' || unit == u'.' || unit == u'-';
        };
        const qsizetype colon = skip(units, scheme, belongsToScheme);
        const qsizetype end
            = skip(units, colon + 1, [](char16_t unit) { return unit > u' ' && unit != u'<' && unit != u'>'; });
        // `<ab:c>` is a link, with a scheme of two letters. In `<a:c>` the scheme is too short, so
        // the `<` stays text and scanning goes on behind it.
        const bool isScheme = isLetter(unitAt(scheme)) && colon - scheme >= 2 && colon - scheme <= 32;
        if (!isScheme || unitAt(colon) != u':' || end == colon + 1 || unitAt(end) != u'>')
            return start + 1;
        return add(start, end + 1, Kind::link);
    }

    qsizetype addLink(qsizetype start, qsizetype open)
    {
        // Both lists are made at the first bracket that needs them, so that many brackets do not
        // mean many searches. They have an entry for each unit and so are not empty afterwards.
        if (m_squareMatches.empty()) {
            m_squareMatches = matches(u'[', u']');
            m_parenMatches = matches(u'(', u')');
        }
        const qsizetype close = m_squareMatches[open], target = close + 1;
        const bool isReference = unitAt(target) == u'[';
        // Without a partner `close` is -1 and `target` is 0, which means nothing, so `close` has
        // to be tested first.
        if (close < 0 || (!isReference && unitAt(target) != u'('))
            return start + 1;
        const qsizetype end = (isReference ? m_squareMatches : m_parenMatches)[target];
        if (end < 0)
            return start + 1;

        // For `![a](b)` `start` is 0, `open` 1, `close` 3, `target` 4 and `end` 6, and scanning
        // goes on at 7. Without the `!` the first stretch is empty.
        add(start, open, Kind::punctuation);
        add(open, open + 1, Kind::punctuation);
        add(open + 1, close, Kind::link);
        add(close, close + 1, Kind::punctuation);
        add(target, target + 1, Kind::punctuation);
        if (isReference)
            add(target + 1, end, Kind::type);
        else
            addTarget(target + 1, end);
        return add(end, end + 1, Kind::punctuation);
    }

    void addTarget(qsizetype start, qsizetype end)
    {
        const qsizetype destination = std::min(end, skip(units, start, isBlank));
        const qsizetype destinationEnd = add(destination, this->destinationEnd(destination, end), Kind::string);
        const qsizetype title = std::min(end, skip(units, destinationEnd, isBlank));
        const qsizetype titleEnd = trimmedEnd(units, title, end);
        // Other text behind the destination gets no run, but the link still counts.
        if (isTitle(title, titleEnd))
            add(title, titleEnd, Kind::string);
    }

    /// For each opening bracket of the line the one that closes it; -1 for all else.
    std::vector<qsizetype> matches(char16_t opening, char16_t closing) const
    {
        std::vector<qsizetype> result(size(), -1), open;
        for (qsizetype position = 0; position < size(); position += escapes(position) ? 2 : 1) {
            // The innermost open bracket is paired first: `[a[b]c]` gives 6 for the bracket at 0
            // and 4 for that at 2.
            if (units[position] == opening) {
                open.push_back(position);
            } else if (units[position] == closing && !open.empty()) {
                result[open.back()] = position;
                open.pop_back();
            }
        }
        return result;
    }

    qsizetype addEmphasis(qsizetype start)
    {
        const char16_t unit = units[start].unicode();
        const qsizetype inside = skipAll(units, start, unit), length = inside - start;
        const bool isWithinWord = unit == u'_' && isAlphanumeric(unitAt(start - 1));
        // These signs cannot open emphasis, such as the `_` in `a_b`; the whole group is passed
        // over as text.
        if (length > 3 || inside == size() || isBlank(unitAt(inside)) || isWithinWord)
            return inside;
        // Lengths are 1 to 3 here, so the index is at most 6. A later group of the same kind would
        // search a shorter rest of the line, so one failure settles it for all of them.
        bool& hasFailed = m_failedEmphasis[length + (unit == u'_' ? 3 : 0)];
        for (qsizetype position = inside; !hasFailed && position < size();) {
            if (units[position] != unit) {
                position += escapes(position) ? 2 : 1;
                continue;
            }
            const qsizetype end = skipAll(units, position, unit);
            const bool endsWithinWord = unit == u'_' && isAlphanumeric(unitAt(end));
            // In `**a*b**` the single sign at 3 has another length and is passed over; the two at
            // 5 close, which makes 2 to 5 the emphasis.
            if (end - position == length && !isBlank(unitAt(position - 1)) && !endsWithinWord) {
                add(start, inside, Kind::punctuation);
                add(inside, position, Kind::emphasis);
                return add(position, end, Kind::punctuation);
            }
            position = end;
        }
        hasFailed = true;
        return inside;
    }

    qsizetype addCodeSpan(qsizetype start)
    {
        const qsizetype inside = skipAll(units, start, u'`'), length = inside - start;
        if (m_failedCodeSpans.contains(length))
            return inside;
        // A backslash means nothing inside code, so unlike the search for emphasis this one does
        // not ask `escapes`.
        for (qsizetype position = units.indexOf(u'`', inside); position >= 0;) {
            const qsizetype end = skipAll(units, position, u'`');
            // The lengths have to be equal, so that two backticks can enclose a single one.
            if (end - position == length) {
                add(start, inside, Kind::punctuation);
                add(inside, position, Kind::string);
                return add(position, end, Kind::punctuation);
            }
            position = units.indexOf(u'`', end);
        }
        m_failedCodeSpans.insert(length);
        return inside;
    }

    const Markdown::FenceTable& m_fences;
    State m_state;
    qsizetype m_breakStart = -1; ///< -1 before it is known
    std::vector<qsizetype> m_squareMatches, m_parenMatches; ///< empty before they are needed
    // Signs without a partner are looked for once, not again at each place.
    std::array<bool, 7> m_failedEmphasis{}; ///< by length, and 3 more for "_"
    std::set<qsizetype> m_failedCodeSpans; ///< by length
};

}

Line Markdown::scanLine(QStringView text, State start) const
{
    // Each line gets a new scanner, so what it notes about breaks, brackets and failed signs ends
    // with the line; the returned state is all that goes on to the next.
    return MarkdownLineScanner(text, m_custom ? *m_custom : builtInFences()).scan(start);
}

}
