#include "OrvaneModel/QuickDrawToQuartz.h"
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

namespace {

/// For each row of the comparison its caption, and then its source.
QStringList rows()
{
    QStringList texts;
    const auto& rows = QuickDrawToQuartz::rows();
    for (std::size_t i = 0; i < rows.size(); ++i) {
        texts += QString("# ROW %1 OF %2: %3\n").arg(i + 1).arg(rows.size()).arg(rows[i].label.toUpper());
        texts += QString("! %1: %2\n").arg(rows[i].label, rows[i].source);
    }
    return texts;
}

/// For each way across its caption, and then what it was.
QStringList ways()
{
    QStringList texts;
    for (const auto& way : QuickDrawToQuartz::ways()) {
        texts += QString("# WAY %1 OF 4: %2\n").arg(texts.size() / 2 + 1).arg(way.title.toUpper());
        texts += QString("- %1: %2\n! %1: %3\n").arg(way.title, way.detail, way.source);
    }
    return texts;
}

}

Talk::Notes Talk::curvesNotes()
{
    return {
        {"period-curves", R"(
Chapter two. Curves. 1988 to 1999.
- A dot knows its place on the screen. A curve knows its shape, at any size.

Look at the word. First a line goes around the letters, and then they are filled. That is how a curve is drawn.

! The line takes a few seconds. Speak while it is on its way.
)"},

        {"qd-vs-cg", fillIn(rows(), R"(
# THE HEADINGS: QuickDraw and Quartz 2D, no row yet
On the left is QuickDraw, the way the first Macintosh draws. On the right is Quartz, the way of Mac OS X. Let us put
them side by side.

! Do not make fun of QuickDraw. It had to run on a machine with 128 kilobytes of memory.

> QuickDraw and Quartz do the same job: a program tells them what to draw, and they draw it. But they think in
different ways. Seven differences show how.

{}
- QuickDraw counts pixels. Quartz counts points, and the screen decides how many pixels make a point.
{}
> The first difference is the unit. If you count in pixels, a better screen makes everything smaller. If you count in
points, it makes everything sharper.

{}
- In QuickDraw, zero is at the top left. In Quartz it is at the bottom left, as it is in school.
{}
> The second is where you start to count. QuickDraw starts at the top, the way we read. Quartz starts at the bottom,
the way we draw a chart.

{}
- Quartz can mix a color with what lies below it, and it smooths the edges. QuickDraw just sets the dot.
{}
> The third is color. In Quartz, every color also says how see-through it is. The same trick makes edges look smooth:
a pixel that is half covered gets half of the color.

{}
- QuickDraw thinks in pixels. Quartz thinks in paths: you describe a shape, then you fill it or draw its outline.
{}
> The fourth is the idea behind it all. For QuickDraw a picture is a field of pixels. For Quartz it is a list of
shapes, and the pixels come last.

{}
- The thing you draw into is called a context. It used to be a GrafPort, and now it is a CGContext.
{}
> The fifth is what you draw into. Both have a name for it, and both remember your pen and your color there. A Quartz
context can also be a page of a PDF, and your code does not notice.

{}
- A drawing that you want to keep becomes a file. It used to be a PICT, and now it is a PDF.
{}
> The sixth is how you keep a drawing. A PICT file was a recording for the Macintosh. A PDF can be opened on almost
any computer.

{}
- Sometimes you want to draw without showing it yet. QuickDraw has one way to do that, and Quartz has three.
{}
So none of this is a new name for an old thing. If your program draws, it has to learn to think again.

! This table is only about drawing. Windows, menus and events changed too, in ways of their own.

> The last is drawing in secret, to show the result in one go. QuickDraw has an invisible port for that, and copies its
bits to the screen. Quartz lets you choose what you want to keep: a bitmap, a picture or a layer.
> Put together, these seven are a new way to think about a picture. And a program full of drawing code has to follow.
)")},

        {"qd-rewrite", fillIn(ways(), R"(
{}
There were four ways to bring an old program across. I press next, and you see another one.

! The ways do not exclude each other. One program could take several of them.

{}
> The first way was to do nothing. A system called Carbon ran old QuickDraw programs on Mac OS X, and they went on
drawing as before.

{}{}
> The second way was to mix. An old picture could be drawn into a new context, and an old bitmap could become a new
image.

{}{}
> The third way was to move the code itself. If you turn the new axes upside down, your old numbers fit again. But then
the letters may stand on their heads.

{}{}
! Deprecated does not mean gone. It means: do not use this for anything new.

> And the fourth way was decided by Apple. With Tiger, QuickDraw was declared a thing of the past.

# THE LINE NO SOURCE FILLS IN: how much had to change
And how much work was it? I looked for a number, and I did not find one. So I will not give you one.

! Do not guess, even when somebody asks. Programs were too different for one answer.

> How much code had to be written again? I know of no book and no document that says so. It is tempting to fill such a gap with a
guess. I leave it open.
)")},

        {"cg", R"(
These are six drawings, and Core Graphics makes all of them again for every frame. That is why they can move.

- In the top row, colors flow along a line, a light wanders over a ball, and dashes run along a curve.
- In the bottom row, a card throws a shadow, three colors multiply where they meet, and one square is turned and
shrunk again and again.

! Apple's Quartz 2D Programming Guide.

- The stripes on the card stay inside an oval. That is clipping: what lies outside is not painted.

All this drawing costs time, in every single frame. Keep that in mind until we come to the layers.
)"},
    };
}

}
