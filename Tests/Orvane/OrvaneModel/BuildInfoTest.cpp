/*
 * Feeds bundle entries to BuildInfo::make and compares the label, to fix which build numbers and
 * commits are accepted.
 */
#include "OrvaneModel/BuildInfo.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(BuildInfo, labelsSoundBuildsOnly)
{
    // An empty label stands for a refused build. The number must be a string, so the integer 57
    // fails, and it must be positive and fit its type, so twenty nines fail. It is printed afresh:
    // "+12" becomes 12. The commit takes hex digits in either case and a closing plus, but not a
    // plus alone.
    const struct {
        QVariant number, commit, version;
        const char* label;
    } cases[] = {
        {"57", "3fa9c21", "1.4", "v1.4 · build 57 (3fa9c21)"},
        {"+12", "3FA9c21+", "", "Build 12 (3FA9c21+)"},
        {57, "3fa9c21", "1.4", ""},
        {"0", "3fa9c21", "1.4", ""},
        {"-3", "3fa9c21", "1.4", ""},
        {"12a", "3fa9c21", "1.4", ""},
        {" 12", "3fa9c21", "1.4", ""},
        {"99999999999999999999", "3fa9c21", "1.4", ""},
        {"57", "+", "1.4", ""},
        {"57", "3fag", "1.4", ""},
        {"57", "3fa9c21\n", "1.4", ""},
        {"57", {}, "1.4", ""},
    };
    for (const auto& [number, commit, version, label] : cases) {
        const auto info = BuildInfo::make(
            {{"CFBundleVersion", number}, {"OrvaneCommit", commit}, {"CFBundleShortVersionString", version}});
        EXPECT_EQ(info ? info->label() : "", label)
            << number.toString().toStdString() << commit.toString().toStdString();
    }
    EXPECT_FALSE(BuildInfo::make({}));
}
