/*
 * Checks the side length of QR codes by text and level, and that too long a text gives no modules.
 */
#include "Graphics/QRCode.h"

#include <gtest/gtest.h>

using namespace Platform;

TEST(QRCode, isAsSmallAsTextAndLevelAllowAndHasNoQuietZone)
{
    const QRModules code = qrModules("https://example.org", QRLevel::quartile);
    // A side has 17 + 4 × version modules: 25 is version 2, 29 version 3.
    ASSERT_EQ(code.size(), 25u);
    EXPECT_TRUE(code.front().front() && code.front().back() && code.back().front()); // the corners of the three eyes
    EXPECT_EQ(qrModules("https://example.org", QRLevel::high).size(), 29u);
    EXPECT_TRUE(qrModules(QString(3000, u'x'), QRLevel::quartile).empty());
}
