/*
 * Checks how a keyboard's attachment is reported to observers and which keys the row for code
 * offers. Observers hear of changes through callbacks that last as long as their token, and the
 * token in turn keeps the observed system attachment alive.
 */
#include "BrovikTextKeyboard/Attachment.h"
#include "Views/Symbol.h"

#include <gtest/gtest.h>

using namespace BrovikKit::Keyboard;

TEST(Keyboard, aFixedAttachmentTellsOfChangesWhileTheTokenLives)
{
    FixedAttachment attachment(false);
    std::string heard;
    auto first = attachment.observe([&](bool isAttached) { heard += isAttached ? "A" : "a"; });
    const auto second = attachment.observe([&](bool isAttached) { heard += isAttached ? "B" : "b"; });
    attachment.setAttached(true);
    // Setting the same value again is no change and must stay silent. After the first token is
    // gone only the second observer hears the detaching, which gives "ABb".
    attachment.setAttached(true);
    first.reset();
    attachment.setAttached(false);
    EXPECT_EQ(heard, "ABb");
}

TEST(Keyboard, aTokenKeepsTheSystemAttachmentAlive)
{
    auto attachment = std::make_shared<SystemAttachment>();
    const std::weak_ptr watched = attachment;
    auto token = attachment->observe([](bool) { FAIL(); });
    // The token is now the only owner left, so the object must go when the token goes.
    attachment.reset();
    EXPECT_FALSE(watched.expired());
    token.reset();
    EXPECT_TRUE(watched.expired());
}

TEST(Keyboard, theCodeRowInsertsTheIndentAndItsSigns)
{
    const auto keys = Key::codeRow("\t");
    QString typed;
    for (const Key& key : keys) {
        // Keys with other actions add nothing to the string, so it shows the inserted texts alone,
        // in the order of the row.
        if (const auto* insert = std::get_if<Key::Insert>(&key.action))
            typed += insert->text;
        EXPECT_TRUE(!key.systemImage || Platform::Symbol::named(*key.systemImage)) << qPrintable(key.title);
    }
    EXPECT_EQ(typed, "\t{}()[]\"=:;<>.,_/");
    ASSERT_EQ(keys.size(), 20u);
    EXPECT_TRUE(std::holds_alternative<Key::Dismiss>(keys.back().action));
}
