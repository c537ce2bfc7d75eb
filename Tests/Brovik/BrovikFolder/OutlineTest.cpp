/*
 * Fills an outline with search results file by file and checks the rows it shows, the marks for
 * leaving matches out, the selection and the sentences it speaks. add() brings in a file's
 * matches, shown() writes the visible rows as one string, and between the two the tests open,
 * filter, mark or select. Rows are named by RowId, whose numbers follow the order in which
 * folders, files and matches arrived.
 */
#include "BrovikFolder/Search/Outline.h"

#include <gmock/gmock.h>

using namespace BrovikKit::Folder;
using namespace BrovikKit::Folder::Search;
using RowId = Outline::RowId;

/// Finds "x" in a text, and adds it as a file.
static void add(Outline& outline, const QString& name, const QString& text)
{
    outline.addFile(name, Finder({"x"}).hits(text).list);
}

/// The titles of the visible rows, with their depth; "-" marks what is left out, "~" what is so in part.
static std::string shown(const Outline& outline)
{
    QStringList rows;
    for (int i = 0; i < outline.rows().size(); ++i) {
        const Outline::Row row = outline.row(i);
        // The mark's value is the index, so the signs must stand in the order included, in part,
        // excluded.
        const char* const marks[]{"", "~", "-"};
        rows << QString(row.depth, '>') + marks[int(row.mark)] + row.title;
    }
    return rows.join(u", ").toStdString();
}

// Gives 5 matches in 3 files. Folder 0 is src and folder 1 src/deep; the two matches in one line
// of c.c make two rows.
static Outline sample()
{
    Outline outline;
    add(outline, "src/deep/a.c", "x1\n x2");
    add(outline, "src/deep/b.c", "x3");
    add(outline, "src/c.c", "x4 x5");
    return outline;
}

TEST(Outline, growsToWhatItWouldBeAnew)
{
    Outline outline = sample();
    const std::string all = "src, >deep, >>a.c, >>>x1, >>> x2, >>b.c, >>>x3, >c.c, >>x4 x5, >>x4 x5";
    EXPECT_EQ(shown(outline), all);
    outline.setAllOpen(false);
    EXPECT_EQ(shown(outline), "src");
    // A file that arrives after all was closed comes in open.
    add(outline, "top", "x");
    EXPECT_EQ(shown(outline), "src, top, >x");
    // Selecting a match opens the folders and the file above it and nothing else, so a.c and c.c
    // stay shut.
    outline.select(RowId::match(1, 0));
    EXPECT_EQ(shown(outline), "src, >deep, >>a.c, >>b.c, >>>x3, >c.c, top, >x");
    EXPECT_EQ(outline.makeRow(RowId::folder(1)).words, "Folder src/deep, 3 matches in 2 files, included, expanded");
    EXPECT_EQ(outline.makeRow(RowId::file(1)).words, "File src/deep/b.c, 1 match, included, expanded");
}

TEST(Outline, filtersLinesAndNames)
{
    Outline outline = sample();
    outline.setFilter("X4");
    EXPECT_EQ(shown(outline), "src, >c.c, >>x4 x5, >>x4 x5");
    EXPECT_EQ(outline.filterSummary(), "2 of 5 matches shown");
    outline.setFilter("DEEP/A");
    EXPECT_EQ(shown(outline), "src, >deep, >>a.c, >>>x1, >>> x2");
    // The filter hides both matches of c.c and none of a.c, which makes 2.
    EXPECT_EQ(outline.hiddenTakenCount({{"src", "c.c"}, {"src", "deep", "a.c"}}), 2);
}

