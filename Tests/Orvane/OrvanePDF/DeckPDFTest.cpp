/*
 * Makes PDF documents of notes in a temporary folder and reads their text back page by page with
 * pdftotext, which must be installed. A document is drawn in steps and written by finish(), so the
 * tests look for text only after that call.
 */
#include "OrvanePDF/DeckPDF.h"

#include <QFile>
#include <QProcess>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Orvane;

namespace {

// Twelve repeats make a paragraph several lines long, so the number of paragraphs decides how many
// pages the notes need. The caution ends up under "Sources and limits".
Slide slide(const QString& title, int paragraphs)
{
    Slide slide{.id = title.toLower(), .title = title};
    for (int i = 0; i < paragraphs; ++i)
        slide.notes.push_back({Note::say, QStringLiteral("Paragraph %1 takes its time. ").arg(i).repeated(12)});
    slide.notes.push_back({Note::caution, "A document."});
    return slide;
}

QStringList pagesOf(const QString& path)
{
    QProcess reader;
    reader.start("pdftotext", {"-layout", path, "-"});
    reader.waitForFinished();
    QStringList pages = QString::fromUtf8(reader.readAllStandardOutput()).split('\f');
    // pdftotext ends each page with a form feed, so splitting leaves an empty piece after the last
    // page.
    pages.removeLast();
    return pages;
}

}

TEST(DeckPDF, flowsTheNotesOfASlideOverItsPages)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("notes.pdf");
    DeckPDF document(DeckPDF::Kind::notesWithSources, {slide("One", 1), slide("Two", 24)},
        std::make_shared<FolderImageLoader>(folder.path()), path);
    while (document.done() < document.total())
        document.drawNext();
    // Drawing alone leaves no file at the path.
    EXPECT_FALSE(QFile::exists(path));
    document.finish();

    const QStringList pages = pagesOf(path);
    ASSERT_GE(pages.size(), 3);
    EXPECT_TRUE(pages[0].contains("One") && pages[0].contains("Sources and limits") && pages[0].contains("1 of 2"));
    EXPECT_TRUE(pages[1].contains("Two") && pages[1].contains("2 of 2"));
    EXPECT_TRUE(pages.last().contains("Paragraph 23") && pages.last().contains("A document."));
}

TEST(DeckPDF, neverLeavesTheSourcesHeadingAlone)
{
    // Each further paragraph pushes the heading down, towards the foot of a page and past it.
    for (int paragraphs = 3; paragraphs < 12; ++paragraphs) {
        const QTemporaryDir folder;
        const QString path = folder.filePath("notes.pdf");
        DeckPDF document(DeckPDF::Kind::notesWithSources, {slide("Long", paragraphs)},
            std::make_shared<FolderImageLoader>(folder.path()), path);
        document.drawNext();
        document.finish();
        // Heading and caution must share a page: either both are on it or neither is.
        for (const QString& page : pagesOf(path))
            EXPECT_EQ(page.contains("Sources and limits"), page.contains("A document.")) << paragraphs;
    }
}

TEST(DeckPDF, needsSlides)
{
    EXPECT_THROW(DeckPDF(DeckPDF::Kind::slides, {}, nullptr, "x.pdf"), DeckPDF::Failure);
}
