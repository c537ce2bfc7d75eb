/*
 * Works out where a motion leads and which part of the text an operator takes. `reach` finds the
 * goal for both. `target` then clamps it to where a caret may rest, while `operatorSpan` lets it
 * run to the end of the line or text and makes characters or whole lines of it. The word motions
 * build on `characterClass` and on runs of one class. Offsets passed in must lie within the text.
 */
#include "BrovikEditorConfiguration/Vim/Motions.h"

namespace BrovikKit::EditorKeys::Vim {

using Platform::composedRange;
using Platform::TextRange;

std::optional<Motion> motionForKey(const QString& key)
{
    using enum Motion;
    // `firstLine` has no entry, as it takes two keys; the engine calls for it after the second
    // "g".
    static const std::pair<QString, Motion> motions[]{{"h", left}, {"l", right}, {"0", lineStart}, {"$", lineEnd},
        {"j", down}, {"k", up}, {"w", wordForward}, {"b", wordBack}, {"e", wordEnd}, {"G", lastLine}};
    for (const auto& [name, motion] : motions) {
        if (name == key)
            return motion;
    }
    return {};
}

// The offset must be before the end of the text. A line feed comes out as `other`, so callers that
// care about lines test for it themselves.
CharacterClass characterClass(QStringView text, qsizetype offset)
{
    if (text[offset].isLetterOrNumber())
        return CharacterClass::word; // spares most texts the search for marks
    // A mark has the class of the character it belongs to, so the first unit decides.
    const char16_t unit = text[composedRange(text, offset).start].unicode();
    if (isBlank(unit))
        return CharacterClass::blank;
    // Surrogates are at or above 0xD800, so characters made of two units count as parts of words.
    return unit == u'_' || unit >= 0xD800 || Platform::isAlphanumeric(unit) ? CharacterClass::word
                                                                            : CharacterClass::other;
}

static bool isBlank(QStringView text, qsizetype offset)
{
    return characterClass(text, offset) == CharacterClass::blank;
}

static bool isNewline(QStringView text, qsizetype offset)
{
    return text[offset] == u'\n';
}

/// An empty line stands for a word.
static bool isEmptyLine(QStringView text, qsizetype offset)
{
    return isNewline(text, offset) && (offset == 0 || isNewline(text, offset - 1));
}

// Word motions pass over these. The line feed of an empty line is not among them, so they stop
// there: in "a\n\nb" at 2, but not at 1.
static bool isBetweenWords(QStringView text, qsizetype offset)
{
    return isBlank(text, offset) || (isNewline(text, offset) && !isEmptyLine(text, offset));
}

/// The end of the word that holds the character, or of the run of other signs.
static qsizetype runEnd(QStringView text, qsizetype at)
{
    // Read before the bounds are checked, so `at` must be on a character. In "foo.bar" the run
    // from 0 ends at 3, and the one from 3 at 4.
    const CharacterClass same = characterClass(text, at);
    while (at < text.size() && !isNewline(text, at) && characterClass(text, at) == same)
        at = composedRange(text, at).end();
    return at;
}

static qsizetype runStart(QStringView text, qsizetype at)
{
    const CharacterClass same = characterClass(text, at);
    while (at > 0 && !isNewline(text, at - 1) && characterClass(text, at - 1) == same)
        at = composedRange(text, at - 1).start;
    return at;
}

// Counts go up to a million millions, so each loop ends at the first step that does not move.

static qsizetype nextWordStart(QStringView text, qsizetype at, qint64 count)
{
    for (; count > 0 && at < text.size(); --count) {
        // An empty line would hold the caret for good, so its line feed is stepped over first.
        // From 0 in "foo bar" the run ends at 3 and the blank is passed, which gives 4.
        if (isNewline(text, at))
            ++at;
        else if (!isBlank(text, at))
            at = runEnd(text, at);
        while (at < text.size() && isBetweenWords(text, at))
            ++at;
    }
    return at;
}

static qsizetype previousWordStart(QStringView text, qsizetype at, qint64 count)
{
    for (; count > 0 && at > 0; --count) {
        // Leaves the start of the current word, or `runStart` would find the same place again.
        // From 4 in "foo bar" this goes to 3, over the blank to 2, and then to 0.
        --at;
        while (at > 0 && isBetweenWords(text, at))
            --at;
        if (!isBlank(text, at) && !isNewline(text, at))
            at = runStart(text, at);
    }
    return at;
}

/// The last unit of the next word; of the one under the caret, unless the caret is on its last character.
static qsizetype wordEnd(QStringView text, qsizetype from, qint64 count)
{
    // Starting behind the character under the caret makes a caret on a word's last character go on
    // to the next word.
    qsizetype at = composedRange(text, from).end();
    if (count < 1 || at >= text.size())
        return from;
    for (; count > 0 && at < text.size(); --count) {
        while (at < text.size() && (isBlank(text, at) || isNewline(text, at)))
            ++at;
        if (at < text.size())
            at = runEnd(text, at);
    }
    // This may be the middle of a composed character; `target` clamps it and `throughCharacter`
    // extends it.
    return at - 1;
}

/// As `wordEnd`, but the word under the caret counts in any case.
static qsizetype changeWordEnd(QStringView text, qsizetype at, qint64 count)
{
    // The end of the current word uses up one count. In "ab cd" from 1, a count of 1 stays at 1
    // and a count of 2 leads to 4.
    return wordEnd(text, runEnd(text, at) - 1, count - 1);
}

static qsizetype stepLeft(QStringView text, qsizetype caret, qint64 count)
{
    const qsizetype start = lineStart(text, caret);
    for (; count > 0 && caret > start; --count)
        caret = composedRange(text, caret - 1).start;
    return caret;
}

// The limit is the line's last character for a caret, but the line's end for an operator, or "x"
// could not take the last character.
static qsizetype stepRight(QStringView text, qsizetype caret, qint64 count, qsizetype limit)
{
    for (; count > 0 && caret < limit; --count)
        caret = std::min(composedRange(text, caret).end(), limit);
    return caret;
}

static qint64 times(std::optional<qint64> count)
{
    return std::max<qint64>(1, count.value_or(1));
}

/// As `target`, for operators: they reach the end of a line, and of the text.
static std::optional<Target> reach(Motion motion, std::optional<qint64> count, QStringView text, qsizetype caret,
    std::optional<qsizetype> column, qsizetype rightLimit)
{
    const auto moved = [caret](qsizetype to) { return to == caret ? std::nullopt : std::optional(Target{to}); };
    switch (motion) {
    case Motion::left:
        return moved(stepLeft(text, caret, times(count)));
    case Motion::right:
        return moved(stepRight(text, caret, times(count), rightLimit));
    case Motion::lineStart:
        return Target{lineStart(text, caret)};
    case Motion::lineEnd: {
        // A count goes on to later lines: "2$" is the end of the next one. Past the last line
        // there is no goal.
        const qsizetype line = lineIndex(text, caret) + times(count) - 1;
        if (line >= lineCount(text))
            return {};
        return Target{lastCharacter(text, startOfLine(text, line))};
    }
    case Motion::down:
    case Motion::up: {
        const qsizetype start = lineStart(text, caret);
        const qsizetype line = moveLines(text, caret, motion == Motion::down ? times(count) : -times(count));
        if (line == start)
            return {};
        // The column aimed for is handed back even when the line is shorter. From column 5, a line
        // of two characters holds the caret at 1, and a longer line after it gets it back at 5.
        const qsizetype aim = column.value_or(caret - start);
        return Target{clampCaret(text, std::min(line + aim, lastCharacter(text, line))), aim};
    }
    case Motion::wordForward:
        return Target{nextWordStart(text, caret, times(count))};
    case Motion::wordBack:
        return Target{previousWordStart(text, caret, times(count))};
    case Motion::wordEnd:
        return Target{wordEnd(text, caret, times(count))};
    case Motion::firstLine:
    case Motion::lastLine: {
        const qsizetype lines = lineCount(text);
        // With a count, "gg" and "G" both go to that line; without one they differ. A number past
        // the end means the last line, so 99 in three lines gives index 2.
        const qint64 number = count.value_or(motion == Motion::firstLine ? 1 : lines);
        const qsizetype line = std::clamp<qint64>(number - 1, 0, lines - 1);
        return Target{firstNonBlank(text, startOfLine(text, line))};
    }
    }
    return {};
}

std::optional<Target> target(
    Motion motion, std::optional<qint64> count, QStringView text, qsizetype caret, std::optional<qsizetype> column)
{
    auto found = reach(motion, count, text, caret, column, lastCharacter(text, caret));
    // The word motions can end at the end of the text, where a caret in normal mode may not rest.
    if (found)
        found->caret = clampCaret(text, found->caret);
    return found;
}

/// Where a deletion up to the next word ends: when that word is in another line, right behind the last word before it.
static qsizetype trimmedEnd(QStringView text, qsizetype caret, qsizetype end)
{
    // "dw" at the start of "foo\n  bar" would reach 6; going back over blanks and the line feed
    // gives 3, so the lines stay apart. In "foo bar" no line feed is passed and the end stays at
    // 4, which takes the blank along.
    qsizetype at = end;
    bool passedNewline = false;
    for (; at > caret && (isBlank(text, at - 1) || isNewline(text, at - 1)); --at)
        passedNewline |= isNewline(text, at - 1);
    return passedNewline ? at : end;
}

std::optional<Span> operatorSpan(const QString& operatorKey, std::optional<Motion> motion, std::optional<qint64> count,
    QStringView text, qsizetype caret, std::optional<qsizetype> column)
{
    const qsizetype line = lineIndex(text, caret);
    if (!motion)
        return LineSpan{line, std::min(line + times(count), lineCount(text)) - 1};

    const auto characters = [](qsizetype start, qsizetype end) -> std::optional<Span> {
        if (start >= end)
            return {};
        return TextRange{start, end - start};
    };
    // For motions whose goal belongs to the span. A line feed is left out, so "d$" in an empty
    // line takes nothing.
    const auto throughCharacter
        = [&](qsizetype at) { return at == text.size() || isNewline(text, at) ? at : composedRange(text, at).end(); };
    const bool isOnWord = caret < text.size() && !isNewline(text, caret) && !isBlank(text, caret);
    // "cw" on a word stops at the word's end and keeps the blank behind it, unlike "dw". On a
    // blank it goes on below as any other motion.
    if (operatorKey == "c" && motion == Motion::wordForward && isOnWord)
        return characters(caret, throughCharacter(changeWordEnd(text, caret, times(count))));

    const auto reached = reach(*motion, count, text, caret, column, lineEnd(text, caret));
    if (!reached)
        return {};
    const qsizetype to = reached->caret;
    switch (*motion) {
    // Columns do not matter here: both lines are taken whole, in order, whichever way the motion
    // went.
    case Motion::down:
    case Motion::up:
    case Motion::firstLine:
    case Motion::lastLine: {
        const qsizetype other = lineIndex(text, to);
        return LineSpan{std::min(line, other), std::max(line, other)};
    }
    case Motion::lineEnd:
        return characters(caret, throughCharacter(to));
    case Motion::wordEnd:
        // `wordEnd` gives back the caret when there is nothing further; without this check the
        // character under it would be taken.
        return to == caret ? std::nullopt : characters(caret, throughCharacter(to));
    case Motion::wordForward:
        return characters(caret, trimmedEnd(text, caret, to));
    default:
        // The goal may lie before the caret, as with "db"; the character under the caret is then
        // kept.
        return characters(std::min(caret, to), std::max(caret, to));
    }
}

}
