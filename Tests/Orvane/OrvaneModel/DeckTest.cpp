/*
 * Covers the path from a list of slides to what is presented: a cursor that moves within the deck,
 * versions of the deck filtered by audience, and a table of contents that groups slides by period.
 * Slides are built by one helper, which uses the title as the id too.
 */
#include "OrvaneModel/Deck.h"
#include "OrvaneModel/TableOfContents.h"

#include <gtest/gtest.h>

using namespace Orvane;

namespace {

Slide slide(const char* title, std::optional<Period> period, Audience audience = Audience::everyone)
{
    return {.id = title, .title = title, .period = period, .audience = audience};
}

}

TEST(Deck, cursorStaysInside)
{
    // An index outside the deck is moved to the nearest end: of 5 slides, -3 gives 0 and 9 gives
    // 4. A single slide is first and last at once.
    const struct {
        int count, index, expected;
    } cases[] = {{5, -3, 0}, {5, 9, 4}, {5, 2, 2}, {1, 1, 0}};
    for (const auto& [count, index, expected] : cases) {
        DeckCursor cursor(count, index);
        EXPECT_EQ(cursor.index(), expected);
        EXPECT_EQ(cursor.isFirst(), expected == 0);
        EXPECT_EQ(cursor.isLast(), expected == count - 1);
    }
    DeckCursor cursor(2, 0);
    cursor.back();
    EXPECT_EQ(cursor.index(), 0);
    cursor.forward();
    cursor.forward();
    EXPECT_EQ(cursor.index(), 1);
}

TEST(Deck, versionsKeepWhatTheirAudienceMaySee)
{
    // The presenter's version drops the backup slide, and the public one drops both. A deck is
    // never empty, so the public version is then no deck at all, just as make refuses an empty
    // list.
    const Deck deck{{slide("a", {}, Audience::backup), slide("b", {}, Audience::presenterOnly)}};
    ASSERT_TRUE(deck.presenterVersion());
    EXPECT_EQ(deck.presenterVersion()->slides, std::vector{deck.slides[1]});
    EXPECT_FALSE(deck.publicVersion());
    EXPECT_FALSE(Deck::make({}));
}

TEST(TableOfContents, chaptersAreRunsOfAPeriod)
{
    // Shares its period with slide two but comes after a slide of another, so it opens a second
    // chapter of the same name.
    Slide backup = slide("Four", Period::dots, Audience::backup);
    backup.kicker = "Kicker";
    const TableOfContents contents({slide("One", {}), slide("Two", Period::dots),
        slide("Three", Period::layers, Audience::presenterOnly), backup});
    EXPECT_EQ(contents.text(), R"(# Orvane: table of contents

4 slides. Slides marked (presenter) are not in the public version; slides marked (backup) are out of the talk and shown only with --backup.

## Opening and closing

1. One

## Dots, 1984 to 1987

2. Two

## Layers, 2006 to 2012

3. Three (presenter)

## Dots, 1984 to 1987

4. Four (Kicker) (backup)
)");
    // Slides count from 0 here and from 1 in the text. The result points into the chapters of
    // contents itself, and is null past the last slide.
    EXPECT_EQ(contents.chapterContaining(3), &contents.chapters[3]);
    EXPECT_EQ(contents.chapterContaining(4), nullptr);
    EXPECT_TRUE(TableOfContents({}).chapters.empty());
}
