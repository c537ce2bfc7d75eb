/*
 * Compares the index of line starts, the mark of the saved text and the list of spans with results
 * worked out by hand or by a fresh scan. LineNumbers and SavedMark can take a text whole or
 * through a reader, and both ways must agree.
 */
#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikEditorModel/SavedMark.h"
#include "BrovikEditorModel/Spans.h"

#include <gtest/gtest.h>
#include <random>

using namespace BrovikKit::Text;
using Starts = std::vector<qsizetype>;
using Ranges = std::vector<TextRange>;

namespace {

// The reader keeps a reference, so the text must outlive it, and it reads the text as it stands at
// the time of the call.
TextReader readerOf(const QString& text)
{
    return [&text](TextRange range) { return text.sliced(range.start, range.length); };
}

}

TEST(LineNumbers, findsTheStartsOfLines)
{
    // In the last case "\r" is unit 65535 and "\n" unit 65536, so the pair must count as one break
    // even if a reader fetches it in two pieces.
    const std::pair<QString, Starts> cases[]{
        {"", {0}},
        {"a\n", {0, 2}},
        {"a\r\nb", {0, 3}},
        {"a\rb\nc\r", {0, 2, 4, 6}},
        {"a\u2028b", {0}},
        {QString(65535, 'a') + "\r\n", {0, 65537}},
    };
    for (const auto& [text, starts] : cases) {
        EXPECT_EQ(LineNumbers::scan(text), starts);
        EXPECT_EQ(LineNumbers(text.size(), readerOf(text)).starts(), starts);
    }
    const LineNumbers lines(u"ab\ncd\nef");
    EXPECT_EQ((Starts{lines.line(-5), lines.line(2), lines.line(3), lines.line(100)}), (Starts{1, 1, 2, 3}));
    // Eight breaks make nine lines and nine make ten, which need a second digit.
    EXPECT_EQ(LineNumbers(QString(8, '\n')).digitCount(), 1);
    EXPECT_EQ(LineNumbers(QString(9, '\n')).digitCount(), 2);
}

TEST(LineNumbers, equalsAFreshIndexAfterAnyEdit)
{
    std::mt19937 random(1);
    QString text;
    LineNumbers lines;
    for (int step = 0; step < 5000; ++step) {
        const qsizetype start = random() % (text.size() + 1);
        const qsizetype removed = std::min<qsizetype>(random() % 5, text.size() - start);
        QString added;
        // Loose "\r" and "\n" let edits join or split a pair, which changes starts next to the
        // edit as well.
        for (int count = random() % 4; count > 0; --count)
            added += "a\r\n"[random() % 3];
        // The text changes first, because update reads the new text and takes its new length.
        text.replace(start, removed, added);
        lines.update({start, added.size()}, added.size() - removed, text.size(), readerOf(text));
        ASSERT_EQ(lines.starts(), LineNumbers::scan(text)) << step;
    }
}

TEST(SavedMark, noticesAnyDifference)
{
    using enum SavedMark::State;
    QString text(40000, 'a');
    SavedMark mark;
    EXPECT_EQ(mark.state(text), unknown);
    mark.mark(text);
    EXPECT_EQ(mark.state(text.size(), readerOf(text)), saved);
    text.back() = 'b';
    EXPECT_EQ(mark.state(text.size(), readerOf(text)), changed);
    EXPECT_EQ(mark.state(text), changed);
    // A different length settles the answer without reading, so no reader is needed.
    EXPECT_EQ(mark.state(3, nullptr), changed);
}

TEST(Spans, dropWhatOverlapsAndWhatAnEditBreaks)
{
    const Spans spans({{10, 5}, {0, 3}, {12, 4}, {3, 2}, {20, 0}, {-2, 4}});
    EXPECT_EQ(spans.ranges(), (Ranges{{0, 3}, {3, 2}, {10, 5}}));
    // Indices are half open: 4 to 11 meets spans 1 and 2. The next range only touches its
    // neighbours and yields an empty pair.
    EXPECT_EQ(spans.indices({4, 7}), (Spans::Indices{1, 3}));
    EXPECT_EQ(spans.indices({5, 5}), (Spans::Indices{2, 2}));
    EXPECT_EQ(spans.adjusted({12, 0, 2}).ranges(), (Ranges{{0, 3}, {3, 2}}));
    EXPECT_EQ(spans.adjusted({10, 0, 2}).ranges().back(), (TextRange{12, 5}));
    EXPECT_EQ(spans.adjusted({15, 0, 2}), spans);
    EXPECT_EQ(spans.adjusted({12, 0, 0}), spans);
}
