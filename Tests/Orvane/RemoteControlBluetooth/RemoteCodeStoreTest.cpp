/*
 * Checks that the pairing code is made once, kept in the settings file and replaced when what is
 * stored cannot be a code.
 */
#include "RemoteControlBluetooth/RemoteCodeStore.h"

#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;

TEST(RemoteCodeStore, keepsACodeThatPhonesCanSend)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("settings.json");
    Platform::Settings settings(path);
    const QString code = RemoteCodeStore::load(settings);
    EXPECT_EQ(code.size(), 4);
    // A second object on the same file shows that load() has already saved the new code.
    Platform::Settings later(path);
    EXPECT_EQ(RemoteCodeStore::load(later), code);

    // Too short, too long, with a letter, and a number instead of a text.
    for (const QJsonValue& stored : {QJsonValue("123"), QJsonValue("12345"), QJsonValue("12a4"), QJsonValue(1234)}) {
        settings.set(RemoteCodeStore::key, stored);
        const QString fresh = RemoteCodeStore::load(settings);
        EXPECT_EQ(fresh.size(), 4);
        EXPECT_EQ(settings.value(RemoteCodeStore::key), fresh);
    }
    settings.set(RemoteCodeStore::key, "0042");
    EXPECT_EQ(RemoteCodeStore::load(settings), "0042");
    RemoteCodeStore::reset(settings);
    EXPECT_TRUE(settings.value(RemoteCodeStore::key).isUndefined());
}
