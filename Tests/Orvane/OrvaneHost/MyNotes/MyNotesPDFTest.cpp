/*
 * Writes documents from a store's texts and pictures and reads them back as plain text, page by
 * page, with the program `pdftotext`, which has to be installed. Further checks look at the raw
 * bytes, to see that pictures are shared and that a failed writing leaves the last document alone.
 * The last test covers the slides' small pictures, which go into such documents.
 */
#include "OrvaneHost/MyNotes/MyNotesPDF.h"

#include "Core/Files.h"
#include "OrvaneHost/MyNotes/SlideSnapshots.h"

#include <QProcess>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;
using Platform::readFile, Platform::writeFile;

namespace {

CGImage picture(int width, int height)
{
    QImage pixels(width, height, QImage::Format_RGB32);
    // A new QImage has undefined pixels, so it is filled to give the same picture in all runs.
    pixels.fill(Qt::darkCyan);
    return CGImage(pixels);
}

struct MyNotesPDFTest : ::testing::Test {
    QTemporaryDir folder;
    MyNotesStore store{folder.path()};

    QStringList pages()
    {
        QProcess reader;
        reader.start("pdftotext", {"-layout", store.pdfPath(), "-"});
        reader.waitForFinished();
        // `pdftotext` ends a page with a form feed; the empty part after the last one is dropped.
        return QString::fromUtf8(reader.readAllStandardOutput()).split('\f', Qt::SkipEmptyParts);
    }
};

}

TEST_F(MyNotesPDFTest, showsEachSlideWithItsNotes)
{
    MyNotesPDF::write(store, {});
    EXPECT_EQ(pages().join("|").trimmed(), "No notes yet.");

    QString lines;
    // 120 lines need several pages: Alpha takes four, so Beta begins on the fifth.
    for (int i = 0; i < 120; ++i)
        lines += QStringLiteral("line%1.\n").arg(i);
    writeFile(store.textPath("01-a"), lines.toUtf8());
    writeFile(store.picturePath("02-b"), picture(90, 50).png());
    const QByteArray jpeg = SlideSnapshots::recompress(picture(64, 36));
    // The two flags say whether a page has handwriting and whether it has text. The same JPEG
    // stands for all seven steps of Alpha.
    MyNotesPDF::write(store,
        {
            {{"01-a", 1, "Alpha", false, true}, std::vector(7, jpeg)},
            {{"02-b", 2, "Beta", true, false}, {}},
        });
    const QStringList shown = pages();
    ASSERT_EQ(shown.size(), 5);
    for (const char* words : {"SLIDE 1\n", "Alpha\n", "YOUR NOTES\n", " 6\n", "7\n", "line0.\n"})
        EXPECT_TRUE(shown[0].contains(words)) << words << " in " << shown[0].toStdString();
    // A line lost or doubled at a page break would not count as one; the full stop keeps "line1."
    // apart from "line11.".
    for (int i = 0; i < 120; ++i)
        EXPECT_EQ(shown.join("").count(QStringLiteral("line%1.").arg(i)), 1) << i;
    EXPECT_TRUE(shown[4].startsWith("SLIDE 2\n"));
    EXPECT_EQ(readFile(store.pdfPath()).count(jpeg), 1) << "as it was, and once";
}

TEST_F(MyNotesPDFTest, keepsTheLastDocumentWhenAPageCannotBeRead)
{
    MyNotesPDF::write(store, {});
    const QByteArray before = readFile(store.pdfPath());
    // The byte E9 begins a longer sequence in UTF-8 that does not follow, so this is no valid
    // text.
    writeFile(store.textPath("01-a"), "caf\xe9");
    writeFile(store.picturePath("01-a"), "no picture");
    // One flag at a time, so the spoilt picture and the spoilt text each have to fail on their
    // own.
    for (const bool isHandwriting : {true, false})
        EXPECT_THROW(
            MyNotesPDF::write(store, {{{"01-a", 1, "Alpha", isHandwriting, !isHandwriting}, {}}}), Platform::FileError);
    EXPECT_EQ(readFile(store.pdfPath()), before);
}

TEST(SlideSnapshots, areSmallAndDrawnOnlyWhenTheyMayBe)
{
    SlideSnapshots snapshots({{.id = "a", .title = "Alpha"}}, std::make_shared<FolderImageLoader>(""));
    // The flag permits drawing. Without it only pictures made earlier are returned, and there are
    // none yet; with it, an index outside the one slide still gives nothing.
    EXPECT_TRUE(snapshots.pictures(0, false).empty());
    EXPECT_TRUE(snapshots.pictures(-1, true).empty());
    EXPECT_TRUE(snapshots.pictures(1, true).empty());
    const auto pictures = snapshots.pictures(0, true);
    ASSERT_EQ(pictures.size(), 1u);
    EXPECT_EQ(CGImage::fromData(pictures[0]).size(), (CGSize{1024, 576}));
    // Now the pictures are kept and come back without any drawing.
    EXPECT_EQ(snapshots.pictures(0, false), pictures);

    // Pictures wider than 1024 shrink to that width and smaller ones stay. Heights are rounded:
    // 721 * 1024 / 1280 = 576.8 becomes 577, and 1025 / 2 = 512.5 becomes 513.
    const std::pair<CGSize, CGSize> sizes[]
        = {{{800, 450}, {800, 450}}, {{1280, 721}, {1024, 577}}, {{2048, 1025}, {1024, 513}}};
    for (const auto& [before, after] : sizes)
        EXPECT_EQ(CGImage::fromData(SlideSnapshots::recompress(picture(before.width, before.height))).size(), after);
}
