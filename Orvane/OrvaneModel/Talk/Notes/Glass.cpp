/*
 * Supplies the words for the third chapter, in which windows become see-through and Core Image
 * filters pictures, as pairs of slide key and text in one returned value. The windows text is cut
 * into three # steps, which go from the stack of window pictures to the graphics card and then to
 * the limits of both. The two filter texts have no steps and run through as one piece, because
 * there the pictures change without anybody pressing a key. All the texts use the same line marks
 * as the other chapters.
 */
#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

// The list is put together from literals on each call, with no input and no stored state, so the
// order of calls between the chapters does not matter here. Exposé has a letter outside ASCII, and
// a raw string takes it over just as the compiler reads it. The source therefore has to be saved
// in the encoding that the compiler expects. With a mismatch it still builds, but the name comes
// out garbled.
Talk::Notes Talk::glassNotes()
{
    // The counts in these texts are typed in and not calculated, so they have to be kept in step
    // with the slides by hand. For the ci slide, twelve tiles are eight filters that change and
    // four that do not; one more moving filter would make it nine of thirteen, and both sentences
    // would need the change. The same goes for the six filters that take turns in ci-transitions.
    // The years hang together too: 2002 is one year after Mac OS X came out, and Exposé follows
    // one year after that.
    return {
        {"period-glass", R"(
Chapter three. Glass. 2000 to 2005.

Until now, a window has hidden what is behind it. Now you can see through it.

- Aqua is the new look of Mac OS X. The compositor is what makes it possible.

! Aqua is the look. The compositor is the program that puts all the windows together. Keep the two apart.
! The word comes out of a blur. Wait until it is sharp.
)"},

        {"windows", R"(
# THE COMPOSITOR: every window is a picture
On Mac OS X, no program draws on the screen itself. Each window gets a picture of its own, and the program draws into
that. Then the compositor stacks all the pictures.

- If you move a window away, the one behind it is still complete. Nobody has to draw it again.

> On the older systems, all programs drew on the same screen, and a window that had been covered had to be drawn again.
On Mac OS X, every window keeps a picture of its own. A program called the compositor puts these pictures together, and
where one of them is see-through, it mixes in what lies behind.

# 2002: the graphics card stacks the windows
A year after Mac OS X comes out, in 2002, the graphics card takes over this work. Apple calls that Quartz Extreme.

- With Quartz Extreme, there is time for tricks. Press a key, and all the windows fly apart, so that you can find yours.
That is Exposé.

> Blending so many pixels is hard work for the main processor. In 2002, Quartz Extreme hands it to the graphics card,
which does little else all day.

> What can you do with that much speed? Exposé gives an answer a year later. You press a key, and all the windows shrink
and move apart until you can see every one of them. No program has to draw anything for it.

# WHOLE WINDOWS ONLY: what is inside stays where it is
But the compositor knows about windows, and nothing smaller. A button is just a patch of colour in a picture.

- If you want a button to move, the program has to redraw it at every step of the way.

! Apple's press releases on Jaguar, for Quartz Extreme, and on Panther, for Exposé. They are a year apart.

> All this works for whole windows only. To the compositor, a window is one flat picture. The buttons and lists in it
are just pixels, and if one of them is to move, the program has to draw it again and again.
)"},

        {"ci", R"(
This is one picture, twelve times. Every tile shows it through a different filter.

A filter is a small program that runs for each pixel. The graphics card is made for that: it works on a great many
pixels at once.

- Eight of the filters change while you watch. The other four have no knob to turn.
- You do not have to write a filter. You ask for it by name and give it a number.

! Apple's Core Image Programming Guide. A tile that says "not available" shows the plain picture.

Core Image came with Mac OS X Tiger. Until then, a filter like this was something you waited for.
)"},

        {"ci-transitions", R"(
One landscape turns into another, and back. Each time a different filter does it.

- The filter gets two pictures and one number. The number says how far along we are.
- At zero you see the first picture, at one the second. Everything in between is made by the filter.

! There is nothing to press. Six filters take turns, and the name of each appears below the picture.
! Apple's Core Image Filter Reference, the transitions.
)"},
    };
}

}
