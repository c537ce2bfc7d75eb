/*
 * Checks what a tree's rows show, say and do, from single helpers up to a whole outline. Key
 * presses are turned into keys with a meaning, rows into spoken words, and matched lines into
 * shortened text with marks. OutlineSource brings these together: it derives rows from its outline
 * on request, and selecting or toggling a row changes that outline. Positions of marks count in
 * the shortened text, so they shift whenever characters are cut in front of them or an ellipsis is
 * added.
 */
#include "BrovikTree/Key.h"
#include "BrovikTree/OutlineSource.h"
#include "BrovikTree/Typesetter.h"
#include "BrovikTree/Words.h"

#include "BrovikCore/Drawing/Fonts.h"
#include "Graphics/BoldFont.h"
#include "Views/InputEvents.h"

#include <QKeyEvent>
#include <gtest/gtest.h>

using namespace BrovikKit;
using namespace BrovikKit::Tree;

namespace {

using Line = OutlineSource::Line;
using Outline = OutlineSource::Outline;

TEST(TreeKey, goesByMeaning)
{
    using enum Key::Special;
    // Each event carries the place of the Caps Lock key, so a reading by place instead of meaning
    // would get them wrong.
    constexpr quint32 capsLockPlace = 66;
    const auto read = [](Qt::Key key, Qt::KeyboardModifiers held = {}, const QString& text = {}) {
        return Key::from(*Platform::KeyPress::from({QEvent::KeyPress, key, held, capsLockPlace, 0, 0, text}));
    };
    const std::pair<Qt::Key, std::optional<Key::Special>> cases[]{{Qt::Key_Backspace, deleteKey}, {Qt::Key_Delete, {}},
        {Qt::Key_Escape, escape}, {Qt::Key_Return, enter}, {Qt::Key_Enter, enter}, {Qt::Key_Tab, tab},
        {Qt::Key_Backtab, {}}};
    for (const auto& [key, special] : cases)
        EXPECT_EQ(read(key).special, special) << key;
    EXPECT_EQ(read(Qt::Key_A, {}, "a"), Key{.characters = "a"});
    // The Control key of Qt counts as command here.
    EXPECT_EQ(read(Qt::Key_Up, Qt::ShiftModifier | Qt::ControlModifier).modifiers, Key::shift | Key::command);
}

TEST(TreeWords, sayWhatARowHasToSay)
{
    // The words come in a fixed order: check, kind, detail, position. A position is told only from
    // 1 up to the number of siblings, so 0 of 5, 6 of 5 and a position without siblings are
    // silent. Words given by the row itself replace the rest, and when they are empty nothing is
    // said, not even the check.
    const std::pair<Row, std::optional<QString>> cases[]{
        {{.title = "a"}, {}},
        {{.detail = "3 kB", .position = 2, .siblingCount = 5, .kindWord = "file", .check = Row::Check::mixed},
            "partly included, file, 3 kB, 2 of 5"},
        {{.position = 0, .siblingCount = 5, .kindWord = "", .check = Row::Check::off}, "not included"},
        {{.position = 6, .siblingCount = 5}, {}},
        {{.position = 1}, {}},
        {{.detail = "3 kB", .valueWords = "own"}, "own"},
        {{.valueWords = "", .check = Row::Check::on}, {}},
    };
    for (const auto& [row, value] : cases)
        EXPECT_EQ(Words::value(row), value) << &row - &cases->first;
    EXPECT_EQ(Words::announcement(Change::opened, ""), "opened");
}

TEST(OutlineSource, previewsTheFirstRange)
{
    // Only the first range is previewed. The arrow with its blanks takes 3 characters after
    // "count", so the replacement is marked at 4 + 5 + 3 = 12. A line break in it shows as a sign,
    // to keep the row on one line.
    const Line line{"let count = 1", {{4, 5}, {12, 1}}};
    EXPECT_EQ(OutlineSource::previewedLine(line, {}), line);
    EXPECT_EQ(OutlineSource::previewedLine(line, ""), (Line{"let count → (removed) = 1", {{4, 5}}}));
    EXPECT_EQ(OutlineSource::previewedLine(line, "a\nb"), (Line{"let count → a⏎b = 1", {{4, 5}, {12, 3}}}));
    // The range would end at 7 in a text of 3 characters, so the line is returned as it is.
    const Line tooShort{"let", {{2, 5}}};
    EXPECT_EQ(OutlineSource::previewedLine(tooShort, "x"), tooShort);
}

TEST(OutlineSource, clipsLinesAroundTheirMatch)
{
    const auto x = [](int count) { return QString(count, 'x'); };
    // Leading blanks go first and do not count towards the 200 characters kept: 200 still fit, 201
    // get an ellipsis. For a match at 600 the window is 550 to 750, so the mark moves to 600 - 550
    // + 1 = 51, the one at 745 is cut to 5 and the one at 900 is dropped. Near the end the window
    // is 800 to 1000. An emoji is never split: the window from 100 to 300 moves to 99 and 299.
    // Half a pair becomes a replacement character.
    const std::pair<Line, Line> cases[]{
        {{" \t ab", {{0, 2}, {2, 2}}}, {"ab", {{0, 1}}}},
        {{"  ", {}}, {"", {}}},
        {{"  " + x(200), {{200, 2}}}, {x(200), {{198, 2}}}},
        {{"  " + x(201), {}}, {x(200) + "…", {}}},
        {{x(1000), {{600, 5}, {745, 10}, {900, 1}}}, {"…" + x(200) + "…", {{51, 5}, {196, 5}}}},
        {{x(1000), {{990, 5}}}, {"…" + x(200), {{191, 5}}}},
        {{x(99) + "😀" + x(198) + "😀" + x(99), {{150, 1}}}, {"…😀" + x(198) + "…", {{52, 1}}}},
        {{"a" + QString(QChar(0xD83D)), {}}, {"a\uFFFD", {}}},
    };
    for (int number = 0; const auto& [line, clipped] : cases)
        EXPECT_EQ(OutlineSource::clippedLine(line), clipped) << number++;
}

TEST(OutlineSource, showsAndChangesItsOutline)
{
    Outline outline;
    outline.addFile("src/a.c", {{.range = {20, 3}, .line = 6, .lineText = "  int old;", .rangeInLine = {6, 3}}});
    outline.preview = {Search::Finder({"old"}), "new"};
    OutlineSource source(outline);
    EXPECT_EQ(source.row(0),
        (Row{.symbol = "folder",
            .title = "src",
            .detail = "1 match",
            .isExpandable = true,
            .isExpanded = true,
            .check = Row::Check::on}));
    // Lines count from 0 inside and from 1 on screen. Cutting the two blanks moves the mark from 6
    // to 4, and the new text follows at 10.
    EXPECT_EQ(source.row(2),
        (Row{.depth = 2,
            .title = "int old → new;",
            .detail = "line 7",
            .kindWord = "old becomes new",
            .check = Row::Check::on,
            .marks = {{4, 3}, {10, 3}}}));
    EXPECT_EQ(source.select(2), (Outline::Place{{"src", "a.c"}, {20, 3}}));
    // A file has no place in a text to go to, yet it becomes the selection, as the check after the
    // loop shows.
    EXPECT_FALSE(source.select(1));
    // The three rows are 0 to 2. Calls for rows outside must change nothing and give nothing.
    for (const int missing : {-1, 3}) {
        source.toggleCheck(missing);
        source.toggleOpen(missing);
        EXPECT_FALSE(source.row(missing) || source.select(missing));
    }
    EXPECT_EQ(source.outline.selection(), Outline::RowId::file(0));

    source.toggleCheck(2);
    // The folder's only match is left out now, so the folder itself counts as unchecked.
    EXPECT_EQ(source.row(0)->check, Row::Check::off);
    source.showsChecks = false;
    // While checks are not shown, toggling has no effect: the match left out before stays the only
    // one.
    source.toggleCheck(2);
    EXPECT_EQ(source.outline.leftOutMatchCount(), 1);
    EXPECT_FALSE(source.row(0)->check);
    source.toggleOpen(1);
    EXPECT_EQ(source.rowCount(), 2);
}

TEST(TreeTitle, hasBoldMarksWhereTheyFit)
{
    // The ranges at -1 and 5 reach over the ends of the six characters and are skipped whole, not
    // cut. The one at 2 splits the title into three runs.
    const auto title = attributedTitle("abcdef", Fonts::system(13, QFont::Medium), {}, {{-1, 2}, {2, 2}, {5, 2}});
    ASSERT_EQ(title.runs().size(), 3u);
    EXPECT_EQ(title.runs()[1].start, 2);
    EXPECT_EQ(title.runs()[1].style, (Platform::TextStyle{Fonts::system(13, QFont::Bold), {}, 0, true}));
    EXPECT_EQ(attributedTitle("a\nb\u2028c", Fonts::system(13), {}, {}).text(), "a⏎b⏎c"); // or the rest would not show

    EXPECT_EQ(bold(*Platform::desktopFont("DejaVu Sans", 9)), Platform::desktopFont("DejaVu Sans", 9, true));
    const Platform::Font withoutBold = Platform::fontNamed(Platform::Face::condensed, 9);
    // A face without a bold variant is returned unchanged.
    EXPECT_EQ(bold(withoutBold), withoutBold);
}

}
