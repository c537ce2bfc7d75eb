/*
 * Holds what the speaker says to the slides of curves(), as pairs of a slide id and a text. Most
 * texts are fixed, but the two that compare QuickDraw with Quartz take their captions and sources
 * from the tables in QuickDrawToQuartz. For these, rows() and ways() turn each table into a flat
 * list with two strings for every item, and fillIn() gets that list together with a template that
 * has a {} for each string. A change in a table therefore reaches the notes, but a change in its
 * length also needs a change in the template.
 */
#include "OrvaneModel/Scenes/QuickDrawToQuartz.h"
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

namespace {

/// For each row of the comparison its caption, and then its source.
QStringList rows()
{
    // The list is flat, with caption and source in turn: for row i the caption is at 2 * i and the
    // source at 2 * i + 1. The template in curvesNotes() has its {} marks in the same turn, so a
    // string added or left out here would shift all that follow.
    QStringList texts;
    // The new name hides this function from here on, which is why the call on the right is written
    // in full. The reference copies nothing if the table is stored, and keeps it alive to the end
    // of the function if the call returns a temporary.
    const auto& rows = QuickDrawToQuartz::rows();
    // The loop counts instead of walking over the rows, because the caption needs the number of
    // the row as well as its text.
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // With seven rows, i = 2 gives "# ROW 3 OF 7: " and the label in capitals. The label goes
        // in last: arg() looks for the lowest place marker in the whole string, so a "%" and a
        // digit in a label put in earlier could be taken for one. The line break at the end closes
        // the heading, whatever follows the {} in the template.
        texts += QString("# ROW %1 OF %2: %3\n").arg(i + 1).arg(rows.size()).arg(rows[i].label.toUpper());
        // Both texts go into a single arg() call, which replaces the markers in one pass. With two
        // calls in a row, a "%2" inside the label would be replaced by the source. The "!" marks
        // the source as a hint for the speaker, so it is kept apart from what is said aloud.
        texts += QString("! %1: %2\n").arg(rows[i].label, rows[i].source);
    }
    // Seven rows make fourteen strings, and no rows make an empty list.
    return texts;
}

/// For each way across its caption, and then what it was.
QStringList ways()
{
    // Has the same shape as the list from rows(), caption first, so that both can go through
    // fillIn(). The second string of each pair is longer here, as it holds two lines.
    QStringList texts;
    // This loop has no counter of its own. It works out the number of the way from the length of
    // the list, so it depends on exactly two strings being added in each round.
    for (const auto& way : QuickDrawToQuartz::ways()) {
        // The number is worked out before the caption is added: an empty list gives 0 / 2 + 1 = 1,
        // and with six strings in it the fourth way gets 6 / 2 + 1 = 4. A third string for each
        // way would break this count. The 4 after "OF" is fixed text, unlike the total in rows(),
        // so a fifth way would be captioned "WAY 5 OF 4" until it is changed.
        texts += QString("# WAY %1 OF 4: %2\n").arg(texts.size() / 2 + 1).arg(way.title.toUpper());
        // One string with two lines, and so it fills one {} only: the point to say, and below it
        // the source as a hint. %1 stands twice and takes the title both times. As the three texts
        // go in together, a percent sign in one of them cannot be mistaken for the place of
        // another.
        texts += QString("- %1: %2\n! %1: %3\n").arg(way.title, way.detail, way.source);
    }
    // Four ways make eight strings, which is the number of {} marks in the template for
    // "qd-rewrite".
    return texts;
}

}

