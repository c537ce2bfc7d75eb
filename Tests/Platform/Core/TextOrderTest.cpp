#include "Core/TextOrder.h"

#include <QString>
#include <gtest/gtest.h>

using namespace Platform;

TEST(TextOrder, ofNamesIsWhatPeopleExpect)
{
    const QStringView ordered[]{u"_x", u"apple", u"Banana", u"état", u"Etui", u"page 2", u"Page 2b", u"page 10"};
    for (std::size_t i = 0; i + 1 < std::size(ordered); ++i) {
        EXPECT_LT(compareNaturally(ordered[i], ordered[i + 1]), 0) << i;
        EXPECT_GT(compareNaturally(ordered[i + 1], ordered[i]), 0) << i;
    }
}

TEST(TextOrder, ofKeysTakesCanonicallyEqualTextsAsOne)
{
    const QStringView composed = u"caf\u00E9", decomposed = u"cafe\u0301";
    EXPECT_TRUE(canonicallyEqual(composed, decomposed));
    EXPECT_EQ(canonicalHash(composed), canonicalHash(decomposed));
    EXPECT_FALSE(canonicallyEqual(composed, u"cafe"));

    const CanonicalLess less;
    EXPECT_FALSE(less(composed, decomposed) || less(decomposed, composed));
    const QStringView ordered[]{u"", u"Zebra", u"a", u"ab", u"cafz", decomposed, u"\uFFFD", u"😀"};
    for (std::size_t i = 0; i + 1 < std::size(ordered); ++i)
        EXPECT_TRUE(less(ordered[i], ordered[i + 1]) && !less(ordered[i + 1], ordered[i])) << i;
}
