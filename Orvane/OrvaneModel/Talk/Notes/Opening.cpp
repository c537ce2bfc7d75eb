/*
 * Supplies the notes for the five slides that open the talk, four of them written out and one
 * partly generated. The text for "history" is put together when openingNotes() runs: chapterTour()
 * makes one piece of text for each period, and fillIn() sets these pieces, in order, into the `{}`
 * places between the essay paragraphs. The result is plain text in the same notation as the rest,
 * so addNotes() numbers the generated and the written headings in one pass. Titles, years and
 * summaries come from the periods, while the essay paragraphs are fixed here, and the two have to
 * fit together.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

namespace {

/// A step for each chapter, and one for the whole timeline.
QStringList chapterTour()
{
    // One element for each period, not for each line, because fillIn() compares the number of
    // elements with the number of `{}` places. The step for the whole timeline is not in this
    // list. It is the last heading in the notes of "history".
    QStringList texts;
    // The order of the periods decides above which essay paragraph a heading lands. The paragraphs
    // in "history" go from dots, curves, glass and layers to motion and graph, so the periods have
    // to come in that order too. A seventh period would need a seventh `{}` and another number in
    // "OF 6". Without the new place, the count that fillIn() requires would no longer be right.
    for (const Period period : allCases<Period>()) {
        // The number is taken before the text is appended: for the first period the list is empty,
        // and 0 + 1 gives "CHAPTER 1 OF 6". Title and years go in with a single call, which fills
        // both places in one pass, so a "%3" inside a title would not be taken for a place. The
        // line break matters, because addNotes() takes everything up to it as the heading.
        QString text = QString("# CHAPTER %1 OF 6: %2, %3\n").arg(texts.size() + 1).arg(title(period), years(period));
        // The paragraph for the graph is written by hand below its `{}`. With the summary added as
        // well, that step would have two paragraphs to be said. For the other periods, the title
        // and summary become the paragraph to be said, since a heading never goes on in the next
        // line.
        if (period != Period::graph)
            text += title(period) + ". " + summary(period) + '\n';
        // This appends one element, even when the text has two lines.
        texts += text;
    }
    return texts;
}

}

// The ids are those of the five slides in Talk::opening(). If one is changed here alone, its slide
// is left without notes. The headings follow what a slide shows: "method" has three, one for each
// of its picture cards, and "swiftui-calls" has five, for the single box, the three rows and the
// line below them.
Talk::Notes Talk::openingNotes()
{
    // In "history", the first place becomes a heading, a line to be said and a line break. The
    // break after the `{}` then makes an empty line, which ends that paragraph before the essay
    // begins. With the whole timeline there are seven headings, so steps 0 to 6, and one essay
    // paragraph for each. "cold-open" has two headings, and its last caution comes after the
    // second, so it belongs to step 1.
    return {
        {"title", R"(
Hello. This is the story of how the Mac learned to draw, from single dots to a graph. Each chapter begins with a problem
that somebody had to solve.

! The opening plays by itself: dots come in, and lines join them into a graph. Begin when it has come to rest.

> This talk is about something you look at all day and hardly ever see: the way a picture gets onto the screen. Time and
again the old way of drawing fell short, and somebody built a new one. If you know what each of them was built to solve,
you know how to use it.
)"},

        {"cold-open", R"(
# THE MAC: the app is busy, and one of two dots stands still
Here is a test I ran on a Mac. These two dots do nothing but run from left to right. The top one is made with AppKit,
the old way to write a Mac app. The bottom one is made with SwiftUI, the new way. When the square lights up, I keep the
app busy. The old dot keeps going. The new one stops.

! "Busy" means that the main thread is blocked. That is the thread on which an app does nearly all its work.

> It began with two dots on a Mac. One was made with AppKit and the other with SwiftUI, and both ran across a window.
Then I blocked the main thread, where an app does nearly all its work. I expected both of them to stop. Only one did,
and it was the modern one.

# THE IPAD: the same test, and nothing stops
This is what the same test showed on an iPad. Now nothing stops, not even the new dot. So who is moving them? I could
not say. I went looking for the answer, and I had to go back as far as the first Macintosh.

> On an iPad, the same test ends differently. Both dots keep going, as if nothing had happened. It is the same SwiftUI,
so somebody else must be doing the work there. Who? To find out, I had to learn how a picture gets onto the screen at
all, and who has a hand in it. It took longer than I expected, and it became this talk.

! Leave the question open. The last chapter answers it, with the slide "Who runs the animation?"
)"},

        {"method", R"(
# THE FIRST CARD: what was measured
Before we begin: how do I know what I am going to tell you? Some of it I have seen for myself. I wrote small programs
that do just one thing, and I recorded what the system made of them.

> Most of what a system does happens out of sight. But you can set a trap for it: one small program that does a single
thing, and another that writes down what happens. A good part of this talk was caught in such traps.

# THE SECOND CARD: what was read
Some of it I have read, in patents, in Apple's documentation and in its talks for developers. Nobody reads patents for
fun. But anyone who wants one has to explain how the thing works. And when the patent and the machine tell me the same
story, I believe it.

> The other part is written down. There is documentation, there are talks, and there are patents. A patent is hard to
read, but it has to say how the invention works. If a machine then does what the patent says, you have two witnesses who
have never talked to each other.

# THE THIRD CARD: what was rebuilt
And then I built it again, to see whether I had understood it. Usually I had not, so I went back and read some more.
Whenever I claim something today, you can see how I know it. And where I do not know, I will say so.

> There is a third way to find out, and it is the hardest: build it again. Anything you have not understood will not
work. So each claim in this talk says how it is known, and some questions stay open.

! Some slides show it on a badge: DOCUMENTED, PATENT or MEASURED.
)"},

        {"swiftui-calls", R"(
# SWIFTUI ALONE: a single box at the top
This is SwiftUI, the newest way to make an app for the Mac or the iPhone. You say what you want to see, and you see it.
It looks as if SwiftUI did all of that by itself.

> If you write an app for the Mac or the iPhone today, you will probably write it with SwiftUI. You say that there is
some text and a button, and they appear. It is easy to believe that nobody else is involved.

# CORE GRAPHICS: the first row comes up
- For a line, a colour or a shadow, SwiftUI asks Core Graphics.

! Apple's Quartz 2D Programming Guide, for what Core Graphics does.

> But SwiftUI does not know how to fill a shape or how to soften a shadow. For that it calls Core Graphics, which has
been drawing on the Mac since the first Mac OS X.

# CORE TEXT: the second row comes up
- For words, SwiftUI asks Core Text.

! Apple's Core Text Programming Guide, for fonts and layout.

> It does not set type either. Which letter goes where, and how much room a line needs, is worked out by Core Text.

# CORE ANIMATION: the third row comes up
- To put it all on the screen, in layers, SwiftUI asks Core Animation.

! Apple's Core Animation Programming Guide, for layers and motion.

> And whatever appears on the screen ends up in Core Animation's layers. Who moves them is a question for the last
chapter.

# HOW I KNOW THIS: a line below the rows
So the new one is built on the old ones. If you want to know what SwiftUI can do, you have to know them. And they have a
long history.

! Do not say "only these three". SwiftUI also calls AppKit, and a private renderer of Apple's.

> All this can be found in SwiftUI's own code, if you look at what it calls. The list is not complete, but it shows the
idea: the newest framework is built on the ones that came before it. That is why a talk that ends with SwiftUI has to
begin so much earlier.
)"},

        {"history", fillIn(chapterTour(), R"(
{}
> It begins with dots. The first Macintosh draws with QuickDraw, and QuickDraw sets one pixel after another.

{}
> Then come curves. PostScript and PDF do not say which pixels are black. They say what the shape is, and leave the
pixels to the machine.

{}
> Then glass. Every window becomes a picture, and because a program puts these pictures together, a window can be
see-through.

{}
> Then layers. Core Animation cuts the picture into pieces that can move on their own. The iPhone is built on it from
day one.

{}
> Then motion. Things on the screen begin to move as if they had weight, and they pick up the speed of your finger.

{}
And then the graph. This is the chapter we live in. SwiftUI notes what depends on what, and works out the screen from
it.

! The chapter begins with a patent of June 2018. SwiftUI was announced a year later.

> And last, the graph. You no longer tell the screen what to do. You say what should be there, and SwiftUI works out
what has to change.

# THE WHOLE TIMELINE: 1984 to this year, six chapters
This is the whole timeline. Each poster stands where a chapter begins, and every marker is something that happened, with
its date.

! The chart has 24 markers. Do not read them out. Let people find the ones they remember.
! Where only the year is known, the marker stands in the middle of that year.

> From a distance you can see the pattern. Every chapter is an answer to the one before. And nothing is thrown away: the
dots, the curves, the glass and the layers are all still there, underneath the graph.
)")},
    };
}

}
