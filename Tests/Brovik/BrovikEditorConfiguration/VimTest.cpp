/*
 * Plays strings of keys to the Vim engine and checks the text, caret, mode, outcomes and requests
 * that come back. For a Case, one marked() turns the first string into a buffer, Vim::run plays
 * the keys on it, and the other marked() writes the result in the same notation for comparison.
 * The random test calls Vim::step itself and hands the state and buffer of each step to the next.
 */
#include "BrovikEditorConfiguration/Vim/Engine.h"
#include "BrovikEditorConfiguration/Vim/Help.h"

#include <gtest/gtest.h>
#include <random>

using namespace BrovikKit::EditorKeys;

namespace {

/// "|" stands for the caret, "^" for the caret in insert mode.
Vim::Buffer marked(QString text)
{
    // The text needs a bar, since indexOf gives -1 without one and that would become the caret.
    // "ab|c" gives "abc" and 2, counted in UTF-16 units.
    const qsizetype caret = text.indexOf(u'|');
    return {text.remove(caret, 1), caret};
}

std::string marked(const Vim::Run& run)
{
    const char* caret = run.state.mode == Vim::Mode::insert ? "^" : "|";
    return QString(run.buffer.text).insert(run.buffer.caret, caret).toStdString();
}

/// "…" pending, "!" performed, ">" passed through, "x" rejected.
std::string signs(const std::vector<Vim::Outcome>& outcomes)
{
    std::string all;
    // The outcome's value is the index here, so the signs must stand in the order in which
    // Vim::Outcome declares its values.
    for (const Vim::Outcome outcome : outcomes)
        all += std::array{"…", "!", ">", "x"}[std::size_t(outcome)];
    return all;
}

struct Case {
    const char *before, *keys, *after;
};

void expectAll(const auto& cases)
{
    for (const auto& [before, keys, after] : cases)
        EXPECT_EQ(marked(Vim::run(keys, marked(before))), after) << before << " with " << keys;
}

}

TEST(Vim, movesTheCaret)
{
    // A count too large for h or l stops at the end of the line, but 3$ with only two lines moves
    // nothing. A run of j keeps its first column: from column 4 the caret rests on the last
    // character of "ab", and the next j is back at 4. The h in jhj sets a new column, so that one
    // ends at 0.
    const Case cases[]{
        // Along a line
        {"abc|d", "10h", "|abcd"},
        {"a|bcd\ne", "10l", "abc|d\ne"},
        {"ab|c", "0", "|abc"},
        {"|abc\nde", "$", "ab|c\nde"},
        {"|abc\nde", "2$", "abc\nd|e"},
        {"|abc\nde", "3$", "|abc\nde"},
        {"|e\u0301x", "l", "e\u0301|x"},
        {"👩‍🚀|x", "h", "|👩‍🚀x"},
        {"a|\r\nb", "h", "|a\r\nb"},
        // From line to line, at the column where it began
        {"abcd|ef\nab\nabcdef", "j", "abcdef\na|b\nabcdef"},
        {"abcd|ef\nab\nabcdef", "jjj", "abcdef\nab\nabcd|ef"},
        {"abcd|ef\nab\nabcdef", "jhj", "abcdef\nab\n|abcdef"},
        {"ab\n\nc|d", "2k", "a|b\n\ncd"},
        {"a\n b\nc|", "gg", "|a\n b\nc"},
        {"|a\n b\nc", "2gg", "a\n |b\nc"},
        {"|a\n b\nc", "50gg", "a\n b\n|c"},
        {"|a\n b\nc", "G", "a\n b\n|c"},
        // Words
        {"|foo.bar baz", "w", "foo|.bar baz"},
        {"|foo.bar baz", "3w", "foo.bar |baz"},
        {"|foo_bar é2 .", "w", "foo_bar |é2 ."},
        {"|a\u00A0b", "2w", "a\u00A0|b"},
        {"|ab\n\n  cd", "w", "ab\n|\n  cd"},
        {"|ab\n\n  cd", "2w", "ab\n\n  |cd"},
        {"ab |cd", "w", "ab c|d"},
        {"foo b|ar", "b", "foo |bar"},
        {"foo |bar", "b", "|foo bar"},
        {"ab\n\n|cd", "b", "ab\n|\ncd"},
        {"|foo bar", "e", "fo|o bar"},
        {"fo|o bar", "e", "foo ba|r"},
        {"fo|o   ", "e", "foo  | "},
        // Characters of several units do not hold the caret fast
        {"|❤️ bar", "w", "❤️ |bar"},
        {"|👩‍🚀 bar", "e", "👩‍🚀 ba|r"},
        {"caf|e\u0301 bar", "e", "cafe\u0301 ba|r"},
    };
    expectAll(cases);
}

