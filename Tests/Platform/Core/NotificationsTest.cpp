/*
 * Posts notifications to observers that add and remove observers during the post, and checks who
 * hears them and in which order. An observer lasts as long as its token.
 */
#include "Core/Notifications.h"

#include <gtest/gtest.h>

using namespace Platform;

TEST(Notifications, reachObserversInOrderUntilTheirTokensGo)
{
    NotificationCenter center;
    QStringList heard;
    // Only the addresses matter, as the senders.
    const int window = 0, other = 0;
    NotificationCenter::Token second, late;
    const auto first = center.observe("moved", [&](const Notification& notification) {
        heard << "first " + notification.info["by"].toString();
        second.reset(); // gone before its turn
        // Added during a post, so not heard in it. The second post replaces the token before its
        // turn and stays without "late" too.
        late = center.observe("moved", [&](auto&) { heard << "late"; });
    });
    second = center.observe("moved", [&](auto&) { heard << "second"; });
    auto third = center.observe(
        "moved", [&](auto&) { heard << "third"; }, &window);
    NotificationCenter::Token self;
    self = center.observe("moved", [&](auto&) {
        heard << "self";
        // An observer may drop its own token while it runs.
        self.reset();
    });

    center.post({"moved", &window, {{"by", 3}}});
    EXPECT_EQ(heard, QStringList({"first 3", "third", "self"}));
    heard.clear();
    // The third observer listens to window only, and without "by" the first one's text ends in a
    // space.
    center.post({"moved", &other});
    EXPECT_EQ(heard, QStringList({"first "}));
    heard.clear();
    center.post({"closed", &window});
    EXPECT_TRUE(heard.isEmpty());
}
