/*
 * Composes a small black-and-white picture from three strips: a work area drawn by one function
 * per program, a title bar and a caption. windowPicture() looks the program up in a table by its
 * enum value and passes its drawing function a context that is clipped to the work area; the bars
 * and the frame follow once the clip is gone. The drawing functions share a convention: the fill
 * colour is ink whenever one of them starts, so whoever switches to paper switches back.
 * Coordinates run upward from the bottom left corner.
 */
#include "OrvaneLayers/History/ClassicWindows.h"

#include "Graphics/CGContext.h"

namespace Orvane::AppsStack {

namespace {

constexpr CGColor ink = CGColor::black();
constexpr CGColor paper = CGColor::white();

// The three strips below fill this height without a gap: 30 for the caption, 334 for the work and
// 36 for the title make 400. A change to one has to be made good in another.
constexpr CGSize windowSize{536, 400};
const CGRect captionStrip{0, 0, windowSize.width, 30};
const CGRect workArea{0, 30, windowSize.width, 334};
const CGRect titleBar{0, 364, windowSize.width, 36};

Platform::StyledText textLine(const QString& text, bool bold, double size)
{
    return {text, Platform::fontNamed(bold ? Platform::Face::bold : Platform::Face::regular, size), ink};
}

// Leaves ink as the fill colour, whatever it was before. Later plain fills, such as the page's
// shadow and the painter's wells, count on that.
void fillPaper(CGContext& context, const CGRect& rect)
{
    context.setFill(paper);
    context.fill(rect);
    context.setFill(ink);
}

/// Lines that stand for text too small to read. The last one ends early.
void drawText(CGContext& context, const CGRect& column, int count)
{
    // The column is cut into equal rows with a line through the middle of each, from the top down.
    // A column 240 high with 9 lines has rows of about 26.7, so the first line lies about 13.3
    // below the top. The line width is the one the caller has set, and count must not be zero.
    CGPath lines;
    const double height = column.height() / count;
    for (int i = 0; i < count; ++i) {
        const CGPoint start{column.minX(), column.maxY() - height * (i + 0.5)};
        lines.moveTo(start).lineTo(start + CGPoint{column.width() * (i == count - 1 ? 0.6 : 1), 0});
    }
    context.stroke(lines);
}

/// A curve with its anchors and the handles that bend it.
void drawIllustrator(CGContext& context, const CGRect& area)
{
    const CGPoint start{area.minX() + 60, area.minY() + 40};
    const CGPoint top{area.midX() + 20, area.maxY() - 40};
    const CGPoint end{area.maxX() - 60, area.minY() + 60};
    const CGPoint startHandle = start + CGPoint{20, 150};
    const CGPoint topHandle = top - CGPoint{110, 10};
    const CGPoint endHandle = end + CGPoint{-40, 120};

    context.setLine({.width = 5});
    // The two control points beside the top anchor lie opposite each other, 110 across and 10 up
    // or down, so the curve passes through it without a kink. Only the left one is drawn as a
    // handle.
    context.stroke(
        CGPath().moveTo(start).cubicTo(startHandle, topHandle, top).cubicTo(top + CGPoint{110, 10}, endHandle, end));

    context.setLine({.width = 1.5});
    constexpr CGSize mark{12, 12};
    for (const auto& [anchor, handle] : {std::pair(start, startHandle), {top, topHandle}, {end, endHandle}}) {
        const CGPath knob = CGPath::ellipse(CGRect::around(handle, mark));
        // The line has to come before the paper fill, which covers its end inside the knob. Ink is
        // set again afterwards for the square anchor and for the next round.
        context.strokeLine(anchor, handle);
        context.setFill(paper);
        context.fill(knob);
        context.stroke(knob);
        context.setFill(ink);
        context.fill(CGRect::around(anchor, mark));
    }
}

/// A toolbox, and a page with a picture and columns of text.
void drawPageMaker(CGContext& context, const CGRect& area)
{
    context.setLine({.width = 2});
    const CGRect toolbox{area.minX() + 14, area.minY() + 20, 64, area.height() - 40};
    context.stroke(toolbox);
    for (int i = 0; i < 8; ++i) {
        // Two columns and four rows: i % 2 picks the column and i / 2 the row. Tool 5 thus stands
        // in the right column of the third row, 28 to the right and 64 below the first.
        const CGPoint corner{toolbox.minX() + 6 + 28 * (i % 2), toolbox.maxY() - 34 - 32 * (i / 2)};
        context.stroke(CGRect{corner, {24, 24}});
    }

    const CGRect page{area.minX() + 104, area.minY() + 14, area.width() - 132, area.height() - 28};
    // The shadow: the same rectangle in ink, moved right and down. The paper drawn over it leaves
    // only a strip 6 wide at the right and at the bottom.
    context.fill(page.offset(6, -6));
    fillPaper(context, page);
    context.stroke(page);

    const CGRect inner = page.inset(16);
    const CGRect picture{inner.minX(), inner.maxY() - 96, 0.46 * inner.width(), 96};
    context.stroke(picture);
    context.strokeLine(picture.origin, {picture.maxX(), picture.maxY()});
    context.strokeLine({picture.minX(), picture.maxY()}, {picture.maxX(), picture.minY()});
    drawText(context, CGRect::between({picture.maxX() + 14, picture.minY()}, {inner.maxX(), picture.maxY()}), 6);

    // The columns end 20 below the picture, since 116 is its height of 96 and that gap. Each takes
    // 0.47 of the width, which leaves 0.06 between them once the second is pushed to the right
    // edge.
    const CGRect left{inner.minX(), inner.minY(), 0.47 * inner.width(), inner.height() - 116};
    drawText(context, left, 8);
    drawText(context, left.offset(inner.width() - left.width(), 0), 8);
}

/// Two strokes of a broad brush whose single hairs show, and a row of colours.
void drawPainter(CGContext& context, const CGRect& area)
{
    const CGPath strokes[]{
        CGPath().moveTo({40, 230}).cubicTo({160, 330}, {300, 130}, {470, 250}),
        CGPath().moveTo({50, 120}).cubicTo({190, 40}, {330, 190}, {480, 90}),
    };
    for (const CGPath& stroke : strokes) {
        // Eleven copies of the curve, 3.2 apart in height. The seven in the middle are 3 wide and
        // almost touch; the outer two on either side are 1.5 wide, so gaps show at the brush's
        // edges. The curves' heights count from the bottom of the work area, hence the shift by
        // minY().
        for (int hair = -5; hair <= 5; ++hair) {
            context.setLine({.width = std::abs(hair) <= 3 ? 3 : 1.5, .cap = LineCap::round});
            context.stroke(stroke.transformed(CGAffineTransform::translation(0, area.minY() + 3.2 * hair)));
        }
    }

    context.setLine({.width = 2});
    for (int i = 0; i < 6; ++i) {
        const CGRect well{area.minX() + 24 + 38 * i, area.maxY() - 40, 26, 26};
        if (i % 2 == 0)
            context.fillEllipse(well);
        else
            context.strokeEllipse(well);
    }
}

/// A ruler, and two boxes with text that flows from one to the other.
void drawXPress(CGContext& context, const CGRect& area)
{
    context.setLine({.width = 2});
    const CGRect ruler{area.minX(), area.maxY() - 22, area.width(), 22};
    context.stroke(ruler);
    for (double x = ruler.minX() + 8; x < ruler.maxX(); x += 16)
        context.strokeLine({x, ruler.minY()}, {x, ruler.minY() + 10});

    // Both boxes have their top 50 below that of the area, since 24 - 74 and 74 - 124 are both
    // -50. The second is 50 shorter and ends higher up.
    const CGRect first{area.minX() + 34, area.minY() + 24, 190, area.height() - 74};
    const CGRect second{area.minX() + 300, area.minY() + 74, 190, area.height() - 124};
    for (const CGRect& box : {first, second}) {
        context.stroke(box);
        drawText(context, box.inset(10), 9);
    }

    const CGPoint from{first.maxX(), first.maxY() - 40};
    const CGPoint to{second.minX(), second.maxY() - 20};
    context.setLine({.width = 3});
    // Both control points lie level with their ends, so the link leaves one box and enters the
    // other horizontally.
    context.stroke(CGPath().moveTo(from).cubicTo(from + CGPoint{40, 0}, to - CGPoint{40, 0}, to));
    for (const CGPoint end : {from, to})
        context.fill(CGRect::around(end, {12, 12}));
}

/// Stripes, a close box at the left, and the title in a gap in the middle.
void drawTitleBar(CGContext& context, const QString& title)
{
    const CGRect& bar = titleBar;
    fillPaper(context, bar);
    context.setLine({.width = 2});
    // With the bar from 364 to 400 this gives six stripes, at 370, 375 and so on to 395.
    for (double y = bar.minY() + 6; y < bar.maxY() - 4; y += 5)
        context.strokeLine({bar.minX() + 4, y}, {bar.maxX() - 4, y});
    context.strokeLine(bar.origin, {bar.maxX(), bar.minY()});

    const CGRect closeBox{bar.minX() + 14, bar.minY() + 9, 18, 18};
    // A negative inset enlarges the rectangle, which clears the stripes for 3 dots around the box.
    fillPaper(context, closeBox.inset(-3));
    context.stroke(closeBox);

    const Platform::StyledText line = textLine(title, true, 24);
    // Measured with the font of the line itself, so that the gap in the stripes and the centring
    // fit the text as drawn. The paper reaches 12 beyond it on either side.
    const double width = Platform::lineWidth(title, line.runs().front().style.font);
    const CGPoint start{bar.midX() - width / 2, bar.minY() + 10};
    fillPaper(context, {start.x - 12, bar.minY() + 4, width + 24, 28});
    context.draw(line, start);
}

void drawCaption(CGContext& context, const QString& caption)
{
    fillPaper(context, captionStrip);
    context.setLine({.width = 2});
    context.strokeLine({captionStrip.minX(), captionStrip.maxY()}, {captionStrip.maxX(), captionStrip.maxY()});
    context.draw(textLine(caption, false, 22), CGPoint{14, 8});
}

struct Program {
    const char* title;
    const char* caption;
    void (*drawWork)(CGContext& context, const CGRect& area);
};

const Program& program(Window window)
{
    // Indexed by the value of Window, so the entries must stay in the order of that enum. The
    // table is static, which lets the reference returned outlive the call.
    static constexpr Program programs[]{
        {"Illustrator", "Adobe, 1987", drawIllustrator},
        {"PageMaker", "Aldus, 1985", drawPageMaker},
        {"Painter", "Fractal Design, 1991", drawPainter},
        {"XPress", "Quark, 1987", drawXPress},
    };
    return programs[int(window)];
}

}

CGImage windowPicture(Window window)
{
    return CGContext::latePicture(windowSize, 1, [&program = program(window)](CGContext& context) {
        // Has to come before any drawing: smoothed edges would bring greys into the picture.
        context.setAntialias(false);
        fillPaper(context, {{}, windowSize});
        context.setStroke(ink);

        // The clip keeps a program's shapes off the other strips. Without the restore it would cut
        // away the title bar and the caption, which lie outside the work area.
        context.save();
        context.clip(workArea);
        program.drawWork(context, workArea);
        context.restore();

        drawTitleBar(context, program.title);
        drawCaption(context, program.caption);
        // The frame comes last, over the edges of all strips. Its line is centred on the picture's
        // border, so only the inner 2 of its 4 dots show.
        context.setLine({.width = 4});
        context.stroke(CGRect{{}, windowSize});
    });
}

}
