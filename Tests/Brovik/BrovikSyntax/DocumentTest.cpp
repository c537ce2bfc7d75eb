/*
 * Checks a document that rescans as little as possible after an edit. Each scanned line keeps the
 * state it ends in, such as an open comment, and the next line starts from that. Scanning goes on
 * after an edit until the states agree with the old ones or the scanned part ends. replaceLines
 * returns how many lines it scanned, which lets the tests measure the work as well as the result.
 */
#include "BrovikSyntax/Document.h"

#include "BrovikSyntax/Catalog.h"
#include "Samples.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Syntax;

static const LanguagePtr cStyle = std::make_shared<RuleLanguage>(RuleLanguage::cStyle());

TEST(Document, scansOnlyWhatAnEditChanges)
{
    const QStringList lines{"a", "b", "c", "d", "e", "f"};
    Document document(cStyle, lines);
    const auto original = document.scannedLines();
    EXPECT_EQ(document.replaceLines({4, 5}, {"int"}), 1);
    EXPECT_EQ(document.replaceLines({4, 5}, {"e"}), 1);

    const auto opened = document.replaceLinesReturningPrevious({1, 2}, {"/*", "b"});
    EXPECT_EQ(opened.scannedLineCount, 6);
    EXPECT_EQ(opened.previous, std::vector(original.begin() + 1, original.end()));
    EXPECT_EQ(document.replaceLines({1, 3}, {"b"}), 5);
    EXPECT_EQ(document.scannedLines(), original);

    EXPECT_EQ(document.replaceLines({6, 6}, {"g", "h"}), 2);
    // Removing the tail leaves no line below the edit to scan.
    EXPECT_EQ(document.replaceLines({2, 8}, {}), 0);
    EXPECT_TRUE(document.isFullyScanned());
    EXPECT_EQ(document.lineTexts(), (QStringList{"a", "b"}));

    Document empty(cStyle, {});
    EXPECT_TRUE(empty.isFullyScanned());
    EXPECT_EQ(empty.replaceLines({0, 0}, {"a"}), 1);
}

// Only the first 3 lines are scanned at the start. Edits behind them cost nothing, and an edit
// within them doesn't scan past the border.
TEST(Document, leavesWhatWasNeverScannedForLater)
{
    Document document(cStyle, {"a", "b", "c", "d", "e"}, 3);
    EXPECT_EQ(document.replaceLines({0, 1}, {"/*"}), 3);
    EXPECT_EQ(document.replaceLines({3, 4}, {"d"}), 0);
    EXPECT_EQ(document.replaceLines({5, 5}, {"f"}), 0);
    EXPECT_FALSE(document.lineAt(3));
    EXPECT_FALSE(document.lineAt(-1));

    // Two lines stay in front and three are typed, which moves the border to 5.
    EXPECT_EQ(document.replaceLines({2, 4}, {"x", "y", "z"}), 3); // begins within the scanned lines, and ends behind
    EXPECT_TRUE(document.lineAt(4));
    EXPECT_FALSE(document.lineAt(5));

    EXPECT_EQ(document.scanUpTo(-3), 0);
    EXPECT_EQ(document.scanUpTo(100), 2);
    EXPECT_EQ(document.lineAt(6)->endState, State{1});
}

TEST(DocumentDeathTest, refusesLinesThatItDoesNotHave)
{
    Document document(cStyle, {"a"});
    // A start below zero, an end past the last line and an end before the start.
    for (const Range range : {Range{-1, 0}, Range{0, 2}, Range{1, 0}})
        EXPECT_DEATH(document.replaceLines(range, {}), "outside the document");
}

/// Whatever is typed, and in whichever language.
TEST(Document, afterAnyEditsEqualsAFreshScan)
{
    RandomText random;
    for (const Catalog::Entry& entry : Catalog::entries()) {
        QStringList lines = random.lines(12);
        Document document(entry.language, lines, random.number(13));
        for (int edit = 0; edit < 60; ++edit) {
            // The lower bound may equal the number of lines, which appends. At most 3 lines are
            // replaced, and never beyond the end.
            const int lower = random.number(int(lines.size()) + 1);
            const int upper = lower + random.number(std::min<int>(3, int(lines.size()) - lower) + 1);
            const QStringList typed = random.lines(3);
            document.replaceLines({lower, upper}, typed);
            // The same edit on a plain list, as the reference for the document.
            lines = lines.first(lower) + typed + lines.sliced(upper);
            // Moves the scanned border now and then, so that edits fall in front of it, across it
            // and behind it.
            if (random.number(4) == 0)
                document.scanUpTo(random.number(int(lines.size()) + 1));

            const auto scanned = document.scannedLines();
            ASSERT_EQ(document.lineTexts(), lines);
            // The fresh document scans just as many lines, since lines behind the border have no
            // result to compare.
            ASSERT_EQ(scanned, Document(entry.language, lines, std::ssize(scanned)).scannedLines())
                << entry.id.toStdString() << " after edit " << edit << ":\n"
                << lines.join(u'\n').toStdString();
        }
        const auto scanned = document.scannedLines();
        for (std::size_t i = 0; i < scanned.size(); ++i) {
            // Runs must not be empty or overlap. One that reaches past its line makes at() throw,
            // which fails the test too.
            std::vector<bool> isCovered(lines[i].size());
            for (const auto& [range, kind] : scanned[i].runs) {
                ASSERT_LT(range.lowerBound, range.upperBound);
                for (qint64 unit = range.lowerBound; unit < range.upperBound; ++unit) {
                    ASSERT_FALSE(isCovered.at(unit)) << entry.id.toStdString() << ": " << lines[i].toStdString();
                    isCovered[unit] = true;
                }
            }
        }
    }
}