TEST(Vim, deletesChangesAndCopies)
{
    // Counts before and after an operator multiply, so 2d3w takes six words. On "foo bar" cw stops
    // at the end of the word, where dw takes the blank too. A motion that cannot be made, as in
    // 9d$ or dj on the last line, leaves the text alone. After s the keys d and w pass through, so
    // the buffer keeps its text. A cw on an empty line keeps what was copied before.
    const Case cases[]{
        {"ab|c", "x", "a|b"},
        {"a|bc\nd", "5x", "|a\nd"},
        {"a\n|\nb", "x", "a\n|\nb"},
        {"ab|c", "X", "a|c"},
        {"a|bc\nd", "D", "|a\nd"},
        {"a|bc\nde\nf", "2d$", "|a\nf"},
        {"a|bc\nde\nf", "9d$", "a|bc\nde\nf"},
        {"a|bc\nd", "C", "a^\nd"},
        {"a\n|", "C", "a\n^"},
        {"|\nfoo bar", "sdw", "^\nfoo bar"},
        {"|a\n", "yljcw\x1Bp", "a\n|a"},
        {"a|bc", "s", "a^c"},
        {"a\n  b|c\nd", "S", "a\n^\nd"},
        {"|foo bar", "dw", "|bar"},
        {"|foo   \nbar", "dw", "|   \nbar"},
        {"foo |bar", "dw", "foo| "},
        {"foo|   bar", "dw", "foo|bar"},
        {"|a b c d e f g", "2d3w", "|g"},
        {"|foo bar", "cw", "^ bar"},
        {"|a b", "cw", "^ b"},
        {"|foo bar baz", "c2w", "^ baz"},
        {"|👩‍🚀 bar", "cw", "^ bar"},
        {"|foo bar", "de", "| bar"},
        {"foo ba|r", "db", "foo |r"},
        {"ab|c", "d0", "|c"},
        {"  a\n  b|c\n  d", "dd", "  a\n  |d"},
        {"  a\nb|c", "dd", "  |a"},
        {"a|b", "dd", "|"},
        {"a\nb|\nc\nd\ne", "3dd", "a\n|e"},
        {"a\n|b\nc\nd", "dj", "a\n|d"},
        {"a\n|b", "dj", "a\n|b"},
        {"a\nb\n|c\nd", "dgg", "|d"},
        {"a\n|b\nc", "dG", "|a"},
        {"ab\nc|d", "yk", "a|b\ncd"},
        {"foo b|ar", "yb", "foo |bar"},
        {"foo b|ar", "yyp", "foo bar\n|foo bar"},
        // A million millions of steps end where the text does
        {"a\n|foo bar\n", "1000000d1000000w", "a\n|\n"},
        {"foo b|ar", "1000000c1000000b", "^ar"},
    };
    expectAll(cases);
}

TEST(Vim, pastes)
{
    // What dd and yy copy goes in as whole lines, below the caret's line for p and above it for P;
    // what x copies goes in beside the caret's character. Even an empty line counts as copied, so
    // ddp on an empty text yields two lines.
    const Case cases[]{
        {"|ab\ncd", "ddp", "cd\n|ab"},
        {"|ab\n  cd", "yyjp", "ab\n  cd\n|ab"},
        {"ab\n|cd", "yykP", "|cd\nab\ncd"},
        {"|ab\ncd", "yy2p", "ab\n|ab\nab\ncd"},
        {"|abc", "xp", "b|ac"},
        {"|abc", "x3P", "aa|abc"},
        {"|e\u0301x", "xp", "x|e\u0301"},
        {"a|b\n", "xjp", "a\n|b"},
        {"|a", "p", "|a"},
        {"|", "ddp", "\n|"},
    };
    expectAll(cases);

    const QString line(1000, u'a');
    const Vim::Run run = Vim::run("yy1000000p", {line, 0});
    // The huge paste leaves the text as it was, yet its p counts as performed: the signs end in
    // "!" after seven pending digits.
    EXPECT_EQ(run.buffer.text, line) << "no memory holds a thousand millions";
    EXPECT_EQ(signs(run.outcomes), "…!…………………!");
}

TEST(Vim, entersAndLeavesInsertMode)
{
    const Case cases[]{
        {" a|b", "i", " a^b"},
        {" a|b\n", "a", " ab^\n"},
        {" a|b", "I", " ^ab"},
        {"  |  ", "I", "   ^ "},
        {"|ab\nc", "A", "ab^\nc"},
        {"|ab", "o", "ab\n^"},
        {"a|b", "O", "^\nab"},
        {"a|b", "a\x1B", "a|b"},
        {"a\n|b", "i\x1B", "a\n|b"},
        {"a|b", "3i", "a|b"},
    };
    expectAll(cases);
}