TEST(Outline, marksOnlyWhatIsShown)
{
    Outline outline = sample();
    outline.setFilter("x1");
    // The mark reaches only the match the filter shows, though it is set on the top folder.
    // Without the filter the folders above are then marked in part.
    outline.toggleMark(RowId::folder(0));
    outline.setFilter({});
    EXPECT_EQ(shown(outline), "~src, >~deep, >>~a.c, >>>-x1, >>> x2, >>b.c, >>>x3, >c.c, >>x4 x5, >>x4 x5");
    EXPECT_EQ(outline.leftOutByName(), (LeftOut{{"src/deep/a.c", {0}}}));
    EXPECT_EQ(outline.takenMatchCount(), 4);

    Outline next;
    // Marks can be set before their files arrive. They apply on arrival, and a name that has not
    // come yet is kept.
    next.leftOut = {{"src/deep/a.c", {0}}, {"later", {7}}};
    add(next, "src/deep/a.c", "x1\n x2");
    EXPECT_EQ(next.mark(RowId::match(0, 0)), Outline::Mark::excluded);
    EXPECT_TRUE(next.leftOutByName().contains("later"));

    // Toggling a folder that is marked in part takes everything in it back in, so 4 becomes 5.
    outline.toggleMark(RowId::folder(1));
    EXPECT_EQ(outline.takenMatchCount(), 5);
    // keepingOnly returns a changed copy; the outline itself still leaves nothing out.
    EXPECT_EQ(outline.keepingOnly(RowId::match(2, 1)).leftOutMatchCount(), 4);
    EXPECT_EQ(outline.leftOutMatchCount(), 0);
}

TEST(Outline, keepsNoMoreThanItsLimit)
{
    Outline outline(3);
    for (const char* name : {"a", "b", "c"})
        add(outline, name, "x x");
    outline.isFinished = true;
    EXPECT_EQ(outline.summary(), "6 matches in 3 files. Showing the first 3; 3 more matches are not shown.");
    // The limit of 3 is reached in the middle of b, so only c is missing altogether.
    EXPECT_EQ(outline.notShownFileCount(), 1);
    EXPECT_EQ(shown(outline), "a, >x x, >x x, b, >x x");
}

TEST(Outline, goesRoundTheShownMatches)
{
    Outline outline = sample();
    outline.setFilter("x3");
    // The result tells whether the step went round the end: false for a plain step, true for a
    // wrap, and no value when no match is shown.
    EXPECT_EQ(outline.selectNext(), false);
    EXPECT_EQ(outline.selection(), RowId::match(1, 0));
    EXPECT_EQ(outline.selectNext(), true);
    outline.setFilter({});
    EXPECT_EQ(outline.selectPrevious(), false);
    EXPECT_EQ(outline.selection(), RowId::match(0, 1));
    outline.select(RowId::file(0));
    EXPECT_EQ(outline.selectPrevious(), true);
    EXPECT_EQ(outline.selection(), RowId::match(2, 1));
    outline.setFilter("none");
    EXPECT_EQ(outline.selectNext(), std::nullopt);
}

TEST(Outline, selectsAWishedMatchWhenItArrives)
{
    Outline outline;
    // The wish waits until a file named "b" comes. Its matches are 0 and 1, and a wish of 2
    // selects the last.
    outline.wish = Outline::Wish{"b", 2};
    add(outline, "a", "x x");
    EXPECT_EQ(outline.selection(), std::nullopt);
    add(outline, "b", "x x");
    EXPECT_EQ(outline.selection(), RowId::match(1, 1));
}

TEST(Outline, previewsReplacements)
{
    Outline outline;
    const Finder finder({"(x)(\\d)", BrovikKit::Search::Query::Mode::regularExpression});
    outline.addFile("a", finder.hits("\t x1 \n").list);
    outline.preview = Outline::Preview{finder, "$2"};
    EXPECT_EQ(outline.row(1).words, "Line 1, included: x1, x1 becomes 1");
    // The words are made when the row is asked for, so a new replacement shows without adding the
    // file again.
    outline.preview->replacement.clear();
    EXPECT_EQ(outline.row(1).words, "Line 1, included: x1, x1 is removed");
}

TEST(Outline, saysHowTheSearchStands)
{
    Outline outline;
    EXPECT_EQ(outline.summary(), "Searching");
    using enum Skip::Reason;
    outline.apply(Slice{.skipped = {{{"a"}, hidden}, {{"b"}, unreadable}, {{"c"}, hidden}}});
    EXPECT_EQ(outline.skippedSummary(), "3 entries were left out: 2 hidden, 1 could not be read");
    // The copy is finished while the first outline stays unfinished, to be cancelled below.
    Outline found = outline;
    add(found, "a", "x");
    EXPECT_EQ(found.summary(), "Searching: 1 match in 1 file so far");
    found.apply(Finished{});
    EXPECT_EQ(found.summary(), "1 match in 1 file");
    outline.apply(Cancelled{});
    EXPECT_EQ(outline.summary(), "Search stopped: no matches so far");
}
