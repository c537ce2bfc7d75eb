#include "OrvaneModel/Talk/Notes/Notes.h"

namespace Orvane {

Talk::Notes Talk::glassNotes()
{
    return {
        {"period-glass", R"(
Chapter three. Glass. 2000 to 2005.

So far, a window hides what is behind it. Now you can see through.

- Aqua is the new look of Mac OS X. The compositor is what makes it possible.

! Aqua is the look. The compositor is the program that puts all windows together. Keep the two apart.
! The word comes out of a blur. Wait until it is sharp.
)"},

        {"ci", R"(
This is one picture, twelve times. Every tile shows it through another filter.

A filter is a small program that runs for each pixel. The graphics card is made for that: it works on a great many
pixels at once.

- Eight of the filters change while you watch. The other four have nothing to turn.
- You do not write them. You say their name and give them a number.

! Apple's Core Image Programming Guide. A tile that says "not available" shows the plain picture.

Core Image came with Mac OS X Tiger. Until then, a filter like this was something you waited for.
)"},

        {"ci-transitions", R"(
One landscape turns into another, and back. Each time a different filter does it.

- The filter gets two pictures and one number. The number says how far we are.
- At zero you see the first picture, at one the second. Everything between is made by the filter.

! There is nothing to press. Six filters take turns, and the name of each stands below the picture.
! Apple's Core Image Filter Reference, the transitions.
)"},
    };
}

}
