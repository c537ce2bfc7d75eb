/*
 * Checks two small functions, the choice of an icon from a name and the strength of a shine over
 * time.
 */
#include "BrovikFolder/Icon.h"
#include "BrovikFolder/Shine.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Folder;

TEST(Icon, followsFromTheName)
{
    // Case is ignored, and "swift" without a dot is a name, not an ending.
    const std::tuple<const char*, bool, const char*> cases[]{
        {"MakeFile", false, "hammer"},
        {"makefile", true, "folder.fill"},
        {".gitignore", false, "arrow.triangle.branch"},
        {".gitignore", true, "folder.fill"},
        {"a.tar.GZ", false, "doc.zipper"},
        {"Kit.app", true, "app.fill"},
        {"swift", false, "doc"},
    };
    for (const auto& [name, isFolder, symbol] : cases)
        EXPECT_EQ(Icon::forName(name, isFolder).symbol, symbol) << name;
}

TEST(Shine, risesAndRests)
{
    // Strength climbs to 1 in 0.3 seconds and sinks to 0.35 by 1.8; halfway down, at 1.05, it is
    // (1 + 0.35) / 2 = 0.675.
    const std::pair<double, double> moments[]{{-1, 0}, {0.15, 0.5}, {0.3, 1}, {1.05, 0.675}, {1.8, 0.35}, {9, 0.35}};
    for (const auto& [seconds, strength] : moments)
        EXPECT_NEAR(Shine::strength(seconds, false), strength, 1e-9) << seconds;
    EXPECT_EQ(Shine::strength(0, true), Shine::restLevel);
    EXPECT_EQ(Shine::strength(std::nan(""), false), 0);
}
