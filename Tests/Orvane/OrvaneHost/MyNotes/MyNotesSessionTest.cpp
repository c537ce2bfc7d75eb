/*
 * Follows texts from a session into the store's files, both when all goes well and when the disk
 * or the folder fails. A saving waits for a pause in the typing, and the index follows some time
 * later; both run on a clock moved by hand. Changing the slide, asking for a document or ending
 * the session writes at once. A text that cannot be written stays in the session and is tried
 * again, and at the end it goes to another folder or, failing that, to the error output.
 */
#include "OrvaneHost/MyNotes/MyNotesSession.h"

#include "Core/Files.h"
#include "Core/MediaClock.h"
#include "Platform/Core/FullDisk.h"

#include <QDir>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;
using Platform::readFile, Platform::writeFile;

namespace {

const std::vector<Slide> slides{{.id = "a", .title = "Alpha"}, {.id = "b", .title = "Beta"}};

struct MyNotesSessionTest : ::testing::Test {
    QTemporaryDir folder;
    // Neither "media" nor "notes" exists at first, so the first writing has to make both.
    MyNotesStore store{folder.filePath("media/notes")};
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    // Optional, so that a test can end the session early and look at what it leaves behind.
    std::optional<MyNotesSession> notes{
        std::in_place, store, slides, [](int, bool) { return std::vector<QByteArray>(); }};

    void type(const QString& text) { notes->saveText(text, notes->pageKey()); }
    QByteArray index() { return readFile(store.indexPath()); }
};

}

TEST_F(MyNotesSessionTest, writesWhenNothingWasTypedForAMoment)
{
    // A new key starts the wait afresh: 0.6 seconds after each text nothing is written, and 0.8
    // seconds after the last one it is.
    for (const char* text : {"w", "wo", "word"}) {
        type(text);
        clock->advance(0.6);
        EXPECT_FALSE(store.readText("01-a"));
    }
    clock->advance(0.2);
    EXPECT_EQ(store.readText("01-a"), "word");
    EXPECT_EQ(notes->status(), "Saved");
    // The index comes later than the text: it is missing 2.1 seconds after the last key and there
    // at 2.3.
    clock->advance(1.3);
    EXPECT_FALSE(QFileInfo::exists(store.indexPath()));
    clock->advance(0.2);
    EXPECT_EQ(index(), "Slide 1: 01-a.txt: Alpha\n");
}

TEST_F(MyNotesSessionTest, writesWhileTheTypingGoesOn)
{
    // The pauses of 0.4 seconds are too short for a saving, so a limit on the whole delay has to
    // bring it about. After 16 keys, or 6.4 seconds, the file holds all of them.
    for (int keys = 1; keys <= 16; ++keys) {
        type(QString(keys, u'a'));
        clock->advance(0.4);
    }
    EXPECT_EQ(store.readText("01-a"), QString(16, u'a'));
}

TEST_F(MyNotesSessionTest, keepsWhatSomebodyElseWroteMeanwhile)
{
    // Reading the page first fixes what the session believes to be stored: an empty text.
    EXPECT_EQ(notes->currentText(), "");
    store.writeText("from another window", "01-a");
    // The first saving finds a foreign text and moves it to "other-1". The second finds the
    // session's own "x" and must not put that aside as well.
    for (const char* text : {"x", "xy"}) {
        type(text);
        notes->saveNow();
    }
    EXPECT_EQ(store.readText("01-a"), "xy");
    EXPECT_EQ(store.readText("01-a.other-1"), "from another window");
    EXPECT_FALSE(store.readText("01-a.other-2"));
    EXPECT_TRUE(notes->status().contains("01-a.other-1.txt"));
}

TEST_F(MyNotesSessionTest, leavesOutAndNamesAPageThatIsNoText)
{
    // `writeText` also makes the missing folder, which the raw bytes in the next line need.
    store.writeText("soon spoilt", "02-b");
    writeFile(store.textPath("02-b"), "caf\xe9");
    type("fine");
    EXPECT_TRUE(readFile(notes->makeDocument()).startsWith("%PDF"));
    EXPECT_TRUE(notes->status().startsWith("Saved") && notes->status().contains("02-b.txt"));
}

TEST_F(MyNotesSessionTest, writesEachTextToThePageItWasTypedOn)
{
    type("first");
    const QString page = notes->pageKey();
    // Leaving a page writes it without waiting for the clock.
    notes->showSlide(1);
    EXPECT_EQ(store.readText("01-a"), "first");
    EXPECT_EQ(notes->currentText(), "");
    notes->saveText("first, mended", page); // by an editor that has not heard of the slide yet
    type("second");
    // There are only two slides, so index 7 has no id of its own and gets a key from its number,
    // 8.
    notes->showSlide(7);
    EXPECT_EQ(store.readText("01-a"), "first, mended");
    EXPECT_EQ(store.readText("02-b"), "second");
    EXPECT_EQ(notes->pageKey(), "08-slide");
}