// The keys have to match the ids in curves() letter by letter. Nine of them are written out there;
// the tenth, "period-curves", belongs to the opening of the chapter, which curves() takes from
// chapterEntry(). The two lists are built anew on each call, when the pairs that need them are put
// together.
Talk::Notes Talk::curvesNotes()
{
    // "qd-vs-cg" has fourteen {} marks, two for each of seven rows, with the spoken line between
    // caption and source. "qd-rewrite" has eight: the first two stand apart because an
    // introduction comes between them, and the other three pairs are written {}{}. That works on
    // one line because every inserted string ends with its own line break. The prose counts too,
    // with "Seven differences", "The first", "The second" and "four ways", and it describes each
    // row by its content. So reordering or extending a table means going through these texts as
    // well as the marks.
    return {
        {"period-curves", R"(
Chapter two. Curves. 1988 to 1999.
- A dot knows its place on the screen. A curve knows its shape, at any size.

Look at the word. First a line goes around the letters, and then they are filled. That is how a curve is drawn.

! The line takes a few seconds. Keep talking while it is drawn.
)"},

        {"bill", R"(
# DISPLAY POSTSCRIPT: the language that draws NeXT's screen
Do you remember the curve that stayed smooth? The language behind it is called PostScript. It draws everything in
curves, and it does so beautifully.

- PostScript was made for printers. A page arrives as a small program. The printer runs it, and out comes the page.
- Display PostScript does for a screen what PostScript does for a printer. Every window on a NeXT computer is drawn with
it.

! Say "licensed", not "expensive". The talk makes no claim about the price.

> For curves, the best tool of its time is PostScript. It grew up in printers: a page is sent as a small program, and
whoever runs the program gets the page. NeXT brings it to the screen, and draws all its windows that way. The language
itself belongs to Adobe, and NeXT has a licence for it.

# TWO YEARS: Apple buys NeXT, and Adobe stops
- In 1996, Apple buys NeXT. The Mac's next operating system will grow out of NeXT's.
- NeXT cannot sell what it does not own. The drawing language still belongs to Adobe.
- Two years after the sale, in 1998, Adobe stops developing Display PostScript.

It is like buying a house and finding out that the stairs belong to the neighbour. And the neighbour has just stopped
repairing them.

> In 1996, Apple buys NeXT and wants to build the future of the Mac on it. The language that draws the windows is not
part of the deal, because it was never NeXT's to sell. Two years later its owner gives it up. A new system cannot rest
on that for long.
)"},

        {"pdf", R"(
# 1993: Adobe publishes PDF
A few years before all this, in 1993, Adobe publishes a format for documents. It is called PDF, and it has the same
curves as PostScript.

- Acrobat comes out with PDF, and is the first program that can open one.
- Adobe also publishes how the format works. If you want to write a program for it, you can just go ahead.

! Adobe's own account of the history of PDF.

> The way out comes from Adobe as well. A few years earlier, in 1993, it had published PDF, a format for documents that
look the same everywhere. The curves are those of PostScript. But this time the rules are there for all to read, and
anybody may write a program that follows them.

# 2001: Mac OS X ships with Quartz
Eight years later, in 2001, Mac OS X ships. It draws the way a PDF does, and it needs no licence for that.

- The part of Mac OS X that draws is called Quartz.
- Whatever a program can print, it can also save as a PDF. You do not have to install anything.
- A picture on the screen looks the same on paper, because both are drawn by the same hand.

! Say that Quartz draws "the way a PDF does". It does not keep a PDF of everything on your screen.

> Apple builds its new system on these curves. When Mac OS X ships in 2001, the part that draws is called Quartz. It
thinks in the shapes of a PDF. So every program can make a PDF of whatever it prints, and screen and paper finally
agree.
)"},

        {"pdf-page99", R"(
# TWO STRIPS: a hundred pages each, and page 99 is wanted
Here is a document with a hundred pages. The top strip is the document in PostScript, and the bottom one is the same
document in PDF. Somebody at a printing press wants to see page 99.

> PostScript and PDF have the same curves. So why not simply use PostScript? Think of somebody at a printing press with
a hundred-page document who wants to check just one of them: page 99.

# POSTSCRIPT: 98 pages run first, then page 99
PostScript is a program, and a program starts at the beginning.

- To reach page 99, PostScript draws ninety-eight pages that nobody asked for, and throws them away.

! The bar takes almost three seconds. Let it finish before you go on.

> A PostScript document is a program. What a page looks like can depend on anything that was said before it. So all the
earlier pages have to be run, and their pictures go straight into the bin. Only then do you get page 99.

# PDF: straight to page 99
Now watch the bottom strip. Page 99 is there at once.

- A PDF carries a list of where everything is. You look it up, and you go there.

Up there, PostScript has started all over again.

! Say "one reason". Many PostScript files mark where their pages begin, but the language does not promise it.

> A PDF is not run. It is read. It contains a list of where to find each part, and so a program can open page 99 without
looking at the others. That suits a screen too: it has to show the part you are looking at, right now.
)"},

        {"pdf-black-box", R"(
# THE BOX: PDF inside
This is the part of Mac OS X that draws. In Apple's own picture it is just a box, and the box says "PDF".

- You do not need to know what happens inside the box. Just ask what goes in and what comes out.

> The year before Mac OS X ships, in 2000, Apple's own picture of the new drawing library is a box labelled "PDF". The
picture shows what goes in and what comes out, and nothing of how it works inside.

# WHAT GOES IN: three arrows from the left
Three things can go in: a PDF that you already have, the calls of a new program, and the drawings of an old one.

- An old program speaks QuickDraw. It does not even notice that something has changed.

> On one side, drawings go in. They may come from a PDF file, or from a program that uses the new calls. They may even
come from an old program that still speaks QuickDraw.

# WHAT COMES OUT: four arrows to the right
And four things can come out. Pixels for the screen, a PDF, PostScript for a printer, or plain rows of dots.

- You write your drawing code once. Where it ends up is somebody else's business.

> On the other side, the same drawing comes out in the form that is needed: as pixels for a screen, as a PDF, as
PostScript, or as raster data, which means rows of dots. A program that draws does not need to know which it will be.

@0
! Based on a picture that Apple showed in May 2000, and redrawn for this slide.
)"},

        {"quartz-parts", R"(
# TWO BOXES, ONE ON THE OTHER: together they are Quartz
Look at the bracket. What Apple calls Quartz is really two things, and one sits on top of the other.

- Follow the dots. They come in round at the top, and further down they are square. On the way, shapes turn into pixels.

> Quartz is a name for two things that work together. One of them turns shapes into pixels. The other takes the pixels
and arranges them on the screen.

# THE LOWER BOX: Core Graphics Services
The lower box looks after the screen. It takes the pictures of all the windows and stacks them.

- The lower part never draws anything. It pushes pixels around, and it tells each program when you click or type.

> The lower part is called Core Graphics Services. It knows where every window is and which one lies on top. It also
passes on your clicks and keys to the right program. What the windows show is not its concern.

# THE UPPER BOX: Core Graphics Rendering
The upper box is the one that draws. A curve goes in, and pixels come out.

- The upper part thinks in shapes, like a PDF. How many pixels there are is the last thing it asks.

! These are the names used in 2000. Later, the two are called Quartz 2D and the Quartz Compositor.

> The upper part is called Core Graphics Rendering. Programs tell it about lines, curves and letters, and it works out
the pixels. When people say Core Graphics today, this is the part they mean.
)"},

        {"why-not-pay", R"(
# TWO CLAIMS: and an empty place for the person who decided
Why did Apple not just pay for Display PostScript? I went looking, and I found two claims. A technology site says that
Apple wanted to avoid the fees. A developer says that it was royalty free, so there was no fee for each copy.

What I did not find is the person who made the decision.

! Read the second claim as it stands. It does not say whether "it" is the old language or the new one.
! Neither claim proves anything. If somebody in the audience knows more, let them speak.

> Why did Apple not simply go on paying for Display PostScript? It is an obvious question, and there are two answers in
writing. One comes from a technology site and speaks of fees that Apple wanted to avoid. The other comes from a
developer and says that it was royalty free. Neither writer made the decision, and I have found nothing from whoever
did.

# TWO FACTS: and a place for your own answer
- Two things are documented. Display PostScript had to be licensed, and Adobe stopped developing it.

The rest is a guess, and yours is as good as mine.

! Both facts are on the timeline: the licence in 1988, and the end of development in May 1998.

> We know little for certain, but it may be enough. The old language needed a licence, and its owner was about to give
it up. You can draw your own conclusion from that. I have drawn mine, and I keep it to myself, because it is no more
than a guess.
)"},

        {"qd-vs-cg", fillIn(rows(), R"(
# THE HEADINGS: QuickDraw and Quartz 2D, no row yet
On the left is QuickDraw, the way the first Macintosh draws. On the right is Quartz, the way Mac OS X draws. Let's put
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
- In QuickDraw, zero is at the top left. In Quartz it is at the bottom left, as it was at school.
{}
> The second is where you start counting. QuickDraw starts at the top, the way we read. Quartz starts at the bottom, the
way we draw a chart.

{}
- Quartz can mix a colour with what lies underneath, and it smooths the edges. QuickDraw just sets the dot.
{}
> The third is colour. In Quartz, every colour also says how see-through it is. The same trick makes edges look smooth:
a pixel that is half covered gets half of the colour.

{}
- QuickDraw thinks in pixels. Quartz thinks in paths: you describe a shape, then you fill it or draw its outline.
{}
> The fourth is the idea behind it all. For QuickDraw a picture is a field of pixels. For Quartz it is a list of
shapes, and the pixels come last.

{}
- What you draw into is called a context. It used to be a GrafPort, and now it is a CGContext.
{}
> The fifth is what you draw into. Both have a name for it, and both remember your pen and your colour there. A Quartz
context can also be a page of a PDF, and your code does not notice.

{}
- A drawing that you want to keep becomes a file. It used to be a PICT, and now it is a PDF.
{}
> The sixth is how you keep a drawing. A PICT file was a recording for the Macintosh. A PDF can be opened on almost
any computer.

{}
- Sometimes you want to draw without showing it yet. QuickDraw has one way to do that, and Quartz has three.
{}
So none of this is a new name for an old thing. If your program draws, it has to learn a new way of thinking.

! This table is only about drawing. Windows, menus and events changed too, in ways of their own.

> The last is drawing out of sight, so as to show the result in one go. QuickDraw has an invisible port for that, and
copies its bits to the screen. Quartz lets you choose what you want to keep: a bitmap, a picture or a layer.
> Put together, these seven are a new way to think about a picture. And a program full of drawing code has to follow
suit.
)")},

        {"qd-rewrite", fillIn(ways(), R"(
{}
There were four ways to bring an old program across. Each time I press next, you see another.

! The ways are not mutually exclusive. One program could take several of them.

{}
> The first way was to keep the drawing code. A program still had to be ported to Carbon to run natively on Mac OS X,
but it could go on drawing with QuickDraw as before.

{}{}
> The second way was to mix. An old picture could be drawn into a new context, and an old bitmap could become a new
image.

{}{}
> The third way was to port the drawing code itself. If you turn the new axes upside down, your old numbers fit again.
But then the letters may stand on their heads.

{}{}
! Deprecated does not mean gone. It means: do not use this for anything new.

> And the fourth way was decided by Apple. With Tiger, QuickDraw was declared a thing of the past.

# THE LINE NO SOURCE FILLS IN: how much had to change
And how much work was it? I looked for a number, and I did not find one. So I will not give you one.

! Do not guess, even when somebody asks. Programs were too different for one answer.

> How much code had to be rewritten? I know of no book or document that says. It is tempting to fill such a gap with a
guess. I will leave it open.
)")},

        {"cg", R"(
Here are six drawings of the kind that Core Graphics makes, and all of them are redrawn for every frame. That is why
they can move.

- In the top row, colours flow along a line, a light wanders over a ball, and dashes run along a curve.
- In the bottom row, a card casts a shadow, three colours multiply where they meet, and one square is turned and shrunk
again and again.

! Apple's Quartz 2D Programming Guide.

- The stripes on the card stay inside an oval. That is clipping: what lies outside is not painted.

All this drawing costs time, in every single frame. Keep that in mind until we come to the layers.
)"},
    };
}

}
