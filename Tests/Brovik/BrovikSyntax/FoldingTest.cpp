/*
 * Checks the fold providers on small texts in which | stands for a line break, then checks two
 * ways of folding against each other: a pass advanced in arbitrary steps has to end with the folds
 * that a single call of folds() gives. Two more tests ask whether an edit calls for folding again,
 * once with the runs of the scanned lines and once by text alone. The last one covers the helpers
 * that read a finished list: depth, neighbours and shifting. Lines count from 0, and the end of a
 * fold is the last line that belongs to it.
 */
#include "BrovikSyntax/Folding/Braces.h"
#include "BrovikSyntax/Folding/TextFolding.h"

#include "BrovikSyntax/Catalog.h"
#include "BrovikSyntax/Document.h"
#include "Samples.h"

#include <gtest/gtest.h>

namespace BrovikKit::Folding {

// Writes each fold as "start-end " with a blank behind it, so expected values end in a blank too
// and no folds at all give an empty string.
static std::string described(const Folds& folds)
{
    std::string text;
    for (const Fold& fold : folds)
        text += std::to_string(fold.start) + "-" + std::to_string(fold.end) + " ";
    return text;
}

TEST(Folding, findsWhatBelongsTogether)
{
    const Indentation indentation{4, false}, python{4, true};
    const Markdown markdown;
    const Sections sections;
    // A brace fold stops before the line of the closing brace: "{||}" is three lines and folds
    // 0-1, while "{|}" has nothing in between and gives no fold. Stray closing braces and openers
    // that are never closed are passed over, so "{|{||x|}" yields just the inner 1-3.
    const struct {
        const Provider& provider;
        const char* text;
        std::string folds;
    } cases[]{
        {Braces::curly, "", ""},
        {Braces::curly, "{|}", ""},
        {Braces::curly, "{||}", "0-1 "},
        {Braces::curly, "{ {|}||||}", "0-4 "},
        {Braces::curly, "}|{|x|}", "1-2 "},
        {Braces::curly, "{|{||x|}", "1-3 "},
        {Braces::square, "[|{|]|}", "0-1 "},
        {indentation, "def f():|    if x:|        y()||    z()|w", "0-4 1-2 "},
        {indentation, "a||  |b|\tc|    d|", "3-5 "},
        {indentation, "def f(|    a,|) -> int:|    return a|x", "0-1 2-3 "},
        {python, "def f(|    a,|) -> int:|    return a|x", "0-3 "},
        {markdown, "# A|text|## B|more||# C|```|code|```", "0-3 2-3 5-8 6-8 "},
        {markdown, "#|####### x|#x|    # x|~~~~|~~~|# y||", "0-6 4-6 "},
        {markdown, "# A|``` a`b|# B|x|", "0-1 2-3 "}, // that is code within a line
        {sections, "[a]|x=1||[b]|y=2|", "0-1 3-4 "},
        {sections, "x|[a]|  [b]|x [y]", "2-3 "},
    };
    // No scanned lines are handed over, so these cases rest on the text alone. An empty text still
    // splits into one empty line.
    for (const auto& [provider, text, folds] : cases)
        EXPECT_EQ(described(provider.folds(QString(text).split(u'|'), {})), folds) << text;
}

TEST(Folding, inBatchesFindsTheSame)
{
    RandomText random;
    for (const auto& entry : Syntax::Catalog::entries()) {
        for (int i = 0; i < 20; ++i) {
            const QStringList lines = random.lines(30);
            const Lines syntax = Syntax::Document(entry.language, lines, random.number(31)).scannedLines();
            const auto pass = entry.foldProvider->makePass(lines, syntax);
            // Steps run from -2 to 3, so a pass also has to bear being told to advance by nothing
            // or by less. The loop ends because positive steps keep coming up.
            while (!pass->isFinished())
                pass->advance(random.number(6) - 2);
            const Folds folds = pass->folds();
            EXPECT_EQ(folds, entry.foldProvider->folds(lines, syntax)) << entry.id.toStdString();
            // A fold has to hide at least one line and may not reach past the text, which can have
            // no lines at all here.
            for (const Fold& fold : folds)
                EXPECT_TRUE(fold.start < fold.end && fold.end < lines.size());
        }
    }
    // Folds can be asked for before a pass is done: after three of the six lines the first pair is
    // closed and known, the second not yet begun.
    Braces::Pass half(Braces::curly, {"{", "", "}", "{", "", "}"}, {});
    half.advance(0);
    half.advance(3);
    EXPECT_FALSE(half.isFinished());
    EXPECT_EQ(described(half.folds()), "0-1 ");
}

/// What an edit of C code does, told by the whole stretch that was scanned again.
TEST(Folding, isFoundAnewOnlyWhereBracesChange)
{
    const QStringList before{"{", "x = 1", "y = 2", "}", "z"};
    // The two answers are independent. Typing two lines for one moves the folds below, so a refold
    // is needed though no brace came or went. In the last case the real brace stays as it was and
    // the other is in a comment, so the folds stand, yet the stretch does not count as neutral.
    const struct {
        Syntax::Range range;
        QStringList typed;
        bool needsRefold, isNeutral;
    } cases[]{
        {{1, 2}, {"x = 23"}, false, true},
        {{1, 2}, {"'{'"}, false, true},
        {{1, 2}, {"x", "y"}, true, true},
        {{1, 2}, {"{"}, true, false},
        {{1, 2}, {"/*"}, true, false}, // takes in the brace below
        {{3, 4}, {"} // }"}, false, false},
    };
    for (const auto& [range, typed, needsRefold, isNeutral] : cases) {
        Syntax::Document document(std::make_shared<Syntax::RuleLanguage>(Syntax::RuleLanguage::cStyle()), before);
        const auto replacement = document.replaceLinesReturningPrevious(range, typed);
        LineRuns oldRuns, newRuns;
        for (const auto& line : replacement.previous)
            oldRuns.push_back(line.runs);
        for (qint64 i = 0; i < replacement.scannedLineCount; ++i)
            newRuns.push_back(document.lineAt(range.lowerBound + i)->runs);
        // The texts are cut to the number of their runs, since each line has to be compared
        // together with its own runs.
        const QStringList oldLines = before.mid(range.lowerBound, std::ssize(oldRuns));
        const QStringList newLines = document.lineTexts().mid(range.lowerBound, std::ssize(newRuns));

        EXPECT_EQ(Braces::curly.needsRefoldWithRuns(oldLines, oldRuns, newLines, newRuns), needsRefold)
            << typed[0].toStdString();
        EXPECT_EQ(Braces::curly.isFoldNeutral(oldLines, oldRuns, newLines, newRuns), isNeutral)
            << typed[0].toStdString();
    }
}

TEST(Folding, judgesEditsByTheirText)
{
    const Indentation python{4, true};
    const Markdown markdown;
    // Without runs the answer errs towards folding again: new words between the same brackets are
    // fine, but a mere extra space in "foo (x)" is not. For python a blank line may change its
    // blanks, while one more blank before text counts. Markdown says yes even to an unchanged
    // line.
    const struct {
        const Provider& provider;
        QStringList before, after;
        bool needsRefold;
    } cases[]{
        {Braces::curly, {"foo(x)"}, {"barBaz(y_2)"}, false},
        {Braces::curly, {"foo(x)"}, {"foo (x)"}, true},
        {Braces::curly, {"a"}, {"a", "a"}, true},
        {python, {"  a", ""}, {"  bc", " "}, false},
        {python, {"  a"}, {"   a"}, true},
        {python, {"  a"}, {"  "}, true},
        {python, {") -> a"}, {") -> a:"}, true},
        {markdown, {"a"}, {"a"}, true},
    };
    for (const auto& [provider, before, after, needsRefold] : cases)
        EXPECT_EQ(provider.needsRefold(before, after), needsRefold) << after[0].toStdString();
}

TEST(Folding, findsItsWayAmongFolds)
{
    const Folds folds{{0, 10}, {2, 5}, {6, 8}, {12, 14}};
    EXPECT_EQ(depths(folds), (std::vector<qint64>{0, 1, 1, 0}));
    // Ends are inclusive, so a fold that starts on the last line of another lies within it.
    EXPECT_EQ(depths({{0, 4}, {4, 6}}), (std::vector<qint64>{0, 1}));
    EXPECT_EQ(startsAtDepth(1, folds), (std::set<qint64>{2, 6}));

    using enum Direction;
    const struct {
        qint64 line;
        Direction direction;
        std::set<qint64> folded;
        std::optional<Fold> neighbour;
    } cases[]{
        {0, forward, {0}, Fold{12, 14}},
        {0, forward, {}, Fold{2, 5}},
        {12, forward, {}, {}},
        {12, backward, {0}, Fold{0, 10}},
        {12, backward, {}, Fold{6, 8}},
        {13, backward, {0}, Fold{12, 14}},
        {0, backward, {}, {}},
    };
    for (const auto& [line, direction, folded, neighbour] : cases)
        EXPECT_EQ(visibleNeighbour(line, direction, folds, folded), neighbour) << line;

    EXPECT_EQ(shift({{1, 3}, {3, 7}, {5, 12}, {20, 30}}, {6, 8}, 5), (Folds{{1, 3}, {3, 10}, {5, 15}, {23, 33}}));
}

}
