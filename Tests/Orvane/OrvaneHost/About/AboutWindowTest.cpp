#include "OrvaneHost/About/AboutWindow.h"

#include <gtest/gtest.h>

using namespace Orvane;

TEST(AboutWindow, saysWhatIsKnownOfTheVersion)
{
    const std::pair<QVariantMap, const char*> cases[]{
        {{{"CFBundleShortVersionString", "1.2"}, {"CFBundleVersion", "34"}}, "Version 1.2 (34)"},
        {{{"CFBundleShortVersionString", "2.0"}}, "Version 2.0"},
        {{{"CFBundleVersion", "7"}}, "Build 7"},
        {{{"CFBundleVersion", 7}}, ""},
        {{}, ""},
    };
    for (const auto& [information, line] : cases)
        EXPECT_EQ(AboutWindow::versionLine(information), line);
}
