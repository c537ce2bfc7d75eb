/*
 * Checks that a file is replaced whole or left as it was, that failures arrive as FileError with a
 * fitting kind, and that resources are looked up folder by folder. Each test works in a temporary
 * folder that goes with it. Hidden files are listed too, so that a forgotten temporary file would
 * be noticed.
 */
#include "Core/Files.h"

#include "Core/Bundle.h"
#include "Platform/Core/FullDisk.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>
#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace Platform;

static int rightsOf(const QString& path)
{
    // Zeroed, so that a failed stat() gives rights of 0 instead of chance values.
    struct stat status { };
    ::stat(qPrintable(path), &status);
    return status.st_mode & 0777;
}

TEST(Files, replacesAFileInOnePieceAndKeepsItsRights)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("notes.txt");
    writeFile(path, "old");
    // Several rights, so that a replacement made with default ones cannot pass by luck.
    for (const int rights : {0640, 0755, 0600}) {
        ::chmod(qPrintable(path), rights);
        writeFile(path, "new");
        EXPECT_EQ(rightsOf(path), rights);
    }
    EXPECT_EQ(readFile(path), "new");
    ::chmod(qPrintable(path), 0644);
    // ownerOnly wins over the 0644 that the file had.
    writeFile(path, "secret", FileRights::ownerOnly);
    EXPECT_EQ(rightsOf(path), 0600);
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList("notes.txt"));
}

TEST(Files, leavesAWriteProtectedFileAlone)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("notes.txt");
    writeFile(path, "old");
    ::chmod(qPrintable(path), 0444);
    // Renaming a new file over an old one needs rights to the folder only, so the protection of
    // the file itself has to be respected separately.
    EXPECT_THROW(writeFile(path, "new"), FileError);
    EXPECT_EQ(readFile(path), "old");
}

TEST(Files, keepsTheOldFileWhenTheDiskIsFull)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("notes.txt");
    writeFile(path, "old");
    // Both sizes exceed the ten bytes that FullDisk allows. A short text can sit in a buffer and
    // fail only when flushed, a long one fails while it is written.
    for (const int size : {20, 100'000}) {
        // The limit holds for the whole process, so it is lifted at the end of each round.
        const FullDisk disk;
        EXPECT_THROW(writeFile(path, QByteArray(size, 'x')), FileError);
    }
    EXPECT_EQ(readFile(path), "old");
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::Files | QDir::Hidden), QStringList("notes.txt"));
}

TEST(Files, writesThroughALink)
{
    const QTemporaryDir folder;
    const QString real = folder.filePath("real"), link = folder.filePath("link");
    writeFile(real, "old");
    // A rename onto the link's own path would turn the link into a plain file and leave the real
    // one old.
    QFile::link(real, link);
    writeFile(link, "new");
    EXPECT_EQ(readFile(real), "new");
    EXPECT_TRUE(QFileInfo(link).isSymLink());
}

TEST(Files, saysWhatFailed)
{
    const QTemporaryDir folder;
    // Opening a pipe for reading normally blocks until somebody writes, so readFile() has to
    // refuse it without waiting.
    const QString pipe = folder.filePath("pipe");
    ::mkfifo(qPrintable(pipe), 0600);
    // Turns a thrown FileError into a value; work that succeeds gives an empty optional.
    const auto errorOf = [](auto&& work) -> std::optional<FileError> {
        try {
            work();
            return {};
        } catch (const FileError& error) {
            return error;
        }
    };
    const QString missing = folder.filePath("missing/file");
    const auto unread = errorOf([&] { readFile(missing); });
    ASSERT_TRUE(unread);
    EXPECT_EQ(unread->kind(), FileError::Kind::notFound);
    EXPECT_TRUE(unread->sentence().contains(missing));
    EXPECT_EQ(errorOf([&] { readFile(pipe); })->kind(), FileError::Kind::notReadable);
    EXPECT_EQ(errorOf([&] { readFile(folder.path()); })->kind(), FileError::Kind::notReadable);
    EXPECT_EQ(errorOf([&] { writeFile(missing, "text"); })->kind(), FileError::Kind::notWritable);
    EXPECT_EQ(errorOf([&] { writeFile(folder.path(), "text"); })->kind(), FileError::Kind::notWritable);
    EXPECT_EQ(errorOf([&] { makeFolder(pipe + "/below"); })->kind(), FileError::Kind::notWritable);
}

TEST(Bundle, findsResourcesInTheFirstFolderThatHasThem)
{
    const QTemporaryDir first, second;
    // The list is shared by the whole process, so the usual folders are kept and put back at the
    // end.
    const QStringList usual = std::exchange(resourceFolders(), {first.path(), second.path()});
    writeFile(second.filePath("only"), {});
    writeFile(first.filePath("both"), {});
    writeFile(second.filePath("both"), {});
    EXPECT_EQ(findResource("only"), second.filePath("only"));
    EXPECT_EQ(findResource("both"), first.filePath("both"));
    EXPECT_EQ(findResource("none"), QString());
    resourceFolders() = usual;
}
