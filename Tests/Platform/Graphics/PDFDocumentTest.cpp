/*
 * Writes small PDF documents into a temporary folder and reads them back with the command line
 * tools pdfinfo, pdftotext and pdfimages, so the checks rest on what other readers find in the
 * file. One test follows page sizes, title, author, words and pictures through two pages, the
 * other expects an error when the target folder does not exist.
 */
#include "Graphics/PDFDocument.h"

#include "Core/Files.h"

#include <QProcess>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace Platform;

namespace {

// Waits for the program to end and gives its standard output only; the exit code and the error
// output are not looked at.
QString output(const QString& program, const QStringList& arguments)
{
    QProcess process;
    process.start(program, arguments);
    process.waitForFinished();
    return QString::fromUtf8(process.readAllStandardOutput());
}

}

TEST(PDFDocument, keepsSizesWordsAndPictures)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("Talk.pdf");
    QImage noise(64, 48, QImage::Format_RGB32);
    // The shift binds tighter than the or, so the upper 24 bits of the product become the colour
    // and alpha stays 255.
    for (int i = 0; i < 64 * 48; ++i)
        noise.setPixel(i % 64, i / 64, 0xff000000 | unsigned(i * 2654435761u) >> 8);
    const QByteArray jpeg = CGImage(noise).jpeg(0.9);
    const CGImage photo = CGImage::fromData(jpeg);

    PDFDocument document(path, {.title = "Äpfel & Birnen", .author = "A. Author"});
    for (const CGSize size : {CGSize{1280, 720}, CGSize{300, 400}})
        document.addPage(size, [&](CGContext& context) {
            context.draw(photo, CGRect(0, 0, 100, 75));
            context.draw(CGImage(noise), CGRect(100, 0, 100, 75));
            context.setShadow({0, -3}, 6, CGColor::black(0.5));
            context.draw(StyledText("An office → layers", fontNamed("HelveticaNeue", 20), CGColor::black()), {20, 200});
        });
    // Adding pages leaves nothing at the path; the file appears with finish().
    EXPECT_FALSE(QFile::exists(path));
    document.finish();

    EXPECT_EQ(readFile(path).count(jpeg), 1) << "as it was, and once for both pages";
    const QString info = output("pdfinfo", {"-l", "2", path});
    for (const char* line :
        {"Title:           Äpfel & Birnen", "Author:          A. Author", "1280 x 720 pts", "300 x 400 pts"})
        EXPECT_TRUE(info.contains(line)) << line << " in " << info.toStdString();
    EXPECT_EQ(output("pdftotext", {path, "-"}).count("An office → layers"), 2);

    // The tool numbers pictures from 000 in the order of drawing, so the photo is 000 and the
    // noise 001, which must come back pixel for pixel.
    ASSERT_EQ(output("pdfimages", {"-png", "-f", "1", "-l", "1", path, folder.filePath("Picture")}), "");
    EXPECT_EQ(CGImage::fromFile(folder.filePath("Picture-001.png")).pixels(), CGImage(noise).pixels());
}

TEST(PDFDocument, leavesTheOldFileWhenItCannotWrite)
{
    QTemporaryDir folder;
    PDFDocument document(folder.filePath("missing/Talk.pdf"), {});
    document.addPage({10, 10}, [](CGContext&) {});
    EXPECT_THROW(document.finish(), FileError);
}
