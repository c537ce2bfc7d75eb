/*
 * Exercises a store that keeps the notes of each slide in files named by a page key, made from the
 * slide's index and id. Texts are written and read back under that key, and the index lists the
 * pages whose files are found for the slides. Each test with files works in its own temporary
 * folder, which is removed when the test ends.
 */
#include "OrvaneModel/MyNotes/MyNotesStore.h"

#include "Core/Files.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;
using Platform::FileError, Platform::readFile, Platform::writeFile;

TEST(MyNotesStore, namesPagesAfterTheirSlides)
{
    // The index is written from 1 with at least two digits, and each character other than letters,
    // accents and digits becomes a dash. In the last case two dots, a slash and one joined emoji
    // make four dashes after the separator; ½ counts as a number and stays.
    const struct {
        int index;
        const char *source, *key;
    } cases[] = {
        {0, "title", "01-title"},
        {99, "end", "100-end"},
        {3, "cpu/gpu 2", "04-cpu-gpu-2"},
        {4, "", "05-"},
        {1, "cafe\u0301", "02-cafe\u0301"},
        {2, "--x", "03---x"},
        {2, "../👩‍💻½", "03-----½"},
    };
    for (const auto& [index, source, key] : cases)
        EXPECT_EQ(MyNotesStore::pageKey(index, source), key);
}

TEST(MyNotesStore, keepsTextsAsTheyWereTyped)
{
    const QTemporaryDir folder;
    const MyNotesStore store{folder.filePath("new/notes")};
    store.writeText(" \t\n", "01-a");
    EXPECT_FALSE(QFileInfo::exists(store.directory)) << "nothing to keep, nothing made";

    // A no-break space, a line separator and a CRLF, which trimming or text-mode writing would
    // change; the bytes are compared as well as the text read back.
    const QString text = "  two blanks, one\u00a0that holds, a break\u2028and a line end\r\n";
    store.writeText(text, "01-a");
    EXPECT_EQ(readFile(store.textPath("01-a")), text.toUtf8());
    EXPECT_EQ(store.readText("01-a"), text);
    // Blank text removes a page that exists, and the folder must hold no leftovers.
    store.writeText("\n", "01-a");
    EXPECT_FALSE(store.readText("01-a"));
    EXPECT_TRUE(QDir(store.directory).isEmpty());
}

TEST(MyNotesStore, putsAsideWhatItCannotRead)
{
    const QTemporaryDir folder;
    const MyNotesStore store{folder.path()};
    const QString path = store.textPath("01-a");
    // The byte e9 alone is not valid UTF-8. Both a new text and an empty one must move the old
    // file aside instead of overwriting or deleting it, and the second round must not replace the
    // first copy.
    for (const char* text : {"new", ""}) {
        writeFile(path, "caf\xe9");
        EXPECT_FALSE(store.readText("01-a"));
        store.writeText(text, "01-a");
        EXPECT_EQ(store.readText("01-a").value_or(""), text);
    }
    EXPECT_EQ(readFile(path + ".unreadable-1"), "caf\xe9");
    EXPECT_EQ(readFile(path + ".unreadable-2"), "caf\xe9");
}

TEST(MyNotesStore, saysWhatItCouldNotDo)
{
    const QTemporaryDir folder;
    // A plain file stands where the parent folder would have to be, so the directory cannot be
    // made.
    writeFile(folder.filePath("file"), "x");
    const MyNotesStore store{folder.filePath("file/notes")};
    EXPECT_THROW(store.writeText("words", "01-a"), FileError);
    EXPECT_THROW(store.writeText("", "01-a"), FileError) << "the page may still be there";
    EXPECT_THROW(store.writeIndex({}), FileError);
}

TEST(MyNotesStore, listsThePagesOfTheSlides)
{
    const QTemporaryDir folder;
    const MyNotesStore store{folder.path()};
    // The title with %1 must reach the index as it stands, not be filled in as a placeholder.
    const std::vector<Slide> slides{
        {.id = "a", .title = "Alpha"}, {.id = "b", .title = "Beta"}, {.id = "c", .title = "100 %1"}, {.id = "d"}};
    EXPECT_EQ(MyNotesStore::indexText(store.pages(slides)), "No notes yet.\n");
    writeFile(store.picturePath("01-a"), "a picture alone makes no page");
    writeFile(store.textPath("02-b"), "x");
    writeFile(store.textPath("03-c"), "x");
    writeFile(store.drawingPath("03-c"), "x");
    // Slide d is the fourth, so its key is 04-d and this file belongs to none of the slides.
    writeFile(store.textPath("03-d"), "of another deck");
    store.writeIndex(store.pages(slides));
    EXPECT_EQ(readFile(store.indexPath()),
        "Slide 2: 02-b.txt: Beta\n"
        "Slide 3: 03-c.png, 03-c.txt: 100 %1\n");
}
