/*
 * Checks that Settings writes each change to its file at once, sets aside a file it cannot
 * understand, and still holds values in memory when nothing can be written.
 */
#include "Core/Settings.h"

#include "Core/Files.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Platform;

TEST(Settings, areRememberedAtOnceAndForTheOwnerOnly)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("new/settings.json");
    // Both exist before the first write, so neither may later save just what it knew at the start.
    // The folder "new" does not exist yet either.
    Settings settings(path), other(path);
    EXPECT_TRUE(settings.value("shown").toBool(true));
    settings.set("shown", false);
    other.set("code", "0042"); // keeps what the first has written
    settings.set("rate", 0.5);
    settings.remove("shown");

    const Settings again(path);
    EXPECT_EQ(again.value("code"), "0042");
    EXPECT_EQ(again.value("rate"), 0.5);
    EXPECT_TRUE(again.value("shown").isUndefined());
    EXPECT_EQ(QFile(path).permissions() & (QFile::ReadGroup | QFile::ReadOther), QFile::Permissions());
}

TEST(Settings, keepAFileThatCannotBeUnderstood)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("settings.json");
    // The second text is valid JSON but not an object. Each broken file gets the next number, so
    // the second does not replace the first.
    for (const char* broken : {"{ \"code\": ", "[1]"}) {
        writeFile(path, broken);
        Settings settings(path);
        settings.set("shown", true);
        EXPECT_TRUE(Settings(path).value("shown").toBool());
    }
    EXPECT_EQ(readFile(path + ".unreadable-1"), "{ \"code\": ");
    EXPECT_EQ(readFile(path + ".unreadable-2"), "[1]");
}

TEST(Settings, holdForThisRunWhenTheyCannotBeWritten)
{
    const QTemporaryDir folder;
    writeFile(folder.filePath("file"), {});
    // The parent is a plain file, so writing has to fail, and set() must not throw.
    Settings settings(folder.filePath("file/settings.json"));
    settings.set("code", "0042");
    EXPECT_EQ(settings.value("code"), "0042");
}
