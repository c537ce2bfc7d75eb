/*
 * Draws each sheet onto a page of its own: heading, slide pictures, handwriting, then typed text,
 * which runs on over further pages while some is left. Heights count upwards from the bottom of
 * the paper, so the drawing helpers take the top of the free room and most answer a lower one. The
 * file is finished after the last sheet.
 */
#include "OrvaneHost/MyNotes/MyNotesPDF.h"

#include "Core/Files.h"
#include "Graphics/PDFDocument.h"

namespace Orvane::MyNotesPDF {

namespace {

constexpr CGSize paper{612, 792}; // US Letter
constexpr double margin = 48;
// 612 - 2 * 48 = 516.
constexpr double textWidth = paper.width - 2 * margin;
// The upper margin equals the others: 792 - 48 = 744.
constexpr double pageTop = 744;

constexpr CGColor gray = CGColor::gray(0.5);

Platform::StyledText styled(const QString& text, const char* font, double size, const CGColor& color = CGColor::black())
{
    return {text, Platform::fontNamed(font, size), color};
}

void drawText(CGContext& context, const Platform::StyledText& text, const CGRect& box)
{
    context.draw(Platform::layoutText(text, box.size), box);
}

Platform::FileError cannotRead(const QString& path)
{
    return {Platform::FileError::Kind::notReadable, QStringLiteral("“%1” could not be read.").arg(path)};
}

/// Numbered pictures in rows; answers where the room below them begins.
double drawPictureGrid(CGContext& context, const std::vector<QByteArray>& pictures, double top)
{
    const int count = int(pictures.size());
    // Up to four pictures stand in two columns, up to nine in three, more in four; a single one
    // takes the full width. Four pictures are (516 - 10) / 2 = 253 wide each.
    const int columns = count == 1 ? 1 : count <= 4 ? 2 : count <= 9 ? 3 : 4;
    const double gap = 10;
    const double width = (textWidth - (columns - 1) * gap) / columns;
    double cellHeight = 0;
    for (int i = 0; i < count; ++i) {
        // A new row starts below the last picture of the row before, so the pictures of a row are
        // expected to have the same proportions.
        if (i > 0 && i % columns == 0)
            top -= cellHeight;
        const CGImage picture = CGImage::fromData(pictures[i]);
        const double height = width * picture.height() / picture.width();
        // In two columns, picture 3 (counted from 0) lies at 48 + 1 * 263 = 311, in the second
        // row.
        const CGRect place(margin + i % columns * (width + gap), top - height, width, height);
        context.draw(picture, place);
        context.setStroke(CGColor::gray(0.6));
        context.setLine({.width = 0.5});
        context.stroke(place);
        cellHeight = height;
        if (count > 1) {
            const CGRect below(place.minX(), place.minY() - 11, width, 10);
            drawText(context, styled(QString::number(i + 1), Platform::Face::helveticaBold, 8, gray), below);
            // The number ends 11 below the picture, which leaves 7 before the next row.
            cellHeight += 18;
        }
    }
    return top - cellHeight;
}

/// Answers where the room below it begins.
double drawHandwriting(CGContext& context, const QString& path, double top)
{
    const CGImage picture = CGImage::fromFile(path);
    if (!picture)
        throw cannotRead(path);
    // The text width sets the size unless the page ends sooner; then the height is cut and the
    // width follows in proportion. A square picture at top 400 gets 400 - 48 = 352 both ways
    // instead of 516.
    const double height = std::min(top - margin, textWidth * picture.height() / picture.width());
    const double width = std::min(picture.width() * height / picture.height(), textWidth);
    context.draw(picture, CGRect(margin, top - height, width, height));
    return top - height - 16;
}

/// Draws as much as there is room for from `start` on; answers where the rest begins.
qsizetype drawFlowingText(CGContext& context, const Platform::StyledText& text, double top, qsizetype start)
{
    // Handwriting that fills the page answers 48 - 16 = 32, which would make the room -16 high
    // without the lower bound.
    const CGRect box(margin, margin, textWidth, std::max(top - margin, 0.0));
    const Platform::TextLayout lines = Platform::layoutText(text, box.size, start);
    context.draw(lines, box);
    return lines.end();
}

double drawSlide(CGContext& context, const Sheet& sheet)
{
    const auto& [page, pictures] = sheet;
    drawText(context, styled(QStringLiteral("SLIDE %1").arg(page.number), Platform::Face::helveticaBold, 9, gray),
        {margin, 732, textWidth, 12});
    drawText(context, styled(page.title, Platform::Face::helveticaBold, 17), {margin, 686, textWidth, 44});
    // Without pictures the label takes 668 to 680, and the notes begin at 660.
    const double top = pictures.empty() ? 680 : drawPictureGrid(context, pictures, 680) - 22;
    drawText(context, styled("YOUR NOTES", Platform::Face::helveticaBold, 9, gray), {margin, top - 12, textWidth, 12});
    return top - 20;
}

}

void write(const MyNotesStore& store, const std::vector<Sheet>& sheets)
{
    Platform::makeFolder(store.directory);
    Platform::PDFDocument document(store.pdfPath(), {});
    if (sheets.empty())
        document.addPage(paper, [](CGContext& context) {
            drawText(context, styled("No notes yet.", Platform::Face::helvetica, 14), {margin, 704, textWidth, 40});
        });
    for (const Sheet& sheet : sheets) {
        const QString& key = sheet.page.key;
        // A page without typed text counts as empty text and not as a failed read, so one with
        // handwriting alone still gets its page.
        const auto text = sheet.page.hasText ? store.readText(key) : QString();
        if (!text)
            throw cannotRead(store.textPath(key));
        const Platform::StyledText notes = styled(*text, Platform::Face::helvetica, 12);
        // Set from within the page's drawing, by reference: the loop below relies on addPage
        // having run it before it returns.
        qsizetype drawn = 0;
        document.addPage(paper, [&](CGContext& context) {
            double top = drawSlide(context, sheet);
            if (sheet.page.hasHandwriting)
                top = drawHandwriting(context, store.picturePath(key), top);
            drawn = drawFlowingText(context, notes, top, 0);
        });
        // Each further page goes on where the last one ended, with the full 696 of height. Empty
        // text adds none.
        while (drawn < text->size())
            document.addPage(
                paper, [&](CGContext& context) { drawn = drawFlowingText(context, notes, pageTop, drawn); });
    }
    // A throw from any sheet skips this step.
    document.finish();
}

}
