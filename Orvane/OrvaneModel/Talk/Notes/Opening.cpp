#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

namespace {

/// A step for each chapter, and one for the whole timeline.
QStringList chapterTour()
{
    QStringList texts;
    for (const Period period : allCases<Period>()) {
        QString text = QString("# CHAPTER %1 OF 6: %2, %3\n").arg(texts.size() + 1).arg(title(period), years(period));
        if (period != Period::graph)
            text += title(period) + ". " + summary(period) + '\n';
        texts += text;
    }
    return texts;
}

}

Talk::Notes Talk::openingNotes()
{
    return {
        {"title", R"(
Hello. This is the story of how the Mac learned to draw, from single dots to a graph. Each chapter
begins with a problem that somebody had to solve.

! The opening plays by itself: dots come in, and lines join them to a graph. Begin when it has come to rest.

> This talk is about something that you look at all day and hardly ever see: the way a picture gets onto the
screen. Again and again the old way of drawing was no longer enough, and somebody built a new one. If you know
what each of them was built to solve, you know how to use it.
)"},

        {"history", fillIn(chapterTour(), R"(
{}
> It begins with dots. The first Macintosh draws with QuickDraw, and QuickDraw sets one pixel after another.

{}
> Then come curves. PostScript and PDF do not say which pixels are black. They say what the shape is, and leave
the pixels to the machine.

{}
> Then glass. Every window becomes a picture, and because a program puts these pictures together, a window can be
see-through.

{}
> Then layers. Core Animation cuts the picture into pieces that can move on their own. The iPhone is built on it
from the first day.

{}
> Then motion. Things on the screen begin to move as if they had weight, and they go on from the speed of your
finger.

{}
And then the graph. This is the chapter we live in. SwiftUI notes what depends on what, and works out the screen
from it.

! The chapter begins with a patent of June 2018. SwiftUI was announced a year later.

> And last, the graph. You no longer tell the screen what to do. You say what should be there, and SwiftUI finds out
what has to change.

# THE WHOLE TIMELINE: 1984 to this year, six chapters
This is the whole timeline. Each poster stands where a chapter begins, and every marker is something that happened,
with its date.

! The chart has 24 markers. Do not read them out. Let people find the ones they remember.
! Where only the year is known, the marker stands in the middle of that year.

> From a distance you can see how it goes. Every chapter is an answer to the one before. And nothing is thrown away:
the dots, the curves, the glass and the layers are all still there, below the graph.
)")},
    };
}

}
