/*
 * Builds the speaker's texts for the opening chapter of the talk, about screens made of dots, as
 * one list of pairs: the key of a slide and its text. Nothing is worked out on the way, so the
 * words and their order are all there is to change. The first character of a line gives its role:
 * # opens a step with its title, - is a point, ! is a remark to the speaker, > tells the same in
 * fuller prose, and a line without a mark is speech. The steps of a slide stand in the order of
 * the story, and later ones lean on what earlier ones have shown.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// The texts are raw strings, so quotes and line breaks stand in them as they are, and a backslash
// would come out as a backslash. A closing parenthesis directly followed by a double quote ends
// the string, even in the middle of a sentence, and the rest would then be read as code. The
// opening parenthesis is the last character of its line, so each text starts with a line break.
// The lines are not indented to match the code, because the spaces would become part of the text
// and stand in front of the marks.
Talk::Notes Talk::dotsNotes()
{
    // The number after @ counts the steps from zero. The dots-1984 text has two # steps, and its
    // @0 remarks about QuickDraw's colours belong to the first, the Macintosh desktop; @1 would
    // mean the command prompt. A step put in front of the others shifts what these numbers point
    // to, so they have to be changed with it. Long paragraphs are wrapped by hand, and a wrapped
    // line carries no mark. When you wrap one again, do not let it begin with #, -, !, > or @, or
    // it looks like a new item.
    return {
        {"period-dots", R"(
Chapter one. Dots. 1984 to 1987.
- Everything on this screen is made of dots, and at first you can count them.
! The word comes in as coarse blocks and grows sharp. Let it finish.
)"},

        {"dots-1984", R"(
# THE MACINTOSH: its desktop in 1984, with one window
This is what the first Macintosh looks like in 1984. It has a desktop, a menu, windows and icons, and you point at
things.

- Every line and every letter is a pattern of dots.
- A dot is black or white. Where you see grey, the two are mixed.
- The part of the system that sets the dots is called QuickDraw.

> In 1984, Apple brings out the first Macintosh, a computer that draws everything it shows. Menus, windows, letters,
pictures: all of them are patterns of black and white dots. Something has to decide which dot is which. It is called
QuickDraw, and this talk begins with it.

# THE SIGN SPRINGS IN: the Macintosh beside a command prompt
- Most other computers showed you what is on the right: a prompt that waits for a command.
- At a prompt, you had to know the right word. On the Macintosh you could look around.

! The prompt on the right is drawn for this slide. It is not a picture of a real machine.

> At that time most computer users are looking at a black screen with a prompt. They have to know the right word, and a
wrong one gets them nowhere. On the Macintosh they can look around and point. That is what all the dots are for.

@0
! Say "little colour", not "no colour". QuickDraw knew eight colours, but this screen could not show them.
! Inside Macintosh, Volume I, the chapter on QuickDraw.
)"},

        {"dots", R"(
# ILLUSTRATOR: a curve, and the handles that pull at it
So what do people do with a Macintosh? They draw. This is Illustrator, and what you see in it is a curve. You pull at
its handles, and it bends.

! The four windows were drawn for this talk. They are not pictures of the real programs.

> A few years after the first Macintosh, people have found out what it is good for: making things that will be printed.
With Illustrator, you draw a line by pulling at its handles. You can bend it again tomorrow, because the program
remembers the curve and not the dots.

# PAGEMAKER: a page with a picture and columns of text
This is PageMaker. It puts a whole page on the screen, with a picture and columns. Until now, that was a job for
scissors and glue.

> PageMaker puts together whole pages. You push a picture to the side, and there is room for a column of text. Before
that, it was done with scissors and glue, by people who had spent years learning the trade.

# PAINTER: two strokes of a broad brush
In Painter you have a brush, and you can see every bristle.

! Painter came out in 1991, later than this chapter. It is here because it had the same problem.

> Painter imitates the tools of a painter's studio. Its brushstrokes look real, down to the individual bristles.

# XPRESS: two boxes, and text that flows from one to the other
And XPress is for newspapers and magazines. When the text does not fit into the first box, it continues in the second.

All four run on the Macintosh. And all four want something that the Macintosh does not have.

> With XPress, people make newspapers and magazines. You draw the boxes, and the text flows from one to the next,
however often the editor changes it.

> These programs have something in common. What you see on the screen is only a sketch. The good picture comes out of
the printer, and the good printers do not speak QuickDraw. They speak PostScript.

# THE SAME CURVE TWICE: a staircase, and a line
Look at this curve. On the left, QuickDraw has turned it into dots, and it has become a staircase. On the right it is
drawn the way a PostScript printer does it, and it is still a curve.

> The difference is easy to see in a single curve. QuickDraw turns it into dots at once. If you make it larger, you only
get larger dots. PostScript keeps the curve, and only turns it into dots at the very end, when it knows how small they
can be.

# NO ALPHA COMPOSITING: a grey square covers a blue one
And here are two squares. I would like to look through the grey one and see the blue one behind it. With QuickDraw, I
cannot. A dot has one colour, and what was there before is gone.

! QuickDraw can combine two pictures dot by dot. But no dot knows how see-through it is.

So this is the first problem. The programs want curves, and pictures that you can look through. And the system has dots.

> There is one more thing that QuickDraw cannot do. A picture cannot be see-through. Whatever you put on top covers what
is below, so there is no glass, no smoke and no soft shadow.

> The programs have outgrown the machine they run on. They think in shapes, and it answers with dots. One of the two has
to change, and it will not be the programs.
)"},
    };
}

}
