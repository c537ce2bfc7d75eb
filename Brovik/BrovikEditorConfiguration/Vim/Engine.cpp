/*
 * Turns a key, a state and a text into the next state and the next text. `step` brings the caret
 * into the text and hands the key to insert, search or normal handling. In normal mode, counts, an
 * operator and a first "g" gather in the state until a command is whole. Operators then take their
 * span from `operatorSpan`, fill the register and cut the text, while plain motions go through
 * `target`. Undoing and searching are left to the editor as requests, and `run` feeds the result
 * of one step into the next.
 */
#include "BrovikEditorConfiguration/Vim/Engine.h"

namespace BrovikKit::EditorKeys::Vim {

using Platform::composedRange;
using Platform::TextRange;

namespace {

/// A paste beyond this is refused: a slip of the finger must not take all memory, and the text with it.
constexpr qsizetype longestPaste = qsizetype(1) << 28;
// A typed count stops here, so the product of two is at most 10^12 and fits a qint64.
constexpr qint64 greatestCount = 1'000'000;

/// The state after a command.
State cleared(const State& state)
{
    // The fields not named here fall back to their defaults: the mode is normal again, and counts,
    // operator, pending "g", prompt and desired column are gone. A caller that still needs a count
    // must read it from the old state.
    return {.register_ = state.register_, .lastSearchForward = state.lastSearchForward};
}

// "2d3w" holds 2 as the operator's count and 3 as the motion's, which gives 6. None means that no
// count was typed; "G" and the insert keys tell that apart from 1.
std::optional<qint64> wholeCount(const State& state)
{
    if (state.count && state.operatorCount)
        return *state.count * *state.operatorCount;
    return state.count ? state.count : state.operatorCount;
}

qint64 times(const State& state)
{
    return std::max<qint64>(1, wholeCount(state).value_or(1));
}

Step performed(State state, Buffer buffer, std::optional<Request> request = {})
{
    return {std::move(state), std::move(buffer), Outcome::performed, std::move(request)};
}

Step pending(State state, const Buffer& buffer)
{
    return {std::move(state), buffer, Outcome::pending, {}};
}

// Text and caret stay as they are, and the register survives through `cleared`.
Step rejected(const State& state, const Buffer& buffer)
{
    return {cleared(state), buffer, Outcome::rejected, {}};
}

Buffer inserted(const Buffer& buffer, qsizetype at, const QString& text, qsizetype caret)
{
    return {QString(buffer.text).insert(at, text), caret};
}

// From the start of the first line to the end of the last, without its line feed. This is the form
// in which the register holds lines.
TextRange textOf(const LineSpan& lines, QStringView text)
{
    const qsizetype start = startOfLine(text, lines.first);
    return {start, lineEnd(text, startOfLine(text, lines.last)) - start};
}

Buffer withoutLines(const LineSpan& lines, const Buffer& buffer)
{
    auto [start, length] = textOf(lines, buffer.text);
    const bool isAtEnd = start + length == buffer.text.size();
    if (!isAtEnd || start > 0)
        ++length; // a line feed goes with the lines: the one behind, or else the one before
    if (isAtEnd && start > 0)
        --start;
    const QString rest = QString(buffer.text).remove(start, length);
    // The line that moved up gets the caret; when the last lines went, that index no longer exists
    // and the new last line gets it.
    const qsizetype line = std::min(lines.first, lineCount(rest) - 1);
    return Buffer{rest, firstNonBlank(rest, startOfLine(rest, line))}.clamped();
}

// Copied characters put the caret at their start. Copied lines move it only when they begin above
// its line, and then it keeps its column as far as the first line reaches: in "ab\ncd" with the
// caret at 4, "yk" leads to 1.
qsizetype caretAfterCopying(const Span& span, const Buffer& buffer)
{
    if (const auto* range = std::get_if<TextRange>(&span))
        return range->start;
    const qsizetype first = startOfLine(buffer.text, std::get<LineSpan>(span).first);
    const qsizetype start = lineStart(buffer.text, buffer.caret);
    return first < start ? std::min(first + buffer.caret - start, lastCharacter(buffer.text, first)) : buffer.caret;
}

/// Without a motion the operator acts on whole lines.
Step applyOperator(const QString& key, std::optional<Motion> motion, const State& state, const Buffer& buffer)
{
    State next = cleared(state);
    const auto span = operatorSpan(key, motion, wholeCount(state), buffer.text, buffer.caret, state.desiredColumn);
    if (key == "c")
        next.mode = Mode::insert; // also with nothing to take out, or what is typed next would run as commands
    // Nothing to act on leaves text and register alone, yet the command counts as performed.
    if (!span)
        return performed(next, buffer);

    const auto* lines = std::get_if<LineSpan>(&*span);
    const TextRange range = lines ? textOf(*lines, buffer.text) : std::get<TextRange>(*span);
    // The text must be read before it is removed below. The flag decides later whether a paste
    // makes lines of its own.
    next.register_ = Register{buffer.text.sliced(range.start, range.length), lines != nullptr};
    if (key == "y")
        return performed(next, Buffer{buffer.text, caretAfterCopying(*span, buffer)}.clamped());
    // Only "d" takes the line feed along. "c" on lines goes on below and leaves an empty line to
    // type in.
    if (key == "d" && lines)
        return performed(next, withoutLines(*lines, buffer));

    // With the caret on the "b" of "ab", both "D" and "C" leave "a" and a caret at 1. "d" pulls it
    // back to 0 for normal mode; "c" keeps it behind the text, where typing goes on.
    const Buffer rest{QString(buffer.text).remove(range.start, range.length), range.start};
    return performed(next, key == "d" ? rest.clamped() : rest);
}

Step applyMotion(Motion motion, const State& state, const Buffer& buffer)
{
    if (state.operatorKey)
        return applyOperator(*state.operatorKey, motion, state, buffer);
    // `reach` reports a column only for up and down, so other motions forget the desired one. An
    // up or down that cannot move keeps it for the next try.
    State next = cleared(state);
    const bool isVertical = motion == Motion::down || motion == Motion::up;
    const auto found = target(motion, wholeCount(state), buffer.text, buffer.caret, state.desiredColumn);
    if (found)
        next.desiredColumn = found->column;
    else if (isVertical)
        next.desiredColumn = state.desiredColumn;
    return performed(next, Buffer{buffer.text, found ? found->caret : buffer.caret}.clamped());
}

// The block comes without a last line feed. In front of a line, or behind one that has a line
// feed, it gets its own at the end; behind the last line the line feed has to go first, so "b"
// after "a" gives "a\nb". The caret lands on the first pasted line.
Buffer pastedLines(const QString& block, bool isAfter, const Buffer& buffer)
{
    const qsizetype end = lineEnd(buffer.text, buffer.caret);
    Buffer result;
    if (!isAfter) {
        const qsizetype start = lineStart(buffer.text, buffer.caret);
        result = inserted(buffer, start, block + u'\n', start);
    } else if (end < buffer.text.size())
        result = inserted(buffer, end + 1, block + u'\n', end + 1);
    else
        result = inserted(buffer, end, u'\n' + block, end + 1);
    return {result.text, firstNonBlank(result.text, result.caret)};
}

Buffer pastedCharacters(const QString& text, bool isAfter, const Buffer& buffer)
{
    const bool isAtLineEnd = buffer.caret == lineEnd(buffer.text, buffer.caret);
    // At the end of a line there is no character to pass, and stepping on would put the text
    // behind the line feed.
    const qsizetype at = isAfter && !isAtLineEnd ? composedRange(buffer.text, buffer.caret).end() : buffer.caret;
    // Text within one line leaves the caret on its last unit: two units pasted at 3 give 4. Text
    // with a line feed leaves it at the start.
    const bool goesToEnd = !text.isEmpty() && !text.contains(u'\n');
    return inserted(buffer, at, text, goesToEnd ? at + text.size() - 1 : at);
}

Step paste(bool isAfter, const State& state, const Buffer& buffer)
{
    const State next = cleared(state);
    if (!state.register_)
        return performed(next, buffer);
    const auto& [text, isLinewise] = *state.register_;
    const qint64 copies = times(state);
    const qsizetype length = text.size() + (isLinewise ? 1 : 0);
    // Dividing avoids a product that could overflow. With a length of 100, up to 2684354 copies
    // pass; beyond that the text stays as it is. An empty register text skips the division by
    // zero.
    if (length > 0 && copies > longestPaste / length)
        return performed(next, buffer);
    // Each copy needs a line feed behind it, except the last, as `pastedLines` adds that one: "ab"
    // twice becomes "ab\nab".
    const Buffer pasted = isLinewise ? pastedLines((text + u'\n').repeated(copies).chopped(1), isAfter, buffer)
                                     : pastedCharacters(text.repeated(copies), isAfter, buffer);
    return performed(next, pasted.clamped());
}

/// Where typing begins; none for a key that does not enter insert mode.
std::optional<Buffer> insertionBuffer(const QString& key, const Buffer& buffer)
{
    const auto& [text, caret] = buffer;
    const qsizetype start = lineStart(text, caret), end = lineEnd(text, caret);
    if (key == "i")
        return buffer;
    // At the end of a line the caret stays, or typing would begin behind the line feed.
    if (key == "a")
        return Buffer{text, caret == end ? caret : composedRange(text, caret).end()};
    if (key == "I")
        return Buffer{text, firstNonBlank(text, caret)};
    if (key == "A")
        return Buffer{text, end};
    // The new line feed ends the current line, so the empty line begins one unit further. For "O"
    // the line feed pushes the current line down and the caret stays at the old start.
    if (key == "o")
        return inserted(buffer, end, QStringLiteral("\n"), end + 1);
    if (key == "O")
        return inserted(buffer, start, QStringLiteral("\n"), start);
    return {};
}

/// Short forms of an operator with its motion.
struct ShortForm {
    const char *key, *operatorKey;
    std::optional<Motion> motion;
};
// Each form runs through `applyOperator`, so it takes counts and fills the register like the long
// one: "3x" is "3dl". Those without a motion act on whole lines.
constexpr ShortForm shortForms[]{
    {"x", "d", Motion::right},
    {"X", "d", Motion::left},
    {"D", "d", Motion::lineEnd},
    {"C", "c", Motion::lineEnd},
    {"s", "c", Motion::right},
    {"S", "c", {}},
    {"Y", "y", {}},
};

// The direction is stored at once, so that a later "n" or "N" follows this search.
Step searchWord(bool forward, const State& state, const Buffer& buffer)
{
    State next = cleared(state);
    next.lastSearchForward = forward;
    return performed(next, buffer, SearchWord{forward, times(state)});
}

std::optional<Step> searchKey(const QString& key, const State& state, const Buffer& buffer)
{
    if (key == "/" || key == "?") {
        // Copied whole, not cleared: the count has to last until the prompt ends, so that "3/"
        // asks for the third match.
        State next = state;
        next.mode = Mode::search;
        next.prompt.clear();
        next.promptForward = key == "/";
        return pending(next, buffer);
    }
    if (key == "n" || key == "N") {
        // "n" keeps the last direction and "N" turns it round: after a backward search, "N"
        // compares false with false and goes forward. The stored direction does not change, so
        // repeated "N" keeps going the same way.
        const bool forward = state.lastSearchForward == (key == "n");
        return performed(cleared(state), buffer, Search{{}, forward, times(state)});
    }
    if (key == "*" || key == "#")
        return searchWord(key == "*", state, buffer);
    return {};
}

// Reached only while no operator waits; `normalKey` deals with the other case.
Step normalCommand(const QString& key, const State& state, const Buffer& buffer)
{
    if (key == "d" || key == "c" || key == "y") {
        State next = state;
        next.operatorKey = key;
        // Moving the count away lets the digits that follow form a count for the motion. It also
        // makes a "0" after the operator a motion again, as in "d0".
        next.operatorCount = std::exchange(next.count, {});
        return pending(next, buffer);
    }
    if (key == "u")
        return performed(cleared(state), buffer, Undo{times(state)});
    if (key == redoKey)
        return performed(cleared(state), buffer, Redo{times(state)});
    if (const auto search = searchKey(key, state, buffer))
        return *search;
    for (const ShortForm& form : shortForms) {
        if (key == form.key)
            return applyOperator(form.operatorKey, form.motion, state, buffer);
    }
    if (key == "p" || key == "P")
        return paste(key == "p", state, buffer);
    // With a count these keys fall through, and since none of them is a motion, "3i" is rejected.
    if (const auto insertion = insertionBuffer(key, buffer); insertion && !wholeCount(state)) {
        State next = cleared(state);
        next.mode = Mode::insert;
        return performed(next, *insertion);
    }
    if (const auto motion = motionForKey(key))
        return applyMotion(*motion, state, buffer);
    return rejected(state, buffer);
}

std::optional<int> countDigit(const QString& key, const State& state)
{
    if (key.size() != 1 || key < "0" || key > "9" || (key == "0" && !state.count))
        return {}; // a "0" alone is a motion
    return key.toInt();
}

// The order of the checks matters. Escape must end anything that was begun, a waiting "g" takes
// the next key even if it is a digit, and digits and "g" come before the operator so that "d3w"
// and "dgg" work.
Step normalKey(const QString& key, const State& state, const Buffer& buffer)
{
    if (key == escapeKey)
        return performed(cleared(state), buffer.clamped());
    State next = state;
    if (state.pendingG) {
        next.pendingG = false;
        // The operator and the counts are still in `next`, so "dgg" deletes up to the first line
        // and "3gg" goes to the third.
        return key == "g" ? applyMotion(Motion::firstLine, next, buffer) : rejected(state, buffer);
    }
    if (const auto digit = countDigit(key, state)) {
        // "12" is 1 first, then 10 * 1 + 2. Bounding at each digit keeps the multiplication from
        // overflowing.
        next.count = std::min(10 * state.count.value_or(0) + *digit, greatestCount);
        return pending(next, buffer);
    }
    if (key == "g") {
        next.pendingG = true;
        return pending(next, buffer);
    }
    if (!state.operatorKey)
        return normalCommand(key, state, buffer);
    // The operator's key typed twice stands for whole lines, as in "dd". Any other key must be a
    // motion, or the operator is dropped.
    if (key == state.operatorKey)
        return applyOperator(key, {}, state, buffer);
    if (const auto motion = motionForKey(key))
        return applyMotion(*motion, state, buffer);
    return rejected(state, buffer);
}

Step insertKey(const QString& key, const State& state, const Buffer& buffer)
{
    if (key != escapeKey)
        return {state, buffer, Outcome::passThrough, {}};
    // Leaving insert mode steps back one character, but not over a line feed: a caret at 2 behind
    // "ab" goes to 1, one at the start of a line stays.
    const bool isAtStart = buffer.caret == lineStart(buffer.text, buffer.caret);
    const qsizetype caret = isAtStart ? buffer.caret : composedRange(buffer.text, buffer.caret - 1).start;
    return performed(cleared(state), {buffer.text, caret});
}

/// While a search is typed.
Step promptKey(const QString& key, const State& state, const Buffer& buffer)
{
    // Erasing in an empty prompt leaves the search, as escape does.
    const bool isErase = key == "\u007F" || key == "\b";
    if (key == escapeKey || (isErase && state.prompt.isEmpty()))
        return performed(cleared(state), buffer);
    State next = state;
    if (key == "\r" || key == "\n") {
        next = cleared(state);
        next.lastSearchForward = state.promptForward;
        const auto pattern = state.prompt.isEmpty() ? std::nullopt : std::optional(state.prompt);
        // The count comes from `state`, as `next` has been cleared. An empty prompt asks for the
        // last pattern again, in the direction of this prompt.
        return performed(next, buffer, Search{pattern, state.promptForward, times(state)});
    }
    // Takes off a whole composed character, so a letter goes together with its marks.
    if (isErase)
        next.prompt.truncate(composedRange(state.prompt, state.prompt.size() - 1).start);
    else
        next.prompt += key;
    return pending(next, buffer);
}

}

Step step(const QString& key, const State& state, const Buffer& buffer)
{
    // The functions below slice and index by the caret, so it must lie within the text; the end
    // itself is allowed.
    const Buffer inside{buffer.text, std::clamp<qsizetype>(buffer.caret, 0, buffer.text.size())};
    switch (state.mode) {
    case Mode::insert:
        return insertKey(key, state, inside);
    case Mode::search:
        return promptKey(key, state, inside);
    case Mode::normal:
        break;
    }
    return normalKey(key, state, inside);
}

Run run(const QString& keys, const Buffer& buffer, const State& state)
{
    Run all{state, buffer, {}, {}};
    for (const QString& key : Platform::composedCharacters(keys)) {
        Step next = step(key, all.state, all.buffer);
        all.state = std::move(next.state);
        all.buffer = std::move(next.buffer);
        all.outcomes.push_back(next.outcome);
        // Only some steps have a request, so these do not line up with the outcomes.
        if (next.request)
            all.requests.push_back(std::move(*next.request));
    }
    return all;
}

}
