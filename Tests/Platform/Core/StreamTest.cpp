#include "Core/Stream.h"
#include "Core/MediaClock.h"

#include <gtest/gtest.h>

using namespace Platform;

namespace {

Task read(Stream<QString> words, std::shared_ptr<QString> heard)
{
    while (true) {
        const std::optional<QString> word = co_await words.next();
        *heard += word.value_or(".");
        if (!word)
            co_return;
    }
}

struct StreamTest : testing::Test {
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>();
    ClockScope scope{clock};
    std::optional<Stream<QString>::Continuation> source{std::in_place};
    std::shared_ptr<QString> heard = std::make_shared<QString>();
};

TEST_F(StreamTest, givesAllValuesInOrderOnALaterTurnAndEndsWithItsOwner)
{
    source->send("a");
    const Task reader = read(source->stream(), heard);
    clock->advance(1e6);
    source->send("b");
    source->send("c");
    EXPECT_EQ(*heard, "a");
    clock->advance(0);
    EXPECT_EQ(*heard, "abc");
    source->send("d");
    source.reset();
    clock->advance(0);
    EXPECT_EQ(*heard, "abcd.");
    EXPECT_TRUE(reader.isDone());
}

TEST_F(StreamTest, aCancelledReaderLeavesTheValuesToTheNext)
{
    TaskHolder reader = read(source->stream(), heard);
    reader.cancel();
    reader = read(source->stream(), heard);
    clock->advance(0);
    EXPECT_EQ(*heard, ".");
    source->send("a");
    clock->advance(0);
    EXPECT_EQ(*heard, ".a");
    source->send("b");
    reader.cancel();
    clock->advance(0);
    EXPECT_EQ(*heard, ".a.");
    EXPECT_EQ(source->stream().take(), "b");
}

}