TEST_F(MyNotesSessionTest, keepsWhatCannotBeWrittenAndTriesAgain)
{
    const QString text = "longer than a full disk can take";
    // Types twice on a page that cannot be written, visits the other slide and comes back: the
    // text has to come from memory, as no file holds it. After ten more seconds of failure the
    // next try still comes within 3.1 seconds of the mending, and it saves both pages.
    const auto failsAndRecovers = [&](const char* fault, const std::function<void()>& mend) {
        notes->showSlide(0);
        type(text);
        type(text + fault);
        clock->advance(1);
        EXPECT_TRUE(notes->status().startsWith("Could not save: ")) << fault;
        notes->showSlide(1);
        type("b");
        notes->showSlide(0);
        EXPECT_EQ(notes->currentText(), text + fault);
        clock->advance(10);
        mend();
        clock->advance(3.1);
        EXPECT_EQ(notes->status(), "Saved") << fault;
        EXPECT_EQ(store.readText("01-a"), text + fault);
        EXPECT_EQ(store.readText("02-b"), "b");
    };
    const QString media = folder.filePath("media");
    writeFile(media, "a file where the folder should be");
    failsAndRecovers("the folder cannot be made", [&] { QFile::remove(media); });
    // Optional, so that mending can free the disk in the middle of the run. The folder exists by
    // now, so only the full disk stands in the way.
    std::optional<FullDisk> disk(std::in_place);
    failsAndRecovers("the disk is full", [&] { disk.reset(); });
}

TEST_F(MyNotesSessionTest, makesAFolderAgainThatVanishes)
{
    type("before");
    notes->saveNow();
    type("after");
    QDir(folder.filePath("media")).removeRecursively();
    // The folder was there for the first text and is gone for the second, so the session cannot
    // rely on having made it once.
    clock->advance(1);
    EXPECT_EQ(store.readText("01-a"), "after");
    QDir(folder.filePath("media")).removeRecursively();
    clock->advance(2);
    EXPECT_EQ(index(), "No notes yet.\n") << "what the folder holds, whoever changed it";
}

TEST_F(MyNotesSessionTest, leavesEverythingInOrderWhenItEnds)
{
    type("last words");
    // The clock has not moved, so the text, the index and the document all have to be written by
    // the end of the session itself.
    notes.reset();
    EXPECT_EQ(store.readText("01-a"), "last words");
    EXPECT_EQ(index(), "Slide 1: 01-a.txt: Alpha\n");
    EXPECT_TRUE(readFile(store.pdfPath()).startsWith("%PDF"));
}

TEST_F(MyNotesSessionTest, givesTextsAnotherFolderAtTheEndWhenTheirsCannotBeWritten)
{
    writeFile(folder.filePath("media"), "a file where the folder should be");
    type("last words");
    notes.reset();
    const QDir documents(Platform::documentsFolder());
    const QStringList refuges = documents.entryList({"Orvane My Notes, not saved *"});
    // A folder left by an earlier run would make this two, which is why the test removes its own
    // below.
    ASSERT_EQ(refuges.size(), 1);
    EXPECT_EQ(readFile(documents.filePath(refuges[0] + "/01-a.txt")), "last words");
    QDir(documents.filePath(refuges[0])).removeRecursively();
}

TEST_F(MyNotesSessionTest, printsTextsThatNoPlaceTakes)
{
    std::ostringstream printed;
    // The error output goes into a string for a while; it must get its own buffer back before that
    // string is destroyed, or later messages would write into freed memory.
    auto* const terminal = std::cerr.rdbuf(printed.rdbuf());
    {
        // The disk stays full until the session has ended, so the other folder cannot take the
        // text either.
        const FullDisk disk;
        type("the very last words");
        notes.reset();
    }
    std::cerr.rdbuf(terminal);
    EXPECT_TRUE(printed.str().ends_with("01-a:\nthe very last words\n"));
}

TEST_F(MyNotesSessionTest, makesADocumentOfWhatWasJustTyped)
{
    type("typed");
    // The document includes text still waiting to be saved, so making it writes the page and the
    // index first.
    EXPECT_EQ(notes->makeDocument(), store.pdfPath());
    EXPECT_EQ(index(), "Slide 1: 01-a.txt: Alpha\n");
    const QByteArray good = readFile(store.pdfPath());

    type("and lost?");
    {
        const FullDisk disk;
        EXPECT_THROW(notes->makeDocument(), Platform::FileError);
    }
    // The failed attempt left the earlier document as it was, and the text is still in the session
    // for the next one.
    EXPECT_EQ(readFile(store.pdfPath()), good);
    notes->makeDocument();
    EXPECT_EQ(store.readText("01-a"), "and lost?");
}