TEST(Vim, tellsWhatBecameOfEachKey)
{
    // The buffer is empty, so the x before ddpwj finds nothing to delete and still counts as
    // performed. Backspace stays pending while the search has letters, but is performed when it
    // has none.
    const std::pair<const char*, const char*> cases[]{
        {"ihello\x1B", "!>>>>>!"},
        {"dddd", "…!…!"},
        {"dx", "…x"},
        {"du", "…x"},
        {"d\x1B", "…!"},
        {"gx", "…x"},
        {"3i", "…x"},
        {"3gg", "……!"},
        {"/fo\x7F\r", "…………!"},
        {"/\b", "…!"},
        {"Jr.%^~ \r\n\x7F", "xxxxxxxxxx"},
        {"٣", "x"}, // a digit, but not for counts
        {"xddpwj", "!…!!!!"},
    };
    for (const auto& [keys, outcomes] : cases)
        EXPECT_EQ(signs(Vim::run(keys, {}).outcomes), outcomes) << keys;
    // Counts stop growing at a million, which bounds what a repeated command can ask for.
    EXPECT_EQ(Vim::run("1234567", {}).state.count, 1'000'000);
}

TEST(Vim, asksItsHostToSearchAndToUndo)
{
    using namespace Vim;
    // n repeats the direction of the last finished search and N asks for the opposite, both with
    // an empty pattern. A search given up with escape leaves no direction behind, so 3n asks
    // forward. That string is split because "\x1B3" would be read as one longer escape.
    const std::pair<const char*, std::vector<Request>> cases[]{
        {"/foo\r", {Search{"foo", true, 1}}},
        {"3/foo\n", {Search{"foo", true, 3}}},
        {"/fox\x7Fo\r", {Search{"foo", true, 1}}},
        {"?\rnN", {Search{{}, false, 1}, Search{{}, false, 1}, Search{{}, true, 1}}},
        {"?a\x1B"
         "3n",
            {Search{{}, true, 3}}},
        {"#n2*n", {SearchWord{false, 1}, Search{{}, false, 1}, SearchWord{true, 2}, Search{{}, true, 1}}},
        {"2u\x12", {Undo{2}, Redo{1}}},
        {"du", {}},
    };
    for (const auto& [keys, requests] : cases)
        EXPECT_EQ(run(keys, {}).requests, requests) << keys;
}

TEST(Vim, eachKeyOfTheHelpTableWorks)
{
    const auto entries = Vim::entries();
    EXPECT_EQ(entries.size(), 41u);
    for (const Vim::Entry& entry : entries) {
        const auto run = Vim::run(entry.typedKeys(), {"one two", 4});
        // An entry that opens a search still waits for its pattern after its last key, so pending
        // is the right end for it.
        const bool isSearch = run.state.mode == Vim::Mode::search;
        EXPECT_EQ(run.outcomes.back(), isSearch ? Vim::Outcome::pending : Vim::Outcome::performed)
            << entry.name.toStdString();
    }
    EXPECT_EQ(entries[10].keys, std::vector{Chord("g", {Modifier::shift})});
}

TEST(Vim, keepsTheCaretOnACharacter)
{
    std::mt19937 random(3);
    const auto oneOf = [&](const QStringList& all) { return all[qsizetype(random() % all.size())]; };
    // Neighbouring pieces can join into one character, as "\r" and "\n" do, or a letter and the
    // lone accent.
    const QStringList pieces{
        "a", "b", "_", " ", "\t", "\n", "\r", ".", "e\u0301", "\u0301", "❤️", "👩‍🚀", "語"};
    const QStringList keys = Platform::composedCharacters("hl0$jkwbeGgxXDCsSYdcyppPiaIAoO123/?nN*#u\x1B\x1B\x1B\x1B\r");
    for (int round = 0; round < 300; ++round) {
        Vim::Step now;
        for (int i = int(random() % 30); i > 0; --i)
            now.buffer.text += oneOf(pieces);
        QString typed;
        for (int i = 0; i < 60 && now.buffer.text.size() < 10'000; ++i) {
            typed += oneOf(keys);
            // last(1) takes a single UTF-16 unit, which is a whole key only because no key in the
            // list is longer.
            now = Vim::step(typed.last(1), now.state, now.buffer);
            const bool mayRestAnywhere = now.state.mode != Vim::Mode::normal;
            ASSERT_TRUE(mayRestAnywhere || now.buffer == now.buffer.clamped()) << typed.toStdString();
        }
    }
}
