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
    MyNotesStore store{folder.filePath("media/notes")};
    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    Platform::ClockScope scope{clock};
    std::optional<MyNotesSession> notes{
        std::in_place, store, slides, [](int, bool) { return std::vector<QByteArray>(); }};

    void type(const QString& text) { notes->saveText(text, notes->pageKey()); }
    QByteArray index() { return readFile(store.indexPath()); }
};

}

TEST_F(MyNotesSessionTest, writesWhenNothingWasTypedForAMoment)
{
    for (const char* text : {"w", "wo", "word"}) {
        type(text);
        clock->advance(0.6);
        EXPECT_FALSE(store.readText("01-a"));
    }
    clock->advance(0.2);
    EXPECT_EQ(store.readText("01-a"), "word");
    EXPECT_EQ(notes->status(), "Saved");
    clock->advance(1.3);
    EXPECT_FALSE(QFileInfo::exists(store.indexPath()));
    clock->advance(0.2);
    EXPECT_EQ(index(), "Slide 1: 01-a.txt: Alpha\n");
}

TEST_F(MyNotesSessionTest, writesEachTextToThePageItWasTypedOn)
{
    type("first");
    const QString page = notes->pageKey();
    notes->showSlide(1);
    EXPECT_EQ(store.readText("01-a"), "first");
    EXPECT_EQ(notes->currentText(), "");
    notes->saveText("first, mended", page); // by an editor that has not heard of the slide yet
    type("second");
    notes->showSlide(7);
    EXPECT_EQ(store.readText("01-a"), "first, mended");
    EXPECT_EQ(store.readText("02-b"), "second");
    EXPECT_EQ(notes->pageKey(), "08-slide");
}

TEST_F(MyNotesSessionTest, keepsWhatCannotBeWrittenAndTriesAgain)
{
    const QString text = "longer than a full disk can take";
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
        mend();
        notes->showSlide(1);
        EXPECT_EQ(notes->status(), "Saved") << fault;
        EXPECT_EQ(store.readText("01-a"), text + fault);
        EXPECT_EQ(store.readText("02-b"), "b");
    };
    const QString media = folder.filePath("media");
    writeFile(media, "a file where the folder should be");
    failsAndRecovers("the folder cannot be made", [&] { QFile::remove(media); });
    std::optional<FullDisk> disk(std::in_place);
    failsAndRecovers("the disk is full", [&] { disk.reset(); });
}

TEST_F(MyNotesSessionTest, makesAFolderAgainThatVanishes)
{
    type("before");
    notes->saveNow();
    type("after");
    QDir(folder.filePath("media")).removeRecursively();
    clock->advance(1);
    EXPECT_EQ(store.readText("01-a"), "after");
    QDir(folder.filePath("media")).removeRecursively();
    clock->advance(2);
    EXPECT_EQ(index(), "No notes yet.\n") << "what the folder holds, whoever changed it";
}

TEST_F(MyNotesSessionTest, leavesEverythingInOrderWhenItEnds)
{
    type("last words");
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
    ASSERT_EQ(refuges.size(), 1);
    EXPECT_EQ(readFile(documents.filePath(refuges[0] + "/01-a.txt")), "last words");
}

TEST_F(MyNotesSessionTest, makesADocumentOfWhatWasJustTyped)
{
    type("typed");
    EXPECT_EQ(notes->makeDocument(), store.pdfPath());
    EXPECT_EQ(index(), "Slide 1: 01-a.txt: Alpha\n");
    const QByteArray good = readFile(store.pdfPath());

    type("and lost?");
    {
        const FullDisk disk;
        EXPECT_THROW(notes->makeDocument(), Platform::FileError);
    }
    EXPECT_EQ(readFile(store.pdfPath()), good);
    notes->makeDocument();
    EXPECT_EQ(store.readText("01-a"), "and lost?");
}
