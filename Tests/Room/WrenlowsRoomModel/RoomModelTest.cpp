/*
 * Tests the rules of the room's data: a validation that lists faults in a fixed order, a hit test
 * in fractions of the room, and the address check behind mail links. The faulty items are made by
 * spoiling a copy of the catalogue.
 */
#include "WrenlowsRoomModel/Catalogue.h"
#include "WrenlowsRoomModel/Hit.h"
#include "WrenlowsRoomModel/Mail.h"
#include "WrenlowsRoomModel/Validation.h"

#include <gtest/gtest.h>

using namespace WrenlowsRoomModel;
using enum Item::ID;
using enum Problem::Kind;

TEST(Validation, findsNothingInTheCatalogue)
{
    EXPECT_EQ(Validation::problems(Catalogue::items()), std::vector<Problem>());
}

TEST(Validation, namesFaultsOfItemsThenMissingOnesThenOverlaps)
{
    std::vector<Item> items = Catalogue::items();
    items[1].source.clear();
    items[1].region.width = 0;
    // One copied item causes three faults: the sign is there twice, neon is gone, and the two
    // signs cover the same place.
    items[2] = items[0];
    items[3].region = {0.9, 0.9, 0.1, 0.1}; // touches the border
    items[4].region = {0.8, 0.9, 0.1, 0.1}; // and its neighbour
    const std::vector<Problem> expected{
        {emptyText, screens}, {outsideRoom, screens}, {duplicate, sign}, {missing, neon}, {overlap, sign, sign}};
    EXPECT_EQ(Validation::problems(items), expected);
}

TEST(Hit, findsTheLastItemUnderAPointEdgesIncluded)
{
    EXPECT_EQ(Hit::item(0.5, 0.885, Catalogue::items()), spring);
    EXPECT_EQ(Hit::item(0.5, 0.52, Catalogue::items()), screens);
    EXPECT_EQ(Hit::item(0.005, 0.5, Catalogue::items()), std::nullopt);
    EXPECT_EQ(Hit::item(std::nan(""), 0.5, Catalogue::items()), std::nullopt);

    // The two share the edge at x = 0.5, and the later of them has to win there.
    const Item neighbours[]{{.id = sign, .region = {0, 0, 0.5, 1}}, {.id = neon, .region = {0.5, 0, 0.5, 1}}};
    EXPECT_EQ(Hit::item(0.5, 1, neighbours), neon);
    EXPECT_EQ(Hit::item(0, 0, neighbours), sign);
}

TEST(Mail, linksOnlyToPlainAddresses)
{
    for (const QString address : {"a@b.c", "First.last+tag_1@my--host.Example.org"})
        EXPECT_EQ(Mail::url(address), QUrl("mailto:" + address));
    for (const char* address : {"", "a@b@c.d", "@b.c", ".a@b.c", "a.@b.c", "a..b@c.d", "a@b", "a@b..c", "a@b.c.",
             "a@-b.c", "a@b-.c", "a@b_c.d", "é@b.c", "a@b.c\n", "a@b.c?bcc=d"})
        EXPECT_EQ(Mail::url(address), std::nullopt) << address;
}
