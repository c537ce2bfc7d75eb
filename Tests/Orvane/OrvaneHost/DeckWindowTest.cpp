#include "OrvaneHost/DeckWindow.h"

#include <QTest>
#include <gmock/gmock.h>

using namespace Orvane;

TEST(DeckWindow, itsMenusWorkWhileAFullScreenHidesThem)
{
    int opened = 0;
    DeckWindow window({}, {.newWindow = [&] { ++opened; }});
    window.show();
    EXPECT_EQ(window.host().y(), window.findChild<QMenuBar*>()->height());

    window.showFullScreen();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    QMenuBar& menus = *window.findChild<QMenuBar*>();
    EXPECT_FALSE(menus.isVisible());
    EXPECT_EQ(window.host().geometry(), window.rect());
    QTest::keyClick(window.focusWidget(), Qt::Key_N, Qt::ControlModifier);
    EXPECT_EQ(opened, 1);

    const auto movePointer = [&](QPoint place) { QTest::mouseMove(window.windowHandle(), place); };
    movePointer({300, 0});
    EXPECT_FALSE(menus.isVisible()) << "the pointer only passes";
    EXPECT_TRUE(QTest::qWaitFor([&] { return menus.isVisible(); }));
    movePointer({300, 300});
    EXPECT_FALSE(menus.isVisible());
}
